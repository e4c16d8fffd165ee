/*
 * Covers the life of a guild: founding, applying, inviting, leading and leaving. Most tests bring
 * players into the harbour's world, send requests for them with Ask and compare the guild itself
 * with what the players were told; Unite puts players into a guild of their own first. The guilds
 * that the rules bring along, such as Tide and Wicks, stand for the different ways of taking
 * somebody in. The async tests go the same ways with visitors on a running server.
 */
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Guilds, from founding one to leaving it.</summary>
public sealed class GuildTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Two seals are given where one is the price, so the first row can show that just one is
    /// taken. In the last row the first guild is founded beforehand, and the spare seal keeps the
    /// refusal from being about a missing one. "Shrimpss" is one letter longer than "Shrimps",
    /// which is not refused for its name.
    /// </summary>
    public static readonly Rows<Deal> Founding = new()
    {
        { "a guild of many words", Given(Seal, 2), Found("Curlews", new string('!', SharedRules.GuildTextMax)),
            "Founder's Seal -1, guild: Curlews" },
        { "a guild without a seal", Nothing, Found("Shrimps"), "NeedMore 1250714" },
        { "a guild's name", Given(Seal, 2), Found("Tide"), "GuildNameTaken" },
        { "a guild with a long name", Given(Seal, 2), Found("Shrimpss"), "GuildName" },
        { "a second guild", Given(Seal, 2) + (player => player.Scene.World.Guilds.Found(player, "Gulls", "")), Found("Shrimps"),
            "InGuild" },
    };

    /// <summary>
    /// Wicks takes one in at once, while Tide and Moss only note the application. Level 20 against
    /// 19 shows that the level asked for is itself enough. The row with "cancel" applies
    /// beforehand, so that there is something to take back.
    /// </summary>
    public static readonly Rows<Deal> Applying = new()
    {
        { "a place in an open guild", Nothing, ApplyTo("Wicks"), "guild: Wicks" },
        { "a place in a guild that thinks about it", Nothing, ApplyTo("Tide"), "applications +1" },
        { "no place any more",
            player => player.Scene.World.Guilds.Apply(player, player.Scene.World.Guilds.Find("Tide")!.Id, cancel: false),
            ApplyTo("Tide", cancel: true), "applications -1" },
        { "a place in a full guild", Nothing, ApplyTo("Rams"), "GuildFull" },
        { "a place in a guild for the grown", Levelled(20), ApplyTo("Moss"), "applications +1" },
        { "a place in a guild a level too early", Levelled(19), ApplyTo("Moss"), "GuildLevel" },
        { "a place in another guild", Given(Seal, 1) + (player => player.Scene.World.Guilds.Found(player, $"G{player.Id}", "")),
            ApplyTo("Wicks"), "InGuild" },
    };

    [Theory, MemberData(nameof(Founding))]
    public void A_guild_takes_a_seal_and_a_name_of_its_own(Words row) => Try(Founding[row]);

    [Theory, MemberData(nameof(Applying))]
    public void One_comes_into_a_guild_that_has_room_and_wants_one(Words row) => Try(Applying[row]);

    [Fact]
    public void Into_the_guild_of_a_player_one_comes_when_a_member_approves()
    {
        Player ann = Bring(), ben = Bring();
        Unite(ann);
        Guild guild = World.Guilds.Of(ann.Id)!;
        // He applies, takes it back and applies again. The guild must still have one member after
        // that, for applying alone lets nobody in.
        foreach (bool cancels in (bool[])[false, true, false])
            Ask(ben, ApplyTo(guild.Name, cancels));
        Assert.Equal((0, 1),
            (Told<GuildEnterApplyResp>(ben, MessageId.ApplyToGuild).ApplyResult.Single().Result, guild.Members.Count));
        int Heard() => ((Ear)ann.Link).Lines
            .Count(line => line.Content.Contains($"{ben.Name} would like", StringComparison.Ordinal));
        // The two applications are heard of, the withdrawal between them is not.
        Assert.Equal(2, Heard());
        // Who was away hears of him when he comes.
        World.Enter(ann.Link, ann.Character);
        World.Arrive(ann.Link.Player!);
        Assert.Equal(3, Heard());
        // The old variable still holds the player from before she came again, so it is replaced
        // before she asks for anything.
        ann = ann.Link.Player!;
        // A member approves by inviting the applicant. He still has to say yes, and then he must
        // be gone from the applicants as well.
        Ask(ann, InviteToGuild(ben.Id));
        Ask(ben, AnswerGuild(ben.GuildInvitations.Keys.Single(), true));
        Assert.Equal((2, 0), (guild.Members.Count, guild.Applicants.Count));
    }

    [Fact]
    public void Whoever_applied_while_nobody_was_there_is_heard_of_when_he_comes()
    {
        Player ann = Bring(), ben = Bring();
        Unite(ann);
        string guild = World.Guilds.Of(ann.Id)!.Name;
        World.Part(ann.Link);
        Ask(ben, ApplyTo(guild));
        World.Part(ben.Link);
        // Ann comes back first, while Ben is still away, so the news has to come from the
        // application that was kept and not from Ben himself.
        foreach (Player player in (Player[])[ann, ben])
        {
            World.Enter(player.Link, player.Character);
            World.Arrive(player.Link.Player!);
        }
        AssertTold(ann, $"{ben.Name} would like to join {guild}");
    }

    [Fact]
    public void Whoever_founds_a_guild_waits_for_no_other()
    {
        Player ann = Bring();
        Ask(ann, ApplyTo("Tide"));
        Unite(ann);
        // Founding a guild has to take back the application that still waited elsewhere, or Tide
        // could let her in later although she leads her own.
        Assert.DoesNotContain(ann.Id, World.Guilds.Find("Tide")!.Applicants.Keys);
    }

    /// <summary>Of three, the first has founded the guild, and the last is an elder. One after the other leaves.</summary>
    [Theory]
    [InlineData("1", 0)]
    [InlineData("0", 2)]
    [InlineData("02", 1)]
    [InlineData("021", -1)]
    public void A_guild_is_led_by_the_highest_of_those_who_stay(string leave, int master)
    {
        Player[] three = [.. Enumerable.Range(0, 3).Select(_ => Bring())];
        Unite(three);
        Guild guild = World.Guilds.Of(three[0].Id)!;
        guild.Members[2].Position = GuildMember.Elder;
        // The position was changed behind the back of the guilds, so it has to be shown to the
        // three before their pictures are compared with it.
        Array.ForEach(three, World.Guilds.Show);
        // Each digit is the place of a player among the three. With "02" the founder goes first
        // and then the elder, which leaves the plain member at place 1 to lead; with "021" nobody
        // stays and the guild can't be found any more.
        foreach (char one in leave)
            Ask(three[one - '0'], LeaveGuild);
        Assert.Equal(three.Where((_, i) => !leave.Contains((char)('0' + i))).Select(player => player.Id),
            guild.Members.Select(member => member.Id));
        Assert.Equal(master < 0 ? null : three[master].Id, World.Guilds.Find(guild.Name)?.Master.Id);
        AssertKnown(three);
        // Only "1" and "0" leave two members. The elder at place 2 is one of them in both cases,
        // so he can go away while another looks on.
        if (guild.Members.Count < 2)
            return;
        // Who is away is still a member, and the others see that he is away.
        World.Part(three[2].Link);
        AssertKnown([.. three.Where(player => !player.Gone)]);
    }

    [Fact]
    public void Among_equals_the_oldest_member_leads_the_guild()
    {
        Player[] three = [.. Enumerable.Range(0, 3).Select(_ => Bring())];
        Unite(three);
        Guild guild = World.Guilds.Of(three[0].Id)!;
        // The last in the list becomes the oldest by Since, so neither his place in the list nor a
        // higher position can explain why he leads.
        guild.Members[2] = new GuildMember { Id = three[2].Id, Since = 5 };
        Ask(three[0], LeaveGuild);
        Assert.Equal(three[2].Id, guild.Master.Id);
    }

    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void Only_who_was_asked_and_agrees_comes_in_and_a_no_is_a_no_for_a_while(bool asked, bool agrees, bool comes)
    {
        Player host = Bring(), guest = Bring();
        Unite(host);
        // Invites the guest and gives the code of the answer, where 0 means that the invitation
        // went out. What the host was told before is cleared away first, so an older answer can't
        // be taken for this one.
        int WhyNotInvited()
        {
            ((Ear)host.Link).Told.Clear();
            Ask(host, InviteToGuild(guest.Id));
            return (int)Told<APIErrorMsg>(host, MessageId.Error).ErrorCode;
        }
        // The tuple asks twice in a row: the first invitation goes out, and the second is refused
        // because the first still waits.
        if (asked)
            Assert.Equal<(Why, Why)>((0, Refusal.Asked), (WhyNotInvited(), WhyNotInvited()));
        Assert.Equal(asked ? host.Id : 0, Picture(guest).Social.GuildInvite?.PlayerId ?? 0);
        // Without an invitation this is the default key, which belongs to none, and the answer has
        // to be that it is gone.
        Ask(guest, AnswerGuild(guest.GuildInvitations.Keys.FirstOrDefault(), agrees));
        Assert.Equal<Why>(asked ? 0 : Refusal.Gone, Told<APIErrorMsg>(guest, MessageId.Error).ErrorCode);
        Assert.Equal(comes, World.Guilds.Of(guest.Id) is not null);
        // Whoever has asked hears of a yes and of a no.
        Assert.Equal(asked ? 1 : 0, ((Ear)host.Link).Lines
            .Count(line => line.Content.Contains(guest.Name, StringComparison.Ordinal)));
        AssertKnown(host, guest);
        // This invites once more, and the reply depends on what came before. A guest who was never
        // asked now gets his first invitation, which is why one waits in the next check; one who
        // agreed is in a guild already, and one who refused is left in peace.
        Assert.Equal<Why>(!asked ? 0 : agrees ? Refusal.OtherInGuild : Refusal.SaidNo, WhyNotInvited());
        Assert.Equal(asked ? 0 : 1, guest.GuildInvitations.Count);
        if (!comes)
            return;
        // Leaving is not a no: after it the next invitation has to go out at once.
        Ask(guest, LeaveGuild);
        Assert.Equal<(Why, int)>((0, 1), (WhyNotInvited(), guest.GuildInvitations.Count));
    }

    [Fact]
    public void An_invitation_to_a_guild_is_only_for_whom_it_was_meant()
    {
        Player host = Bring(), guest = Bring(), thief = Bring();
        Unite(host);
        Ask(host, InviteToGuild(guest.Id));
        // The thief answers with the key of a real invitation that waits with the guest, so it is
        // the person and not the key that must be turned down.
        Ask(thief, AnswerGuild(guest.GuildInvitations.Keys.Single(), true));
        Assert.Equal<Why>(Refusal.Gone, Told<APIErrorMsg>(thief, MessageId.Error).ErrorCode);
        AssertKnown(host, guest, thief);
    }

    [Fact]
    public void An_invitation_to_a_guild_that_is_no_more_leads_nowhere()
    {
        Player host = Bring(), guest = Bring();
        Unite(host);
        Ask(host, InviteToGuild(guest.Id));
        // The host is the only member, so the guild ends when he leaves, while the invitation
        // still waits with the guest.
        Ask(host, LeaveGuild);
        Ask(guest, AnswerGuild(guest.GuildInvitations.Keys.Single(), true));
        Assert.Equal<Why>(Refusal.Gone, Told<APIErrorMsg>(guest, MessageId.Error).ErrorCode);
        AssertKnown(host, guest);
    }

    [Fact]
    public void A_guild_that_thinks_about_it_takes_whoever_waits_and_writes_it_down()
    {
        Player player = Bring();
        Guild tide = World.Guilds.Find("Tide")!;
        Ask(player, ApplyTo("Tide"));
        // The application is made older by 60 instead of waiting that long.
        tide.Applicants[player.Id] -= 60;
        AssertComes(() => World.Guilds.Of(player.Id) == tide, "He still waits.");
        // Read from the store and not from the world, to see that the new member was written down
        // as well.
        Assert.Contains(Store.Read<Guild>(Guild.Kind), guild => guild.Id == tide.Id
            && guild.Members.Exists(member => member.Id == player.Id));
        AssertKnown(player);
    }

    [Fact]
    public void The_others_hear_who_has_left()
    {
        Player one = Bring(), other = Bring();
        Unite(one, other);
        Ask(one, LeaveGuild);
        AssertTold(other, "has left Crew");
    }

    [Fact]
    public void A_guild_is_found_by_a_part_of_its_name()
    {
        Player reader = Bring();
        GuildRecommendListResp Search(string name)
        {
            Ask(reader, MessageId.BrowseGuilds, new GuildRecommendListReq { SearchName = name, Count = 9 });
            return Told<GuildRecommendListResp>(reader, MessageId.BrowseGuilds);
        }
        // A part in small letters has to find the name, and nothing but Tide may come with it.
        Assert.Equal(["Tide"], Search("tid").Guilds.Select(guild => guild.Name));
        Assert.Equal(SharedRules.NoGuildFound, Search("Nobody").Result);
    }

    /// <summary>
    /// The members that the guilds began with have ids below zero, which keeps players who have
    /// joined out of this. The comparison holds both ways: below the level they must be novices,
    /// and from it on they must not be.
    /// </summary>
    [Fact]
    public void Those_whom_the_harbours_guilds_began_with_have_a_job_if_their_level_is_enough_for_one() =>
        Assert.All(Rules.Guilds.SelectMany(rule => World.Guilds.Find(rule.Name)!.Members).Where(member => member.Id < 0),
            member => Assert.Equal(member.Level < SharedRules.LevelsForJob(2).Base, member.Job == Novice));

    /// <summary>
    /// He says no to the invitation, or yes and leaves; and then he asks himself, again and again. Nobody reads it as often.
    /// </summary>
    [Fact]
    public void Whoever_changes_his_mind_about_a_guild_can_be_invited_each_time()
    {
        Player host = Bring(), guest = Bring();
        Unite(host);
        Guild guild = World.Guilds.Of(host.Id)!;
        // Four rounds: no, yes, no, yes. Each starts with an application, so Index supplies how
        // many came before it.
        foreach (var (before, agrees) in ((bool[])[false, true, false, true]).Index())
        {
            int Waits() => ((Ear)host.Link).Lines
                .Count(line => line.Content.Contains("would like to join", StringComparison.Ordinal));
            Ask(guest, ApplyTo(guild.Name));
            // The host reads of the first three applications only: the lines go 1, 2, 3 and stay
            // at 3 in the last round. The application itself is still taken each time.
            Assert.Equal((Math.Min(before + 1, 3), true), (Waits(), guild.Applicants.ContainsKey(guest.Id)));
            Ask(host, InviteToGuild(guest.Id));
            Ask(guest, AnswerGuild(guest.GuildInvitations.Keys.Single(), agrees));
            // Either answer ends the application, a no as well as a yes.
            Assert.Equal((false, agrees), (guild.Applicants.ContainsKey(guest.Id), World.Guilds.Of(guest.Id) == guild));
            if (agrees)
                Ask(guest, LeaveGuild);
            AssertKnown(host, guest);
        }
    }

    [Fact]
    public void Whoever_looks_for_a_guild_reads_what_each_is_like_and_its_members_how_they_all_are()
    {
        Player ann = Bring(), ben = Bring();
        Ask(ann, ApplyTo("Tide"));
        Ask(ann, MessageId.BrowseGuilds, new GuildRecommendListReq { Count = 99 });
        var shown = Told<GuildRecommendListResp>(ann, MessageId.BrowseGuilds).Guilds.ToDictionary(guild => guild.Name);
        Assert.Equal(["Tide"], shown.Values.Where(guild => guild.IsApplyed).Select(guild => guild.Name));
        Assert.Equal(["Wicks"], shown.Values.Where(guild => guild.AutoAcceptApply).Select(guild => guild.Name));
        Ask(ann, ApplyTo("Tide", cancel: true));
        Guild wicks = World.Guilds.Find("Wicks")!;
        Ask(ann, ApplyTo("Wicks"));
        GuildFullInfoNtf read = Picture(ann).Social.Guild!;
        Assert.Equal((wicks.Id, wicks.Name, wicks.Level, wicks.Notice, wicks.Room, wicks.Founded, wicks.Activity),
            (read.ShortUid, read.Name, read.Level, read.Notice, read.MaxMemberCount, read.CreateTime,
                read.ActivityInfo.LastWeekActivity));
        // The counts in the list were read before she joined Wicks. She has to be out again before
        // they are compared with the members of today, or Wicks would have one more.
        Ask(ann, LeaveGuild);
        Assert.All(Rules.Guilds, rule =>
        {
            GuildSnapInfo guild = shown[rule.Name];
            Assert.Equal((rule.Level, rule.Announce, rule.Members[0], rule.LevelNeeded),
                (guild.Level, guild.Announce, guild.LeaderName, guild.JoinLevelLimit));
            Assert.Equal((World.Guilds.Find(rule.Name)!.Members.Count, rule.Room, rule.Ground, rule.Sign, rule.Stars),
                (guild.MemberCount, guild.TotalMemberCount, guild.Icon.BackgroundType, guild.Icon.IconType, guild.Icon.Star));
        });
        Unite(ann, ben);
        Assert.True(Picture(ann).Social.Guild!.IconInfo is { BackgroundType: > 0, IconType: > 0, Star: > 0 }, "It has no sign.");
        Guild own = World.Guilds.Of(ben.Id)!;
        // His entry is replaced by a nearly bare one, so the level, job and power that Ann reads
        // below can't come from what it held before.
        own.Members[1] = new GuildMember { Id = ben.Id, Since = 5 };
        Skilled(Warden, level: 12, jobLevel: 3)(ben);
        // Power is read while he is still here, to be compared with what the guild shows once he
        // has gone.
        long power = ben.Power;
        World.Part(ben.Link);
        GuildMemberInfo away = Picture(ann).Social.Guild!.MemberInfo.Single(member => member.PlayerID == ben.Id);
        Assert.Equal((ben.Name, 12, Warden, power, own.Members[1].Seen),
            (away.Name, away.Level, away.Career, away.FightPower, away.OfflineTime));
        Assert.InRange(World.Date - away.OfflineTime, 0, Hour);
    }

    [Fact]
    public async Task Two_found_a_guild_talk_in_it_and_leave()
    {
        var seal = new JsonObject { ["Guid"] = 5, ["Item"] = SharedRules.FoundersSeal, ["Count"] = 1 };
        await server.PrepareAsync("Ada", ada => ada["Bag"] = new JsonArray(seal));
        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada"), bea = await Visitor.ComeAsync(server.Address, "Bea");
        // "tide" is refused because of Tide, so capital letters don't make a name a different one.
        // None of the refusals may cost the seal: Ada has a single one, and she founds the Gulls
        // with it afterwards.
        Assert.Equal<Why>(Refusal.GuildNameTaken, (await ada.Client.CreateGuildAsync("tide", "")).Code);
        Assert.Equal<Why>(Refusal.GuildName, (await ada.Client.CreateGuildAsync("<b>x", "")).Code);
        Assert.Equal<Why>(Refusal.NeedMore, (await bea.Client.CreateGuildAsync("Gulls", "")).Code);
        Assert.Equal<Why>(0, (await ada.Client.CreateGuildAsync("Gulls", "Bread!")).Code);
        // Guild and bag may reach her in separate messages, so both are waited for together.
        await ada.UntilAsync(world =>
            world.Social.Guild is { Name: "Gulls", Announce: "Bread!" } && world.Player.CountOf(SharedRules.FoundersSeal) == 0,
            "there is no guild");

        Assert.Equal<Why>(0, (await ada.Client.InviteToGuildAsync(bea.World.SelfId)).Code);
        Assert.Equal<Why>(Refusal.Asked, (await ada.Client.InviteToGuildAsync(bea.World.SelfId)).Code);
        await bea.UntilAsync(world => world.Social.GuildInvite?.Info.Name == "Gulls", "no invitation came");
        GuildInviteNtf invitation = bea.World.Social.GuildInvite!;
        Assert.Equal<Why>(0, (await bea.Client.AnswerGuildInviteAsync(invitation.Info.Guid, invitation.Token, true)).Code);
        await ada.UntilAsync(world => world.Social.Guild!.MemberInfo.Count == 2, "she does not hear of it");

        // The group of a guild's chat is named by 2, an underscore and the guild's id.
        string group = $"2_{invitation.Info.Guid}";
        bea.Client.SendChat(group, 2, "Hello, gulls!", 2);
        await ada.UntilAsync(_ => ada.Heard("Hello, gulls!"), "nothing was heard");
        // Whoever founded it leaves; the other one leads.
        Assert.Equal<Why>(0, (await ada.Client.LeaveGuildAsync()).Code);
        await ada.UntilAsync(world => world.Social.Guild is null && world.Player.Guild.Value.GuildId == 0, "she is still in it");
        await bea.UntilAsync(world => world.Social.Guild!.MemberInfo is [{ Official: GuildMember.Master, Name: "Bea" }],
            "nobody leads");
        Assert.Equal<Why>(Refusal.NoGuild, (await ada.Client.LeaveGuildAsync()).Code);
    }

    [Fact]
    public async Task Whoever_comes_by_the_guild_house_is_asked_in()
    {
        const int OddHalfpenny = 905;
        // She is put down beside the house before she comes, so she needs only to stand there
        // until somebody asks her.
        await server.PrepareAsync("Dora", dora => (dora["X"], dora["Z"]) = (55.2f, 60));
        using Visitor dora = await Visitor.ComeAsync(server.Address, "Dora");
        await dora.IdleUntilAsync(55, 60, world => world.Social.GuildInvite is { PlayerId: OddHalfpenny, Info.Name: "Tide" },
            "nobody asks her");
        GuildInviteNtf invitation = dora.World.Social.GuildInvite!;
        Assert.Equal<Why>(0, (await dora.Client.AnswerGuildInviteAsync(invitation.Info.Guid, invitation.Token, true)).Code);
        await dora.UntilAsync(world => world.Social.Guild?.Name == "Tide", "she is not in");
    }

    [Fact]
    public async Task The_harbours_guilds_take_whom_they_can_and_answer_wherever_one_asks()
    {
        using Visitor cory = await Visitor.ComeAsync(server.Address, "Cory");
        Dictionary<string, GuildSnapInfo> guilds =
            (await cory.Client.BrowseGuildsAsync(null)).Reply!.Guilds.ToDictionary(guild => guild.Name);
        Assert.Equal((true, false), (guilds["Wicks"].AutoAcceptApply, guilds["Rams"].AutoAcceptApply));
        Assert.Equal<Why>(Refusal.GuildFull, (await cory.Client.ApplyToGuildAsync(guilds["Rams"].Guid)).Code);
        Assert.Equal<Why>(Refusal.GuildLevel, (await cory.Client.ApplyToGuildAsync(guilds["Moss"].Guid)).Code);
        Assert.Equal<Why>(0, (await cory.Client.ApplyToGuildAsync(guilds["Tide"].Guid)).Code);
        Assert.True((await cory.Client.BrowseGuildsAsync("tide")).Reply!.Guilds.Single().IsApplyed);
        await cory.UntilAsync(world => world.Social.Guild?.Name == "Tide", "they are still thinking");
        // Wicks takes people in by itself, so being in Tide is what must keep her out.
        Assert.Equal<Why>(Refusal.InGuild, (await cory.Client.ApplyToGuildAsync(guilds["Wicks"].Guid)).Code);
        // Whoever is said to be there answers.
        await cory.ReachMeadowAsync();
        string group = $"2_{guilds["Tide"].Guid}";
        cory.Client.SendChat(group, 2, "Is anybody there?", 2);
        // A time below zero marks a member who is there now. She is taken out of the list herself,
        // and each of the others has to speak up.
        string[] there = [.. cory.World.Social.Guild!.MemberInfo.Where(member => member.OfflineTime < 0)
            .Select(member => $"{member.PlayerID}").Except([$"{cory.World.SelfId}"])];
        await cory.UntilAsync(_ => there.All(member => cory.Lines
            .Any(line => line.Group == group && line.Sender == member)), "nobody answers");
    }

    private static Wished Found(string name, string announce = "") =>
        new(MessageId.CreateGuild, new GuildCreateReq { Name = name, Announce = announce });

    /// <summary>
    /// The guild is looked up by name only when a player asks, since the tables above are made
    /// before there is a world to look in. It has to exist by then.
    /// </summary>
    private static Wished ApplyTo(string guild, bool cancel = false) => new(MessageId.ApplyToGuild, player =>
        new GuildEnterApplyReq { GuildIds = { player.Scene.World.Guilds.Find(guild)!.Id }, Cancel = cancel });
}
