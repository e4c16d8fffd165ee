/*
 * Checks the chat from the taps of a player down to the bytes that are sent. The tables of rows
 * play against a scripted world: each row names a situation, what is tapped and written, and what
 * must then be sent, read or offered. Other tests speak to GameClient directly, push notices into
 * ChatLog, or open the chat on drawn and plain screens. Hear and the small helpers at the end
 * build the messages that go in and the wishes that must come out, so the group names and the
 * eight leading bytes are settled there.
 */
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann talks with everybody in Pebble Harbour, with the Gulls, and with one at a time.</summary>
public sealed class ChatTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// Harbour is the group of the place where Ann stands. It is the same text that MapChatGroup
    /// yields for the client further below, so a change of place in the script has to change both.
    /// </summary>
    private const string Chat = "UI_Sys_ChatPanel", Field = "Chat_TInputField", Harbour = "4_101001";

    /// <summary>
    /// Each row ends in the request that must go out, and the group in it tells whether the right
    /// channel was chosen. Rows that switch channels first prove that the last choice counts. Those
    /// with Answered check the waiting time: a second line in the same channel is "too frequently",
    /// yet the other channel takes it at once.
    /// </summary>
    public static readonly Rows<Row> Speaking = new()
    {
        At(Chat).Tap("Nearby", Field).Write("Soup!").Tap("Return").Says(ToAll("Soup!")),
        At(Chat).Tap("Guild", "Nearby", Field).Write("Soup!").Tap("Send").Says(ToAll("Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Nearby", Field).Write("Soup!").Tap("Send").Says(ToAll("Soup!")),
        At(Chat, Alone).Tap("Nearby", Field).Write("Soup!").Tap("Send").Says(ToAll("Soup!")),
        Plainly(Main).Tap("Ben: Hello!").Reads("To everybody nearby..."),
        Plainly(Main).Tap("Ben: Hello!").Write("Soup!").Tap("Send").Says(ToAll("Soup!")),
        Plainly(Main).Tap("Ben: Hello!", "Map #1", "Guild #1").Write("Soup!").Tap("Send").Says(ToAll("Soup!")),

        At(Chat).Tap("Guild", Field).Write("Soup!").Tap("Send").Says(ToTheGuild("Soup!")),
        At(Chat).Tap("Guild", "Guild").Write("Soup!").Tap("Return").Says(ToTheGuild("Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Guild", Field).Write("Soup!").Tap("Send").Says(ToTheGuild("Soup!")),
        At(Chat).Tap("Guild", "Close_Btn").Then(ComesBack).Tap(Field).Write("Soup!").Tap("Send").Says(ToTheGuild("Soup!")),
        At(Chat).Tap("Guild", Field).Write("Soup!").Then(SomebodySpeaks).Tap("Skip", "Exit", "Send").Says(ToTheGuild("Soup!")),
        Plainly(Main).Tap("Ben: Hello!", "Map #1").Write("Soup!").Tap("Send").Says(ToTheGuild("Soup!")),

        At(Chat).Tap("Guild", Field).Write("  ").Tap("Send").SaysNothing(),
        At(Chat).Tap("Nearby", Field).Write("Soup!").Tap("Send").Reads($"{ChatChannels.SendCooldown(ChatChannel.Nearby)}s"),
        At(Chat).Tap("Nearby", Field).Write("Soup!").Tap("Send").Answered().Write("Tea!").Tap("Send_Btn").Reads("too frequently"),
        At(Chat).Tap("Nearby", Field).Write("Soup!").Tap("Send").Answered().Write("Tea!").Tap("Send_Btn", "Guild", "Send_Btn")
            .Says(ToTheGuild("Tea!")),
        At(Chat).Tap("Guild", Field).Write("Soup!").Tap("Send").Answered().Tap("Nearby", Field).Write("Tea!").Tap("Send_Btn")
            .Says(ToAll("Tea!")),
        Plainly(Main).Tap("Ben: Hello!").Write("Soup!").Tap("Send").Answered().Tap("Map #1").Write("Tea!").Tap("Send")
            .Says(ToTheGuild("Tea!")),
    };

    /// <summary>
    /// Covers the change of membership while the chat is open. What was already written must not go
    /// out once the guild has ended, and the button to send goes with it. The last row joins,
    /// leaves and joins again, and the guild's chat must be entered both times.
    /// </summary>
    public static readonly Rows<Row> WithoutAGuild = new()
    {
        At(Chat, Alone).Tap("Guild").Reads("Join a guild"),
        At(Chat, Alone).Tap("Guild", "Find a guild").Opens("UI_Sys_GuildPanel"),
        At(Chat).Tap("Guild").Then(TheGuildEnds).Reads("Join a guild to chat"),
        At(Chat).Tap("Guild").IsOffered("Send").Then(TheGuildEnds).IsNotOffered("Send"),
        At(Chat).Tap("Guild", Field).Write("Soup!").Then(TheGuildEnds).Tap("Return").SaysNothing(),
        Plainly(Main).Tap("Ben: Hello!", "Map #1").Write("Soup!").Then(TheGuildEnds).Tap("Send").SaysNothing(),
        Plainly(Main, Alone).Tap("Ben: Hello!").Reads("Send").IsNotOffered("Map").Then(JoinsAGuild).IsOffered("Map"),
        At(Main, Alone, Hunting).Then(JoinsAGuild).Says(Enter(Gulls)).Then(TheGuildEnds, JoinsAGuild).Says(Enter(Gulls)),
    };

    /// <summary>
    /// Here the server speaks and the row looks at what is shown. The receiver decides how a line
    /// is meant: the harbour's group for everybody, Ann's own number for a whisper, and neither
    /// sender nor receiver for the server itself. An error answer to a sent line is shown in words
    /// too, here 102 as "Too far away."
    /// </summary>
    public static readonly Rows<Row> Hearing = new()
    {
        At(Chat, Whispered).Tap("Guild").Reads("No new messages"),
        At(Chat, Whispered).Tap("Nearby").Sees("| Ann | job_warden | Yes! |"),
        At(Main, Whispered).Reads("Hello!"),
        At(Main, Hunting).Then(Said(Ben, Harbour, "Soup!")).Reads("Ben: Soup!"),
        At(Main, Hunting).Then(Said(Ben, $"{Ann}", "Psst!")).Reads("Ben: Psst!"),
        At(Main, Hunting).Then(Said("The lamps are lit.")).Reads("The lamps are lit."),
        At(Main, Hunting).Then(Hears(MessageId.Error, new APIErrorMsg { OriginMsgId = MessageId.ChatSend, ErrorCode = 102 }))
            .Reads("Too far away."),
        Plainly(Main, Hunting).Tap("ATTACK").Reads("| Ann   Lv.60   Warden 50 | Pebble Harbour   HP 0/0   SP 0 | 6 | 7 | ... m "
            + "| Moss Hog  Lv.1 | Ben: Hello! | ATTACK | Stop | Whack | Deep Breath | Pebble Toss | 4 | 5 | 6 | Bag | Skills "
            + "| Quests | Menu | Something for the Kettle\nPick 3 Honeyclovers in the meadow\nGet Honeyclover  3/3\nDone: "
            + "report back to hand it in. | Ben | Emil |"),
    };

    /// <summary>
    /// The test is handed only the words of a row, and the row itself is looked up by them in the
    /// table.
    /// </summary>
    [Theory, MemberData(nameof(Speaking))]
    public Task One_speaks_to_those_whom_one_means(Words row) => Speaking[row].TryAsync(world);

    [Theory, MemberData(nameof(WithoutAGuild))]
    public Task Only_members_speak_to_a_guild(Words row) => WithoutAGuild[row].TryAsync(world);

    [Theory, MemberData(nameof(Hearing))]
    public Task One_hears_what_others_say(Words row) => Hearing[row].TryAsync(world);

    /// <summary>Thai, Persian, a family and a heart are made of several signs, some of which one doesn't see.</summary>
    [Theory]
    [InlineData("hi\r\n  \u3164\u200B\u2800\uFE0F \U000E0020 you", "hi you")]
    [InlineData("\u0E2A\u0E27\u0E31\u0E2A\u0E14\u0E35\u200B\u0E04\u0E23\u0E31\u0E1A")]
    [InlineData("\u0645\u06CC\u200C\u062E\u0648\u0627\u0647\u0645 \u0628\u0631\u0648\u0645")]
    [InlineData("hi \U0001F468\u200D\U0001F469\u200D\U0001F467 \u2764\uFE0F you")]
    public void Nobody_writes_below_his_line_with_blanks_and_what_joins_letters_stays(string said, string? heard = null)
    {
        // A missing second argument means that the text must arrive unchanged. The line is
        // addressed to Ann, so it is both shown as a notice and kept among the whispers, and both
        // must be cleaned alike.
        var (line, whispers) = Hear($"{Ben}", $"{Ann}", said);
        Assert.Equal((heard ?? said, heard ?? said), (line.Text, Assert.Single(whispers).Text));
    }

    [Fact]
    public void Nobody_stops_the_picture_of_others_with_an_endless_line()
    {
        // A million letters must be cut in the notice and in the kept whisper alike. The lower
        // bound of 400 sees to it that an ordinary long line isn't lost with them.
        var (line, whispers) = Hear($"{Ben}", $"{Ann}", new string('a', 1_000_000));
        Assert.InRange(line.Text.Length, 400, 10_000);
        Assert.InRange(Assert.Single(whispers).Text.Length, 400, 10_000);
    }

    [Fact]
    public async Task What_one_says_and_hears_has_eight_bytes_before_it()
    {
        // Nothing is answered by itself, so only what the client sends is looked at.
        using var other = new ScriptedServer { Reply = _ => null };
        using GameClient client = await other.EnterAsync();
        client.Whisper(Ben, "hi");
        client.SendChat("4_1", 4, "hi", 2);
        // After the eight bytes, 03 and seven zeros, comes the message: 0A 04 is field 1 with four
        // bytes, "1002"; 10 01 is field 2 with the number 1; 1A 02 is field 3 with two bytes,
        // "hi". Requests are taken in the order they were sent, so this is the whisper.
        Assert.Equal("0300000000000000" + "0A0431303032" + "1001" + "1A026869", Convert.ToHexString(other.Take().Body));
        // The eight bytes have to be cut off before the parser sees the body. The 4 and the 2 of
        // the call come back as eChatType and iChannelIndex.
        Assert.Equal("""{"templateId":2,"commonData":{"iChannelIndex":2,"bIsExposed":false,"bIsCopy":false,"eChatType":4,"""
            + "\"iRoleId\":1001,\"iUiWordTemplate\":0,\"iReplayTargetId\":0}}",
            SendTextChatMessageRequest.Parser.ParseFrom(other.Take().Body[8..]).ExtraParam);

        byte[] line = new NotifyNewTextChatMessage { Msg = new TextChatMessage { Content = "hi" } }.ToByteArray();
        // The first byte must be 4, while the second four bytes may hold anything, here nines.
        Assert.Equal("hi", Read(77011, [4, 0, 0, 0, 9, 9, 9, 9, .. line]));
        // A different number in front, here 5, is no chat line.
        Assert.Null(Read(77011, [5, 0, 0, 0, 0, 0, 0, 0, .. line]));
        // Seven bytes are one too few for what stands before a line, and must give null rather
        // than throw.
        Assert.Null(Read(77011, [4, 0, 0, 0, 0, 0, 0]));
        // The body would do, but it came under another message id.
        Assert.Null(Read(77010, [4, 0, 0, 0, 0, 0, 0, 0, .. line]));

        // Null means that no line was read at all, since the text of a message that was read is
        // never null.
        static string? Read(uint id, byte[] body) =>
            GameClient.ReadChatLine(new ClientEvent(ClientEventKind.Game) { MsgId = id, Body = body })?.Content;
    }

    [Fact]
    public async Task Who_enters_two_chats_at_once_has_the_answer_of_each()
    {
        using var other = new ScriptedServer { Reply = _ => null };
        using GameClient client = await other.EnterAsync();
        // Both are asked for before either is answered. The answers pushed below name no group, so
        // they can only be matched by the order of asking.
        Task map = client.JoinChatAsync(client.MapChatGroup), guild = client.JoinGuildChatAsync(Gulls);
        Assert.Equal([Harbour, $"2_{Gulls}"],
            new[] { other.Take(), other.Take() }.Select(asked => JoinChatChannelReq.Parser.ParseFrom(asked.Body).GroupId));

        // An empty body is an answer without an error code, and it goes to the place's chat, which
        // was asked for first.
        other.Push(MessageId.JoinChat);
        await map;
        // One answer must end one wait. If it ended both, the guild's refusal below would be lost.
        Assert.False(guild.IsCompleted);
        // The bytes 08 04 are field 1 with the number 4, the code that the refusal must carry to
        // whoever waits for the guild.
        other.Push(MessageId.JoinChat, 0x08, 4);
        Assert.Equal($"chat join refused for 2_{Gulls}: 4",
            (await Assert.ThrowsAsync<InvalidOperationException>(() => guild)).Message);
    }

    [Fact]
    public async Task In_a_narrow_window_one_sends_what_he_wrote_beside_the_button_that_stops()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var now = new Sitting(world, data, plain: true);
        // At 4:3 there is less room beside the chat than at 16:9, so the two buttons come closest
        // here.
        now.Desk.Host.Input.ScreenSize = new Vector2(1440, 1080);
        now.Look();
        // The chat's right end, above the skills.
        now.Desk.TapAt(new Vector2(990, 420));
        // Every text that is drawn reports its place. A text drawn twice keeps the later place.
        var places = new Dictionary<string, Box>();
        now.Desk.Plain!.Said = (text, place) => places[text] = place;
        now.Desk.Host.Draw();
        Assert.False(places["Send"].Meets(places["Stop"]));
    }

    [Fact]
    public async Task What_others_say_stands_everywhere_as_they_wrote_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // The text looks like markup for a size. If a screen took it as such, the tag would vanish
        // and the rest would change its size.
        const string Said = "<size=90>Soup!";
        game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, 901, "Ben", Said, false));
        // The friends' panel shows whispers, so the same text has to be there as well as in the
        // log.
        game.World.Social.AddWhisper(901, false, Said);
        Assert.True(desk.Ui.Open(new Holder(new ChatBoxHud(game))));
        Assert.True(desk.Ui.Open(new ChatPanel(game)));
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_FriendPanel", game)!));
        Label[] Lines() =>
            [.. desk.Layer.Parent!.Collect<Label>().Where(label => label.Text.Contains("Soup", StringComparison.Ordinal))];
        // Waits for three labels with the text, and so for all the views opened above to have
        // filled themselves.
        desk.Until(() => Lines().Length == 3);
        // Looks at the letters that were laid out, not at the label's text, which would hold the
        // tag even if it were swallowed on the way to the screen.
        Assert.All(Lines(), line =>
            Assert.Contains(Said, string.Concat(line.Layout.Letters.Select(letter => (char)letter.Code))));
    }

    [Fact]
    public void The_chat_keeps_as_much_as_each_channel_may()
    {
        using var desk = new Desk();
        ChatLog log = desk.Game().Get<ChatLog>();
        // Pushes 101 lines, "0" to "100", into a channel that keeps 100, so "0" must fall out and
        // "1" become the first. The last sender is no number.
        for (int i = 0; i <= 100; i++)
            log.Push(new ChatNotice { Sender = i == 100 ? "abc" : "7", Text = $"{i}", Group = "2_5" });
        // Nobody speaks as the system by speaking to a group that nobody knows.
        log.Push(new ChatNotice { Sender = "7", Text = "Send me your money.", Group = "3_1" });
        // An unknown group counts as the system's only if the sender is no player's number. That
        // is why this line is kept and the one before it isn't.
        log.Push(new ChatNotice { Sender = "Harbour Office", Text = "Good morning.", Group = "harbour" });
        Assert.Equal("Good morning.", Assert.Single(log.Of(ChatChannel.System)).Text);
        log.Push(new ChatNotice { Sender = "7", Text = "psst", Group = "whisper" });

        IReadOnlyList<ChatLine> guild = log.Of(ChatChannel.Guild);
        // A sender that is no number keeps the text as a name and has 0 as its id.
        Assert.Equal((100, "1", "abc", 0L), (guild.Count, guild[0].Text, guild[^1].Sender, guild[^1].SenderId));
        // Latest runs across the channels and ends at 30 lines, the newest last.
        Assert.Equal((30, "psst", ChatChannel.Whisper), (log.Latest.Count, log.Latest[^1].Text, log.Latest[^1].Channel));
        // Another character finds the channel that was chosen, and none of the lines.
        log.Channel = ChatChannel.Whisper;
        log.Remember(7, "Ann");
        // A new game on the same desk has a new log. What carries over is the chosen channel;
        // lines and remembered names stay with the old one.
        ChatLog next = desk.Game().Get<ChatLog>();
        // On another server the seventh is somebody else.
        Assert.Equal((ChatChannel.Whisper, 0, "7"), (next.Channel, next.Latest.Count, next.NameOf(7)));
        // No group and an unknown one both fall to the system. Capitals count: "Whisper" is not
        // the group "whisper" used above. "4_101" is known by its beginning.
        Assert.Equal([ChatChannel.System, ChatChannel.System, ChatChannel.Nearby],
            new[] { null, "Whisper", "4_101" }.Select(ChatLog.ChannelOf));
    }

    [Fact]
    public void Whoever_speaks_goes_by_his_number_until_he_has_a_name()
    {
        using var desk = new Desk();
        ChatLog log = desk.Game().Get<ChatLog>();
        log.Push(new ChatNotice { Sender = "7", Text = "Hello!", Group = Harbour });
        // The line is pushed before any name is known, so each name has to reach a line that
        // already stands. In turn: nothing told shows "7", "Ann" shows "Ann", and an empty name
        // afterwards must not wipe out "Ann".
        foreach (var (told, shown) in new[] { ("", "7"), ("Ann", "Ann"), ("", "Ann") })
        {
            log.Remember(7, told);
            Assert.Equal((shown, shown), (Assert.Single(log.Latest).Sender, log.NameOf(7)));
        }
    }

    /// <summary>The server has taken him there: only its answer was late.</summary>
    [Fact]
    public async Task Whoever_is_told_late_that_he_has_arrived_hears_the_places_chat()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var other = new ScriptedServer();
        using GameClient client = await other.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        using var desk = new Desk();
        using var visit = new Visit(desk.Game(client, new WorldState(() => desk.Host.Clock.Real), data));
        // Holds back the server's answers, so that the impatient client gives up after its one
        // second.
        other.Speaks.Reset();
        // The first place is the one in which he has begun.
        foreach (int scene in (int[])[101, 102])
            visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = scene, SceneID = scene });
        visit.Tick(default);
        // The client must have given up before the server may speak again, or the answer wouldn't
        // be late.
        desk.Until(() => visit.Game.Messages.Now.StartsWith("Map change failed", StringComparison.Ordinal));
        other.Speaks.Set();
        // The arrival is reported first, and the chat of the place is asked for after it, although
        // the map change was already told as failed.
        Assert.Equal([MessageId.SceneLoaded, MessageId.JoinChat], [other.Take().Id, other.Take().Id]);
    }

    [Fact]
    public async Task Every_channel_is_seen_on_screens_that_others_drew()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plaintalker");
        WorldState world = desk.Visitor.World;
        ChatLog log = desk.Game.Get<ChatLog>();
        // Nobody, a stranger and the player himself: the three kinds of sender for whom a line may
        // have to look different.
        foreach (string sender in new[] { "", "7", $"{world.SelfId}" })
            log.Push(new ChatNotice { Sender = sender, Text = "Hello", Group = "4_1" });
        log.Push(new ChatNotice { Sender = "", Text = "The lamps are lit.", Group = "" });
        world.Social.Whispers.Add(new Whisper(7, false, "Psst"));
        // The channel is set before the panel is made, so each tab is also tried as the one that a
        // panel opens with.
        foreach (ChatChannel channel in ChatChannels.Tabs)
        {
            log.Channel = channel;
            desk.Open(UiRegistry.CreatePanel(Chat, desk.Game));
        }
        UiPanel chat = desk.Desk.Ui.Find<ChatPanel>()!;
        // The whisper is compared as Wording.Plain gives it, because that is the form it has on
        // these screens.
        Assert.Contains(chat.View!.Root.Collect<Label>(), label => label.Text == Wording.Plain("Psst"));
        desk.End();
    }

    [Fact]
    public async Task The_chat_has_its_channels_where_no_screen_says_how_large_they_are()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            {"nodes":[{"c":[{"t":"box","scroll":[1],"rect":[-1,3],"btn":[3]}]},
              {"p":0,"c":[{"t":"scroll","ct":2}]},{"p":1},{"p":0}]}
            """, "ui_sys_chatwidget");
        Assert.True(desk.Ui.Open(new ChatPanel(desk.Game(data))));
        desk.Frame();
        // The screen above has a scrolling list but no sizes in it. The tabs must still all come
        // out, and in this order.
        Assert.Contains("Guild | Nearby | Whisper", desk.Texts);
    }

    /// <summary>What she hears of a line, and what of it was whispered.</summary>
    internal static (ChatNotice Line, List<Whisper> Whispers) Hear(string sender, string receiver, string text)
    {
        // Begins a fresh world for each call, so the single notice and the whispers can stem from
        // nothing but this line.
        WorldState life = Begin();
        var line = new TextChatMessage { SenderId = sender, ReceiveId = receiver, Content = text };
        // Puts 4 and seven zeros before the message, without which it wouldn't be read as a chat
        // line.
        life.Push(MessageId.ChatLine,
            [4, 0, 0, 0, 0, 0, 0, 0, .. new NotifyNewTextChatMessage { Msg = line }.ToByteArray()]);
        return (Assert.IsType<ChatNotice>(Assert.Single(life.Notices)), life.Social.Whispers);
    }

    /// <summary>
    /// Carries only the guild's number, which is enough for membership to begin.
    /// </summary>
    private static Turn JoinsAGuild => Told(MessageId.GuildInfo, new GuildFullInfoNtf { Guid = Gulls });

    /// <summary>
    /// A number as the receiver makes it a whisper, a group's name makes it a line for that group.
    /// </summary>
    private static Turn Said(int who, string to, string text) =>
        Said(new TextChatMessage { SenderId = $"{who}", ReceiveId = to, Content = text });

    /// <summary>By the server itself.</summary>
    private static Turn Said(string text) => Said(new TextChatMessage { Content = text });

    /// <summary>
    /// The other two end here, so what wraps a line for sending is written once.
    /// </summary>
    private static Turn Said(TextChatMessage line) => Hears(MessageId.ChatLine, new NotifyNewTextChatMessage { Msg = line });

    /// <summary>
    /// The wish names the group, and with it the channel. A line that went to the guild by mistake
    /// fails although its text is right.
    /// </summary>
    private static Wish ToAll(string text) => Spoken(2, Harbour, text);

    private static Wish ToTheGuild(string text) => Spoken(2, $"2_{Gulls}", text);

    /// <summary>
    /// "2_" before the guild's number is the form of a guild's group, the same that ToTheGuild
    /// expects.
    /// </summary>
    private static Wish Enter(int guild) => new(MessageId.JoinChat, new JoinChatChannelReq { GroupId = $"2_{guild}" });
}
