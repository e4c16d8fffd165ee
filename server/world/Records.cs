/*
 * Turns the state of a player's character into protobuf records and sends each as a numbered
 * difference from what went out before. Other code changes the character first and then names the
 * records concerned, as Stable does after a change of mount. Send stores the character, has Make
 * build every named record afresh, compares it with the last one sent and lets
 * SyncIncrement.Between write the difference. The only state that changes here is _sent, and Send
 * alone changes it.
 */
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>What a player's game keeps of his character. After a change only the difference goes out.</summary>
public sealed class Records(Player player)
{
    /// <summary>What the main screen may offer.</summary>
    private static readonly long[] Open =
    [
        Functions.Trade, Functions.Auction, Functions.SkillGrowth, Functions.Cards, Functions.PlayerInfo, Functions.Bag,
        Functions.Totems, Functions.Friend, Functions.MailNew, Functions.AutoBattle, Functions.Shop, Functions.Menu,
        Functions.TradeHistory, Functions.CommonMount, Functions.NormalShop, Functions.PointShop,
    ];

    /// <summary>
    /// The last state sent of each record, by message id, with its version. The messages are kept
    /// by reference, so nobody may alter one after Make has returned it: known and now would then
    /// agree, and the change would never go out.
    /// </summary>
    private readonly Dictionary<uint, (IMessage Known, long Version)> _sent = [];

    private Character Character => player.Character;

    /// <summary>
    /// Names each record that Make can build except SyncGuild, which has to be asked for by its own
    /// id. Versions aren't reset, so a second call sends only what has changed since.
    /// </summary>
    public void SendAll() => Send(MessageId.SyncRole, MessageId.SyncStats, MessageId.SyncItems, MessageId.SyncEquipment,
        MessageId.SyncSkills, MessageId.SyncTasks, MessageId.SyncShop, MessageId.SyncFunctions, MessageId.SyncMounts,
        MessageId.SyncTrade, MessageId.SyncLottery, MessageId.SyncActivities);

    /// <summary>Says what has changed, and has it kept.</summary>
    public void Send(params ReadOnlySpan<uint> records)
    {
        // Runs even when no record turns out to differ, and before anything is sent.
        player.Scene.World.Store.Keep(Character);
        foreach (uint id in records)
        {
            IMessage now = Make(id);
            // A record not sent before is compared with an empty message of its own type at
            // version 0, so its first difference holds whatever is set in it.
            var (known, version) = _sent.TryGetValue(id, out var sent)
                ? sent : ((IMessage)Activator.CreateInstance(now.GetType())!, 0);
            // The first sending goes out even when the record is empty. So the first call sends
            // version 1, a second one without a change sends nothing, and the next change goes out
            // as version 2.
            if (version > 0 && known.Equals(now))
                continue;
            player.Link.SendBytes(id, SyncIncrement.Between(known, now, version + 1));
            // The version kept must be the one just written into the bytes, since the next
            // difference counts on from it.
            _sent[id] = (now, version + 1);
        }
    }

    public static RoleBaseInfo Role(Character character) => new()
    {
        Id = character.Id,
        Name = character.Name,
        Sex = character.Sex,
        Career = character.Job,
        Level = character.Level,
        JobLevel = character.JobLevel,
        Exp = character.Experience,
        JobExp = character.JobExperience,
        CreateTime = character.Created,
        LastLoginTime = character.LastLogin,
    };

    /// <summary>
    /// An id without a case here throws, but only after Send has stored the character and sent the
    /// records named before it. A new record needs a case here, and a place in SendAll if it
    /// belongs to the full set.
    /// </summary>
    private IMessage Make(uint id) => id switch
    {
        MessageId.SyncRole => Role(Character),
        MessageId.SyncStats => new BaseAttrInfo
        {
            AllPlanBaseProperty =
            { [0] = new PlanBaseProperty { BaseProperty = { Character.Stats }, AttrPoints = player.FreeStatPoints } }
        },
        MessageId.SyncItems => Items(),
        MessageId.SyncEquipment => Equipment(),
        MessageId.SyncSkills => Skills(),
        MessageId.SyncTasks => new DBTaskInfo
        {
            Infos =
            {
                Character.Quests.ToDictionary(pair => (long)pair.Key,
                    pair => new TaskInfo { TaskId = pair.Key, Status = pair.Value.Status,
                        CompleteNum = { pair.Value.Done }, StartTime = pair.Value.Started, Follow = pair.Value.Followed }),
            },
        },
        MessageId.SyncFunctions => new FunctionOpenInfo
        {
            FunctionOpenInfos = { Open.ToDictionary(function => function, _ => true) }
        },
        MessageId.SyncMounts => Mounts(),
        MessageId.SyncGuild => player.Scene.World.Guilds.RecordOf(Character.Id),
        MessageId.SyncTrade => new DBUserTradeInfo { StallsNum = Market.Stalls },
        MessageId.SyncLottery => Lottery(),
        MessageId.SyncActivities => new DBNewActivityInfo
        {
            ActivityInfo = { [SharedRules.Song] =
                new PlayerActivityInfo { ActivityParam = new PlayerActivityParam { SeasonEve = Song() } } },
        },
        MessageId.SyncShop => new DBShopInfo { CommodityBuyTimes = { Character.Bought } },
        _ => throw new ArgumentOutOfRangeException(nameof(id)),
    };

    /// <summary>
    /// PityCount is how many draws have gone by without the best prize, and MustCount is the count
    /// from which Raffle.Draw takes the top group without chance. DailyCount covers today only,
    /// while TotalCount and MaxDrawTypeOpen rest on all draws so far.
    /// </summary>
    private DBLotteryData Lottery()
    {
        RaffleRule rule = player.Scene.World.Rules.Raffle;
        Pastimes pastimes = Character.Pastimes;
        return new DBLotteryData
        {
            LotteryPool =
            {
                [rule.Pool] = new LotteryPoolData
                    { PoolId = rule.Pool, DailyCount = pastimes.DrawsToday, IsOpen = true,
                        MaxDrawTypeOpen = pastimes.Draws >= RaffleRequests.Regular },
            },
            PityRecords = { [rule.Pool] = new LotteryPityRecord { PityCount = pastimes.DrawsSince, MustCount = rule.Guarantee,
                TotalCount = pastimes.Draws } },
        };
    }

    /// <summary>
    /// Each movement gets an entry, even when nothing of it has been found or played.
    /// </summary>
    private PlayerActivitySeasonEve Song()
    {
        Pastimes pastimes = Character.Pastimes;
        var song = new PlayerActivitySeasonEve { ClaimedReward = { pastimes.Claimed.ToDictionary(id => (long)id, _ => true) } };
        foreach (MovementRule movement in player.Scene.World.Rules.Song.Movements)
        {
            var info = new PlayerSeasonEveChapterInfo { IsFinish = pastimes.Played.Contains(movement.Id) };
            // Whoever has played it needs to look for nothing more.
            foreach (ClueRule clue in movement.Clues.Where(clue => info.IsFinish || pastimes.Found.Contains(clue.Id)))
                info.Clues[clue.Id] = true;
            // Needs the clues filled in above. Notes count from 1 but the tune from 0: with three
            // notes and only the clue to note 2 found, Notes holds just 2, with Tune[1]. Once the
            // movement is played, all three are there.
            for (int note = 1; note <= movement.Tune.Length; note++)
            {
                if (info.IsFinish || Array.Exists(movement.Clues, clue => clue.Note == note && info.Clues.ContainsKey(clue.Id)))
                    info.Notes[note] = movement.Tune[note - 1];
            }
            song.ChapterInfo[movement.Id] = info;
        }
        return song;
    }

    /// <summary>
    /// Serves both the bag and what is worn. An unbound stack leaves ItemBindInfo unset instead of
    /// naming a type.
    /// </summary>
    private static ItemBaseInfo Item(Stack stack) => new()
    {
        ItemGuid = stack.Guid,
        ItemEntry = stack.Item,
        Stack = stack.Count,
        IsLocked = stack.Locked,
        ItemBindInfo = stack.Bound ? new ItemBindInfo { ItemBindType = ItemBindType.EitemBindTypeIsBind } : null,
    };

    private DBItemsInfo Items()
    {
        var bag = new DBItemsInfo
        {
            Currency = { Character.Money },
            MedicinesAutoUse = new MedicinesAutoUseSet
            { HpConfig = Character.ForLife.Describe(), SpConfig = Character.ForSpirit.Describe() },
        };
        // ItemsReadyAt is on the clock of World.Now, but the record wants World.Time, so the rest
        // of the wait is added to the latter: ready at 12500, with Now at 10000 and Time at
        // 1000000, gives 1002500. Once the wait is over the field stays unset.
        if (Character.ItemsReadyAt > World.Now)
            bag.ShareCds = new CdData { Data = { [ItemRule.Cooldown] = World.Time + Character.ItemsReadyAt - World.Now } };
        // The packs must exist before the stacks are dealt out, because reading a missing key of
        // PackInfo throws. A further pack type returned by PackOf has to be added here too. Empty
        // packs are sent with their capacity as well.
        foreach (PackType pack in (ReadOnlySpan<PackType>)[PackType.Item, PackType.Equip, PackType.Card, PackType.Totem])
            bag.PackInfo[(int)pack] = new DBPackInfo { PackCapacity = Bag.Size };
        for (int i = 0; i < Character.Bag.Count; i++)
        {
            Stack stack = Character.Bag[i];
            DBPackInfo pack = bag.PackInfo[(int)player.Bag.PackOf(stack)];
            pack.Items[stack.Guid] = Item(stack);
            // This is the place in the whole bag, not within the pack, so a pack's numbers may
            // have gaps: equipment at 0 and 2 with a potion at 1 gives the equipment pack 0 and 2.
            // Taking out a stack moves the number of all behind it.
            pack.SortedIndex[stack.Guid] = i;
        }
        return bag;
    }

    /// <summary>
    /// The grid names only the guid worn at each place, and Items holds the stack under that guid.
    /// Two worn stacks with the same guid would make ToDictionary throw.
    /// </summary>
    private DBEquipInfo Equipment() => new()
    {
        Inited = true,
        ItemsRefine = { Character.Refined },
        Items = { Character.Worn.Values.ToDictionary(stack => stack.Guid, Item) },
        EquipPlans = { [0] =
            new DBEquipPlan { ItemsEquipGrid = { Character.Worn.ToDictionary(pair => pair.Key, pair => pair.Value.Guid) } } },
    };

    private DBSkillData Skills()
    {
        Rules rules = player.Scene.World.Rules;
        var plan = new SkillPlan { IsUnlock = true, SkillPoints = { Character.RankPoints } };
        foreach (var (group, level) in Character.Skills)
            plan.SkillAssigns[group] = new SkillData { SkillId = group, SkillLevel = level };
        var wheel = new SkillWheel { AtkSkillId = player.PlainAttack };
        // ManualLoadSkill is a list, so the position alone tells the slot: slot 1 comes first, and
        // an empty slot must still add an entry, with skill 0, or the later ones would move up.
        // The wheel is keyed by slot and leaves out empty slots and skills that the rules don't
        // know.
        for (int slot = 1; slot <= SharedRules.BarSlots; slot++)
        {
            int group = Character.Wheel.GetValueOrDefault(slot), level = Character.Skills.GetValueOrDefault(group);
            plan.ManualLoadSkill.Add(new SkillData { SkillId = group, SkillLevel = level });
            // A skill on the bar that he hasn't learned has level 0, and then the row of level 1
            // is taken.
            if (group != 0 && rules.Skill(group) is { } skill)
                wheel.WhellSkills[slot] = new SkillWheelSlot { SkillConfigId = skill.Row(Math.Max(1, level)), Enable = true };
        }
        return new DBSkillData
        {
            // Also what he could learn.
            SkillList = { rules.Skills.Where(skill => rules.HasBeen(Character.Job, skill.Job)).Select(skill => skill.Group) },
            MaxPlanCount = 1, SkillAssignPlans = { plan }, CurrentAtkSkillId = player.PlainAttack, SkillWheel = wheel
        };
    }

    private DBMountsInfo Mounts()
    {
        var mounts = new DBMountsInfo();
        // Only mounts he owns at this moment are listed. One owned but not for good has its entry
        // in LentMounts, which is why the end of the loan can be read by key; 0 stands for no end.
        foreach (MountRule mount in player.Scene.World.Rules.Mounts.Where(player.Stable.Owns))
            mounts.Mounts[mount.Id] = new DBMount
            {
                MountId = mount.Id, Type = (int)mount.Slot,
                OverdueTimeMs = player.Stable.OwnsForGood(mount.Id) ? 0 : Character.LentMounts[mount.Id]
            };
        // Both slots are sent, with mount 0 where he has none. Riding is also 0 when he is on
        // foot, so without the first test an empty slot would match and count as ridden.
        foreach (KraeRiderType slot in (ReadOnlySpan<KraeRiderType>)[KraeRiderType.System, KraeRiderType.Battle])
            mounts.MountIds[(int)slot] = new MountInfo
            {
                MountId = player.Stable.For(slot),
                IsRiding = player.Stable.Riding != 0 && player.Stable.Riding == player.Stable.For(slot)
            };
        return mounts;
    }
}
