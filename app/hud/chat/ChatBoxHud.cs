/*
 * Shows the chat log's latest lines and opens the chat panel on a tap. Bind watches the log's
 * version and rebuilds the cells from log.Latest, with Fill writing each line's channel and text.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The latest lines of all channels. A tap opens the chat.</summary>
public sealed class ChatBoxHud(UiContext game) : UiPart<ChatBoxView>
{
    private const string NameColour = "<#d5b376>";

    protected override void Bind(ChatBoxView view)
    {
        ChatLog log = game.Get<ChatLog>();
        var cells = new StackedCells(Ui!.Assets, view.Lines);
        view.Open.Clicked(() => game.OpenByName("UI_Sys_ChatPanel"));
        When(() => log.Version,
            () => cells.Show([.. log.Latest.Select(line => StackedCell.Make<ChatLineView>(line, cell => Fill(cell, line)))]));
    }

    private static void Fill(ChatLineView cell, ChatLine line)
    {
        cell.Channel.Picture(ChatChannels.Icon(line.Channel));
        cell.ChannelText.Say(ChatChannels.Name(line.Channel));
        string text = Wording.Plain(line.Text);
        // System lines go without a sender. For others the colour tag is added after Wording.Plain
        // has treated the name, and closes before the message.
        cell.Text.Say(line.Channel == ChatChannel.System
            ? text : $"{NameColour}{Wording.Plain(line.Sender)}{TextLayout.Apart}: </color>{TextLayout.Apart}{text}");
    }
}
