/*
 * Shows one diary's pages as spreads of two. Bind collects the pages that belong to the note and
 * sorts them by number; the buttons then only move the left page's position, and the watch on it
 * redraws both sides, the dots and the buttons.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>An open diary: two pages at a time, with words or pictures.</summary>
public sealed class TaskNotesOpenPanel(UiContext game, int note) : UiPanel<DiaryWindowView>
{
    private const int PageStep = 2, TextPage = 2;
    private const float DotOff = 0.4f;

    private sealed record Page(long Number, long Type, string Title, string Text, string Icon);

    /// <summary>
    /// Position of the left page, counted from 1. It moves by two and so stays odd: 1, 3, 5.
    /// </summary>
    private int _page = 1;

    public override bool HasAttention => true;

    /// <summary>It is read to the end, then put away.</summary>
    protected internal override void Confirmed()
    {
        if (Screen.Next is { Interactable: true } next)
            next.Click();
        else
            Close();
    }

    protected override void Bind(DiaryWindowView view)
    {
        MinigameData data = game.Data.Minigames;
        Page[] pages = [.. data.Rows("PageConfig").Select(page => page.Value)
            .Where(page => MinigameData.Int(page, "_iBelong") == note)
            .Select(page => new Page(MinigameData.Int(page, "_iPage"), MinigameData.Int(page, "_iType"),
                data.TextOf(page, "_iTitle"), data.TextOf(page, "_iDescription"), MinigameData.Str(page, "_kIcon")))
            .OrderBy(page => page.Number)];
        view.Back.OnTap(() => _page = Math.Max(1, _page - PageStep), each: true);
        // Moves only if the next spread has a left page: from 3, five pages lead to 5, while four
        // stay at 3.
        view.Next.OnTap(() => _page = _page + PageStep <= pages.Length ? _page + PageStep : _page, each: true);
        view.Close.OnTap(Close);
        // Rounds up, so an odd last page gets its own dot: five pages give (5 + 1) / 2 = 3
        // spreads, numbered 0 to 2.
        int[] spreads = [.. Enumerable.Range(0, (pages.Length + 1) / PageStep)];
        When(() => _page, page =>
        {
            view.Dots.Show(spreads, (dot, spread) => dot.Look.Fade(spread == (page - 1) / PageStep ? 1 : DotOff));
            view.Next.Allow(page + PageStep <= pages.Length);
            view.Back.Allow(page > 1);
            view.RightPage.Show(page < pages.Length);
            // Positions count from 1 and the array from 0, so the left page is at page - 1 and the
            // right one at page. Past the end both give null.
            ShowSide(view, 0, pages.ElementAtOrDefault(page - 1), page);
            ShowSide(view, 1, pages.ElementAtOrDefault(page), page + 1);
        });
    }

    /// <summary>One side of the book. A side without a page is empty.</summary>
    private static void ShowSide(DiaryWindowView view, int side, Page? page, int number)
    {
        // Without a page all three are false, since null equals neither number. A drawn page with
        // an empty title uses the large picture.
        bool told = page?.Type == TextPage, drawn = page is not null && !told, plain = page?.Title.Length == 0;
        view.Written[side].Show(told);
        view.Drawn[side].Show(drawn);
        view.Titles[side].Say(page?.Title);
        view.Texts[side].Say(page?.Text);
        view.Numbers[side].Say(page is null ? "" : number.ToString(CultureInfo.InvariantCulture));
        view.Pictures[side].Show(drawn && !plain);
        view.LargePictures[side].Show(drawn && plain);
        (plain ? view.LargePictures : view.Pictures)[side].Picture(page?.Icon);
    }
}
