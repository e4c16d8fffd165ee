using System.Buffers;
using System.Text;
using Google.Protobuf;
using Google.Protobuf.Reflection;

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
            byte[] whole = data.ToArray();
            MendTexts(message.Descriptor, whole, 0, whole.Length);
            message.MergeFrom(new CodedInputStream(whole));
            return message;
        }
    }

    /// <summary>
    /// Some servers cut names after so many bytes, be it in the middle of a letter. What is left of that becomes question marks:
    /// it must not cost all that came with it. No message holds another one of its own kind, so this goes only a few steps deep.
    /// </summary>
    internal static void MendTexts(MessageDescriptor type, byte[] message, int from, int length)
    {
        var input = new CodedInputStream(message, from, length);
        while (input.ReadTag() is not 0 and uint tag && WireFormat.GetTagWireType(tag) != WireFormat.WireType.EndGroup)
        {
            if (WireFormat.GetTagWireType(tag) != WireFormat.WireType.LengthDelimited)
            {
                input.SkipLastField();
                continue;
            }
            int size = input.ReadBytes().Length, at = (int)input.Position - size;
            FieldDescriptor? field = type.FindFieldByNumber(WireFormat.GetTagFieldNumber(tag));
            if (field?.FieldType == FieldType.String)
                MendText(message.AsSpan(at, size));
            else if (field?.FieldType == FieldType.Message)
                MendTexts(field.MessageType, message, at, size);
        }
    }

    private static void MendText(Span<byte> text)
    {
        while (text.Length > 0)
        {
            if (Rune.DecodeFromUtf8(text, out _, out int size) != OperationStatus.Done)
                text[..size].Fill((byte)'?');
            text = text[size..];
        }
    }
}
