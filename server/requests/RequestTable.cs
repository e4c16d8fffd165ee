using Google.Protobuf;

namespace OrrinKRAE.Server;

/// <summary>What the world does for each message of a player. Everything it doesn't know it refuses.</summary>
public sealed class RequestTable
{
    /// <summary>
    /// In bytes. The longest that a game says, all its letters at once, is shorter; what is longer could keep the world busy.
    /// </summary>
    private const int LongestMessage = 4096;

    /// <summary>Messages that nobody waits for: silence is the right answer to them.</summary>
    private static readonly HashSet<uint> Quiet = [MessageId.LockEnemy, MessageId.ExitCutScene];

    private readonly Dictionary<uint, Action<GateLink, byte[]>> _handlers = [];

    public RequestTable(World world, Sessions sessions)
    {
        new CharacterRequests(world, sessions).Offer(this);
        new FestivalRequests(world).Offer(this);
        new MovementRequests(world).Offer(this);
        FightRequests.Offer(this);
        var items = new ItemRequests(world);
        items.Offer(this);
        new MedicineRequests(world, items).Offer(this);
        new ShopRequests(world).Offer(this);
        new GrowthRequests(world).Offer(this);
        new SaplingRequests(world).Offer(this);
        new QuestRequests(world).Offer(this);
        new ChatRequests(world).Offer(this);
        new PartyRequests(world).Offer(this);
        LetterRequests.Offer(this);
        new TradeRequests(world).Offer(this);
        new GuildRequests(world).Offer(this);
        new RaffleRequests(world).Offer(this);
    }

    /// <summary>For somebody who has no character in the world yet.</summary>
    public void OnAccount<T>(uint id, Action<GateLink, T> handle) where T : IMessage, new() =>
        _handlers[id] = (link, body) => handle(link, Proto.Decode<T>(body));

    /// <summary>For a player whose game has loaded the scene.</summary>
    public void On<T>(uint id, Action<Player, T> handle) where T : IMessage, new() =>
        OnBytes(id, (player, body) => handle(player, Proto.Decode<T>(body)));

    public void OnBytes(uint id, Action<Player, byte[]> handle) => _handlers[id] = (link, body) =>
    {
        if (link.Player is { Ready: true } player)
        {
            handle(player, body);
            if (id == MessageId.Walk)
                return;
            player.LastDeed = World.Now;
            // Whatever he has done to himself is kept before he hears of it. Whom else it concerns, the handler says.
            player.Scene.World.Store.Keep(player.Character);
        }
        else
            link.Refuse(id, Refusal.NotHere);
    };

    /// <summary>A request whose answer is only that it worked, or a refusal.</summary>
    public void Ask<T>(uint id, Func<Player, T, (int Code, string[] About)> handle) where T : IMessage, new() =>
        On<T>(id, (player, request) =>
        {
            var (code, about) = handle(player, request);
            if (code == 0)
                player.Link.SendBytes(id, []);
            else
                player.Link.Refuse(id, code, about);
        });

    public void Ask<T>(uint id, Func<Player, T, int> handle) where T : IMessage, new() =>
        Ask<T>(id, (player, request) => (handle(player, request), []));

    public void Run(GateLink link, uint id, byte[] body)
    {
        if (body.Length <= LongestMessage && _handlers.TryGetValue(id, out var handle))
        {
            try
            {
                handle(link, body);
            }
            catch (Exception exception)
            {
                // Nobody waits for an answer that never comes because of a fault here.
                if (exception is not InvalidProtocolBufferException)
                    Console.Error.WriteLine($"Message {id} failed: {exception}");
                link.Refuse(id, Refusal.Unknown);
            }
        }
        else if (!Quiet.Contains(id))
            link.Refuse(id, Refusal.Unknown);
    }
}
