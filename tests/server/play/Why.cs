namespace OrrinKRAE.Server.Tests;

/// <summary>What a request was answered. A failure calls refusals by their names.</summary>
public sealed record Why(long Code)
{
    public static implicit operator Why(long code) => new(code);

    public override string ToString() => Code == 0 ? "yes" : typeof(Refusal).GetFields()
        .FirstOrDefault(reason => Code == (int)reason.GetRawConstantValue()!)?.Name ?? $"no, for {Code}";
}
