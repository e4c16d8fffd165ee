using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Points, skills and jobs.</summary>
public sealed class GrowthRequests(World world)
{
    /// <summary>Of the skill pad.</summary>
    public const int Slots = 6;
    private const int JobLevelToChange = 8;

    private Rules Rules => world.Rules;

    public void Offer(RequestTable table)
    {
        table.Ask<AllocateAttrPointReq>(MessageId.AllocateStats, (player, request) =>
        {
            Character character = player.Character;
            int cost = 0;
            foreach (var (stat, value) in request.Points)
            {
                int now = character.Stat(stat);
                if (stat is < Attributes.Might or > Attributes.Luck || value < now || value > Character.HighestStat)
                    return Refusal.NotHere;
                cost += Rules.StatCost(now, value);
            }
            if (cost > character.StatPoints)
                return Refusal.NoPoints;
            character.StatPoints -= cost;
            foreach (var (stat, value) in request.Points)
                character.Stats[stat] = value;
            Grown(player);
            return 0;
        });
        table.Ask<ResetAttrPointReq>(MessageId.ResetStats, (player, _) =>
        {
            player.Character.StatPoints += player.Character.Stats.Values.Sum(value => Rules.StatCost(Character.FirstStat, value));
            player.Character.Stats.Clear();
            Grown(player);
            return 0;
        });
        table.Ask<SkillGrowthSkillPlanUpdateReq>(MessageId.SkillPlan, RaiseSkills);
        table.Ask<SkillLoadReq>(MessageId.LoadSkill, (player, request) =>
        {
            // The bar counts from 0, the pad that shows it from 1.
            int group = request.Info?.SkillId ?? 0, socket = request.SocketNum + 1;
            if (socket is < 1 or > Slots || player.Character.Skills.GetValueOrDefault(group) == 0
                || Rules.Skill(group) is not { Passive: false })
                return Refusal.UnknownSkill;
            foreach (int slot in player.Character.Wheel.Where(pair => pair.Value == group).Select(pair => pair.Key).ToArray())
                player.Character.Wheel.Remove(slot);
            if (request.OpType != SkillLoadOperation.SkillLoadOpUnload)
                player.Character.Wheel[socket] = group;
            player.Records.Send(MessageId.SyncSkills);
            return 0;
        });
        table.Ask<PlayerTransformJobReq>(MessageId.ChangeJob, ChangeJob);
    }

    /// <summary>All skills of the character's job at their first level, the active ones on the free slots of the pad.</summary>
    public static void Learn(Character character, Rules rules)
    {
        foreach (SkillRule skill in rules.Skills.Where(skill => skill.Job == character.Job))
        {
            if (!character.Skills.TryAdd(skill.Group, 1) || skill.Passive)
                continue;
            int free = Enumerable.Range(1, Slots).FirstOrDefault(slot => !character.Wheel.ContainsKey(slot));
            if (free != 0)
                character.Wheel[free] = skill.Group;
        }
    }

    private (int, string[]) RaiseSkills(Player player, SkillGrowthSkillPlanUpdateReq request)
    {
        Character character = player.Character;
        int LevelOf(int group) => request.LevelUpList.TryGetValue(group, out SkillData? wish) ? wish.SkillLevel : character.Skills.GetValueOrDefault(group);
        int cost = 0;
        foreach (SkillData wish in request.LevelUpList.Values)
        {
            int level = character.Skills.GetValueOrDefault(wish.SkillId);
            if (Rules.Skill(wish.SkillId) is not { } skill || level == 0 || wish.SkillLevel < level || wish.SkillLevel > skill.Levels)
                return (Refusal.UnknownSkill, []);
            if (wish.SkillLevel > level && skill.Needs.Any(need => LevelOf(need[0]) < need[1]))
                return (Refusal.UnknownSkill, []);
            cost += wish.SkillLevel - level;
        }
        if (cost > character.SkillPoints)
            return (Refusal.NoPoints, []);
        character.SkillPoints -= cost;
        foreach (SkillData wish in request.LevelUpList.Values)
            character.Skills[wish.SkillId] = wish.SkillLevel;
        Grown(player);
        return (0, []);
    }

    private (int, string[]) ChangeJob(Player player, PlayerTransformJobReq request)
    {
        Character character = player.Character;
        if (Rules.Jobs.Find(job => job.Id == request.JobId) is not { Open: true } next || next.Parent != character.Job)
            return (Refusal.NotHere, []);
        if (character.JobLevel < JobLevelToChange)
            return (Refusal.JobNotReady, [$"{JobLevelToChange}"]);
        (character.Job, character.JobLevel, character.JobExperience) = (next.Id, 1, 0);
        // The new skills get the pad; the old ones stay known.
        character.Wheel.Clear();
        Learn(character, Rules);
        (player.Hp, player.Sp) = (player.Attribute(Attributes.MaxHp), player.Attribute(Attributes.MaxSp));
        Grown(player);
        player.ShowChange(EntityBase.Types.NotifyType.Base);
        player.ShowEffect(99001);
        player.Quests.CountBag();
        return (0, []);
    }

    private static void Grown(Player player)
    {
        player.Records.Send(MessageId.SyncRole, MessageId.SyncStats, MessageId.SyncSkills);
        player.ShowStrength();
    }
}
