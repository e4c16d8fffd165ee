/*
 * Holds fixed tables that turn the game's numbers into words: refusals, kinds of equipment, where
 * it is worn, slates and letters. They are filled once, when the class is initialized, and only
 * looked up afterwards. The initializers run from top to bottom, and Errors uses GuildName, so
 * that order matters. Rows are written with index initializers, where a key that comes twice
 * doesn't throw: the later row silently replaces the earlier one.
 */
namespace OrrinKRAE.Content;

/// <summary>What the game says when the server refuses, and other tables of words.</summary>
public static class Texts
{
    /// <summary>
    /// Has to stand above Errors, which puts it into the sentence for Refusal.GuildName. Further
    /// down it would still be null at that moment, and the sentence would lose its limits without
    /// any error. The limits come from SharedRules, so the words follow the rule: with 2 and 12 it
    /// would read "2 to 12 letters".
    /// </summary>
    public static string GuildName { get; } = $"{SharedRules.GuildNameMin} to {SharedRules.GuildNameMax} letters";

    /// <summary>
    /// ${1} and ${2} are places for values, filled in after the lookup, since these rows keep them
    /// as plain text. In JobNotReady the level comes first and the job level second, so the values
    /// must come in that order. Don't put such a place into a string that starts with $": C# would
    /// take {1} for the number 1 and leave "$1". Some sentences repeat facts settled elsewhere,
    /// such as the way in OnFoot or the seller in NoMount, and have to change along with them.
    /// </summary>
    public static IReadOnlyDictionary<int, string> Errors { get; } = new Dictionary<int, string>
    {
        [Refusal.NameTaken] = "This nickname is already in use. Please try another.",
        [Refusal.NameCharacters] = "Nicknames cannot contain special characters. Please try again.",
        [Refusal.NameLength] = "Nickname does not meet the length requirements. Please try again.",
        [Refusal.TooManyCharacters] = "You have as many characters as fit on one pier.",
        [Refusal.NotHere] = "That isn't possible here.",
        [Refusal.TooFar] = "Too far away.",
        [Refusal.NotYet] = "Not yet: give it a moment.",
        [Refusal.NoSpirit] = "Not enough spirit.",
        [Refusal.WhenDead] = "You can't do that while you are lying down.",
        [Refusal.Gone] = "That is gone already.",
        [Refusal.UnknownSkill] = "You don't know that skill yet.",
        [Refusal.NoTarget] = "There is nobody to try that on.",
        [Refusal.SkillFirst] = "Learn more of ${1} first.",
        [Refusal.NeedMore] = "Not enough: ${1}.",
        [Refusal.MoreStones] = "The next step takes ${1}. Splinters count, too.",
        [Refusal.BagFull] = "There isn't enough room in your bag.",
        [Refusal.NeedLevel] = "You need ${1} for that.",
        [Refusal.NotOwned] = "You no longer have that.",
        [Refusal.NotUsable] = "${1} can't be used like that.",
        [Refusal.SoldOut] = "Sold out for today.",
        [Refusal.NoPoints] = "Not enough points.",
        [Refusal.Locked] = "That is locked. Nothing happens to it.",
        [Refusal.EmptyHand] = "Take a weapon into your hand first.",
        [Refusal.BestAlready] = "Your weapon can't get any better.",
        [Refusal.NotHungry] = "You feel fine. Keep it for later.",
        [Refusal.NeedsWater] = "It needs water: stand close to the pond in the meadow, or to the sea.",
        [Refusal.QuestNotReady] = "This quest isn't ready yet.",
        [Refusal.NoQuest] = "You have no such quest.",
        [Refusal.QuestStays] = "This quest can't be given up.",
        [Refusal.StillNeeded] = "Keep it: somebody is waiting for that.",
        [Refusal.JobNotReady] = "You aren't ready for that job: it takes level ${1} and job level ${2}.",
        [Refusal.OnFoot] = "The soup would spill! Tap the map and walk: east gate, meadow, wood.",
        [Refusal.NotBack] = "He isn't back yet. Wait a moment.",
        [Refusal.InParty] = "You are in a party already.",
        [Refusal.PartyFull] = "The party is full.",
        [Refusal.OnlyLeader] = "Only the leader can do that.",
        [Refusal.Nobody] = "There is nobody of that name.",
        [Refusal.Busy] = "That player is in a party already.",
        [Refusal.Away] = "That player is away and won't hear you.",
        [Refusal.Asked] = "You have asked already. Wait for the answer.",
        [Refusal.SaidNo] = "The answer was no. Ask again in a few minutes.",
        [Refusal.NoRiding] = "You can't ride here.",
        [Refusal.NoMount] = "You have no such mount. Granny Fennel sells a whistle and a saddle for the Great Moss Hog.",
        [Refusal.OwnMount] = "That mount is yours already, for good.",
        [Refusal.StallsTaken] = "All your stalls are taken.",
        [Refusal.WrongPrice] = "Nobody would believe that price.",
        [Refusal.TooFew] = "There aren't that many left.",
        [Refusal.OwnOffer] = "That is your own offer.",
        [Refusal.NotForSale] = "That can't be sold here.",
        [Refusal.TooDear] = "You don't have enough silver Zeze. Sell something on the exchange to earn some.",
        [Refusal.LettersFull] = "Your letterbox is full. Take what your letters hold, or throw some away.",
        [Refusal.BidTooLow] = "Offer more than that: look at the price.",
        [Refusal.HighestBid] = "Yours is the highest bid already.",
        [Refusal.InGuild] = "You are in a guild already.",
        [Refusal.GuildFull] = "That guild is full.",
        [Refusal.NoGuild] = "You are in no guild.",
        [Refusal.GuildNameTaken] = "There is a guild of that name already.",
        [Refusal.GuildName] = $"A guild's name has {GuildName} and digits.",
        [Refusal.GuildLevel] = "You need a higher level for this guild.",
        [Refusal.OtherInGuild] = "That player is in a guild already.",
        [Refusal.WrongNote] = "Not quite. The notes you found are right, and so are their mirrors.",
        [Refusal.NotPlayed] = "Find the lost notes of a movement first, and play it.",
        [Refusal.StoneTired] = "The stone has sung enough for today. It still likes the company.",
        [Refusal.NotThirsty] = "This sapling has had enough for today. Others may be thirsty.",
        [Refusal.Elsewhere] = "That is done somewhere else. Off you go!",
        [Refusal.TooEarly] = "It doesn't open. Something in there is waiting for the right day.",
        [Refusal.Unknown] = "The harbour office doesn't offer that yet.",
        [Refusal.OnlyDigits] = "A recruiting text needs words, not only digits.",
    };

    /// <summary>
    /// Keyed by the constants in Items, so the words follow when a constant gets another value. A
    /// new kind of equipment needs a row here, or a lookup finds nothing for it. Two kinds with the
    /// same value would end up with the later word.
    /// </summary>
    public static IReadOnlyDictionary<int, string> SubTypes { get; } = new Dictionary<int, string>
    {
        [Items.Sword] = "Sword", [Items.Staff] = "Staff", [Items.Shield] = "Shield", [Items.Hat] = "Hat", [Items.Coat] = "Coat",
        [Items.Cape] = "Cape", [Items.Boots] = "Boots", [Items.Charm] = "Charm", [Items.Glasses] = "Glasses",
        [Items.Tool] = "Tool",
    };

    /// <summary>
    /// The keys are bare numbers from 1 to 8, so the compiler won't notice when their meaning
    /// changes elsewhere. Four of them are about hands and are easily mixed up: 1 is one hand, 2
    /// both, 3 the other one and 8 any.
    /// </summary>
    public static IReadOnlyDictionary<int, string> Parts { get; } = new Dictionary<int, string>
    {
        [1] = "One hand", [2] = "Both hands", [3] = "Other hand", [4] = "Body", [5] = "Back", [6] = "Feet", [7] = "Accessory",
        [8] = "Any hand",
    };

    /// <summary>
    /// The values are names in lower case with underscores, not words for the player, so don't
    /// polish them like the other tables. The keys are counted differently from those in Parts: 4
    /// is "cape_slate" here, but "Body" there, so a number from one table must not be looked up in
    /// the other.
    /// </summary>
    public static IReadOnlyDictionary<int, string> Grids { get; } = new Dictionary<int, string>
    {
        [1] = "sword_slate", [2] = "shield_slate", [3] = "coat_slate", [4] = "cape_slate", [5] = "boots_slate",
        [6] = "shell_slate", [7] = "hat_slate",
    };

    /// <summary>
    /// The first string is the heading and the second the letter itself, told apart by their place
    /// alone, so keep both and in this order. Number 1 here is another letter than row 1 of
    /// LetterConfig in StoryPages. The text speaks of something enclosed, but this table doesn't
    /// say what: that has to be kept in step by hand.
    /// </summary>
    public static IReadOnlyDictionary<int, string[]> Letters { get; } = new Dictionary<int, string[]>
    {
        [1] = ["Welcome to Pebble Harbour",
            "The harbour office is glad that you are here. Enclosed: something for the way. Please return the string."],
    };
}
