namespace OrrinKRAE.Content;

/// <summary>What the game says when the server refuses, and other tables of words.</summary>
public static class Texts
{
    public static IReadOnlyDictionary<int, string> Errors { get; } = new Dictionary<int, string>
    {
        [2] = "This nickname is already in use. Please try another.",
        [31] = "Nicknames cannot contain special characters. Please try again.",
        [32] = "Nickname does not meet the length requirements. Please try again.",
        [33] = "You have as many characters as fit on one pier.",
        [101] = "That isn't possible here.",
        [102] = "Too far away.",
        [103] = "Not yet: give it a moment.",
        [104] = "Not enough spirit.",
        [105] = "You can't do that while you are lying down.",
        [106] = "That is gone already.",
        [107] = "You don't know that skill yet.",
        [108] = "There is nobody to try that on.",
        [109] = "Learn more of ${1} first.",
        [201] = "Not enough: ${1}.",
        [202] = "Your bag is full.",
        [203] = "You need level ${1} for that.",
        [204] = "You no longer have that.",
        [205] = "${1} can't be used like that.",
        [206] = "Sold out for today.",
        [207] = "Not enough points.",
        [208] = "That is locked. Nothing happens to it.",
        [209] = "Take a weapon into your hand first.",
        [210] = "Your weapon can't get any better.",
        [211] = "You feel fine. Keep it for later.",
        [301] = "This quest isn't ready yet.",
        [302] = "You have no such quest.",
        [303] = "This quest can't be given up.",
        [304] = "You aren't ready for that job: it takes level ${1} and job level ${2}.",
        [401] = "You are in a party already.",
        [402] = "The party is full.",
        [403] = "Only the leader can do that.",
        [404] = "There is nobody of that name.",
        [405] = "That player is in a party already.",
        [406] = "That player is away and won't hear you.",
        [407] = "You have asked already. Wait for the answer.",
        [408] = "The answer was no. Ask again in a few minutes.",
        [501] = "You can't ride here.",
        [502] = "You have no such mount.",
        [601] = "All your stalls are taken.",
        [602] = "Nobody would believe that price.",
        [603] = "There aren't that many left.",
        [604] = "That is your own offer.",
        [605] = "That can't be sold here.",
        [606] = "You don't have enough silver Zeze. Sell something here to earn some.",
        [611] = "Somebody offers more already.",
        [612] = "Yours is the highest bid already.",
        [701] = "You are in a guild already.",
        [702] = "That guild is full.",
        [703] = "You are in no guild.",
        [704] = "There is a guild of that name already.",
        [705] = "A guild's name has 2 to 7 letters and digits.",
        [706] = "That player is in a guild already.",
        [801] = "One of the notes is wrong.",
        [802] = "The stone has sung enough for today. It still likes the company.",
        [803] = "Your watering can is empty. It fills up overnight.",
        [804] = "That is done somewhere else. Off you go!",
        [805] = "Have a look at it first.",
        [900] = "The harbour office doesn't offer that yet.",
        [10015] = "A recruiting text needs words, not only digits.",
    };

    public static IReadOnlyDictionary<int, string> SubTypes { get; } = new Dictionary<int, string>
    {
        [Items.Sword] = "Sword", [Items.Staff] = "Staff", [Items.Shield] = "Shield", [Items.Hat] = "Hat", [Items.Coat] = "Coat",
        [Items.Cape] = "Cape", [Items.Boots] = "Boots", [Items.Charm] = "Charm", [Items.Glasses] = "Glasses",
        [Items.Tool] = "Tool",
    };

    public static IReadOnlyDictionary<int, string> Parts { get; } = new Dictionary<int, string>
    {
        [1] = "One hand", [2] = "Both hands", [3] = "Other hand", [4] = "Body", [5] = "Back", [6] = "Feet", [7] = "Accessory",
        [8] = "Any hand",
    };

    public static IReadOnlyDictionary<int, string> Grids { get; } = new Dictionary<int, string>
    {
        [1] = "sword_slate", [2] = "shield_slate", [3] = "coat_slate", [4] = "cape_slate", [5] = "boots_slate",
        [6] = "shell_slate", [7] = "hat_slate",
    };

    public static IReadOnlyDictionary<int, string[]> Letters { get; } = new Dictionary<int, string[]>
    {
        [1] = ["Welcome to Pebble Harbour",
            "The harbour office is glad that you are here. Enclosed: something for the way. Please return the string."],
    };
}
