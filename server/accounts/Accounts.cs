using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;

namespace OrrinKRAE.Server;

/// <summary>
/// Accounts, their characters, and the gates' key. Logins come from any thread; characters belong to the world's.
/// </summary>
public sealed class Accounts
{
    private const int Rounds = 60000;
    private const int TicketLifeMs = 120_000;

    private readonly Store _store;
    private readonly string _banFile;
    private readonly Dictionary<string, Account> _accounts;
    private readonly Dictionary<long, Character> _characters;
    private readonly Dictionary<string, Character> _names = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>What taken names look like.</summary>
    private readonly HashSet<string> _faces = [.. Names.Faces(ChatRequests.Office)];
    private readonly ConcurrentDictionary<string, (string Account, long Until)> _tickets = new();
    private string[] _bans = [];

    public Accounts(Store store, string folder)
    {
        _store = store;
        _banFile = Path.Combine(folder, "banned.txt");
        _accounts = store.Read<Account>(Account.Kind).ToDictionary(account => account.Name);
        _characters = store.Read<Character>(Character.Kind).ToDictionary(character => character.Id);
        foreach (Character character in _characters.Values)
        {
            // Those of old had one purse for both, and may be paid while they are away.
            if (character.Money.TryGetValue(SharedRules.Zeze, out long zeze))
                character.Money.TryAdd(SharedRules.TradeZeze, zeze);
            Take(character);
        }
        if (store.Read<ServerKey>(ServerKey.Kind) is [var key])
            Take(key);
        else
            store.Write(new ServerKey { Pem = GateKey.ExportPkcs8PrivateKeyPem() });
    }

    public RSA GateKey { get; } = RSA.Create(2048);

    /// <summary>
    /// Gives a ticket for one login, or none when the password is wrong or the account is banned. A new name makes a new
    /// account.
    /// </summary>
    /// <exception cref="IOException">Nothing can be saved now, so nobody can play.</exception>
    public (string? Ticket, string? Ban) LogIn(string name, string password)
    {
        _store.EnsureWorks();
        string key = name.Trim().ToLowerInvariant();
        Account? account;
        lock (_accounts)
            account = _accounts.GetValueOrDefault(key);
        byte[] salt = account is null ? RandomNumberGenerator.GetBytes(16) : Convert.FromBase64String(account.Salt);
        string hash = Hash(password, salt);
        if (account is null)
        {
            account = new Account { Name = key, Salt = Convert.ToBase64String(salt), Hash = hash };
            lock (_accounts)
            {
                if (_accounts.ContainsKey(key))
                    return (null, null);
                _store.Write(account);
                _accounts[key] = account;
            }
        }
        else if (!CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(hash), Encoding.ASCII.GetBytes(account.Hash)))
            return (null, null);
        if (BanOf(key, Bans()) is { } ban)
            return (null, ban);

        foreach (var (old, entry) in _tickets)
        {
            if (entry.Until < World.Now)
                _tickets.TryRemove(old, out _);
        }
        string ticket = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        _tickets[ticket] = (key, World.Now + TicketLifeMs);
        return (ticket, null);
    }

    public bool Knows(string account)
    {
        lock (_accounts)
            return _accounts.ContainsKey(account);
    }

    /// <summary>Those of some accounts that may not play.</summary>
    public string[] Banned(IEnumerable<string> accounts)
    {
        string[] bans = Bans();
        return [.. accounts.Where(account => BanOf(account, bans) is not null)];
    }

    /// <summary>
    /// Why an account may not play. Whoever keeps the server writes "name: why" into a file, a line each, also while it runs.
    /// </summary>
    private static string? BanOf(string account, string[] bans)
    {
        foreach (string line in bans.Select(line => line.Trim()))
        {
            // A name may hold a colon itself.
            if (line.StartsWith(account, StringComparison.OrdinalIgnoreCase)
                && line[account.Length..].TrimStart() is [':', .. var why])
                return why.Trim();
        }
        return null;
    }

    private string[] Bans()
    {
        try
        {
            return _bans = File.Exists(_banFile) ? File.ReadAllLines(_banFile) : [];
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // Perhaps it is just being written.
            Console.Error.WriteLine($"{_banFile} can't be read, so the bans stay as they were: {exception.Message}");
            return _bans;
        }
    }

    /// <summary>The account that a ticket stands for. A ticket works once.</summary>
    public string? Redeem(string ticket) =>
        _tickets.TryRemove(ticket, out var entry) && entry.Until >= World.Now ? entry.Account : null;

    /// <summary>The latest one first.</summary>
    public List<Character> CharactersOf(string account) =>
        [.. _characters.Values.Where(character => character.Account == account).OrderByDescending(character => character.Id)];

    public Character? Find(string name) => _names.GetValueOrDefault(name);

    public Character? Find(long id) => _characters.GetValueOrDefault(id);

    public void Add(Character character)
    {
        _characters.Add(character.Id, character);
        Take(character);
        _store.Keep(character);
    }

    /// <summary>Somebody has this name, or one that can be mistaken for it. Nobody speaks under the server's own.</summary>
    public bool IsTaken(string name) => Names.Faces(name).Any(_faces.Contains);

    private void Take(Character character)
    {
        _names.TryAdd(character.Name, character);
        _faces.UnionWith(Names.Faces(character.Name));
    }

    private void Take(ServerKey key)
    {
        try
        {
            GateKey.ImportFromPem(key.Pem);
        }
        catch (Exception exception) when (exception is ArgumentException or CryptographicException)
        {
            // A new one would lock out every game that knows this server.
            throw new InvalidDataException($"the record {ServerKey.Kind} holds no key ({exception.Message})", exception);
        }
    }

    private static string Hash(string password, byte[] salt) =>
        Convert.ToBase64String(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32));
}
