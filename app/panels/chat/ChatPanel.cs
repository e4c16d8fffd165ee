/*
 * Shows the channel that ChatLog has selected and sends to it what is typed. Bind wires the
 * controls and registers When watchers, each pairing a watched value with the code that draws from
 * it. A tap on a tab or a partner therefore changes _log.Channel or _partner, and the redraw
 * follows from that. ShowTab, ShowPartners and Cells fill the tabs, the whisper partners and the
 * lines. Channel and messages live in the log; the whisper partner is kept here.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>One channel at a time: what was said, and a line to write. Whispers have their partners beside them.</summary>
public sealed class ChatPanel(UiContext game) : UiPanel<ChatWindowView>
{
    private const string MinePrefab = "ui_sys_chat_minenewwidget", OtherPrefab = "ui_sys_chat_othernewwidget";
    private const string SendWord = "Send", NoGuild = "Join a guild to chat in this channel", NoMessages = "No new messages",
        SecondsWord = "s";
    private const int ShownLines = 50;
    private const float Dimmed = 0.6f;

    private static readonly TimeSpan StampGap = TimeSpan.FromMinutes(5);

    private readonly ChatLog _log = game.Get<ChatLog>();
    private StackedCells _lines = null!;
    private InputField? _field;
    /// <summary>
    /// The id of the player whispered to. 0 means nobody yet, and ShowPartners then takes the first
    /// known partner.
    /// </summary>
    private long _partner;

    /// <summary>
    /// Matters on the guild channel alone; the other channels stay usable without a guild.
    /// </summary>
    private bool Guildless => _log.Channel == ChatChannel.Guild && game.World.GuildId == 0;

    protected override void Bind(ChatWindowView view)
    {
        ChatView frame = view.Chat;
        ChatPageView page = frame.Page;
        for (int way = 0; way < frame.Close.Count; way++)
            frame.Close[way].Clicked(Close);
        frame.Settings.Clicked(() => game.OpenByName("UI_Sys_ChatSetPanel"));
        _lines = new StackedCells(Ui!.Assets, page.Lines);
        _field = page.Message.Field(page.Typed, page.Hint);
        _field?.Limit = ChatChannels.MessageWordLimit;
        _field.Submitted(_ => Send());
        page.Send.Clicked(Send);
        page.Voice.Clicked(() => game.Toast("Voice chat is not available."));
        page.Emotes.Clicked(() => game.Toast("Emotes are not available yet."));
        page.FindGuild.Clicked(() => game.OpenByName("UI_Sys_GuildPanel"));

        // Not every screen says how far apart the tabs stand.
        UiLoopList? tabs = frame.TabSizes ?? frame.Tabs?.Content?.Object.Add(new UiLoopList { Assets = Ui.Assets });
        tabs?.Content = frame.Tabs?.Content;
        tabs?.Single = true;
        When(() => _log.Channel, () => new Cells<ChatTabView>(tabs, ChatTabView.Prefab).Show(ChatChannels.Tabs, ShowTab));
        // With 3 seconds of pause left the button reads "3s"; at 0 it is the word for sending
        // again.
        When(() => _log.Pause(_log.Channel),
            pause => page.SendText.Say(pause > 0 ? pause.ToString(CultureInfo.InvariantCulture) + SecondsWord : SendWord));
        When(() => (_log.Channel, Guildless), () =>
        {
            page.MessageArea.Show(!Guildless);
            page.Guildless[0].Show(Guildless);
            page.Guildless[1].Show(Guildless);
            page.PartnersArea.Show(_log.Channel == ChatChannel.Whisper);
        });
        // The key names all that the lines are drawn from. Whatever else should change them must
        // be added here, or the old lines stay on the screen.
        When(() => (_log.Channel, _log.Version, _log.WhisperVersion, _partner, Guildless), () =>
        {
            // Comes before the lines are picked, because it may fill in _partner, which decides
            // whose whispers they are.
            if (_log.Channel == ChatChannel.Whisper)
                ShowPartners(page);
            // Of 80 lines the first 30 are left out. A whisper channel without a partner has no
            // lines.
            ChatLine[] lines = _log.Channel != ChatChannel.Whisper ? [.. _log.Of(_log.Channel).TakeLast(ShownLines)]
                : _partner == 0 ? [] : [.. _log.With(_partner).TakeLast(ShownLines)];
            page.Empty.Show(Guildless || lines.Length == 0);
            page.EmptyText.Say(Guildless ? NoGuild : NoMessages);
            _lines.Show(Guildless ? [] : Cells(lines));
        });
        When(() => (_log.Channel, _partner), () => _field?.Focus());
    }

    private void ShowTab(ChatTabView tab, ChatChannel channel)
    {
        bool chosen = channel == _log.Channel;
        tab.Name.Say(ChatChannels.Name(channel));
        tab.Name.Fade(chosen ? 1 : Dimmed);
        tab.Chosen[0].Show(chosen);
        tab.Chosen[1].Show(chosen);
        tab.Choose?.SetQuietly(chosen);
        // Whoever taps the one that is chosen writes on.
        tab.Choose.Changed(_ =>
        {
            // A tap on the chosen tab would otherwise leave it switched off, with no other tab
            // chosen in its place.
            tab.Choose?.SetQuietly(true);
            _log.Channel = channel;
            _field?.Focus();
        });
    }

    /// <summary>
    /// Lists the whisper partners and makes sure that the current one is among them, even if the
    /// log doesn't list him yet.
    /// </summary>
    private void ShowPartners(ChatPageView page)
    {
        // A list of its own, so that the insertion below doesn't touch what the log holds.
        List<long> partners = [.. _log.Partners];
        // With partners 7 and 9, a _partner of 0 becomes 7, while a _partner of 12 stays and gives
        // the list 12, 7, 9. Without any partners it remains 0.
        if (_partner == 0)
            _partner = partners.FirstOrDefault();
        else if (!partners.Contains(_partner))
            partners.Insert(0, _partner);
        // Not awaited: the rows are drawn at once with whatever NameOf can say now.
        _ = _log.LearnNamesAsync(partners);
        page.Partners.Show(partners, (cell, partner) =>
        {
            cell.Name.Quote(_log.NameOf(partner));
            cell.Name.Fade(partner == _partner ? 1 : Dimmed);
            cell.Portrait.CutToShape();
            cell.Choose[0].OnTap(Choose);
            cell.Choose[1].OnTap(Choose);
            void Choose()
            {
                _partner = partner;
                _field?.Focus();
            }
        });
    }

    /// <summary>The lines, with the time before each pause.</summary>
    private List<StackedCell> Cells(IEnumerable<ChatLine> lines)
    {
        var cells = new List<StackedCell>();
        // The earliest possible date, so the first line that has a time is always preceded by a
        // stamp.
        DateTime before = default;
        foreach (ChatLine line in lines)
        {
            // A line without a time gets no stamp and leaves the measuring point where it was.
            if (line.Time != default)
            {
                if (line.Time - before >= StampGap)
                    cells.Add(StackedCell.Make<ChatTimeView>(line.Time,
                        cell => cell.Time.Say(line.Time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture))));
                // Moves with each timed line, so gaps are measured between neighbours and not from
                // the last stamp. Lines at 10:00, 10:03, 10:07 and 10:12 get stamps before the
                // first and the last.
                before = line.Time;
            }
            // System lines name their channel and have no sender; all others become bubbles, whose
            // prefab depends on who wrote them.
            cells.Add(line.Channel == ChatChannel.System ? StackedCell.Make<SystemLineView>(line, cell =>
            {
                cell.Channel.Say(ChatChannels.Name(line.Channel));
                cell.Text.Quote(line.Text);
            }) : new StackedCell(line.FromMe ? MinePrefab : OtherPrefab, line,
                cell => ShowBubble(ChatBubbleView.Of(cell), line)));
        }
        return cells;
    }

    private void ShowBubble(ChatBubbleView bubble, ChatLine line)
    {
        bubble.Name.Quote(line.Sender);
        bubble.Text.Quote(line.Text);
        if (line.FromMe)
            bubble.Job.Picture(game.Rules.Job(game.Me.Career)?.Icon);
        bubble.Portrait.CutToShape();
        // The server's own words come from nobody, and nobody whispers to himself.
        bubble.Whisper.OnTap(line.FromMe || line.SenderId == 0 ? null : () =>
        {
            // The log learns the name first, since the next step makes this sender the partner and
            // switches the channel, which redraws the partner list.
            _log.Remember(line.SenderId, line.Sender);
            (_partner, _log.Channel) = (line.SenderId, ChatChannel.Whisper);
        });
    }

    /// <summary>Whoever writes one line may write the next: the cursor stays.</summary>
    private void Send()
    {
        if (_field is null)
            return;
        // The field is emptied only if the log took the line; otherwise the text stays to be sent
        // again.
        if (_log.Send(_log.Channel, _field.Text, _partner))
            _field.Text = "";
        _field.Focus();
    }
}
