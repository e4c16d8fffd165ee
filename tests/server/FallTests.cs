/*
 * Follows a player from the last blow to getting up again, first inside the test's own world and
 * at the end through a client and a server process. Falling ends riding and walking and sets
 * ReviveAt; a wish to rise before that time changes nothing. The tests compare the player's own
 * state with what he and a friend beside him have been told. Leaving, coming back or gaining a
 * level must not bring a fallen player to his feet.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Who falls, lies for a while and gets up.</summary>
public sealed class FallTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Fact]
    public void Whoever_falls_gets_off_lies_for_a_while_and_all_see_it()
    {
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        // He rides and walks when he is struck, so that the fall has something to end.
        player.Stable.Riding = 801;
        Player friend = Accompany(player);
        Creature hog = HogIn(player.Scene);
        player.Scene.TellWalk(player, speed: 5, milliseconds: 1000);
        while (!player.Dead)
        {
            long before = player.Hp;
            Fights.Hit(hog, player, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
            AssertKnown(friend);
            DamageInfo hit = Told<SkillHitInfo>(friend, MessageId.SkillHit).Dsts.Single();
            // The last blow can be harder than the life that is left: with 5 left and 12 damage he
            // loses 5, hence the smaller of the two.
            Assert.Equal((player.Id, before - player.Hp, player.Dead), (hit.DstID, Math.Min(before, hit.Damage), hit.IsDead));
        }
        // Asked too early, so the next line must still find him dead.
        Ask(player, Rise);
        Assert.Equal((true, 0, 0), (player.Dead, player.Hp, player.Stable.Riding));
        Assert.Equal(0, Picture(friend).Entities[player.Id].WalkEndsAt);
        Assert.InRange(player.Character.ReviveAt - World.Now, 1000, 60_000);
        SyncClientPlayerReviveInfoNtf told = Told<SyncClientPlayerReviveInfoNtf>(player, MessageId.ReviveInfo);
        Assert.True(told.BDead, "His game shows him on his feet.");
        // The two times are read from different clocks, so what is compared is the time that
        // remains on each.
        Assert.Equal(player.Character.ReviveAt - World.Now, told.ReviveTime - World.Time, 1000.0);
        AssertSeen(player, friend);
        AssertKnown(player, friend);
        // Leaving and coming back is no way to stand up.
        World.Enter(player.Link, player.Character);
        Assert.True(player.Link.Player!.Dead, "He has stood up by coming back.");
        Assert.False(friend.Scene.Players.Contains(player), "He lies there twice.");
    }

    [Theory]
    [InlineData(60_000, false)]
    [InlineData(0, true)]
    public void The_fallen_rise_when_it_is_time(int wait, bool rises)
    {
        Player player = Bring();
        (player.Hp, player.Dead, player.Character.ReviveAt) = (0, true, World.Now + wait);
        // With 60,000 still to wait he stays down; with 0 the time has come, so the limit itself
        // counts as reached.
        Ask(player, Rise);
        Assert.Equal((rises, rises), (!player.Dead, player.Hp > 0));
    }

    [Fact]
    public void Whoever_rises_has_half_of_his_life_and_dry_socks_and_stands_where_the_place_begins()
    {
        Player player = Bring();
        (Under(6001) + Under(6002) + Beside(Tobb) + Fallen)(player);
        (player.Hp, player.Sp) = (0, 0);
        Player friend = Accompany(player);
        Ask(player, Rise);
        Assert.True(((Ear)player.Link).Told.ContainsKey(MessageId.ReviveInfo), "His game isn't told that he has got up.");
        AssertSeen(player, friend);
        AssertKnown(player, friend);
        // Of the two effects put on him only 6001 outlasts the fall, and both life and Sp have
        // risen from 0.
        Assert.Equal((60, 20, 46, 20, 6001), (player.Hp, player.Sp, player.X, player.Z, player.Buffs.Single().Rule.Id));
    }

    [Fact]
    public void Whoever_learns_while_he_lies_there_does_not_get_up()
    {
        Player fallen = World.Bring(World.SceneOf(Meadow), 20, 40);
        fallen.Hp = 0;
        fallen.Die();
        fallen.Give([new(SharedRules.Experience, 10_000)]);
        // Without a new level the next line would prove nothing, as only a rise in level could
        // tempt the code to refill his life.
        Assert.True(fallen.Level > 1, "He has learned nothing.");
        Assert.Equal(0, fallen.Hp);
    }

    [Fact]
    public async Task Death_is_not_escaped_by_leaving()
    {
        // With a single point of life the first blow that hurts is enough.
        await server.PrepareAsync("Mortal", character => (character["Scene"], character["X"], character["Z"], character["Hp"]) =
            (104, 24, 21, 1));
        SelfDeathNotice? fall = null;
        using (Visitor mortal = await Visitor.ComeAsync(server.Address, "Mortal"))
        {
            // Keeps the notice as well as reporting it, because its ReviveAt is needed after he
            // has come back.
            bool Fell() => (fall = mortal.Seen.OfType<SelfDeathNotice>().FirstOrDefault()) is not null;
            await mortal.FightAsync(mortal.Nearest(WorldEntity.Monster, 3007).Uid, Fell);
            await mortal.UntilAsync(_ => Fell(), "the sootlings are asleep");
        }
        using Visitor again = await Visitor.ComeAsync(server.Address, "Mortal");
        WorldEntity self = again.World.Self!;
        // On a busy machine he may have lain long enough before he is back.
        Assert.True(self.Dead || DateTimeOffset.UtcNow >= fall!.ReviveAt, "he stood up by coming back");
        // Asks again at every look, since requests before the time are refused.
        await again.UntilAsync(_ =>
        {
            again.Client.Revive();
            // What life he has comes right behind.
            return !self.Dead && self.Hp > 0;
        }, "he lies for ever");
        Assert.Equal((23, 11), (self.X, self.Z));
        Assert.InRange(self.Hp, 1, self.MaxHp * 0.6);
    }
}
