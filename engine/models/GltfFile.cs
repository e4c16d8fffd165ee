/*
 * Loads glTF, binary or text, through SharpGLTF and copies accessors into plain arrays. Open tries
 * the file as it is; if that throws, Mend rewrites the JSON so that the library takes it and opens
 * the result. The list methods first try Copy, which takes the raw bytes when encoding and shape
 * match, and leave other forms to the library's slower conversion. Open comes first, as the
 * accessors belong to the model that it returns.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>
/// Opens a glTF file, alone and without a look at any other, and copies the numbers out of it: at once where they stand as
/// they are needed, else one by one.
/// </summary>
internal static class GltfFile
{
    /// <summary>
    /// An accessor without a view takes up no bytes, so the file's length sets no limit to its
    /// count. This does, at 1,048,576 elements.
    /// </summary>
    private const int MostZeros = 1 << 20;

    /// <summary>Stands for the numbers behind the text, in the same file.</summary>
    private const string Inside = "inside";

    /// <summary>The steps of a screen for the strengths of light that files count in, up to 16 bits.</summary>
    private static readonly byte[] Steps =
        [.. Enumerable.Range(0, 4096).Select(i => (byte)Color.FromLight(new Vector4((i * 16 + 7.5f) / 65535)).Packed)];

    public static ModelRoot Open(byte[] file)
    {
        // Any failure leads to the mending, even the one about numbers in another file; Mend opens
        // once more, and what fails then reaches the caller.
        try
        {
            return Open(file, []);
        }
        catch (Exception)
        {
            return Mend(file);
        }
    }

    private static ModelRoot Open(byte[] file, ArraySegment<byte> numbers)
    {
        // What a file keeps elsewhere is missing: no path that it names is ever opened.
        string? elsewhere = null;
        ReadContext context = ReadContext.Create(name =>
        {
            // Mend gives the first buffer this name, so the library asks here for the binary
            // chunk, which the rewritten JSON no longer carries.
            if (name == Inside)
                return numbers;
            elsewhere ??= name;
            return Array.Empty<byte>();
        });
        // Without the library's validation, Copy has to check ranges for itself.
        context.Validation = SharpGLTF.Validation.ValidationMode.Skip;
        ModelRoot model = context.ReadSchema2(new MemoryStream(file));
        // A foreign name alone doesn't condemn the file; a buffer must have stayed empty too. The
        // message gives the first such name.
        return elsewhere is null || !model.LogicalBuffers.Any(buffer => buffer.Content.Length == 0)
            ? model
            : throw new InvalidDataException($"its numbers lie in another file, '{elsewhere}', but only this one is read");
    }

    /// <summary>
    /// Uneven lengths, empty lists, extensions that are unknown or not declared: the library refuses them, but they harm nobody.
    /// </summary>
    private static ModelRoot Mend(byte[] file)
    {
        ArraySegment<byte> text = file, numbers = [];
        if (file.AsSpan().StartsWith("glTF"u8))
        {
            // The second chunk begins where the first one ends: a text of 100 bytes lies at 20 to
            // 119, and the next head at 120.
            text = Chunk(file, 12);
            numbers = Chunk(file, text.Offset + text.Count);
        }
        if (text.AsSpan().IndexOf("\"asset\""u8) < 0)
            throw new InvalidDataException("this is no glTF 2.0 file");
        JsonObject root = JsonNode.Parse(new MemoryStream(file, text.Offset, text.Count))!.AsObject();
        // A buffer that already has a uri keeps it. When there is no binary chunk and the first
        // buffer names no source, the whole list goes, as nothing could fill it.
        if (numbers.Count > 0)
            root["buffers"]![0]!["uri"] ??= Inside;
        else if ((root["buffers"] as JsonArray)?.FirstOrDefault()?["uri"] is null)
            root.Remove("buffers");
        // Must come before the removal below: without the list of required extensions, packed data
        // would pass for plain numbers.
        if ((root["extensionsRequired"] as JsonArray)?.FirstOrDefault(name => $"{name}".Contains("compression")) is { } packed)
            throw new InvalidDataException($"it is packed with {packed}, which is not understood here");
        root.Remove("extensionsRequired");
        var used = new HashSet<string>();
        Tidy(root, used);
        // Declares the extensions that Tidy met in the tree, whatever the file had declared.
        if (used.Count > 0)
            root["extensionsUsed"] = new JsonArray([.. used.Select(name => (JsonNode)name)]);
        return Open(JsonSerializer.SerializeToUtf8Bytes(root), numbers);
    }

    private static ArraySegment<byte> Chunk(byte[] file, int at)
    {
        // Nothing behind the head, or no head at all, counts as an empty chunk. The result is a
        // window onto the file, so its Offset can be used to find the next chunk.
        if (at + 8 >= file.Length)
            return [];
        int length = BitConverter.ToInt32(file, at);
        return length <= file.Length - at - 8
            ? new ArraySegment<byte>(file, at + 8, length) : throw new InvalidDataException("the file is cut short");
    }

    private static void Tidy(JsonNode? node, HashSet<string> extensions)
    {
        foreach (JsonNode? item in node as JsonArray ?? [])
            Tidy(item, extensions);
        // Runs over a copy, because removing a property while enumerating the object would throw.
        // Only empty lists that are properties go; one inside another list stays, so indices don't
        // shift.
        foreach (var (name, part) in (node as JsonObject ?? []).ToArray())
        {
            if (name == "extensions" && part is JsonObject used)
                extensions.UnionWith(used.Select(extension => extension.Key));
            Tidy(part, extensions);
            if (part is JsonArray { Count: 0 })
                node!.AsObject().Remove(name);
        }
    }

    public static Vector3[] Vectors(Accessor list) =>
        Copy<Vector3>(list, EncodingType.FLOAT, DimensionType.VEC3) ?? [.. list.AsVector3Array()];

    public static Vector2[] Pairs(Accessor list) =>
        Copy<Vector2>(list, EncodingType.FLOAT, DimensionType.VEC2) ?? [.. list.AsVector2Array()];

    /// <summary>
    /// Four bytes are read as one uint with the first in the lowest place, so 0x040302FF becomes
    /// (255, 2, 3, 4). Normalized lists are divided by 255; others, such as joint numbers, keep
    /// their values.
    /// </summary>
    public static Vector4[] Fours(Accessor list) =>
        Copy<Vector4>(list, EncodingType.FLOAT, DimensionType.VEC4)
            ?? (Copy<uint>(list, EncodingType.UNSIGNED_BYTE, DimensionType.VEC4) is { } bytes
                ? Array.ConvertAll(bytes, four => new Vector4((byte)four, (byte)(four >> 8), (byte)(four >> 16), four >> 24)
                    / (list.Normalized ? byte.MaxValue : 1))
                : [.. list.AsVector4Array()]);

    /// <summary>
    /// The upper 12 bits choose one of 4096 steps, each worked out for the middle of its 16 values:
    /// 40000 &gt;&gt; 4 is 2500, made for 40007.5. This saves a conversion for each colour. Alpha
    /// is no strength of light and just loses its lower 8 bits.
    /// </summary>
    public static uint[] Colors(Accessor list) =>
        Copy<(ushort R, ushort G, ushort B, ushort A)>(list, EncodingType.UNSIGNED_SHORT, DimensionType.VEC4) is { } colors
            ? Array.ConvertAll(colors, color => Steps[color.R >> 4] | (uint)Steps[color.G >> 4] << 8
                | (uint)Steps[color.B >> 4] << 16 | (uint)color.A >> 8 << 24)
            : [.. list.AsColorArray(1).Select(color => Color.FromLight(color).Packed)];

    /// <summary>Three corners for each triangle, however the piece strings them together.</summary>
    public static int[] Corners(MeshPrimitive piece)
    {
        // Strips, fans, pieces without indices and indices of other encodings fall through to the
        // library, which lists their triangles.
        if (piece is { DrawPrimitiveType: PrimitiveType.TRIANGLES, IndexAccessor: { } list })
        {
            if (Copy<ushort>(list, EncodingType.UNSIGNED_SHORT, DimensionType.SCALAR) is { } small)
                return Array.ConvertAll(small, index => (int)index);
            if (Copy<int>(list, EncodingType.UNSIGNED_INT, DimensionType.SCALAR) is { } large)
                return large;
        }
        return [.. piece.GetTriangleIndices().SelectMany(corners => new[] { corners.A, corners.B, corners.C })];
    }

    /// <summary>None when the numbers stand in another form.</summary>
    private static unsafe T[]? Copy<T>(Accessor list, EncodingType encoding, DimensionType shape) where T : unmanaged
    {
        if (!list.TryGetBufferView(out BufferView view))
            return list.Count <= MostZeros ? null : throw new InvalidDataException("a list has more numbers than the file");
        int stride = view.ByteStride > 0 ? view.ByteStride : sizeof(T);
        // A sparse list keeps its replaced values elsewhere, so the raw bytes alone would be
        // wrong. Null sends the caller to the library.
        if (list.Encoding != encoding || list.Dimensions != shape || list.IsSparse || stride < sizeof(T))
            return null;
        ReadOnlySpan<byte> bytes = view.Content.AsSpan(list.ByteOffset);
        // 1L makes the sum a long, so a huge count can't overflow. An empty list passes and gives
        // an empty array.
        if (list.Count < 0 || (list.Count - 1L) * stride + sizeof(T) > bytes.Length)
            throw new InvalidDataException("a list reaches beyond the file");
        var values = new T[list.Count];
        if (stride == sizeof(T))
            MemoryMarshal.Cast<byte, T>(bytes)[..values.Length].CopyTo(values);
        else
            for (int i = 0; i < values.Length; i++)
                values[i] = MemoryMarshal.Read<T>(bytes[(i * stride)..]);
        return values;
    }
}
