using System.Net.Sockets;

namespace OrrinKRAE.Engine;

/// <summary>
/// One thing fetched from a server. The transfer runs beside the frames and never waits for one; whoever awaits it goes
/// on where he was. What goes wrong on the way is an <see cref="HttpRequestException"/>, what goes wrong on the disk is not.
/// </summary>
public sealed class WebRequest(Uri address)
{
    private const int PieceSize = 1 << 16, LongestText = 16 << 20;

    private static readonly HttpClient Http =
        new() { Timeout = Timeout.InfiniteTimeSpan, MaxResponseContentBufferSize = LongestText };

    private long _received;

    /// <summary>Bytes that have come so far.</summary>
    public long Received => Interlocked.Read(ref _received);

    /// <summary>The answer as a text, when it comes in time.</summary>
    public Task<string> ReadTextAsync(TimeSpan limit) => Task.Run(async () =>
    {
        using var patience = new CancellationTokenSource(limit);
        try
        {
            using HttpResponseMessage answer = Good(await OnItsWayAsync(Http.GetAsync(address, patience.Token)));
            // It is UTF-8, by whatever name the server calls it.
            answer.Content.Headers.ContentType = null;
            return await answer.Content.ReadAsStringAsync(patience.Token);
        }
        catch (OperationCanceledException)
        {
            throw TooLate();
        }
    });

    /// <summary>Writes the answer into a file. Nothing is left of it unless it came whole.</summary>
    /// <param name="path">The file, which is replaced.</param>
    /// <param name="size">How long it must be.</param>
    /// <param name="silence">How long nothing may come.</param>
    /// <param name="ended">Ends the transfer.</param>
    public Task SaveAsync(string path, long size, TimeSpan silence, CancellationToken ended = default) => Task.Run(async () =>
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended);
        // Without a buffer nothing is left to be written, and to fail, when it is closed.
        await using FileStream file = File.Create(path, bufferSize: 0);
        try
        {
            patience.CancelAfter(silence);
            using HttpResponseMessage answer =
                Good(await OnItsWayAsync(Http.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, patience.Token)));
            await using Stream body = await answer.Content.ReadAsStreamAsync(patience.Token);
            byte[] piece = new byte[PieceSize];
            int length;
            while ((length = await OnItsWayAsync(body.ReadAsync(piece, patience.Token).AsTask())) > 0
                && Interlocked.Add(ref _received, length) <= size)
            {
                await file.WriteAsync(piece.AsMemory(0, length), ended);
                patience.CancelAfter(silence);
            }
            if (Received != size)
                throw new HttpRequestException("wrong size");
        }
        catch (Exception exception)
        {
            file.Close();
            File.Delete(path);
            if (exception is OperationCanceledException && !ended.IsCancellationRequested)
                throw TooLate();
            throw;
        }
    }, CancellationToken.None);

    private static HttpResponseMessage Good(HttpResponseMessage answer)
    {
        if (answer.IsSuccessStatusCode)
            return answer;
        answer.Dispose();
        throw new HttpRequestException($"HTTP {(int)answer.StatusCode}");
    }

    /// <summary>A line that is cut fails in several ways, by the moment. All of them count the same.</summary>
    private static async Task<T> OnItsWayAsync<T>(Task<T> step)
    {
        try
        {
            return await step;
        }
        catch (Exception exception) when (exception is IOException or SocketException)
        {
            throw new HttpRequestException(exception.Message, exception);
        }
    }

    private static HttpRequestException TooLate() => new("no answer in time");
}
