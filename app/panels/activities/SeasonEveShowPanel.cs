namespace OrrinKRAE.Mobile;

/// <summary>Playing one movement: what was found is there, the rest the player chooses.</summary>
public sealed class SeasonEveShowPanel(UiContext game, long chapter) : UiPanel("ui_sys_season_eveplayshowpanel")
{
    private const int OptionCount = 4, UnknownSprite = 5, FailDialogue = 200030004;
    private const string PlayedSprite = "season_img_play_note0", OptionSprite = "season_img_play_notehover0";

    private readonly SeasonEve _song = game.Get<SeasonEve>();
    private readonly Errand _errand = new(game);
    private int _expanded = -1, _hinted = -1;
    private bool _playing;
    private int _picked;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(() => _expanded = -1);
        view.Button(1).OnTap(() =>
        {
            // Whoever is on his way wants to see it.
            if (game.Get<SeasonEveClues>().ShowHint(chapter))
                game.Ui.CloseLayer(UiLayer.TopBar);
        });
        view.Button(2).OnTap(() => _errand.Run(this, PlayAsync));
        view.Raw(0).Picture(_song.Picture(chapter));
        view.Text(0).Say(_song.Title(chapter));
        if (view.Nested(view.Rect(11)) is { } title)
        {
            title.Find<Label>("Title_TTxt").Say(_song.PanelTitle(chapter));
            PanTitle.BindNamed(title, Close);
        }
        for (int i = 0; i < SeasonEve.NoteCount; i++)
        {
            int place = i;
            if (view.Nested(view.Find($"NoteItem0{i + 1}_RTransform")) is not { } slot)
                continue;
            slot.Find("Normal_ClickEvent").OnTap(() => Choose(place));
            for (int kind = 1; kind <= OptionCount; kind++)
            {
                int note = kind;
                if (slot.Nested(slot.Find($"EvePlayNote0{kind}_RTransform")) is not { } option)
                    continue;
                option.Find<Picture>("Note_Img").Picture($"{OptionSprite}{kind}");
                option.Find("Note_ClickEvent").OnTap(() => Pick(place, note));
            }
            When(() => (_song.Version, _expanded == place, _hinted == place, _picked), () => ShowNote(slot, place));
        }
        When(() => (_song.Finished(chapter), _playing), state =>
        {
            var (finished, playing) = state;
            view.Image(0).Show(finished);
            view.Rect(10).Show(!finished && !playing);
            view.Rect(9).Show(!finished);
            view.Text(1).Show(!finished);
        });
        When(() => _song.Version, () => view.Extra<Label>("NextNote").Say(game.Get<SeasonEveClues>().NextHint(chapter)));
    }

    private void ShowNote(UiView slot, int place)
    {
        long known = _song.KnownNote(chapter, place + 1), shown = known > 0 ? known : _song.Picks(chapter)[place];
        bool finished = _song.Finished(chapter), settled = known > 0 || finished;
        slot.Find("Pic_Selected").Show(_expanded == place && !settled);
        slot.Find("Pic_MusicBg").Show(settled);
        slot.Find("Pic_MusicBg01").Show(!settled);
        slot.Find("Hint_RTransform").Show(_hinted == place && !finished);
        slot.Find<Picture>("Started_Img").Picture($"{PlayedSprite}{(shown is >= 1 and <= OptionCount ? shown : UnknownSprite)}");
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
        if (tune.Contains(0))
        {
            game.Toast("Select all notes before you begin playing");
            return;
        }
        (_expanded, _playing) = (-1, true);
        var rewards = new SeasonEveSuccessPanel(game) { Name = "UI_Sys_Season_EvePlay_performSuccessPanel" };
        try
        {
            if ((await _song.PlayAsync(chapter, tune)).Result == 0)
            {
                Array.Clear(_song.Picks(chapter));
                _song.RefreshGlobal(force: true);
                game.Open(rewards);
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
            if (!rewards.IsOpen)
                rewards.StopCollecting();
        }
    }
}
