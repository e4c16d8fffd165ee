/*
 * Sets up players in the world shared through Harbour and sends them requests, as the ground on
 * which the tests of this class stand. Bring stores a character, lets it enter through an Ear and
 * notes it in _here; Accompany and Unite build a party or a guild out of such players. Ask and
 * Call carry a request to the server's handlers and commit the store afterwards. The world
 * outlives a single test, so Dispose parts everybody whom the test brought.
 */
using System.Text.Json;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;

namespace OrrinKRAE.Server.Tests;

/// <summary>What players count on while others come, go and pay.</summary>
public sealed partial class PromiseTests(Harbour harbour) : IClassFixture<Harbour>, IDisposable
{
    /// <summary>
    /// Numbers repeat between names: Whack and Warden are both 1001, Breath and Dawnwright both
    /// 1004. Whack and Breath serve as keys of Skills, so choose a name by its use and not by its
    /// value.
    /// </summary>
    private const int Apple = 301, Start = 100, Sword = 401, Pole = 411, Blade = 402, StorySword = 405, Moss = 201,
        Seal = 1250714, Penny = 3, Warden = 1001, Whack = 1001, Breath = 1004, Captain = 2001, Fennel = 2004, Tobb = 2003,
        Pim = 2006, Sorrel = 2008, Sapling = 200032, OtherSapling = 200033,
        Vezoz = 2009, Balloon = 9, SingingStone = 5010, Hog = 3001, Letterbox = 5003, MeadowGate = 4001, Portal = 8,
        Whistle = 308, Stone = 212, Shield = 421, Ticket = 701, Lemonade = 303, Bun = 304, Parcel = 307, Hat = 431, Cap = 432,
        Glasses = 481, Charm = 471, Globe = 503, SealedLetter = 213, CellarGate = 4004, Clover = 210,
        Wick = 2007, Postcard = 306, NoMore = 99_999, Dawnwright = 1004, CellarStairs = 4006, WaveShield = 422,
        FestivalClothes = 443, HogCard = 601, Splinter = 209;
    private const int Hour = 3600, Week = 7 * 24 * Hour;
    /// <summary>
    /// Slices to Heavy are the Guids of the stacks that Bring lays in the bag, not item numbers:
    /// Weapon is stack 2, which holds a Sword.
    /// </summary>
    private const int Slices = 1, Weapon = 2, Locked = 3, Heavy = 4, Latest = -1;

    /// <summary>
    /// Static, because xUnit makes a new object of the class for each test while the world stays;
    /// the count runs on, so guild names don't repeat.
    /// </summary>
    private static int _guilds;

    private readonly Store _store = harbour.Store;
    private readonly World _world = harbour.World;
    private readonly List<Player> _here = [];

    private static Rules Rules => Harbour.Rules;

    /// <summary>Everybody goes home.</summary>
    public void Dispose() => _here.ForEach(player => _world.Part(player.Link));

    /// <summary>The first founds a guild and takes the others in.</summary>
    private void Unite(params Player[] all)
    {
        // The Seal goes into the founder's bag before Found is called, and Found must then answer
        // 0.
        all[0].Bag.TryPut(Seal, 1);
        Assert.Equal(0, _world.Guilds.Found(all[0], $"Crew {++_guilds}", ""));
        foreach (Player guest in all[1..])
        {
            // The answer needs the token of this invitation, so the invitation goes first. Single
            // throws unless the guest has exactly one open.
            Ask(all[0], MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { guest.Id } });
            Ask(guest, MessageId.AnswerGuildInvite,
                new GuildInviteAckReq { Token = guest.GuildInvitations.Keys.Single(), Accept = true });
        }
    }

    /// <summary>Asks a service of the account.</summary>
    private object? Call(Player player, string method, string about, object value) => Call(player.Link, method, about, value);

    private object? Call(GateLink link, string method, string about, object value)
    {
        // The value is packed and unpacked again, so the service gets what the deserializer makes
        // of it and not the test's own object.
        object? answer = harbour.Services.Answer(link, method,
            MiniPack.Deserialize(MiniPack.Serialize(new Dictionary<string, object?> { [about] = value })));
        _store.Commit();
        return answer;
    }

    /// <summary>Asks, and has it written down, as the world does. What was before has been written down already.</summary>
    private void Ask(Player player, uint id, IMessage request)
    {
        _store.Commit();
        harbour.Requests.Run(player.Link, id, request.ToByteArray());
        _store.Commit();
    }

    /// <summary>One that runs for long, and for which no player has bid. The harbour's collector does so when he likes.</summary>
    private Lot FreeLot(Player bidder, int most)
    {
        // Last throws if no lot matches. A lot with a negative Leader matches too, and has leader
        // and price set to 0 before it is handed out.
        Lot lot = _world.Auctions.Running(bidder, AuctionType.World).Last(lot => lot.Leader <= 0 && lot.Start <= most);
        (lot.Leader, lot.Price) = (0, 0);
        return lot;
    }

    /// <summary>Somebody comes, perhaps beside another.</summary>
    private Player Bring(Player? other = null)
    {
        // The new id is also account and name, so two players never clash in the store.
        long id = _store.NextId();
        var character = new Character
        {
            Id = id, Account = $"{id}", Name = $"{id}", Sex = 2, Skills = { [Whack] = 1, [Breath] = 1 }, RankPoints = { [1] = 3 },
            Money = { [SharedRules.Zeze] = Start, [SharedRules.TradeZeze] = Start, [Penny] = Start },
            Bag = { new Stack { Guid = Slices, Item = Apple, Count = 5 }, new Stack { Guid = Weapon, Item = Sword, Count = 1 },
                new Stack { Guid = Locked, Item = Moss, Count = 3, Locked = true },
                new Stack { Guid = Heavy, Item = Blade, Count = 1 } },
            Worn = { [1] = new Stack { Guid = 9, Item = Pole, Count = 1 } },
        };
        _world.Accounts.Add(character);
        var link = new Ear(_world) { Account = character.Account };
        // Without another player the scene is 0. Beside one, the scene is set before Enter, and
        // the place between Enter and Arrive.
        character.Scene = other?.Scene.Rule.Entry ?? 0;
        _world.Enter(link, character);
        Player player = link.Player!;
        if (other is not null)
            (player.X, player.Y, player.Z) = (other.X, other.Y, other.Z);
        _world.Arrive(player);
        _here.Add(player);
        _store.Commit();
        return player;
    }

    /// <summary>Somebody who stands beside another, belongs to his party and knows how he is.</summary>
    private Player Accompany(Player player)
    {
        // What still waits for the first player goes out before the friend comes.
        player.Records.SendAll();
        player.TellWaits();
        Player friend = Bring(player);
        (player.Party = new Party(1, player)).Join(friend);
        player.Party.TellAll();
        return friend;
    }

    private static Creature HogIn(Scene scene) =>
        scene.Units.Values.OfType<Creature>().First(one => one is { Template: Hog, Dead: false });

    /// <summary>
    /// The cast holds for players from Bring, since their link is an Ear.
    /// </summary>
    private static WorldState Picture(Player player) => ((Ear)player.Link).Picture();
}
