using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The song of the festival: its movements, what the player knows of them, and how far all together have come.</summary>
public sealed class SeasonEve(UiContext game)
{
    public const int NoteCount = 7;

    private const double GlobalRefreshSeconds = 60;
    private const string ChapterTable = "SeasonEveChapterConfig";

    private readonly Errand _errand = new(game);
    private readonly Loader _loader = new(game);
    private readonly Dictionary<long, long> _openTimes = [];
    private readonly Memory _memory = game.Ui.Keep<Memory>();
    private double _asked = double.NegativeInfinity;
    private int _version;

    /// <summary>Moves with all that follows.</summary>
    public (int, int) Version => (game.Me.Activities.Changes, _version);

    public long GlobalProgress { get; private set; }

    public PlayerActivitySeasonEve? State =>
        game.Me.Activities.Value.ActivityInfo.GetValueOrDefault(SharedRules.Song)?.ActivityParam?.SeasonEve;

    public long[] ChapterIds => [.. game.Data.Minigames.Rows(ChapterTable).Select(row => row.Key).Order()];

    private PlayerSeasonEveChapterInfo? Chapter(long chapter) => State?.ChapterInfo.GetValueOrDefault(chapter);

    public bool Finished(long chapter) => Chapter(chapter)?.IsFinish == true;

    /// <summary>The kind of a note, from 1, that the player has found; 0 when he has not. Places count from 1.</summary>
    public long KnownNote(long chapter, int place) => Chapter(chapter)?.Notes.GetValueOrDefault(place) ?? 0;

    /// <summary>What he means to play at the places that he doesn't know. It waits for him, also when he logs out.</summary>
    public long[] Picks(long chapter)
    {
        if (!_memory.Picks.TryGetValue(chapter, out long[]? picks))
            _memory.Picks[chapter] = picks = new long[NoteCount];
        return picks;
    }

    /// <summary>The movement that was played wrong last.</summary>
    public long FailedChapter { get => _memory.FailedChapter; set => _memory.FailedChapter = value; }

    public bool ClueFound(long chapter, long clue) => Chapter(chapter)?.Clues.GetValueOrDefault(clue) == true;

    public List<long> Clues(long chapter) => MinigameData.Ints(Row(chapter), "_kClueList");

    public string Title(long chapter) => game.Data.Minigames.TextOf(Row(chapter), "_iTitle");

    public string PanelTitle(long chapter) => game.Data.Minigames.TextOf(Row(chapter), "_iPanelTitle");

    public string Picture(long chapter) => MinigameData.Str(Row(chapter), "_kPic");

    /// <summary>In seconds since 1970; 0 when nobody has said it.</summary>
    public long OpenTime(long chapter) => _openTimes.GetValueOrDefault(chapter);

    public bool IsOpen(long chapter) => OpenTime(chapter) >= 1 && Wording.NowSeconds >= OpenTime(chapter);

    /// <summary>Asks how far all have come, once a minute at most, unless the player has just added to it.</summary>
    public void RefreshGlobal(bool force = false)
    {
        if (_loader.Asks || (!force && game.Clock.Real - _asked < GlobalRefreshSeconds))
            return;
        _loader.Fetch(SendAsync(new CommonActivityReq { SeasonEveGetInfo = new() }), answer =>
        {
            _asked = game.Clock.Real;
            if (answer.SeasonEveGetInfo is not { } info)
                return;
            GlobalProgress = info.Progress;
            foreach (var (chapter, open) in info.ChapterInfo)
                _openTimes[chapter] = open.OpenTime;
            _version++;
        }, quietly: true);
    }

    public Task<CommonActivityRes> FindClueAsync(long clue) =>
        SendAsync(new CommonActivityReq { SeasonEveFindClue = new() { ClueId = clue } });

    /// <summary>A refusal is told by whoever asked: the tune was wrong.</summary>
    public Task<CommonActivityRes> PlayAsync(long chapter, long[] tune)
    {
        var play = new SeasonEvePlayChapterReq { ChapterId = chapter };
        for (int i = 0; i < tune.Length; i++)
            play.NoteIds[i + 1] = tune[i];
        return SendAsync(new CommonActivityReq { SeasonEvePlayChapter = play }, quiet: true);
    }

    /// <summary>Takes the next reward that all together have earned, or says when there is one.</summary>
    public void ClaimNext() => _errand.Run(this, async () =>
    {
        for (int award = 1; award <= SharedRules.SongRewards.Length; award++)
        {
            long needed = SharedRules.SongRewards[award - 1];
            if (GlobalProgress < needed)
            {
                game.Toast($"The next reward unlocks at {needed * 100 / SharedRules.SongEnergy}% energy.");
                return;
            }
            if (State?.ClaimedReward.ContainsKey(award) == true)
                continue;
            await ClaimAsync(award);
            return;
        }
    });

    /// <summary>Says the first line of a talk in passing.</summary>
    public void ShowDialogue(int dialogue)
    {
        if (game.Rules.Dialogue(dialogue)?.FirstOrDefault(line => !line.IsOption && line.Text.Length > 0) is { } line)
            game.Toast(line.Text);
    }

    private async Task ClaimAsync(long award)
    {
        try
        {
            var claim = new CommonActivityReq { SeasonEveClaimAward = new() { ClaimId = { [award] = true } } };
            if ((await SendAsync(claim)).Result == 0)
                game.Toast("Reward claimed.");
        }
        catch (Exception exception)
        {
            game.Toast(game.Why(exception));
        }
    }

    private object? Row(long chapter) => game.Data.Minigames.Row(ChapterTable, chapter);

    private async Task<CommonActivityRes> SendAsync(CommonActivityReq request, bool quiet = false)
    {
        request.ActivityId = SharedRules.Song;
        Answer answer = await game.Client.OrderAsync(MessageId.Activity, request);
        CommonActivityRes reply = answer.Body is { } body
            ? Proto.Decode<CommonActivityRes>(body) : new CommonActivityRes { Result = answer.Code };
        if (reply.Result != 0 && !quiet)
            game.Toast(game.Rules.Error(reply.Result, answer.ErrorParams));
        return reply;
    }

    /// <summary>What outlasts a stay in the world.</summary>
    private sealed class Memory
    {
        public Dictionary<long, long[]> Picks { get; } = [];
        public long FailedChapter { get; set; }
    }
}
