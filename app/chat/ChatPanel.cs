/*
 * Runs the chat window: tabs, messages, whisper partners and the line to write. OnOpen creates the
 * frame, whose callback builds the tabs and then the content; once BindContent has run, Select
 * draws the first body. After that Tick compares the present state with _shown and calls
 * RefreshBody when something differs, so other methods may just change a field and wait. Public
 * channels are read from ChatLog, whispers from the world's Social. ChatTab and ChatContent wrap
 * the nodes of their widgets and hold no chat state.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>One channel at a time: what was said, and a line to write. Whispers have their partners beside them.</summary>
public sealed class ChatPanel : UiPanel, IUiContextUser
{
    private const string TabPrefab = "ui_sys_chat_typewidget", ContentPrefab = "ui_sys_chat_functioncontentwidget", MinePrefab = "ui_sys_chat_minenewwidget", OtherPrefab = "ui_sys_chat_othernewwidget",
        SystemPrefab = "ui_sys_chat_systemnewwidget", TimePrefab = "ui_sys_chat_timenewwidget", PartnerPrefab = "ui_sys_chat_topfriend_avatarwidget";
    private const string SendWord = "Send", TooOften = "You're sending messages too frequently. Please try again later.", NoGuild = "Join a guild to chat in this channel", NoMessages = "No new messages", SecondsWord = "s";
    private const int ShownLines = 50;
    private const float DimmedAlpha = 0.6f, DefaultTabHeight = 93;

    private static readonly TimeSpan StampGap = TimeSpan.FromMinutes(5);

    /// <summary>The pauses between messages hold for the player, not for one opening of the panel.</summary>
    private static readonly Dictionary<ChatChannel, double> LastSend = [];

    private readonly List<ChatTab> _tabs = [];
    /// <summary>
    /// The latest partner stands first. A cell's index in the partner list is an index into this
    /// one.
    /// </summary>
    private readonly List<long> _partnerIds = [];
    /// <summary>
    /// Ids go in when they are asked for and stay, so this panel asks once for a name, even if the
    /// answer fails or is empty.
    /// </summary>
    private readonly HashSet<long> _askedNames = [];
    /// <summary>
    /// Null until the content widget is bound. Tick and Select look at that first; RefreshBody
    /// relies on it being set.
    /// </summary>
    private ChatContent? _content;
    private ChatChannel _channel;
    private long _partner;
    /// <summary>
    /// What the last RefreshBody drew from. No guild or partner has the -1 it starts with, and
    /// AskNamesAsync puts -1 back to force another drawing.
    /// </summary>
    private (int Chat, Whisper? Last, long Guild, long Partner) _shown = (-1, null, -1, -1);
    private int _cooldownShown = -1;

    public UiContext? Ctx { get; set; }

    public override string Prefab => "ui_sys_chatpanel";

    public override int Layer => UiLayer.TopBar;

    private UiContext Game => Ctx!;

    /// <summary>
    /// 0 stands for no guild, both in what is shown and in Send.
    /// </summary>
    private long GuildId => Game.World.Social.Guild?.Guid ?? Game.Me.Guild.Value.GuildId;

    /// <summary>Only a new one shows the whispers anew: a party's many news must not scroll the list.</summary>
    private Whisper? LastWhisper => Game.World.Social.Whispers is [.., var last] ? last : null;

    /// <summary>
    /// With a guild message sent at 100 and the clock at 102, 5 + 100 - 102 leaves 3 seconds. Once
    /// the pause is over the result is negative, so callers test for more than 0. A channel with no
    /// message yet gives 0.
    /// </summary>
    private float CooldownLeft => LastSend.TryGetValue(_channel, out double last) ? (float)(ChatChannels.SendCooldown(_channel) + last - Game.Clock.Real) : 0;

    public override void OnOpen()
    {
        // The channel must be settled before the widgets are created, because their callbacks mark
        // the tab and draw the body by it. A channel without a tab, such as System, gives way to
        // the first tab.
        _channel = ChatChannels.Tabs.Contains(ChatLog.LastChannel) ? ChatLog.LastChannel : ChatChannels.Tabs[0];
        if (View!.Rect(0) is { } slot)
            Ui!.CreateWidgetInSlot("ui_sys_chatwidget", slot, frame => BindFrame(frame.View));
    }

    public override void OnClose() => ChatLog.LastChannel = _channel;

    public override void Tick()
    {
        if (_content is null)
            return;
        ShowSendLabel();
        bool whisper = _channel == ChatChannel.Whisper;
        // Whispers don't come from ChatLog, so there the last whisper is compared by reference;
        // the other channels go by the log's version. A changed guild or partner counts in both
        // cases.
        if (GuildId != _shown.Guild || _partner != _shown.Partner || (whisper ? !ReferenceEquals(LastWhisper, _shown.Last) : ChatLog.Version != _shown.Chat))
            RefreshBody();
    }

    private void BindFrame(UiView frame)
    {
        for (int i = 0; i <= 2; i++)
            HudNodes.Tap(frame.Button(i), Close);
        HudNodes.Tap(frame.Button(3), () => Game.OpenByName("UI_Sys_ChatSetPanel"));
        BuildTabs(frame.Scroll(0)?.Content, frame.Loop(0));
        if (frame.Rect(1) is { } slot)
            Ui!.CreateWidgetInSlot(ContentPrefab, slot, widget => BindContent(widget.View));
    }

    private void BuildTabs(LayoutRect? content, UiLoopList? list)
    {
        if (content is null)
            return;
        // Without a list, or with a cell height of 0, a tab takes 93, so three of them make the
        // content 279 high.
        float pitch = (list?.Cell.Y > 0 ? list.Cell.Y : DefaultTabHeight) + (list?.Spacing.Y ?? 0);
        content.SizeDelta = content.SizeDelta with { Y = pitch * ChatChannels.Tabs.Length };
        for (int i = 0; i < ChatChannels.Tabs.Length; i++)
        {
            // Both locals belong to one round of the loop. The callbacks below would otherwise
            // share i, which has moved on by the time a tap comes.
            float y = pitch * i;
            ChatChannel channel = ChatChannels.Tabs[i];
            Ui!.CreateWidget(TabPrefab, content.Object, widget =>
            {
                var tab = new ChatTab(widget.View, channel, y, DimmedAlpha, () => Select(channel));
                _tabs.Add(tab);
                tab.Set(channel == _channel);
            });
        }
    }

    private void BindContent(UiView view)
    {
        _content = new ChatContent(Ui!, view);
        // Setup has to come before the Select at the end, which for whispers already sets the
        // number of partners.
        _content.Partners?.Setup(Ui!, PartnerPrefab, FillPartner);
        HudNodes.Tap(_content.Send, Send);
        _content.Input?.OnSubmit(_ => Send());
        HudNodes.Tap(_content.Voice, () => Game.Toast("Voice chat is not available."));
        HudNodes.Tap(_content.Emotes, () => Game.Toast("Emotes are not available yet."));
        HudNodes.Tap(_content.JoinGuild, () => Game.OpenByName("UI_Sys_GuildPanel"));
        Select(_channel);
    }

    /// <summary>
    /// Also works while the content isn't there yet: then just the tabs change, and BindContent
    /// calls again. The -1 makes the next Tick write the send label anew, as the pause differs from
    /// channel to channel.
    /// </summary>
    private void Select(ChatChannel channel)
    {
        _channel = ChatLog.LastChannel = channel;
        foreach (ChatTab tab in _tabs)
            tab.Set(tab.Channel == channel);
        _cooldownShown = -1;
        if (_content is not null)
            RefreshBody();
    }

    private void RefreshBody()
    {
        ChatContent content = _content!;
        bool whisper = _channel == ChatChannel.Whisper, guildless = _channel == ChatChannel.Guild && GuildId == 0;
        content.ShowRows(guildless, whisper);
        if (whisper)
            RefreshPartners();
        // Must follow RefreshPartners, which may choose a partner. Noted earlier, the old partner
        // would differ at the next Tick and everything would be drawn twice.
        _shown = (ChatLog.Version, LastWhisper, GuildId, _partner);
        List<ChatLine> lines = guildless ? [] : LinesOf(_channel);
        // A missing guild explains the empty list better than "no messages" and therefore goes
        // first; null hides the notice.
        content.ShowEmpty(guildless ? NoGuild : lines.Count == 0 ? NoMessages : null);
        content.Messages.Show(Cells(lines));
    }

    /// <summary>
    /// Gives at most the last 50 lines, oldest first. Whispers are turned into ChatLines without a
    /// time, so no time stands between them.
    /// </summary>
    private List<ChatLine> LinesOf(ChatChannel channel)
    {
        if (channel != ChatChannel.Whisper)
            return [.. ChatLog.Of(channel).TakeLast(ShownLines)];
        if (_partner == 0)
            return [];
        string own = Game.World.Self?.Name ?? "", other = PartnerName(_partner);
        return [.. Game.World.Social.Whispers.Where(whisper => whisper.Other == _partner).TakeLast(ShownLines)
            .Select(whisper => new ChatLine(ChatChannel.Whisper, whisper.FromMe ? Game.World.SelfId : _partner, whisper.FromMe ? own : other, whisper.Text, whisper.FromMe))];
    }

    /// <summary>
    /// An unknown name comes out as the number itself. RefreshPartners compares with that text to
    /// find the names it has to ask for.
    /// </summary>
    private string PartnerName(long uid) => ChatLog.NameOf(uid, uid.ToString(CultureInfo.InvariantCulture), Game.World);

    private List<StackedCells.Item> Cells(List<ChatLine> lines)
    {
        var cells = new List<StackedCells.Item>();
        // The earliest possible date lies far more than five minutes back, so the first line with
        // a time gets a stamp.
        DateTime before = default;
        foreach (ChatLine line in lines)
        {
            if (line.Time != default)
            {
                if (line.Time - before >= StampGap)
                    cells.Add(new(TimePrefab, cell => HudNodes.SetText(cell.View.Text(0), line.Time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture))));
                // The gap counts from the line before, not from the last stamp: 10:00, 10:04 and
                // 10:08 share one stamp, and 10:14 gets a new one.
                before = line.Time;
            }
            cells.Add(new(line.Channel == ChatChannel.System ? SystemPrefab : line.FromMe ? MinePrefab : OtherPrefab, cell => FillLine(cell, line)));
        }
        return cells;
    }

    private void FillLine(UiWidget cell, ChatLine line)
    {
        if (line.Channel == ChatChannel.System)
        {
            HudNodes.SetText(cell.View.Text(0), ChatChannels.Name(line.Channel));
            HudNodes.SetText(cell.View.Text(1), HudNodes.Plain(line.Text));
            return;
        }
        ChatBubble bubble = ChatBubble.Fill(cell, line, Game);
        if (!line.FromMe)
            HudNodes.SetTap(bubble.AvatarButton, () => StartWhisper(line.SenderId, line.Sender));
    }

    private void StartWhisper(long uid, string name)
    {
        // The server's own words come from nobody.
        if (uid == 0)
            return;
        // Remembers the name for when its owner is out of sight. A bare number is no name and
        // isn't kept.
        if (name.Length > 0 && name != uid.ToString(CultureInfo.InvariantCulture))
            ChatLog.KnownNames[uid] = name;
        _partner = uid;
        // If whispers are open already, the changed partner is enough: the next Tick sees it and
        // draws again.
        if (_channel != ChatChannel.Whisper)
            Select(ChatChannel.Whisper);
    }

    /// <summary>The latest conversation comes first.</summary>
    private void RefreshPartners()
    {
        _partnerIds.Clear();
        // Going backwards meets the latest whisper of a partner first, and later finds are
        // skipped: whispers with 7, 8, 7 list 7 before 8.
        for (int i = Game.World.Social.Whispers.Count - 1; i >= 0; i--)
        {
            // 0 is nobody: whispers of senders without a number can't be answered.
            if (Game.World.Social.Whispers[i].Other is not 0 and var other && !_partnerIds.Contains(other))
                _partnerIds.Add(other);
        }
        // With nobody chosen, the latest partner is taken, or 0 if there is none. Somebody chosen
        // without a whisper so far is put on top, to be seen and picked.
        if (_partner == 0)
            _partner = _partnerIds.FirstOrDefault();
        else if (!_partnerIds.Contains(_partner))
            _partnerIds.Insert(0, _partner);
        // The name is tested before Add, so ids that have a name aren't marked as asked. Nothing
        // waits for the answer; until it comes the numbers are shown.
        _ = AskNamesAsync([.. _partnerIds.Where(id => PartnerName(id) == id.ToString(CultureInfo.InvariantCulture) && _askedNames.Add(id))]);
        _content!.Partners?.SetCount(_partnerIds.Count);
    }

    private async Task AskNamesAsync(long[] unknown)
    {
        if (unknown.Length == 0)
            return;
        try
        {
            foreach (var (id, card) in await Game.Client.RoleCardsAsync(unknown))
            {
                if (card.Name.Length > 0)
                    ChatLog.KnownNames[id] = card.Name;
            }
            // No partner has this id, so the next Tick draws the body again, now with the names.
            _shown.Partner = -1;
        }
        catch (Exception exception)
        {
            Log.Warn("Some names could not be learned", exception);
        }
    }

    private void FillPartner(UiWidget cell, int index)
    {
        // An index past the end of the list leaves the cell as it is.
        if (index >= _partnerIds.Count)
            return;
        long uid = _partnerIds[index];
        if (cell.View.Text(0) is { } name)
            (name.Text, name.Color) = (HudNodes.Plain(PartnerName(uid)), Color.White with { A = uid == _partner ? 1 : DimmedAlpha });
        HudNodes.MaskByParent(HudNodes.Child<Graphic>(cell.Root, "Avatar_Img"));
        // The empty name keeps StartWhisper from touching the remembered one.
        HudNodes.SetTap(HudNodes.Child(cell.Root, "AvatarCell_Btn"), () => StartWhisper(uid, ""));
        HudNodes.SetTap(HudNodes.Child(cell.Root, "Avatar_Btn"), () => StartWhisper(uid, ""));
    }

    private void ShowSendLabel()
    {
        // Rounded up, so that 0.2 seconds still show as 1 and the word returns when sending is
        // possible again. Tick comes here each time, but the label is written when the number
        // changes.
        int seconds = Math.Max(0, (int)MathF.Ceiling(CooldownLeft));
        if (seconds == _cooldownShown)
            return;
        _cooldownShown = seconds;
        HudNodes.SetText(_content!.SendText, seconds > 0 ? seconds.ToString(CultureInfo.InvariantCulture) + SecondsWord : SendWord);
    }

    /// <summary>
    /// Sends the trimmed text to the open channel. A return before the end leaves the text in the
    /// field and starts no pause, whether it was too early, had nobody to go to or failed on the
    /// connection.
    /// </summary>
    private void Send()
    {
        string text = _content?.Input?.Text.Trim() ?? "";
        if (text.Length == 0)
            return;
        if (CooldownLeft > 0)
        {
            Game.Toast(TooOften);
            return;
        }
        try
        {
            switch (_channel)
            {
                case ChatChannel.Guild when GuildId != 0:
                    // The group has the form that ChatLog.ChannelOf recognises as Guild: guild 15
                    // gives "2_15".
                    Game.Client.SendChat(string.Create(CultureInfo.InvariantCulture, $"2_{GuildId}"), 2, text, 2);
                    break;
                case ChatChannel.Whisper when _partner != 0:
                    Game.Client.Whisper(_partner, text);
                    break;
                case ChatChannel.Whisper:
                    Game.Toast("Pick a friend to whisper to.");
                    return;
                case ChatChannel.Nearby:
                    Game.Client.SendChat(Game.Client.MapChatGroup, 2, text, 4);
                    break;
                // Reached in the guild channel without a guild, where the panel already says why
                // nothing can be sent.
                default:
                    return;
            }
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            // What was written stays, for the next time.
            Game.Toast(exception.Message);
            return;
        }
        // Reached when the client took the message without an exception; from here on the
        // channel's pause runs.
        LastSend[_channel] = Game.Clock.Real;
        _content!.Input!.Text = "";
    }
}

/// <summary>The tab of a channel.</summary>
public sealed class ChatTab
{
    private readonly UiView _view;
    private readonly Toggle? _toggle;
    private readonly Label? _name;
    /// <summary>
    /// The colour the label came with. Set works out the bright and the dimmed state from it, so
    /// repeated switching doesn't wear it down.
    /// </summary>
    private readonly Color _nameColour;
    private readonly float _dimmed;

    public ChatTab(UiView view, ChatChannel channel, float y, float dimmed, Action select)
    {
        (_view, Channel, _dimmed) = (view, channel, dimmed);
        LayoutRect root = view.RootRect;
        // Anchors and pivot sit at the upper left corner, so the place is counted down from there:
        // with a pitch of 93 the third tab lies at -186.
        root.Pivot = root.AnchorMin = root.AnchorMax = Vector2.UnitY;
        root.Position = new Vector2(0, -y);
        (_toggle, _name) = (view.Toggle(0), view.Text(0));
        _nameColour = _name?.Color ?? Color.White;
        HudNodes.SetText(_name, ChatChannels.Name(channel));
        HudNodes.Show(view.Image(0), false);
        HudNodes.Show(view.Rect(0), false);
        HudNodes.ClearBlankImages(view.Root);
        if (_toggle is null)
            return;
        // Select in the panel sees to it that one tab is on, so the toggle leaves its group. Being
        // switched off is ignored below, as it chooses nothing.
        _toggle.Group = null;
        _toggle.OnChange(on =>
        {
            if (on)
                select();
        });
    }

    public ChatChannel Channel { get; }

    public void Set(bool on)
    {
        if (_toggle is not null)
        {
            // Select calls Set on the tabs, and the toggle's change calls Select; a change
            // reported from here would lead round in a circle.
            _toggle.SetQuietly(on);
            // The chosen tab can't be tapped, or it could be switched off with no other in its
            // place.
            _toggle.Interactable = !on;
        }
        HudNodes.Show(_view.Root, "Checkmark", on);
        HudNodes.Show(_view.Root, "Checkmark1", on);
        if (_name is not null)
            _name.Color = _nameColour.Fade(on ? 1 : _dimmed);
    }
}

/// <summary>The messages of a channel, and where one writes.</summary>
public sealed class ChatContent
{
    private readonly UiView _view;

    /// <summary>
    /// The numbers are places in the widget's lists and must match its layout. Partners and Input
    /// may be null, and the panel allows for both.
    /// </summary>
    public ChatContent(GameUi ui, UiView view)
    {
        _view = view;
        foreach (int hidden in (ReadOnlySpan<int>)[1, 5, 8, 9, 13, 17])
            HudNodes.Show(view.Rect(hidden), false);
        HudNodes.Show(view.Image(4), false);
        HudNodes.Show(view.Button(0), false);
        Messages = new StackedCells(ui, view.Scroll(0));
        Partners = HudNodes.Child<UiLoopList>(view.Rect(2)?.Object, "AvatarList_LoopList");
        Input = LoginUiKit.Input(HudNodes.Child(view.Root, "Chat_TInputField"), view.Text(2), view.Text(1));
        if (Input is not null)
            Input.Limit = ChatChannels.MessageWordLimit;
        HudNodes.ClearBlankImages(view.Root);
    }

    public StackedCells Messages { get; }

    public UiLoopList? Partners { get; }

    public InputField? Input { get; }

    public Label? SendText => _view.Text(3);

    public Button? Send => _view.Button(3);

    public Button? Voice => _view.Button(1);

    public Button? Emotes => _view.Button(2);

    public Button? JoinGuild => _view.Button(8);

    /// <summary>
    /// Without a guild, the 4th rectangle gives way to the 7th and 11th. The 2nd holds the partner
    /// list and shows for whispers.
    /// </summary>
    public void ShowRows(bool guildless, bool whisper)
    {
        HudNodes.Show(_view.Rect(4), !guildless);
        HudNodes.Show(_view.Rect(7), guildless);
        HudNodes.Show(_view.Rect(11), guildless);
        HudNodes.Show(_view.Rect(2), whisper);
    }

    public void ShowEmpty(string? why)
    {
        HudNodes.Show(_view.Rect(16), why is not null);
        HudNodes.SetText(_view.Text(7), why ?? "");
    }
}
