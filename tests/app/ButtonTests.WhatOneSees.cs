using System.Numerics;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Which pictures stand beside which words.</summary>
public sealed partial class ButtonTests
{
    /// <summary>
    /// Words and pictures in their order. A frame is called by its colour, and at last come the figures that stand in a window.
    /// </summary>
    public static readonly TheoryData<string, string, string> Pictures = new()
    {
        { Bag, "",
            "| coin_white | 9,999 | coin_orange | 150 | coin_gold | 9,999 | green | sword_blue | icon_equip_002 "
                + "| icon_equip_003 | icon_equip_004 | icon_equip_006 | icon_equip_006 | ash | boots_brown | Items | ... | ash "
                + "| apple_red | 5 | green | potion_orange | 7 | ash | potion_blue | 9 | sign_lock | Items |" },
        { Bag, "Equip", "| Equip | ash | sword_brown | ash | boots_brown | green | sword_blue | Equip | ... | body_warden_f |" },
        { Bag, "5? > 7", "| green | potion_orange | Honeyclover Tea |" },
        { Bag, "7 > " + Desk.Beside + " > 5", "| ash | apple_red | Apple Slice |" },
        { WornBoots, "", "| ash | boots_brown | Pier Boots |" },
        { Skills, "General? > I",
            "| job_warden | Warden | ... | sword_blue | Crescent Cut | ... | shield_gold | Stand Fast | ... | shield_blue "
                + "| Shield Bump | ... | heart_red | Harbour Heart | ... | boots_blue | Long Stride | ... | stone_brown "
                + "| Ground Thump | ... | coat_brown | Thick Skin |" },
        { Skills, "General", "| job_novice | Novice | ... | stick_orange | Whack | ... | stone_violet | Pebble Toss |" },
        { Skills, "Settings",
            "| stick_orange | Whack | Lv.2 | sign_check | stone_violet | Pebble Toss | Lv.1 | Skill bar | 1 | stick_orange "
                + "| Lv.2 | 2 | wind_green | Lv.1 | 3 | 4 |" },
        { Stats, "Stats", "| job_warden | Ann | Warden | ... | character_icon_shuxing_002 | Quickness |" },
        { Job + Novice, "Lampwright", "| job_warden_big | Warden | job_lampwright_big | Lampwright | ... | body_lampwright_f |" },
        { Mounts, "Mount_Btn #2",
            "| yellow | mount_803 | sign_clock | In Use | purple | mount_802 | In Use | blue | mount_801 | mount_thornfox |" },

        { "a merchant", "Shop > Tide Door",
            "| coin_gold | 9,999 | ... | Harbour Blade | green | sword_blue | Owned: 1 | coin_gold | 320 | Anvil's Pride "
                + "| blue | sword_green | coin_gold | 1,200 | Wick's Spare | purple | staff_green | coin_gold | 1,900 "
                + "| Tide Door | yellow | shield_violet | coin_gold | 4,800 | First Light | red | sword_orange | ... "
                + "| Total Price | coin_gold | 4,800 |" },
        { Trade, "Gear > Materials",
            "| coin_white | 9,999 | ... | ash | leaf_green | Moss Tuft | For Sale: 6 | coin_white | 30 | ash | drop_blue "
                + "| Puddle Drop | ... | green | lamp_gold | Lantern Glow | ... | blue | feather_white | Paper Feather |" },
        { Trade, "Materials > Moss Tuft",
            "| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | Buy | ash | leaf_green | 3 | Moss Tuft | coin_white | 40 |" },
        { Trade, "Sell",
            "| ash | leaf_green | 3 | Moss Tuft | coin_gold | 30 | ... | ash | leaf_green | 3 | Moss Tuft | coin_white | 40 "
                + "| ... | sign_plus | Choose at the right | Pending Listing | sign_lock | Locked | What you could sell "
                + "| ash | apple_red | 5 | green | potion_orange | 7 | green | sword_blue |" },
        { Auctions, "World Auction",
            "| ash | leaf_green | Bid Placed | Moss Tuft | ... | coin_white | 50 | Now | coin_white | 100 | Highest Bid | blue "
                + "| gem_blue | Harbour Stone | ... | coin_white | 50 | Now | coin_white | 100 | Bid | ash | leaf_green |" },
        { Raffle, "", "| ticket_gold | 0 | coin_orange | 150 | ... | ticket_gold | x2 | ... | ticket_gold | x10 |" },
        { Raffle, "Auto Buy > Draw 10 Times", "| lottery_icon_02 | 14 | ... | ash | leaf_green | 3 |" },

        { Friends + Whispered, "Emil", "| Emil | Soup? | job_warden | 60 | Ann | Yes! |" },
        { Chat + Whispered, "Nearby", "| Ann | job_warden | Yes! |" },
        { Mail, "Mail > Basket > Parcel",
            "| sign_letter | News | Permanent | sign_letter | Basket | Permanent | sign_gift | sign_letter | Parcel "
                + "| Permanent | sign_gift | sign_letter | Box | Permanent | sign_check | ... | ash | apple_red | 6 | Claim |" },
        { Mail, "Mail > Parcel > Basket", "| green | potion_orange | 6 | Claim |" },

        { Guild, "Guild Home",
            "| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | guild_icon_activity_c | Activity | ... "
                + "| job_lampwright | 9 | Guild master | Hilda | ... | coin_violet | Guild Funds | 11 | hand_green "
                + "| Contribution | 12 | crate_brown | Supplies | 13 | hammer_violet | Auction Goods |" },
        { Guild, "Guild Member", "| job_stormwarden | Gero | ... | job_lampwright | Hilda |" },
        { Guild + Alone, "Terns? > Level",
            "| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | ... | guild_ground_blue "
                + "| guild_wave | Rams | ... | Request sent | sign_flag | Full | ... | guild_ground_violet | guild_ram "
                + "| sign_star | sign_star | Terns |" },
        { Guild + Alone, "Terns? > Gulls",
            "| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | Lv.13 |" },

        { Quests, "[Favour] Soup for the Lamplighter > [Story] Something for the Kettle",
            "| Rewards | ash | star_gold | 160 | ash | star_blue | 90 | ash | coin_gold | 120 | ash | apple_red | 10 | green "
                + "| potion_orange | 4 |" },
        { Quests, "[Favour] Soup for the Lamplighter", "| ash | coin_gold | 210 | blue | bowl_violet | 2 |" },
        { "whoever takes a quest in", "", "| npcdialog_icon_taskfinish | [Story] Something for the Kettle |" },
        { "a quest's talk", "Skip", "| npcdialog_icon_chat | Very lifelike. |" },
        { "a song", "Normal_ClickEvent", "| season_img_play_notehover04 |" },
        { Menu, "",
            "| main_icon_bag_01 | Backpack | main_icon_job_011 | Character | main_btn_menu_skill | Skills | main_icon_task_01 "
                + "| Quests | main_icon_team_01 | Party | main_btn_menu_guild | Guild | main_icon_friend_00 | Friends | ... "
                + "| main_icon_trade | Trade | main_icon_auction_01 | Auction | main_btn_menu_exterior | Wardrobe |" },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class Seeing(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(Pictures), MemberType = typeof(ButtonTests))]
        public Task Each_has_his_own_picture_beside_his_name(string where, string taps, string seen) =>
            new ButtonTests(world).SeeAsync(where, taps, seen);

        [Theory]
        [InlineData(Bag, "Equip", "Equip")]
        [InlineData(Skills, "General", "Skills, General")]
        [InlineData(Skills, "Settings > Whack", "Settings, Whack")]
        [InlineData(Mounts, "", "Mount")]
        [InlineData("a merchant", "Shop > Tide Door", "Weapons, Tide Door")]
        [InlineData("a merchant", "Shop > Clothes", "Clothes, Straw Hat")]
        [InlineData(Trade, "Materials", "Trade Exchange, Buy, Materials")]
        [InlineData(Trade, "Sell", "Trade Exchange, Sell")]
        [InlineData(Auctions, "World Auction", "Auction, World Auction")]
        [InlineData(Mail, "Mail > Parcel", "Mail, System, Parcel")]
        [InlineData(Mail, "Mail > Guild > Old", "Mail, Guild, Old")]
        [InlineData(Friends + Whispered, "Emil", "Recent, Emil")]
        [InlineData(Friends + Whispered, "Friends > Emil", "Friends, Emil")]
        [InlineData(Strangers, "", "Requests")]
        [InlineData(Strangers, "Recommended Friends", "Recommended Friends")]
        [InlineData(Chat + Whispered, "Whisper", "Whisper")]
        [InlineData(Guild, "Guild Member", "Guild Member")]
        [InlineData(Guild + Alone, "Terns? > Gulls", "Join a guild, Gulls")]
        [InlineData("UI_Sys_InviteFriendPanel", "Guild", "Guild")]
        [InlineData(Quests, "[Favour] Soup for the Lamplighter", "[Favour] Soup for the Lamplighter")]
        [InlineData(Main, "Party", "Party")]
        public Task One_sees_what_one_has_chosen(string where, string taps, string chosen) =>
            new ButtonTests(world).SeeChosenAsync(where, taps, chosen);

        /// <summary>Where a red dot is, and how much waits if it says so.</summary>
        [Theory]
        [InlineData(Main, "", "Menu, 1")]
        [InlineData(Main + Poor, "(nobody asks any more)", "")]
        [InlineData(Mail, "Mail", "Friends, Mail, System")]
        [InlineData(Mail, "Mail > Guild", "Friends, Mail, Guild")]
        [InlineData(Friends, "", "+  Add Friends")]
        [InlineData(Strangers, "", "Requests")]
        [InlineData(Stats, "", "Stats")]
        [InlineData(Skills, "", "I")]
        public Task One_sees_where_something_waits(string where, string taps, string places) =>
            new ButtonTests(world).SeeDotsAsync(where, taps, places);

        /// <summary>What is faint from the last tap on, and what isn't any more.</summary>
        [Theory]
        [InlineData(Stats, "Stats > Plus", "", "Minus")]
        [InlineData(Stats, "Stats > Plus > Minus", "Minus", "")]
        [InlineData(Bag, "7 > Dismantle > Max", "Plus", "Minus")]
        [InlineData("a merchant", "Shop > Tide Door > Max", "", "MinusBtn_ClickEvent")]
        [InlineData("a cook", "First something for bruises. > Brave Bun > Max", "AddBtn_ClickEvent", "MinusBtn_ClickEvent")]
        [InlineData("a diary", "Open > Right_Btn", "Dot", "Left_Btn, Dot")]
        [InlineData("a diary", "Open > Right_Btn > 3? > Right_Btn", "Right_Btn, Dot", "Dot")]
        [InlineData(Strangers, Search + " > Request", "Apply_Btn", "")]
        [InlineData(Mounts, "Mount_Btn #3 > Mount_Btn #1", "Btn", "")]
        public Task One_sees_what_cannot_be_done(string where, string taps, string faint, string clear) =>
            new ButtonTests(world).SeeFaintAsync(where, taps, faint, clear);

        /// <summary>Whether something is folded or not, and which way it is sorted.</summary>
        [Theory]
        [InlineData(Main, "", "left")]
        [InlineData(Main, "Fold", "right")]
        [InlineData(Stats, "Stats", "down, down, down")]
        [InlineData(Stats, "Stats > Fold_Btn #1", "right, down, down")]
        [InlineData(Quests, "", "up, up")]
        [InlineData(Quests, "Available Quests", "up, down")]
        [InlineData(Guild + Alone, "Terns? > Level", "down")]
        [InlineData(Guild + Alone, "Terns? > Level > Level", "up")]
        public Task Arrows_point_the_right_way(string where, string taps, string ways) =>
            new ButtonTests(world).SeeArrowsAsync(where, taps, ways);
    }

    [Theory]
    [InlineData("", "| Ann | Lv.7 | ... | Cleo | Lv.9 |")]
    [InlineData("New", "| novice_male | Male | novice_female | Female |")]
    public async Task Men_and_women_stand_on_their_own_cards(string taps, string seen)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Dictionary<object, string> pictures = Named(desk);
        Characters(desk, data, []);
        Tap(desk, taps);
        See(desk, pictures, seen);
    }

    private async Task SeeAsync(string where, string taps, string expected)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Dictionary<object, string> pictures = Named(desk);
        Tap(desk, data, where, taps);
        See(desk, pictures, expected);
    }

    private static void See(Desk desk, Dictionary<object, string> pictures, string expected)
    {
        string seen = "";
        desk.Wait(2000, () => Follow(seen = Look(desk, pictures), expected.Split(" ... ")));
        Assert.True(Follow(seen, expected.Split(" ... ")), $"One sees: {seen}");
        Reader.Look(desk);
    }

    /// <summary>All that is marked as chosen is called by the first word on it.</summary>
    private async Task SeeChosenAsync(string where, string taps, string chosen)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        var marks = new HashSet<object>();
        desk.Ui.Assets.Sprite("card_on", picture => marks.Add(picture));
        desk.Ui.Assets.Texture("guild_tab", picture => marks.Add(picture));
        desk.Until(() => marks.Count == 2);
        Tap(desk, data, where, taps);
        bool Marks(Graphic part) => part is { Hidden: false, Color.A: > 0 } && part switch
        {
            Picture { Sprite: { } sprite } => marks.Contains(sprite),
            RawPicture { Texture: { } texture } => marks.Contains(texture),
            _ => false,
        };
        static Vector2 Middle(Label label) => (label.Object.Rect!.Corners.A + label.Object.Rect.Corners.C) / 2;
        string Name(Graphic mark) => desk.Seen<Label>()
            .Where(label => label.Text.Length > 0 && mark.Object.Rect!.Contains(Middle(label)))
            .Select(label => Wording.Bare(label.Text)).FirstOrDefault("nothing");
        string seen = "";
        desk.Wait(2000, () => (seen = string.Join(", ", desk.Seen<Graphic>().Where(Marks).Select(Name))) == chosen);
        Assert.Equal(chosen, seen);
    }

    private async Task SeeDotsAsync(string where, string taps, string places)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Tap(desk, data, where, taps);
        string seen = "";
        desk.Wait(2000, () => (seen = string.Join(", ", desk.Seen<UiRedDot>().Select(dot => string.Join(' ',
            dot.Object.Parent!.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 })
                .Select(label => label.Text).DefaultIfEmpty(dot.Object.Parent.Name))))) == places);
        Assert.Equal(places, seen);
    }

    private async Task SeeArrowsAsync(string where, string taps, string ways)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        var arrows = new Dictionary<Sprite, Vector2>();
        desk.Ui.Assets.Sprite("fold", picture => arrows[picture] = -Vector2.UnitX);
        desk.Ui.Assets.Sprite("sign_chevrondown", picture => arrows[picture] = -Vector2.UnitY);
        desk.Until(() => arrows.Count == 2);
        Tap(desk, data, where, taps);
        string Way(Picture arrow)
        {
            Vector2 way = Vector2.TransformNormal(arrows[arrow.Sprite!], arrow.Object.Rect!.World);
            return MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X < 0 ? "left" : "right" : way.Y < 0 ? "down" : "up";
        }
        string seen = "";
        desk.Wait(2000, () => (seen = string.Join(", ", desk.Seen<Picture>()
            .Where(part => part is { Hidden: false, Sprite: { } sprite } && arrows.ContainsKey(sprite)).Select(Way))) == ways);
        Assert.Equal(ways, seen);
    }

    private async Task SeeFaintAsync(string where, string taps, string faint, string clear)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Dictionary<SceneObject, bool> Faint() => desk.Seen<Graphic>().Where(part => part.Color.A > 0)
            .ToDictionary(part => part.Object, part => part.Color.A < 1);
        Dictionary<SceneObject, bool> before = [];
        Open(desk, data, where);
        Tap(desk, taps, last: what =>
        {
            desk.Until(() => desk.Offers(what));
            desk.Wait(20);
            before = Faint();
            desk.Touch(what);
        });
        (string, string) seen = default;
        desk.Wait(2000, () =>
        {
            string Became(bool faint) => string.Join(", ", Faint()
                .Where(part => part.Value == faint && before.TryGetValue(part.Key, out bool was) && was != faint)
                .Select(part => part.Key.Name));
            return (seen = (Became(true), Became(false))) == (faint, clear);
        });
        Assert.Equal((faint, clear), seen);
    }

    [Theory]
    [InlineData(Bag)]
    [InlineData(Mounts)]
    public async Task A_figure_turns_with_the_finger(string where)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, where);
        desk.Until(() => desk.Seen<UiModelPreview>().Any());
        desk.Host.Frame(1);
        Quad corners = desk.Seen<UiModelPreview>().First().Object.Rect!.Corners;
        Vector2 middle = (corners.A + corners.C) / 2;
        Quaternion Turned() => desk.Host.Scene.Root.FindNamed("turn")!.Placement.LocalRotation;
        Quaternion before = Turned();
        desk.Host.Input.Press(0, middle);
        foreach (Vector2 way in (Vector2[])[new(0, 50), new(0, 100)])
        {
            desk.Host.Input.Move(0, middle + way);
            desk.Frame();
        }
        Assert.Equal(before, Turned());
        desk.Host.Input.Move(0, middle + new Vector2(100, 100));
        desk.Frame();
        Assert.NotEqual(before, Turned());
    }

    /// <summary>All pictures that tell something; edges and grounds don't.</summary>
    private static Dictionary<object, string> Named(Desk desk)
    {
        var pictures = new Dictionary<object, string>();
        string[] small = Files("icons/*", "ui/sprites/*icon*", "ui/sprites/sign_*", "ui/sprites/main_btn*",
                "ui/sprites/season_img_play*"),
            large = Files("icons/guild_*", "icons/job_*_big", "ui/textures/novice_*",
                "ui/sprites/common_bg*", "ui/sprites/sign_*");
        foreach (string name in small)
            desk.Ui.Assets.Sprite(name, picture => pictures[picture] = Short(name));
        foreach (string name in large)
            desk.Ui.Assets.Texture(name, picture => pictures[picture] = Short(name));
        desk.Until(() => pictures.Count == small.Length + large.Length);
        return pictures;
    }

    private static string Short(string name) =>
        name.StartsWith("common_", StringComparison.Ordinal) ? name.Split('_')[^1] : name;

    private static string[] Files(params string[] like) => [.. like
        .SelectMany(one => Directory.GetFiles(ServerFixture.Content, one + ".png")).Select(Path.GetFileNameWithoutExtension)!];

    private static string Look(Desk desk, Dictionary<object, string> pictures)
    {
        IEnumerable<string?> shown = desk.Seen<Graphic>().Select(part => part switch
        {
            Label label => Wording.Bare(label.Text),
            Picture { Sprite: { } sprite } => pictures.GetValueOrDefault(sprite),
            RawPicture { Texture: { } texture } => pictures.GetValueOrDefault(texture),
            _ => null,
        });
        IEnumerable<string?> figures = desk.Host.Scene.Root.Children.Where(stage => stage.Name == "ui model stage")
            .Select(stage => stage.FindNamed("turn")!.Children is [.., var figure] ? figure.Name : "");
        return $"| {string.Join(" | ", shown.Concat(figures).Where(one => !string.IsNullOrEmpty(one)))} |";
    }
}
