/*
 * Checks who hears a line of chat and what limits it. The first tests run ChatSend on players in
 * the shared World and read the lines that each Ear has caught. The others send through real
 * clients and wait until the line arrives.
 */
using Google.Protobuf;
using Sarvo.IM;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What is said, and who hears it.</summary>
public sealed class ChatTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>The first speaks. With the second he has a party, with the third a guild, and the last is a stranger.</summary>
    [Theory]
    [InlineData("to his party", "01")]
    [InlineData("to his guild", "02")]
    [InlineData("to another guild", "")]
    [InlineData("to the last", "03")]
    [InlineData("to all here", "0123")]
    [InlineData("to nobody", "")]
    public void A_word_is_heard_by_those_whom_it_is_for(string whom, string hearers)
    {
        Player[] four = [.. Enumerable.Range(0, 4).Select(_ => Bring())];
        (four[0].Party = new Party(1, four[0])).Join(four[1]);
        Unite(four[0], four[2]);
        // The number before the underscore tells the kind of group: 2 for a guild, 3 for a party,
        // 4 for a scene. A bare number is the id of one player.
        string to = whom switch
        {
            "to his party" => "3_1",
            "to his guild" => $"2_{World.Guilds.Of(four[0].Id)!.Id}",
            "to another guild" => $"2_{World.Guilds.Find("Tide")!.Id}",
            "to the last" => $"{four[3].Id}",
            "to nobody" => "9",
            _ => $"4_{four[0].Scene.Instance}",
        };
        byte[] line = new SendTextChatMessageRequest { ReceiveId = to, Content = "Soup!" }.ToByteArray();
        Harbour.Requests.Run(four[0].Link, MessageId.ChatSend, [.. new byte[8], .. line]);
        // Joins the places of those who heard the line, so "02" means the speaker and the third. A
        // line counts only if it names the right sender and receiver.
        Assert.Equal(hearers, string.Concat(four.Select((player, i) =>
            ((Ear)player.Link).Lines.Exists(line => line.Content == "Soup!"
                && (line.SenderId, line.ReceiveId) == ($"{four[0].Id}", to)) ? $"{i}" : "")));
        Assert.Equal(hearers == "", ((Ear)four[0].Link).Told.ContainsKey(MessageId.Error));
        for (int i = 0; i < 50; i++)
            Harbour.Requests.Run(four[0].Link, MessageId.ChatSend, [.. new byte[8], .. line]);
        Assert.True(((Ear)four[0].Link).Told.ContainsKey(MessageId.Error), "Nobody tells him to be quiet.");
        // Of 51 equal lines in quick succession at least 5 must come through, so that ordinary
        // talk isn't stifled, and at most 30. If nobody may hear them, there may be none.
        Assert.InRange(((Ear)four[0].Link).Lines.Count(heard => heard.Content == "Soup!"), hearers.Length > 0 ? 5 : 0, 30);
    }

    [Fact]
    public void An_endless_line_is_not_said()
    {
        Player player = Bring();
        string Said(int length)
        {
            var line = new SendTextChatMessageRequest { ReceiveId = $"{player.Id}", Content = new string('x', length) };
            Harbour.Requests.Run(player.Link, MessageId.ChatSend, [.. new byte[8], .. line.ToByteArray()]);
            return ((Ear)player.Link).Lines[^1].Content;
        }
        // 120 characters pass whole, and a line of 2000 is cut to that length.
        Assert.Equal((120, 120), (Said(120).Length, Said(2000).Length));
    }

    [Fact]
    public async Task Players_hear_each_other_and_themselves()
    {
        // A server of its own keeps the scene free of visitors from other tests.
        using var own = new ServerFixture();
        using Visitor cleo = await Visitor.ComeAsync(own.Address, "Cleo"), dan = await Visitor.ComeAsync(own.Address, "Dan");
        await cleo.Client.JoinChatAsync(cleo.Client.MapChatGroup);
        dan.Client.SendChat(dan.Client.MapChatGroup, 4, "Good morning!", 1);
        foreach (Visitor hearer in (Visitor[])[cleo, dan])
        {
            await hearer.UntilAsync(_ => hearer.Lines.Any(line => line.Text == "Good morning!"
                && line.Sender == $"{dan.World.SelfId}"), "nothing was heard");
        }
    }

    [Fact]
    public async Task A_chat_line_carries_no_luggage()
    {
        using Visitor loud = await Visitor.ComeAsync(server.Address, "Loudmouth");
        // Both lines have the same text, but only one may arrive. The one with 10,000 characters
        // of luggage goes first, so it isn't merely late when the small one is heard.
        foreach (int luggage in (int[])[10_000, 10])
            loud.Client.SendGameBytes(MessageId.ChatSend,
                [.. new byte[8],
                    .. new SendTextChatMessageRequest { ReceiveId = loud.Client.MapChatGroup, Content = "Hello!",
                        ExtraParam = new string('x', luggage) }.ToByteArray()]);
        await loud.UntilAsync(_ => loud.Heard("Hello!"), "nothing was heard");
        Assert.Single(loud.Lines, line => line.Text == "Hello!");
    }
}
