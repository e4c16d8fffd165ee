using System.Buffers.Binary;
using Google.Protobuf;
using Halden.Proto;
using Proxa;
using Sarvo.IM;

namespace OrrinKRAE.Server;

/// <summary>
/// One of the harbour's own people. He is a player like everybody, only that at the other end of his line there is no game but
/// a few habits: he hears what a game would hear, and asks at the same doors.
/// </summary>
public sealed class Neighbour : GateLink
{
    private const int ThinksFor = 1800, JoinsAgain = 30_000, ChatsAgain = 2500, WaitsFor = 60_000,
        RepliesWithin = 30_000, TalkLasts = 120_000;
    private const float Near = 6;
    private const char OnTheMap = '4';

    private readonly NeighbourRule _rule;
    private readonly World _world;
    private readonly RequestTable _requests;
    private readonly ServiceGate _services;
    private readonly Player _self;
    private readonly Listener? _listener;
    private long _patientUntil;
    private long _lastWord = -JoinsAgain;

    /// <summary>What was said last on the map, in the party and in the guild, and has no answer from a neighbour.</summary>
    private readonly Dictionary<char, (long Speaker, bool Talk, long At)> _open = [];

    public Neighbour(NeighbourRule rule, Character character, World world, RequestTable requests, ServiceGate services)
        : base(null!, world)
    {
        (_rule, _world, _requests, _services) = (rule, world, requests, services);
        _listener = rule.Voice is { } voice ? new Listener(rule, voice, world) : null;
        // No login gives a name with a capital letter.
        services.Known(this, $"Neighbour {rule.Id}");
        Scene scene = world.SceneOf(0);
        float[] at = rule.At!;
        Player = _self = new Player
        {
            Id = character.Id, Scene = scene, Character = character, Link = this, X = at[0], Z = at[1],
            Y = scene.HeightAt(at[0], at[1]), Face = at[2],
        };
        world.Settle(_self);
    }

    public override void Send(ushort index, byte[] body)
    {
        if (index == GateFrame.EntityMessageIn
            && Proto.Decode<EntityMessage>(body).Parameters.ToByteArray() is { Length: >= 4 } message)
            Hear(BinaryPrimitives.ReadUInt32LittleEndian(message), message[4..]);
    }

    private void Hear(uint id, byte[] body)
    {
        switch (id)
        {
            case MessageId.PartyInvitation:
                var party = Proto.Decode<NotifyInvitee>(body);
                Later(() =>
                {
                    Ask(MessageId.AnswerPartyInvite, new InviteeResp
                    {
                        TeamId = party.TeamTotalSimpleInfo.Info.TeamId, InviteGuid = party.InviteGuid, IsAgree = true
                    });
                    Excuse(party.InviteGuid);
                });
                break;
            case MessageId.PartyMemberJoined when _self.Party?.Leader == _self:
                // He likes company, not responsibility.
                long newcomer = Proto.Decode<BroadCastNewMemberEnter>(body).DetailInfo.Guid;
                Later(() =>
                {
                    Ask(MessageId.OperateParty,
                        new TeamOperateReq { Oper = TeamOperationType.TeamOperTypeChangeLeader, TargetGuid = newcomer });
                    Excuse(newcomer);
                });
                break;
            case MessageId.GuildInvitation:
                var guild = Proto.Decode<GuildInviteNtf>(body);
                Later(() => Ask(MessageId.AnswerGuildInvite,
                    new GuildInviteAckReq { GuildID = guild.Info.Guid, Accept = true, Token = guild.Token }));
                break;
            case MessageId.ChatLine:
                TextChatMessage line = Proto.Decode<NotifyNewTextChatMessage>(body.AsSpan(GameClient.ChatPrefix)).Msg;
                if (_listener is null || _world.PlayerOf(line.SenderId.AsLong() ?? 0) is not { } speaker)
                    break;
                // When one of them has joined in, that is enough for all.
                if (speaker.Link is Neighbour)
                {
                    _lastWord = World.Now;
                    if (line.ReceiveId.Contains('_', StringComparison.Ordinal)
                        && _open.TryGetValue(line.ReceiveId[0], out var answered) && !answered.Talk)
                        _open.Remove(line.ReceiveId[0]);
                }
                else if (line.ReceiveId == $"{_self.Id}")
                    Later(() => Say(line.SenderId, _listener.Choose(_listener.Hear(line.Content, speaker).Lines)));
                else
                    Join(speaker, line);
                break;
        }
    }

    /// <summary>
    /// Somebody is about. The first time that he has nothing better to do here he is asked what this neighbour asks everybody.
    /// </summary>
    public void Notice(Player player)
    {
        if (_rule.Wants == Wish.Nothing || player.Scene != _self.Scene || player.DistanceTo(_self) > Near || !player.IsIdle)
            return;
        Character who = player.Character;
        switch (_rule.Wants)
        {
            case Wish.Friendship when !who.Friends.Contains(_self.Id) && who.Met.Add(_self.Id):
                _services.Answer(this, "FriendService.apply", new Dictionary<object, object?> { ["Target"] = player.Id });
                break;
            case Wish.Party when player.Party is null && who.Met.Add(_self.Id):
                _patientUntil = World.Now + WaitsFor;
                Ask(MessageId.InviteToParty, new InviteIntoTeamReq { Guid = player.Id });
                break;
            case Wish.Guild when _world.Guilds.Of(player.Id) is null && who.Met.Add(_self.Id):
                Ask(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { player.Id } });
                break;
        }
    }

    /// <summary>A party without a guest is over.</summary>
    public void LeaveIfAlone()
    {
        if (_self.Party is { } party && World.Now > _patientUntil && party.Members.All(member => member.Link is Neighbour))
            party.Leave(_self);
    }

    /// <summary>
    /// Whoever speaks to all is answered by the one whom he calls by his name, or else by the nearest. Where others hear it, too,
    /// one only joins in now and then, unless one knows what is asked; and never while they talk with each other, as they do in
    /// parties and guilds.
    /// </summary>
    private void Join(Player speaker, TextChatMessage line)
    {
        Player[] hearers = [.. ChatRequests.HearersOf(_world, speaker, line.ReceiveId).Hearers];
        Player[] neighbours = [.. hearers.Where(player => player.Link is Neighbour)];
        Player? called = Array.Find(neighbours, player => Listener.IsCalled(player.Name, line.Content));
        Player[] others = [.. hearers.Where(player => player != speaker && player.Link is not Neighbour)];
        // Who asks while the answer to somebody else is still under way doesn't reply to him.
        bool replies = _open.TryGetValue(line.ReceiveId[0], out var last) && (last.Talk ? World.Now < last.At + TalkLasts
            : last.Speaker != speaker.Id && World.Now < last.At + RepliesWithin && World.Now > last.At + ThinksFor * 2);
        bool talk = others.Length > 0 && (replies || line.ReceiveId[0] != OnTheMap
            || Listener.IsAddressed(others, line.Content));
        _open[line.ReceiveId[0]] = (speaker.Id, talk, World.Now);
        if ((called ?? neighbours.MinBy(speaker.DistanceTo)) != _self || (called is null && talk))
            return;
        var (lines, knows) = _listener!.Hear(line.Content, speaker);
        int pause = others.Length > 0 ? JoinsAgain : ChatsAgain;
        if (!knows && called is null && World.Now < _lastWord + pause)
            return;
        _lastWord = World.Now;
        Later(() => Say(line.ReceiveId, _listener.Choose(lines)));
    }

    /// <summary>He is in the party, and stays where he is.</summary>
    private void Excuse(long companion)
    {
        if (_rule.Voice?.Stays is { } words)
            Say($"{companion}", words);
    }

    private void Say(string to, string text) =>
        _requests.Run(this, MessageId.ChatSend, [.. new byte[GameClient.ChatPrefix],
            .. new SendTextChatMessageRequest { ReceiveId = to, Content = text }.ToByteArray()]);

    private void Ask(uint id, IMessage request) => _requests.Run(this, id, request.ToByteArray());

    private void Later(Action action) => _world.After(ThinksFor, action);
}
