using System.Buffers;
using System.Runtime.InteropServices;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace OrrinKRAE.Server;

/// <summary>
/// Keeps records in one file. Each of its lines holds what changed together, and the last line that names a record
/// counts. A line that was not finished doesn't count at all: whatever happens to the server, money and goods are
/// where they were before, or where they are now.
/// <para>
/// What runs on the world's thread only says what it has changed. The world writes all of it at once before anybody
/// hears of it: a request may touch many records, and its answer is true for good.
/// </para>
/// </summary>
public sealed class Store : IDisposable
{
    private const string LastNumber = "last";
    private const long SmallEnough = 16 << 20;
    private const int SyncEveryMs = 1000;

    private readonly string _path;
    private readonly Lock _lock = new();
    private readonly Dictionary<string, byte[]> _records = [];

    /// <summary>False for a record that is no more.</summary>
    private readonly Dictionary<IRecord, bool> _changed = new(ReferenceEqualityComparer.Instance);
    private readonly ArrayBufferWriter<byte> _line = new();
    private SafeFileHandle _file;
    private long _length;
    private long _size;
    private long _last = 1000;
    private long _synced;
    private Task _sync = Task.CompletedTask;

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        _path = Path.Combine(folder, "records.jsonl");
        _file = Open(_path, FileMode.OpenOrCreate);
        Read();
        Rewrite();
    }

    /// <summary>The next number for something that is kept; none is given twice.</summary>
    public long NextId() => Interlocked.Increment(ref _last);

    /// <summary>Numbers up to this one were given elsewhere.</summary>
    public void SkipIds(long last) => _last = Math.Max(_last, last);

    /// <summary>All records whose keys begin so, as they were last written.</summary>
    public List<T> Read<T>(string kind) where T : IRecord
    {
        lock (_lock)
        {
            return [.. _records.Where(record => record.Key.StartsWith(kind, StringComparison.Ordinal))
                .Select(record => JsonSerializer.Deserialize<T>(record.Value)!)];
        }
    }

    /// <summary>The record is new or has changed.</summary>
    public void Keep(IRecord record) => Mark(record, true);

    /// <summary>The record is no more.</summary>
    public void Drop(IRecord record) => Mark(record, false);

    /// <summary>Writes all that was changed: everything or, in the worst case, nothing. For the world's thread.</summary>
    public void Commit()
    {
        lock (_lock)
        {
            if (_changed.Count == 0)
                return;
            Append(_changed);
            _changed.Clear();
        }
    }

    /// <summary>Writes one record at once. For other threads, and records that the world's thread leaves alone.</summary>
    public void Write(IRecord record)
    {
        lock (_lock)
            Append([new(record, true)]);
    }

    public void Dispose()
    {
        lock (_lock)
        {
            if (_file.IsClosed)
                return;
            _sync.Wait();
            RandomAccess.FlushToDisk(_file);
            _file.Dispose();
        }
    }

    private void Mark(IRecord record, bool kept)
    {
        if (record.Key is null)
            return;
        lock (_lock)
            _changed[record] = kept;
    }

    private void Append(IEnumerable<KeyValuePair<IRecord, bool>> changed)
    {
        var fresh = new List<(string Key, byte[]? Record)>();
        foreach (var (record, kept) in changed)
        {
            byte[]? bytes = kept ? JsonSerializer.SerializeToUtf8Bytes(record, record.GetType()) : null;
            string key = record.Key!;
            if (!bytes.AsSpan().SequenceEqual(_records.GetValueOrDefault(key)))
                fresh.Add((key, bytes));
        }
        if (fresh.Count == 0)
            return;
        fresh.Add((LastNumber, JsonSerializer.SerializeToUtf8Bytes(Interlocked.Read(ref _last))));
        try
        {
            _length += WriteLine(_file, _length, fresh);
        }
        catch (IOException)
        {
            // No half line may stay before the next one.
            RandomAccess.SetLength(_file, _length);
            throw;
        }
        foreach (var (key, record) in fresh)
            Remember(key, record);

        if (_length > Math.Max(SmallEnough, _size * 4))
            Rewrite();
        else if (_sync.IsCompleted && Environment.TickCount64 - _synced > SyncEveryMs)
        {
            // A killed server loses nothing that was written. A power cut may, but only the last moment, and whole lines.
            _synced = Environment.TickCount64;
            SafeFileHandle file = _file;
            _sync = Task.Run(() => RandomAccess.FlushToDisk(file));
        }
    }

    private int WriteLine(SafeFileHandle file, long at, IEnumerable<(string Key, byte[]? Record)> records)
    {
        _line.ResetWrittenCount();
        using (var json = new Utf8JsonWriter(_line))
        {
            json.WriteStartObject();
            foreach (var (key, record) in records)
            {
                json.WritePropertyName(key);
                json.WriteRawValue(record ?? "null"u8, skipInputValidation: true);
            }
            json.WriteEndObject();
        }
        _line.Write("\n"u8);
        RandomAccess.Write(file, _line.WrittenSpan, at);
        return _line.WrittenCount;
    }

    private void Remember(string key, byte[]? record)
    {
        if (_records.Remove(key, out byte[]? old))
            _size -= old.Length;
        if (record is null)
            return;
        _records[key] = record;
        _size += record.Length;
    }

    private void Read()
    {
        byte[] all = new byte[RandomAccess.GetLength(_file)];
        for (int at = 0, count = 1; count > 0; at += count)
            count = RandomAccess.Read(_file, all.AsSpan(at), at);
        ReadOnlyMemory<byte> rest = all;
        try
        {
            while (rest.Span.IndexOf((byte)'\n') is >= 0 and int end)
            {
                using JsonDocument line = JsonDocument.Parse(rest[..end]);
                foreach (JsonProperty record in line.RootElement.EnumerateObject())
                    Remember(record.Name, record.Value.ValueKind == JsonValueKind.Null ? null : Bytes(record.Value));
                rest = rest[(end + 1)..];
            }
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            // Kept aside, never overwritten: somebody may still want what is in it.
            string aside = $"{_path}.broken-{DateTime.UtcNow:yyyyMMddHHmmss}";
            File.WriteAllBytes(aside, all);
            Console.Error.WriteLine($"The saved state can't be read to its end ({exception.Message}). It was kept as {aside}.");
        }
        if (_records.TryGetValue(LastNumber, out byte[]? last))
            _last = JsonSerializer.Deserialize<long>(last);

        static byte[] Bytes(JsonElement value) => JsonMarshal.GetRawUtf8Value(value).ToArray();
    }

    /// <summary>Puts a new file with nothing but the present state in the place of the old one.</summary>
    private void Rewrite()
    {
        string fresh = _path + ".new";
        using (SafeFileHandle file = Open(fresh, FileMode.Create))
        {
            long length = 0;
            foreach (var (key, record) in _records)
                length += WriteLine(file, length, [(key, record)]);
            RandomAccess.FlushToDisk(file);
        }
        _sync.Wait();
        _file.Dispose();
        try
        {
            File.Move(fresh, _path, overwrite: true);
        }
        finally
        {
            _file = Open(_path, FileMode.OpenOrCreate);
            _length = RandomAccess.GetLength(_file);
        }
    }

    /// <summary>Nobody else may write there: a second server on the same folder would forget what this one knows.</summary>
    private static SafeFileHandle Open(string path, FileMode mode)
    {
        SafeFileHandle file = File.OpenHandle(path, mode, FileAccess.ReadWrite, FileShare.None);
        // Hashes of passwords are in it.
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
        return file;
    }
}
