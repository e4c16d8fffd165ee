using System.Security.Cryptography;

namespace Vantor.Client.Net;

/// <summary>Reads the gate's public key: PKCS#1 in PEM.</summary>
public static class RsaPem
{
    private const string Begin = "-----BEGIN RSA PUBLIC KEY-----";
    private const string End = "-----END RSA PUBLIC KEY-----";
    private const byte Sequence = 0x30;
    private const byte Integer = 0x02;

    public static RSAParameters ReadPublic(string pem)
    {
        try
        {
            byte[] der = Convert.FromBase64String(pem.Replace(Begin, "").Replace(End, "").Trim());
            int at = 0;
            Expect(der, ref at, Sequence);
            ReadLength(der, ref at);
            return new RSAParameters { Modulus = ReadInteger(der, ref at), Exponent = ReadInteger(der, ref at) };
        }
        catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException or ArgumentOutOfRangeException)
        {
            // An address that belongs to something else often answers with a page of its own.
            throw new FormatException("the server sent something else than its gate key", exception);
        }
    }

    private static void Expect(byte[] der, ref int at, byte tag)
    {
        if (at >= der.Length || der[at++] != tag)
            throw new CryptographicException("unexpected DER tag in the gate key");
    }

    private static int ReadLength(byte[] der, ref int at)
    {
        int first = der[at++];
        if (first < 0x80)
            return first;
        int length = 0;
        for (int left = first & 0x7F; left > 0; left--)
            length = length << 8 | der[at++];
        return length;
    }

    private static byte[] ReadInteger(byte[] der, ref int at)
    {
        Expect(der, ref at, Integer);
        int length = ReadLength(der, ref at);
        int start = at;
        at += length;
        while (start < at - 1 && der[start] == 0)
            start++;
        return der[start..at];
    }
}
