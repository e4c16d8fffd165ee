/*
 * Shows the mailbox page: tabs for own and guild letters, the list, and the chosen letter's sheet.
 * Taps go to the shared Mailbox, which changes its state and raises Version; the watchers set up
 * in Bind then redraw from it. Bind resets the mailbox before it watches, so the first load asks
 * for the player's own letters.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Letters of one kind at a time: their list, and the chosen one on its paper.</summary>
public sealed class MailContent(UiContext game) : UiPart<SocialWindowView.MailPageView>
{
    private const string StorageLimit = "Mail Storage Limit: ${1}/${2}";
    private const string StorageFull = "Mail Storage Limit: <color=#FA983A>${1}</color>/${2}";
    private const int RefreshSeconds = 30;
    private const float DoneAlpha = 0.6f;

    private readonly Mailbox _box = game.Get<Mailbox>();

    protected override void Bind(SocialWindowView.MailPageView view)
    {
        _box.Forget();
        view.System.OnTap(() => _box.ShowKind(Mailbox.Own));
        view.Guild.OnTap(() => _box.ShowKind(Mailbox.Guild));
        view.ClaimAll.OnTap(_box.ClaimAll);
        view.DeleteAll.OnTap(_box.DeleteAll);

        // Every letter that comes is announced, and each opening looks anew.
        When(() => game.World.Social.MailNotices, _box.Load);
        // Waits covers just the loaded kind, so the other tab's dot stays hidden.
        When(() => (_box.Kind, _box.Waits), now =>
        {
            bool guild = now.Kind == Mailbox.Guild;
            view.SystemLook.State(guild ? 0 : 1);
            view.GuildLook.State(guild ? 1 : 0);
            view.SystemPlain.Show(guild);
            view.SystemChosen.Show(!guild);
            view.GuildPlain.Show(!guild);
            view.GuildChosen.Show(guild);
            view.SystemDot?.Show(!guild && now.Waits);
            view.GuildDot?.Show(guild && now.Waits);
        });
        // Whole division moves the key once in 30 seconds (59 gives 1, 60 gives 2), so the time
        // left is redrawn even when no letter changes.
        When(() => (_box.Version, Wording.NowSeconds / RefreshSeconds), () => view.Letters.Show(_box.Letters, ShowRow));
        When(() => _box.Kind, about => view.Letters.ShowTopOf(about));
        SocialWindowView.MailPageView.SheetView sheet = view.Sheet;
        sheet.Claim.OnTap(() => _box.Claim());
        When(() => _box.Version, () =>
        {
            // After a load the chosen letter may be gone; the first takes its place. Choosing
            // marks it read and raises Version again, but then Chosen is set, so this doesn't
            // repeat.
            if (_box.Chosen is null && _box.Letters.Count > 0)
                _box.Choose(_box.Letters[0]);
            int count = _box.Letters.Count;
            view.Count.Say(!_box.Letters.Known
                ? "" : Wording.Fill(count < Mailbox.Room ? StorageLimit : StorageFull, count, Mailbox.Room));
            view.SheetArea.Show(_box.Chosen is not null);
            view.Empty.Show(_box.Letters.None);
            view.EmptyPicture.Show(_box.Letters.None);
            view.ClaimAll.Dim(!_box.CanClaim);
            if (_box.Chosen is { } letter)
                ShowSheet(sheet, letter);
        });
        // Watches the id, not Version, so a reload that keeps the same letter doesn't lose the
        // reader's place.
        When(() => _box.Chosen?.Id, () => sheet.Words?.ShowTop());
    }

    /// <summary>
    /// Mailbox sets this after each load, so the warning from 145 letters on comes once per
    /// showing, not with each reload.
    /// </summary>
    protected override void Shown() => _box.Warned = false;

    private void ShowRow(LetterView row, MailEntry letter)
    {
        bool chosen = letter == _box.Chosen;
        row.Chosen.Show(chosen);
        row.Plain.Show(!chosen);
        Write(row.Title, letter, _box.Words(letter).Title);
        row.TimeLeft.Say(Mailbox.TimeLeft(letter.Expires));
        row.Gift.Show(letter.HasGifts);
        row.Opened.Show(letter.Claimed);
        row.Closed.Show(!letter.Claimed);
        // Fades a letter that is read and has nothing left to claim, unless it is chosen.
        row.Words?.Alpha = chosen || Mailbox.Unhandled(letter) ? 1 : DoneAlpha;
        row.Choose.OnTap(() => _box.Choose(letter));
    }

    private void ShowSheet(SocialWindowView.MailPageView.SheetView sheet, MailEntry letter)
    {
        var (title, text) = _box.Words(letter);
        sheet.Sender.Quote(letter.Sender);
        sheet.Date.Say(Wording.DateMinute(letter.Created));
        Write(sheet.Title, letter, title);
        Write(sheet.Text, letter, text);
        sheet.GiftArea.Show(letter.HasGifts);
        sheet.Gifts.Show(letter.Items, (cell, item) => cell.Thing.Show(game.Rules.Item(item.ItemEntry), item.Stack));
        // One button or the other: a letter can be deleted here only once nothing in it is
        // unclaimed.
        sheet.Claim.Show(letter.Unclaimed);
        sheet.Delete.Show(!letter.Unclaimed);
        sheet.Delete.OnTap(() => _box.Delete(letter.Id));
    }

    private void Write(Label? label, MailEntry letter, string words)
    {
        // A guild letter with no content of its own shows template or fallback words, so it goes
        // through Say like the game's letters.
        if (_box.ByPlayers(letter))
            label.Quote(words);
        else
            label.Say(words);
    }
}
