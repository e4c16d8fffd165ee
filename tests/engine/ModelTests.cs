/*
 * Builds glTF models in memory, writes them as GLB and checks the objects that ModelFile.Read
 * makes of them. Square adds a mesh on a node of its own, List and Encode store its numbers in the
 * form asked for, and Read writes and reads all that _file has gathered so far, so a test changes
 * the file first and calls Read last. The world read is the file's mirror image in x, which many
 * expected values rest on. Tests of movement step a clock and then run a frame of the scene, while
 * some faulty files come from SmallModel or from plain text.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SkiaSharp;
using GltfMaterial = SharpGLTF.Schema2.Material;

namespace OrrinKRAE.Engine.Tests;

/// <summary>Models as other programs write them: the same thing in every form that the format allows.</summary>
public sealed class ModelTests
{
    private const EncodingType Bytes = EncodingType.UNSIGNED_BYTE, Shorts = EncodingType.UNSIGNED_SHORT,
        Floats = EncodingType.FLOAT;

    /// <summary>
    /// Both go round the square from its lower left corner, so a fan in this order fills it. Flat
    /// repeats the x and y of each corner as its place on the picture.
    /// </summary>
    private static readonly float[] Corners = [0, 0, 0, 1, 0, 0, 1, 1, 0, 0, 1, 0], Flat = [0, 0, 1, 0, 1, 1, 0, 1];

    private const string Name = "square model";

    private readonly ModelRoot _file = ModelRoot.CreateModel();
    private readonly Scene _scene = new(new Clock());

    [Theory]
    [InlineData(PrimitiveType.TRIANGLES, EncodingType.UNSIGNED_BYTE, 0, 1, 2, 0, 2, 3)]
    [InlineData(PrimitiveType.TRIANGLES, EncodingType.UNSIGNED_INT, 0, 1, 2, 0, 2, 3)]
    [InlineData(PrimitiveType.TRIANGLE_STRIP, EncodingType.UNSIGNED_SHORT, 1, 2, 0, 3)]
    [InlineData(PrimitiveType.TRIANGLE_FAN, EncodingType.UNSIGNED_SHORT, 0, 1, 2, 3)]
    [InlineData(PrimitiveType.TRIANGLE_FAN, null)]
    public void Triangles_are_the_same_however_they_are_strung(PrimitiveType kind, EncodingType? form, params int[] indices)
    {
        // The last row has no indices, so the corners count in their own order. In the strip 1, 2,
        // 0, 3 the second triangle, 2, 0, 3, turns against the first, so the reader has to swap
        // two of its corners.
        MeshPrimitive piece = Square(kind);
        if (form is { } encoding)
            piece.IndexAccessor = List([.. indices], DimensionType.SCALAR, encoding, normalized: false);
        Mesh mesh = Read().Collect<MeshRenderer>()[0].Mesh;
        // Seen from the front, which is where z grows in the file, each turns clockwise in a world that is mirrored.
        for (int i = 0; i < 6; i += 3)
        {
            Vector3 a = mesh.Positions[mesh.Indices[i]], b = mesh.Positions[mesh.Indices[i + 1]],
                c = mesh.Positions[mesh.Indices[i + 2]];
            // With x negated, the file's order 0, 1, 2 would give minus z here. The reader
            // therefore has to turn the order round as well as the places.
            Assert.Equal(Vector3.UnitZ, Vector3.Cross(b - a, c - a));
        }
        Assert.Equal((6, new Vector3(-1, 0, 0), new Vector3(0, 1, 0)), (mesh.Indices.Length, mesh.Bounds.Min, mesh.Bounds.Max));
        // Square writes no normals, so these are worked out from the triangles.
        Assert.All(mesh.Normals!, normal => Assert.Equal(Vector3.UnitZ, normal));
    }

    [Fact]
    public void A_surface_faces_where_its_normals_point_however_long_they_are()
    {
        // The four normals point the same way and differ only in length, from 0.001 to 40, so each
        // has to be brought to a length of 1.
        Square().SetVertexAccessor("NORMAL",
            List([0, 0, 1, 0, 0, 1.01f, 0, 0, 40, 0, 0, 0.001f], DimensionType.VEC3, Floats, false));
        Assert.All(Read().Collect<MeshRenderer>()[0].Mesh.Normals!, normal => Assert.Equal(Vector3.UnitZ, normal));
    }

    [Fact]
    public void A_cloud_is_in_all_what_its_file_says()
    {
        // Every number is a different one, so two values that change places on the way show up.
        // The ring is given as 1 and has to be read as true.
        _file.UseScene(0).CreateNode("cloud").Extras = JsonNode.Parse("""
            {"particles": {"rate": 21, "burst": 22, "delay": 23, "duration": 24, "loop": true, "lifetime": 25, "speed": 26,
              "radius": 27, "spread": 28, "ring": 1, "gravity": 29, "drag": 30, "startSize": 31, "endSize": 32,
              "startColor": [0.1, 0.2, 0.3, 0.4], "endColor": [0.5, 0.6, 0.7, 0.8], "inWorld": false, "simulation": 33}}
            """);
        Particles cloud = Read().Collect<Particles>().Single();
        // The speed of the simulation is kept on the cloud itself and not among its settings, so
        // it needs a check of its own.
        Assert.Equal(33, cloud.SimulationSpeed);
        Assert.Equal(new ParticleSettings
        {
            Rate = 21, Burst = 22, StartDelay = 23, Duration = 24, Loop = true, Lifetime = 25, Speed = 26, Radius = 27,
            Spread = 28, Ring = true, Gravity = 29, Drag = 30, StartSize = 31, EndSize = 32, InWorld = false,
            StartColor = new Color(0.1f, 0.2f, 0.3f, 0.4f), EndColor = new Color(0.5f, 0.6f, 0.7f, 0.8f),
        }, cloud.Settings);
    }

    [Fact]
    public void A_place_has_the_light_and_a_line_the_look_that_its_file_says()
    {
        _file.UseScene(0).CreateNode("place").Extras = JsonNode.Parse("""
            {"air": {"sun": [0.1, 0, 0, 1], "sky": [0.2, 0, 0, 1], "ground": [0.3, 0, 0, 1], "haze": [0.4, 0, 0, 1]},
              "line": {"width": 5, "color": [0.6, 0, 0, 1]}}
            """);
        SceneObject place = Read();
        Air air = place.Collect<Air>().Single();
        LineStrip line = place.Collect<LineStrip>().Single();
        // Each colour has its own red, so comparing red alone tells which went where. It also
        // shows that these colours come through unchanged, unlike the corner colours of a mesh.
        Assert.Equal([0.1f, 0.2f, 0.3f, 0.4f, 0.6f],
            new[] { air.Sun, air.Sky, air.Ground, air.Haze!.Value, line.Material.Color }.Select(color => color.R));
        Assert.Equal(5, line.Width);
    }

    [Theory]
    [InlineData(AlphaMode.OPAQUE, "glow", null)]
    [InlineData(AlphaMode.BLEND, "glass", Blend.OneMinusSourceAlpha)]
    [InlineData(AlphaMode.BLEND, "window glow", Blend.One)]
    public void One_looks_through_glass_and_what_glows_only_adds_its_light(AlphaMode alpha, string name, Blend? behind)
    {
        // The name counts only where the material blends: an opaque one called "glow" stays
        // opaque, while "window glow" adds its light to what is behind it.
        GltfMaterial material = Square().Material;
        (material.Name, material.Alpha, material.Extras) = (name, alpha, JsonNode.Parse("""{"flow": [2, 3]}"""));
        Engine.Material made = Read().Collect<MeshRenderer>()[0].Material;
        Assert.Equal((behind, behind is not null, new Vector2(2, 3)),
            (made.Blend?.Target, made.Queue == Engine.Material.Transparent, made.Flow));
    }

    [Theory]
    [InlineData(DimensionType.VEC3, EncodingType.UNSIGNED_BYTE)]
    [InlineData(DimensionType.VEC4, EncodingType.UNSIGNED_BYTE)]
    [InlineData(DimensionType.VEC3, EncodingType.UNSIGNED_SHORT)]
    [InlineData(DimensionType.VEC4, EncodingType.UNSIGNED_SHORT)]
    [InlineData(DimensionType.VEC3, EncodingType.FLOAT)]
    [InlineData(DimensionType.VEC4, EncodingType.FLOAT)]
    public void Corners_have_the_same_colour_in_every_form(DimensionType shape, EncodingType form)
    {
        // A fifth is exactly 51 of 255 and 13107 of 65535, so no form loses anything by rounding.
        float[] one = shape == DimensionType.VEC3 ? [1, 0.2f, 0] : [1, 0.2f, 0, 0.4f];
        // The material is opaque, so the alpha of 0.4 has to give way to FF. The packed colour has
        // red in its lowest byte: FF for 1, then 7C for 0.2, which is 0.4845 in sRGB and 124 of
        // 255, then 0 for blue.
        Square().SetVertexAccessor("COLOR_0", List([.. one, .. one, .. one, .. one], shape, form));
        // A fifth of the light looks like half of the brightness. What covers all behind it has no alpha.
        Assert.All(Read().Collect<MeshRenderer>()[0].Mesh.Colors!, color => Assert.Equal(0xFF007CFF, color));
    }

    [Theory]
    [InlineData(EncodingType.UNSIGNED_BYTE, EncodingType.FLOAT)]
    [InlineData(EncodingType.UNSIGNED_BYTE, EncodingType.UNSIGNED_BYTE)]
    [InlineData(EncodingType.UNSIGNED_SHORT, EncodingType.UNSIGNED_SHORT)]
    public void A_figure_hangs_on_the_joints_that_move_it_out_of_any_number(EncodingType joints, EncodingType weights)
    {
        Node rig = _file.UseScene(0).CreateNode("rig");
        // With 250 bones the highest number, 249, still fits the rows that store joints as bytes.
        Skin skin = _file.CreateSkin();
        // Each leans its own way.
        skin.BindJoints([.. Enumerable.Range(0, 250).Select(i =>
        {
            Node bone = rig.CreateNode($"bone {i}");
            // The pose must be set before the joints are bound, because the inverse matrices of
            // the skin are taken from where the bones stand then.
            bone.LocalMatrix = Matrix4x4.CreateFromYawPitchRoll(i, i / 2f, i / 3f) * Matrix4x4.CreateTranslation(i, 1, 2);
            return bone;
        })]);
        float[] All(float[] one) => [.. one, .. one, .. one, .. one];
        // The first figure is held by two joints with a share above zero, the second by four. They
        // share one skin but must end up with different lists of bones.
        foreach (float[] shares in new float[][] { [0, 0.2f, 0, 0.8f], [0.4f, 0.2f, 0.1f, 0.3f] })
        {
            MeshPrimitive piece = Square();
            piece.SetVertexAccessor("JOINTS_0", List(All([7, 240, 9, 100]), DimensionType.VEC4, joints, normalized: false));
            piece.SetVertexAccessor("WEIGHTS_0", List(All(shares), DimensionType.VEC4, weights));
            // Square has just added its node as the last one of the file, and a skin is set on the
            // node, not on the mesh.
            _file.LogicalNodes[^1].Skin = skin;
        }
        SkinnedRenderer[] figures = [.. Read().Collect<SkinnedRenderer>()];
        // As long as nobody moves them, all stands where it was made.
        foreach (var (bone, way) in figures[1].Bones.Zip(figures[1].InverseBind))
            Assert.Equal(0, Vector3.Distance(new(1, 2, 3), Vector3.Transform(new(1, 2, 3), way * bone.Placement.World)), 0.01f);
        // Of the 250 only joints with a share are kept, the largest first: 100 with 0.8, then 240
        // with 0.2.
        Assert.Equal(["bone 100", "bone 240"], figures[0].Bones.Select(bone => bone.Name));
        // First and Second count within the figure's own short list of bones, not within the skin.
        // The weight is that of the first: 0.8 × 255 = 204.
        Assert.All(figures[0].Mesh.Skin!, hold => Assert.Equal((0, 1, 204), (hold.First, hold.Second, hold.Weight)));
        // Two joints fit into the plain form, so the finer one is made only where there are more.
        Assert.Null(figures[0].Mesh.FineSkin);
        Assert.Equal(["bone 7", "bone 100", "bone 240", "bone 9"], figures[1].Bones.Select(bone => bone.Name));
        // The shares in order are 0.4, 0.3, 0.2 and 0.1, so the third bone, 240, has 0.2 × 255 =
        // 51.
        Assert.All(figures[1].Mesh.FineSkin!, hold => Assert.Equal((2, 3, 51), (hold.Third, hold.Fourth, hold.ThirdShare)));
    }

    [Fact]
    public void A_surface_says_how_its_picture_lies_and_what_is_a_hole_shines_or_has_two_sides()
    {
        GltfMaterial material = Square().Material;
        (material.Alpha, material.AlphaCutoff, material.DoubleSided) = (AlphaMode.MASK, 0.3f, true);
        SharpGLTF.Memory.MemoryImage picture = Picture(2, 2);
        MaterialChannel surface = material.FindChannel("BaseColor")!.Value, shine = material.FindChannel("Emissive")!.Value;
        surface.SetTexture(0, _file.UseImage(picture), ws: TextureWrapMode.MIRRORED_REPEAT, wt: TextureWrapMode.CLAMP_TO_EDGE);
        // An offset of a half and a scale of 2 and 4. The reader works them into the mesh itself,
        // so the corner (1, 1) is expected at (1 × 2 + 0.5, 1 × 4) = (2.5, 4).
        surface.SetTransform(new Vector2(0.5f, 0), new Vector2(2, 4));
        shine.SetTexture(0, _file.UseImage(picture));
        shine.Color = new Vector4(1, 0.2f, 0, 1);

        MeshRenderer shown = Read().Collect<MeshRenderer>()[0];
        Material made = shown.Material;
        // A mask cuts holes by its cutoff and does not blend, hence no Blend. The shining picture
        // was given no edges and so repeats both ways.
        Assert.Equal((true, 0.3f, null, (PictureEdge.Mirrors, PictureEdge.Ends), (PictureEdge.Repeats, PictureEdge.Repeats)),
            (made.DoubleSided, made.Cutoff, made.Blend, made.Texture!.Edges, made.ShineTexture!.Edges));
        Assert.Equal(0xFF007CFF, made.Shine.Packed);
        Assert.Equal([new(0.5f, 0), new(0.5f, 4), new(2.5f, 0), new(2.5f, 4)],
            shown.Mesh.Uvs!.Distinct().OrderBy(place => place.X).ThenBy(place => place.Y));
    }

    /// <summary>A file of a few kilobytes can hold pictures that fill the memory.</summary>
    [Fact]
    public void All_pictures_of_a_model_share_the_room_of_a_large_one()
    {
        foreach (int height in (ReadOnlySpan<int>)[5000, 5001, 2])
            Square().Material.FindChannel("BaseColor")!.Value.SetTexture(0, _file.UseImage(Picture(8192, height)));
        // A picture that finds no room costs only itself: its square is still shown, without a
        // texture, and the small picture after it still gets in.
        Assert.Equal([5000, null, 2], Read().Collect<MeshRenderer>().Select(shown => shown.Material.Texture?.Height));
    }

    /// <summary>
    /// Assert.Throws wants exactly this type, so an exception of another kind that slips out of the
    /// reading fails the test.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("no model at all")]
    public void What_is_no_model_is_refused(string text) =>
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(System.Text.Encoding.ASCII.GetBytes(text), Name));

    /// <summary>
    /// Each row changes one text of a small model: a child, the name of the attributes, the number
    /// of a joint, or a place in the buffer. Nothing is drawn here, so Read itself has to find the
    /// fault.
    /// </summary>
    [Theory]
    [InlineData("\"children\": [ 1 ]", "\"children\": [ 0 ]")]
    [InlineData("\"attributes\"", "\"things\"")]
    [InlineData("\"joints\": [ 0, 1 ]", "\"joints\": [ 0, 7 ]")]
    [InlineData("\"byteOffset\": 48", "\"byteOffset\": 250")]
    public void A_model_with_a_fault_is_refused_before_anybody_draws_it(string right, string wrong) =>
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(SmallModel.Make(right, wrong), "faulty"));

    [Fact]
    public void A_piece_that_cannot_be_shown_costs_itself_alone()
    {
        Square(PrimitiveType.POINTS);
        // The square has four corners, so index 9 points past them. Unlike the faults in
        // SmallModel above, this drops one piece and not the whole model.
        Square(PrimitiveType.TRIANGLES).IndexAccessor = List([0, 1, 9], DimensionType.SCALAR, Bytes, false);
        Square();
        _file.LogicalNodes[^1].Name = "good one";
        Assert.Equal(["good one"], Read().Collect<MeshRenderer>().Select(shown => shown.Object.Name));
    }

    [Fact]
    public void A_clip_of_a_part_that_is_missing_costs_itself_alone()
    {
        // Without its one clip the model gets no ModelAnimations at all, so whoever asks for them
        // has to reckon with null. The figure itself is kept.
        SceneObject still = ModelFile.Read(SmallModel.Make("\"node\": 1", "\"node\": 9"), Name);
        Assert.Equal((1, null), (still.Collect<SkinnedRenderer>().Count, still.Get<ModelAnimations>()));
    }

    /// <summary>Some programs write one matrix in place of its place, turn and size, even where a clip moves it.</summary>
    [Fact]
    public void A_thing_stands_where_its_matrix_says_even_mirrored()
    {
        Node node = _file.UseScene(0).CreateNode("thing");
        node.LocalMatrix = Matrix4x4.CreateScale(-2, 1, 1) * Matrix4x4.CreateRotationY(1) * Matrix4x4.CreateTranslation(1, 2, 3);
        // The clip is never played. It is here because a node that moves needs a place, a turn and
        // a size of its own, which the reader then has to draw out of the matrix.
        _file.CreateAnimation("clip").CreateTranslationChannel(node, Keys(0, 1), linear: false);
        SceneObject model = Read();
        Assert.Equal("clip", Assert.Single(model.Get<ModelAnimations>()!.Clips).Name);
        // The file's corner (1, 1, 0) is (-1, 1, 0) in the mirrored world. Sent through its own
        // matrix, each must come out as the mirror image of the other.
        Vector3 corner = Vector3.Transform(new Vector3(-1, 1, 0), model.Find("thing")!.Placement.World),
            asked = Vector3.Transform(new Vector3(1, 1, 0), node.LocalMatrix);
        Assert.Equal(0, Vector3.Distance(asked with { X = -asked.X }, corner), 0.001f);
    }

    [Fact]
    public void Things_move_by_all_their_clips_and_keep_to_each_way_between_keys()
    {
        // All three have the same name, so the clips can reach the right one only if the reader
        // keeps them apart by more than that.
        Node Thing() => _file.UseScene(0).CreateNode("thing");
        Node curve = Thing(), step = Thing(), turn = Thing();
        var turned = Quaternion.CreateFromYawPitchRoll(0.4f, 0.3f, 0.2f);
        Animation whirl = _file.CreateAnimation("c");
        whirl.CreateRotationChannel(turn, new Dictionary<float, Quaternion> { [0.5f] = turned, [1] = Quaternion.Identity });
        whirl.CreateScaleChannel(turn, new Dictionary<float, Vector3> { [0.5f] = new(2, 3, 4), [1] = Vector3.One });
        // Without linear steps the first key holds until the second one at 2, so at 0.5 this thing
        // is still at 0.
        _file.CreateAnimation("a").CreateTranslationChannel(step, Keys(0, 2), linear: false);
        // Each key holds the slope coming in, the value and the slope going out. At 0.5 of 2
        // seconds, a quarter of the way, the value 4 gives 0.15625 × 4 = 0.625 and the slopes give
        // 0.28125 and -0.09375, which makes 0.8125.
        _file.CreateAnimation("b").CreateTranslationChannel(curve, new Dictionary<float, (Vector3, Vector3, Vector3)>
        {
            [0] = (default, default, new Vector3(0, 1, 0)),
            [2] = (new Vector3(0, 1, 0), new Vector3(0, 4, 0), default),
        });
        SceneObject model = Read();
        model.Get<ModelAnimations>()!.PlayAll();
        // The clips move on with the frames of the scene, so the model has to hang in it before
        // the clock is stepped.
        model.SetParent(_scene.Root);
        _scene.Clock.Step(0.5);
        _scene.Frame();
        Assert.Equal(0, model.Children[1].Placement.Position.Y);
        Assert.Equal(0.8125f, model.Children[0].Placement.Position.Y, 0.001f);
        // The file's world is the mirror image of this one.
        Vector3 corner = Vector3.Transform(new Vector3(2, 3, 4), turned);
        // At 0.5 the whirl is just at its first key, so size and turn are exactly those given: (1,
        // 1, 1) grows to (2, 3, 4) and is then turned.
        Assert.Equal(0, Vector3.Distance(corner with { X = -corner.X },
            Vector3.Transform(new Vector3(-1, 1, 1), model.Children[2].Placement.World)), 0.001f);
    }

    /// <summary>Many programs write only what a clip moves.</summary>
    [Fact]
    public void What_a_clip_does_not_move_stands_as_it_was_made()
    {
        Node arm = _file.UseScene(0).CreateNode("arm"), leg = _file.UseScene(0).CreateNode("leg");
        _file.CreateAnimation("strike").CreateTranslationChannel(arm, Keys(-1, 0));
        _file.CreateAnimation("walk").CreateTranslationChannel(leg, Keys(-1, 0));
        SceneObject model = Read();
        ModelAnimations clips = model.Get<ModelAnimations>()!;
        var player = model.Add<ClipPlayer>();
        // The keys reach 1 at time 0, so each clip shows as soon as it is played, without a frame.
        // The second strike has to put the leg, which walk raised, back to 0.
        foreach (string name in (string[])["strike", "walk", "strike"])
            player.Play(clips.Find(name)!, repeat: true);
        Assert.Equal([1, 0], model.Children.Select(part => part.Placement.LocalPosition.Y));
    }

    [Theory]
    [InlineData("hero_run", "_run", "_walk")]
    [InlineData("hero_Walk", "_fly", "_walk", "_run")]
    [InlineData(null, "_fly", "hero")]
    public void Of_its_movements_a_figure_makes_the_one_that_is_wished_most(string? made, params string[] wished)
    {
        AnimationClip[] clips = Array.ConvertAll(["hero_Walk", "hero_run", "hero_run"],
            (string name) => new AnimationClip { Name = name, Length = 1, Tracks = [] });
        // The wishes are tried in their order, and a clip fits when its name ends in one, in
        // capitals or not. "_walk" therefore finds "hero_Walk" before "_run" is tried, and "hero",
        // which only begins the names, finds nothing.
        Assert.Equal(made, new ModelAnimations { Clips = clips }.Find(wished)?.Name);
    }

    [Fact]
    public void A_movement_begins_anew_each_time_and_then_ends_or_goes_round()
    {
        var figure = new SceneObject("figure", _scene.Root);
        Placement arm = new SceneObject("arm", figure).Placement;
        ClipPlayer player = figure.Add<ClipPlayer>();
        var strike = new AnimationClip
        {
            Name = "strike", Length = 1, Tracks =
            [
                new()
                {
                    Path = "arm", Positions = new([0, 1], [default, new(0, 8, 0)]), Scales = new([0, 1], [Vector3.One, new(9)]),
                    Rotations = new([0, 1], [Quaternion.Identity, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2)]),
                },
            ],
        };
        // Steps the clock, runs a frame and checks that place, size and turn are all the same part
        // of the way: up to 8, from 1 to 9, and a quarter turn. The turn is read back from where
        // the arm faces, so it is rounded.
        void Reaches(float part, double later)
        {
            _scene.Clock.Step(later);
            _scene.Frame();
            Assert.Equal((part * 8, 1 + part * 8), (arm.LocalPosition.Y, arm.LocalScale.Y));
            Assert.Equal(part, MathF.Round(MathF.Atan2(arm.Forward.X, arm.Forward.Z) / (MathF.PI / 2), 1));
        }
        // The second round starts from the end pose of the first, so its first check shows that
        // the same clip begins at 0 again.
        for (int i = 0; i < 2; i++)
        {
            player.Play(strike, repeat: false);
            Reaches(0, 0);
            Reaches(0.5f, 0.5);
            Reaches(1, 1);
            // Past its end a clip that does not repeat stays in its last pose.
            Reaches(1, 1);
        }
        // At double speed 0.25 seconds are half of the clip. The next 0.25 bring it to its end,
        // which is its beginning again, and 1.25 more are two and a half rounds.
        player.Play(strike, repeat: true, speed: 2);
        Reaches(0.5f, 0.25);
        Reaches(0, 0.25);
        Reaches(0.5f, 1.25);
    }

    [Fact]
    public void No_path_that_a_file_names_is_opened()
    {
        string path = Path.GetTempFileName();
        // The file exists and holds just the 36 bytes of three corners that the model asks for.
        // The refusal can then come only from the reference, not from missing or wrong data.
        File.WriteAllBytes(path, Encode([0, 0, 0, 1, 0, 0, 0, 1, 0], Floats, false));
        string text = $$"""
            { "asset": { "version": "2.0" }, "nodes": [ { "mesh": 0 } ],
              "meshes": [ { "primitives": [ { "attributes": { "POSITION": 0 } } ] } ],
              "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3" } ],
              "bufferViews": [ { "buffer": 0, "byteLength": 36 } ], "buffers": [ { "byteLength": 36, "uri": "{{path}}" } ] }
            """;
        var refusal = Assert.Throws<InvalidDataException>(() => ModelFile.Read(System.Text.Encoding.UTF8.GetBytes(text), Name));
        Assert.Contains("another file, '" + path, refusal.Message);
        File.Delete(path);
    }

    /// <summary>One metre wide and high, on a node of its own.</summary>
    private MeshPrimitive Square(PrimitiveType kind = PrimitiveType.TRIANGLE_FAN)
    {
        MeshPrimitive piece = _file.CreateMesh().CreatePrimitive();
        piece.DrawPrimitiveType = kind;
        piece.SetVertexAccessor("POSITION", List(Corners, DimensionType.VEC3, Floats, false));
        piece.SetVertexAccessor("TEXCOORD_0", List(Flat, DimensionType.VEC2, Floats, false));
        // Every square has a material of its own, so a test can change one and leave the others
        // alone.
        piece.Material = _file.CreateMaterial("plain");
        // This gives the material its channels. Without it there would be no "BaseColor" for a
        // test to find.
        piece.Material.InitializePBRMetallicRoughness();
        _file.UseScene(0).CreateNode("square").Mesh = piece.LogicalParent;
        return piece;
    }

    private Accessor List(float[] values, DimensionType shape, EncodingType form, bool normalized = true)
    {
        int size = shape switch { DimensionType.SCALAR => 1, DimensionType.VEC2 => 2, DimensionType.VEC3 => 3, _ => 4 };
        Accessor list = _file.CreateAccessor();
        // Each list has a view of its own, starting at 0. The count is that of whole elements, so
        // 12 numbers as VEC3 make 4.
        list.SetData(_file.UseBufferView(Encode(values, form, normalized)), 0, values.Length / size,
            new SharpGLTF.Memory.AttributeFormat(shape, form, normalized && form != Floats));
        return list;
    }

    /// <summary>
    /// Normalized numbers from 0 to 1 are spread over the whole range of the integer. The half is
    /// added because the cast cuts off: 0.8 becomes 204. Floats are written as they are, and any
    /// other form, such as unsigned ints, as four bytes.
    /// </summary>
    private static byte[] Encode(float[] values, EncodingType form, bool normalized) => [.. values.SelectMany(value => form switch
    {
        Bytes => [(byte)(normalized ? value * 255 + 0.5f : value)],
        Shorts => BitConverter.GetBytes((ushort)(normalized ? value * 65535 + 0.5f : value)),
        Floats => BitConverter.GetBytes(value),
        _ => BitConverter.GetBytes((int)value),
    })];

    private static Dictionary<float, Vector3> Keys(float first, float second) =>
        new() { [first] = Vector3.Zero, [second] = Vector3.UnitY };

    /// <summary>
    /// One even grey packs into a tiny PNG, whatever its size.
    /// </summary>
    private static SharpGLTF.Memory.MemoryImage Picture(int width, int height)
    {
        using var picture = new SKBitmap(width, height, SKColorType.Gray8, SKAlphaType.Opaque);
        return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>
    /// The checks of the writer are skipped because some tests write what the format forbids, such
    /// as an index past the last corner, and it is the reader that has to deal with it.
    /// </summary>
    private SceneObject Read() =>
        ModelFile.Read([.. _file.WriteGLB(new WriteSettings { Validation = SharpGLTF.Validation.ValidationMode.Skip })], Name);
}
