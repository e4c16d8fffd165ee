using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one reads: before one says yes, and after the server has said what it thinks of it.</summary>
public sealed partial class ButtonTests
{
    /// <summary>From the last tap on the server has nothing more of all that it lists.</summary>
    private const string Gone = ", and gone";

    private const string Search = "Recommended Friends > A player's full name > 'Cleo' > Search_Btn";

    /// <summary>What one reads, in this order; at last what is said in passing. Three dots stand for other words.</summary>
    public static readonly TheoryData<string, string, string> Answers = new()
    {
        { Trade, "Materials > Moss Tuft > Buy_Btn",
            "| Sell | Back | 3 | Moss Tuft | 30 | Buy | 3 | Moss Tuft | 40 ... (40 Zeze each) | 1 | 1/1 |" },
        { Trade, "Gear > Harbour Blade > Buy_Btn", "Buy Harbour Blade for 40 Zeze?" },
        { Trade + Gone, "Materials > Moss Tuft > Buy_Btn > Confirm", "Nobody sells this ... Bought" },
        { Trade + Gone + Refused, "Materials > Moss Tuft > Buy_Btn > Confirm",
            "Nobody sells this ... That isn't possible here." },
        { Trade, "Materials > Item name > 'Moss' > Confirm", "| Item name | Moss Tuft | For Sale: 6 | 30 | 1/1 |" },
        { Trade, "Materials > For sale only", "| Moss Tuft | For Sale: 6 | 30 | Harbour Stone | For Sale: 6 | 30 | 1/1 |" },
        { Trade + Gone, "Materials > 30? > Free", "| Moss Tuft | For Sale: 0 | No price |" },
        { Trade, "Materials > 1/2 > '2' > Confirm > 2/2? > Left_Btn", "| Puddle Drop | ... | 1/2 |" },
        { Trade, "Materials > Moss Tuft > 1/2? > Right_Btn > 2/2? > Left_Btn", "| 1/2 |" },
        { Trade, "Materials > 1/2? > Right_Btn > 2/2? > Right_Btn", "already on the last page" },
        { Trade, "Materials > 1/2? > Left_Btn", "already on the first page" },
        { Trade, "Auction > World Auction? > Trade Exchange",
            "| Auction | 9,999 | Buy | Use | ... | 1/1 | Silver comes from what you sell here. | Free |  |" },
        { Trade, "Sell > 7",
            "(2/3) ... | For Sale: 16m | Choose at the right | Pending Listing | Locked | ... "
                + "| Price per Honeyclover Tea (Zeze) | 20 | 2/2 |" },
        { Trade + Gone, "Sell > 7 > Confirm > Confirm", "(0/3) ... Listed" },
        { Trade + Gone, "Sell > Moss Tuft > Confirm", "(0/3) ... Taken back" },
        { Trade + Gone + Refused, "Sell > Moss Tuft > Confirm", "(0/3) ... That isn't possible here." },
        { Auctions, "World Auction > Bid",
            "| Moss Tuft | 00:16: ... | 50 | Now | 100 | Highest Bid | ... | 100 | Now | 200 | Bid |"
                + " ... Your bid for Moss Tuft: | 210 | 3/4 |" },
        { Auctions + Gone, "World Auction > Bid > Confirm", "no World Auctions ... Bid Placed" },
        { Auctions + Gone + Refused, "World Auction > Bid > Confirm", "no World Auctions ... That isn't possible here." },
        { Auctions, "World Auction > 1/2? > Right_Btn > 2/2? > Left_Btn", "| 1/2 |" },
        { Auctions + Alone, "World Auction > Bid? > Guild Auction", "Join a guild" },
        { Raffle, "Draw 10 Times",
            "Draw 40 more times ... | x10 | ... 30/120 ... Not enough Raffle Ticket X10. Spend Sun Pennies 150" },
        { Raffle, "Auto Buy > Draw 10 Times", "Congrats ... | 14 | ... | 3 | ... Draw 10 More Times | x10 |" },
        { Raffle + Refused, "Auto Buy > Draw 10 Times", "That isn't possible here." },
        { Raffle + Poor, "Auto Buy > Draw 2 Times", "Insufficient" },
        { Raffle + Poor, "Auto Buy > Draw 10 Times", "Not enough draws" },
        { "a cook", "First something for bruises. > Brave Bun",
            "| Whispercap Soup | 55 | ... | Brave Bun\n ... | Daily Purchase Limit | 5 | Quantity | 1 |" },
        { "a cook", "First something for bruises.", "| Brave Bun | Remaining: 5 | 40 |" },
        { "a merchant", "Shop > Harbour Blade > AddBtn_ClickEvent",
            "| Harbour Blade | Owned: 1 | 320 | ... Harbour Blade\n ... Quantity | 2 | ... | 640 | Buy" },

        { Mail, "Mail > News", "| Older | ... | News | ... 6/150 ... | News | The harbour office is glad" },
        { Mail, "Mail > Parcel", "| Parcel | Hey, ... | 6 | Claim |" },
        { Mail + Gone, "Mail > Parcel > Claim All", "0/150" },
        { Mail, "Mail > Parcel > Delete All > Confirm",
            "Guild | News | Permanent | Basket | Permanent | Parcel | Permanent | ... 3/150 | ... | Claim All | Parcel |" },
        { Mail + Refused, "Mail > Old > Delete", "| Old | ... 6/150 ... failed" },
        { Mail, "Mail > News > Parcel > Claim > ... > Basket > Claim > ... > Claim All", "No mail to claim" },
        { Mail, "Mail > Old? > Delete All > Confirm > ... > Delete All > Confirm > ... > Delete All",
            "2/150 ... No mail to delete" },
        { Friends, "Friends > Search for a friend > 'Emil' > Search_Btn", "Add Friends | Emil | Lv.31 | Emil |" },
        { Friends, "Friends > Avatar_Btn", "| Ben | Lv.12 | Emil | Lv.31 | ... | Emil | Emil | Cancel | Unfriend |" },
        { Friends + Gone, "Friends > Avatar_Btn > Unfriend", "No friends yet ... unfriended Emil." },
        { Friends + Refused, "Friends > Avatar_Btn > Unfriend", "| Emil | ... | Refused" },
        { Strangers, Search, "| Cleo | Lv.0 | Request |  |" },
        { Strangers, Search + " > Request", "Applied ... request sent" },
        { Strangers + Refused, Search + " > Request", "| Request | Refused" },
        { Strangers + Gone, Search, "not found" },
        { Strangers + Gone, "Requests > Refuse", "No new friend requests" },
        { Strangers + Refused, "Requests > Refuse", "Refused" },

        { Guild, "Guild Home?",
            "| Gulls | Lv.6 | Members | 2/33 | Prestige | 15 | Joining | Approval Required | Number | 70007 | ... "
                + "| Fish on Fridays | Guild Funds | 11 | Contribution | 12 | Supplies | 13 | Auction Goods | 14 |" },
        { Guild, "Guild Member > Gero?",
            "| 2 | / | 33 | Online | 1 | / | 2 | ... Gero | Member | Stormwarden | 4 | 21 | 22 "
                + "| Online | Hilda | ... | 2 hours ago |" },
        { Guild, "Guild Member > Search for a member > 'HIL'", "Last seen | Hilda |" },
        { Guild, "Guild Member > Invite > 'Cleo' > Confirm", "Invited Cleo." },
        { Guild + Refused, "Guild Member > Invite > 'Cleo' > Confirm", "That isn't possible here." },
        { Guild + Gone, "Guild Member > Invite > 'Cleo' > Confirm", "Nobody is called Cleo." },
        { Guild + Alone, "Create Guild > 2 to 7 letters > 'Terns' > Create Guild", "Founder's Seal X1" },
        { Guild + Alone, "Create Guild > 2 to 7 letters > 'T' > Create Guild", "| T | 1/7 | ... too short" },
        { Guild + Alone, "Terns?",
            "| Rams | 12 | 1/9 | Active | Request sent | Full | 11 | 9/9 | Moderately Active | ... | Gulls | 13 | ... "
                + "| Terns | 10 | ... | Rams | Lv.12 | Come to the Rams! | Guild master | King of Rams | Prestige | 800 "
                + "| Needs | Lv.20 | Joining | Approval Required |" },
        { Guild + Alone, "Terns? > Level", "| Gulls | 13 | ... | Rams | 12 | ... | Full | 11 | ... | Terns | 10 |" },
        { Guild + Alone, "Terns? > Level > Level", "| Terns | 10 | ... | Full | 11 | ... | Rams | 12 | ... | Gulls | 13 |" },
        { Guild + Alone, "Terns > SearchTip_TInputField > 'Gull' > Search_Btn > Gulls? > Reset", "| Rams | ... | Terns |" },
        { Guild + Alone + Gone, "Terns > Apply", "no guild yet ... Request sent" },
        { Guild + Alone + Refused, "Terns > Apply", "That isn't possible here." },
        { Guild + Alone + Gone, "Rams > Withdraw > Confirm", "no guild yet" },
        { Guild + Alone + Gone, "Rams? > Apply to all of them", "no guild yet ... have been sent" },
        { Guild + Alone + Young, "Rams? > Apply to all of them", "Failed" },

        { Stats, "Stats > Plus #1 > Plus #1",
            "Base Stats | Might | +2 | 11 | ... remaining: 18 | Cost | ... | Bonus | 3 | 8 +2 | 1 | Quickness | Bonus | 11 "
                + "| 1 | 1 |" },
        { Stats, "Stats > Plus > Confirm", "remaining: 20 ... raised" },
        { Stats, "Stats > Plus > (he presses the back key)", "No stat points have been allocated. Exit anyway?" },
        { Stats + Refused, "Stats > Plus > Confirm", "remaining: 19 ... | 1 +1 | ... That isn't possible here." },
        { Stats, "Stats > Plus > Reset", "remaining: 20 ... Reset succeeded" },
        { Stats + Poor, "Stats > Reset", "No points" },
        { Skills, "sign_plus > sign_plus > sign_plus", "| Points | 0 | ... | Thick Skin | 3/5 |" },
        { Skills, "General", "| Novice | Points | 0 | Whack | 2/5 | Pebble Toss | 1/5 |" },
        { Skills, "sign_plus > Confirm", "| Points | 3 | ... learned" },
        { Skills, "Settings > Whack", "put Whack there" },
        { Skills, "Settings > Whack?", "| Novice | Whack | Lv.2 | Pebble Toss | Lv.1 | ... | 1 | Lv.2 | 2 | Lv.1 | 3 | 4 |" },
        { Skills, "Skill_Btn", "| Thick Skin | Lv.1 | ... Next Level" },
        { Skills, "Skill_Btn > Full level", "| Thick Skin | Lv.5 |" },
        { Skills, "Skill_Btn #4",
            "| Warden | Points | ... Gives back 160 health. ... | Cooldown: 20s | Cost: SP*20 | Next Level | ... Gives back 192 "
                + "... Prerequisite Skill: Stand Fast LV.1 |" },
        { Skills, "Settings > Slot1", "| Whack | Lv.2 | Equipped |" },
        { Stats, "Stats > Plus > Close_Btn #1", "Exit" },
        { Mounts, "Mount_Btn #1", "| Great Moss Hog | Universal Mount | 30 hr 0 min | In Use |" },
        { Mounts, "Mount_Btn #2", "| Thornfox | Combat Mount | In Use |" },
        { Mounts, "Mount_Btn #3", "| Cloudram | Universal Mount | Use Mount |" },
        { Mounts + Poor, "Mount", "Please set" },
        { Bag, "Place #3", "| Equip | 3 | /100 |" },
        { Bag, "Organize > ... > Organize", "Organize Function is on cooldown" },
        { Bag, "5", "| Apple Slice | Owned | 5 | Gives back 60 Health\n" },
        { Bag, "5 > " + Desk.Behind + "ItemSelect_DragBtn #1", "| Organize |  |" },
        { Stats, "Stats",
            "| Ann | Warden | Base level | 60 | MAX | Job level | 50 | MAX | ID | 1001 | ... "
                + "| Base Stats | Might | 11 | Quickness | 12 | Vigour | 13 | Wit | 14 | Aim | 15 | Luck | 16 "
                + "| General Stats | Health | 111 | Spirit | 112 | Attack | 113 | Magic | 114 | Defence | 115 | Resistance | 116 "
                + "| Special | Accuracy | 117 | Dodge | 118 | Critical | 1.19% | Haste | 120 | Speed | 1.23 |" },
        { Stats + Young, "", "| Base level | 1 | 0/60 | Job level | 1 | 0/24 |" },
        { Job + Novice, "Lampwright", "| Warden | Lampwright | Lampwright | Lampwrights borrow light" },
        { Job, "Change job > Change job", "now a Stormwarden" },
        { Job + Refused, "Change job > Change job", "| Change job | ... | That isn't possible here." },
        { Job, "Change job", "| Change job | ... | Tap again to confirm" },
        { Boots, "Dismantle", "| Pier Boots | Feet · Boots | Owned | 1 | Dodge +3\n ... | Confirm | Tap Dismantle again" },
        { Job + Young, "Change job", "| Change job | ... | Needs Base Lv.30 and Job Lv.40." },

        { Song + Poor, "75%? > Claim", "100%" },
        { Song + Refused, "75%? > Claim", "Refused (code 5)" },
        { Song, "75%? > Lamps on the Water", "Find four notes" },
        { Song, "75%? > Everybody, Now", "not started yet" },
        { "a song", "Normal_ClickEvent > Note_ClickEvent > Play", "Performance Successful" },
        { "a song" + Refused, "Normal_ClickEvent > Note_ClickEvent > Play", "Not yet! Something" },
        { "a song", "Hint", "nearby" },
        { "a sapling", "See how it grows", "| Rain | 30 |" },
        { "a sapling", "See how it grows > Rain? > Sapling Status",
            "| 30/10 | Completed | Up to your knee | 30/30 | Completed | A place for a bird | 30/60 | Shade for two | 30/100 "
                + "| Unlocks when Growth reaches 60. |" },
        { "a quest's letter", "I've read it?", "To Ann, or ... 2,417 times ... | G., " },
        { "UI_Sys_TaskEnvelopePanel", "", "This certifies that Novice Ann has" },
        { "UI_Sys_BigMapPanel", "", "| Pebble Harbour | ... | 3 | 4 |" },
        { "a diary", "", "| Notes of a Ranger Who Was Bitten | Found in the ruin, " },
        { "a diary", "Open", "| A list of trees | Oak: proud. ... | 1 | The ruin, from the left | ... | 2 |" },
        { "a page of the story", "", "Long ago the harbour had no letter pillar." },
        { "a tune", "", "| 02:5" },
        { "a fall" + JustNow, "Revive", "| Revive in " },
        { "a fall", "Waiting to Revive?", "Waiting to Revive" },
        { Chat + Whispered, "Whisper > Emil", "| 1003 | Emil | Emil | Soup? |" },
        { Chat + Whispered, "Nearby > Avatar_Btn #2", "| Ben | 1003 | Emil | No new" },
        { Chat + Alone, "Guild", "Join a guild" },
        { Friends + Whispered, "Emil", "| 1003 | Lv.0 | Not a friend | Emil | Lv.31 | Emil | Lv.31 | ... | Emil | Soup? |" },
        { Friends + Whispered, "1003? > Friends > Recent", "| Not a friend | Emil |" },
        { "a quest's talk", "Next_Btn", "| Tobb Anvil | 'IF IT'S BLUNT" },
        { "UI_Sys_SetupPanel", "Pic_Switch #1", "| Music | 0% | Effects | 100% |" },
        { Menu, "Wardrobe", "Wardrobe is not unlocked" },
        { "UI_Sys_RozodMapPanel", "Clover Meadow", "Talk to" },
        { Quests, "[Favour] Soup for the Lamplighter",
            "Wick: Soup for the Lamplighter | Wick is cold. ... Whispercaps in the wood | 0/4 |" },

        { Stats, "| Might |? > Fold_Btn #1 > no | Might |? > Fold_Btn #1", "| Base Stats | Might |" },
        { Quests, "A Garden? > Available Quests > no A Garden? > Available Quests",
            "| Available Quests | [Favour] A Garden" },
        { Trade, "Materials? > Buy > no Materials? > Buy", "| Buy | ... | Materials |" },
        { Guild + Alone, "Terns > SearchTip_TInputField > 'l' > Return > no Terns? > 'ls' > Return > no Full? > Clear_Btn"
            + " > Terns? > 'Ram' > Return > no Terns?", "| Rams | 12 |" },
        { Friends, "Friends > Search for a friend > 'Emil' > Search_Btn > no Ben? > Clear_Btn #1", "| Ben | Lv.12 | Emil |" },
        { Strangers, Search + " > Cleo? > Clear_Btn", "No recommended friends" },
        { "a diary", "Open > Right_Btn > 3? > Right_Btn > 5? > Left_Btn", "| Day 12 | ... | 3 | ... | 4 |" },
        { Mail, "(144 letters come) > Mail", "150/150 ... Your mailbox is full and" },
        { Mail, "(140 letters come) > Mail", "146/150 ... Your mailbox is almost full" },
        { Bag, "(he has nothing to wear) > Place #3", "No suitable equipment" },
        { Main, "(he is a beginner) > AutoFight_ClickEvent", "Auto-Battle Function is not unlocked" },
        { "a song", "(he is elsewhere) > Hint", "(Pebble Harbour)" },
        { Song, "", "Unlocks Tomorrow ... Unlocks in 3 d" },
        { Main, "", "| Manual Combat | ... | Pebble Harbour | 3,4 | Ch. 3 |" },
        { Main, "AutoFight_ClickEvent", "| Auto-Battle |" },
        { Main + Young, "BASE:0%", "Base EXP: 0 /" },
        { Main + Young, "0%:JOB", "JOB EXP: 0 /" },
        { Trade, "Sell > 2/3)? > Locked", "Locked" },
        { Trade, "Sell > 2/3)? > Pending Listing", "from the list on the right" },
        { Auctions, "World Auction > 1/2? > Right_Btn > 2/2? > (the last page is sold) > Bid > Confirm",
            "Moss Tuft ... | 1/2 |" },
        { Guild + Alone, "Create Guild > 2 to 7 letters > 'Terns' > Create Guild > (he is in a guild) > Confirm",
            "You have already joined a guild" },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class Reading(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(Answers), MemberType = typeof(ButtonTests))]
        public Task One_is_told_how_it_is(string where, string taps, string told) =>
            new ButtonTests(world).ReadAsync(where, taps, told);
    }

    [Theory]
    [InlineData(Stats, "Stats > Plus", "remaining: 18")]
    [InlineData(Skills, "sign_plus", "| Thick Skin | 2/5 |")]
    [InlineData(Bag, "7 > Dismantle > Plus", "How many? | 3 |")]
    [InlineData("a merchant", "Shop > Harbour Blade > AddBtn_ClickEvent", "| 960 |")]
    [InlineData(Trade, "Materials > 1/2? > Right_Btn", "already on the last page")]
    [InlineData(Plain + Stats, "Stats > +", "(+2)")]
    [InlineData(Plain + Skills, "+", "Lv 2")]
    [InlineData(Plain + Bag, "Honeyclover Tea > Dismantle > +", "| 3 |")]
    public Task A_double_click_is_two_steps(string where, string taps, string told) => ReadAsync(where, taps, told, times: 2);

    private async Task ReadAsync(string where, string taps, string told, int times = 0)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, where.Replace(Gone, "", StringComparison.Ordinal));
        Tap(desk, taps, last: what =>
        {
            if (where.Contains(Gone, StringComparison.Ordinal))
                Empty();
            desk.Touch(what, times);
        });
        desk.Until(() => Follow($"| {Wording.Bare(desk.Read)} |", told.Split(" ... ")));
        Reader.Look(desk);
        ReadPlainly(desk);
    }

    private static bool Follow(string text, string[] words)
    {
        int at = 0;
        return Array.TrueForAll(words, word =>
        {
            int next = text.IndexOf(word, at, StringComparison.Ordinal);
            // Two texts have one line between them.
            at = next + word.Length - 1;
            return next >= 0;
        });
    }

    private void Empty()
    {
        var before = _world.Server.Reply;
        _world.Server.Reply = heard => Questions.Contains(heard.Id) ? (heard.Id, []) : before(heard);
        foreach (string list in (string[])["NameService.getUidByName", "FriendService.fetchFriendsInfo",
            "FriendService.fetchApplicants", "MailService.getUserMailList"])
            _world.Server.Services[list] = null;
    }

    [Theory]
    [InlineData("Mail > News")]
    [InlineData("Mail > Old? > Claim All")]
    public async Task What_was_read_is_not_new_any_more(string taps)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Tap(desk, data, Mail, taps);
        desk.Until(() => _world.Server.Calls.Any(call => call.Service == "MailService.setMailHaveRead"
            && MiniPack.Deserialize(call.Argument) is object?[] and [_, "new"]));
    }

    [Fact]
    public async Task Whoever_falls_sees_it_and_gets_up_each_time()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Bag);
        game.Ui.Open(new DeathPanel(game));
        // What he looked at is still there.
        desk.Touch("Close_Btn");
        for (int fall = 1; fall <= 2; fall++)
        {
            game.ReviveAt = DateTimeOffset.UnixEpoch.AddDays(fall);
            desk.Touch("Revive");
            Listen(0, null);
            Assert.Equal(fall, _heard.Count);
        }
        game.ReviveAt = null;
        desk.Until(() => !desk.Texts.Contains("Revive", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("UI_Sys_BigMapPanel", "OrrinMapPicture")]
    [InlineData("a song", "Hint")]
    public async Task Whoever_is_shown_a_place_goes_there(string where, string tap)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Tap(desk, data, where, tap);
        desk.Until(() => game.Player.OnHisWay);
    }

    [Fact]
    public async Task A_lost_note_is_found_where_it_hangs()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Main);
        WorldEntity? note = null;
        desk.Until(() =>
        {
            game.Get<SeasonEveClues>().Tick();
            note = game.World.Entities.Values.SingleOrDefault(somebody => somebody.IsLocal);
            return note is not null;
        });
        game.Get<Encounters>().Meet(note!.Uid);
        desk.Until(() => desk.Texts.Contains("note 5", StringComparison.Ordinal));
        Tap(desk, "Continue");
        desk.Until(() => !desk.Ui.Covers);
        game.Me.Activities.Value.ActivityInfo[117].ActivityParam.SeasonEve.ChapterInfo[2].Clues[201] = true;
        desk.Until(() =>
        {
            game.Get<SeasonEveClues>().Tick();
            return !game.World.Entities.ContainsKey(note.Uid);
        });
    }

    /// <summary>What one reads, and at last what was done there, step by step.</summary>
    [Theory]
    [InlineData("Log in", "Enter your account")]
    [InlineData("'Ann' > Log in", "Enter password")]
    [InlineData("'Ann' > Password_Input > 'wrong' > Log in", "| ***** | Log in | ... Wrong password")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Start",
        "Horizon | Server | here | Start | Other account | here | ... | Ann here, plays |")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Account_ClickEvent", "| Password | Log in | ... Ann here, gone")]
    [InlineData("'Ann' > Password_Input > 'secret' > Return > Start? > Return", "Ann here, plays")]
    [InlineData("Server_ClickEvent > 'there' > Confirm", "| there | ... | to there |")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Server_ClickEvent > 'there' > Confirm",
        "| Password | Log in | ... | Ann here, to there, gone |")]
    public async Task Whoever_logs_in_is_told_how_it_is(string taps, string told)
    {
        await Content;
        using var desk = new Desk();
        var done = new List<string>();
        AtTheDoor(desk, done);
        Tap(desk, taps);
        AwaitDone(desk, done, told);
    }

    [Theory]
    [InlineData("Cleo > Enter the world", "Could not enter ... Cleo plays")]
    [InlineData("Cleo? > Return", "| Ann plays |")]
    [InlineData("New > Male > 'Emma' > Return", "| Emma plays |")]
    [InlineData("Close", "|  | back |")]
    [InlineData("New > Male > Create", "Enter Character name")]
    [InlineData("New > Male > 'D' > Create", "length")]
    [InlineData("New > Male > 'Dora' > Create", "| Dora | Create | ... already in use")]
    [InlineData("New > Male > 'Emmaemmaemmaemma' > Create", "| Emmaemmaemmaem plays |")]
    public async Task Whoever_chooses_a_character_is_told_how_it_is(string taps, string told)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        var done = new List<string>();
        Characters(desk, data, done);
        Tap(desk, taps);
        AwaitDone(desk, done, told);
    }

    private static void AwaitDone(Desk desk, List<string> done, string told)
    {
        desk.Until(() => Follow($"| {desk.Texts} | {string.Join(", ", done)} |", told.Split(" ... ")),
            $"One was to read and do: {told}.");
        Reader.Look(desk);
    }

    /// <summary>Where nobody but Ann is let in, and by her own word only.</summary>
    private static void AtTheDoor(Desk desk, List<string> done) => desk.Ui.Open(new LoginPanel(new Dialogs(desk.Ui))
    {
        Server = "here",
        EnterGame = () =>
        {
            done.Add("plays");
            return Task.CompletedTask;
        },
        Logout = () => done.Add("gone"),
        ServerChanged = server => done.Add($"to {server}"),
        Login = (server, account, password) =>
        {
            if (password != "secret")
                return Task.FromException(new LoginRefusedException(401, "401"));
            done.Add($"{account} {server}");
            return Task.CompletedTask;
        },
    });

    /// <summary>Two who can be played, and a country in which one name is taken.</summary>
    private static void Characters(Desk desk, GameDataStore data, List<string> done) =>
        desk.Ui.Open(new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Level = 7, Career = Warden },
                new RoleBaseInfo { Id = 2, Name = "Cleo", Level = 9, Career = Lampwright }],
            Play = role =>
            {
                done.Add($"{role.Name} plays");
                return role.Name == "Cleo" ? Task.FromException(new IOException("The tide is out.")) : Task.CompletedTask;
            },
            Back = () => done.Add("back"),
            Create = (name, gender, hair) => Task.FromResult(name == "Dora"
                ? new AccountLoginCreateRoleResp { Result = Refusal.NameTaken }
                : new AccountLoginCreateRoleResp { RoleBaseInfo = new RoleBaseInfo { Id = 3, Name = name, Sex = gender } }),
        });
}
