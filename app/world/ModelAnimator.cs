namespace OrrinKRAE.Mobile;

/// <summary>Moves a model: it stands, walks, strikes or lies, and plays named clips in between.</summary>
public sealed class ModelAnimator
{
    public const int Idle = 0, Walk = 1, Striking = 2, Dead = 3;

    private const float LeastTime = 0.05f, Slowest = 0.25f, Fastest = 4;

    private readonly ClipPlayer _player;
    private readonly ModelAnimations _clips;
    private readonly AnimationClip? _walk;
    private readonly AnimationClip? _attack;
    private readonly AnimationClip? _die;
    private AnimationClip? _idle;
    private int _state = -1;
    private double _attackUntil;

    /// <param name="clips">May come from another file than the model: only the names of the nodes must agree.</param>
    public ModelAnimator(SceneObject model, ModelAnimations clips)
    {
        _clips = clips;
        _player = model.Add<ClipPlayer>();
        _idle = clips.Find("_Idle", "Idle", "_Stand", "Battle_Idle");
        _walk = clips.Find("_Walking", "_Walk", "_Run", "_Running", "_Move") ?? _idle;
        _attack = clips.Find("_Attacking1", "_Attack1", "_Attack", "_Attacking");
        _die = clips.Find("_Die", "_Dead", "_Death");
        Set(Idle);
    }

    private double Now => _player.Object.Scene?.Clock.Game ?? 0;

    /// <summary>What the unit does now. A strike that is under way ends first, except by death.</summary>
    public void Set(int state)
    {
        if ((state != Dead && _state == Striking && Now < _attackUntil) || state == _state)
            return;
        _state = state;
        if (state == Dead && _die is null)
            _player.Speed = 0;
        else
            Play(state switch { Dead => _die, Walk => _walk, _ => _idle }, repeat: state != Dead, 1);
    }

    public void Attack()
    {
        if (_attack is null || _state == Dead)
            return;
        _attackUntil = Now + _attack.Length;
        _state = Striking;
        Play(_attack, repeat: false, 1);
    }

    /// <summary>Another way to stand.</summary>
    public void UseIdle(string name)
    {
        if (_clips.Find("_" + name) is not { } clip || clip == _idle)
            return;
        _idle = clip;
        if (_state == Idle)
            Play(clip, repeat: true, 1);
    }

    /// <summary>Plays a named clip for a time. What has no clip of its own looks like a strike, except a flinch.</summary>
    public bool PlayNamed(string name, float seconds, bool loop)
    {
        if (_state == Dead || name.Length == 0)
            return false;
        AnimationClip? clip = _clips.Find("_" + name);
        if (clip is null && name.StartsWith("Chant", StringComparison.OrdinalIgnoreCase))
            clip = _clips.Find("_CastingSpell");
        if (clip is null && !name.StartsWith("Receiving", StringComparison.OrdinalIgnoreCase))
            clip = _attack;
        if (clip is null)
            return false;
        float time = seconds > LeastTime ? seconds : clip.Length;
        bool repeat = loop && clip.Length < time;
        _attackUntil = Now + time;
        _state = Striking;
        Play(clip, repeat, seconds > LeastTime && !repeat ? Math.Clamp(clip.Length / time, Slowest, Fastest) : 1);
        return true;
    }

    private void Play(AnimationClip? clip, bool repeat, float speed)
    {
        if (clip is not null && _player.Alive)
            _player.Play(clip, repeat, speed);
    }
}
