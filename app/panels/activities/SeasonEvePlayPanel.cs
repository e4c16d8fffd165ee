/*
 * Shows the movements of the song as cards and the progress of the whole server as a percentage.
 * Bind wires the buttons once and sets up one watcher, which refreshes that progress and redraws
 * the cards when the song's version or the current minute changes. Tapping an open movement leads
 * to its SeasonEveShowPanel, while a locked one only gives a message.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The movements of the song, and how far all together have come.</summary>
public sealed class SeasonEvePlayPanel(UiContext game) : UiPanel<SongWindowView>
{
    private readonly SeasonEve _song = game.Get<SeasonEve>();

    protected override void Bind(SongWindowView view)
    {
        view.TitleBar.Close.OnTap(Close);
        view.TitleBar.Return.OnTap(Close);
        view.Wish.OnTap(() => game.Toast(_song.GlobalProgress < SharedRules.SongEnergy
            ? "The time has not yet come for your wish to be granted." : "Wishes cannot be made from the mobile client yet."));
        view.Claim.OnTap(_song.ClaimNext);
        // A movement opens by the clock, too.
        When(() => (_song.Version, Wording.NowSeconds / Durations.Minute), () =>
        {
            _song.RefreshGlobal();
            ShowEnergy(view);
            long[] chapters = _song.ChapterIds;
            // The window has its own number of cards: those without a movement are hidden, and
            // movements beyond the last card are not shown.
            for (int i = 0; i < view.Movements.Count; i++)
            {
                view.Movements[i].Show(i < chapters.Length);
                if (i < chapters.Length)
                    ShowChapter(view.Movements[i], chapters[i]);
            }
        });
    }

    private void ShowEnergy(SongWindowView view)
    {
        bool full = _song.GlobalProgress >= SharedRules.SongEnergy;
        // Progress past the goal still reads 100%.
        string share = $"{Math.Min(100, _song.GlobalProgress * 100 / SharedRules.SongEnergy)}%";
        view.Energy.Say($"<color=#fffefc><size=32>Entire Server's Total Music Energy:</size></color>{share}");
        view.Share.Say(share);
        view.WishHint.Say(full
            ? "Energy is full! Tap the note to make a Wish!" : "Once the energy is full, you can make a Wish to the Goddess.");
        view.WishText.Say(full ? "Wish" : "Wish Preview");
    }

    private void ShowChapter(SongWindowView.MovementsView card, long chapter)
    {
        bool open = _song.IsOpen(chapter), finished = _song.Finished(chapter);
        card.Locked.Show(!open);
        card.Unplayed.Show(open && !finished);
        card.Played.Show(open && finished);
        card.Picture.Picture(_song.Picture(chapter));
        card.Title.Say(_song.Title(chapter));
        card.TimeLeft.Say(open ? "" : UnlockText(_song.OpenTime(chapter)));
        card.Open.OnTap(() =>
        {
            // Asked anew at the tap, because the movement may have opened since the card was
            // drawn.
            if (_song.IsOpen(chapter))
                game.Ui.Open(new SeasonEveShowPanel(game, chapter) { Name = "UI_Sys_Season_EvePlayShowPanel" });
            else
                game.Toast("This movement has not started yet");
        });
    }

    private static string UnlockText(long time)
    {
        if (time < 1)
            return "";
        // Calendar days are compared, not hours: at 23:00, an opening at 01:00 says "Tomorrow",
        // while one at 23:30 shows the time left.
        if (Wording.LocalTime(time).Date == Wording.LocalTime(Wording.NowSeconds).Date.AddDays(1))
            return "Unlocks <color=#76c233>Tomorrow</color>";
        return $"Unlocks in <color=#76c233>{Durations.Until(time - Wording.NowSeconds)}</color>";
    }
}
