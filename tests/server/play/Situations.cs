/*
 * Supplies the numbers tests use for items, people and places, and small steps that bring a player
 * into a starting state before he makes his wish. Each step is an Action<Player>, so several can
 * be joined with + and run from left to right on the same player. Most write straight into the
 * character's data and ask no rule whether that is possible, while a few go through the bag, the
 * world or the player's day. Order therefore counts: Wear needs something given before it, and
 * Beside looks for its unit in the scene he is in by then.
 */
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What there is in the country, and how it stands when somebody wishes for something. Several are added up.</summary>
public static class Situations
{
    public const int Penny = 3, Moss = 201, Splinter = 209, Clover = 210, Stone = 212, SealedLetter = 213, Apple = 301,
        Lemonade = 303, Bun = 304, Parcel = 307, Whistle = 308, Sword = 401, Blade = 402, StorySword = 405, Pole = 411,
        Shield = 421, Hat = 431, Cap = 432, FestivalClothes = 443, Charm = 471, Glasses = 481, Boat = 501, Globe = 503,
        Ticket = 701, Seal = SharedRules.FoundersSeal;

    /// <summary>What the content had once, or what it never had.</summary>
    public const int NoMore = 99_999;

    /// <summary>Jobs, and what everybody can do.</summary>
    public const int Novice = 1000, Warden = 1001, Lampwright = 1002, Stormwarden = 1003, Dawnwright = 1004, Whack = 1001,
        Breath = 1004;

    public const int Captain = 2001, Tobb = 2003, Fennel = 2004, Pim = 2006, Wick = 2007, Vezoz = 2009, Hog = 3001,
        MeadowGate = 4001, CellarGate = 4004, CellarStairs = 4006, Letterbox = 5003, SingingStone = 5010, ThisSapling = 200032,
        OtherSapling = 200033;

    /// <summary>Neighbours that answer like players.</summary>
    public const int Tilda = 901, Hake = 902, Ivy = 904, Merle = 906;

    /// <summary>What one may ask of somebody or something.</summary>
    public const int Portal = 8, Balloon = 9;

    public const int Harbourside = 101, Meadow = 102, Wood = 103, Cellar = 104;

    /// <summary>What somebody has who has just come, by its own number, and what he was given last.</summary>
    public const int Slices = 1, Weapon = 2, Locked = 3, Heavy = 4, InHand = 9, Latest = -1;

    private static Rules Rules => Harbour.Rules;

    /// <summary>
    /// The item must exist in the content; NoMore or another unknown number fails here instead of
    /// costing nothing.
    /// </summary>
    public static int Price(int item, int count = 1) => Rules.Item(item)!.Price * count;

    public static Action<Player> Nothing => _ => { };

    public static Action<Player> Fallen => player => player.Dead = true;

    public static Action<Player> Hurt(int harm) => player => player.Hp -= harm;

    /// <summary>There is no room for another sword.</summary>
    public static Action<Player> FullBag => player => player.Character.Bag.AddRange(
        Enumerable.Range(100, Bag.Size).Select(guid => new Stack { Guid = guid, Item = Sword, Count = 1 }));

    /// <summary>There is no room for anything that isn't worn.</summary>
    public static Action<Player> FullHands => HandsFullBut(0);

    /// <summary>
    /// Adds its stacks without looking at what the bag already holds, so that many places stay free
    /// only if it was empty before. With 2 it adds Bag.Size - 2 stacks of ten whistles, numbered
    /// from 200.
    /// </summary>
    public static Action<Player> HandsFullBut(int places) => player => player.Character.Bag.AddRange(
        Enumerable.Range(200, Bag.Size - places).Select(guid => new Stack { Guid = guid, Item = Whistle, Count = 10 }));

    public static Action<Player> Given(int item, int count) => player => player.Bag.TryPut(item, count);

    /// <summary>Puts on what was just given.</summary>
    public static Action<Player> Wear => player =>
    {
        // Takes the last entry of the bag, so the piece has to lie there as a stack of its own at
        // the end; an empty bag throws.
        Stack piece = player.Character.Bag[^1];
        player.Character.Bag.Remove(piece);
        // The item's own rule names the place. Whatever was worn there is overwritten and does not
        // go back into the bag.
        player.Character.Worn[Rules.Item(piece.Item)!.Grid] = piece;
    };

    /// <summary>
    /// Bypasses the bag and lets the caller choose the place, whether or not it suits the item. The
    /// negative number, -431 for the hat, keeps the piece apart from the positive ones that the bag
    /// steps hand out.
    /// </summary>
    public static Action<Player> Dressed(int place, int item) => player =>
        player.Character.Worn[place] = new Stack { Guid = -item, Item = item, Count = 1 };

    public static Action<Player> Refined(int steps) => player => player.Character.Refined[1] = steps;

    public static Action<Player> Letter(string id, params (int Item, int Count)[] gifts) => player =>
        player.Character.Letters.Add(new Letter { Id = id, Gifts = [.. gifts.Select(gift => new Gift(gift.Item, gift.Count))] });

    public static Action<Player> Beside(int other) => player =>
    {
        // Only units of the player's present scene that are not dead count, and without one this
        // throws. His height stays as it was.
        Unit there = Nearby(player, other);
        (player.X, player.Z) = (there.X, there.Z);
    };

    /// <summary>One of its kind.</summary>
    public static Unit Nearby(Player player, int kind) =>
        player.Scene.Units.Values.First(unit => unit.Template == kind && !unit.Dead);

    public static Action<Player> In(long scene) => player =>
    {
        SceneRule rule = Rules.Scene(scene);
        // Travel comes before Arrive, and the first two numbers of the scene's start serve as x
        // and z.
        player.Scene.World.Travel(player, scene, rule.Start[0], rule.Start[1]);
        player.Scene.World.Arrive(player);
    };

    /// <summary>
    /// Every goal gets a counter at zero, whatever the status, so a quest can be finished here with
    /// nothing counted.
    /// </summary>
    public static Action<Player> Quest(int quest, TaskState status) => player =>
        player.Character.Quests[quest] = new QuestState { Status = status, Done = new long[Rules.Quest(quest)!.Goals.Count] };

    public static Action<Player> Levelled(int level) => player => player.Character.Level = level;

    public static Action<Player> Skilled(int job, int level, int jobLevel) => player =>
        (player.Character.Job, player.Character.Level, player.Character.JobLevel) = (job, level, jobLevel);

    /// <summary>He has learned as much as one can.</summary>
    public static Action<Player> Grown(int job) => player =>
        (player.Character.Job, player.Character.Level, player.Character.JobLevel, player.Character.JobExperience,
            player.Character.StatPoints) = (job, 40, 40, 7, 20);

    public static Action<Player> Knows(int skill, int level) => player => player.Character.Skills[skill] = level;

    public static Action<Player> Pad(params int[] skills) => player =>
    {
        // Places on the wheel count from 1: Pad(7, 8) puts 7 at place 1 and 8 at place 2, and
        // leaves the others alone.
        for (int i = 0; i < skills.Length; i++)
            player.Character.Wheel[i + 1] = skills[i];
    };

    /// <summary>
    /// He is the source of it himself, and its end lies so far ahead that no clock in a test
    /// reaches it.
    /// </summary>
    public static Action<Player> Under(int buff) => player => player.Buffs.Add(
        new Buff { Rule = Rules.Buffs.Find(rule => rule.Id == buff)!, Source = player.Id, Until = long.MaxValue });

    /// <summary>
    /// Lends the mount without an end and also chooses it as the one he rides.
    /// </summary>
    public static Action<Player> Lent(int mount) => player =>
        (player.Character.LentMounts[mount], player.Character.Mounts[(int)KraeRiderType.System]) = (long.MaxValue, mount);

    /// <summary>
    /// The end is counted in milliseconds from the world's present time, so 2 hours add 7,200,000.
    /// Unlike Lent, this chooses no mount.
    /// </summary>
    public static Action<Player> LentFor(int hours) => player =>
        player.Character.LentMounts[803] = World.Time + hours * 3_600_000L;

    public static Action<Player> Bought(int item, int count) => player =>
    {
        // The day is begun before the count is written, so that beginning it later the same day
        // has no reason to clear the count.
        player.BeginDay();
        player.Character.Bought[WareOf(item)] = count;
    };

    /// <summary>
    /// If several wares sell the item, the first in the content's order is meant; if none does,
    /// this throws.
    /// </summary>
    public static int WareOf(int item) => Rules.Wares.First(ware => ware.Item == item).Id;

    public static Action<Player> Today(Action<Pastimes> change) => player =>
    {
        player.BeginDay();
        change(player.Character.Pastimes);
    };

    /// <summary>What was counted until now was counted the day before.</summary>
    public static Action<Player> Yesterday => player =>
    {
        // Both days are brought up to date first and then set back by one, so day 12 becomes 11
        // while the counts stay. Put it behind Bought or Today, because those begin the day again.
        player.BeginDay();
        player.Character.BoughtDay--;
        player.Character.Pastimes.Day--;
    };
}
