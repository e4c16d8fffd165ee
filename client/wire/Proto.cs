using Google.Protobuf;

namespace Vantor.Client.Wire;

/// <summary>The one way in which the client decodes protocol messages: like the servers, it stops quietly at an end-group tag.</summary>
public static class Proto
{
    public static T Decode<T>(byte[] data) where T : IMessage, new() => Decode<T>(data, 0, data.Length);

    public static T Decode<T>(byte[] data, int offset, int length) where T : IMessage, new()
    {
        try
        {
            var message = new T();
            message.MergeFrom(data.AsSpan(offset, length));
            return message;
        }
        catch (InvalidProtocolBufferException)
        {
            // The quick reader takes the quiet end for an error. This one doesn't, and fails only where something is wrong.
            var message = new T();
            message.MergeFrom(new CodedInputStream(data, offset, length));
            return message;
        }
    }
}
