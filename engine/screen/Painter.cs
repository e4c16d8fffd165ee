/*
 * Gathers quads in one vertex array and sends them to the graphics card together. A frame runs
 * from Begin through the draw calls to End. Each draw call settles its textures in Take, has Make
 * write corners into the next free place, and lets Keep count them or cut them at the clip. Flush
 * empties the array when a texture must change, when space runs low and at End. Clip and Mask are
 * read as a quad is added, so they may change between calls.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace OrrinKRAE.Engine;

/// <summary>
/// Draws flat things in pixels from the lower left corner: pictures, letters and plain colours, in the order in which
/// they come and in as few calls as possible. Without a graphics card it still counts what it was given.
/// </summary>
public sealed unsafe class Painter
{
    private const int MostQuads = 16000;

    /// <summary>What a quad becomes when it is cut.</summary>
    private const int MostPieces = 3;
    /// <summary>
    /// Added to u to tell the shader where to look: below 2 it reads the picture, below 5 the
    /// letters after taking the 3 off again, and from there on it uses the colour alone. Both must
    /// agree with the numbers in FragmentSource.
    /// </summary>
    private const float Letters = 3;
    private const float Plain = 6;
    /// <summary>
    /// Stands for no mask: the shader reads the mask only where x is above -5.
    /// </summary>
    private static readonly Vector2 Unmasked = new(-9);

    private readonly Gpu? _gpu;
    private readonly Shader? _shader;
    private readonly uint _array;
    private readonly uint _buffer;
    private readonly int _sizePlace;
    private readonly Vertex[] _vertices = new Vertex[MostQuads * 4];
    /// <summary>
    /// A convex quad gains at most one corner at each of the four sides, so it needs eight places
    /// at most.
    /// </summary>
    private readonly Vertex[] _cut = new Vertex[12];
    private readonly Vertex[] _cutNext = new Vertex[12];
    private int _count;
    private Texture? _picture;
    private Texture? _letters;
    private Texture? _mask;
    private Vector2 _size;
    private Vector2 _low;
    private Vector2 _high;

    public Painter(Gpu? gpu)
    {
        _gpu = gpu;
        if (gpu is null)
            return;
        _shader = new Shader(gpu, VertexSource, FragmentSource);
        (_array, _buffer) = MakeArray(gpu.Gl);
        _sizePlace = _shader.Find("size");
    }

    /// <summary>What everything is cut to; the whole screen at first.</summary>
    public Box Clip { get; set; }

    /// <summary>A picture whose alpha cuts what is drawn, and the place where it lies; none at first.</summary>
    public ShapeMask? Mask { get; set; }

    /// <summary>How many quads the last frame held.</summary>
    public int Quads { get; private set; }

    /// <summary>
    /// Does not empty the array, so an earlier frame must have had its End.
    /// </summary>
    public void Begin(Vector2 size)
    {
        _size = size;
        Clip = new Box(0, 0, size.X, size.Y);
        Mask = null;
        Quads = 0;
        if (_gpu is not { } gpu)
            return;
        gpu.Gl.Viewport(0, 0, (uint)size.X, (uint)size.Y);
        // The order of drawing alone decides what covers what. Culling is off as well, because the
        // corners of a mirrored quad run the other way round.
        gpu.Gl.Disable(EnableCap.DepthTest);
        gpu.Gl.Disable(EnableCap.CullFace);
        gpu.Gl.Enable(EnableCap.Blend);
        // The source is added whole, so colours must come with their alpha already multiplied in.
        gpu.Gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
    }

    public void End() => Flush();

    /// <summary>A piece of a picture on an upright box.</summary>
    public void Draw(Texture? picture, in Box box, Vector4 uv, uint color) => Draw(picture,
        new Quad(new(box.Left, box.Bottom), new(box.Left, box.Top), new(box.Right, box.Top), new(box.Right, box.Bottom)),
        uv, color);

    /// <summary>
    /// A piece of a picture on any quad. Without a picture the colour alone. The uv goes left, top, right, bottom.
    /// </summary>
    public void Draw(Texture? picture, in Quad quad, Vector4 uv, uint color)
    {
        Take(ref _picture, picture);
        Add(quad, picture is null ? new Vector4(Plain, 0, Plain, 0) : uv, color);
    }

    /// <summary>
    /// The third corner is given twice, which leaves the quad's other half without area.
    /// </summary>
    public void DrawTriangle(Texture? picture, Vector2 a, Vector2 b, Vector2 c, Vector2 uvA, Vector2 uvB, Vector2 uvC, uint color)
    {
        Take(ref _picture, picture);
        if (picture is null)
            uvA = uvB = uvC = new Vector2(Plain, 0);
        if (Make(new Quad(a, b, c, c), color) is { IsEmpty: false } corners)
        {
            corners[0] = corners[0] with { Uv = uvA };
            corners[1] = corners[1] with { Uv = uvB };
            corners[2] = corners[2] with { Uv = uvC };
            corners[3] = corners[3] with { Uv = uvC };
            Keep(corners);
        }
    }

    public void DrawGlyph(in Glyph glyph, in Quad quad, uint color)
    {
        if (glyph.Texture is not { } page)
            return;
        Take(ref _letters, page);
        Add(quad, glyph.Uv + new Vector4(Letters, 0, Letters, 0), color);
    }

    /// <summary>Makes a texture the one of its kind, and the mask's as well. What needs others is drawn first.</summary>
    private void Take(ref Texture? place, Texture? wanted)
    {
        Texture? mask = Mask?.Texture;
        // One quad may become three, so 15997 is the highest count that can go on without a flush.
        // This must happen before Make, which writes to the place the count points at.
        if (Differ(place, wanted) || Differ(_mask, mask) || _count > MostQuads - MostPieces)
            Flush();
        // After a flush this reads null, since place refers to one of the fields just cleared. A
        // wanted null changes nothing: quads without a texture fit into any batch.
        place = wanted ?? place;
        _mask = mask ?? _mask;
    }

    private static bool Differ(Texture? now, Texture? wanted) => now is not null && wanted is not null && now != wanted;

    private void Add(in Quad quad, Vector4 uv, uint color)
    {
        Span<Vertex> corners = Make(quad, color);
        if (corners.IsEmpty)
            return;
        corners[0] = corners[0] with { Uv = new Vector2(uv.X, uv.W) };
        corners[1] = corners[1] with { Uv = new Vector2(uv.X, uv.Y) };
        corners[2] = corners[2] with { Uv = new Vector2(uv.Z, uv.Y) };
        corners[3] = corners[3] with { Uv = new Vector2(uv.Z, uv.W) };
        Keep(corners);
    }

    /// <summary>Room for four corners, or none when nobody would see them.</summary>
    private Span<Vertex> Make(in Quad quad, uint color)
    {
        if (color == 0)
            return default;
        _low = Vector2.Min(Vector2.Min(quad.A, quad.B), Vector2.Min(quad.C, quad.D));
        _high = Vector2.Max(Vector2.Max(quad.A, quad.B), Vector2.Max(quad.C, quad.D));
        // Only the bounds are tested, so a turned quad may pass here and still lose everything in
        // Cut. Merely touching an edge counts as outside.
        if (_high.X <= Clip.Left || _low.X >= Clip.Right || _high.Y <= Clip.Bottom || _low.Y >= Clip.Top)
            return default;
        Span<Vertex> corners = _vertices.AsSpan(_count * 4, 4);
        corners[0] = Corner(quad.A, color);
        corners[1] = Corner(quad.B, color);
        corners[2] = Corner(quad.C, color);
        corners[3] = Corner(quad.D, color);
        return corners;
    }

    private void Keep(Span<Vertex> corners)
    {
        if (_low.X >= Clip.Left && _high.X <= Clip.Right && _low.Y >= Clip.Bottom && _high.Y <= Clip.Top)
        {
            _count++;
            Quads++;
            return;
        }
        Cut(corners);
    }

    private Vertex Corner(Vector2 at, uint color) => new(at, default, Mask?.Uv(at) ?? Unmasked, color);

    /// <summary>Cuts a quad that lies half outside. What is left has up to eight corners and becomes up to three quads.</summary>
    private void Cut(ReadOnlySpan<Vertex> corners)
    {
        // Copied away first, because the first piece is written over these very corners.
        corners.CopyTo(_cut);
        int count = 4;
        count = CutSide(count, static (at, clip) => at.X - clip.Left);
        count = CutSide(count, static (at, clip) => clip.Right - at.X);
        count = CutSide(count, static (at, clip) => at.Y - clip.Bottom);
        count = CutSide(count, static (at, clip) => clip.Top - at.Y);
        // A fan around corner 0, two triangles to a quad. Eight corners give 0-1-2-3, 0-3-4-5 and
        // 0-5-6-7; with five the last is 0-3-4-0, a single triangle. Fewer than three give
        // nothing.
        for (int i = 1; i + 1 < count; i += 2)
        {
            Span<Vertex> quad = _vertices.AsSpan(_count++ * 4, 4);
            quad[0] = _cut[0];
            quad[1] = _cut[i];
            quad[2] = _cut[i + 1];
            quad[3] = i + 2 < count ? _cut[i + 2] : _cut[0];
            Quads++;
        }
    }

    /// <summary>
    /// Walks around the outline and keeps what lies within one side, for which inside gives the
    /// distance, negative beyond it. The result goes back into _cut, where the next side finds it.
    /// </summary>
    private int CutSide(int count, Func<Vector2, Box, float> inside)
    {
        int made = 0;
        for (int i = 0; i < count; i++)
        {
            ref Vertex a = ref _cut[i];
            ref Vertex b = ref _cut[(i + 1) % count];
            float da = inside(a.Position, Clip), db = inside(b.Position, Clip);
            if (da >= 0)
                _cutNext[made++] = a;
            if (da >= 0 != db >= 0)
            {
                // With da 3 and db -1 the side is crossed at 0.75 of the way. The signs differ
                // here, so the divisor is not 0. The colour needs no blending, as all corners of a
                // quad share it.
                float way = da / (da - db);
                _cutNext[made++] = new Vertex(Vector2.Lerp(a.Position, b.Position, way), Vector2.Lerp(a.Uv, b.Uv, way),
                    Vector2.Lerp(a.Mask, b.Mask, way), a.Color);
            }
        }
        _cutNext.AsSpan(0, made).CopyTo(_cut);
        return made;
    }

    private void Flush()
    {
        if (_gpu is { } gpu && _count > 0)
        {
            _shader!.Use();
            _shader.Set(_sizePlace, new Vector4(_size, 0, 0));
            if (_mask is { } mask)
                gpu.Bind(mask, 2);
            if (_letters is { } letters)
                gpu.Bind(letters, 1);
            if (_picture is { } picture)
                gpu.Bind(picture, 0);
            gpu.DrawQuads(_array, _buffer, _vertices, _count);
        }
        _count = 0;
        _picture = _letters = _mask = null;
    }

    private (uint Array, uint Buffer) MakeArray(GL gl)
    {
        uint array = gl.GenVertexArray();
        gl.BindVertexArray(array);
        uint buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        uint size = (uint)sizeof(Vertex);
        // Position, uv and mask uv are two floats each, at bytes 0, 8 and 16; the four colour
        // bytes follow at 24.
        for (uint part = 0; part < 3; part++)
        {
            gl.EnableVertexAttribArray(part);
            gl.VertexAttribPointer(part, 2, VertexAttribPointerType.Float, false, size, (void*)(part * 8));
        }
        gl.EnableVertexAttribArray(3);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)24);

        _gpu!.AddQuadIndices(MostQuads);
        gl.BindVertexArray(0);

        _shader!.Use();
        _shader.Set(_shader.Find("picture"), 0);
        _shader.Set(_shader.Find("letters"), 1);
        _shader.Set(_shader.Find("mask"), 2);
        return (array, buffer);
    }

    /// <summary>
    /// Goes to the card as it lies in memory, so the order and sizes of its fields must match the
    /// offsets in MakeArray.
    /// </summary>
    private readonly record struct Vertex(Vector2 Position, Vector2 Uv, Vector2 Mask, uint Color);

    /// <summary>
    /// Pixels from 0 to size become -1 to 1: at a width of 800, an x of 200 becomes -0.5.
    /// </summary>
    private const string VertexSource = """
        layout(location = 0) in vec2 position;
        layout(location = 1) in vec2 uv;
        layout(location = 2) in vec2 maskUv;
        layout(location = 3) in vec4 color;
        uniform vec4 size;
        out vec2 vUv;
        out vec2 vMask;
        out vec4 vColor;

        void main()
        {
            gl_Position = vec4(position / size.xy * 2.0 - 1.0, 0.0, 1.0);
            vUv = uv;
            vMask = maskUv;
            vColor = color;
        }
        """;

    /// <summary>
    /// The mask's alpha scales all four channels, not alpha alone, because the blending set in
    /// Begin adds the colour unscaled.
    /// </summary>
    private const string FragmentSource = """
        in vec2 vUv;
        in vec2 vMask;
        in vec4 vColor;
        uniform sampler2D picture;
        uniform sampler2D letters;
        uniform sampler2D mask;
        out vec4 result;

        void main()
        {
            vec4 c = vColor;
            if (vUv.x < 2.0)
                c *= textureLod(picture, vUv, 0.0);
            else if (vUv.x < 5.0)
                c *= textureLod(letters, vUv - vec2(3.0, 0.0), 0.0);
            if (vMask.x > -5.0)
                c *= textureLod(mask, vMask, 0.0).a;
            result = c;
        }
        """;
}
