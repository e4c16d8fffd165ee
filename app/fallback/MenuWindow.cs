/*
 * Shows the given entries as a grid of buttons that open their windows, above two switches that
 * read the sound player's state in each pass and flip it. Badge adds a mark to some names, matched
 * by their exact text, so renaming an entry elsewhere loses its mark.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>All windows, and the switches for music and sounds.</summary>
public sealed class MenuWindow(SoundPlayer player, IReadOnlyList<(string Name, Window Window)> entries) : Window
{
    private const int GridId = 1;

    public override string Title => "Menu";

    public override Vector2 Size => new(900, 600);

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        float y = area.Bottom - 60;
        if (ui.Button(new GuiRect(area.X, y, 260, 56), "Music: " + (player.MusicOn ? "on" : "off")))
            player.SetMusic(!player.MusicOn);
        if (ui.Button(new GuiRect(area.X + 276, y, 260, 56), "Sounds: " + (player.EffectsOn ? "on" : "off")))
            player.SetEffects(!player.EffectsOn);
        ui.Grid(GridId, area with { Height = area.Height - 70 }, entries.Count, 172, (i, cell) =>
        {
            if (ui.Gui.Button(new GuiRect(cell.X, cell.Y + 14, cell.Width, cell.Height - 28),
                entries[i].Name + Badge(entries[i].Name, game.World.Social, game.Get<Mailbox>()), ui.Skin.BigButton))
                ui.Open(entries[i].Window);
        });
    }

    /// <summary>
    /// A name whose condition fails falls through to the empty text, so a count of 0 shows nothing,
    /// while 3 friend requests give "  (3)".
    /// </summary>
    private static string Badge(string name, SocialState social, Mailbox letters) => name switch
    {
        "Mail" when social.MailNotices != letters.Noticed => "  (!)",
        "Friends" when social.FriendRequests.Count > 0 => $"  ({social.FriendRequests.Count})",
        "Party" when social.PartyMembers.Count() is > 0 and var members => $"  ({members})",
        _ => "",
    };
}
