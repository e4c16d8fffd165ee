/*
 * Plays one character against a scripted world, with time that moves only when a test calls Go.
 * The constructor empties what the world has heard, pushes the character's own entity into World
 * and runs one step, so that a view exists. After that a test adds others with Add, moves with Go
 * and reads from Heard, as short words, what the client sent.
 */
using System.Globalization;
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>A character in a world without a window, whose time runs as the test wants.</summary>
internal sealed class Walker : IDisposable
{
    public const int Self = 1001;
    /// <summary>
    /// A sixteenth of a second has an exact binary form, so adding it up in Go brings no rounding
    /// error.
    /// </summary>
    public const float Step = 0.0625f;

    private readonly ScriptedWorld _world;
    private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));
    private readonly GameDataStore _data;
    private readonly WorldView _view;

    public Walker(ScriptedWorld world, GameDataStore data, Vector3 at)
    {
        _world = world;
        _data = data;
        // Others may have left something unheard.
        world.Heard();
        _view = new WorldView(_host);
        World = new WorldState(() => _host.Clock.Real);
        Player = new PlayerController(world.Client, World, _host.Clock);
        World.Push(MessageId.OwnEntity, new EntitySelf { Base = Entity(WorldEntity.Player, Self, 1000, at) });
        Go(Step);
    }

    public WorldState World { get; }

    public PlayerController Player { get; }

    public IEnumerable<UnitView> Views => _view.Views;

    public void Dispose() => _host.Dispose();

    public void Add(int kind, int uid, int template, Vector3 at) =>
        World.Push(MessageId.ViewChange, new AoIViewChangeData { Bases = { Entity(kind, uid, template, at) } });

    /// <summary>
    /// Runs whole steps until the time is reached: 1 second gives 16 steps, and 0.1 gives 2,
    /// because 0.0625 is still below it. Zero runs none and only syncs.
    /// </summary>
    public void Go(float seconds, Vector2 stick = default)
    {
        _view.Sync(World, _data, Player.Position, 0, 0);
        for (float time = 0; time < seconds; time += Step)
        {
            _host.Frame(Step);
            Player.Tick(Step, stick, _view);
        }
        // The steps have moved the player since the first sync, so the views are brought up to its
        // new position and face.
        _view.Sync(World, _data, Player.Position, 0, Player.Face);
    }

    public static EntityBase Entity(int kind, int uid, int template, Vector3 at) => new()
    {
        Uuid = (ulong)uid,
        EntityType = kind,
        EntityTemplateID = (ulong)template,
        MovementInfo = new MovementInfo { Pos = new Vec3 { X = at.X, Y = at.Y, Z = at.Z } },
    };

    /// <summary>What the client has said since the last time.</summary>
    public List<string> Heard() => [.. _world.Heard().Select(heard => heard.Id switch
    {
        MessageId.Walk when Proto.Decode<WalkReq>(heard.Body) is var walk =>
            string.Create(CultureInfo.InvariantCulture, $"{(walk.BStop ? "stop" : "walk")} {walk.Face:0}"),
        MessageId.CastSkill when Proto.Decode<CastSkillReq>(heard.Body) is var cast => $"cast {cast.SkillId} at {cast.TargetId}",
        MessageId.LockEnemy => $"lock {Proto.Decode<LockEnemyReq>(heard.Body).EnemyId}",
        MessageId.NpcInteraction => $"enter {Proto.Decode<NpcInteractionReq>(heard.Body).NpcUid}",
        _ => "",
    }).Where(word => word.Length > 0)];
}
