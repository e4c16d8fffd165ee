/*
 * Tells how a person looks and behaves: the face, a habitual movement and what is held in either
 * hand. Of looks the person up by number in a fixed table and gives everybody who is not in it one
 * shared, plain character.
 */
namespace OrrinKRAE.Content;

/// <summary>By what one knows somebody again: the face, and what he is always busy with.</summary>
/// <param name="Work">A movement of <see cref="Content.Work.Moves"/>.</param>
public sealed record Character(People.Features Face, string Work = "")
{
    /// <summary>
    /// What the two hands hold, as names such as tool_letter; an entry sets only the hand that is
    /// in use.
    /// </summary>
    public string Left { get; init; } = "";
    public string Right { get; init; } = "";

    private const uint Fair = 0xFAD7B8, Tanned = 0xE3A878, Brown = 0xB9784E, Dark = 0x8A5638;

    /// <summary>
    /// One instance serves all unknown people. Work, Left and Right can only be set on creation, so
    /// a variation needs a copy made by a with expression.
    /// </summary>
    private static readonly Character Usual = new(new People.Features());

    /// <summary>
    /// In each entry the outer new makes the Character and the inner one its Features, where
    /// whatever is not named keeps the default of Features. The entries are set by index, so a
    /// number written twice does not throw: the later entry silently replaces the earlier.
    /// </summary>
    private static readonly Dictionary<int, Character> Known = new()
    {
        [2001] = new(new() { Skin = Tanned, Beard = Beard.Full, Hair = 0xE6E2EC, Eyes = 0x4C8FC0 }, "watch"),
        [2002] = new(new() { Skin = Fair, Eyes = 0x6B8A4A, Freckles = true }, "write") { Left = "tool_letter",
            Right = "tool_quill" },
        [2003] = new(new() { Skin = Brown, Beard = Beard.Short, Hair = 0x2F2530, Eyes = 0x4A3428,
            Brows = 1.5f }, "hammer") { Right = "tool_hammer" },
        [2004] = new(new() { Skin = Fair, Eyes = 0x7A9AC0, Rosy = true, Hair = 0xD8D2DE }, "stir") { Right = "tool_ladle" },
        [2005] = new(new() { Skin = Fair, Beard = Beard.Long, Hair = 0xF4F1F8, Eyes = 0x7C5BC2,
            Brows = 1.6f }, "read") { Left = "tool_book" },
        [2006] = new(new() { Skin = Tanned, Freckles = true, Eyes = 0x4FA36A, Rosy = true }, "play"),
        [2007] = new(new() { Skin = Brown, Eyes = 0xC98A2F, Beard = Beard.Chin, Hair = 0x3F2F28 }, "lean"),
        [2008] = new(new() { Skin = Tanned, Eyes = 0x4F8A4A, Freckles = true }, "watch"),
        [2009] = new(new() { Skin = Dark, Eyes = 0x5A3A28, Rosy = true }, "wave"),
        [2010] = new(new() { Skin = Fair, Beard = Beard.Moustache, Hair = 0x8C8494, Eyes = 0x6A6A7A,
            Brows = 1.5f }, "sweep") { Right = "tool_broom" },
        [2011] = new(new() { Skin = Tanned, Beard = Beard.Moustache, Hair = 0x6A4A34, Eyes = 0x4C7FB8,
            Brows = 1.3f }, "lean") { Right = "tool_spear" },
        [2012] = new(new() { Skin = Brown, Eyes = 0x5B4030, Freckles = true }, "lean") { Right = "tool_crook" },
        [2013] = new(new() { Skin = Fair, Beard = Beard.Chin, Hair = 0x3F3340, Eyes = 0xA9403F, Brows = 1.4f }, "guard"),
        [2014] = new(new() { Skin = Fair, Rosy = true, Eyes = 0x8A5A3B }, "stir") { Right = "tool_ladle" },
        [2015] = new(new() { Skin = Tanned, Beard = Beard.Short, Hair = 0xC9653F, Freckles = true,
            Eyes = 0x3F8A86 }, "fiddle") { Left = "tool_fiddle", Right = "tool_bow" },
        [2016] = new(new() { Skin = Dark, Eyes = 0x6B4A2C }, "wave"),
    };

    /// <summary>
    /// Gives Usual instead of null for a missing number: 2001 finds the man on watch, 2017 finds
    /// the plain one.
    /// </summary>
    public static Character Of(int person) => Known.GetValueOrDefault(person, Usual);
}
