using System.Runtime.InteropServices;

namespace Vantor.Client.Wire;

public static partial class MiniPack
{
    /// <summary>
    /// Finds map entries by their keys. The hash of a plain number can be foretold: whoever sends thousands that share one
    /// would keep the reader busy for many seconds. So numbers are hashed like texts, differently in each process.
    /// </summary>
    private sealed class Keys : IEqualityComparer<object>
    {
        public static readonly Keys Instance = new();

        public new bool Equals(object? one, object? other) => object.Equals(one, other);

        public int GetHashCode(object key) => key switch
        {
            long number => Hash(number),
            ulong number => Hash((long)number),
            double number => Hash(BitConverter.DoubleToInt64Bits(number)),
            _ => key.GetHashCode(),
        };

        private static int Hash(long number) =>
            string.GetHashCode(MemoryMarshal.Cast<long, char>(new ReadOnlySpan<long>(in number)));
    }
}
