/*
 * Takes a logged-in account through the game gate and into a scene. EnterGateAsync comes first and
 * needs the gate address and token that LoginAsync stored; CreateRoleAsync may follow, then
 * EnterWorldAsync, which runs LoadSceneAsync and at last CompleteGateAuthAsync. That last step
 * also needs the micro gate's connection from the login. Along the way the steps set _game,
 * _avatarBound, Scene and Self, on which the sending methods and later callers depend.
 */
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>
/// From an account into the world. Every step begins to wait for all that it will need before it sends anything, so
/// the server's news may come in any order.
/// </summary>
public sealed partial class GameClient
{
    public async Task EnterGateAsync()
    {
        string gate = GameGate ?? throw new InvalidDataException("the server list names no game gate");
        // _game is set only once the key is agreed. Until then a lost connection fails this call
        // and raises no Disconnect event.
        _game = await ConnectAsync(gate, OnGameFrame).ConfigureAwait(false);
        using EventInbox.Waiter connected = Inbox.Expect(e => e.Kind == ClientEventKind.ConnectResponse);
        using EventInbox.Waiter account = ExpectNamed(ClientEventKind.Entity, "ClientAccount");
        using EventInbox.Waiter queue = ExpectNamed(ClientEventKind.Rpc, "OnQueueFinishedNotify");
        _game.Send(GateFrame.ConnectServer, new ConnectServerReq
        {
            Type = ConnectServerReq.Types.ReqType.NewConnection,
            Token = ByteString.CopyFrom(EngineToken),
        });

        var result = (ConnectServerResp.Types.RespType)(await connected.WaitAsync(Timeout).ConfigureAwait(false)).ConnectResult;
        if (result != ConnectServerResp.Types.RespType.Connected)
            throw new IOException($"the game gate refused the connection: {result}");
        // These two may have come before the connect response; their waiters were set up before
        // the send, so the order of waiting here demands no order of arrival. Each wait has its
        // own full Timeout.
        await account.WaitAsync(Timeout).ConfigureAwait(false);
        await queue.WaitAsync(Timeout).ConfigureAwait(false);
        // Starts only after the queue is done, with the first beat one interval later.
        _heartbeat = new Timer(_ => SafeHeartbeat(), null, HeartbeatEvery, HeartbeatEvery);
    }

    /// <summary>The reply says by its result whether there is a new character; a refused name is no exception.</summary>
    public async Task<AccountLoginCreateRoleResp> CreateRoleAsync(string name, int career, int sex, int hair)
    {
        var request = new AccountLoginCreateRoleReq
        {
            Token = EngineSign,
            Account = Account ?? "",
            AreaId = 1,
            Career = career,
            RoleName = name,
            Sex = sex,
        };
        // Zero means no choice of hair, and the slot is then left out of the request.
        if (hair != 0)
            request.Appearances[WorldEntity.HairSlot] = hair;

        Answer answer = await OrderAsync(MessageId.CreateRole, request).ConfigureAwait(false);
        // A refusal is turned into a reply with the same code. ReadRefusal never gives 0 (it makes
        // -1 of it), so a refusal can't pass for a new character below.
        AccountLoginCreateRoleResp reply = answer.Body is { } body
            ? Proto.Decode<AccountLoginCreateRoleResp>(body) : new AccountLoginCreateRoleResp { Result = answer.Code };
        // The new character goes to the head of the list, and only when the server sent its data
        // along.
        if (reply is { Result: 0, RoleBaseInfo: { } made })
            Roles.Insert(0, made);
        return reply;
    }

    public async Task<EntityBase> EnterWorldAsync(long roleId)
    {
        using EventInbox.Waiter selected = ExpectGame(MessageId.SelectRole);
        using EventInbox.Waiter avatar = ExpectNamed(ClientEventKind.Entity, "ClientAvatar");
        using EventInbox.Waiter scene = ExpectGame(MessageId.SwitchScene);
        using EventInbox.Waiter auth = ExpectNamed(ClientEventKind.Rpc, "OnGetAuth");
        // Before the avatar is bound, SendGameBytes wraps this in the named adaptor method, not in
        // the short form.
        SendGame(MessageId.SelectRole, new AccountLoginSelectRoleReq
        {
            Token = EngineSign,
            Account = Account ?? "",
            AreaId = 1,
            Id = roleId,
        });

        byte[] reply = (await selected.WaitAsync(Timeout).ConfigureAwait(false)).Body;
        int result = Proto.Decode<AccountLoginSelectRoleResp>(reply).Result;
        if (result != 0)
            throw new InvalidOperationException($"role select failed: {result}");
        await avatar.WaitAsync(Timeout).ConfigureAwait(false);
        // From here on SendGameBytes writes a bare four-byte id before the message. It must be set
        // after the avatar has come and before LoadSceneAsync sends its first message.
        _avatarBound = true;

        byte[] target = (await scene.WaitAsync(Timeout).ConfigureAwait(false)).Body;
        EntityBase self = await LoadSceneAsync(Proto.Decode<SwitchSceneLineResp>(target)).ConfigureAwait(false);
        // The auth call may arrive while the scene loads; its waiter has been there since before
        // the role was selected.
        await CompleteGateAuthAsync((await auth.WaitAsync(Timeout).ConfigureAwait(false)).Body).ConfigureAwait(false);
        return self;
    }

    /// <summary>Tells the server that a scene may begin, and waits for the player's own entity in it.</summary>
    public async Task<EntityBase> LoadSceneAsync(SwitchSceneLineResp target)
    {
        // Set before the server agrees, so Scene names the new target even if loading is refused.
        Scene = target;
        using EventInbox.Waiter loaded = ExpectGame(MessageId.SceneLoaded);
        using EventInbox.Waiter own = ExpectGame(MessageId.OwnEntity);
        using EventInbox.Waiter end = ExpectGame(MessageId.OwnEntityEnd);
        SendGame(MessageId.SceneLoaded, new SceneLoadedReq { SceneId = target.SceneEntry });

        int result = Proto.Decode<SceneLoadedResp>((await loaded.WaitAsync(Timeout).ConfigureAwait(false)).Body).Result;
        if (result != 0)
            throw new InvalidOperationException($"scene load refused: {result}");
        var self = Proto.Decode<EntitySelf>((await own.WaitAsync(Timeout).ConfigureAwait(false)).Body);
        // The entity is handed on only after its end message. If any wait fails, or the entity has
        // no Base, Self keeps its former value.
        await end.WaitAsync(Timeout).ConfigureAwait(false);
        return Self = self.Base ?? throw new InvalidDataException("the server sent no character for the scene");
    }

    /// <summary>Introduces the two gates to each other. A refusal only goes back to the game gate.</summary>
    private async Task CompleteGateAuthAsync(byte[] auth)
    {
        // The arguments are read by position, so these four reads must keep their order. A flag
        // that isn't exactly true counts as false, and a missing auth becomes empty bytes.
        var values = new MiniPack.Reader(auth, 0);
        object? id = values.Read();
        bool relogin = values.Read() is true;
        bool reconnect = values.Read() is true;
        byte[] gateAuth = values.Read() as byte[] ?? [];

        object? reply = await AskAsync("HaldenGate", "bind", new Dictionary<string, object?>
        {
            ["Id"] = id,
            ["Auth"] = gateAuth,
            ["ClusterId"] = 1,
        }).ConfigureAwait(false);
        // A refused bind is reported as false. If the bind call gets no answer, its exception
        // leaves this method and nothing is reported.
        SendRpc("OnClientReadyInternal", Ok(reply), relogin, reconnect);
    }

    /// <summary>
    /// Matches by id alone, unlike RequestAsync, which also accepts an Error message that names the
    /// request.
    /// </summary>
    private EventInbox.Waiter ExpectGame(uint msgId) => Inbox.Expect(e => e.IsGame(msgId));

    private EventInbox.Waiter ExpectNamed(ClientEventKind kind, string name) =>
        Inbox.Expect(e => e.Kind == kind && e.Name == name);
}
