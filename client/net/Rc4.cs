/*
 * Implements RC4: the constructor shuffles a table of 256 bytes by the key, and Process XORs data
 * with the bytes that the table yields. Table and indices live on between calls, so both ends must
 * process the same bytes in the same order.
 */
namespace Vantor.Client.Net;

/// <summary>One direction of the stream cipher that the gates speak.</summary>
public sealed class Rc4
{
    private readonly byte[] _s = new byte[256];
    private byte _i;
    private byte _j;

    public Rc4(byte[] key)
    {
        for (int k = 0; k < 256; k++)
            _s[k] = (byte)k;
        byte j = 0;
        for (int i = 0; i < 256; i++)
        {
            // A short key is repeated; an empty one would divide by zero.
            j += (byte)(_s[i] + key[i % key.Length]);
            (_s[i], _s[j]) = (_s[j], _s[i]);
        }
    }

    /// <summary>Enciphers or deciphers in place.</summary>
    public void Process(byte[] data, int offset, int count) => Process(data.AsSpan(offset, count));

    public void Process(Span<byte> data)
    {
        byte[] s = _s;
        byte i = _i, j = _j;
        for (int at = 0; at < data.Length; at++)
        {
            byte a = s[++i];
            byte b = s[j += a];
            s[i] = b;
            s[j] = a;
            data[at] ^= s[(byte)(a + b)];
        }
        _i = i;
        _j = j;
    }
}
