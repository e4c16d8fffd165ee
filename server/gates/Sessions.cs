using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace OrrinKRAE.Server;

/// <summary>Who has logged in: the service gate writes it down, the game gate looks it up.</summary>
public sealed class Sessions
{
    private readonly ConcurrentDictionary<string, string> _accounts = new();

    /// <summary>A token for the game gate, and the sign inside it that requests about characters repeat.</summary>
    public (byte[] Token, string Sign) Open(string account)
    {
        string sign = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        // The latest login of an account counts.
        foreach (var (old, owner) in _accounts)
        {
            if (owner == account)
                _accounts.TryRemove(old, out _);
        }
        _accounts[sign] = account;
        return (MiniPack.Serialize(new Dictionary<string, object?> { ["Username"] = account, ["Sign"] = sign }), sign);
    }

    public string? AccountOf(byte[] token) =>
        MiniPack.Get(Read(token), "Sign") is string sign ? _accounts.GetValueOrDefault(sign) : null;

    public bool Signed(string account, string sign) => _accounts.GetValueOrDefault(sign) == account;

    private static object? Read(byte[] token)
    {
        try
        {
            return token.Length > 0 ? MiniPack.Deserialize(token) : null;
        }
        catch (Exception exception) when (exception is IndexOutOfRangeException or InvalidDataException or ArgumentException)
        {
            return null;
        }
    }
}
