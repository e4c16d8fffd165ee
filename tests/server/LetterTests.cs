/*
 * Checks the letter box: claiming gifts, listing, reading, throwing away, notices, and what
 * happens when box or bag is full. The tables and the plain tests act on players directly and look
 * into their Character, while the async tests go through a client to the server of the fixture.
 * The tests of this class share that server, so the async ones use characters of their own: Ada
 * and Bea, Star, and Gus. Gus also needs his order of steps, as his first visit must end before
 * the restart fills his bag.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Letters, and what is enclosed.</summary>
public sealed class LetterTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int Own = 1, OfTheGuild = 3;

    /// <summary>
    /// A claim with several ids is settled letter by letter. What does not fit is reported, but
    /// does not hold back the rest: the sword stays outside the full bag, yet the 3 apples behind
    /// it arrive. A taken parcel gives neither goods nor a refusal, hence the empty text. No row
    /// adds a letter "late" itself; asking for it gives Gone when it stands alone and is passed
    /// over beside a good one. An item that is no more is skipped within its parcel.
    /// </summary>
    public static readonly Rows<Deal> Claiming = new()
    {
        { "two parcels of three", Letter("a", (Apple, 2)) + Letter("b", (Apple, 30)) + Letter("c", (Penny, 3)), Claim("a", "c"),
            "Apple Slice +2, Sun Pennies +3" },
        { "a parcel that was taken", Letter("a", (Apple, 2)) + (player => player.Character.Letters[^1].Taken = true), Claim("a"),
            "" },
        { "the parcel that fits", FullBag + Letter("a", (Sword, 1)) + Letter("b", (Apple, 3)), Claim("a", "b"),
            "Apple Slice +3, BagFull" },
        { "a parcel beside one whose time is over", Letter("a", (Apple, 2)), Claim("a", "late"), "Apple Slice +2" },
        { "a parcel whose time is over", Nothing, Claim("late"), "Gone" },
        { "a parcel with what is no more", Letter("a", (NoMore, 1), (Apple, 2)), Claim("a"), "Apple Slice +2" },
    };

    public static readonly Rows<Told> Lines = new()
    {
        { "You got 2\u00A0×\u00A0Apple Slice, Lamp Oil Lemonade, 3 Sun Pennies.",
            Letter("a", (Apple, 2), (Lemonade, 1), (Penny, 3)), Claim("a") },
    };

    [Theory, MemberData(nameof(Claiming))]
    public void Whatever_is_enclosed_is_claimed_once(Words row) => Try(Claiming[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void A_parcel_waits_until_there_is_room_for_it()
    {
        Player player = Bring();
        player.Character.Letters.Add(new Letter { Id = "parcel", Gifts = [new Gift(Sword, 1)] });
        player.Character.Bag.Clear();
        // Swords of count 1, each in a stack of its own, fill the bag to the last place.
        player.Character.Bag.AddRange(Enumerable.Range(1, Bag.Size).Select(i => new Stack { Guid = i, Item = Sword, Count = 1 }));
        Ask(player, Claim("parcel"));
        Assert.Equal(Bag.Size, player.Bag.CountOf(Sword));
        // Two places are freed for one sword, so that the second claim would have room as well.
        // The count goes from Bag.Size - 2 to Bag.Size - 1; a parcel given twice would bring it
        // back to Bag.Size.
        player.Character.Bag.RemoveRange(0, 2);
        Ask(player, Claim("parcel"));
        Ask(player, Claim("parcel"));
        Assert.Equal(Bag.Size - 1, player.Bag.CountOf(Sword));
    }

    [Fact]
    public void A_letter_whose_gifts_are_taken_counts_as_read()
    {
        Player player = Bring();
        // Letter gives back a situation, which is a function on a player, so it can be applied
        // without a table.
        Letter("a", (Apple, 2))(player);
        Ask(player, Claim("a"));
        Assert.True(player.Character.Letters[^1].Read, "It waits to be read.");
    }

    [Fact]
    public void The_latest_letter_is_on_top_and_a_full_box_lets_go_what_is_read()
    {
        Player player = Bring();
        List<Letter> letters = player.Character.Letters;
        // They are added out of order, so the list has to sort by Sent, latest first: 3, 2, 1. The
        // letter with Until 6 is past its time and is left out, while those without an Until stay.
        letters.AddRange([new Letter { Id = "old", Sent = 1 }, new Letter { Id = "new", Sent = 3 },
            new Letter { Id = "late", Sent = 5, Until = 6 }, new Letter { Id = "middle", Sent = 2 }]);
        var list = (Dictionary<string, object?>)Call(player, "MailService.getUserMailList", "MailType", 1)!;
        Assert.Equal(["new", "middle", "old"],
            ((object?[])list["MailList"]!).Select(letter => ((Dictionary<string, object?>)letter!)["MailId"]));
        letters.Clear();
        // Letter 0 is read but holds a gift, letter 1 is empty but unread, and from 2 on they are
        // both read and empty. Receive must therefore drop 2, the oldest that nobody misses, which
        // leaves 0, 1, 3 in front and the count at MostLetters.
        for (int i = 0; i < Character.MostLetters; i++)
            letters.Add(new Letter { Id = $"{i}", Read = i != 1, Gifts = i == 0 ? [new Gift(Apple, 1)] : [] });
        player.Character.Receive(new Letter { Id = "last" });
        Assert.Equal(["0", "1", "3"], letters.Take(3).Select(letter => letter.Id));
        Assert.Equal((Character.MostLetters, "last"), (letters.Count, letters[^1].Id));
    }

    [Fact]
    public void Nobody_throws_away_gifts_or_letters_of_others()
    {
        Player ann = Bring(), ben = Bring();
        // Both get letters with the same ids, so a deletion that looked beyond Ann's own box would
        // show in Ben's.
        foreach (Player player in (Player[])[ann, ben])
            player.Character.Letters.AddRange(
                [new Letter { Id = "read" }, new Letter { Id = "full", Gifts = [new Gift(Apple, 1)] }]);
        foreach (string id in (string[])["full", "read"])
            Call(ann, "MailService.deleteMail", "MailIds", new object[] { id });
        Assert.Equal(["full"], ann.Character.Letters.Select(letter => letter.Id));
        // Marking takes effect on the named letter alone, and Ben's count of 2 proves that Ann's
        // deletions did not reach him.
        Harbour.Services.Answer(ben.Link, "MailService.setMailHaveRead", new object?[] { 0, "full" });
        Assert.Equal(["full"], ben.Character.Letters.Where(letter => letter.Read).Select(letter => letter.Id));
        Assert.Equal(2, ben.Character.Letters.Count);
    }

    [Fact]
    public void Whoever_has_a_letter_hears_of_it_at_once_and_when_he_comes_again()
    {
        Player ben = Bring();
        var post = new Ear(World);
        // The ticket ties this second link to Ben's account, and so it hears the notices meant for
        // him.
        Call(post, "LoginService.verifySdk", "Ticket", World.Accounts.LogIn(ben.Link.Account!, "soup").Ticket!);
        World.Write(ben.Character, "Ann", "Soup", "It is ready.", new Gift(Apple, 1));
        Assert.Equal(1, post.Picture().Social.MailNotices);
        Assert.InRange(World.Date - ben.Character.Letters[^1].Sent, 0, Hour);
        // What is enclosed waits for him also when he has read the letter.
        ben.Character.Letters.ForEach(letter => letter.Read = true);
        // Entering and arriving again must raise the count from 1 to 2, although no new letter has
        // come.
        World.Enter(ben.Link, ben.Character);
        World.Arrive(ben.Link.Player!);
        Assert.Equal(2, post.Picture().Social.MailNotices);
        Assert.Contains("\"Title\":\"Soup\",\"SrcName\":\"Ann\",\"Content\":\"It is ready.\"",
            JsonSerializer.Serialize(Call(post, "MailService.getUserMailList", "MailType", 1)), StringComparison.Ordinal);
    }

    [Fact]
    public void At_the_door_one_finds_the_letters_and_friends_of_the_character_that_one_played_last()
    {
        Character played = Bring().Character, friend = Bring().Character;
        played.Letters.Add(new Letter { Id = "last" });
        played.Friends.Add(friend.Id);
        // Two more characters on the same account, neither of them ever played. If the door chose
        // by newest or by last in the list, it would find no letter and no friend.
        for (int i = 0; i < 2; i++)
            World.Accounts.Add(new Character { Id = Store.NextId(), Account = played.Account, Name = $"{played.Name} {i}" });
        World.Part(World.PlayerOf(played.Id)!.Link);
        // This link has an account but no character, so the answers below depend on which
        // character is picked for it.
        var door = new Ear(World) { Account = played.Account };
        Assert.Contains("\"last\"", JsonSerializer.Serialize(Call(door, "MailService.getUserMailList", "MailType", Own)),
            StringComparison.Ordinal);
        Assert.Contains($"{friend.Id}", JsonSerializer.Serialize(Call(door, "FriendService.fetchFriendsInfo", "", "")),
            StringComparison.Ordinal);
    }

    [Fact]
    public async Task A_letter_is_thrown_away_only_by_its_owner_and_only_when_it_is_empty()
    {
        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada");
        using Visitor bea = await Visitor.ComeAsync(server.Address, "Bea");
        List<MailEntry> letters = await ada.Client.MailAsync(Own);
        MailEntry full = letters.Single(letter => letter.TemplateId == 1),
            plain = letters.First(letter => letter.Items.Count == 0);
        Assert.Empty(await ada.Client.MailAsync(OfTheGuild));
        Assert.Contains(letters, letter => letter.Expires > letter.Created);

        // One full letter spoils the whole deletion: the count further down is unchanged, so the
        // plain one was kept too.
        Assert.False(await ada.Client.DeleteMailAsync([plain.Id, full.Id]), "gifts are thrown away");
        // Bea names Ada's ids. Her claim finds nothing, and Ada's unchanged count shows that her
        // deletion did nothing to Ada's box.
        await bea.Client.DeleteMailAsync([plain.Id]);
        Assert.Equal<Why>(Refusal.Gone, (await bea.Client.ClaimMailAsync([full.Id])).Code);
        Assert.Equal(letters.Count, (await ada.Client.MailAsync(Own)).Count);

        Assert.Equal<Why>(0, (await ada.Client.ClaimMailAsync([full.Id])).Code);
        await ada.UntilAsync(world => world.Player.CountOf(301) == 5, "the gifts did not come");
        // A repeated claim is answered as a success but gives nothing more: there are still 5 at
        // the end.
        Assert.Equal<Why>(0, (await ada.Client.ClaimMailAsync([full.Id])).Code);
        // The second tap of two finds nothing any more.
        foreach (int _ in (int[])[1, 2])
            Assert.True(await ada.Client.DeleteMailAsync([plain.Id, full.Id]), "an empty letter stays");
        Assert.Equal(letters.Count - 2, (await ada.Client.MailAsync(Own)).Count);
        Assert.Equal(5, ada.World.Player.CountOf(301));
    }

    [Fact]
    public async Task However_many_letters_come_each_gift_is_found()
    {
        const int More = 10, Much = 999_999_999;
        // The saved box holds 10 letters more than MostLetters. A gift is written as a pair of
        // item and count.
        await server.PrepareAsync("Star", star => star["Letters"] = new JsonArray(
            [.. Enumerable.Range(1, Character.MostLetters + More).Select(i => new JsonObject
                { ["Id"] = $"{i}", ["Sent"] = i, ["Gifts"] = new JsonArray(new JsonArray(SharedRules.Zeze, Much)) })]));
        using Visitor star = await Visitor.ComeAsync(server.Address, "Star");
        // A list shows at most MostLetters letters with gifts to claim. Once those are claimed,
        // the next list brings up the remaining 10.
        foreach (int full in (int[])[Character.MostLetters, More])
        {
            string[] ids = [.. (await star.Client.MailAsync(Own)).Where(letter => letter.Unclaimed).Select(letter => letter.Id)];
            Assert.Equal(full, ids.Length);
            Assert.Equal<Why>(0, (await star.Client.ClaimMailAsync(ids)).Code);
        }
        // The sum must be reckoned in long, since three such gifts already exceed what an int
        // holds. The 100 is what Star has before the claims.
        await star.UntilAsync(world => world.Player.Zeze == 100 + (Character.MostLetters + More) * (long)Much,
            "some money is lost");
    }

    [Fact]
    public async Task What_was_promised_waits_while_the_bag_is_full()
    {
        // The talk comes first, so that the task is ready to hand in when the restart changes the
        // saved bag.
        using (Visitor gus = await Visitor.ComeAsync(server.Address, "Gus"))
            await gus.TalkAsync(1, 3001, 2001);
        server.Restart("Gus",
            character => character["Bag"] = new JsonArray([.. Enumerable.Range(1, Bag.Size)
                .Select(i => new JsonObject { ["Guid"] = i, ["Item"] = 213, ["Count"] = 1 })]));

        using Visitor full = await Visitor.ComeAsync(server.Address, "Gus");
        // A full bag does not stop the delivery. It succeeds, and the 5 pieces of 301 come by
        // letter instead.
        Assert.Equal<Why>(0, (await full.Client.DeliverTaskAsync(1, 0)).Code);
        await full.UntilAsync(world => world.Social.MailNotices == 2, "nobody tells him of the letter");
        MailEntry kept = (await full.Client.MailAsync(1)).Single(letter => letter.Title == "Your bag was full");
        Assert.Equal((301, 5), (kept.Items[0].ItemEntry, kept.Items[0].Stack));

        // Breaking up the whole stack with Guid 1, which has a count of 1, frees the place that
        // the apples need.
        await full.Client.DecomposeAsync([new(1, 1)]);
        Assert.Equal<Why>(0, (await full.Client.ClaimMailAsync([kept.Id])).Code);
        await full.UntilAsync(world => world.Player.CountOf(301) == 5, "the apples did not come");
    }
}
