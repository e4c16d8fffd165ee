using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class TaskRow(long id, object? row)
{
    public long Id { get; } = id;
    public string Name { get; } = Str(row, "n");
    public string Desc { get; } = Str(row, "d");
    public string TargetDesc { get; } = Str(row, "td");
    public string Tag { get; } = Str(row, "tag");
    public string Stage { get; } = Str(row, "st");
    public int Type { get; } = Int(row, "ty");
    public int GiveUp { get; } = Int(row, "gu");

    /// <summary>One entry for each objective: its kind, then the arguments of that kind.</summary>
    public IReadOnlyList<long[]> Targets { get; } = ParseList(MiniJson.Path(row, "pt"), Longs);

    /// <summary>Where a tap on the quest leads. A goal without a way keeps its place among the others.</summary>
    public IReadOnlyList<string[]> Track { get; } = ParseList(MiniJson.Path(row, "tr"), ActionOf);

    /// <summary>How it is taken: a mode, and for mode 2 the NPC, the scene and the point where.</summary>
    public long[] Accept { get; } = Longs(MiniJson.Path(row, "ac"));

    /// <summary>How it is handed in, in the same form.</summary>
    public long[] Deliver { get; } = Longs(MiniJson.Path(row, "de"));

    public bool IsMain => Type == 1;
    public int AcceptMode => Accept.Length > 0 ? unchecked((int)Accept[0]) : 1;
    public int DeliverMode => Deliver.Length > 0 ? unchecked((int)Deliver[0]) : 1;
}
