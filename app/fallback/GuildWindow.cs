/*
 * Shows the player's guild with its members or, without one, a search for guilds to join. Draw
 * compares the last known membership with GuildBook and loads the matching data when it changed,
 * so joining or leaving switches the page's data without reopening. GuildBook handles the player's
 * own guild, and GuildSearch holds the results and the application to another guild.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's guild, or those that he could join.</summary>
public sealed class GuildWindow : Window
{
    private const int MemberList = 1, GuildList = 2, TextList = 3, LongestSearch = 24, LongestName = 40;
    /// <summary>
    /// The last position that still counts as an officer: 11 reads Officer and 12 reads Member.
    /// </summary>
    private const int LowestOfficer = 11;

    private string _search = "";

    /// <summary>Whether the player was in a guild when it was last looked up; null when it was not.</summary>
    private bool? _member;

    public override string Title => "Guild";

    /// <summary>
    /// Null equals neither true nor false, so the first Draw after opening always loads.
    /// </summary>
    public override void OnOpen(UiContext game) => _member = null;

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        GuildBook book = game.Get<GuildBook>();
        // _member is updated before loading, so one change of membership causes one load and not
        // one per draw.
        if (_member != book.InGuild)
        {
            _member = book.InGuild;
            if (book.InGuild)
                book.Refresh();
            else
                game.Get<GuildSearch>().Search(_search);
        }
        // The page depends on the guild's details, not on InGuild. While the details are null the
        // search page is drawn, even for a player who is in a guild.
        if (book.Guild is { } guild)
            DrawGuild(area, ui, game, book, guild);
        else
            DrawSearch(area, ui, game, book);
    }

    private void DrawSearch(GuiRect area, Ui ui, UiContext game, GuildBook book)
    {
        GuildSearch search = game.Get<GuildSearch>();
        _search = ui.Field(area with { Width = area.Width - 420, Height = 56 }, _search, LongestSearch, "Guild name");
        // Taken right after the field, before the buttons are drawn, so that submitting the name
        // counts as pressing Search.
        bool done = ui.Gui.Submitted;
        if (ui.Button(new GuiRect(area.Right - 410, area.Y, 190, 56), "Search") || done)
            search.Search(_search);
        if (ui.Button(new GuiRect(area.Right - 210, area.Y, 210, 56), "Create guild"))
            game.AskText("Name your guild:", "", LongestName, name => book.Create(name, "", "Guild created!"));
        var list = new GuiRect(area.X, area.Y + 70, area.Width, area.Height - 70);
        if (search.Shown.None)
            ui.Gui.Label(list, "No guild found. Search, or create one (needs Lv.21).", ui.Skin.Center);
        ui.List(GuildList, list, search.Shown.Count, 84, (i, row) =>
        {
            GuildSnapInfo guild = search.Shown[i];
            var line = new GuiRect(row.X + 6, row.Y + 6, row.Width - 200, 34);
            ui.Gui.Label(line, $"{guild.Name}   Lv.{guild.Level}   {guild.MemberCount}/{guild.TotalMemberCount}", ui.Skin.Line);
            // A limit of 0 means there is nothing to mention, so the text is left out.
            string needs = guild.JoinLevelLimit > 0 ? $"   needs Lv.{guild.JoinLevelLimit}" : "";
            string open = guild.AutoAcceptApply ? "   open" : "";
            ui.Gui.Label(line with { Y = row.Y + 44 }, $"Leader {guild.LeaderName}{needs}{open}", ui.Skin.Small);
            // An application already made comes first, so such a guild reads Applied even if it is
            // open, and its button is disabled.
            string way = guild.IsApplyed ? "Applied" : guild.AutoAcceptApply ? "Join" : "Apply";
            if (ui.Button(new GuiRect(row.Right - 180, row.Y + 12, 170, 60), way, !guild.IsApplyed))
            {
                // Apply takes only the success message, so the guild has to be chosen before it is
                // called.
                search.Choose(guild);
                search.Apply(guild.AutoAcceptApply ? $"Welcome to {Wording.Plain(guild.Name)}!" : "Application sent.");
            }
        });
    }

    private static void DrawGuild(GuiRect area, Ui ui, UiContext game, GuildBook book, GuildFullInfoNtf guild)
    {
        float left = area.Width * 0.4f;
        ui.Gui.Label(area with { Width = left, Height = 40 }, $"{guild.Name}   Lv.{guild.Level}", ui.Skin.Heading);
        string announcement = guild.Announce.Length > 0 ? guild.Announce : "No announcement.";
        // The notice follows the announcement after a blank line. An empty announcement is
        // replaced by a fixed sentence, so the text is never empty.
        string text = guild.Notice.Length > 0 ? $"{announcement}\n\n{guild.Notice}" : announcement;
        // Starts 44 below the top and ends 150 above the bottom, 16 clear of the Invite button.
        ui.Text(TextList, new GuiRect(area.X, area.Y + 44, left, area.Height - 194), text, ui.Skin.Small);
        if (ui.Button(new GuiRect(area.X, area.Bottom - 134, 240, 60), "Invite by name"))
            book.Invite("Who do you want to invite?", "", LongestName);
        if (ui.Button(new GuiRect(area.X, area.Bottom - 60, 240, 60), "Leave guild"))
            book.Leave($"Leave {Wording.Plain(guild.Name)}?", "You left the guild.");

        // Lower position numbers come first, which puts officers before members, and within one
        // position the higher level leads. The array is sorted afresh on each draw, so changes in
        // the guild show at once.
        GuildMemberInfo[] members =
            [.. guild.MemberInfo.OrderBy(member => member.Official).ThenByDescending(member => member.Level)];
        var right = new GuiRect(area.X + area.Width * 0.42f, area.Y, area.Width * 0.58f, area.Height);
        ui.Gui.Label(right with { Height = 36 }, $"Members {members.Length}/{guild.MaxMemberCount}", ui.Skin.Label);
        ui.List(MemberList, new GuiRect(right.X, right.Y + 40, right.Width, right.Height - 40), members.Length, 64, (i, row) =>
        {
            GuildMemberInfo member = members[i];
            string who = $"{Wording.Plain(member.Name)}  Lv.{member.Level}  {game.Rules.Job(member.Career)?.Name}";
            // The leader is tested first, because the comparison with LowestOfficer knows only
            // officers and members.
            string rank = member.Official == GuildRules.MasterPosition ? "Leader"
                : member.Official > LowestOfficer ? "Member" : "Officer";
            string office = $"{rank}   {FriendsWindow.Online(GuildBook.IsOnline(member))}";
            // A rich style is needed for the colour in the online text, which is why the member's
            // name passes through Wording.Plain.
            ui.Gui.Label(new GuiRect(row.X + 6, row.Y + 8, row.Width - 12, 56), $"{who}\n{office}", ui.Skin.RichSmall);
        });
    }
}
