using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace OrrinKRAE.Server;

/// <summary>
/// Accounts, their characters, and the gates' key. Logins come from any thread; characters belong to the world's.
/// </summary>
public sealed class Accounts
{
    private const int Rounds = 60000;
    private const int TicketLifeMs = 120_000;

    /// <summary>Who writes for the server, and who would seem to.</summary>
    private static readonly string[] Official =
        [ChatRequests.Office, Market.Sender, Auctions.Sender, "System", "Server", "Admin"];

    private readonly Store _store;
    private readonly string _banFile;
    private readonly Dictionary<string, Account> _accounts;

    /// <summary>Names whose records are lost: nobody else may take them, and the characters with them.</summary>
    private readonly HashSet<string> _lost;
    private readonly Dictionary<long, Character> _characters;
    private readonly Dictionary<string, List<Character>> _owned = [];
    private readonly Dictionary<string, Character> _names = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>What taken names look like.</summary>
    private readonly HashSet<string> _faces = [.. Official.SelectMany(Names.Faces)];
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
        _lost = [.. _owned.Keys.Except(_accounts.Keys)];
        foreach (string name in _lost)
            Console.Error.WriteLine($"The record {Account.Kind}{name} is lost or damaged. Nobody can log in by this name.");
        ServerKey? key = store.Read<ServerKey>(ServerKey.Kind).SingleOrDefault();
        if (key is not null || store.Damaged.Contains(ServerKey.Kind))
            Take(key?.Pem ?? "");
        else
        {
            if (_accounts.Count > 0)
                Console.Error.WriteLine($"The record {ServerKey.Kind} is lost. Games must learn a new key.");
            store.Write(new ServerKey { Pem = GateKey.ExportPkcs8PrivateKeyPem() });
        }
    }

    public RSA GateKey { get; } = RSA.Create(2048);

    /// <summary>
    /// Gives a ticket for one login, or none when the password is wrong or the account is banned. A new name makes a new
    /// account.
    /// </summary>
    /// <exception cref="IOException">Nothing can be saved now, so nobody can play.</exception>
    /// <exception cref="InvalidDataException">Nobody knows the account's password any more.</exception>
    public (string? Ticket, string? Ban) LogIn(string name, string password)
    {
        string key = name.Trim().ToLowerInvariant();
        if (_lost.Contains(key))
            throw new InvalidDataException("This account is damaged. Please tell whoever keeps the server.");
        Account? account;
        lock (_accounts)
            account = _accounts.GetValueOrDefault(key);
        byte[] salt = account?.Salt ?? RandomNumberGenerator.GetBytes(16);
        byte[] hash = Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32);
        if (account is null)
        {
            account = new Account { Name = key, Salt = salt, Hash = hash };
            lock (_accounts)
            {
                if (_accounts.ContainsKey(key))
                    return (null, null);
                _store.Write(account);
                _accounts[key] = account;
            }
        }
        else if (!CryptographicOperations.FixedTimeEquals(hash, account.Hash))
            return (null, null);
        if (BanOf(key, Bans()) is { } ban)
            return (null, ban);
        _store.EnsureWorks();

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
    /// Why an account may not play. Whoever keeps the server writes "name: why" or just "name" into a file, a line each, also
    /// while it runs.
    /// </summary>
    private static string? BanOf(string account, string[] bans)
    {
        foreach (string line in bans.Select(line => line.Trim()))
        {
            // A name may hold a colon itself.
            if (line.StartsWith(account, StringComparison.OrdinalIgnoreCase)
                && line[account.Length..].TrimStart() is var rest and ("" or [':', ..]))
                return rest.TrimStart(':').Trim() is { Length: > 0 } why ? why : "Ask whoever keeps the server.";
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
        [.. _owned.GetValueOrDefault(account, []).OrderByDescending(character => character.Id)];

    public Character? Find(string name) => _names.GetValueOrDefault(Names.Compose(name));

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
        if (!_owned.TryGetValue(character.Account, out List<Character>? own))
            _owned[character.Account] = own = [];
        own.Add(character);
        _names.TryAdd(Names.Compose(character.Name), character);
        _faces.UnionWith(Names.Faces(character.Name));
    }

    private void Take(string key)
    {
        try
        {
            GateKey.ImportFromPem(key);
        }
        catch (Exception exception) when (exception is ArgumentException or CryptographicException)
        {
            // A new one would lock out every game that knows this server.
            throw new InvalidDataException($"the record {ServerKey.Kind} holds no key ({exception.Message})", exception);
        }
    }
}
