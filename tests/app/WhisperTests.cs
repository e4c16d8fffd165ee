/*
 * Tests whispering from several sides: on the chat and friends screens, in how a heard line is
 * sorted, and in the names the chat log shows. The two tables hold scripted rows, each with a
 * start, some taps and what must come of them; a theory receives a row's words, looks the row up
 * by them and plays it in the ScriptedWorld that the class shares. The other tests need no rows:
 * one visits the server of the ServerFixture, one works at a Desk alone, and one asks
 * ChatTests.Hear.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>One whispers in the chat and among his friends. Cleo (1003) is none.</summary>
public sealed class WhisperTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Chat = "UI_Sys_ChatPanel", Field = "Chat_TInputField", Friends = "UI_Sys_FriendPanel",
        Line = "Write something nice";

    /// <summary>
    /// A line goes to whom one chose, not to who spoke last: Emil still gets his "Soup?" though
    /// Cleo whispers before Send is tapped. Where a row chooses nobody, Cleo is expected, and after
    /// an answer the next line goes to her again.
    /// </summary>
    public static readonly Rows<Row> InTheChat = new()
    {
        At(Chat, Whispered).Tap("Whisper", "Emil", Field).Write("Soup?").Tap("Send").Says(To(Emil, "Soup?")),
        At(Chat, Whispered).Tap("Whisper", "Emil", "Emil").Write("Soup?").Tap("Return").Says(To(Emil, "Soup?")),
        At(Chat, Whispered).Tap("Whisper", "Emil", Field).Write("Soup?").Then(CleoWhispers).Tap("Send").Says(To(Emil, "Soup?")),
        At(Chat, Whispered).Tap("Guild", "Whisper", Field).Write("Soup?").Tap("Send").Says(To(Cleo, "Soup?")),
        At(Chat, Whispered).Tap("Whisper", Field).Write("Soup?").Tap("Send").Answered().Write("Tea?").Tap("Send")
            .Says(To(Cleo, "Tea?")),
        At(Chat, Whispered).Tap("Whisper", "Nearby", "Avatar_Btn #2", Field).Write("Soup?").Tap("Send").Says(To(Dora, "Soup?")),
        At(Chat, Whispered).Tap("Whisper").SeesChosen("Whisper"),
        At(Chat, Whispered).Tap("Whisper", "Emil").Reads("| 1003 | Emil | Emil | Soup? |"),
        At(Chat, Whispered).Tap("Nearby", "Avatar_Btn #2").Reads("| Ben | 1003 | Emil | No new"),
    };

    public static readonly Rows<Row> AmongFriends = new()
    {
        At(Friends).Tap("Friends", "Row_Btn", Line).Write("Soup?").Tap("Send").Says(To(Emil, "Soup?")),
        At(Friends).Tap("Friends", "Row_Btn", Line).Write("Soup?").Tap("Return").Says(To(Emil, "Soup?")),
        At(Friends).Tap("Friends", "Row_Btn", "Row_Btn").Write("Soup?").Tap("Return").Says(To(Emil, "Soup?")),
        At(Friends).Tap("Friends", "Row_Btn").IsOffered("Send").Then(EmilIsNoFriendAnyMore).IsNotOffered("Send"),
        At(Friends, Whispered).Tap(Line).Write("Soup?").Tap("Send").Says(To(Cleo, "Soup?")),
        At(Friends, Whispered).Tap("Emil", Line).Write("Soup?").Then(CleoWhispers).Tap("Send").Says(To(Emil, "Soup?")),
        At(Friends, Whispered).Reads("1003").Tap("Friends", "Row_Btn", Line).Write("Soup?").Tap("Send").Says(To(Emil, "Soup?")),
        Plainly(Friends).Tap("Chat").Write("Soup?").Tap("Send").Says(To(Emil, "Soup?")),
        Plainly(Friends).Tap("Chat #2", "Chat #1").Write("Soup?").Tap("Send").Says(To(Ben, "Soup?")),
        Plainly(Friends, Whispered).Tap("Chat").Write("Soup?").Then(CleoWhispers).Tap("Send").Says(To(Emil, "Soup?")),

        At(Friends, Whispered).Tap("Emil")
            .Reads("| 1003 | Lv.0 | Not a friend | Emil | Lv.31 | Emil | Lv.31 | ... | Emil | Soup? |"),
        At(Friends, Whispered).Tap("Emil").Sees("| Emil | Soup? | job_warden | 60 | Ann | Yes! |"),
        At(Friends, Whispered).Tap("Emil").SeesChosen("Recent, Emil"),
        At(Friends, Whispered).Tap("Friends", "Emil").SeesChosen("Friends, Emil"),
        At(Friends, Whispered).Reads("1003").Tap("Friends", "Recent").Reads("| Not a friend | Emil |"),
        At(Friends, Whispered).Reads("1003").Tap("Emil", "1003").LooksLike(At(Friends, Whispered).Reads("1003").Tap("1003")),
        At(Friends, EmilCounts(0, 300)).Reads("| Line 0 | ... | Line 299 |").Then(EmilCounts(300), EmilCounts(301))
            .Reads("| Line 301 |").IsNotOffered("Line 0"),
        At(Friends, Whispered).Tap("Emil").Reads("| Soup? |").Tap("Clear_Btn", "Confirm").IsNotOffered("Soup?").Tap("1003")
            .Reads("| Tea? |"),
    };

    [Theory, MemberData(nameof(InTheChat))]
    public Task One_whispers_in_the_chat(Words row) => InTheChat[row].TryAsync(world);

    [Theory, MemberData(nameof(AmongFriends))]
    public Task One_whispers_among_friends(Words row) => AmongFriends[row].TryAsync(world);

    /// <summary>
    /// An empty last value means that no whisper may come of the line, which then keeps its group,
    /// as "4_101001" does. Otherwise the number is that of the other one, whoever spoke: 1002 both
    /// when Ben says it to Ann and when Ann says it to Ben. A sender without a number counts as 0.
    /// </summary>
    [Theory]
    [InlineData(Ben, "4_101001", "")]
    [InlineData(Ben, Ann, "1002 says Soup!")]
    [InlineData(Ann, Ben, "1002 hears Soup!")]
    [InlineData("Harbour Office", Ann, "0 says Soup!")]
    public void Only_what_is_said_to_one_alone_is_a_whisper(object who, object whom, string whisper)
    {
        var (line, whispers) = ChatTests.Hear($"{who}", $"{whom}", "Soup!");
        // All whispers are joined into one text, so one too many fails here just as a missing one
        // does.
        Assert.Equal(($"{who}", whisper.Length > 0 ? ChatNotice.Whisper : $"{whom}", "Soup!", whisper),
            (line.Sender, line.Group, line.Text, string.Join(", ",
                whispers.Select(said => $"{said.Other} {(said.FromMe ? "hears" : "says")} {said.Text}"))));
    }

    [Fact]
    public async Task Whoever_whispers_from_afar_is_named_in_what_he_said()
    {
        using Visitor mila = await Visitor.ComeAsync(server.Address, "Mila");
        long away = await mila.Client.FindRoleAsync("Bosun Hake");
        // He must be out of sight, or his name could be had from the entities nearby.
        Assert.DoesNotContain(away, mila.World.Entities.Keys);
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Mila's own client goes in because the one a Desk makes by default is answered by nobody.
        UiContext game = desk.Game(data, mila.Client, world: mila.World);
        ChatLog chat = game.Get<ChatLog>();
        chat.Push(new ChatNotice { Sender = $"{away}", Text = "Ahoy!", Group = ChatNotice.Whisper });
        // The notice carries only his number, and the name comes some frames later, hence the
        // wait. The line is then looked up by its channel too, which must show the same name.
        desk.Until(() => chat.Latest[^1].Sender == "Bosun Hake");
        Assert.Equal("Bosun Hake", chat.Of(ChatChannel.Whisper)[^1].Sender);
    }

    [Fact]
    public void Own_words_have_a_name_while_one_is_nowhere()
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        // This record is the only place her name can come from: the new world has no entities.
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Name = "Ann" });
        game.World.Social.AddWhisper(8, true, "Soup?");
        Assert.Equal("Ann", Assert.Single(game.Get<ChatLog>().With(8)).Sender);
    }

    private static Turn EmilIsNoFriendAnyMore => FriendTests.OnlyFriend(Ben);

    /// <summary>As many lines as are remembered, or one more.</summary>
    private static Turn EmilCounts(int from, int lines = 1) => now =>
    {
        foreach (int line in Enumerable.Range(from, lines))
            now.Game.World.Social.AddWhisper(Emil, false, $"Line {line}");
    };
}
