using System.Globalization;
using System.Runtime.InteropServices;

namespace OrrinKRAE.Engine;

/// <summary>Which way a letter goes.</summary>
internal enum TextDirection
{
    Forward = 0,

    /// <summary>Hebrew and Arabic letters, and the signs between them.</summary>
    Backward = 1,

    /// <summary>A number or a foreign word among them stands where one of theirs would, but itself goes forward.</summary>
    Number = 2,
}

internal static class TextDirections
{
    /// <summary>Tells the letters of a text which way they go.</summary>
    public static void Find(List<Letter> letters)
    {
        if (!letters.Exists(static letter => IsBackward(letter.Code)))
            return;
        for (int first = 0, end; first < letters.Count; first = end)
        {
            end = letters.FindIndex(first + 1, static letter => letter.Code is '\n' or TextLayout.Apart) + 1;
            end = end == 0 ? letters.Count : end;
            FindIn(CollectionsMarshal.AsSpan(letters)[first..end]);
        }
    }

    private static void FindIn(Span<Letter> sentence)
    {
        TextDirection whole = sentence[0].Code == TextLayout.Apart ? TextDirection.Forward : WayOf(sentence), before = whole;
        TextDirection?[] found = FindCertain(sentence, whole);
        for (int i = 0; i < sentence.Length; i++)
        {
            if (found[i] is null)
            {
                // Signs go as what stands on both sides of them.
                int end = Array.FindIndex(found, i, static direction => direction is not null);
                bool alone = end == i + 1 && sentence[i].Code != ' ';
                Array.Fill(found, (before, found[end]) switch
                {
                    (TextDirection.Forward, TextDirection.Forward) => TextDirection.Forward,
                    (TextDirection.Forward, _) or (_, TextDirection.Forward) => whole,
                    (TextDirection.Number, TextDirection.Number) when alone => TextDirection.Number,
                    _ => TextDirection.Backward,
                }, i, end - i);
            }
            before = found[i]!.Value;
            sentence[i] = sentence[i] with { Direction = before < whole ? TextDirection.Number : before };
        }
    }

    /// <summary>Backward if its first word is, unless most go forward: a foreign name turns no sentence.</summary>
    private static TextDirection WayOf(ReadOnlySpan<Letter> sentence)
    {
        int first = 0, sum = 0;
        bool counted = false;
        foreach (Letter letter in sentence)
        {
            if (letter.Code == ' ')
                counted = false;
            else if (!counted && CharUnicodeInfo.GetUnicodeCategory(letter.Code) <= UnicodeCategory.OtherLetter)
            {
                int way = IsBackward(letter.Code) ? 1 : -1;
                (counted, sum, first) = (true, sum + way, first == 0 ? way : first);
            }
        }
        return first > 0 && sum >= 0 ? TextDirection.Backward : TextDirection.Forward;
    }

    /// <summary>All but signs know their way. Before the first letter and behind the last one it is that of the whole.</summary>
    private static TextDirection?[] FindCertain(ReadOnlySpan<Letter> sentence, TextDirection whole)
    {
        var found = new TextDirection?[sentence.Length + 1];
        found[^1] = whole;
        // Where something went that way last, and the bracket that is open, with the way of what stands before it.
        int bracket = -1;
        var (forward, backward) = whole == TextDirection.Forward ? (-1, -2) : (-2, -1);
        TextDirection around = whole;
        for (int i = 0; i < sentence.Length; i++)
        {
            int code = sentence[i].Code;
            UnicodeCategory kind = CharUnicodeInfo.GetUnicodeCategory(code);
            if (kind == UnicodeCategory.DecimalDigitNumber && (backward > forward || IsBackward(code)))
                (found[i], backward) = (TextDirection.Number, i);
            else if (IsBackward(code))
                (found[i], backward) = (TextDirection.Backward, i);
            else if (kind <= UnicodeCategory.DecimalDigitNumber)
                (found[i], forward) = (TextDirection.Forward, i);
            else if (kind == UnicodeCategory.OpenPunctuation)
                (bracket, around) = (i, backward > forward ? TextDirection.Backward : TextDirection.Forward);
            else if (kind == UnicodeCategory.ClosePunctuation && bracket >= 0)
            {
                // Both go another way than the whole only with all that they hold.
                int along = whole == TextDirection.Forward ? forward : backward;
                found[bracket] = found[i] = along < bracket ? around : whole;
                bracket = -1;
            }
        }
        return found;
    }

    /// <summary>Arabic commas part numbers, too.</summary>
    private static bool IsBackward(int code) =>
        code is >= 0x590 and <= 0x8FF and not (0x60C or 0x66B or 0x66C) or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE
            or >= 0x10800 and <= 0x10FFF or >= 0x1E800 and <= 0x1EFFF;
}
