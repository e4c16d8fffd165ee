using System.Text.Json;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one's own game and those of others are told.</summary>
public sealed partial class PromiseTests
{
    /// <summary>Messages that nobody waits for.</summary>
    private static readonly uint[] Silent = [MessageId.EnterArea, MessageId.PlotEnd, MessageId.FinishDialogue];

    /// <summary>Why a wish was refused, if it was.</summary>
    private static string[] WhyNot(Player player, uint id)
    {
        var told = ((Ear)player.Link).Told;
        if (!told.ContainsKey(id) && !told.ContainsKey(MessageId.Error) && !told.ContainsKey(MessageId.SwitchScene)
            && !Silent.Contains(id))
            return ["no answer"];
        int why = id switch
        {
            MessageId.ApplyToGuild => Told<GuildEnterApplyResp>(player, id).ApplyResult[0].Result,
            MessageId.Activity => Told<CommonActivityRes>(player, id).Result,
            MessageId.DeliverTask => Told<TaskDeliveryResp>(player, id).Data[0].Result,
            _ => (int)Told<APIErrorMsg>(player, MessageId.Error).ErrorCode,
        };
        IEnumerable<string> about = Told<APIErrorMsg>(player, MessageId.Error).ErrorParams.SelectMany(one => one.ParamValue);
        return [.. typeof(Refusal).GetFields().Where(reason => why == (int)reason.GetRawConstantValue()!)
            .Select(reason => string.Join(" ", [reason.Name, .. about]))];
    }

    /// <summary>His game knows all that is kept of him and his company, and a new start of the server would find it.</summary>
    private void AssertKnown(params Player[] all)
    {
        _store.Commit();
        List<Guild> guilds = _store.Read<Guild>(Guild.Kind);
        List<Offer> offers = _store.Read<Offer>(Offer.Kind);
        foreach (Player player in all)
        {
            IMessage[] known = RecordsOf(player);
            player.Records.SendAll();
            player.Records.Send(MessageId.SyncGuild);
            Assert.Equal(RecordsOf(player), known);

            SocialState company = ((Ear)player.Link).Picture().Social;
            Assert.Equal(player.Party?.Members.Select(member => (member.Id, member == player.Party.Leader, member.Gone)) ?? [],
                company.PartyMembers.Select(member => (member.Guid, member.Title == TeamTitleType.Leader,
                    member.OnlineState == TeamMemberOnlineState.Offline)));
            Assert.Equal(player.Party?.Members.Select(member => (member.Level, member.Template, member.Hp,
                    member.Attribute(Attributes.MaxHp), member.Scene.Rule.Entry)) ?? [],
                company.PartyMembers.Select(member => (member.Level, member.Job, (long)member.BattleInfo.HpPercent,
                    member.BattleInfo.MaxHpValue, member.SceneId)));
            Guild? guild = _world.Guilds.Of(player.Id);
            Assert.Equal(guild?.Members.Select(member => (member.Id, (long)member.Position)) ?? [],
                company.Guild?.MemberInfo.Select(member => (member.PlayerID, member.Official)) ?? []);

            AssertKept([player.Character],
                _store.Read<Character>(Character.Kind + player.Id).Where(kept => kept.Id == player.Id));
            AssertKept(_world.Market.StallsOf(player),
                offers.Where(offer => offer.Seller == player.Id).OrderBy(offer => offer.Id));
            AssertKept(guild is null ? [] : [guild],
                guilds.Where(kept => kept.Members.Exists(member => member.Id == player.Id)));
        }
    }

    private static void AssertKept<T>(IEnumerable<T> now, IEnumerable<T> kept) =>
        Assert.Equal(JsonSerializer.Serialize(now), JsonSerializer.Serialize(kept));

    /// <summary>Whoever stands beside him sees how he is.</summary>
    private static void AssertSeen(Player player, Player onlooker)
    {
        WorldEntity? seen = ((Ear)onlooker.Link).Picture().Entities.GetValueOrDefault(player.Id);
        Assert.Equal(player.Scene == onlooker.Scene, seen is not null);
        if (seen is null)
            return;
        Assert.Equal((player.Dead, player.Hp, player.Attribute(Attributes.MaxHp), player.Sp, player.Attribute(Attributes.MaxSp),
            player.Level), (seen.Dead, seen.Hp, seen.MaxHp, seen.Sp, seen.MaxSp, seen.Level));
        Assert.Equal((player.Riding, player.Attribute(Attributes.Speed), player.Template),
            (seen.Rider, seen.MoveSpeed, seen.TemplateId));
        Assert.Equal(player.Character.Worn.OrderBy(piece => piece.Key).Select(piece => (long)piece.Value.Item), seen.Equip);
        Assert.Equal(player.Buffs.Select(buff => (buff.Guid, buff.Count)),
            seen.Buffs.Select(buff => (buff.Key, buff.Value.PileCount)));
    }

    private static IMessage[] RecordsOf(Player player)
    {
        PlayerState own = ((Ear)player.Link).Picture().Player;
        DBItemsInfo bag = own.Bag.Value.Clone();
        // The rest of a wait is another one at each moment.
        bag.ShareCds = null;
        return [own.Role.Value, own.StatPlans.Value, bag, own.Equipment.Value, own.Skills.Value, own.Tasks.Value, own.Shop.Value,
            own.Guild.Value, own.Mounts.Value, own.Lottery.Value, own.Activities.Value];
    }
}
