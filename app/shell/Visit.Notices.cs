/*
 * Turns what the server reported into numbers over heads, sounds, toasts, chat lines and scene
 * changes. On each Tick, Read first applies the waiting events to the world and passes game events
 * to WatchAnswers; then HandleNotices empties the world's queue of notices, and WatchLevels
 * compares the levels with those it saw before. So the world's state can already be newer than the
 * notice being handled.
 */
using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What one sees, hears and reads of the server's news.</summary>
public sealed partial class Visit
{
    private const float CritScale = 1.45f;

    /// <summary>Requests that nobody waits for, and whose refusals are told all the same.</summary>
    private static readonly HashSet<long> QuietRequests =
        [MessageId.TrackTeleport, MessageId.FinishDialogue, MessageId.EnterArea, MessageId.PlotEnd, MessageId.ChatSend];
    private static readonly Color DealtColor = new(1, 0.96f, 0.86f), MissColor = new(0.8f, 0.8f, 0.85f);

    /// <summary>
    /// Zero until WatchLevels has seen the role's data, which keeps the first levels from being
    /// announced as a rise.
    /// </summary>
    private int _knownLevel;
    private int _knownJobLevel;

    private void HandleNotices()
    {
        WorldState world = Game.World;
        while (world.Notices.TryDequeue(out WorldNotice? notice))
        {
            switch (notice)
            {
                // The switch that the entry itself causes is no journey.
                case SceneChangeNotice when _skipSceneSwitches > 0:
                    // The counter starts at 1 and this case stands before the general one, so the
                    // first switch is swallowed and the second starts a journey.
                    _skipSceneSwitches--;
                    break;
                case SceneChangeNotice change:
                    // Not awaited, but it clears the effects and the view before its first wait,
                    // so later notices in this loop already meet the emptied view.
                    _ = ChangeSceneAsync(change.Switch);
                    break;
                case DamageNotice damage:
                    ShowDamage(damage);
                    _effects.Hit(damage);
                    if (!Heals(damage) && !Misses(damage))
                        Game.Sound.Play(Game.Rules.HitSound(damage.ShowPoint) is { Length: > 0 } own ? own : SoundPlayer.Hit);
                    break;
                case BulletNotice bullet:
                    _effects.Bullet(bullet);
                    break;
                case EffectNotice effect:
                    _effects.Display(effect);
                    break;
                case CastNotice cast:
                    Game.View.FaceCast(cast);
                    _effects.Cast(cast);
                    if (cast.SourceId == world.SelfId)
                        Game.Player.OnOwnCast(cast.ChantMs, cast.SkillMs);
                    break;
                case ChatNotice line:
                    _chat.Push(line);
                    break;
                case SelfDeathNotice { Dead: true } death:
                    Game.ReviveAt = death.ReviveAt;
                    Game.Player.ClearTarget();
                    break;
                case RewardNotice reward when !Game.Messages.Hushed:
                    Game.Toast($"+{reward.BaseExp} Base EXP   +{reward.JobExp} Job EXP");
                    break;
            }
        }
        // Runs after the queue is empty: if he died and was revived within one batch, the time set
        // above is dropped again. While there is no figure of his own, it stays.
        if (world.Self is { Dead: false })
            Game.ReviveAt = null;
    }

    private static bool Heals(DamageNotice damage) => (DamageType)damage.Type is DamageType.Heal or DamageType.HealMana;

    private static bool Misses(DamageNotice damage) => damage.Hit == (int)DamageHitResult.Miss;

    private void ShowDamage(DamageNotice damage)
    {
        WorldView view = Game.View;
        bool heals = Heals(damage), onSelf = damage.TargetId == Game.World.SelfId;
        // The plain attack is shown only for harm that has a source and whose skill has no show of
        // its own.
        if (!heals && damage.SourceId != 0 && Game.Rules.ShowOf(damage.SkillId) is null)
            view.ShowAttack(damage.SourceId, damage.TargetId);
        string amount = damage.Amount.ToString(CultureInfo.InvariantCulture);
        // Tested before healing, so a heal that misses reads "Miss" as well.
        if (Misses(damage))
            view.ShowDamage(damage.TargetId, "Miss", MissColor, 1);
        else if (heals)
        {
            // A heal of 0 shows nothing, whereas other damage of 0 still shows its number.
            if (damage.Amount != 0)
                view.ShowDamage(damage.TargetId, "+" + amount,
                    damage.Type == (int)DamageType.Heal ? Skin.HpColor : Skin.SpColor, 1);
        }
        else if ((DamageHitResult)damage.Hit is DamageHitResult.Critical or DamageHitResult.DoubleCritical)
            view.ShowDamage(damage.TargetId, amount, onSelf ? Skin.EnemyHp : Skin.Gold, CritScale);
        else
            view.ShowDamage(damage.TargetId, amount, onSelf ? Skin.EnemyHp : DealtColor, 1);
    }

    private void WatchLevels()
    {
        PlayerState me = Game.Me;
        if (me.Role.Changes == 0)
            return;
        // From 0 to 10 nothing is said; from 10 to 12 there is one announcement, for Lv.12. A base
        // level that rises together with the job level is the one announced, and both are stored.
        if (_knownLevel != 0 && me.Level > _knownLevel)
        {
            Game.Announce($"Base level up! Lv.{me.Level}");
            Game.Sound.Play(SoundPlayer.LevelUp);
        }
        else if (_knownJobLevel != 0 && me.JobLevel > _knownJobLevel)
        {
            Game.Announce($"Job level up! Job Lv.{me.JobLevel}");
            Game.Sound.Play(SoundPlayer.JobLevelUp);
        }
        (_knownLevel, _knownJobLevel) = (me.Level, me.JobLevel);
    }

    private void WatchAnswers(ClientEvent e)
    {
        // Stays 0 when there is nothing to tell. A refused cast can arrive as a result within the
        // CastSkill answer or as an Error that names CastSkill as its origin; both count only when
        // JustCast is set.
        int code = 0;
        bool justCast = Game.Get<PlayerActions>().JustCast;
        if (e.MsgId == MessageId.CastSkill && justCast)
            code = GameClient.ResultField(e.Body);
        else if (e.MsgId == MessageId.Error)
        {
            var error = Proto.Decode<APIErrorMsg>(e.Body);
            // Errors of other requests are passed over here without a toast.
            if (QuietRequests.Contains(error.OriginMsgId) || (error.OriginMsgId == MessageId.CastSkill && justCast))
                code = (int)error.ErrorCode;
        }
        if (code != 0)
            Game.Toast(Game.Rules.Error(code));
    }
}
