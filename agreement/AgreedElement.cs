using System.Numerics;

namespace OrrinKRAE.Agreed;

/// <summary>What the game does with an element of a screen.</summary>
public enum Deed
{
    /// <summary>Looks for it, to place or to measure something.</summary>
    Find,

    /// <summary>Never offers it.</summary>
    Hide,

    /// <summary>Always shows it.</summary>
    Show,

    /// <summary>Gives it one text or state for good.</summary>
    Set,

    /// <summary>Its pictures that were never given one stay clear until they are.</summary>
    Clear,

    /// <summary>Shows it at times.</summary>
    Switch,

    /// <summary>Gives it one of its states.</summary>
    State,

    /// <summary>Writes into it.</summary>
    Say,

    /// <summary>Puts something into it: a picture, another screen, the filling of a bar.</summary>
    Fill,

    /// <summary>Does something when it is tapped.</summary>
    Tap,

    /// <summary>Reads what is typed there. Any element will do: it becomes a field.</summary>
    Read,
}

/// <summary>An element that a screen and its panel have agreed on.</summary>
/// <param name="List">The list in which it stands, or what it is when only its name leads to it.</param>
/// <param name="At">Its place in that list.</param>
/// <param name="Name">Leads to it where it stands in no list.</param>
/// <param name="Above">Not it is meant, but what it stands in.</param>
/// <param name="Or">What is meant where a screen doesn't have it: an element of that name, or what it would lie in.</param>
/// <param name="Value">What it is set to.</param>
/// <param name="Title">What panels and whoever draws the screen call it; nothing where neither needs it.</param>
/// <param name="Piece">Under which name stands what it has alike with others.</param>
/// <param name="Spare">A screen may do without it.</param>
/// <param name="Inner">What it lists for itself, or has somewhere below it.</param>
public sealed record AgreedElement(string List, int At, string Name, bool Above, string Or, Deed Deed, string Value,
    string Title, string Piece, string Note, IReadOnlyList<AgreedElement> Inner, bool Spare)
{
    /// <summary>It is always the same, whatever the panel shows.</summary>
    public bool Lasts => Deed is Deed.Hide or Deed.Show or Deed.Set or Deed.Clear;
}

/// <summary>A screen as it was agreed on.</summary>
/// <param name="Is">A panel, a widget in it or a cell of a list, and where it is built into others.</param>
/// <param name="Size">How large it is when neither a list nor the screen says it; zero for as large as it is drawn.</param>
public sealed record AgreedScreen(string Name, string Title, string Is, Vector2 Size, IReadOnlyList<AgreedElement> Elements);
