using System.Buffers.Binary;
using System.Text;

namespace Vantor.Client.Wire;

public static partial class MiniPack
{
    /// <summary>A cursor over several values that follow one another.</summary>
    public sealed class Reader(byte[] data, int offset)
    {
        private const int Deepest = 64;

        private readonly byte[] _d = data;
        private int _p = offset;
        private int _depth;

        public object? Read()
        {
            byte type = Take(1)[0];
            return type switch
            {
                <= 0x7F => (long)type,
                <= 0x8F => ReadMap(type & 0x0F),
                <= 0x9F => ReadArray(type & 0x0F),
                <= 0xBF => ReadText(type & 0x1F),
                0xC0 => null,
                0xC1 => throw new InvalidDataException($"bad msgpack byte 0x{type:X2}"),
                0xC2 => false,
                0xC3 => true,
                0xC4 or 0xC5 or 0xC6 => Take(Size(1 << (type - 0xC4))).ToArray(),
                0xC7 or 0xC8 or 0xC9 => Skip(Size(1 << (type - 0xC7))),
                0xCA => (double)BinaryPrimitives.ReadSingleBigEndian(Take(4)),
                0xCB => BinaryPrimitives.ReadDoubleBigEndian(Take(8)),
                0xCC or 0xCD or 0xCE => (long)Big(1 << (type - 0xCC)),
                0xCF => Big(8),
                0xD0 => (long)(sbyte)Big(1),
                0xD1 => (long)(short)Big(2),
                0xD2 => (long)(int)Big(4),
                0xD3 => (long)Big(8),
                <= 0xD8 => Skip(1 << (type - 0xD4)),
                0xD9 or 0xDA or 0xDB => ReadText(Size(1 << (type - 0xD9))),
                0xDC or 0xDD => ReadArray(Size(2 << (type - 0xDC))),
                0xDE or 0xDF => ReadMap(Size(2 << (type - 0xDE))),
                _ => (long)(sbyte)type,
            };
        }

        private string ReadText(int length) => Encoding.UTF8.GetString(Take(length));

        private object?[] ReadArray(int count)
        {
            Enter(count);
            var list = new object?[count];
            for (int i = 0; i < count; i++)
                list[i] = Read();
            _depth--;
            return list;
        }

        private Dictionary<object, object?> ReadMap(int count)
        {
            Enter(2L * count);
            var map = new Dictionary<object, object?>(count);
            for (int i = 0; i < count; i++)
            {
                object key = Read() ?? "";
                map[key] = Read();
            }
            _depth--;
            return map;
        }

        /// <summary>Every value takes at least a byte: nothing is allocated for more of them than the data could hold.</summary>
        private void Enter(long count)
        {
            if (count > _d.Length - _p)
                throw new ArgumentOutOfRangeException(nameof(count), "the msgpack data ends inside a value");
            if (++_depth > Deepest)
                throw new InvalidDataException("msgpack data is nested too deeply");
        }

        /// <summary>An extension: its type byte and its data mean nothing to us.</summary>
        private object? Skip(int length)
        {
            Take(1);
            Take(length);
            return null;
        }

        private int Size(int bytes)
        {
            ulong size = Big(bytes);
            return size <= int.MaxValue
                ? (int)size : throw new ArgumentOutOfRangeException(nameof(bytes), "a msgpack length is too large");
        }

        private ulong Big(int bytes)
        {
            ulong value = 0;
            foreach (byte part in Take(bytes))
                value = value << 8 | part;
            return value;
        }

        private ReadOnlySpan<byte> Take(int length)
        {
            if (length > _d.Length - _p)
                throw new ArgumentOutOfRangeException(nameof(length), "the msgpack data ends inside a value");
            _p += length;
            return _d.AsSpan(_p - length, length);
        }
    }
}
