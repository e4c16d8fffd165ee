using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace OrrinKRAE.Server;

/// <summary>
/// Keeps records in a table of keys and JSON. What changed together is one transaction: whatever happens to the server,
/// money and goods are where they were before, or where they are now. When nothing can be written, as on a full disk,
/// nothing changes on the disk either, and it can be tried again at any time.
/// <para>
/// What runs on the world's thread only says what it has changed. The world writes all of it at once before anybody
/// hears of it: a request may touch many records, and its answer is true for good.
/// </para>
/// </summary>
public sealed class Store : IDisposable
{
    private const string LastNumber = "last";

    private readonly Lock _lock = new();

    /// <summary>False for a record that is no more.</summary>
    private readonly Dictionary<IRecord, bool> _changed = new(ReferenceEqualityComparer.Instance);
    private readonly SqliteConnection _file;
    private long _last = 1000;
    private volatile IOException? _trouble;

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        string path = Path.Combine(folder, "records.db"), draft = path + ".new";
        try
        {
            // Under its own name a file is never empty, unless what was in it is lost.
            if (!File.Exists(path))
            {
                using (_file = Connect(draft))
                    Do("CREATE TABLE IF NOT EXISTS records (key TEXT PRIMARY KEY, value TEXT NOT NULL)");
                File.Move(draft, path);
            }
            _file = Connect(path);
            Prepare(path);
            TakeOver(Path.Combine(folder, "records.jsonl"));
            // None may be given twice, also when the last one can't be read any more.
            if (Do("SELECT 1 FROM records") is not null)
            {
                string last = Do("SELECT value FROM records WHERE key = 'last'") as string ?? "";
                _last = last.Split('.').Max(number => long.TryParse(number, out long kept) ? kept : 0);
                if (_last == 0)
                    _last = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
            }
        }
        catch (SqliteException exception)
        {
            _file?.Dispose();
            throw new IOException($"{path}: {exception.Message}", exception);
        }
    }

    /// <summary>The keys of those that can't be used.</summary>
    public HashSet<string> Damaged { get; } = [];

    /// <summary>The next number for something that is kept; none is given twice.</summary>
    public long NextId() => Interlocked.Increment(ref _last);

    /// <summary>All records whose keys begin so, as they were last written.</summary>
    public List<T> Read<T>(string kind) where T : IRecord
    {
        var records = new List<T>();
        lock (_lock)
        {
            using SqliteCommand command = _file.CreateCommand();
            command.CommandText = "SELECT key, value FROM records WHERE key GLOB $kind || '*' ORDER BY rowid";
            command.Parameters.AddWithValue("$kind", kind);
            using SqliteDataReader row = command.ExecuteReader();
            while (row.Read())
            {
                try
                {
                    T? record = JsonSerializer.Deserialize<T>(row.GetString(1));
                    if (record?.Key != row.GetString(0))
                        throw new JsonException("it says that it is another one");
                    records.Add(record);
                }
                catch (JsonException exception)
                {
                    // It stays in the file as it is, for whoever can mend it.
                    Console.Error.WriteLine($"The record {row.GetString(0)} can't be used: {exception.Message}");
                    Damaged.Add(row.GetString(0));
                }
            }
        }
        return records;
    }

    /// <summary>The record is new or has changed.</summary>
    public void Keep(IRecord record) => Mark(record, true);

    /// <summary>The record is no more.</summary>
    public void Drop(IRecord record) => Mark(record, false);

    /// <summary>Writes all that was changed: everything or, in the worst case, nothing. For the world's thread.</summary>
    /// <exception cref="IOException">Nothing was written. The next time tries it again.</exception>
    public void Commit()
    {
        lock (_lock)
        {
            if (_changed.Count == 0)
                return;
            try
            {
                Write(_changed);
            }
            catch (IOException exception)
            {
                _trouble = exception;
                throw;
            }
            _trouble = null;
            _changed.Clear();
        }
    }

    /// <summary>Nobody needs to begin anything while nothing can be written.</summary>
    /// <exception cref="IOException">So it is.</exception>
    public void EnsureWorks()
    {
        if (_trouble is { } trouble)
            throw new IOException(trouble.Message, trouble);
        // Perhaps nobody has tried it for long. What is as it was isn't written, a new number is.
        NextId();
        lock (_lock)
            Write([]);
    }

    /// <summary>How many records of a kind there are.</summary>
    public long Count(string kind)
    {
        lock (_lock)
            return (long)Do($"SELECT count(*) FROM records WHERE key GLOB '{kind}*'")!;
    }

    /// <summary>Writes one record at once. For other threads, and records that the world's thread leaves alone.</summary>
    /// <exception cref="IOException">It was not written.</exception>
    public void Write(IRecord record)
    {
        lock (_lock)
            Write([new(record, true)]);
    }

    public void Dispose()
    {
        lock (_lock)
            _file.Dispose();
    }

    private void Mark(IRecord record, bool kept)
    {
        if (record.Key is null)
            return;
        lock (_lock)
            _changed[record] = kept;
    }

    private void Write(IEnumerable<KeyValuePair<IRecord, bool>> changed)
    {
        long last = Interlocked.Read(ref _last);
        try
        {
            Put([.. changed.Select(change => KeyValuePair.Create(change.Key.Key!,
                change.Value ? JsonSerializer.Serialize(change.Key, change.Key.GetType()) : null)),
                // Twice, and the higher one counts: when one of them is damaged no number comes again.
                new(LastNumber, $"{last}.{last}")]);
        }
        catch (SqliteException exception)
        {
            throw new IOException(exception.Message, exception);
        }
    }

    /// <summary>Writes all or nothing. What is as it was is not written again, and what is null is no more.</summary>
    private void Put(IEnumerable<KeyValuePair<string, string?>> changed)
    {
        using SqliteTransaction transaction = _file.BeginTransaction();
        foreach (var (key, record) in changed)
        {
            using SqliteCommand command = _file.CreateCommand();
            command.CommandText = record is null ? "DELETE FROM records WHERE key = $key" : """
                INSERT INTO records VALUES ($key, $value)
                ON CONFLICT DO UPDATE SET value = excluded.value WHERE value <> excluded.value
                """;
            command.Parameters.AddWithValue("$key", key);
            command.Parameters.AddWithValue("$value", record ?? "");
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    }

    private static SqliteConnection Connect(string path)
    {
        // A pool would keep the file locked after the end, and a second server would wait half a minute before it gives up.
        var file = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 1 }.ConnectionString);
        file.Open();
        return file;
    }

    /// <summary>Nobody else may write there: a second server on the same folder would forget what this one knows.</summary>
    private void Prepare(string path)
    {
        // Hashes of passwords are in it. What SQLite puts beside it gets the same rights.
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        // Before the log, or somebody else could come in between.
        Do("PRAGMA locking_mode = EXCLUSIVE");
        if (Do("SELECT 1 FROM sqlite_schema WHERE name = 'records'") is null)
            throw new SqliteException("the file is empty. Put the last copy in its place, or delete it to begin anew",
                raw.SQLITE_EMPTY);
        Do("PRAGMA journal_mode = WAL");
        Do("PRAGMA synchronous = FULL");
        // Records may be missing from it, and nobody could tell which.
        if (Do("PRAGMA quick_check(1)") is not "ok")
            throw new SqliteException("the file is damaged", raw.SQLITE_CORRUPT);
    }

    /// <summary>One statement at a time: of several the later ones' faults are not told.</summary>
    private object? Do(string statement)
    {
        using SqliteCommand command = _file.CreateCommand();
        command.CommandText = statement;
        return command.ExecuteScalar();
    }

    /// <summary>Earlier servers wrote lines of JSON, and the last one that named a record counted.</summary>
    private void TakeOver(string former)
    {
        if (!File.Exists(former) || Do("SELECT 1 FROM records") is not null)
            return;
        var records = new Dictionary<string, string?>();
        foreach (string line in File.ReadLines(former))
        {
            try
            {
                foreach (var (key, record) in JsonSerializer.Deserialize<Dictionary<string, JsonNode?>>(line)!)
                    records[key] = record?.ToJsonString();
            }
            catch (JsonException)
            {
                Console.Error.WriteLine($"A line of {former} can't be read and doesn't count.");
                records.Remove(LastNumber);
            }
        }
        Put(records);
        File.Move(former, former + ".taken", overwrite: true);
    }
}
