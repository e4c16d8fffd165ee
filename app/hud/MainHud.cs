namespace OrrinKRAE.Mobile;

/// <summary>The screen that stays beneath all others while one is in the world. Each of its slots holds a part.</summary>
public sealed class MainHud(UiContext game) : UiPanel("ui_sys_mainpanel", UiLayer.Background)
{
    private const string HostSlot = "Group_MobileRoot_RTransform", HostWidget = "ui_sys_mainwidget";

    private readonly JoyStickSkillHud _skills = new(game);

    /// <summary>One can steer by it.</summary>
    public bool HasStick { get; private set; }

    protected override void Bind(UiView view)
    {
        // Each part may be missing by itself, but not all of them.
        Stands = false;
        if (view.Add(view.Find(HostSlot)?.Rect ?? view.RootRect, HostWidget) is not { } main)
            return;
        foreach (var (slot, part) in Parts)
        {
            if (main.Find(slot)?.Rect is not { } place)
                Log.Warn($"HUD slot {slot} is not in {HostWidget}");
            else if (Add(place, part).View is not null)
                (Stands, HasStick) = (true, HasStick || part is JoyStickMoveHud { Works: true });
        }
        When(() => game.World.Self?.Dead == true, dead =>
        {
            if (dead)
                game.OpenByName(DeathPanel.UiName);
        });
        // Whoever speaks has the screen to himself, but not over somebody who has fallen.
        ShowWhile(() => !game.Ui.HasAttention || game.World.Self?.Dead == true);
    }

    protected internal override void Counted(int number) => _skills.Press(number);

    /// <summary>What fills the slots, from back to front.</summary>
    private (string Slot, UiPart Part)[] Parts =>
    [
        ("AutoFight_RTransform", new AutoFightHud(game)), ("AvatarInfo_RTransform", new AvatarInfoHud(game)),
        ("BuffGroup_RTransform", new BuffGroupHud(game)),
        ("FunctionEntry_RTransform", new FunctionEntryHud(game)), ("Mail_RTransform", new MailHud(game)),
        ("Main_Bar_RTransform", new MainBarHud(game)),
        ("MainMenu_RTransform", new MainMenuHud(game)), ("MiniMap_RTransform", new MiniMapHud(game)),
        ("Mount_RTransform", new MountHud(game)),
        ("MountJob_RTransform", new MountJobHud(game)), ("TargetAvatarInfo_RTransform", new TargetAvatarInfoHud(game)),
        ("ChatBox_RTransform", new ChatBoxHud(game)),
        ("JoyStickMove_RTransform", new JoyStickMoveHud(game)), ("JoyStickSkill_RTransform", _skills),
        ("TeamUp_RTransform", new TeamUpHud(game)),
    ];
}
