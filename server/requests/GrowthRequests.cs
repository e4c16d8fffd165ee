/*
 * Spends a character's stat and skill points, arranges his skill pad and changes his job. Requests
 * that raise something name the level wished for, not the steps to it, and are checked as a whole
 * before anything is written, so a refused one changes nothing. New skills, whether bought with
 * points or taught by a job, go through PutOnPad, and TellOfPad compares the pad before and after
 * to tell the player. Grown then sends the changed records.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Points, skills and jobs.</summary>
public sealed class GrowthRequests(World world)
{
    /// <summary>
    /// Each ends with a space because TellOfPad puts them in front of another sentence.
    /// </summary>
    private const string PadIsFull = "Your skill pad is full. ",
        TookAPlace = "What is new took the place of something on your skill pad. ";

    private Rules Rules => world.Rules;

    public void Offer(RequestTable table)
    {
        table.Ask<AllocateAttrPointReq>(MessageId.AllocateStats, RaiseStats);
        table.Ask<ResetAttrPointReq>(MessageId.ResetStats, (player, _) =>
        {
            // Gives back what it costs to go from the first value to the present one, for each
            // stat. It must come before Clear, which forgets those values.
            player.Character.StatPoints +=
                player.Character.Stats.Values.Sum(value => Rules.StatCost(SharedRules.FirstStat, value));
            player.Character.Stats.Clear();
            Grown(player);
            return 0;
        });
        table.Ask<SkillGrowthSkillPlanUpdateReq>(MessageId.SkillPlan, RaiseSkills);
        table.Ask<SkillLoadReq>(MessageId.LoadSkill, PlaceSkill);
        table.Ask<PlayerTransformJobReq>(MessageId.ChangeJob, ChangeJob);
    }

    private int RaiseStats(Player player, AllocateAttrPointReq request)
    {
        Character character = player.Character;
        int cost = 0;
        foreach (var (stat, value) in request.Points)
        {
            int now = character.Stat(stat);
            // A stat can't be lowered here, only by the reset, which pays back the points.
            if (stat is < Attributes.Might or > Attributes.Luck || value < now || value > SharedRules.HighestStat)
                return Refusal.NotHere;
            cost += Rules.StatCost(now, value);
        }
        if (cost > player.FreeStatPoints)
            return Refusal.NoPoints;
        // Reached only when all stats have passed and their costs together can be paid, so either
        // all are raised or none.
        character.StatPoints -= cost;
        foreach (var (stat, value) in request.Points)
            character.Stats[stat] = value;
        Grown(player);
        return 0;
    }

    private int PlaceSkill(Player player, SkillLoadReq request)
    {
        // The bar counts from 0, the pad that shows it from 1.
        int group = request.Info?.SkillId ?? 0, socket = request.SocketNum + 1;
        if (socket is < 1 or > SharedRules.BarSlots || player.Character.Skills.GetValueOrDefault(group) == 0
            || Rules.Skill(group) is not { Passive: false })
            return Refusal.UnknownSkill;
        Dictionary<int, int> wheel = player.Character.Wheel;
        // Slots count from 1, so a key of 0 says that the skill isn't on the pad yet, and removing
        // 0 does nothing.
        int left = wheel.FirstOrDefault(pair => pair.Value == group).Key;
        wheel.Remove(left);
        player.Character.Chosen.Remove(group);
        if (request.OpType != SkillLoadOperation.SkillLoadOpUnload)
        {
            // Two that lie there already change places.
            if (left != 0 && wheel.TryGetValue(socket, out int other))
                wheel[left] = other;
            // With A in slot 2 and B in 5, putting A into 5 moves B to 2. If A wasn't on the pad,
            // B loses its place.
            wheel[socket] = group;
            // Marks it as his own choice, which PutOnPad never replaces.
            player.Character.Chosen.Add(group);
        }
        player.Records.Send(MessageId.SyncSkills);
        return 0;
    }

    /// <summary>What the character's job teaches by itself, on the pad. Says whether all of it found room there.</summary>
    public static bool Learn(Character character, Rules rules)
    {
        bool fits = true;
        foreach (SkillRule skill in rules.Skills.Where(skill => skill.Given && skill.Job == character.Job))
        {
            // Comes before PutOnPad, which compares levels. A skill he already has keeps its
            // level.
            character.Skills.TryAdd(skill.Group, 1);
            // The &= doesn't stop at the first failure: the other skills still get their try.
            fits &= PutOnPad(character, skill, rules);
        }
        return fits;
    }

    /// <summary>
    /// What he is used to stays where it is. On a full pad what a job teaches takes the place of what he has trained least of
    /// his earlier ones, but of nothing that he has put there himself, and of what he has trained to the end only if it does the
    /// same better. What heals gives way to what heals. Where there is no such place, he chooses.
    /// </summary>
    private static bool PutOnPad(Character character, SkillRule skill, Rules rules)
    {
        if (character.Wheel.ContainsValue(skill.Group))
            return true;
        int LevelOf(int group) => character.Skills.GetValueOrDefault(group);
        // Whoever learns magic has little strength in his arms.
        bool teachesMagic = rules.Skills.Exists(other => other.Job == skill.Job && other.Magic);
        // A skill without power is never outdone. If the new job teaches any magic, an old skill
        // with power that isn't magic is outdone whatever the numbers say.
        bool IsOutdone(SkillRule old) => old.Power > 0 && ((teachesMagic && !old.Magic)
            || SkillRule.At(LevelOf(skill.Group), skill.Power) > SkillRule.At(LevelOf(old.Group), old.Power));
        // The rank must be truly lower, so skills of the same job, such as those placed a moment
        // ago, don't push each other out.
        bool GivesWay(SkillRule old) => rules.Job(old.Job).Rank < rules.Job(skill.Job).Rank
            && !character.Chosen.Contains(old.Group)
            && (old.Heal > 0 ? skill.Heal > 0 : LevelOf(old.Group) < old.Levels || IsOutdone(old));
        // Compares whether both heal and whether both have a radius, not how much. A missing old
        // skill counts as having neither.
        bool IsAlike(SkillRule? old) => old?.Heal > 0 == skill.Heal > 0 && old?.Radius > 0 == skill.Radius > 0;
        IEnumerable<int> free = Enumerable.Range(1, SharedRules.BarSlots).Where(slot => !character.Wheel.ContainsKey(slot));
        // What the content has no more gives way first.
        IEnumerable<int> taken =
            from slot in character.Wheel
            let old = rules.Skill(slot.Value)
            where old is null || GivesWay(old)
            orderby old is null ? 0 : rules.Job(old.Job).Rank, LevelOf(slot.Value), !IsAlike(old), slot.Key descending
            select slot.Key;
        // The lowest free slot wins. Otherwise the order is lowest rank of job, lowest level,
        // skills alike to the new one, and then the highest slot: of two equals in 3 and 6, the
        // one in 6 goes. 0 means that nothing may give way.
        int place = free.Concat(taken).FirstOrDefault();
        if (place != 0)
            character.Wheel[place] = skill.Group;
        return place != 0;
    }

    private (int, string[]) RaiseSkills(Player player, SkillGrowthSkillPlanUpdateReq request)
    {
        Character character = player.Character;
        // Looks at the wished level first, so a skill and the one it needs can be raised in the
        // same request, in whatever order they are listed.
        int LevelOf(int group) => request.LevelUpList.TryGetValue(group, out SkillData? wish)
            ? wish.SkillLevel : character.Skills.GetValueOrDefault(group);
        // A copy, so that a refusal further down leaves the character's points as they were.
        var left = new Dictionary<int, int>(character.RankPoints);
        foreach (var (group, wish) in request.LevelUpList)
        {
            int level = character.Skills.GetValueOrDefault(group);
            // A wish for the level he already has is allowed. It costs nothing, and its needs
            // aren't checked.
            if (wish.SkillId != group || Rules.Skill(group) is not { } skill || !Rules.HasBeen(character.Job, skill.Job)
                || wish.SkillLevel < level || wish.SkillLevel > skill.Levels)
                return (Refusal.UnknownSkill, []);
            // The refusal carries the row of the first skill that is missing, at the level needed.
            if (wish.SkillLevel > level && Array.Find(skill.Needs, need => LevelOf(need.Skill) < need.Level) is { } first)
                return (Refusal.SkillFirst, [$"{Rules.Skill(first.Skill)!.Row(first.Level)}"]);
            int rank = Rules.Job(skill.Job).Rank;
            // Points are kept apart by rank of job: raising a skill from 2 to 5 takes 3 from its
            // own rank, and other ranks can't help out.
            left[rank] = left.GetValueOrDefault(rank) - (wish.SkillLevel - level);
        }
        if (left.Values.Any(points => points < 0))
            return (Refusal.NoPoints, []);
        foreach (var (rank, points) in left)
            character.RankPoints[rank] = points;
        // Must be copied before PutOnPad changes the pad, or TellOfPad would find no difference.
        int[] atHand = [.. character.Wheel.Values];
        // Worked out before the levels are written below. Afterwards no skill would be at 0, and
        // nothing would count as new.
        int[] learned = [.. request.LevelUpList.Where(wish => wish.Value.SkillLevel > 0).Select(wish => wish.Key)
            .Where(group => character.Skills.GetValueOrDefault(group) == 0)];
        // Wishes for level 0 are left out, so that no skill is entered that he hasn't learned.
        foreach (var (group, wish) in request.LevelUpList.Where(wish => wish.Value.SkillLevel > 0))
            character.Skills[group] = wish.SkillLevel;
        // Passive skills need no place and count as fitting.
        bool fits = true;
        // What is new can be used at once.
        foreach (int group in learned)
            fits &= Rules.Skill(group) is not { Passive: false } skill || PutOnPad(character, skill, Rules);
        TellOfPad(player, atHand, fits);
        Grown(player);
        return (0, []);
    }

    /// <summary>Whoever has learned something reads that his pad isn't as he thinks.</summary>
    private static void TellOfPad(Player player, int[] wasAtHand, bool fits)
    {
        // What he sees by himself he is told once.
        bool tookAPlace = wasAtHand.Except(player.Character.Wheel.Values).Any() && !player.KnowsPad;
        // Once he has been told of a lost place he isn't told again, but a full pad is mentioned
        // each time something finds no room.
        player.KnowsPad |= tookAPlace;
        if (tookAPlace || !fits)
            ChatRequests.Tell(player,
                (tookAPlace ? TookAPlace : "") + (fits ? "" : PadIsFull) + "Tap Skills and choose what lies on it.");
    }

    private (int, string[]) ChangeJob(Player player, PlayerTransformJobReq request)
    {
        Character character = player.Character;
        // Only one step at a time: the new job must be open and follow directly from the present
        // one.
        if (Rules.Jobs.Find(job => job.Id == request.JobId) is not { Open: true } next || next.Parent != character.Job)
            return (Refusal.NotHere, []);
        if (!player.IsReadyFor(next))
        {
            var (level, jobLevel) = SharedRules.LevelsForJob(next.Rank);
            return (Refusal.JobNotReady, [$"{level}", $"{jobLevel}"]);
        }
        (character.Job, character.JobLevel, character.JobExperience) = (next.Id, 1, 0);
        int[] atHand = [.. character.Wheel.Values];
        // Learn goes by the character's job, so the new one must be set already. It runs before
        // TellOfPad begins, which therefore sees the finished pad.
        TellOfPad(player, atHand, Learn(character, Rules));
        // The parent is the job he has just left. If that one has none itself, this was his first
        // change, and only then is he rearmed.
        if (Rules.Job(next.Parent).Parent == 0)
            player.Outfit.Rearm();
        if (next.Clothes > 0)
            player.Outfit.Present([new(next.Clothes, 1)]);
        player.Refresh();
        Grown(player);
        player.ShowChange(EntityBase.Types.NotifyType.Base);
        player.ShowEffect(SharedRules.LevelUpEffect);
        player.Quests.CountBag();
        if (player.FreeStatPoints > 0)
            ChatRequests.Tell(player, "You have points to spend. Choose what you are good at, among your character's stats.");
        return (0, []);
    }

    /// <summary>
    /// Called after the character has been changed, since the records and the strength shown are to
    /// carry the new values.
    /// </summary>
    private static void Grown(Player player)
    {
        player.Records.Send(MessageId.SyncRole, MessageId.SyncStats, MessageId.SyncSkills);
        player.ShowStrength();
    }
}
