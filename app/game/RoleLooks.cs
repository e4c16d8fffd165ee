/*
 * Keeps what each character wore as one line of text in the settings, under a key made of a prefix
 * and the role's number; Remember writes it and Of reads it back, so both must agree on the
 * separators.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What one's characters wore when they left the world: the server's list of them doesn't tell.</summary>
public sealed class RoleLooks(Settings settings)
{
    private const string Key = "look:";

    public void Remember(long role, IReadOnlyDictionary<int, int> appearances, IReadOnlyList<long> equip) =>
        settings.Set(Key + role.ToString(CultureInfo.InvariantCulture),
            string.Join(' ', appearances.OrderBy(worn => worn.Key).Select(worn => $"{worn.Key}:{worn.Value}")) + ";"
                + string.Join(' ', equip));

    public (IReadOnlyDictionary<int, int> Appearances, IReadOnlyList<long> Equip) Of(long role)
    {
        // "3:501 7:620;9001 9002" gives slots 3 and 7 before the semicolon and two equip numbers
        // after it.
        string[] parts = settings.Text(Key + role.ToString(CultureInfo.InvariantCulture)).Split(';');
        var worn = new Dictionary<int, int>();
        foreach (string piece in parts[0].Split(' '))
        {
            // A piece that isn't two numbers around one colon is skipped.
            if (piece.Split(':') is [var slot, var id] && slot.AsLong() is { } at && id.AsLong() is { } what)
                worn[(int)at] = (int)what;
        }
        return (worn, parts.Length < 2 ? [] : [.. parts[1].Split(' ').Select(Numerals.AsLong).OfType<long>()]);
    }
}
