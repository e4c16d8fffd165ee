/*
 * Runs a real server process whose files are kept from growing, and follows one player through it.
 * He claims a letter while there is room, is thrown out when the next claim can't be written, is
 * refused until the limit is lifted, and finally comes to a second process on the same folder,
 * which shows what was really saved.
 */
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Nothing can be written: nobody plays, nobody loses anything, and all goes on by itself when there is room.</summary>
public sealed class FullDiskTests : IDisposable
{
    private const int Soup = 302, Ticket = 701;

    private readonly string _folder = Directory.CreateTempSubdirectory("krae-full").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task A_full_disk_is_told_and_costs_nobody_anything()
    {
        // /dev/full, where each write fails for want of space, is a Linux device. Elsewhere the
        // test ends here and counts as passed.
        if (!OperatingSystem.IsLinux())
            return;
        using (var server = new ServerProcess(_folder, complaints: "/dev/full"))
        {
            using (Visitor saver = await Visitor.ComeAsync(server.Address, "Saver"))
            {
                List<MailEntry> letters = await saver.Client.MailAsync(1);
                string With(int item) => letters.Single(letter => letter.Items.Any(gift => gift.ItemEntry == item)).Id;
                Assert.Equal<Why>(0, (await saver.Client.ClaimMailAsync([With(Soup)])).Code);

                // The write-ahead log may grow by 100 bytes only. That is less than a single
                // frame, which has a header of 24 bytes and a page of at least 512, so the next
                // claim doesn't fit behind the others.
                server.LimitFiles(new FileInfo(Path.Combine(_folder, "records.db-wal")).Length + 100);
                await Assert.ThrowsAnyAsync<IOException>(() => saver.Client.ClaimMailAsync([With(Ticket)]));
                Assert.Contains(News(saver.Client), news => news is { Kind: ClientEventKind.Disconnect, Name: "kicked" });
            }
            foreach (string name in (string[])["Saver", "Newcomer"])
            {
                var refusal = await Assert.ThrowsAsync<LoginRefusedException>(() => Visitor.ComeAsync(server.Address, name));
                Assert.Equal("The server has no room to save anything. Please try again later.", refusal.Message);
            }
            server.LimitFiles(null);
            using Visitor again = await Visitor.ComeWhenOpenAsync(server.Address, "Saver");
            Assert.Equal(1, again.World.Player.CountOf(Soup));
            again.Dispose();
            // Nobody has noticed yet that it is full once more.
            server.LimitFiles(new FileInfo(Path.Combine(_folder, "records.db-wal")).Length);
            await Assert.ThrowsAsync<LoginRefusedException>(() => Visitor.ComeAsync(server.Address, "Saver"));
        }
        using var next = new ServerProcess(_folder);
        using Visitor last = await Visitor.ComeAsync(next.Address, "Saver");
        Assert.Equal(1, last.World.Player.CountOf(Soup));
        // He was never told that he has them. Either they are in his bag or still in the letter.
        int waiting = (await last.Client.MailAsync(1)).Where(letter => letter.Unclaimed).SelectMany(letter => letter.Items)
            .Where(gift => gift.ItemEntry == Ticket).Sum(gift => gift.Stack);
        // Bag and letter are added up, so either outcome gives 4, while lost tickets give less and
        // doubled ones more.
        Assert.Equal(4, last.World.Player.CountOf(Ticket) + waiting);

        next.LimitFiles(new FileInfo(Path.Combine(_folder, "records.db-wal")).Length);
        long soup = last.World.Player.Pack(PackType.Item).First(item => item.ItemEntry == Soup).ItemGuid;
        last.Client.SendGame(MessageId.DecomposeItem, new ItemDecomposeReq { DecomposeItem = { [soup] = 1 } });
        // This server was started without /dev/full, so its complaints can be read. The request
        // itself isn't waited for.
        Assert.True(SpinWait.SpinUntil(() => next.Complaints.Any(line => line.StartsWith("Nothing can be saved",
            StringComparison.Ordinal)), Visitor.Patience), "The server's keeper isn't told why nobody can play.");
    }

    /// <summary>
    /// Takes the events out of the inbox while they are read, so they can't be read a second time.
    /// </summary>
    private static IEnumerable<ClientEvent> News(GameClient client)
    {
        while (client.Inbox.TryDequeue(out ClientEvent? news))
            yield return news;
    }
}
