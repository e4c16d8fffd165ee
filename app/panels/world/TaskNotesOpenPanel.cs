using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>An open diary: two pages at a time, with words or pictures.</summary>
public sealed class TaskNotesOpenPanel(UiContext game, int note) : UiPanel("ui_sys_tasknotesopenpanel")
{
    private const int PageStep = 2, TextPage = 2;
    private const float DotOff = 0.4f;
    private const string Left = "Left", Right = "Right";

    private sealed record Page(long Number, long Type, string Title, string Text, string Icon);

    private int _page = 1;

    public override bool HasAttention => true;

    /// <summary>It is read to the end, then put away.</summary>
    protected internal override void Confirmed()
    {
        if (View?.Button(0) is { Interactable: true } next)
            next.Click();
        else
            Close();
    }

    protected override void Bind(UiView view)
    {
        MinigameData data = game.Data.Minigames;
        Page[] pages = [.. data.Rows("PageConfig").Select(page => page.Value)
            .Where(page => MinigameData.Int(page, "_iBelong") == note)
            .Select(page => new Page(MinigameData.Int(page, "_iPage"), MinigameData.Int(page, "_iType"),
                data.TextOf(page, "_iTitle"), data.TextOf(page, "_iDescription"), MinigameData.Str(page, "_kIcon")))
            .OrderBy(page => page.Number)];
        view.Button(1).OnTap(() => _page = Math.Max(1, _page - PageStep));
        view.Button(0).OnTap(() => _page = _page + PageStep <= pages.Length ? _page + PageStep : _page);
        view.Button(2).OnTap(Close);
        int[] spreads = [.. Enumerable.Range(0, (pages.Length + 1) / PageStep)];
        When(() => _page, page =>
        {
            view.Loop(2).Show("ui_sys_task_swichbtnwidget", spreads,
                (dot, spread) => dot.Image(0).Fade(spread == (page - 1) / PageStep ? 1 : DotOff));
            view.Button(0).Allow(page + PageStep <= pages.Length);
            view.Button(1).Allow(page > 1);
            ShowPage(view, pages.ElementAtOrDefault(page - 1), page, Left, title: 0, text: 2, number: 5, small: 0);
            ShowPage(view, pages.ElementAtOrDefault(page), page + 1, Right, title: 3, text: 4, number: 6, small: 2);
        });
    }

    /// <summary>One side of the book. A side without a page is empty.</summary>
    private static void ShowPage(UiView view, Page? page, int place, string side, int title, int text, int number, int small)
    {
        SceneObject? words = view.Find("Pan_Daily_" + side), photo = view.Find("Pan_Photo_" + side);
        bool there = page is not null, told = page?.Type == TextPage, drawn = there && !told, plain = page?.Title.Length == 0;
        // What holds the right side goes with it. The left one may lie in the book itself.
        if (side == Right && words?.Parent is { } frame && frame != view.Root)
            frame.Show(there);
        words.Show(told);
        photo.Show(drawn);
        view.Text(title).Say(page?.Title);
        view.Text(text).Say(page?.Text);
        view.Text(number).Say(there ? place.ToString(CultureInfo.InvariantCulture) : "");
        view.Raw(small).Show(drawn && !plain);
        view.Raw(small + 1).Show(drawn && plain);
        view.Raw(plain ? small + 1 : small).Picture(page?.Icon);
    }
}
