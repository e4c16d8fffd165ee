namespace OrrinKRAE.Mobile;

/// <summary>One thing that can be answered or chosen.</summary>
/// <param name="HandsIn">It hands a quest in.</param>
public sealed record TalkOption(string Text, Action Run, bool HandsIn = false);

/// <summary>
/// One talk: what somebody says line by line, what one can answer, and what comes of it. Without lines it is a choice of what he
/// offers.
/// </summary>
public sealed class DialogueRun
{
    private enum Outcome
    {
        Continue,
        Switched,
        Closed,
        Left,
    }

    private readonly UiContext _game;
    private readonly DialogueActions _actions;
    private readonly long _quest;
    private readonly int _questDialogue;
    private readonly List<TaskRow> _handIns = [];
    private readonly HashSet<long> _delivered = [];
    private int _sentence = -1;
    private int _last = -1;
    private TaskRow? _delivering;
    private bool _finished;

    /// <param name="quest">The quest that wants this talk; 0 for none.</param>
    public DialogueRun(UiContext game, WorldEntity? npc, int dialogue, long quest)
    {
        (_game, _actions, Npc, _quest, _questDialogue) = (game, game.Get<DialogueActions>(), npc, quest, dialogue);
        Name = npc is null ? "" : WorldView.NameOf(npc, game.Data);
        if (npc is not null)
            _handIns.AddRange(game.QuestDriver.HandInsAt(npc));
        Go(dialogue);
    }

    public DialogueRun(UiContext game, WorldEntity npc, IEnumerable<TalkOption> choices)
    {
        (_game, _actions, Npc, Name) = (game, game.Get<DialogueActions>(), npc, WorldView.NameOf(npc, game.Data));
        Options = [.. choices.Select(choice => choice with { Run = () => Leave(choice.Run) })];
        IsChoice = true;
    }

    /// <summary>It is over, and whatever shows it closes.</summary>
    public event Action? Ended;

    public WorldEntity? Npc { get; }

    /// <summary>With whom one speaks.</summary>
    public string Name { get; }

    /// <summary>Moves with every line.</summary>
    public int Version { get; private set; }

    /// <summary>Nobody says anything: one chooses what he came for.</summary>
    public bool IsChoice { get; }

    /// <summary>All lines and answers of the present dialogue.</summary>
    public IReadOnlyList<DialogueRow> Rows { get; private set; } = [];

    public IReadOnlyList<TalkOption> Options { get; private set; } = [];

    /// <summary>What he takes in again.</summary>
    public IReadOnlyList<TaskRow> HandIns => _handIns;

    /// <summary>The picture that is shown meanwhile, or none.</summary>
    public string Picture { get; private set; } = "";

    /// <summary>It is told, and nobody speaks.</summary>
    public bool Told => _sentence >= 0 && Rows[_sentence].TalkNpc <= 0;

    public string Text => _sentence < 0 ? "" : Named(Rows[_sentence].Text);

    public string Speaker => _sentence >= 0 && _game.Data.Npc(Rows[_sentence].TalkNpc) is { Name.Length: > 0 } speaker
        ? speaker.Name : Name;

    /// <summary>The player turns to the next line. What a line does happens when he leaves it.</summary>
    public void Next()
    {
        if (Options.Count == 0)
            Advance();
    }

    /// <summary>
    /// On to the next line that does or asks something. Whoever has something to choose leaves instead, and nothing has happened.
    /// </summary>
    public void Skip()
    {
        if (Options.Count > 0)
        {
            Leave(null);
            return;
        }
        GoOn(_sentence < 0 ? -1 : SkipTarget(_sentence));
    }

    /// <summary>One of the answers.</summary>
    /// <param name="hasRead">All of the talk is read already, and nothing comes after the answer.</param>
    public void Pick(DialogueRow answer, bool hasRead = false)
    {
        if (answer.Actions.Count > 0 && DialogueActions.Int(answer.Actions[0], 0) != 0)
            Run(answer.Actions);
        else if (hasRead)
            End();
        else
            Advance();
    }

    /// <summary>It comes to its end: the quest hears of it, and what was to be handed in is.</summary>
    public void End()
    {
        Finish(0);
        DeliverThanked();
        Leave(null);
    }

    private void Advance() => GoOn(_sentence < 0 ? -1 : SentenceAfter(_sentence));

    private void GoOn(int next)
    {
        if (_sentence >= 0 && Run(Rows[_sentence].Actions) != Outcome.Continue)
            return;
        if (next < 0)
            End();
        else
            Show(next);
    }

    private void Leave(Action? then)
    {
        Ended?.Invoke();
        then?.Invoke();
    }

    private void Go(int dialogue)
    {
        Rows = _game.Rules.Dialogue(dialogue) ?? [];
        _last = Rows.Count - 1;
        while (_last >= 0 && Rows[_last].IsOption)
            _last--;
        Show(SentenceAfter(-1));
    }

    private int SentenceAfter(int i)
    {
        do
            i++;
        while (i < Rows.Count && Rows[i].IsOption);
        return i < Rows.Count ? i : -1;
    }

    private int SkipTarget(int from)
    {
        for (int i = SentenceAfter(from); i >= 0; i = SentenceAfter(i))
        {
            if (Rows[i].Actions.Count > 0 || (i + 1 < Rows.Count && Rows[i + 1].IsOption))
                return i;
        }
        return -1;
    }

    private void Show(int sentence)
    {
        _sentence = sentence;
        var options = new List<TalkOption>();
        for (int i = sentence + 1; i < Rows.Count && Rows[i].IsOption; i++)
        {
            DialogueRow answer = Rows[i];
            options.Add(new TalkOption(Named(answer.Text), () => Pick(answer)));
        }
        if (sentence == _last)
            options.AddRange(_handIns.Select(task => new TalkOption(task.Tag.Length == 0 ? task.Name : $"{task.Tag} {task.Name}",
                () => HandIn(task), true)));
        Options = options;
        Version++;
    }

    /// <summary>Whoever takes a quest in may have something to say first.</summary>
    /// <inheritdoc cref="Pick" path="/param"/>
    public void HandIn(TaskRow task, bool hasRead = false)
    {
        if (!_handIns.Remove(task))
            return;
        // One talk of thanks is over when the next one begins.
        DeliverThanked();
        if (task.Deliver.Length > 4 && _game.Rules.Dialogue(unchecked((int)task.Deliver[4])) is { Count: > 0 })
        {
            _delivering = task;
            Go(unchecked((int)task.Deliver[4]));
            if (hasRead)
                DeliverThanked();
            return;
        }
        Deliver(task.Id);
        // Where nothing is said and nothing else is taken in, that was all.
        if (Rows.Count == 0 && _handIns.Count == 0)
            End();
        else
            Show(_sentence);
    }

    private void DeliverThanked()
    {
        if (_delivering is { } task)
            Deliver(task.Id);
    }

    /// <summary>A line may hand in what the thanks have handed in already. What was refused can be tried again.</summary>
    private async void Deliver(long task)
    {
        if (_delivering?.Id == task)
            _delivering = null;
        if (_delivered.Add(task)
            && !await _game.DoAsync(_game.Client.DeliverTaskAsync(task, Npc?.TemplateId ?? 0), QuestActions.Complete))
            _delivered.Remove(task);
    }

    /// <summary>Tells the server, once, that a quest's talk is over.</summary>
    private void Finish(int dialogue)
    {
        if (_finished || _quest == 0 || Npc is not { } npc)
            return;
        _finished = true;
        _game.Client.FinishDialogue(dialogue == 0 ? _questDialogue : dialogue, npc.IsLocal ? 0 : npc.Uid,
            npc.IsLocal ? -npc.Uid : 0, 0);
    }

    private Outcome Run(IReadOnlyList<string[]> actions)
    {
        int next = 0;
        bool ends = false;
        var caller = new MinigameCaller { NpcUid = Npc?.Uid ?? 0, NpcId = Npc?.TemplateId ?? 0 };
        foreach (string[] action in actions)
        {
            if (_game.Get<MinigameActions>().TryRun(action, caller))
                continue;
            string Arg(int i) => DialogueActions.Arg(action, i);
            switch (DialogueActions.Int(action, 0))
            {
                // The talk waits behind a panel, but not behind a plain window.
                case ContentAction.OpenUi when UiRegistry.HasPanel(Arg(2))
                    && _game.Get<Encounters>().Screens?.Open(Arg(2)) == true:
                    break;
                case ContentAction.OpenUi or ContentAction.OpenFunctionUi or ContentAction.RozodTeleport:
                    Leave(() => _actions.Open(action, Npc));
                    return Outcome.Left;
                case ContentAction.StartDialogue or ContentAction.NpcDialogue:
                    next = DialogueActions.Int(action, 1);
                    break;
                case ContentAction.CloseUi:
                    ends = true;
                    break;
                case ContentAction.DeliverTask when Arg(1).AsLong() is { } task:
                    Deliver(task);
                    break;
                case ContentAction.FinishDialogue:
                    Finish(DialogueActions.Int(action, 1));
                    break;
                case ContentAction.OpenDialogueImage:
                    (Picture, Version) = (Arg(1), Version + 1);
                    break;
                case ContentAction.CloseDialogueImage:
                    (Picture, Version) = ("", Version + 1);
                    break;
            }
        }
        if (next != 0)
        {
            Go(next);
            return Outcome.Switched;
        }
        if (!ends)
            return Outcome.Continue;
        End();
        return Outcome.Closed;
    }

    /// <summary>Words that are meant for this player.</summary>
    /// <param name="marked">They may hold marks. His name is none, whatever he is called.</param>
    public string Named(string text, bool marked = true) =>
        Wording.ToPlayer(text, marked ? Wording.Plain(_game.World.OwnName) : _game.World.OwnName);
}
