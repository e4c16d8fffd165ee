/*
 * Turns cast notices into timed animations, effects, sounds, shakes and bullets. Cast makes a
 * CastRun, which stretches the show's times to those of the notice, and schedules its cues,
 * bullets and ends through At. What is due at once happens there; the rest waits in _queue until
 * Tick, which must be called regularly, finds its time has come. A caster has at most one run in
 * _runs, and ending it makes its waiting actions void and destroys the effects it has kept. Clear
 * ends all runs and makes models still loading come to nothing.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Shows what happens in fights: casts, hits, things that fly, lasting effects. What is shown when stands in the game's
/// data; what belongs to later waits in a queue.
/// </summary>
public sealed partial class EffectPlayer(WorldView view, GameRules rules, SoundPlayer sound, Func<long> self, Clock clock)
{
    private const float MsPerSecond = 1000, TimeEpsilon = 0.0001f, ComboGrace = 0.2f;
    private const int ComboOdds = 100;

    /// <summary>
    /// In order of adding, not of time. At is in seconds of game time; an action without a run
    /// can't be cancelled by the end of a cast.
    /// </summary>
    private readonly List<(double At, CastRun? Run, Action Act)> _queue = [];
    private readonly Dictionary<long, CastRun> _runs = [];
    /// <summary>
    /// By effect id, the game time from which a shake may come again.
    /// </summary>
    private readonly Dictionary<int, double> _shakeReady = [];
    private int _comboSkill;
    private int _comboStep;
    private double _comboUntil;

    /// <summary>The server tells of things that fly; from then on the client invents none.</summary>
    private bool _serverBullets;

    public void Tick()
    {
        double now = clock.Game;
        for (int i = 0; i < _queue.Count;)
        {
            var (at, run, act) = _queue[i];
            if (at > now)
            {
                i++;
                continue;
            }
            // Removed before it acts, because the action may itself add to the queue. The index
            // stays, as the next entry has moved into this place.
            _queue.RemoveAt(i);
            // Entries of an ended cast aren't searched for when it ends; they are dropped here
            // when due.
            if (run is not { Over: true })
                act();
        }
        SyncBuffs();
    }

    public void Clear()
    {
        _queue.Clear();
        // A copy, because EndRun removes from _runs.
        foreach (CastRun run in _runs.Values.ToArray())
            EndRun(run);
        ClearBuffs();
        _stage?.Destroy();
        _cleared++;
    }

    public void Cast(CastNotice notice)
    {
        if (rules.ShowOf(notice.SkillId) is not { } show || !view.TryGetView(notice.SourceId, out UnitView? caster))
            return;
        // A new cast of the same unit cuts off the one before, with its effects and whatever it
        // still has waiting.
        if (_runs.TryGetValue(notice.SourceId, out CastRun? earlier))
            EndRun(earlier);
        var run = new CastRun(show, caster, notice, notice.SourceId == self(), clock.Game);
        _runs[notice.SourceId] = run;
        if (show.HasTimeline)
        {
            ScheduleCues(run, show.Stage(caster.Entity.Rider, WeaponOf(caster.Entity), ComboStep(show, notice, run)));
            ScheduleClientBullets(run);
        }
        ScheduleStandInBullet(run);
        At(run.Chant, run, () => EndChant(run));
        // Must come after the cues are scheduled, as they can push End back. A cue due exactly at
        // End still fires, since it was queued earlier and Tick keeps that order.
        At(run.End, run, () => EndRun(run));
    }

    /// <summary>Delays an action; without a delay it happens here and now.</summary>
    private void At(float delay, CastRun? run, Action act)
    {
        // Callers must be ready for the action to run before At returns; Cast therefore stores the
        // run before it schedules anything.
        if (delay <= TimeEpsilon)
            act();
        else
            _queue.Add((clock.Game + delay, run, act));
    }

    private static void EndChant(CastRun run)
    {
        run.ChantOver = true;
        DestroyAll(run.CasterGfx);
    }

    /// <summary>
    /// Ends the chant too, so a cast cut off early leaves no chant effects behind. The entry in
    /// _runs is removed only if it is still this run and not a newer one.
    /// </summary>
    private void EndRun(CastRun run)
    {
        EndChant(run);
        run.Over = true;
        DestroyAll(run.SkillGfx);
        if (_runs.GetValueOrDefault(run.CasterId) == run)
            _runs.Remove(run.CasterId);
    }

    private static void DestroyAll(List<SceneObject> effects)
    {
        foreach (SceneObject effect in effects)
            effect.Destroy();
        // The chant's list is gone through at the end of the chant and again at the end of the
        // run; emptied, it gives the second pass nothing to do.
        effects.Clear();
    }

    /// <summary>The kind of weapon, which some shows care for; 0 for none.</summary>
    private int WeaponOf(WorldEntity entity) =>
        entity.Kind == WorldEntity.Player && entity.Equip.Count > 0 && entity.Equip[0] > 0
            && rules.Item(entity.Equip[0]) is { } weapon ? weapon.SubType + 1 : 0;

    /// <summary>Blows that follow one another quickly go through the stages of their skill.</summary>
    private int ComboStep(SkillShow show, CastNotice notice, CastRun run)
    {
        if (show.Multistage < 1)
            return 0;
        // The steps are counted for the player's own casts only; those of others show the first
        // stage.
        if (!run.Mine)
            return 1;
        double now = clock.Game;
        // Another skill or too long a pause starts again at 1. With three stages the steps go 1,
        // 2, 3 and, as 3 % 3 + 1 is 1, back to the start.
        _comboStep = notice.SkillId != _comboSkill || now > _comboUntil ? 1 : _comboStep % show.Multistage + 1;
        _comboSkill = notice.SkillId;
        // The next blow has until the moment this cast can be interrupted, and ComboGrace more.
        _comboUntil = now + ComboGrace + InterruptAfter(run);
        return show.RandomWeights is null ? _comboStep : RandomStep(show);
    }

    /// <summary>
    /// The show's interrupt time in real seconds from the start of the cast. Within the chant it
    /// counts as the chant's end. With ChantEnd 0.5, a real chant of 1 and SkillScale 2, a time of
    /// 1.5 becomes 1 + 1 * 2 = 3.
    /// </summary>
    private static float InterruptAfter(CastRun run)
    {
        float time = run.Show.InterruptTime;
        return time <= 0 ? 0 : time < run.Show.ChantEnd ? run.Chant : run.Chant + (time - run.Show.ChantEnd) * run.SkillScale;
    }

    private static int RandomStep(SkillShow show)
    {
        int[] weights = show.RandomWeights!;
        // Weights that don't match the number of stages are ignored, and each stage is equally
        // likely.
        if (weights.Length != show.Multistage)
            return Random.Shared.Next(show.Multistage) + 1;
        // Rolls 1 to 100 and takes off one weight after another until nothing is left. With 50,
        // 30, 20 a roll of 60 leaves 10, then -20: stage 2. Weights that sum to less than 100
        // leave the remainder to the last stage.
        int left = Random.Shared.Next(ComboOdds) + 1;
        for (int i = 0; i < weights.Length; i++)
        {
            left -= weights[i];
            if (left < 1)
                return i + 1;
        }
        return show.Multistage;
    }

    private void ScheduleCues(CastRun run, IReadOnlyList<ShowCue> cues)
    {
        foreach (ShowCue cue in cues)
        {
            // Cues that have no place in this cast are left out.
            if (run.Real(cue.Time) is not { } delay)
                continue;
            // Settled now and handed on, as it decides later which scale applies and whether
            // effects go with the chant or with the cast.
            bool inChant = delay < run.Chant;
            run.End = MathF.Max(run.End, delay);
            At(delay, run, () => FireCue(run, cue, inChant));
        }
    }

    private void FireCue(CastRun run, ShowCue cue, bool inChant)
    {
        if (rules.Effect(cue.EffectId) is not { } row)
            return;
        switch (cue.Part)
        {
            case ShowCue.Animation:
                PlayCasterAnimation(run, row.Animation, inChant);
                break;
            case ShowCue.Effect:
                foreach (GfxEntry entry in row.Gfx)
                    ShowSkillGfx(run, entry, inChant);
                break;
            case ShowCue.Sound:
                PlaySounds(row.Sounds);
                break;
            case ShowCue.Shake:
                TryShake(row.Shake, run.Mine, othersToo: true);
                break;
        }
    }

    private void PlayCasterAnimation(CastRun run, ShowAnimation? animation, bool inChant)
    {
        if (animation is null || !run.Caster.Alive)
            return;
        // With StageTime it fills what is left of the chant or of the whole cast: chant 1, skill
        // 2, begun at 1.5 gives 1.5 seconds. Otherwise its own duration counts, stretched if it
        // says so. Nothing is played when no time is left.
        float seconds = animation.StageTime
            ? run.Chant + (inChant ? 0 : run.Skill) - (float)(clock.Game - run.Start)
            : animation.Duration * (animation.ScaleTime ? inChant ? run.ChantScale : run.SkillScale : 1);
        if (seconds > 0)
            run.Caster.PlayAnimation(animation.Name, seconds, animation.Loop);
    }

    private void ShowSkillGfx(CastRun run, GfxEntry entry, bool inChant)
    {
        if (entry.OwnerOnly && !run.Mine)
            return;
        view.TryGetView(run.TargetId, out UnitView? target);
        // Called when the model is there, which may be after the chant or cast has ended; the
        // effect is then destroyed at once, since nobody would come for it any more. Without
        // AutoDestroy it just lives out its own time.
        void Keep(SceneObject effect)
        {
            if (!entry.AutoDestroy)
                return;
            if (inChant ? run.ChantOver : run.Over)
                effect.Destroy();
            else
                (inChant ? run.CasterGfx : run.SkillGfx).Add(effect);
        }
        if (entry.IsLine)
        {
            if (entry.AutoDestroy && run.Caster.Alive)
                ShowLine(entry, run.Caster, target, run.Ground, Keep);
            return;
        }
        // Stays null for an effect on the ground, also for one meant for a target that isn't in
        // view while the cast has a point.
        UnitView? host = null;
        switch (entry.Where)
        {
            case GfxEntry.WhereOwner:
                return;
            case GfxEntry.WherePosition when run.Ground is null:
                return;
            case GfxEntry.WherePosition:
                break;
            case GfxEntry.WhereTarget:
                if (target is null && run.Ground is null)
                    return;
                host = target;
                break;
            default:
                if (!run.Caster.Alive)
                    return;
                host = run.Caster;
                break;
        }
        SpawnGfx(entry, host, run.Ground ?? Vector3.Zero, SkillDir(run, entry, target),
            inChant ? run.ChantScale : run.SkillScale, Keep);
    }

    /// <summary>
    /// Points from the caster's node to the target's when the entry asks for it and both are there.
    /// Otherwise, or when the two nearly coincide, it is the way the cast faces.
    /// </summary>
    private static Vector3 SkillDir(CastRun run, GfxEntry entry, UnitView? target)
    {
        if (entry.DirType != GfxEntry.DirTarget || entry.TargetBind.Length == 0 || target is null || !run.Caster.Alive)
            return run.Dir;
        Vector3 way = target.Node(entry.TargetBind).Placement.Position - run.Caster.Node(entry.Bind).Placement.Position;
        return way.LengthSquared() > 0.0001f ? Vector3.Normalize(way) : run.Dir;
    }

    private void ScheduleClientBullets(CastRun run)
    {
        foreach (var (time, effect, split) in run.Show.ClientPoints)
        {
            At(run.SkillScale * time, run, () =>
            {
                // The target is looked up when the bullet is due, not when the cast begins; if it
                // is out of view by then, none flies.
                if (rules.Effect(effect)?.Bullet is { } bullet && view.TryGetView(run.TargetId, out UnitView? target))
                    Emit(bullet, run.Caster, target, null, null, split);
            });
        }
    }

    /// <summary>While the server has told of no bullet yet, skills that need one throw their own.</summary>
    private void ScheduleStandInBullet(CastRun run)
    {
        if (_serverBullets || run.Show.ClientPoints.Count > 0 || rules.Effect(run.Show.FallbackBullet)?.Bullet is not { } bullet)
            return;
        // The first attack point sets the moment. If there is none, or it falls outside this cast,
        // the bullet leaves at the end of the chant.
        float delay = (run.Show.AtkPoints.Count > 0 ? run.Real(run.Show.AtkPoints[0]) : null) ?? run.Chant;
        At(delay, run, () =>
        {
            if (view.TryGetView(run.TargetId, out UnitView? target) || run.Ground is not null)
                Emit(bullet, run.Caster, target, run.Ground, null, 1);
        });
    }

    private void PlaySounds(IReadOnlyList<string> names)
    {
        foreach (string name in names)
            sound.Play(name);
    }

    private void TryShake(ShakeInfo? shake, bool mine, bool othersToo)
    {
        // Shakes from others' casts come through only if both the caller and the shake allow it.
        if (shake is null || (!mine && !(othersToo && shake.SyncThird)))
            return;
        // Without an effect id there is no key to remember the pause by, so such a shake is never
        // held back. A refused shake doesn't lengthen the pause.
        if (shake is { CoolDownMs: > 0, EffectId: not 0 })
        {
            if (clock.Game < _shakeReady.GetValueOrDefault(shake.EffectId))
                return;
            _shakeReady[shake.EffectId] = clock.Game + shake.CoolDownMs / MsPerSecond;
        }
        view.Shake(shake.Seconds);
    }

    /// <summary>
    /// Rounds to whole degrees first, halves upwards: 89.5 becomes 90.
    /// </summary>
    private static Vector3 AngleToDir(float degrees) => Angles.Direction(MathF.Floor(degrees + 0.5f));

    /// <summary>One cast that is being shown. The show's own times are stretched to the real ones.</summary>
    private sealed class CastRun
    {
        public CastRun(SkillShow show, UnitView caster, CastNotice notice, bool mine, double start)
        {
            (Show, Caster, CasterId, TargetId, Mine, Start) = (show, caster, notice.SourceId, notice.TargetId, mine, start);
            // The show's length after its chant, never negative; it also stands in for the skill
            // time when the notice gives none.
            float action = MathF.Max(show.ActionEnd - show.ChantEnd, 0);
            Chant = Math.Max(notice.ChantMs, 0) / MsPerSecond;
            Skill = notice.SkillMs > 0 ? notice.SkillMs / MsPerSecond : action;
            // Real time per show time, for each part on its own; 1 where the show has no such
            // part. ChantEnd 0.5 and ActionEnd 1.5 with 1000 and 2000 ms give 2 and 2. A notice
            // without chant gives 0 if the show has one.
            ChantScale = show.ChantEnd > 0 ? Chant / show.ChantEnd : 1;
            SkillScale = action > 0 ? Skill / action : 1;
            End = Chant + Skill;
            Dir = AngleToDir(notice.Face);
            // Three zeros mean that the cast has no point on the ground, and Ground stays null.
            if (notice.TargetX != 0 || notice.TargetY != 0 || notice.TargetZ != 0)
                Ground = new Vector3(notice.TargetX, notice.TargetY, notice.TargetZ);
        }

        public SkillShow Show { get; }
        public UnitView Caster { get; }
        public long CasterId { get; }
        public long TargetId { get; }
        public bool Mine { get; }
        public double Start { get; }
        public float Chant { get; }
        public float Skill { get; }
        public float ChantScale { get; }
        public float SkillScale { get; }
        /// <summary>
        /// Seconds from the start; begins as chant plus skill and only grows, when a cue comes
        /// later.
        /// </summary>
        public float End { get; set; }
        public Vector3 Dir { get; }
        public Vector3? Ground { get; }
        public bool ChantOver { get; set; }
        public bool Over { get; set; }

        /// <summary>Effects that end with the chant, and with the whole cast.</summary>
        public List<SceneObject> CasterGfx { get; } = [];
        public List<SceneObject> SkillGfx { get; } = [];

        /// <summary>When a moment of the show comes, or none when it does not.</summary>
        public float? Real(float time)
        {
            // With ChantEnd 0.5, ActionEnd 1.5, a real chant of 1 and both scales 2, 0.25 becomes
            // 0.5, 1 becomes 2, and 1.6 is past the end and gives null. A moment right at ChantEnd
            // belongs to the skill. Chant moments are dropped when the cast has no chant.
            if (time < Show.ChantEnd - TimeEpsilon)
                return ChantScale > 0 ? ChantScale * time : null;
            return time <= Show.ActionEnd + TimeEpsilon ? Chant + (time - Show.ChantEnd) * SkillScale : null;
        }
    }
}
