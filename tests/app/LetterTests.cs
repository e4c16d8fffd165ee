using Google.Protobuf;
using Halden.Proto;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Letters on servers that write and send them in their own way.</summary>
public sealed class LetterTests : IDisposable
{
    private const string Panel = "UI_Sys_MailPanel", Read = "MailService.setMailHaveRead";

    private readonly ScriptedServer _server = new() { Reply = _ => null };

    public void Dispose() => _server.Dispose();

    [Fact]
    public async Task Letters_that_nobody_has_seen_stay_new()
    {
        Send(("Title", "Soup"));
        using GameClient client = await _server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // He had looked at his guild's letters last, and now somebody wants to be his friend.
        Mailbox box = game.Get<Mailbox>();
        box.ShowKind(Mailbox.Guild);
        desk.Until(() => box.Letters.Count == 1);
        game.World.Social.FriendRequests.Add(8);
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Panel, game)!));
        desk.Wait(30);
        Assert.Equal(0, Marked());

        desk.Touch("Mail_Tog");
        desk.Until(() => Marked() == 1 && box.Kind == Mailbox.Own);
    }

    [Fact]
    public async Task Whoever_leaves_before_his_letters_come_has_read_none()
    {
        Send(("Title", "Soup"));
        using GameClient client = await _server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.Social.MailNotices++;
        _server.Speaks.Reset();
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Panel, game)!));
        desk.Frame();
        desk.Ui.CloseLayer(UiLayer.TopMinBar);
        _server.Speaks.Set();
        desk.Wait(30);
        Assert.Equal(0, Marked());
    }

    [Fact]
    public async Task Whoever_throws_one_away_and_leaves_has_not_read_the_next()
    {
        _server.Services["MailService.getUserMailList"] = ScriptedServer.Map(("MailList",
            new object[] { ScriptedServer.Map(("MailId", "1")), ScriptedServer.Map(("MailId", "2")) }));
        _server.Services["MailService.deleteMail"] = ScriptedServer.Map(("Ret", new object[] { true, "" }));
        using GameClient client = await _server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.Social.MailNotices++;
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Panel, game)!));
        desk.Until(() => Marked() == 1);
        _server.Speaks.Reset();
        game.Get<Mailbox>().Delete("1");
        desk.Ui.CloseLayer(UiLayer.TopMinBar);
        _server.Speaks.Set();
        desk.Until(() => game.Get<Mailbox>().Letters.Count == 1);
        desk.Wait(30);
        Assert.Equal(1, Marked());
    }

    [Fact]
    public async Task What_was_claimed_counts_as_claimed_though_the_letters_were_read_anew_meanwhile()
    {
        Send(("Params", ScriptedServer.Map(("items",
            new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } }.ToByteArray()))));
        using GameClient client = await _server.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        box.Load();
        desk.Until(() => box.Letters.Count == 1);
        MailEntry before = box.Letters[0];
        box.Choose(before);
        box.Claim();
        box.Load();
        desk.Until(() => box.Chosen != before);
        _server.Push(MessageId.ClaimMail);
        desk.Until(() => box.Chosen is { Claimed: true });
    }

    [Fact]
    public async Task A_letter_that_is_gone_when_its_gifts_are_claimed_leaves_the_list()
    {
        Send(("Params", ScriptedServer.Map(("items",
            new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } }.ToByteArray()))));
        _server.Reply = heard => (MessageId.Error, new APIErrorMsg { ErrorCode = 7, OriginMsgId = heard.Id }.ToByteArray());
        using GameClient client = await _server.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        box.Load();
        desk.Until(() => box.Letters.Count == 1);
        box.Choose(box.Letters[0]);
        _server.Services["MailService.getUserMailList"] = ScriptedServer.Map(("MailList", Array.Empty<object>()));
        box.Claim();
        desk.Until(() => box.Letters.Count == 0);
    }

    /// <summary>Neither the services nor the two gates wait for one another.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Old_news_of_a_letter_that_come_late_undo_nothing(bool claims)
    {
        using var server = new ScriptedServer { Reply = _ => null, StopsAt = "MailService.getUserMailList" };
        server.Services["MailService.deleteMail"] = ScriptedServer.Map(("Ret", new object[] { true, "" }));
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        var gifts = new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } };
        void Ask()
        {
            int before = server.Calls.Count;
            box.Load();
            desk.Until(() => server.Calls.Count > before);
        }
        void Tell(int call) => server.Frame(GateFrame.ServiceReply, new MsResponse
        {
            Rid = (ulong)call, Params = ByteString.CopyFrom(MiniPack.Serialize(ScriptedServer.Map(("MailList",
                new object[] { ScriptedServer.Map(("MailId", "1"),
                    ("Params", ScriptedServer.Map(("items", claims ? gifts.ToByteArray() : null)))) }))))
        }.ToByteArray());

        Ask();
        Tell(server.Calls.Count);
        desk.Until(() => box.Letters.Count == 1);
        box.Choose(box.Letters[0]);
        Ask();
        int late = server.Calls.Count;
        if (claims)
        {
            box.Claim();
            server.Push(MessageId.ClaimMail);
        }
        else
            box.Delete("1");
        bool Done() => claims ? box.Chosen is { Claimed: true } : box.Letters.Count == 0;
        desk.Until(Done);
        Tell(late);
        desk.Wait(30);
        Assert.True(Done());
    }

    /// <summary>Not every server repeats of which kind a letter is.</summary>
    [Fact]
    public async Task Only_the_game_writes_with_colours()
    {
        const string Title = "<color=#FA983A>Soup</color>", Text = "<size=90>Come!</size>";
        Send(("Title", Title), ("Content", Text));
        using GameClient client = await _server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.Social.MailNotices++;
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Panel, game)!));
        desk.Until(() => Reads(Title) == 2 && Reads(Text) == 1);
        game.Get<Mailbox>().ShowKind(Mailbox.Guild);
        desk.Until(() => Reads(Wording.Plain(Title)) == 2 && Reads(Wording.Plain(Text)) == 1);

        int Reads(string text) => desk.Ui.LayerRoot(UiLayer.TopMinBar).Collect<Label>()
            .Count(label => label.Running && label.Text == text);
    }

    private int Marked() => _server.Calls.Count(call => call.Service == Read);

    private void Send(params (string, object?)[] letter) => _server.Services["MailService.getUserMailList"] =
        ScriptedServer.Map(("MailList", new object[] { ScriptedServer.Map([("MailId", "1"), .. letter]) }));
}
