using System.Text.Json;
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one's own game and those of others are told.</summary>
public abstract partial class AtHarbour
{
    /// <summary>Messages that nobody waits for.</summary>
    private static readonly uint[] Silent =
        [MessageId.EnterArea, MessageId.PlotEnd, MessageId.FinishDialogue, MessageId.Revive];

    /// <summary>Why a wish was refused, if it was.</summary>
    protected static string[] WhyNot(Player player, uint id)
    {
        var told = ((Ear)player.Link).Told;
        bool silent = !told.ContainsKey(id) && !told.ContainsKey(MessageId.SwitchScene)
            && Told<APIErrorMsg>(player, MessageId.Error).OriginMsgId != id && !Silent.Contains(id);
        if (silent || (id == MessageId.Activity
            && Told<CommonActivityRes>(player, id) is { Result: 0, ActivityCase: CommonActivityRes.ActivityOneofCase.None }))
            return ["no answer"];
        int why = id switch
        {
            MessageId.ApplyToGuild => Told<GuildEnterApplyResp>(player, id).ApplyResult[0].Result,
            MessageId.Activity => Told<CommonActivityRes>(player, id).Result,
            MessageId.DeliverTask => Told<TaskDeliveryResp>(player, id).Data[0].Result,
            _ => (int)Told<APIErrorMsg>(player, MessageId.Error).ErrorCode,
        };
        if (why == 0)
            return [];
        IEnumerable<string> about = Told<APIErrorMsg>(player, MessageId.Error).ErrorParams.SelectMany(one => one.ParamValue);
        string? reason = typeof(Refusal).GetFields().FirstOrDefault(reason => why == (int)reason.GetRawConstantValue()!)?.Name;
        return [string.Join(" ", [reason ?? "for no reason", .. about])];
    }

    /// <summary>His game knows all that is kept of him and his company, and a new start of the server would find it.</summary>
    protected void AssertKnown(params Player[] all)
    {
        Store.Commit();
        List<Guild> guilds = Store.Read<Guild>(Guild.Kind);
        List<Offer> offers = Store.Read<Offer>(Offer.Kind);
        AssertKept(Rules.Guilds.Select(rule => World.Guilds.Find(rule.Name)),
            Rules.Guilds.Select(rule => guilds.Find(guild => guild.Name == rule.Name)));
        foreach (Player player in all)
        {
            IMessage[] known = RecordsOf(player);
            player.Records.SendAll();
            player.Records.Send(MessageId.SyncGuild);
            foreach (var (now, before) in RecordsOf(player).Zip(known))
                Assert.True(now.Equals(before), $"His game isn't told what has changed in {now.Descriptor.Name}.");
            AssertShown(player);

            SocialState company = Picture(player).Social;
            Assert.Equal(player.Party?.Members.Select(member => (member.Id, member == player.Party.Leader, member.Gone)) ?? [],
                company.PartyMembers.Select(member => (member.Guid, member.Title == TeamTitleType.Leader,
                    member.OnlineState == TeamMemberOnlineState.Offline)));
            Assert.Equal(player.Party?.Members.Select(member => (member.Name, member.Character.Sex, member.Level, member.Template,
                    member.Hp, member.Attribute(Attributes.MaxHp), member.Scene.Rule.Entry)) ?? [],
                company.PartyMembers.Select(member => (member.Name, member.Gender, member.Level, member.Job,
                    (long)member.BattleInfo.HpPercent, member.BattleInfo.MaxHpValue, member.SceneId)));
            Guild? guild = World.Guilds.Of(player.Id);
            Assert.Equal(guild?.Members.Select(member =>
                    (member.Id, (long)member.Position, World.PlayerOf(member.Id) is null && member.Seen > 0)) ?? [],
                company.Guild?.MemberInfo.Select(member => (member.PlayerID, member.Official, member.OfflineTime > 0)) ?? []);

            AssertKept([player.Character],
                Store.Read<Character>(Character.Kind + player.Id).Where(kept => kept.Id == player.Id));
            AssertKept(World.Market.StallsOf(player),
                offers.Where(offer => offer.Seller == player.Id).OrderBy(offer => offer.Id));
            AssertKept(guild is null ? [] : [guild],
                guilds.Where(kept => kept.Members.Exists(member => member.Id == player.Id)));
        }
    }

    /// <summary>What he reads of himself is what he has.</summary>
    private static void AssertShown(Player player)
    {
        PlayerState own = Picture(player).Player;
        Character has = player.Character;
        Assert.Equal((has.Level, has.JobLevel, has.Job, has.Experience, has.JobExperience),
            (own.Level, own.JobLevel, own.Career, own.Role.Value.Exp, own.Role.Value.JobExp));
        Assert.Equal(has.Money.OrderBy(coin => coin.Key), own.Bag.Value.Currency.OrderBy(coin => coin.Key));
        Assert.Distinct(has.Bag.Concat(has.Worn.Values).Select(thing => thing.Guid));
        Assert.Equal(Bag.Size, own.PackCapacity(PackType.Item));
        foreach (PackType pack in (PackType[])[PackType.Item, PackType.Equip])
            Assert.Equal(has.Bag.Where(stack => player.Bag.PackOf(stack) == pack)
                .Select(stack => (stack.Guid, stack.Item, stack.Count, stack.Locked, stack.Bound)), own.Pack(pack)
                .Select(stack => (stack.ItemGuid, stack.ItemEntry, stack.Stack, stack.IsLocked, stack.ItemBindInfo is not null)));
        Assert.Equal(has.Worn.Select(piece => (piece.Key, piece.Value.Item, has.Refined.GetValueOrDefault(piece.Key))).Order(),
            own.Worn.Select(piece => (piece.Key, piece.Value.ItemEntry, own.RefineOf(piece.Key))).Order());
        Assert.Equal(has.Skills.Values, has.Skills.Keys.Select(own.SkillLevel));
        Assert.Equal(has.Cooldowns.Where(rest => rest.Value > World.Now && rest.Key != SharedRules.PlainAttack)
            .Select(rest => (long)rest.Key), own.SkillCooldowns.Keys);
        Assert.Equal(has.Wheel.Select(slot => (slot.Key, Rules.Skill(slot.Value)!.Row(Math.Max(1,
                has.Skills.GetValueOrDefault(slot.Value))))).Order(),
            own.SkillBar.Select(slot => (slot.Key, slot.Value.SkillConfigId)).Order());
        Assert.Equal(has.Quests.Select(quest => (quest.Value.Status, quest.Value.Followed, quest.Value.Done.Sum())),
            has.Quests.Keys.Select(quest => own.Tasks.Value.Infos[quest])
                .Select(quest => (quest.Status, quest.Follow, quest.CompleteNum.Sum())));
        foreach (KraeRiderType slot in (KraeRiderType[])[KraeRiderType.System, KraeRiderType.Battle])
            Assert.Equal((player.Stable.For(slot), player.Stable.Riding == player.Stable.For(slot)), own.MountSlot(slot));
        Assert.Equal((has.Pastimes.DrawsToday, has.Pastimes.DrawsSince), (own.Lottery.Value.LotteryPool.Single().Value.DailyCount,
            own.Lottery.Value.PityRecords.Single().Value.PityCount));
    }

    protected static void AssertKept<T>(IEnumerable<T> now, IEnumerable<T> kept)
    {
        Assert.Equal(now.SelectMany(Write), kept.SelectMany(Write));
        // The rest of a wait is another one at each moment.
        static IEnumerable<string> Write(T record) => JsonSerializer.SerializeToNode(record)!.AsObject()
            .Where(field => field.Key is not ("Buffs" or "Cooldowns" or "ItemsReadyAt" or "ReviveAt"))
            .Select(field => $"{typeof(T).Name}.{field.Key}: {field.Value?.ToJsonString()}");
    }

    /// <summary>Whoever stands beside him sees how he is.</summary>
    protected static void AssertSeen(Player player, Player onlooker)
    {
        WorldEntity? seen = Picture(onlooker).Entities.GetValueOrDefault(player.Id);
        Assert.Equal(player.Scene == onlooker.Scene, seen is not null);
        if (seen is null)
            return;
        Assert.Equal((player.Dead, player.Hp, player.Attribute(Attributes.MaxHp), player.Sp, player.Attribute(Attributes.MaxSp),
            player.Level), (seen.Dead, seen.Hp, seen.MaxHp, seen.Sp, seen.MaxSp, seen.Level));
        Assert.Equal((player.X, player.Y, player.Z), (seen.X, seen.Y, seen.Z));
        Assert.Equal((player.Name, player.Character.Sex), (seen.Name, seen.Gender));
        Assert.Equal((player.Stable.Riding, player.Attribute(Attributes.Speed), player.Template),
            (seen.Rider, seen.MoveSpeed, seen.TemplateId));
        Assert.Equal(player.Character.Worn.OrderBy(piece => piece.Key).Select(piece => (long)piece.Value.Item), seen.Equip);
        Assert.Equal(player.Buffs.Select(buff => ((long)buff.Id, buff.Count)),
            seen.Buffs.Select(buff => (buff.Key, buff.Value.PileCount)));
    }

    private static IMessage[] RecordsOf(Player player)
    {
        PlayerState own = Picture(player).Player;
        DBItemsInfo bag = own.Bag.Value.Clone();
        // The rest of a wait is another one at each moment.
        bag.ShareCds = null;
        return [own.Role.Value, own.StatPlans.Value, bag, own.Equipment.Value, own.Skills.Value, own.Tasks.Value, own.Shop.Value,
            own.Guild.Value, own.Mounts.Value, own.Lottery.Value, own.Activities.Value];
    }
}
