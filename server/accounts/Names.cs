using System.Globalization;
using System.Text;
using ADRaffy.ENSNormalize;

namespace OrrinKRAE.Server;

/// <summary>
/// Names that people can read, and can't mistake for somebody else's. How long they may be stands in <see cref="SharedRules"/>.
/// </summary>
public static class Names
{
    /// <summary>Letters of other alphabets that look like the Latin one below them.</summary>
    private const string Foreign = "АВСЕНІЈКМОРЅТУХҮԚԜӀԌѴасеіјорѕухһԁԛԝӏѵүкΑΒΕΖΗΙΚΜΝΟΡΤΥΧαορυνικχγτՕօՍսհոզՏԼıɪɑɡªºſʙɢʜʟɴʀʏꜰꜱ"
            + "гтмϳͿϜǀƖꞁꭇꞅϺѠѡɩꙇʋꭎꭒꬲꬵꞙẝƽɣỿƍჿꭈꟾꞮ",
        Latin = "ABCEHIJKMOPSTYXYQWIGVaceijopsyxhdqwlvykABEZHIKMNOPTYXaopuvikxytOoUuhnqSLiiagaofBGHLNRYFS"
            + "rtmjJFlllrrMWwiiuuuefffsyygorII";

    /// <summary>
    /// The alphabets of the Cherokee, of northern Canada, the Copts and the Lisu, and runes: so many of their letters look like
    /// Latin ones that whole words do.
    /// </summary>
    private static readonly string[] Angular = ["Cher", "Cans", "Copt", "Lisu", "Runr"];

    /// <summary>Two letters in one, which nobody tells from two.</summary>
    private const string Joined = "ĲĳǄǅǆǇǈǉǊǋǌǱǲǳﬀﬁﬂﬃﬄﬅﬆ";

    /// <summary>Letters that are no more than a speck, though others of their kinds are whole ones.</summary>
    private const string Specks = "ᐞᐧꓸꓹꓺꓻꓼꓽꜗꜘꜙꜚꜛꜜꜝꜞꜟꞈꞏꞋꞌㆍ";

    /// <summary>Between them lie capitals drawn small, and other letters that no language writes.</summary>
    private const char FirstSmall = '\u1D00', LastSmall = '\u1DBF';

    /// <summary>Between them lie letters of formulas.</summary>
    private const char FirstSign = '\u2100', LastSign = '\u214F';

    /// <summary>Between them lie Arabic letters as they look within a word, where the usual ones look the same.</summary>
    private const char FirstShaped = '\uFB50', LastShaped = '\uFEFF';

    /// <summary>So far behind the plain letters lie the wide ones, which keyboards of the East write.</summary>
    private const int Wide = 'Ａ' - 'A';

    /// <summary>In letters. No name comes near it, also where each accent is a letter.</summary>
    private const int FarTooLong = 100;

    /// <summary>
    /// Some keyboards write accents as letters of their own. .NET itself joins them only where there is ICU. Thousands of them
    /// would keep the world busy, so what is far too long stays as it is: nobody bears it.
    /// </summary>
    public static string Compose(string name) =>
        Ascii.IsValid(name) || name.Length > FarTooLong ? name : ENSNormalize.NF.NFC(name);

    /// <summary>
    /// Letters, digits and spaces. Some letters are empty, some no more than a speck, and those of one word are of one alphabet.
    /// </summary>
    public static bool AreReadable(string name) =>
        name.Where((_, at) => !IsVowelSign(name, at)).All(letter => letter == ' '
            || (char.IsLetterOrDigit(letter)
                && letter is not (>= '\u1100' and <= '\u11FF' or >= FirstSign and <= LastSign or '\u3164'
                    or >= FirstShaped and <= LastShaped or '\uFFA0')
                && (letter > '\u2E80' || char.GetUnicodeCategory(letter) != UnicodeCategory.ModifierLetter)
                && !Joined.Contains(letter) && !Specks.Contains(letter) && letter is < FirstSmall or > LastSmall))
        && name.Split(' ').All(IsWord);

    /// <summary>
    /// What a name looks like, whatever its letters are: in great ones, in its own, and as whoever doesn't look twice reads it,
    /// who takes l, I and 1 for one another. Two names are alike when they share one.
    /// </summary>
    public static string[] Faces(string name)
    {
        name = name.Replace(" ", "");
        string plain = string.Concat(name.Select(Plain));
        return [string.Concat(name.ToUpperInvariant().Select(Plain)), plain.ToUpperInvariant(),
            plain.Replace('l', '1').Replace('I', '1').Replace('0', 'O').ToUpperInvariant()];
    }

    public static bool AreAlike(string one, string other) => Faces(one).Intersect(Faces(other)).Any();

    /// <summary>
    /// All its letters are of one alphabet. The Chinese, Japanese and Korean ones hold the Latin letters, too. A letter or digit
    /// that is in none, or in all, is at home everywhere.
    /// </summary>
    private static bool IsWord(string word)
    {
        if (Ascii.IsValid(word))
            return true;
        // A letter with an accent is at home where it is without.
        int[] letters = [.. word.Where(letter => !char.IsAsciiDigit(letter)).Select(letter => ENSNormalize.NF.NFD($"{letter}")[0])
            .Select(letter => ENSNormalize.ENSIP15.Mapped.TryGetValue(letter, out var plain) ? plain[0] : letter)
            .Where(letter => ENSNormalize.ENSIP15.Groups.Any(alphabet => alphabet.Contains(letter)))];
        return ENSNormalize.ENSIP15.Groups.Any(alphabet => !Angular.Contains(alphabet.Name) && letters.All(alphabet.Contains));
    }

    /// <summary>From India to Burma vowels and tones follow their letter. Each does so once: twice looks the same.</summary>
    private static bool IsVowelSign(string name, int at)
    {
        static bool IsSouthern(char letter) => letter is >= '\u0900' and <= '\u109F';
        static bool IsMark(char letter) => IsSouthern(letter)
            && char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;
        int letter = at;
        while (letter > 0 && IsMark(name[letter]))
            letter--;
        return letter < at && IsSouthern(name[letter]) && char.IsLetter(name[letter]) && name.IndexOf(name[at], letter) == at;
    }

    private static char Plain(char letter) => letter is >= 'Ａ' and <= 'ｚ' or >= '０' and <= '９' ? (char)(letter - Wide)
        : Foreign.IndexOf(letter) is >= 0 and var i ? Latin[i] : letter;
}
