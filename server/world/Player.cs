using Proxa;

namespace OrrinKRAE.Server;

/// <summary>A player in the world: his character, and the connection to his game.</summary>
public sealed class Player : Unit
{
    private const int ReviveAfter = 5000, PointsALevel = 2, IdleAfter = 4000;
    private const float TalkReach = 3.5f;

    public required Character Character { get; init; }
    public required GateLink Link { get; init; }
    public QuestBook Quests { get; private set; } = null!;
    public Records Records { get; private set; } = null!;
    public Bag Bag { get; private set; } = null!;
    public Outfit Outfit { get; private set; } = null!;
    public Stable Stable { get; private set; } = null!;
    public Habit Habit { get; private set; } = null!;
    public Party? Party { get; set; }

    /// <summary>Whoever has founded a party and is still alone in it may join another.</summary>
    public bool HasCompany => Party is { Members.Count: > 1 };

    /// <summary>His game plays with him no more.</summary>
    public bool Gone => Link.Player != this;

    /// <summary>Who has invited him, and to which party.</summary>
    public Dictionary<long, long> Invitations { get; } = [];

    public Askers PartyAskers { get; } = new();
    public Askers FriendAskers { get; } = new();

    /// <summary>The news that he has just read.</summary>
    public RateLimit Told { get; } = new(3, TimeSpan.FromMinutes(1));

    /// <summary>To which guilds he is invited, and by whom, by the tokens that his answer repeats.</summary>
    public Dictionary<long, (Guild Guild, long Inviter)> GuildInvitations { get; } = [];
    public Askers GuildAskers { get; } = new();

    /// <summary>Who was in a party with him since he came.</summary>
    public HashSet<long> Companions { get; } = [];
    public override int Kind => WorldEntity.Player;
    public override int Template => Character.Job;
    public override string Name => Character.Name;
    public override int Level => Character.Level;
    public override List<Buff> Buffs => Character.Buffs;

    /// <summary>His game has loaded the scene and may hear of it.</summary>
    public bool Ready { get; set; }

    /// <summary>Everybody and everything that his game knows of.</summary>
    public HashSet<Unit> Sees { get; } = [];

    public bool Greeted { get; set; }
    public long LastWalk { get; set; }

    /// <summary>How many metres his next step may have.</summary>
    public float Stride { get; set; }
    public long LastHurt { get; set; }

    /// <summary>When he last hurt somebody.</summary>
    public long LastBlow { get; set; }
    public long BusyUntil { get; set; }

    /// <summary>When he last asked for anything but the next step.</summary>
    public long LastDeed { get; set; }

    /// <summary>
    /// He stands about. Beside somebody he may be talking or looking at what is for sale, however long. What he has asked for
    /// elsewhere he may be reading until he walks on.
    /// </summary>
    public bool IsIdle => LastWalk >= LastDeed && World.Now - LastWalk > IdleAfter && !Scene.IsAtStand(this, TalkReach);

    /// <summary>He knows that he eats by himself in a fight.</summary>
    public bool KnowsMedicines { get; set; }

    /// <summary>He knows that what is new may take a place on his skill pad.</summary>
    public bool KnowsPad { get; set; }

    private Rules Rules => Scene.World.Rules;

    private int[] JobSteps => Rules.JobExperience[Math.Clamp(Rules.Job(Character.Job).Rank, 1, Rules.JobExperience.Length) - 1];

    public void Begin()
    {
        Bag = new Bag(Character.Bag, Rules, Scene.World.Store);
        Outfit = new Outfit(this);
        Stable = new Stable(this);
        Habit = new Habit(this);
        Quests = new QuestBook(this);
        Records = new Records(this);
        Quests.Offer();
        GainSkillPoints(Character.SkillPoints);
        Character.SkillPoints = 0;
        // The content may have changed while the server was closed.
        Buffs.RemoveAll(buff => World.Now >= buff.Until || !Rules.Buffs.Exists(rule => rule.Id == buff.Id));
        Buffs.ForEach(buff => buff.Rule = Rules.Buffs.Find(rule => rule.Id == buff.Id)!);
        // Coming back is no way to stand up sooner.
        Dead = Character.ReviveAt > World.Now;
        long most = Attribute(Attributes.MaxHp);
        Hp = Dead ? 0 : Character.Hp <= 0 ? most : Math.Min(Character.Hp, most);
        Sp = Character.Hp <= 0 ? Attribute(Attributes.MaxSp) : Math.Min(Character.Sp, Attribute(Attributes.MaxSp));
    }

    /// <summary>Such a person or thing is no farther away.</summary>
    public bool IsBeside(int npc, float within) =>
        Scene.Units.Values.Any(unit => unit is Person && unit.Template == npc && unit.DistanceTo(this) <= within);

    public override long Attribute(int id)
    {
        JobRule job = Rules.Job(Character.Job);
        long value = id switch
        {
            >= Attributes.Might and <= Attributes.Luck => Character.Stat(id),
            Attributes.MaxHp => job.Hp + job.HpLevel * (Level - 1),
            Attributes.MaxSp => job.Sp + job.SpLevel * (Level - 1),
            Attributes.Attack => 9 + Level * 3,
            Attributes.Magic => 8 + Level * 3,
            Attributes.Defence or Attributes.Resistance or Attributes.Accuracy => Level,
            Attributes.Critical => UsualCritical,
            Attributes.Speed => Rules.Mount(Stable.Riding)?.Speed ?? 500,
            _ => 0,
        };
        foreach (GainRule gain in Rules.PerPoint)
            value += gain.Raises == id ? (Attribute(gain.Stat) - SharedRules.FirstStat) * gain.By : 0;
        foreach (var (grid, worn) in Character.Worn)
        {
            foreach (Change change in Rules.Item(worn.Item)?.Worn ?? [])
                value += change.Attribute == id ? change.By * (10 + Character.Refined.GetValueOrDefault(grid)) / 10 : 0;
        }
        foreach (SkillRule skill in Rules.Skills)
        {
            if (skill.Raises == id && Character.Skills.TryGetValue(skill.Group, out int level))
                value += (long)(value * SkillRule.At(level, skill.Power) / 100);
        }
        return WithBuffs(id, value);
    }

    /// <summary>All his strength as one number, to compare players by.</summary>
    public long Power => Attribute(Attributes.MaxHp) / 4 + Attribute(Attributes.MaxSp) / 4
        + 5 * (Math.Max(Attribute(Attributes.Attack), Attribute(Attributes.Magic)) + Attribute(Attributes.Defence)
            + Attribute(Attributes.Resistance))
        + 2 * (Attribute(Attributes.Accuracy) + Attribute(Attributes.Dodge) + Attribute(Attributes.Critical) / 100
            + Attribute(Attributes.Haste));

    public override EntityBase Describe()
    {
        EntityBase seen = base.Describe();
        seen.Gender = Character.Sex;
        seen.CurRider = Stable.Riding;
        // What he has chosen hides what he wears.
        foreach (var (slot, look) in Character.Worn.Values.SelectMany(piece => Rules.Item(piece.Item)?.Looks ?? [])
            .Concat(Character.Looks))
            seen.CurUseAppearances[slot] = look;
        seen.EquipInfo.AddRange(Character.Worn.OrderBy(pair => pair.Key).Select(pair => (long)pair.Value.Item));
        return seen;
    }

    /// <summary>Fills him with life and spirit. Who lies there has to get up first.</summary>
    public void Refresh()
    {
        if (!Dead)
            (Hp, Sp) = (Attribute(Attributes.MaxHp), Attribute(Attributes.MaxSp));
    }

    /// <summary>Tells everybody that he has become stronger or weaker. Nobody keeps more life than he can have.</summary>
    public void ShowStrength()
    {
        (Hp, Sp) = (Math.Min(Hp, Attribute(Attributes.MaxHp)), Math.Min(Sp, Attribute(Attributes.MaxSp)));
        Scene.TellFigures(this, [Attributes.Level, Attributes.Hp, Attributes.Sp, .. Figures]);
        Party?.TellMember(this);
    }

    /// <summary>Tells everybody that something about his looks has changed.</summary>
    public void ShowChange(EntityBase.Types.NotifyType what)
    {
        EntityBase seen = Describe();
        seen.NotifyType = what;
        Scene.Tell(this, MessageId.EntityChange, seen);
    }

    public int PlainAttack => Rules.Job(Character.Job).Attack;

    /// <summary>A novice's points wait for his first job.</summary>
    public int FreeStatPoints => Rules.Job(Character.Job).Parent == 0 ? 0 : Character.StatPoints;

    /// <summary>He could take up another job today.</summary>
    private bool IsRipe => Rules.Jobs.Exists(job => job.Open && job.Parent == Character.Job && IsReadyFor(job));

    public bool IsReadyFor(JobRule job) => SharedRules.LevelsForJob(job.Rank) is var (level, jobLevel)
        && Character.Level >= level && Character.JobLevel >= jobLevel;

    /// <summary>Gives things, money and experience, and says so.</summary>
    /// <param name="seen">He sees the things in a window of their own, and needs no list of them.</param>
    public void Give(IEnumerable<Gift> gifts, Unit? from = null, bool seen = false)
    {
        var reward = new GetRewardNotify { Position = from?.At, TargetUid = from?.Id ?? 0 };
        int level = Character.Level, jobLevel = Character.JobLevel;
        bool ripe = IsRipe;
        var kept = new List<Gift>();
        foreach (Gift gift in gifts)
        {
            var (item, count) = gift;
            bool helps = Helps(item);
            if (item == SharedRules.Experience)
                Learn(count);
            else if (item == SharedRules.JobExperience)
                Practise(count);
            else if (Rules.Item(item) is { IsCurrency: true })
                Character.Money[item] = Character.Money.GetValueOrDefault(item) + count;
            else if (!Bag.TryPut(item, count))
            {
                // It waits for room, and for nothing else: what the content has no more nobody could ever take.
                if (!Bag.Fits(gift))
                    kept.Add(gift);
                continue;
            }
            if (helps)
                reward.Rewards.Add(new ItemBaseInfo { ItemEntry = item, Stack = count });
        }
        // What falls from somebody may stay in the grass; what was promised is never lost.
        if (kept.Count > 0 && from is null)
        {
            Scene.World.Write(Character, ChatRequests.Office, "Your bag was full",
                "You were given more than you could carry. We kept the rest for you.", [.. kept]);
            ChatRequests.Tell(this, "Your bag is full. The harbour office keeps the rest for you: see your letters.");
        }
        else if (kept.Count > 0)
            ChatRequests.TellNews(this, "Your bag is full. What you can't carry stays where it is.");
        Link.Send(MessageId.Reward, reward);
        Records.Send(MessageId.SyncRole);
        if (level != Character.Level)
        {
            Refresh();
            ShowStrength();
            ShowEffect(SharedRules.LevelUpEffect);
        }
        if (level != Character.Level || jobLevel != Character.JobLevel)
        {
            Records.Send(MessageId.SyncStats, MessageId.SyncSkills);
            Quests.Offer();
        }
        ILookup<bool, ItemRule> wears = reward.Rewards.Select(thing => Rules.Item(thing.ItemEntry)).OfType<ItemRule>()
            .Where(item => item.Part > 0).Distinct().ToLookup(Outfit.Accept);
        BagChanged();
        if (wears[true].Any())
            Outfit.Show();
        TellNews(reward.Rewards, wears, from is null && !seen);
        if (level != Character.Level)
            Outfit.Grow(level);
        if (jobLevel == 1 && Character.JobLevel > 1 && Rules.Job(Character.Job).Parent == 0)
            ChatRequests.Tell(this, "You have become better at what you do. Tap Skills and choose what you learn.");
        // To the first job one is led by the story.
        if (IsRipe && !ripe && Rules.Job(Character.Job).Parent > 0)
            ChatRequests.Tell(this, $"You have learned enough for a new job. {Rules.JobTeacher} teaches it.");
    }

    /// <summary>What falls from somebody is told only when it can be worn: nobody should carry a coat and freeze.</summary>
    /// <param name="wears">What can be worn: what he has put on, and what lies in his bag.</param>
    private void TellNews(IEnumerable<ItemBaseInfo> got, ILookup<bool, ItemRule> wears, bool all)
    {
        string[] things = [.. got.GroupBy(thing => thing.ItemEntry, thing => (long)thing.Stack)
            .Select(kind => (Rule: Rules.Item(kind.Key), Count: kind.Sum()))
            .Where(thing => thing.Rule is { Part: 0 })
            .Select(thing => thing.Rule!.IsCurrency ? $"{thing.Count:N0} {thing.Rule.Name}"
                : thing.Count > 1 ? $"{thing.Count}\u00A0×\u00A0{thing.Rule.Name}" : thing.Rule.Name)];
        if (all && things.Length > 0)
            ChatRequests.Tell(this, $"You got {string.Join(", ", things)}.");
        if (wears[true].Any())
            ChatRequests.Tell(this, $"You got and put on: {Names(wears[true])}.");
        foreach (IGrouping<int, ItemRule> same in wears[false].GroupBy(item => Math.Max(Level, item.Level)))
            ChatRequests.Tell(this, $"You got {Names(same)}. To wear: "
                + (same.Key > Level ? $"from level {same.Key} on." : "choose it in your bag, then Equip."));
        static string Names(IEnumerable<ItemRule> items) => string.Join(", ", items.Select(item => item.Name));
    }

    /// <summary>Tells his game, and the quests that ask for things.</summary>
    public void BagChanged()
    {
        Records.Send(MessageId.SyncItems);
        Quests.CountBag();
    }

    public void ShowEffect(int effect)
    {
        foreach (int type in (ReadOnlySpan<int>)[2, 4])
            Scene.Tell(this, MessageId.SkillEffect,
                new SkillEffectDisplayNotify { SourceId = Id, TargetId = Id, EffectId = effect, EffectType = type });
    }

    /// <summary>Experience is nothing to whoever has reached the highest level.</summary>
    private bool Helps(int item) => item switch
    {
        SharedRules.Experience => Character.Level < Rules.Experience.Length,
        SharedRules.JobExperience => Character.JobLevel < JobSteps.Length,
        _ => true,
    };

    private void Learn(long amount)
    {
        Character.Experience += amount;
        while (Character.Level < Rules.Experience.Length && Character.Experience >= Rules.Experience[Character.Level - 1])
        {
            Character.Experience -= Rules.Experience[Character.Level - 1];
            Character.Level++;
            if (Character.Level % SharedRules.PointsEvery == 1)
                Character.StatPoints += PointsALevel * SharedRules.PointsEvery;
        }
    }

    private void Practise(long amount)
    {
        int[] steps = JobSteps;
        Character.JobExperience += amount;
        while (Character.JobLevel < steps.Length && Character.JobExperience >= steps[Character.JobLevel - 1])
        {
            Character.JobExperience -= steps[Character.JobLevel - 1];
            Character.JobLevel++;
            if (Character.JobLevel <= SharedRules.PointsEvery)
                GainSkillPoints(1);
            else if (Character.JobLevel % SharedRules.PointsEvery == 1)
                GainSkillPoints(SharedRules.PointsEvery);
        }
    }

    /// <summary>Nobody is given points that he could learn nothing with.</summary>
    private void GainSkillPoints(int points)
    {
        int rank = Rules.Job(Character.Job).Rank;
        int most = Rules.Skills.Where(skill => Rules.HasBeen(Character.Job, skill.Job) && Rules.Job(skill.Job).Rank == rank)
            .Sum(skill => skill.Levels - Character.Skills.GetValueOrDefault(skill.Group));
        Character.RankPoints[rank] = Math.Min(Character.RankPoints.GetValueOrDefault(rank) + points, most);
    }

    public void Die()
    {
        Dead = true;
        Character.ReviveAt = World.Now + ReviveAfter;
        Stable.Saddle();
        Scene.TellWalk(this, 0, 0, himself: false);
        TellWaits();
        Party?.TellFigures(this);
    }

    /// <summary>Tells his game how long he must still lie, and which skills must rest.</summary>
    public void TellWaits()
    {
        long now = World.Time;
        if (Dead)
        {
            Link.Send(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf
            { BDead = true, ReviveTime = now + Math.Max(0, Character.ReviveAt - World.Now), SceneEntry = Scene.Rule.Entry });
        }
        var resting = new SkillCdNotify();
        foreach (var (group, until) in Character.Cooldowns)
        {
            if (until > World.Now && group != SharedRules.PlainAttack)
                resting.Infos.Add(new SkillCdInfo
                {
                    SkillId = group, CdStartTimestampMs = now, CdEndTimestampMs = now + until - World.Now
                });
        }
        if (resting.Infos.Count > 0)
            Link.Send(MessageId.SkillCooldown, resting);
    }

    /// <summary>Back on his feet, where the scene begins.</summary>
    public void Revive()
    {
        Dead = false;
        Hp = Attribute(Attributes.MaxHp) / 2;
        Sp = Math.Max(Sp, Attribute(Attributes.MaxSp) / 3);
        Fights.RemoveBuffs(this, buff => !buff.Rule.Good);
        (X, Z) = (Scene.Rule.Start[0], Scene.Rule.Start[1]);
        Y = Scene.HeightAt(X, Z);
        Link.Send(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { SceneEntry = Scene.Rule.Entry });
        Stable.Saddle();
        ShowChange(EntityBase.Types.NotifyType.Base);
        Scene.TellFigures(this, Attributes.Hp, Attributes.Sp);
        Scene.TellWalk(this, 0, 0);
        Party?.TellFigures(this);
    }

    /// <summary>What he has bought of rare things counts for a day.</summary>
    public void BeginDay()
    {
        long today = Scene.World.Today();
        if (Character.Pastimes.BeginDay(today))
            Records.Send(MessageId.SyncLottery);
        if (Character.BoughtDay == today)
            return;
        Character.Bought.Clear();
        Character.BoughtDay = today;
        Records.Send(MessageId.SyncShop);
    }

    /// <summary>Life comes back slowly when nobody hurts him.</summary>
    public void Rest()
    {
        BeginDay();
        Fights.RemoveBuffs(this, buff => World.Now >= buff.Until);
        Quests.Expire();
        Stable.Saddle();
        if (Dead)
            return;
        long hp = Attribute(Attributes.MaxHp), sp = Attribute(Attributes.MaxSp), oldHp = Hp, oldSp = Sp;
        if (World.Now - LastHurt > 5000)
            Hp = Math.Min(hp, Hp + Math.Max(1, hp / 25));
        Sp = Math.Min(sp, Sp + Math.Max(1, sp / 30));
        if (Hp == oldHp && Sp == oldSp)
            return;
        Scene.TellFigures(this, Attributes.Hp, Attributes.Sp);
        if (Hp != oldHp)
            Party?.TellFigures(this);
    }

    /// <summary>Writes where and how he is into his character.</summary>
    public void Remember()
    {
        // Whoever leaves lying down gets up like everybody else.
        var (x, z) = Dead ? (Scene.Rule.Start[0], Scene.Rule.Start[1]) : (X, Z);
        (Character.Scene, Character.X, Character.Y, Character.Z, Character.Face) =
            (Scene.Rule.Entry, x, Scene.HeightAt(x, z, Y), z, Face);
        (Character.Hp, Character.Sp) = (Dead ? Attribute(Attributes.MaxHp) / 2 : Hp, Sp);
    }
}
