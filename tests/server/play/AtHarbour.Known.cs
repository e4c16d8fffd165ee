/*
 * Holds what the server has of a player against two copies of it: the messages his game has
 * received, and the records in the store. AssertKnown is the widest check and goes through
 * AssertShown and AssertKept, while AssertSeen looks at him through another player's game.
 * Whatever is compared ends as two lists of text in the last AssertSame, so order and wording
 * count there, and types don't. WhyNot reads the answers to a wish from the Told of the player's
 * link, which must be emptied before the wish, as Try does, or older answers count too.
 */
using System.Collections;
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
        // Told by id gives an empty message, with zeros in it, for what never came. So without an
        // error OriginMsgId is 0 and differs from the id asked for. A wish is silent only if no
        // answer, no change of scene and no error about it came, and it isn't one of those in
        // Silent.
        var told = ((Ear)player.Link).Told;
        bool silent = !told.ContainsKey(id) && !told.ContainsKey(MessageId.SwitchScene)
            && Told<APIErrorMsg>(player, MessageId.Error).OriginMsgId != id && !Silent.Contains(id);
        // An activity's answer with result 0 and no case set reads just like one that never came,
        // so it counts as none, even if an error was told.
        if (silent || (id == MessageId.Activity
            && Told<CommonActivityRes>(player, id) is { Result: 0, ActivityCase: CommonActivityRes.ActivityOneofCase.None }))
            return ["no answer"];
        // Two kinds of wish carry the reason in their own answer, the others in the error message.
        // If no error came, its code reads as 0, and that means the wish was granted.
        int why = id switch
        {
            MessageId.ApplyToGuild => Told<GuildEnterApplyResp>(player, id).ApplyResult[0].Result,
            MessageId.Activity => Told<CommonActivityRes>(player, id).Result,
            _ => (int)Told<APIErrorMsg>(player, MessageId.Error).ErrorCode,
        };
        if (why == 0)
            return [];
        // The name of the reason comes first, then the parameters of the error, with spaces
        // between. It is one string in all, because Try joins it by commas to the changes it
        // expects.
        IEnumerable<string> about = Told<APIErrorMsg>(player, MessageId.Error).ErrorParams.SelectMany(one => one.ParamValue);
        return [string.Join(" ", [$"{(Why)why}", .. about])];
    }

    /// <summary>His game knows all that is kept of him and his company, and a new start of the server would find it.</summary>
    protected void AssertKnown(params Player[] all)
    {
        // What waits to be written must be in the store before it is read. Guilds and offers are
        // read once here and serve for all players below.
        Store.Commit();
        List<Guild> guilds = Store.Read<Guild>(Guild.Kind);
        List<Offer> offers = Store.Read<Offer>(Offer.Kind);
        AssertKept(Rules.Guilds.Select(rule => World.Guilds.Find(rule.Name)),
            Rules.Guilds.Select(rule => guilds.Find(guild => guild.Name == rule.Name)));
        foreach (Player player in all)
        {
            // This must be taken before everything is sent again. Whatever differs afterwards is a
            // change that the server made without telling his game.
            IMessage[] known = RecordsOf(player);
            player.Records.SendAll();
            player.Records.Send(MessageId.SyncGuild);
            // Records are paired by their place in the list, which holds because RecordsOf names
            // them in one fixed order.
            foreach (var (now, before) in RecordsOf(player).Zip(known))
                Assert.True(now.Equals(before), $"His game isn't told what has changed in {now.Descriptor.Name}.");
            AssertShown(player);

            SocialState company = Picture(player).Social;
            Guild? guild = World.Guilds.Of(player.Id);
            // Both sides are shaped into objects with the same field names in the same order,
            // since their text is compared. HpPercent must hold the life itself: with 50 of 200 it
            // has to read 50, not 25. Without a party or guild the left side is empty, so a game
            // that still shows members fails. A guild member is away only if he isn't in the world
            // and has been seen before.
            AssertSame(player, player,
                ("party", player.Party?.Members.Select(member => new
                {
                    member.Name, Leads = member == player.Party.Leader, Away = member.Gone, member.Character.Sex, member.Level,
                    Job = member.Template, Life = member.Hp, MostLife = member.Attribute(Attributes.MaxHp),
                    Scene = member.Scene.Rule.Entry,
                }) ?? [], company.PartyMembers.Select(member => new
                {
                    member.Name, Leads = member.Title == TeamTitleType.Leader,
                    Away = member.OnlineState == TeamMemberOnlineState.Offline, Sex = member.Gender, member.Level, member.Job,
                    Life = member.BattleInfo.HpPercent, MostLife = member.BattleInfo.MaxHpValue, Scene = member.SceneId,
                })),
                ("guild", guild?.Members.Select(member => new
                { member.Id, Rank = member.Position, Away = World.PlayerOf(member.Id) is null && member.Seen > 0 }) ?? [],
                    company.Guild?.MemberInfo.Select(member => new
                    { Id = member.PlayerID, Rank = member.Official, Away = member.OfflineTime > 0 }) ?? []));

            // The id is checked once more on what was read, so that only his own record counts. If
            // there is none, the first field fails against "nothing".
            AssertKept([player.Character],
                Store.Read<Character>(Character.Kind + player.Id).Where(kept => kept.Id == player.Id));
            // Order counts in the comparison, so the stored offers are sorted by id, and StallsOf
            // has to give them in that order too.
            AssertKept(World.Market.StallsOf(player),
                offers.Where(offer => offer.Seller == player.Id).OrderBy(offer => offer.Id));
            // Stored guilds are searched for him as a member, not by name. So one that still lists
            // him after he has left is found as well.
            AssertKept(guild is null ? [] : [guild],
                guilds.Where(kept => kept.Members.Exists(member => member.Id == player.Id)));
        }
    }

    /// <summary>What he reads of himself is what he has.</summary>
    private static void AssertShown(Player player)
    {
        PlayerState own = Picture(player).Player;
        Character has = player.Character;
        // A thing may lie in the bag or be worn, but not both. A move that forgets to take it from
        // its old place leaves its Guid twice.
        Assert.Distinct(has.Bag.Concat(has.Worn.Values).Select(thing => thing.Guid));
        // Dictionaries are sorted by key where each side has its own, because their order means
        // nothing. The pad keeps a skill's group while the game is shown the row for its level,
        // and a skill not learned yet takes the row of level 1. Progress in a quest is compared as
        // a sum over its goals.
        AssertSame(player, player,
            ("level", has.Level, own.Level), ("job level", has.JobLevel, own.JobLevel), ("job", has.Job, own.Career),
            ("experience", has.Experience, own.Role.Value.Exp), ("practice", has.JobExperience, own.Role.Value.JobExp),
            ("money", has.Money.OrderBy(coin => coin.Key), own.Bag.Value.Currency.OrderBy(coin => coin.Key)),
            ("room in the bag", Bag.Size, own.PackCapacity(PackType.Item)),
            ("things", InPack(PackType.Item), own.Pack(PackType.Item).Select(Shown)),
            ("clothes and weapons", InPack(PackType.Equip), own.Pack(PackType.Equip).Select(Shown)),
            ("dress", has.Worn.OrderBy(piece => piece.Key).Select(piece => new
            { Place = piece.Key, piece.Value.Item, Refined = has.Refined.GetValueOrDefault(piece.Key) }),
                own.Worn.OrderBy(piece => piece.Key).Select(piece => new
                { Place = piece.Key, Item = piece.Value.ItemEntry, Refined = own.RefineOf(piece.Key) })),
            ("skills", has.Skills, has.Skills.Keys.Select(skill => KeyValuePair.Create(skill, own.SkillLevel(skill)))),
            ("resting skills", has.Cooldowns.Where(rest => rest.Value > World.Now && rest.Key != SharedRules.PlainAttack)
                .Select(rest => rest.Key), own.SkillCooldowns.Keys),
            ("skill pad", has.Wheel.OrderBy(slot => slot.Key).Select(slot => new
            { Place = slot.Key, Skill = Rules.Skill(slot.Value)!.Row(Math.Max(1, has.Skills.GetValueOrDefault(slot.Value))) }),
                own.SkillBar.OrderBy(slot => slot.Key).Select(slot => new
                { Place = slot.Key, Skill = slot.Value.SkillConfigId })),
            ("quests", has.Quests.Select(quest => new
            { quest.Key, quest.Value.Status, quest.Value.Followed, Done = quest.Value.Done.Sum() }),
                has.Quests.Keys.Select(quest => (Key: quest, Value: own.Tasks.Value.Infos[quest])).Select(quest => new
                { quest.Key, quest.Value.Status, Followed = quest.Value.Follow, Done = quest.Value.CompleteNum.Sum() })),
            ("draws today", has.Pastimes.DrawsToday, own.Lottery.Value.LotteryPool.Single().Value.DailyCount),
            ("draws in vain", has.Pastimes.DrawsSince, own.Lottery.Value.PityRecords.Single().Value.PityCount));
        // A pair isn't a sequence, so the mount and whether he rides it are compared as one text.
        foreach (KraeRiderType slot in (KraeRiderType[])[KraeRiderType.System, KraeRiderType.Battle])
            AssertSame(player, player, ($"{slot} mount, and whether he rides it",
                (player.Stable.For(slot), player.Stable.Riding == player.Stable.For(slot)), own.MountSlot(slot)));

        IEnumerable<object> InPack(PackType pack) => has.Bag.Where(stack => player.Bag.PackOf(stack) == pack)
            .Select(stack => new { stack.Guid, stack.Item, stack.Count, stack.Locked, stack.Bound });
        // Field names and their order must match those in InPack, or equal stacks would read
        // differently. A stack is bound when it has binding info at all, whatever that says.
        static object Shown(ItemBaseInfo stack) => new
        {
            Guid = stack.ItemGuid, Item = stack.ItemEntry, Count = stack.Stack, Locked = stack.IsLocked,
            Bound = stack.ItemBindInfo is not null,
        };
    }

    protected static void AssertKept<T>(IEnumerable<T> now, IEnumerable<T> kept)
    {
        // Each record becomes one line for each field in its JSON, such as "Character.Level: 5",
        // so a failure names the field. What isn't serialized isn't compared.
        AssertSame("What counts now is", now.SelectMany(Write), "but what is written down is", kept.SelectMany(Write));
        // The rest of a wait is another one at each moment.
        static IEnumerable<string> Write(T record) => JsonSerializer.SerializeToNode(record)!.AsObject()
            .Where(field => field.Key is not ("Buffs" or "Cooldowns" or "ItemsReadyAt" or "ReviveAt"))
            .Select(field => $"{typeof(T).Name}.{field.Key}: {field.Value?.ToJsonString()}");
    }

    /// <summary>Whoever stands beside him sees how he is.</summary>
    protected static void AssertSeen(Player player, Player onlooker)
    {
        WorldEntity? seen = Picture(onlooker).Entities.GetValueOrDefault(player.Id);
        // It works both ways: in the same scene he must be in the onlooker's game, and in another
        // he must be gone from it. After that, a missing entity leaves nothing more to compare.
        Assert.True((player.Scene == onlooker.Scene) == (seen is not null),
            $"{player.Name} {(seen is null ? "isn't" : "is still")} in the game of {onlooker.Name}.");
        if (seen is null)
            return;
        AssertSame(player, onlooker, ("death", player.Dead, seen.Dead), ("life", player.Hp, seen.Hp),
            ("most life", player.Attribute(Attributes.MaxHp), seen.MaxHp), ("spirit", player.Sp, seen.Sp),
            ("most spirit", player.Attribute(Attributes.MaxSp), seen.MaxSp), ("level", player.Level, seen.Level),
            ("place", (player.X, player.Y, player.Z), (seen.X, seen.Y, seen.Z)), ("name", player.Name, seen.Name),
            ("sex", player.Character.Sex, seen.Gender), ("mount", player.Stable.Riding, seen.Rider),
            ("speed", player.Attribute(Attributes.Speed), seen.MoveSpeed), ("job", player.Template, seen.TemplateId),
            ("dress", player.Character.Worn.OrderBy(piece => piece.Key).Select(piece => piece.Value.Item), seen.Equip),
            ("buffs", player.Buffs.Select(buff => (buff.Id, buff.Count)),
                seen.Buffs.Select(buff => (buff.Key, buff.Value.PileCount))));
    }

    /// <summary>Whoever reads a failure learns whose it is, what, and in whose game it is something else.</summary>
    private static void AssertSame(Player player, Player reader, params (string What, object? Now, object? Shown)[] all)
    {
        foreach (var (what, now, shown) in all)
            AssertSame($"{player.Name}'s {what} is", All(now), $"but in the game of {reader.Name} it is", All(shown));

        // Text is a sequence of characters too, and is kept whole here. A null becomes a list with
        // one entry, not an empty one.
        static IEnumerable<object?> All(object? value) =>
            value is IEnumerable many and not string ? many.Cast<object?>() : [value];
    }

    /// <summary>Of many, the first that differs is named.</summary>
    private static void AssertSame(string isNow, IEnumerable<object?> now, string isThere, IEnumerable<object?> there)
    {
        // As text, an int 5 equals a long 5, and null becomes empty text.
        string[] one = [.. now.Select(value => $"{value}")], other = [.. there.Select(value => $"{value}")];
        for (int i = 0; i < Math.Max(one.Length, other.Length); i++)
        {
            // Past the end of the shorter list the entry is null, which no value turned to text
            // can be. So "a, b" against "a" fails at the second with "b" and "nothing".
            string? mine = one.ElementAtOrDefault(i), yours = other.ElementAtOrDefault(i);
            Assert.True(mine == yours, $"{isNow} {mine ?? "nothing"}, {isThere} {yours ?? "nothing"}.");
        }
    }

    private static IMessage[] RecordsOf(Player player)
    {
        PlayerState own = Picture(player).Player;
        // Cleared on a copy, because the picture itself must keep its waits.
        DBItemsInfo bag = own.Bag.Value.Clone();
        // The rest of a wait is another one at each moment.
        bag.ShareCds = null;
        return [own.Role.Value, own.StatPlans.Value, bag, own.Equipment.Value, own.Skills.Value, own.Tasks.Value, own.Shop.Value,
            own.Guild.Value, own.Mounts.Value, own.Lottery.Value, own.Activities.Value];
    }
}
