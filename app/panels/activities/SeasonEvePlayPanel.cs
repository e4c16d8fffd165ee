namespace OrrinKRAE.Mobile;

/// <summary>The movements of the song, and how far all together have come.</summary>
public sealed class SeasonEvePlayPanel(UiContext game) : UiPanel("ui_sys_season_eveplaypanel")
{
    private const int FirstChapterRect = 2, ChapterSlots = 4;

    private readonly SeasonEve _song = game.Get<SeasonEve>();

    protected override void Bind(UiView view)
    {
        PanTitle.BindNamed(view.Nested(view.WidgetSlot(0)), Close);
        view.Button(0).OnTap(() => game.Toast(_song.GlobalProgress < SeasonEve.TotalProgress
            ? "The time has not yet come for your wish to be granted." : "Wishes cannot be made from the mobile client yet."));
        view.Button(2).OnTap(_song.ClaimNext);
        var energy = new Bar(view.Extra("Energy_Bar"));
        // A movement opens by the clock, too.
        When(() => (_song.Version, Wording.NowSeconds / Durations.Minute), () =>
        {
            _song.RefreshGlobal();
            ShowEnergy(view, energy);
            view.Button(2).Dim(!_song.CanClaim);
            long[] chapters = _song.ChapterIds;
            for (int i = 0; i < ChapterSlots; i++)
            {
                LayoutRect? slot = view.Rect(FirstChapterRect + i);
                slot.Show(i < chapters.Length);
                if (i < chapters.Length && view.Nested(slot) is { } card)
                    ShowChapter(card, chapters[i]);
            }
        });
    }

    private void ShowEnergy(UiView view, Bar energy)
    {
        bool full = _song.GlobalProgress >= SeasonEve.TotalProgress;
        string share = $"{Math.Min(100, _song.GlobalProgress * 100 / SeasonEve.TotalProgress)}%";
        energy.Set(_song.GlobalProgress, SeasonEve.TotalProgress);
        view.Text(1).Say($"<color=#fffefc><size=32>Entire Server's Total Music Energy:</size></color>{share}");
        view.Text(3).Say(share);
        view.Text(2).Say(full
            ? "Energy is full! Tap the note to make a Wish!" : "Once the energy is full, you can make a Wish to the Goddess.");
        view.Text(0).Say(full ? "Wish" : "Wish Preview");
    }

    private void ShowChapter(UiView card, long chapter)
    {
        bool open = _song.IsOpen(chapter), finished = _song.Finished(chapter);
        card.Find("Pan_Lock").Show(!open);
        card.Find("Pic_NotPlay").Show(open && !finished);
        card.Find("Pan_Finish").Show(open && finished);
        List<long> clues = _song.Clues(chapter);
        int found = clues.Count(clue => _song.ClueFound(chapter, clue));
        card.Extra<Label>("NotesFound").Say(found < clues.Count ? $"{found} of {clues.Count} notes" : "Play it!");
        card.Find<RawPicture>("Overture_RImg").Picture(_song.Picture(chapter));
        card.Find<Label>("Overture_TTxt").Say(_song.Title(chapter));
        card.Find<Label>("Time_TTxt").Say(open ? "" : UnlockText(_song.OpenTime(chapter)));
        card.Find("Root").OnTap(() =>
        {
            if (_song.IsOpen(chapter))
                game.Open(new SeasonEveShowPanel(game, chapter) { Name = "UI_Sys_Season_EvePlayShowPanel" });
            else
                game.Toast("This movement has not started yet");
        });
    }

    private static string UnlockText(long time)
    {
        if (time < 1)
            return "";
        if (Wording.LocalTime(time).Date == Wording.LocalTime(Wording.NowSeconds).Date.AddDays(1))
            return "Unlocks <color=#76c233>Tomorrow</color>";
        return $"Unlocks in <color=#76c233>{Durations.Until(time - Wording.NowSeconds)}</color>";
    }
}
