using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>One channel at a time: what was said, and a line to write. Whispers have their partners beside them.</summary>
public sealed class ChatPanel(UiContext game) : UiPanel("ui_sys_chatpanel")
{
    private const string TabPrefab = "ui_sys_chat_typewidget", ContentPrefab = "ui_sys_chat_functioncontentwidget",
        MinePrefab = "ui_sys_chat_minenewwidget", OtherPrefab = "ui_sys_chat_othernewwidget",
        SystemPrefab = "ui_sys_chat_systemnewwidget", TimePrefab = "ui_sys_chat_timenewwidget",
        PartnerPrefab = "ui_sys_chat_topfriend_avatarwidget";
    private const string SendWord = "Send", NoGuild = "Join a guild to chat in this channel", NoMessages = "No new messages",
        SecondsWord = "s";
    private const int ShownLines = 50;
    private const float Dimmed = 0.6f;

    private static readonly TimeSpan StampGap = TimeSpan.FromMinutes(5);

    private readonly ChatLog _log = game.Get<ChatLog>();
    private StackedCells _lines = null!;
    private InputField? _field;
    private long _partner;

    private bool Guildless => _log.Channel == ChatChannel.Guild && game.World.GuildId == 0;

    protected override void Bind(UiView view)
    {
        if (view.Fill(view.Rect(0), "ui_sys_chatwidget") is not { } frame
            || frame.Fill(frame.Rect(1), ContentPrefab) is not { } content)
            return;
        for (int way = 0; way < 3; way++)
            frame.Button(way).Clicked(Close);
        frame.Extra("btn", 3).Clicked(() => game.OpenByName("UI_Sys_ChatSetPanel"));
        _lines = new StackedCells(view.Assets, content.Scroll(0));
        _field = content.Find("Chat_TInputField").Field(content.Text(2), content.Text(1));
        if (_field is not null)
            _field.Limit = ChatChannels.MessageWordLimit;
        _field.Submitted(_ => Send());
        content.Button(3).Clicked(Send);
        content.Extra("btn", 1).Clicked(() => game.Toast("Voice chat is not available."));
        content.Extra("btn", 2).Clicked(() => game.Toast("Emotes are not available yet."));
        content.Button(8).Clicked(() => game.OpenByName("UI_Sys_GuildPanel"));

        // Not every screen says how far apart the tabs stand.
        if ((frame.Loop(0) ?? frame.Scroll(0)?.Content?.Object.Add(new UiLoopList { Assets = view.Assets })) is { } tabs)
        {
            (tabs.Content, tabs.Single) = (frame.Scroll(0)?.Content, true);
            When(() => _log.Channel, () => tabs.Show(TabPrefab, ChatChannels.Tabs, ShowTab));
        }
        When(() => _log.Pause(_log.Channel),
            pause => content.Text(3).Say(pause > 0 ? pause.ToString(CultureInfo.InvariantCulture) + SecondsWord : SendWord));
        When(() => (_log.Channel, Guildless), _ =>
        {
            content.Rect(4).Show(!Guildless);
            content.Rect(7).Show(Guildless);
            content.Rect(11).Show(Guildless);
            content.Rect(2).Show(_log.Channel == ChatChannel.Whisper);
        });
        When(() => (_log.Channel, _log.Version, _log.WhisperVersion, _partner, Guildless), _ =>
        {
            if (_log.Channel == ChatChannel.Whisper)
                ShowPartners(content);
            ChatLine[] lines = _log.Channel != ChatChannel.Whisper ? [.. _log.Of(_log.Channel).TakeLast(ShownLines)]
                : _partner == 0 ? [] : [.. _log.With(_partner).TakeLast(ShownLines)];
            content.Rect(16).Show(Guildless || lines.Length == 0);
            content.Text(7).Say(Guildless ? NoGuild : NoMessages);
            _lines.Show(Guildless ? [] : Cells(lines));
        });
        When(() => (_log.Channel, _partner), () => _field?.Focus());
        When(() => (_log.Returned, _log.Channel, _partner), () => _log.GiveBack(_field, _log.Channel, _partner));
    }

    protected override void Shown() => _field?.Focus();

    private void ShowTab(UiView tab, ChatChannel channel)
    {
        bool chosen = channel == _log.Channel;
        tab.Text(0).Say(ChatChannels.Name(channel));
        tab.Text(0).Fade(chosen ? 1 : Dimmed);
        tab.Find("Checkmark").Show(chosen);
        tab.Find("Checkmark1").Show(chosen);
        if (tab.Toggle(0) is not { } toggle)
            return;
        toggle.Forget().SetQuietly(chosen);
        // Whoever taps the one that is chosen already wants to write there.
        toggle.OnChange(_ =>
        {
            toggle.SetQuietly(true);
            _log.Channel = channel;
            _field?.Focus();
        });
    }

    private void ShowPartners(UiView content)
    {
        List<long> partners = [.. _log.Partners];
        if (_partner == 0)
            _partner = partners.FirstOrDefault();
        else if (!partners.Contains(_partner))
            partners.Insert(0, _partner);
        _ = _log.LearnNamesAsync(partners);
        content.Find<UiLoopList>("AvatarList_LoopList").Show(PartnerPrefab, partners, (cell, partner) =>
        {
            cell.Text(0).Quote(_log.NameOf(partner));
            cell.Text(0).Fade(partner == _partner ? 1 : Dimmed);
            ShowFace(cell, partner);
            cell.Find("AvatarCell_Btn").OnTap(() => _partner = partner);
            cell.Find("Avatar_Btn").OnTap(() => _partner = partner);
        });
    }

    /// <summary>The lines, with the time before each pause.</summary>
    private List<StackedCell> Cells(IEnumerable<ChatLine> lines)
    {
        var cells = new List<StackedCell>();
        DateTime before = default;
        foreach (ChatLine line in lines)
        {
            if (line.Time != default)
            {
                if (line.Time - before >= StampGap)
                    cells.Add(new StackedCell(TimePrefab, line.Time,
                        cell => cell.Text(0).Say(line.Time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture))));
                before = line.Time;
            }
            cells.Add(line.Channel == ChatChannel.System ? new StackedCell(SystemPrefab, line, cell =>
            {
                cell.Text(0).Say(ChatChannels.Name(line.Channel));
                cell.Text(1).Quote(line.Text);
            }) : new StackedCell(line.FromMe ? MinePrefab : OtherPrefab, line, cell => ShowBubble(cell, line)));
        }
        return cells;
    }

    private void ShowBubble(UiView bubble, ChatLine line)
    {
        bubble.Find<Label>("Name_TTxt").Quote(line.Sender);
        bubble.Find<Label>("Content_TTxt").Quote(line.Text);
        if (line.FromMe)
            bubble.Find<Picture>("Profession_Img").Picture(game.Rules.Job(game.Me.Career)?.Icon);
        ShowFace(bubble, line.SenderId);
        // The server's own words come from nobody, and nobody whispers to himself.
        bubble.Find("Avatar_Btn").OnTap(line.FromMe || line.SenderId == 0 ? null : () =>
        {
            _log.Remember(line.SenderId, line.Sender);
            (_partner, _log.Channel) = (line.SenderId, ChatChannel.Whisper);
        });
    }

    /// <summary>Whoever is or was near has his own.</summary>
    private void ShowFace(UiView cell, long uid)
    {
        Picture? face = cell.Find<Picture>("Avatar_Img");
        face.Portrait(game.Get<SeenPlayers>().Of(uid) is { } who
            ? game.Rules.JobHeadPicture(who.TemplateId, who.Gender, who.Hair) : null);
        face.CutToShape();
    }

    /// <summary>Whoever writes one line may write the next: the cursor stays.</summary>
    private void Send()
    {
        if (_field is null)
            return;
        if (_log.Send(_log.Channel, _field.Text, _partner))
            _field.Text = "";
        _field.Focus();
    }
}
