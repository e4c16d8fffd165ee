/*
 * Checks the shapes, movements, particles and written files of the game's models. Models and
 * Things are built once and shared by the tests, partly across threads, so a test must not change
 * what it reads from them. Join melts a model's nodes into one surface, Moved bends such a surface
 * by a clip, and Pieces finds the separate lumps of either and how low each reaches. The tests
 * hold these results against limits in metres or shares. In them y points up and z forward.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace OrrinKRAE.Content.Tests;

/// <summary>What holds for all shapes alike: of creatures and people, of what they wear, and of what stands about.</summary>
public class ShapeTests
{
    /// <summary>
    /// Made once for the class, on several threads, so one model's Make must not depend on
    /// another's having run. AsOrdered keeps the catalogue's order all the same.
    /// </summary>
    private static readonly (string Name, ModelDraft Draft)[] Models =
        [.. Catalog.Models.AsParallel().AsOrdered().Select(model => (model.Name, model.Make()))];

    /// <summary>Everything that stands in a place, with what moves about it.</summary>
    private static readonly (string Kind, Surface Shape)[] Things =
        [.. Country.Places.SelectMany(place => place.Standing).Select(thing => thing.Kind).Distinct().Select(kind =>
            (kind, Join([new("thing", -1, default) { Mesh = Props.Make(kind) }, .. LiveParts.Of(kind)])))];

    /// <summary>Only the front of a surface is drawn, and light falls on the side to which it says that it looks.</summary>
    [Fact]
    public void Every_surface_is_seen_from_where_its_light_falls() =>
        Assert.All(Things.Concat(Models.Select(model => (model.Name, Join(model.Draft.Nodes)))), thing =>
        {
            var (name, shape) = thing;
            float all = 0, inside = 0;
            for (int i = 0; i < shape.Indices.Count; i += 3)
            {
                int a = shape.Indices[i], b = shape.Indices[i + 1], c = shape.Indices[i + 2];
                // The cross product is as long as twice the triangle's area and points to the side
                // that counts as its front. Large triangles thus weigh more than small ones, and
                // the doubling cancels out in the share.
                Vector3 front = Vector3.Cross(shape.Positions[b] - shape.Positions[a], shape.Positions[c] - shape.Positions[a]);
                all += front.Length();
                // The sum of the three corner normals stands for the light side of the whole
                // triangle; only its direction against the front matters, so it need not be
                // normalised.
                inside += Vector3.Dot(front, shape.Normals[a] + shape.Normals[b] + shape.Normals[c]) < 0 ? front.Length() : 0;
            }
            // Six hundredths of the area may look the wrong way. Multiplying instead of dividing
            // lets a surface without area pass, as 0 <= 0.
            Assert.True(inside <= all * 0.06f, $"{inside / all:P0} of {name} look inwards");
        });

    [Fact]
    public void Nothing_hangs_in_the_air_beside_what_it_belongs_to()
    {
        // Bunting hangs between poles, what flies flies, and the stalks of flowers are lost in the grass.
        var standing = Things.ExceptBy(["bunting", "gulls", "butterflies", "fireflies", "leaffall", "flowers"],
            thing => thing.Kind);
        // Pieces gives the lowest reach of each lump, and the highest of these belongs to the lump
        // that hangs most. Reaches are whole cells of 0.06 m, so a lump starting in cell 1 (0.06)
        // passes and one in cell 2 (0.12) fails. Max throws if a thing has no solid shape at all.
        Assert.All(standing.AsParallel().Select(thing => (thing.Kind, Highest: Pieces(thing.Shape).Max())), thing =>
            Assert.True(thing.Highest < 0.1f, $"a piece of {thing.Kind} hangs {thing.Highest} m above the ground"));
        // Lights and smoke have no shape of their own.
        Assert.All(standing.SelectMany(thing => LiveParts.Of(thing.Kind)
            .Where(part => part.Mesh is null || part.Finish == Finish.Glow)
            .Select(part => (thing.Kind, part.Name, Away: thing.Shape.Positions.Min(at => Vector3.Distance(at, part.Place))))),
            part => Assert.True(part.Away < 0.8f, $"the {part.Name} of a {part.Kind} is {part.Away} m away from it"));
        // Models whose names begin with "gather_" may consist of several lumps. For the rest the
        // height doesn't matter, only that there is no second lump.
        Assert.All(Models.Where(model => !model.Name.StartsWith("gather_", StringComparison.Ordinal)).AsParallel()
            .Select(model => (model.Name, Pieces(Join(model.Draft.Nodes)).Count)), model =>
            Assert.True(model.Count < 2, $"{model.Name} is in {model.Count} pieces"));
    }

    [Fact]
    public void What_hangs_on_a_rope_hangs_below_its_ends() =>
        Assert.All(Things.Where(thing => thing.Kind is "bunting" or "laundry"), thing => Assert.True(
            MathF.Abs(thing.Shape.Positions.MaxBy(at => at.Y).X) > thing.Shape.Positions.Max(at => at.X) * 0.95f, thing.Kind));

    [Fact]
    public void No_movement_tears_a_figure_apart_or_stretches_it()
    {
        // One entry for each pair of model and clip, so a failure names both.
        var moving = Models.SelectMany(model => model.Draft.Clips.Select(clip => (model.Name, model.Draft, Clip: clip)));
        Assert.All(moving.AsParallel().Select(figure =>
        {
            // Only skinned nodes follow the bones; others have no place in this comparison.
            Surface still = Join(figure.Draft.Nodes.Where(node => node.Skinned));
            Vector3[] moved = Moved(still, figure.Draft.Rig!, figure.Clip, 0.4f);
            float length = 0, change = 0;
            for (int i = 0; i < still.Indices.Count; i++)
            {
                // Walks round each triangle: corners 3, 4, 5 give the edges 3-4, 4-5 and 5-3. An
                // edge shared by two triangles is counted twice, in both sums alike.
                int a = still.Indices[i], b = still.Indices[i % 3 == 2 ? i - 2 : i + 1];
                float before = Vector3.Distance(still.Positions[a], still.Positions[b]);
                length += before;
                // The absolute value keeps an edge that grows from making up for one that shrinks.
                change += MathF.Abs(Vector3.Distance(moved[a], moved[b]) - before);
            }
            // The small addend avoids dividing zero by zero when a figure has no skinned
            // triangles. An edge total of 10 m that changes by 1 m gives about 0.1, which is under
            // the limit of 0.12.
            return (figure.Name, figure.Clip, Pieces: Pieces(still, moved).Count, Stretch: change / (length + 0.001f));
        }), figure =>
        {
            Assert.True(figure.Pieces < 2, $"{figure.Name} falls apart in {figure.Clip.Name}");
            // Soft creatures melt as they fall.
            Assert.True(figure.Stretch < 0.12f || figure.Clip.Name.EndsWith("Die", StringComparison.Ordinal),
                $"{figure.Clip.Name} stretches {figure.Name} by {figure.Stretch:P0}");
        });
    }

    /// <summary>It goes on for ever, or into standing still. Only who has fallen or is about to strike stays as he is.</summary>
    [Fact]
    public void A_movement_ends_where_it_began()
    {
        foreach (var (name, draft) in Models)
        {
            // The part after the first underscore decides, so a clip's name without an underscore
            // throws here.
            foreach (ClipDraft clip in draft.Clips.Where(clip => clip.Name.Split('_')[1] is not ("Die" or "CastingSpell")))
            {
                // A box around each joint takes the place of the figure's skin. Its corners lie
                // away from the joint, so a turn shows as well as a shift, even in a bone that
                // hardly moves any skin.
                var bones = new Surface();
                foreach (var (i, bone) in draft.Rig!.Bones.Index())
                    bones.Add(Solids.Box(bone.Place, Vector3.One, default), bone: i);
                // Times 0 and 1 are the two ends of the clip. Both calls keep the order of the
                // corners, so Zip compares each corner with itself.
                Assert.All(Moved(bones, draft.Rig, clip, 0).Zip(Moved(bones, draft.Rig, clip, 1)), corner =>
                    Assert.True(Vector3.Distance(corner.First, corner.Second) < 0.01f, $"{name} jerks after {clip.Name}"));
            }
        }
        // Gathers the rhythms of the parts and that of the thing itself; OfType drops those that
        // are null.
        Assert.All(Things.SelectMany(thing => LiveParts.Of(thing.Kind).Select(part => part.Rhythm)
            .Append(LiveParts.RhythmOf(thing.Kind)).OfType<Rhythm>()), rhythm =>
        {
            var (first, last) = (rhythm.At(0), rhythm.At(1));
            // A quaternion and its negative are the same turn, hence the absolute value. The dot
            // product is the cosine of half the angle between the turns, so 0.0001 allows about
            // 1.6 degrees.
            Assert.Equal(1, MathF.Abs(Quaternion.Dot(first.Turn, last.Turn)), 0.0001f);
            Assert.Equal(0, Vector3.Distance(first.Move, last.Move), 0.001f);
        });
    }

    /// <summary>
    /// The four bodies are built in different ways to one measure: from y = -1 to 1, reaching 1
    /// sideways at the bottom and 0.5 at the top.
    /// </summary>
    [Fact]
    public void Bodies_are_as_wide_below_and_above_as_they_were_asked_to_be() =>
        Assert.All(new (string Name, Surface Shape)[]
        {
            ("box", Solids.Box(default, Vector3.One, default, 0.5f)),
            ("lathe", Solids.Lathe(default, default, 12, true, new(1, -1), new(0.5f, 1))),
            ("limb", new Sculpture().Limb(-Vector3.UnitY, Vector3.UnitY, 1, 0.5f).Build(0.1f, 900, default)),
            ("bell", new Sculpture().Bell(-Vector3.UnitY, 2, 1, 0.5f, 0.05f).Build(0.1f, 900, default)),
        }, body =>
        {
            // Side is -1 for the bottom and 1 for the top, so one condition picks the outer slice
            // at either end. A straight taper still reaches 0.55 at y = 0.8, which the tolerance
            // of 0.15 covers.
            float Width(float side) => body.Shape.Positions.Where(at => at.Y * side > 0.8f).Max(at => at.X);
            Assert.Equal((1, 0.5f), (Width(-1), Width(1)), (asked, made) =>
                MathF.Abs(asked.Item1 - made.Item1) < 0.15f && MathF.Abs(asked.Item2 - made.Item2) < 0.15f);
        });

    /// <summary>
    /// The upper bound is the number handed to Build; the lower one fails a ball that was thinned
    /// out much further than asked.
    /// </summary>
    [Fact]
    public void No_body_has_more_triangles_than_it_may_have() => Assert.InRange(
        new Sculpture().Ball(default, 1).Build(0.1f, 100, default).Triangles, 50, 100);

    /// <summary>Dots that come once are gone before a spell is over, and those that always come would outlast a blow.</summary>
    [Fact]
    public void What_lasts_is_seen_all_the_time_and_what_happens_once_is_over_soon()
    {
        // A buff's look lasts if its When equals Stays. A sight lasts if it is seen for more than
        // Soon seconds, so one of exactly 3 seconds counts as brief.
        const int Stays = 2, Soon = 3;
        (string Model, bool Lasts)[] looks =
        [
            .. Shows.OfBuffs.SelectMany(lasting => lasting.Looks).Select(look => (look.Model, look.When == Stays)),
            .. Shows.Sights.Select(sight => (sight.Model, sight.Seconds > Soon)),
            .. Shows.All.SelectMany(show => new[] { (show.Model, show.Way == Way.Throw), (show.Hit, false) }),
            ("fx_chant", true),
        ];
        // Parts of things standing in a place join the list as lasting, since they are seen as
        // long as the place is.
        Assert.All(looks.SelectMany(look => Catalog.Make(look.Model).Nodes.Select(part => (look, part)))
            .Concat(Things.SelectMany(thing => LiveParts.Of(thing.Kind).Select(part => ((thing.Kind, true), part)))), seen =>
        {
            var ((name, lasts), part) = seen;
            // Parts without particles are passed over, but particles without a "loop" entry make
            // the cast throw. The value must match in both directions: lasting needs true, brief
            // needs false.
            if (part.Extras?["particles"] is { } dots)
                Assert.True(lasts == (bool)dots["loop"]!, $"{name} {(lasts ? "is over too soon" : "stays")}");
        });
    }

    /// <summary>
    /// Positive gravity pulls down. Max skips parts that have none and gives null if no part has
    /// any; null &gt; 0 is false, so a model that lost its particles fails too.
    /// </summary>
    [Fact]
    public void Water_snow_and_leaves_fall() =>
        Assert.All(new[] { "fx_waterhit", "fx_splash", "fx_keep_damp", "fx_snow", "fountain", "leaffall" }, name =>
            Assert.True((name.StartsWith("fx_", StringComparison.Ordinal) ? Catalog.Make(name).Nodes : LiveParts.Of(name))
                .Max(part => (float?)part.Extras?["particles"]?["gravity"]) > 0, name));

    /// <summary>
    /// The appended new() tests the default face as well, so a person whose face leaves the beard
    /// unsaid has none.
    /// </summary>
    [Fact]
    public void Nobody_has_a_beard_who_was_not_given_one() =>
        Assert.All(People.All.Where(person => person.Woman).Select(person => person.Face).Append(new()),
            face => Assert.Equal(Beard.None, face.Beard));

    /// <summary>Without the light in its eyes a figure looks different to whoever sees its face.</summary>
    [Fact]
    public void Every_face_is_seen_from_before()
    {
        var people = People.All.Where(person => person.Clothes is not null).Select(person => (person.Name,
            Catalog.Dressed(person)));
        var players = Wardrobe.Hairs.Select(hair => ($"hair {hair.Id}",
            Catalog.Dressed(Wardrobe.Bodies["body_novice"], hair.Woman, hair.Style, hair.Color)));
        var beasts = Models.Where(model => model.Name.Split('_')[0] is "creature" or "mount");
        Assert.All(people.Concat(players).Concat(beasts).AsParallel().Select(figure =>
        {
            var (name, draft) = figure;
            // The light in an eye is found by colour: bright, with red, green and blue exactly
            // equal. Positions are taken as they stand in the mesh and compared exactly, so the
            // filter given to Render must meet the same values.
            HashSet<Vector3> eyes = [.. draft.Nodes.Where(node => node.Mesh is not null).SelectMany(node =>
                node.Mesh!.Positions.Zip(node.Mesh.Colors).Where(corner => corner.Second.X > 0.8f
                    && corner.Second.X == corner.Second.Y && corner.Second.Y == corner.Second.Z).Select(corner => corner.First))];
            using SKBitmap all = ModelSheet.Render(draft, 96, 96, 16),
                blind = ModelSheet.Render(draft, 96, 96, 16, at => !eyes.Contains(at));
            // An old tree has eyes without a light in them.
            return (name, Seen: eyes.Count == 0 || !all.Pixels.AsSpan().SequenceEqual(blind.Pixels));
        }), figure => Assert.True(figure.Seen, $"nobody sees the face of {figure.name}"));
    }

    [Fact]
    public void Toes_blades_windows_and_wings_point_forward()
    {
        // The mean z of the corners, not weighted by area. It throws on an empty sequence, so a
        // house without bright windows or a body without corners near the ground fails instead of
        // slipping through.
        static float Ahead(IEnumerable<Vector3> corners) => corners.Average(at => at.Z);
        Assert.All(Wardrobe.Bodies.Keys, body =>
            Assert.True(Ahead(Join(Catalog.Make(body + "_m").Nodes).Positions.Where(at => at.Y < 0.04f)) > 0.01f, body));
        Assert.All(Models.Where(model => model.Name.StartsWith("weapon_", StringComparison.Ordinal)), weapon =>
            Assert.True(Ahead(Join(weapon.Draft.Nodes).Positions) > 0, weapon.Name));
        // Windows are the corners whose red is above 1.1, brighter than plain white.
        Assert.All(Things.Where(thing => thing.Kind.StartsWith("house_", StringComparison.Ordinal)), house =>
            Assert.True(Ahead(house.Shape.Positions.Where((_, i) => house.Shape.Colors[i].X > 1.1f)) > 0, house.Kind));
        // The head of an animal, and what one leans on.
        Assert.All(Things.Where(thing => thing.Kind is "cat" or "gull" or "bench"), thing =>
        {
            // Sorted by height and cut in two, lower part first: 9 corners give 5 and 4, 8 give 5
            // and 3. The upper part of an animal must lie ahead of the lower, and that of a bench
            // must not.
            var corners = thing.Shape.Positions.OrderBy(at => at.Y).Chunk(thing.Shape.Positions.Count / 2 + 1).ToArray();
            Assert.True(Ahead(corners[1]) > Ahead(corners[0]) == (thing.Kind != "bench"), thing.Kind);
        });
        foreach (var (kind, _) in Things)
        {
            ModelDraft.Node[] parts = [.. LiveParts.Of(kind)];
            foreach (ModelDraft.Node flyer in parts.Where(part => part.Name == "flyer"))
            {
                // Follows the flyer's place as its parent's rhythm turns it. Parent is an index
                // into this same array, so the array must keep the order of LiveParts.Of.
                Vector3 At(float time) => Vector3.Transform(flyer.Place, parts[flyer.Parent].Rhythm!.At(time).Turn);
                // The short step from 0 to 0.01 shows the way it flies, which must agree with
                // where its own forward axis looks.
                Assert.True(Vector3.Dot(At(0.01f) - At(0), Vector3.Transform(Vector3.UnitZ, flyer.Turn)) > 0, kind);
            }
        }
    }

    /// <summary>The first row of a picture is its upper edge.</summary>
    [Fact]
    public void The_view_through_a_gate_stands_upright_and_is_seen_once()
    {
        // The picture's v runs downwards: the highest corner must have 0 and the lowest 1. With u
        // and v inside 0 to 1 the picture is not repeated.
        Surface view = Gates.Opening();
        float low = view.Positions.Min(at => at.Y), high = view.Positions.Max(at => at.Y);
        Assert.All(view.Positions.Zip(view.Uvs), corner =>
        {
            Assert.InRange(corner.Second.X, 0, 1);
            Assert.Equal((high - corner.First.Y) / (high - low), corner.Second.Y, 0.1f);
        });
        // The picture is a single byte, as only the attribute's name is searched for in the file.
        byte[] file = GltfWriter.Write(new ModelDraft().Add(new("Gate", -1, default) { Mesh = view, Picture = [1] }));
        Assert.True(file.AsSpan().IndexOf("TEXCOORD_0"u8) > 0, "the file doesn't say where on the gate its picture lies");
    }

    /// <summary>
    /// Arrays are compared by reference, so Distinct would take equal pictures for different ones;
    /// as Base64 text they are compared by content.
    /// </summary>
    [Fact]
    public void Through_each_gate_one_sees_another_place() => Assert.Equal(Country.Places.Count,
        Country.Places.Select(place => Convert.ToBase64String(Gates.View(place.Entry))).Distinct().Count());

    /// <summary>The format's x goes west; whoever reads a model turns it back.</summary>
    [Fact]
    public void What_lies_in_the_east_has_a_negative_x_in_its_file()
    {
        // The box spans x from 4 to 6. Mirrored it spans -6 to -4, so the largest x is -4; without
        // mirroring it would be 6.
        byte[] file = GltfWriter.Write(new ModelDraft().Add(new("Thing", -1, default)
        {
            Mesh = Solids.Box(new(5, 0, 0), Vector3.One, default)
        }));
        // In a binary glTF file the length of the JSON chunk stands at byte 12 and its text begins
        // at byte 20.
        JsonNode model = JsonNode.Parse(file.AsSpan(20, BitConverter.ToInt32(file, 12)))!;
        Assert.InRange((float)model["accessors"]![0]!["max"]![0]!, -5, -4);
    }

    /// <summary>
    /// Leaves out nodes without a mesh and those that glow. Each node is turned first and then
    /// moved by its own values alone; its parent is not asked, so Place must already count from the
    /// model's origin.
    /// </summary>
    private static Surface Join(IEnumerable<ModelDraft.Node> nodes) => nodes
        .Where(node => node is { Mesh: not null, Finish: not Finish.Glow }).Aggregate(new Surface(), (all, node) => all.Add(
            node.Mesh!, Matrix4x4.CreateFromQuaternion(node.Turn) * Matrix4x4.CreateTranslation(node.Place)));

    /// <summary>Where the corners are in the middle of a movement.</summary>
    private static Vector3[] Moved(Surface still, Rig rig, ClipDraft clip, float time)
    {
        var pose = new Pose(rig);
        clip.Move(pose, time);
        var bones = new Matrix4x4[rig.Bones.Count];
        for (int i = 0; i < bones.Length; i++)
        {
            // A parent must come before its children in the rig, because its finished matrix is
            // read here. Bones that the clip leaves alone get the resting pose.
            var (_, parent, place) = rig.Bones[i];
            var (turn, move, scale) = pose.Bones.GetValueOrDefault(i, (Quaternion.Identity, Vector3.Zero, Vector3.One));
            // Read from left to right: the joint goes to the origin, is scaled and turned there,
            // returns with its shift, and then follows its parent.
            bones[i] = Matrix4x4.CreateTranslation(-place) * Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(turn)
                * Matrix4x4.CreateTranslation(place + move) * (parent < 0 ? Matrix4x4.Identity : bones[parent]);
        }
        // Share is the weight of the first bone: 0.75 takes three quarters from First and one
        // quarter from Second. Corners keep their order, so the indices of the still surface fit
        // the result.
        return [.. still.Positions.Zip(still.Skin, (at, skin) => Vector3.Lerp(Vector3.Transform(at, bones[skin.Second]),
            Vector3.Transform(at, bones[skin.First]), skin.Share))];
    }

    /// <summary>How low each piece reaches. Whatever is nearer than some centimetres is one piece.</summary>
    private static List<float> Pieces(Surface shape, Vector3[]? moved = null)
    {
        const float Cell = 0.06f;
        IReadOnlyList<Vector3> corners = moved ?? (IReadOnlyList<Vector3>)shape.Positions;
        List<int> indices = shape.Indices;
        var cells = new HashSet<(int X, int Y, int Z)>();
        for (int i = 0; i < indices.Count; i += 3)
        {
            Vector3 a = corners[indices[i]] / Cell, b = corners[indices[i + 1]] / Cell - a,
                c = corners[indices[i + 2]] / Cell - a;
            // Measures the longest edge in cells and sets the samples less than a cell apart, so
            // no triangle leaves holes. An edge of 0.3 m is 5 cells and gives 8 steps. The added 1
            // prevents division by zero for a triangle shrunk to a point.
            int steps = (int)(MathF.Max(b.Length(), MathF.Max(c.Length(), (b - c).Length())) * 1.5f) + 1;
            for (int k = 0; k <= steps; k++)
            {
                for (int m = 0; m + k <= steps; m++)
                {
                    Vector3 at = a + (b * k + c * m) / steps;
                    // Floor, as a plain cast rounds towards zero and would melt the cells on both
                    // sides of 0 into one.
                    cells.Add(((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y), (int)MathF.Floor(at.Z)));
                }
            }
        }
        var pieces = new List<float>();
        var open = new Stack<(int X, int Y, int Z)>();
        while (cells.Count > 0)
        {
            // Floods one lump from any cell that is left. Removing a cell marks it as visited, so
            // the outer loop ends when all cells belong to a lump.
            open.Push(cells.First());
            int low = int.MaxValue;
            while (open.TryPop(out var cell))
            {
                if (!cells.Remove(cell))
                    continue;
                low = Math.Min(low, cell.Y);
                // Counts through the 3 x 3 x 3 block around the cell: 0 is (-1, -1, -1), 13 the
                // cell itself, 26 (1, 1, 1). Cells that touch only at a corner are joined too, so
                // gaps under 0.06 m are bridged and those over 0.12 m along an axis are not.
                for (int i = 0; i < 27; i++)
                    open.Push((cell.X + i % 3 - 1, cell.Y + i / 3 % 3 - 1, cell.Z + i / 9 - 1));
            }
            pieces.Add(low * Cell);
        }
        return pieces;
    }
}
