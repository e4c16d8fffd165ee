namespace OrrinKRAE.Content;

/// <summary>One line of a talk: somebody speaks, nobody does (then it is told), or the player answers.</summary>
/// <param name="Speaker">0 for what is told.</param>
/// <param name="Actions">What it does when the player leaves it, or chooses it.</param>
public sealed record Line(string Text, int Speaker = 0, string[][]? Actions = null)
{
    public bool Answer { get; init; }
}

/// <summary>What people say when nothing special is the matter, and what they offer.</summary>
public static class Talks
{
    public static readonly string[] End = ["8"];

    public static Line Say(int speaker, string text, params string[][] actions) => new(text, speaker, actions);

    public static Line Tell(string text) => new(text);

    public static Line Ask(string text, params string[][] actions) => new(text, 0, actions) { Answer = true };

    public static string[] Open(string panel, params string[] about) => ["1", "0", panel, .. about];

    public static string[] Shop(int shop, int tab) => ["25", "0", "0", "UI_Sys_ShopNpcPanel", $"{shop}", $"{tab}"];

    private static readonly string[] Job = ["25", "0", "0", "UI_Sys_ChangeJobPanel"];

    public sealed record Offer(int Id, string Button, int Priority, string[][] Actions, bool Server = false);

    /// <summary>What people do when one walks up to them, and what they call out to whoever comes by.</summary>
    public static IReadOnlyList<Offer> Offers { get; } =
    [
        new(9, "Fly with the balloon", 1, [["39", "1"]]),
        .. new[] { (101, 2001), (102, 2002), (103, 2003), (104, 2004), (105, 2005), (106, 2006), (107, 2007), (108, 2008),
            (109, 2010), (114, 2011), (115, 2012), (116, 2014), (117, 2015), (118, 2016) }
            .Select(talk => new Offer(talk.Item1, "", 1, [["53", $"{talk.Item2}"]])),
        new(120, "Pick it", 1, [["60", "210"]], true), new(121, "Pick it", 1, [["60", "211"]], true),
        new(122, "Read the letter", 1, [Open("UI_Sys_NpcDialog_Mail_EnvelopePanel", "1", $"{Quests.LetterRead}")]),
        new(131, "", 9, [["4001", "2206"]]), new(132, "", 9, [["4001", "2210"]]), new(133, "", 9, [["4001", "2212"]]),
            new(134, "", 9, [["4001", "2201"]]), new(135, "", 9, [["4001", "2209"]]),
        .. SingingStones.Offers, .. Saplings.Offers,
    ];

    public static IReadOnlyDictionary<int, Line[]> Everyday { get; } = new Dictionary<int, Line[]>
    {
        [2001] = [Say(2001, "Welcome ashore! The harbour is small, but the horizon is the usual size."),
            Ask("What should I do here?", ["7", "2101"]), Ask("And when my list is empty?", ["7", "2102"]),
            Ask("Fair winds, Captain.", End)],
        [2101] = [Say(2001, "Meet people. Help where you can. Hit what bites. If you don't know where to go, tap your list: "
            + "your feet know the way."), Ask("Thank you.", End)],
        [2102] = [Say(2001, "Then the day is yours! Nine creatures hide nine cards. Saplings want water, Tansy wants "
            + "notes, and Keeper Holm has guilds to choose from."),
            Say(2001, "And go up to Master Odo again at level 30, with job level 40. He has been practising another face."),
            Ask("Aye, Captain.", End)],
        [2002] = [Say(2002, "Letters, parcels, the odd postcard. If somebody thinks of you, it comes through here."),
            Ask("Is there anything for me?", ["25", "0", "0", "UI_Sys_MailPanel"]), Ask("I'll look into my letters later.", End)],
        [2003] = [Say(2003, "If it's sharp, I made it. If it's blunt, you did that."), Ask("Show me your weapons.", Shop(1, 11)),
            Ask("Show me your clothes.", Shop(1, 12)), Ask("Another time.", End)],
        [2004] = [Say(2004, "Sit down, dear. Something is always on the stove, and most of it is for you."),
            Ask("What do you have for bruises?", Shop(2, 21)), Ask("I'm fine, Granny.", End)],
        [2005] = [Say(2005, "Everybody becomes something. The trick is to notice when."), Ask("I am ready to choose.", Job),
            Ask("I'm still thinking.", End)],
        [2006] = [Say(2006, "I saw a hog with a garden on its back. A whole garden! Nobody believes me."),
            Ask("I believe you.", End)],
        [2007] = [Say(2007, "The wood whispers. Mostly it whispers 'Wick, you forgot your scarf'."), Ask("Keep warm.", End)],
        [2008] = [Say(2008, "Walk softly. Everything here has just sat down."), Ask("I will.", End)],
        [2010] = [Say(2010, "It's not dirty down here. It's seasoned."), Ask("If you say so.", End)],
        [2011] = [Say(2011, "A guild is a group of people who share a biscuit tin. The rest is paperwork."),
            Ask("Which guilds are there?", ["25", "0", "0", "UI_Sys_GuildPanel"]), Ask("I want to found one.", Shop(3, 31)),
            Ask("I'll think about it.", End)],
        [2012] = [Say(2012, "My rams have floated off again. They only let go of their wool when somebody knocks. Would you "
            + "knock for me?"), Ask("Of course.", End)],
        [2014] = [Say(2014, "One ticket, one wish! Everybody wins something. Sometimes it's a spoon."),
            Ask("Let me try my luck.", Open("UI_Sys_LotteryPanel")), Ask("I have a spoon.", End)],
        [2015] = [Say(2015, "I know seven notes, and a secret: harbour songs read the same from both ends."),
            Ask("Play on.", End)],
        [2016] = [Say(2016, "When the lamps go up, the harbour sings. We only have to find out what."),
            Ask("What is the plan?", Open("UI_Sys_Season_EvePlayPanel")), Ask("I'll hum along.", End)],

        // Called out, not told: each line floats over the speaker for a moment.
        [2201] = [Say(2001, "Mind the third plank. It minds you.")],
        [2206] = [Say(2006, "A garden! With feet!"), Say(2006, "I'm not making it up. I made up the dragon. That was Tuesday.")],
        [2209] = [Say(2009, "Who flies the balloon? The Vezoz does. That's me! It goes wherever you've a mind to.")],
        [2210] = [Say(2010, "Who's there? If it's the wind: wipe your feet.")],
        [2212] = [Say(2012, "Down, Nimbus! ... No. Down. DOWN."), Say(2012, "He's a very good ram. He's just up there.")],
    };
}
