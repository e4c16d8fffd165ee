namespace OrrinKRAE.Mobile;

/// <summary>Where the two sections of friends keep what they share.</summary>
public sealed record FriendChatLayout(string Prefab, bool FriendsOnly, int Level, int Send, int Clear, int NobodyChosen)
{
    public static readonly FriendChatLayout Recent = new("ui_sys_friend_recentchatwidget", false, 5, 9, 4, 17);
    public static readonly FriendChatLayout Friends = new("ui_sys_friend_friendchatwidget", true, 4, 8, 3, 15);
}

/// <summary>People at the left, and what was said between the player and one of them.</summary>
public sealed class FriendChatBox(UiContext game, FriendChatLayout layout) : UiPart(layout.Prefab)
{
    private const string RowPrefab = "ui_sys_friend_friendlistwidget", LeftPrefab = "ui_sys_friend_chatlistleftwidget";
    private const string RightPrefab = "ui_sys_friend_chatlistrightwidget", Notice = "Notice";
    private const string ClearAsk = "Are you sure you want to delete the current chat history?";

    private const float AwayAlpha = 0.45f;

    private readonly Friends _friends = game.Get<Friends>();
    private readonly ChatLog _chat = game.Get<ChatLog>();
    private StackedCells _lines = null!;
    private InputField? _field;
    private string _search = "";
    private long _partner;

    protected override void Bind(UiView view)
    {
        _lines = new StackedCells(view.Assets, view.Node("loop", 1)?.Get<ScrollView>(), wide: true);
        _field = view.Input(0);
        if (_field is not null)
            _field.Limit = ChatChannels.MessageWordLimit;
        _field.Submitted(_ => Send());
        view.Button(layout.Send).OnTap(Send);
        view.Button(layout.Clear).OnTap(AskClear);
        if (layout.FriendsOnly && view.Nested(view.Rect(0)) is { } bar)
            SearchBar.Bind(bar.Input(0), bar.Node("btn", 1), bar.Node("btn", 0), text => _search = text.Trim());

        When(() => Friends.Moment, _friends.KeepUp);
        When(() => (_chat.Returned, _partner), () => _chat.GiveBack(_field, ChatChannel.Whisper, _partner));
        When(() => _chat.WhisperVersion, _ =>
        {
            if (!layout.FriendsOnly && _chat.Partners.Any(uid => !_friends.Knows(uid)))
                _friends.Load();
        });
        When(() => (_friends.Version, _chat.WhisperVersion, _search, _partner), _ => ShowPeople(view));
        When(() => _search, about => view.Loop(0)?.ShowTopOf(about));
        When(() => (_friends.Version, _chat.WhisperVersion, _partner), _ => ShowTalk(view));
        When(() => _partner, () => _field?.Focus());
    }

    protected override void Shown() => _friends.Load();

    private void ShowPeople(UiView view)
    {
        List<long> people = layout.FriendsOnly ? _friends.All : [.. _chat.Partners];
        if (layout.FriendsOnly)
        {
            // Whoever is no friend any more is not among them.
            if (!_friends.Has(_partner))
                _partner = 0;
            // Nobody at all has a row of his own, which says so.
            if (_friends.All.None)
                people = [0];
        }
        else
        {
            if (_partner == 0)
                _partner = people.FirstOrDefault();
            else if (!people.Contains(_partner))
                people.Insert(0, _partner);
            view.Rect(16).Show(people.Count == 0);
        }
        bool Found(long uid) => uid == 0 || _friends.Card(uid).Name.Contains(_search, StringComparison.OrdinalIgnoreCase);
        view.Loop(0).Show(RowPrefab, people.FindAll(Found), ShowPerson);
    }

    private void ShowPerson(UiView row, long uid)
    {
        bool chosen = uid != 0 && uid == _partner;
        row.GraphicSwitch(0).State(chosen ? 1 : 0);
        row.After(54).Show(chosen);
        row.After(2).Show(uid != 0);
        row.Image(5).Show(uid == 0);
        row.Text(6).Show(uid == 0);
        if (uid == 0)
            return;
        RoleCard card = _friends.Card(uid);
        row.Text(0).Quote(card.Name);
        row.Text(0).Fade(card.Online ? 1 : AwayAlpha);
        row.Text(1).Say($"Lv.{card.Level}");
        row.Rect(8).Show(!_friends.Has(uid));
        row.Button(0).OnTap(() => _partner = uid);
        Avatar.Show(row.Nested(row.Rect(1)), game, 0, (int)card.Level, () => _friends.Remove(uid));
    }

    private void ShowTalk(UiView view)
    {
        view.Rect(layout.NobodyChosen).Show(_partner == 0);
        view.Rect(2).Show(_partner != 0);
        _field.Show(_partner != 0);
        view.Button(layout.Send).Show(_partner != 0);
        if (_partner == 0)
        {
            _lines.Show([]);
            return;
        }
        RoleCard card = _friends.Card(_partner);
        view.Text(layout.Level).Say(card.Level > 0 ? $"Lv.{card.Level}" : "");
        view.Text(layout.Level + 1).Quote(card.Name);
        view.Rect(7).Show(!_friends.Has(_partner));
        // Who he is may be known only after his lines.
        _lines.Show([.. _chat.With(_partner).Select(line => new StackedCell(line.FromMe ? RightPrefab : LeftPrefab,
            (line, card.Level), bubble => ShowLine(bubble, line)))]);
    }

    private void ShowLine(UiView bubble, ChatLine line)
    {
        bubble.Text(0).Quote(line.Sender);
        bubble.Text(8).Quote(line.Text);
        UiView? face = bubble.Nested(bubble.Rect(1));
        if (line.FromMe)
            Avatar.Show(face, game, game.Me.Career, game.Me.Level);
        // Not every screen has a level beside others' words.
        else if (face?.Has("txt", 1) == true)
            Avatar.Show(face, game, 0, (int)_friends.Card(line.SenderId).Level);
    }

    private void Send()
    {
        if (_partner == 0 || _field is null)
            return;
        if (_chat.Send(ChatChannel.Whisper, _field.Text, _partner))
            _field.Text = "";
        _field.Focus();
    }

    private void AskClear()
    {
        long partner = _partner;
        if (partner != 0)
            game.Confirm(ClearAsk, () => game.World.Social.Whispers.RemoveAll(line => line.Other == partner), Notice);
    }
}
