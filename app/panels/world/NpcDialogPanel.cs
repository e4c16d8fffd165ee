namespace OrrinKRAE.Mobile;

/// <summary>A talk, line by line, with the answers beside it. Whoever speaks stays in view.</summary>
public sealed class NpcDialogPanel(UiContext game, DialogueRun talk) : UiPanel("ui_sys_npcdialogpanel")
{
    private const double NextCooldown = 0.5;
    private const int MaxVisibleOptions = 4;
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
        view.Button(1).OnTap(Next);
        view.Button(2).OnTap(talk.Skip);
        When(() => talk.Version, () => Show(view));
        When(() => talk.Picture, picture =>
        {
            view.Raw(0).Picture(picture);
            // An empty frame would only lie over the talk.
            view.Rect(0).Show(false);
            view.Assets.Texture(picture, _ => view.Rect(0).Show(picture == talk.Picture));
        });
    }

    private void Show(UiView view)
    {
        view.Group(0).Show(!talk.Told);
        view.Group(3).Show(talk.Told);
        Label? words = view.Text(talk.Told ? 2 : 0);
        words.Say(talk.Text);
        words.Show(talk.Text.Length > 0);
        view.Text(1).Say(talk.Speaker);
        view.Text(1).Show(talk.Speaker.Length > 0);
        bool asks = talk.Options.Count > 0;
        view.Button(0).Show(!asks);
        view.Text(3).Say(asks ? "Exit" : "Skip");
        view.Loop(0).Show(asks);
        if (!asks || view.Loop(0) is not { } list)
            return;
        list.Show("ui_sys_npcdialoglistwidget", talk.Options, ShowOption);
        list.Object.Rect!.SetSize(1, list.RoomFor(Math.Min(talk.Options.Count, MaxVisibleOptions)));
        // What hands a quest in stands last, and is seen first.
        if (talk.Options.Count > MaxVisibleOptions && talk.Options[^1].HandsIn)
            list.Object.Get<ScrollView>()?.ShowBottom();
        else if (list.Content is { } content)
            content.Position = default;
    }

    private static void ShowOption(UiView cell, TalkOption option)
    {
        cell.Extra<UiGraphicSwitchGroup>("HandsIn").State(option.HandsIn ? 1 : 0);
        cell.Image(2).Picture(option.HandsIn ? TaskIcon : ChatIcon);
        cell.Text(0).Say(option.Text);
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
