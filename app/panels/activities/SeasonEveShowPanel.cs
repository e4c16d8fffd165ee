/*
 * Lets the player complete the tune of one movement and sends it to be judged. Known notes are
 * fixed, the others are picked from four kinds, and the picks live in SeasonEve rather than in
 * this panel. Taps only change fields and picks; the watchers set up in Bind notice that and
 * redraw. PlayAsync joins known notes and picks into a tune, then opens the reward panel on
 * success, or remembers the failed movement and starts a dialogue.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Playing one movement: what was found is there, the rest the player chooses.</summary>
public sealed class SeasonEveShowPanel(UiContext game, long chapter) : UiPanel<MovementWindowView>
{
    private const int OptionCount = 4, UnknownSprite = 5, FailDialogue = 200030004;
    private const string PlayedSprite = "season_img_play_note0", OptionSprite = "season_img_play_notehover0";

    private readonly SeasonEve _song = game.Get<SeasonEve>();
    private readonly SeasonEveClues _clues = game.Get<SeasonEveClues>();
    private readonly Errand _errand = new(game);
    /// <summary>
    /// Places counted from 0, with -1 for none, so no more than one place is expanded and one
    /// hinted at a time.
    /// </summary>
    private int _expanded = -1, _hinted = -1;
    private bool _playing;
    /// <summary>
    /// Counts picks made. The picks are changed inside their array, so the watchers need this
    /// number to see that something moved.
    /// </summary>
    private int _picked;

    protected override void Bind(MovementWindowView view)
    {
        view.Outside.OnTap(() => _expanded = -1);
        view.Hint.OnTap(() => _clues.ShowHint(chapter));
        view.Play.OnTap(() => _errand.Run(this, PlayAsync));
        view.Picture.Picture(_song.Picture(chapter));
        view.Name.Say(_song.Title(chapter));
        view.TitleBar.Title.Say(_song.PanelTitle(chapter));
        view.TitleBar.Close.OnTap(Close);
        view.TitleBar.Return.OnTap(Close);
        for (int i = 0; i < SeasonEve.NoteCount; i++)
        {
            // A for loop shares its variable among all closures; without this copy each tap would
            // act on the final value of i.
            int place = i;
            MovementWindowView.NotesView slot = view.Notes[i];
            slot.Press.OnTap(() => Choose(place));
            for (int kind = 1; kind <= OptionCount; kind++)
            {
                int note = kind;
                slot.Kinds[kind - 1].Picture.Picture($"{OptionSprite}{kind}");
                slot.Kinds[kind - 1].Choose.OnTap(() => Pick(place, note));
            }
            When(() => (_song.Version, _expanded == place, _hinted == place, _picked), () => ShowNote(slot, place));
        }
        When(() => (_song.Finished(chapter), _playing), state =>
        {
            var (finished, playing) = state;
            view.Played.Show(finished);
            view.PlayArea.Show(!finished && !playing);
            view.Unplayed.Show(!finished);
        });
        When(() => _song.Version, () => view.HintArea.Show(!_song.Finished(chapter) && _clues.Misses(chapter)));
    }

    private void ShowNote(MovementWindowView.NotesView slot, int place)
    {
        // KnownNote counts places from 1, the picks from 0. A known note goes before whatever was
        // picked.
        long known = _song.KnownNote(chapter, place + 1), shown = known > 0 ? known : _song.Picks(chapter)[place];
        bool finished = _song.Finished(chapter), settled = known > 0 || finished;
        slot.Choice.Show(_expanded == place && !settled);
        slot.Known.Show(settled);
        slot.Unknown.Show(!settled);
        slot.Hint.Show(_hinted == place && !finished);
        slot.Picture.Picture($"{PlayedSprite}{(shown is >= 1 and <= OptionCount ? shown : UnknownSprite)}");
    }

    private void Choose(int place)
    {
        if (_playing || _song.Finished(chapter))
            return;
        if (_song.KnownNote(chapter, place + 1) > 0)
            _hinted = _hinted == place ? -1 : place;
        else
            _expanded = _expanded == place ? -1 : place;
    }

    private void Pick(int place, int note)
    {
        _song.Picks(chapter)[place] = note;
        _expanded = -1;
        _picked++;
    }

    private async Task PlayAsync()
    {
        long[] tune = [.. Enumerable.Range(0, SeasonEve.NoteCount)
            .Select(i => _song.KnownNote(chapter, i + 1) is > 0 and var known ? known : _song.Picks(chapter)[i])];
        // A 0 is a place neither known nor picked, so an incomplete tune is not sent.
        if (tune.Contains(0))
        {
            game.Toast("Select all notes before you begin playing");
            return;
        }
        (_expanded, _playing) = (-1, true);
        // Built before the tune is sent, because it listens from its constructor on and rewards
        // may arrive ahead of the answer.
        var rewards = new SeasonEveSuccessPanel(game) { Name = "UI_Sys_Season_EvePlay_performSuccessPanel" };
        try
        {
            if ((await _song.PlayAsync(chapter, tune)).Result == 0)
            {
                Array.Clear(_song.Picks(chapter));
                _song.RefreshGlobal(force: true);
                game.Ui.Open(rewards);
                return;
            }
            _song.FailedChapter = chapter;
            _song.ShowDialogue(FailDialogue);
        }
        catch (Exception exception)
        {
            game.Toast(game.Why(exception));
        }
        finally
        {
            _playing = false;
            // An opened panel stops listening when it closes; one that was not opened has to be
            // stopped here, or it would stay registered.
            if (!rewards.IsOpen)
                rewards.StopCollecting();
        }
    }
}
