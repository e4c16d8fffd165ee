using System.Text.RegularExpressions;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The game's static rules: what items, skills, people, quests and places are. Read once from the game data file,
/// never changed afterwards. An unknown id gets null, an empty text or a fixed default, never an exception.
/// </summary>
public sealed partial class GameRules
{
    public const int NormalMonster = 1;
    public const int MountFlying = 1;
    public const int GenderMale = 1;
    public const int GenderFemale = 2;

    /// <summary>What everybody is at first.</summary>
    public const int NoviceCareer = 1000;
    public const string RideFx = "fx_mount_common_updown";
    public const int ForbidBattle = 0;
    public const int ForbidSystem = 1;
    public const int ForbidFly = 2;

    [GeneratedRegex(@"\$\{(\d+)\}")]
    internal static partial Regex Placeholder { get; }

    /// <summary>Reads the whole file. Sections that are absent or of another kind than expected simply give no rows.</summary>
    public static GameRules Parse(string json) => Read(MiniJson.Parse(json));

    public static GameRules Read(object? root)
    {
        var rules = new GameRules();
        rules.ReadCharacters(root);
        rules.ReadWorld(root);
        rules.ParseEffects(root);
        rules.ReadMounts(root);
        return rules;
    }
}
