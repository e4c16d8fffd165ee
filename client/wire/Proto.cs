using Google.Protobuf;

namespace Vantor.Client.Wire;

/// <summary>
/// The one way in which the client decodes protocol messages: like the servers, it stops quietly at an end-group tag.
/// </summary>
public static class Proto
{
    public static T Decode<T>(byte[] data, int offset, int length) where T : IMessage, new() =>
        Decode<T>(data.AsSpan(offset, length));

    public static T Decode<T>(ReadOnlySpan<byte> data) where T : IMessage, new()
    {
        try
        {
            var message = new T();
            message.MergeFrom(data);
            return message;
        }
        catch (InvalidProtocolBufferException)
        {
            // The quick reader takes the quiet end for an error. This one doesn't, and fails only where something is wrong.
            var message = new T();
            message.MergeFrom(new CodedInputStream(data.ToArray()));
            return message;
        }
    }

    /// <summary>The bytes of this field (1 to 15), when the message holds them and nothing else.</summary>
    public static bool TryOnlyBytes(int field, ReadOnlySpan<byte> data, out ReadOnlySpan<byte> bytes)
    {
        bytes = default;
        if (data.Length < 2 || data[0] != (byte)WireFormat.MakeTag(field, WireFormat.WireType.LengthDelimited))
            return false;
        uint length = 0;
        for (int at = 1, shift = 0; at < data.Length && shift < 28; at++, shift += 7)
        {
            length |= (uint)(data[at] & 0x7F) << shift;
            if (data[at] < 0x80)
            {
                bytes = data[(at + 1)..];
                return bytes.Length == length;
            }
        }
        return false;
    }
}
