/*
 * Lists friend requests and friends on the left and a whispered conversation on the right. People
 * come from Friends and messages from ChatLog, while the window keeps only the chosen partner and
 * the line being typed. Draw loads the friends again when the count of requests differs from the
 * one Friends has noticed. Picking Chat in a row sets _partner, which makes the right side show
 * that talk.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Friends, those who would like to be one, and what one whispers with them.</summary>
public sealed class FriendsWindow : Window
{
    private const int PeopleList = 1, TalkList = 2, LongestName = 40, LongestLine = 120;

    /// <summary>
    /// Not an interpolated string, so ${1} is passed on to Friends literally.
    /// </summary>
    private const string Refused = "Refused: ${1}";

    /// <summary>
    /// 0 means that nobody is picked.
    /// </summary>
    private long _partner;
    private string _line = "";

    public override string Title => "Friends";

    /// <summary>
    /// The result carries colour markup and has to be drawn with a rich style. GuildWindow uses it
    /// too.
    /// </summary>
    public static string Online(bool online) => online ? "<color=#7be37b>online</color>" : "offline";

    public override void OnOpen(UiContext game) => game.Get<Friends>().Load();

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        Friends friends = game.Get<Friends>();
        // This runs on each draw, so Load is repeated for as long as the two counts differ.
        if (game.World.Social.FriendRequests.Count != friends.Noticed)
            friends.Load();
        float width = area.Width * 0.42f, half = width / 2;
        if (ui.Button(new GuiRect(area.X, area.Y, half - 4, 54), "Add friend"))
            game.AskText("Player name:", "", LongestName, name => friends.AskFor(name, Refused));
        if (ui.Button(new GuiRect(area.X + half + 4, area.Y, half - 4, 54), "Refresh"))
            friends.Load();
        // One list shows both groups, requests first. With two requests, rows 0 and 1 are requests
        // and row 2 is the first friend, index 0 of friends.All.
        int asking = friends.Requests.Count, count = asking + friends.All.Count;
        ui.List(PeopleList, new GuiRect(area.X, area.Y + 64, width, area.Height - 64), count, 76,
            (i, row) => DrawPerson(row, ui, friends, i < asking ? friends.Requests[i] : friends.All[i - asking], i < asking));

        var talk = new GuiRect(area.X + area.Width * 0.44f, area.Y, area.Width * 0.56f, area.Height);
        ui.Gui.Box(talk, ui.Skin.Panel);
        // Testing Has as well brings the hint back when the partner is no longer among the
        // friends.
        if (_partner == 0 || !friends.Has(_partner))
            ui.Gui.Label(talk.Shrink(16), "Pick a friend to whisper to.\nWhispers to offline players are lost.", ui.Skin.Small);
        else
            DrawTalk(talk.Shrink(14), ui, game, friends.Card(_partner).Name);
    }

    private void DrawPerson(GuiRect row, Ui ui, Friends friends, long uid, bool asks)
    {
        RoleCard card = friends.Card(uid);
        string state = asks ? "wants to be friends" : Online(card.Online);
        string level = card.Level > 0 ? $"  Lv.{card.Level}" : "";
        // The state's colour needs a rich style, so the player's name goes through Wording.Plain
        // before it joins the same label.
        ui.Gui.Label(new GuiRect(row.X + 6, row.Y + 10, row.Width - 160, 60), $"{Wording.Plain(card.Name)}{level}\n{state}",
            ui.Skin.RichSmall);
        // Yes and No are 66 wide and 72 apart, and Chat covers the same span of 138.
        var button = new GuiRect(row.Right - 150, row.Y + 10, 66, 56);
        if (!asks)
        {
            if (ui.Button(button with { Width = 138 }, "Chat"))
            {
                _partner = uid;
                ui.ShowTop(TalkList);
                ui.Gui.FocusEmptyField();
            }
        }
        else if (ui.Button(button, "Yes"))
            friends.Answer(uid, accept: true, Refused);
        else if (ui.Button(button with { X = button.X + 72 }, "No"))
            friends.Answer(uid, accept: false, Refused);
    }

    private void DrawTalk(GuiRect area, Ui ui, UiContext game, string name)
    {
        // The local copy ties the confirmation to the friend shown when Remove was pressed, even
        // if _partner changes before the answer.
        long partner = _partner;
        ui.Gui.Label(new GuiRect(area.X, area.Y, area.Width - 130, 40), name, ui.Skin.Heading);
        if (ui.Button(new GuiRect(area.Right - 120, area.Y - 4, 120, 46), "Remove"))
        {
            game.Confirm($"Remove {Wording.Plain(name)} from your friends?", () =>
            {
                game.Get<Friends>().Unfriend(partner, Refused);
                _partner = 0;
            });
        }
        ChatLog chat = game.Get<ChatLog>();
        string said = string.Join('\n', chat.With(partner).Select(line => $"{(line.FromMe ? "You" : name)}: {line.Text}"));
        ui.Text(TalkList, new GuiRect(area.X, area.Y + 50, area.Width, area.Height - 122), said, ui.Skin.Small, fromEnd: true);
        _line = ui.Field(new GuiRect(area.X, area.Bottom - 60, area.Width - 140, 60), _line, LongestLine, "Whisper...");
        // Read directly after the field and before the button is drawn, so that it belongs to this
        // field.
        bool done = ui.Gui.Submitted;
        // The button stands first in the test so that it is drawn even when the line was submitted
        // from the keyboard.
        if (!ui.Button(new GuiRect(area.Right - 130, area.Bottom - 60, 130, 60), "Send") && !done)
            return;
        // The typed line is cleared only if Send accepts it; otherwise it stays for another try.
        if (chat.Send(ChatChannel.Whisper, _line, partner))
            _line = "";
        ui.Gui.FocusNextField();
    }
}
