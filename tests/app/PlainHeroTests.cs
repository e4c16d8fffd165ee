using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The main screen and the character on plain screens, as they are after some hours of play.</summary>
[Collection("Those who listen to the log")]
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
            var other = new WorldEntity { Uid = 70 + kind, Kind = kind, TemplateId = 2001, Name = "Other", Level = 3, Hp = 2,
                MaxHp = 5 };
            other.Buffs[1] = new BuffInfo { BuffGuid = 1, ConfigId = Effects };
            game.World.Entities[other.Uid] = other;
            game.Player.Select(other.Uid);
            desk.Look();
        }
        var party = new TeamTotalDetailInfo();
        party.MemberList[self.Uid] = new TeamMemberDetailInfo { Guid = self.Uid, Name = self.Name, Job = Warden };
        party.MemberList[2] = new TeamMemberDetailInfo { Guid = 2, Name = "Wick", TeamIndex = 1 };
        (game.World.Social.Party, game.World.Social.Version) = (party, game.World.Social.Version + 1);
        Turn(desk, "tog 1");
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
        desk.Desk.Tap("btn 2");
        growth.StepUp(Growth.Stats[0]);
        desk.Look();

        desk.Open(new SkillPanel(game));
        int skill = game.Rules.Tree.SelectMany(row => row.Groups).First(group => group != 0 && growth.CanLearn(group));
        growth.LearnMore(skill);
        desk.Look();
        growth.DropLevels();
        TapBeside(desk, "Settings");
        desk.Look();

        desk.Open(new BagPanel(game));
        Turn(desk, "tog 1");
        Turn(desk, "tog 0");
        game.Get<ItemTipsPanel>().ShowWorn(game.Me.Worn[1], 1);
        desk.Look();
        game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(1).First(item => item.Stack > 1));
        TapBeside(desk, "Dismantle");
        desk.Look();
        game.Get<SkillTipsPanel>().Show(skill, 1);
        desk.Look();
        desk.End();
    }

    private static IEnumerable<T> Seen<T>(PlainDesk desk) where T : Component =>
        desk.Desk.Layer.Parent!.Collect<T>().Where(part => part.Running);

    private static void Turn(PlainDesk desk, string toggle)
    {
        Seen<Toggle>(desk).Last(found => found.Object.Name == toggle).On = true;
        desk.Look();
    }

    /// <summary>Taps the button that belongs to a text.</summary>
    private static void TapBeside(PlainDesk desk, string text) =>
        Seen<Label>(desk).Last(label => label.Text == text).Object.Parent!.FindNamed("btn 0")!.Get<Button>()!.Click();
}
