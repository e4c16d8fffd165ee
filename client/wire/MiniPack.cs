using System.Buffers.Binary;
using System.Collections;
using System.Text;

namespace Vantor.Client.Wire;

/// <summary>
/// MessagePack, as the servers speak it. Integers come back as 64-bit signed numbers (an uint 64 as an unsigned one),
/// lists as arrays, maps as dictionaries, extensions as null.
/// </summary>
public static partial class MiniPack
{
    public static byte[] Serialize(object? value) => SerializeAll(value);

    /// <summary>Several values back to back, without an array around them.</summary>
    public static byte[] SerializeAll(params ReadOnlySpan<object?> values)
    {
        var stream = new MemoryStream();
        foreach (object? value in values)
            Write(stream, value);
        return stream.ToArray();
    }

    /// <summary>The first value of the data.</summary>
    public static object? Deserialize(byte[] data) => new Reader(data, 0).Read();

    public static object? Get(object? map, string key) =>
        map is Dictionary<object, object?> entries && entries.TryGetValue(key, out object? value) ? value : null;

    public static void Write(Stream stream, object? value)
    {
        switch (value)
        {
            case null:
                stream.WriteByte(0xC0);
                break;
            case bool truth:
                stream.WriteByte(truth ? (byte)0xC3 : (byte)0xC2);
                break;
            case string text:
                WriteString(stream, text);
                break;
            case byte[] bytes:
                WriteSized(stream, 0xC4, bytes.Length);
                stream.Write(bytes);
                break;
            case float number:
                WriteBig(stream, 0xCA, BitConverter.SingleToUInt32Bits(number), 4);
                break;
            case double number:
                WriteBig(stream, 0xCB, BitConverter.DoubleToUInt64Bits(number), 8);
                break;
            case ulong or uint or ushort or byte:
                WriteUnsigned(stream, Convert.ToUInt64(value, null));
                break;
            case long or int or short:
                WriteSigned(stream, Convert.ToInt64(value, null));
                break;
            case IDictionary map:
                WriteCount(stream, 0x80, 0xDE, map.Count);
                foreach (DictionaryEntry entry in map)
                {
                    Write(stream, entry.Key);
                    Write(stream, entry.Value);
                }
                break;
            case IList list:
                WriteCount(stream, 0x90, 0xDC, list.Count);
                foreach (object? element in list)
                    Write(stream, element);
                break;
            default:
                throw new NotSupportedException($"MiniPack cannot write {value.GetType().Name}");
        }
    }

    private static void WriteString(Stream stream, string text)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        if (bytes.Length < 32)
            stream.WriteByte((byte)(0xA0 | bytes.Length));
        else
            WriteSized(stream, 0xD9, bytes.Length);
        stream.Write(bytes);
    }

    /// <summary>A length in one, two or four bytes, behind the type byte that says which.</summary>
    private static void WriteSized(Stream stream, byte type, int length)
    {
        if (length < 0x100)
            WriteBig(stream, type, (ulong)length, 1);
        else if (length < 0x10000)
            WriteBig(stream, (byte)(type + 1), (ulong)length, 2);
        else
            WriteBig(stream, (byte)(type + 2), (ulong)length, 4);
    }

    private static void WriteCount(Stream stream, byte small, byte type, int count)
    {
        if (count < 16)
            stream.WriteByte((byte)(small | count));
        else if (count < 0x10000)
            WriteBig(stream, type, (ulong)count, 2);
        else
            WriteBig(stream, (byte)(type + 1), (ulong)count, 4);
    }

    private static void WriteUnsigned(Stream stream, ulong value)
    {
        if (value <= 0x7F)
            stream.WriteByte((byte)value);
        else if (value <= byte.MaxValue)
            WriteBig(stream, 0xCC, value, 1);
        else if (value <= ushort.MaxValue)
            WriteBig(stream, 0xCD, value, 2);
        else if (value <= uint.MaxValue)
            WriteBig(stream, 0xCE, value, 4);
        else
            WriteBig(stream, 0xCF, value, 8);
    }

    private static void WriteSigned(Stream stream, long value)
    {
        if (value >= 0)
            WriteUnsigned(stream, (ulong)value);
        else if (value >= -32)
            stream.WriteByte((byte)value);
        else if (value >= sbyte.MinValue)
            WriteBig(stream, 0xD0, (ulong)value, 1);
        else if (value >= short.MinValue)
            WriteBig(stream, 0xD1, (ulong)value, 2);
        else if (value >= int.MinValue)
            WriteBig(stream, 0xD2, (ulong)value, 4);
        else
            WriteBig(stream, 0xD3, (ulong)value, 8);
    }

    /// <summary>The type byte, then the low bytes of the value, the highest first.</summary>
    private static void WriteBig(Stream stream, byte type, ulong value, int size)
    {
        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteUInt64BigEndian(bytes, value);
        stream.WriteByte(type);
        stream.Write(bytes[(8 - size)..]);
    }
}
