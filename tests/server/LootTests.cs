/*
 * Checks how a creature's death is shared out: who gets its money and things, who learns from it,
 * and what becomes of a reward that doesn't fit. The tests place players around a creature, let
 * them harm it through Anger or Fights.Hit until it is dead, and then compare money, experience,
 * quests and bags. Return brings the creature back for another round.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What whoever falls leaves, and to whom.</summary>
public sealed class LootTests(Harbour harbour) : AtHarbour(harbour)
{
    [Fact]
    public void What_falls_is_for_who_did_most_and_all_who_helped_learn()
    {
        Scene meadow = World.SceneOf(Meadow);
        // The hog must be unharmed, because harm done by others would change the shares.
        Creature hog = meadow.Units.Values.OfType<Creature>().First(one => one is { Template: Hog, Dead: false, Harm.Count: 0 });
        // Four stand at the hog and the fifth 60 away. The first two fight on different sides, the
        // third is in the party of the second, and the fourth just looks on.
        Player[] all = [.. new[] { 0, 0, 0, 0, 60 }.Select(far => World.Bring(meadow, hog.X + far, hog.Z))];
        var (some, most, friend) = (all[0], all[1], all[2]);
        (most.Party = new Party(1, most)).Join(friend);
        foreach (Player player in all)
            player.Character.Quests[3] = new QuestState { Status = TaskState.Running, Done = [2] };
        hog.Anger(some, 10);
        hog.Anger(most, 10_000);
        // With 1 life left the next hit that tells ends it; the loop goes on for as long as none
        // does. The last blow comes from "some", yet the money must go to "most", who did the
        // greater harm.
        for (hog.Hp = 1; !hog.Dead;)
            Fights.Hit(some, hog, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        bool[] Paid() => [.. all.Select(player => player.Character.Money.GetValueOrDefault(SharedRules.Zeze) > 0)];
        Assert.Equal([false, true, false, false, false], Paid());
        // Two sides have won, and company teaches.
        long alone = hog.Rule.Experience * 8 / 10, together = hog.Rule.Experience * 8 * (100 + SharedRules.PartyBonus) / 1000;
        // Two sides bring each 8/10 of the experience, and the party's bonus is added to that for
        // its two members. Who neither fought nor has a fighter in his party learns nothing, even
        // right beside the hog.
        Assert.Equal([alone, together, together, 0, 0], all.Select(player => player.Character.Experience));
        Assert.Equal([3L, 3, 3, 2, 2], all.Select(player => player.Character.Quests[3].Done[0]));
        // When it is back that counts no more.
        hog.Return();
        Assert.True(hog.Target is null, "It still fights.");
        for (hog.Hp = 1; !hog.Dead;)
            Fights.Hit(all[3], hog, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        // The fourth player alone has struck since the return, so he is paid now. Were the old
        // harm still counted, "most" would win again.
        Assert.Equal([false, true, false, true, false], Paid());
    }

    [Fact]
    public void Everybody_who_was_there_is_paid_once()
    {
        Scene meadow = World.SceneOf(Meadow);
        Creature hog = HogIn(meadow);
        Player leader = World.Bring(meadow, hog.X, hog.Z), fallen = World.Bring(meadow, hog.X, hog.Z),
            far = World.Bring(meadow, 95, 95),
            loner = World.Bring(meadow, hog.X, hog.Z), idler = World.Bring(meadow, hog.X, hog.Z);
        leader.Party = new Party(1, leader);
        leader.Party.Join(fallen);
        leader.Party.Join(far);
        // He is dead before the fight begins and still gets his share as a member who is there.
        fallen.Die();
        while (!hog.Dead)
        {
            foreach (Player fighter in (Player[])[leader, loner])
                Fights.Hit(fighter, hog, World.Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        }
        // Two sides share, and company adds a quarter for each further member.
        int shared = hog.Rule.Experience * 8 / 10, together = hog.Rule.Experience * 12 / 10;
        // The party has three members, so two further ones add half: 8/10 times 1.5 is 12/10. The
        // one far away counts for this bonus but gets nothing himself.
        Assert.Equal([together, together, 0, shared, 0],
            new[] { leader, fallen, far, loner, idler }.Select(player => (int)player.Character.Experience));
        Assert.Equal(1, new[] { leader, fallen, loner }.Count(player => player.Character.Money.Count > 0));
    }

    [Fact]
    public void Whoever_looks_for_a_card_finds_it_much_sooner()
    {
        const int Times = 600, Puddling = 3002, Card = 602, Mud = 202;
        Player player = Bring();
        (Grown(Warden) + In(Meadow))(player);
        Creature prey = player.Scene.Units.Values.OfType<Creature>().First(one => one is { Template: Puddling, Dead: false });
        int Cards()
        {
            int found = 0;
            (player.X, player.Z) = (prey.Home.X, prey.Home.Z);
            for (int i = 0; i < Times; i++)
            {
                // Return makes the same creature ready to be killed again, so 600 rounds don't
                // depend on how many creatures the meadow has.
                prey.Return();
                for (prey.Hp = 1; !prey.Dead;)
                    Fights.Hit(player, prey, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
                found += player.Bag.CountOf(Card);
                // A card is taken out as soon as it is counted, or it would be counted again in
                // the next round.
                player.Bag.Take(Card, 1);
            }
            return found;
        }
        int byChance = Cards();
        // Some leave two at once.
        Assert.InRange(player.Bag.CountOf(Mud), Times * 0.65, Times);
        // The running quest is the one thing that differs between the two counts. It must more
        // than double the cards.
        Quest(112, TaskState.Running)(player);
        Assert.True(Cards() > byChance * 2, "Whoever looks for it finds it no sooner.");
    }

    [Fact]
    public void Whoever_wins_finds_what_his_prey_had()
    {
        const int Times = 60;
        Player player = Bring();
        (Grown(Novice) + In(Meadow))(player);
        Creature hog = HogIn(player.Scene);
        (player.X, player.Z) = (hog.Home.X, hog.Home.Z);
        for (int i = 0; i < Times; i++)
        {
            hog.Return();
            for (hog.Hp = 1; !hog.Dead;)
                Fights.Hit(player, hog, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        }
        Assert.InRange(hog.BackAt - World.Now, 5_000, 300_000);
        // 60 kills must leave between 30 and 63 pieces.
        Assert.InRange(player.Bag.CountOf(Moss), Times / 2, Times + 3);
    }

    [Fact]
    public void What_one_cannot_carry_stays_where_it_is()
    {
        Player player = Bring();
        (In(Meadow) + FullHands)(player);
        player.Give([new Gift(Clover, 1)], HogIn(player.Scene));
        AssertTold(player, "What you can't carry stays where it is.");
        // What doesn't fit must not be sent on by letter either.
        Assert.Empty(player.Character.Letters);
    }
}
