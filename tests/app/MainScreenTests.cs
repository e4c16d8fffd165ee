/*
 * Checks the main screen, its menu and the widgets on it in two ways. Tables of rows, built as
 * chains of taps and of what must then be read, seen or opened, go to three theories that run them
 * against the shared scripted world. The remaining tests mostly fill a WorldState or the game's
 * world by hand, open a panel or a widget in a Holder on a Desk, let frames pass and measure the
 * scene objects. Some run a whole player against a scripted server with one prefab taken away, or
 * sit at a PlainDesk on the server fixture. The Turn properties at the end are steps that rows
 * plug in through Then.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What stands on the main screen and in its menu, and where it leads. What it is about has its own tests.</summary>
public sealed class MainScreenTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// The first row of Doors opens this panel from the main screen and later rows start in it, so
    /// both ends must go by the same name.
    /// </summary>
    private const string Menu = "UI_Sys_MainFunctionMenuPanel";

    /// <summary>
    /// Several panels have two ways in, for example the bag, the tasks and the mail, and each way
    /// has its own row because a button can be wired wrongly by itself. The Wardrobe row is the odd
    /// one: its tap answers with a message and opens nothing, while UI_Sys_WardrobePanel is reached
    /// through Mount.
    /// </summary>
    public static readonly Rows<Row> Doors = new()
    {
        At(Main).Tap("Main_ClickEvent").Opens(Menu),
        At(Main).Tap("Bag_ClickEvent").Opens("UI_Sys_BagPanel"),
        At(Main).Tap("Open #1").Opens("UI_Sys_TaskPanel"),
        At(Main).Tap("Open #2").Opens("UI_Sys_RolePanel"),
        At(Main).Tap("Open #3").Opens("UI_Sys_BigMapPanel"),
        At(Main).Tap("Trade").Opens("UI_Sys_TradePanel"),
        At(Main).Tap("ChatBox").Opens("UI_Sys_ChatPanel"),
        At(Main).Tap("People").Opens("UI_Sys_MailPanel"),

        At(Menu).Tap("Backpack").Opens("UI_Sys_BagPanel"),
        At(Menu).Tap("Character").Opens("UI_Sys_RolePanel"),
        At(Menu).Tap("Skills").Opens("UI_Sys_SkillPanel"),
        At(Menu).Tap("Quests").Opens("UI_Sys_TaskPanel"),
        At(Menu).Tap("Party").Opens("UI_Sys_TeamPanel"),
        At(Menu).Tap("Guild").Opens("UI_Sys_GuildPanel"),
        At(Menu).Tap("Friends").Opens("UI_Sys_FriendPanel"),
        At(Menu).Tap("Mail").Opens("UI_Sys_MailPanel"),
        At(Menu).Tap("Trade").Opens("UI_Sys_TradePanel"),
        At(Menu).Tap("Auction").Opens("UI_Sys_SelfAuctionPanel"),
        At(Menu).Tap("Mount").Opens("UI_Sys_WardrobePanel"),
        At(Menu).Tap("Set_Btn").Opens("UI_Sys_SetupPanel"),
        At(Menu).Tap("Wardrobe").Reads("Wardrobe is not unlocked"),

        Plainly(Main).Tap("Menu", "Music: on").Reads("Music: off"),
        Plainly(Main).Tap("Menu", "Mail").Reads("Parcel"),
        Plainly(Main).Tap("Bag").Reads("Apple Slice").Tap("Close").IsNotOffered("Apple Slice"),
        Plainly(Main).Tap("4").Reads("| Skills | Close | Points: 1st job 3 |"),
    };

    /// <summary>
    /// Where something must be missing for a beginner, the row reads it first and changes the state
    /// afterwards; otherwise the absence would also pass if the word had never stood there. In the
    /// reward row 30 of thing 100 and 10 of thing 101 come out as base and job EXP.
    /// </summary>
    public static readonly Rows<Row> Showing = new()
    {
        At(Main).Reads("| Manual Combat | ... | Pebble Harbour | 3,4 | Ch. 3 |"),
        At(Main).Then(IsElsewhere).Reads("| Clover Meadow |"),
        At(Main).Then(Grows).Reads("| Lv. | 61 | Job | 51 |"),
        At(Main, Hunting)
            .Then(Hears(MessageId.Reward, new GetRewardNotify { Rewards = { Thing(1, 100, 30), Thing(1, 101, 10) } }))
            .Reads("+30 Base EXP   +10 Job EXP"),
        At(Main).Reads("Get Whispercap"),
        At(Main, Hunting, ChoosesTheFarther).Reads("| Moss Hog | 0% |"),
        At(Main).Tap("Party").SeesChosen("Party"),
        At(Main).SeesArrows("left"),
        At(Main).Tap("Fold").SeesArrows("right"),
        Plainly(Main).Reads("Emil"),

        At(Main).Reads("Trade").Then(IsABeginner).IsNotOffered("Trade"),
        At(Main).Reads("Backpack").Then(IsABeginner).IsNotOffered("Backpack"),
        At(Main).SeesWaiting("Menu, 1"),
        At(Main, Poor).Then(NobodyAsksAnyMore).SeesWaiting(""),

        At(Menu)
            .Sees("| main_icon_bag_01 | Backpack | main_icon_job_011 | Character | main_btn_menu_skill | Skills "
                + "| main_icon_task_01 | Quests | main_icon_team_01 | Party | main_btn_menu_guild | Guild | main_icon_friend_00 "
                + "| Friends | ... | main_icon_trade | Trade | main_icon_auction_01 | Auction | main_btn_menu_exterior "
                + "| Wardrobe |"),
        At(Menu).Sees("| Auction | main_btn_menu_exterior | Wardrobe | sign_lock | main_btn_menu_vehicle | Mount |"),
        Plainly(Menu).Reads("Music")
            .Reads("| Menu | Close | Music: on | Sounds: on | Bag | Hero | Skills | Quests | Party  (3) | Guild | Friends  (1) "
                + "| Mail | "),
    };

    /// <summary>Beside its buttons the main screen leaves the world to the fingers.</summary>
    public static readonly Rows<Row> Steering = new()
    {
        At(Main).Then(WhereNothingIsSeenATapBelongsToTheWorld),
        At(Main).Tap("Party").Then(WhereNothingIsSeenATapBelongsToTheWorld),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Then(WhereNothingIsSeenATapBelongsToTheWorld),
        At(Main, Hunting).Then(AFingerLeadsHerUntilItLeaves),
    };

    /// <summary>
    /// The runner passes only the words of a row; the indexer finds the row that belongs to them.
    /// Returning the task lets a failure inside the row reach the runner.
    /// </summary>
    [Theory, MemberData(nameof(Doors))]
    public Task Each_button_leads_where_it_says(Words row) => Doors[row].TryAsync(world);

    [Theory, MemberData(nameof(Showing))]
    public Task One_sees_how_one_is(Words row) => Showing[row].TryAsync(world);

    /// <summary>
    /// These rows end in a Turn, which probes the screen in code, since where a tap lands cannot be
    /// read off as words.
    /// </summary>
    [Theory, MemberData(nameof(Steering))]
    public Task One_steers_by_the_screen(Words row) => Steering[row].TryAsync(world);

    /// <summary>As large as the view, at its lower end, or around a point at its top.</summary>
    [Theory]
    [InlineData("0,0,1,1,0,0,0,0,0.5,0.5")]
    [InlineData("0,0,1,0,0,0,0,0,0.5,0")]
    [InlineData("0,1,1,1,0,0,0,0,0.5,0.5")]
    public async Task Lines_and_cells_are_seen_however_their_place_was_drawn(string place)
    {
        GameDataStore data = await Desk.OwnAsync();
        // In "rt" the first four numbers anchor the node between two corners of its parent, the
        // seventh and eighth are its size, 400 by 300 here, and the last two its pivot. Elsewhere
        // in the prefab "p" is the index of the parent node, and the numbers in "scroll", "loop"
        // and "ct" are node indices too. Where three braces open together in the raw string, the
        // first is JSON's own and the inner two start the interpolation.
        const string Box = "\"rt\":[0,0,0,0,0,0,400,300,0,0]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Box}},"c":[{"t":"box","scroll":[1],"loop":[1]}]},
            {"n":"list","p":0,{{Box}},"c":[{"t":"scroll","ct":2},{"t":"loop"}]},{"p":1,"rt":[{{place}}]}]}
            """, "ui_sys_main_chatboxwidget");
        UiContext game = desk.Game(data);
        for (int i = 0; i < 20; i++)
            game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, 1, "Ann", "Hello", false));
        Assert.True(desk.Ui.Open(new Holder(new ChatBoxHud(game))));
        // The list's first child is node 2, which the scroll names as its content and whose
        // anchors the theory varies.
        SceneObject list = desk.Layer.FindNamed("list")!, content = list.Children[0];
        // Corner A is the lower left one, B the upper left and C the upper right, with Y growing
        // upwards.
        float Bottom(SceneObject of) => of.Rect!.Corners.A.Y;
        // The last child has to end where the list ends, within one unit, whichever anchors the
        // content was given.
        Assert.Equal(Bottom(list), Bottom(content.Children[^1]), 1f);

        // Builds the prefab a second time to get at its loop list without the chat around it.
        UiLoopList cells = desk.Ui.Assets.Build("ui_sys_main_chatboxwidget", desk.Layer)!.Root.Collect<UiLoopList>()[0];
        cells.Show(ItemView.Prefab, 25, (_, _) => { });
        // The first of the 25 cells must come up to the upper edge of the list. No assertion
        // follows, because Until carries the check.
        desk.Until(() => MathF.Abs(cells.Cells[0].RootRect.Corners.B.Y - cells.Object.Rect!.Corners.B.Y) < 1);
    }

    /// <summary>Beside one's own, which is a woman's, a Stormwarden's.</summary>
    [Theory]
    [InlineData(WorldEntity.Player, 1003, 1, 6002, "body_stormwarden_m_head", "job_stormwarden", "drop_blue")]
    [InlineData(WorldEntity.Player, 1002, 2, 6001, "body_lampwright_f_head", "job_lampwright", "bun_gold")]
    [InlineData(WorldEntity.Npc, 2002, 0, 0, "head_2002")]
    [InlineData(WorldEntity.Monster, 3002, 0, 6002, "head_3002", "drop_blue")]
    public async Task Whoever_is_chosen_shows_his_own_face_and_job_and_what_lasts_on_him(
        int kind, int template, int gender, int lasts, params string[] his)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // A picture on the screen holds only its sprite, so this leads from the sprite back to the
        // name it was loaded by.
        var pictures = new Dictionary<Sprite, string>();
        // Two jobs with three pictures each, and four more, make ten names.
        string[] all = [.. new[] { "stormwarden", "lampwright" }
            .SelectMany(job => new[] { $"body_{job}_m_head", $"body_{job}_f_head", $"job_{job}" }),
            "head_2002", "head_3002", "drop_blue", "bun_gold"];
        foreach (string name in all)
            desk.Ui.Assets.Sprite(name, picture => pictures[picture] = name);
        // Sprites arrive through a callback. One that is still missing here would have no name and
        // would silently drop out of Seen. The count is reached only if the ten names give ten
        // different sprites.
        desk.Until(() => pictures.Count == all.Length);
        var state = new WorldState(() => 0);
        // The player himself is a Stormwarden of sex 2, which is why body_stormwarden_f_head and
        // job_stormwarden are added to what every row expects.
        state.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = 1003, Sex = 2 });
        UiContext game = desk.Game(null!, state, data);
        // Puts one entity with a single buff under the given uid and selects it. A buff id of 0,
        // as in the Npc row, must add no picture.
        void Choose(int uid, int kind, int template, int gender, int lasts)
        {
            game.Player.Select(uid);
            state.Entities[uid] = new WorldEntity
            {
                Uid = uid, Kind = kind, TemplateId = template, Gender = gender,
                Buffs = { [1] = new BuffInfo { ConfigId = lasts } }
            };
        }
        // Nothing is left of whoever was chosen before.
        Choose(6, WorldEntity.Player, 1002, 1, 6001);
        // Both portraits stay open together, so Seen lists the pictures of the player and of the
        // chosen one in one string.
        desk.Ui.Open(new Holder(new AvatarInfoHud(game)));
        desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game)));
        // The first choice must really be on the screen before the second is made; otherwise there
        // would be nothing that could be left over from it.
        desk.Until(() => Seen().Contains("job_lampwright", StringComparison.Ordinal));
        Choose(7, kind, template, gender, lasts);
        // Pictures without a sprite, or with one that was not loaded above, are passed over.
        // Sorting makes the order on the screen irrelevant, but repeated names stay.
        string Seen() => string.Join(", ", desk.Seen<Picture>().Select(picture => picture.Sprite).OfType<Sprite>()
            .Select(sprite => pictures.GetValueOrDefault(sprite)).OfType<string>().Order());
        // In the first row this gives the female and the male Stormwarden head, drop_blue, and
        // job_stormwarden twice, once for each portrait.
        string expected = string.Join(", ", his.Append("body_stormwarden_f_head").Append("job_stormwarden").Order());
        // Gives the new pictures time to load. The assertion afterwards compares again, so that a
        // failure shows both lists.
        desk.Wait(1000, () => Seen() == expected);
        Assert.Equal(expected, Seen());
    }

    [Fact]
    public async Task Whoever_is_chosen_next_shows_his_level_though_it_is_the_same()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        Assert.True(desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game))));
        // The kind also serves as the uid, so every step chooses somebody else, and the last
        // returns to the first uid. The level stays 37 throughout: a label that was written only
        // when the number changes would fail at the second step.
        foreach (int kind in (int[])[WorldEntity.Monster, WorldEntity.Player, WorldEntity.Monster])
        {
            game.World.Entities.Clear();
            game.Player.Select(kind);
            game.World.Entities[kind] = new WorldEntity { Uid = kind, Kind = kind, Level = 37 };
            desk.Frame();
            // Exactly one label may say 37, so neither a missing level nor one left over from the
            // previous target passes.
            Assert.Single(desk.Seen<Label>(), label => label.Text == "37");
        }
    }

    [Fact]
    public async Task Life_and_spirit_have_bars_of_their_own()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // The shares work out as 100/500 = 20% and 80/200 = 40% for the player, and 600/1000 = 60%
        // and 40/50 = 80% for the target. As all four differ, a bar that shows the wrong value or
        // the wrong person is noticed.
        game.Player.Select(7);
        (game.World.SelfId, game.World.Entities[1], game.World.Entities[7]) = (1,
            new WorldEntity { Uid = 1, Kind = WorldEntity.Player, Hp = 100, MaxHp = 500, Sp = 80, MaxSp = 200 },
            new WorldEntity { Uid = 7, Kind = WorldEntity.Player, Hp = 600, MaxHp = 1000, Sp = 40, MaxSp = 50 });
        foreach (var (part, bars) in new (UiPart, float[])[]
            { (new AvatarInfoHud(game), [20, 40]), (new TargetAvatarInfoHud(game), [60, 80]) })
        {
            var panel = new Holder(part);
            Assert.True(desk.Ui.Open(panel));
            desk.Frame();
            // A bar is filled by moving the right anchor of its filling, so AnchorMax.X is the
            // filled share. Life is expected before spirit, in the order in which the fillings are
            // seen.
            Assert.Equal(bars, desk.Seen<LayoutRect>().Where(rect => rect.Object is { Name: "Filling", Parent.Name: "Room" })
                .Select(filling => MathF.Round(filling.AnchorMax.X * 100)));
            // Both portraits call their fillings alike, so the first has to go before the second
            // is measured.
            desk.Ui.Close(panel);
        }
    }

    [Fact]
    public async Task A_name_that_is_too_long_ends_before_what_stands_beside_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.Player.Select(7);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Player, Name = new string('W', 60) };
        Assert.True(desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game))));
        desk.Frame();
        // The text may be cut short, but one label with at least one W must remain.
        Label name = desk.Seen<Label>().Single(label => label.Text.Contains('W'));
        // The lower limit keeps an empty layout from passing; the one unit at the upper limit
        // leaves room for rounding.
        Assert.InRange(name.Layout.Size.X, 1, name.Object.Rect!.Width + 1);
    }

    [Fact]
    public async Task Entries_stay_at_the_right_whatever_holds_them()
    {
        GameDataStore data = await Desk.OwnAsync();
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}},"c":[{"t":"box","loop":[1]}]},{"p":0,{{Whole}},"c":[{"t":"loop"}]}]}
            """, "ui_sys_main_functionentrywidget");
        var state = new WorldState(() => 0);
        state.PushRecord(MessageId.SyncFunctions, new FunctionOpenInfo { FunctionOpenInfos = { { 2, true }, { 4, true } } });
        Assert.True(desk.Ui.Open(new Holder(new FunctionEntryHud(desk.Game(null!, state, data)))));
        // Only the width changes while the widget stays open. The right edge must first lie
        // between 1824 and 1920 and then between 2304 and 2400, so a place worked out once for the
        // first width fails.
        foreach (int width in (int[])[1920, 2400])
        {
            desk.Host.Input.ScreenSize = new Vector2(width, 1080);
            desk.Frame();
            desk.Host.Frame(1);
            Assert.InRange(desk.Layer.FindNamed("SelectFunction_ClickEvent")!.Rect!.Corners.C.X, width - 96, width);
        }
    }

    /// <summary>
    /// The server answers whatever it hears with the same id and an empty body, which is enough to
    /// get in. The text BASE: must then still be readable although the prefab of the small map is
    /// absent. Disposal runs backwards, so the player is gone before his content folder is.
    /// </summary>
    [Fact]
    public void A_missing_piece_of_the_main_screen_costs_only_itself()
    {
        using var content = new ContentWithout("ui/prefabs/ui_sys_main_minimapwidget.json");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address, content: content.Folder);
        player.Enter();
        player.Read("BASE:");
    }

    /// <summary>
    /// Here the prefab of the whole panel is absent, and ATTACK has to turn up among the plainly
    /// drawn words instead.
    /// </summary>
    [Fact]
    public void Where_nobody_drew_a_main_screen_there_is_the_plain_one()
    {
        using var content = new ContentWithout("ui/prefabs/ui_sys_mainpanel.json");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address, content: content.Folder);
        player.Enter();
        player.Until(() => player.Plain.Any(said => said.Text == "ATTACK"), "there is no main screen at all");
    }

    [Fact]
    public async Task No_button_of_the_main_screen_lies_under_another()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var state = new WorldState(() => 0) { SceneEntry = 101 };
        state.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1, MovementInfo = new() } });
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, state, data);
        game.Player.Select(7);
        state.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster };
        Assert.True(desk.Ui.Open(new MainHud(game)));
        desk.Frame();
        // PlaceOf gives null for a button that no finger can reach. The query is evaluated afresh
        // at each use, and it names parent and button so that a failure tells which one is
        // covered.
        IEnumerable<string> Covered() => desk.Seen<Button>().Select(button => button.Object)
            .Where(button => Desk.PlaceOf(desk.Host, button) is null).Select(button => $"{button.Parent!.Name}/{button.Name}");
        // What has no picture yet lets the finger through.
        desk.Wait(1000, () => !Covered().Any());
        Reader.AllIsWell(Covered());
        // Without a lower limit a screen with no buttons at all would pass the check above. At
        // least two for each slot of the bar must be seen.
        Assert.InRange(desk.Seen<Button>().Count(), 2 * SharedRules.BarSlots, 100);
    }

    /// <summary>It becomes more than twice as large as its place.</summary>
    [Fact]
    public async Task The_picture_of_the_bag_leaves_the_button_below_it_free()
    {
        // The prefab puts the button into the lower half of the entry and the picture named Sign
        // into the upper half, so a picture that outgrows its half reaches down over the button.
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            { "nodes": [{ "c": [{ "t": "box", "btn": [1], "txt": [2], "img": [3] }] },
              { "p": 0, "rt": [0, 0, 1, 0.5, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "img" }, { "t": "btn" }] },
              { "p": 1, "rt": [0, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "txt", "ha": 2, "va": 512 }] },
              { "n": "Sign", "p": 0, "rt": [0, 0.5, 1, 1, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "img" }] }] }
            """, "ui_sys_mainfunctionmenu_listwidget");
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        desk.Ui.Open(new MainFunctionMenuPanel(game));
        // Until the picture has its sprite there may be nothing in the way, and the touch would
        // prove little.
        desk.Until(() => desk.Seen<Picture>().Any(sign => sign is { Object.Name: "Sign", Sprite: not null }));
        desk.Touch("Backpack");
        Assert.Equal("UI_Sys_BagPanel", desk.Opened);
    }

    /// <summary>
    /// 1 of 1000 is 0.1% and is raised to 1%, while 995 of 1000 is 99.5% and is cut to 99%, not
    /// rounded to 100%. With a maximum of 0 the answer is 0% and no division may fail.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "0%")]
    [InlineData(1, 1000, "1%")]
    [InlineData(995, 1000, "99%")]
    [InlineData(1000, 1000, "100%")]
    [InlineData(0, 1000, "0%")]
    public void The_living_never_show_nothing_and_the_hurt_never_all(long hp, long most, string text) =>
        Assert.Equal(text, TargetAvatarInfoHud.HpPercent(hp, most));

    [Fact]
    public async Task The_main_screen_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Plainhud");
        desk.Open(new MainHud(desk.Game));
        desk.End();
    }

    [Fact]
    public async Task A_fight_in_company_is_told_on_any_main_screen()
    {
        const int Effects = 6001;
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Plainfighter");
        UiContext game = desk.Game;
        WorldEntity self = game.World.Self!;
        // Six buffs share five effects: the ids run from 6001 to 6005, and the sixth buff is 6001
        // again under a guid of its own. So the same effect has to be shown twice.
        for (int i = 0; i < 6; i++)
            self.Buffs[i] = new BuffInfo { BuffGuid = i, ConfigId = Effects + i % 5, PileCount = 2, SourceId = self.Uid };
        desk.Open(new MainHud(game));
        desk.Desk.Tap("BuffSelect_DragBtn");
        // Each kind gets its own uid, 70 plus the kind, and is looked at while it is the target.
        // The earlier ones stay in the world.
        foreach (int kind in new[] { WorldEntity.Monster, WorldEntity.Npc, WorldEntity.Player })
        {
            var other = new WorldEntity
            {
                Uid = 70 + kind, Kind = kind, TemplateId = 2001, Name = "Other", Level = 3, Hp = 2, MaxHp = 5
            };
            other.Buffs[1] = new BuffInfo { BuffGuid = 1, ConfigId = Effects };
            game.World.Entities[other.Uid] = other;
            game.Player.Select(other.Uid);
            desk.Look();
        }
        // The party holds the player and one more member. The version goes up together with it, so
        // that whatever compares the number notices the new party.
        var party = new TeamTotalDetailInfo();
        party.MemberList[self.Uid] = new TeamMemberDetailInfo { Guid = self.Uid, Name = self.Name, Job = Warden };
        party.MemberList[2] = new TeamMemberDetailInfo { Guid = 2, Name = "Wick", TeamIndex = 1 };
        (game.World.Social.Party, game.World.Social.Version) = (party, game.World.Social.Version + 1);
        game.World.Social.FriendRequests.Add(9);
        desk.Desk.Seen<Toggle>().Last(tab => tab.Object.Name == "Tabs").On = true;
        desk.Look();
        // Death comes last, so that the screen is looked at once more with effects, target and
        // party still in place.
        self.Dead = true;
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Clearing the list alone would not last, because Load asks the service again. The service is
    /// therefore emptied before the loading starts.
    /// </summary>
    private static Turn NobodyAsksAnyMore => now =>
    {
        now.Game.World.Social.FriendRequests.Clear();
        now.Server.Services["FriendService.fetchApplicants"] = null;
        now.Game.Get<Friends>().Load();
    };

    /// <summary>The stick takes presses there, too, and leaves taps to the world.</summary>
    private static Turn WhereNothingIsSeenATapBelongsToTheWorld => now =>
    {
        now.Desk.Wait(100);
        // Touch areas and empty labels draw nothing, so they cannot justify taking a tap.
        Graphic[] seen = [.. now.Desk.Seen<Graphic>().Where(part => part is not (TouchArea or Label { Text.Length: 0 }))];
        // Walks over 1920 by 1080 in squares of ten and tries the middle of each: i = 0 gives (5,
        // 5), i = 193 gives (15, 15), and the last gives (1915, 1075).
        for (int i = 0; i < 192 * 108; i++)
        {
            var at = new Vector2(i % 192 * 10 + 5, i / 192 * 10 + 5);
            // A point passes if nothing is hit there, if the stick is hit, or if some visible
            // graphic covers it. That graphic need not belong to the object that was hit.
            if (now.Desk.Host.Screen.Hit(at) is { } hit && hit.Get<JoyStickTouch>() is null)
                Assert.True(Array.Exists(seen, part => part.Object.Rect!.Contains(at)), $"{hit.Name} takes a tap at {at}");
        }
    };

    private static Turn AFingerLeadsHerUntilItLeaves => now =>
    {
        var (desk, input) = (now.Desk, now.Desk.Host.Input);
        var walk = new Wish(MessageId.Walk, new WalkReq());
        // The stick must be there to be pressed before the finger comes down.
        desk.Until(() => desk.Host.Screen.Hit(new(250, 250)) is not null);
        input.Press(1, new(250, 250));
        // A frame between press and move lets the press be taken in at its own place, from which
        // the push of 170 upwards is measured.
        desk.Frame();
        input.Move(1, new(250, 420));
        // Pushing the stick up must lead her north, towards greater Z, by more than one unit.
        desk.Until(() => now.Game.Player.Position.Z > Here.Z + 1);
        // The thumb shows the way, as far as its ring lets it.
        Quad thumb = Assert.Single(desk.Seen<Picture>(), picture => picture.Object.Name == "Thumb").Object.Rect!.Corners;
        // The middle of the thumb must have risen at least 50 above the press, but not beyond the
        // finger.
        Assert.InRange((thumb.A.Y + thumb.C.Y) / 2, 300, 420);
        input.Release(1, new(250, 420));
        // The last walking message the server heard must be the one that says she has stopped.
        desk.Until(() => now.Listen(walk) is [.., var last] && last.Contains("\"bStop\": true", StringComparison.Ordinal),
            "She walks on.");
        for (int i = 0; i < 20; i++)
            desk.Frame();
        // Twenty frames after the release, at least a start and a stop have been sent. The upper
        // limit fails a stick that sends a message in every frame or goes on sending after the
        // release.
        Assert.InRange(now.Listen(walk).Count, 2, 6);
    };
}
