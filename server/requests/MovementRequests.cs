/*
 * Moves players about: on foot, through portals, by balloon and on mounts, and handles what they
 * do with persons and things nearby. The game reports its own steps, and Walk checks them against
 * a budget of distance that fills with time. Stopping in a gate starts a delayed journey.
 * Interactions pass checks of life, presence and distance in Interact before Use decides what they
 * do. Choosing a mount and riding share one rate limit.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Walking, portals, the balloon, things to pick, riding and standing up again.</summary>
public sealed class MovementRequests(World world)
{
    private const int Balloon = 9, StepsThrough = 700;
    private const float Reach = 6, InTheGate = 2;

    /// <summary>All who stand there see him on another mount: that is work for everybody.</summary>
    private readonly RateLimit _saddles = new(1, TimeSpan.FromMilliseconds(250));

    public void Offer(RequestTable table)
    {
        table.On<WalkReq>(MessageId.Walk, Walk);
        table.Ask<NpcInteractionReq>(MessageId.NpcInteraction, Interact);
        // Asking too early gets no answer and changes nothing.
        table.On<EntityReliveReq>(MessageId.Revive, (player, _) =>
        {
            if (player.Dead && World.Now >= player.Character.ReviveAt)
                player.Revive();
        });
        table.Ask<PlayerMountsSetCfgReq>(MessageId.SetMount, ChooseMount);
        table.Ask<PlayerRiderMountReq>(MessageId.Ride, Ride);
    }

    private int ChooseMount(Player player, PlayerMountsSetCfgReq request)
    {
        // Id and slot must both match, so a mount can't be put into a slot that isn't its own.
        MountRule? mount = world.Rules.Mounts.Find(mount => mount.Id == request.MountId && mount.Slot == request.Tp);
        if (mount is null || !player.Stable.Owns(mount))
            return Refusal.NoMount;
        // Whoever rides changes the saddle at once.
        bool rides = world.Rules.Mount(player.Stable.Riding)?.Slot == mount.Slot;
        // Only a change that others would see is limited. The check comes before the choice is
        // stored, so a refusal leaves the old mount in place.
        if (rides && !_saddles.Allows(player.Name))
            return Refusal.NotYet;
        player.Character.Mounts[(int)mount.Slot] = mount.Id;
        player.Records.Send(MessageId.SyncMounts);
        if (rides)
            player.Stable.Ride(mount.Id);
        return 0;
    }

    /// <summary>The game moves its own character; the server believes it as far as legs can carry.</summary>
    private void Walk(Player player, WalkReq request)
    {
        // One NaN or infinity spoils the whole sum, so a single test covers all four numbers.
        if (player.Dead || request.Pos is not { } to || !float.IsFinite(to.X + to.Z + request.Face + request.SpeedRate))
            return;
        // A late message may tell of a long way, but many short ones lead no farther.
        float speed = player.Attribute(Attributes.Speed) / 100f * SharedRules.SpeedFactor;
        // Stride is the distance he may still go. At speed 6, half a second adds 6 × 1.6 × 0.5 =
        // 4.8, and it never grows beyond 6 × 5 = 30, however long he stood still.
        player.Stride = MathF.Min(speed * 5, player.Stride + speed * 1.6f * (World.Now - player.LastWalk) / 1000);
        // Set even if the step is refused below; otherwise the same time would be credited twice.
        player.LastWalk = World.Now;
        // The straight distance is tested first, which spares the search for a way when it is
        // already too far. The way itself may be longer, or there may be none.
        if (player.DistanceTo(to.X, to.Z) > player.Stride || player.Scene.WayTo(player, to.X, to.Z) is not var (far, height)
            || far > player.Stride)
        {
            // He stays where the server has him. Unlike the call further down, this one doesn't
            // leave him out, as his game is the one that is wrong.
            player.Scene.TellWalk(player, 0, 0);
            return;
        }
        // He pays for the way round, not for the straight line.
        player.Stride -= far;
        (player.X, player.Y, player.Z, player.Face) = (to.X, height, to.Z, request.Face % 360);
        speed = request.BStop ? 0 : speed * Math.Clamp(request.SpeedRate, 0.1f, 1);
        player.Scene.TellWalk(player, speed, request.BStop ? 0 : 450, himself: false);
        if (request.BStop)
            StopIn(player.Scene, player);
    }

    /// <summary>Whoever stays in a gate wants to go through it. A game may have asked for that already.</summary>
    private void StopIn(Scene scene, Player player)
    {
        // Compared exactly later on, so even the smallest step calls the journey off.
        var at = (player.X, player.Z);
        if (scene.Rule.Portals.Find(portal => player.DistanceTo(portal.X, portal.Z) < InTheGate) is not { } gate)
            return;
        world.After(StepsThrough, () =>
        {
            // All may have changed during the wait. If the game has already brought him to another
            // scene, IsIn fails and he doesn't travel twice.
            if (player is { Dead: false, Ready: true } && player.IsIn(scene) && (player.X, player.Z) == at)
                world.Travel(player, gate.Scene, gate.ToX, gate.ToZ);
        });
    }

    /// <summary>
    /// The order decides which refusal he sees: dead, then gone, then too far. Units that aren't a
    /// Person count as gone.
    /// </summary>
    private int Interact(Player player, NpcInteractionReq request) => player.Dead ? Refusal.WhenDead
        : player.Scene.Units.GetValueOrDefault(request.NpcUid) is not Person person ? Refusal.Gone
        : person.DistanceTo(player) > Reach ? Refusal.TooFar
        : Use(player, person, request);

    private int Use(Player player, Person person, NpcInteractionReq request)
    {
        // Portals and stones come before the look at Offers, so their interactions needn't be
        // listed there.
        if (request.InteractionId == GameClient.PortalInteraction)
        {
            if (person.Portal is not { } portal)
                return Refusal.NotHere;
            world.Travel(player, portal.Scene, portal.ToX, portal.ToZ);
            return 0;
        }
        if (world.Rules.Stones.Find(stone => stone.Id == request.InteractionId && stone.Npc == person.Template) is { } stone)
        {
            player.BeginDay();
            // Asked before Count, because counting may fulfil the goal, and then it would no
            // longer be wanted.
            bool wanted = player.Quests.Wants(GoalKind.Play, person.Template);
            player.Quests.Count(GoalKind.Play, person.Template);
            // Add is false if he has played this stone today. Then there are no gifts, but playing
            // for a quest still succeeds.
            if (!player.Character.Pastimes.PlayedToday.Add(stone.Id))
                return wanted ? 0 : Refusal.StoneTired;
            ChatRequests.Tell(player, "The stone is pleased, and gives you something.");
            player.Give(stone.Gifts);
            return 0;
        }
        if (!person.Rule.Offers.Contains(request.InteractionId))
            return Refusal.NotHere;
        // Before one has played a whole tune for nothing.
        if (world.Rules.Stones.Exists(stone => stone.Npc == person.Template && HasPlayed(player, stone.Id))
            && !player.Quests.Wants(GoalKind.Play, person.Template))
            return Refusal.StoneTired;
        if (player.Quests.ComesLater(person.Template))
        {
            // The refusal itself is soon gone.
            ChatRequests.Tell(player, "It doesn't open yet. Your story will bring you back here.");
            return Refusal.TooEarly;
        }
        if (request.InteractionId == Balloon)
        {
            if (player.Quests.GoesOnFoot)
                return Refusal.OnFoot;
            // Only scenes with at least one portal can be flown to.
            SceneRule? target = world.Rules.Scenes.Find(scene =>
                scene.Entry == request.TargetSceneEntry && scene.Portals.Count > 0);
            if (target is null)
                return Refusal.NotHere;
            world.Travel(player, target.Entry, target.Start[0], target.Start[1]);
            return 0;
        }
        // A person who gives nothing still answers with success.
        return person.Rule.Gives != 0 ? Things.Pick(player, person) : 0;
    }

    /// <summary>
    /// BeginDay must come first, so that the list is read for today.
    /// </summary>
    private static bool HasPlayed(Player player, int stone)
    {
        player.BeginDay();
        return player.Character.Pastimes.PlayedToday.Contains(stone);
    }

    private int Ride(Player player, PlayerRiderMountReq request)
    {
        // One value tells two things: up or down, and which slot. Whatever isn't named here means
        // getting off.
        bool up = request.Tp is eRiderType.OnSystem or eRiderType.OnBattle;
        KraeRiderType slot = request.Tp is eRiderType.OnBattle or eRiderType.OffBattle
            ? KraeRiderType.Battle : KraeRiderType.System;
        // Getting off stands before all checks, so it works even when dead or where riding isn't
        // allowed.
        if (!up)
        {
            player.Stable.Ride(0);
            return 0;
        }
        if (player.Dead)
            return Refusal.WhenDead;
        if (player.Quests.GoesOnFoot)
            return Refusal.OnFoot;
        if (!world.Rules.MayRide(player.Scene.Rule.Entry, slot))
            return Refusal.NoRiding;
        // The slot's mount is 0 if none is chosen; any other number is bound to mount.
        if (player.Stable.For(slot) is not (not 0 and var mount))
            return Refusal.NoMount;
        // Asked last, after everything else has been allowed. ChooseMount uses the same key, so
        // both count together.
        if (!_saddles.Allows(player.Name))
            return Refusal.NotYet;
        player.Stable.Ride(mount);
        return 0;
    }
}
