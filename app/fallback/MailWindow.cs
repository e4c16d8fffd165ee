/*
 * Lists the player's letters by kind and shows the chosen one with its gifts. The kind, the
 * letters and the choice are all kept by Mailbox, so the window has no fields that change. Draw
 * sets the kind from the tabs, loads again when new mail was announced, and then draws the list
 * and the letter; claiming and deleting go back to the mailbox.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>The player's letters, and what lies in them.</summary>
public sealed class MailWindow : Window
{
    private const string Collected = "Collected.";
    private const int LetterList = 1, TextList = 2, GiftsShown = 6;

    private static readonly string[] TabNames = ["System", "Guild"];
    /// <summary>
    /// Matched to TabNames by index, so both arrays must keep the same order.
    /// </summary>
    private static readonly int[] Kinds = [Mailbox.Own, Mailbox.Guild];

    public override string Title => "Mail";

    public override void OnOpen(UiContext game) => game.Get<Mailbox>().Load();

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        Mailbox box = game.Get<Mailbox>();
        float width = area.Width * 0.45f;
        // The mailbox's kind is turned into a tab index, and the index that Tabs returns is turned
        // back into a kind. ShowKind therefore runs on each draw, also when the tab stays the
        // same.
        box.ShowKind(Kinds[ui.Tabs(new GuiRect(area.X, area.Y, width, 50), TabNames, Array.IndexOf(Kinds, box.Kind))]);
        // Loading is repeated on each draw until the noticed count matches the announced one.
        if (game.World.Social.MailNotices != box.Noticed)
            box.Load();
        var list = new GuiRect(area.X, area.Y + 60, width, area.Height - 130);
        ui.List(LetterList, list, box.Letters.Count, 70, (i, row) =>
        {
            MailEntry letter = box.Letters[i];
            // The mark contains bold markup, so the title is passed through Wording.Plain before
            // being joined to it.
            string mark = $"{(letter.Read ? "" : "<b>new</b> ")}{(letter.Unclaimed ? "[gift] " : "")}";
            if (ui.Choice(row, letter == box.Chosen, mark + Wording.Plain(box.Words(letter).Title)))
            {
                box.Choose(letter);
                ui.ShowTop(TextList);
            }
        });
        if (box.Letters.None)
            ui.Gui.Label(list, "No mail.", ui.Skin.Center);
        // Enabled only if some letter in the current list still has something to claim.
        if (ui.Button(new GuiRect(area.X, area.Bottom - 60, 260, 58), "Claim all",
            box.Letters.Exists(letter => letter.Unclaimed)))
            box.ClaimGifts(Collected);

        var details = new GuiRect(area.X + area.Width * 0.47f, area.Y, area.Width * 0.53f, area.Height);
        ui.Gui.Box(details, ui.Skin.Panel);
        if (box.Chosen is { } chosen)
            DrawLetter(details.Shrink(16), ui, game, box, chosen);
        else
            ui.Gui.Label(details.Shrink(16), "Tap a mail to read it.", ui.Skin.Small);
    }

    private static void DrawLetter(GuiRect area, Ui ui, UiContext game, Mailbox box, MailEntry letter)
    {
        var (title, text) = box.Words(letter);
        ui.Gui.Label(area with { Height = 40 }, title, ui.Skin.Heading);
        string from = letter.Sender.Length > 0 ? $"From {letter.Sender}   " : "";
        string date = Wording.LocalTime(letter.Created).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        ui.Gui.Label(new GuiRect(area.X, area.Y + 42, area.Width, 28), from + date, ui.Skin.Small);

        bool gifts = letter.Items.Count > 0;
        // Letters written by players are drawn in a style without markup; the others may use rich
        // text.
        GuiStyle style = box.ByPlayers(letter) ? ui.Skin.Small : ui.Skin.RichSmall;
        // With gifts the text ends 168 above the bottom, 12 clear of the icons. Without them it
        // reaches down to 74 above the bottom, just over the buttons.
        ui.Text(TextList, new GuiRect(area.X, area.Y + 76, area.Width, area.Height - (gifts ? 244 : 150)), text, style);
        // At most six icons are drawn, so a letter with eight items shows the first six.
        for (int i = 0; i < Math.Min(letter.Items.Count, GiftsShown); i++)
            ui.Item(new GuiRect(area.X + 78 * i, area.Bottom - 156, 74, 74), game.Rules.Item(letter.Items[i].ItemEntry),
                letter.Items[i].Stack);
        var left = new GuiRect(area.X, area.Bottom - 60, 220, 60);
        // Claim is not told which letter is meant. It fits this one because Draw passes in the
        // mailbox's chosen letter.
        if (letter.Unclaimed && ui.Button(left, "Claim"))
            box.Claim(Collected);
        // The second argument is a message for the player about attachments that are still
        // unclaimed.
        if (ui.Button(left with { X = area.Right - 220 }, "Delete"))
            game.Confirm("Delete this mail?", () => box.Delete(letter.Id, "Claim the attachments first."));
    }
}
