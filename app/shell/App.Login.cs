using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>From a name and a password to a character.</summary>
public sealed partial class App
{
    private const string GateKey = "gatekey:";
    private const int NoviceCareer = 1000;

    private GameClient? _client;
    private string _newName = "";
    private int _newSex = 1;

    /// <summary>Logs the account in. A server whose key changed is not trusted with a password.</summary>
    private async Task ConnectAsync(string password)
    {
        // Both may be edited before the server answers.
        string server = _server, account = _account.Trim();
        _host.Settings.Set(ServerKey, server);
        _host.Settings.Set(AccountKey, _account);
        _password = password;
        string key = await GameClient.FetchGateKeyAsync(server), known = _host.Settings.Text(GateKey + server);
        if (known.Length > 0 && known.Trim() != key.Trim())
            throw new InvalidOperationException("This server's key changed. If that is expected, clear the app data and try again.");
        // What is no key must not be remembered as one: making the client reads it.
        var client = new GameClient(server, key);
        _host.Settings.Set(GateKey + server, key);
        _client?.Dispose();
        _ui.Client = _client = client;
        await client.LoginAsync(account, password);
    }

    private async Task LoginAsync()
    {
        (_status, _page) = ("Connecting...", Page.Busy);
        try
        {
            await ConnectAsync(_password);
            await _client!.EnterGateAsync();
            (_status, _page) = ("", Page.Roles);
        }
        catch (Exception exception)
        {
            Fail(exception is LoginRefusedException refusal ? LoginWords.RefusalText(refusal) : $"Could not log in: {exception.Message}", Page.Login);
        }
    }

    private async Task CreateRoleAsync()
    {
        (_page, _status) = (Page.Busy, $"Creating {_newName}...");
        try
        {
            AccountLoginCreateRoleResp reply = await _client!.CreateRoleAsync(_newName.Trim(), NoviceCareer, _newSex, 0);
            Fail(reply.Result == 0 ? "" : string.Format(CultureInfo.InvariantCulture, LoginWords.Refused, reply.Result), Page.Roles);
        }
        catch (Exception exception)
        {
            FailRole("Could not create the character", exception);
        }
    }

    private void Fail(string status, Page page) => (_status, _page) = (status, page);

    /// <summary>Without a connection no character can be tried again, but the account can.</summary>
    private void FailRole(string what, Exception exception) => Fail($"{what}: {exception.Message}", exception is IOException ? Page.Login : Page.Roles);

    private void DropClient()
    {
        _client?.Dispose();
        _ui.Client = _client = null;
    }
}
