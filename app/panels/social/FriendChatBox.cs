/*
 * Lists people to whisper with and shows the talk with the one in _partner, where 0 means nobody.
 * With friendsOnly the list holds all friends, otherwise those the ChatLog has as partners. Names,
 * levels and friendship come from Friends, the lines from ChatLog, and a new version of either
 * redraws what depends on it. Tapping a row sets _partner, and the watchers do the rest. Send only
 * hands the text to ChatLog and draws no line itself.
 */
namespace OrrinKRAE.Mobile;

/// <summary>People at the left, and what was said between the player and one of them.</summary>
public sealed class FriendChatBox(UiContext game, bool friendsOnly) : UiPart<FriendChatView>
{
    private const string LeftPrefab = "ui_sys_friend_chatlistleftwidget";
    private const string RightPrefab = "ui_sys_friend_chatlistrightwidget", Notice = "Notice";
    private const string ClearAsk = "Are you sure you want to delete the current chat history?";

    private const float AwayAlpha = 0.45f;

    private readonly Friends _friends = game.Get<Friends>();
    private readonly ChatLog _chat = game.Get<ChatLog>();
    private StackedCells _lines = null!;
    private InputField? _field;
    private string _search = "";
    private long _partner;

    protected override void Bind(FriendChatView view)
    {
        _lines = new StackedCells(Ui!.Assets, view.Lines, wide: true);
        _field = view.Message;
        _field?.Limit = ChatChannels.MessageWordLimit;
        _field.Submitted(_ => Send());
        view.Send.OnTap(Send);
        view.Clear.OnTap(AskClear);
        SearchBarView bar = view.SearchBar;
        SearchBar.Bind(bar.Words, bar.Search, bar.Clear, text => _search = text.Trim());

        // A partner in the log may be someone Friends doesn't know yet, and his row needs a card.
        // With friendsOnly such people are not listed, so nothing is loaded for them.
        When(() => _chat.WhisperVersion, () =>
        {
            if (!friendsOnly && _chat.Partners.Any(uid => !_friends.Knows(uid)))
                _friends.Load();
        });
        When(() => (_friends.Version, _chat.WhisperVersion, _search, _partner), () => ShowPeople(view));
        When(() => _search, about => view.People.ShowTopOf(about));
        When(() => (_friends.Version, _chat.WhisperVersion, _partner), () => ShowTalk(view));
        When(() => _partner, () => _field?.Focus());
    }

    protected override void Shown() => _friends.Load();

    private void ShowPeople(FriendChatView view)
    {
        // The partners are copied into a new list, because one may be inserted below and the log
        // must not change by that.
        List<long> people = friendsOnly ? _friends.All : [.. _chat.Partners];
        if (friendsOnly)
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
            // With nobody chosen, the first partner is taken, or 0 if there is none. A chosen one
            // who is not in the log goes to the front: partners 5 and 8 with 3 chosen give 3, 5,
            // 8.
            if (_partner == 0)
                _partner = people.FirstOrDefault();
            else if (!people.Contains(_partner))
                people.Insert(0, _partner);
            view.Empty.Show(people.Count == 0);
        }
        // The row 0, which says that there is nobody, has no name to compare and passes any
        // search.
        bool Found(long uid) => uid == 0 || _friends.Card(uid).Name.Contains(_search, StringComparison.OrdinalIgnoreCase);
        view.People.Show(people.FindAll(Found), ShowPerson);
    }

    private void ShowPerson(PersonView row, long uid)
    {
        // The row 0 is not marked as chosen, even though _partner is 0 then too.
        bool chosen = uid != 0 && uid == _partner;
        row.Look.State(chosen ? 1 : 0);
        row.Chosen.Show(chosen);
        row.Plate.Show(uid != 0);
        row.Empty.Show(uid == 0);
        row.EmptyText.Show(uid == 0);
        if (uid == 0)
            return;
        RoleCard card = _friends.Card(uid);
        row.Name.Quote(card.Name);
        row.Name.Fade(card.Online ? 1 : AwayAlpha);
        row.Level.Say($"Lv.{card.Level}");
        row.Stranger.Show(!_friends.Has(uid));
        row.Choose.OnTap(() =>
        {
            _partner = uid;
            // Needed beside the watcher on _partner, which sees no change when the row already
            // chosen is tapped again.
            _field?.Focus();
        });
        row.Face.Show(game, 0, (int)card.Level, () => _friends.Remove(uid));
    }

    private void ShowTalk(FriendChatView view)
    {
        view.NobodyChosen.Show(_partner == 0);
        view.Header.Show(_partner != 0);
        _field.Show(_partner != 0);
        view.Send.Show(_partner != 0);
        if (_partner == 0)
        {
            // Takes away the lines of the last partner before leaving, as nothing below is
            // reached.
            _lines.Show([]);
            return;
        }
        RoleCard card = _friends.Card(_partner);
        view.Level.Say(card.Level > 0 ? $"Lv.{card.Level}" : "");
        view.Name.Quote(card.Name);
        view.Stranger.Show(!_friends.Has(_partner));
        // Each line names its own prefab by who wrote it, and ShowLine fills both kinds through
        // the same WhisperView.
        _lines.Show([.. _chat.With(_partner).Select(line => new StackedCell(
            line.FromMe ? RightPrefab : LeftPrefab, line, bubble => ShowLine(WhisperView.Of(bubble), line)))]);
    }

    private void ShowLine(WhisperView bubble, ChatLine line)
    {
        bubble.Name.Quote(line.Sender);
        bubble.Text.Quote(line.Text);
        if (line.FromMe)
            bubble.Face.Show(game, game.Me.Career, game.Me.Level);
    }

    private void Send()
    {
        if (_partner == 0 || _field is null)
            return;
        // The field is emptied only if the log takes the message. One that is turned away stays
        // there to be changed, and the cursor comes back either way.
        if (_chat.Send(ChatChannel.Whisper, _field.Text, _partner))
            _field.Text = "";
        _field.Focus();
    }

    private void AskClear()
    {
        // Copied before asking, since another row may be chosen before the answer. What is deleted
        // is then still the talk the question was about.
        long partner = _partner;
        if (partner != 0)
            game.Confirm(ClearAsk, () => game.World.Social.Whispers.RemoveAll(line => line.Other == partner), Notice);
    }
}
