/*
 * Checks what GameRules answers from its JSON tables. Tests without a server hand GameRules.Parse
 * a small text, often with odd rows among good ones, and compare what the lookups give back. The
 * two async tests instead load the game's own tables through Desk.OwnAsync and the server's
 * through Rules.Read, then walk the server's lists and ask the game for the same thing, so a
 * number changed on one side only fails here. Each test builds or loads its own rules and needs no
 * other to run first.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using OrrinKRAE.Server;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What the rules answer, from files that are not always tidy.</summary>
public class GameRulesTests
{
    [Fact]
    public void Ids_and_numbers_are_taken_as_far_as_they_read()
    {
        GameRules rules = GameRules.Parse("""
            { "items": { "12": { "n": "Apple" }, " 12": { "n": "Pear" }, "+12": { "n": "Plum", "q": "5", "cg": ["3", 500.9] },
              "12a": 0, "1.5": 0, "12345678901": 0, "13": 7 },
              "skills": [], "npcfn": { "1": { "d": "4.5", "ia": ["7", 8.9, "x", true] }, "2": { "d": -1 } },
              "dialogues": { "1": [{ "a": [["53", 7], [], [null, 1], [12.0], "53"] }] } }
            """);
        // " 12" and "+12" read as 12 too, and the last row of an id replaces those before it, so
        // Plum stands. "12a", "1.5" and "12345678901", which is beyond an int, are dropped without
        // an error.
        Assert.Equal([12, 13], Enumerable.Range(0, 99).Where(id => rules.Item(id) is not null));
        // In an item a number written as text counts as 0, so q "5" and the "3" in cg are lost,
        // while 500.9 is cut to 500. Row 13 is a bare number and still makes an item, with nothing
        // filled in.
        Assert.Equal(("Plum", 0, 0, 500, ""),
            (rules.Item(12)!.Name, rules.Item(12)!.Quality, rules.Item(12)!.CdGroup, rules.Item(12)!.CdGroupMs,
                rules.Item(13)!.Name));
        // The distance is read from text as well. A negative one (npc 2) and a missing npc (3)
        // both fall back to 3.
        Assert.Equal([4.5f, 3, 3], new[] { 1, 2, 3 }.Select(npc => rules.InteractDistance(npc)));
        // Unlike an item's fields, this list reads "7" as a number. What can't be read becomes 0
        // and keeps its place rather than being dropped.
        Assert.Equal([7, 8, 0, 0], rules.NpcInteractions(1).Select(offer => offer.Id));
        // Of the five actions only those that are lists with a usable first entry remain: the
        // empty one, the one led by null and the bare "53" go. Numbers turn into text without a
        // fraction, 12.0 into "12".
        Assert.Equal([["53", "7"], ["12"]], rules.Dialogue(1)![0].Actions);
    }

    /// <summary>
    /// These fields aren't forgiven as an item's are: a wrong kind of value stops the whole Parse,
    /// and the message names the table, the row and, for some, the field. Rows of a plain list
    /// count from 1, so the second entry of tree is row 2. The last case is JSON that breaks off,
    /// where the parser's own exception may be of another type; hence ThrowsAny.
    /// </summary>
    [Theory]
    [InlineData("""{ "baseexp": { "1": 50, "2": "100" } }""", "baseexp, row 2: a number was expected, not '100'")]
    [InlineData("""{ "jobs": { "7": { "sx": [null] } } }""", "jobs, row 7: 'sx': a number was expected, not nothing")]
    [InlineData("""{ "skills": { "5": { "pre": [[5, "1"]] } } }""", "skills, row 5: 'pre': a number was expected, not '1'")]
    [InlineData("""{ "tree": [[1, 0, [7]], [1, 1, [true]]] }""", "tree, row 2: a number was expected, not a truth value")]
    [InlineData("""{ "places": { "101": { "tp": { "here": [1, 2, 3, 4, 5, []] } } } }""",
        "places, row 101: 'here' is no id of a place")]
    [InlineData("""{ "items": """, "")]
    public void What_the_game_cannot_do_without_must_be_there(string json, string told) =>
        Assert.StartsWith(told, Assert.ThrowsAny<Exception>(() => GameRules.Parse(json)).Message);

    [Fact]
    public void Refusals_name_what_they_speak_of()
    {
        GameRules rules = GameRules.Parse("""
            { "errors": { "5": "Need ${1} x${2}${0}${3}, not ${4}" }, "items": { "501": { "n": "Apple" } },
              "skills": { "501": { "n": "Bite" }, "502": { "n": "Kick" } } }
            """);
        // Placeholders count from 1, so ${0} becomes nothing. An argument that is the id of an
        // item turns into its name, and the item goes before the skill of the same id: 501 is
        // Apple, not Bite. "3" is no id and stays.
        Assert.Equal("Need Apple x3, not ", rules.Error(5, ["501", "3", ""]));
        // 502 is no item, so the skill's name is taken.
        Assert.Equal("Need Kick xAnn, not Apple", rules.Error(5, ["502", "Ann", "", "501"]));
        // Missing arguments leave gaps instead of failing, and a code without a text gets a
        // general sentence with the code in it.
        Assert.Equal(("Need  x, not ", "Refused (code 7)."), (rules.Error(5), rules.Error(7, ["501"])));
    }

    /// <summary>What one reads before one asks stands in another file than what the server then does.</summary>
    [Fact]
    public async Task The_game_reckons_with_the_numbers_of_its_server()
    {
        GameRules game = (await Desk.OwnAsync()).Rules;
        Rules server = Rules.Read(ServerFixture.Content);
        Assert.All(server.Items, item =>
        {
            // An item that only the server knows gives null here and fails the test for that item.
            ItemRow row = game.Item(item.Id)!;
            Assert.Equal((item.Type, item.Part, item.Stack, item.Level, item.Usable, item.Trade == 1),
                (row.Type, row.EquipPart, row.StackLimit, row.LevelNeed, row.Usable == 1, game.Tradable(item.Id, out _, out _)));
            // The amounts the description must name, in this order: health, spirit, scrap. The
            // division is whole-numbered, so an item cheaper than SharedRules.Scrap promises no
            // scrap.
            int[] promised = [item.Hp, item.Sp, item.Price / SharedRules.Scrap];
            // Amounts of 0 must not be mentioned. With Hp 50, Sp 0 and no scrap, the text must
            // hold "Gives back 50" and no further such phrase. The pattern takes only digits
            // directly after one of the two phrases, so each amount needs its own phrase, in the
            // order above.
            Assert.Equal(promised.Where(much => much > 0).Select(much => $"{much}"),
                Regex.Matches(row.Desc, @"(?<=Gives back |Dismantled: )\d+").Select(told => told.Value));
        });
        // Each level of a skill is a row of its own in the game's table; levels start at 1 and
        // skill.Row gives the row's id.
        Assert.All(server.Skills, skill => Assert.All(Enumerable.Range(1, skill.Levels), level =>
        {
            SkillRow row = game.Skill(skill.Row(level))!;
            Assert.Equal((skill.Group, level, skill.Levels, skill.Job, !skill.Passive),
                (row.Group, row.Level, row.MaxLevel, row.Job, row.Active));
            // A passive skill must show no cooldown, whatever the server has noted for it.
            Assert.Equal((skill.Passive ? 0 : skill.Cooldown, skill.Chant, skill.Range, skill.Aim),
                (row.Cd, row.ChantMs, row.RangeCm, row.Release));
            Assert.Equal(skill.Needs.Select(need => (need.Skill, need.Level)), row.Prerequisites);
        }));
        // Both sides are sorted, since the order of wares in a shop doesn't matter. The game is
        // asked shop by shop from 0 to 99, so wares of a shop with a higher id would be missing on
        // the right and fail the test.
        Assert.Equal(server.Wares.Select(ware => (ware.Id, ware.Item, SharedRules.Zeze, ware.Price, 1, ware.Limit)).Order(),
            Enumerable.Range(0, 100).SelectMany(game.GoodsOf)
                .Select(ware => (ware.Commodity, ware.Item, ware.PriceItem, ware.Price, ware.PerBuy, ware.Limit)).Order());
        Assert.All(server.Quests, quest =>
            Assert.Equal(quest.Award.Select(gift => (gift.Item, (long)gift.Count)), game.TaskAward(quest.Id)));
        // One side says what is allowed, the other what is forbidden, so the two answers must
        // differ for each pair of scene and mount.
        Assert.All(server.Scenes, scene => Assert.All(server.Mounts, mount =>
            Assert.NotEqual(server.MayRide(scene.Entry, mount.Slot), game.RideForbidden(scene.Entry, game.Mount(mount.Id)))));
        // Nobody leaves the highest level.
        IEnumerable<long> Steps(int[] steps) => steps.SkipLast(1).Select(step => (long)step).Append(0);
        // The list starts at level 1, so entry i belongs to level i + 1. Steps puts 0 in place of
        // the last entry: 50, 100, 200 is expected as 50, 100, 0.
        Assert.Equal(Steps(server.Experience), server.Experience.Select((_, i) => game.BaseExpToNext(i + 1)));
        Assert.All(server.JobExperience.Index(), rank =>
            Assert.Equal(Steps(rank.Item), rank.Item.Select((_, i) => game.JobExpToNext(rank.Index + 1, i + 1))));
        // Here the position in the list is the value itself, starting at 0, with no shift by one.
        Assert.Equal(server.StatCosts, server.StatCosts.Select((_, value) => game.StatCost(value)));
    }

    [Fact]
    public async Task Whom_and_what_one_meets_is_the_same_to_the_game_and_its_server()
    {
        GameDataStore data = await Desk.OwnAsync();
        GameRules game = data.Rules;
        Rules server = Rules.Read(ServerFixture.Content);
        Assert.All(server.Creatures, creature =>
            Assert.Equal((creature.Name, creature.Level), (data.Npc(creature.Id)!.Name, data.Npc(creature.Id)!.Level)));
        Assert.All(server.Jobs, job =>
        {
            JobRow row = game.Job(job.Id)!;
            // The normal attack comes from data.Job, the other three from the row of the rules.
            Assert.Equal((job.Parent, job.Rank, job.Open, job.Attack),
                (row.Parent, row.Rank, row.CanTransformInto, data.Job(job.Id).NormalAttack));
        });
        // What counts down a quest's time can't be removed.
        Assert.All(server.Buffs, buff => Assert.Equal(
            (buff.Good && !server.Quests.Exists(quest => quest.Clock == buff.Id), buff.Good ? 1 : 2, buff.Seconds),
            (game.Buff(buff.Id)!.HandRemove, game.BuffIcon(buff.Id).Type, game.BuffIcon(buff.Id).Time)));
        Assert.All(server.Quests, quest =>
            Assert.Equal(quest.Goals.Select(goal => goal.Target), game.Task(quest.Id)!.Targets));
        foreach (SceneRule scene in server.Scenes)
        {
            // Of flowers the first is known.
            Assert.All(scene.Stands.DistinctBy(stand => stand.Npc).Select(stand => (stand.Npc, new Vector2(stand.X, stand.Z)))
                .Concat(scene.Portals.Select(gate => (gate.Npc, new Vector2(gate.X, gate.Z)))), one =>
            {
                // The game keeps one point for an npc in a scene, so only the first stand of each
                // is compared. Portals are looked up by their npc in the same table, and a missing
                // one throws here.
                Vector3 known = game.PlaceOf(scene.Entry)!.Npcs[one.Npc];
                // Only X and Z are compared, height is left out. Being off by 1 in both directions
                // is 1.41 away and passes; 2 or more fails.
                Assert.True(Vector2.Distance(new(known.X, known.Z), one.Item2) < 2, $"{one.Npc} stands elsewhere");
            });
        }

        RaffleRule raffle = server.Raffle;
        // There must be exactly one row of draw settings; a second one fails here, before its
        // cells are read.
        object? draw = Assert.Single(data.Minigames.Rows("DrawConfig")).Value;
        // Each of these cells holds a pair of what and how many, and must have just these two
        // numbers. For _kMaxCnt the first is a fixed 1.
        foreach (var (part, what, count) in new[]
        {
            ("_kMinRoll", raffle.Ticket, raffle.Draws[0]), ("_kMidRoll", raffle.Ticket, raffle.Draws[1]),
            ("_kMaxRoll", raffle.Ticket, raffle.Draws[2]), ("_kRollItem", raffle.Money, raffle.Price),
            ("_kMaxCnt", 1, raffle.Most),
        })
            Assert.Equal([what, count], MinigameData.Ints(draw, part));
        Assert.Equal((raffle.Pool, raffle.Guarantee),
            (MinigameData.Int(draw, "_iID"), MinigameData.Int(draw, "_iGuaranteedCnt")));
        foreach (PrizeGroup group in raffle.Groups)
        {
            object? row = data.Minigames.Row("DrawPoolConfig", group.Id);
            Assert.Equal(group.Chance, MinigameData.Int(row, "_iChance"));
            // Each prize is compared as a text of weight, item and count, so weight 30 for two of
            // item 501 is "30,501,2". The order of the prizes must match as well.
            Assert.Equal(group.Prizes.Select(prize => $"{prize.Weight},{prize.Item},{prize.Count}"),
                MinigameData.Tuples(row, "_kItem").Select(prize => string.Join(',', prize)));
        }
    }

    [Fact]
    public void Jobs_follow_one_another()
    {
        GameRules rules = GameRules.Parse("""
            { "jobs": { "1": { "nt": 1 }, "14": { "p": 1, "nt": 1, "sx": [1] }, "13": { "p": 1, "nt": 1, "sx": [3] },
              "12": { "p": 1, "nt": 1 }, "11": { "p": 1, "nt": 2 }, "21": { "p": 12 }, "31": { "p": 32 }, "32": { "p": 31 } } }
            """);
        // Jobs come sorted by id, though the file has 14 first. 14 with sx 1 is offered only when
        // 1 is asked for; 13 with sx 3 and 12 without sx are offered to both. 11 is left out
        // because of its nt 2.
        Assert.Equal("12 13 / 12 13 14",
            $"{string.Join(' ', rules.NextJobs(1, 2).Select(job => job.Id))} / "
                + $"{string.Join(' ', rules.NextJobs(1, 1).Select(job => job.Id))}");
        // The chain is found by going up through p, from 21 to 12 to 1, but is given from the
        // first job down.
        Assert.Equal([1, 12, 21], rules.CareerChain(21));
        // 31 and 32 name each other as parent, so the chain is cut at ten entries instead of
        // running on without end. 0 has no chain, and an unknown job is a chain of itself alone.
        Assert.Equal((10, 0, "77"),
            (rules.CareerChain(31).Count, rules.CareerChain(0).Count, string.Join(' ', rules.CareerChain(77))));
    }

    [Fact]
    public void Growing_costs_what_is_written()
    {
        GameRules rules = GameRules.Parse("""
            { "jobexp": { "215": [900, 1], "216": [1] }, "baseexp": { "3": 70 }, "statcost": { "9": 2 } }
            """);
        // The key is the rank times 100 plus the level: rank 2 and level 15 make 215. The first
        // number of the row is the cost; a row of only one number, as in 216, gives 0.
        Assert.Equal((900, 0), (rules.JobExpToNext(2, 15), rules.JobExpToNext(2, 16)));
        Assert.Equal((70, 0), (rules.BaseExpToNext(3), rules.BaseExpToNext(4)));
        // A value without a row costs 1, not 0, whereas a level without a row gives 0.
        Assert.Equal((2, 1), (rules.StatCost(9), rules.StatCost(10)));
    }

    [Fact]
    public void Attributes_stand_in_their_order()
    {
        GameRules rules = GameRules.Parse("""
            { "attrs": { "6": { "n": "Luck", "p": 1 }, "8": { "n": "Speed", "p": 1, "so": 2 },
              "7": { "n": "Reach", "p": 1, "so": 1 }, "9": { "p": 1 }, "10": { "n": "Rest", "p": 2 } } }
            """);
        // Ordered by so, not by id: 7 has 1 and 8 has 2. Attribute 6 has a name but no so and is
        // left out, as is 9, which has neither; 10 belongs to another panel.
        Assert.Equal([7, 8], rules.PanelAttributes(1).Select(row => row.Id));
    }

    [Fact]
    public void A_skill_is_found_by_its_group_level_and_mode()
    {
        GameRules rules = GameRules.Parse("""
            { "skills": { "100": { "g": 5, "l": 1 }, "101": { "g": 5, "l": 1, "rel": 7, "dmax": 250 },
              "102": { "g": 5, "l": 1, "m": 1, "bt": 2 } } }
            """);
        // 100 and 101 share group, level and mode, and the later one is found; 100 can still be
        // reached by its id. 102 is found only when its mode 1 is asked for, and a level without a
        // row gives null.
        Assert.Equal((101, 102, 100, null),
            (rules.Skill(5, 1)!.Id, rules.Skill(5, 1, 1)!.Id, rules.Skill(100)!.Id, rules.Skill(5, 2)));
        // Ranges are written in hundredths of a metre, so 250 becomes 2.5. Here rel 7 makes a
        // skill aim at the ground, and bt 2 makes it not active.
        Assert.Equal((true, 2.5f, false), (rules.Skill(101)!.OnGround, rules.Skill(101)!.RangeMetres, rules.Skill(102)!.Active));
    }

    [Fact]
    public void A_thing_tells_of_what_kind_it_is()
    {
        GameRules rules = GameRules.Parse("""
            { "itemtype": { "s": { "1": "Sword" }, "p": { "2": "Hand" }, "j": "-" },
              "items": { "1": { "s": 1, "ep": 2 }, "2": { "s": 1 }, "3": { "ep": 2 } } }
            """);
        // The part comes before the sort, with spaces set around the joining sign. A part alone
        // (item 3) gives no text, and an unknown item, passed on as null, is accepted.
        Assert.Equal(["Hand - Sword", "Sword", "", ""], new[] { 1, 2, 3, 4 }.Select(id => rules.ItemSubTypeText(rules.Item(id))));
    }

    [Fact]
    public void People_offer_shops_talk_and_quests()
    {
        GameRules rules = GameRules.Parse("""
            { "npcfn": { "1": { "ia": [5, 9, 6] } },
              "interact": { "5": { "b": "Talk", "a": [[39, 7], [53, 12]], "h": 2, "m": [1, "2", 3.7] }, "6": { "a": [[53],
                [53, "abc"], [53, 0], [53, 8]], "h": 1 } },
              "shops": { "8": { "n": "Bread", "np": 1, "tabs": [[1, "Loaves", "3"], [2, "Rolls"]] }, "7": { "np": 1 } },
              "goods": { "1": [[1, 2, 3, 4, 5, 6, 7], [1, 2, 3, 4, 5, 6, 7, 8]] },
              "tasks": { "1": { "pt": [[104001, 5], 7] }, "2": { "ac": [2, 3001, 10, 7] } }, "taskaward": { "1": [[100, "5"],
                ["x", 1], [101, 5], [3]] },
              "mails": { "1": ["Hi", "${1} and ${22}"], "2": ["Hi"] }, "trade": { "4": [2, 50], "5": [1] } }
            """);
        // Offers keep the order of ia, and 9 stays as an empty offer though it has no row. The
        // dialogue comes from the first action 53: for offer 5 that is 12, while for offer 6 the
        // first 53 has no number, so the result is 0 and the later 8 isn't used. Modes drop the
        // text "2" and cut 3.7 to 3.
        Assert.Equal(["5 Talk 39 12 False 1,3", "9  0 0 False ", "6  53 0 True "],
            rules.NpcInteractions(1)
                .Select(offer => $"{offer.Id} {offer.Button} {offer.FirstAction} {offer.Dialogue} {offer.ServerRun} "
                    + $"{string.Join(',', offer.Modes)}"));
        // Shops 8 and 7 both name npc 1, and 8 is the answer; an npc without a shop gets 0. An
        // unknown shop still has a name to show. A tab needs three values, so Rolls is dropped,
        // while "3" is read as 3.
        Assert.Equal((8, 0, "Shop", new ShopTab(1, "Loaves", 3)),
            (rules.ShopOfNpc(1), rules.ShopOfNpc(2), rules.Shop(9).Name, rules.Shop(8).Tabs.Single()));
        // Goods need exactly seven values; the row with eight is dropped.
        Assert.Equal((new Goods(1, 2, 3, 4, 5, 6, 7), 0), (rules.GoodsOf(1).Single(), rules.GoodsOf(2).Count));
        // The bare 7 becomes an empty goal instead of vanishing, so later goals keep their
        // positions.
        Assert.Equal([[104001, 5], []], rules.Task(1)!.Targets);
        Assert.Equal((1, 2, 1), (rules.Task(1)!.AcceptMode, rules.Task(2)!.AcceptMode, rules.Task(2)!.DeliverMode));
        // A count written as text gives 0 but keeps the gift; a gift without a readable item or
        // without a count is dropped.
        Assert.Equal([(100, 0L), (101, 5L)], rules.TaskAward(1));
        // Placeholders in a mail turn into dots whatever their number. A row without a body is
        // given up whole, its title included.
        Assert.Equal([("Hi", "... and ..."), ("Mail", "")], new[] { 1, 2 }.Select(id => rules.MailTemplate(id)));
        Assert.Equal((true, 2, 50, false),
            (rules.Tradable(4, out int type, out int money), type, money, rules.Tradable(5, out _, out _)));
    }

    [Fact]
    public void Places_know_who_stands_in_them()
    {
        Place place = GameRules.Parse("""
            { "places": { "101": {
                "tp": { "1": [0, 1, 1, 1, 0, [7, 8]], "2": [0, 2, 2, 2, 0, []], "here": [1] }, "pt": { "1": [5, 5, 5],
                  "x": [1, 2, 3] }, "npc": { "2": [6, 6, 6], "3": [7, 7, 7] },
                "rg": { "1": [1, 0, 0, 0, 4, 10, 0], "2": [2, 0, 0, 0, 4, 10, 90], "3": [2, 0, 0, 0, 4, 10, 45] } } } }
            """).PlaceOf(101)!;
        // A point is sought in pt first, then tp, then npc: 1 is in pt and tp and gives 5, 2 is in
        // tp and npc and gives 2. Rows that are too short or whose key is no number are passed
        // over.
        Assert.Equal([5, 2, 7, 0], new[] { 1, 2, 3, 4 }.Select(id => place.TryFind(id, out Vector3 at) ? at.X : 0));
        Assert.Equal([7, 8], place.TaskPoints[1].Tasks.Order());
        // The height of 99 lies far from the regions' 0, which shows that height plays no part.
        bool Inside(int region, float x, float z) => place.Regions[region].Contains(new Vector3(x, 99, z));
        // Region 1 is a circle with half of 10 as its radius. (3, 4) is exactly 5 away, so the
        // edge belongs to it.
        Assert.Equal((true, false), (Inside(1, 3, 4), Inside(1, 5.01f, 0)));
        // Region 2 is a rectangle, 4 wide and 10 long, turned by 90 degrees: it reaches 5 along x
        // and only 2 along z.
        Assert.Equal((true, false), (Inside(2, 4.9f, 0), Inside(2, 0, 2.1f)));
        // Turned by 45 degrees, the long side runs along x = z. (3, 3) is 4.24 along it and
        // inside, (4, 4) is 5.66 and too far, and (3, -3) lies 4.24 across, where only 2 is
        // allowed.
        Assert.Equal((true, false, false), (Inside(3, 3, 3), Inside(3, 4, 4), Inside(3, 3, -3)));
    }

    [Fact]
    public void Some_scenes_forbid_some_mounts()
    {
        GameRules rules = GameRules.Parse("""
            { "mounts": { "1": { "s": 1, "r": "walk", "fx": [["glow", "DBody"], [1, "x"], ["lone"]] }, "2": { "s": 2 },
              "3": { "s": 1, "ft": 1 } },
              "ridefb": { "10": [0, 1], "11": [1], "12": [0, 0, 1], "13": 1 }, "hairs": { "7": [1, 2, 3, 4],
                "+7": [2, 0, 0, "h"], "8": [1, 1, 1] }, "buffbg": ["a", 5] }
            """);
        string Forbidden(int scene) =>
            string.Join(' ', rules.Mounts.Where(mount => rules.RideForbidden(scene, mount)).Select(mount => mount.Id));
        // The flags of a scene stand by position: the first bars mounts with s 2, the second those
        // with s 1, the third those with ft 1. Scene 13 has no list and 14 no row, so both forbid
        // nothing.
        Assert.Equal(["1 3", "2", "3", "", ""], new[] { 10, 11, 12, 13, 14 }.Select(Forbidden));
        Assert.Equal(("ride_walk_m", "ride_walk_f", ""),
            (rules.Mount(1)!.RideClips(1), rules.Mount(1)!.RideClips(0), rules.Mount(2)!.RideClips(1)));
        // An effect needs two texts; a number in front or a missing second entry drops it.
        Assert.Equal([("glow", "DBody")], rules.Mount(1)!.Effects);
        // "7" and "+7" are the same id, yet both rows are kept here, whereas for items the later
        // one replaces the earlier. A row needs four values, and a last one that isn't text is
        // left empty.
        Assert.Equal([new LoginHairChoice(7, 1, 2, 3, ""), new LoginHairChoice(7, 2, 0, 0, "h")], rules.StartHairs);
        Assert.Equal(["", "a", "", ""], new[] { -1, 0, 1, 2 }.Select(rules.BuffBackground));
    }

    [Fact]
    public void A_cast_shows_what_fits_its_step_weapon_and_mount_best()
    {
        GameRules rules = GameRules.Parse("""
            { "skills": { "1": { "sh": 5 }, "2": {} }, "skillshow": { "2": 5, "3": "5", "4": 6 },
              "skillfx": { "5": { "st": [0, 0.5, 1.2], "k": { "2100003": [[0, 1, 1]], "2100000": [[0, 1, 2]],
                "4100700": [[0, 1, 3]], "3000000": [[0, 1, 4]], "1000000": [[0, 1, 5], [1]] } } } }
            """);
        // The number of a show is taken from the skill's own row if there is one, so skill 2 has
        // none although skillshow names 5. Skill 3 has no row and is found through skillshow,
        // where text is read too. Skill 4 leads to show 6, which doesn't exist.
        Assert.Equal([true, false, true, false], new[] { 1, 2, 3, 4 }.Select(skill => rules.ShowOf(skill) is not null));
        SkillShow show = rules.ShowOf(1)!;
        Assert.Equal((true, 0.5f, 1.2f), (show.HasTimeline, show.ChantEnd, show.ActionEnd));
        // The third number of an entry is the effect, which tells the matched key. Step 3 finds
        // 2100003, step 4 has no key and falls back to 2100000, and 7 in front takes 4100700. The
        // last two casts fit nothing closer and end at 1000000. Its entry [1] is too short and
        // dropped, or Single would fail.
        Assert.Equal([1, 2, 3, 4, 5, 5],
            new[] { (0, 3, 1), (0, 4, 1), (7, 3, 1), (8, 3, 0), (0, 3, 2), (99999999, 3, 1) }.Select(cast =>
                show.Stage(cast.Item1, cast.Item2, cast.Item3).Single().EffectId));
    }
}
