/*
 * Checks that three views of a player agree: what the world holds, what his game was told, and
 * what the store would give to a new start. AssertKnown compares them for each player given, with
 * AssertShown for his own state and AssertKept for stored records, while AssertSeen looks through
 * the eyes of a bystander. WhyNot turns the messages told to a link into the words that a row of
 * wishes expects. Two facts begin a second harbour from the first and compare what is found there.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one's own game and those of others are told.</summary>
public sealed partial class PromiseTests
{
    /// <summary>Messages that nobody waits for.</summary>
    private static readonly uint[] Silent =
        [MessageId.EnterArea, MessageId.PlotEnd, MessageId.FinishDialogue, MessageId.Revive];

    /// <summary>Why a wish was refused, if it was.</summary>
    private static string[] WhyNot(Player player, uint id)
    {
        // Told is keyed by message id, and the generic Told reads a missing id as an empty
        // message. An error that was never sent therefore has OriginMsgId 0 and ErrorCode 0, and
        // the code below needs no check for absence.
        var told = ((Ear)player.Link).Told;
        // Three things count as an answer: a message under the wish's own id, a change of scene,
        // or an error that names the id as its origin. The ids in Silent are excused, since for
        // them quiet is no failure.
        bool silent = !told.ContainsKey(id) && !told.ContainsKey(MessageId.SwitchScene)
            && Told<APIErrorMsg>(player, MessageId.Error).OriginMsgId != id && !Silent.Contains(id);
        // Result 0 with no activity inside says nothing, so it counts as no answer even if a
        // message did come.
        if (silent || (id == MessageId.Activity
            && Told<CommonActivityRes>(player, id) is { Result: 0, ActivityCase: CommonActivityRes.ActivityOneofCase.None }))
            return ["no answer"];
        // These three carry the result in their own answer; any other wish is judged by the last
        // error, where 0 also means that there was none. The guild and task answers are read at
        // [0], so they must hold at least one entry.
        int why = id switch
        {
            MessageId.ApplyToGuild => Told<GuildEnterApplyResp>(player, id).ApplyResult[0].Result,
            MessageId.Activity => Told<CommonActivityRes>(player, id).Result,
            MessageId.DeliverTask => Told<TaskDeliveryResp>(player, id).Data[0].Result,
            _ => (int)Told<APIErrorMsg>(player, MessageId.Error).ErrorCode,
        };
        if (why == 0)
            return [];
        IEnumerable<string> about = Told<APIErrorMsg>(player, MessageId.Error).ErrorParams.SelectMany(one => one.ParamValue);
        // Turns the number back into a word: the first constant of Refusal with that value gives
        // its name. Wish 77777 is expected to come back as Unknown, with the error's parameters
        // behind it if there are some. GetRawConstantValue works only on constants, and the cast
        // only on int ones, which binds whoever adds a field to Refusal.
        string? reason = typeof(Refusal).GetFields().FirstOrDefault(reason => why == (int)reason.GetRawConstantValue()!)?.Name;
        return [string.Join(" ", [reason ?? "for no reason", .. about])];
    }

    /// <summary>His game knows all that is kept of him and his company, and a new start of the server would find it.</summary>
    private void AssertKnown(params Player[] all)
    {
        // Commit comes first, so that the reads below find what the test has just changed.
        _store.Commit();
        List<Guild> guilds = _store.Read<Guild>(Guild.Kind);
        List<Offer> offers = _store.Read<Offer>(Offer.Kind);
        // Both sides follow the order of Crews, because AssertKept compares place by place.
        AssertKept(Crews.Select(_world.Guilds.Find), Crews.Select(name => guilds.Find(guild => guild.Name == name)));
        foreach (Player player in all)
        {
            // Taken before the full sending: what his game pieced together from single changes has
            // to equal what it holds after SendAll and SyncGuild. A change that he was not told of
            // shows up here as a difference.
            IMessage[] known = RecordsOf(player);
            player.Records.SendAll();
            player.Records.Send(MessageId.SyncGuild);
            Assert.Equal(RecordsOf(player), known);
            AssertShown(player);

            SocialState company = Picture(player).Social;
            // No party means an empty list, so members left over in the picture fail too. The
            // order of the members counts.
            Assert.Equal(player.Party?.Members.Select(member => (member.Id, member == player.Party.Leader, member.Gone)) ?? [],
                company.PartyMembers.Select(member => (member.Guid, member.Title == TeamTitleType.Leader,
                    member.OnlineState == TeamMemberOnlineState.Offline)));
            // HpPercent is compared with the health itself, not with a share of a hundred.
            Assert.Equal(player.Party?.Members.Select(member => (member.Name, member.Character.Sex, member.Level, member.Template,
                    member.Hp, member.Attribute(Attributes.MaxHp), member.Scene.Rule.Entry)) ?? [],
                company.PartyMembers.Select(member => (member.Name, member.Gender, member.Level, member.Job,
                    (long)member.BattleInfo.HpPercent, member.BattleInfo.MaxHpValue, member.SceneId)));
            Guild? guild = _world.Guilds.Of(player.Id);
            // A member counts as away only if the world has no player of that id and Seen is above
            // 0. With Seen at 0, OfflineTime must not be above 0 either.
            Assert.Equal(guild?.Members.Select(member =>
                    (member.Id, (long)member.Position, _world.PlayerOf(member.Id) is null && member.Seen > 0)) ?? [],
                company.Guild?.MemberInfo.Select(member => (member.PlayerID, member.Official, member.OfflineTime > 0)) ?? []);

            // The filter by Id leaves only his own record, and there must be exactly one: none or
            // two would make the lists unequal.
            AssertKept([player.Character],
                _store.Read<Character>(Character.Kind + player.Id).Where(kept => kept.Id == player.Id));
            // Stored offers are sorted by Id, so StallsOf has to give them in that order as well.
            AssertKept(_world.Market.StallsOf(player),
                offers.Where(offer => offer.Seller == player.Id).OrderBy(offer => offer.Id));
            // Without a guild both lists must be empty. A null inside the list would not do,
            // because Write needs a JSON object.
            AssertKept(guild is null ? [] : [guild],
                guilds.Where(kept => kept.Members.Exists(member => member.Id == player.Id)));
        }
    }

    /// <summary>What he reads of himself is what he has.</summary>
    private static void AssertShown(Player player)
    {
        PlayerState own = Picture(player).Player;
        Character has = player.Character;
        Assert.Equal((has.Level, has.JobLevel, has.Job, has.Experience, has.JobExperience),
            (own.Level, own.JobLevel, own.Career, own.Role.Value.Exp, own.Role.Value.JobExp));
        // Sorted on both sides, so that the order in which coins were first gained does not
        // matter.
        Assert.Equal(has.Money.OrderBy(coin => coin.Key), own.Bag.Value.Currency.OrderBy(coin => coin.Key));
        // A guid names one thing across the bag and the worn pieces together, as wishes pick out a
        // thing by its guid alone.
        Assert.Distinct(has.Bag.Concat(has.Worn.Values).Select(thing => thing.Guid));
        Assert.Equal(Bag.Size, own.PackCapacity(PackType.Item));
        // The stacks are not sorted here: within each pack the picture has to keep the order of
        // the bag. That a stack is bound shows only in ItemBindInfo being there.
        foreach (PackType pack in (PackType[])[PackType.Item, PackType.Equip])
            Assert.Equal(has.Bag.Where(stack => player.Bag.PackOf(stack) == pack)
                .Select(stack => (stack.Guid, stack.Item, stack.Count, stack.Locked, stack.Bound)), own.Pack(pack)
                .Select(stack => (stack.ItemGuid, stack.ItemEntry, stack.Stack, stack.IsLocked, stack.ItemBindInfo is not null)));
        Assert.Equal(has.Worn.Select(piece => (piece.Key, piece.Value.Item, has.Refined.GetValueOrDefault(piece.Key))).Order(),
            own.Worn.Select(piece => (piece.Key, piece.Value.ItemEntry, own.RefineOf(piece.Key))).Order());
        Assert.Equal(has.Skills.Values, has.Skills.Keys.Select(own.SkillLevel));
        // Waits that are over and the wait of the plain attack must not appear in the picture.
        Assert.Equal(has.Cooldowns.Where(rest => rest.Value > World.Now && rest.Key != SharedRules.PlainAttack)
            .Select(rest => (long)rest.Key), own.SkillCooldowns.Keys);
        // The bar names a skill by its row for the level reached. A skill on the wheel that is not
        // learned has level 0, which is raised to 1, so its first row is expected.
        Assert.Equal(has.Wheel.Select(slot => (slot.Key, Rules.Skill(slot.Value)!.Row(Math.Max(1,
                has.Skills.GetValueOrDefault(slot.Value))))).Order(),
            own.SkillBar.Select(slot => (slot.Key, slot.Value.SkillConfigId)).Order());
        // Progress is compared by its sum: goals of 2 and 1 agree with whatever adds up to 3, also
        // in a list of another length.
        Assert.Equal(has.Quests.Select(quest => (quest.Value.Status, quest.Value.Followed, quest.Value.Done.Sum())),
            has.Quests.Keys.Select(quest => own.Tasks.Value.Infos[quest])
                .Select(quest => (quest.Status, quest.Follow, quest.CompleteNum.Sum())));
        foreach (KraeRiderType slot in (KraeRiderType[])[KraeRiderType.System, KraeRiderType.Battle])
            Assert.Equal((player.Stable.For(slot), player.Stable.Riding == player.Stable.For(slot)), own.MountSlot(slot));
        // Single demands besides that exactly one pool and one pity record were told.
        Assert.Equal((has.Pastimes.DrawsToday, has.Pastimes.DrawsSince), (own.Lottery.Value.LotteryPool.Single().Value.DailyCount,
            own.Lottery.Value.PityRecords.Single().Value.PityCount));
    }

    private static void AssertKept<T>(IEnumerable<T> now, IEnumerable<T> kept)
    {
        // Comparing JSON text reaches into nested lists and dictionaries, where Equals on a list
        // would only compare references. Order counts, and the waits are removed from the top
        // level only.
        Assert.Equal(now.Select(Write), kept.Select(Write));
        static string Write(T record)
        {
            JsonNode written = JsonSerializer.SerializeToNode(record)!;
            // The rest of a wait is another one at each moment.
            foreach (string wait in (string[])["Buffs", "Cooldowns", "ItemsReadyAt", "ReviveAt"])
                written.AsObject().Remove(wait);
            return written.ToJsonString();
        }
    }

    /// <summary>Whoever stands beside him sees how he is.</summary>
    private static void AssertSeen(Player player, Player onlooker)
    {
        // Being seen and standing in the same scene must go together: a figure left behind after a
        // journey fails just as a missing one does.
        WorldEntity? seen = Picture(onlooker).Entities.GetValueOrDefault(player.Id);
        Assert.Equal(player.Scene == onlooker.Scene, seen is not null);
        if (seen is null)
            return;
        Assert.Equal((player.Dead, player.Hp, player.Attribute(Attributes.MaxHp), player.Sp, player.Attribute(Attributes.MaxSp),
            player.Level), (seen.Dead, seen.Hp, seen.MaxHp, seen.Sp, seen.MaxSp, seen.Level));
        Assert.Equal((player.X, player.Y, player.Z), (seen.X, seen.Y, seen.Z));
        Assert.Equal((player.Name, player.Character.Sex), (seen.Name, seen.Gender));
        Assert.Equal((player.Stable.Riding, player.Attribute(Attributes.Speed), player.Template),
            (seen.Rider, seen.MoveSpeed, seen.TemplateId));
        // Equip is a bare list of items without their places, so the worn pieces are put in order
        // of place first.
        Assert.Equal(player.Character.Worn.OrderBy(piece => piece.Key).Select(piece => (long)piece.Value.Item), seen.Equip);
        Assert.Equal(player.Buffs.Select(buff => ((long)buff.Id, buff.Count)),
            seen.Buffs.Select(buff => (buff.Key, buff.Value.PileCount)));
    }

    private static IMessage[] RecordsOf(Player player)
    {
        PlayerState own = Picture(player).Player;
        // A copy, because ShareCds is emptied next; without Clone the waits would vanish from the
        // picture itself.
        DBItemsInfo bag = own.Bag.Value.Clone();
        // The rest of a wait is another one at each moment.
        bag.ShareCds = null;
        return [own.Role.Value, own.StatPlans.Value, bag, own.Equipment.Value, own.Skills.Value, own.Tasks.Value, own.Shop.Value,
            own.Guild.Value, own.Mounts.Value, own.Lottery.Value, own.Activities.Value];
    }

    [Fact]
    public void All_is_there_when_the_server_begins_anew()
    {
        // Bring, Unite and Ask belong to an instance, so this harbour gets a PromiseTests of its
        // own.
        var old = new Harbour();
        var there = new PromiseTests(old);
        Player ann = there.Bring(), ben = there.Bring();
        there.Unite(ann, ben);
        there.Ask(ann, MessageId.TradeSell, Offered(Slices, 2, price: 10));
        // Looks for a lot without a leader whose opening price lies below the constant Start, and
        // ben then bids just that price.
        Lot lot = old.World.Auctions.Running(ben, AuctionType.World).Last(lot => lot is { Leader: 0, Start: < Start });
        there.Ask(ben, MessageId.Bid,
            new BiddingAuctionReq { AuctionId = lot.Id, Price = lot.Start, OpType = BiddingType.Manual });
        // The first login under a new name settles its password: below, tea gets no ticket and
        // soup does.
        old.World.Accounts.LogIn("Cay", "soup");
        // Moved without a message to the server, so the new place is found again only if beginning
        // anew also keeps where the players stood.
        ben.X += 3;
        using Harbour anew = old.BeginAnew();
        World world = anew.World;
        foreach (Player player in (Player[])[ann, ben])
        {
            AssertKept([player.Character], world.Accounts.CharactersOf(player.Link.Account!));
            AssertKept([old.World.Guilds.Of(player.Id)], [world.Guilds.Of(player.Id)]);
            AssertKept(old.World.Market.StallsOf(player), world.Market.StallsOf(player));
            AssertKept(old.World.Auctions.Running(player, AuctionType.World),
                world.Auctions.Running(player, AuctionType.World));
        }
        Assert.Equal(ben.X, world.Accounts.Find(ben.Name)!.X);
        Assert.True(world.Accounts.IsTaken(ann.Name));
        Assert.Null(world.Accounts.LogIn("Cay", "tea").Ticket);
        Assert.NotNull(world.Accounts.LogIn("Cay", "soup").Ticket);
        Assert.Equal(old.World.Accounts.GateKey.ExportSubjectPublicKeyInfo(),
            world.Accounts.GateKey.ExportSubjectPublicKeyInfo());
    }

    [Fact]
    public void What_began_while_the_clock_was_ahead_begins_now()
    {
        const int Early = 8 * Hour;
        var old = new Harbour();
        var there = new PromiseTests(old);
        Player player = there.Bring();
        there.Ask(player, MessageId.TradeSell, Offered(Slices, 2, price: 10));
        Offer offer = old.World.Market.StallsOf(player).Single();
        (offer.From, offer.Until) = (offer.From + Early, offer.Until + Early);
        Guild tide = old.World.Guilds.Find("Tide")!;
        tide.Applicants[player.Id] = World.Date + Early;
        // The fields were set directly, so each changed record is handed to the store by hand for
        // the new start to find.
        old.Store.Keep(offer);
        old.Store.Keep(tide);
        Lot lot = old.World.Auctions.Running(player, AuctionType.World)[^1];
        long ends = lot.Ends;
        lot.Ends += Early;
        old.Store.Keep(lot);
        using Harbour anew = old.BeginAnew();
        // Ends was kept as ends + Early, and the new start must take the eight hours off again.
        // The 60 leaves room for the time that the test itself needs.
        Assert.InRange(anew.World.Auctions.Running(player, AuctionType.World).Find(same => same.Id == lot.Id)!.Ends, ends,
            ends + 60);
        Offer now = anew.World.Market.StallsOf(player).Single();
        // Left as it was kept, From would lie about eight hours ahead and the difference would be
        // near -Early. Between 0 and 60 means that the offer begins now.
        Assert.InRange(World.Date - now.From, 0, 60);
        Assert.InRange(now.Until - now.From, 2 * 24 * Hour, 4 * 24 * Hour);
        // The date of the application must be pulled back in the same way, or it would still lie
        // in the future.
        Assert.InRange(World.Date - anew.World.Guilds.Find("Tide")!.Applicants[player.Id], 0, 60);
    }

    /// <summary>What somebody reads when he has wished for something, and how it comes.</summary>
    public static readonly TheoryData<string, Action<Player>, uint, IMessage> Words = new()
    {
    };

    /// <summary>What somebody does, with another one of his party and his guild, who hears of it in words.</summary>
    public static readonly TheoryData<string, Action<PromiseTests, Player, Player>> Deeds = new()
    {
        { "has taken you out of the party", (here, one, other) => here.Ask(one, MessageId.OperateParty,
            new TeamOperateReq { TargetGuid = other.Id, Oper = TeamOperationType.TeamOperTypeKick }) },
        { "leads the party now", (here, one, other) => here.Ask(one, MessageId.OperateParty,
            new TeamOperateReq { TargetGuid = other.Id, Oper = TeamOperationType.TeamOperTypeChangeLeader }) },
        { "has left the party", (here, one, _) => here.Ask(one, MessageId.LeaveParty, new LeaveTeamReq()) },
        { "has left Crew", (here, one, _) => here.Ask(one, MessageId.LeaveGuild, new GuildMemberLeaveReq()) },
        { "is your friend now", (here, one, other) =>
        {
            one.Character.FriendRequests.Add(other.Id);
            here.Call(one, "FriendService.accept", "Applicant", other.Id);
        } },
        { "offers more for", (here, one, other) =>
        {
            Auctions auctions = here._world.Auctions;
            Lot lot = here.FreeLot(one, 98);
            auctions.Bid(other, lot.Id, lot.Start);
            auctions.Bid(one, lot.Id, lot.Start + 1);
        } },
    };
}
