namespace OrrinKRAE.Server;

/// <summary>A player's quests: which come, how far they are, and what they give.</summary>
public sealed class QuestBook(Player player)
{
    private Dictionary<int, QuestState> States => player.Character.Quests;

    private Rules Rules => player.Scene.World.Rules;

    /// <summary>Begins the quests that are due: their forerunners are done and the level is reached.</summary>
    public void Offer()
    {
        bool changed = false;
        foreach (QuestRule quest in Rules.Quests)
        {
            if (States.ContainsKey(quest.Id) || player.Level < quest.Level || !quest.After.All(before => States.GetValueOrDefault(before)?.Status == QuestState.Delivered))
                continue;
            States[quest.Id] = new QuestState { Status = QuestState.Running, Done = new long[quest.Goals.Count], Started = DateTimeOffset.UtcNow.ToUnixTimeSeconds() };
            changed = true;
        }
        if (changed)
        {
            CountBag();
            player.Records?.Send(MessageId.SyncTasks);
        }
    }

    /// <summary>Something happened that a goal of this kind may wait for.</summary>
    public void Count(long kind, long about) => Advance((goal, done) => goal.Kind == kind && (goal.Target.Length < 2 || goal.Target[1] == about) ? done + 1 : done);

    public void Talked(long about, long scene, int dialogue) =>
        Advance((goal, done) => goal.Kind == GoalRule.Talk && goal.Target[1] == about && goal.Target[2] == scene && (dialogue == 0 || goal.Target[3] == dialogue) ? 1 : done);

    public void Visited(RegionRule region) => Advance((goal, done) => goal.Kind == GoalRule.Visit && goal.Target[2] == region.Id ? 1 : done);

    public void Watched(long plot) => Advance((goal, done) => goal.Kind == GoalRule.Watch && goal.Target[1] == plot ? plot : done);

    /// <summary>Goals that ask for things count what is in the bag.</summary>
    public void CountBag() => Advance((goal, done) => goal.Kind switch
    {
        GoalRule.Collect or GoalRule.Give => Math.Min(goal.Needed, player.CountOf((int)goal.Target[1])),
        _ => done,
    });

    /// <summary>Hands a quest in. Gives 0, or why not.</summary>
    public int Deliver(long id, long npc)
    {
        if (Rules.Quest(id) is not { } quest || !States.TryGetValue(quest.Id, out QuestState? state))
            return Refusal.NoQuest;
        if (state.Status != QuestState.Finished)
            return Refusal.QuestNotReady;
        // Whoever takes it in must stand near, whatever the message says.
        if (quest.Giver != 0 && !player.Scene.Units.Values.Any(unit => unit is Person && unit.Template == quest.Giver && unit.DistanceTo(player) < 8))
            return Refusal.TooFar;
        foreach (GoalRule goal in quest.Goals)
        {
            if (goal.Kind is GoalRule.Collect or GoalRule.Give)
                player.Take((int)goal.Target[1], (int)goal.Needed);
        }
        state.Status = QuestState.Delivered;
        player.Records.Send(MessageId.SyncTasks);
        player.Give(quest.Award);
        Offer();
        return 0;
    }

    public int GiveUp(long id)
    {
        if (Rules.Quest(id) is not { } quest || !States.TryGetValue(quest.Id, out QuestState? state) || state.Status is QuestState.Delivered)
            return Refusal.NoQuest;
        if (quest.Main)
            return Refusal.QuestStays;
        state.Status = QuestState.CanAccept;
        state.Done = new long[quest.Goals.Count];
        player.Records.Send(MessageId.SyncTasks);
        return 0;
    }

    public int Accept(long id)
    {
        if (Rules.Quest(id) is not { } quest || States.GetValueOrDefault(quest.Id) is not { Status: QuestState.CanAccept } state)
            return Refusal.NoQuest;
        state.Status = QuestState.Running;
        CountBag();
        player.Records.Send(MessageId.SyncTasks);
        return 0;
    }

    /// <summary>Where the first unfinished goal of a quest is, or its giver.</summary>
    public (long Scene, long Point)? WhereNext(long id)
    {
        if (Rules.Quest(id) is not { } quest || States.GetValueOrDefault(quest.Id) is not { } state)
            return null;
        if (state.Status == QuestState.Finished && quest.Giver != 0)
            return Rules.Scenes.Find(scene => scene.Stands.Exists(stand => stand.Npc == quest.Giver)) is { } home ? (home.Entry, quest.Giver) : null;
        int next = NextGoal(quest, state);
        return next < 0 ? null : (quest.Goals[next].Scene, quest.Goals[next].Point);
    }

    /// <summary>The first goal that is not reached, or -1.</summary>
    private static int NextGoal(QuestRule quest, QuestState state)
    {
        for (int i = 0; i < quest.Goals.Count; i++)
        {
            if (state.Done[i] < quest.Goals[i].Needed)
                return i;
        }
        return -1;
    }

    private void Advance(Func<GoalRule, long, long> next)
    {
        bool changed = false;
        foreach (var (id, state) in States)
        {
            if (state.Status is not (QuestState.Running or QuestState.Finished) || Rules.Quest(id) is not { } quest)
                continue;
            if (state.Done.Length != quest.Goals.Count)
                state.Done = new long[quest.Goals.Count];
            for (int i = 0; i < quest.Goals.Count; i++)
            {
                long done = Math.Min(quest.Goals[i].Needed, next(quest.Goals[i], state.Done[i]));
                changed |= done != state.Done[i];
                state.Done[i] = done;
            }
            int status = NextGoal(quest, state) < 0 ? QuestState.Finished : QuestState.Running;
            changed |= status != state.Status;
            state.Status = status;
        }
        if (changed)
            player.Records?.Send(MessageId.SyncTasks);
    }
}
