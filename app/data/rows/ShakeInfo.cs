/*
 * Parse builds a shake from a list of at least four values, in the order of the record's
 * parameters; anything else gives null.
 */
namespace OrrinKRAE.Mobile;

/// <summary>A shake of the camera.</summary>
public sealed record ShakeInfo(float Seconds, bool SyncThird, int CoolDownMs, int EffectId)
{
    internal static ShakeInfo? Parse(object? node) =>
        node is List<object?> { Count: >= 4 } list
            ? new ShakeInfo((float)GameRules.Num(list[0]), GameRules.Num(list[1]) != 0, (int)GameRules.Num(list[2]),
                (int)GameRules.Num(list[3]))
            : null;
}
