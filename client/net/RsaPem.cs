using System.Security.Cryptography;

namespace Vantor.Client.Net;

/// <summary>Reads the gate's public key: PKCS#1 in PEM.</summary>
public static class RsaPem
{
    private const string Begin = "-----BEGIN RSA PUBLIC KEY-----";
    private const string End = "-----END RSA PUBLIC KEY-----";

    public static RSAParameters ReadPublic(string pem)
    {
        try
        {
            using var key = RSA.Create();
            key.ImportRSAPublicKey(Convert.FromBase64String(pem.Replace(Begin, "").Replace(End, "").Trim()), out _);
            return key.ExportParameters(includePrivateParameters: false);
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException)
        {
            // An address that belongs to something else often answers with a page of its own.
            throw new FormatException("the server sent something else than its gate key", exception);
        }
    }
}
