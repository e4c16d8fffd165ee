/*
 * Two windows over a DialogueRun: one shows the spoken text with its answers, the other a plain
 * list of options. Neither keeps state of its own; both read the run on each draw and hand the
 * player's choice back to it.
 */
namespace OrrinKRAE.Mobile;

/// <summary>All that somebody says at once, what one can answer, and quests that he takes in again.</summary>
public sealed class DialogueWindow(DialogueRun talk) : Window
{
    private const int TextList = 1, AnswerList = 2;

    public override string Title => talk.Name;

    public override System.Numerics.Vector2 Size => new(900, 560);

    /// <summary>
    /// The buttons are the options, then the hand-ins, then Continue if no row is an option. A talk
    /// with one hand-in and no options therefore offers both Hand in and Continue.
    /// </summary>
    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        string said =
            string.Join("\n\n", talk.Rows.Where(row => !row.IsOption && row.Text.Length > 0).Select(row => talk.Named(row.Text)));
        ui.Text(TextList, area with { Height = area.Height - 200 }, said, ui.Skin.RichLabel);
        (string Text, Action Run)[] buttons =
        [
            .. talk.Rows.Where(row => row.IsOption)
                .Select(row => (talk.Named(row.Text, marked: false), (Action)(() => talk.Pick(row, hasRead: true)))),
            .. talk.HandIns.Select(task => ($"Hand in: {task.Name}", (Action)(() => talk.HandIn(task, hasRead: true)))),
            .. talk.Rows.Any(row => row.IsOption) ? [] : new[] { ("Continue", (Action)talk.End) },
        ];
        float half = (area.Width - 16) / 2;
        // More than three rows of answers scroll.
        ui.List(AnswerList, new GuiRect(area.X, area.Bottom - 190, area.Width, 190), (buttons.Length + 1) / 2, 64, (line, row) =>
        {
            // Each line holds two buttons and the line count is rounded up, so five answers make
            // three lines. The second test stops the last line from reading past the array.
            for (int i = 0; i < 2 && line * 2 + i < buttons.Length; i++)
            {
                // The array was filled before the list is drawn, so a Run that changes the talk
                // does not disturb this loop.
                if (ui.Button(new GuiRect(row.X + (half + 16) * i, row.Y, half, 56), buttons[line * 2 + i].Text))
                    buttons[line * 2 + i].Run();
            }
        });
    }
}

/// <summary>What somebody offers, to choose from.</summary>
public sealed class InteractionWindow(DialogueRun talk) : Window
{
    public override string Title => talk.Name;

    /// <summary>
    /// Grows by 72 per option up to a cap: three options give 376, while six would need 592 and get
    /// 560, where the list has to scroll.
    /// </summary>
    public override System.Numerics.Vector2 Size => new(700, MathF.Min(72 * talk.Options.Count + 160, 560));

    public override void Draw(GuiRect area, Ui ui, UiContext game) => ui.List(1, area, talk.Options.Count, 72, (i, row) =>
    {
        if (ui.Button(new GuiRect(row.X, row.Y, row.Width, 60), talk.Options[i].Text))
            talk.Options[i].Run();
    });
}
