/*
 * Compares two protobuf messages of the same type by reflection and writes only what differs, in a
 * layout of its own. Between writes the version and hands over to WriteChanges, which goes through
 * the fields and calls itself for messages set on both sides. Maps go entry by entry, lists as a
 * whole. Every nested part is first built as its own byte array by Message, because its length has
 * to stand before it.
 */
using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace OrrinKRAE.Server;

/// <summary>
/// Writes what <see cref="AutoSyncMirror{T}"/> reads: the difference between two states of a record. The server sends
/// it after every change.
/// </summary>
public static class SyncIncrement
{
    /// <summary>
    /// These are field numbers inside an update: under Full stands the whole new value, under
    /// Nested only the differences within a message.
    /// </summary>
    private const int Full = 1;
    private const int Nested = 2;

    /// <summary>
    /// Both states must have the same type, since the fields of the later one are used to read the
    /// earlier one too. The version is taken as given; Records.Send counts it.
    /// </summary>
    public static byte[] Between(IMessage before, IMessage after, long version) =>
        Message(output =>
        {
            output.WriteTag(1, WireFormat.WireType.Varint);
            output.WriteInt64(version);
            WriteChanges(output, before, after);
        });

    private static void WriteChanges(CodedOutputStream output, IMessage before, IMessage after)
    {
        foreach (FieldDescriptor field in after.Descriptor.Fields.InFieldNumberOrder())
        {
            object? old = field.Accessor.GetValue(before);
            object? now = field.Accessor.GetValue(after);
            // Field 3 is written as 30, so the lowest number is 10 and none meets the version at
            // 1. This holds in nested differences too, but a message written whole keeps its
            // normal protobuf numbers.
            int number = field.FieldNumber * 10;
            if (field.IsMap)
                WriteMap(output, number, field.MessageType, (IDictionary)old!, (IDictionary)now!);
            else if (Equals(old, now))
                continue;
            else if (field.IsRepeated)
                WriteUpdate(output, number, Full, list => WriteList(list, field, (IList)now!));
            else if (field.FieldType != FieldType.Message)
                WriteScalar(output, number, field, now!);
            else if (old is IMessage oldMessage && now is IMessage nowMessage)
                WriteUpdate(output, number, Nested, inner => WriteChanges(inner, oldMessage, nowMessage));
            else
                WriteBytes(output, number, Message(update => WriteBytes(update, Full, (now as IMessage)?.ToByteArray() ?? [])));
        }
    }

    /// <summary>
    /// A new or changed entry carries its key at 1 and an operation at 2, which holds the value
    /// under Full. The value is written whole even when it is a message: if one stack in a bag
    /// changes its count, its entire pack goes out again. Without a change nothing is written.
    /// </summary>
    private static void WriteMap(CodedOutputStream output, int number, MessageDescriptor entryType,
        IDictionary old, IDictionary now)
    {
        FieldDescriptor keyField = entryType.FindFieldByNumber(1), valueField = entryType.FindFieldByNumber(2);
        foreach (DictionaryEntry entry in now)
        {
            if (old.Contains(entry.Key) && Equals(old[entry.Key], entry.Value))
                continue;
            WriteBytes(output, number, Message(update =>
            {
                WriteScalar(update, 1, keyField, entry.Key);
                WriteBytes(update, 2, Message(operation => WriteValue(operation, Full, valueField, entry.Value!)));
            }));
        }
        foreach (object key in old.Keys)
        {
            // A key without an operation goes.
            if (!now.Contains(key))
                WriteBytes(output, number, Message(update => WriteScalar(update, 1, keyField, key)));
        }
    }

    /// <summary>
    /// Each element gets its own tag 1, numbers too, so they aren't packed. An emptied list leaves
    /// an empty Full update, which still tells it apart from an unchanged one.
    /// </summary>
    private static void WriteList(CodedOutputStream output, FieldDescriptor field, IList elements)
    {
        foreach (object element in elements)
            WriteValue(output, 1, field, element);
    }

    private static void WriteValue(CodedOutputStream output, int number, FieldDescriptor field, object value)
    {
        if (value is IMessage message)
            WriteBytes(output, number, message.ToByteArray());
        else
            WriteScalar(output, number, field, value);
    }

    /// <summary>
    /// Writes default values too, unlike normal protobuf: a count that falls from 5 to 0 must go
    /// out as 0, or the change would be lost. The casts unbox, so the value must have exactly the
    /// type that belongs to the field.
    /// </summary>
    private static void WriteScalar(CodedOutputStream output, int number, FieldDescriptor field, object value)
    {
        void Tag(WireFormat.WireType type) => output.WriteTag(number, type);
        switch (field.FieldType)
        {
            case FieldType.String: WriteBytes(output, number, System.Text.Encoding.UTF8.GetBytes((string)value)); break;
            case FieldType.Bytes: WriteBytes(output, number, ((ByteString)value).ToByteArray()); break;
            case FieldType.Double: Tag(WireFormat.WireType.Fixed64); output.WriteDouble((double)value); break;
            case FieldType.Fixed64: Tag(WireFormat.WireType.Fixed64); output.WriteFixed64((ulong)value); break;
            case FieldType.SFixed64: Tag(WireFormat.WireType.Fixed64); output.WriteSFixed64((long)value); break;
            case FieldType.Float: Tag(WireFormat.WireType.Fixed32); output.WriteFloat((float)value); break;
            case FieldType.Fixed32: Tag(WireFormat.WireType.Fixed32); output.WriteFixed32((uint)value); break;
            case FieldType.SFixed32: Tag(WireFormat.WireType.Fixed32); output.WriteSFixed32((int)value); break;
            case FieldType.SInt32: Tag(WireFormat.WireType.Varint); output.WriteSInt32((int)value); break;
            case FieldType.SInt64: Tag(WireFormat.WireType.Varint); output.WriteSInt64((long)value); break;
            // Has its own case because Convert.ToInt64 throws above the largest long.
            case FieldType.UInt64: Tag(WireFormat.WireType.Varint); output.WriteUInt64((ulong)value); break;
            // Takes the remaining varints: int32, int64, uint32, bool as 0 or 1, and enums by
            // number. A negative int32 is widened to 64 bits, as protobuf does.
            default: Tag(WireFormat.WireType.Varint); output.WriteInt64(Convert.ToInt64(value, null)); break;
        }
    }

    private static void WriteBytes(CodedOutputStream output, int number, byte[] bytes)
    {
        output.WriteTag(number, WireFormat.WireType.LengthDelimited);
        output.WriteBytes(ByteString.CopyFrom(bytes));
    }

    /// <summary>
    /// Wraps twice: a list in field 4 becomes 40, in it the operation 1, and in that the elements.
    /// </summary>
    private static void WriteUpdate(CodedOutputStream output, int number, int operation, Action<CodedOutputStream> write) =>
        WriteBytes(output, number, Message(update => WriteBytes(update, operation, Message(write))));

    private static byte[] Message(Action<CodedOutputStream> write)
    {
        using var stream = new MemoryStream();
        // The writer must be disposed before the array is taken, since it holds bytes in a buffer
        // of its own until then and the end would be missing.
        using (var output = new CodedOutputStream(stream, leaveOpen: true))
            write(output);
        return stream.ToArray();
    }
}
