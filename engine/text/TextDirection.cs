using System.Globalization;

namespace OrrinKRAE.Engine;

/// <summary>Which way a letter goes. Lines as a whole go forward, from left to right.</summary>
internal enum TextDirection
{
    Forward = 0,

    /// <summary>Hebrew and Arabic letters, and the signs between them.</summary>
    Backward = 1,

    /// <summary>A number among them stands where a word would, but its digits go forward.</summary>
    Number = 2,
}

internal static class TextDirections
{
    /// <summary>Tells the letters of a text which way they go.</summary>
    public static void Find(List<Letter> letters)
    {
        if (!letters.Exists(static letter => IsBackward(letter.Code)))
            return;
        TextDirection?[] found = FindCertain(letters);
        TextDirection before = TextDirection.Forward;
        for (int i = 0; i < letters.Count; i++)
        {
            if (found[i] is null)
            {
                // Signs go as what stands on both sides of them.
                int end = Array.FindIndex(found, i, static direction => direction is not null);
                bool alone = end == i + 1 && letters[i].Code != ' ';
                Array.Fill(found, (before, found[end]) switch
                {
                    (TextDirection.Forward, _) or (_, TextDirection.Forward) => TextDirection.Forward,
                    (TextDirection.Number, TextDirection.Number) when alone => TextDirection.Number,
                    _ => TextDirection.Backward,
                }, i, end - i);
            }
            before = found[i]!.Value;
            letters[i] = letters[i] with { Direction = before };
        }
    }

    /// <summary>All but signs know their way. Behind the last letter stands the end of the text, which goes forward.</summary>
    private static TextDirection?[] FindCertain(List<Letter> letters)
    {
        var found = new TextDirection?[letters.Count + 1];
        found[^1] = TextDirection.Forward;
        // Where something went that way last, and the bracket that is open, with the way of what stands before it.
        int forward = -1, backward = -1, bracket = -1;
        bool amongBackward = false;
        for (int i = 0; i < letters.Count; i++)
        {
            UnicodeCategory kind = CharUnicodeInfo.GetUnicodeCategory(letters[i].Code);
            if (kind == UnicodeCategory.DecimalDigitNumber && backward > forward)
                (found[i], backward) = (TextDirection.Number, i);
            else if (IsBackward(letters[i].Code))
                (found[i], backward) = (TextDirection.Backward, i);
            else if (kind is <= UnicodeCategory.DecimalDigitNumber or UnicodeCategory.Control
                || letters[i].Code == TextLayout.Apart)
                (found[i], forward) = (TextDirection.Forward, i);
            else if (kind == UnicodeCategory.OpenPunctuation)
                (bracket, amongBackward) = (i, backward > forward);
            else if (kind == UnicodeCategory.ClosePunctuation && bracket >= 0)
            {
                // Both turn only with all that they hold.
                found[bracket] = found[i] = amongBackward && forward < bracket ? TextDirection.Backward : TextDirection.Forward;
                bracket = -1;
            }
        }
        return found;
    }

    private static bool IsBackward(int code) =>
        code is >= 0x590 and <= 0x8FF or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE
            or >= 0x10800 and <= 0x10FFF or >= 0x1E800 and <= 0x1EFFF;
}
