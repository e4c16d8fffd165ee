namespace OrrinKRAE.Mobile;

/// <summary>Letters of one kind at a time: their list, and the chosen one on its paper.</summary>
public sealed class MailContent(UiContext game) : UiPart
{
    private const string StorageLimit = "Mail Storage Limit: ${1}/${2}";
    private const string StorageFull = "Mail Storage Limit: <color=#FA983A>${1}</color>/${2}";
    private const int RefreshSeconds = 30;
    private const float DoneAlpha = 0.6f;

    private readonly Mailbox _box = game.Get<Mailbox>();

    protected override void Bind(UiView view)
    {
        _box.Forget();
        view.Button(0).OnTap(() => _box.ShowKind(Mailbox.Own));
        view.Button(1).OnTap(() => _box.ShowKind(Mailbox.Guild));
        view.Button(2).OnTap(_box.ClaimAll);
        view.Button(3).OnTap(_box.DeleteAll);

        // Every letter that comes is announced, and each opening looks anew.
        When(() => game.World.Social.MailNotices, _box.Load);
        When(() => (_box.Kind, _box.Waits), now =>
        {
            bool guild = now.Kind == Mailbox.Guild;
            view.GraphicSwitch(0).State(guild ? 0 : 1);
            view.GraphicSwitch(1).State(guild ? 1 : 0);
            view.ShowAfter(guild, 9, 27);
            view.ShowAfter(!guild, 11, 25);
            view.RedDot(0)?.Show(!guild && now.Waits);
            view.RedDot(1)?.Show(guild && now.Waits);
        });
        When(() => (_box.Version, Wording.NowSeconds / RefreshSeconds),
            _ => view.Loop(0).Show("ui_sys_maillistwidget", _box.Letters, ShowRow));
        When(() => _box.Kind, about => view.Loop(0)?.ShowTopOf(about));
        UiView? sheet = view.Nested(view.Rect(2));
        sheet?.Button(0).OnTap(() => _box.Claim());
        When(() => _box.Version, () =>
        {
            int count = _box.Letters.Count;
            view.Text(4).Say(!_box.Letters.Known
                ? "" : Wording.Fill(count < Mailbox.Room ? StorageLimit : StorageFull, count, Mailbox.Room));
            view.Rect(1).Show(_box.Chosen is not null);
            view.Rect(3).Show(_box.Letters.None);
            view.Image(1).Show(_box.Letters.None);
            view.Button(2).Dim(!_box.CanClaim);
            if (sheet is not null && _box.Chosen is { } letter)
                ShowSheet(sheet, letter);
        });
        When(() => _box.Chosen?.Id, _ => sheet?.Extra<ScrollView>("Words")?.ShowTop());
    }

    protected override void Shown() => (_box.Open, _box.Warned) = (true, false);

    protected override void Hidden() => _box.Open = false;

    private void ShowRow(UiView row, MailEntry letter)
    {
        bool chosen = letter == _box.Chosen;
        row.Image(0).Show(chosen);
        row.Image(1).Show(!chosen);
        Write(row.Text(0), letter, _box.Words(letter).Title);
        row.Text(1).Say(Mailbox.TimeLeft(letter.Expires));
        row.Rect(0).Show(letter.HasGifts);
        row.After(13).Show(letter.Claimed);
        row.After(14).Show(!letter.Claimed);
        if (row.Group(0) is { } words)
            words.Alpha = chosen || Mailbox.Unhandled(letter) ? 1 : DoneAlpha;
        row.Button(0).OnTap(() => _box.Choose(letter));
    }

    private void ShowSheet(UiView sheet, MailEntry letter)
    {
        var (title, text) = _box.Words(letter);
        sheet.Text(2).Quote(letter.Sender);
        sheet.Text(3).Say(Wording.DateMinute(letter.Created));
        Write(sheet.Text(4), letter, title);
        Write(sheet.Text(5), letter, text);
        sheet.Rect(1).Show(letter.HasGifts);
        sheet.Loop(0).Show("ui_com_itemnewwidget_s", letter.Items, (cell, item) =>
        {
            ItemRow? row = game.Rules.Item(item.ItemEntry);
            ItemCell gift = ItemCell.Of(cell);
            gift.Show(row, item.Stack);
            gift.OnTap(row is null ? null : () => game.Toast(row.Name));
        });
        sheet.Button(0).Show(letter.Unclaimed);
        sheet.Button(1).Show(!letter.Unclaimed);
        sheet.Button(1).OnTap(letter.Id, () => _box.Delete(letter.Id));
    }

    private void Write(Label? label, MailEntry letter, string words)
    {
        if (_box.ByPlayers(letter))
            label.Quote(words);
        else
            label.Say(words);
    }
}
