/*
 * Lets NPCs call out lines in bubbles over their heads when the player comes near. Tick drives it
 * all: twice a second Scan looks for callers newly in reach and runs their action, Run fills the
 * queue with the lines of a dialogue, Say takes one line at a time from it, and Place moves or
 * removes the bubbles. The length of a line decides both how long its bubble stays and when the
 * next one comes.
 */
using System.Numerics;
using System.Text;

namespace OrrinKRAE.Mobile;

/// <summary>People call out to whoever comes by. Their lines float over their heads, one after the other.</summary>
public sealed class NpcBubbles(UiContext game) : IDisposable
{
    /// <summary>
    /// Reading time goes by UTF-8 bytes, 0.032 seconds each, so a line of 50 bytes stays 1.6
    /// seconds. A character of three bytes counts three times.
    /// </summary>
    private const double ScanInterval = 0.5, SecondsPerByte = 2 * 0.016;
    private const float HeadHeight = 2.4f;

    private readonly Queue<(long Npc, string Text)> _lines = [];
    private readonly List<Bubble> _shown = [];
    private HashSet<long> _near = [];
    private HashSet<long> _seen = [];
    private double _nextLineAt;
    private double _nextScanAt;

    private sealed record Bubble(UiView View, long Uid)
    {
        public double Until { get; set; }
    }

    /// <summary>
    /// What the content's action does: the lines of a dialogue are called out, instead of whatever was being said.
    /// </summary>
    public bool Run(string[] action, MinigameCaller caller)
    {
        // A dialogue without rows returns false before the queue is touched, so the lines still
        // waiting there go on.
        if (game.Rules.Dialogue((int)MinigameActions.Arg(action, 1)) is not { Count: > 0 } rows)
            return false;
        _lines.Clear();
        foreach (DialogueRow row in rows.Where(row => row.Text.Length > 0))
            _lines.Enqueue((row.TalkNpc != 0 ? row.TalkNpc : caller.NpcId, row.Text));
        // Makes the first new line due at the next Tick, without waiting for the old one to run
        // out.
        _nextLineAt = 0;
        return true;
    }

    public void Tick()
    {
        double now = game.Clock.Real;
        if (now >= _nextScanAt)
        {
            _nextScanAt = now + ScanInterval;
            Scan();
        }
        // Say comes before the placing: if the same NPC speaks again, his bubble gets its new end
        // first and is kept, where Place would otherwise have destroyed it.
        if (now >= _nextLineAt && _lines.TryDequeue(out var line))
            Say(line.Npc, line.Text, now);
        // Runs backwards because Place may take the bubble out of the list.
        for (int i = _shown.Count - 1; i >= 0; i--)
            Place(_shown[i], now);
    }

    /// <summary>With the world its words go, too.</summary>
    public void Dispose()
    {
        foreach (Bubble bubble in _shown)
            bubble.View.Root.Destroy();
        _shown.Clear();
    }

    private float FarFrom(WorldEntity entity)
    {
        var (x, _, z) = entity.PositionAt(game.Clock.Real);
        return Vector2.Distance(new(x, z), new(game.Player.Position.X, game.Player.Position.Z));
    }

    /// <summary>Whoever has just come within reach begins.</summary>
    private void Scan()
    {
        (_near, _seen) = (_seen, _near);
        // After the swap _seen holds the last round, and the older set is emptied for this one.
        // Only who is missing from _seen calls out, so somebody who stays near is silent, and
        // calls again after the player has left and returned.
        _near.Clear();
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.Kind != WorldEntity.Npc || FarFrom(entity) > game.Rules.InteractDistance(entity.TemplateId)
                || game.Rules.NpcInteractions(entity.TemplateId)
                    .Find(offer => offer.FirstAction == ContentAction.CallOut) is not { } offer)
            {
                continue;
            }
            _near.Add(entity.Uid);
            if (!_seen.Contains(entity.Uid))
                game.Get<MinigameActions>().TryRun(offer.Actions[0],
                    new MinigameCaller { NpcUid = entity.Uid, NpcId = entity.TemplateId });
        }
    }

    private void Say(long npc, string text, double now)
    {
        // Set before the speaker is looked for, so a line whose NPC isn't there still takes its
        // time and the talk keeps its pace.
        _nextLineAt = now + Encoding.UTF8.GetByteCount(text) * SecondsPerByte;
        // A line names a kind of NPC, not a single one; of several, the nearest to the player
        // speaks.
        if (game.World.Entities.Values.Where(entity => entity.Kind == WorldEntity.Npc && entity.TemplateId == npc)
            .MinBy(FarFrom) is not { } speaker)
            return;
        Bubble? bubble = _shown.Find(bubble => bubble.Uid == speaker.Uid);
        if (bubble is null)
        {
            if (game.Ui.Assets.Build(BubbleView.Prefab, game.Ui.LayerRoot(UiLayer.Background)) is not { } view)
                return;
            // The pivot at the middle of the lower edge lets a taller bubble grow upwards, away
            // from the head.
            LayoutRect place = view.RootRect;
            (place.AnchorMin, place.AnchorMax, place.Pivot) = (new(0.5f), new(0.5f), new(0.5f, 0));
            // One that was drawn to fill its place has no size of its own.
            if (place.Width <= 0 && Agreement.Of(view.Prefab) is { } agreed)
                place.SizeDelta = agreed.Size;
            _shown.Add(bubble = new Bubble(view, speaker.Uid));
        }
        BubbleView.Of(bubble.View).Text.Say(text);
        bubble.Until = _nextLineAt;
    }

    private void Place(Bubble bubble, double now)
    {
        if (now >= bubble.Until || !game.View.TryGetView(bubble.Uid, out UnitView? speaker))
        {
            bubble.View.Root.Destroy();
            _shown.Remove(bubble);
            return;
        }
        Vector3 screen = game.View.Cam.ToScreen(speaker.Shown + new Vector3(0, HeadHeight, 0));
        // A point behind the camera also has a place on the screen, but a false one, so the bubble
        // is hidden there and not moved.
        bubble.View.Show(screen.Z > 0);
        if (screen.Z > 0)
            bubble.View.RootRect.Position = game.Ui.LayerRoot(UiLayer.Background).Rect!.ToLocal(new Vector2(screen.X, screen.Y));
    }
}
