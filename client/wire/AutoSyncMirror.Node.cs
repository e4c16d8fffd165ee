/*
 * Keeps one protobuf message as a tree that can be changed field by field. Parse builds it from
 * ordinary message bytes, ApplyIncrement changes it in place, and ToBytes writes it out as an
 * ordinary message again. The runtime type of a content decides how it is updated and written;
 * Child, List and Map put the fitting kind in place when it is missing. Inside an increment,
 * messages, map entries and lists each have their own small operation numbers, which ApplyMessage,
 * ApplyMapEntry and ApplyList read.
 */
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Vantor.Client.Wire;

public sealed partial class AutoSyncMirror<T>
{
    /// <summary>
    /// One message's fields by number. A content is a <see cref="Raw"/>, a <see cref="Node"/>, a list of either (repeated
    /// fields, and fields that the schema doesn't know), or a table of map entries.
    /// </summary>
    private sealed class Node(MessageDescriptor descriptor)
    {
        /// <summary>
        /// Sorted, so that fields are written in ascending order, whatever order they arrived in.
        /// </summary>
        private readonly SortedDictionary<int, object> _fields = [];

        public MessageDescriptor Descriptor { get; } = descriptor;

        public static Node Parse(MessageDescriptor descriptor, byte[] data)
        {
            var node = new Node(descriptor);
            var input = new CodedInputStream(data);
            // ReadTag gives 0 at the end of the input, which ends the loop.
            while (input.ReadTag() is not 0 and uint tag)
                node.ReadBaseField(tag, input);
            return node;
        }

        /// <summary>Applies an increment and gives the version it names, if any. Nested ones have the same form.</summary>
        public long? ApplyIncrement(byte[] increment)
        {
            long? version = null;
            var input = new CodedInputStream(increment);
            while (input.ReadTag() is not 0 and uint tag)
            {
                // The wire type is tested too: a field with one of the special numbers but another
                // form goes to ApplyField, which still reads past its value.
                bool varint = WireFormat.GetTagWireType(tag) == WireFormat.WireType.Varint;
                switch (WireFormat.GetTagFieldNumber(tag))
                {
                    case VersionField when varint:
                        version = (long)input.ReadUInt64();
                        break;
                    case ResetField when varint:
                        // Clears what stands at this moment. Fields that came earlier in the same
                        // increment go as well, and later ones stay, so a reset must precede the
                        // fields that belong to it.
                        if (input.ReadBool())
                            _fields.Clear();
                        break;
                    default:
                        ApplyField(tag, input);
                        break;
                }
            }
            return version;
        }

        /// <summary>Field N of the record travels under ten times its number.</summary>
        private void ApplyField(uint tag, CodedInputStream input)
        {
            // Read before the field is looked up, because even an ignored value must be consumed
            // for the next tag to be found.
            Raw value = Raw.Read(input, WireFormat.GetTagWireType(tag));
            int number = WireFormat.GetTagFieldNumber(tag);
            // Number 30 means field 3, while 35 is ignored. A field that the schema doesn't know
            // is dropped here, though ReadBaseField keeps it.
            if (number % 10 != 0 || Descriptor.FindFieldByNumber(number / 10) is not { } field)
                return;
            // A single plain value has no operation around it and simply replaces the old one. The
            // other kinds need bytes to look into; without them nothing changes.
            if (!field.IsRepeated && !IsMessage(field))
                _fields[field.FieldNumber] = value;
            else if (value.Bytes is { } update)
            {
                if (field.IsMap)
                    ApplyMapEntry(field, update);
                else if (field.IsRepeated)
                    ApplyList(field, update);
                else
                    ApplyMessage(field, update);
            }
        }

        /// <summary>
        /// Operation 1 brings a whole message that replaces the node, 2 an increment to the present
        /// one. They apply in order, so 2 after 1 changes the new message.
        /// </summary>
        private void ApplyMessage(FieldDescriptor field, byte[] update)
        {
            foreach (var (number, value) in Payloads(update))
            {
                if (number == 1)
                    _fields[field.FieldNumber] = Parse(field.MessageType, value);
                else if (number == 2)
                    Child(field).ApplyIncrement(value);
            }
        }

        /// <summary>
        /// Stores an empty node when there is none, so that an increment may be the first news of a
        /// message.
        /// </summary>
        private Node Child(FieldDescriptor field)
        {
            if (_fields.GetValueOrDefault(field.FieldNumber) is not Node node)
                _fields[field.FieldNumber] = node = new Node(field.MessageType);
            return node;
        }

        private void ApplyMapEntry(FieldDescriptor field, byte[] entry)
        {
            FieldDescriptor valueField = field.MessageType.FindFieldByNumber(2);
            // Protobuf may leave out a key that has its default value, so an entry without field 1
            // belongs to that key.
            Raw key = DefaultKey(field.MessageType.FindFieldByNumber(1));
            byte[]? operation = null;
            foreach (var (number, part) in Fields(entry))
            {
                if (number == 1)
                    key = part;
                else if (number == 2)
                    operation = part.Payload;
            }

            Dictionary<string, (Raw Key, object Value)> table = Map(field.FieldNumber);
            // A key without an operation deletes its entry; deleting one that isn't there does
            // nothing.
            if (operation is null)
            {
                table.Remove(key.Key);
                return;
            }
            foreach (var (number, value) in Fields(operation))
            {
                switch (number)
                {
                    case 1:
                        // The table is searched by the key's text, but the Raw key is kept beside
                        // the value because WriteEntry needs it.
                        table[key.Key] = (key, IsMessage(valueField) ? Parse(valueField.MessageType, value.Payload) : value);
                        break;
                    case 2 when IsMessage(valueField):
                        // A missing key yields a tuple whose value is null, so the increment then
                        // starts from an empty node.
                        Node node = table.GetValueOrDefault(key.Key).Value as Node ?? new Node(valueField.MessageType);
                        node.ApplyIncrement(value.Payload);
                        table[key.Key] = (key, node);
                        break;
                    // A value that is no message can't be changed in part, so 2 replaces it just
                    // as 1 does. This case must stand behind the guarded one.
                    case 2:
                        table[key.Key] = (key, value);
                        break;
                    // Only a flag other than zero deletes the entry.
                    case 3 when value.Number != 0:
                        table.Remove(key.Key);
                        break;
                }
            }
        }

        /// <summary>
        /// Operation 1 replaces the whole list, and so does 2 when the elements are no messages.
        /// For messages, 2 holds one increment per place.
        /// </summary>
        private void ApplyList(FieldDescriptor field, byte[] update)
        {
            List<object> list = List(field.FieldNumber);
            foreach (var (number, value) in Payloads(update))
            {
                if (number == 1 || (number == 2 && !IsMessage(field)))
                {
                    list.Clear();
                    foreach (Raw element in Elements(value))
                        list.Add(IsMessage(field) && element.Bytes is { } bytes ? Parse(field.MessageType, bytes) : element);
                }
                else if (number == 2)
                {
                    // Increments are matched by position. With two elements in the list and three
                    // increments, the first two are updated and a third is added; with fewer
                    // increments than elements, the rest stay. An empty increment changes nothing
                    // but still takes up its place.
                    int index = 0;
                    foreach (Raw element in Elements(value))
                    {
                        // The index grows by one and the list with it, so it can reach the count
                        // but never pass it.
                        if (index == list.Count)
                            list.Add(new Node(field.MessageType));
                        if (list[index] is not Node node)
                            list[index] = node = new Node(field.MessageType);
                        node.ApplyIncrement(element.Payload);
                        index++;
                    }
                }
            }
        }

        /// <summary>A field as it stands in an ordinary message.</summary>
        private void ReadBaseField(uint tag, CodedInputStream input)
        {
            int number = WireFormat.GetTagFieldNumber(tag);
            Raw value = Raw.Read(input, WireFormat.GetTagWireType(tag));
            FieldDescriptor? field = Descriptor.FindFieldByNumber(number);
            if (field is null)
            {
                // Unknown fields are kept in a list, as nothing tells whether they repeat; thus
                // every occurrence is written out again.
                List(number).Add(value);
            }
            else if (field.IsMap)
            {
                var (key, content) = ReadEntry(field, value.Payload);
                // When a key comes twice, the later entry wins.
                Map(number)[key.Key] = (key, content);
            }
            else
            {
                // A packed repeated field arrives as one value and stays a single element of the
                // list; it isn't split into its numbers.
                object content = IsMessage(field) && value.Bytes is { } bytes ? Parse(field.MessageType, bytes) : value;
                if (field.IsRepeated)
                    List(number).Add(content);
                else
                    _fields[number] = content;
            }
        }

        private static (Raw Key, object Value) ReadEntry(FieldDescriptor field, byte[] entry)
        {
            FieldDescriptor valueField = field.MessageType.FindFieldByNumber(2);
            Raw key = DefaultKey(field.MessageType.FindFieldByNumber(1));
            object? content = null;
            foreach (var (number, part) in Fields(entry))
            {
                if (number == 1)
                    key = part;
                else if (number == 2)
                    content = IsMessage(valueField) ? Parse(valueField.MessageType, part.Payload) : part;
            }
            // An entry may leave out a default value, but the table needs some content that can be
            // written.
            return (key, content ?? DefaultValue(valueField));
        }

        private static Raw DefaultKey(FieldDescriptor key) =>
            key.FieldType == FieldType.String ? Raw.Empty : new Raw(WireFormat.WireType.Varint, 0);

        /// <summary>
        /// The zero must have the wire type of its field, or a reader of the written entry would
        /// not accept it; enums, booleans and the varint integers share the last case.
        /// </summary>
        private static object DefaultValue(FieldDescriptor value) => value.FieldType switch
        {
            FieldType.Message => new Node(value.MessageType),
            FieldType.String or FieldType.Bytes => Raw.Empty,
            FieldType.Double or FieldType.Fixed64 or FieldType.SFixed64 => new Raw(WireFormat.WireType.Fixed64, 0),
            FieldType.Float or FieldType.Fixed32 or FieldType.SFixed32 => new Raw(WireFormat.WireType.Fixed32, 0),
            _ => new Raw(WireFormat.WireType.Varint, 0),
        };

        /// <summary>
        /// The list is stored as soon as it is asked for, so callers change the record itself.
        /// Another kind of content under that number is replaced.
        /// </summary>
        private List<object> List(int number)
        {
            if (_fields.GetValueOrDefault(number) is not List<object> list)
                _fields[number] = list = [];
            return list;
        }

        private Dictionary<string, (Raw Key, object Value)> Map(int number)
        {
            if (_fields.GetValueOrDefault(number) is not Dictionary<string, (Raw Key, object Value)> map)
                _fields[number] = map = [];
            return map;
        }

        /// <summary>
        /// Decodes lazily: a field is read only when the caller asks for it.
        /// </summary>
        private static IEnumerable<(int Number, Raw Value)> Fields(byte[] data)
        {
            var input = new CodedInputStream(data);
            while (input.ReadTag() is not 0 and uint tag)
                yield return (WireFormat.GetTagFieldNumber(tag), Raw.Read(input, WireFormat.GetTagWireType(tag)));
        }

        /// <summary>The fields of an update whose values are all messages.</summary>
        private static IEnumerable<(int Number, byte[] Value)> Payloads(byte[] data) =>
            Fields(data).Where(field => field.Value.Bytes is not null).Select(field => (field.Number, field.Value.Payload));

        /// <summary>The elements of a list: everything that stands under field 1.</summary>
        private static IEnumerable<Raw> Elements(byte[] data) =>
            Fields(data).Where(field => field.Number == 1).Select(field => field.Value);

        public byte[] ToBytes()
        {
            using var stream = new MemoryStream();
            // The inner using must end first: it flushes the coded output, and only then does the
            // stream hold all the bytes.
            using (var output = new CodedOutputStream(stream, leaveOpen: true))
                WriteTo(output);
            return stream.ToArray();
        }

        private void WriteTo(CodedOutputStream output)
        {
            // An empty list or table writes nothing, so it looks the same as an absent field.
            foreach (var (number, content) in _fields)
            {
                switch (content)
                {
                    case List<object> list:
                        foreach (object element in list)
                            Write(output, number, element);
                        break;
                    case Dictionary<string, (Raw Key, object Value)> map:
                        foreach (var (key, value) in map.Values)
                            WriteEntry(output, number, key, value);
                        break;
                    default:
                        Write(output, number, content);
                        break;
                }
            }
        }

        private static void WriteEntry(CodedOutputStream output, int number, Raw key, object value)
        {
            // An entry is a message of its own and is preceded by its length, so it is built apart
            // first. Key and value are both written, even when they are defaults.
            using var stream = new MemoryStream();
            using (var entry = new CodedOutputStream(stream, leaveOpen: true))
            {
                key.Write(entry, 1);
                Write(entry, 2, value);
            }
            new Raw(stream.ToArray()).Write(output, number);
        }

        private static void Write(CodedOutputStream output, int number, object content)
        {
            // The cast holds because lists and tables are taken apart in WriteTo, which leaves
            // only nodes and raw values for this method.
            Raw raw = content is Node node ? new Raw(node.ToBytes()) : (Raw)content;
            raw.Write(output, number);
        }
    }
}
