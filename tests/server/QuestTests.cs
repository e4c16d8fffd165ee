/*
 * Checks how quests are offered, taken, counted, handed in and timed, in two ways. The tables pair
 * a player's situation with a wish and the expected outcome, and the theories hand their rows to
 * Try, which plays them in the harbour's world. The longer tests either work on a player from
 * Bring directly or let a Visitor come to a running server over its address, where results may
 * arrive after the reply and are waited for with UntilAsync. The small functions at the end build
 * situations and requests for the tables.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What people ask for, and what they give for it.</summary>
public sealed class QuestTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int Sorrel = 2008, HogCard = 601;

    /// <summary>
    /// A row holds its name, the situation, the wish and the outcome in words: a change such as
    /// "quest 101: Running", or a refusal such as "NoQuest". Accepting counts at once what he
    /// already carries, so with three more moss quest 101 goes straight to Finish. Giving up leads
    /// back to CanAccept, but only from Running, and not for the story quest 5.
    /// </summary>
    public static readonly Rows<Deal> Taking = new()
    {
        { "a favour", Quest(101, TaskState.CanAccept), Accept(101), "quest 101: Running" },
        { "a favour for which he has nothing yet", Quest(105, TaskState.CanAccept), Accept(105), "quest 105: Running" },
        { "a favour for which he has the moss", Given(Moss, 3) + Quest(101, TaskState.CanAccept), Accept(101),
            "quest 101: Finish" },
        { "a favour that is done", Quest(101, TaskState.Finish), Accept(101), "NoQuest" },
        { "no favour any more", Quest(101, TaskState.Running), GiveUp(101), "quest 101: CanAccept" },
        { "no story any more", Quest(5, TaskState.Running), GiveUp(5), "QuestStays" },
        { "a done favour given back", Quest(101, TaskState.Delivery), GiveUp(101), "NoQuest" },
        { "a favour given back that he hasn't taken", Quest(101, TaskState.CanAccept), GiveUp(101), "NoQuest" },
        { "a quest out of sight", Quest(101, TaskState.Running) + (player => player.Character.Quests[101].Followed = true),
            Unfollow(101), "followed -1" },
    };

    /// <summary>
    /// An empty outcome means that nothing changes. Rows come in pairs around a limit: place 10250
    /// counts at z 56 and no longer at 57, and story 1 counts for quest 8 only once its second goal
    /// stands at 1. Progress also runs backwards: selling one moss puts quest 101 from Finish back
    /// to Running.
    /// </summary>
    public static readonly Rows<Deal> Doing = new()
    {
        { "a talk with the captain", Beside(Captain) + Quest(1, TaskState.Running), Talk(Captain, 3001), "quest 1: Finish" },
        { "another talk with the captain", Beside(Captain) + Quest(1, TaskState.Running), Talk(Captain, 2001), "" },
        { "a talk with the captain from afar", Beside(Tobb) + Quest(1, TaskState.Running), Talk(Captain, 3001), "" },
        { "a talk at a tent", In(Meadow) + At(17, 52) + Quest(103, TaskState.Running), TalkAtTheTent, "quest 103: Finish" },
        { "a talk at a tent from afar", In(Meadow) + Quest(103, TaskState.Running), TalkAtTheTent, "" },
        { "a place to see", In(Meadow) + At(50, 56), Visit(10250), "quest 4: Finish" },
        { "a place to see from afar", In(Meadow) + At(50, 57), Visit(10250), "" },
        { "a story before the talk", Steps(8, 0, 0), Watch(1), "" },
        { "a story after the talk", Steps(8, 0, 1), Watch(1), "quest 8: Finish" },
        { "another story", Steps(8, 0, 1), Watch(2), "" },
        { "soup that gets cold", Beside(Fennel) + Quest(106, TaskState.Running), Talk(Fennel, 3106),
            "buff 6007 +1, quest 106: Finish" },
        { "a letter where it lies", In(Wood) + Beside(Letterbox) + Quest(16, TaskState.Running), Read(7001), "quest 16: Finish" },
        { "a look at a letter before its day", In(Wood) + Beside(Letterbox), Interact(Letterbox, 122), "TooEarly" },
        { "the last moss for a favour", Beside(Fennel) + Given(Moss, 2) + Quest(101, TaskState.Running) + Letter("a", (Moss, 1)),
            Claim("a"), "Moss Tuft +1, quest 101: Finish" },
        { "moss for sale that a favour needs", Given(Moss, 3) + Quest(101, TaskState.Finish), Sell(Latest, 1, Price(Moss)),
            "Moss Tuft -1, quest 101: Running" },
    };

    /// <summary>
    /// Outcomes stand in ordinal order, capitals before small letters, and a new entry has to keep
    /// to it. Seven moss are given and six taken. Without Grown(Novice) the same quest 101 also
    /// raises level, life and spirit, and brings 70 experience instead of 130. With full hands the
    /// Paper Boat is missing from the changes and a letter comes instead, while the quest is still
    /// delivered. A quest already at Delivery answers QuestNotReady and pays nothing.
    /// </summary>
    public static readonly Rows<Deal> HandingIn = new()
    {
        { "a reward for moss", Beside(Pim) + Grown(Novice) + Given(Moss, 7) + Quest(101, TaskState.Finish), HandIn(101),
            "Moss Tuft -6, Paper Boat +1, Zeze +80, experience +130, practice +80, quest 101: Delivery" },
        { "a first reward", Beside(Pim) + Given(Moss, 7) + Quest(101, TaskState.Finish), HandIn(101),
            "Moss Tuft -6, Paper Boat +1, Zeze +80, experience +70, job level +2, level +1, life +22, practice +4, "
                + "quest 101: Delivery, skill points +2, spirit +8" },
        { "a reward after which more is to do", Grown(Novice) + Beside(Fennel) + Given(Clover, 3) + Quest(5, TaskState.Finish),
            HandIn(5),
            "Apple Slice +10, Honeyclover -3, Honeyclover Tea +4, Zeze +120, experience +160, practice +90, quest 5: Delivery" },
        { "a reward that takes a letter", Grown(Novice) + In(Wood) + Given(SealedLetter, 2) + Quest(19, TaskState.Finish),
            HandIn(19),
            "Old Grumblestump Card +1, Sealed Letter -1, Zeze +300, experience +1500, practice +900, quest 19: Delivery, "
                + "worn Cloud Cape +1" },
        { "a reward for warm soup", Grown(Novice) + In(Wood) + Beside(Wick) + Under(6007) + Quest(106, TaskState.Finish),
            HandIn(106), "Whispercap Soup +3, Zeze +180, buff 6007 -1, experience +420, practice +260, quest 106: Delivery" },
        { "his first silver", Grown(Novice) + In(Meadow) + Beside(Sorrel) + Quest(3, TaskState.Finish), HandIn(3),
            "Lamp Oil Lemonade +3, Zeze +90, experience +120, practice +70, quest 3: Delivery, silver +100, "
                + "worn Sorrel's Other Hat +1" },
        { "a reward from afar", Beside(Tobb) + Given(Moss, 7) + Quest(101, TaskState.Finish), HandIn(101), "TooFar" },
        { "a reward too early", Beside(Pim) + Quest(101, TaskState.Running), HandIn(101), "QuestNotReady" },
        { "a reward once more", Beside(Pim) + Given(Moss, 7) + Quest(101, TaskState.Delivery), HandIn(101),
            "QuestNotReady" },
        { "a reward for full hands", Beside(Pim) + Grown(Novice) + Given(Moss, 7) + FullHands + Quest(101, TaskState.Finish),
            HandIn(101), "Moss Tuft -6, Zeze +80, experience +130, letters +1, practice +80, quest 101: Delivery" },
    };

    /// <summary>
    /// A present that is put on sends the replaced piece back to the bag, hence pairs such as
    /// "Harbour Blade +1" and "worn Harbour Blade -1". For a bought piece its price is added to the
    /// reward: quest 8 pays 60, or 60 + Price(Blade). The dawnwright's prize replaces blade and
    /// shield together, so both prices join the 2000. Whoever already has the Story Sword gets its
    /// price and a Raffle Ticket instead of a second one.
    /// </summary>
    public static readonly Rows<Deal> Presents = new()
    {
        { "a better blade than the worn one", Grown(Novice) + (player => player.Bag.Take(Blade, 1)) + Given(Sword, 1) + Wear
            + Quest(8, TaskState.Finish), HandIn(8),
            "Driftwood Sword +1, Zeze +60, experience +150, practice +90, quest 8: Delivery, worn Driftwood Sword -1, "
                + "worn Story Sword +1" },
        { "a better blade than the bought one", Grown(Novice) + (player => player.Bag.Take(Blade, 1)) + Given(Blade, 1) + Wear
            + Quest(8, TaskState.Finish), HandIn(8),
            $"Harbour Blade +1, Zeze +{60 + Price(Blade)}, experience +150, practice +90, quest 8: Delivery, "
                + "worn Harbour Blade -1, worn Story Sword +1" },
        { "a cape for bare shoulders", Grown(Novice) + In(Wood) + Beside(Wick) + Quest(9, TaskState.Finish), HandIn(9),
            "Honeyclover Tea +5, Zeze +260, experience +800, practice +330, quest 9: Delivery, worn Lamplighter's Cape +1" },
        { "a hat for whoever wears one", Grown(Novice) + In(Wood) + Beside(Wick) + Dressed(ItemRule.RightGrid, Hat)
            + Quest(11, TaskState.Finish), HandIn(11),
            "Moss Cap +1, Zeze +340, experience +2200, practice +900, quest 11: Delivery, worn Ranger's Coat +1" },
        { "a blade like his own", Grown(Novice) + Given(StorySword, 1) + Quest(8, TaskState.Finish), HandIn(8),
            $"Raffle Ticket +1, Zeze +{60 + Price(StorySword)}, experience +150, practice +90, quest 8: Delivery" },
        { "the great prize of a warden", Grown(Warden) + Quest(20, TaskState.Finish), HandIn(20),
            $"Lamp Pole +1, Snow Globe +1, Sun Pennies +60, Zeze +{2000 + Price(Pole)}, experience +4000, "
                + "practice +2500, quest 20: Delivery, worn Lamp Pole -1, worn Stormkeeper +1" },
        { "the great prize of a dawnwright", Grown(Dawnwright) + Dressed(1, Blade) + Dressed(ItemRule.ShieldGrid, Shield)
            + Quest(20, TaskState.Finish), HandIn(20),
            $"Harbour Blade +1, Pot Lid +1, Snow Globe +1, Sun Pennies +60, Zeze +{2000 + Price(Blade) + Price(Shield)}, "
                + "experience +4000, practice +2500, quest 20: Delivery, worn Harbour Blade -1, worn Pot Lid -1, "
                + "worn Stormlantern +1" },
    };

    /// <summary>
    /// Here the first entry is a part of what the player must be told, followed by situation and
    /// wish. Several wishes also appear in the tables above, where their effects are checked rather
    /// than their words.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { "You have taken on \"A Garden With Feet\"", Quest(101, TaskState.CanAccept), Accept(101) },
        { "Your story will bring you back here", In(Wood) + Beside(Letterbox), Interact(Letterbox, 122) },
        { "is done. Talk to Granny Fennel.", Quest(5, TaskState.Running) + Letter("a", (Clover, 3)), Claim("a") },
        { "Cards that you don't have yet: Puddling Card", Quest(115, TaskState.Running) + Letter("a", (HogCard, 1)), Claim("a") },
        { "New on your list: \"A Garden With Feet\"", Quest(2, TaskState.Finish), HandIn(2) },
        { "The harbour office keeps the rest", Beside(Pim) + Grown(Novice) + Given(Moss, 7) + FullHands
            + Quest(101, TaskState.Finish), HandIn(101) },
        { "You had your own Story Sword", Grown(Novice) + Given(StorySword, 1) + Quest(8, TaskState.Finish), HandIn(8) },
    };

    /// <summary>
    /// The theory receives only the words of a row and finds the deal itself by looking them up in
    /// the table.
    /// </summary>
    [Theory, MemberData(nameof(Taking))]
    public void A_favour_is_taken_and_given_back(Words row) => Try(Taking[row]);

    [Theory, MemberData(nameof(Doing))]
    public void A_quest_counts_what_it_asks_for_and_nothing_else(Words row) => Try(Doing[row]);

    [Theory, MemberData(nameof(HandingIn))]
    public void Whoever_hands_in_a_quest_gets_its_reward_once(Words row) => Try(HandingIn[row]);

    [Theory, MemberData(nameof(Presents))]
    public void A_present_is_worn_if_it_is_better_and_never_for_nothing(Words row) => Try(Presents[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    /// <summary>
    /// The lists grow with the level: 108 is there at 2, 6 joins at 3 and 102 at 6.
    /// </summary>
    [Theory]
    [InlineData(2, "108 Running")]
    [InlineData(3, "6 Running, 108 Running")]
    [InlineData(6, "6 Running, 102 Running, 108 Running")]
    public void A_quest_comes_when_the_one_before_is_done_and_the_level_is_reached(int level, string come)
    {
        Player player = Bring();
        // Quest 5 has been handed in, while quest 9 is finished but not yet delivered. Both are
        // set by hand and so left out of the comparison, as is quest 1.
        player.Character.Quests[5] = new QuestState { Status = TaskState.Delivery };
        player.Character.Quests[9] = new QuestState { Status = TaskState.Finish };
        player.Character.Level = level;
        // The level is written straight into the character, so Offer has to be called for the new
        // quests to come.
        player.Quests.Offer();
        // Sorted by number, so that the text doesn't depend on the order in which the quests were
        // added.
        Assert.Equal(come, string.Join(", ", player.Character.Quests.Where(quest => quest.Key is not (1 or 5 or 9))
            .OrderBy(quest => quest.Key).Select(quest => $"{quest.Key} {quest.Value.Status}")));
    }

    [Fact]
    public void What_has_its_time_keeps_it_to_the_end()
    {
        // Takes the first quest with a time limit from the rules, and throws if there is none.
        QuestRule quest = Rules.Quests.First(quest => quest.Seconds > 0);
        // Plays the same course for a quest that is Running and for one at Finish, each with a new
        // player, and returns both final states in that order.
        TaskState[] While(bool lasts) => [.. new[] { TaskState.Running, TaskState.Finish }.Select(status =>
        {
            Player player = Bring();
            player.Character.Quests[quest.Id] = new QuestState { Status = status, Done = new long[quest.Goals.Count] };
            // quest.Clock is the buff that keeps the quest's time. With 6001 he carries some other
            // buff, so to Expire the time has run out.
            Fights.AddBuff(player, lasts ? quest.Clock : 6001, player.Id);
            player.Records.SendAll();
            // The player himself asks to be rid of the clock. The request must not end it, or the
            // finished quest would fall back to Running in the lasting case.
            Ask(player, MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = quest.Clock });
            player.Quests.Expire();
            AssertKnown(player);
            return player.Character.Quests[quest.Id].Status;
        })];
        Player cook = Bring();
        // Started is 1, long past. The talk with Fennel must finish the quest and give it fresh
        // time, because Expire comes right after it and has to leave it at Finish.
        cook.Character.Quests[106] = new QuestState { Status = TaskState.Running, Started = 1, Done = [0] };
        cook.Quests.Talked(Fennel, 101, 3106);
        cook.Quests.Expire();
        Assert.Equal(TaskState.Finish, cook.Character.Quests[106].Status);
        Assert.Equal([TaskState.Running, TaskState.Finish], While(lasts: true));
        // Without the clock, Finish falls back to Running, while a quest that is still Running
        // stays as it is.
        Assert.Equal([TaskState.Running, TaskState.Running], While(lasts: false));
    }

    [Fact]
    public void A_letter_that_he_has_read_out_of_curiosity_needs_no_second_reading()
    {
        Player player = Bring();
        (In(Wood) + Beside(Letterbox))(player);
        // He reads the letter while quest 16 is not yet running, so the reading has to be kept
        // apart from the quest's own progress.
        Ask(player, Read(7001));
        AssertKnown(player);
        Quest(16, TaskState.Running)(player);
        // The quest was set to Running from outside, so its goals must be counted again. The
        // earlier reading then finishes it without another request.
        player.Quests.CountBag();
        Assert.Equal(TaskState.Finish, player.Character.Quests[16].Status);
    }

    [Fact]
    public async Task A_new_player_follows_the_first_quests_and_is_remembered()
    {
        // The block ends Ann's visit before the server restarts, so that her second visit has to
        // live on what was stored.
        using (Visitor ann = await Visitor.ComeAsync(server.Address, "Ann"))
        {
            Assert.Equal(TaskState.Running, ann.Status(1));
            Assert.Contains(ann.World.Entities.Values, entity => entity.TemplateId == 2001);

            await ann.TalkAsync(1, 3001, 2001);
            Assert.Equal<Why>(0, (await ann.Client.DeliverTaskAsync(1, 2001)).Code);
            // The reply to the delivery doesn't yet mean that her view of the world is up to date,
            // so the test waits for the next quest, the money and the five apples together.
            await ann.UntilAsync(world => ann.Status(2) == TaskState.Running && world.Player.Zeze == 150
                && world.Player.CountOf(301) == 5, "the reward did not come");
            // Quest 2 is running but its talk is still to come, so it can't be handed in yet.
            Assert.Equal<Why>(Refusal.QuestNotReady, (await ann.Client.DeliverTaskAsync(2, 2002)).Code);

            await ann.TalkAsync(2, 3002, 2002);
            Assert.Equal<Why>(0, (await ann.Client.DeliverTaskAsync(2, 2002)).Code);
            // The sword must show twice: in grid 1 of what she wears, and in the looks of her own
            // figure in the scene.
            await ann.UntilAsync(world => world.Player.Worn.ContainsKey(1) && world.Self!.Equip.Contains(401),
                "the sword is not in his hand");
            Assert.NotEqual(0, (await ann.Client.BuyAsync(2100, 1, 8, 0)).Code);
        }
        // The same name after the restart must find quest 3 Running, no TradeZeze and the sword
        // still worn.
        server.Restart();
        using Visitor again = await Visitor.ComeAsync(server.Address, "Ann");
        Assert.Equal((TaskState.Running, 0), (again.Status(3), again.World.Player.Currency(SharedRules.TradeZeze)));
        Assert.True(again.World.Player.Worn.ContainsKey(1), "the sword is gone");
    }

    [Fact]
    public async Task A_favour_is_taken_followed_and_given_up_again()
    {
        using Visitor ida = await Visitor.ComeAsync(server.Address, "Ida");
        await ida.ReachMeadowAsync();
        Assert.Equal(TaskState.CanAccept, ida.Status(101));
        // Quest 102 has not been offered to her, unlike 101, so accepting it is refused with
        // NoQuest.
        Assert.Equal<Why>(Refusal.NoQuest, (await ida.Client.AcceptTaskAsync(102, 0)).Code);
        Assert.Equal<Why>(0, (await ida.Client.AcceptTaskAsync(101, 0)).Code);
        await ida.UntilAsync(_ => ida.Heard("A Garden With Feet"), "nobody says what she has taken on");
        Assert.Equal<Why>(0,
            (await ida.Client.RequestAsync(MessageId.FollowTask, new TaskFollowReq { Id = 101, Follow = true })).Code);
        // Following and accepting show in different places, the flag in the task list and the
        // status of the quest, so both are awaited.
        await ida.UntilAsync(world => world.Player.Tasks.Value.Infos[101].Follow && ida.Status(101) == TaskState.Running,
            "she does not follow it");
        // Quest 3 belongs to the story and can't be given up. Favour 101 can, and is offered again
        // afterwards.
        Assert.Equal<Why>(Refusal.QuestStays, (await ida.Client.GiveUpTaskAsync(3)).Code);
        Assert.Equal<Why>(0, (await ida.Client.GiveUpTaskAsync(101)).Code);
        await ida.UntilAsync(_ => ida.Status(101) == TaskState.CanAccept, "it is not offered again");
    }

    [Fact]
    public async Task Soup_gets_cold_and_is_fetched_again()
    {
        const int Soup = 106, Granny = 2004, Talk = 3106;
        // Writes the quest into Sue's saved character before she comes, with the status as a
        // number. JsonArray(1) is a list that holds the number 1, so the only goal is already met,
        // and Started lies long in the past.
        await server.PrepareAsync("Sue", sue => sue["Quests"] = new JsonObject
        {
            [$"{Soup}"] = new JsonObject
            { ["Status"] = (int)TaskState.Finish, ["Done"] = new JsonArray(1), ["Started"] = 1 }
        });
        using Visitor sue = await Visitor.ComeAsync(server.Address, "Sue");
        // Finished soup without its buff is cold on arrival: the quest must be back at Running and
        // she must be told. The talk that follows fetches it anew.
        await sue.UntilAsync(_ => sue.Status(Soup) == TaskState.Running && sue.Heard("cold"), "it is hot for ever");
        await sue.TalkAsync(Soup, Talk, Granny);
        const int HotSoup = 6007;
        await sue.UntilAsync(_ => sue.Heard("three minutes")
            && sue.World.Self!.Buffs.Values.Any(buff => buff.ConfigId == HotSoup),
            "nobody tells her to run");
    }

    [Fact]
    public void Soup_arrives_hot_on_foot_but_not_by_the_way()
    {
        // Measures the walk on the real content: from the place of the quest's first goal through
        // the portals into scenes 102 and 103, and on to the quest's giver.
        const int Soup = 106;
        const float Pace = 4.75f;
        Rules rules = Rules.Read(ServerFixture.Content);
        QuestRule quest = rules.Quest(Soup)!;
        SceneRule scene = rules.Scene(quest.Goals[0].Scene);
        PointRule granny = scene.Points.Find(point => point.Id == quest.Goals[0].Point)!;
        var (x, z, far) = (granny.X, granny.Z, 0f);
        foreach (long next in (ReadOnlySpan<long>)[102, 103])
        {
            PortalRule gate = scene.Portals.Find(gate => gate.Scene == next)!;
            // OnFoot reads scene, x and z from outside, so the way to the gate must be added
            // before the next line moves them to the far side of the portal.
            far += OnFoot(gate.X, gate.Z);
            (scene, x, z) = (rules.Scene(next), gate.ToX, gate.ToZ);
        }
        PointRule wick = scene.Points.Find(point => point.Id == quest.Giver)!;
        far += OnFoot(wick.X, wick.Z);
        // The walk at Pace must take between a tenth and three tenths of the time allowed. With
        // 180 seconds, that would be 18 to 54 seconds, or a way of 85.5 to 256.5.
        Assert.InRange(far / Pace / quest.Seconds, 0.1, 0.3);

        float OnFoot(float toX, float toZ)
        {
            NavGrid ground = Rules.ReadGround(ServerFixture.Content, scene);
            // Where the ground gives no height, 0 is used.
            Vector3 At(float x, float z) => new(x, ground.WalkHeight(x, z, 0) ?? 0, z);
            // The start is put before the path found, so the first stretch counts too; should the
            // path begin there itself, that adds a distance of 0. If no path exists, spreading
            // null throws and the test fails.
            Vector3[] way = [At(x, z), .. PathFinder.Find(ground, At(x, z), At(toX, toZ))!];
            // Pairs each point with the next and adds up the distances: four points give three
            // stretches.
            return way.Zip(way.Skip(1), Vector3.Distance).Sum();
        }
    }

    [Fact]
    public async Task A_letter_is_read_where_it_lies()
    {
        const int Quest = 16, Wood = 103, Letterbox = 5003, Look = 122;
        // The number of the letter comes from the quest's first goal, so this test follows the
        // content if that number changes.
        int read = (int)Rules.Read(ServerFixture.Content).Quest(Quest)!.Goals[0].Target[1];
        await server.PrepareAsync("Lettie", lettie => lettie["Quests"] =
            new JsonObject { [$"{Quest}"] = new JsonObject { ["Status"] = (int)TaskState.Running } });
        using Visitor lettie = await Visitor.ComeAsync(server.Address, "Lettie");
        // Sent before she has travelled, the same event is refused. It succeeds further down, once
        // she stands at the letterbox.
        Assert.Equal<Why>(Refusal.Elsewhere, (await lettie.Client.TriggerTaskEventAsync(read, 1)).Code);
        await lettie.FollowAsync(Quest);
        Assert.Equal(Wood, lettie.World.SceneEntry);
        long box = lettie.Nearest(WorldEntity.Npc, Letterbox).Uid;
        // Looking into the letterbox is allowed but doesn't count as reading. The quest stays at
        // Running until the event with the letter's number arrives.
        Assert.Equal<Why>(0, (await lettie.Client.InteractAsync(box, Look, 0, 0, 0, 0)).Code);
        Assert.Equal(TaskState.Running, lettie.Status(Quest));
        Assert.Equal<Why>(0, (await lettie.Client.TriggerTaskEventAsync(read, 1)).Code);
        await lettie.UntilAsync(_ => lettie.Status(Quest) == TaskState.Finish, "nobody knows that she has read it");
    }

    /// <summary>
    /// Besides moving the player, this sets quest 4 to Running and replaces whatever state it had,
    /// which the rows for place 10250 rely on. Y stays as it was.
    /// </summary>
    private static Action<Player> At(float x, float z) => player =>
    {
        player.Character.Quests[4] = new QuestState { Status = TaskState.Running };
        (player.X, player.Z) = (x, z);
    };

    /// <summary>
    /// Takes one number for each goal, in their order: Steps(8, 0, 1) leaves the first goal of
    /// quest 8 open and the second at 1.
    /// </summary>
    private static Action<Player> Steps(int quest, params long[] done) => player =>
        player.Character.Quests[quest] = new QuestState { Status = TaskState.Running, Done = [.. done] };

    private static Wished GiveUp(int quest) => new(MessageId.GiveUpTask, new TaskGiveUpReq { Id = quest });

    /// <summary>
    /// Follow is not set and so false, the default of a protobuf field, which makes this the
    /// request to stop following.
    /// </summary>
    private static Wished Unfollow(int quest) => new(MessageId.FollowTask, new TaskFollowReq { Id = quest });

    /// <summary>
    /// The request is built only when the player is known, because it needs the Id of the figure
    /// near him and not the template number.
    /// </summary>
    private static Wished Talk(int with, int dialogue) => new(MessageId.FinishDialogue, player =>
        new ClientNpcInteractReq { NpcUid = Nearby(player, with).Id, DialogID = dialogue });

    /// <summary>
    /// Names a point of the area instead of a figure, so no player is needed to build it.
    /// </summary>
    private static Wished TalkAtTheTent =>
        new(MessageId.FinishDialogue, new ClientNpcInteractReq { Areapointid = 10260, DialogID = 3103 });

    /// <summary>
    /// TaskId carries the number of what is read, such as 7001, and not the number of the quest,
    /// 16.
    /// </summary>
    private static Wished Read(int what) =>
        new(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = what, GoalCount = 1 });

    /// <summary>
    /// The request only names the place. Where the player stands decides whether it counts, as the
    /// rows with At show.
    /// </summary>
    private static Wished Visit(int place) => new(MessageId.EnterArea, new ClientEnterAreaReq { AreaId = place });

    private static Wished Watch(int story) => new(MessageId.PlotEnd, new PlotActingEndReq { PlotId = story });
}
