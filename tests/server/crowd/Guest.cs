using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>One of a crowd: trades, plays and cheats as it comes, and comes again whenever he is thrown out.</summary>
internal sealed class Guest(Crowd crowd, int number)
{
    private const int Apple = 301, Tea = 302, Moss = 201, Pool = 201, PauseMs = 40;

    /// <summary>Whoever asks in the moment in which the server dies is never answered.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(5);

    private readonly Random _random = new(number);
    private int _draws;

    /// <summary>Letters of which he has been told that they are empty now.</summary>
    private readonly HashSet<string> _emptied = [];

    public async Task LiveAsync()
    {
        while (!crowd.Over)
        {
            try
            {
                using Visitor visitor = await Visitor.ComeAsync(crowd.Address, $"Guest {number}", patience: Patience);
                await CheckAsync(visitor);
                crowd.Come(number);
                while (!crowd.Over)
                {
                    string deed = await ActAsync(visitor);
                    crowd.Done.AddOrUpdate(deed, 1, (_, count) => count + 1);
                    await visitor.UntilAsync(_ => true, "");
                    _draws = Math.Max(_draws, Draws(visitor));
                    await Task.Delay(_random.Next(PauseMs * 2));
                }
            }
            catch (Exception exception) when (exception is not LostException)
            {
                // Thrown out, or the server is no more: all that counts is what he finds when he is back.
                crowd.Ends.AddOrUpdate(exception.GetType().Name, 1, (_, count) => count + 1);
                await Task.Delay(_random.Next(exception is LoginRefusedException ? 5000 : 500));
            }
        }
    }

    /// <summary>What he once saw is still so.</summary>
    private async Task CheckAsync(Visitor visitor)
    {
        if (Draws(visitor) < _draws)
            throw new LostException($"Guest {number} has drawn {Draws(visitor)} times, but knew of {_draws}.");
        if ((await visitor.Client.MailAsync(1)).Find(letter => letter.Unclaimed && _emptied.Contains(letter.Id)) is { } full)
            throw new LostException($"Guest {number} finds the letter {full.Id} full again.");
    }

    private static int Draws(Visitor visitor) =>
        visitor.World.Player.Lottery.Value.PityRecords.TryGetValue(Pool, out LotteryPityRecord? record) ? record.TotalCount : 0;

    private async Task<string> ActAsync(Visitor visitor)
    {
        GameClient client = visitor.Client;
        PlayerState player = visitor.World.Player;
        List<ItemBaseInfo> bag = [.. player.Pack(PackType.Item), .. player.Pack(PackType.Equip)];
        ItemBaseInfo? thing = bag.Count > 0 ? bag[_random.Next(bag.Count)] : null;
        foreach (long id in (long[])[visitor.World.SelfId, thing?.ItemGuid ?? 0])
            crowd.Learn(id);
        int ware = Pick(Apple, Tea, Moss);
        switch (_random.Next(19))
        {
            case 0:
                string[] full = [.. (await client.MailAsync(1)).Where(letter => letter.Unclaimed).Select(letter => letter.Id)];
                if (full.Length == 0)
                    return "no letter";
                if ((await client.ClaimMailAsync(full)).Code != 0)
                    return "refused letters";
                _emptied.UnionWith(full);
                return "letters";
            case 1 or 2 when thing is not null:
                return Told("sale", await client.TradeSellAsync(thing.ItemGuid, _random.Next(5, 10), 2, _random.Next(1, 6)));
            case 3 or 4:
                if ((await client.TradeListingsAsync(ware, 1)).Reply?.Data.DataList is not { Count: > 0 } offers)
                    return "no offer";
                CCommodityInfo offer = offers[_random.Next(Math.Min(5, offers.Count))];
                crowd.Learn(long.Parse(offer.SpuId, CultureInfo.InvariantCulture));
                return Told("purchase",
                    await client.TradeBuyAsync(offer, _random.Next(1, (int)offer.Quantity + 1), _random.Next(2) == 0));
            case 5:
                return (await client.TradeMyListingsAsync()).Reply?.Data.DataList is [var own, ..]
                    ? Told("way back", await client.TradeDelistAsync(own)) : "no stall";
            case 6:
                if ((await client.AuctionsAsync(AuctionType.World, 1, 20)).Reply?.Auctions is not { Count: > 0 } lots)
                    return "no lot";
                BiddingAuctionItem lot = lots[_random.Next(lots.Count)];
                crowd.Learn(lot.AuctionId);
                return Told("bid", await client.BidAsync(lot.AuctionId, (int)Math.Max(5, lot.BiddingPrice + 1), buyOut: false));
            case 7:
                client.SendGame(MessageId.Lottery, new LotteryReq { PoolId = Pool, Type = (ELotteryPoolType)_random.Next(1, 4) });
                return "draw";
            case 8 when thing is not null:
                return Told("use", await client.UseItemAsync(thing.ItemGuid, _random.Next(1, 4)));
            case 9 when thing is not null:
                return Told("breaking up", await client.DecomposeAsync([new(thing.ItemGuid, _random.Next(1, thing.Stack + 2))]));
            case 10 when thing is not null:
                return Told("dress", await client.EquipAsync(thing.ItemGuid, 1));
            case 11:
                return Told("shop", await client.BuyAsync(Pick(1100, 1101, 1200, 1201), _random.Next(1, 4), 1, 2001));
            case 12:
                return Told("order", await client.ArrangeAsync(PackType.Item));
            case 13:
                if (visitor.World.Social.PartyInvite is { } party)
                {
                    visitor.World.Social.ClearPartyInvite();
                    return Told("party",
                        await client.AnswerPartyInviteAsync(party.TeamTotalSimpleInfo.Info.TeamId, party.InviteGuid, true));
                }
                return Told("invitation", await client.InviteToPartyAsync(Pick(crowd.Known)));
            case 14:
                return visitor.World.Social.Guild is { Guid: not 0 } ? Told("farewell", await client.LeaveGuildAsync())
                    : (await client.BrowseGuildsAsync("")).Reply?.Guilds is [var guild, ..]
                    ? Told("guild", await client.ApplyToGuildAsync(guild.Guid)) : "no guild";
            case 15:
                client.SendChat(client.MapChatGroup, 4, "Hello!", 0);
                return "greeting";
            case 16 when _random.Next(20) == 0:
                await DisturbAsync(client);
                return "noise";
            case 17 when _random.Next(20) == 0:
                for (int i = 0; i < 800; i++)
                    client.SendGame(MessageId.ArrangePack, new ArrangeItemReq());
                return "flood";
            default:
                var requests = new Requests(_random, crowd.Known);
                var (service, method, argument) = requests.NextCall();
                await client.CallMicroAsync(service, method, argument);
                for (int i = 0; i < 5; i++)
                {
                    var (id, body) = requests.Next();
                    client.SendGameBytes(id, body);
                }
                return "anything";
        }
    }

    private static string Told(string deed, Answer answer) => answer.Code == 0 ? deed : "refused " + deed;

    private T Pick<T>(params ReadOnlySpan<T> from) => from[_random.Next(from.Length)];

    /// <summary>A stranger at one of the gates who says half a thing, or nothing that makes sense.</summary>
    private async Task DisturbAsync(GameClient client)
    {
        using var stranger = new TcpClient();
        await stranger.ConnectAsync(IPEndPoint.Parse(Pick(client.GameGate!, client.MicroGate!)));
        byte[] noise = new byte[_random.Next(4, 3000)];
        _random.NextBytes(noise);
        // Half of them begin like a frame.
        if (_random.Next(2) == 0)
            BitConverter.GetBytes(_random.Next(2, 2048)).CopyTo(noise, 0);
        await stranger.GetStream().WriteAsync(noise);
    }
}

/// <summary>Something that was confirmed is no more.</summary>
internal sealed class LostException(string message) : Exception(message);
