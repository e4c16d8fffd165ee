/*
 * Checks how PlayerLook dresses figures and hangs things on them, and that the game's own models
 * keep the rules this needs. Make writes a tiny glTF with one triangle on a chain of bones and
 * reads it with ModelFile, so a test can choose names and scale. A body is put into _scene, Wear
 * adds a piece, and the test looks where the piece hangs, which bones it uses and whether it is
 * active. Other tests read the real models and wardrobe.
 */
using System.Globalization;
using System.Numerics;
using System.Text;
using OrrinKRAE.Server.Tests;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;
using Scene = OrrinKRAE.Engine.Scene;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Bodies and what they wear, as a modelling program writes them: each with a skeleton, and nothing else said.</summary>
public class LookTests
{
    private readonly Scene _scene = new(new Clock());

    [Fact]
    public void A_hat_goes_with_the_head_and_a_bow_bends_by_itself_in_the_hand()
    {
        // The triangle rides on the second bone, here head. The hat has the same chain and fits;
        // the mask wants a nose that the body lacks; the wig's head hangs under another root, so
        // its name alone isn't enough. The bow shares no bone with the body and goes into the hand
        // with its own.
        SceneObject body = Make("body", "hips", "head", "DGripL").Clone(_scene.Root);
        PlayerLook.Wear(body, Make("hat", "hips", "head"), PlayerLook.SlotHead);
        PlayerLook.Wear(body, Make("mask", "hips", "nose"), PlayerLook.SlotFace);
        PlayerLook.Wear(body, Make("wig", "root", "head"), PlayerLook.SlotHair);
        PlayerLook.Wear(body, Make("bow", "grip", "string"), PlayerLook.SlotWeaponLeft);
        // The glasses lose their skinned triangle and get a rigid ball 0.1 above their head bone,
        // so they must follow the body's head without any skin.
        SceneObject glasses = Make("glasses", "hips", "head");
        glasses.Find("shape")!.Destroy();
        var glass = new SceneObject("glass", glasses.Find("hips/head"));
        glass.Add(new MeshRenderer { Mesh = Shapes.Sphere() });
        glass.Placement.LocalPosition = new Vector3(0, 0.1f, 0);
        PlayerLook.Wear(body, glasses, PlayerLook.SlotFace);
        // Moved after the dressing, so the checks show that pieces go with the bones and aren't
        // fixed where they were put on. The head at 5 lifts the middle of the hat's triangle,
        // which is 1 high, to about 5.5, and the glass to 5.1.
        body.Find("hips/head")!.Placement.LocalPosition = new Vector3(0, 5, 0);

        SkinnedRenderer Worn(string name) => body.FindNamed(name)!.Collect<SkinnedRenderer>()[0];
        Assert.Equal([body.Find("hips/head")!], Worn("hat").Bones);
        Assert.Equal(5.5f, Worn("hat").WorldBounds.Center.Y, 0.6f);
        Assert.Equal(5.1f, body.FindNamed("glass")!.Placement.Position.Y, 0.001f);
        Assert.False(Worn("mask").Object.ActiveInTree || Worn("wig").Object.ActiveInTree);
        Assert.Equal(("DGripL", true), (body.FindNamed("bow")!.Parent!.Name, Worn("bow").Object.ActiveInTree));
        Assert.Equal(["string"], Worn("bow").Bones.Select(bone => bone.Name));
        // The hat makes one taller, the bow does not.
        body.FindNamed("DGripL")!.Placement.LocalPosition = new Vector3(0, 50, 0);
        // The hand with the bow is now 50 up, so an upper bound of 8 can hold only if the bow is
        // left out of the measure.
        Assert.InRange(PlayerLook.RoomOf(body)!.Value.Max.Y, 5.5f, 8);
    }

    /// <summary>Many who model call a mesh like the bone that moves it.</summary>
    [Theory]
    [InlineData("hips")]
    [InlineData("head")]
    public void Hats_and_effects_find_a_bone_though_a_mesh_is_called_like_it(string mesh)
    {
        // The mesh node stands beside the first bone and is written before it, so a plain search
        // by name could meet it first. The parent hips proves that the bone was taken.
        SceneObject body = Make("body", 1, ["hips", "head"], mesh).Clone(_scene.Root);
        Assert.Equal("hips", PlayerLook.Place(body, "head")!.Parent!.Name);
        PlayerLook.Wear(body, Make("hat", "hips", "head"), PlayerLook.SlotHead);
        Assert.True(body.FindNamed("hat")!.Collect<SkinnedRenderer>()[0].Object.ActiveInTree);
    }

    /// <summary>A program that brings in a figure hangs its bones on an "Armature", and writes them so.</summary>
    [Fact]
    public void Clothes_that_somebody_draws_for_the_games_own_figures_fit_them()
    {
        string file = Path.Combine(ServerFixture.Content, "models", "m", "body_novice_m");
        SceneObject body = ModelFile.Read(File.ReadAllBytes(file), "body").Clone(_scene.Root);
        PlayerLook.Wear(body, Make("mask", "Armature", "Hips"), PlayerLook.SlotFace);
        Assert.True(body.FindNamed("mask")!.Collect<SkinnedRenderer>()[0].Object.ActiveInTree);
    }

    [Fact]
    public void What_a_figure_drawn_in_centimetres_holds_keeps_its_own_size()
    {
        // The scale of rig shrinks the hand to a hundredth as well. A world scale of 1 for the
        // sword means that Wear has made up for it. The sword hangs there through a node in
        // between, hence the two steps up.
        SceneObject body = Make("body", 0.01f, ["rig", "DGripR"]).Clone(_scene.Root);
        PlayerLook.Wear(body, Make("sword", "grip", "blade"), PlayerLook.SlotWeaponRight);
        SceneObject sword = body.FindNamed("sword")!;
        Assert.Equal("DGripR", sword.Parent!.Parent!.Name);
        Assert.Equal(1, sword.Placement.World.M11, 0.001f);
    }

    /// <summary>Some programs put all that they write under a node of the same name.</summary>
    [Fact]
    public void A_sword_lies_in_the_hand_though_its_file_begins_like_that_of_the_body()
    {
        const string top = "RootNode";
        // Body and sword both have a child called RootNode. If they were matched by that name, the
        // blade would not end under the hand.
        SceneObject body = Make("body", "hips", "DGripR").Clone(_scene.Root), sword = new("sword");
        _ = new SceneObject(top, body);
        new SceneObject("blade", new SceneObject(top, sword)).Add(new MeshRenderer { Mesh = Shapes.Sphere() });
        PlayerLook.Wear(body, sword, PlayerLook.SlotWeaponRight);
        Assert.NotNull(body.FindNamed("DGripR")!.FindNamed("blade"));
    }

    /// <summary>A sword may say itself where one holds it, and begin with a node called like its file or the body's.</summary>
    [Theory]
    [InlineData("DGripR", "arm", 2)]
    [InlineData("claw", "sword", 1)]
    [InlineData("claw", "DGripR", 1)]
    public void A_figure_without_bones_holds_its_sword_if_it_has_a_hand(string hand, string top, float height)
    {
        // The hand is 1 up and the hilt 1 up in the sword. DGripR carries the blade, so it comes
        // to 1 + 1 = 2. A claw doesn't count as a hand: the blade stays at the hilt's own 1, even
        // when the sword's top node is itself called DGripR.
        SceneObject body = new("body", _scene.Root), sword = new("sword"), hilt = new(top, sword);
        new SceneObject(hand, new SceneObject("arm", body)).Placement.LocalPosition = Vector3.UnitY;
        hilt.Placement.LocalPosition = Vector3.UnitY;
        new SceneObject("blade", hilt).Add(new MeshRenderer { Mesh = Shapes.Sphere() });
        PlayerLook.Wear(body, sword, PlayerLook.SlotWeaponRight);
        Assert.Equal(height, body.FindNamed("blade")!.Placement.Position.Y);
    }

    /// <summary>Both have places of the same names, and what hangs there may come last.</summary>
    [Fact]
    public void What_shines_on_a_mount_does_not_hang_on_its_rider()
    {
        MountRow row = GameRules.Parse("""{ "mounts": { "7": { "m": "horse", "fx": [["glow", "DBody"]] } } }""").Mount(7)!;
        SceneObject horse = new("horse", _scene.Root), seat = new("DSeat", horse), middle = new("DBody", horse),
            rider = new("rider");
        _ = new SceneObject("DBody", rider);
        var last = new List<Action>();
        // The rider is there at once, but glow is held back until Build has returned. By then the
        // rider with his own DBody sits in the seat, and glow must still go to the horse's.
        PlayerLook.Build(("rider", []), GameRules.GenderMale, row, _ => horse, (name, use) =>
        {
            if (name == "glow")
                last.Add(() => use(new SceneObject(name)));
            else
                use(rider);
        });
        last.ForEach(come => come());
        Assert.Equal("glow", Assert.Single(middle.Children).Name);
        Assert.Equal(middle, PlayerLook.Place(horse, "DBody", Assert.Single(seat.Children)));
    }

    [Theory]
    [InlineData(402, PlayerLook.SlotWeaponRight, "weapon_sword")]
    [InlineData(422, PlayerLook.SlotWeaponLeft, "weapon_shield")]
    public async Task One_sees_in_each_hand_what_is_held_there(int worn, int hand, string seen)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var entity = new WorldEntity { TemplateId = 1000, Gender = GameRules.GenderMale, Equip = [worn] };
        // Just one piece may be left: the other hand has to be empty.
        Assert.Equal([new PlayerLook.Piece(hand, seen)], PlayerLook.Of(entity, data, new ModelLibrary(desk.Host.Files)).Pieces
            .Where(piece => piece.Slot is PlayerLook.SlotWeaponLeft or PlayerLook.SlotWeaponRight));
    }

    /// <summary>The names of models that aren't for everybody end with the sex.</summary>
    [Theory]
    [InlineData(GameRules.GenderMale, "_m", "_f")]
    [InlineData(GameRules.GenderFemale, "_f", "_m")]
    public async Task Men_and_women_look_like_themselves_in_every_job_and_in_all_clothes(int gender, string own, string other)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var models = new ModelLibrary(desk.Host.Files);
        desk.Until(() => models.Ready);
        // The clothes are found by asking for 1 to 2000. Were there none, the loops would try only
        // the 0 put in front, so that is ruled out first.
        int[] clothes = [.. Enumerable.Range(1, 2000).Where(look => data.Wardrobe(look) is not null)];
        Assert.NotEmpty(clothes);
        foreach (int job in Enumerable.Range(1000, 5))
        {
            foreach (int worn in clothes.Prepend(0))
            {
                var (body, pieces) = PlayerLook.Of(job, gender, new Dictionary<int, int> { [1] = worn }, [], data, models);
                Assert.EndsWith(own, body, StringComparison.Ordinal);
                Assert.DoesNotContain(pieces, piece => piece.Model.EndsWith(other, StringComparison.Ordinal));
                Assert.All(pieces.Select(piece => piece.Model).Append(body), model => Assert.True(models.Has(model), model));
            }
        }
    }

    [Fact]
    public void The_games_own_models_can_be_opened_by_any_program() =>
        Parallel.ForEach(Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "models", "m"))
            .Concat(Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "models", "map"))), file =>
        {
            using FileStream model = File.OpenRead(file);
            // Strict validation throws on a file that breaks the format, and that fails the test.
            ModelRoot read = ModelRoot.ReadGLB(model, new ReadSettings { Validation = ValidationMode.Strict });
            Assert.Empty(read.IncompatibleExtensions);
        });

    /// <summary>Only the front of a surface is drawn: whoever is inside out is a hollow shell.</summary>
    [Fact]
    public void The_games_own_creatures_are_seen_from_outside()
    {
        foreach (string file in Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "models", "m"), "creature_*"))
        {
            float inside = 0;
            foreach (SkinnedRenderer part in ModelFile.Read(File.ReadAllBytes(file), file).Collect<SkinnedRenderer>())
            {
                // Three corners in a row make a triangle. The sum of a · (b × c) is six times the
                // enclosed volume, positive if the triangles face outward: (1,0,0), (0,1,0),
                // (0,0,1) gives 1, and with two corners swapped -1. It is added up over all parts
                // of a creature.
                Vector3[] corners = Array.ConvertAll(part.Mesh.Indices, corner => part.Mesh.Positions[corner]);
                for (int i = 0; i < corners.Length; i += 3)
                    inside += Vector3.Dot(corners[i], Vector3.Cross(corners[i + 1], corners[i + 2]));
            }
            Assert.True(inside > 0, file);
        }
    }

    /// <summary>A triangle on the second of some bones, each of which hangs on the one before.</summary>
    private static SceneObject Make(string name, params string[] bones) => Make(name, 1, bones, "shape");

    /// <param name="scale">Of the first bone, and so of all.</param>
    private static SceneObject Make(string name, float scale, string[] bones, string mesh = "shape")
    {
        // Three positions of 12 bytes (0 to 35), three times four joint numbers of one byte (36 to
        // 47), three times four float weights (48 to 95). The buffer views below state the same
        // offsets and must change along with these.
        byte[] numbers = new byte[96];
        System.Buffer.BlockCopy(new float[] { 0, 0, 0, 1, 0, 0, 0, 1, 0 }, 0, numbers, 0, 36);
        for (int corner = 0; corner < 3; corner++)
        {
            // Joint 1 is the second bone and gets the whole weight; the other slots stay 0. So
            // bones needs at least two names.
            numbers[36 + corner * 4] = 1;
            BitConverter.TryWriteBytes(numbers.AsSpan(48 + corner * 16), 1f);
        }
        string size = string.Join(", ", Enumerable.Repeat(scale.ToString(CultureInfo.InvariantCulture), 3));
        // Node 0 is the mesh, so bone i is node i + 1 and its child i + 2. Three bones have the
        // children 2, 3 and none.
        string chain = string.Join(", ", bones.Select((bone, i) => $$"""
            { "name": "{{bone}}", "scale": [ {{(i == 0 ? size : "1, 1, 1")}} ],
              "children": [ {{(i + 1 < bones.Length ? i + 2 : "")}} ] }
            """));
        // No inverse bind matrices are given, which glTF takes as identity: the triangle's
        // coordinates are relative to its bone.
        return ModelFile.Read(Encoding.UTF8.GetBytes($$"""
            { "asset": { "version": "2.0" }, "scenes": [ { "nodes": [ 0, 1 ] } ],
              "nodes": [ { "name": "{{mesh}}", "mesh": 0, "skin": 0 }, {{chain}} ],
              "skins": [ { "joints": [ {{string.Join(", ", bones.Select((_, i) => i + 1))}} ] } ],
              "meshes": [ { "primitives": [ { "attributes": { "POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2 } } ] } ],
              "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 3, "type": "VEC3" },
                { "bufferView": 1, "componentType": 5121, "count": 3, "type": "VEC4" },
                { "bufferView": 2, "componentType": 5126, "count": 3, "type": "VEC4" } ],
              "bufferViews": [ { "buffer": 0, "byteLength": 36 }, { "buffer": 0, "byteOffset": 36, "byteLength": 12 },
                { "buffer": 0, "byteOffset": 48, "byteLength": 48 } ],
              "buffers": [ { "byteLength": 96,
                "uri": "data:application/octet-stream;base64,{{Convert.ToBase64String(numbers)}}" } ] }
            """), name);
    }
}
