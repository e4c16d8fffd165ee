/*
 * Plays through letters, friendships and chat as visitors who log in by name to a server shared by
 * the class. A test acts through Visitor.Client, whose replies come straight back, and reads what
 * the server pushes from World or Lines, waiting with UntilAsync because that arrives later. Since
 * the server is shared, tests use visitors of their own or count only the lines that concern them.
 * FriendOperationAsync gives null when it succeeds, and a Code of 0 means that a claim was
 * accepted.
 */
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Letters, friends and parties, also for one who plays alone.</summary>
public sealed class CompanyTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Own = 1, Guild = 3, Tilda = 901, Hake = 902, Ivy = 904, Merle = 906;

    [Fact]
    public async Task A_letter_is_thrown_away_only_by_its_owner_and_only_when_it_is_empty()
    {
        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada");
        using Visitor bea = await Visitor.ComeAsync(server.Address, "Bea");
        List<MailEntry> letters = await ada.Client.MailAsync(Own);
        // Single also demands that just one letter has template 1; the plain one is any without
        // items, so it can be deleted unclaimed.
        MailEntry full = letters.Single(letter => letter.TemplateId == 1),
            plain = letters.First(letter => letter.Items.Count == 0);
        Assert.Empty(await ada.Client.MailAsync(Guild));
        Assert.Contains(letters, letter => letter.Expires > letter.Created);

        // One letter with unclaimed gifts makes the whole request fail: the plain one beside it
        // stays as well, as the unchanged count below shows.
        Assert.False(await ada.Client.DeleteMailAsync([plain.Id, full.Id]));
        // Bea names Ada's letter by its right id. The answer is not looked at; what matters is
        // that Ada's count stays the same.
        await bea.Client.DeleteMailAsync([plain.Id]);
        Assert.Equal(Refusal.Gone, (await bea.Client.ClaimMailAsync([full.Id])).Code);
        Assert.Equal(letters.Count, (await ada.Client.MailAsync(Own)).Count);

        Assert.Equal(0, (await ada.Client.ClaimMailAsync([full.Id])).Code);
        await ada.UntilAsync(world => world.Player.CountOf(301) == 5, "the gifts did not come");
        // Claiming again is no error but brings nothing: the count of item 301 is still 5 at the
        // end.
        Assert.Equal(0, (await ada.Client.ClaimMailAsync([full.Id])).Code);
        // The second tap of two finds nothing any more.
        foreach (int _ in (int[])[1, 2])
            Assert.True(await ada.Client.DeleteMailAsync([plain.Id, full.Id]));
        Assert.Equal(letters.Count - 2, (await ada.Client.MailAsync(Own)).Count);
        Assert.Equal(5, ada.World.Player.CountOf(301));
    }

    [Fact]
    public async Task However_many_letters_come_each_gift_is_found()
    {
        const int More = 10, Much = 999_999_999;
        // Star's record is filled before she logs in, with ten letters more than MostLetters. Each
        // holds 999,999,999 Zeze, so that a lost or doubled gift shows in the sum.
        await server.PrepareAsync("Star", star => star["Letters"] = new JsonArray(
            [.. Enumerable.Range(1, Character.MostLetters + More).Select(i => new JsonObject
                { ["Id"] = $"{i}", ["Sent"] = i, ["Gifts"] = new JsonArray(new JsonArray(SharedRules.Zeze, Much)) })]));
        using Visitor star = await Visitor.ComeAsync(server.Address, "Star");
        // The first list shows just MostLetters unclaimed letters. Only when these are claimed do
        // the other ten come into view, so listing and claiming must alternate.
        foreach (int full in (int[])[Character.MostLetters, More])
        {
            string[] ids = [.. (await star.Client.MailAsync(Own)).Where(letter => letter.Unclaimed).Select(letter => letter.Id)];
            Assert.Equal(full, ids.Length);
            Assert.Equal(0, (await star.Client.ClaimMailAsync(ids)).Code);
        }
        // The cast to long comes before the multiplication, because three such gifts,
        // 2,999,999,997, already exceed an int. The 100 is what Star owns without any letter.
        await star.UntilAsync(world => world.Player.Zeze == 100 + (Character.MostLetters + More) * (long)Much,
            "some money is lost");
    }

    [Fact]
    public async Task The_harbour_has_friends_for_whoever_is_alone()
    {
        using Visitor cory = await Visitor.ComeAsync(server.Address, "Cory");
        // Her friends arrive after the login, so the cards are asked for only once Tilda is among
        // them.
        await cory.UntilFriendsAsync(Tilda);
        Dictionary<long, RoleCard> cards = await cory.Client.RoleCardsAsync([Tilda, Hake]);
        Assert.Equal((true, false), (cards[Tilda].Online, cards[Hake].Online));

        cory.Client.Whisper(Tilda, "Hello! Where do I become a Warden?");
        // The pattern wants exactly two whispers in this order, his own and then her reply, so a
        // second reply would not match.
        await cory.UntilAsync(world => world.Social.Whispers is [{ FromMe: true }, { FromMe: false, Other: Tilda }],
            "she does not answer");
        Assert.Contains("Odo", cory.World.Social.Whispers[1].Text);

        // Hake is a friend but offline, as his card says, and so the whisper is refused instead of
        // kept for him.
        Assert.Equal(Refusal.Away, await cory.RefusalAsync(() => cory.Client.Whisper(Hake, "Ahoy!")));

        Assert.Null(await cory.Client.FriendOperationAsync("apply", await cory.Client.FindRoleAsync("Merle Twill")));
        await cory.UntilFriendsAsync(Merle);
        Assert.Null(await cory.Client.FriendOperationAsync("remove", Hake));
        Assert.DoesNotContain(Hake, (await cory.Client.FriendsAsync()).Friends);
        // Hake can't accept anything while he is away, yet the request makes him a friend again at
        // once.
        Assert.Null(await cory.Client.FriendOperationAsync("apply", Hake));
        Assert.Contains(Hake, (await cory.Client.FriendsAsync()).Friends);
    }

    [Fact]
    public async Task Whoever_speaks_to_all_is_answered_by_one_and_by_the_one_he_calls()
    {
        using Visitor ina = await Visitor.ComeAsync(server.Address, "Ina");
        // Filters Ina's lines anew at each call, leaving out her own and those of other groups, so
        // that an index below always counts answers only.
        ChatNotice[] Answers() => [.. ina.Lines.Where(line => line.Sender != $"{ina.World.SelfId}"
            && line.Group == ina.Client.MapChatGroup)];
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Where are the Cloudrams?", 1);
        await ina.UntilAsync(_ => Answers().Length > 0, "nobody answers");
        // Sent only after the first answer has come; otherwise the two could arrive in either
        // order and the indexes below would be uncertain.
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "And the Thornfoxes, Merle?", 1);
        await ina.UntilAsync(_ => Answers().Length > 1, "Merle doesn't answer");
        Assert.Contains("Clover Meadow", Answers()[0].Text);
        Assert.Contains("Whisper Wood", Answers()[1].Text);
        Assert.Equal($"{Merle}", Answers()[1].Sender);

        // What players ask each other is answered by nobody else.
        using Visitor jan = await Visitor.ComeAsync(server.Address, "Jan");
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Jan, where are the Cloudrams?", 1);
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Where are you?", 1);
        // The first two lines must stay unanswered. Had either drawn a reply, that would be the
        // third answer, and the checks for Merle and Whisper Wood would meet the wrong line.
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Merle, where are the Thornfoxes?", 1);
        await ina.UntilAsync(_ => Answers().Length > 2, "Merle doesn't answer any more");
        Assert.Equal($"{Merle}", Answers()[2].Sender);
        Assert.Contains("Whisper Wood", Answers()[2].Text);
    }

    /// <summary>Neither somebody else's question before nor a name that is a word keeps them from answering.</summary>
    [Fact]
    public async Task Two_who_only_ask_are_both_answered()
    {
        // A server of its own, so that no visitor or question of the other tests counts here.
        using var own = new ServerFixture();
        using Visitor jan = await Visitor.ComeAsync(own.Address, "Jan"), where = await Visitor.ComeAsync(own.Address, "Where");
        // Lines of both players are left out, so what remains in the map's group comes from the
        // harbour's own people.
        int Answers() => jan.Lines.Count(line => line.Group == jan.Client.MapChatGroup
            && line.Sender != $"{jan.World.SelfId}" && line.Sender != $"{where.World.SelfId}");
        where.Client.SendChat(where.Client.MapChatGroup, 4, "What is a Thornfox?", 1);
        await jan.UntilAsync(_ => Answers() == 1, "the first is not answered");
        // This begins with the other player's name, Where, and must still be taken as a question
        // to all.
        jan.Client.SendChat(jan.Client.MapChatGroup, 4, "Where are the Cloudrams?", 1);
        await jan.UntilAsync(_ => Answers() == 2, "the second is not answered");
    }

    [Fact]
    public async Task Whoever_was_asked_while_he_was_away_hears_of_it()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Evelyn");
        long flo;
        // Flo has left before Evelyn asks: the block disposes of her visit and keeps only her id.
        // Coming back under the same name brings her to the same role, where the request waits.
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
        // Jan says both words, and after each one both lists are read: "accept" must enter the
        // friendship on both sides, "remove" must take it from both.
        foreach (var (word, friends) in new[] { ("accept", true), ("remove", false) })
        {
            Assert.Null(await jan.Client.FriendOperationAsync(word, ivo.World.SelfId));
            Assert.Equal((friends, friends), ((await ivo.Client.FriendsAsync()).Friends.Contains(jan.World.SelfId),
                (await jan.Client.FriendsAsync()).Friends.Contains(ivo.World.SelfId)));
        }
    }
}
