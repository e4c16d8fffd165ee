using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's party: who is in it, and everything that one does with it.</summary>
public sealed class PartyDesk(UiContext game)
{
    private const string TransferAsk = "Confirm whether to transfer Party Leader status";
    private const string TransferLeader = "Transfer Leadership", RemoveFromParty = "Remove from Party";

    private readonly Loader _loader = new(game);
    private readonly Errand _errand = new(game);
    private readonly Dictionary<long, long> _invitedUntil = [];
    private long _lastInvitation;

    private SocialState Social => game.World.Social;

    /// <summary>A server may say that there is no party by one that nobody is in.</summary>
    public bool Exists => Social.Party is { MemberList.Count: > 0 };

    public bool Leads => Exists && Social.PartyLeader == game.World.SelfId;

    /// <summary>The maps ask for each player around: without a party it costs nothing.</summary>
    public bool Has(long guid)
    {
        if (Social.Party is not { } party)
            return false;
        foreach (var (_, member) in party.MemberList)
        {
            if (member.Guid == guid)
                return true;
        }
        return false;
    }

    /// <summary>How much more everybody learns.</summary>
    public string Bonus => $"{SharedRules.PartyBonus * Math.Max(0, Members().Count(member => member is not null) - 1)}%";

    /// <summary>Why somebody isn't with the others; nothing for whoever is.</summary>
    public static string Absence(TeamMemberDetailInfo? member) => member?.OnlineState switch
    {
        TeamMemberOnlineState.Offline => "Offline",
        TeamMemberOnlineState.SavePower => "AFK",
        TeamMemberOnlineState.Faraway => "Away",
        _ => "",
    };

    /// <summary>The part of his life that somebody has left; none while the server hasn't told.</summary>
    public static float? Life(TeamMemberDetailInfo member) =>
        // Despite its name the field tells points, not a percentage.
        member.BattleInfo is { MaxHpValue: > 0 } battle ? battle.HpPercent / (float)battle.MaxHpValue : null;

    /// <summary>Who stands where. Whoever has no place of his own takes the first that is free.</summary>
    public TeamMemberDetailInfo?[] Members()
    {
        var places = new TeamMemberDetailInfo?[SharedRules.PartySize];
        var others = new List<TeamMemberDetailInfo>();
        foreach (TeamMemberDetailInfo member in Social.PartyMembers)
        {
            if (member.TeamIndex is >= 1 and <= SharedRules.PartySize && places[member.TeamIndex - 1] is null)
                places[member.TeamIndex - 1] = member;
            else
                others.Add(member);
        }
        foreach (TeamMemberDetailInfo member in others)
        {
            int free = Array.IndexOf(places, null);
            if (free >= 0)
                places[free] = member;
        }
        return places;
    }

    public void Create(string? done = null, Action? ok = null) =>
        _errand.Do(this, () => game.Client.CreatePartyAsync(), done, ok);

    public void Leave(string question, string? done = null, Action? ok = null) =>
        game.Confirm(question, () => game.Do(game.Client.LeavePartyAsync(), done, ok));

    /// <summary>Looks for company, and founds the party if need be.</summary>
    public void SeekCompany()
    {
        void Open() => game.OpenByName("UI_Sys_InviteFriendPanel");
        if (Exists)
            Open();
        else
            Create(ok: Open);
    }

    /// <summary>Sends a member away, or lets him lead. Only the leader can.</summary>
    public void Manage(TeamMemberDetailInfo? member)
    {
        if (member is null || !Leads || member.Guid == game.World.SelfId)
            return;
        string name = Wording.Plain(member.Name);
        game.Confirm(name, () => SendAway(member.Guid), name, RemoveFromParty, TransferLeader,
            () => game.Confirm(TransferAsk, () => LetLead(member.Guid)));
    }

    public void SendAway(long member) => Operate(TeamOperationType.TeamOperTypeKick, member);

    public void LetLead(long member) => Operate(TeamOperationType.TeamOperTypeChangeLeader, member);

    /// <summary>Moves each second while somebody can't be invited again yet.</summary>
    public long PauseVersion => Wording.NowMs < _lastInvitation + SharedRules.InviteAgainMs + 1000 ? Wording.NowSeconds : 0;

    /// <summary>Whole seconds until somebody may be invited again.</summary>
    public int Pause(long guid) => (int)Math.Max(0, (_invitedUntil.GetValueOrDefault(guid) - Wording.NowMs + 999) / 1000);

    /// <summary>Whatever comes of it, he has his time: nobody is asked again and again.</summary>
    public void Invite(long guid, string? done = null)
    {
        _lastInvitation = Wording.NowMs;
        _invitedUntil[guid] = _lastInvitation + SharedRules.InviteAgainMs;
        game.Do(game.Client.InviteToPartyAsync(guid), done);
    }

    /// <summary>Players without company, as far as they were looked for.</summary>
    public Listed<TeamInviteRow> Candidates { get; private set; } = new();

    public void LoadCandidates() => _loader.Fetch(CandidatesAsync(InvitePage.Recommended), found => Candidates = [.. found],
        quietly: true, unheard: () => Candidates = []);

    /// <summary>Who could come along.</summary>
    public async Task<List<TeamInviteRow>> CandidatesAsync(InvitePage page) => page switch
    {
        InvitePage.Recommended => Recommended((await game.Client.PartyCandidatesAsync()).Reply),
        InvitePage.Friends => await FriendsAsync(),
        _ => await GuildMatesAsync(),
    };

    /// <summary>Those whose names hold a text and who are not here yet, the most promising first.</summary>
    public List<TeamInviteRow> Choose(IEnumerable<TeamInviteRow> all, string text)
    {
        bool Fits(TeamInviteRow one) =>
            !Has(one.Guid) && one.Name.Contains(text.Trim(), StringComparison.OrdinalIgnoreCase);
        return [.. all.Where(Fits).OrderByDescending(one => one.Online).ThenBy(one => one.Office)
            .ThenByDescending(one => one.Level).ThenBy(one => one.Guid)];
    }

    private void Operate(TeamOperationType what, long member) =>
        _errand.Do(member, () => game.Client.PartyOperateAsync(what, member));

    private static List<TeamInviteRow> Recommended(TeamInviteListResp? reply) => [.. (reply?.List ?? []).Select(player =>
        new TeamInviteRow(player.Guid, player.Name, player.Job, player.Level, true, player.BattlePoint)
            { Recent = player.IsRecentlySameTeam })];

    private async Task<List<TeamInviteRow>> FriendsAsync()
    {
        List<long> friends = (await game.Client.FriendsAsync()).Friends;
        if (friends.Count == 0)
            return [];
        Dictionary<long, RoleCard> cards = await game.Client.RoleCardsAsync(friends);
        return [.. friends.Select(id => cards.GetValueOrDefault(id)
            ?? new RoleCard(id, id.ToString(CultureInfo.InvariantCulture), 0, false))
            .Select(card => new TeamInviteRow(card.Uid, card.Name, 0, card.Level, card.Online) { Friend = true })];
    }

    private async Task<List<TeamInviteRow>> GuildMatesAsync()
    {
        // Who is in it the server tells only when it is asked, and perhaps a moment after its answer.
        if (Social.Guild is null && game.World.GuildId != 0)
            await game.Client.RefreshGuildAsync();
        return [.. (Social.Guild?.MemberInfo ?? []).Where(member => member.PlayerID != game.World.SelfId)
            .Select(member => new TeamInviteRow(member.PlayerID, member.Name, (int)member.Career, member.Level,
                member.OfflineTime < 0, member.FightPower, member.Official) { Guild = true })];
    }
}
