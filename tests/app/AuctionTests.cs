using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class AuctionTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Guild = "UI_Sys_GuildPanel", Auctions = "UI_Sys_AuctionPanel";

    public static readonly Rows<Row> Orders = new()
    {
        Plainly(Auctions).Tap("Mine").Reads("300").Then(ComesBack).Reads("200").Tap("Bid").Write("250").Tap("OK")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Mine_Tog").Reads("300").Tap("Close_Btn").Then(ComesBack)
            .Tap("World Auction", "Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Highest Bid").SaysNothing(),
        At(Auctions).Tap("World Auction", "Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Bid").Write("250").Tap("Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Bid").Write("9999").Tap("Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 2000, OpType = BiddingType.Manual }),
        Plainly(Auctions).Tap("Bid #1").Write("250").Tap("OK")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 23, Price = 250, OpType = BiddingType.Manual }),
        Plainly(Auctions).Tap("Bid").Write("250").Tap("OK")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Bid").Write("250").Tap("Confirm").Answered().Tap("Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction").Reads("Bid").Tap("Event Auction", "Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 35, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 125, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Event Auction", "Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 35, Price = 210, OpType = BiddingType.Manual }),
        At(Auctions).Tap("World Auction", "Mine_Tog").Reads("300").Tap("Bid", "Confirm")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 26, Price = 315, OpType = BiddingType.Manual }),
        Plainly(Auctions).Tap("Guild", "Bid").Write("250").Tap("OK")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 15, Price = 250, OpType = BiddingType.Manual }),
        Plainly(Auctions).Tap("Mine").Reads("300").Tap("World").Reads("200").Tap("Bid").Write("250").Tap("OK")
            .Says(MessageId.Bid, new BiddingAuctionReq { AuctionId = 25, Price = 250, OpType = BiddingType.Manual }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Mine_Tog").Reads("| 300 | ... | 1/1 |"),
        At(Auctions).Tap("World Auction", "Bid")
            .Reads("| Moss Tuft | 00:16: ... | 50 | Now | 100 | Highest Bid | ... | 100 | Now | 200 | Bid |"
                + " ... Your bid for Moss Tuft: | 210 | 3/4 |"),
        At(Auctions).Tap("World Auction", "Bid").Then(AllIsGone).Tap("Confirm").Reads("no World Auctions ... Bid Placed"),
        At(Auctions, Refused).Tap("World Auction", "Bid").Then(AllIsGone).Tap("Confirm")
            .Reads("no World Auctions ... That isn't possible here."),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Tap("Left_Btn").Reads("| 1/2 |"),
        At(Auctions, Alone).Tap("World Auction").Reads("Bid").Tap("Guild Auction").Reads("Join a guild"),
        At(Auctions).Tap("World Auction").Reads("1/2").Tap("Right_Btn").Reads("2/2").Then(TheLastPageIsSold).Tap("Bid", "Confirm")
            .Reads("Moss Tuft ... | 1/2 |"),
        Plainly(Auctions).Tap("World").Reads("Harbour Stone")
            .Reads("| World | Guild | Mine | Moss Tuft | Moss Tuft   (your bid leads)\n100   0h 16m left "
                + "| Bid | Harbour Stone |"),
    };

    public static readonly Rows<Row> Doors = new()
    {
        At(Auctions, Alone).Tap("Join_Btn").Opens(Guild),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Auctions).Tap("World Auction")
            .Sees("| ash | leaf_green | Bid Placed | Moss Tuft | ... | coin_white | 50 | Now | coin_white "
                + "| 100 | Highest Bid | blue "
                + "| gem_blue | Harbour Stone | ... | coin_white | 50 | Now | coin_white | 100 | Bid | ash " + "| leaf_green |"),
        At(Auctions).Tap("World Auction").SeesChosen("Auction, World Auction"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Doors))]
    public Task One_comes_there(Words row) => Doors[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Turn TheLastPageIsSold => now =>
    {
        var before = now.Server.Reply;
        now.Server.Reply = heard => heard.Id == MessageId.Auctions
            && QueryAuctionReq.Parser.ParseFrom(heard.Body).StartIndex > 1
            ? (heard.Id, new QueryAuctionRes { TotalNum = 3 }.ToByteArray()) : before(heard);
    };
}
