/*
 * Sorts a buff's looks by moment: construction parses the row's keys "1" to "6" into one list
 * each, and Of hands out the list for a moment.
 */
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>The looks of a buff, by the moment that shows them.</summary>
public sealed class BuffShow(object? row)
{
    public const int Start = 1;
    public const int Keep = 2;
    public const int Finish = 3;
    public const int Stack = 4;
    public const int Reduce = 5;
    public const int Hit = 6;

    /// <summary>
    /// Hit serves as the count of the range, which ends at Hit only because Start is 1.
    /// </summary>
    private readonly List<BuffLook>[] _looks = [.. Enumerable.Range(Start, Hit)
        .Select(time => ParseList(MiniJson.Path(row, $"{time}"), look => new BuffLook(look)))];

    public int StackScale { get; } = Whole(row, "ss");
    public int MaxStack { get; } = Whole(row, "mx");
    public int StackActiveNode { get; } = Whole(row, "an");

    /// <summary>
    /// Moment 3 reads index 2; a moment outside 1 to 6 gives an empty list instead of an exception.
    /// </summary>
    public IReadOnlyList<BuffLook> Of(int time) => time is >= Start and <= Hit ? _looks[time - Start] : [];
}
