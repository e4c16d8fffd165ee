/*
 * Draws the main screen in immediate mode: a button is drawn and its tap is answered in the same
 * call, so nothing here keeps widget objects. DrawHud is the entry and calls the panels in a fixed
 * order, with later ones on top of earlier ones. The panels read the world state afresh each time
 * and keep only the chat input between passes. They share the switches of _gui (Covered, Tint,
 * Enabled), so a panel that changes one must put it back before the next panel draws.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The plain main screen: the player, his target, chat, stick, skills, quests and map.</summary>
public sealed partial class App
{
    private const float MenuButtonW = 124, MenuButtonH = 58;

    private bool _chatOpen;
    private string _chatLine = "";
    private bool _guildChat;

    public static string StripTags(string? text) => TopHudKit.Plain(text);

    private void DrawHud()
    {
        // Without both a world and a player nothing is drawn. The panels use _data without a null
        // check, so it must be loaded by the time both exist.
        if (_world is not { } world || _player is not { } player)
            return;
        float width = _gui.Width;
        // Set before the first button, because it concerns the controls drawn after it; DrawMenu
        // replaces it for its own buttons only.
        _gui.Covered = _window is not null || _ui.Prompting;
        if (world.Self is { } self)
            DrawSelfPanel(world, self);
        DrawTargetPanel(world, player);
        DrawChat();
        DrawStick();
        DrawSkillBar(world, player, width);
        DrawMenu(width);
        DrawTracker();
        DrawPartyFrames(world);
        if (_minimap.Draw(Hud(new GuiRect(width - 210, 10, 200, 200)), _ui, player.Position, 3, QuestTarget()) is not null)
            OpenWindow(_mapWindow);
        AskInvites(party: true);
        // Comes after the ordinary panels so that the defeat box lies over them.
        if (world.Self?.Dead == true)
            DrawDeath(width);
        DrawInFront();
    }

    private static float Part(long value, long whole) => TopHudKit.Part(value, whole);

    private void DrawSelfPanel(WorldState world, WorldEntity self)
    {
        PlayerState me = world.Player;
        GameRules rules = _data!.Rules;
        JobRow? job = rules.Job(me.Career);
        // The player state may hold no level yet (below 1); then the level of the entity in the
        // world is shown.
        int level = me.Level >= 1 ? me.Level : self.Level;
        _gui.Box(Hud(new GuiRect(10, 10, 380, 150)), _skin.Panel);
        _gui.Label(new GuiRect(24, 14, 360, 30), $"{self.Name}   Lv.{level}   {job?.Name} {me.JobLevel}", _skin.Line);
        _skin.Bar(new GuiRect(24, 48, 350, 20), Part(self.Hp, self.MaxHp), Skin.HpColor);
        _skin.Bar(new GuiRect(24, 72, 350, 14), Part(self.Sp, self.MaxSp), Skin.SpColor);
        _skin.Bar(new GuiRect(24, 92, 350, 10), Part(me.Role.Value.Exp, rules.BaseExpToNext(level)), Skin.Gold);
        // Without a known job, rank 1 picks the experience table.
        _skin.Bar(new GuiRect(24, 106, 350, 10), Part(me.Role.Value.JobExp, rules.JobExpToNext(job?.Rank ?? 1, me.JobLevel)), new Color(0.9f, 0.55f, 0.95f));
        _gui.Label(new GuiRect(24, 120, 360, 30), $"{_data.Scene(world.SceneEntry)?.Name}   HP {self.Hp}/{self.MaxHp}   SP {self.Sp}", _skin.Small);
        DrawBuffs(self, new GuiRect(10, 166, 380, 46));
    }

    private void DrawBuffs(WorldEntity entity, GuiRect area)
    {
        float x = area.X;
        // A fixed order by config id keeps the icons from changing places between passes.
        foreach (BuffInfo buff in entity.Buffs.Values.OrderBy(buff => buff.ConfigId))
        {
            // A buff without a row or an icon is skipped before x moves on, so it leaves no gap.
            if (_data!.Rules.Buff(buff.ConfigId) is not { Icon.Length: > 0 } row)
                continue;
            if (_ui.Slot(Hud(new GuiRect(x, area.Y, 44, 44)), row.Icon, "", buff.PileCount))
            {
                if (row.HandRemove)
                    _ui.Ask($"Cancel {row.Name}?", () => _ui.Do(_client!.RemoveBuffAsync(buff.BuffGuid)));
                else
                    Toast($"{row.Name}: {StripTags(row.Desc)}");
            }
            // Whole-number division rounds towards zero: 125000 ms shows 2m, 59999 shows 59s, and
            // -999 still shows 0s, while -1000 would show -1s and is left out. An ExpireTime of 0
            // or less gets no countdown.
            long left = buff.ExpireTime - Ui.NowMs;
            if (buff.ExpireTime > 0 && left >= -999)
                _gui.Label(new GuiRect(x, area.Y + 44, 44, 18), left > 59999 ? $"{left / 60000}m" : $"{left / 1000}s", _skin.Tiny);
            x += 48;
            // Stops when the next slot would not fit: in an area from 10 to 390 the eighth slot
            // starts at 346, and the next, at 394, is past the limit.
            if (x > area.Right - 44)
                return;
        }
    }

    private void DrawTargetPanel(WorldState world, PlayerController player)
    {
        // The target may have left the world while its id is still set, so the lookup decides
        // whether there is a panel.
        if (player.Target == 0 || !world.Entities.TryGetValue(player.Target, out WorldEntity? target))
            return;
        float middle = _gui.Width / 2;
        _gui.Box(Hud(new GuiRect(middle - 180, 10, 360, 70)), _skin.Panel);
        _gui.Label(new GuiRect(middle - 166, 14, 332, 30), WorldView.NameOf(target, _data!), _skin.Line);
        if (target.MaxHp >= 1)
            _skin.Bar(new GuiRect(middle - 166, 48, 332, 18), Part(target.Hp, target.MaxHp), Skin.EnemyHp);
    }

    private void DrawChat()
    {
        GuiRect box = Hud(new GuiRect(330, 544, 440, 166));
        _gui.Box(box, _skin.Panel);
        // Long lines take several rows: the newest stay whole, and the oldest go out at the top.
        _gui.BeginClip(new GuiRect(box.X + 12, box.Y + 6, box.Width - 24, box.Height - 12));
        _gui.Label(new GuiRect(0, 0, box.Width - 24, box.Height - 12), _chatShown, _skin.SmallBottom);
        _gui.EndClip();
        // An unlabelled button over the whole box turns a tap on the chat text into opening or
        // closing the input line.
        if (_gui.Button(box, ""))
            _chatOpen = !_chatOpen;
        if (!_chatOpen)
            return;
        float middle = _gui.Width / 2;
        // The label names the channel in use, not the one that a tap switches to.
        if (_guildChatJoined != 0 && _gui.Button(Hud(new GuiRect(middle - 470, 300, 130, 58)), _guildChat ? "Guild" : "Map", _skin.Button))
            _guildChat = !_guildChat;
        _chatLine = _gui.TextField(Hud(new GuiRect(middle - 330, 300, 540, 58)), _chatLine, 120, _skin.Field);
        // The button stands first in the condition so that it is drawn even when the line is empty
        // or there is no client.
        if (!_gui.Button(Hud(new GuiRect(middle + 220, 300, 110, 58)), "Send", _skin.Button) || _chatLine.Trim().Length == 0 || _client is not { } client)
            return;
        // _guildChat can stay true after the guild chat is gone, so the joined id is checked again
        // and the line goes to the map instead.
        bool guild = _guildChat && _guildChatJoined != 0;
        try
        {
            client.SendChat(guild ? $"2_{_guildChatJoined}" : client.MapChatGroup, 2, _chatLine.Trim(), guild ? 2 : 4);
            // Cleared only once SendChat has returned, so after an IOException the text is still
            // there to send again.
            _chatLine = "";
        }
        catch (IOException exception)
        {
            Toast(exception.Message);
        }
    }

    private void DrawStick()
    {
        Vector2 center = _input.StickCenterVirtual, stick = _input.Stick * TouchInput.StickRadius;
        _gui.Tint = Color.White.Fade(0.18f);
        _gui.Picture(new GuiRect(center.X - 110, center.Y - 110, 220, 220), _skin.Circle);
        _gui.Tint = new Color(1, 0.85f, 0.5f, 0.75f);
        // Stick values grow upwards but screen values grow downwards, hence the minus for Y; 45 is
        // half the knob's size and centres it.
        _gui.Picture(new GuiRect(center.X + stick.X - 45, center.Y - stick.Y - 45, 90, 90), _skin.Circle);
        // The tint would otherwise colour everything drawn later.
        _gui.Tint = Color.White;
    }

    private void DrawSkillBar(WorldState world, PlayerController player, float width)
    {
        const float Height = Skin.VirtualHeight;
        if (_gui.Button(Hud(new GuiRect(width - 200, Height - 210, 180, 180)), "ATTACK", _skin.BigButton))
            AttackNearest();
        if (_gui.Button(Hud(new GuiRect(width - 200, Height - 280, 180, 60)), "Stop", _skin.Button))
            player.ClearTarget();
        for (int i = 0; i < 6; i++)
        {
            // Two rows of three, filled from the left: i = 4 is column 1 of row 1, so it sits at
            // width - 412 and Height - 104.
            GuiRect slot = Hud(new GuiRect(width - 220 - (3 - i % 3) * 96, Height - 200 + i / 3 * 96, 88, 88));
            // The skill bar counts its slots from 1. An empty slot, or one whose skill has no row,
            // falls to the else branch, which opens the second menu entry and so depends on the
            // order of _menu.
            if (world.Player.SkillBar.TryGetValue(i + 1, out SkillWheelSlot? entry) && entry.SkillConfigId != 0 && _data!.Rules.Skill(entry.SkillConfigId) is { } skill)
            {
                // Compares groups, not ids, so the mark holds whichever level of the skill is
                // queued; cooldowns are looked up by group too.
                if (_ui.Slot(slot, skill.Icon, skill.Name, selected: player.QueuedSkill?.Group == skill.Group))
                    CastFromBar(skill);
                if (world.Player.SkillCooldowns.TryGetValue(skill.Group, out long end))
                    _ui.Cooldown(slot, end, skill.Cd);
            }
            else if (_ui.Slot(slot, null, $"{i + 1}", frame: new Color(0.3f, 0.25f, 0.4f)))
                OpenWindow(_menu[1].Window);
        }
    }

    private void DrawMenu(float width)
    {
        // The same button closes the window again, where the window leaves it in sight.
        bool covered = _gui.Covered;
        // An open window blocks the menu only while the pointer is inside its frame; a prompt
        // blocks it everywhere.
        _gui.Covered = _ui.Prompting || (_window is { } open && FrameOf(open, width, Skin.VirtualHeight).Contains(_gui.Event.Position));
        for (int i = 0; i < _menu.Count; i++)
        {
            var (name, window) = _menu[i];
            if (_gui.Button(Hud(new GuiRect(width - 264 + i % 2 * 130, 300 + i / 2 * 64, MenuButtonW, MenuButtonH)), name, _skin.Button))
                OpenWindow(_window == window ? null : window);
        }
        _gui.Covered = covered;
    }

    private void DrawTracker()
    {
        // Shows just the first quest; the pattern also fails for a missing driver or an empty
        // list, and then there is no box.
        if (_quests.Driver?.Quests() is not [var (info, row), ..])
            return;
        GuiRect box = Hud(new GuiRect(10, 232, 380, 120));
        _gui.Box(box, _skin.Panel);
        _gui.Label(new GuiRect(box.X + 12, box.Y + 6, box.Width - 24, box.Height - 12), $"<b>{row.Name}</b>\n{QuestWindow.Objectives(_ui, info, row)}", _skin.RichSmall);
        if (_gui.Button(box, ""))
            OpenWindow(_questWindow);
    }

    private void DrawPartyFrames(WorldState world)
    {
        float y = 360;
        foreach (TeamMemberDetailInfo member in world.Social.PartyMembers)
        {
            // The player's own entry takes up no row. Frames start at 360 and step by 38, so the
            // fourth, at 474, is the last one drawn.
            if (member.Guid == world.SelfId || y > 474)
                continue;
            GuiRect box = Hud(new GuiRect(10, y, 270, 34));
            _gui.Box(box, _skin.Panel);
            _gui.Label(new GuiRect(box.X + 8, box.Y + 2, 150, 30), member.Name, _skin.Small);
            if (member.BattleInfo is { MaxHpValue: > 0 } battle)
                _skin.Bar(new GuiRect(box.X + 160, box.Y + 10, 102, 14), Part(battle.HpPercent, battle.MaxHpValue), Skin.HpColor);
            y += 38;
        }
    }

    private void DrawDeath(float width)
    {
        float x = width / 2, y = Skin.VirtualHeight / 2;
        _skin.Frame(Hud(new GuiRect(x - 220, y - 110, 440, 220)));
        _gui.Label(new GuiRect(x - 220, y - 95, 440, 50), "You were defeated", _skin.Title);
        // Measured against the device's UTC clock. Rounding up shows 1 for the last 0.2 seconds,
        // so the count never reads 0 while the button is still disabled.
        double left = (_reviveAt - DateTimeOffset.UtcNow).TotalSeconds;
        _gui.Enabled = left <= 0;
        if (_gui.Button(new GuiRect(x - 150, y - 10, 300, 90), left > 0 ? $"Revive in {Math.Ceiling(left)}" : "Revive", _skin.BigButton))
            _client?.Revive();
        // Must be set again, or the controls drawn after this would stay disabled during the
        // countdown.
        _gui.Enabled = true;
    }
}
