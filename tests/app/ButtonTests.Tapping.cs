/*
 * Turns the short texts of the tests into a game on a desk and into taps on it. Open cuts the
 * conditions it knows out of the text, sets the game up for them and hands what is left to Go,
 * which puts a person, a thing or a panel there; Tap then takes the steps one after another. Open
 * also sets _plain, _game and _goBack, so whatever relies on them needs Open first. The small
 * methods at the end build requests to compare with, and Read brings what the server heard into a
 * comparable form.
 */
using System.Numerics;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Where the buttons are: how one comes to them, and how they are tapped.</summary>
public sealed partial class ButtonTests
{
    /// <summary>
    /// Go looks a place up here only after its own fixed names, and puts an entity with this
    /// template id into the world. A key that equals one of those fixed names would never be
    /// reached.
    /// </summary>
    private static readonly Dictionary<string, int> People = new()
    {
        ["Marla"] = 2002, ["a merchant"] = Merchant, ["a cook"] = Granny, ["a sapling"] = Sapling, ["a balloon"] = 2009,
        ["honeyclover"] = 5001, ["a gate"] = 4001,
    };

    /// <summary>
    /// Set anew by each Open, and null unless the place was marked with Plain; that is how
    /// ReadPlainly knows whether there is anything plain to read.
    /// </summary>
    private Ui? _plain;

    private UiContext Tap(Desk desk, GameDataStore data, string where, string taps)
    {
        UiContext game = Open(desk, data, where);
        Tap(desk, taps);
        return game;
    }

    /// <summary>
    /// What stands in quotes is typed, what stands in brackets happens meanwhile, and a question only waits until it can be
    /// read, or with "no" before it until it can't. What itself ends like a question is tapped as "Really? #1".
    /// </summary>
    /// <param name="last">How one taps in the end.</param>
    private void Tap(Desk desk, string taps, Action<string>? last = null)
    {
        // Empty steps are dropped, so what[0] and what[^1] below have a character to look at, and
        // an empty text taps nothing.
        string[] all = taps.Split(" > ", StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < all.Length; i++)
        {
            string what = all[i];
            // The screen is read again before each step, as the step before may have changed what
            // stands there, and once more after the last for whoever looks at it then.
            ReadPlainly(desk);
            if (what == Answered)
                AwaitAnswer(desk);
            else if (what[0] == '\'')
                desk.Write(what.Trim('\''));
            else if (what[0] == '(')
                Meanwhile(desk, what.Trim('(', ')'));
            else if (what[^1] == '?')
                Await(desk, what[..^1]);
            else if (i == all.Length - 1 && last is not null)
                last(what);
            else
                desk.Touch(what);
        }
        ReadPlainly(desk);
    }

    /// <summary>In a narrow window the skills lie over the chat.</summary>
    private void ReadPlainly(Desk desk)
    {
        const float Wide = 1280;
        if (_plain is not null && desk.Plain!.Width >= Wide)
            PlainReader.Look(desk.Plain, desk.Host);
    }

    private static void Await(Desk desk, string what)
    {
        // "no Soup?" comes here as "no Soup": gone is true, "Soup" is looked for, and the wait
        // ends once it is missing. "Soup?" waits until it is there. Upper and lower case count.
        bool gone = what.StartsWith("no ", StringComparison.Ordinal);
        desk.Until(() => desk.Texts.Contains(gone ? what[3..] : what, StringComparison.Ordinal) != gone);
    }

    private UiContext Open(Desk desk, GameDataStore data, string where)
    {
        // The order matters from here on: conditions change the game first, then the screens are
        // chosen, and only then does Go open something that reads both.
        UiContext game = desk.Game(_world.Client, Begin(), data);
        SocialState social = game.World.Social;
        bool Is(string so)
        {
            // What was found is cut out of the captured parameter, so the same condition asked for
            // twice is false the second time, and Go gets only the name of the place. A condition
            // nobody asks for stays in the name, and Go won't know the place by it.
            bool yes = where.Contains(so, StringComparison.Ordinal);
            where = where.Replace(so, "", StringComparison.Ordinal);
            return yes;
        }
        if (Is(Alone))
            (social.Party, social.Guild) = (null, null);
        if (Is(Poor))
        {
            game.Me.Bag.Value.Currency[1] = 320;
            game.Me.Bag.Value.Currency[3] = 10;
            game.Me.Mounts.Value.MountIds.Clear();
            game.Me.CurrentSkillPlan!.SkillPoints.Clear();
            game.Me.Lottery.Value.LotteryPool[201].DailyCount = 115;
            (game.Me.CurrentStatPlan!.AttrPoints, game.Me.CurrentStatPlan.BaseProperty[1]) = (0, SharedRules.FirstStat);
            game.Me.Activities.Value.ActivityInfo[117].ActivityParam.SeasonEve.ClaimedReward.Add(
                new Dictionary<long, bool> { [2] = true, [3] = true });
        }
        // Both titles change together, so that the party has Ben as its leader and not Ann as
        // well.
        if (Is(Led))
            (social.Party!.MemberList[Ann].Title, social.Party.MemberList[Ben].Title) = (default, TeamTitleType.Leader);
        if (Is(Young))
            (game.Me.Role.Value.Level, game.Me.Role.Value.JobLevel) = (1, 1);
        if (Is(Novice))
            game.Me.Role.Value.Career = GameRules.NoviceCareer;
        if (Is(Riding))
            game.Me.Mounts.Value.MountIds[(int)KraeRiderType.System].IsRiding = true;
        if (Is(Charging))
            game.Me.Mounts.Value.MountIds[(int)KraeRiderType.Battle].IsRiding = true;
        if (Is(Refused))
        {
            // The lottery is refused even if Answer knows a reply; other messages are refused only
            // where Answer has none.
            _world.Server.Reply = heard =>
                (heard.Id, (heard.Id == MessageId.Lottery ? null : Answer(heard))?.ToByteArray() ?? Refusing(heard.Id));
            // Services are called by name and don't pass through Reply, so each deed needs its own
            // refusal: false, and the words to be read.
            foreach (string deed in Deeds.Keys)
                _world.Server.Services[deed] = ScriptedServer.Map(("Ret", new object[] { false, "Refused by hand." }));
        }
        // Declining is asked first, Answer second, and an empty body goes out if neither has a
        // reply. This replaces the Reply set for Refused, should a place have both.
        if (Is(Declined))
            _world.Server.Reply = heard => (heard.Id, (Declining(heard.Id) ?? Answer(heard))?.ToByteArray() ?? []);
        if (Is(Whispered))
        {
            social.AddWhisper(Emil, false, "Soup?");
            social.AddWhisper(Emil, true, "Yes!");
            social.AddWhisper(Cleo, false, "Tea?");
            foreach (int somebody in (int[])[Dora, Ben])
                game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, somebody, $"{somebody}", "Hello!", false));
            game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, Ann, "Ann", "Yes!", true));
        }
        DateTimeOffset rises = Is(JustNow) ? DateTimeOffset.MaxValue : DateTimeOffset.MinValue;
        // Only looked at and not cut out, because Go still needs "a fall" to open the death panel.
        game.World.Self!.Dead = where.EndsWith("a fall", StringComparison.Ordinal);
        // One who has just fallen gets the latest time there is, so reviving stays out of reach;
        // otherwise the earliest, which is long past. The living have no time at all.
        game.ReviveAt = game.World.Self.Dead ? rises : null;
        game.Player.Tick(0, default, null!);
        // Asked before Go, so that the name is clean by then, but used after it: Cleo's
        // invitations have to come on top of the one from Ben that Go may have brought.
        bool cleo = Is(OfCleo);
        // Windows sets the people's screens itself; without it they are set just below. Go takes
        // them as given, so one of the two must have happened.
        Ui? plain = _plain = Is(Plain) ? Windows(desk, game) : null;
        if (plain is null)
            game.Get<Encounters>().Screens = new PeopleScreens(game, null!);
        if (Is(Hunting))
            Live(desk, game, Is(Choosy));
        (_game, _goBack) = (game, () => Go(desk, game, where, plain));
        // Going there the first time is the same as going back later. It may be repeated, as the
        // entities are written to the same keys again.
        _goBack();
        if (cleo)
            (social.PartyInvite, social.GuildInvite) = (PartyOf(11, Cleo), IntoGuild(Cleo, Rams, 11));
        return game;
    }

    private static void Go(Desk desk, UiContext game, string where, Ui? plain)
    {
        // Somebody else of his kind is nearer.
        WorldEntity Somebody(int who)
        {
            // The one who is meant stays at the default position under Near, while this one stands
            // at Here. Whoever picked by distance would send Near + 1, which Meeting doesn't
            // expect. Beside a sapling stands the next template id instead of the same one.
            game.World.Entities[Near + 1] = new WorldEntity
            {
                Uid = Near + 1, Kind = WorldEntity.Npc, TemplateId = who == Sapling ? who + 1 : who, X = Here.X, Z = Here.Z
            };
            return game.World.Entities[Near] = new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = who };
        }
        IPeopleScreens screens = game.Get<Encounters>().Screens!;
        SocialState social = game.World.Social;
        // The order of the cases counts: fixed names come first, plain or not, then People, then
        // whatever else is opened on the plain screens, and last the panels.
        switch (where)
        {
            case PartyInvitation or GuildInvitation:
                if (where == PartyInvitation)
                    social.PartyInvite = PartyOf(9);
                else
                    social.GuildInvite = IntoGuild(Ben, Gulls, 3);
                // An invitation is only state until a tick turns it into a question, and the taps
                // that follow need the question.
                desk.Until(() =>
                {
                    game.Get<Invitations>().Tick();
                    return game.Questions.Asking;
                });
                break;
            case Main:
                game.Ui.Open(new MainHud(game));
                game.Ui.Open(new DeathPanel(game));
                break;
            case "whoever takes a quest in":
                screens.Talk(new DialogueRun(game, Somebody(Granny), 0, 0));
                break;
            case "a quest's talk":
                screens.Talk(new DialogueRun(game, Somebody(Granny), 3017, 17));
                break;
            case "a merchant's talk":
                screens.Talk(new DialogueRun(game, Somebody(Merchant), 3017, 17));
                break;
            case "a talk that only a quest knows of":
                // Such a person is kept under the negative of the given id, hence -10260 below.
                game.World.SetLocalNpc(10260, 2013, Here.X, Here.Y, Here.Z, 0);
                screens.Talk(new DialogueRun(game, game.World.Entities[-10260], 3017, 17));
                break;
            case "a quest's letter" or "a letter":
                var letter = new MailEnvelopePanel(game);
                letter.TakeJump(where == "a letter" ? ["1"] : ["1", "12"], MinigameCaller.None);
                game.Ui.Open(letter);
                break;
            case Boots:
                game.Get<ItemTipsPanel>().ShowBag(game.Me.Pack(PackType.Equip)[1]);
                break;
            case WornBoots:
                game.Get<ItemTipsPanel>().ShowWorn(game.Me.Worn[5], 5);
                break;
            case var _ when People.TryGetValue(where, out int who):
                // Without a tick of the host the meeting begins outright; with one it is left to
                // the player's approach.
                if (desk.Host.Tick is null)
                    game.Get<Encounters>().Meet(Somebody(who).Uid);
                else
                    game.Get<PlayerActions>().Approach(Somebody(who).Uid);
                break;
            case var _ when plain is not null:
                screens.Open(where);
                break;
            default:
                // Names that are no panel's own stand for panels that need arguments; others are
                // created by the registry under their name.
                game.Ui.Open(where switch
                {
                    "a fall" => new DeathPanel(game),
                    "a tune" => new MusicGamePanel(game, 1, Near, 143),
                    "a song" => new SeasonEveShowPanel(game, 2),
                    "a page of the story" => new TypewriterPanel(game, 1) { Name = where },
                    "a diary" => new TaskNotesPanel(game, 1),
                    Prize => new LotteryGetPanel(game, new LotteryResp { Type = ELotteryPoolType.GachaCountMid }),
                    _ => UiRegistry.CreatePanel(where, game)!,
                });
                break;
        }
    }

    /// <summary>The plain main screen and its windows.</summary>
    private static Ui Windows(Desk desk, UiContext game)
    {
        // The hud and the people's screens get the same menu, and the game's questions are moved
        // to this Ui, so that they are asked where the plain reader looks.
        Ui ui = desk.PlainWindows(game);
        Gui gui = desk.Plain!;
        var menu = new PlainMenu(game.Sound);
        var hud = new PlainHud(ui, menu, new TouchInput(desk.Host.Input, desk.Host.Clock));
        game.Questions = ui.Questions;
        game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, Ben, "Ben", "Hello!", false));
        game.Get<Encounters>().Screens = new PlainPeopleScreens(ui, menu);
        gui.Tell = () =>
        {
            // While the hud and the death notice are drawn they count as covered if a window is
            // open. It is taken back before the windows themselves are drawn, or they would count
            // as covered too.
            gui.Covered = ui.Covers;
            hud.Draw([]);
            if (game.World.Self!.Dead)
                hud.DrawDeath([]);
            gui.Covered = false;
            ui.DrawInFront([]);
        };
        return ui;
    }

    /// <summary>
    /// Group 17 gives skill 171: the group's number with a 1 behind it.
    /// </summary>
    private static CastSkillReq Cast(int group) => new() { SkillId = group * 10 + 1, TargetPos = Here };

    /// <summary>
    /// Only the parser is taken from like, never its content. What differs from run to run is
    /// evened out, so that the rest can be compared as a whole.
    /// </summary>
    private static IMessage Read(IMessage like, ScriptedServer.Heard heard)
    {
        // A chat message has eight bytes before its body, the first of which must be 3; they are
        // skipped, or the parser would read them as fields.
        if (heard.Id == MessageId.ChatSend)
            Assert.Equal(3, heard.Body[0]);
        IMessage word = like.Descriptor.Parser.ParseFrom(heard.Id == MessageId.ChatSend ? heard.Body[8..] : heard.Body);
        switch (word)
        {
            // A place less than 3.1 from the origin on the ground becomes an empty one: (3, 0)
            // does, (3, 1) at about 3.16 stays. Height doesn't count.
            case NpcInteractionReq interaction:
                interaction.Timestamp = 0;
                if (new Vector2(interaction.Pos.X, interaction.Pos.Z).Length() < 3.1f)
                    interaction.Pos = new Vec3();
                break;
            case SendTextChatMessageRequest line:
                line.ExtraParam = "";
                break;
        }
        return word;
    }

    /// <summary>
    /// Any guild but Gulls is called Rams.
    /// </summary>
    private static GuildInviteNtf IntoGuild(int who, int guild, long token) =>
        new()
        {
            PlayerId = who, Token = token, Info = new GuildSnapInfo { Guid = guild, Name = guild == Gulls ? "Gulls" : "Rams" }
        };

    private static NotifyInvitee PartyOf(long number, int who = Ben) => new()
    { InviteGuid = who, TeamTotalSimpleInfo = new TeamTotalSimpleInfo { Info = new TeamSimpleInfo { TeamId = number } } };

    /// <summary>
    /// Near is where Go puts the one who is meant, so a talk with the neighbour doesn't match.
    /// </summary>
    private static NpcInteractionReq Meeting(int about, int to = 0) =>
        new() { NpcUid = Near, InteractionId = about, Pos = Here, SceneConfigId = 101, TargetSceneEntry = to };

    private static TeamOperateReq ToBen(TeamOperationType what) => new() { Oper = what, TargetGuid = Ben };

    private static EquipItemOprReq Worn(long guid, EquipItemOprType how, EquipGridType where = EquipGridType.Shoes) =>
        new() { Opr = how, Pos = where, ItemGUID = guid };

    private static TradePutOnItemReq ForSale(long guid, int count, int price) =>
        new() { ItemGuid = guid, ItemPrice = price, CurrencyType = SharedRules.TradeZeze, Quantity = count };

    private static SendTextChatMessageRequest Line(uint kind, string to, string text) =>
        new() { ReceiveId = to, ChatType = kind, Content = text };

    /// <summary>
    /// The request holds a list; with exactly one entry here, two quests handed in at once don't
    /// match.
    /// </summary>
    private static TaskDeliveryReq HandedIn(int quest, int to) =>
        new() { Req = { new TaskDeliverySingleReq { Id = quest, NpcId = to } } };
}
