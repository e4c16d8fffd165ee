/*
 * Turns frames into protected bytes and back: outgoing ones are compressed and then enciphered,
 * incoming ones deciphered and then inflated. Each direction has its own cipher and zlib state,
 * which lives as long as the connection, so its calls must follow the order of the bytes on the
 * wire. Input reaches the inflater through Feed, which reports an end whenever the current piece
 * is used up and goes on with the next.
 */
using System.IO.Compression;

namespace Vantor.Client.Net;

/// <summary>
/// The protection of a gate connection: in each direction one endless zlib stream, flushed after every frame, under
/// the stream cipher. A lost byte breaks the rest of the connection.
/// </summary>
public sealed class StreamConvertor : IDisposable
{
    private const int ScratchSize = 16384;
    private const int PresetDictionary = 0x20;

    private readonly Rc4 _encrypt;
    private readonly Rc4 _decrypt;
    private readonly MemoryStream _out = new();
    private readonly ZLibStream _deflater;
    private readonly Feed _in = new();
    private readonly ZLibStream _inflater;
    private readonly byte[] _inScratch = new byte[ScratchSize];
    /// <summary>
    /// Bytes received before the current call; it finds the two header bytes even when they come in
    /// separate pieces.
    /// </summary>
    private long _inTotal;

    public StreamConvertor(byte[] sessionKey)
    {
        _encrypt = new Rc4(sessionKey);
        _decrypt = new Rc4(sessionKey);
        _deflater = new ZLibStream(_out, CompressionLevel.Optimal, leaveOpen: true);
        _inflater = new ZLibStream(_in, CompressionMode.Decompress);
    }

    /// <summary>The protected bytes of one whole frame. The result is valid until the next call.</summary>
    public ReadOnlyMemory<byte> ConvertOutput(ReadOnlySpan<byte> frame)
    {
        // Only the buffer is emptied. The deflater keeps its history, which the other side's
        // inflater shares.
        _out.SetLength(0);
        _deflater.Write(frame);
        // Without the flush the end of this frame could stay in the deflater until a later one.
        _deflater.Flush();
        Memory<byte> made = _out.GetBuffer().AsMemory(0, (int)_out.Length);
        // Enciphers inside the buffer of _out, which the next call overwrites.
        _encrypt.Process(made.Span);
        return made;
    }

    /// <summary>Appends the plain bytes of what was received, which is deciphered in place.</summary>
    public void ConvertInput(Memory<byte> received, int maxOutput, MemoryStream into)
    {
        _decrypt.Process(received.Span);
        // Looks at stream positions 0 and 1 only. If the first piece has one byte, the total
        // becomes 1, and byte 0 of the next piece is tested as position 1.
        for (int i = 0; i < received.Length && _inTotal + i < 2; i++)
        {
            if (_inTotal + i == 1 && (received.Span[i] & PresetDictionary) != 0)
                throw new InvalidDataException("zlib stream wants a preset dictionary");
        }
        _inTotal += received.Length;

        _in.Give(received);
        int total = 0;
        int read;
        // Zero means that the piece is used up or that the zlib stream has ended; what is left in
        // the feed tells which.
        while ((read = Inflate()) > 0)
        {
            total += read;
            // Checked before the write, so one call never adds more than maxOutput bytes.
            if (total > maxOutput)
                throw new InvalidDataException("inflated input too large");
            into.Write(_inScratch, 0, read);
        }
        if (_in.Left > 0)
            throw new InvalidDataException("the zlib stream ended");
    }

    private int Inflate()
    {
        try
        {
            return _inflater.Read(_inScratch, 0, ScratchSize);
        }
        catch (InvalidDataException exception)
        {
            throw new InvalidDataException("the server's data can't be read", exception);
        }
    }

    public void Dispose()
    {
        _deflater.Dispose();
        _inflater.Dispose();
    }

    /// <summary>Hands the decompressor one received piece at a time; at its end the decompressor pauses.</summary>
    private sealed class Feed : Stream
    {
        /// <summary>
        /// A view of the caller's memory, not a copy, so that memory must stay unchanged until it
        /// is read.
        /// </summary>
        private ReadOnlyMemory<byte> _piece;

        public int Left => _piece.Length;

        public void Give(ReadOnlyMemory<byte> piece) => _piece = piece;

        public override int Read(Span<byte> buffer)
        {
            int count = Math.Min(buffer.Length, _piece.Length);
            _piece.Span[..count].CopyTo(buffer);
            _piece = _piece[count..];
            return count;
        }

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override bool CanRead => true;
        public override bool CanSeek => false;
        public override bool CanWrite => false;
        public override long Length => throw new NotSupportedException();
        public override long Position { get => throw new NotSupportedException(); set => throw new NotSupportedException(); }
        public override void Flush() { }
        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();
        public override void SetLength(long value) => throw new NotSupportedException();
        public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException();
    }
}
