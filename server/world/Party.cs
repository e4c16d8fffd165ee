using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Up to five players who share what they earn.</summary>
public sealed class Party(long id, Player leader)
{
    private const int KeepsPlaceFor = 180_000;

    public long Id { get; } = id;
    public Player Leader { get; private set; } = leader;
    public List<Player> Members { get; } = [leader];

    /// <summary>Those whose games hear what is said.</summary>
    public IEnumerable<Player> Here => Members.Where(member => !member.Gone);

    /// <summary>Company teaches: each further member adds to what everybody learns.</summary>
    public float Gain => 1 + SharedRules.PartyBonus / 100f * (Members.Count - 1);

    public TeamTotalSimpleInfo Short => new() { Info = Info, MemberList = { Members.Select(member => member.Id) } };

    private TeamSimpleInfo Info => new() { TeamType = TeamType.Five, TeamId = Id, TeamName = Leader.Name };

    public void Join(Player player)
    {
        Tell(MessageId.PartyMemberJoined, reader => new BroadCastNewMemberEnter
        {
            TeamType = TeamType.Five, DetailInfo = Describe(player, Members.Count, reader),
        });
        foreach (Player member in Members)
        {
            member.Companions.Add(player.Id);
            player.Companions.Add(member.Id);
        }
        Members.Add(player);
        player.Party = this;
        player.Link.Send(MessageId.PartyAll, Whole(player));
        Say($"{player.Name} has joined the party.");
    }

    public void Leave(Player player)
    {
        Tell(MessageId.PartyMemberLeft, _ => new BroadCastMemberLeave { TeamId = Id, Guid = player.Id, Name = player.Name });
        Members.Remove(player);
        player.Party = null;
        // The others close ranks.
        if (Members.Count == 0)
            return;
        Say($"{player.Name} has left the party.");
        // Players first: the harbour's own people would send nobody away.
        Lead(Leader == player ? Members.OrderBy(member => (member.Link is Neighbour, member.Gone)).First() : Leader);
    }

    /// <summary>Somebody's game is gone. The others keep his place for a while.</summary>
    public void Miss(Player player)
    {
        TellMember(player);
        player.Scene.World.After(KeepsPlaceFor, () =>
        {
            if (Members.Contains(player))
                Leave(player);
        });
    }

    /// <summary>Somebody who was missed still has his place here.</summary>
    public bool Keeps(Player player) => Members.Exists(member => member.Id == player.Id);

    /// <summary>He is back and takes his place again.</summary>
    public void Return(Player player)
    {
        int place = Members.FindIndex(member => member.Id == player.Id);
        bool leads = Leader == Members[place];
        Members[place] = player;
        player.Party = this;
        Lead(leads ? player : Leader);
    }

    public void Lead(Player player)
    {
        if (Leader.Id != player.Id)
            Say($"{player.Name} leads the party now.");
        Leader = player;
        TellAll();
    }

    /// <summary>Somebody has a new place in the party or in the world: everybody sees everybody anew.</summary>
    public void TellAll() => Tell(MessageId.PartyAll, Whole);

    public TeamTotalDetailInfo Whole(Player reader)
    {
        var whole = new TeamTotalDetailInfo { Info = new TeamDetailInfo { Info = Info } };
        for (int i = 0; i < Members.Count; i++)
            whole.MemberList[Members[i].Id] = Describe(Members[i], i, reader);
        return whole;
    }

    public void TellFigures(Player player) => Tell(MessageId.PartyMemberBattle,
        _ => new TeamMemberBattleInfoChangeRes { Guid = player.Id, BattleInfo = Battle(player) });

    /// <summary>Something about him has changed: his level, his job, or whether he is there.</summary>
    public void TellMember(Player player) => Tell(MessageId.PartyMemberChanged, reader => new TeamMemberChangeResp
    {
        TeamId = Id, MemberList = { [player.Id] = Describe(player, Members.IndexOf(player), reader) },
    });

    private void Say(string text)
    {
        foreach (Player member in Here)
            ChatRequests.TellNews(member, text);
    }

    private void Tell(uint message, Func<Player, IMessage> body)
    {
        foreach (Player member in Here)
            member.Link.Send(message, body(member));
    }

    /// <param name="reader">Whoever is at another place is away for him.</param>
    private TeamMemberDetailInfo Describe(Player player, int index, Player reader) => new()
    {
        Guid = player.Id,
        Job = player.Character.Job,
        Level = player.Level,
        Name = player.Name,
        Gender = player.Character.Sex,
        SceneId = player.Scene.Rule.Entry,
        MapId = (int)player.Scene.Rule.Entry,
        LineId = 1,
        Title = player == Leader ? TeamTitleType.Leader : TeamTitleType.None,
        TeamIndex = index + 1,
        OnlineState = player.Gone ? TeamMemberOnlineState.Offline
            : player.Scene == reader.Scene ? TeamMemberOnlineState.None : TeamMemberOnlineState.Faraway,
        BattleInfo = Battle(player),
    };

    /// <summary>The game reads the life itself from the field that is named after a share of it.</summary>
    private static TeamMemberBattleInfo Battle(Player player) => new()
    {
        HpPercent = (int)player.Hp,
        MpPercent = (int)player.Sp,
        Pos = player.At,
        MaxHpValue = player.Attribute(Attributes.MaxHp),
        MaxMpValue = player.Attribute(Attributes.MaxSp),
    };
}
