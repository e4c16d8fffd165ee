namespace OrrinKRAE.Mobile;

/// <summary>A talk, line by line, with the answers beside it. Whoever speaks stays in view.</summary>
public sealed class NpcDialogPanel(UiContext game, DialogueRun talk) : UiPanel("ui_sys_npcdialogpanel")
{
    private const double NextCooldown = 0.5;
    private const int MaxVisibleOptions = 4;
    private const float High = 212, Highest = 420, Low = 112, Edges = 96, Gap = 24;
    private const string ChatIcon = "npcdialog_icon_chat", TaskIcon = "npcdialog_icon_taskfinish";

    private double _lastNext = double.NegativeInfinity;

    public override bool HasAttention => true;

    /// <summary>On with the talk. What hands a quest in, or is the only answer, is given.</summary>
    protected internal override void Confirmed()
    {
        if (talk.Options.Count == 0)
            Next();
        else if (talk.Options is [var only])
            only.Run();
        else
            talk.Options.LastOrDefault(option => option.HandsIn)?.Run();
    }

    protected override void Bind(UiView view)
    {
        talk.Ended += Close;
        view.Button(0).OnTap(Next);
        view.Button(2).OnTap(talk.Skip);
        When(() => talk.Version, () => Show(view));
        When(() => talk.Picture, picture =>
        {
            view.Raw(0).Picture(picture);
            view.Rect(0).Show(picture.Length > 0);
        });
    }

    private void Show(UiView view)
    {
        view.Group(0).Show(!talk.Told);
        view.Group(3).Show(talk.Told);
        Label? words = view.Text(talk.Told ? 2 : 0);
        words.Say(talk.Text);
        view.Text(1).Say(talk.Speaker);
        bool asks = talk.Options.Count > 0;
        view.Button(0).Show(!asks);
        view.Rect(3).Show(!asks);
        view.Text(3).Say(asks ? "Exit" : "Skip");
        view.Loop(0).Show(asks);
        // Where nobody says anything his name is enough, and whoever has much to say gets more room.
        float height = talk.Text.Length == 0 || words is null ? Low
            : Math.Clamp(words.Preferred(words.Object.Rect!.Width).Y + Edges, High, Highest);
        LayoutRect? box = view.Find("Box")?.Rect;
        if (box is not null)
            box.SizeDelta = box.SizeDelta with { Y = height };
        if (view.Loop(0) is not { } list)
            return;
        int rows = Math.Clamp(talk.Options.Count, 1, MaxVisibleOptions);
        LayoutRect place = list.Object.Rect!;
        place.Position = place.Position with { Y = (box?.Position.Y ?? 0) + height + Gap };
        place.SizeDelta = place.SizeDelta with { Y =
            list.Padding.Z + list.Padding.W + list.Cell.Y * rows + list.Spacing.Y * (rows - 1) };
        list.Show("ui_sys_npcdialoglistwidget", talk.Options, ShowOption);
        // What hands a quest in stands last, and is seen first.
        if (talk.Options.Count > MaxVisibleOptions && talk.Options[^1].HandsIn)
            list.Object.Get<ScrollView>()?.ShowBottom();
        else if (list.Content is { } content)
            content.Position = default;
    }

    private static void ShowOption(UiView cell, TalkOption option)
    {
        cell.Image(0).Show(option.HandsIn);
        cell.Image(2).Picture(option.HandsIn ? TaskIcon : ChatIcon);
        cell.Text(0).Say(option.HandsIn ? $"<color=#2E2414>{option.Text}</color>" : option.Text);
        cell.Find("Select_ClickEvent").OnTap(option, option.Run);
    }

    private void Next()
    {
        if (game.Clock.Real - _lastNext < NextCooldown)
            return;
        _lastNext = game.Clock.Real;
        talk.Next();
    }
}
