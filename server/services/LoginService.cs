using Google.Protobuf;

namespace OrrinKRAE.Server;

/// <summary>Turns a ticket into an account, and lists its characters.</summary>
public sealed class LoginService(Accounts accounts, Sessions sessions, ServiceGate gate)
{
    public void Offer(Dictionary<string, Func<GateLink, object?, object?>> methods)
    {
        methods["LoginService.verifySdk"] = Verify;
        methods["LoginService.getRoleInfo"] = (link, _) => new Dictionary<string, object?>
        {
            ["RoleInfos"] = accounts.CharactersOf(link.Account!).Select(character =>
                (object?)new Dictionary<string, object?> { ["baseInfo"] = Records.Role(character).ToByteArray() }).ToArray(),
        };
        // The client introduces its two connections to each other; both have proven the account already.
        methods["HaldenGate.bind"] = (_, _) => ServiceGate.Done;
    }

    private Dictionary<string, object?> Verify(GateLink link, object? argument)
    {
        if (link.Account is not null || MiniPack.Get(argument, "Ticket") is not string ticket
            || accounts.Redeem(ticket) is not { } account)
            return [];
        gate.Known(link, account);
        return new Dictionary<string, object?> { ["Token"] = sessions.Open(account).Token };
    }
}
