/*
 * Splits a glTF binary into its JSON description and its block of numbers, then hands out typed
 * arrays from the block. The constructor walks the chunks once, sets Root and _numbers and refuses
 * a file whose buffers or images name a uri. After that the typed readers go through Read, which
 * follows an accessor to its view, checks kind, shape and range, and copies. Broken ranges and
 * missing entries end in InvalidDataException. The static helpers read single fields and serve
 * other classes too.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>
/// The two halves of a glTF binary: the description and the numbers. Every range is checked, and nothing outside the
/// file is ever opened.
/// </summary>
internal sealed class GltfData
{
    private const uint Magic = 0x46546C67;
    private const uint JsonChunk = 0x4E4F534A;
    private const uint BinaryChunk = 0x004E4942;

    private readonly byte[] _numbers = [];

    public GltfData(byte[] file)
    {
        // 20 bytes are the 12 of the file's header and the 8 that head the first chunk, its length
        // and its kind.
        if (file.Length < 20 || BinaryPrimitives.ReadUInt32LittleEndian(file) != Magic)
            throw new InvalidDataException("this is no glTF binary");
        JsonElement? root = null;
        for (int at = 12; at + 8 <= file.Length;)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(file.AsSpan(at));
            uint kind = BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(at + 4));
            // Subtracting from the file's length can't overflow, as adding to a huge length could.
            // In a file of 100 bytes the chunk at 12 may hold at most 80.
            if (length < 0 || length > file.Length - at - 8)
                throw new InvalidDataException("the glTF binary ends early");
            // The parsed description keeps using the file's own bytes, so the array must not
            // change while Root is in use; the numbers are copied out. Chunks of another kind are
            // passed over.
            if (kind == JsonChunk)
                root = JsonDocument.Parse(file.AsMemory(at + 8, length)).RootElement;
            else if (kind == BinaryChunk)
                _numbers = file[(at + 8)..(at + 8 + length)];
            at += 8 + length;
        }
        Root = root ?? throw new InvalidDataException("the glTF binary has no description");
        // An embedded data uri is refused as well, since the mere presence of the field decides.
        foreach (string kind in (ReadOnlySpan<string>)["buffers", "images"])
        {
            foreach (JsonElement part in List(Root, kind))
            {
                if (part.TryGetProperty("uri", out _))
                    throw new InvalidDataException("the glTF binary points to other files");
            }
        }
    }

    public JsonElement Root { get; }

    public JsonElement Item(string list, int index)
    {
        // An absent list becomes an undefined element, which fails the test for an array and so
        // ends in the same exception as a bad index.
        JsonElement items = Root.TryGetProperty(list, out JsonElement found) ? found : default;
        return items.ValueKind == JsonValueKind.Array && index >= 0 && index < items.GetArrayLength()
            ? items[index]
            : throw new InvalidDataException($"there is no {index} in {list}");
    }

    public static IEnumerable<JsonElement> List(JsonElement parent, string name) =>
        parent.TryGetProperty(name, out JsonElement list) && list.ValueKind == JsonValueKind.Array ? list.EnumerateArray() : [];

    public static string Text(JsonElement parent, string name) =>
        parent.TryGetProperty(name, out JsonElement text) && text.ValueKind == JsonValueKind.String ? text.GetString()! : "";

    /// <summary>
    /// A number that is no whole int, such as 1.5, gives the fallback, but a value of another type
    /// throws. The usual fallback of -1 is an index that Item refuses, so a missing reference is
    /// caught there.
    /// </summary>
    public static int Number(JsonElement parent, string name, int fallback = -1) =>
        parent.TryGetProperty(name, out JsonElement number) && number.TryGetInt32(out int value) ? value : fallback;

    public static float Single(JsonElement parent, string name, float fallback) =>
        parent.TryGetProperty(name, out JsonElement value) && value.ValueKind == JsonValueKind.Number
        ? value.GetSingle() : fallback;

    public static float[] Floats(JsonElement parent, string name) =>
        [.. List(parent, name).Select(number => number.GetSingle())];

    public Vector3[] Vectors(int accessor) => Read<Vector3>(accessor, 5126, "VEC3");

    public Vector2[] Pairs(int accessor) => Read<Vector2>(accessor, 5126, "VEC2");

    public Quaternion[] Rotations(int accessor) => Read<Quaternion>(accessor, 5126, "VEC4");

    public Matrix4x4[] Matrices(int accessor) => Read<Matrix4x4>(accessor, 5126, "MAT4");

    public float[] Numbers(int accessor) => Read<float>(accessor, 5126, "SCALAR");

    /// <summary>Four bytes for each element: colours, bone numbers and weights.</summary>
    public uint[] Bytes(int accessor) => Read<uint>(accessor, 5121, "VEC4");

    /// <summary>
    /// Short indices are widened to int. Every other kind goes to the second Read, whose own check
    /// refuses what isn't 5125.
    /// </summary>
    public int[] Indices(int accessor) => Number(Item("accessors", accessor), "componentType") switch
    {
        5123 => Array.ConvertAll(Read<ushort>(accessor, 5123, "SCALAR"), index => (int)index),
        _ => Read<int>(accessor, 5125, "SCALAR"),
    };

    /// <summary>The bytes of a view: an embedded picture.</summary>
    public ReadOnlySpan<byte> View(int view)
    {
        JsonElement description = Item("bufferViews", view);
        int start = Number(description, "byteOffset", 0), length = Number(description, "byteLength", 0);
        // With start known not to be negative the subtraction can't overflow, and a start beyond
        // the end makes it negative, which no length passes. The result is a window onto _numbers,
        // not a copy.
        return start >= 0 && length >= 0 && length <= _numbers.Length - start
            ? _numbers.AsSpan(start, length)
            : throw new InvalidDataException($"view {view} reaches beyond the file");
    }

    private unsafe T[] Read<T>(int accessor, int component, string shape) where T : unmanaged
    {
        JsonElement description = Item("accessors", accessor);
        if (Number(description, "componentType") != component || Text(description, "type") != shape)
            throw new InvalidDataException($"accessor {accessor} is no {shape} of kind {component}");
        JsonElement view = Item("bufferViews", Number(description, "bufferView"));
        // Summed as long, because two large int offsets could wrap round to a valid-looking start.
        long start = Number(view, "byteOffset", 0) + (long)Number(description, "byteOffset", 0);
        int count = Number(description, "count", 0);
        long stride = Number(view, "byteStride", sizeof(T));
        // The last element needs only its own size, not a whole stride: three Vector3 of 12 bytes,
        // 16 apart from byte 4 on, end at 4 + 2 * 16 + 12 = 48.
        if (count < 0 || start < 0 || stride < sizeof(T)
            || start + (count - 1) * stride + (count > 0 ? sizeof(T) : 0) > _numbers.Length)
            throw new InvalidDataException($"accessor {accessor} reaches beyond the file");
        var values = new T[count];
        // Elements without gaps are copied in one go; interleaved ones have to be picked out
        // singly.
        if (stride == sizeof(T))
        {
            MemoryMarshal.Cast<byte, T>(_numbers.AsSpan((int)start, count * sizeof(T))).CopyTo(values);
            return values;
        }
        for (int i = 0; i < count; i++)
            values[i] = MemoryMarshal.Read<T>(_numbers.AsSpan((int)(start + i * stride)));
        return values;
    }
}
