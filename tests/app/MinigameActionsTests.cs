/*
 * Checks which actions of the content MinigameActions takes on. An action is an array of strings,
 * its number first and its arguments after it; Handles and HandlesAny judge it, while TryRun
 * carries it out and tells whether that worked.
 */
namespace OrrinKRAE.Mobile.Tests;

/// <summary>The actions by which the content sets activities and panels going.</summary>
public sealed class MinigameActionsTests
{
    [Fact]
    public void Actions_that_nobody_offers_are_left_to_whoever_asks()
    {
        using var desk = new Desk();
        var actions = desk.Game().Get<MinigameActions>();
        // One known action among several is enough, and the case of a panel's name does not
        // matter.
        Assert.True(MinigameActions.HandlesAny([["999"], ["1", "0", "ui_sys_ADVENTUREGROUP_treepanel", "5"]]));
        Assert.True(actions.TryRun(["502"]));
        // Near misses: a known number with another panel, a known panel under another number, no
        // number, a blank, an unknown number and nothing at all. None may throw.
        foreach (string[] other in (string[][])[["1", "0", "UI_Sys_ChatPanel"], ["25", "0", "UI_Sys_AdventureGroup_TreePanel"],
            ["abc"], [""], ["999"], []])
            Assert.False(MinigameActions.Handles(other) || actions.TryRun(other), string.Join(' ', other));
        // Index 5 lies past the end and gives 0.
        Assert.Equal((-12, 0), (MinigameActions.Arg(["344", "-12"], 1), MinigameActions.Arg(["344", "-12"], 5)));
    }

    /// <summary>Whoever asked for it does something else then: a quest leads on.</summary>
    [Fact]
    public async Task What_has_no_screen_counts_as_not_opened()
    {
        GameDataStore data = await Desk.ForeignAsync("{}", """
            { "tables": { "TypewriterConfig": { "1": { "_kNextTest": [1] } } } }
            """);
        using Desk desk = Desk.With("none", "ui_sys_npcdialog_typewriterpanel", "ui_sys_tasknotespanel",
            "ui_sys_season_movementplayhudpanel");
        var actions = desk.Game(data).Get<MinigameActions>();
        Assert.All((string[])["40", "344", "350"], action => Assert.False(actions.TryRun([action, "1"]), action));
    }
}
