/*
 * Checks what the player is told and shown about base and job experience. The table plays scripted
 * turns for level-up messages, sounds and the figures of a young and a fully grown character.
 * Beside it, one fact pushes rewards straight into a WorldState, and two others open a HUD or a
 * panel on a Desk, draw a frame and inspect its text or layout. Those two set the experience to
 * half of what the rules ask for, so the bars are expected at the middle.
 */
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one sees of one's experience and of new levels.</summary>
public sealed class LevelTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// The sound rows need TheSoundsAreThere before the level changes, since OneHears can only find
    /// what could be played at that moment.
    /// </summary>
    public static readonly Rows<Row> Growing = new()
    {
        At(Main, Hunting).Then(Reaches(level: 61)).Reads("Base level up! Lv.61"),
        At(Main, Hunting).Then(Reaches(jobLevel: 51)).Reads("Job level up! Job Lv.51"),
        At(Main, Hunting).Then(TheSoundsAreThere, Reaches(level: 61), OneHears("ui_common_levelup")),
        At(Main, Hunting).Then(TheSoundsAreThere, Reaches(jobLevel: 51), OneHears("ui_common_joblevel")),
        At("UI_Sys_RolePanel", Young).Reads("| Base level | 1 | 0/60 | Job level | 1 | 0/24 |"),
        At("UI_Sys_RolePanel").Reads("| Base level | 60 | MAX | Job level | 50 | MAX |"),
        At(Main).Tap("BASE:100%").Reads("/MAX"),
        At(Main, Young).Tap("BASE:0%").Reads("Base EXP: 0 /"),
        At(Main, Young).Tap("0%:JOB").Reads("JOB EXP: 0 /"),
    };

    [Theory, MemberData(nameof(Growing))]
    public Task One_hears_of_a_new_level_and_sees_the_way_to_the_next(Words row) => Growing[row].TryAsync(world);

    [Fact]
    public void Of_a_reward_only_experience_is_told_and_all_of_it_at_once()
    {
        const int Experience = 100, JobExperience = 101;
        WorldState life = Begin();
        // The first reward mixes both kinds of experience with Moss and names base experience
        // twice; the second holds nothing but Moss.
        foreach (ItemBaseInfo[] reward in (ItemBaseInfo[][])
            [[Thing(0, Experience, 5), Thing(0, Moss, 9), Thing(0, JobExperience, 2), Thing(0, Experience, 7)],
                [Thing(0, Moss, 9)]])
            life.Push(MessageId.Reward, new GetRewardNotify { Rewards = { reward } });
        // Single also proves that the reward of Moss alone raised no notice.
        var told = Assert.IsType<RewardNotice>(Assert.Single(life.Notices));
        // Base experience is summed within the reward, 5 + 7 = 12, and the job's 2 is kept apart.
        Assert.Equal((12, 2), (told.BaseExp, told.JobExp));
    }

    [Fact]
    public async Task Each_bar_of_experience_reckons_with_its_own_level()
    {
        // The two levels differ so that a bar reckoning with the other one's level can give itself
        // away.
        const int Novice = 1000, Level = 9, JobLevel = 4;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0);
        // Adding 1 before halving rounds up, so an odd requirement does not fall below half: of
        // 101 it gives 51, where plain halving would give 50, or 49.5%.
        world.PushRecord(MessageId.SyncRole, new RoleBaseInfo
        {
            Career = Novice, Level = Level, Exp = (data.Rules.BaseExpToNext(Level) + 1) / 2,
            JobLevel = JobLevel, JobExp = (data.Rules.JobExpToNext(1, JobLevel) + 1) / 2,
        });
        // The client is null, so nothing that runs for this HUD may use it.
        desk.Ui.Open(new Holder(new MainBarHud(desk.Game(null!, world, data))));
        desk.Frame();
        Assert.Contains("BASE:50%", desk.Texts, StringComparison.Ordinal);
        Assert.Contains("50%:JOB", desk.Texts, StringComparison.Ordinal);
    }

    /// <summary>Bars without a slider hold a filling and a knob, each in a room of its own.</summary>
    [Fact]
    public async Task A_bar_may_only_look_like_a_slider()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            { "nodes": [
              { "n": "All", "c": [{ "t": "box", "rect": [-1, -1, 1] }] },
              { "n": "Page", "p": 0, "c": [{ "t": "box", "rect": [-1, 2] }] },
              { "n": "Person", "p": 1 }, { "n": "BaseLevelBar_Slider", "p": 2 },
              { "n": "SlidingArea", "p": 3 }, { "n": "Handle", "p": 4, "rt": [0.2, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5] },
              { "n": "HandleSlideArea", "p": 3 }, { "n": "Handle", "p": 6, "rt": [0, 0, 0, 1, 0, 0, 9, 0, 0.5, 0.5] }
            ] }
            """, "ui_sys_roleattrwidget");
        UiContext game = desk.Game(world.Client, Begin(), data);
        game.Me.Role.Value.Level = 9;
        // This half is rounded down, and rounding the anchors to two decimals below absorbs it
        // once the requirement is large enough: 50 of 101 is 0.495, which becomes 0.5.
        game.Me.Role.Value.Exp = game.Rules.BaseExpToNext(game.Me.Level) / 2;
        desk.Ui.Open(new RolePanel(game));
        desk.Frame();
        // Both parts are named Handle, so the comparison relies on Collect yielding the one under
        // SlidingArea first.
        LayoutRect[] handles = [.. desk.Layer.Parent!.Collect<LayoutRect>().Where(rect => rect.Object.Name == "Handle")];
        // The filling must stretch from 0 to the value, while the knob has both anchors at the
        // value and so only moves.
        Assert.Equal([(0, 0.5f), (0.5f, 0.5f)],
            handles.Select(handle => (MathF.Round(handle.AnchorMin.X, 2), MathF.Round(handle.AnchorMax.X, 2))));
    }

    /// <summary>
    /// The defaults match the grown character's levels, so a row that names one level leaves the
    /// other unchanged and hears of a single rise.
    /// </summary>
    private static Turn Reaches(int level = 60, int jobLevel = 50) => now =>
    {
        // The game has to know her by her old one.
        now.Desk.Frame();
        Hears(MessageId.SyncRole, new RoleBaseInfo
        { Id = Ann, Career = Warden, Level = level, JobLevel = jobLevel, Sex = 2 })(now);
    };
}
