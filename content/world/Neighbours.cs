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

    /// <summary>How he answers; nobody hears those who are away.</summary>
    public Voice? Voice { get; init; }

    public string FirstName => Name.Split(' ')[0];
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
    public const int BosunHake = 902, IvyLantern = 904, OddHalfpenny = 905, MerleTwill = 906;

    public static IReadOnlyList<Neighbour> All { get; } =
    [
        new(901, "Tilda Reed", true, Jobs.Novice, 6, new(42.8f, 40.5f), 120)
        {
            Looks = [AmberHair, StrawHat], Weapon = Items.DriftwoodSword, Friend = true, Voice = Voices.Tilda,
        },
        new(BosunHake, "Bosun Hake", false, Jobs.Warden, 14, null)
            { Looks = [DarkHair, CaptainsHat], Weapon = Items.HarbourBlade, Friend = true },
        new(903, "Nico Bramble", false, Jobs.Novice, 2, new(51.6f, 39.4f), 230)
        {
            Looks = [FairHair], Wants = Wish.Friendship, Voice = Voices.Nico,
        },
        new(IvyLantern, "Ivy Lantern", true, Jobs.Lampwright, 11, new(40.5f, 47.5f), 130)
        {
            Looks = [PinkHair, Leaf], Weapon = Items.GlowStaff, Wants = Wish.Party, Voice = Voices.Ivy,
        },
        new(OddHalfpenny, "Odd Halfpenny", false, Jobs.Warden, 12, new(50.6f, 58.2f), 230)
        {
            Looks = [RedHair, Glasses], Weapon = Items.Stormkeeper, Wants = Wish.Guild, Voice = Voices.Odd,
        },
        new(MerleTwill, "Merle Twill", true, Jobs.Novice, 7, new(52.5f, 49.5f), 235)
        {
            Looks = [GoldenHair, FestivalClothes, Satchel], Voice = Voices.Merle,
        },
    ];
}
