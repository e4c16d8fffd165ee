using System.Numerics;
using static OrrinKRAE.Content.Wardrobe;

namespace OrrinKRAE.Content;

/// <summary>Somebody who is in the harbour as players are: with a name, a level, friends and opinions.</summary>
/// <param name="At">Where he stands; none while he is away.</param>
public sealed record Neighbour(int Id, string Name, bool Woman, int Job, int Level, Vector2? At, float Yaw = 0)
{
    /// <summary>Hair and clothes out of the wardrobe.</summary>
    public int[] Looks { get; init; } = [];
    public int Weapon { get; init; }

    /// <summary>He is everybody's friend from the first day on.</summary>
    public bool Friend { get; init; }

    /// <summary>What he asks for when somebody new comes near.</summary>
    public Wish Wants { get; init; }

    /// <summary>His answers to whispers, one after another.</summary>
    public string[] Says { get; init; } = ["Hello! Good weather for ducks."];
}

public enum Wish
{
    Nothing,
    Friendship,
    Party,
    Guild,
}

/// <summary>The company for those who play alone.</summary>
public static class Neighbours
{
    public const int IvyLantern = 904, OddHalfpenny = 905, MerleTwill = 906;

    /// <summary>What all of them know, and the words by which they notice that somebody asks for it.</summary>
    public static IReadOnlyList<(string[] Words, string Text)> Answers { get; } =
    [
        (["warden", "wardens", "lampwright", "lampwrights", "job", "jobs", "class", "odo"],
            "Ask Master Odo, on the terrace above the harbour. He waits for everybody who is level "
                + $"{SharedRules.LevelsForJob(2).Base}."),
        (["marla", "quill"], "Marla stands by the letter pillar. It's the red one. The pillar, not Marla."),
        (["tobb", "weapon", "weapons", "sword", "clothes"], "Tobb sells blades and clothes by the square. Follow the hammering."),
        (["fennel", "granny", "food"], "Granny Fennel has the stall by the fountain. Follow your nose."),
        (["brindle", "captain"], "The captain is at the pier. He says that it would miss him."),
        (["holm", "guild", "guilds"], "Keeper Holm has the list of all guilds. He's by the guild house."),
        (["lotte", "raffle", "ticket", "tickets"], "Lotte has the raffle, by the square. It's the red apron."),
        (["sorrel", "hog", "hogs", "meadow"], "Clover Meadow is through the arch in the east. Ask for Ranger Sorrel."),
        (["cloudram", "cloudrams", "ram", "rams", "sheep"], "The rams float in the south-east of Clover Meadow."),
        (["totem", "totems", "card", "cards"], "Cards and totems are to collect, and to trade. Mine are under my pillow."),
        (["stone", "stones"], "Use a harbour stone from your backpack, and your weapon gets better. Don't ask the stone."),
        (["money", "gold", "zeze"], "Gold is for the shops. Silver you earn on the exchange: tap Trade, then Sell."),
        (["wick", "wood"], "Wick has a fire in Whisper Wood. That's through the meadow, and on."),
        (["dusty", "cellar"], "Dusty sweeps the old lamp cellar. The stairs are in the west of the harbour."),
        (["help", "lost", "stuck", "quest", "quests"], "Tap a quest on your list, and your feet know the way."),
    ];

    public static IReadOnlyList<Neighbour> All { get; } =
    [
        new(901, "Tilda Reed", true, Jobs.Novice, 6, new(42.8f, 40.5f), 120)
        {
            Looks = [AmberHair, StrawHat], Weapon = Items.DriftwoodSword, Friend = true,
            Says =
            [
                "There you are! I saved you a place on the bench.",
                "I'm knitting a scarf for the lighthouse. It is a long scarf.",
                "If you need somebody for a party, I'm free until supper.",
                "Ask Marla for your letters. She reads the envelopes, but only those.",
            ],
        },
        new(902, "Bosun Hake", false, Jobs.Warden, 14, null)
            { Looks = [DarkHair, CaptainsHat], Weapon = Items.HarbourBlade, Friend = true },
        new(903, "Nico Bramble", false, Jobs.Novice, 2, new(51.6f, 39.4f), 230)
        {
            Looks = [FairHair], Wants = Wish.Friendship,
            Says = ["I have eleven friends now! Two of them are crabs.", "Do you want to see a crab?",
                "This one is called Kevin."],
        },
        new(IvyLantern, "Ivy Lantern", true, Jobs.Lampwright, 11, new(40.5f, 47.5f), 130)
        {
            Looks = [PinkHair, Leaf], Weapon = Items.GlowStaff, Wants = Wish.Party,
            Says = ["Five is a party. Two is a good start.", "I go where the biscuits go.", "You lead, I hold the lamp."],
        },
        new(OddHalfpenny, "Odd Halfpenny", false, Jobs.Warden, 12, new(50.6f, 58.2f), 230)
        {
            Looks = [RedHair, Glasses], Weapon = Items.Stormkeeper, Wants = Wish.Guild,
            Says = ["Our guild has a boat. It has a hole, too, but mostly it has a boat.",
                "Come by the guild house. Wipe your feet."],
        },
        new(MerleTwill, "Merle Twill", true, Jobs.Novice, 7, new(52.5f, 49.5f), 235)
        {
            Looks = [GoldenHair, FestivalClothes, Satchel],
            Says =
            [
                "Psst! I'm listening.", "I never tell secrets. I only lend them.",
                "Somebody said the fountain grants wishes. It was me, just now.",
                "Say that again, but slower and with more cake.", "I wrote that down. In pencil, don't worry.",
            ],
        },
    ];
}
