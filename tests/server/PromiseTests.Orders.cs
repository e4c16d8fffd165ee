using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes in an order, and what needs two.</summary>
public sealed partial class PromiseTests
{
    [Theory]
    [InlineData("Ab", false)]
    [InlineData("Abe", true)]
    [InlineData("Fourteen chars", true)]
    [InlineData("Fifteen letters", false)]
    [InlineData("A-b-c", false)]
    [InlineData("Harbour 0ffice", false)]
    [InlineData("Sixth", true, 5)]
    [InlineData("Seventh", false, 6)]
    [InlineData("Stranger", false, 0, false)]
    public void A_new_character_has_a_name_of_his_own_and_what_one_begins_with(string name, bool comes, int others = 0,
        bool signed = true)
    {
        var sessions = new Sessions();
        string account = $"maker {_store.NextId()}", sign = sessions.Open(account).Sign;
        for (int i = 0; i < others; i++)
            _world.Accounts.Add(new Character { Id = _store.NextId(), Account = account, Name = $"{account} {i}" });
        int hair = Rules.Hairs.First(rule => rule.Sex == 2).Id;
        var link = new Ear(_world) { Account = account };
        new RequestTable(_world, sessions).Run(link, MessageId.CreateRole, new AccountLoginCreateRoleReq
        { RoleName = name, Token = signed ? sign : "", Sex = 2, Appearances = { [WorldEntity.HairSlot] = hair } }.ToByteArray());
        List<Character> all = _world.Accounts.CharactersOf(account);
        Assert.Equal(others + (comes ? 1 : 0), all.Count);
        AccountLoginCreateRoleResp answer = Told<AccountLoginCreateRoleResp>(link, MessageId.CreateRole);
        Assert.Equal((comes, comes ? name : null), (answer.Result == 0, answer.RoleBaseInfo?.Name));
        if (!comes)
            return;
        Assert.Equal((hair, 1), (all[0].Looks[WorldEntity.HairSlot], all[0].Skills[Whack]));
        Assert.Contains(Whack, all[0].Wheel.Values);
        Assert.Equal(Rules.Letters.Select(letter => (letter.From, letter.Title, letter.Text, letter.Hours * (long)Hour)),
            all[0].Letters.Select(letter => (letter.From, letter.Title, letter.Text,
                letter.Until == 0 ? 0 : letter.Until - all[0].Created)));
        Assert.Equal((name, 2, 100, 0),
            (all[0].Name, all[0].Sex, all[0].Money[SharedRules.Zeze], all[0].Money[SharedRules.TradeZeze]));
    }

    [Fact]
    public void Whoever_is_bitten_sees_by_whom()
    {
        Player player = Bring();
        (In(102) + Beside(Hog))(player);
        Creature one = HogIn(player.Scene);
        var hog = new Creature
        {
            Id = _world.NextUnit(), Scene = player.Scene, Rule = one.Rule, Home = one.Home, Hp = 1, X = player.X - 1,
            Z = player.Z - 1,
        };
        player.Scene.Add(hog);
        player.Scene.LookRound();
        hog.Anger(player, 1);
        hog.Think();
        player.Scene.Units.Remove(hog.Id);
        WorldState seen = Picture(player);
        CastNotice bite = seen.Notices.OfType<CastNotice>().Single();
        Assert.Equal((hog.Id, player.Id, 45, 45), (bite.SourceId, bite.TargetId, (int)MathF.Round(bite.Face),
            (int)MathF.Round(seen.Entities[hog.Id].Face)));
    }

    /// <summary>Which of his numbers grow by something, and how much.</summary>
    private string Gained(Action<Player> something)
    {
        Player player = Bring();
        int[] all = [.. Unit.Figures.Where(id => id > Attributes.Luck)];
        long[] before = [.. all.Select(player.Attribute)];
        something(player);
        return string.Join(", ", all.Zip(before, (id, old) => (id, More: player.Attribute(id) - old))
            .Where(change => change.More != 0).Select(change => $"{change.id} {change.More:+0;-0}"));
    }

    [Fact]
    public void A_blow_at_one_who_has_just_fallen_meets_the_next_of_its_kind()
    {
        Player player = Bring();
        (In(102) + Beside(Hog))(player);
        Creature[] hogs = [.. player.Scene.Units.Values.OfType<Creature>()
            .Where(creature => creature is { Template: Hog, Dead: false }).OrderBy(player.DistanceTo).Take(2)];
        (hogs[1].X, hogs[1].Z) = (hogs[0].X, hogs[0].Z);
        hogs[0].Die();
        Ask(player, MessageId.CastSkill, new CastSkillReq { SkillId = Whack * 10 + 1, TargetId = hogs[0].Id });
        Assert.Equal(hogs[1].Id, Told<UseInSkillInfo>(player, MessageId.SkillCast).TargetId);
    }

    [Fact]
    public void Whoever_casts_is_seen_to_chant_as_long_as_he_does_and_goes_on_looking_at_his_enemy()
    {
        const int Spell = 1201;
        Player player = Bring();
        (In(102) + Beside(Hog))(player);
        Player other = Accompany(player);
        Knows(Spell, 1)(player);
        SkillRule spell = Rules.Skill(Spell)!;
        Ask(player, MessageId.CastSkill,
            new CastSkillReq { SkillId = spell.Row(1), TargetId = HogIn(player.Scene).Id, Face = 70 });
        Assert.Equal(70, Picture(other).Entities[player.Id].Face);
        UseInSkillInfo cast = Told<UseInSkillInfo>(other, MessageId.SkillCast);
        Assert.NotEqual(spell.Chant, spell.Cast);
        Assert.Equal((spell.Row(1), spell.Chant, spell.Cast), (cast.SkillID, cast.ChantMs, cast.SkillMs));
    }

    [Fact]
    public void A_whirl_hits_all_who_are_near_and_a_breath_heals_the_better_the_higher_one_is()
    {
        Player player = Bring();
        (In(102) + Beside(Hog) + Levelled(6))(player);
        Fights.Land(player, Rules.Skill(1103)!, 1, null, player.At);
        Creature[] all = [.. player.Scene.Units.Values.OfType<Creature>().Where(creature => !creature.Dead)];
        Assert.Equal(all.Where(creature => creature.DistanceTo(player) <= 4.5f),
            all.Where(creature => creature.Harm.ContainsKey(player)));
        player.Hp = 20;
        Fights.Land(player, Rules.Skill(Breath)!, 2, null, player.At);
        Assert.Equal(20 + 86, player.Hp);
        DamageInfo shown = Told<SkillHitInfo>(player, MessageId.SkillHit).Dsts.Single();
        Assert.Equal((player.Id, 86, DamageType.Heal), (shown.DstID, shown.Damage, shown.DamageType));
    }

    [Fact]
    public void What_a_skill_leaves_behind_is_on_whom_it_is_for()
    {
        Player player = Bring();
        Player friend = Accompany(player);
        Creature hog = HogIn(_world.SceneOf(102));
        hog.Hp = 1_000_000;
        for (int i = 0; i < 20; i++)
            Fights.Hit(player, hog, Rules.Skill(1003)!, 1, 1);
        Fights.Land(player, Rules.Skill(1105)!, 1, null, player.At);
        Assert.Equal((6002, 6005), (hog.Buffs.Single().Rule.Id, player.Buffs.Single().Rule.Id));
        Assert.InRange(player.Buffs[0].Until - World.Now, 110_000, 120_000);
        // What lasts longer isn't cut short.
        Fights.Land(player, Rules.Skill(1105)!, 5, null, player.At);
        Fights.Land(player, Rules.Skill(1105)!, 1, null, player.At);
        Assert.InRange(player.Buffs[0].Until - World.Now, 200_000, 216_000);
        AssertSeen(player, friend);
        hog.Return();
        Assert.Empty(hog.Buffs);
        Assert.Empty(hog.Harm);
    }

    [Theory]
    [InlineData(SharedRules.PlainAttack, Attributes.Might, true)]
    [InlineData(SharedRules.PlainAttack, Attributes.Wit, true)]
    [InlineData(SharedRules.PlainAttack, Attributes.Luck, true)]
    [InlineData(Whack, Attributes.Might, true)]
    [InlineData(Whack, Attributes.Wit, false)]
    [InlineData(1201, Attributes.Might, false)]
    [InlineData(1201, Attributes.Wit, true)]
    public void Might_is_good_for_blows_wit_for_spells_and_luck_for_both(int skill, int attribute, bool good)
    {
        Player weak = Bring(), strong = Bring();
        strong.Character.Stats[attribute] = SharedRules.FirstStat + 50;
        Creature hog = HogIn(_world.SceneOf(102));
        long Harm(Player player) => Enumerable.Range(0, 400).Sum(_ =>
        {
            hog.Hp = 1_000_000;
            Fights.Hit(player, hog, Rules.Skill(skill)!, 1, 1);
            return 1_000_000 - hog.Hp;
        });
        Assert.Equal(good, Harm(strong) > Harm(weak) * 1.2);
        hog.Return();
    }

    [Fact]
    public void Whoever_looks_for_a_card_finds_it_much_sooner()
    {
        const int Times = 600, Puddling = 3002, Card = 602, Mud = 202;
        Player player = Bring();
        (Grown(Warden) + In(102))(player);
        Creature prey = player.Scene.Units.Values.OfType<Creature>().First(one => one is { Template: Puddling, Dead: false });
        int Cards()
        {
            int found = 0;
            (player.X, player.Z) = (prey.Home.X, prey.Home.Z);
            for (int i = 0; i < Times; i++)
            {
                prey.Return();
                for (prey.Hp = 1; !prey.Dead;)
                    Fights.Hit(player, prey, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
                found += player.Bag.CountOf(Card);
                player.Bag.Take(Card, 1);
            }
            return found;
        }
        int byChance = Cards();
        // Some leave two at once.
        Assert.InRange(player.Bag.CountOf(Mud), Times * 0.65, Times);
        Quest(112, TaskState.Running)(player);
        Assert.True(Cards() > byChance * 2);
    }

    [Fact]
    public void Who_aims_well_never_misses_the_slow_and_who_is_nimble_is_often_missed()
    {
        const int Blows = 1000, Much = 1_000_000;
        Player player = Bring();
        (In(102) + Beside(Hog))(player);
        Creature hog = HogIn(player.Scene);
        player.Scene.LookRound();
        double Missed(Unit by, Unit at) => Enumerable.Range(0, Blows).Count(_ =>
        {
            at.Hp = Much;
            Fights.Hit(by, at, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
            DamageInfo told = Told<SkillHitInfo>(player, MessageId.SkillHit).Dsts.Single();
            Assert.Equal((Much - at.Hp, at.Hp == Much), (told.Damage, told.HitResult == DamageHitResult.Miss));
            return at.Hp == Much;
        }) / (double)Blows;
        Assert.InRange(Missed(player, hog), 0.05, 0.16);
        Assert.InRange(Missed(hog, player), 0.02, 0.09);
        (player.Character.Stats[Attributes.Aim], player.Character.Stats[Attributes.Quickness]) = (20, 60);
        Assert.Equal(0, Missed(player, hog));
        Assert.InRange(Missed(hog, player), 0.3, 0.5);
        hog.Return();
    }

    /// <summary>Somebody stands so far from its home, and it so far on the other side.</summary>
    [Theory]
    [InlineData(true, 4, 0, 1, false, true)]
    [InlineData(false, 4, 0, 1, false, false)]
    [InlineData(true, 9, 0, 1, false, false)]
    [InlineData(true, 4, 0, 40, false, false)]
    [InlineData(true, 4, 0, 1, true, false)]
    [InlineData(false, 4, 0, 1, false, true, true)]
    [InlineData(false, 4, 0, 1, true, false, true)]
    [InlineData(false, 4, 30, 1, false, false, true)]
    public void A_creature_fights_who_troubles_it_and_a_fierce_one_who_comes_near_but_not_for_ever(bool fierce, float far,
        float lured, int level, bool dead, bool fights, bool troubled = false)
    {
        SceneRule place = Rules.Scene(103);
        SpawnRule home = place.Spawns.First(spawn => Rules.Creatures.Find(kind => kind.Id == spawn.Creature)!.Fierce == fierce);
        Player player = Bring();
        (In(103) + Levelled(level))(player);
        (player.X, player.Z, player.Dead) = (home.X + far, home.Z, dead);
        var creature = new Creature
        {
            Id = _world.NextUnit(), Scene = player.Scene, Rule = Rules.Creatures.Find(kind => kind.Id == home.Creature)!,
            Home = home, X = home.X - lured, Z = home.Z, Hp = 1,
        };
        if (troubled)
            creature.Anger(player, 1);
        creature.Think();
        Assert.Equal((fights, troubled && !fights), (creature.Target == player, creature.Hp > 1));
    }

    [Fact]
    public void Whoever_wins_breathes_deeply_and_finds_what_his_prey_had()
    {
        const int Times = 60;
        Player player = Bring();
        (Grown(1000) + In(102))(player);
        Creature hog = HogIn(player.Scene);
        (player.X, player.Z, player.Hp) = (hog.Home.X, hog.Home.Z, 50);
        for (int i = 0; i < Times; i++)
        {
            hog.Return();
            for (hog.Hp = 1; !hog.Dead;)
                Fights.Hit(player, hog, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        }
        Assert.InRange(hog.BackAt - World.Now, 5_000, 300_000);
        Assert.InRange(player.Bag.CountOf(Moss), Times / 2, Times + 3);
        Assert.Equal(player.Attribute(Attributes.MaxHp), player.Hp);
        FullHands(player);
        player.Give([new Gift(Clover, 1)], hog);
        Assert.Single(((Ear)player.Link).Lines,
            line => line.Content.EndsWith("What you can't carry stays where it is.", StringComparison.Ordinal));
        Assert.Empty(player.Character.Letters);
    }

    [Fact]
    public void Whoever_knows_the_password_and_is_not_banned_comes_in_once_with_each_ticket()
    {
        Accounts accounts = _world.Accounts;
        string ticket = accounts.LogIn("Ann", "soup").Ticket!;
        Assert.Equal((null, null), accounts.LogIn("ann", "Soup"));
        Assert.Equal(("ann", null), (accounts.Redeem(ticket), accounts.Redeem(ticket)));
        harbour.Ban("Ben: too loud\nanna: too late");
        Assert.NotNull(accounts.LogIn("ANN", "soup").Ticket);
        Assert.Equal((null, "too loud"), accounts.LogIn("Ben", "soup"));
    }

    [Fact]
    public void Whoever_comes_back_is_where_and_how_he_was_also_after_a_restart()
    {
        Player player = Bring();
        (player.X, player.Z, player.Hp, player.Sp) = (47, 24, 50, 20);
        _world.Part(player.Link);
        _store.Commit();
        Character kept = _store.Read<Character>(Character.Kind).Single(character => character.Id == player.Id);
        var link = new Ear(_world) { Account = kept.Account };
        _world.Enter(link, kept);
        Assert.Equal((101, 47, 24, 50, 20),
            (link.Player!.Scene.Rule.Entry, link.Player.X, link.Player.Z, link.Player.Hp, link.Player.Sp));
    }

    [Fact]
    public void Whoever_rises_has_half_of_his_life_and_dry_socks_and_stands_where_the_place_begins()
    {
        Player player = Bring();
        (Under(6001) + Under(6002) + Beside(Tobb) + Fallen)(player);
        (player.Hp, player.Sp) = (0, 0);
        Player friend = Accompany(player);
        Ask(player, MessageId.Revive, new EntityReliveReq());
        Assert.True(((Ear)player.Link).Told.ContainsKey(MessageId.ReviveInfo));
        AssertSeen(player, friend);
        AssertKnown(player, friend);
        Assert.Equal((60, 20, 46, 20, 6001), (player.Hp, player.Sp, player.X, player.Z, player.Buffs.Single().Rule.Id));
    }

    [Fact]
    public void One_plays_the_character_that_one_has_chosen_and_nobody_elses()
    {
        var sessions = new Sessions();
        string account = $"chooser {_store.NextId()}", sign = sessions.Open(account).Sign;
        Character[] own = [.. Enumerable.Range(0, 3).Select(i =>
            new Character { Id = _store.NextId(), Account = account, Name = $"{account} {i}" })];
        foreach (Character character in own)
            _world.Accounts.Add(character);
        var requests = new RequestTable(_world, sessions);
        long? Chosen(long id)
        {
            var link = new Ear(_world) { Account = account };
            requests.Run(link, MessageId.SelectRole, new AccountLoginSelectRoleReq { Id = id, Token = sign }.ToByteArray());
            Assert.Equal(link.Player is null, Told<AccountLoginSelectRoleResp>(link, MessageId.SelectRole).Result != 0);
            long? chosen = link.Player?.Id;
            _world.Part(link);
            return chosen;
        }
        Assert.Equal((own[1].Id, null), (Chosen(own[1].Id), Chosen(Bring().Id)));
        // At the door he finds the letters and friends of the one that he played last.
        Assert.Equal(own[1], _world.CharacterOf(account));
    }

    private static T Told<T>(Player player, uint id) where T : IMessage<T>, new() => Told<T>(player.Link, id);

    private static T Told<T>(GateLink link, uint id) where T : IMessage<T>, new() =>
        new MessageParser<T>(() => new T()).ParseFrom(((Ear)link).Told.GetValueOrDefault(id, []));
}
