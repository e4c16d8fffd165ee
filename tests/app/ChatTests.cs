using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class ChatTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Guild = "UI_Sys_GuildPanel", Chat = "UI_Sys_ChatPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Chat, Whispered).Tap("Whisper", "Emil", "Chat_TInputField").Write("Soup?").Then(CleoWhispers).Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Chat).Tap("Guild", "Chat_TInputField").Write("Soup!").Then(TheGuildEnds).Tap("Return").SaysNothing(),
        At(Chat).Tap("Guild", "Close_Btn").Then(ComesBack).Tap("Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        At(Chat).Tap("Guild", "Chat_TInputField").Write("Soup!").Then(SomebodySpeaks).Tap("Skip", "Exit", "Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Emil", "Emil").Write("Soup?").Tap("Return")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Chat).Tap("Guild", "Guild").Write("Soup!").Tap("Return").Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        At(Chat).Tap("Nearby", "Chat_TInputField").Write("Soup!").Tap("Return")
            .Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
        At(Chat).Tap("Guild", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        At(Chat).Tap("Guild", "Nearby", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Nearby", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Guild", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        At(Chat, Whispered).Tap("Guild", "Whisper", "Chat_TInputField").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Cleo}", "Soup?")),
        At(Chat, Whispered).Tap("Whisper", "Emil", "Chat_TInputField").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Chat).Tap("Guild", "Chat_TInputField").Write("Soup!").Tap("Send").Answered().Tap("Nearby", "Chat_TInputField")
            .Write("Tea!").Tap("Send_Btn").Says(MessageId.ChatSend, Line(2, "4_101001", "Tea!")),
        At(Chat).Tap("Nearby", "Chat_TInputField").Write("Soup!").Tap("Send").Answered().Write("Tea!")
            .Tap("Send_Btn", "Guild", "Send_Btn").Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Tea!")),
        At(Chat).Tap("Guild", "Chat_TInputField").Write("  ").Tap("Send").SaysNothing(),
        At(Chat, Alone).Tap("Nearby", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
        At(Chat, Whispered).Tap("Whisper", "Chat_TInputField").Write("Soup?").Tap("Send").Answered().Write("Tea?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Cleo}", "Tea?")),
        At(Chat, Whispered).Tap("Whisper", "Nearby", "Avatar_Btn #2", "Chat_TInputField").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Dora}", "Soup?")),
        Plainly(Main).Tap("Ben: Hello!", "Map #1").Write("Soup!").Then(TheGuildEnds).Tap("Send").SaysNothing(),
        Plainly(Main).Tap("Ben: Hello!").Write("Soup!").Tap("Send").Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
        Plainly(Main).Tap("Ben: Hello!").Write("Soup!").Tap("Send").Answered().Tap("Map #1").Write("Tea!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Tea!")),
        Plainly(Main).Tap("Ben: Hello!", "Map #1").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, $"2_{Gulls}", "Soup!")),
        Plainly(Main).Tap("Ben: Hello!", "Map #1", "Guild #1").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend, Line(2, "4_101001", "Soup!")),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Chat, Whispered).Tap("Guild").Reads("No new messages"),
        At(Chat).Tap("Guild").Then(TheGuildEnds).Reads("Join a guild to chat"),
        At(Chat).Tap("Nearby", "Chat_TInputField").Write("Soup!").Tap("Send").Reads("15s"),
        At(Chat).Tap("Nearby", "Chat_TInputField").Write("Soup!").Tap("Send").Answered().Write("Tea!").Tap("Send_Btn")
            .Reads("too frequently"),
        At(Chat, Whispered).Tap("Whisper", "Emil").Reads("| 1003 | Emil | Emil | Soup? |"),
        At(Chat, Whispered).Tap("Nearby", "Avatar_Btn #2").Reads("| Ben | 1003 | Emil | No new"),
        At(Chat, Alone).Tap("Guild").Reads("Join a guild"),
        At(Main, Hunting).Then(Hears(MessageId.Error, new APIErrorMsg { OriginMsgId = MessageId.ChatSend, ErrorCode = 102 }))
            .Reads("Too far away."),
        At(Main, Hunting)
            .Then(Hears(MessageId.ChatLine, new NotifyNewTextChatMessage { Msg = new TextChatMessage { SenderId = $"{Ben}",
                ReceiveId = "4_101001", Content = "Soup!" } })).Reads("Ben: Soup!"),
        At(Main, Hunting)
            .Then(Hears(MessageId.ChatLine,
                new NotifyNewTextChatMessage { Msg = new TextChatMessage { Content = "The lamps are lit." } }))
            .Reads("The lamps are lit."),
        At(Main, Hunting)
            .Then(Hears(MessageId.ChatLine, new NotifyNewTextChatMessage { Msg = new TextChatMessage { SenderId = $"{Ben}",
                ReceiveId = $"{Ann}", Content = "Psst!" } })).Reads("Ben: Psst!"),
        Plainly(Main).Tap("Ben: Hello!").Reads("To everybody nearby..."),
        At(Main, Whispered).Reads("Hello!"),
        Plainly(Main, Hunting).Tap("ATTACK")
            .Reads("| Ann   Lv.60   Warden 50 | Pebble Harbour   HP 0/0   SP 0 | 6 | 7 | ... m "
                + "| Moss Hog  Lv.1 | Ben: Hello! "
                + "| ATTACK | Stop | Whack | Deep Breath | Pebble Toss | 4 | 5 | 6 | Bag | Skills | Quests | Menu "
                + "| Something for the Kettle\nPick 3 Honeyclovers in the meadow\nGet Honeyclover  3/3\nDone: " + "report back "
                + "to hand it in. | Ben | Emil |"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Chat).Tap("Guild").Reads("Send").Then(TheGuildEnds).IsNotOffered("Send"),
        Plainly(Main, Alone).Tap("Ben: Hello!").Reads("Send").IsNotOffered("Map"),
    };

    public static readonly Rows<Row> Doors = new()
    {
        At(Chat, Alone).Tap("Guild", "Find a guild").Opens(Guild),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Chat, Whispered).Tap("Nearby").Sees("| Ann | job_warden | Yes! |"),
        At(Chat, Whispered).Tap("Whisper").SeesChosen("Whisper"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    [Theory, MemberData(nameof(Doors))]
    public Task One_comes_there(Words row) => Doors[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);
}
