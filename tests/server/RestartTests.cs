/*
 * Compares a world before and after a restart: characters, guilds, stalls, auctions, names,
 * passwords and the gate key. The first two tests make a Harbour of their own, change it through a
 * second RestartTests built around it, and let BeginAnew raise a new one from what it kept. The
 * last one restarts the real server under a connected visitor.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a restart leaves as it was.</summary>
public sealed class RestartTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Fact]
    public void All_is_there_when_the_server_begins_anew()
    {
        var old = new Harbour();
        // Bring, Unite and Ask work on the harbour their object was given, so this one makes them
        // act on old and not on the shared one.
        var there = new RestartTests(old, server);
        Player ann = there.Bring(), ben = there.Bring();
        there.Unite(ann, ben);
        there.Ask(ann, Sell(Slices, 2, Price(Apple)));
        // A lot without a leader, so that Ben's bid at the starting price is the first.
        Lot lot = old.World.Auctions.Running(ben, AuctionType.World).Last(lot => lot.Leader == 0);
        ben.Character.Money[SharedRules.TradeZeze] = lot.Start;
        there.Ask(ben, Bid(lot.Id, lot.Start));
        // Ties the name to this password: the new server must refuse tea and take soup.
        old.World.Accounts.LogIn("Cay", "soup");
        // Moved by hand and not by a request, so the restart itself has to keep where he stands.
        ben.X += 3;
        using Harbour anew = old.BeginAnew();
        World world = anew.World;
        foreach (Player player in (Player[])[ann, ben])
        {
            AssertKept([player.Character], world.Accounts.CharactersOf(player.Link.Account!));
            AssertKept([old.World.Guilds.Of(player.Id)], [world.Guilds.Of(player.Id)]);
            AssertKept(old.World.Market.StallsOf(player), world.Market.StallsOf(player));
            AssertKept(old.World.Auctions.Running(player, AuctionType.World),
                world.Auctions.Running(player, AuctionType.World));
        }
        Assert.Equal(ben.X, world.Accounts.Find(ben.Name)!.X);
        Assert.True(world.Accounts.IsTaken(ann.Name), "Somebody else may take her name.");
        Assert.Null(world.Accounts.LogIn("Cay", "tea").Ticket);
        Assert.NotNull(world.Accounts.LogIn("Cay", "soup").Ticket);
        // Only the public halves are compared, which is enough to tell whether the key pair is the
        // same.
        Assert.Equal(old.World.Accounts.GateKey.ExportSubjectPublicKeyInfo(),
            world.Accounts.GateKey.ExportSubjectPublicKeyInfo());
    }

    [Fact]
    public void What_began_while_the_clock_was_ahead_begins_now()
    {
        const int Early = 8 * Hour;
        var old = new Harbour();
        var there = new RestartTests(old, server);
        Player player = there.Bring();
        there.Ask(player, Sell(Slices, 2, Price(Apple)));
        Offer offer = old.World.Market.StallsOf(player).Single();
        (offer.From, offer.Until) = (offer.From + Early, offer.Until + Early);
        Guild tide = old.World.Guilds.Find("Tide")!;
        tide.Applicants[player.Id] = World.Date + Early;
        // The times above were changed directly on the objects, so each object has to be handed to
        // the Store, or the new harbour would read the old times.
        old.Store.Keep(offer);
        old.Store.Keep(tide);
        Lot lot = old.World.Auctions.Running(player, AuctionType.World)[^1];
        long ends = lot.Ends;
        lot.Ends += Early;
        old.Store.Keep(lot);
        using Harbour anew = old.BeginAnew();
        // A lot that ended at 1000 was put off to 1000 + Early and has to come back ending between
        // 1000 and 1060; the 60 leaves room for the time the test takes.
        Assert.InRange(anew.World.Auctions.Running(player, AuctionType.World).Find(same => same.Id == lot.Id)!.Ends, ends,
            ends + 60);
        Offer now = anew.World.Market.StallsOf(player).Single();
        Assert.InRange(World.Date - now.From, 0, 60);
        // Both ends of the offer were shifted alike, so after the beginning is pulled back to now
        // it must still run for days.
        Assert.InRange(now.Until - now.From, 2 * 24 * Hour, 4 * 24 * Hour);
        Assert.InRange(World.Date - anew.World.Guilds.Find("Tide")!.Applicants[player.Id], 0, 60);
    }

    [Fact]
    public async Task A_player_is_not_disturbed_by_a_restart()
    {
        using Visitor calm = await Visitor.ComeAsync(server.Address, "Patient");
        server.Restart();
        // The old connection is over before the same name comes in again.
        await calm.EndAsync();
        (await Visitor.ComeAsync(server.Address, "Patient")).Dispose();
    }
}
