using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The party's five places, or the ways to find one.</summary>
public sealed class TeamUpTeamTab(UiContext game) : UiPart("ui_sys_main_teamwidget")
{
    private readonly Errand _errand = new(game);
    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private bool _left;
    private PartyPlaces? _five;
    private UiView? _ways;

    protected override void Bind(UiView view)
    {
        view.Button(0).Clicked(Leave);
        When(() => _party.Exists, inParty =>
        {
            _left = false;
            view.Rect(5).Show(inParty);
            view.Rect(8).Show(inParty);
            if (inParty)
                _five ??= Put(view.Rect(0), new PartyPlaces(game));
            else
                _ways ??= BindWays(view.Add(view.Rect(3), "ui_sys_mainteambtnwidget"));
            _five?.Show(inParty);
            _ways.Show(!inParty);
        });
    }

    private UiView? BindWays(UiView? ways)
    {
        ways?.RootRect.Position = Vector2.Zero;
        foreach (var (name, action) in new (string, Action)[]
        {
            ("Create_WT", () => _party.Create("Party created.")),
            ("CreateTeam_WT", () => game.Toast("Teams are not available yet.")),
            ("Search_WT", () => game.OpenByName("UI_Sys_TeamPlatformPanel")),
            ("Invite_WT", () => game.OpenByName("UI_Sys_TeamTipsPanel")),
        })
            ways?.Extra(name)?.FindNamed("SelectTeam_Btn").Clicked(action);
        return ways;
    }

    /// <summary>A refused wish may be repeated, but not by the same double tap.</summary>
    private void Leave()
    {
        if (!_left)
            _errand.Run(this, async () => _left = await game.DoAsync(game.Client.LeavePartyAsync(), "You left the party."));
    }

    /// <summary>Who stands where, and an invitation to fill the rest.</summary>
    private sealed class PartyPlaces(UiContext game) : UiPart("ui_sys_teamfivewidget")
    {
        private readonly TeamMemberDetailInfo?[] _members = new TeamMemberDetailInfo?[SharedRules.PartySize];
        private readonly SeenPlayers _seen = game.Get<SeenPlayers>();

        protected override void Bind(UiView view) =>
            When(() => (game.World.Social.Version, _seen.Version, game.World.Self?.Hp, game.World.Self?.MaxHp), () =>
        {
            Array.Clear(_members);
            int i = 0;
            foreach (TeamMemberDetailInfo member in game.World.Social.PartyMembers)
            {
                if (i < SharedRules.PartySize)
                    _members[i++] = member;
            }
            view.Rect(0).Stacked().Show("ui_sys_teamfivelistwidget", _members, Fill);
        });

        private void Fill(UiView cell, TeamMemberDetailInfo? member)
        {
            cell.Raw(0).Show(member is not null);
            cell.Rect(0).Show(member is not null);
            cell.Rect(2).Show(member is null);
            string note = PartyDesk.Absence(member);
            cell.Raw(2).Show(note.Length > 0);
            cell.Text(2).Say(note);
            cell.Button(0).Clicked(Invite);
            cell.Find("Pic_BgContent").Clicked(Invite);
            if (member is null)
                return;
            cell.Text(0).Quote(member.Name);
            cell.Image(0).Show(member.Guid == game.World.Social.PartyLeader);
            cell.Find<Picture>("Profession_Img").Picture(game.Rules.Job(member.Job)?.Icon);
            Picture? face = cell.Find<Picture>("Avatar_Img");
            var (job, gender, appearances, _) = _seen.LookOf(member);
            face.Portrait(game.Rules.JobHeadPicture(job, gender, appearances.GetValueOrDefault(WorldEntity.HairSlot)));
            face.CutToShape();
            cell.Own(row => new Bar(row.Find("HPBarColor_Img")?.Rect)).Set(LifeOf(member));
            cell.Raw(0).Clicked(() =>
            {
                if (game.World.Entities.ContainsKey(member.Guid))
                    game.Player.Select(member.Guid);
            });
        }

        private void Invite() => game.OpenByName("UI_Sys_InviteFriendPanel");

        private float LifeOf(TeamMemberDetailInfo member)
        {
            if (game.World.Self is { } self && member.Guid == self.Uid)
                return self.MaxHp < 1 ? 0 : self.Hp / (float)self.MaxHp;
            return PartyDesk.Life(member) ?? 0;
        }
    }
}
