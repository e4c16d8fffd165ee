/*
 * Runs one frame of the game. Tick drains the client's inbox into the world state, then
 * HandleNotices turns the world's notices into sounds, effects, chat and scene changes. After that
 * come the player's rules, the input and the movement, and last the view, so that it shows the
 * places of this same frame. HandleTap, AttackNearest and CastFromBar pass the player's wishes to
 * the player controller; WatchAnswers tells refusals. Outside the world page only the screens and
 * the hurry flag are served.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Every frame: what the server told, what the player does, and what one sees of it.</summary>
public sealed partial class App
{
    private const float CritScale = 1.45f, MonsterReach = 20, ManualCastSeconds = 1.5f;
    private const int ChatLines = 40, ChatShown = 5;

    /// <summary>Requests that nobody waits for, and whose refusals are told all the same.</summary>
    private static readonly HashSet<long> QuietRequests = [MessageId.TrackTeleport, MessageId.FinishDialogue, MessageId.EnterArea, MessageId.PlotEnd];
    private static readonly Color DealtColor = new(1, 0.96f, 0.86f), MissColor = new(0.8f, 0.8f, 0.85f);

    private readonly List<string> _chat = [];
    /// <summary>
    /// The last ChatShown lines joined into one text, renewed by AddChat and not in each frame.
    /// </summary>
    private string _chatShown = "";
    private DateTimeOffset _reviveAt;
    /// <summary>
    /// Game time of the last cast from the bar. It starts at -10 so that at time 0 the distance is
    /// 10 seconds, well past ManualCastSeconds, and no cast counts as recent.
    /// </summary>
    private double _lastManualCast = -10;
    /// <summary>
    /// Zero means not known yet: the first levels of a stay are taken over without a message.
    /// PlayAsync sets both back to zero.
    /// </summary>
    private int _knownLevel;
    private int _knownJobLevel;

    /// <summary>
    /// The stick on the screen wins when it is pushed at all, that is, when its length is at least
    /// 0.00001; otherwise the touch stick counts.
    /// </summary>
    private Vector2 MoveStick => _uiCtx is { } context && context.Stick.LengthSquared() >= 1e-10f ? context.Stick : _input.Stick;

    private void Tick()
    {
        TickGameUi();
        _host.Hurried = _starting || _gameUi.Loading || _mapLoading;
        if (_page != Page.World || _client is not { } client || _world is not { } world || _player is not { } player)
            return;
        // _client is read again in each round, because handling an event may drop it.
        while (_client is not null && client.Inbox.TryDequeue(out ClientEvent? e))
        {
            if (e is { Kind: ClientEventKind.Disconnect, Name: "game" or "kicked" })
            {
                // Disconnected clears the world and the player, so the frame must end here: the
                // locals still point to the old ones.
                Disconnected(e.Name == "kicked" ? "The server closed the session." : "Connection lost.");
                return;
            }
            try
            {
                // The world takes the event first; WatchAnswers then looks for a refusal in it. If
                // Apply throws, that event's answer is not looked at.
                world.Apply(e);
                if (e.Kind == ClientEventKind.Game)
                    WatchAnswers(e);
            }
            catch (Exception exception)
            {
                // One message that can't be read must not cost the others.
                Log.Warn($"The server's {e} can't be used", exception);
            }
        }
        // Notices come before the movement, so a scene change told in this frame already holds the
        // player still.
        HandleNotices(world, player);
        SyncPlayerRules(world, player);
        float step = _host.Clock.GameStep;
        _input.Update(_hudRects, _gui.Scale);
        if (_input.Tap is { } tap && _window is null && !_ui.Prompting)
            HandleTap(tap);
        if (_input.Zoom != 0)
            _view.Zoom = Math.Clamp(_view.Zoom - _input.Zoom, WorldView.MinZoom, WorldView.MaxZoom);
        try
        {
            // The controller still runs while a map loads or a window is open, but with a stick at
            // rest.
            player.Tick(step, _sceneLoading || _window is not null ? Vector2.Zero : MoveStick, WorldView.CameraYaw, _view);
            _quests.Driver?.Tick(step, player.Position, world.SceneEntry);
        }
        catch (IOException)
        {
            // The connection ended just now: its own event says so in the next frame.
        }
        _view.Map.Stream(player.Position);
        JoinGuildChat();
        _view.Sync(world, _data!, _host.Clock.Real, player.Position, player.Target, player.Face);
        _effects?.Tick();
    }

    private void HandleNotices(WorldState world, PlayerController player)
    {
        while (world.Notices.TryDequeue(out WorldNotice? notice))
        {
            switch (notice)
            {
                // PlayAsync sets the counter to 1. The first switch brings it to 0 and is dropped;
                // the next one falls to the case below and starts a real scene change.
                case SceneChangeNotice when _skipSceneSwitches > 0:
                    _skipSceneSwitches--;
                    break;
                case SceneChangeNotice change:
                    // Not awaited, but the part up to the first wait runs right here, and that
                    // sets _sceneLoading.
                    _ = ChangeSceneAsync(change.Switch);
                    break;
                case DamageNotice damage:
                    ShowDamage(damage, world);
                    _effects?.Hit(damage);
                    // Types 1 and 3 are healing and Hit 2 is a miss, and neither makes a sound. A
                    // hit without a sound of its own gets the common one.
                    if (damage is { Type: not (1 or 3), Hit: not 2 })
                        _sound.Play(_data!.Rules.HitSound(damage.ShowPoint) is { Length: > 0 } own ? own : SoundPlayer.Hit);
                    break;
                case BulletNotice bullet:
                    _effects?.Bullet(bullet);
                    break;
                case EffectNotice effect:
                    _effects?.Display(effect);
                    break;
                case CastNotice cast:
                    _view.FaceCast(cast);
                    _effects?.Cast(cast);
                    if (cast.SourceId == world.SelfId)
                        player.OnOwnCast(cast.ChantMs, cast.SkillMs);
                    break;
                case ChatNotice line:
                    AddChat(line, world);
                    break;
                case SelfDeathNotice death:
                    _reviveAt = death.ReviveAt;
                    if (death.Dead)
                        player.ClearTarget();
                    break;
                case RewardNotice reward:
                    Toast($"+{reward.BaseExp} Base EXP   +{reward.JobExp} Job EXP");
                    break;
            }
        }
    }

    private void ShowDamage(DamageNotice damage, WorldState world)
    {
        // A miss is tested before healing, and healing before Hit 1 or 3. So type 1 with amount
        // 120 shows "+120" in the HP colour, while Hit 1 with 500 on a monster shows a golden
        // "500" at 1.45 times the size. Healing of 0 shows nothing, but a plain hit of 0 shows
        // "0".
        bool heals = damage.Type is 1 or 3;
        // The plain attack movement is for blows that have a source and whose skill has no show in
        // the rules.
        if (!heals && damage.SourceId != 0 && _data!.Rules.ShowOf(damage.SkillId) is null)
            _view.ShowAttack(damage.SourceId, damage.TargetId);
        string amount = damage.Amount.ToString(CultureInfo.InvariantCulture);
        bool onSelf = damage.TargetId == world.SelfId;
        if (damage.Hit == 2)
            _view.ShowDamage(damage.TargetId, "Miss", MissColor, 1);
        else if (heals)
        {
            if (damage.Amount != 0)
                _view.ShowDamage(damage.TargetId, "+" + amount, damage.Type == 1 ? Skin.HpColor : Skin.SpColor, 1);
        }
        else if (damage.Hit is 1 or 3)
            _view.ShowDamage(damage.TargetId, amount, onSelf ? Skin.EnemyHp : Skin.Gold, CritScale);
        else
            _view.ShowDamage(damage.TargetId, amount, onSelf ? Skin.EnemyHp : DealtColor, 1);
    }

    private void AddChat(ChatNotice line, WorldState world)
    {
        // The sender may be a number or a name. A number is replaced by the name of the entity in
        // sight, or stays as digits; 0 leaves the bare text, and the player's own number gives
        // "You".
        bool known = long.TryParse(line.Sender, NumberStyles.Integer, CultureInfo.InvariantCulture, out long id);
        string sender = known && world.Entities.TryGetValue(id, out WorldEntity? entity) && entity.Name.Length > 0 ? entity.Name : line.Sender;
        string prefix = line.Group == ChatNotice.Whisper ? "[W] " : line.Group.StartsWith("2_", StringComparison.Ordinal) ? "[G] " : "";
        ChatLog.Push(line, world);
        // What the server itself has to say comes from nobody.
        _chat.Add(known && id == 0 ? line.Text : $"{prefix}{(known && id == world.SelfId ? "You" : sender)}: {line.Text}");
        // Lines come one by one, so removing a single one keeps the list at ChatLines.
        if (_chat.Count > ChatLines)
            _chat.RemoveAt(0);
        _chatShown = string.Join('\n', _chat.TakeLast(ChatShown));
    }

    private void HandleTap(Vector2 screen)
    {
        if (_view.PickUnit(screen, _world!.SelfId) is not 0 and var uid)
        {
            // The reach is kept between 1.5 and 4.5 whatever the data says: 0 becomes 1.5 and 10
            // becomes 4.5. It is set before Select, so it is in place when the approach begins.
            if (_world.Entities.TryGetValue(uid, out WorldEntity? entity) && entity.Kind == WorldEntity.Npc)
                _player!.TalkReach = Math.Clamp(_data!.Rules.InteractDistance(entity.TemplateId), 1.5f, 4.5f);
            // Somebody who was talked to can be talked to again.
            if (_player!.HasReached(uid))
                _player.ClearTarget();
            _player.Select(uid);
        }
        else if (_view.PickGround(screen) is { } ground)
            _player!.MoveTo(ground);
    }

    private void AttackNearest()
    {
        if (_player!.NearestMonster(MonsterReach) is not 0 and var monster)
            _player.Select(monster);
        else
            Toast("No monster nearby.");
    }

    private void CastFromBar(SkillRow skill)
    {
        // The time is noted before the skill is used, so that a refusal can be matched to this
        // press in WatchAnswers.
        _lastManualCast = _host.Clock.Game;
        _player!.UseSkill(skill, () => _player.NearestMonster(MonsterReach));
    }

    private void SyncPlayerRules(WorldState world, PlayerController player)
    {
        PlayerState me = world.Player;
        // Zero means the server has named no attack yet. A skill without a range of its own takes
        // the reach of the job.
        if (me.NormalAttack is not 0 and var attack && attack != player.NormalAttack)
        {
            player.NormalAttack = attack;
            player.NormalReach = _data!.Rules.Skill(attack) is { RangeCm: > 0 } skill ? skill.RangeMetres : player.Job.Reach;
        }
        if (me.Role.Changes == 0)
            return;
        // The base level is looked at first: when both levels rise together, only it is announced,
        // yet both are remembered.
        if (_knownLevel != 0 && me.Level > _knownLevel)
        {
            Toast($"Base level up! Lv.{me.Level}");
            _sound.Play(SoundPlayer.LevelUp);
        }
        else if (_knownJobLevel != 0 && me.JobLevel > _knownJobLevel)
        {
            Toast($"Job level up! Job Lv.{me.JobLevel}");
            _sound.Play(SoundPlayer.JobLevelUp);
        }
        (_knownLevel, _knownJobLevel) = (me.Level, me.JobLevel);
    }

    private void WatchAnswers(ClientEvent e)
    {
        // A failed cast is told only within ManualCastSeconds of a press on the bar. After a press
        // at 100.0 a refusal at 101.4 is shown and one at 101.6 is not, which keeps casts the
        // player did not ask for quiet. Code 0 means there is nothing to tell.
        int code = 0;
        if (e.MsgId == MessageId.CastSkill && _host.Clock.Game - _lastManualCast <= ManualCastSeconds)
            code = GameClient.ResultField(e.Body);
        else if (e.MsgId == MessageId.Error)
        {
            var error = Proto.Decode<APIErrorMsg>(e.Body);
            if (QuietRequests.Contains(error.OriginMsgId) || (error.OriginMsgId == MessageId.CastSkill && _host.Clock.Game - _lastManualCast <= ManualCastSeconds))
                code = (int)error.ErrorCode;
        }
        if (code != 0)
            Toast(_data!.Rules.Error(code));
    }
}
