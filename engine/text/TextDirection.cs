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
    /// <summary>Tells the letters of a text which way they go, by the main rules of Unicode's UAX 9.</summary>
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

    /// <summary>The text begins on its right.</summary>
    public static bool IsBackward(string text) =>
        WayOf([.. text.EnumerateRunes().Select(static part => new Letter { Code = part.Value })]) == TextDirection.Backward;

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
            // In a backward sentence foreign words are turned twice, as numbers are.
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
        // The bracket that is open, the way of what stands before it, and whether it holds something that goes as the whole.
        int bracket = -1;
        TextDirection last = whole, around = whole;
        bool along = false, number = false, arabic = false;
        for (int i = 0; i < sentence.Length; i++)
        {
            int code = sentence[i].Code;
            UnicodeCategory kind = CharUnicodeInfo.GetUnicodeCategory(code);
            if (kind <= UnicodeCategory.DecimalDigitNumber && code > '9')
                arabic = code is >= 0x600 and <= 0x8FF;
            // The signs of 50%, $5 and #1 belong to the number, but not behind Arabic words.
            number = kind == UnicodeCategory.DecimalDigitNumber
                || ((kind == UnicodeCategory.CurrencySymbol || code is '%' or '#') && !IsBackward(code) && !arabic
                    && (number || sentence[(i + 1)..] is [{ Code: >= '0' and <= '9' }, ..]));
            if (IsBackward(code) || (number && last == TextDirection.Backward))
                (found[i], last) = (number ? TextDirection.Number : TextDirection.Backward, TextDirection.Backward);
            else if (number || kind <= UnicodeCategory.DecimalDigitNumber)
                found[i] = last = TextDirection.Forward;
            else if (kind == UnicodeCategory.OpenPunctuation)
                (bracket, around, along) = (i, last, false);
            else if (kind == UnicodeCategory.ClosePunctuation && bracket >= 0)
            {
                // Both go another way than the whole only with all that they hold.
                found[bracket] = found[i] = along ? whole : around;
                bracket = -1;
            }
            along |= found[i] is not null && last == whole;
        }
        return found;
    }

    /// <summary>Arabic commas part numbers, too.</summary>
    private static bool IsBackward(int code) =>
        code is >= 0x590 and <= 0x8FF and not (0x60C or 0x66B or 0x66C) or >= 0xFB1D and <= 0xFDFF or >= 0xFE70 and <= 0xFEFE
            or >= 0x10800 and <= 0x10FFF or >= 0x1E800 and <= 0x1EFFF;
}
