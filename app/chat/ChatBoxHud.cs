/*
 * Shows the latest lines of ChatLog as stacked cells in a HUD widget. Bind must come before Tick,
 * as it sets the context and the cells that Tick and Fill use. Tick compares ChatLog.Version with
 * the one it showed last and hands over new cells when it has moved; Fill then writes the
 * channel's icon, its name and the formatted line into a cell.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The latest lines of all channels. A tap opens the chat.</summary>
public sealed class ChatBoxHud : IHudWidget
{
    private const string LinePrefab = "ui_sys_main_chatwidget", NameColour = "<#d5b376>";

    private UiContext _ctx = null!;
    private StackedCells _cells = null!;
    /// <summary>
    /// The log's version starts at 0 and grows, so -1 makes the first Tick draw in any case.
    /// </summary>
    private int _shownVersion = -1;

    public string Prefab => "ui_sys_main_chatboxwidget";

    public static string Format(ChatLine line) => line.Channel == ChatChannel.System ? HudNodes.Plain(line.Text) : $"{NameColour}{HudNodes.Plain(line.Sender)}: </color>{HudNodes.Plain(line.Text)}";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _cells) = (context, new StackedCells(context.Ui, widget.View.Scroll(0)));
        HudNodes.Tap(widget.View.Button(0), () =>
        {
            context.Sound.Play(SoundPlayer.Click);
            context.OpenByName("UI_Sys_ChatPanel");
        });
        HudNodes.Show(widget.View.Button(1), false);
    }

    public void Tick()
    {
        if (ChatLog.Version == _shownVersion)
            return;
        _shownVersion = ChatLog.Version;
        _cells.Show([.. ChatLog.Latest.Select(line => new StackedCells.Item(LinePrefab, cell => Fill(cell.View, line)))]);
    }

    private void Fill(UiView view, ChatLine line)
    {
        _ctx.Ui.Assets.Show(view.Image(0), ChatChannels.Icon(line.Channel));
        HudNodes.SetText(view.Text(0), ChatChannels.Name(line.Channel));
        HudNodes.Show(view.Image(1), false);
        HudNodes.SetText(view.Text(1), Format(line));
    }
}
