/*
 * Checks what the neighbours, characters played by the server, answer and do. The first tests put
 * a line straight to a Listener, which returns the lines that would fit, and Choose picks one of
 * them. Others let the Neighbours move in and look at friends, parties and guilds, or talk to them
 * through the map chat of a real server. NeighbourTimeTests drives the world turn by turn with its
 * own clock, to see whom they speak to and when.
 */
using System.Diagnostics;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What the harbour's own people answer.</summary>
public sealed class NeighbourTests : IDisposable
{
    /// <summary>
    /// Serves two ends: it is the size of the long lines put to a Listener, and the upper limit for
    /// the answers.
    /// </summary>
    private const int LongestLine = 400;

    /// <summary>
    /// Not readonly, because one test puts a harbour begun anew in its place. Dispose then closes
    /// whichever is here last.
    /// </summary>
    private Harbour _harbour = new();
    private readonly Player _player;

    /// <summary>
    /// The test framework makes a new instance for each case, so each has a harbour and a player of
    /// its own, and what one case changes doesn't reach the next.
    /// </summary>
    public NeighbourTests()
    {
        _player = _harbour.World.Bring(_harbour.World.SceneOf(0), 46, 40);
        _player.Ready = true;
    }

    /// <summary>
    /// The questions vary in case, in spelling ("clodrams"), in the words before them and in the
    /// form of the name. Some ask about the asker himself, such as his level or money, and are
    /// answered from _player.
    /// </summary>
    [Theory]
    [InlineData("Tilda", "What is a Divine Totem good for?", "lends you a hand")]
    [InlineData("Tilda", "Where do I find Cloudrams?", "south-east of Clover Meadow")]
    [InlineData("Nico", "where are the clodrams", "south-east of Clover Meadow")]
    [InlineData("Odd", "Where is Marla?", "by the letter pillar in Pebble Harbour")]
    [InlineData("Merle", "Psst, where is Whisper Wood?", "through the gate in the east of Clover Meadow")]
    [InlineData("Ivy", "who sells brave buns?", "Granny Fennel sells it for 40 gold")]
    [InlineData("Ivy", "Where do I get Cloud Wool?", "The Cloudram leaves it")]
    [InlineData("Tilda", "What is a Harbour Stone good for?", "Makes the weapon in your hand a tenth better")]
    [InlineData("Tilda", "How can I sell Cloud Wool?", "see Trade in your menu")]
    [InlineData("Odd", "Where can I sell Pier Boots?", "Nobody buys them from you")]
    [InlineData("Merle", "Where do I get the Warden's Mantle?", "Master Odo gives it")]
    [InlineData("Tilda", "Where is the Stranger?", "Sometimes you find him")]
    [InlineData("Tilda", "Hello! How do I become a Lampwright?", "Master Odo")]
    [InlineData("Tilda", "How is your knitting?", "lighthouse")]
    [InlineData("Ivy", "What's in the honey tin?", "The yellow tin is honey")]
    [InlineData("Ivy", "What shall we do tonight?", "talk to Captain Brindle at the pier")]
    [InlineData("Odd", "What level am I?", "You're level 1")]
    [InlineData("Odd", "how much money do I have", "You have 7 gold")]
    [InlineData("Nico", "How do guilds work?", "You have no guild yet")]
    [InlineData("Nico", "Where are you, Nico?", "in Pebble Harbour")]
    [InlineData("Tilda", "Do you want to come and fight sheep with me?", "invite me")]
    [InlineData("Merle", "Can we fight Grumblestump together?", "invite me")]
    [InlineData("Tilda", "who wrote the letter", "no sender")]
    [InlineData("Tilda", "what is Another Face?", "practising another face")]
    [InlineData("Merle", "I gave a stump his letter. Is there cake?", "The cake is with the Wicks")]
    [InlineData("Nico", "Hello! I brought the old stump his post.", "LONELY")]
    [InlineData("Ivy", "I have found a Cloudram! Where is it from?", "south-east of Clover Meadow")]
    public void They_know_the_country_themselves_and_whoever_asks(string who, string question, string holds)
    {
        _player.Character.Money[SharedRules.Zeze] = 7;
        // Hear returns the lines that may be said, and a neighbour picks one of them. The expected
        // words must therefore stand in each, or the answer would depend on the choice.
        Assert.All(ListenerOf(who).Hear(question, _player).Lines, line => Assert.Contains(holds, line));
    }

    /// <summary>The world waits until he has understood.</summary>
    [Fact]
    public void A_line_of_many_spaces_takes_nobody_long()
    {
        Listener tilda = ListenerOf("Tilda");
        var time = Stopwatch.StartNew();
        // Each line has 399 characters: a mark, 396 tabs, and "?x". Long white space in front of
        // an end that doesn't fit is where a careless pattern tries the same characters over and
        // over. Twenty such lines must take no more than a second together.
        for (int i = 0; i < 20; i++)
            tilda.Hear($"!{new string('\t', LongestLine - 4)}?x", _player);
        Assert.InRange(time.Elapsed.TotalSeconds, 0, 1);
    }

    [Fact]
    public void Among_many_people_a_line_of_many_commas_takes_nobody_long()
    {
        var ann = new Player { Id = 1, Character = new Character { Name = "Ann" }, Scene = _player.Scene, Link = _player.Link };
        // The work may grow with the people times the parts of the line: here 100 people and 133
        // commas. The line is 399 characters long, and a thousand of them get five seconds.
        Player[] people = [.. Enumerable.Repeat(ann, 100)];
        var time = Stopwatch.StartNew();
        for (int i = 0; i < 1000; i++)
            Listener.IsAddressed(people, string.Concat(Enumerable.Repeat("a, ", LongestLine / 3)));
        Assert.InRange(time.Elapsed.TotalSeconds, 0, 5);
    }

    /// <summary>
    /// The order of the manners shows here: "hi Tilda, how are you today?" is a question about her
    /// and not a greeting, and "Thanks for the party" is thanks and no wish for a party. A question
    /// for her taste is answered as an opinion, even if it names a creature.
    /// </summary>
    [Theory]
    [InlineData("Good morning!", "Hello")]
    [InlineData("Hello Wicks!", "Hello")]
    [InlineData("hi Tilda, how are you today?", "HowAreYou")]
    [InlineData("Thanks for the party", "Thanks")]
    [InlineData("I have to go, bye", "Bye")]
    [InlineData("No.", "No")]
    [InlineData("Do you like foxes?", "Opinion")]
    [InlineData("Do you want a hog, too?", "Opinion")]
    [InlineData("Which skill do you like best?", "Opinion")]
    public void They_are_polite(string text, string manner) =>
        Assert.Equal(VoiceOf("Tilda").Manners[manner], ListenerOf("Tilda").Hear(text, _player).Lines);

    [Fact]
    public void What_they_do_not_know_they_say_and_they_do_not_repeat_themselves()
    {
        // Neighbours without a voice have no lines and are passed over, which also makes the
        // Voice! below valid.
        foreach (NeighbourRule neighbour in Harbour.Rules.Neighbours.Where(neighbour => neighbour.Voice is not null))
        {
            Listener listener = ListenerOf(neighbour.Name);
            // A question that nothing fits gets the lines of Wonders; a remark that asks nothing
            // gets those of Says, even with a greeting in front.
            Assert.Equal(neighbour.Voice!.Wonders, listener.Hear("Why is the sky green on the moon?", _player).Lines);
            Assert.Equal(neighbour.Voice.Says, listener.Hear("Hello Wicks! My cousin has painted the shed.", _player).Lines);
            // A message has an end, whether or not one has come to it.
            Assert.Equal(neighbour.Voice.Wonders, listener.Hear("I gave Grumblestump his letter! Do you know h", _player).Lines);
            // Choose remembers what was said, so this must use the same listener throughout. A new
            // one for each question could repeat itself.
            string Answer(string text) => listener.Choose(listener.Hear(text, _player).Lines);
            string last = Answer("What are you doing?");
            // Another line comes between the two equal questions. The neighbour must remember
            // further back than the line he said last.
            Answer("Ha!");
            Assert.NotEqual(last, Answer("What are you doing?"));
            foreach (string text in (string[])["Where is Wick?", "What are you doing?", "Thank you!", "Ha!", "Who is Zorg?"])
            {
                // Each round asks twice. The body compares a new answer with last, then the step
                // of the loop asks again and keeps that answer for the next round. In the first
                // round last still comes from the question before.
                for (int i = 0; i < 12; i++, last = Answer(text))
                    Assert.NotEqual(last, Answer(text));
            }
        }
    }

    [Fact]
    public void Whatever_has_a_name_they_can_tell_in_one_line()
    {
        Listener listener = ListenerOf("Merle");
        // Currencies are left out. The other items must each give proper lines for three
        // questions: the name is in it, no markup is left over, and the length is between 10 and
        // 400.
        foreach (string name in Harbour.Rules.Items.Where(item => !item.IsCurrency).Select(item => item.Name))
        {
            foreach (string question in (string[])[$"What is a {name}?", $"Where do I get a {name}?",
                $"Where can I sell a {name}?"])
                Assert.All(listener.Hear(question, _player).Lines, line =>
                {
                    Assert.Contains(name, line);
                    Assert.DoesNotContain('<', line);
                    Assert.InRange(line.Length, 10, LongestLine);
                });
        }
    }

    [Fact]
    public void Whoever_speaks_to_his_guild_says_nothing_about_it()
    {
        // He has to have turned to the Wicks first, so that "Good night, Wicks" is spoken to them
        // and gets a farewell.
        Assert.Equal<Why>(0, _harbour.World.Guilds.Apply(_player, _harbour.World.Guilds.Find("Wicks")!.Id, cancel: false));
        Listener merle = ListenerOf("Merle");
        Assert.Equal(VoiceOf("Merle").Manners["Bye"], merle.Hear("The lamps are lit! Good night, Wicks", _player).Lines);
        // The same name in a question is still a question about the guild and gets its
        // description.
        Assert.Contains("We're the Wicks", merle.Hear("Who are the Wicks?", _player).Lines[0]);
    }

    [Fact]
    public void Whoever_has_done_all_is_told_of_nothing_that_he_has_done()
    {
        // Asks a new listener each time, so that the advice depends on the player's state and not
        // on what was said before.
        string Next() => ListenerOf("Tilda").Hear("What now?", _player).Lines[0];
        // With the quests delivered, what is left are pastimes. They are suggested in turn: first
        // the song with Tansy, then the saplings and stones, and when these are done, too, nothing
        // more.
        foreach (QuestRule quest in Harbour.Rules.Quests)
            _player.Character.Quests[quest.Id] = new QuestState { Status = TaskState.Delivery };
        Assert.Contains("Tansy", Next());
        Pastimes pastimes = _player.Character.Pastimes;
        pastimes.Played.UnionWith(Harbour.Rules.Song.Movements.Select(song => song.Id));
        Assert.DoesNotContain("Tansy", Next());
        Assert.Contains("saplings, or play", Next());
        pastimes.Watered.UnionWith(Harbour.Rules.Saplings.Select(sapling => sapling.Id));
        // The stones are counted by the day, in PlayedToday, and not for good as the song is in
        // Played.
        pastimes.PlayedToday.UnionWith(Harbour.Rules.Stones.Select(stone => stone.Id));
        Assert.Contains("You have done all", Next());
    }

    /// <summary>Players come before neighbours, however long these have been there.</summary>
    [Fact]
    public void What_players_have_founded_stays_with_players()
    {
        const int Tilda = 901;
        World world = _harbour.World;
        // Before MoveIn there is no player with Tilda's number, and PlayerOf below relies on her
        // being there.
        new Neighbours(world, _harbour.Requests, _harbour.Services).MoveIn();
        Player tilda = world.PlayerOf(Tilda)!, friend = world.Bring(_player.Scene, 46, 40);
        var party = new Party(1, _player);
        // The seal has to be in the bag before the guild is founded.
        _player.Bag.TryPut(SharedRules.FoundersSeal, 1);
        Assert.Equal<Why>(0, world.Guilds.Found(_player, "Gulls", ""));
        Guild guild = world.Guilds.Of(_player.Id)!;
        // Tilda joins the party and the guild before the friend does. If the longest membership
        // decided, she would be next in both, so the friend's succession shows that players go
        // first.
        foreach (Player guest in (Player[])[tilda, friend])
        {
            party.Join(guest);
            Assert.Equal<Why>(0, world.Guilds.Invite(_player.Id, guild, guest));
            // Single also checks that there is just one invitation to answer.
            Assert.Equal<Why>(0, world.Guilds.Answer(guest, guest.GuildInvitations.Keys.Single(), accept: true));
        }
        party.Leave(_player);
        world.Guilds.Leave(_player);
        Assert.Equal((friend.Id, friend.Id), (party.Leader.Id, guild.Master.Id));
        world.Guilds.Leave(friend);
        // No player is left in the guild. It must end then and not pass to Tilda, who must be free
        // of it as well.
        Assert.Equal((null, null), (world.Guilds.Find("Gulls"), world.Guilds.Of(Tilda)));

        // Two awkward records are stored before the new beginning: the Wicks without members, and
        // the Gulls, whom the players have left. Afterwards the Gulls must not come back, and the
        // Wicks must have people again.
        _harbour.Store.Write(new Remains(world.Guilds.Find("Wicks")!.Id, "Wicks"));
        _harbour.Store.Write(guild);
        // World, tilda and _player belong to the old harbour from here on, so the checks below ask
        // the new one.
        _harbour = _harbour.BeginAnew();
        Assert.Equal((null, null), (_harbour.World.Guilds.Find("Gulls"), _harbour.World.Guilds.Of(Tilda)));
        Assert.NotEmpty(_harbour.World.Guilds.Find("Wicks")!.Members);
    }

    [Fact]
    public void However_many_friends_they_have_they_like_one_more()
    {
        const int Tilda = 901, Nico = 903;
        new Neighbours(_harbour.World, _harbour.Requests, _harbour.Services).MoveIn();
        // Nico's request is already there, since accepting needs something to accept. Tilda is
        // asked by the player instead, so both ways to a friendship are tried.
        var me = new Character { Id = 7, Account = "me", Name = "Me", FriendRequests = { Nico } };
        _harbour.World.Accounts.Add(me);
        foreach (var (word, about, who) in new[] { ("apply", "Target", Tilda), ("accept", "Applicant", Nico) })
        {
            // Gives the neighbour a thousand friends, numbers 1000 to 1999, so that a limit on his
            // side would make the request fail.
            _harbour.World.Accounts.Find(who)!.Friends.UnionWith(Enumerable.Range(1000, 1000).Select(friend => (long)friend));
            _harbour.Services.Answer(new Deaf(_harbour.World) { Account = me.Account }, $"FriendService.{word}",
                new Dictionary<object, object?> { [about] = who });
        }
        Assert.Equal([Tilda, Nico], me.Friends);
    }

    [Fact]
    public async Task Whoever_speaks_to_all_is_answered_by_one_and_by_the_one_he_calls()
    {
        // A server of its own: visitors of other tests in the same scene would count as people who
        // might have been asked.
        using var own = new ServerFixture();
        using Visitor ina = await Visitor.ComeAsync(own.Address, "Ina");
        // Lines of the map chat that Ina did not send herself. As long as she is alone, these come
        // from neighbours.
        ChatNotice[] Answers() => [.. ina.Lines.Where(line => line.Sender != $"{ina.World.SelfId}"
            && line.Group == ina.Client.MapChatGroup)];
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Where are the Cloudrams?", 1);
        await ina.UntilAsync(_ => Answers().Length > 0, "nobody answers");
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "And the Thornfoxes, Merle?", 1);
        await ina.UntilAsync(_ => Answers().Length > 1, "Merle doesn't answer");
        Assert.Contains("Clover Meadow", Answers()[0].Text);
        Assert.Contains("Whisper Wood", Answers()[1].Text);
        Assert.Equal($"{Situations.Merle}", Answers()[1].Sender);

        // What players ask each other is answered by nobody else.
        using Visitor jan = await Visitor.ComeAsync(own.Address, "Jan");
        // Jan is called by name, and "Where are you?" goes on with the same talk. Neither may be
        // answered by a neighbour, so the next answer, the third in the list, must be Merle's to
        // the last question. One answer too many would take its place.
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Jan, where are the Cloudrams?", 1);
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Where are you?", 1);
        ina.Client.SendChat(ina.Client.MapChatGroup, 4, "Merle, where are the Thornfoxes?", 1);
        await ina.UntilAsync(_ => Answers().Length > 2, "Merle doesn't answer any more");
        Assert.Equal($"{Situations.Merle}", Answers()[2].Sender);
        Assert.Contains("Whisper Wood", Answers()[2].Text);
    }

    /// <summary>Neither somebody else's question before nor a name that is a word keeps them from answering.</summary>
    [Fact]
    public async Task Two_who_only_ask_are_both_answered()
    {
        using var own = new ServerFixture();
        using Visitor jan = await Visitor.ComeAsync(own.Address, "Jan"), where = await Visitor.ComeAsync(own.Address, "Where");
        int Answers() => jan.Lines.Count(line => line.Group == jan.Client.MapChatGroup
            && line.Sender != $"{jan.World.SelfId}" && line.Sender != $"{where.World.SelfId}");
        where.Client.SendChat(where.Client.MapChatGroup, 4, "What is a Thornfox?", 1);
        // The second question is sent after the first has its answer. The count leaves out what
        // the two visitors say themselves.
        await jan.UntilAsync(_ => Answers() == 1, "the first is not answered");
        jan.Client.SendChat(jan.Client.MapChatGroup, 4, "Where are the Cloudrams?", 1);
        await jan.UntilAsync(_ => Answers() == 2, "the second is not answered");
    }

    private static VoiceRule VoiceOf(string name) => RuleOf(name).Voice!;

    /// <summary>
    /// Makes a new listener at each call, with no memory of earlier lines. Tests about repetition
    /// must keep one and go on using it.
    /// </summary>
    private Listener ListenerOf(string name) => new(RuleOf(name), VoiceOf(name), _harbour.World);

    /// <summary>
    /// Finds a neighbour by the beginning of his name, so that the first name will do. Single makes
    /// the test fail if none or more than one fits.
    /// </summary>
    private static NeighbourRule RuleOf(string name) =>
        Harbour.Rules.Neighbours.Single(neighbour => neighbour.Name.StartsWith(name, StringComparison.Ordinal));

    public void Dispose() => _harbour.Dispose();

    /// <summary>A guild whose record has lost its members.</summary>
    private sealed record Remains(long Id, string Name) : IRecord
    {
        /// <summary>
        /// The same key as that of the real guild, so that writing this takes the place of its
        /// record in the store.
        /// </summary>
        string IRecord.Key => Guild.Kind + Id;
    }
}

/// <summary>
/// Nothing happens here by itself: a test adds to Now and calls World.Turn for as long as the
/// neighbours need. Steps that are small beside their waits give them a chance to act in between.
/// </summary>
[Collection(Alone.Name)]
public sealed class NeighbourTimeTests : InTime
{
    /// <summary>
    /// Each place is near a neighbour who wants something else: a friend, company or a guild
    /// member.
    /// </summary>
    [Theory]
    [InlineData(52, 40, Wish.Friendship)]
    [InlineData(41, 47, Wish.Party)]
    [InlineData(55, 60, Wish.Guild)]
    public void Whoever_stands_about_is_asked_once_for_what_his_neighbour_likes(float x, float z, Wish likes)
    {
        new Neighbours(World, Harbour.Requests, Harbour.Services).MoveIn();
        Player guest = Come("guest", x, z);
        // 25 minutes in tenths make 250 turns, long enough for a second request to show if one
        // were made.
        for (long late = Now + 25 * Minute; Now < late; Now += Minute / 10)
            World.Turn();
        NeighbourRule neighbour = World.Rules.Neighbours.Find(neighbour => neighbour.Wants == likes)!;
        (Wish, long)[] asked = [.. guest.Character.FriendRequests.Select(who => (Wish.Friendship, who)),
            .. guest.Invitations.Keys.Select(who => (Wish.Party, who)),
            .. guest.GuildInvitations.Values.Select(guild => (Wish.Guild, guild.Inviter))];
        // The list gathers friendships, parties and guilds, so this checks three things at once:
        // the right neighbour asked, for what he likes, and not twice.
        Assert.Equal([(likes, neighbour.Id)], asked);
        WorldEntity seen = ((Ear)guest.Link).Picture().Entities[neighbour.Id];
        Assert.Equal((neighbour.Name, neighbour.Sex, neighbour.Job, neighbour.Level),
            (seen.Name, seen.Gender, (int)seen.TemplateId, seen.Level));
        // The pieces are sent as a plain list in the order of their slots, hence the sorting by
        // key before the comparison.
        Assert.Equal(neighbour.Worn.OrderBy(piece => piece.Key).Select(piece => (long)piece.Value), seen.Equip);
        Assert.All(neighbour.Looks, look => Assert.Equal(look.Value, seen.Appearances.GetValueOrDefault(look.Key)));
    }

    /// <summary>He became one before a restart, by asking himself.</summary>
    [Fact]
    public void No_friend_asks_for_friendship()
    {
        new Neighbours(World, Harbour.Requests, Harbour.Services).MoveIn();
        Player guest = Come("guest", 52, 40);
        // The friendship is entered on the guest's side. That must be enough to keep the neighbour
        // from asking.
        guest.Character.Friends.Add(World.Rules.Neighbours.Find(neighbour => neighbour.Wants == Wish.Friendship)!.Id);
        for (long late = Now + Minute; Now < late; Now += Minute / 10)
            World.Turn();
        Assert.Empty(guest.Character.FriendRequests);
    }

    [Fact]
    public void Whoever_is_invited_comes_along()
    {
        new Neighbours(World, Harbour.Requests, Harbour.Services).MoveIn();
        Player guest = Come("guest", 46, 16);
        NeighbourRule neighbour = World.Rules.Neighbours[0];
        Harbour.Requests.Run(guest.Link, MessageId.InviteToParty, new InviteIntoTeamReq { Guid = neighbour.Id }.ToByteArray());
        // He must not join in the same moment; his answer takes turns of the world. Within a
        // minute, in sixty steps, he has to be there.
        Assert.DoesNotContain(guest.Party!.Members, member => member.Id == neighbour.Id);
        for (long late = Now + Minute; Now < late; Now += Minute / 60)
            World.Turn();
        Assert.Contains(neighbour.Name, guest.Party.Members.Select(member => member.Name));
    }

    [Theory]
    [InlineData("stands in the open", true)]
    [InlineData("looks at what a shop has", false)]
    [InlineData("reads what he has asked for", false)]
    public void Whoever_is_busy_is_not_spoken_to(string does, bool isFree)
    {
        Player player = World.Bring(World.SceneOf(Town), 41, 46);
        player.Ready = true;
        if (does.Contains("shop", StringComparison.Ordinal))
        {
            // The shop is found through the first ware's keeper, and the player is put 3 away from
            // him, near enough to be looking at what he has.
            StandRule keeper = player.Scene.Rule.Stands.First(stand => stand.Npc == World.Rules.Wares[0].Npc);
            (player.X, player.Z) = (keeper.X, keeper.Z + 3);
        }
        // A walk to where he stands already: it moves nobody but counts as a sign of life, so he
        // is not idle right after it.
        void Step() => Harbour.Requests.Run(player.Link, MessageId.Walk,
            new WalkReq { Pos = new Vec3 { X = player.X, Z = player.Z }, BStop = true }.ToByteArray());
        Step();
        Assert.False(player.IsIdle);
        // Lets the request below come later than the step, so that it is the last thing he did.
        Now += 1;
        if (does.Contains("asked", StringComparison.Ordinal))
            Harbour.Requests.Run(player.Link, MessageId.Revive, []);
        // Two minutes are enough in the open. Beside a shop, or after a request that was no step,
        // he is taken to be reading however quiet he is.
        Now += 2 * Minute;
        Assert.Equal(isFree, player.IsIdle);
        (player.X, player.Z) = (41, 46);
        // A step in the open ends the reading. After it a single minute makes him idle, whatever
        // he did before.
        Step();
        Assert.False(player.IsIdle);
        Now += Minute;
        Assert.True(player.IsIdle);
    }
}
