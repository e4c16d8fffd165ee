/*
 * Tests how parties are founded, joined, led and left, and what their members get to know of it.
 * Many tests bring players into a world in the same process, send requests with Ask, and read the
 * replies and lines that each player's Ear has kept. Others connect Visitors to a running server,
 * where the client's picture may lag behind an answer code, so they wait with UntilAsync before
 * going on. PartyTimeTests moves the clock Now by hand to check how long places, questions and
 * refusals last.
 */
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Those who go together.</summary>
public sealed class PartyTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>What another one of the party is told when somebody does it.</summary>
    public static readonly Rows<Func<long, Wished>> Deeds = new()
    {
        { Kick, "has taken you out of the party" },
        { LetLead, "leads the party now" },
        { _ => LeaveParty, "has left the party" },
    };

    /// <summary>Of three, the first leads. Somebody does something, and so many are left, led by one of them.</summary>
    [Theory]
    [InlineData("0 leaves", 2, 1)]
    [InlineData("1 leaves", 2, 0)]
    [InlineData("0 lets 2 lead", 3, 2)]
    [InlineData("0 sends 1 away", 2, 0)]
    [InlineData("1 sends 0 away", 3, 0)]
    [InlineData("1 lets 1 lead", 3, 0)]
    [InlineData("0 lets 2 lead, 1 leaves", 2, 2)]
    [InlineData("0 lets 2 lead, 2 sends 1 away", 2, 2)]
    public void A_party_is_led_by_one_of_its_members(string what, int left, int leader)
    {
        // The numbers in the rows are places in this array. "0 leaves", 2, 1 means that the first
        // player goes, two are left, and the second player leads them.
        Player[] three = [.. Enumerable.Range(0, 3).Select(_ => Bring())];
        // The party is built without a request, so the leader's own Party has to be set by hand.
        // The other two come in through Join, and TellAll tells them before the first deed.
        Party party = three[0].Party = new Party(1, three[0]);
        party.Join(three[1]);
        party.Join(three[2]);
        party.TellAll();
        foreach (string deed in what.Split(", "))
        {
            // Word 0 is who acts and word 2 is whom it concerns: in "0 sends 1 away" these are
            // players 0 and 1.
            Player Named(int word) => three[int.Parse(deed.Split(' ')[word])];
            // Leaving is sorted out first because "0 leaves" has two words, and asking for word 2
            // would fail. What ends neither in "leaves" nor in "away" is taken as handing over the
            // lead.
            if (deed.EndsWith("leaves", StringComparison.Ordinal))
                Ask(Named(0), LeaveParty);
            else
                Ask(Named(0), deed.EndsWith("away", StringComparison.Ordinal) ? Kick(Named(2).Id) : LetLead(Named(2).Id));
        }
        Assert.Equal((left, leader), (party.Members.Count, Array.IndexOf(three, party.Leader)));
        // Three members led by player 0 is how it began, so in these rows that result means a
        // refusal. Exactly then somebody must have got an error; deeds that succeed send none.
        Assert.Equal((left, leader) == (3, 0), three.Any(player => ((Ear)player.Link).Told.ContainsKey(MessageId.Error)));
        // Membership is held twice, in the player's Party and in the party's Members, and both
        // must agree after each row.
        Assert.Equal(Names(three.Where(player => player.Party == party)), Names(party.Members));
        // Single also fails if the list sent to a reader shows two leaders or none.
        Assert.All(party.Members, reader => Assert.Equal(party.Leader.Id, party.Whole(reader).MemberList
            .Single(member => member.Value.Title == TeamTitleType.Leader).Key));
        AssertKnown(three);
    }

    [Fact]
    public void A_party_of_five_takes_nobody_in()
    {
        // One more than fits: with a size of 5 there are six players, of whom the guests 1 to 4
        // get in and the last one stays out.
        Player[] all = [.. Enumerable.Range(0, SharedRules.PartySize + 1).Select(_ => Bring())];
        Player leader = all[0];
        // Everybody is invited while there is still room, so the limit has to hold when the last
        // guest answers and not just when he is asked. The leader founds no party himself; after
        // his invitations he has one.
        foreach (Player guest in all[1..])
            Ask(leader, InviteToParty(guest.Id));
        // The gain of the leader alone, from which each further member must raise it.
        float gain = leader.Party!.Gain;
        foreach (Player guest in all[1..^1])
        {
            Ask(guest, AnswerParty(leader.Id, true));
            // With each of them all learn more.
            Assert.True(leader.Party.Gain > gain, "They learn no more than without him.");
            gain = leader.Party.Gain;
        }
        Ask(all[^1], AnswerParty(leader.Id, true));
        Assert.Equal(Names(all[..^1]), Names(leader.Party.Members));
        AssertKnown(all);
    }

    [Fact]
    public void Whoever_says_yes_twice_stays_with_the_first()
    {
        Player first = Bring(), second = Bring(), guest = Bring();
        Ask(guest, CreateParty);
        // Kept because guest.Party will be another party after the first yes, and the one he
        // founded must then be found empty.
        Party alone = guest.Party!;
        foreach (Player host in (Player[])[first, second])
            Ask(host, InviteToParty(guest.Id));
        // Both questions are already open when he answers the first. That yes takes him out of his
        // own party; the second yes must change nothing.
        foreach (Player host in (Player[])[first, second])
            Ask(guest, AnswerParty(host.Id, true));
        Assert.Equal(Names(first, guest), Names(guest.Party!.Members));
        Assert.Empty(Names(alone.Members));
        AssertKnown(first, second, guest);
    }

    [Fact]
    public void Whoever_is_in_a_party_founds_no_other()
    {
        // Accompany gives back somebody who is already in the player's party, so founding another
        // is refused and the old party stays whole.
        Player player = Bring(), friend = Accompany(player);
        Ask(player, CreateParty);
        Assert.Equal<Why>(Refusal.InParty, Told<APIErrorMsg>(player, MessageId.Error).ErrorCode);
        Assert.Equal(Names(player, friend), Names(player.Party!.Members));
    }

    [Fact]
    public void Whoever_comes_and_goes_again_and_again_is_read_of_three_times()
    {
        // The fidget joins five times, yet the friend may read of it only three times. Join and
        // Leave are called directly, so no invitation gets in the way.
        Player leader = Bring(), friend = Accompany(leader), fidget = Bring();
        for (int i = 0; i < 5; i++)
        {
            leader.Party!.Join(fidget);
            leader.Party.Leave(fidget);
        }
        Assert.Equal(3, ((Ear)friend.Link).Lines.Count(line => line.Content.Contains($"{fidget.Name} has joined")));
    }

    [Fact]
    public void Whoever_comes_back_leads_his_party_again()
    {
        Player leader = Bring(), friend = Bring();
        Ask(leader, CreateParty);
        leader.Party!.Join(friend);
        // The leader vanishes from what the friend sees, but his place in the party stays.
        World.Part(leader.Link);
        AssertKnown(friend);
        Assert.DoesNotContain(leader.Id, Picture(friend).Entities.Keys);
        // The same character returns over a new link. Enter comes first because it gives the link
        // its Player, which Arrive then needs.
        var again = new Ear(World) { Account = leader.Link.Account };
        World.Enter(again, leader.Character);
        World.Arrive(again.Player!);
        Assert.Equal(Names(leader, friend), Names(friend.Party!.Members));
        // Equal names would not show whether the party still holds the player of the old link, so
        // the object itself is compared.
        Assert.True(friend.Party.Leader == again.Player, "Whoever came back doesn't lead.");
        AssertKnown(again.Player!, friend);
    }

    [Theory, MemberData(nameof(Deeds))]
    public void Whom_it_concerns_hears_of_it(Words words)
    {
        Player one = Bring(), other = Accompany(one);
        // The words are both the key of the row and the text that the other one must read. The
        // deed gets his id, which the row for leaving ignores.
        Ask(one, Deeds[words](other.Id));
        AssertTold(other, $"{words}");
    }

    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void Only_who_was_asked_and_agrees_comes_along_and_a_no_is_a_no_for_a_while(bool asked, bool agrees, bool comes)
    {
        Player host = Bring(), guest = Bring();
        // Asks once and gives back the code, where 0 means that the question went out. Earlier
        // messages are cleared so that an old error is not taken for this answer.
        int WhyNotInvited()
        {
            ((Ear)host.Link).Told.Clear();
            Ask(host, InviteToParty(guest.Id));
            return (int)Told<APIErrorMsg>(host, MessageId.Error).ErrorCode;
        }
        // The second question is refused because the first is still open.
        if (asked)
            Assert.Equal<(Why, Why)>((0, Refusal.Asked), (WhyNotInvited(), WhyNotInvited()));
        Assert.Equal(asked ? host.Id : 0, Picture(guest).Social.PartyInvite?.InviteGuid ?? 0);
        Ask(guest, AnswerParty(host.Id, agrees));
        // An answer to a question that was never put is refused as Gone, even if it is a yes.
        Assert.Equal<Why>(asked ? 0 : Refusal.Gone, Told<APIErrorMsg>(guest, MessageId.Error).ErrorCode);
        // The pattern demands a party, or two players without one would count as together, null
        // being equal to null.
        Assert.Equal(comes, guest.Party is { } party && party == host.Party);
        // Whoever has asked hears of a yes and of a no.
        Assert.Equal(asked ? 1 : 0, ((Ear)host.Link).Lines
            .Count(line => line.Content.Contains(guest.Name, StringComparison.Ordinal)));
        AssertKnown(host, guest);
        // This asks once more. It goes out if nobody was asked before, meets Busy after a yes and
        // SaidNo after a no.
        Assert.Equal<Why>(!asked ? 0 : agrees ? Refusal.Busy : Refusal.SaidNo, WhyNotInvited());
        // Without an earlier question, the one just put is still open and counts as 1. An answered
        // question is gone, and the refused one adds none.
        Assert.Equal(asked ? 0 : 1, guest.Invitations.Count);
        if (!comes)
            return;
        Ask(guest, LeaveParty);
        // A yes leaves no waiting time behind: as soon as the guest is free again he can be asked.
        // The tuple is evaluated from the left, so the count already includes this question.
        Assert.Equal<(Why, int)>((0, 1), (WhyNotInvited(), guest.Invitations.Count));
    }

    [Fact]
    public void Who_is_away_or_nobody_is_not_invited()
    {
        Player host = Bring(), away = Bring();
        World.Part(away.Link);
        int WhyNotInvited(long id)
        {
            Ask(host, InviteToParty(id));
            return (int)Told<APIErrorMsg>(host, MessageId.Error).ErrorCode;
        }
        // The first has an id but no connection now, while nobody here has the id 9; the two cases
        // get different reasons.
        Assert.Equal<(Why, Why)>((Refusal.Away, Refusal.Nobody), (WhyNotInvited(away.Id), WhyNotInvited(9)));
    }

    [Fact]
    public void Whoever_looks_for_company_reads_who_is_free_and_was_with_him_before()
    {
        // The busy one belongs to the party of a player who is not kept here, and so must be
        // missing from the list.
        Player reader = Bring(), friend = Bring(), stranger = Bring(), busy = Accompany(Bring());
        (reader.Party = new Party(1, reader)).Join(friend);
        reader.Party.Leave(friend);
        Ask(reader, MessageId.PartyCandidates, new TeamInviteListReq());
        // Others may be about in the same world, so the list is cut down to these four. The reader
        // and the busy one stay in the filter so that the test fails if either is offered. Sorted
        // by id, the friend comes before the stranger because he was brought in first.
        Assert.Equal([(friend.Id, friend.Name, friend.Level, friend.Template, friend.Power, true),
                (stranger.Id, stranger.Name, stranger.Level, stranger.Template, stranger.Power, false)],
            Told<TeamInviteListResp>(reader, MessageId.PartyCandidates).List
                .Where(other => new[] { reader, friend, stranger, busy }.Any(player => player.Id == other.Guid))
                .OrderBy(other => other.Guid)
                .Select(other => (other.Guid, other.Name, other.Level, other.Job, other.BattlePoint, other.IsRecentlySameTeam)));
    }

    [Fact]
    public void Who_has_lost_his_connection_keeps_his_place_for_a_while()
    {
        Player player = Bring(), lost = Accompany(player);
        World.Part(lost.Link);
        // One turn without any time passing must not cost the lost one his place. PartyTimeTests
        // checks what happens after an hour.
        World.Turn();
        Assert.Equal(Names(player, lost), Names(player.Party!.Members));
        AssertKnown(player);
    }

    [Fact]
    public async Task Whoever_comes_near_is_invited_and_may_lead()
    {
        await server.PrepareAsync("Della", della => (della["X"], della["Z"]) = (41, 46));
        using Visitor guest = await Visitor.ComeAsync(server.Address, "Della");
        // Della is set down near this spot beforehand and has only to wait there until Ivy asks
        // her of her own accord.
        await guest.IdleUntilAsync(41, 46.2f, world => world.Social.PartyInvite?.InviteGuid == Ivy, "nobody invites her");
        long party = guest.World.Social.PartyInvite!.TeamTotalSimpleInfo.Info.TeamId;
        Assert.Equal<Why>(0, (await guest.Client.AnswerPartyInviteAsync(party, Ivy, true)).Code);
        // The invitation came from Ivy, yet the newcomer ends up leading.
        await guest.UntilAsync(world => world.Social.PartyLeader == world.SelfId && world.Social.PartyMembers.Count() == 2,
            "she does not lead");
        Assert.All(guest.World.Social.PartyMembers, member => Assert.Equal(101, member.MapId));

        var (_, candidates) = await guest.Client.PartyCandidatesAsync();
        Assert.Contains(candidates!.List, person => person is { Guid: Tilda, BattlePoint: > 0, IsRecentlySameTeam: false });
        Assert.Equal<Why>(0, (await guest.Client.InviteToPartyAsync(Tilda)).Code);
        await guest.UntilAsync(world => world.Social.PartyMembers.Count() == 3, "Tilda does not come along");
        Assert.Equal<Why>(0, (await guest.Client.PartyOperateAsync(TeamOperationType.TeamOperTypeChangeLeader, Tilda)).Code);
        await guest.UntilAsync(world => world.Social.PartyLeader == Tilda, "she still leads");
        await guest.ReachMeadowAsync();
        // Compares two truths: whoever is not she herself must be far away, and she herself must
        // not be.
        await guest.UntilAsync(world => world.Social.PartyMembers.All(member =>
            (member.OnlineState == TeamMemberOnlineState.Faraway) == (member.Guid != world.SelfId)), "nobody is away");
        Assert.Equal<Why>(0, (await guest.Client.LeavePartyAsync()).Code);
        await guest.UntilAsync(world => world.Social.Party is null, "she is still in the party");
    }

    [Fact]
    public async Task Two_who_have_each_founded_a_party_can_still_meet_in_one()
    {
        using Visitor gus = await Visitor.ComeAsync(server.Address, "Gus");
        using Visitor hal = await Visitor.ComeAsync(server.Address, "Hal");
        Assert.Equal<Why>(0, (await gus.Client.CreatePartyAsync()).Code);
        Assert.Equal<Why>(0, (await hal.Client.CreatePartyAsync()).Code);
        // One question at a time, and none for a while after a no.
        foreach (var (asks, hears, agrees, again) in new[] { (gus, hal, false, Refusal.SaidNo), (hal, gus, true, Refusal.Busy) })
        {
            Assert.Equal<Why>(0, (await asks.Client.InviteToPartyAsync(hears.World.SelfId)).Code);
            Assert.Equal<Why>(Refusal.Asked, (await asks.Client.InviteToPartyAsync(hears.World.SelfId)).Code);
            await hears.UntilAsync(world => world.Social.PartyInvite is not null, "he is not invited");
            long party = hears.World.Social.PartyInvite!.TeamTotalSimpleInfo.Info.TeamId;
            Assert.Equal<Why>(0, (await hears.Client.AnswerPartyInviteAsync(party, asks.World.SelfId, agrees)).Code);
            // A no holds back only the one who got it: Hal refuses Gus in the first round and may
            // still ask Gus in the second. There Gus says yes although he has founded a party, and
            // so ends up in Hal's.
            Assert.Equal<Why>(again, (await asks.Client.InviteToPartyAsync(hears.World.SelfId)).Code);
        }
        await gus.UntilAsync(world => world.Social.PartyLeader == hal.World.SelfId && world.Social.PartyMembers.Count() == 2,
            "he is not in the other's party");
    }

    [Fact]
    public async Task A_party_hears_where_its_members_are()
    {
        using Visitor ida = await Visitor.ComeAsync(server.Address, "Ida");
        using Visitor ulf = await Visitor.ComeAsync(server.Address, "Ulf");
        await ida.Client.InviteToPartyAsync(ulf.World.SelfId);
        await ulf.UntilAsync(world => world.Social.PartyInvite is not null, "no invitation came");
        // The party id is given as 0 and the yes still counts, so it is the id of the one who
        // asked that decides.
        await ulf.Client.AnswerPartyInviteAsync(0, ida.World.SelfId, true);
        await ulf.ReachMeadowAsync();
        // Ida stays where she is, so scene 102 can reach her only through the news of the party.
        await ida.UntilAsync(world =>
            world.Social.PartyMembers.Single(member => member.Guid == ulf.World.SelfId) is { SceneId: 102, Level: > 1 },
            "she looks for him in the harbour");
    }

    [Fact]
    public async Task Whoever_loses_the_network_is_missed_by_his_party_until_he_comes_back()
    {
        using Visitor cleo = await Visitor.ComeAsync(server.Address, "Cleo");
        // The end of this block closes Dan's connection, which is the loss that the test is about.
        using (Visitor dan = await Visitor.ComeAsync(server.Address, "Dan"))
        {
            Assert.Equal<Why>(0, (await cleo.Client.InviteToPartyAsync(dan.World.SelfId)).Code);
            await dan.UntilAsync(world => world.Social.PartyInvite is not null, "no invitation came");
            var invite = dan.World.Social.PartyInvite!;
            Assert.Equal<Why>(0,
                (await dan.Client.AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo.Info.TeamId, invite.InviteGuid, true)).Code);
            // Has to be seen before Dan goes, or it would be unclear whether Cleo ever had him in
            // her party.
            await cleo.UntilAsync(world => world.Social.PartyMembers.Count() == 2, "the party has one member");
        }
        bool Missed(WorldState world) =>
            world.Social.PartyMembers.Any(member => member is { OnlineState: TeamMemberOnlineState.Offline });
        await cleo.UntilAsync(Missed, "she doesn't miss him");
        using Visitor back = await Visitor.ComeAsync(server.Address, "Dan");
        await back.UntilAsync(world => world.Social.PartyLeader == cleo.World.SelfId, "his place is gone");
        // Two members and nobody offline: Dan has taken his old place again and has not been added
        // as a third.
        await cleo.UntilAsync(world => !Missed(world) && world.Social.PartyMembers.Count() == 2, "she still misses him");
    }

    [Fact]
    public async Task Two_who_lose_the_network_together_are_still_a_party()
    {
        using Visitor witness = await Visitor.ComeAsync(server.Address, "Witness");
        // Declared out here because both ids are still needed when the two visitors are gone.
        long uma, ben;
        using (Visitor leader = await Visitor.ComeAsync(server.Address, "Uma"),
            guest = await Visitor.ComeAsync(server.Address, "Ben"))
        {
            (uma, ben) = (leader.World.SelfId, guest.World.SelfId);
            await leader.Client.InviteToPartyAsync(ben);
            Assert.Equal<Why>(0, (await guest.Client.AnswerPartyInviteAsync(0, uma, true)).Code);
            // The witness must first have seen both, or the wait for their disappearance would be
            // over at once. She belongs to no party and just shows when the server has taken them
            // out.
            await witness.UntilAsync(world => world.Entities.ContainsKey(uma) && world.Entities.ContainsKey(ben), "they hide");
        }
        await witness.UntilAsync(world => !world.Entities.ContainsKey(uma) && !world.Entities.ContainsKey(ben), "they stay");
        using Visitor first = await Visitor.ComeAsync(server.Address, "Ben"),
            second = await Visitor.ComeAsync(server.Address, "Uma");
        // Ben is back before Uma, the leader, so the party must have lasted while neither was
        // there, and the lead must still be hers.
        await first.UntilAsync(world => world.Social.PartyLeader == uma
            && world.Social.PartyMembers.Count(member => member.OnlineState != TeamMemberOnlineState.Offline) == 2,
            "the party is over");
    }

    /// <summary>
    /// Takes nothing but an id, as LetLead does, so both fit into Deeds as they are.
    /// </summary>
    private static Wished Kick(long who) => Operate(TeamOperationType.TeamOperTypeKick, who);

    private static Wished LetLead(long who) => Operate(TeamOperationType.TeamOperTypeChangeLeader, who);

    private static Wished Operate(TeamOperationType what, long who) =>
        new(MessageId.OperateParty, new TeamOperateReq { TargetGuid = who, Oper = what });
}

/// <summary>
/// Shares its collection with OutfitTimeTests, so xUnit doesn't run the two at the same time.
/// </summary>
[Collection(Alone.Name)]
public sealed class PartyTimeTests : InTime
{
    [Fact]
    public void Whoever_loses_his_connection_loses_his_party_only_if_he_stays_away()
    {
        Player[] three = [.. Enumerable.Range(0, 3).Select(_ => World.Bring(World.SceneOf(Town), 41, 46))];
        // An empty body is a valid message in Protobuf, with each field at its default.
        Harbour.Requests.Run(three[0].Link, MessageId.CreateParty, []);
        Party party = three[0].Party!;
        foreach (Player guest in three[1..])
        {
            party.Join(guest);
            World.Part(guest.Link);
        }
        // Only the second of the three comes back, and he does so before the clock is moved.
        var back = new Ear(World);
        World.Enter(back, three[1].Character);
        World.Arrive(back.Player!);
        Now += Hour;
        // Moving the clock alone changes nothing; it is the turn after it that drops whoever
        // stayed away too long.
        World.Turn();
        Assert.True(party.Members.SequenceEqual([three[0], back.Player!]),
            "Who came back is missing, or who stayed away is not.");
        // One such line, for the third player. The loss and return of the second must not be told
        // as leaving.
        Assert.Single(back.Lines, line => line.Content.EndsWith("has left the party.", StringComparison.Ordinal));
    }

    [Fact]
    public void Whoever_closed_a_question_can_be_asked_again_as_soon_as_the_game_offers_it()
    {
        var askers = new Askers();
        Assert.Equal<Why>([0, Refusal.Asked], [askers.Ask(1), askers.Ask(1)]);
        // An unanswered question blocks another for InviteAgainMs. The same span is not enough
        // after a no, which still gives SaidNo below until Welcome lifts it.
        Now += SharedRules.InviteAgainMs;
        Assert.Equal<Why>(0, askers.Ask(1));
        askers.Answer(1, agrees: false);
        Now += SharedRules.InviteAgainMs;
        Assert.Equal<Why>(Refusal.SaidNo, askers.Ask(1));
        askers.Welcome(1);
        Assert.Equal<Why>(0, askers.Ask(1));
    }

    /// <summary>A neighbour asks whoever stands about, and is in no hurry.</summary>
    [Theory]
    [InlineData(SharedRules.InviteAgainMs, true)]
    [InlineData(5 * Minute, false)]
    public void Whoever_is_invited_may_think_about_it_but_is_not_waited_for_for_ever(int thinks, bool comes)
    {
        const int Ivy = 904, Second = 1000;
        new Neighbours(World, Harbour.Requests, Harbour.Services).MoveIn();
        Player guest = World.Bring(World.SceneOf(Town), 41, 46), ivy = World.PlayerOf(Ivy)!;
        // Moves the clock a second at a time with a turn for each, since the neighbours act in
        // turns and one big leap would give them just one. It ends silently when the time is up,
        // so the caller must check what came of it.
        void GoOn(int time, Func<bool> isOver)
        {
            for (long end = Now + time; Now < end && !isOver(); Now += Second)
                World.Turn();
        }
        GoOn(Hour, () => guest.Invitations.ContainsKey(Ivy));
        Assert.Contains(Ivy, guest.Invitations.Keys);
        // Nothing ends this wait early, so the guest thinks for the full time of the row.
        GoOn(thinks, () => false);
        Harbour.Requests.Run(guest.Link, MessageId.AnswerPartyInvite,
            new InviteeResp { InviteGuid = Ivy, IsAgree = true }.ToByteArray());
        // Looks at both sides: after a late yes the guest is not with Ivy, and Ivy is in no party
        // at all, so she has given up waiting.
        Assert.Equal((comes, comes), (guest.Party?.Members.Contains(ivy) == true, ivy.Party is not null));
    }
}
