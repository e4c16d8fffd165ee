/*
 * Checks when auto-battle picks a target and when it must hold back. The rows tap the button in a
 * scripted world and read the words that follow. The two facts log a Visitor in to the test
 * server, put creatures straight into the client's own world, switch auto-battle on and then run
 * frames while watching Player.Target, where 0 means nobody.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Auto-battle chooses whom one fights, and waits while one does something else.</summary>
public sealed class AutoBattleTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// The same button starts and stops: a second tap must report the stop, and a beginner gets a
    /// refusal instead.
    /// </summary>
    public static readonly Rows<Row> Fighting = new()
    {
        At(Main).Tap("AutoFight_ClickEvent").Reads("| Auto-Battle |"),
        At(Main, Hunting).Tap("AutoFight_ClickEvent").Reads("Moss Hog"),
        At(Main, Hunting).Tap("AutoFight_ClickEvent", "AutoFight_ClickEvent").Reads("Auto Combat has stopped"),
        At(Main).Then(IsABeginner).Tap("AutoFight_ClickEvent").Reads("Auto-Battle Function is not unlocked"),
    };

    [Theory, MemberData(nameof(Fighting))]
    public Task Auto_battle_fights(Words row) => Fighting[row].TryAsync(world);

    [Fact]
    public async Task Auto_battle_goes_on_after_a_fall()
    {
        using Visitor lars = await Visitor.ComeAsync(server.Address, "Lars");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(lars, data);
        var panel = new Holder(new AutoFightHud(game));
        Assert.True(desk.Ui.Open(panel));
        bool Reads(string text) => desk.Seen<Label>().Any(label => label.Text == text);
        desk.Tap("AutoFight_ClickEvent");
        // The label proves that auto-battle is on before the fall; otherwise the missing target
        // further down would prove nothing.
        desk.Until(() => Reads(TopHudWords.AutoBattle));
        lars.World.Self!.Dead = true;
        Vector3 here = game.Player.Position;
        // Stands exactly where the player stands, so distance can't be the reason for not choosing
        // it.
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, X = here.X, Z = here.Z };
        // Something that must not happen can't be waited for, so a fixed number of frames gives it
        // time to go wrong.
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(0, game.Player.Target);
        lars.World.Self.Dead = false;
        desk.Until(() => game.Player.Target == -8);
    }

    /// <summary>He stays with whom he has chosen, until that one is gone.</summary>
    [Fact]
    public async Task Auto_battle_calls_nobody_away_from_a_talk_or_off_his_way()
    {
        using Visitor lars = await Visitor.ComeAsync(server.Address, "Lasse");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(lars, data);
        var somebody = new WorldEntity { Uid = -7, Kind = WorldEntity.Npc };
        Vector3 here = game.Player.Position;
        game.World.Entities[-7] = somebody;
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, X = here.X, Z = here.Z };
        // Chosen before auto-battle starts, so the monster close by has to compete with an
        // existing target.
        game.Player.Select(-7);
        Assert.True(desk.Ui.Open(new Holder(new AutoFightHud(game))));
        desk.Tap("AutoFight_ClickEvent");
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(-7, game.Player.Target);
        // With the chosen one gone from the world, the monster may be taken.
        game.World.Entities.Remove(-7);
        desk.Until(() => game.Player.Target == -8);
        // Whoever is sent somewhere arrives there first.
        game.Player.MoveTo(here + Vector3.UnitX);
        // The monster is still there, so a target of 0 shows that the order to walk dropped it and
        // that auto-battle didn't take it up again.
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(0, game.Player.Target);
    }
}
