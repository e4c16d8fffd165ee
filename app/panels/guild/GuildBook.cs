/*
 * Answers what the guild pages ask about the player's guild, and carries out founding, inviting
 * and leaving. It keeps no state: Guild and InGuild read game.World at each call. Found checks the
 * texts and asks for confirmation before it reaches Create, while Create called directly skips
 * both. Create and Leave hand Refresh to game.Do as the follow-up, so that the guild's data is
 * asked for anew.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's guild: who is in it, how one gets into one, and out again.</summary>
public sealed class GuildBook(UiContext game)
{
    public const string NoticeDefault = "Adventurers, welcome to our big family~~";

    private const string NameEmpty = "Please enter a guild name first",
        NameShort = "The guild name is too short. Please enter another";
    private const string NameLong = "The guild name is too long. Please enter another",
        RecruitLong = "The recruitment message is too long";
    private const string AlreadyInGuild = "You have already joined a guild", CreateTitle = "Create Guild";
    /// <summary>
    /// Wording.Fill puts the item's name at ${1} and the amount, which is 1, at ${2}.
    /// </summary>
    private const string CreateConfirm = "Spend ${1} X${2} to Create Guild?\n\n(After creating the guild, receive responses from "
        + "<color=#C26B47>3 players</color> within <color=#C26B47>24 hours</color> for Creation Successful. "
        + "If creation fails, the items spent to Create Guild will Return via mail.)";
    private const string QuitContent = "Are you sure you want to Leave Guild?\n"
        + "1. After you Leave Guild, your Guild Funds Donation records will be cleared. "
        + "If you rejoin this guild within two weeks, your Guild Funds records will be restored.\n"
        + "2. If you Leave Guild before an auction ends, you will not receive the Auction Dividend.";
    private const string InviteWord = "Invite", InvitePlaceholder = "Enter a player name to search";
    private const string NoSuchPlayer = "Nobody is called ${1}.", Invited = "Invited ${1}.";

    /// <summary>All that is known of the guild; it comes a moment after one has joined.</summary>
    public GuildFullInfoNtf? Guild => game.World.Social.Guild;

    /// <summary>
    /// Can be true while Guild is still null, so code that needs the guild's data must test Guild
    /// itself.
    /// </summary>
    public bool InGuild => game.World.GuildId != 0;

    /// <summary>What the guild tells its members.</summary>
    public static string NoticeOf(GuildFullInfoNtf guild) =>
        guild.Notice.Length > 0 ? guild.Notice : guild.Announce.Length > 0 ? guild.Announce : NoticeDefault;

    /// <summary>
    /// Only a negative value means online. 0 counts as offline, with no known time of leaving.
    /// </summary>
    public static bool IsOnline(GuildMemberInfo member) => member.OfflineTime < 0;

    /// <summary>The members whose names hold a text: who is here first, then by rank and level.</summary>
    public List<GuildMemberInfo> Members(string search) => [.. (Guild?.MemberInfo ?? [])
        .Where(member => member.Name.Contains(search.Trim(), StringComparison.OrdinalIgnoreCase))
        .OrderByDescending(IsOnline)
        .ThenBy(member => GuildRules.PositionSort(member.Official)).ThenByDescending(member => member.Level)];

    /// <summary>Has the server tell everything once more.</summary>
    public void Refresh() => game.Do(game.Client.RefreshGuildAsync());

    /// <summary>Checks what was written, asks whether it is worth the price, and founds a guild.</summary>
    public void Found(string name, string recruiting)
    {
        (name, recruiting) = (name.Trim(), recruiting.Trim());
        // Works on the trimmed texts, so a name of nothing but spaces counts as empty.
        if (WhyNot(name, recruiting) is { } reason)
        {
            game.Toast(reason);
            return;
        }
        // An empty recruitment text passes the check and is replaced by the default notice.
        string text = recruiting.Length > 0 ? recruiting : NoticeDefault;
        string cost = game.Rules.Item(SharedRules.FoundersSeal)?.Name ?? "";
        game.Confirm(Wording.Fill(CreateConfirm, cost, 1), () =>
        {
            // Asked when the player confirms, because he may have joined a guild while the
            // question stood open.
            if (InGuild)
                game.Toast(AlreadyInGuild);
            else
                Create(name, text);
        }, CreateTitle);
    }

    /// <summary>Founds a guild without a question. The server judges what was written.</summary>
    public void Create(string name, string recruiting, string? done = null) =>
        game.Do(game.Client.CreateGuildAsync(name, recruiting), done, Refresh);

    /// <summary>
    /// Nothing is sent until the question is confirmed. Callers may bring their own question and
    /// closing message.
    /// </summary>
    public void Leave(string question = QuitContent, string? done = null) =>
        game.Confirm(question, () => game.Do(game.Client.LeaveGuildAsync(), done, Refresh));

    public void Invite(string title = InviteWord, string placeholder = InvitePlaceholder, int most = GuildRules.SearchLimit) =>
        game.AskText(title, placeholder, most, name => _ = InviteAsync(name));

    /// <summary>
    /// Gives the first reason against the texts, or null if there is none. The arm for 0 must stand
    /// before the one for short names, which would match it too. The recruitment text is looked at
    /// only once the name's length is right. All is true for an empty text, hence the length test
    /// beside it: "2024" is refused, "" is not.
    /// </summary>
    private string? WhyNot(string name, string recruiting) => name.Length switch
    {
        0 => NameEmpty,
        < SharedRules.GuildNameMin => NameShort,
        > SharedRules.GuildNameMax => NameLong,
        _ => recruiting.Length > SharedRules.GuildTextMax ? RecruitLong
            : recruiting.Length > 0 && recruiting.All(char.IsDigit) ? game.Rules.Error(Refusal.OnlyDigits) : null,
    };

    /// <summary>
    /// Turns the name into a player id first, since the invitation is sent by id; an id of 0 means
    /// that nobody was found.
    /// </summary>
    private async Task InviteAsync(string name)
    {
        // Invite discards this task, so a failed lookup has to be logged and told here or it would
        // go unnoticed.
        try
        {
            long player = await game.Client.FindRoleAsync(name);
            if (player == 0)
                game.Toast(Wording.Fill(NoSuchPlayer, Wording.Plain(name)));
            else
                game.Do(game.Client.InviteToGuildAsync(player), Wording.Fill(Invited, Wording.Plain(name)));
        }
        catch (Exception exception)
        {
            Log.Warn("The player could not be looked up", exception);
            game.Toast(game.Why(exception));
        }
    }
}
