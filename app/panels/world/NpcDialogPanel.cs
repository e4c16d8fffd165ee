/*
 * Puts a running dialogue on the screen: the words, the speaker, a picture and the answers. The
 * DialogueRun holds the state of the talk; taps only call its Next, Skip or an option's Run, and
 * the panel redraws when the run's Version changes. It closes itself when the run reports its end.
 */
namespace OrrinKRAE.Mobile;

/// <summary>A talk, line by line, with the answers beside it. Whoever speaks stays in view.</summary>
public sealed class NpcDialogPanel(UiContext game, DialogueRun talk) : UiPanel<TalkWindowView>
{
    private const double NextCooldown = 0.5;
    private const int MaxVisibleOptions = 4;
    private const string ChatIcon = "npcdialog_icon_chat", TaskIcon = "npcdialog_icon_taskfinish";

    /// <summary>
    /// Starts at minus infinity so that the first Next is never held back.
    /// </summary>
    private double _lastNext = double.NegativeInfinity;

    public override bool HasAttention => true;

    public override string[] WaysOn => [nameof(TalkWindowView.Skip)];

    /// <summary>On with the talk. An answer that is the only one is given.</summary>
    protected internal override void Confirmed()
    {
        // With several answers a confirmation does nothing, since the choice is the player's.
        if (talk.Options.Count == 0)
            Next();
        else if (talk.Options is [var only])
            only.Run();
    }

    protected override void Bind(TalkWindowView view)
    {
        talk.Ended += Close;
        view.Next.OnTap(Next);
        view.ToldNext.OnTap(Next);
        view.Skip.OnTap(talk.Skip);
        When(() => talk.Version, () => Show(view));
        When(() => talk.Picture, picture =>
        {
            view.Picture.Picture(picture);
            // An empty frame would only lie over the talk.
            view.Frame.Show(false);
            // The texture may arrive after the talk has moved to another picture; the comparison
            // keeps a late one from opening the frame.
            game.Ui.Assets.Texture(picture, _ => view.Frame.Show(picture == talk.Picture));
        });
    }

    private void Show(TalkWindowView view)
    {
        view.Spoken.Show(!talk.Told);
        view.Told.Show(talk.Told);
        Label? words = talk.Told ? view.ToldText : view.SpokenText;
        words.Say(talk.Text);
        words.Show(talk.Text.Length > 0);
        view.Speaker.Say(talk.Speaker);
        view.Speaker.Show(talk.Speaker.Length > 0);
        bool asks = talk.Options.Count > 0;
        view.Next.Show(!asks);
        view.SkipText.Say(asks ? "Exit" : "Skip");
        view.Answers.Show(asks);
        if (!asks || view.Answers.List is not UiLoopList list)
            return;
        view.Answers.Show(talk.Options, ShowOption);
        // The list is as high as its answers, up to four: 2 answers give room for 2, while 6 give
        // room for 4 and the rest is scrolled to.
        list.Object.Rect!.SetSize(1, list.RoomFor(Math.Min(talk.Options.Count, MaxVisibleOptions)));
        // Without this the list could stand where the last question's answers were scrolled to.
        list.Object.Get<ScrollView>()?.ShowTop();
    }

    private static void ShowOption(AnswerView cell, TalkOption option)
    {
        cell.Icon.Picture(option.HandsIn ? TaskIcon : ChatIcon);
        cell.Text.Say(option.Text);
        cell.Choose.OnTap(option.Run);
    }

    private void Next()
    {
        // Taps and confirmations share this pause of half a second, so a quick double press
        // doesn't skip a line unread.
        if (game.Clock.Real - _lastNext < NextCooldown)
            return;
        _lastNext = game.Clock.Real;
        talk.Next();
    }
}
