/*
 * Builds a binary glTF file in memory from two chunks: the JSON of Description and the numbers it
 * refers to. Make writes the numbers first, in the order of the bufferViews, and then puts the
 * header and both chunks together. Offsets and counts stand in Description by hand, so a change to
 * the numbers needs a matching change there.
 */
using System.Text;

namespace OrrinKRAE.Engine.Tests;

/// <summary>
/// The smallest figure that bends: a green strip one metre high, whose upper end hangs on a bone that a clip moves two
/// metres to the right within a second, while the lower end stays.
/// </summary>
public static class SmallModel
{
    private const string Description = """
        { "asset": { "version": "2.0" }, "scene": 0, "scenes": [ { "nodes": [ 0, 2 ] } ],
          "nodes": [ { "name": "foot", "children": [ 1 ] }, { "name": "head", "translation": [ 0, 1, 0 ] },
            { "name": "strip", "mesh": 0, "skin": 0 } ],
          "meshes": [ { "primitives": [ { "attributes": { "POSITION": 0, "JOINTS_0": 1, "WEIGHTS_0": 2 },
            "indices": 3, "material": 0 } ] } ],
          "materials": [ { "pbrMetallicRoughness": { "baseColorFactor": [ 0, 1, 0, 1 ] },
            "extensions": { "KHR_materials_unlit": {} } } ],
          "skins": [ { "joints": [ 0, 1 ], "inverseBindMatrices": 4 } ],
          "animations": [ { "name": "lean", "channels": [ { "sampler": 0, "target": { "node": 1, "path": "translation" } } ],
            "samplers": [ { "input": 5, "output": 6 } ] } ],
          "buffers": [ { "byteLength": 256 } ],
          "bufferViews": [ { "buffer": 0, "byteLength": 48 }, { "buffer": 0, "byteOffset": 48, "byteLength": 16 },
            { "buffer": 0, "byteOffset": 64, "byteLength": 16 },
            { "buffer": 0, "byteOffset": 80, "byteLength": 12 }, { "buffer": 0, "byteOffset": 92, "byteLength": 128 },
              { "buffer": 0, "byteOffset": 220, "byteLength": 8 },
            { "buffer": 0, "byteOffset": 228, "byteLength": 24 } ],
          "accessors": [ { "bufferView": 0, "componentType": 5126, "count": 4, "type": "VEC3" },
            { "bufferView": 1, "componentType": 5121, "count": 4, "type": "VEC4" },
            { "bufferView": 2, "componentType": 5121, "normalized": true, "count": 4, "type": "VEC4" },
              { "bufferView": 3, "componentType": 5123, "count": 6, "type": "SCALAR" },
            { "bufferView": 4, "componentType": 5126, "count": 2, "type": "MAT4" },
              { "bufferView": 5, "componentType": 5126, "count": 2, "type": "SCALAR" },
            { "bufferView": 6, "componentType": 5126, "count": 2, "type": "VEC3" } ] }
        """;

    /// <param name="right">A piece of the description that is exchanged, to get a faulty one.</param>
    public static byte[] Make(string right = " ", string wrong = " ")
    {
        var numbers = new MemoryStream();
        using var to = new BinaryWriter(numbers);
        void Floats(params float[] values) => Array.ForEach(values, to.Write);
        // The file's world is right-handed: from the front, its x goes to the left.
        Floats(0.2f, 0, 0, -0.2f, 0, 0, -0.2f, 1, 0, 0.2f, 1, 0);
        // Four joint numbers to a corner: the lower two corners hang on joint 0, the upper two on
        // joint 1. The weights that follow are normalized, so 255 is a full 1.
        to.Write([0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0]);
        to.Write([255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0, 255, 0, 0, 0]);
        // Two triangles make the strip. The loop variable is a short, so each index takes the two
        // bytes that the description gives it.
        foreach (short corner in new short[] { 0, 1, 2, 0, 2, 3 })
            to.Write(corner);
        Floats(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1);
        // Undoes the head's rest position, one up, by moving one down. Matrices are written column
        // by column, so the move stands in the last four numbers.
        Floats(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, -1, 0, 1);
        Floats(0, 1);
        // The height stays 1 while x goes from 0 to -2, which is to the right in this world.
        Floats(0, 1, 0, -2, 1, 0);

        // By default a space is exchanged for a space, so nothing changes. Otherwise each
        // occurrence is exchanged, and the lengths are taken afterwards, so they fit a longer or
        // shorter text too.
        byte[] text = Encoding.ASCII.GetBytes(Description.Replace(right, wrong));
        var file = new MemoryStream();
        using var all = new BinaryWriter(file);
        all.Write("glTF"u8);
        all.Write(2);
        // 28 is the header of 12 bytes and the 8 bytes of length and type before each of the two
        // chunks.
        all.Write((int)(28 + text.Length + numbers.Length));
        all.Write(text.Length);
        all.Write("JSON"u8);
        all.Write(text);
        all.Write((int)numbers.Length);
        all.Write("BIN\0"u8);
        all.Write(numbers.ToArray());
        return file.ToArray();
    }
}
