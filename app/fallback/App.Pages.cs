/*
 * Draws the four full-screen pages that come before the game world. The GUI is immediate: each
 * Draw method paints the backdrop, lays out its rectangles from the current width, and acts on a
 * press in the same call that draws the button. Text the player types lives in fields such as
 * _server and _newName, which go into a text field and are overwritten by what it returns. The
 * _status message is the main line of the busy page, and appears under the login and character
 * forms only when it is not empty.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>The plain pages before the world: loading, download, login, characters.</summary>
public sealed partial class App
{
    private const string GameTitle = "OrrinKRAE";

    private static readonly Color Night = new(0.08f, 0.06f, 0.12f);

    /// <summary>
    /// The height is the fixed Skin.VirtualHeight while the width comes from _gui, so the pages can
    /// use constant vertical positions but must compute horizontal centring on each draw.
    /// </summary>
    private void Backdrop() => _gui.Fill(new GuiRect(0, 0, _gui.Width, Skin.VirtualHeight), Night);

    /// <summary>Decimal megabytes or gigabytes.</summary>
    private static string Size(long bytes) => bytes < 1_000_000_000
        ? string.Create(CultureInfo.InvariantCulture, $"{bytes / 1e6:F0} MB")
        : string.Create(CultureInfo.InvariantCulture, $"{bytes / 1e9:F2} GB");

    private void DrawBusy()
    {
        Backdrop();
        _gui.Label(new GuiRect(0, 220, _gui.Width, 60), GameTitle, _skin.Title);
        _gui.Label(new GuiRect(60, 320, _gui.Width - 120, 90), _status, _skin.Center);
    }

    private void DrawDownload()
    {
        // Centres a 760 wide text column and 300 wide buttons. At a width of 1280, left is 260 and
        // middle is 490.
        float width = _gui.Width, left = (width - 760) / 2, middle = (width - 300) / 2;
        Backdrop();
        _gui.Label(new GuiRect(0, 150, width, 60), GameTitle, _skin.Title);
        // The last arm covers whatever state is not Failed, Downloading or Ready, and for those
        // states no button is drawn below either.
        _gui.Label(new GuiRect(left, 260, 760, 80), _content.Now switch
        {
            ContentDownloader.State.Failed => _content.Error,
            ContentDownloader.State.Downloading => $"Downloading game content: {Size(_content.BytesDone)} of "
                + $"{Size(_content.TotalBytes)}  ({_content.FilesDone} / {_content.TotalFiles} files)",
            ContentDownloader.State.Ready =>
                $"The game needs {Size(_content.TotalBytes)} of maps, models, sounds and pictures. Wi-Fi is recommended.",
            _ => "Checking the game content...",
        }, _skin.Center);
        if (_content.Now == ContentDownloader.State.Downloading)
        {
            _gui.Fill(new GuiRect(left, 360, 760, 18), Color.White.Fade(0.15f));
            // A total below 1 gives an empty bar instead of a division by zero, and the cast to
            // float avoids integer division. With 250 of 1000 bytes done, part is 0.25 and the bar
            // is 190 of 760 wide.
            float part = _content.TotalBytes < 1 ? 0 : Math.Clamp(_content.BytesDone / (float)_content.TotalBytes, 0, 1);
            _gui.Fill(new GuiRect(left, 360, 760 * part, 18), new Color(0.89f, 0.71f, 0.4f));
            return;
        }
        // Download and Try again share this rectangle, which works because they belong to
        // different states.
        var first = new GuiRect(middle, 370, 300, 70);
        // The task is not awaited, so drawing goes on while it runs, and its progress is read from
        // _content on later draws.
        if (_content.Now == ContentDownloader.State.Ready && _gui.Button(first, "Download", _skin.BigButton))
            _ = DownloadContentAsync();
        if (_content.Now == ContentDownloader.State.Failed && _gui.Button(first, "Try again", _skin.BigButton))
            _ = CheckContentAsync();
        if (_content.Now is ContentDownloader.State.Ready or ContentDownloader.State.Failed
            && _gui.Button(new GuiRect(middle, 460, 300, 50), "Play without", _skin.Button))
            ShowLogin("");
    }

    private void DrawLogin()
    {
        Backdrop();
        _gui.Label(new GuiRect(0, 40, _gui.Width, 60), GameTitle, _skin.Title);
        _gui.Label(new GuiRect(0, 100, _gui.Width, 30), "Open Horizon", _skin.SmallCenter);
        var panel = new GuiRect((_gui.Width - 520) / 2, 150, 520, 520);
        _skin.Frame(panel);
        // Entry captures x, y and width and moves y down by 84 per field. From 162 the three
        // fields bring y to 414, and everything below is placed relative to that, so another field
        // would shift the button, the hint and the status text and shrink the status area.
        float x = panel.X + 14, y = panel.Y + 12, width = panel.Width - 28;
        string Entry(string name, string value, int limit, bool secret = false)
        {
            _gui.Label(new GuiRect(x, y, width, 24), name, _skin.Small);
            value = _gui.TextField(new GuiRect(x, y + 26, width, 50), value, limit, _skin.Field, secret);
            y += 84;
            return value;
        }
        _server = Entry("Server", _server, 0);
        _account = Entry("Account", _account, 32);
        _password = Entry("Password", _password, 64, secret: true);
        // The account must hold something besides spaces, while a password of spaces counts as
        // filled in. Enabled stays as set for later controls, so it has to go back to true after
        // the button.
        _gui.Enabled = _account.Trim().Length > 0 && _password.Length > 0;
        // The single | evaluates both sides, so Submitted is read even when the button itself was
        // pressed.
        if (_gui.Button(new GuiRect(x, y + 6, width, 70), "Log in", _skin.BigButton) | _gui.Submitted)
            LogIn();
        _gui.Enabled = true;
        _gui.Label(new GuiRect(x, y + 84, width, 24), "A new account name is created on first login.", _skin.Small);
        if (_status.Length > 0)
            _ui.Text(1, new GuiRect(x, y + 112, width, panel.Bottom - y - 124), _status, _skin.Label);
    }

    private void DrawRoles()
    {
        Backdrop();
        _gui.Label(new GuiRect(0, 30, _gui.Width, 60), "Choose your character", _skin.Title);
        // Leave runs in the middle of the draw and the rest of the page is still drawn after it,
        // so _roles and _status must remain usable.
        if (_gui.Button(new GuiRect(20, 30, 120, 56), "Back", _skin.Button))
            Leave("");
        var panel = new GuiRect((_gui.Width - 640) / 2, 110, 640, 590);
        _skin.Frame(panel);
        // The foot of the panel grows when there is a message. The panel ends at 700, so foot is
        // 602 without a status and 536 with one, and the list above shrinks by the same 66.
        float x = panel.X + 14, width = panel.Width - 28, foot = panel.Bottom - 14 - (_status.Length > 0 ? 150 : 84);
        if (_roles.Count == 0)
            _gui.Label(new GuiRect(x, panel.Y + 12, width, 40), "No character yet: create one below.", _skin.Label);
        _ui.List(1, new GuiRect(x, panel.Y + 12, width, foot - panel.Y - 24), _roles.Count, 70, (i, row) =>
        {
            // Drawing a row needs _data to be loaded already, as the job name is looked up through
            // it without a null check.
            var role = _roles[i];
            _gui.Label(new GuiRect(row.X, row.Y + 14, row.Width - 150, 50),
                $"{role.Name}   Lv.{role.Level}  {_data!.Job(role.Career).Name}", _skin.Label);
            if (_gui.Button(new GuiRect(row.Right - 140, row.Y + 2, 140, 60), "Play", _skin.Button))
                Play(role);
        });
        _gui.Label(new GuiRect(x, foot, width, 24), "New character", _skin.Small);
        _newName = _gui.TextField(new GuiRect(x, foot + 26, width - 276, 56), _newName, 16, _skin.Field);
        // Subtracting from 3 swaps 1 and 2. The label reads Female for any value other than 1.
        if (_gui.Button(new GuiRect(x + width - 268, foot + 26, 120, 56), _newSex == 1 ? "Male" : "Female", _skin.Button))
            _newSex = 3 - _newSex;
        // A new name needs at least two characters after trimming.
        _gui.Enabled = _newName.Trim().Length > 1;
        if (_gui.Button(new GuiRect(x + width - 140, foot + 26, 140, 56), "Create", _skin.Button) | _gui.Submitted)
            CreateRole();
        _gui.Enabled = true;
        if (_status.Length > 0)
            _ui.Text(2, new GuiRect(x, foot + 88, width, 62), _status, _skin.Label);
    }
}
