/*
 * Parse reads an animation from a list of name, duration, loop times and flags, and gives null if
 * the list is shorter or the name is not text.
 */
namespace OrrinKRAE.Mobile;

public sealed record ShowAnimation(string Name, float Duration, float LoopTimes, bool StageTime, bool ScaleTime, bool Loop)
{
    private const int FlagStageTime = 1;
    private const int FlagScaleTime = 2;
    private const int FlagLoop = 4;

    internal static ShowAnimation? Parse(object? node)
    {
        if (node is not List<object?> { Count: >= 4 } list || list[0] is not string name)
            return null;
        // The fourth value packs three switches: 5 is 1 + 4, so StageTime and Loop are set and
        // ScaleTime is not.
        int flags = (int)GameRules.Num(list[3]);
        return new ShowAnimation(name, (float)GameRules.Num(list[1]), (float)GameRules.Num(list[2]),
            (flags & FlagStageTime) != 0, (flags & FlagScaleTime) != 0, (flags & FlagLoop) != 0);
    }
}
