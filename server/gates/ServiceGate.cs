using System.Net;
using Google.Protobuf;
using Halden.Proto;

namespace OrrinKRAE.Server;

/// <summary>Where accounts ask their services: login, letters, friends, names.</summary>
public sealed class ServiceGate : Gate
{
    /// <summary>One may have a cup of tea between the login and the game.</summary>
    private const int SleepersGoAfter = 15 * 60_000, LookEvery = 5000;

    private readonly Dictionary<string, Func<GateLink, object?, object?>> _methods = [];

    /// <summary>The latest connection of each account. For the world's thread.</summary>
    private readonly Dictionary<string, GateLink> _accounts = [];

    public ServiceGate(IPAddress address, int port, Sessions sessions, World world) : base(address, port, world)
    {
        new LoginService(world.Accounts, sessions, this).Offer(_methods);
        new LetterService(world, this).Offer(_methods);
        new FriendService(world, this).Offer(_methods);
        World.After(LookEvery, ShowOut);
    }

    /// <summary>Often nobody asks for anything here, and the game's line must not outlive this one.</summary>
    protected override int SilenceMs => SharedRules.AbsenceMs;

    /// <summary>Tells an account something that it did not ask for.</summary>
    public void Push(string account, string service, string method, object? value)
    {
        if (_accounts.TryGetValue(account, out GateLink? link))
            link.Send(GateFrame.ServicePush, new MsPush { Service = service, Method = method, Params = Pack(value) });
    }

    internal void Known(GateLink link, string account)
    {
        // The latest login counts, at both gates.
        World.SendHome(account);
        if (_accounts.TryGetValue(account, out GateLink? before) && before != link)
            before.End();
        link.Account = account;
        _accounts[account] = link;
    }

    /// <summary>Whoever is banned goes, and whoever neither asks for anything nor plays makes room for others.</summary>
    private void ShowOut()
    {
        World.After(LookEvery, ShowOut);
        foreach (string banned in World.Accounts.Banned(World.Links.Select(link => link.Account!).Union(_accounts.Keys)))
        {
            World.SendHome(banned, "the account is banned");
            _accounts.GetValueOrDefault(banned)?.End();
        }
        foreach (var (account, link) in _accounts)
        {
            if (link is not Neighbour && World.Now - link.LastHeard > SleepersGoAfter
                && !World.Links.Any(playing => playing.Account == account))
                link.End();
        }
    }

    protected override void Handle(GateLink link, ushort index, byte[] body)
    {
        if (index != GateFrame.ServiceCall)
            throw new InvalidDataException($"frame {index} has no place here");
        if (!link.Questions.Wait(0))
            throw new InvalidDataException("too many questions at once");
        var call = Proto.Decode<MsRequest>(body);
        object? argument = call.Params.Length > 0 ? MiniPack.Deserialize(call.Params.ToByteArray()) : null;
        string name = call.Service + "." + call.Method;
        // Letters and friends belong to characters, and characters to the world's thread.
        World.Post(() =>
        {
            link.Questions.Release();
            object? reply = Refused("something went wrong");
            try
            {
                reply = Answer(link, name, argument);
            }
            catch (Exception exception)
            {
                // Nobody waits for an answer that never comes because of a fault here.
                Console.Error.WriteLine($"{name} failed: {exception}");
            }
            link.Send(GateFrame.ServiceReply, new MsResponse { Rid = call.Rid, Params = Pack(reply) });
        }, canWait: true);
    }

    public object? Answer(GateLink link, string name, object? argument)
    {
        if (!_methods.TryGetValue(name, out var method))
            return Refused("unknown service");
        if (link.Account is null && name != "LoginService.verifySdk")
            return Refused("log in first");
        object? reply = method(link, argument);
        // As with requests in the world: what he did to himself is kept, whom else it concerns the method says.
        if (link.Account is { } account && World.CharacterOf(account) is { } character)
        {
            World.Store.Keep(character);
            if (World.PlayerOf(character.Id) is { } player)
                player.LastDeed = World.Now;
        }
        return reply;
    }

    /// <summary>Behind all that he still asked for: he may have gone before he was known.</summary>
    protected override void Ended(GateLink link) => World.Post(() =>
    {
        if (link.Account is { } account && _accounts.GetValueOrDefault(account) == link)
            _accounts.Remove(account);
    }, canWait: true);

    private static ByteString Pack(object? value) => UnsafeByteOperations.UnsafeWrap(MiniPack.Serialize(value));

    public static object Done { get; } = new Dictionary<string, object?> { ["Ret"] = new object?[] { true, "" } };

    public static object Refused(string why) => new Dictionary<string, object?> { ["Ret"] = new object?[] { false, why } };
}
