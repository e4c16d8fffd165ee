/*
 * Holds fixed tables of what a character can wear or ride. The number constants tie them together:
 * hair numbers go into Hairs, from which Looks makes its entries, while clothes and smaller pieces
 * enter Looks through two small helpers. An outfit in Looks names a model ending in _m or _f, and
 * Bodies describes its clothes under the same name without that ending. A new outfit in this
 * scheme takes a number, an entry in Looks and one in Bodies, with matching names.
 */
namespace OrrinKRAE.Content;

/// <summary>Something to wear for the look of it.</summary>
/// <param name="Slot">1 hat, 2 face, 3 mouth, 4 outfit, 5 back, 7 hair.</param>
public sealed record Look(int Id, int Slot, string Male, string Female);

/// <summary>Something to ride.</summary>
public sealed record Mount(int Id, string Name, string Model, string Icon, int Slot, int Quality, int Speed)
{
    /// <summary>Slots: what one rides for.</summary>
    public const int ForTheRoad = 1, ForTheFight = 2;

    /// <summary>Every new character has it; others must be found.</summary>
    public bool Given { get; init; }
}

public static class Wardrobe
{
    /// <summary>
    /// The number becomes part of the model's name in Looks: 701 asks for hair_701, so a changed
    /// number also changes which model is wanted.
    /// </summary>
    public const int BrownHair = 701, DarkHair = 702, FairHair = 703, RedHair = 704, AmberHair = 711, GoldenHair = 712,
        RavenHair = 713, PinkHair = 714;
    /// <summary>
    /// Outfits, all in slot 4. Their model names are written out in Looks and need not resemble
    /// these: StormMantle uses stormwarden, DawnRobe uses dawnwright.
    /// </summary>
    public const int FestivalClothes = 720, SailorsCoat = 721, RangersCoat = 722, OilskinCoat = 723,
        CarriersCoat = 724, WardensMantle = 725, LampwrightsRobe = 726, StormMantle = 727, DawnRobe = 728;
    public const int StrawHat = 731, CaptainsHat = 732, MossCap = 733, Crown = 734, RainHat = 735, SorrelsHat = 736;
    /// <summary>
    /// These share no single slot: Glasses go to 2, Leaf to 3, 751 to 754 to 5, and GreatMossHog is
    /// a mount that stands in Mounts instead of Looks.
    /// </summary>
    public const int Glasses = 741, Leaf = 742, Satchel = 751, Wings = 752, Cape = 753, LampCape = 754, GreatMossHog = 803;

    /// <summary>How a rider sits: the clips are made once for both sexes.</summary>
    public const string Saddle = "saddle";

    /// <summary>
    /// Must stay above Looks: static properties are filled in the order they are written, and Looks
    /// reads this one while it is built. Style repeats within a sex; 701 and 703 both have style 1
    /// and differ in colour.
    /// </summary>
    public static IReadOnlyList<(int Id, int Style, bool Woman, uint Color)> Hairs { get; } =
    [
        (BrownHair, 1, false, 0x8A5A3B), (DarkHair, 2, false, 0x4B3A52), (FairHair, 1, false, 0xE7C46A),
        (RedHair, 2, false, 0xC9653F),
        (AmberHair, 1, true, 0xD98B4A), (GoldenHair, 2, true, 0xE7C46A), (RavenHair, 1, true, 0x4B3A52),
        (PinkHair, 2, true, 0xB7749C),
    ];

    /// <summary>
    /// Hair fits one sex and leaves the other name empty: 701 has only a Male model, 711 only a
    /// Female one.
    /// </summary>
    public static IReadOnlyList<Look> Looks { get; } =
    [
        .. Hairs.Select(hair => new Look(hair.Id, 7, hair.Woman ? "" : $"hair_{hair.Id}", hair.Woman ? $"hair_{hair.Id}" : "")),
        Body(FestivalClothes, "festival"), Body(SailorsCoat, "sailor"), Body(RangersCoat, "ranger"), Body(OilskinCoat, "oilskin"),
        Body(CarriersCoat, "carrier"), Body(WardensMantle, "warden"), Body(LampwrightsRobe, "lampwright"),
        Body(StormMantle, "stormwarden"), Body(DawnRobe, "dawnwright"), Piece(StrawHat, 1, "hat_straw"),
        Piece(CaptainsHat, 1, "hat_captain"), Piece(MossCap, 1, "hat_moss"), Piece(Crown, 1, "hat_crown"),
        Piece(RainHat, 1, "hat_rain"), Piece(SorrelsHat, 1, "hat_sorrel"), Piece(Glasses, 2, "face_glasses"),
        Piece(Leaf, 3, "mouth_leaf"), Piece(Satchel, 5, "back_satchel"), Piece(Wings, 5, "back_wings"),
        Piece(Cape, 5, "back_cape"), Piece(LampCape, 5, "back_lampcape"),
    ];

    /// <summary>
    /// Given is false unless set, so the Great Moss Hog is the one to be found.
    /// </summary>
    public static IReadOnlyList<Mount> Mounts { get; } =
    [
        new(801, "Cloudram", "mount_cloudram", "mount_801", Mount.ForTheRoad, 3, 760) { Given = true },
        new(802, "Thornfox", "mount_thornfox", "mount_802", Mount.ForTheFight, 4, 680) { Given = true },
        new(GreatMossHog, "Great Moss Hog", "mount_mosshog", "mount_803", Mount.ForTheRoad, 5, 820),
    ];

    /// <summary>The bodies that people can have, by name without the sex.</summary>
    public static IReadOnlyDictionary<string, Figures.Clothes> Bodies { get; } = new Dictionary<string, Figures.Clothes>
    {
        ["body_novice"] = new(0x4F86C6, 0xE9B44C, 0x6B5B73, 0x7A4E35) { Scarf = true },
        ["body_warden"] = new(0x3F5C9A, 0xC9453F, 0x39415A, 0x5B4636) { Plates = true, Cape = true, Skirt = 0.12f },
        ["body_lampwright"] = new(0x6A4A8E, 0xFFD257, 0x4B4456, 0x5B4636) { Skirt = 0.26f, Scarf = true },
        ["body_stormwarden"] = new(0x2C3F66, 0x62C4FF, 0x2A3048, 0x3A2A38) { Plates = true, Cape = true, Skirt = 0.16f },
        ["body_dawnwright"] = new(0xF2E3C4, 0xF0863A, 0x7A4A6E, 0x8A5A38) { Skirt = 0.3f, Scarf = true, Cape = true },
        ["body_sailor"] = new(0x2B3F73, 0xF2EBDD, 0xE4D9C4, 0x5B4030) { Skirt = 0.22f, Scarf = true },
        ["body_ranger"] = new(0x557A3F, 0xC98B4A, 0x6B5B45, 0x4A3A33) { Skirt = 0.2f, Cape = true },
        ["body_oilskin"] = new(0xF7C843, 0x2F5F8A, 0x4B5A6B, 0x3A4A5A) { Skirt = 0.24f, Scarf = true },
        ["body_carrier"] = new(0xD9803C, 0xFFF3D9, 0x4B4456, 0x5B4030) { Skirt = 0.18f, Scarf = true },
        ["body_festival"] = new(0xD2434E, 0xFFD257, 0xFFF3D9, 0xC98B4A) { Skirt = 0.24f, Scarf = true, Lanterns = true },
    };

    /// <summary>
    /// Turns "sailor" into body_sailor_m and body_sailor_f, which belong to the key body_sailor in
    /// Bodies.
    /// </summary>
    private static Look Body(int id, string name) => new(id, 4, $"body_{name}_m", $"body_{name}_f");

    /// <summary>
    /// One model serves both sexes, so its name is given twice.
    /// </summary>
    private static Look Piece(int id, int slot, string model) => new(id, slot, model, model);
}
