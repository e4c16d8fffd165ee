using Google.Protobuf;

namespace Vantor.Client.Wire;

public sealed partial class AutoSyncMirror<T>
{
    /// <summary>A value as it came from the wire.</summary>
    private readonly struct Raw
    {
        public static readonly Raw Empty = new([]);

        public Raw(WireFormat.WireType type, ulong number) => (Type, Number) = (type, number);

        public Raw(byte[] bytes) => (Type, Bytes) = (WireFormat.WireType.LengthDelimited, bytes);

        public WireFormat.WireType Type { get; }

        public ulong Number { get; }

        public byte[]? Bytes { get; }

        /// <summary>The bytes where a message must stand; a plain number there is an empty one.</summary>
        public byte[] Payload => Bytes ?? [];

        /// <summary>Equal for equal map keys.</summary>
        public string Key => Bytes is { } bytes ? "s" + Convert.ToBase64String(bytes) : $"{Type}:{Number}";

        public static Raw Read(CodedInputStream input, WireFormat.WireType type) => type switch
        {
            WireFormat.WireType.Varint => new Raw(type, input.ReadUInt64()),
            WireFormat.WireType.Fixed64 => new Raw(type, input.ReadFixed64()),
            WireFormat.WireType.Fixed32 => new Raw(type, input.ReadFixed32()),
            WireFormat.WireType.LengthDelimited => new Raw(input.ReadBytes().ToByteArray()),
            _ => throw new InvalidDataException($"unsupported wire type {type}"),
        };

        public void Write(CodedOutputStream output, int number)
        {
            output.WriteTag(number, Type);
            switch (Type)
            {
                case WireFormat.WireType.Varint:
                    output.WriteUInt64(Number);
                    break;
                case WireFormat.WireType.Fixed64:
                    output.WriteFixed64(Number);
                    break;
                case WireFormat.WireType.Fixed32:
                    output.WriteFixed32((uint)Number);
                    break;
                default:
                    output.WriteBytes(ByteString.CopyFrom(Payload));
                    break;
            }
        }
    }
}
