/*
 * Checks the tree of scene objects: how placements pass from parent to child, what a clone keeps
 * to itself, how large the boxes of renderers are, and what switching off and destroying do to the
 * rest. The tests build small trees under _scene.Root and compare world positions or names with
 * values worked out by hand. Where something has to move or play, the clock is stepped first and
 * Frame is called after it. Last is a small component that lets a test run its own code at the
 * moment an object is destroyed.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class SceneTests
{
    private readonly Scene _scene = new(new Clock());

    [Fact]
    public void What_hangs_on_something_goes_where_that_goes_and_stays_behind_when_it_is_hung_elsewhere()
    {
        // A cart to the east that looks there, twice as large as life, and a wall that leans backward.
        SceneObject cart = new("cart", _scene.Root), wall = new("wall", _scene.Root), lamp = new("lamp", cart),
            flame = new("flame", lamp);
        // The quarter turn about Y carries Z to X. The lamp's one metre forward, doubled by the
        // scale, therefore lands at x = 10 + 2, and the flame's one metre up becomes two: (12, 2,
        // 0).
        cart.Placement.SetLocal(new(10, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2), new(2));
        wall.Placement.SetLocal(new(0, 5, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, -MathF.PI / 2), Vector3.One);
        lamp.Placement.LocalPosition = Vector3.UnitZ;
        flame.Placement.LocalPosition = Vector3.UnitY;
        void Stands(Vector3 at, Vector3 forward)
        {
            Assert.Equal(0, Vector3.Distance(at, flame.Placement.Position), 0.001f);
            Assert.Equal(0, Vector3.Distance(forward, flame.Placement.Forward), 0.001f);
        }
        Stands(new(12, 2, 0), Vector3.UnitX);
        cart.Placement.Position = new Vector3(20, 0, 0);
        Stands(new(22, 2, 0), Vector3.UnitX);
        // The local placement is kept and read anew against the wall, whose turn carries Z to Y
        // and Y to -Z. The lamp comes to (0, 6, 0) and the flame to (0, 6, -1), without the cart's
        // doubling.
        lamp.SetParent(wall);
        Stands(new(0, 6, -1), Vector3.UnitY);
        cart.Placement.Position = Vector3.Zero;
        Stands(new(0, 6, -1), Vector3.UnitY);
        // World values set on a child have to be converted through its present parent, the wall.
        // The flame then stands one metre above the lamp, at (1, 3, 3).
        lamp.Placement.Position = new Vector3(1, 2, 3);
        lamp.Placement.Rotation = cart.Placement.Rotation;
        Stands(new(1, 3, 3), Vector3.UnitX);
        cart.Destroy();
        Assert.True(flame.Alive, "the lamp went with the cart on which it had hung before");
    }

    /// <summary>Effects, beams and figures are all copies of one that was read from a file.</summary>
    [Fact]
    public void Two_of_a_kind_live_each_for_itself()
    {
        SceneObject kind = ModelFile.Read(SmallModel.Make(), "figure");
        kind.Layer = 5;
        var settings = new ParticleSettings { Burst = 1, Rate = 0, Speed = 0, Lifetime = 10, StartSize = 0 };
        new SceneObject("spark", kind).Add(new Particles { Settings = settings });
        new SceneObject("beam", kind).Add(new LineStrip());
        // Both copies are taken before anything is changed on either, so whatever they still
        // shared would show up in the other one below.
        SceneObject[] both = [kind.Clone(_scene.Root), kind.Clone(_scene.Root)];
        for (int i = 0; i < 2; i++)
        {
            both[i].Placement.Position = new Vector3(i * 10, 0, 0);
            // A list shared by the copies would hold two points by the end, and Single would
            // throw.
            both[i].Find("beam")!.Get<LineStrip>()!.Points.Add(new Vector3(i * 10, 0, 0));
            // The speed is the index: the first copy's clip stands still at 0, while the second's
            // plays for the whole second. Its head must therefore be at 10 + 2 = 12 and the first
            // one's still at 0.
            both[i].Add<ClipPlayer>().Play(both[i].Get<ModelAnimations>()!.Find("lean")!, repeat: false, speed: i);
        }
        _scene.Clock.Step(1);
        _scene.Frame();
        Assert.Equal([5, 5], both.Select(one => one.Layer));
        Assert.Equal([0, 10], both.Select(one => one.Find("spark")!.Get<Particles>()!.WorldBounds.Center.X));
        Assert.Equal([0, 10], both.Select(one => one.Find("beam")!.Get<LineStrip>()!.Points.Single().X));
        // The second one has leaned two metres to the right.
        Assert.Equal([0, 12], both.Select(one => one.Collect<SkinnedRenderer>()[0].Bones
            .Single(bone => bone.Name == "head").Placement.Position.X));
    }

    /// <summary>What lies outside of the picture with it isn't drawn.</summary>
    [Fact]
    public void The_box_around_a_thing_holds_all_of_it()
    {
        SceneObject Place(string name)
        {
            var place = new SceneObject(name, _scene.Root);
            // Unequal scales together with a quarter turn show whether the box is scaled before it
            // is turned. The unit cube becomes 1 by 2 by 3 and then lies with its 3 along X, from
            // 8.5 to 11.5.
            place.Placement.SetLocal(new(10, 0, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2), new(1, 2, 3));
            return place;
        }
        LineStrip beam = Place("beam").Add(new LineStrip { Width = 1 });
        // The points count as world positions, so the object's own placement doesn't shift them.
        // The box goes a whole width beyond them: x from 0 - 1 to 3 + 1, y from 0 - 1 to 4 + 1.
        beam.Points.AddRange([new(3, 0, 0), new(0, 0, 0), new(0, 4, 0)]);
        SceneObject figure = ModelFile.Read(SmallModel.Make(), "figure").Clone(_scene.Root);
        figure.Placement.Position = new Vector3(10, 0, 0);
        foreach (var (thing, least, most) in new (Renderer, Vector3, Vector3)[]
        {
            (Place("cube").Add(new MeshRenderer { Mesh = Shapes.Cube() }), new(8.5f, -1, -0.5f), new(11.5f, 1, 0.5f)),
            (beam, new(-1, -1, -1), new(4, 5, 1)),
            // With room for limbs that reach out.
            (figure.Collect<SkinnedRenderer>()[0], new(9.77f, -0.075f, 0), new(10.23f, 1.075f, 0)),
        })
        {
            Bounds box = thing.WorldBounds;
            Assert.True(Vector3.Distance(least, box.Min) < 0.01f && Vector3.Distance(most, box.Max) < 0.01f,
                $"the {thing.Object.Name} fills {box.Min} to {box.Max}, not {least} to {most}");
        }
    }

    [Fact]
    public void Only_what_is_switched_off_vanishes_in_whatever_order()
    {
        Renderer[] things = [.. Enumerable.Range(0, 5)
            .Select(i => new SceneObject($"{i}", _scene.Root).Add(new MeshRenderer { Mesh = Shapes.Cube() }))];
        // The order mixes switching off and on again at the front, in the middle and at the end.
        // The scene's own order isn't tested, so its names are sorted before they are compared.
        foreach (int i in (int[])[1, 4, 1, 0, 3, 4, 2, 0, 1, 3, 2])
        {
            things[i].Object.Active = !things[i].Object.Active;
            Assert.Equal(things.Where(thing => thing.Object.Active).Select(thing => thing.Object.Name),
                _scene.Renderers.Select(thing => thing.Object.Name).Order());
        }
    }

    [Fact]
    public void What_is_destroyed_may_take_others_along_and_ends_once()
    {
        var ended = new List<string>();
        var parent = new SceneObject("parent", _scene.Root);
        for (int i = 0; i < 4; i++)
        {
            var child = new SceneObject($"{i}", parent);
            void End()
            {
                ended.Add(child.Name);
                // Each child destroys its brothers and itself while the parent is being destroyed.
                // The copy of the list keeps the loop valid when children leave it, and a Destroy
                // that didn't stop at an object already ending would call this again and again.
                parent.Children.ToList().ForEach(brother => brother.Destroy());
            }
            child.Add(new Last { Word = End });
        }
        parent.Destroy();
        // Four names, none twice, mean that each child ended exactly once.
        Assert.Equal(["0", "1", "2", "3"], ended.Order());
    }

    private sealed class Last : Component
    {
        public required Action Word { get; init; }

        protected internal override void OnDestroyed() => Word();
    }
}
