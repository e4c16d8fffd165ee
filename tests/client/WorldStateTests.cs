/*
 * Drives a WorldState with pushed messages and checks the entities it keeps. The constructor puts
 * the player, 7, and a creature named Hog, 8, into the world, and every test starts from there,
 * since xUnit makes a new instance for each. Pushes go through the Push extensions, which wrap a
 * message as a game event and apply it at once, so the result can be read on the next line. Time
 * stands still unless a test changes the clock field.
 */
using System.Numerics;
using Google.Protobuf;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>Whoever is in view: who he is, what he looks like, where he stands and which way he goes.</summary>
public class WorldStateTests
{
    private const int Self = 7, Other = 8;
    private readonly WorldState _world;
    /// <summary>
    /// In seconds, while the messages give durations in milliseconds. The world reads this field
    /// through the lambda, so assigning it moves the world's clock.
    /// </summary>
    private double _now = 100;

    public WorldStateTests()
    {
        _world = new WorldState(() => _now);
        // The player must come first: this message tells the world which number is its own.
        _world.Push(31005,
            new EntitySelf { Base = new EntityBase { Uuid = Self, EntityType = 1, Property = { Value(2000, 90) } } });
        _world.Push(31037,
            new AoIViewChangeData
            {
                Bases = { new EntityBase { Uuid = Other, EntityType = 1, EntityTemplateID = 3001, Name = "Hog" } }
            });
    }

    [Fact]
    public void Whoever_comes_into_view_is_there_until_he_leaves()
    {
        // The version is already 1 although the message held no place: being told of oneself
        // counts as being placed.
        Assert.Equal((Self, WorldEntity.Player, 90L, 90L, 1),
            (_world.SelfId, _world.Self!.Kind, _world.Self.Hp, _world.Player.Stat(2000), _world.SelfPlacedVersion));
        WorldEntity hog = _world.Entities[Other];

        // Seen again, without a name, dead, and on top of something.
        _world.Push(31037,
            new AoIViewChangeData
            {
                Bases = { new EntityBase { Uuid = Other, EntityType = 2, State = (EntityState)6, CurRider = 5,
                    CurUseAppearances = { [1] = 2 }, CollectionInfo = new CollectionInfo() } }
            });
        // An entity seen again is updated in place, so references that others hold stay valid.
        Assert.Same(hog, _world.Entities[Other]);
        // An empty name keeps the old one, but a missing template id is taken over as 0. The
        // changed look raises the version from 0 to 1.
        Assert.Equal(("Hog", 2, 0L, true, true, 5L, 1),
            (hog.Name, hog.Kind, hog.TemplateId, hog.Dead, hog.IsGathering, hog.Rider, hog.LookVersion));

        // The player does not leave his own view, and the unknown 99 is passed over.
        _world.Push(31037, new AoIViewChangeData { LeaveAoi = { Self, Other, 99 } });
        Assert.Equal([Self], _world.Entities.Keys);
        // A reset empties the world before its own entities are added. The player is known by his
        // number, so he stays a Player although the message calls him a Monster.
        _world.Push(31037,
            new AoIViewChangeData
            {
                BReset = true,
                Bases = { new EntityBase { Uuid = Other }, new EntityBase { Uuid = Self, EntityType = WorldEntity.Monster } }
            });
        Assert.Equal((2, WorldEntity.Player), (_world.Entities.Count, _world.Self!.Kind));
        // Here the reset brings nobody, so even the player is gone and Self is null.
        _world.Push(31037, new AoIViewChangeData { BReset = true });
        Assert.Equal((0, null), (_world.Entities.Count, _world.Self));
    }

    [Fact]
    public void A_name_that_was_cut_in_the_middle_of_a_letter_hides_nobody()
    {
        var bases = new[] { new EntityBase { Uuid = 9, Name = "Ann?" }, new EntityBase { Uuid = 10 } };
        byte[] view = new AoIViewChangeData { Bases = { bases } }.ToByteArray();
        // 0xC3 begins a two-byte letter in UTF-8, and its second byte is missing. One byte
        // replaces one byte, so the length prefixes still fit and the entity after it can be read.
        view[Array.IndexOf(view, (byte)'?')] = 0xC3;
        _world.Push(31037, view);
        Assert.Equal(("Ann?", true), (_world.Entities[9].Name, _world.Entities.ContainsKey(10)));
    }

    [Fact]
    public void A_place_that_is_no_number_moves_nobody()
    {
        var to = new Vec3 { X = 3, Y = 1, Z = 4 };
        // A good place first, so that there is something to keep.
        _world.Push(31081, new MovementChangeNtf { Uid = Self, MovementInfo = new MovementInfo { Pos = to, Face = 90 } });
        var nowhere = new Vec3 { X = float.NaN, Y = 1, Z = float.PositiveInfinity };
        var walk = new MovementWalk { Dir = float.NaN, Speed = 5 };
        // Duration and type are valid, so nothing but the broken numbers can stop this walk.
        _world.Push(31081, new MovementChangeNtf
        {
            Uid = Self,
            MovementInfo = new MovementInfo
            {
                Pos = nowhere, Face = float.NaN, MoveDuration = 500, MoveType = MovementType.MoveTypeWalk, MovementWalk = walk
            },
        });
        // By now a walk of 500 ms at speed 5 would have ended 2.5 m away.
        _now += 1;
        Assert.Equal((3f, 1f, 4f, 90f),
            (_world.Self!.PositionAt(_now).X, _world.Self.PositionAt(_now).Y, _world.Self.PositionAt(_now).Z, _world.Self.Face));
    }

    [Fact]
    public void Each_has_the_figures_that_the_server_tells_of_him()
    {
        WorldEntity hog = _world.Entities[Other];
        // The first six ids have fields of their own on the entity. Id 12 has none, and the hog's
        // value for it must not end up among the player's figures.
        _world.Push(31048,
            new AOIAttrChange
            {
                EntityUuid = Other,
                Property = { Value(101, 50), Value(102, 20), Value(113, 500), Value(2000, 40), Value(2001, 10), Value(2002, 3),
                    Value(12, 1) }
            });
        Assert.Equal((50L, 20L, 500L, 40L, 10L, 3), (hog.MaxHp, hog.MaxSp, hog.MoveSpeed, hog.Hp, hog.Sp, hog.Level));
        Assert.Equal((90L, 0L), (_world.Player.Stat(2000), _world.Player.Stat(12)));
        // This message names no entity and so speaks of the player. It must change both his entity
        // and his figures, and leave the hog at 40.
        _world.Push(31008,
            new OnePropertyChange
            {
                Property = new AllProperty { Propertys = { new Property { PropertyId = 2000, Data = 80 } } }
            });
        // The general message reaches the player's figures as well when it carries his number.
        _world.Push(31048, new AOIAttrChange { EntityUuid = Self, Property = { Value(12, 5) } });
        Assert.Equal((80L, 80L, 5L, 40L), (_world.Self!.Hp, _world.Player.Stat(2000), _world.Player.Stat(12), hog.Hp));
    }

    [Fact]
    public void Looks_change_only_by_what_a_notice_speaks_of()
    {
        var look = new EntityBase
        {
            Uuid = Other, EntityTemplateID = 5, Gender = 2, CurUseAppearances = { [1] = 10, [2] = 20 },
            CurRider = 3, EquipInfo = { 401, 402 }, State = (EntityState)1
        };
        // The part says which fields of the notice count: 5 template and gender, 6 weapons, 7
        // mount, 8 clothes, 0 all of them, and 4 none of these. The text lists template, gender,
        // clothes, rider, weapons and version. The second 6 brings the same weapons, so the
        // version stays at 2.
        foreach (var (part, expected) in new[]
        {
            (4, "3001 0 0 0 0 v0"), (5, "5 2 0 0 0 v1"), (6, "5 2 0 0 2 v2"), (6, "5 2 0 0 2 v2"), (7, "5 2 0 3 2 v3"),
            (8, "5 2 2 3 2 v4"), (0, "5 2 2 3 2 v4"),
        })
        {
            look.NotifyType = (EntityBase.Types.NotifyType)part;
            Assert.Equal(expected, Take(look));
        }
        // The same clothes in another order are the same; weapons in another order are not.
        Assert.Equal("5 2 2 3 2 v4",
            Take(new EntityBase(look) { CurUseAppearances = { [1] = 0 }, NotifyType = EntityBase.Types.NotifyType.Stalls }));
        // The same pairs are put back in the opposite order, so a comparison by sequence instead
        // of by key would raise the version.
        look.CurUseAppearances.Clear();
        look.CurUseAppearances.Add(new Dictionary<int, int> { [2] = 20, [1] = 10 });
        Assert.Equal("5 2 2 3 2 v4", Take(look));
        look.EquipInfo.Clear();
        look.EquipInfo.Add([402L, 401]);
        Assert.Equal("5 2 2 3 2 v5", Take(look));
        // All at once is one change, and no template is no news.
        Assert.Equal("5 2 0 0 0 v6", Take(new EntityBase { Uuid = Other }));

        // Pushes the notice and sums up the hog. Life and death are taken from every notice,
        // whatever its part, and a missing name never wipes the old one.
        string Take(EntityBase news)
        {
            _world.Push(31049, news);
            WorldEntity hog = _world.Entities[Other];
            Assert.Equal((news.State != 0, "Hog"), (hog.Dead, hog.Name));
            return $"{hog.TemplateId} {hog.Gender} {hog.Appearances.Count} {hog.Rider} {hog.Equip.Count} v{hog.LookVersion}";
        }
    }

    [Fact]
    public void Walkers_go_their_way_until_it_ends()
    {
        WorldEntity hog = _world.Entities[Other];
        // Direction 90 leads along x and 0 along z. Speed 3 for 2000 ms makes 6 m, so the walk
        // from x 10 ends at 16 and stays there.
        var walk = new MovementInfo
        {
            Pos = new Vec3 { X = 10, Y = 1, Z = 20 }, Face = 45, MoveType = MovementType.MoveTypeWalk,
            MoveDuration = 2000, MovementWalk = new MovementWalk { Dir = 90, Speed = 3 }
        };
        Move(Other, walk);
        foreach (var (time, x) in new[] { (99, 10), (100, 10), (101, 13), (102, 16), (110, 16) })
            AssertAt(x, 1, 20, time);
        // Where he looks is not where he walks: the face stays 45 while the direction is 90.
        // Another's walk does not count as placing the player.
        Assert.Equal((45f, 1), (hog.Face, _world.SelfPlacedVersion));

        // Without a place he goes on from where the last one was; without a time he stands.
        _now = 200;
        // The new walk starts from the last place told, x 10, and not from 16, where the last walk
        // ended.
        Move(Other, new MovementInfo(walk) { Pos = null, MovementWalk = new MovementWalk { Dir = 0, Speed = 1 } });
        AssertAt(10, 1, 21, 201);
        Move(Other, new MovementInfo(walk) { MoveDuration = 0 });
        AssertAt(10, 1, 20, 300);
        _world.Push(31014, new EntityFaceToAll { EntityID = Other, Face = 120 });
        Assert.Equal(120, hog.Face);

        // The player's own move raises the version to 2, while a move of the unknown 99 creates
        // nobody.
        Move(Self, walk);
        Move(99, walk);
        Assert.Equal((2, 10f, 2), (_world.SelfPlacedVersion, _world.Self!.X, _world.Entities.Count));

        void Move(long who, MovementInfo how) => _world.Push(31081, new MovementChangeNtf { Uid = who, MovementInfo = how });
        void AssertAt(float x, float y, float z, double time)
        {
            var at = hog.PositionAt(time);
            Assert.InRange(Vector3.Distance(new Vector3(x, y, z), new Vector3(at.X, at.Y, at.Z)), 0, 0.001f);
        }
    }

    [Fact]
    public void A_scene_change_leaves_nobody()
    {
        _world.SetLocalNpc(5, 2001, 1, 2, 3, 90);
        _world.Push(70010, Convert.FromHexString("1065188995062001"));
        // The local person is gone along with those that the server told of.
        Assert.Equal((0, 101L), (_world.Entities.Count, _world.SceneEntry));
        Assert.Equal(new SwitchSceneLineResp { SceneEntry = 101, SceneID = 101001, Linenum = 1 },
            Assert.IsType<SceneChangeNotice>(Assert.Single(_world.Notices)).Switch);
        // The number that the player had in the last place may be a creature's here.
        _world.Push(31037, new AoIViewChangeData { Bases = { new EntityBase { Uuid = Self, EntityType = 1 } } });
        // Before the change this number alone made an entity the Player; now its own type decides.
        Assert.Equal(WorldEntity.Monster, _world.Self!.Kind);
    }

    [Fact]
    public void The_client_puts_people_of_its_own_there()
    {
        _world.SetLocalNpc(5, 2001, 1, 2, 3, 90);
        // Local people are kept under the negated number, apart from the server's positive ones.
        WorldEntity npc = _world.Entities[-5];
        Assert.Equal((-5L, WorldEntity.Npc, true, 2001L, 90f, (1f, 2f, 3f)),
            (npc.Uid, npc.Kind, npc.IsLocal, npc.TemplateId, npc.Face, npc.PositionAt(500)));
        // Setting the same number again changes the existing entity and makes no second one.
        _world.SetLocalNpc(5, 2002, 4, 2, 3, 90);
        Assert.Equal((npc, 2002L, 4f), (_world.Entities[-5], npc.TemplateId, npc.X));
        // Negating -8 gives 8, the hog's key, so removal must check that the entity is a local
        // one.
        _world.RemoveLocalNpc(-Other);
        _world.RemoveLocalNpc(5);
        Assert.Equal([Self, Other], _world.Entities.Keys.Order());
    }

    private static AoIProperty Value(int id, long data) => new() { Idx = id, Data = data };
}
