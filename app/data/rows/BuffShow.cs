using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>The looks of a buff, by the moment that shows them.</summary>
public sealed class BuffShow
{
    public const int Start = 1;
    public const int Keep = 2;
    public const int Finish = 3;
    public const int Stack = 4;
    public const int Reduce = 5;
    public const int Hit = 6;

    private readonly List<BuffLook>?[] _looks = new List<BuffLook>?[Hit + 1];

    internal BuffShow(object? row)
    {
        StackScale = GameRules.Whole(row, "ss");
        MaxStack = GameRules.Whole(row, "mx");
        StackActiveNode = GameRules.Whole(row, "an");
        for (int time = Start; time <= Hit; time++)
        {
            if (MiniJson.Path(row, time.ToString(CultureInfo.InvariantCulture)) is List<object?> looks)
                _looks[time] = looks.ConvertAll(look => new BuffLook(look));
        }
    }

    public int StackScale { get; }
    public int MaxStack { get; }
    public int StackActiveNode { get; }

    public IReadOnlyList<BuffLook> Of(int time) => time is >= Start and <= Hit && _looks[time] is { } looks ? looks : [];
}
