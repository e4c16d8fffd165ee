using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The main screen and the character on plain screens, as they are after some hours of play.</summary>
public sealed class PlainHeroTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Warden = 1001, Effects = 6001;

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

    [Fact]
    public async Task A_warden_grows_on_any_screen()
    {
        server.GivesPlenty = true;
        await server.PrepareAsync("Plainwarden", character =>
        {
            (character["Job"], character["Level"], character["StatPoints"]) = (Warden, 10, 5);
            character["RankPoints"] = new JsonObject { ["1"] = 3, ["2"] = 3 };
        });
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plainwarden");
        UiContext game = desk.Game;
        Growth growth = game.Get<Growth>();

        desk.Open(new RolePanel(game));
        desk.Desk.Tap("Allocate");
        growth.StepUp(Growth.Stats[0]);
        desk.Look();

        desk.Open(new SkillPanel(game));
        int skill = game.Rules.Tree.SelectMany(row => row.Groups).First(group => group != 0 && growth.CanLearn(group));
        growth.LearnMore(skill);
        desk.Look();
        growth.DropLevels();
        TapBeside(desk, "Settings");
        desk.Look();

        var bag = new BagPanel(game);
        desk.Open(bag);
        foreach (int tab in (int[])[1, 0])
        {
            BagWindowView.Of(bag.View).Tabs[tab].Self!.On = true;
            desk.Look();
        }
        game.Get<ItemTipsPanel>().ShowWorn(game.Me.Worn[1], 1);
        desk.Look();
        game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(PackType.Item).First(item => item.Stack > 1));
        TapBeside(desk, "Dismantle");
        desk.Look();
        game.Get<SkillTipsPanel>().Show(skill, 1);
        desk.Look();
        desk.End();
    }

    /// <summary>Bars without a slider hold a filling and a knob, each in a room of its own.</summary>
    [Fact]
    public async Task A_bar_may_only_look_like_a_slider()
    {
        string folder = Directory.CreateTempSubdirectory("krae-bar").FullName, prefabs = Path.Combine(folder, "ui", "prefabs");
        Directory.CreateDirectory(prefabs);
        File.WriteAllText(Path.Combine(prefabs, "ui_sys_roleattrwidget.json"), """
            { "nodes": [
              { "n": "All", "c": [{ "t": "box", "rect": [-1, -1, 1] }] },
              { "n": "Page", "p": 0, "c": [{ "t": "box", "rect": [-1, 2] }] },
              { "n": "Person", "p": 1 }, { "n": "BaseLevelBar_Slider", "p": 2 },
              { "n": "SlidingArea", "p": 3 }, { "n": "Handle", "p": 4, "rt": [0.2, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5] },
              { "n": "HandleSlideArea", "p": 3 }, { "n": "Handle", "p": 6, "rt": [0, 0, 0, 1, 0, 0, 9, 0, 0.5, 0.5] }
            ] }
            """);
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Halfway");
        using var desk = new Desk(folder);
        UiContext game = desk.Game(visitor, data);
        game.Me.Role.Value.Exp = game.Rules.BaseExpToNext(game.Me.Level) / 2;
        desk.Ui.Open(new RolePanel(game));
        desk.Frame();
        LayoutRect[] handles = [.. desk.Layer.Parent!.Collect<LayoutRect>().Where(rect => rect.Object.Name == "Handle")];
        Assert.Equal([(0, 0.5f), (0.5f, 0.5f)],
            handles.Select(handle => (MathF.Round(handle.AnchorMin.X, 2), MathF.Round(handle.AnchorMax.X, 2))));
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Taps the button that belongs to a text.</summary>
    private static void TapBeside(PlainDesk desk, string text) =>
        desk.Desk.Seen<Label>().Last(label => label.Text == text).Object.Parent!.Collect<Button>()[0].Click();
}
