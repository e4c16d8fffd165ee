/*
 * Follows friendships from the first request to the parting. The first tests call the services
 * directly for players in the harbour's world and compare the saved characters, the replies and
 * the messages that are pushed. The async ones do the same over the wire, where a Visitor waits
 * until his own picture of the world shows the request, the friend or the answer.
 */
using System.Text.Json;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Friends, and those who would like to be.</summary>
public sealed class FriendTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// The words are played in turn. A plain "apply" is Ann asking Ben, and any other word is
    /// Ben's, so "re-apply" is Ben asking Ann. The two flags tell whether Ann's request still waits
    /// with Ben at the end and whether both are friends: after "apply refuse apply" neither is so,
    /// for her second request no longer reaches him.
    /// </summary>
    [Theory]
    [InlineData("apply", true, false)]
    [InlineData("accept", false, false)]
    [InlineData("apply accept", false, true)]
    [InlineData("apply re-apply accept", false, true)]
    [InlineData("apply refuse accept", false, false)]
    [InlineData("apply refuse apply", false, false)]
    [InlineData("apply refuse re-apply apply accept", false, true)]
    [InlineData("apply accept remove", false, false)]
    public void Friends_are_two_who_both_want_it(string words, bool asks, bool friends)
    {
        Player ann = Bring(), ben = Bring(), cay = Bring();
        // Cay is a friend from before who takes no part. She has to be there still when the words
        // have been played.
        ann.Character.Friends.Add(cay.Id);
        Store.Keep(ann.Character);
        foreach (string word in words.Split(' '))
        {
            Player who = word == "apply" ? ann : ben, whom = word == "apply" ? ben : ann;
            string State() => JsonSerializer.Serialize((Character[])[ann.Character, ben.Character]);
            // The state is taken down before the call is made, as declarators run in order. "re-"
            // is cut off, so "re-apply" calls the same service as "apply", only from the other
            // side.
            string before = State(), answer = JsonSerializer.Serialize(Call(who,
                $"FriendService.{word.Replace("re-", "", StringComparison.Ordinal)}",
                word is "accept" or "refuse" ? "Applicant" : "Target", whom.Id));
            // The answer may say true just when something has changed for one of the two, so a
            // word without effect has to be answered otherwise.
            Assert.Equal(before != State(), answer.Contains("true", StringComparison.Ordinal));
            AssertKnown(ann, ben);
        }
        Assert.Equal((asks, friends, friends), (ben.Character.FriendRequests.Contains(ann.Id),
            ann.Character.Friends.Contains(ben.Id), ben.Character.Friends.Contains(ann.Id)));
        bool Reads(Player who, string list, Player whom) => JsonSerializer.Serialize(
            Call(who, $"FriendService.fetch{list}", "", 0)).Contains($"{whom.Id}", StringComparison.Ordinal);
        Assert.Equal((asks, friends, friends),
            (Reads(ben, "Applicants", ann), Reads(ann, "FriendsInfo", ben), Reads(ben, "FriendsInfo", ann)));
        Assert.Contains(cay.Id, ann.Character.Friends);
        Assert.Empty(ann.Character.FriendRequests);
    }

    [Fact]
    public void Whoever_is_accepted_hears_of_it()
    {
        Player one = Bring(), other = Bring();
        one.Character.FriendRequests.Add(other.Id);
        Call(one, "FriendService.accept", "Applicant", other.Id);
        AssertTold(other, "is your friend now");
    }

    [Fact]
    public void Whoever_is_wanted_as_a_friend_hears_of_it_at_once_and_when_he_comes_again()
    {
        Player ann = Bring(), ben = Bring();
        var news = new Ear(World);
        // A second link logs in to Ben's account and listens there, apart from the link that Ben
        // was brought with.
        Call(news, "LoginService.verifySdk", "Ticket", World.Accounts.LogIn(ben.Link.Account!, "soup").Ticket!);
        (int, string) Heard() => (news.Pushes, string.Join(", ", news.Picture().Social.FriendRequests));
        Call(ann, "FriendService.apply", "Target", ben.Id);
        Assert.Equal((1, $"{ann.Id}"), Heard());
        World.Enter(ben.Link, ben.Character);
        // The player is read from the link again, since Enter has just put him there.
        World.Arrive(ben.Link.Player!);
        // His coming brings a second push, but the request is still listed only once.
        Assert.Equal((2, $"{ann.Id}"), Heard());
    }

    [Fact]
    public void Who_somebody_is_one_reads_by_his_name()
    {
        Player reader = Bring(), other = Bring();
        Assert.Equal($"{{\"Uid\":{other.Id}}}",
            JsonSerializer.Serialize(Call(reader, "NameService.getUidByName", "Name", other.Name)));
        string card = JsonSerializer.Serialize(Call(reader, "UserDataService.getAttributeBatchByVersion", "UidFieldVersions",
            new Dictionary<object, object?> { [other.Id] = 0 }));
        // The card is compared as text, so the order of its fields counts as well as their values.
        Assert.Contains($"{{\"Name\":\"{other.Name}\",\"Level\":1,\"Online\":true}}", card, StringComparison.Ordinal);
    }

    [Fact]
    public async Task The_harbour_has_friends_for_whoever_is_alone()
    {
        using Visitor cory = await Visitor.ComeAsync(server.Address, "Cory");
        await cory.UntilFriendsAsync(Tilda);
        Dictionary<long, RoleCard> cards = await cory.Client.RoleCardsAsync([Tilda, Hake]);
        Assert.Equal((true, false), (cards[Tilda].Online, cards[Hake].Online));

        cory.Client.Whisper(Tilda, "Hello! Where do I become a Warden?");
        // The pattern wants exactly two whispers, his own first and her answer after it.
        await cory.UntilAsync(world => world.Social.Whispers is [{ FromMe: true }, { FromMe: false, Other: Tilda }],
            "she does not answer");
        Assert.Contains("Odo", cory.World.Social.Whispers[1].Text);

        Assert.Equal<Why>(Refusal.Away, await cory.RefusalAsync(() => cory.Client.Whisper(Hake, "Ahoy!")));

        Assert.Null(await cory.Client.FriendOperationAsync("apply", await cory.Client.FindRoleAsync("Merle Twill")));
        await cory.UntilFriendsAsync(Merle);
        Assert.Null(await cory.Client.FriendOperationAsync("remove", Hake));
        Assert.DoesNotContain(Hake, (await cory.Client.FriendsAsync()).Friends);
        // Hake is away and can't answer, and still he has to be among the friends right after the
        // request.
        Assert.Null(await cory.Client.FriendOperationAsync("apply", Hake));
        Assert.Contains(Hake, (await cory.Client.FriendsAsync()).Friends);
    }

    [Fact]
    public async Task Whoever_was_asked_while_he_was_away_hears_of_it()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Evelyn");
        long flo;
        // Flo comes once only to get an id and is gone again before Evelyn asks.
        using (Visitor away = await Visitor.ComeAsync(server.Address, "Flo"))
            flo = away.World.SelfId;
        Assert.Null(await eve.Client.FriendOperationAsync("apply", flo));
        using Visitor back = await Visitor.ComeAsync(server.Address, "Flo");
        await back.UntilAsync(world => world.Social.FriendRequests.Contains(eve.World.SelfId), "nobody tells her");
    }

    [Fact]
    public async Task One_word_makes_two_friends_and_one_parts_them()
    {
        using Visitor ivo = await Visitor.ComeAsync(server.Address, "Ivo"), jan = await Visitor.ComeAsync(server.Address, "Jan");
        Assert.Null(await ivo.Client.FriendOperationAsync("apply", jan.World.SelfId));
        // Both words come from Jan, and after each the lists of both sides are read: friends on
        // both after "accept", on neither after "remove".
        foreach (var (word, friends) in new[] { ("accept", true), ("remove", false) })
        {
            Assert.Null(await jan.Client.FriendOperationAsync(word, ivo.World.SelfId));
            Assert.Equal((friends, friends), ((await ivo.Client.FriendsAsync()).Friends.Contains(jan.World.SelfId),
                (await jan.Client.FriendsAsync()).Friends.Contains(ivo.World.SelfId)));
        }
    }
}
