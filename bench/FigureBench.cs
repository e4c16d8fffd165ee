/*
 * Compares a frame of the engine with a loop of bare graphics calls for the same sixty figures.
 * Meshes, bones and the clip are made in code by MakeFigure, Stand and MakeSway, so no model files
 * are needed. Run times both in turns, and both wait for the graphics card at the end of a frame,
 * so that its work is counted. BareLoop keeps the poses it found when it was made, while the
 * engine animates its figures in each frame.
 */
using System.Diagnostics;
using Silk.NET.OpenGL;
using Shader = OrrinKRAE.Engine.Shader;

namespace OrrinKRAE.Bench;

/// <summary>
/// Sixty figures that walk, against a loop that does nothing but hand the same triangles to the same graphics card.
/// </summary>
internal static unsafe class FigureBench
{
    /// <summary>
    /// The vertex shader has room for 72 vectors, three for each of the 24 bones, so a change of
    /// Bones needs a change there.
    /// </summary>
    private const int Bones = 24, Rounds = 12, Frames = 20;
    private const double Step = 1 / 60.0;

    private static readonly AnimationClip Sway = MakeSway();

    public static void Run()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "bench", 1280, 720);
        // The same colour that BareLoop clears to.
        var eye = new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = new Color(0.6f, 0.7f, 0.9f) });
        eye.Object.Placement.LocalPosition = new Vector3(0, 9, -12);
        eye.Object.Placement.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 0.6f);
        // A figure has sides times rings times 2 triangles: 4,000 for a person and 1,500 for a
        // creature. With 20 and 40 of them that makes 140,000.
        Mesh person = MakeFigure(40, 50), creature = MakeFigure(25, 30);
        for (int i = 0; i < 60; i++)
            Stand(host.Scene.Root, i, i % 3 == 0 ? person : creature);
        List<SkinnedRenderer> figures = host.Scene.Root.Collect<SkinnedRenderer>();

        var bare = new BareLoop(host.Gpu!, eye, figures);
        // One frame of each goes untimed, so that work done only the first time doesn't count.
        Frame(window);
        bare.Draw();
        double engineTime = double.MaxValue, bareTime = double.MaxValue;
        long allocated = 0;
        // In turns, and the best of each: others use the machine, too.
        for (int round = 0; round < Rounds; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            engineTime = Math.Min(engineTime, Time(() => Frame(window)));
            // Overwritten in each round, so the last one is told; it covers this thread only.
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            bareTime = Math.Min(bareTime, Time(bare.Draw));
        }
        int triangles = figures.Sum(figure => figure.Mesh.Indices.Length / 3);
        Console.WriteLine($"figures: {figures.Count} with {triangles} triangles on {host.Gpu!.Name}");
        Console.WriteLine($"  a frame {engineTime * 1000:0.00} ms, the bare loop {bareTime * 1000:0.00} ms, "
            + $"ratio {engineTime / bareTime:0.00} (at most 1.30)");
        Console.WriteLine($"  {allocated / Frames} bytes allocated a frame, {host.Gpu.DrawCalls} draw calls");

        void Frame(Window window)
        {
            window.Step(Step);
            // Waits until the card is done; otherwise only the handing over of commands would be
            // timed.
            host.Gpu!.Gl.Finish();
        }
    }

    /// <summary>
    /// The mean of 20 frames, in seconds; Run then takes the least of its 12 rounds.
    /// </summary>
    private static double Time(Action frame)
    {
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++)
            frame();
        return Stopwatch.GetElapsedTime(start).TotalSeconds / Frames;
    }

    private static void Stand(SceneObject root, int number, Mesh mesh)
    {
        var figure = new SceneObject($"figure {number}", root);
        figure.Placement.LocalPosition = new Vector3(number % 10 * 1.2f - 5.4f, 0, number / 10 * 1.5f - 3);
        var bones = new SceneObject[Bones];
        var inverse = new Matrix4x4[Bones];
        for (int i = 0; i < Bones; i++)
        {
            // Each bone hangs on the one before, and all have the same name, so that the paths in
            // MakeSway lead to them.
            bones[i] = new SceneObject("bone", i == 0 ? figure : bones[i - 1]);
            bones[i].Placement.LocalPosition = new Vector3(0, i == 0 ? 0 : 1.7f / Bones, 0);
            // Undoes the bone's height at rest. Bone 12 is 12 steps of 1.7 / 24 up, at 0.85, and
            // its matrix goes down by 0.85, so an unbent chain leaves the mesh as it is.
            inverse[i] = Matrix4x4.CreateTranslation(0, -1.7f / Bones * i, 0);
        }
        figure.Add(new SkinnedRenderer { Mesh = mesh, InverseBind = inverse, Bones = bones, RootBone = bones[0] });
        // The last value runs from 0.8 to 1.2 over five figures, so that neighbours don't move
        // alike.
        figure.Add<ClipPlayer>().Play(Sway, repeat: true, 0.8f + number % 5 * 0.1f);
    }

    /// <summary>A tall soft tube around a chain of bones.</summary>
    private static Mesh MakeFigure(int sides, int rings)
    {
        var positions = new List<Vector3>();
        var skin = new List<(byte, byte, byte)>();
        var indices = new List<int>();
        // One ring more than there are bands between them, as a band needs an edge below and
        // above.
        for (int ring = 0; ring <= rings; ring++)
        {
            // The radius is 0.12 at both ends and 0.42 in the middle. The place along the chain
            // runs from 0 to 23.
            float height = ring / (float)rings, radius = 0.12f + 0.3f * MathF.Sin(height * MathF.PI),
                along = height * (Bones - 1);
            for (int side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                positions.Add(new Vector3(radius * cos, height * 1.7f, radius * sin));
                int bone = (int)along;
                // Two bones and the share of the first, out of 255; the shader gives the rest to
                // the second. Halfway up, the place is 11.5, so bones 11 and 12 share with 127 for
                // bone 11. At the top both are bone 23.
                skin.Add(((byte)bone, (byte)Math.Min(bone + 1, Bones - 1), (byte)(255 * (1 - along + bone))));
                if (ring == rings)
                    continue;
                // The remainder joins the last side to the first and closes the tube.
                int a = ring * sides + side, b = ring * sides + (side + 1) % sides;
                // The order of the corners decides which side is the front; BareLoop culls the
                // back and takes clockwise as the front.
                indices.AddRange([a, a + sides, b + sides, a, b + sides, b]);
            }
        }
        uint[] colors = [.. positions.Select(at => new Color(0.3f + at.Y / 3, 0.5f, 0.8f).Packed)];
        return new Mesh { Positions = [.. positions], Colors = colors, Skin = [.. skin], Indices = [.. indices] }.ComputeNormals()
            .Measure();
    }

    private static AnimationClip MakeSway()
    {
        // The last key equals the first, so the clip repeats without a jump.
        float[] times = [0, 0.25f, 0.5f, 0.75f, 1];
        string path = "bone";
        var tracks = new AnimationClip.Track[Bones];
        for (int i = 0; i < Bones; i++)
        {
            // Each bone turns by 0.04 against its parent, so the turns add up along the chain to
            // 0.96 radians at the top, about 55 degrees.
            Quaternion left = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, 0.04f), right = Quaternion.Conjugate(left);
            tracks[i] = new AnimationClip.Track
            {
                Path = path, Rotations = new(times, [Quaternion.Identity, left, Quaternion.Identity, right, Quaternion.Identity])
            };
            // One level deeper for the next bone: the third has the path bone/bone/bone.
            path += "/bone";
        }
        return new AnimationClip { Name = "sway", Tracks = tracks, Length = 1 };
    }

    /// <summary>The least that puts these triangles on the screen: one program, still poses, no questions.</summary>
    private sealed class BareLoop
    {
        private readonly Gpu _gpu;
        private readonly Shader _shader;
        private readonly int _bonesPlace;
        private readonly (Mesh Mesh, Vector4[] Pose)[] _figures;

        public BareLoop(Gpu gpu, Camera eye, List<SkinnedRenderer> figures)
        {
            _gpu = gpu;
            _shader = new Shader(gpu, Vertex, Fragment);
            _bonesPlace = _shader.Find("bones");
            _shader.Use();
            // Set only once, so the camera must stay where it is after this.
            _shader.Set(_shader.Find("viewProjection"), eye.View * eye.Projection);
            _figures = [.. figures.Select(figure => (figure.Mesh, PoseOf(figure)))];
        }

        public void Draw()
        {
            GL gl = _gpu.Gl;
            // Clears and sets its states in each call, because a frame of the engine in between
            // may have left others.
            gl.ClearColor(0.6f, 0.7f, 0.9f, 1);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            gl.Enable(EnableCap.DepthTest);
            gl.Enable(EnableCap.CullFace);
            gl.Disable(EnableCap.Blend);
            gl.FrontFace(FrontFaceDirection.CW);
            _shader.Use();
            foreach (var (mesh, pose) in _figures)
            {
                _shader.Set(_bonesPlace, pose);
                _gpu.Bind(mesh);
                // The null is an offset of 0 into the index buffer that Bind has chosen, not a
                // missing array.
                gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.Indices.Length, DrawElementsType.UnsignedShort, null);
            }
            SDL.SDL3.SDL_GL_SwapWindow(SDL.SDL3.SDL_GL_GetCurrentWindow());
            // Waits like the engine's frame does, so that both times cover the same work.
            gl.Finish();
        }

        private static Vector4[] PoseOf(SkinnedRenderer figure)
        {
            // Three vectors for each bone are enough, since the fourth column of such a matrix is
            // always 0, 0, 0, 1.
            var pose = new Vector4[Bones * 3];
            for (int i = 0; i < Bones; i++)
            {
                Matrix4x4 m = figure.InverseBind[i] * figure.Bones[i].Placement.World;
                // Each vector holds a column with the shift at its end, so that its dot product
                // with the position and a 1 gives one coordinate. The shader relies on this
                // layout.
                pose[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
                pose[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
                pose[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
            }
            return pose;
        }

        /// <summary>
        /// Mixes the vectors of the two bones by the share and takes one dot product for each axis.
        /// The light comes from above: a normal of length 1 gives a brightness from 0.2 when it
        /// points down to 1 when it points up.
        /// </summary>
        private const string Vertex = """
            layout(location = 0) in vec3 position;
            layout(location = 1) in vec4 normal;
            layout(location = 2) in vec4 color;
            layout(location = 4) in vec4 skin;
            uniform mat4 viewProjection;
            uniform vec4 bones[72];
            out vec4 shade;

            void main()
            {
                vec4 at = vec4(position, 1.0);
                int a = int(skin.x) * 3, b = int(skin.y) * 3;
                float w = skin.z / 255.0;
                vec4 x = mix(bones[b], bones[a], w), y = mix(bones[b + 1], bones[a + 1], w),
                    z = mix(bones[b + 2], bones[a + 2], w);
                gl_Position = viewProjection * vec4(dot(at, x), dot(at, y), dot(at, z), 1.0);
                shade = vec4(color.rgb * (0.6 + 0.4 * dot(normal.xyz, y.xyz)), 1.0);
            }
            """;

        private const string Fragment = """
            in vec4 shade;
            out vec4 result;
            void main() { result = shade; }
            """;
    }
}
