using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Panels on screens that others drew, with nothing but what was agreed on.</summary>
public sealed class PlainScreenTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private static readonly Dictionary<string, IEnumerable<PanelEntry>> Subjects = new()
    {
        ["chat"] = ChatPanels.All, ["character"] = CharacterPanels.All, ["social"] = SocialPanels.All,
        ["guild"] = GuildPanels.All, ["trade"] = TradePanels.All, ["world"] = WorldPanels.All,
        ["activities"] = ActivitiesPanels.All,
    };

    public static TheoryData<string> Names => [.. Subjects.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Panels_keep_to_what_was_agreed_on(string subject)
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, subject);
        foreach (PanelEntry panel in Subjects[subject])
            desk.Open(UiRegistry.CreatePanel(panel.Name, desk.Game));
        desk.End();
    }

    [Fact]
    public async Task The_main_screen_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plainhud");
        desk.Open(new MainHud(desk.Game));
        desk.End();
    }

    [Fact]
    public async Task Every_screen_is_built()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Builder");
        Assert.All(Agreement.All, screen => Assert.NotNull(desk.Desk.Ui.Assets.Build(screen.Name, desk.Desk.Layer)));
    }

    [Fact]
    public async Task Talks_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Talker");
        foreach (int dialogue in (int[])[2001, 3002, 3019])
        {
            var talk = new DialogueRun(desk.Game, null, dialogue, 0);
            desk.Open(new NpcDialogPanel(desk.Game, talk));
            for (int i = 0; i < 20 && talk.Options.Count == 0; i++)
            {
                talk.Next();
                desk.Look();
            }
        }
        desk.End();
    }

    [Fact]
    public async Task Quests_and_death_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Faller");
        var quests = desk.Game.Me.Tasks.Value.Infos;
        foreach (TaskState state in (TaskState[])[TaskState.CanAccept, TaskState.Running, TaskState.Finish, TaskState.Fail])
        {
            foreach (TaskInfo quest in quests.Values)
                quest.Status = state;
            desk.Open(new TaskPanel(desk.Game));
        }
        desk.Game.ReviveAt = DateTimeOffset.UtcNow.AddHours(1);
        desk.Open(new DeathPanel(desk.Game));
        desk.Game.ReviveAt = DateTimeOffset.MinValue;
        desk.Look();
        desk.End();
    }

    [Fact]
    public async Task What_is_read_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Reader");
        for (int note = 1; note < 3; note++)
        {
            desk.Open(new TypewriterPanel(desk.Game, note));
            desk.Open(new TaskNotesPanel(desk.Game, note));
            desk.Open(new TaskNotesOpenPanel(desk.Game, note));
        }
        desk.End();
    }

    [Fact]
    public async Task Songs_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Singer");
        desk.Open(new SeasonEveShowPanel(desk.Game, 1));
        desk.Desk.Tap("Normal_ClickEvent");
        desk.Look();
        desk.Open(new AdventureTreePanel(desk.Game));
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.Open(new SeasonEveClueNotePanel(1, 2, null));
        desk.Open(new SeasonEveSuccessPanel(desk.Game));
        desk.Open(new MusicGamePanel(desk.Game, 1, 0, 0));
        desk.End();
    }

    [Fact]
    public async Task One_logs_in_and_makes_a_character()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plaindoor");
        var login = new LoginPanel(desk.Game.Questions)
        {
            Server = "http://one:80", ServerName = "One", Login = (_, _, _) => Task.CompletedTask, Logout = () => { },
            EnterGame = () => Task.CompletedTask,
        };
        desk.Open(login);
        Write(login, "ann", "secret");
        desk.Desk.Tap("Enter");
        desk.Desk.Until(() => login.LoggedIn);
        desk.Look();
        desk.Desk.Tap("Account_ClickEvent");
        Assert.False(login.LoggedIn);

        var made = new List<string>();
        var roles = new ChooseRolePanel(desk.Desk.Host.Settings, desk.Game.Data, new ModelLibrary(desk.Desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Career = 1000, Sex = 1 }],
            Play = _ => Task.CompletedTask, Back = () => { },
            Create = (name, gender, hair) =>
            {
                made.Add($"{name} {gender} {hair > 0}");
                return Task.FromResult(new AccountLoginCreateRoleResp { Result = 2 });
            },
        };
        desk.Open(roles);
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.Desk.Tap("FeMaleSlate_ClickEvent");
        desk.Look();
        Write(roles, "Ann Aster");
        desk.Desk.Tap("Create");
        desk.Look();
        Assert.Equal(["Ann Aster 2 True"], made);
        Assert.NotEqual("", ChooseRoleWindowView.Of(roles.View).Hint!.Text);
        desk.End();
    }

    [Fact]
    public async Task Questions_are_answered()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plainasker");
        var answers = new List<string>();
        desk.Game.Questions.Confirm("Leave?", () => answers.Add("yes"), "Friendly Reminder", "Confirm", "Cancel", null);
        desk.Look();
        desk.Desk.Tap("Yes");
        desk.Game.Questions.AskText("Name", "Tap to enter text", 14, answers.Add, "");
        desk.Look();
        Write(desk.Desk.Ui.Find<SocialPrompt>()!, "Ann");
        desk.Desk.Tap("Accept");
        desk.Game.Questions.AskNumber("How many?", 1, 50, 1, number => answers.Add($"{number}"));
        desk.Look();
        Write(desk.Desk.Ui.Find<SocialPrompt>()!, "70");
        desk.Desk.Tap("Accept");
        Assert.Equal(["yes", "Ann", "50"], answers);
        desk.End();
    }

    [Fact]
    public async Task A_fight_in_company_is_told_on_any_main_screen()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plainfighter");
        UiContext game = desk.Game;
        WorldEntity self = game.World.Self!;
        for (int i = 0; i < 6; i++)
            self.Buffs[i] = new BuffInfo { BuffGuid = i, ConfigId = Effects + i % 5, PileCount = 2, SourceId = self.Uid };
        desk.Open(new MainHud(game));
        desk.Desk.Tap("BuffSelect_DragBtn");
        foreach (int kind in new[] { WorldEntity.Monster, WorldEntity.Npc, WorldEntity.Player })
        {
            var other = new WorldEntity
            {
                Uid = 70 + kind, Kind = kind, TemplateId = 2001, Name = "Other", Level = 3, Hp = 2, MaxHp = 5
            };
            other.Buffs[1] = new BuffInfo { BuffGuid = 1, ConfigId = Effects };
            game.World.Entities[other.Uid] = other;
            game.Player.Select(other.Uid);
            desk.Look();
        }
        var party = new TeamTotalDetailInfo();
        party.MemberList[self.Uid] = new TeamMemberDetailInfo { Guid = self.Uid, Name = self.Name, Job = Warden };
        party.MemberList[2] = new TeamMemberDetailInfo { Guid = 2, Name = "Wick", TeamIndex = 1 };
        (game.World.Social.Party, game.World.Social.Version) = (party, game.World.Social.Version + 1);
        game.World.Social.FriendRequests.Add(9);
        desk.Desk.Seen<Toggle>().Last(tab => tab.Object.Name == "Tabs").On = true;
        desk.Look();
        self.Dead = true;
        desk.Look();
        desk.End();
    }

    private static void Write(UiPanel panel, params string[] texts)
    {
        List<InputField> fields = panel.View!.Root.Collect<InputField>();
        foreach (var (field, text) in fields.Zip(texts))
            field.Text = text;
    }

    private const int Warden = 1001, Effects = 6001;
}
