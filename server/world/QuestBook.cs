using Proxa;

namespace OrrinKRAE.Server;

/// <summary>A player's quests: which come, how far they are, and what they give.</summary>
public sealed class QuestBook(Player player)
{
    /// <summary>Whoever has what is asked for is away for a moment.</summary>
    public static readonly (long Scene, long Point) Nowhere = (0, 0);

    private Dictionary<int, QuestState> States => player.Character.Quests;

    private Rules Rules => player.Scene.World.Rules;

    private int Rank => Rules.Job(player.Character.Job).Rank;

    /// <summary>He runs against time with something that neither flies nor rides.</summary>
    public bool GoesOnFoot => States.Any(entry =>
        entry.Value.Status == TaskState.Finish && Rules.Quest(entry.Key) is { Seconds: > 0 });

    /// <summary>Begins or offers the quests that are due: their forerunners are done and the level is reached.</summary>
    public void Offer()
    {
        bool changed = false;
        foreach (QuestRule quest in Rules.Quests)
        {
            // Earlier servers let some fail for good.
            if (States.GetValueOrDefault(quest.Id) is { Status: TaskState.Fail } failed)
                failed.Status = TaskState.CanAccept;
            if (States.ContainsKey(quest.Id) || player.Level < quest.Level
                || !quest.After.All(before => States.GetValueOrDefault(before)?.Status == TaskState.Delivery))
                continue;
            States[quest.Id] = new QuestState
            {
                Status = quest.ByItself ? TaskState.Running : TaskState.CanAccept,
                Done = new long[quest.Goals.Count], Started = World.Date
            };
            if (!quest.Main && player.Ready)
                ChatRequests.Tell(player, $"New on your list: \"{quest.Name}\".");
            changed = true;
        }
        if (changed)
        {
            CountBag();
            player.Records?.Send(MessageId.SyncTasks);
        }
    }

    /// <summary>Something happened that a goal of this kind may wait for.</summary>
    public void Count(long kind, long about) => Advance((goal, done) => goal.Kind == kind
        && (goal.Target.Length < 2 || goal.Target[1] == about) ? done + 1 : done);

    /// <summary>A goal of this kind still waits for that.</summary>
    public bool Wants(long kind, long about) => States.Any(entry => entry.Value.Status == TaskState.Running
        && Rules.Quest(entry.Key)?.Goals.Where((goal, i) =>
            goal.Kind == kind && goal.Target.ElementAtOrDefault(1) == about
                && entry.Value.Done.ElementAtOrDefault(i) < goal.Needed).Any() == true);

    /// <summary>What happens at a thing belongs to a quest that he hasn't begun.</summary>
    public bool ComesLater(long thing) =>
        Rules.Quests.Find(quest => quest.Goals.Exists(goal => goal.Kind == GoalKind.Event && goal.Point == thing)) is { } quest
        && States.GetValueOrDefault(quest.Id) is null or { Status: TaskState.CanAccept };

    /// <summary>A quest that he has asks for such things, whether he has enough of them or not.</summary>
    public bool AsksFor(int item) => States.Any(entry => entry.Value.Status is TaskState.Running or TaskState.Finish
        && Rules.Quest(entry.Key)?.Goals.Exists(goal => goal.Kind is GoalKind.Collect or GoalKind.Give
            && goal.Target[1] == item) == true);

    /// <summary>How many of them he was given for somebody who gets them at the end of a quest.</summary>
    public int WillTake(int item) =>
        Rules.Quests.Where(quest => States.GetValueOrDefault(quest.Id)?.Status != TaskState.Delivery)
            .SelectMany(quest => quest.Takes).Where(gone => gone.Item == item).Sum(gone => gone.Count);

    /// <summary>A card that he doesn't have, and has been asked for.</summary>
    public bool Seeks(int item) => Rules.Item(item)?.Pack == PackType.Card && player.Bag.CountOf(item) == 0
        && (AsksFor(item) || States.Any(entry => entry.Value.Status == TaskState.Running
            && Rules.Quest(entry.Key)?.Goals.Exists(goal => goal.Kind == GoalKind.Cards) == true));

    public void Talked(long about, long scene, int dialogue) =>
        Advance((goal, done) => goal.Kind == GoalKind.Talk && goal.Target[1] == about && goal.Target[2] == scene
            && (dialogue == 0 || goal.Target[3] == dialogue) ? 1 : done);

    public void Visited(RegionRule region) => Advance((goal, done) => goal.Kind == GoalKind.Visit && goal.Target[2] == region.Id
        ? 1 : done);

    public void Watched(long plot) =>
        Advance((goal, done) => goal.Kind == GoalKind.Watch && goal.Target[1] == plot ? plot : done);

    /// <summary>Some goals ask what the player has in his bag, what he has become, or what he has read.</summary>
    public void CountBag() => Advance((goal, done) => goal.Kind switch
    {
        GoalKind.Collect or GoalKind.Give => Math.Min(goal.Needed, player.Bag.CountOf((int)goal.Target[1])),
        GoalKind.Become => Rank > Math.Max(1, goal.Target[1]) ? 1 : 0,
        GoalKind.Level => player.Level,
        // With a new job its levels begin anew.
        GoalKind.JobLevel => Rank > goal.Target[1] ? goal.Needed : player.Character.JobLevel,
        GoalKind.Cards => CountCards(done),
        GoalKind.Event when player.Character.Events.Contains(goal.Target[1]) => goal.Needed,
        _ => done,
    });

    /// <summary>How many different ones he has. With each new one he is told which are missing.</summary>
    private int CountCards(long before)
    {
        ILookup<bool, ItemRule> cards = Rules.Items.Where(item => item.Pack == PackType.Card)
            .ToLookup(item => player.Bag.CountOf(item.Id) > 0);
        int has = cards[true].Count();
        string missing = string.Join(", ", cards[false].Select(card => card.Name));
        if (has > before && missing.Length > 0)
            ChatRequests.Tell(player, $"Cards that you don't have yet: {missing}.");
        return has;
    }

    /// <summary>Hands a quest in. Gives 0, or why not.</summary>
    public int Deliver(long id)
    {
        if (Rules.Quest(id) is not { } quest || !States.TryGetValue(quest.Id, out QuestState? state))
            return Refusal.NoQuest;
        if (state.Status != TaskState.Finish)
            return Refusal.QuestNotReady;
        // Whoever takes it in must stand near, whatever the message says.
        if (quest.Giver != 0 && !player.IsBeside(quest.Giver, 8))
            return Refusal.TooFar;
        foreach (GoalRule goal in quest.Goals)
        {
            if (goal.Kind is GoalKind.Collect or GoalKind.Give)
                player.Bag.Take((int)goal.Target[1], (int)goal.Needed);
        }
        foreach (Gift gone in quest.Takes)
            player.Bag.Take(gone.Item, gone.Count);
        state.Status = TaskState.Delivery;
        Fights.RemoveBuffs(player, buff => buff.Id == quest.Clock);
        player.Records.Send(MessageId.SyncTasks);
        Gift[] award = [.. Choose(quest.Award)], given = [.. award.Select(Worth)];
        // A present should be something that one doesn't have.
        Gift[] known = [.. award.Except(given)];
        player.Outfit.Present(known.Length == 0 ? given : [.. given, new Gift(Rules.Raffle.Ticket, known.Length)]);
        Offer();
        // It is told last, or the rest of the news would cover it.
        foreach (Gift gift in known)
            ChatRequests.Tell(player,
                $"You had your own {Rules.Item(gift.Item)!.Name}, so you got what it costs, and a raffle ticket.");
        return 0;
    }

    /// <summary>Where there is something for each job everybody gets his own.</summary>
    private IEnumerable<Gift> Choose(Gift[] award) =>
        award.Select(gift => Rules.Item(gift.Item)).OfType<ItemRule>().Any(player.Outfit.IsBestWith)
            ? award.Where(gift => Rules.Item(gift.Item) is not { } item || player.Outfit.Suits(item)) : award;

    /// <summary>Whoever has bought himself the same piece gets what it costs.</summary>
    private Gift Worth(Gift gift)
    {
        if (Rules.Item(gift.Item) is not { Part: > 0 } item || (player.Bag.CountOf(item.Id) == 0
            && player.Character.Worn.Values.All(worn => worn.Item != item.Id)))
            return gift;
        return new Gift(SharedRules.Zeze, item.Price * gift.Count);
    }

    public int GiveUp(long id)
    {
        if (Rules.Quest(id) is not { } quest || !States.TryGetValue(quest.Id, out QuestState? state)
            || state.Status is TaskState.Delivery or TaskState.CanAccept)
            return Refusal.NoQuest;
        if (quest.Main)
            return Refusal.QuestStays;
        (state.Status, state.Followed) = (TaskState.CanAccept, false);
        state.Done = new long[quest.Goals.Count];
        player.Records.Send(MessageId.SyncTasks);
        return 0;
    }

    /// <summary>Takes a quest from the list.</summary>
    public int Accept(long id)
    {
        if (Rules.Quest(id) is not { } quest
            || States.GetValueOrDefault(quest.Id) is not { Status: TaskState.CanAccept } state)
            return Refusal.NoQuest;
        (state.Status, state.Started, state.Done) = (TaskState.Running, World.Date, new long[quest.Goals.Count]);
        ChatRequests.Tell(player, $"You have taken on \"{quest.Name}\".");
        CountBag();
        player.Records.Send(MessageId.SyncTasks);
        return 0;
    }

    public int Follow(long id, bool follow)
    {
        if (Rules.Quest(id) is not { } quest || !States.TryGetValue(quest.Id, out QuestState? state))
            return Refusal.NoQuest;
        state.Followed = follow;
        player.Records.Send(MessageId.SyncTasks);
        return 0;
    }

    /// <summary>What doesn't stay done has to be done again when its time is over.</summary>
    public void Expire()
    {
        bool changed = false;
        foreach (var (id, state) in States)
        {
            if (state.Status != TaskState.Finish || Rules.Quest(id) is not { Seconds: > 0 } quest
                || player.Buffs.Exists(buff => buff.Id == quest.Clock))
                continue;
            (state.Status, state.Done) = (TaskState.Running, new long[quest.Goals.Count]);
            ChatRequests.Tell(player, quest.Ends);
            changed = true;
        }
        if (changed)
            player.Records.Send(MessageId.SyncTasks);
    }

    /// <summary>The level at which the story goes on, if it waits for that.</summary>
    public int? StoryWaitsFor => Rules.Quests.Find(quest => quest.Main && !States.ContainsKey(quest.Id)) is { } next
        && next.Level > player.Level && next.After.All(before => States.GetValueOrDefault(before)?.Status == TaskState.Delivery)
        ? next.Level : null;

    /// <summary>What there is to do next, in words; nothing when the list is empty.</summary>
    public string? NextStep()
    {
        var next = Rules.Quests.Where(quest => States.GetValueOrDefault(quest.Id) is { Status: not TaskState.Delivery })
            .OrderBy(quest => States[quest.Id].Status == TaskState.CanAccept).ThenByDescending(quest => States[quest.Id].Followed)
            .ThenByDescending(quest => quest.Main).FirstOrDefault();
        if (next is null)
            return null;
        QuestState state = States[next.Id];
        if (state.Status == TaskState.CanAccept)
            return $"\"{next.Name}\" waits on your list. {next.About}";
        if (state.Status == TaskState.Finish)
        {
            return $"\"{next.Name}\" is done: " + (next.Giver == 0 ? "tap it on your list, and you get what is yours."
                : $"{next.GiverName} would like to hear of it.");
        }
        int goal = NextGoal(next, state);
        GoalRule step = next.Goals.Skip(goal).First(step => step.Text.Length > 0);
        string far = step.Needed > 1 && step == next.Goals[goal] && state.Done[goal] > 0
            ? $" You have {state.Done[goal]} of {step.Needed}." : "";
        return $"\"{next.Name}\" is next on your list: {char.ToLowerInvariant(step.Text[0])}{step.Text[1..]}.{far}";
    }

    /// <summary>Where the first unfinished goal of a quest is, or who takes it in.</summary>
    public (long Scene, long Point)? WhereNext(long id)
    {
        if (Rules.Quest(id) is not { } quest || States.GetValueOrDefault(quest.Id) is not { } state)
            return null;
        if (state.Status == TaskState.CanAccept)
            return null;
        if (state.Status == TaskState.Finish && quest.Giver != 0)
            return Rules.Scenes.Find(scene => scene.Stands.Exists(stand => stand.Npc == quest.Giver)) is { } home
                ? (home.Entry, quest.Giver) : null;
        int next = NextGoal(quest, state);
        return next < 0 ? null : quest.Goals[next].Kind == GoalKind.Cards ? WhereACardIs()
            : (quest.Goals[next].Scene, quest.Goals[next].Point);
    }

    /// <summary>To the weakest creatures that may leave a card which he doesn't have, if any of them are there.</summary>
    private (long Scene, long Point) WhereACardIs()
    {
        string? late = null;
        foreach (CreatureRule kind in Rules.Creatures.OrderBy(kind => kind.Level))
        {
            ItemRule? card = kind.Drops.Select(drop => Rules.Item(drop.Item))
                .FirstOrDefault(item => item?.Pack == PackType.Card && player.Bag.CountOf(item.Id) == 0);
            if (card is null || Rules.Scenes.Find(scene => scene.Spawns.Exists(den => den.Creature == kind.Id)) is not { } home)
                continue;
            SpawnRule den = home.Spawns.Find(spawn => spawn.Creature == kind.Id)!;
            string market = Rules.Supplies.Exists(supply => supply.Item == card.Id) ? "on the exchange" : "at the auctions";
            if (!player.Scene.World.SceneOf(home.Entry).Units.Values.Any(unit => unit.Template == kind.Id && !unit.Dead))
            {
                late ??= $"{card.Name}: who has it isn't back yet. Wait a moment, or look {market}.";
                continue;
            }
            ChatRequests.Tell(player, $"{card.Name}: look for it here, or {market}.");
            return (home.Entry, home.Points.MinBy(point => MathF.Pow(point.X - den.X, 2) + MathF.Pow(point.Z - den.Z, 2))!.Id);
        }
        // Whoever waits looks at the chat when the message is gone.
        if (late is not null)
            ChatRequests.Tell(player, late);
        return Nowhere;
    }

    /// <summary>The first goal that is not reached, or -1.</summary>
    private static int NextGoal(QuestRule quest, QuestState state)
    {
        for (int i = 0; i < quest.Goals.Count; i++)
        {
            if (state.Done.ElementAtOrDefault(i) < quest.Goals[i].Needed)
                return i;
        }
        return -1;
    }

    private void Advance(Func<GoalRule, long, long> next)
    {
        bool changed = false;
        foreach (var (id, state) in States)
        {
            if (state.Status is not (TaskState.Running or TaskState.Finish) || Rules.Quest(id) is not { } quest)
                continue;
            if (state.Done.Length != quest.Goals.Count)
                state.Done = new long[quest.Goals.Count];
            for (int i = 0; i < quest.Goals.Count; i++)
            {
                long done = Math.Min(quest.Goals[i].Needed, next(quest.Goals[i], state.Done[i]));
                changed |= done != state.Done[i];
                state.Done[i] = done;
            }
            TaskState status = NextGoal(quest, state) < 0 ? TaskState.Finish : TaskState.Running;
            if (status == state.Status)
                continue;
            (state.Status, changed) = (status, true);
            if (status == TaskState.Finish && quest.Seconds > 0)
            {
                Fights.AddBuff(player, quest.Clock, player.Id);
                player.Stable.Saddle();
            }
            if (status == TaskState.Finish && quest.Reached.Length > 0 && player.Ready)
                ChatRequests.Tell(player, quest.Reached);
        }
        if (changed)
            player.Records?.Send(MessageId.SyncTasks);
    }
}
