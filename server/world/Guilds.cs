/*
 * Keeps the guilds in memory and in the store, and tells the games of their members about what
 * changes. The constructor loads the stored guilds, settles those that the rules name and that are
 * missing, and then hooks itself to the coming of players and to a timer. A player gets in by
 * founding a guild, by applying, or by answering an invitation; a guild led by a player takes
 * applicants by invitation, while Round answers for the others. Members and the index _ofMember
 * say the same thing twice, so they have to change together, and a changed guild is handed to
 * Store.Keep. Requests return 0 when they succeed, or else a Refusal.
 */
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Guilds: who founds, joins and leaves them, and what their members hear.</summary>
public sealed class Guilds
{
    /// <summary>
    /// The round counts in milliseconds, the other two in seconds, like World.Date.
    /// </summary>
    private const int RoundMs = 2000, ThinkSeconds = 8, DaySeconds = 86400;

    /// <summary>The harbour's people are as strong as players of their level.</summary>
    private const int PowerOfLevel = 55;

    private readonly World _world;
    private readonly Dictionary<long, Guild> _guilds;
    /// <summary>
    /// Which guild somebody is in, by his id. It is not stored, but built from the members at the
    /// start, and whoever changes Members changes it too.
    /// </summary>
    private readonly Dictionary<long, Guild> _ofMember = [];

    /// <summary>
    /// The order matters: deserted guilds go first, so that their names are free for the rules
    /// again; then missing guilds are settled, everybody is entered in the index, and neighbours
    /// without a guild find their place last.
    /// </summary>
    public Guilds(World world)
    {
        _world = world;
        _guilds = world.Store.Read<Guild>(Guild.Kind).ToDictionary(guild => guild.Id);
        // Walks over a copy, because EndIfDeserted takes guilds out of the dictionary. The index
        // is still empty here, so there is nothing to clear in it yet.
        foreach (Guild guild in _guilds.Values.ToArray())
            EndIfDeserted(guild);
        // Guilds are matched with their rules by name, whatever the case of its letters. One that
        // is already stored stays as it is, even if its rule says something else now.
        foreach (GuildRule rule in world.Rules.Guilds.Where(rule => Find(rule.Name) is null))
            Add(Settle(rule));
        foreach (Guild guild in _guilds.Values)
        {
            foreach (var (i, member) in guild.Members.Index())
            {
                // Ids below zero are those that Settle gives to the harbour's people. Their jobs
                // are worked out at each start from level and place in the list, so they follow
                // the rules for jobs.
                _ofMember[member.Id] = guild;
                if (member.Id < 0)
                    member.Job = JobAt(member.Level, i);
            }
            // The clock may have been ahead when they applied.
            foreach (long early in guild.Applicants.Keys.Where(id => guild.Applicants[id] > World.Date).ToArray())
            {
                // With a date in the future he would wait until the clock had caught up with it;
                // now it is the usual ThinkSeconds from here.
                guild.Applicants[early] = World.Date;
                world.Store.Keep(guild);
            }
        }
        // Find can't come back empty, since the loop above has settled whatever was missing.
        // TakeIn needs the full index, or it would take neighbours away from the guilds that they
        // are in.
        foreach (GuildRule rule in world.Rules.Guilds)
            TakeIn(rule.Neighbours, Find(rule.Name)!);
        // News about applicants reaches only those who are here, so it is told again when either
        // side comes: to a member about those who wait, and to the members about an applicant who
        // comes.
        world.Came += player =>
        {
            Show(player);
            Seen(player);
            if (Of(player.Id) is { Invites: true } guild)
            {
                foreach (long applicant in guild.Applicants.Keys)
                    Announce(applicant, guild, player);
            }
            foreach (Guild wished in _guilds.Values.Where(guild => guild.Invites && guild.Applicants.ContainsKey(player.Id)))
            {
                foreach (Player member in Here(wished))
                    Announce(player.Id, wished, member);
            }
        };
        // Starts the first round; after that Round books the next one itself.
        world.After(RoundMs, Round);
    }

    public Guild? Of(long character) => _ofMember.GetValueOrDefault(character);

    public Guild? Find(string name) =>
        _guilds.Values.FirstOrDefault(guild => guild.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Whoever is in one, or would like to be.</summary>
    public IEnumerable<long> People =>
        _guilds.Values.SelectMany(guild => guild.Members.Select(member => member.Id).Concat(guild.Applicants.Keys));

    /// <summary>The guilds whose names hold a text, for somebody who looks for one.</summary>
    public IEnumerable<GuildSnapInfo> Search(Player player, string text) =>
        _guilds.Values.Where(guild => guild.Name.Contains(text, StringComparison.OrdinalIgnoreCase))
            .Select(guild => Describe(guild, player.Id));

    /// <summary>The members who are here now.</summary>
    public IEnumerable<Player> Here(Guild guild) => guild.Members.Select(member => _world.PlayerOf(member.Id)).OfType<Player>();

    /// <summary>
    /// Everything that can be refused is checked before the seal is taken, so a refusal costs
    /// nothing.
    /// </summary>
    public int Found(Player player, string name, string announce)
    {
        if (Of(player.Id) is not null)
            return Refusal.InGuild;
        if (name.Length is < SharedRules.GuildNameMin or > SharedRules.GuildNameMax || announce.Length > SharedRules.GuildTextMax
            || !Names.AreReadable(name))
            return Refusal.GuildName;
        if (_guilds.Values.Any(guild => Names.AreAlike(guild.Name, name)))
            return Refusal.GuildNameTaken;
        if (player.Bag.CountOf(SharedRules.FoundersSeal) < 1)
            return Refusal.NeedMore;
        player.Bag.Take(SharedRules.FoundersSeal, 1);
        player.BagChanged();
        var guild = new Guild
        {
            Id = _world.Store.NextId(), Name = name, Announce = announce, Founded = World.Date, Ground = 11, Sign = 1, Stars = 1,
        };
        // The founder has to be in before Add stores the guild, and before anything asks for
        // Master or Invites, which look for the member with the lowest position.
        guild.Members.Add(new GuildMember { Id = player.Id, Position = GuildMember.Master, Since = World.Date });
        Add(guild);
        Belong(player.Id, guild);
        Enter(player, guild);
        return 0;
    }

    /// <summary>
    /// Returns 0 both for whoever is in at once and for whoever has to wait. Taking back an
    /// application that was never made does no harm.
    /// </summary>
    public int Apply(Player player, long id, bool cancel)
    {
        if (_guilds.GetValueOrDefault(id) is not { } guild)
            return Refusal.Gone;
        if (cancel)
        {
            guild.Applicants.Remove(player.Id);
            _world.Store.Keep(guild);
            return 0;
        }
        if (WhyNot(player.Character, guild) is not 0 and var refusal)
            return refusal;
        if (guild.Open)
            Join(player.Character, guild);
        else
        {
            // Whoever applies twice keeps his first date, so asking again doesn't make him wait
            // longer.
            guild.Applicants.TryAdd(player.Id, World.Date);
            _world.Store.Keep(guild);
            if (guild.Invites)
            {
                // Whoever has said no has thought better of it.
                guild.Members.ForEach(member => player.GuildAskers.Welcome(member.Id));
                foreach (Player member in Here(guild))
                    Announce(player.Id, guild, member);
            }
        }
        return 0;
    }

    /// <summary>Asks somebody into a guild. The inviter may be anybody whose name the player can look up.</summary>
    public int Invite(long inviter, Guild guild, Player player)
    {
        // The level isn't checked here, because Answer lets beginners in as well.
        if (Of(player.Id) is not null)
            return Refusal.OtherInGuild;
        if (guild.Members.Count >= guild.Room)
            return Refusal.GuildFull;
        if (player.GuildAskers.Ask(inviter) is not 0 and var refusal)
            return refusal;
        // The token stands for this one invitation and is kept with the player who was asked, so
        // Answer looks it up among his own.
        long token = _world.NextUnit();
        player.GuildInvitations[token] = (guild, inviter);
        var asked = new GuildInviteNtf { Info = Describe(guild, player.Id), Token = token, PlayerId = inviter };
        player.Link.Send(MessageId.GuildInvitation, asked);
        return 0;
    }

    /// <summary>
    /// The invitation is used up by the first answer, whether it is yes or no; a second one with
    /// the same token gets Refusal.Gone.
    /// </summary>
    public int Answer(Player player, long token, bool accept)
    {
        // An answer without an invitation is worth nothing.
        if (!player.GuildInvitations.Remove(token, out var invitation))
            return Refusal.Gone;
        player.GuildAskers.Answer(invitation.Inviter, accept);
        if (!accept)
        {
            // Saying no also takes back his own application to this guild. If the guild has ended
            // meanwhile, that refusal doesn't matter.
            Apply(player, invitation.Guild.Id, cancel: true);
            if (_world.PlayerOf(invitation.Inviter) is { } inviter)
                ChatRequests.Tell(inviter, $"{player.Name} doesn't want to join {invitation.Guild.Name} now.");
            return 0;
        }
        // The invitation still holds the Guild object after the guild has ended, and joining that
        // would put him into one that nobody can find.
        if (!_guilds.ContainsKey(invitation.Guild.Id))
            return Refusal.Gone;
        // Whom they want they take, also when he is still a beginner.
        if (WhyNot(player.Character, invitation.Guild) is not (0 or Refusal.GuildLevel) and var refusal)
            return refusal;
        Join(player.Character, invitation.Guild);
        return 0;
    }

    /// <summary>
    /// The leaver is told together with the others, then taken out of the list and the index, and
    /// the rest hear of it in words. Only then is it settled whether the guild ends or needs a new
    /// master.
    /// </summary>
    public int Leave(Player player)
    {
        if (Of(player.Id) is not { } guild)
            return Refusal.NoGuild;
        GuildMember member = guild.Members.Find(member => member.Id == player.Id)!;
        Tell(guild, GuildMemberInfoChangeNtf.Types.ChangeType.Leave, member);
        guild.Members.Remove(member);
        _ofMember.Remove(player.Id);
        Say(guild, $"{player.Name} has left {guild.Name}.");
        if (!EndIfDeserted(guild))
        {
            if (member.Position == GuildMember.Master)
            {
                // False sorts before true, so neighbours come last; then the lower position wins,
                // then the earlier date. An elder (11) of last week goes before a plain member
                // (20) of last year. There is somebody to find, because a guild with nobody but
                // neighbours has just ended.
                GuildMember next = guild.Members.OrderBy(IsNeighbour).ThenBy(other => other.Position)
                    .ThenBy(other => other.Since).First();
                next.Position = GuildMember.Master;
                Tell(guild, GuildMemberInfoChangeNtf.Types.ChangeType.Update, next);
                Say(guild, $"{Describe(next).Name} leads {guild.Name} now.");
                // The record holds the id and name of the leader, so everybody's copy is out of
                // date now.
                foreach (Player other in Here(guild))
                    other.Records.Send(MessageId.SyncGuild);
            }
            // Not for a guild that has ended, or it would be back in the store.
            _world.Store.Keep(guild);
        }
        Show(player);
        return 0;
    }

    /// <summary>Tells a player's game about his guild, or that he has none.</summary>
    public void Show(Player player)
    {
        player.Records.Send(MessageId.SyncGuild);
        // An empty message says that he has no guild, which is what the leaver gets after Leave.
        player.Link.Send(MessageId.GuildInfo, Of(player.Id) is { } guild ? Whole(guild) : new GuildFullInfoNtf());
    }

    /// <summary>A member has come or gone.</summary>
    public void Seen(Player player)
    {
        if (Of(player.Id) is not { } guild)
            return;
        GuildMember member = guild.Members.Find(member => member.Id == player.Id)!;
        (member.Seen, member.Power) = (World.Date, player.Power);
        _world.Store.Keep(guild);
        Tell(guild, GuildMemberInfoChangeNtf.Types.ChangeType.Update, member);
    }

    public DBRoleGuildInfo RecordOf(long character) => Of(character) is not { } guild ? new() : new()
    {
        GuildId = guild.Id, GuildName = guild.Name, GuildIcon = Emblem(guild),
        Official = guild.Members.Find(member => member.Id == character)!.Position,
        GuildLeaderId = guild.Master.Id, GuildLeaderName = Describe(guild.Master).Name,
    };

    /// <summary>
    /// The first reason counts, and the level comes last. Answer relies on this: when it overlooks
    /// GuildLevel, the other two have already been passed.
    /// </summary>
    private int WhyNot(Character character, Guild guild) =>
        Of(character.Id) is not null ? Refusal.InGuild
            : guild.Members.Count >= guild.Room ? Refusal.GuildFull
            : character.Level < guild.LevelNeeded ? Refusal.GuildLevel : 0;

    /// <summary>
    /// Callers ask WhyNot first. The others hear the words before he is in the list, so he doesn't
    /// get them; Enter greets him instead, if he is here. Round may let in somebody who has gone
    /// meanwhile.
    /// </summary>
    private void Join(Character character, Guild guild)
    {
        Say(guild, $"{character.Name} has joined {guild.Name}.");
        var member = new GuildMember { Id = character.Id, Since = World.Date, Seen = World.Date };
        guild.Members.Add(member);
        Belong(character.Id, guild);
        _world.Store.Keep(guild);
        Tell(guild, GuildMemberInfoChangeNtf.Types.ChangeType.Join, member);
        if (_world.PlayerOf(character.Id) is { } player)
            Enter(player, guild);
    }

    /// <summary>He waits for no other any more.</summary>
    private void Belong(long character, Guild guild)
    {
        _ofMember[character] = guild;
        // Remove is true just where he had applied, so no other guild is written to the store.
        foreach (Guild other in _guilds.Values.Where(other => other.Applicants.Remove(character)))
            _world.Store.Keep(other);
    }

    private void Enter(Player player, Guild guild)
    {
        Show(player);
        ChatRequests.Tell(player, $"You belong to {guild.Name} now.");
    }

    private void Add(Guild guild)
    {
        _guilds[guild.Id] = guild;
        _world.Store.Keep(guild);
    }

    /// <summary>
    /// Makes a guild of the harbour's people. Their ids are negative, so Invites is false and Round
    /// answers the applicants.
    /// </summary>
    private Guild Settle(GuildRule rule)
    {
        var guild = new Guild
        {
            Id = _world.Store.NextId(), Name = rule.Name, Announce = rule.Announce, Notice = rule.Notice, Level = rule.Level,
            Ground = rule.Ground, Sign = rule.Sign, Stars = rule.Stars,
            Open = rule.Open, LevelNeeded = rule.LevelNeeded, Room = rule.Room, Activity = rule.Activity,
            Founded = World.Date - 300 * DaySeconds,
        };
        for (int i = 0; i < rule.Members.Length; i++)
        {
            // The first name is the master, the next two are elders, and they came one day after
            // another. Levels fall by two: with LevelNeeded 10 they are 32, 30, 28 and so on, but
            // not below 5.
            guild.Members.Add(new GuildMember
            {
                Id = -_world.Store.NextId(), Name = rule.Members[i],
                Position = i == 0 ? GuildMember.Master : i < 3 ? GuildMember.Elder : GuildMember.Plain,
                Since = guild.Founded + i * DaySeconds,
                Level = Math.Max(5, rule.LevelNeeded + 22 - 2 * i),
            });
        }
        return guild;
    }

    /// <summary>Neighbours belong to their guild, unless somebody has won them for his own.</summary>
    private void TakeIn(long[] neighbours, Guild guild)
    {
        // The index is asked anew for each id, so a neighbour who is named twice is taken in once.
        // Room isn't looked at.
        foreach (long id in neighbours.Where(id => !_ofMember.ContainsKey(id)))
        {
            _ofMember[id] = guild;
            guild.Members.Add(new GuildMember { Id = id, Since = guild.Founded });
            _world.Store.Keep(guild);
        }
    }

    private bool IsNeighbour(GuildMember member) => _world.Rules.Neighbours.Exists(neighbour => neighbour.Id == member.Id);

    /// <summary>Where only neighbours are left nobody would ever be invited again.</summary>
    private bool EndIfDeserted(Guild guild)
    {
        // This is also true of a guild with no members at all.
        if (!guild.Members.TrueForAll(IsNeighbour))
            return false;
        _guilds.Remove(guild.Id);
        _world.Store.Drop(guild);
        // The neighbours are free again, and TakeIn gives them a guild at the next start.
        guild.Members.ForEach(member => _ofMember.Remove(member.Id));
        return true;
    }

    /// <summary>The harbour's people have come as far in their jobs as their levels allow, each in his own way.</summary>
    private int JobAt(int level, int member)
    {
        // First the jobs without a parent and those whose level is reached, then of these the ones
        // of the highest rank.
        JobRule[] open = [.. _world.Rules.Jobs.Where(job => job.Parent == 0 || level >= SharedRules.LevelsForJob(job.Rank).Base)];
        JobRule[] last = [.. open.Where(job => job.Rank == open.Max(other => other.Rank))];
        // Neighbours in the list get different jobs where there is a choice: with three jobs,
        // members 0 to 4 get the first, second, third, first and second.
        return last[member % last.Length].Id;
    }

    /// <summary>Whoever asked the harbour's people gets their answer after a cup of tea.</summary>
    private void Round()
    {
        // Booked before the work, so that the rounds go on even if this one breaks off.
        _world.After(RoundMs, Round);
        foreach (Guild guild in _guilds.Values.Where(guild => !guild.Invites))
        {
            // Who applied at 1000 is due from 1008 on, and gets his answer with the next round, up
            // to two seconds later. The copy is needed because the loop removes applicants.
            foreach (var (id, since) in guild.Applicants.Where(applicant => applicant.Value + ThinkSeconds <= World.Date)
                .ToArray())
            {
                // He is taken off the list whatever the answer is. Much may have changed while he
                // waited, so WhyNot is asked again, and whoever is refused now hears nothing and
                // may apply anew.
                guild.Applicants.Remove(id);
                _world.Store.Keep(guild);
                if (_world.Accounts.Find(id) is { } character && WhyNot(character, guild) == 0)
                    Join(character, guild);
            }
        }
    }

    /// <summary>Approval is an invitation: a member hears who waits for one.</summary>
    private void Announce(long applicant, Guild guild, Player member)
    {
        // Nothing is said of an applicant who has found a guild or is away; he is announced when
        // he comes back.
        if (Of(applicant) is null && _world.PlayerOf(applicant) is { } player)
            ChatRequests.TellNews(member, $"{player.Name} would like to join {guild.Name}, and waits for an invitation.");
    }

    private void Say(Guild guild, string text)
    {
        foreach (Player player in Here(guild))
            ChatRequests.TellNews(player, text);
    }

    /// <summary>
    /// The member is described as he is at this moment, so changes to him have to be made before
    /// the call.
    /// </summary>
    private void Tell(Guild guild, GuildMemberInfoChangeNtf.Types.ChangeType what, GuildMember member)
    {
        IMessage news = new GuildMemberInfoChangeNtf { Status = what, Info = { Describe(member) } };
        foreach (Player player in Here(guild))
            player.Link.Send(MessageId.GuildMemberChange, news);
    }

    /// <summary>
    /// A character's name, level and job come from his account, which is why Join leaves them out.
    /// The harbour's people have no account: theirs come from the member, and their strength from
    /// the level, so level 20 makes 1100. Whoever is here has -1 as OfflineTime. Contribution grows
    /// by 3 for each full day, so 300 days make 900.
    /// </summary>
    private GuildMemberInfo Describe(GuildMember member)
    {
        Character? character = _world.Accounts.Find(member.Id);
        Player? player = _world.PlayerOf(member.Id);
        return new GuildMemberInfo
        {
            PlayerID = member.Id, Name = character?.Name ?? member.Name, Level = character?.Level ?? member.Level,
            Career = character?.Job ?? member.Job,
            Official = member.Position, EnterTime = member.Since, OfflineTime = player is null ? member.Seen : -1,
            FightPower = character is null ? member.Level * PowerOfLevel : player?.Power ?? member.Power,
            BaseActivity = character is null ? member.Level * 12 : 0,
            HistoryContribute = character is null ? (World.Date - member.Since) / DaySeconds * 3 : 0,
        };
    }

    private GuildSnapInfo Describe(Guild guild, long reader) => new()
    {
        Guid = guild.Id, ShortUid = guild.Id, Name = guild.Name, Level = guild.Level, Announce = guild.Announce,
        Activity = guild.Activity, MemberCount = guild.Members.Count,
        TotalMemberCount = guild.Room, Icon = Emblem(guild), LeaderId = guild.Master.Id, LeaderName = Describe(guild.Master).Name,
        IsApplyed = guild.Applicants.ContainsKey(reader),
        // Games list the open ones first, and a full one isn't.
        JoinLevelLimit = guild.LevelNeeded, AutoAcceptApply = guild.Open && guild.Members.Count < guild.Room,
        Reputation = Reputation(guild),
    };

    /// <summary>
    /// Unlike the entry in a list, this calls an open guild open even when it is full. The
    /// resources aren't stored but follow from level and activity: level 1 has no money, level 3
    /// has 25000.
    /// </summary>
    private GuildFullInfoNtf Whole(Guild guild) => new()
    {
        Guid = guild.Id, ShortUid = guild.Id, Name = guild.Name, Level = guild.Level, Announce = guild.Announce,
        Notice = guild.Notice, CreateTime = guild.Founded, Status = GuildStatus.Normal,
        MaxMemberCount = guild.Room, IconInfo = Emblem(guild), MemberInfo = { guild.Members.Select(Describe) },
        AutoAcceptApply = guild.Open, JoinLevelLimit = guild.LevelNeeded,
        ActivityInfo = new GuildActivityInfo { CurActivity = guild.Activity, LastWeekActivity = guild.Activity },
        Resource = new GuildResource
        {
            Money = (guild.Level - 1) * 12500L, Contribute = guild.Activity / 10, Materials = (guild.Level - 1) * 340L,
            Reputation = Reputation(guild), AuctionMaterials = (guild.Level - 1) * 7L,
        },
    };

    /// <summary>
    /// Level 3 with an activity of 1000 makes 2500 + 50. The division drops the rest, so an
    /// activity below 20 adds nothing.
    /// </summary>
    private static long Reputation(Guild guild) => (guild.Level - 1) * 1250L + guild.Activity / 20;

    private static GuildHeadIcon Emblem(Guild guild) =>
        new() { BackgroundType = guild.Ground, IconType = guild.Sign, Star = guild.Stars };
}
