/*
 * Times what the engine needs for a scene against the least work that draws about the same. Both
 * benches follow one order: build the scene, time it, copy its geometry out, destroy it, and time
 * the copy in the same window. Stopwatches.Tell gets both times, so what differs is the cost of
 * layout, animation and the walk through the objects.
 */
namespace OrrinKRAE.Bench;

/// <summary>The platform against bare loops that hand the same triangles to the same renderer.</summary>
public static class EngineBench
{
    private const int Pictures = 1000, Labels = 500;

    /// <summary>1,500 elements with 3,000 letters.</summary>
    public static void Screen(string content)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "screen", 1280, 720);
        SceneObject layer = host.Screen.AddLayer("layer", 1).Object;
        var font = new FontFace([FontFiles.Find("Quicksand-Medium.ttf"), FontFiles.Find("DejaVuSans.ttf")], []);
        Sprite sprite = host.Atlas.Pack(Texture.FromFile(File.ReadAllBytes(Path.Combine(content, "ui", "sprites", "slot.png"))), default, 100);
        var quads = new List<Quad>();
        SceneObject parent = layer;
        // Each 50th element is a container that fills the layer and holds the 49 after it. That
        // makes 30 containers, 980 pictures and 490 labels. Element 52 is in column 2 of row 1, at
        // 104, 54.
        for (int i = 0; i < Pictures + Labels; i++)
        {
            LayoutRect rect = LayoutRect.Make("element", i % 50 == 0 ? layer : parent);
            if (i % 50 == 0)
            {
                parent = rect.Stretch().Object;
                continue;
            }
            (rect.AnchorMin, rect.AnchorMax, rect.Position, rect.SizeDelta) = (default, default, new Vector2(30 + i % 50 * 37, 20 + i / 50 * 34), new Vector2(30));
            if (i % 3 == 2)
                rect.Object.Add(new Label { Style = new TextStyle { Font = font, Size = 12, Wrap = false } }).Text = "Abcdef";
            else
                rect.Object.Add(new Picture { Sprite = sprite });
        }
        int calls = 0;
        var own = Stopwatches.Frame(() =>
        {
            int before = host.Gpu!.DrawCalls;
            window.Step(0.016);
            // If the counter has grown, the difference belongs to this frame; otherwise it has
            // started anew and is the frame's count itself. The last timed frame is the one
            // reported.
            calls = host.Gpu.DrawCalls > before ? host.Gpu.DrawCalls - before : host.Gpu.DrawCalls;
        });
        // Must happen before the layer is destroyed, as corners and letters are read from the
        // living elements.
        foreach (LayoutRect rect in layer.Collect<LayoutRect>())
        {
            // A picture gives one quad, and a label one for each letter, as wide as the letter and
            // 8 high. Only their number and size matter, so they show the slot sprite and no
            // glyphs.
            if (rect.Object.Get<Picture>() is not null)
                quads.Add(rect.Corners);
            else if (rect.Object.Get<Label>() is { } label)
                quads.AddRange(label.Layout.Letters.Select(letter => Around(rect.World.Translation + new Vector2(letter.X, 10), letter.Width, 8)));
        }
        // Without this the second timing would include the elements again.
        layer.Destroy();
        host.DrawOver = (painter, _) =>
        {
            // All quads share one texture, so nothing has to change between them.
            for (int i = 0; i < quads.Count; i++)
                painter.Draw(sprite.Texture, quads[i], sprite.Uv, uint.MaxValue);
        };
        // The bare frames are timed here, while the arguments are worked out; the draw calls are
        // still those of the engine's run.
        Stopwatches.Tell("1,500 elements with 3,000 letters", own, Stopwatches.Frame(() => window.Step(0.016)), $", {calls} draw calls");
    }

    /// <summary>60 skinned figures: 20 people and 40 creatures.</summary>
    public static void Figures(string content)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "figures", 1280, 720);
        Camera camera = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        // The eye is 14 up and 16 back, and turned down by 40 degrees.
        camera.Object.Placement.SetLocal(new Vector3(0, 14, -16), Angles.Turn(new Vector3(40, 0, 0)), Vector3.One);
        SceneObject Load(string name) => ModelFile.Read(File.ReadAllBytes(Path.Combine(content, "models", "m", name)), name);
        // Each model is read once and then cloned, so reading files is no part of the timing.
        SceneObject person = Load("body_novice_m"), head = Load("model_head_base_m"), beast = Load("creature_mosshog");
        int triangles = 0;
        for (int i = 0; i < 60; i++)
        {
            SceneObject figure = (i % 3 == 0 ? person : beast).Clone(host.Scene.Root);
            // Ten in a row and six rows, 2 apart, around the middle: X from -9 to 9, Z from -5 to
            // 5.
            figure.Placement.LocalPosition = new Vector3(i % 10 * 2 - 9, 0, i / 10 * 2 - 5);
            if (i % 3 == 0)
                PlayerLook.Wear(figure, head, PlayerLook.SlotHead);
            new ModelAnimator(figure, figure.Get<ModelAnimations>()!).Set(ModelAnimator.Walk);
        }
        var own = Stopwatches.Frame(() => window.Step(0.016));
        var bare = new List<Renderer>();
        // Runs after the timing, so the bones stand as the last frame left them, and before the
        // figures are destroyed, as Frozen reads their bones.
        foreach (SkinnedRenderer renderer in host.Scene.Root.Collect<SkinnedRenderer>())
        {
            triangles += renderer.Mesh.Indices.Length / 3;
            bare.Add(new Frozen(renderer));
        }
        // Copied into an array first, since destroying children changes the list that is being
        // walked. The camera stays for the second timing.
        foreach (SceneObject child in host.Scene.Root.Children.Where(child => child != camera.Object).ToArray())
            child.Destroy();
        foreach (Renderer renderer in bare)
            new SceneObject("frozen", host.Scene.Root).Add(renderer);
        Stopwatches.Tell("60 walking figures", own, Stopwatches.Frame(() => window.Step(0.016)), $", {triangles} triangles");
    }

    /// <summary>
    /// Corners go from the upper left one down, across and up again, as Y grows downwards here.
    /// </summary>
    private static Quad Around(Vector2 at, float width, float height) => new(at, at + new Vector2(0, height), at + new Vector2(width, height), at + new Vector2(width, 0));

    /// <summary>The same mesh in a pose that was worked out once.</summary>
    private sealed class Frozen : Renderer
    {
        private readonly Mesh _mesh;
        private readonly Matrix4x4[] _pose;

        public Frozen(SkinnedRenderer renderer)
        {
            (_mesh, Material, WorldBounds) = (renderer.Mesh, renderer.Material, renderer.WorldBounds);
            // First out of the bind pose into the bone's own space, then into the world; vectors
            // are rows here, so the left matrix acts first.
            _pose = [.. renderer.Bones.Select((bone, i) => renderer.InverseBind[i] * bone.Placement.World)];
        }

        public override Bounds WorldBounds { get; }

        internal override void Draw(WorldPainter painter, Camera camera)
        {
            // The painter hands out room for the pose, which must be filled before DrawSkinned
            // uses it.
            _pose.CopyTo(painter.Pose(_pose.Length));
            painter.DrawSkinned(_mesh, Material, _pose.Length);
        }
    }
}
