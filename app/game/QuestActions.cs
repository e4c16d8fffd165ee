using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What the player does about a quest, whichever screen it is on. He goes to whom or to what it wants next, and whoever he goes
/// to speaks to him. When that is in another place, he is brought there first and then goes on.
/// </summary>
public sealed class QuestActions(UiContext game) : IDisposable
{
    public const string Complete = "Quest complete!";

    private const double Patience = 3, Journey = 20;
    private const float There = 1, Beside = 3, Around = 6, Foes = 12;

    private readonly QuestLog _log = game.Get<QuestLog>();
    private readonly Errand _errand = new(game);
    private int _wish;
    private int _campaign = -1;
    private (long Uid, TaskRow? Quest, int Orders) _brought;

    /// <summary>Whoever leaves the world is on his way to nobody.</summary>
    public void Dispose() => _wish++;

    /// <summary>He is on the way to another place, to fight there.</summary>
    public bool BringsToFight => _campaign == _wish;

    /// <summary>A tap on a quest.</summary>
    public void Go(TaskInfo info, TaskRow row)
    {
        switch (info.Status)
        {
            case TaskState.Finish when row.DeliverMode is QuestLog.FromTheList or QuestLog.AtSomebody:
                HandIn(row);
                break;
            case TaskState.Running:
                GoOn(info, row);
                break;
            default:
                _log.Asked = row.Id;
                game.OpenByName("UI_Sys_TaskPanel");
                break;
        }
    }

    public void Accept(TaskRow row)
    {
        // Only a quest that he has can bring him anywhere.
        if (row.AcceptMode == QuestLog.AtSomebody)
            Visit(row, row.Accept, isBrought: false);
        else if (row.AcceptMode == QuestLog.FromTheList)
            Take(row);
        else
            game.Toast("This quest can't be accepted here.");
    }

    /// <summary>Asks for a quest where one stands, whoever gives it.</summary>
    public void Take(TaskRow row) => _errand.Do(row, () => game.Client.AcceptTaskAsync(row.Id, 0), "Quest accepted.");

    public void HandIn(TaskRow row)
    {
        if (row.DeliverMode == QuestLog.AtSomebody)
            Visit(row, row.Deliver, isBrought: true);
        else if (row.DeliverMode == QuestLog.FromTheList)
            _errand.Do(row, () => game.Client.DeliverTaskAsync(row.Id, 0), ok: () => game.Messages.Remark(Complete));
        else
            game.Toast("This quest can't be handed in here.");
    }

    /// <summary>Whoever still stands with somebody who waits for what he has just done needn't be sent to him.</summary>
    public void HandInHere()
    {
        long with = game.Player.Target;
        if (game.Player.HasReached(with) && game.World.Entities.TryGetValue(with, out WorldEntity? who)
            && game.Quests.Driver?.HandInsAt(who) is [var row, ..])
            HandIn(row);
    }

    /// <summary>The quest for which the player went to somebody, and did nothing else on the way.</summary>
    public TaskRow? BroughtTo(long uid) =>
        _brought.Uid == uid && _brought.Orders == game.Player.Orders ? _brought.Quest : null;

    public void GiveUp(TaskRow row) => _errand.Do(row, () => game.Client.GiveUpTaskAsync(row.Id), "Quest abandoned.");

    /// <summary>True when the server keeps it so.</summary>
    public Task<bool> FollowAsync(TaskInfo info) =>
        game.DoAsync(game.Client.RequestAsync(MessageId.FollowTask,
            new TaskFollowReq { Id = info.TaskId, Follow = !info.Follow }));

    /// <summary>Makes an event happen that a goal asks for, here and now.</summary>
    public void Cause(long[] goal) => _errand.Do(goal, () => CauseAsync(goal));

    private Task<Answer> CauseAsync(long[] goal) =>
        game.Client.TriggerTaskEventAsync((int)goal[1], (int)QuestDriver.Required(goal));

    /// <summary>To the first goal that is not reached.</summary>
    private void GoOn(TaskInfo info, TaskRow row)
    {
        int next = QuestDriver.NextGoal(info, row);
        long[] goal = next < 0 ? [] : row.Targets[next];
        string[] track = next >= 0 && next < row.Track.Count ? row.Track[next] : [];
        if (game.Get<MinigameActions>().TryRun(track, new MinigameCaller { TaskId = row.Id }))
            return;
        Spot spot = SpotOf(goal, track);
        _ = goal is [GoalKind.Event, _, ..]
            ? CauseAsync(++_wish, row, next, spot) : PursueAsync(++_wish, row, next, spot);
    }

    /// <summary>
    /// An event happens wherever the server lets it. Where it doesn't, the player goes to its place and tries there.
    /// </summary>
    private async Task CauseAsync(int wish, TaskRow row, int next, Spot spot)
    {
        long[] goal = row.Targets[next];
        Task<bool> Happens(bool asks = false) => game.DoAsync(CauseAsync(goal), asks: asks);
        int orders = game.Player.Orders;
        if (await Happens(asks: spot.Point != 0) || wish != _wish || orders != game.Player.Orders || spot.Point == 0)
            return;
        Vector3 from = game.Player.Position;
        if (await PursueAsync(wish, row, next, spot) == 0 && game.Player.Position != from)
            await Happens();
    }

    /// <summary>
    /// Goes to what a goal is about. What has to be picked more than once is, until the player does something else.
    /// </summary>
    /// <inheritdoc cref="MeetAsync" path="/returns"/>
    private async Task<long?> PursueAsync(int wish, TaskRow row, int next, Spot spot)
    {
        long[] goal = next < 0 ? [] : row.Targets[next];
        bool picks = goal is [GoalKind.Event or GoalKind.Collect or GoalKind.Give, ..];
        long? met = await VisitAsync(wish, row, spot);
        if (met is not null)
            Hunt(row, next, spot);
        while (picks && met is { } thing and not 0)
        {
            long before = Done(row.Id, next);
            while (Done(row.Id, next) <= before)
            {
                if (wish != _wish || game.Player.Target != thing)
                    return null;
                await Task.Yield();
            }
            if (Done(row.Id, next) >= QuestDriver.Required(goal))
                return thing;
            met = await MeetAsync(wish, spot, thing);
        }
        return met;
    }

    /// <summary>Fights until the quest has what it wants, and every other one that wants something here, too.</summary>
    private void Hunt(TaskRow row, int next, Spot spot)
    {
        if (PreyAt(spot) is not { } kind)
            return;
        // All teach something. What one needs is had by those who live at the place, if by anybody.
        Vector3? den = kind != 0 || row.Targets[next] is [GoalKind.Level or GoalKind.JobLevel, ..] ? null : PlaceOf(spot);
        long before = Done(row.Id, next);
        // The next card is somebody else's.
        bool isCard = row.Targets[next] is [GoalKind.Cards, ..];
        game.Get<AutoBattle>().Begin(kind, den, () => (IsOver(row.Id, next, row.Targets[next])
            || (isCard && Done(row.Id, next) > before)) && !HuntsOn(spot));
    }

    private bool HuntsOn(Spot here)
    {
        foreach (var (info, row) in game.Quests.Driver?.Quests() ?? [])
        {
            if (info.Status != TaskState.Running || QuestDriver.NextGoal(info, row) is not (>= 0 and var next))
                continue;
            Spot spot = SpotOf(row.Targets[next], next < row.Track.Count ? row.Track[next] : []);
            // To grow takes long, and one does that when one wants to.
            if (row.Targets[next] is [GoalKind.Level or GoalKind.JobLevel, ..] || PreyAt(spot) is null || spot.Point == 0
                || (spot.Scene, spot.Point) != (here.Scene, here.Point))
                continue;
            Hunt(row, next, spot);
            return true;
        }
        return false;
    }

    private bool IsOver(long quest, int index, long[] goal) => !game.Me.Tasks.Value.Infos.TryGetValue(quest, out TaskInfo? info)
        || info.Status != TaskState.Running || QuestDriver.Done(info, index) >= QuestDriver.Required(goal);

    private long Done(long quest, int goal) => game.Me.Tasks.Value.Infos.TryGetValue(quest, out TaskInfo? info)
        ? QuestDriver.Done(info, goal) : 0;

    /// <summary>Where a goal is reached: at whom one talks to, or at the point that the quest names.</summary>
    private Spot SpotOf(long[] goal, string[] track)
    {
        long scene = 0, point = 0;
        if (track is [_, var where, var at, ..] && where.AsLong() is { } known && at.AsLong() is { } place)
            (scene, point) = (known, place);
        if (goal is [GoalKind.Talk, var who, ..])
        {
            long home = goal.ElementAtOrDefault(2);
            return new Spot(point == 0 || home == game.World.SceneEntry ? home : scene, point == 0 ? who : point, who)
            {
                IsTalk = true
            };
        }
        Place? there = game.Rules.PlaceOf(scene);
        long thing = there is null ? 0 : WhatStandsAt(there, point, goal);
        bool stands = thing != 0, isWild = !stands && there?.TryFind(point, out _) == true;
        return new Spot(scene, point, thing)
        {
            // Where nobody stands and nothing grows there are creatures: they have what is asked for, and teach.
            IsFight = goal is [GoalKind.Kill or GoalKind.HelpToKill, ..]
                || (!stands && goal is [not (GoalKind.Visit or GoalKind.Event or GoalKind.Watch), ..]),
            MayGrow = goal is [GoalKind.Collect or GoalKind.Give, ..],
            Prey = goal switch
            {
                [GoalKind.Kill or GoalKind.HelpToKill, var kind, _, ..] => kind,
                [GoalKind.Kill or GoalKind.HelpToKill, ..] => 0,
                [GoalKind.Collect or GoalKind.Give or GoalKind.Level or GoalKind.JobLevel, ..] when isWild => 0,
                [GoalKind.Cards, ..] => 0,
                _ => null,
            },
        };
    }

    /// <summary>
    /// Content may name a person or a plant itself, or the point where it stands, which may have the number of somebody else.
    /// Whoever looks for creatures or a view there means nobody who only happens to be near, and nobody looks for a way out.
    /// </summary>
    private long WhatStandsAt(Place place, long point, long[] goal)
    {
        if (place.Npcs.ContainsKey(point) && !place.Points.ContainsKey(point) && !place.TaskPoints.ContainsKey(point))
            return point;
        if (goal is not [GoalKind.Collect or GoalKind.Give, ..] || !place.TryFind(point, out Vector3 at))
            return 0;
        return place.TaskPoints.TryGetValue(point, out Place.TaskPoint? own) ? own.Npc
            : place.Npcs.Where(npc => Vector3.Distance(npc.Value, at) < Beside && game.Data.Npc(npc.Key)?.IsPortal != true)
                .OrderBy(npc => Vector3.Distance(npc.Value, at)).FirstOrDefault().Key;
    }

    /// <summary>To somebody who gives quests or takes them in: mode, person, and perhaps place and point.</summary>
    private void Visit(TaskRow row, long[] at, bool isBrought)
    {
        var spot = new Spot(at.ElementAtOrDefault(2), at.ElementAtOrDefault(3), at.ElementAtOrDefault(1));
        bool here = IsKnownHere(spot);
        if (!here)
            game.Toast($"Find {_log.Whereabouts(at)}.");
        if (isBrought)
            _ = BringAsync(++_wish, row, spot);
        else if (here)
            _ = VisitAsync(++_wish, row, spot);
    }

    private async Task BringAsync(int wish, TaskRow row, Spot spot)
    {
        if (await VisitAsync(wish, row, spot) is { } who and not 0)
            _brought = (who, row, game.Player.Orders);
    }

    private bool IsHere(Spot spot) => spot.Scene == 0 || spot.Scene == game.World.SceneEntry;

    /// <summary>Here one sees him, or knows where he should be.</summary>
    private bool IsKnownHere(Spot spot) => IsHere(spot) && (Find(spot, 0) != 0 || PlaceOf(spot) is not null);

    private Vector3? PlaceOf(Spot spot) => game.Rules.PlaceOf(game.World.SceneEntry) is { } here
        && (here.TryFind(spot.Point, out Vector3 at) || here.TryFind(spot.Npc, out at)) ? at : null;

    /// <summary>The same as to meet somebody, but where the way isn't known the server brings the player there first.</summary>
    private async Task<long?> VisitAsync(int wish, TaskRow row, Spot spot)
    {
        if (!IsKnownHere(spot))
        {
            _campaign = spot.IsFight ? wish : -1;
            bool there = await TravelAsync(wish, row, spot);
            if (_campaign == wish)
                _campaign = -1;
            if (!there)
                return null;
        }
        return await MeetAsync(wish, spot, 0);
    }

    /// <summary>
    /// Walks up to somebody, or to where he should be until he is seen. Whatever the player does meanwhile ends it.
    /// </summary>
    /// <param name="but">Somebody who is not meant: a plant that was just picked.</param>
    /// <returns>Whom he went to, 0 when he is there alone, and nothing when he didn't arrive.</returns>
    private async Task<long?> MeetAsync(int wish, Spot spot, long but)
    {
        if (!spot.IsFight)
            game.Get<AutoBattle>().End();
        if (Find(spot, but) is not 0 and var seen)
            return Approach(seen);
        if (PlaceOf(spot) is not { } place)
            return 0;
        game.Player.MoveTo(place);
        int orders = game.Player.Orders;
        for (double patience = game.Clock.Real + Patience; game.Clock.Real < patience;)
        {
            await Task.Yield();
            if (wish != _wish || orders != game.Player.Orders)
                return null;
            if (Find(spot, but) is not 0 and var found)
                return Approach(found);
            // Whoever fights from afar doesn't walk in among them first. When he doesn't know them, they are those at the place.
            if (spot.Prey is { } near && Gap(place) < (near == 0 ? game.Player.NormalReach : Foes)
                && game.Player.NearestMonster(game.Player.NormalReach, near) != 0 && PreyAt(spot) is not null)
                break;
            if (game.Player.OnHisWay)
                patience = game.Clock.Real + Patience;
            else if (Gap(place) > (IsGround(place) ? There : Around))
                return null;
            else if (spot.Npc == 0)
                break;
        }
        // Whoever is led among creatures doesn't wait until they begin.
        if (PreyAt(spot) is { } kind && game.Player.NearestMonster(Foes, kind) is not 0 and var foe)
            game.Player.Select(foe);
        return 0;
    }

    /// <summary>Where something waits to be picked that only the server knows of, the creatures around it aren't meant.</summary>
    private long? PreyAt(Spot spot) => spot.MayGrow && PlaceOf(spot) is { } place && game.World.Entities.Values.Any(entity =>
        entity.IsGathering && Vector2.Distance(new(entity.X, entity.Z), new(place.X, place.Z)) < Beside) ? null : spot.Prey;

    /// <summary>Where a quest leads him into a rock he gets no further than beside it.</summary>
    private bool IsGround(Vector3 place) =>
        game.Player.Nav is not { } nav || nav.WalkHeight(place.X, place.Z, place.Y) is not null;

    private float Gap(Vector3 place) =>
        Vector2.Distance(new(place.X, place.Z), new(game.Player.Position.X, game.Player.Position.Z));

    private long Approach(long uid)
    {
        game.Get<PlayerActions>().Approach(uid);
        return uid;
    }

    /// <summary>To be put somewhere is no journey yet: a server may do that for every step, and before it brings him.</summary>
    private async Task<bool> TravelAsync(int wish, TaskRow row, Spot spot)
    {
        int placed = game.World.SelfPlacedVersion;
        game.Client.TrackTeleport(row.Id);
        for (double late = game.Clock.Real + Journey; game.World.SelfPlacedVersion == placed || !IsHere(spot)
            || game.World.Self is null || game.Player.Nav is null || !game.View.Map.Ready; await Task.Yield())
        {
            if (wish != _wish || game.Clock.Real > late)
                return false;
        }
        return wish == _wish;
    }

    /// <summary>
    /// The nearest of those who are meant: by their kind, or by the quest's own point where only this player sees them.
    /// </summary>
    private long Find(Spot spot, long but)
    {
        long nearest = 0;
        float best = float.MaxValue;
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.Kind != WorldEntity.Npc || entity.Uid == but || !spot.IsAt(entity))
                continue;
            float distance = Vector2.DistanceSquared(new(entity.X, entity.Z),
                new(game.Player.Position.X, game.Player.Position.Z));
            if (distance < best)
                (best, nearest) = (distance, entity.Uid);
        }
        return nearest;
    }

    /// <summary>Where to go, and to whom. What isn't known is 0.</summary>
    private readonly record struct Spot(long Scene, long Point, long Npc)
    {
        public bool IsFight { get; init; }

        /// <summary>What the quest wants may be picked there as well as won.</summary>
        public bool MayGrow { get; init; }

        /// <summary>Whom one fights there: 0 for whoever has what is asked for, and nothing where one may choose.</summary>
        public long? Prey { get; init; }

        /// <summary>The quest wants to hear this very person, not one who looks like him and waits for another quest.</summary>
        public bool IsTalk { get; init; }

        public bool IsAt(WorldEntity who) => IsTalk
            ? QuestDriver.KeyOf(who) == Npc : (Npc != 0 && who.TemplateId == Npc) || (who.IsLocal && who.Uid == -Point);
    }
}
