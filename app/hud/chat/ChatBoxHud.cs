namespace OrrinKRAE.Mobile;

/// <summary>The latest lines of all channels. A tap opens the chat.</summary>
public sealed class ChatBoxHud(UiContext game) : UiPart("ui_sys_main_chatboxwidget")
{
    private const string LinePrefab = "ui_sys_main_chatwidget", NameColour = "<#d5b376>";

    protected override void Bind(UiView view)
    {
        ChatLog log = game.Get<ChatLog>();
        var cells = new StackedCells(view.Assets, view.Scroll(0));
        view.Button(0).Clicked(() => game.OpenByName("UI_Sys_ChatPanel"));
        When(() => log.Version,
            () => cells.Show([.. log.Latest.Select(line => new StackedCell(LinePrefab, line, cell => Fill(cell, line)))]));
    }

    private static void Fill(UiView cell, ChatLine line)
    {
        cell.Image(0).Picture(ChatChannels.Icon(line.Channel));
        cell.Text(0).Say(ChatChannels.Name(line.Channel));
        string text = Wording.Plain(line.Text);
        cell.Text(1).Say(line.Channel == ChatChannel.System ? text : $"{NameColour}{Wording.Plain(line.Sender)}: </color>{text}");
    }
}
