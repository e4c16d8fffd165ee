using System.Buffers;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;
using Microsoft.Win32.SafeHandles;

namespace OrrinKRAE.Server;

/// <summary>
/// Keeps records in one file. Each of its lines holds what changed together, and the last line that names a record
/// counts. A line that was not finished doesn't count at all: whatever happens to the server, money and goods are
/// where they were before, or where they are now. When nothing can be written, as on a full disk, nothing changes on the
/// disk either, and it can be tried again at any time.
/// <para>
/// What runs on the world's thread only says what it has changed. The world writes all of it at once before anybody
/// hears of it: a request may touch many records, and its answer is true for good.
/// </para>
/// </summary>
public sealed class Store : IDisposable
{
    private const string LastNumber = "last";
    private const long SmallEnough = 16 << 20;
    private const int FlushEveryMs = 1000, TryAgainMs = 1000;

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
    private long _flushed;
    private long _tooLongUntil;

    /// <summary>Brings to the disk what was written, and says whether that worked.</summary>
    private Task<bool> _flush = Task.FromResult(true);
    private volatile IOException? _trouble;

    public Store(string folder)
    {
        Directory.CreateDirectory(folder);
        _path = Path.Combine(folder, "records.jsonl");
        _file = Open(_path, FileMode.OpenOrCreate);
        if (Read())
            Shorten();
        else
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
                .Select(Make).OfType<T>()];
        }

        static T? Make(KeyValuePair<string, byte[]> record)
        {
            try
            {
                return JsonSerializer.Deserialize<T>(record.Value);
            }
            catch (JsonException exception)
            {
                // It stays in the file as it is, for whoever can mend it.
                Console.Error.WriteLine($"The record {record.Key} can't be used: {exception.Message}");
                return default;
            }
        }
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
                Append(_changed);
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

    /// <summary>Nobody needs to begin anything while what the world has changed can't be written.</summary>
    /// <exception cref="IOException">So it is.</exception>
    public void EnsureWorks()
    {
        if (_trouble is { } trouble)
            throw new IOException(trouble.Message, trouble);
    }

    /// <summary>Writes one record at once. For other threads, and records that the world's thread leaves alone.</summary>
    /// <exception cref="IOException">It was not written.</exception>
    public void Write(IRecord record)
    {
        lock (_lock)
            Append([new(record, true)]);
    }

    public void Dispose()
    {
        lock (_lock)
        {
            if (!_file.IsClosed && !(_flush.Result && Flush(_file)))
                Shorten();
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
        // After a flush that failed nobody knows what of the file is on the disk, but here is all that was ever confirmed.
        if (_file.IsClosed || _flush is { IsCompleted: true, Result: false })
            Rewrite();
        try
        {
            _length += WriteLine(_file, _length, fresh);
        }
        catch (IOException)
        {
            CutBack();
            throw;
        }
        foreach (var (key, record) in fresh)
            Remember(key, record);

        if (_length > Math.Max(SmallEnough, _size * 4) && Environment.TickCount64 > _tooLongUntil)
            Shorten();
        else if (_flush.IsCompleted && Environment.TickCount64 - _flushed > FlushEveryMs)
        {
            // A killed server loses nothing that was written. A power cut may, but only the last moment, and whole lines.
            _flushed = Environment.TickCount64;
            SafeFileHandle file = _file;
            _flush = Task.Run(() => Flush(file));
        }
    }

    private static bool Flush(SafeFileHandle file)
    {
        try
        {
            RandomAccess.FlushToDisk(file);
            return true;
        }
        catch (IOException exception)
        {
            Console.Error.WriteLine($"The saved state doesn't reach the disk: {exception.Message}");
            return false;
        }
    }

    /// <summary>No half line may stay before the next one.</summary>
    private void CutBack()
    {
        try
        {
            RandomAccess.SetLength(_file, _length);
        }
        catch (IOException)
        {
            // The next line begins a new file.
            _flush.Wait();
            _file.Dispose();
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
        try
        {
            RandomAccess.Write(file, _line.WrittenSpan, at);
        }
        catch (ArgumentOutOfRangeException exception)
        {
            // So a file is called that may not grow any more.
            throw new IOException(exception.Message, exception);
        }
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

    /// <summary>Says whether the file can be written on as it stands.</summary>
    private bool Read()
    {
        byte[] all = new byte[RandomAccess.GetLength(_file)];
        for (int at = 0, count = 1; count > 0; at += count)
            count = RandomAccess.Read(_file, all.AsSpan(at), at);
        int start = 0, number = 1;
        var broken = new List<int>();
        for (int length; (length = all.AsSpan(start).IndexOf((byte)'\n')) >= 0; start += length + 1, number++)
        {
            if (length == 0 || TryRead(all.AsMemory(start, length)))
                continue;
            broken.Add(number);
            // Only a power cut leaves such holes, and only in the last moment: what lies behind was written with it.
            if (all.AsSpan(start, length).Contains((byte)0))
                break;
        }
        // Whoever edits the file may forget to end its last line.
        bool sound = !TryRead(all.AsMemory(start)) && broken.Count == 0;
        if (sound)
            RandomAccess.SetLength(_file, _length = start);
        if (broken.Count > 0)
            KeepAside(all, broken);
        bool counted = long.TryParse(_records.GetValueOrDefault(LastNumber), CultureInfo.InvariantCulture, out long last);
        _last = Math.Max(_last, last);
        // None may be given twice, also when the last one was in what can't be read.
        if (broken.Count > 0 || (_records.Count > 0 && !counted))
            _last = Math.Max(_last, DateTimeOffset.UtcNow.ToUnixTimeSeconds());
        return sound;
    }

    private bool TryRead(ReadOnlyMemory<byte> text)
    {
        try
        {
            using JsonDocument line = JsonDocument.Parse(text);
            // All of the line or nothing.
            foreach (var (key, record) in line.RootElement.EnumerateObject().Select(record => (record.Name,
                record.Value.ValueKind == JsonValueKind.Null ? null : JsonMarshal.GetRawUtf8Value(record.Value).ToArray()))
                .ToArray())
                Remember(key, record);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return false;
        }
    }

    /// <summary>Nothing unreadable is overwritten: somebody may still want what is in it.</summary>
    private void KeepAside(byte[] all, List<int> broken)
    {
        string aside = $"{_path}.broken-{DateTime.UtcNow:yyyyMMddHHmmss}";
        using (SafeFileHandle file = Open(aside, FileMode.Create))
            RandomAccess.Write(file, all, 0);
        Console.Error.WriteLine($"Of the saved state the lines {string.Join(", ", broken)} can't be read and don't count. "
            + $"The whole file was kept as {aside}.");
    }

    /// <summary>Does without what nobody needs any more, if there is room for it. If not, the long file is as good.</summary>
    private void Shorten()
    {
        try
        {
            Rewrite();
        }
        catch (IOException exception)
        {
            // Soon again: a file that only grows would take the last room itself.
            _tooLongUntil = Environment.TickCount64 + TryAgainMs;
            Console.Error.WriteLine($"The saved state can't be shortened: {exception.Message}");
        }
    }

    /// <summary>Puts a new file with nothing but the present state in the place of the old one.</summary>
    private void Rewrite()
    {
        string fresh = _path + ".new";
        long length = 0;
        using (SafeFileHandle file = Open(fresh, FileMode.Create))
        {
            try
            {
                foreach (var (key, record) in _records)
                    length += WriteLine(file, length, [(key, record)]);
                RandomAccess.FlushToDisk(file);
            }
            catch (IOException)
            {
                // Half a file is only in the way.
                file.Dispose();
                File.Delete(fresh);
                throw;
            }
        }
        _flush.Wait();
        _file.Dispose();
        Replace(fresh);
        _file = Open(_path, FileMode.Open);
        (_length, _flush) = (length, Task.FromResult(true));
    }

    private void Replace(string fresh)
    {
        try
        {
            File.Move(fresh, _path, overwrite: true);
        }
        catch (UnauthorizedAccessException exception)
        {
            // So some systems call a file that somebody else is just reading.
            throw new IOException(exception.Message, exception);
        }
    }

    /// <summary>Nobody else may write there: a second server on the same folder would forget what this one knows.</summary>
    private static SafeFileHandle Open(string path, FileMode mode)
    {
        try
        {
            SafeFileHandle file = File.OpenHandle(path, mode, FileAccess.ReadWrite, FileShare.None);
            // Hashes of passwords are in it.
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            return file;
        }
        catch (UnauthorizedAccessException exception)
        {
            throw new IOException(exception.Message, exception);
        }
    }
}
