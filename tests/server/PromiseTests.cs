using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What players count on while others come, go and pay.</summary>
public sealed class PromiseTests : IDisposable
{
    private const int Apple = 301, Start = 100;

    private readonly string _folder = Directory.CreateTempSubdirectory("krae-promise").FullName;
    private readonly Store _store;
    private readonly World _world;
    private readonly RequestTable _requests;

    public PromiseTests()
    {
        _store = new Store(_folder);
        _world = new World(Rules.Read(ServerFixture.Content), new Accounts(_store, _folder), _store, ServerFixture.Content);
        _requests = new RequestTable(_world, new Sessions());
    }

    public void Dispose()
    {
        _world.Dispose();
        _store.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Of three, the first leads. Somebody does something, and so many are left, led by one of them.</summary>
    [Theory]
    [InlineData("0 leaves", 2, 1)]
    [InlineData("1 leaves", 2, 0)]
    [InlineData("0 lets 2 lead", 3, 2)]
    [InlineData("0 sends 1 away", 2, 0)]
    [InlineData("1 sends 0 away", 3, 0)]
    [InlineData("1 lets 1 lead", 3, 0)]
    public void A_party_is_led_by_one_of_its_members(string what, int left, int leader)
    {
        Player[] three = [.. Enumerable.Range(0, 3).Select(_ => Bring())];
        Party party = three[0].Party = new Party(1, three[0]);
        party.Join(three[1]);
        party.Join(three[2]);
        Player Named(int word) => three[int.Parse(what.Split(' ')[word])];
        if (what.EndsWith("leaves", StringComparison.Ordinal))
            Ask(Named(0), MessageId.LeaveParty, new LeaveTeamReq());
        else
            Ask(Named(0), MessageId.OperateParty, new TeamOperateReq
            {
                TargetGuid = Named(2).Id,
                Oper = what.EndsWith("away", StringComparison.Ordinal)
                    ? TeamOperationType.TeamOperTypeKick : TeamOperationType.TeamOperTypeChangeLeader
            });
        Assert.Equal((left, three[leader]), (party.Members.Count, party.Leader));
        Assert.Equal(three.Where(player => player.Party == party), party.Members);
    }

    [Fact]
    public void A_party_of_five_takes_nobody_in()
    {
        Player[] all = [.. Enumerable.Range(0, SharedRules.PartySize + 1).Select(_ => Bring())];
        Player leader = all[0];
        foreach (Player guest in all[1..])
            Ask(leader, MessageId.InviteToParty, new InviteIntoTeamReq { Guid = guest.Id });
        foreach (Player guest in all[1..])
            Ask(guest, MessageId.AnswerPartyInvite, new InviteeResp { InviteGuid = leader.Id, IsAgree = true });
        Assert.Equal(all[..^1], leader.Party!.Members);
    }

    [Fact]
    public void What_has_its_time_keeps_it_to_the_end()
    {
        QuestRule quest = _world.Rules.Quests.First(quest => quest.Minutes > 0);
        TaskState[] AfterSeconds(int seconds) => [.. new[] { TaskState.Running, TaskState.Finish }.Select(status =>
        {
            Player player = Bring();
            player.Character.Quests[quest.Id] = new QuestState { Status = status, Started = World.Date - seconds };
            player.Quests.Expire();
            return player.Character.Quests[quest.Id].Status;
        })];
        Assert.Equal([TaskState.Running, TaskState.Finish], AfterSeconds(quest.Minutes * 60 - 30));
        Assert.NotEqual([TaskState.Running, TaskState.Finish], AfterSeconds(quest.Minutes * 60));
    }

    [Fact]
    public void Whoever_buys_some_of_an_offer_pays_for_those_and_its_owner_is_paid_as_much()
    {
        const int Price = 10, Bought = 3;
        Player seller = Bring(), buyer = Bring();
        seller.Character.Bag.Add(new Stack { Guid = 1, Item = Apple, Count = 5 });
        Assert.Equal(0, _world.Market.Sell(seller, 1, 5, Price, SharedRules.TradeZeze));
        Offer offer = _world.Market.StallsOf(seller).Single();
        Assert.Equal(0, _world.Market.Buy(buyer, offer.Id, Apple, Bought, Price));
        Assert.Equal((2, Start - Bought * Price), (offer.Count, buyer.Character.Money[SharedRules.TradeZeze]));
        Assert.Equal(new Gift(Apple, Bought), buyer.Character.Letters.Single().Gifts.Single());
        Assert.Equal(new Gift(SharedRules.TradeZeze, Bought * Price), seller.Character.Letters.Single().Gifts.Single());
    }

    private void Ask(Player player, uint id, IMessage request) => _requests.Run(player.Link, id, request.ToByteArray());

    private Player Bring()
    {
        long id = _store.NextId();
        var character = new Character { Id = id, Account = $"{id}", Name = $"{id}", Money = { [SharedRules.TradeZeze] = Start } };
        _world.Accounts.Add(character);
        var link = new Deaf(_world);
        _world.Enter(link, character);
        _world.Arrive(link.Player!);
        return link.Player!;
    }
}
