/*
 * Plays through the ways into the game, through its panels and out again, and compares what came
 * of it. Where a game is needed, Open or Tap sets it up and the messages to the server, the world
 * or the desk are checked; login and the choice of a character run without one, on a panel whose
 * callbacks write what happened into a local text. As results may take some frames, the tests
 * mostly wait with desk.Until before they compare.
 */
using Proxa;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ways in, on and out, and what one reads there.</summary>
public sealed partial class ButtonTests
{
    /// <summary>Whoever has only one thing to offer doesn't ask whether one wants it.</summary>
    [Theory]
    [InlineData("Marla", 102, "I'll look into my letters later.")]
    [InlineData("honeyclover", 120, "")]
    public async Task Somebody_is_talked_to_at_once(string who, int about, string says)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, who);
        // Listening is repeated in the wait, since the message may be sent some frames after the
        // place is opened. Both the message and the words must have come.
        desk.Until(() =>
        {
            Listen(MessageId.NpcInteraction, new NpcInteractionReq());
            return _heard.Count > 0 && desk.Texts.Contains(says, StringComparison.Ordinal);
        });
        // Single also fails if the talk was asked for twice.
        Assert.Equal($"{MessageId.NpcInteraction} {Meeting(about)}", Assert.Single(_heard));
    }

    /// <summary>Nothing is tapped there, and yet one would be stuck.</summary>
    [Fact]
    public async Task Whoever_comes_where_a_quest_leads_has_been_there()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Menu);
        // Quest 4 must be running and the scene be 102 before the first tick, as the driver goes
        // by both.
        game.Me.Tasks.Value.Infos[4] = Quest(4, TaskState.Running);
        game.World.SceneEntry = 102;
        // At x = 20 one is still outside: nothing may be sent. At x = 50 one is inside.
        game.QuestDriver.Tick(9, new(20, 0, 48));
        Listen(MessageId.EnterArea, new ClientEnterAreaReq());
        Assert.Empty(_heard);
        game.QuestDriver.Tick(9, new(50, 0, 48));
        Listen(MessageId.EnterArea, new ClientEnterAreaReq());
        // One stands where one stood, and the area must not be reported again. The messages are
        // counted only after this tick, so a second one would make Single fail.
        game.QuestDriver.Tick(1, new(50, 0, 48));
        Listen(MessageId.EnterArea, new ClientEnterAreaReq());
        Assert.Equal($"{MessageId.EnterArea} {new ClientEnterAreaReq { AreaId = 10250 }}", Assert.Single(_heard));
        // Whom only a quest knows is there as long as it lasts.
        Assert.Equal(2013, game.World.Entities[-10260].TemplateId);
        // The person hangs on quest 103, not on quest 4. Taking the quest away is not enough by
        // itself; the next tick clears the entity, which is kept under its negative id.
        game.Me.Tasks.Value.Infos.Remove(103);
        game.QuestDriver.Tick(1, new(50, 0, 48));
        Assert.DoesNotContain(-10260, game.World.Entities.Keys);
    }

    /// <summary>Panels that are about something of the moment, and go when it is read, answered or over.</summary>
    private static readonly string[] Momentary =
    [
        "UI_Sys_DeathPanel", "UI_Sys_NpcDialogPanel", "UI_Sys_NpcDialog_Mail_EnvelopePanel", "UI_Sys_TaskEnvelopePanel",
        "UI_Sys_LotteryGetPanel", "UI_Sys_Season_MovementPlayHudPanel", "UI_Sys_Season_EvePlay_ClueNotePanel",
        "UI_Com_Skill_PopupPanel", "UI_Com_ItemTipsPanel",
    ];

    /// <summary>
    /// Each panel in the registry is tried with Close_Btn unless it is listed in Momentary, so a
    /// new panel is tested without a line here and needs either that button or a place in the list.
    /// Some of the momentary ones, and places that are no panel's name, follow with taps of their
    /// own.
    /// </summary>
    public static IEnumerable<object[]> WaysOut => UiRegistry.All.Select(panel => panel.Name).Except(Momentary)
        .Select(panel => new[] { panel, "Close_Btn" }).Concat(
        [
            ["a quest's talk", "Skip > Exit"], ["a quest's talk", "Skip > Very lifelike."],
            ["a tune", "Give up"], ["a tune", Played], ["UI_Sys_TaskEnvelopePanel", "Seal > Done"],
            ["a letter", "I've read it"], ["UI_Sys_TaskEnvelopePanel", "Seal > " + Desk.Beside],
            ["a diary", "Open > 1? > Return > 3? > Return > 5? > Return"],
            ["a page of the story", "Close_Btn > Close_Btn"], ["a page of the story", "Page_Btn > Close_Btn"],
            ["a balloon", "Clover Meadow"],
        ]);

    /// <summary>
    /// A way out counts only if nothing covers the screen afterwards and nothing opens again by
    /// itself.
    /// </summary>
    [Theory]
    [MemberData(nameof(WaysOut))]
    public async Task Nobody_is_kept_by_a_panel(string where, string tap)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Tap(desk, data, where, tap);
        // Closing may take a few frames, so this waits instead of looking once.
        desk.Until(() => !desk.Ui.Covers);
        // Nor does it come back.
        desk.Host.Frame(1);
        // A panel that opens anew in a later frame would slip through a single look, hence five
        // more frames.
        for (int i = 0; i < 5; i++)
            desk.Frame();
        Assert.False(desk.Ui.Covers, $"One reads again: {desk.Read}");
    }

    /// <summary>The last word is told of an account, a password and a server.</summary>
    [Theory]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in", "Ann, secret, here")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Log in", "Ann, secret, here")]
    [InlineData("'Ann' > Log in", "")]
    public async Task One_logs_in_as_whom_one_has_written(string taps, string done)
    {
        await Content;
        using var desk = new Desk();
        // Login and Logout both add to it, so a second login or an unwanted "gone" shows in the
        // comparison.
        string heard = "";
        // Who has to tap again was not let in before.
        int refusals = taps.Split("Log in").Length - 2;
        // Split gives one piece more than there are taps on "Log in": two taps make 3 pieces and 3
        // - 2 = 1 refusal, one tap makes none. Each refused try uses one up and fails with an
        // exception, after which the panel must let one try again.
        desk.Ui.Open(new LoginPanel(new Dialogs(desk.Ui))
        {
            Server = "here", EnterGame = () => Task.CompletedTask, Logout = () => heard += "gone",
            Login = (server, account, password) => refusals-- > 0
                ? Task.FromException(new IOException("Nobody is there."))
                : Task.FromResult(heard += $"{account}, {password}, {server}"),
        });
        Tap(desk, taps);
        // If no login is expected there is nothing to wait for, and the comparison shows that none
        // was made.
        desk.Until(() => heard.Length > 0 || done.Length == 0);
        Assert.Equal(done, heard);
    }

    /// <summary>A name and a gender are for good.</summary>
    [Theory]
    [InlineData("Enter the world", "Ann plays")]
    [InlineData("Cleo > Enter the world", "Cleo plays")]
    [InlineData("Cleo > New > Close > Enter the world", "Cleo plays")]
    [InlineData("Cleo > Ann > Enter the world", "Ann plays")]
    [InlineData("New > Female > Ground #2 > Male > 'Dora' > Create", "Dora is made, 1 with hair 704")]
    [InlineData("New > Male > 'Emma' > Close > New > Male > 'Dora' > Create", "Dora is made, 1 with hair 704")]
    [InlineData("New > Male > 'Dora' > Create", "Dora is made, 1 with hair 704")]
    [InlineData("New > Female > Ground #2 > 'Dora' > Create", "Dora is made, 2 with hair 713")]
    [InlineData("New > Female_Figure > 'Ida' > Create", "Ida is made, 2 with hair 714")]
    [InlineData("New > Male > 'Dora' > Create > Close > Cleo > Enter the world", "Cleo plays")]
    [InlineData("New > Close > Enter the world", "Ann plays")]
    [InlineData("Close", "nobody plays")]
    public async Task One_comes_into_the_world_as_whom_one_has_chosen(string taps, string done)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        string heard = "";
        // The ids count from 1 in the order of the names. The texts are assigned and not added, so
        // the last thing that happened is what counts.
        desk.Ui.Open(new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
        {
            Roles = [.. new[] { "Ann", "Cleo" }.Select((name, i) => new RoleBaseInfo { Id = i + 1, Name = name, Career = 1000 })],
            Play = role => Task.FromResult(heard = $"{role.Name} plays"), Back = () => heard = "nobody plays",
            Create = (name, gender, hair) =>
            {
                // It is noted before the answer, which refuses the name each time. So "Create >
                // Close > Cleo > Enter the world" can go on from a refusal, and ends with "Cleo
                // plays" in place of "Dora is made".
                heard = $"{name} is made, {gender} with hair {hair}";
                return Task.FromResult(new AccountLoginCreateRoleResp { Result = Refusal.NameTaken });
            },
        });
        Tap(desk, taps);
        desk.Until(() => heard.Length > 0);
        Assert.Equal(done, heard);
    }

    /// <summary>
    /// By the expected values a bare Pic_Switch stands for the effects and "Pic_Switch #1" for the
    /// music. Log Out has to be tapped twice in a row: with three taps on the switch between, one
    /// stays, and the effects are off because three is odd.
    /// </summary>
    [Theory]
    [InlineData("Log Out", "", true, true)]
    [InlineData("Log Out > Log Out", "for good", true, true)]
    [InlineData("Log Out > Pic_Switch > Pic_Switch > Pic_Switch > Log Out", "", true, false)]
    [InlineData("Switch Character", "for another character", true, true)]
    [InlineData("Pic_Switch", "", true, false)]
    [InlineData("Pic_Switch #1", "", false, true)]
    [InlineData("Pic_Switch > Pic_Switch", "", true, true)]
    public async Task Settings_do_what_they_say(string taps, string left, bool music, bool effects)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        SoundPlayer sound = Tap(desk, data, "UI_Sys_SetupPanel", taps).Sound;
        // Compared together, so that a tap on one switch that moves the other, or makes one leave,
        // is noticed as well.
        Assert.Equal((left, music, effects), (desk.Left, sound.MusicOn, sound.EffectsOn));
    }

    /// <summary>Numbers press what stands in a row, as fingers do.</summary>
    [Theory]
    [InlineData(Main, "2", MessageId.CastSkill)]
    [InlineData("a tune", "13534211", MessageId.NpcInteraction)]
    public async Task Keys_count(string where, string keys, uint said)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, where);
        // The place gets ten frames to settle before the first key.
        for (int i = 0; i < 10; i++)
            desk.Frame();
        foreach (char key in keys)
        {
            // The character '3' becomes the number 3. The frame after it keeps the keys apart, so
            // that two equal ones in a row, like the last of "13534211", are two presses.
            desk.Ui.Count(key - '0');
            desk.Frame();
        }
        // The tune reports only when it is through, so its message may come well after the last
        // key.
        desk.Until(() =>
        {
            Listen(said, said == MessageId.CastSkill ? new CastSkillReq() : new NpcInteractionReq());
            return _heard.Count > 0;
        });
        // Only the kind of message is compared, not its content. The space behind the number keeps
        // it from matching a longer one that begins alike.
        Assert.StartsWith($"{said} ", Assert.Single(_heard), StringComparison.Ordinal);
    }
}
