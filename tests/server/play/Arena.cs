using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>
/// A world whose time passes as fast as it can be reckoned, with one player in it: he has followed the story up to some quest,
/// and fights as a game and its player would.
/// </summary>
public sealed class Arena : IDisposable
{
    private const int Lampwright = 1002, DeepBreath = 1004, HarbourHeart = 1106, WarmWindow = 1204, Tea = 302, TeaPrice = 26;
    private const int Turn = 50, Blink = 300, BagOpens = 4000;

    private readonly Func<long> _clock = World.Ticks;
    private readonly Harbour _harbour;
    private readonly World _world;
    private readonly Player _player;
    private readonly int _luck;
    private long _now;

    /// <param name="quest">The first one that he has not done.</param>
    /// <param name="favours">He has done all favours that were due, too.</param>
    /// <param name="luck">With the same luck it goes the same way.</param>
    public Arena(int job, int quest, bool favours, int luck)
    {
        (_now, _luck) = (World.Now, luck);
        World.Luck = new Random(luck);
        World.Ticks = () => _now;
        _harbour = new Harbour();
        _world = _harbour.World;
        _player = _world.Bring(_world.SceneOf(0), 48, 40);
        _player.Ready = true;
        GrowthRequests.Learn(_player.Character, Rules);
        foreach (QuestRule done in Rules.Quests.Where(rule => rule.Id < quest || (favours && !rule.Main && IsDue(rule, quest)))
            .OrderBy(rule => rule.Main ? rule.Id : rule.After.Max() + 0.5))
        {
            if (done.Goals.Exists(goal => goal.Kind == GoalKind.Become))
            {
                Spend(job);
                Ask(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = job });
                Assert.Equal(job, _player.Character.Job);
            }
            _player.Give([.. done.Goals.SelectMany(Taught), .. done.Award]);
        }
        Spend(job);
        Dress();
        _player.Refresh();
    }

    public Rules Rules => _world.Rules;

    public Player Player => _player;

    public void Dispose()
    {
        (World.Ticks, World.Luck) = (_clock, Random.Shared);
        _harbour.Dispose();
    }

    /// <summary>How a fight went.</summary>
    /// <param name="Lowest">The least life that he had, in percent.</param>
    /// <param name="Helped">How often he ate or healed himself.</param>
    public sealed record Fight(double Seconds, long Lowest, int Helped, bool Fell);

    /// <param name="byHand">With all his skills. Else he only strikes, as the game does by itself.</param>
    /// <param name="cares">He eats or heals himself when half of his life is gone.</param>
    /// <param name="strikes">He doesn't just stand there.</param>
    public Fight Against(int kind, bool byHand, bool cares = true, bool strikes = true)
    {
        Creature enemy = Rules.Scenes.SelectMany(scene => _world.SceneOf(scene.Entry).Units.Values).OfType<Creature>()
            .First(creature => creature.Template == kind);
        // Whoever else lives in the country has had luck of his own.
        World.Luck = new Random(_luck);
        enemy.Return();
        Put(enemy);
        long began = _now, ready = 0, lowest = 100;
        int helped = 0;
        for (long late = _now + 600_000; !enemy.Dead && !_player.Dead && _now < late; Pass())
        {
            lowest = Math.Min(lowest, _player.Hp * 100 / _player.Attribute(Attributes.MaxHp));
            if (_now < ready || !strikes)
                continue;
            int help = cares && _player.Hp * 2 < _player.Attribute(Attributes.MaxHp) ? Help() : 0;
            helped += help > 0 ? 1 : 0;
            ready = _now + (help > 0 ? help : Strike(enemy, byHand));
        }
        return new Fight((_now - began) / 1000.0, _player.Dead ? 0 : lowest, helped, _player.Dead);
    }

    /// <summary>How far the nearest of a kind is from him, some time after he has whistled for them beside somebody.</summary>
    public float Whistle(int kind, int person, int whistle, int seconds)
    {
        Scene scene = Rules.Scenes.Select(rule => _world.SceneOf(rule.Entry))
            .First(scene => scene.Units.Values.OfType<Creature>().Any(creature => creature.Template == kind));
        Person beside = scene.Units.Values.OfType<Person>().First(one => one.Template == person);
        Put(scene, scene.SpotNear(beside.X, beside.Z, 2), beside.Y);
        Toys.Play(_player, Rules.Item(whistle)!.Toy!);
        for (long late = _now + seconds * 1000; _now < late;)
            Pass();
        return scene.Units.Values.OfType<Creature>().Where(creature => creature.Template == kind).Min(_player.DistanceTo);
    }

    private bool IsDue(QuestRule rule, int quest) => rule.Level <= _world.Rules.Quest(quest)!.Level
        && rule.After.All(before => before < quest || (before > 100 && IsDue(_world.Rules.Quest(before)!, quest)));

    /// <summary>What he learned on the way to a goal.</summary>
    private IEnumerable<Gift> Taught(GoalRule goal)
    {
        long about = goal.Target.ElementAtOrDefault(1);
        CreatureRule? enemy = Rules.Creatures.Find(goal.Kind == GoalKind.Kill
            ? creature => creature.Id == about : creature => creature.Drops.Any(drop => drop.Item == about && drop.Chance > 400));
        return enemy is null || goal.Kind is not (GoalKind.Kill or GoalKind.Collect or GoalKind.Give)
            ? []
            : [new(SharedRules.Experience, enemy.Experience * (int)goal.Needed),
                new(SharedRules.JobExperience, enemy.JobExperience * (int)goal.Needed)];
    }

    /// <summary>Spends his points as the job suggests: half of them on what he strikes with.</summary>
    private void Spend(int job)
    {
        int strong = job == Lampwright ? Attributes.Wit : Attributes.Might;
        for (bool grows = true; grows;)
        {
            int[] next = _player.Character.Stat(strong) <= _player.Character.Stat(Attributes.Vigour)
                ? [strong, Attributes.Vigour] : [Attributes.Vigour, strong];
            grows = next.Any(stat => Grows(() => _player.Character.StatPoints, MessageId.AllocateStats,
                new AllocateAttrPointReq { Points = { [stat] = _player.Character.Stat(stat) + 1 } }));
        }
        foreach (SkillRule skill in Rules.Skills.Where(skill => skill.Job != 0).OrderByDescending(skill => skill.Heal > 0)
            .ThenByDescending(skill => skill.Power).Concat(Rules.Skills))
        {
            while (Grows(() => _player.Character.RankPoints.Values.Sum(), MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq
            {
                LevelUpList = { [skill.Group] = new SkillData { SkillId = skill.Group,
                    SkillLevel = _player.Character.Skills.GetValueOrDefault(skill.Group) + 1 } },
            }))
            {
            }
        }
    }

    private bool Grows(Func<int> points, uint id, IMessage request)
    {
        int before = points();
        Ask(id, request);
        return points() < before;
    }

    /// <summary>Puts on whatever is better than what he wears, and buys tea for what he has.</summary>
    private void Dress()
    {
        bool magic = _player.Character.Job == Lampwright;
        int strength = magic ? Attributes.Magic : Attributes.Attack;
        int Worth(int item) => (Rules.Item(item)?.Worn ?? [])
            .Sum(gift => gift.Attribute == strength ? gift.By * 10 : gift.Attribute == Attributes.Defence ? gift.By * 3 : 1);
        _player.Character.Bag.AddRange(_player.Character.Worn.Values);
        _player.Character.Worn.Clear();
        foreach (Stack piece in _player.Character.Bag.Where(piece => Rules.Item(piece.Item) is { Part: > 0 })
            .OrderBy(piece => Worth(piece.Item)).ToArray())
            Ask(MessageId.EquipItem, new EquipItemOprReq { ItemGUID = piece.Guid, Opr = EquipItemOprType.EquipOprTypeEquip });
        _player.Bag.TryPut(Tea, (int)(_player.Character.Money[SharedRules.Zeze] / 2 / TeaPrice));
    }

    private void Put(Creature enemy)
    {
        Scene scene = enemy.Scene;
        Put(scene, scene.SpotNear(enemy.X, enemy.Z, 2), enemy.Y);
        // One at a time: the others are asleep.
        foreach (Creature other in scene.Units.Values.OfType<Creature>().Where(other => other != enemy))
            (other.X, other.Z, other.Dead) = (0, 0, true);
    }

    private void Put(Scene scene, (float X, float Z) at, float height)
    {
        _player.Scene.Players.Remove(_player);
        _player.Scene.Units.Remove(_player.Id);
        _player.Scene = scene;
        (_player.X, _player.Z) = at;
        _player.Y = scene.HeightAt(at.X, at.Z, height);
        scene.Players.Add(_player);
        scene.Add(_player);
    }

    /// <summary>Strikes or casts, and gives how long that takes.</summary>
    private int Strike(Creature enemy, bool byHand)
    {
        float reach = _player.Character.Job == Lampwright ? 8 : 3;
        if (_player.DistanceTo(enemy) > reach)
        {
            (_player.X, _player.Z, _player.Y) = (enemy.X + 1.5f, enemy.Z, enemy.Y);
            return 500;
        }
        foreach (SkillRule skill in Rules.Skills
            .Where(skill => byHand && skill.Power > 0 && skill.Group != SharedRules.PlainAttack)
            .OrderByDescending(skill => skill.Power))
        {
            int level = _player.Character.Skills.GetValueOrDefault(skill.Group);
            if (level > 0 && _player.Character.Wheel.ContainsValue(skill.Group) && Cast(skill, level, enemy))
                return skill.Chant + skill.Cast + Blink;
        }
        Cast(Rules.Skill(SharedRules.PlainAttack)!, 1, enemy);
        return 1000;
    }

    private int Help()
    {
        foreach (int heal in (int[])[HarbourHeart, WarmWindow, DeepBreath])
        {
            int level = _player.Character.Skills.GetValueOrDefault(heal);
            if (level > 0 && Cast(Rules.Skill(heal)!, level, null))
                return Rules.Skill(heal)!.Chant + Rules.Skill(heal)!.Cast + Blink;
        }
        if (_player.Character.Bag.Find(stack => stack.Item == Tea) is not { } tea)
            return 0;
        Ask(MessageId.UseItem, new ItemUseReq { ItemGuid = tea.Guid, ItemCount = 3 });
        return BagOpens;
    }

    private bool Cast(SkillRule skill, int level, Creature? enemy)
    {
        long before = _player.Character.Cooldowns.GetValueOrDefault(skill.Group);
        Ask(MessageId.CastSkill,
            new CastSkillReq { SkillId = skill.Row(level), TargetId = enemy?.Id ?? 0, TargetPos = enemy?.At });
        return _player.Character.Cooldowns.GetValueOrDefault(skill.Group) > before;
    }

    private void Ask(uint id, IMessage request) => _harbour.Requests.Run(_player.Link, id, request.ToByteArray());

    private void Pass()
    {
        _now += Turn;
        _world.Turn();
    }
}
