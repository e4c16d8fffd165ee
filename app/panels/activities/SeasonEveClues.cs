using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Notes of the festival's song that hang about in the world, seen only by who has not found them.</summary>
public sealed class SeasonEveClues
{
    /// <summary>Added to a clue's number, it is the number of the place where its note hangs.</summary>
    private const long LocalBase = 9_000_000_000;
    private const int ClueNpcId = 21070005, FirstFound = 200030007, AfterNote = 200030008;
    private const double Interval = 0.5;
    private const string ClueTable = "SeasonEveClueConfig";

    private static readonly int[] FoundAgain = [200030001, 200030010, 200030011];

    private readonly UiContext _game;
    private readonly SeasonEve _song;
    private readonly HashSet<long> _placed = [];
    private readonly HashSet<long> _kept = [];
    private double _next;

    public SeasonEveClues(UiContext game)
    {
        (_game, _song) = (game, game.Get<SeasonEve>());
        game.Get<MinigameActions>().OnReached(Reached);
    }

    /// <summary>Hangs up what is to be found here, and takes down what is not any more.</summary>
    public void Tick()
    {
        if (_game.Clock.Real < _next)
            return;
        _next = _game.Clock.Real + Interval;
        _kept.Clear();
        if (_song.State is not null)
        {
            _song.RefreshGlobal();
            PlaceAll();
        }
        foreach (long point in _placed)
        {
            if (!_kept.Contains(point))
                _game.World.RemoveLocalNpc(point);
        }
        _placed.Clear();
        _placed.UnionWith(_kept);
    }

    public bool Search(long npc)
    {
        if (_placed.Contains(-npc))
            Find(-npc - LocalBase);
        return true;
    }

    /// <summary>The same for the movement that was played wrong last.</summary>
    public bool HintForFailed()
    {
        ShowHint(_song.FailedChapter);
        return true;
    }

    /// <summary>Says where the next note of a movement is, and leads there when it is in this place.</summary>
    public void ShowHint(long chapter)
    {
        if (Missing(chapter).FirstOrDefault().Row is not { } row)
            return;
        if (MinigameData.Int(row, "_iMapId") != _game.World.SceneEntry || PlaceOf(row) is not { } place)
        {
            _game.Toast(HintOf(row));
            return;
        }
        _game.Player.MoveTo(place);
        _game.Toast("The Clue is nearby. Search carefully!");
    }

    /// <summary>A note of a movement still hangs somewhere.</summary>
    public bool Misses(long chapter) => Missing(chapter).Any();

    private IEnumerable<(long Clue, object Row)> Missing(long chapter)
    {
        foreach (long clue in _song.Clues(chapter))
        {
            if (!_song.ClueFound(chapter, clue) && _game.Data.Minigames.Row(ClueTable, clue) is { } row)
                yield return (clue, row);
        }
    }

    private string HintOf(object row) => _game.Data.Minigames.TextOf(row, "_iDesc")
        + (_game.Data.Scene(MinigameData.Int(row, "_iMapId"))?.Name is { Length: > 0 } name ? $" ({name})" : "");

    private bool Reached(WorldEntity npc) => npc is { IsLocal: true, TemplateId: ClueNpcId } && Search(npc.Uid);

    private void PlaceAll()
    {
        foreach (long chapter in _song.ChapterIds)
        {
            if (!_song.IsOpen(chapter))
                continue;
            foreach (var (clue, row) in Missing(chapter))
            {
                if (MinigameData.Int(row, "_iMapId") != _game.World.SceneEntry || PlaceOf(row) is not { } place)
                    continue;
                long point = clue + LocalBase;
                _kept.Add(point);
                if (!_game.World.Entities.ContainsKey(-point))
                    _game.World.SetLocalNpc(point, ClueNpcId, place.X, place.Y, place.Z, 0);
            }
        }
    }

    private Vector3? PlaceOf(object row) =>
        _game.Rules.PlaceOf(_game.World.SceneEntry)?.TryFind(MinigameData.Int(row, "_iPointId"), out Vector3 place) == true
            ? place : null;

    private async void Find(long clue)
    {
        try
        {
            if (await _song.FindClueAsync(clue) is not { Result: 0, SeasonEveFindClue: { } found })
                return;
            _song.ShowDialogue(found.IsFirst ? FirstFound : FoundAgain[Random.Shared.Next(FoundAgain.Length)]);
            Action? then = found.IsFirst ? () => _song.ShowDialogue(AfterNote) : null;
            _game.Ui.Open(new SeasonEveClueNotePanel(found.Index, found.NoteId, then)
            {
                Name = "UI_Sys_Season_EvePlay_ClueNotePanel",
            });
        }
        catch (Exception exception)
        {
            _game.Toast(_game.Why(exception));
        }
    }
}
