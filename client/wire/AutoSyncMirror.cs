using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Vantor.Client.Wire;

/// <summary>
/// One record that the server keeps in step by sending what changed. The changes go into an untyped tree; the typed
/// record is made from it when somebody reads it, at most once for each change.
/// </summary>
public sealed partial class AutoSyncMirror<T> where T : class, IMessage<T>, new()
{
    private const int VersionField = 1;
    private const int ResetField = 2;

    private readonly MessageParser<T> _parser;
    private readonly Node _root;
    private T? _value;

    public AutoSyncMirror(MessageParser<T> parser)
    {
        _parser = parser;
        _root = new Node(new T().Descriptor);
    }

    /// <summary>The version of the last increment that named one.</summary>
    public long Version { get; set; }

    /// <summary>How many increments were applied.</summary>
    public int Changes { get; set; }

    public T Value => _value ??= Read(_root);

    public void Apply(byte[] increment)
    {
        // What can't be read must not spoil the record, nor change half of it: it is tried on an empty one first.
        var trial = new Node(_root.Descriptor);
        trial.ApplyIncrement(increment);
        Read(trial);
        if (_root.ApplyIncrement(increment) is { } version)
            Version = version;
        _value = null;
        Changes++;
    }

    private T Read(Node record)
    {
        byte[] bytes = record.ToBytes();
        try
        {
            return _parser.ParseFrom(bytes);
        }
        catch (InvalidProtocolBufferException)
        {
            Proto.MendTexts(record.Descriptor, bytes, 0, bytes.Length);
            return _parser.ParseFrom(bytes);
        }
    }

    private static bool IsMessage(FieldDescriptor field) => field.FieldType == FieldType.Message;
}
