using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The party's five places, or the ways to find one.</summary>
public sealed class TeamUpTeamTab
{
    private const string ButtonsPrefab = "ui_sys_mainteambtnwidget", FivePrefab = "ui_sys_teamfivewidget", MemberPrefab = "ui_sys_teamfivelistwidget";
    private const float RefreshSeconds = 0.25f;
    private const int Places = 5;

    private readonly UiContext _ctx;
    private readonly UiView _view;
    private readonly List<PartyMemberCell> _cells = [];
    private SceneObject? _five;
    private SceneObject? _buttons;
    private bool _fiveRequested;
    private bool _buttonsRequested;
    private bool _leaving;
    private bool? _inParty;
    private float _timer;

    public TeamUpTeamTab(UiWidget page, UiContext context)
    {
        (_ctx, _view) = (context, page.View);
        HudNodes.Tap(_view.Button(0), Leave);
        HudNodes.Show(_view.Button(1), false);
        HudNodes.Show(_view.Button(2), false);
        HudNodes.Show(_view.Toggle(0), false);
        HudNodes.ClearBlankImages(page.Root);
    }

    public void Tick()
    {
        _timer -= _ctx.Clock.RealStep;
        if (_timer > 0)
            return;
        _timer = RefreshSeconds;
        bool inParty = _ctx.World.Social.Party?.MemberList.Count > 0;
        if (inParty != _inParty)
            Switch(inParty);
        if (!inParty)
            return;
        long leader = _ctx.World.Social.PartyLeader;
        int shown = 0;
        foreach (TeamMemberDetailInfo member in _ctx.World.Social.PartyMembers)
        {
            if (shown < _cells.Count)
                _cells[shown++].SetMember(member, member.Guid == leader);
        }
        for (; shown < _cells.Count; shown++)
            _cells[shown].SetInvite();
    }

    private void Switch(bool inParty)
    {
        (_leaving, _inParty) = (false, inParty);
        HudNodes.Show(_view.Rect(8), inParty);
        HudNodes.Show(_view.Rect(5), inParty);
        HudNodes.Show(_five, inParty);
        HudNodes.Show(_buttons, !inParty);
        if (inParty && !_fiveRequested && _view.Rect(0) is { } slot)
        {
            _fiveRequested = true;
            _ctx.Ui.CreateWidgetInSlot(FivePrefab, slot, BindFive);
        }
        else if (!inParty && !_buttonsRequested && _view.Rect(3) is { } place)
        {
            _buttonsRequested = true;
            _ctx.Ui.CreateWidget(ButtonsPrefab, place.Object, BindButtons);
        }
    }

    private void BindFive(UiWidget widget)
    {
        _five = widget.Root;
        _five.Active = _inParty == true;
        for (int i = 0; i < Places && widget.View.Rect(0) is { } list; i++)
        {
            _ctx.Ui.CreateWidget(MemberPrefab, list.Object, cell =>
            {
                _cells.Add(new PartyMemberCell(cell, _ctx));
                _timer = 0;
            });
        }
    }

    private void BindButtons(UiWidget widget)
    {
        _buttons = widget.Root;
        widget.View.RootRect.Position = default;
        _buttons.Active = _inParty == false;
        foreach (var (name, text, action) in new (string, string, Action)[]
        {
            ("Create_WT", "Create Party", () => _ctx.Do(_ctx.Client.CreatePartyAsync(), "Party created.")), ("CreateTeam_WT", "Create Team", () => _ctx.Toast("Teams are not available yet.")),
            ("Search_WT", "Search Party", () => _ctx.OpenByName("UI_Sys_TeamPlatformPanel")), ("Invite_WT", "Invitation Message", () => _ctx.OpenByName("UI_Sys_TeamTipsPanel")),
        })
        {
            SceneObject? node = widget.View.Find(name);
            HudNodes.SetText(HudNodes.Child<Label>(node, "BtnName_TTxt"), text);
            HudNodes.Tap(HudNodes.Child(node, "SelectTeam_Btn"), action);
        }
    }

    private async void Leave()
    {
        if (_leaving)
            return;
        _leaving = true;
        // A refused wish may be repeated.
        if (!await _ctx.DoAsync(_ctx.Client.LeavePartyAsync(), "You left the party."))
            _leaving = false;
    }
}

/// <summary>One place of the party: who stands there, or an invitation to fill it.</summary>
public sealed class PartyMemberCell
{
    private readonly UiContext _ctx;
    private readonly UiView _view;
    private readonly LayoutRect? _hp;
    private readonly Picture? _jobIcon;
    private long _guid;
    private int _jobShown = -1;

    public PartyMemberCell(UiWidget cell, UiContext context)
    {
        (_ctx, _view) = (context, cell.View);
        (_hp, _jobIcon) = (HudNodes.Rect(cell.Root, "HPBarColor_Img"), HudNodes.Child<Picture>(cell.Root, "Profession_Img"));
        for (int i = 2; i <= 4; i++)
            HudNodes.Show(_view.Image(i), false);
        HudNodes.Show(_view.GraphicSwitch(0), false);
        HudNodes.MaskByParent(HudNodes.Child<Graphic>(cell.Root, "Avatar_Img"));
        HudNodes.ClearBlankImages(cell.Root);
        HudNodes.Tap(_view.Raw(0), () =>
        {
            if (_guid != 0 && _ctx.World.Entities.ContainsKey(_guid))
                _ctx.Player.Select(_guid);
        });
        void Invite() => _ctx.OpenByName("UI_Sys_InviteFriendPanel");
        HudNodes.Tap(_view.Button(0), Invite);
        HudNodes.Tap(HudNodes.Child<Button>(cell.Root, "Pic_BgContent"), Invite);
    }

    public void SetMember(TeamMemberDetailInfo member, bool leader)
    {
        _guid = member.Guid;
        ShowPlace(filled: true);
        HudNodes.SetText(_view.Text(0), HudNodes.Plain(member.Name));
        HudNodes.Show(_view.Image(0), leader);
        HudNodes.SetSliderFill(_hp, HpPart(member));
        if (member.Job != _jobShown)
        {
            _jobShown = member.Job;
            _ctx.Ui.Assets.Show(_jobIcon, _ctx.Rules.Job(member.Job)?.Icon);
        }
        string note = (int)member.OnlineState switch { 1 => "Offline", 2 => "AFK", 3 => "Away", _ => "" };
        HudNodes.Show(_view.Raw(2), note.Length > 0);
        HudNodes.SetText(_view.Text(2), note);
    }

    public void SetInvite()
    {
        _guid = 0;
        ShowPlace(filled: false);
        HudNodes.Show(_view.Raw(2), false);
    }

    private void ShowPlace(bool filled)
    {
        HudNodes.Show(_view.Raw(0), filled);
        HudNodes.Show(_view.Rect(0), filled);
        HudNodes.Show(_view.Rect(2), !filled);
    }

    private float HpPart(TeamMemberDetailInfo member)
    {
        if (_ctx.World.Self is { } self && member.Guid == _ctx.World.SelfId)
            return TopHudKit.Part(self.Hp, self.MaxHp);
        // Despite its name the field tells points, not a percentage.
        return member.BattleInfo is { MaxHpValue: > 0 } battle ? TopHudKit.Part(battle.HpPercent, battle.MaxHpValue) : 0;
    }
}
