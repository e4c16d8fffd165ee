namespace OrrinKRAE.Mobile;

public sealed class TaskRow
{
    internal TaskRow(long id, object? row)
    {
        Id = id;
        Name = GameRules.Str(row, "n");
        Desc = GameRules.Str(row, "d");
        TargetDesc = GameRules.Str(row, "td");
        Tag = GameRules.Str(row, "tag");
        Stage = GameRules.Str(row, "st");
        Type = GameRules.Int(row, "ty");
        GiveUp = GameRules.Int(row, "gu");
        Targets = MiniJson.Path(row, "pt") is List<object?> targets ? targets.ConvertAll(GameRules.Longs) : [];
        // A goal without a way keeps its place among the others.
        Track = MiniJson.Path(row, "tr") is List<object?> ways ? ways.ConvertAll(GameRules.ActionOf) : [];
        Accept = GameRules.Longs(MiniJson.Path(row, "ac"));
        Deliver = GameRules.Longs(MiniJson.Path(row, "de"));
    }

    public long Id { get; }
    public string Name { get; }
    public string Desc { get; }
    public string TargetDesc { get; }
    public string Tag { get; }
    public string Stage { get; }
    public int Type { get; }
    public int GiveUp { get; }

    /// <summary>One entry for each objective: its kind, then the arguments of that kind.</summary>
    public IReadOnlyList<long[]> Targets { get; }

    /// <summary>Where a tap on the quest leads.</summary>
    public IReadOnlyList<string[]> Track { get; }

    /// <summary>How it is taken: a mode, and for mode 2 the NPC, the scene and the point where.</summary>
    public long[] Accept { get; }

    /// <summary>How it is handed in, in the same form.</summary>
    public long[] Deliver { get; }

    public bool IsMain => Type == 1;
    public int AcceptMode => Accept.Length > 0 ? unchecked((int)Accept[0]) : 1;
    public int DeliverMode => Deliver.Length > 0 ? unchecked((int)Deliver[0]) : 1;
}
