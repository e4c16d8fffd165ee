/*
 * Draws the main screen anew in each pass from the world, the player and the services; a button
 * reports its tap from the same call that draws it. Draw serves the living player and DrawDeath
 * the defeated one. Both first take over the caller's list, to which Hud then adds the places that
 * taps on the world must spare. What lasts between passes is the chat: whether its line is open,
 * what is typed, for which channel, and the text last built from the log.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The plain main screen: the player, his target, chat, stick, skills, quests and map.</summary>
public sealed class PlainHud(Ui ui, PlainMenu menu, TouchInput input)
{
    /// <summary>
    /// The skills start 508 from the right edge; three columns of 96 with slots 88 wide end at
    /// width - 228, which is 28 before the attack button.
    /// </summary>
    private const float MenuButtonW = 124, MenuButtonH = 58, SkillsWidth = 508;
    private const int ChatShown = 5;

    private readonly Gui _gui = ui.Gui;
    private readonly Skin _skin = ui.Skin;
    private List<GuiRect> _taken = [];
    private bool _chatOpen;
    private string _chatLine = "";
    private bool _guildChat;
    /// <summary>
    /// The log version from which _chatShown was built; DrawChat joins the lines again only when
    /// the log's version differs.
    /// </summary>
    private int _chatVersion = -1;
    private string _chatShown = "";

    /// <summary>
    /// The screen may be drawn only while Ui has a game, since nothing below checks for null.
    /// </summary>
    private UiContext Game => ui.Game!;

    /// <param name="taken">Gets every place that taps on the world must leave alone.</param>
    public void Draw(List<GuiRect> taken)
    {
        _taken = taken;
        float width = _gui.Width;
        if (Game.World.Self is { } self)
            DrawSelfPanel(self);
        // In a very narrow window the target reaches over the map's edge.
        if (PlainMap.Draw(Hud(new GuiRect(width - 210, 10, 200, 200)), ui, Game, 3) is not null)
            ui.Open(menu.Map);
        DrawTargetPanel();
        DrawChat();
        DrawStick();
        DrawSkillBar(width);
        DrawMenu(width);
        DrawTracker();
        DrawPartyFrames();
        PlainInvitations.Ask(Game);
    }

    public void DrawDeath(List<GuiRect> taken)
    {
        _taken = taken;
        float x = _gui.Width / 2, y = Skin.VirtualHeight / 2;
        _skin.Frame(Hud(new GuiRect(x - 220, y - 110, 440, 220)));
        _gui.Label(new GuiRect(x - 220, y - 95, 440, 50), "You were defeated", _skin.Title);
        // With no time for the revival known, nothing is left to wait for and the button works at
        // once. With 2.3 seconds left it is disabled and reads "Revive in 3".
        double left = (Game.ReviveAt - ServerClock.Now)?.TotalSeconds ?? 0;
        _gui.Enabled = left <= 0;
        string text = left > 0 ? $"Revive in {Math.Ceiling(left)}" : "Revive";
        if (_gui.Button(new GuiRect(x - 150, y - 10, 300, 90), text, _skin.BigButton))
            Game.Client.Revive();
        // Enabled belongs to the shared Gui, so whatever is drawn next would stay disabled without
        // this.
        _gui.Enabled = true;
    }

    /// <summary>
    /// Records the place and returns it unchanged, so that a call can wrap the rectangle it draws.
    /// A panel drawn without it would leave its taps to the world as well.
    /// </summary>
    private GuiRect Hud(GuiRect rect)
    {
        _taken.Add(rect);
        return rect;
    }

    /// <summary>
    /// A whole below 1 gives 0 instead of a division by zero. The cast comes before the division,
    /// so 50 of 200 is 0.25 and not 0.
    /// </summary>
    private static float Part(long value, long whole) => whole < 1 ? 0 : value / (float)whole;

    private void DrawSelfPanel(WorldEntity self)
    {
        PlayerState me = Game.Me;
        GameRules rules = Game.Rules;
        JobRow? job = rules.Job(me.Career);
        // While the player's own state has no level yet, the level of his entity in the world is
        // shown.
        int level = me.Level >= 1 ? me.Level : self.Level;
        _gui.Box(Hud(new GuiRect(10, 10, 380, 150)), _skin.Panel);
        _gui.Label(new GuiRect(24, 14, 360, 30), $"{Game.World.OwnName}   Lv.{level}   {job?.Name} {me.JobLevel}", _skin.Line);
        _skin.Bar(new GuiRect(24, 48, 350, 20), Part(self.Hp, self.MaxHp), Skin.HpColor);
        _skin.Bar(new GuiRect(24, 72, 350, 14), Part(self.Sp, self.MaxSp), Skin.SpColor);
        _skin.Bar(new GuiRect(24, 92, 350, 10), Part(me.Role.Value.Exp, rules.BaseExpToNext(level)), Skin.Gold);
        // Without a row for the job, rank 1 is used to find the experience needed.
        _skin.Bar(new GuiRect(24, 106, 350, 10), Part(me.Role.Value.JobExp, rules.JobExpToNext(job?.Rank ?? 1, me.JobLevel)),
            new Color(0.9f, 0.55f, 0.95f));
        _gui.Label(new GuiRect(24, 120, 360, 30),
            $"{Game.Data.Scene(Game.World.SceneEntry)?.Name}   HP {self.Hp}/{self.MaxHp}   SP {self.Sp}", _skin.Small);
        DrawBuffs(self, new GuiRect(10, 166, 380, 46));
    }

    private void DrawBuffs(WorldEntity entity, GuiRect area)
    {
        float x = area.X;
        // Sorted by id so that the icons keep their order from pass to pass, whatever the order of
        // the dictionary.
        foreach (BuffInfo buff in entity.Buffs.Values.OrderBy(buff => buff.ConfigId))
        {
            // A buff without a row or an icon is passed over and takes up no place.
            if (Game.Rules.Buff(buff.ConfigId) is not { Icon.Length: > 0 } row)
                continue;
            if (ui.Slot(Hud(new GuiRect(x, area.Y, 44, 44)), row.Icon, "", buff.PileCount))
            {
                if (row.HandRemove)
                    Game.Confirm($"Cancel {row.Name}?", () => Game.Do(Game.Client.RemoveBuffAsync(buff.BuffGuid)));
                else
                    Game.Toast($"{row.Name}: {Wording.Bare(row.Desc)}");
            }
            // Milliseconds left; an ExpireTime of 0 or less shows no countdown. Whole division
            // cuts towards zero, so down to -999 the text is still "0s", and from -1000 on it
            // would turn negative. 59999 gives "59s" and 60000 gives "1m".
            long left = buff.ExpireTime - Wording.NowMs;
            if (buff.ExpireTime > 0 && left >= -999)
            {
                var time = new GuiRect(x, area.Y + 44, 44, 18);
                _gui.Fill(time, Color.Black.Fade(0.6f));
                _gui.Label(time, left > 59999 ? $"{left / 60000}m" : $"{left / 1000}s", _skin.Tiny);
            }
            x += 48;
            // In an area from 10 to 390 the last icon that fits starts at 346, which makes eight;
            // further buffs are not shown.
            if (x > area.Right - 44)
                return;
        }
    }

    private void DrawTargetPanel()
    {
        // The target may be none, or may have left the world, and then there is no panel.
        if (!Game.World.Entities.TryGetValue(Game.Player.Target, out WorldEntity? target))
            return;
        // In a narrow window it stands right beside the player's own.
        float middle = MathF.Max(_gui.Width / 2, 390 + 180);
        _gui.Box(Hud(new GuiRect(middle - 180, 10, 360, 70)), _skin.Panel);
        _gui.Label(new GuiRect(middle - 166, 14, 332, 30), WorldView.NameOf(target, Game.Data), _skin.Line);
        if (target.MaxHp >= 1)
            _skin.Bar(new GuiRect(middle - 166, 48, 332, 18), Part(target.Hp, target.MaxHp), Skin.EnemyHp);
    }

    private void DrawChat()
    {
        ChatLog log = Game.Get<ChatLog>();
        if (log.Version != _chatVersion)
            (_chatVersion, _chatShown) = (log.Version, string.Join('\n', log.Latest.TakeLast(ChatShown).Select(Line)));
        // In a narrow window it stands above the skills, beside the menu, and what one writes takes its lower half.
        GuiRect box = Hud(_gui.Width < 770 + SkillsWidth
            ? new GuiRect(330, 396, MathF.Min(440, _gui.Width - 600), _chatOpen ? 54 : 116) : new GuiRect(330, 544, 440, 166));
        _gui.Box(box, _skin.Panel);
        // Long lines take several rows: the newest stay whole, and the oldest go out at the top.
        _gui.BeginClip(new GuiRect(box.X + 12, box.Y + 6, box.Width - 24, box.Height - 12));
        // Positions within the clip count from its corner, hence 0, 0.
        _gui.Label(new GuiRect(0, 0, box.Width - 24, box.Height - 12), _chatShown, _skin.SmallBottom);
        _gui.EndClip();
        if (_gui.Button(box, ""))
        {
            _chatOpen = !_chatOpen;
            _gui.FocusEmptyField();
        }
        if (_chatOpen)
            DrawChatLine(log);
    }

    /// <summary>Above the chat and the skills, beneath the buttons of the menu, and beside those that strike and stop.</summary>
    private void DrawChatLine(ChatLog log)
    {
        // The line ends at width - 210 at the latest, 10 before the column of the attack and stop
        // buttons.
        GuiRect line = Hud(new GuiRect(330, 456, MathF.Min(650, _gui.Width - 540), 58));
        // What was meant for a guild that is gone is nothing for everybody nearby.
        if (_guildChat && Game.World.GuildId == 0)
            (_guildChat, _chatLine) = (false, "");
        if (Game.World.GuildId != 0 && ui.Button(line with { Width = 110 }, _guildChat ? "Guild" : "Map"))
        {
            _guildChat = !_guildChat;
            _gui.FocusNextField();
        }
        // The channel button is there only for guild members; its 110 and a gap of 6 push the
        // field right by 116. The other 116 are for Send, so a line of 650 leaves a field of 418.
        float left = Game.World.GuildId != 0 ? 116 : 0;
        string hint = _guildChat ? "To your guild..." : "To everybody nearby...";
        _chatLine = ui.Field(line with { X = line.X + left, Width = line.Width - left - 116 }, _chatLine, 120, hint);
        bool done = _gui.Submitted;
        // The button stands first in the condition so that it is drawn in each pass; with done in
        // front, the pass in which the line is submitted would skip it.
        if (!ui.Button(line with { X = line.Right - 110, Width = 110 }, "Send") && !done)
            return;
        // The line is emptied only when the log accepts it, so a refused one stays to be changed
        // or sent again.
        if (log.Send(_guildChat ? ChatChannel.Guild : ChatChannel.Nearby, _chatLine))
            _chatLine = "";
        _gui.FocusNextField();
    }

    /// <summary>What the server itself has to say comes from nobody. Whoever has no number may still have a name.</summary>
    private static string Line(ChatLine line)
    {
        string channel = line.Channel switch { ChatChannel.Whisper => "[W] ", ChatChannel.Guild => "[G] ", _ => "" };
        // An empty sender or "0" has no name to show, so the text stands alone, as it does for the
        // system.
        return line.Channel == ChatChannel.System || line.Sender is "" or "0" ? line.Text
            : $"{channel}{(line.FromMe ? "You" : line.Sender)}{TextLayout.Apart}: {TextLayout.Apart}{line.Text}";
    }

    private void DrawStick()
    {
        Vector2 center = input.StickCenterVirtual, stick = input.Stick * TouchInput.StickRadius;
        _gui.Tint = Color.White.Fade(0.18f);
        _gui.Picture(new GuiRect(center.X - 110, center.Y - 110, 220, 220), _skin.Circle);
        _gui.Tint = new Color(1, 0.85f, 0.5f, 0.75f);
        // The stick's Y grows upwards and the screen's downwards, so it is subtracted.
        _gui.Picture(new GuiRect(center.X + stick.X - 45, center.Y - stick.Y - 45, 90, 90), _skin.Circle);
        // The tint applies to whatever is drawn afterwards, so it has to return to white.
        _gui.Tint = Color.White;
    }

    private void DrawSkillBar(float width)
    {
        PlayerActions actions = Game.Get<PlayerActions>();
        const float Height = Skin.VirtualHeight;
        if (_gui.Button(Hud(new GuiRect(width - 200, Height - 210, 180, 180)), "ATTACK", _skin.BigButton, each: true))
            actions.AttackNearest();
        if (_gui.Button(Hud(new GuiRect(width - 200, Height - 280, 180, 60)), "Stop", _skin.Button))
            Game.Player.ClearTarget();
        for (int i = 0; i < 6; i++)
        {
            // Three slots to a row: i = 4 is the middle of the second row, at width - 412 and
            // Height - 104.
            GuiRect slot = Hud(new GuiRect(width - SkillsWidth + i % 3 * 96, Height - 200 + i / 3 * 96, 88, 88));
            // The skill bar counts its places from 1. An empty place, or a skill without a row,
            // shows its number instead and opens the skills window.
            if (Game.Me.SkillBar.TryGetValue(i + 1, out SkillWheelSlot? entry) && entry.SkillConfigId != 0
                && Game.Rules.Skill(entry.SkillConfigId) is { } skill)
            {
                if (ui.Slot(slot, skill.Icon, skill.Name, selected: Game.Player.QueuedSkill?.Group == skill.Group))
                    actions.Cast(skill);
                // Cooldowns are kept by skill group, not by the single skill.
                if (Game.Me.SkillCooldowns.TryGetValue(skill.Group, out long end))
                    ui.Cooldown(slot, end, skill.Cd);
            }
            else if (ui.Slot(slot, null, $"{i + 1}", frame: new Color(0.3f, 0.25f, 0.4f)))
                ui.Open(menu.Skills);
        }
    }

    private void DrawMenu(float width)
    {
        // The same button closes the window again, where the window leaves it in sight.
        bool covered = _gui.Covered;
        // For these buttons only a question, or a window right under the pointer, counts as cover,
        // so they still work beside an open window. The former value is put back after the loop
        // for the panels that follow.
        _gui.Covered = ui.Questions.Asking || ui.OverWindow(_gui.Event.Position);
        for (int i = 0; i < menu.AtHand.Count; i++)
        {
            var (name, window) = menu.AtHand[i];
            // Two to a row: the fourth, i = 3, stands at width - 134 and 364.
            if (_gui.Button(Hud(new GuiRect(width - 264 + i % 2 * 130, 300 + i / 2 * 64, MenuButtonW, MenuButtonH)), name,
                _skin.Button))
                ui.Open(ui.Shows(window) ? null : window);
        }
        _gui.Covered = covered;
    }

    private void DrawTracker()
    {
        // Takes only the first quest in the order of the quest window, and draws nothing when
        // there is none.
        if (QuestWindow.InOrder(Game) is not [var (info, row), ..])
            return;
        GuiRect box = Hud(new GuiRect(10, 232, 380, 120));
        _gui.Box(box, _skin.Panel);
        _gui.Label(new GuiRect(box.X + 12, box.Y + 6, box.Width - 24, box.Height - 12),
            $"<b>{row.Name}</b>\n{QuestWindow.Objectives(Game.Get<QuestLog>(), info, row)}", _skin.RichSmall);
        if (_gui.Button(box, ""))
            ui.Open(menu.Quests);
    }

    private void DrawPartyFrames()
    {
        float y = 360;
        foreach (TeamMemberDetailInfo member in Game.World.Social.PartyMembers)
        {
            // Frames start at 360, 398, 436 and 474, so at most four are shown. The player himself
            // is skipped before y moves on and leaves no gap.
            if (member.Guid == Game.World.SelfId || y > 474)
                continue;
            GuiRect box = Hud(new GuiRect(10, y, 270, 34));
            _gui.Box(box, _skin.Panel);
            _gui.Label(new GuiRect(box.X + 8, box.Y + 2, 150, 30), member.Name, _skin.Small);
            if (PartyDesk.Life(member) is { } life)
                _skin.Bar(new GuiRect(box.X + 160, box.Y + 10, 102, 14), life, Skin.HpColor);
            y += 38;
        }
    }
}
