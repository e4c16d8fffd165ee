using System.Buffers.Binary;

namespace Vantor.Client.Wire;

/// <summary>
/// Goes through the fields of a protocol message where they lie, and makes nothing of them: for news that come by
/// thousands. Whoever meets a field that he doesn't know decodes the whole message instead.
/// </summary>
public ref struct FieldReader(ReadOnlySpan<byte> message)
{
    /// <summary>A field begins with a number: its own one, three bits further up, and one of these kinds.</summary>
    public const int Varint = 0, Bytes = 2, Float = 5;

    private readonly ReadOnlySpan<byte> _message = message;
    private int _at;

    public readonly bool AtEnd => _at == _message.Length;

    public ulong ReadVarint()
    {
        ulong value = _message[_at++];
        if (value < 0x80)
            return value;
        value &= 0x7F;
        for (int shift = 7; shift < 70; shift += 7)
        {
            ulong next = _message[_at++];
            value |= (next & 0x7F) << shift;
            if (next < 0x80)
                return value;
        }
        throw new InvalidDataException("a number in a message has no end");
    }

    public float ReadFloat()
    {
        float value = BinaryPrimitives.ReadSingleLittleEndian(_message[_at..]);
        _at += sizeof(float);
        return value;
    }

    public ReadOnlySpan<byte> ReadBytes()
    {
        int length = checked((int)ReadVarint());
        ReadOnlySpan<byte> bytes = _message.Slice(_at, length);
        _at += length;
        return bytes;
    }
}
