using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace OrrinKRAE.Server;

/// <summary>
/// Accounts, characters and the gates' key, in one file that is replaced as a whole: after a crash there is either the
/// old state or the new one. Passwords are kept as salted hashes.
/// </summary>
public sealed class Accounts
{
    private const int Rounds = 60000;
    private static readonly TimeSpan TicketLife = TimeSpan.FromMinutes(2);

    private readonly string _file;
    private readonly string _bans;
    private readonly Lock _lock = new();
    private readonly State _state;
    private readonly ConcurrentDictionary<string, (string Account, DateTime Until)> _tickets = new();

    public Accounts(string folder)
    {
        Directory.CreateDirectory(folder);
        (_file, _bans) = (Path.Combine(folder, "server.json"), Path.Combine(folder, "banned.txt"));
        _state = Read(_file) ?? new State();
        if (_state.GateKey.Length == 0)
        {
            using var made = RSA.Create(2048);
            _state.GateKey = made.ExportPkcs8PrivateKeyPem();
            Save();
        }
        GateKey = RSA.Create();
        GateKey.ImportFromPem(_state.GateKey);
    }

    public RSA GateKey { get; }

    /// <summary>Something is not written yet.</summary>
    public bool Changed { get; set; }

    /// <summary>
    /// Gives a ticket for one login, or none when the password is wrong or the account is banned. A new name makes a new
    /// account.
    /// </summary>
    public (string? Ticket, string? Ban) LogIn(string name, string password)
    {
        string key = name.Trim().ToLowerInvariant();
        Account? account;
        lock (_lock)
            account = _state.Accounts.GetValueOrDefault(key);
        if (account is null)
        {
            byte[] salt = RandomNumberGenerator.GetBytes(16);
            var made = new Account { Salt = Convert.ToBase64String(salt), Hash = Hash(password, salt) };
            lock (_lock)
            {
                if (!_state.Accounts.TryAdd(key, made))
                    return (null, null);
            }
            Changed = true;
        }
        else if (!CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(Hash(password, Convert.FromBase64String(account.Salt))), Encoding.ASCII.GetBytes(account.Hash)))
            return (null, null);
        if (BanOf(key) is { } ban)
            return (null, ban);

        foreach (var (old, entry) in _tickets)
        {
            if (entry.Until < DateTime.UtcNow)
                _tickets.TryRemove(old, out _);
        }
        string ticket = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
        _tickets[ticket] = (key, DateTime.UtcNow + TicketLife);
        return (ticket, null);
    }

    /// <summary>
    /// Why an account may not play. Whoever keeps the server writes "name: why" into a file, a line each, also while it runs.
    /// </summary>
    private string? BanOf(string account)
    {
        if (!File.Exists(_bans))
            return null;
        foreach (string line in File.ReadLines(_bans))
        {
            int colon = line.IndexOf(':');
            if (colon > 0 && line.AsSpan(0, colon).Trim().Equals(account, StringComparison.OrdinalIgnoreCase))
                return line[(colon + 1)..].Trim();
        }
        return null;
    }

    /// <summary>The account that a ticket stands for. A ticket works once.</summary>
    public string? Redeem(string ticket) => _tickets.TryRemove(ticket, out var entry) && entry.Until >= DateTime.UtcNow ? entry.Account : null;

    public IReadOnlyList<Character> CharactersOf(string account)
    {
        lock (_lock)
            return [.. _state.Accounts.TryGetValue(account, out Account? found) ? found.Characters : []];
    }

    /// <summary>The harbour's own people: known like everybody, but made anew at each start and written nowhere.</summary>
    public List<Character> Neighbours { get; } = [];

    private IEnumerable<Character> Everybody => _state.Accounts.Values.SelectMany(account => account.Characters).Concat(Neighbours);

    public Character? Find(string name)
    {
        lock (_lock)
            return Everybody.FirstOrDefault(character => character.Name.Equals(name, StringComparison.OrdinalIgnoreCase));
    }

    public Character? Find(long id)
    {
        lock (_lock)
            return Everybody.FirstOrDefault(character => character.Id == id);
    }

    public void Add(string account, Character character)
    {
        lock (_lock)
            _state.Accounts[account].Characters.Insert(0, character);
        Changed = true;
    }

    /// <summary>The next number for a character or a thing; none is used twice.</summary>
    public long NextId()
    {
        lock (_lock)
            return ++_state.LastId;
    }

    /// <summary>Writes everything. The characters belong to the world's thread: call it there, or before the world runs.</summary>
    public void Save()
    {
        lock (_lock)
        {
            byte[] bytes = JsonSerializer.SerializeToUtf8Bytes(_state);
            string fresh = _file + ".new";
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (var stream = new FileStream(fresh, options))
            {
                stream.Write(bytes);
                stream.Flush(flushToDisk: true);
            }
            File.Move(fresh, _file, overwrite: true);
            Changed = false;
        }
    }

    private static State? Read(string file)
    {
        if (!File.Exists(file))
            return null;
        try
        {
            return JsonSerializer.Deserialize<State>(File.ReadAllBytes(file));
        }
        catch (JsonException exception)
        {
            // Kept aside, never overwritten: somebody may still want what is in it.
            string aside = $"{file}.broken-{DateTime.UtcNow:yyyyMMddHHmmss}";
            File.Move(file, aside);
            Console.Error.WriteLine($"The saved state can't be read ({exception.Message}). It was kept as {aside}.");
            return null;
        }
    }

    private static string Hash(string password, byte[] salt) =>
        Convert.ToBase64String(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32));

    private sealed class State
    {
        public string GateKey { get; set; } = "";
        public long LastId { get; set; } = 1000;
        public Dictionary<string, Account> Accounts { get; init; } = [];
    }

    private sealed class Account
    {
        public string Salt { get; init; } = "";
        public string Hash { get; init; } = "";
        public List<Character> Characters { get; init; } = [];
    }
}
