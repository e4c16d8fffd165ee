/*
 * Holds a table of plain windows, each row with where one is, what is tapped and what must then be
 * readable, and a test that runs through it. The rows spell out amounts that the taps lead to:
 * seven teas offer 7 after Max, and typing 5 and then tapping the minus leaves 4. Others show that
 * a choice can be taken back, as when plus and minus on a skill end at Lv 0 / 5 again. A changed
 * label, order or starting amount in such a window has to be changed in its row too.
 */
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Plain windows from their first word to their last.</summary>
public sealed partial class ButtonTests
{
    /// <summary>What one reads, in this order; three dots stand for other words.</summary>
    public static readonly TheoryData<string, string, string> PlainWords = new()
    {
        { Main + Hunting, "ATTACK",
            "| Ann   Lv.60   Warden 50 | Pebble Harbour   HP 0/0   SP 0 | 6 | 7 | ... m | Moss Hog  Lv.1 | Ben: Hello! "
                + "| ATTACK | Stop | Whack | Deep Breath | Pebble Toss | 4 | 5 | 6 | Bag | Skills | Quests | Menu "
                + "| Something for the Kettle\nPick 3 Honeyclovers in the meadow\nGet Honeyclover  3/3\nDone: report back "
                + "to hand it in. | Ben | Emil |" },
        { Bag, "Honeyclover Tea",
            "| Bag | Close | Items | Equipment | Cards | Totems | Emblems | Apple Slice | 5 | Honeyclover Tea | 7 "
                + "| Lamp Oil Lemonade | 9 | Zeze  9,999 | 3 / 300 | Sort | Honeyclover Tea | Honeyclover Tea | x7 "
                + "| Gives back 180 ... | Use | Use many | Dismantle |" },
        { Bag, "Equipment > Pier Boots", "| Pier Boots | Pier Boots | x1 | Dodge +3\n ... | Equip | Dismantle |" },
        { Bag, "Honeyclover Tea > Dismantle > Max", "| Dismantle how many Honeyclover Tea? | 7 | - | + | Max | OK | Cancel |" },
        { Bag, "Honeyclover Tea > Dismantle > '5' > -", "| Dismantle how many Honeyclover Tea? | 4 | - |" },
        { Bag, "Cards", "| Nothing here yet. | Zeze  9,999 | 0 / 100 | Sort | Tap an item to see it. |" },
        { Stats, "Shoes",
            "| Main hand | Harbour Blade | Armor | Armor | Shoes | Pier Boots | Accessory | ... | Pier Boots "
                + "| Dodge +3\n ... | Take off |" },
        { Stats, "Stats",
            "| Stat points: 20 | STR | 11 | - | + | cost 1 | AGI | 12 | ... | Apply | Reset points | Main | Details "
                + "| Health | 111 | Spirit | 112 |" },
        { Job + Novice, "Needs?",
            "| Job: Novice   Base Lv.60   Job Lv.50 | Needs Base Lv.10 and Job Lv.10. | Warden | Warden | Become "
                + "| Lampwright |" },
        { Skills, "Pebble Toss #2",
            "| Skills | Close | Points: 1st job 3 | Whack | Whack | Lv 2 / 5 | - | + | Pebble Toss | Pebble Toss "
                + "| Lv 1 / 5 | - | + | Thick Skin | Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo "
                + "| Pebble Toss  Lv 1 | Active   Range 9 m   SP 6   CD 3 s | Throws a ... | Put on the skill bar: | 1 "
                + "| 2 | 3 | 4 | 5 | 6 |" },
        { Skills, "+ > -", "| Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo | Thick Skin  Lv 1 | Passive " },
        { Main + OfCleo, "their party? > No > the guild Rams? > No > no the guild Rams?", "| Menu |" },
        { Main, "4", "| Skills | Close | Points: 1st job 3 |" },
        { Quests, "Soup for the Lamplighter",
            "| [Story] Something for the Kettle  (done) | [Story] The First Letterbox "
                + "| [Favour] A Garden With Feet  (new) | ... | Soup for the Lamplighter | Wick "
                + "| Wick is cold. ... In return: 2 × Whispercap Soup. "
                + "| Pick 4 Whispercaps in the wood\nGet Whispercap  0/4 | Go there | Give up |" },
        { Quests, "The Man in the Tent", "\nDone. | Hand in |  |" },
        { Guild, "Gero?",
            "| Fish on Fridays | Invite by name | Leave guild | Members 2/33 "
                + "| Gero  Lv.4  Stormwarden\nOfficer   online | Hilda  Lv.9  Lampwright\nLeader   offline |" },
        { Guild + Alone, "Terns?",
            "| Guild name | Search | Create guild | Rams   Lv.12   1/9 | Leader King of Rams   needs Lv.20 | Applied "
                + "| Full   Lv.11   9/9 | Leader King of Full   needs Lv.20   open | Join | Gulls   Lv.13   1/9 "
                + "| Leader King of Gulls   needs Lv.20 | Apply |" },
        { Friends, "Emil? > Chat",
            "| Add friend | Refresh | 1003\nwants to be friends | Yes | No | ... | Ben  Lv.12\nonline | Chat "
                + "| Emil  Lv.31\noffline | Chat | Emil | Remove | Whisper... | Send |" },
        { Mail, "Parcel",
            "| System | Guild | Older | Old | new News | new [gift] Basket | [gift] Parcel | new Box | Claim all "
                + "| Parcel | 1970-01-01 00:00 | Hey, ... | Apple Slice | 6 | Claim | Delete |" },
        { Trade, "Materials > Moss Tuft > x3?",
            "| Buy | Sell | My listings | Use | Gear | Cards | Materials | Totems | Item name | Moss Tuft | Puddle Drop "
                + "| ... | Moss Tuft | 30 Gold Zeze\nx3 | Buy | 40 Zeze\nx3 | Buy |" },
        { Trade, "Sell > Honeyclover Tea",
            "| Apple Slice | 5 | Honeyclover Tea | 7 | Harbour Blade | Honeyclover Tea | Set a price per item. ... "
                + "| Sell... |" },
        { Trade, "My listings > Take back?",
            "| Moss Tuft | 3 | Moss Tuft\n30 Gold Zeze  until ... | Take back | ... | Slots: 3 | Refresh |" },
        { Auctions, "World > Harbour Stone?",
            "| World | Guild | Mine | Moss Tuft | Moss Tuft   (your bid leads)\n100   0h 16m left | Bid | Harbour Stone |" },
        { "a merchant", "Shop",
            "| Anvil's Corner | Close | Weapons | Clothes | Driftwood Sword | Driftwood Sword | 30 Gold Zeze | Buy "
                + "| ... | You have 9,999 Gold Zeze |" },
        { "a balloon", "Teleport", "| Vezoz Teleport | Close | Pebble Harbour\n(here) | Clover Meadow | Whisper Wood |" },
        { "a quest's talk", "Granny Fennel?",
            "| Granny Fennel | Close | To a stump? ... | Very lifelike. | Hand in: Something for the Kettle |" },
        { Menu, "Music?",
            "| Menu | Close | Music: on | Sounds: on | Bag | Hero | Skills | Quests | Party  (3) | Guild | Friends  (1) "
                + "| Mail | " },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class ReadingPlainly(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        /// <summary>
        /// The rows belong to the outer class, so MemberType has to name it; without that the test
        /// runner would look for PlainWords in this nested class. The nested class has a fixture of
        /// its own, and each row makes a fresh ButtonTests around it, so that the outer class's way
        /// of reading can be used from here. Plain is put in front of the place for each row, which
        /// is why the rows leave it out. The task is handed back to the runner, which waits for it,
        /// so a failed reading fails its row.
        /// </summary>
        [Theory]
        [MemberData(nameof(PlainWords), MemberType = typeof(ButtonTests))]
        public Task A_plain_window_says_all_of_it(string where, string taps, string told) =>
            new ButtonTests(world).ReadAsync(Plain + where, taps, told);
    }
}
