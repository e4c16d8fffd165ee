/*
 * Keeps the OpenGL side of textures and meshes in step with their data in memory. Bind creates the
 * card's object at first use, or again when the handle belongs to another Gpu, and sends the
 * changed rows of a texture. Forget clears the handle at once but only queues the deletion, which
 * BeginFrame carries out. Free may thus be called from any thread, while whatever touches Gl needs
 * the thread that holds the context. Quads take a shorter way: their corners are sent anew with
 * each DrawQuads.
 */
using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace OrrinKRAE.Engine;

/// <summary>
/// The graphics card behind a window: it takes textures and meshes when they are first drawn, and frees what was disposed.
/// </summary>
public sealed unsafe class Gpu
{
    /// <summary>Of the rows of numbers that a card keeps for a shader so many are left for all but bones.</summary>
    private const int OtherRows = 32;

    /// <summary>
    /// Deletions wait here because disposing can happen on a thread without the context.
    /// </summary>
    private readonly ConcurrentQueue<Action<GL>> _waste = new();

    internal Gpu(GL gl)
    {
        Gl = gl;
        Name = gl.GetStringS(StringName.Renderer) ?? "";
        Software = Name.Contains("llvmpipe", StringComparison.OrdinalIgnoreCase)
            || Name.Contains("softpipe", StringComparison.OrdinalIgnoreCase)
            || Name.Contains("swiftshader", StringComparison.OrdinalIgnoreCase);
        // Four components make a row and each bone takes three rows. With 1024 components: 256
        // rows, less 32, divided by 3, leaves 74 bones, unless SkinnedRenderer.MostBones is lower.
        MostBones = Math.Min(SkinnedRenderer.MostBones, (gl.GetInteger(GLEnum.MaxVertexUniformComponents) / 4 - OtherRows) / 3);
        if (Software)
            NativeMemory.KeepFreed();
    }

    internal GL Gl { get; }

    public string Name { get; }

    /// <summary>The main processor draws: it gets lighter work by itself.</summary>
    public bool Software { get; internal set; }

    /// <summary>Some have room for fewer bones of one mesh than others.</summary>
    public int MostBones { get; internal set; }

    /// <summary>How many times something was drawn since the frame began.</summary>
    public int DrawCalls { get; internal set; }

    /// <summary>Frees what was disposed, perhaps by other threads, since the last frame.</summary>
    internal void BeginFrame()
    {
        DrawCalls = 0;
        while (_waste.TryDequeue(out Action<GL>? free))
            free(Gl);
    }

    /// <summary>Frees something when the next frame begins, and never once the window has closed.</summary>
    internal void Free(Action<GL> free) => _waste.Enqueue(free);

    internal void Forget(Texture texture)
    {
        // The handle is copied first, since the queued action runs after the field has become 0.
        uint handle = texture.Handle;
        Free(gl => gl.DeleteTexture(handle));
        // With 0 here, a later Bind creates the texture anew.
        texture.Handle = 0;
    }

    internal void Forget(Mesh mesh)
    {
        // Both are copied for the same reason as a texture's handle.
        var (handle, buffers) = (mesh.Handle, mesh.Buffers);
        Free(gl =>
        {
            gl.DeleteVertexArray(handle);
            gl.DeleteBuffers(buffers);
        });
        (mesh.Handle, mesh.Buffers) = (0, []);
    }

    internal void Bind(Texture texture, int unit = 0)
    {
        // The unit comes first: creating, binding and uploading all work on the active one.
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        if (texture.Handle == 0 || texture.Gpu != this)
            Create(texture);
        Gl.BindTexture(TextureTarget.Texture2D, texture.Handle);
        // The changed rows run from DirtyTop up to, but not including, DirtyBottom; equal values
        // mean nothing to send.
        if (texture.DirtyBottom > texture.DirtyTop)
            Upload(texture);
    }

    /// <summary>
    /// Leaves the mesh's vertex array bound for the draw call that follows.
    /// </summary>
    internal void Bind(Mesh mesh)
    {
        if (mesh.Handle == 0 || mesh.Gpu != this)
            Create(mesh);
        Gl.BindVertexArray(mesh.Handle);
    }

    /// <summary>Gives the bound vertex array two triangles for every four corners.</summary>
    internal void AddQuadIndices(int quads)
    {
        ushort[] indices = new ushort[quads * 6];
        // The second quad gets 4, 5, 6, 4, 6, 7. Sixteen bits reach corner 65535, so 16384 quads
        // are the limit.
        for (int i = 0; i < indices.Length; i++)
            indices[i] = (ushort)(i / 6 * 4 + "012023"[i % 6] - '0');
        // The vertex array remembers this binding, so the caller must have bound its own array
        // before.
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, Gl.GenBuffer());
        Fill(BufferTargetARB.ElementArrayBuffer, indices);
    }

    /// <summary>Draws the first quads of a list with the vertex array that was made for them.</summary>
    internal void DrawQuads<T>(uint array, uint buffer, T[] corners, int count) where T : unmanaged
    {
        Gl.BindVertexArray(array);
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        // Only the used part of the list is sent: 3 quads are 12 corners here and 18 indices
        // below.
        fixed (T* first = corners)
            Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(count * 4 * sizeof(T)), first, BufferUsageARB.StreamDraw);
        Gl.DrawElements(PrimitiveType.Triangles, (uint)count * 6, DrawElementsType.UnsignedShort, null);
        // Unbinding keeps later index buffers from being attached to this array.
        Gl.BindVertexArray(0);
        DrawCalls++;
    }

    /// <summary>
    /// Reserves storage without pixels and marks all rows as changed, so that Bind uploads them
    /// right afterwards.
    /// </summary>
    private void Create(Texture texture)
    {
        texture.Gpu = this;
        texture.Handle = Gl.GenTexture();
        Gl.BindTexture(TextureTarget.Texture2D, texture.Handle);
        Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)texture.Width, (uint)texture.Height, 0,
            PixelFormat.Rgba, PixelType.UnsignedByte, null);
        static int Wrap(PictureEdge edge) => (int)(edge switch
        {
            PictureEdge.Repeats => GLEnum.Repeat,
            PictureEdge.Mirrors => GLEnum.MirroredRepeat,
            _ => GLEnum.ClampToEdge,
        });
        // A filter that reads mipmaps would leave a texture without them incomplete. Software
        // blends within one level only, which reads half as many pixels as blending two.
        var small = (int)(!texture.Mipmaps ? GLEnum.Linear : Software ? GLEnum.LinearMipmapNearest : GLEnum.LinearMipmapLinear);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, Wrap(texture.Edges.X));
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, Wrap(texture.Edges.Y));
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, small);
        Gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        texture.Changed(0, texture.Height);
    }

    private void Upload(Texture texture)
    {
        int top = texture.DirtyTop, rows = texture.DirtyBottom - texture.DirtyTop;
        // Four bytes a pixel, without gaps between rows: at width 256, row 10 begins at byte
        // 10240.
        fixed (byte* pixels = &texture.Pixels[top * texture.Width * 4])
        {
            Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, top, (uint)texture.Width, (uint)rows,
                PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
        }
        // The smaller levels derive from the whole picture, so even one changed row means making
        // them again.
        if (texture.Mipmaps)
            Gl.GenerateMipmap(TextureTarget.Texture2D);
        texture.Clean();
    }

    /// <summary>
    /// Lists that the mesh lacks get no buffer, and their attributes stay disabled in this array.
    /// </summary>
    private void Create(Mesh mesh)
    {
        mesh.Gpu = this;
        mesh.Handle = Gl.GenVertexArray();
        Gl.BindVertexArray(mesh.Handle);
        var buffers = new List<uint>
        {
            Attribute(mesh.Positions, VertexAttribute.Position, 3, VertexAttribPointerType.Float, false),
        };
        if (mesh.Normals is { } normals)
            buffers.Add(Attribute(Array.ConvertAll(normals, PackNormal), VertexAttribute.Normal, 4, VertexAttribPointerType.Byte,
                true));
        if (mesh.Colors is { } colors)
            buffers.Add(Attribute(colors, VertexAttribute.Color, 4, VertexAttribPointerType.UnsignedByte, true));
        if (mesh.Uvs is { } uvs)
            buffers.Add(Attribute(uvs, VertexAttribute.Uv, 2, VertexAttribPointerType.Float, false));
        if (mesh.Skin is { } skin)
        {
            // First bone in the lowest byte, then the second, then the weight; the top byte stays
            // 0. Without normalizing, the shader receives them as numbers from 0 to 255.
            uint[] packed = Array.ConvertAll(skin, bone => bone.First | (uint)bone.Second << 8 | (uint)bone.Weight << 16);
            buffers.Add(Attribute(packed, VertexAttribute.Skin, 4, VertexAttribPointerType.UnsignedByte, false));
        }
        if (mesh.FineSkin is { } fine)
            buffers.Add(Attribute(fine, VertexAttribute.FineSkin, 4, VertexAttribPointerType.UnsignedByte, false));

        uint indices = Gl.GenBuffer();
        buffers.Add(indices);
        // This must happen while the mesh's array is bound, since the array keeps the index
        // buffer.
        Gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indices);
        if (mesh.ShortIndices)
            Fill(BufferTargetARB.ElementArrayBuffer, Array.ConvertAll(mesh.Indices, index => (ushort)index));
        else
            Fill(BufferTargetARB.ElementArrayBuffer, mesh.Indices);
        // Kept so that Forget can delete them together with the array.
        mesh.Buffers = [.. buffers];
    }

    /// <summary>
    /// Makes a buffer with one T per corner and ties it to a place in the bound vertex array. The
    /// pointer call takes whichever array buffer is bound at that moment, so the binding must come
    /// before it.
    /// </summary>
    private uint Attribute<T>(T[] data, uint place, int size, VertexAttribPointerType type, bool normalized) where T : unmanaged
    {
        uint buffer = Gl.GenBuffer();
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        Fill(BufferTargetARB.ArrayBuffer, data);
        Gl.EnableVertexAttribArray(place);
        Gl.VertexAttribPointer(place, size, type, normalized, (uint)sizeof(T), null);
        return buffer;
    }

    /// <summary>
    /// Writes to the buffer now bound to the target, which the caller has to bind first.
    /// </summary>
    private void Fill<T>(BufferTargetARB target, T[] data) where T : unmanaged
    {
        fixed (T* bytes = data)
            Gl.BufferData(target, (nuint)(data.Length * sizeof(T)), bytes, BufferUsageARB.StaticDraw);
    }

    /// <summary>
    /// Expects components from -1 to 1. Going through sbyte and byte keeps a negative's sign bits
    /// out of its neighbours: -1 becomes -127, stored as 0x81.
    /// </summary>
    private static uint PackNormal(System.Numerics.Vector3 normal) =>
        (byte)(sbyte)(normal.X * 127) | (uint)(byte)(sbyte)(normal.Y * 127) << 8 | (uint)(byte)(sbyte)(normal.Z * 127) << 16;
}
