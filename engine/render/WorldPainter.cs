/*
 * Renders a scene through OpenGL, one picture per camera. The public Draw sets up the surface; for
 * each camera the private Draw collects visible renderers into _items, sorts them by key and calls
 * each one with this painter. The internal drawing methods all go through Use, which picks a
 * shader variant and applies the material. _program, _material, _mirrored and _pass mirror what
 * OpenGL currently holds, so state changed behind their back during a picture would be missed.
 * _pose and _quads are scratch memory that must be filled and drawn before the next user
 * overwrites them.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace OrrinKRAE.Engine;

/// <summary>
/// Draws what a camera sees, in few changes of state: by queue number, covering things by material, blended ones from far to
/// near.
/// </summary>
public sealed unsafe partial class WorldPainter : IDisposable
{
    /// <summary>
    /// Bounds one batch: 4096 quads are 16384 corners, and asking Quads for more throws because the
    /// span would leave the array.
    /// </summary>
    private const int MostQuads = 4096;

    /// <summary>The edges of the world are smoothed by so many samples, and less in a window whose pixels are many.</summary>
    private const int Samples = 4, FewSamples = 2, ManyPixels = 4_000_000;

    /// <summary>
    /// Takes the place of a missing picture on shining materials; multiplying by white leaves their
    /// colours as they are.
    /// </summary>
    private static readonly Texture White = new(1, 1, [255, 255, 255, 255]);

    private readonly Gpu _gpu;
    private readonly GL _gl;
    /// <summary>
    /// Indexed by the Kinds bits, whose seven flags give 0 to 127; another flag needs twice the
    /// room.
    /// </summary>
    private readonly Program?[] _programs = new Program?[128];
    private readonly Vector4[] _planes = new Vector4[6];
    private readonly Matrix4x4[] _pose = new Matrix4x4[SkinnedRenderer.MostBones];
    private readonly Vector4[] _bones = new Vector4[SkinnedRenderer.MostBones * 3];
    private readonly QuadVertex[] _quads = new QuadVertex[MostQuads * 4];
    private readonly RenderTarget _smooth = new(0, 0);
    private readonly uint _quadArray;
    private readonly uint _quadBuffer;
    private Item[] _items = new Item[256];
    private Scene _scene = null!;
    private Camera _camera = null!;
    private Matrix4x4 _viewProjection;
    private Program? _program;
    private Material? _material;
    private bool _mirrored;
    /// <summary>
    /// Raised before each picture, so it is 1 for the first one and differs from the 0 of a new
    /// Program, which makes that program take its camera values.
    /// </summary>
    private int _pass;

    internal WorldPainter(Gpu gpu)
    {
        _gpu = gpu;
        _gl = gpu.Gl;
        (_quadArray, _quadBuffer) = MakeQuads();
    }

    /// <summary>Draws every camera of the scene: those with a target of their own first.</summary>
    public void Draw(Scene scene, Vector2 window)
    {
        // Targets come before the window, so a window camera that shows such a picture gets this
        // frame's.
        foreach (Camera camera in scene.Cameras)
        {
            if (camera.Target is { } target)
            {
                target.Begin(_gpu);
                // Must precede Draw, because the camera's projection takes its aspect ratio from
                // PixelSize.
                camera.PixelSize = new Vector2(target.Width, target.Height);
                Draw(scene, camera);
                target.End(_gpu);
            }
        }
        // A software renderer draws straight into the window's framebuffer and skips the
        // multisampled target.
        if (_gpu.Software)
        {
            _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
            _gl.Viewport(0, 0, (uint)window.X, (uint)window.Y);
            DrawWindow(scene, window);
            return;
        }
        // 1920 by 1080 is 2,073,600 pixels and gets 4 samples; 3840 by 2160 is 8,294,400 and gets
        // 2.
        _smooth.Samples = window.X * window.Y > ManyPixels ? FewSamples : Samples;
        _smooth.Resize((int)window.X, (int)window.Y);
        _smooth.Begin(_gpu);
        DrawWindow(scene, window);
        _smooth.End(_gpu);
        _smooth.Show(_gpu);
    }

    public void Dispose() => _smooth.Dispose();

    private void DrawWindow(Scene scene, Vector2 window)
    {
        foreach (Camera camera in scene.Cameras)
        {
            if (camera.Target is null)
            {
                camera.PixelSize = window;
                Draw(scene, camera);
            }
        }
    }

    private void Draw(Scene scene, Camera camera)
    {
        _scene = scene;
        _camera = camera;
        _viewProjection = camera.View * camera.Projection;
        // Forgetting program and material makes the first Use set everything again, and the new
        // pass number makes each program reload its camera values once.
        _program = null;
        _material = null;
        _pass++;

        Color clear = camera.Background;
        // Clearing obeys the depth mask, and a blended material drawn last leaves it off; without
        // this line the old depths would stay.
        _gl.DepthMask(true);
        _gl.ClearColor(clear.R, clear.G, clear.B, clear.A);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        // Set together with _mirrored, which has to agree with OpenGL's winding for DrawTriangles
        // to notice changes.
        _gl.FrontFace(FrontFaceDirection.CW);
        _mirrored = false;

        int count = Gather();
        _items.AsSpan(0, count).Sort(static (a, b) => a.Key.CompareTo(b.Key));
        for (int i = 0; i < count; i++)
            _items[i].Renderer.Draw(this, camera);
        // Drops the references, so that the array doesn't keep removed renderers alive until it is
        // overwritten.
        _items.AsSpan(0, count).Clear();
        _gl.BindVertexArray(0);
    }

    /// <summary>Everything inside the view, with its place in the order.</summary>
    private int Gather()
    {
        SetPlanes();
        Placement eye = _camera.Object.Placement;
        Vector3 at = eye.Position, forward = eye.Forward;
        int count = 0;
        foreach (Renderer renderer in _scene.Renderers)
        {
            // The shift binds tighter than the and: layer 3 tests bit 3 of the mask.
            if ((_camera.Mask >> renderer.Object.Layer & 1) == 0)
                continue;
            Bounds box = renderer.WorldBounds;
            if (!Sees(box))
                continue;
            if (count == _items.Length)
                Array.Resize(ref _items, count * 2);
            Material material = renderer.Material;
            float depth = Vector3.Dot(box.Center - at, forward);
            // Covering things sort by the material's hash, which puts equal materials side by side
            // so that Use can return early. Blended ones sort by depth in thousandths, subtracted
            // so that far comes first: depth 10 gives 4,293,957,295 and depth 5 gives
            // 4,293,962,295. The added million keeps order for centres up to 1000 units behind the
            // eye.
            long order = material.Blend is null
                ? RuntimeHelpers.GetHashCode(material)
                : uint.MaxValue - (uint)Math.Clamp(depth * 1000 + 1e6f, 0, 4e9f);
            // The queue fills the upper 32 bits, so it outweighs material and depth.
            _items[count++] = new Item((long)material.Queue << 32 | order, renderer);
        }
        return count;
    }

    /// <summary>
    /// Takes the six planes of the view from the matrix's columns, since points are row vectors
    /// here. A point is inside when its dot product with each plane is not negative, which states
    /// -w &lt;= x &lt;= w, -w &lt;= y &lt;= w and 0 &lt;= z &lt;= w. The planes aren't normalized;
    /// Sees needs only the sign.
    /// </summary>
    private void SetPlanes()
    {
        Matrix4x4 m = _viewProjection;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (_planes[0], _planes[1], _planes[2], _planes[3], _planes[4], _planes[5]) = (w + x, w - x, w + y, w - y, z, w - z);
    }

    /// <summary>
    /// Tests the box corner that lies farthest along each plane's normal. For the plane x &gt;= 0,
    /// a box with centre -1 and half size 2 gives 1 and stays; half size 0.5 gives -0.5 and it is
    /// dropped. A box outside near an edge of the view may still pass, which costs a draw but hides
    /// nothing.
    /// </summary>
    private bool Sees(in Bounds box)
    {
        Vector3 center = box.Center, half = box.Size / 2;
        foreach (Vector4 plane in _planes)
        {
            var normal = new Vector3(plane.X, plane.Y, plane.Z);
            if (Vector3.Dot(normal, center) + plane.W + Vector3.Dot(Vector3.Abs(normal), half) < 0)
                return false;
        }
        return true;
    }

    internal int MostBones => _gpu.MostBones;

    /// <summary>
    /// Hands out the shared array itself, still holding earlier values; DrawSkinned reads its
    /// matrices from here.
    /// </summary>
    internal Span<Matrix4x4> Pose(int bones) => _pose.AsSpan(0, bones);

    internal void Draw(Mesh mesh, Material material, in Matrix4x4 world)
    {
        Program program = Use(material);
        program.Shader.Set(program.World, world);
        DrawTriangles(mesh, world);
    }

    /// <summary>
    /// Needs the first matrices of _pose filled, at least one, because the winding for the whole
    /// mesh is judged by bone 0.
    /// </summary>
    internal void DrawSkinned(Mesh mesh, Material material, int bones)
    {
        for (int i = 0; i < bones; i++)
        {
            ref Matrix4x4 m = ref _pose[i];
            // Each bone goes up as three columns, so the shader gets x, y and z with one dot
            // product each. The fourth column is left out, which holds only for matrices without
            // perspective.
            _bones[i * 3] = new Vector4(m.M11, m.M21, m.M31, m.M41);
            _bones[i * 3 + 1] = new Vector4(m.M12, m.M22, m.M32, m.M42);
            _bones[i * 3 + 2] = new Vector4(m.M13, m.M23, m.M33, m.M43);
        }
        Program program = Use(material, Kinds.Skinned | (mesh.FineSkin is null ? 0 : Kinds.Fine));
        program.Shader.Set(program.Bones, _bones.AsSpan(0, bones * 3));
        DrawTriangles(mesh, _pose[0]);
    }

    /// <summary>Room for so many quads of four corners, in world space. Filled by the caller, then drawn.</summary>
    internal Span<QuadVertex> Quads(int count) => _quads.AsSpan(0, count * 4);

    internal void DrawQuads(int count, Material material)
    {
        if (count == 0)
            return;
        Program program = Use(material);
        // The corners are already in world space, so the world matrix must not move them again.
        program.Shader.Set(program.World, Matrix4x4.Identity);
        _gpu.DrawQuads(_quadArray, _quadBuffer, _quads, count);
    }

    /// <summary>
    /// The triple product of the axes is negative when an odd number of them is flipped: scale (-1,
    /// 1, 1) gives -1 and calls for Ccw. OpenGL is told only when this differs from the previous
    /// mesh.
    /// </summary>
    private void DrawTriangles(Mesh mesh, in Matrix4x4 place)
    {
        // What is mirrored turns its triangles the other way.
        if (Vector3.Dot(Vector3.Cross(place.X.AsVector3(), place.Y.AsVector3()), place.Z.AsVector3()) < 0 != _mirrored)
        {
            _mirrored = !_mirrored;
            _gl.FrontFace(_mirrored ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        }
        _gpu.Bind(mesh);
        // The shader multiplies vertex colour by tint, so a mesh without colours gets constant
        // white.
        if (mesh.Colors is null)
            _gl.VertexAttrib4(VertexAttribute.Color, 1f, 1f, 1f, 1f);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.Indices.Length,
            mesh.ShortIndices ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt, null);
        _gpu.DrawCalls++;
    }

    /// <summary>Makes a material the current one, touching only what differs.</summary>
    private Program Use(Material material, Kinds kind = 0)
    {
        bool shining = material.Shading == Shading.Lit && material.Shine != Color.Black,
            cut = material.Cutoff > 0 && material.Blend is null;
        Texture? texture = material.Texture ?? (shining ? White : null);
        // Solid lets the shader skip the picture's alpha, so it is kept for textured materials
        // that neither blend nor cut. A lit, textured, covering material gives 1 + 2 + 8 = 11.
        kind |= (material.Shading == Shading.Lit ? Kinds.Lit : 0) | (texture is null ? 0 : Kinds.Textured)
            | (texture is not null && material.Blend is null && !cut ? Kinds.Solid : 0) | (cut ? Kinds.Cut : 0)
            | (shining ? Kinds.Shining : 0);
        // Variants are built at first use and kept.
        Program program = _programs[(int)kind] ??= new Program(_gpu, kind);
        if (program != _program)
        {
            _program = program;
            // Uniforms belong to a program, so even the same material must be set again after a
            // switch.
            _material = null;
            program.Shader.Use();
            if (program.Pass != _pass)
            {
                program.Pass = _pass;
                program.SetCamera(_scene.Daylight, _camera, _viewProjection);
            }
        }
        // A material changed between two draws in a row that use it keeps its earlier values for
        // the second.
        if (_material == material)
            return program;
        _material = material;
        program.Shader.Set(program.Tint, material.Color);
        // What only adds light fades in the haze; it must not add the haze itself.
        Daylight day = _scene.Daylight;
        // The shader multiplies the fog by this alpha, so 0 turns it off.
        program.Shader.Set(program.Fog,
            (material.Blend is (_, Blend.One) ? Color.Black : day.FogColor) with { A = day.Fog ? 1 : 0 });
        if (cut)
            program.Shader.Set(program.Cutoff, new Vector4(material.Cutoff));
        if (shining)
        {
            program.Shader.Set(program.Shine, material.Shine);
            // Unit 1 is where the Program constructor points shinePicture.
            _gpu.Bind(material.ShineTexture ?? White, 1);
        }
        if (texture is not null)
        {
            _gpu.Bind(texture);
            double time = _scene.Clock.Game;
            // Only the fraction is kept, taken in double before the cast, so a long running clock
            // doesn't make the movement coarse: 1000.25 * 0.5 = 500.125 becomes 0.125.
            program.Shader.Set(program.Flow,
                new Vector4((float)(time * material.Flow.X % 1), (float)(time * material.Flow.Y % 1), 0, 0));
        }
        // The pattern doesn't match null, so covering materials reach the else branch.
        if (material.Blend is var (source, target))
        {
            _gl.Enable(EnableCap.Blend);
            // Alpha has its own factors so that coverage builds up: 0.5 over 0.5 gives 0.75.
            _gl.BlendFuncSeparate(Factor(source), Factor(target), BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        }
        else
        {
            _gl.Disable(EnableCap.Blend);
        }
        // Blended surfaces write no depth, or they would hide what is drawn behind them later.
        _gl.DepthMask(material.Blend is null);
        Switch(EnableCap.DepthTest, material.DepthTest);
        Switch(EnableCap.CullFace, !material.DoubleSided);
        return program;
    }

    private void Switch(EnableCap what, bool on)
    {
        if (on)
            _gl.Enable(what);
        else
            _gl.Disable(what);
    }

    private static BlendingFactor Factor(Blend blend) => blend switch
    {
        Blend.One => BlendingFactor.One,
        Blend.SourceAlpha => BlendingFactor.SrcAlpha,
        _ => BlendingFactor.OneMinusSrcAlpha,
    };

    private (uint Array, uint Buffer) MakeQuads()
    {
        uint array = _gl.GenVertexArray();
        _gl.BindVertexArray(array);
        uint buffer = _gl.GenBuffer();
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        uint size = (uint)sizeof(QuadVertex);
        _gl.EnableVertexAttribArray(VertexAttribute.Position);
        // The vertex array records these settings while it is bound. Offsets 12 and 16 follow
        // QuadVertex: 12 bytes of position, 4 of colour, then uv. Changing its fields means
        // changing these numbers.
        _gl.VertexAttribPointer(VertexAttribute.Position, 3, VertexAttribPointerType.Float, false, size, (void*)0);
        _gl.EnableVertexAttribArray(VertexAttribute.Color);
        _gl.VertexAttribPointer(VertexAttribute.Color, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)12);
        _gl.EnableVertexAttribArray(VertexAttribute.Uv);
        _gl.VertexAttribPointer(VertexAttribute.Uv, 2, VertexAttribPointerType.Float, false, size, (void*)16);

        _gpu.AddQuadIndices(MostQuads);
        _gl.BindVertexArray(0);
        return (array, buffer);
    }

    internal readonly record struct QuadVertex(Vector3 Position, uint Color, Vector2 Uv);

    private readonly record struct Item(long Key, Renderer Renderer);

    /// <summary>What the shader's variants are made for, by the names that stand in it.</summary>
    [Flags]
    private enum Kinds
    {
        Lit = 1,
        Textured = 2,
        Skinned = 4,
        Solid = 8,
        Cut = 16,
        Shining = 32,
        Fine = 64,
    }

    /// <summary>One variant of the shader.</summary>
    private sealed class Program
    {
        private readonly bool _lit;
        private readonly int[] _camera;

        public Program(Gpu gpu, Kinds kind)
        {
            _lit = kind.HasFlag(Kinds.Lit);
            // Each set flag's name becomes an upper case define, so renaming a member of Kinds
            // silently disables its #ifdef in the shader.
            Shader = new Shader(gpu, Vertex, Fragment, [gpu.Software ? "EARLY" : "LATE", $"BONES {gpu.MostBones * 3}",
                .. Enum.GetValues<Kinds>().Where(one => kind.HasFlag(one)).Select(one => $"{one}".ToUpperInvariant())]);
            // A uniform is set on the program in use, so this must come before the sampler's unit.
            Shader.Use();
            Shader.Set(Shader.Find("shinePicture"), 1);
            World = Shader.Find("world");
            Tint = Shader.Find("tint");
            Shine = Shader.Find("shine");
            Cutoff = Shader.Find("cutoff");
            Flow = Shader.Find("flow");
            Fog = Shader.Find("fogColor");
            Bones = Shader.Find("bones");
            // SetCamera addresses these by index, so both orders must stay the same.
            _camera = Array.ConvertAll<string, int>(
                ["viewProjection", "eye", "fogRange", "sun", "sunColor", "skyColor", "groundColor"], Shader.Find);
        }

        public Shader Shader { get; }
        public int World { get; }
        public int Tint { get; }
        public int Shine { get; }
        public int Cutoff { get; }
        public int Flow { get; }
        public int Fog { get; }
        public int Bones { get; }

        /// <summary>The picture for which its camera was last set.</summary>
        public int Pass { get; set; }

        public void SetCamera(Daylight day, Camera camera, in Matrix4x4 viewProjection)
        {
            Shader.Set(_camera[0], viewProjection);
            Shader.Set(_camera[1], new Vector4(camera.Object.Placement.Position, 0));
            // The shader subtracts the start and multiplies by the second value: fog from 20 to
            // 120 gives 0.01, so distance 70 is half fogged. The lower bound prevents a division
            // by zero when start and end meet.
            Shader.Set(_camera[2], new Vector4(day.FogStart, 1 / MathF.Max(0.01f, day.FogEnd - day.FogStart), 0, 0));
            // The light uniforms are declared only under LIT.
            if (!_lit)
                return;
            Shader.Set(_camera[3], new Vector4(day.Sun, 0));
            Shader.Set(_camera[4], day.SunColor);
            Shader.Set(_camera[5], day.SkyColor);
            Shader.Set(_camera[6], day.GroundColor);
        }
    }
}
