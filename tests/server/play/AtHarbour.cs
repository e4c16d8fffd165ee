using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a subject's tests need of a world in which nothing happens but what they wish.</summary>
public abstract partial class AtHarbour(Harbour harbour) : IClassFixture<Harbour>, IDisposable
{
    protected const int Start = 100, Hour = 3600, Week = 7 * 24 * Hour;

    /// <summary>Who comes first to a test is Ann.</summary>
    private static readonly string[] FirstNames = ["Ann", "Ben", "Cay", "Dot", "Eve", "Flo"];

    private static int _guilds;

    private readonly List<Player> _here = [];

    protected static Rules Rules => Harbour.Rules;

    protected Harbour Harbour => harbour;

    protected Store Store => harbour.Store;

    protected World World => harbour.World;

    /// <summary>Everybody goes home.</summary>
    public void Dispose()
    {
        _here.ForEach(player => World.Part(player.Link));
        GC.SuppressFinalize(this);
    }

    /// <summary>
    /// Whoever gets something pays for it, also when it takes the last that he has; a refusal costs nothing; and all who see
    /// him know how he is.
    /// </summary>
    protected void Try(Deal deal)
    {
        Player player = Bring();
        deal.First(player);
        Belongings.LeaveJustEnough(player, deal.Change);
        Player onlooker = Accompany(player);
        var before = new Belongings(player);
        ((Ear)player.Link).Told.Clear();
        Ask(player, deal.Wish);
        string comes = string.Join(", ", [.. new Belongings(player).Since(before), .. WhyNot(player, deal.Wish.Id)]);
        Assert.True(comes == deal.Change, $"What comes of it is '{comes}' in place of '{deal.Change}'.");
        AssertSeen(player, onlooker);
        if (!player.Ready)
            Ask(player, MessageId.SceneLoaded, new SceneLoadedReq());
        AssertKnown(player, onlooker);
    }

    /// <summary>He reads it once.</summary>
    protected void Try(Told told)
    {
        Player player = Bring();
        told.First(player);
        Ask(player, told.Wish);
        AssertTold(player, told.Words);
    }

    protected static void AssertTold(Player player, string words)
    {
        string[] lines = [.. ((Ear)player.Link).Lines.Select(line => line.Content)];
        int times = lines.Count(line => line.Contains(words, StringComparison.Ordinal));
        Assert.True(times == 1, $"'{words}' is said {times} times among: {string.Join(" | ", lines)}");
    }

    /// <summary>Lets the world go on until something is so.</summary>
    protected void AssertComes(Func<bool> isSo, string otherwise) => Assert.True(SpinWait.SpinUntil(() =>
    {
        World.Turn();
        return isSo();
    }, 30_000), otherwise);

    /// <summary>Asks, and has it written down, as the world does. What was before has been written down already.</summary>
    protected void Ask(Player player, uint id, IMessage request)
    {
        Store.Commit();
        harbour.Requests.Run(player.Link, id, request.ToByteArray());
        Store.Commit();
    }

    protected void Ask(Player player, Wished wish) => Ask(player, wish.Id, wish.By(player));

    /// <summary>Asks a service of the account.</summary>
    protected object? Call(Player player, string method, string about, object value) =>
        Call(player.Link, method, about, value);

    protected object? Call(GateLink link, string method, string about, object value)
    {
        object? answer = harbour.Services.Answer(link, method,
            MiniPack.Deserialize(MiniPack.Serialize(new Dictionary<string, object?> { [about] = value })));
        Store.Commit();
        return answer;
    }

    /// <summary>Somebody comes, perhaps beside another.</summary>
    protected Player Bring(Player? other = null)
    {
        long id = Store.NextId();
        var character = new Character
        {
            Id = id, Account = $"{id}", Name = $"{FirstNames[_here.Count % FirstNames.Length]} {id}", Sex = 2,
            Skills = { [Whack] = 1, [Breath] = 1 }, RankPoints = { [1] = 3 },
            Money = { [SharedRules.Zeze] = Start, [SharedRules.TradeZeze] = Start, [Penny] = Start },
            Bag = { new Stack { Guid = Slices, Item = Apple, Count = 5 }, new Stack { Guid = Weapon, Item = Sword, Count = 1 },
                new Stack { Guid = Locked, Item = Moss, Count = 3, Locked = true },
                new Stack { Guid = Heavy, Item = Blade, Count = 1 } },
            Worn = { [1] = new Stack { Guid = InHand, Item = Pole, Count = 1 } },
        };
        World.Accounts.Add(character);
        var link = new Ear(World) { Account = character.Account };
        character.Scene = other?.Scene.Rule.Entry ?? 0;
        World.Enter(link, character);
        Player player = link.Player!;
        if (other is not null)
            (player.X, player.Y, player.Z) = (other.X, other.Y, other.Z);
        World.Arrive(player);
        _here.Add(player);
        Store.Commit();
        return player;
    }

    /// <summary>Somebody who stands beside another, belongs to his party and knows how he is.</summary>
    protected Player Accompany(Player player)
    {
        player.Records.SendAll();
        player.TellWaits();
        Player friend = Bring(player);
        (player.Party = new Party(1, player)).Join(friend);
        player.Party.TellAll();
        return friend;
    }

    /// <summary>The first founds a guild and takes the others in.</summary>
    protected void Unite(params Player[] all)
    {
        all[0].Bag.TryPut(Seal, 1);
        Assert.Equal(0, World.Guilds.Found(all[0], $"Crew {Interlocked.Increment(ref _guilds)}", ""));
        foreach (Player guest in all[1..])
        {
            Ask(all[0], InviteToGuild(guest.Id));
            Ask(guest, AnswerGuild(guest.GuildInvitations.Keys.Single(), true));
        }
    }

    protected static Creature HogIn(Scene scene) =>
        scene.Units.Values.OfType<Creature>().First(one => one is { Template: Hog, Dead: false });

    /// <summary>Which of his numbers grow by something, and how much.</summary>
    protected string Gained(Action<Player> something)
    {
        Player player = Bring();
        int[] all = [.. Unit.Figures.Where(id => id > Attributes.Luck)];
        long[] before = [.. all.Select(player.Attribute)];
        something(player);
        return string.Join(", ", all.Zip(before, (id, old) => (id, More: player.Attribute(id) - old))
            .Where(change => change.More != 0).Select(change => $"{Belongings.Stats[change.id]} {change.More:+0;-0}"));
    }

    /// <summary>How a failure calls them.</summary>
    protected static string[] Names(params IEnumerable<Player> players) => [.. players.Select(player => player.Name)];

    protected static WorldState Picture(Player player) => ((Ear)player.Link).Picture();

    protected static T Told<T>(Player player, uint id) where T : IMessage<T>, new() => Told<T>(player.Link, id);

    protected static T Told<T>(GateLink link, uint id) where T : IMessage<T>, new() =>
        new MessageParser<T>(() => new T()).ParseFrom(((Ear)link).Told.GetValueOrDefault(id, []));
}
