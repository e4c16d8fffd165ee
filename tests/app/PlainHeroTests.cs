/*
 * Puts a busy state of the world together by hand and has the main screen show it step by step.
 * The hero is the world's own entity, so buffs and death set on it need no further handing over.
 * There is no assertion here: the test passes if nothing throws, up to and including End.
 */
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
        // The ids run from 6001 to 6005, and the sixth buff, i = 5, has 6001 again under another
        // BuffGuid, so one effect is there twice.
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
            // The entity joins the world first, since Select is given only its Uid.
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
        // Death comes last, so that the looks before it are at a living hero.
        self.Dead = true;
        desk.Look();
        desk.End();
    }
}
