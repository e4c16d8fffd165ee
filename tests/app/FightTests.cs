using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class FightTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    public static readonly Rows<Row> Orders = new()
    {
        Plainly(Main, Hunting).Tap("ATTACK").Answered().Then(TheHogFalls).Tap("ATTACK")
            .Says(MessageId.CastSkill, Blow(Spark, Hog + 1, away: 8)),
        Plainly(Main, Hunting).Then(TheWindowGetsNarrower).Tap("Whack").Says(MessageId.CastSkill, Blow(Whack * 10 + 1)),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Says(MessageId.CastSkill, Blow(Spark)),
        Plainly(Main, Hunting).Tap("ATTACK").Says(MessageId.CastSkill, Blow(Spark)),
        Plainly(Main, Hunting).Tap("Whack").Says(MessageId.CastSkill, Blow(Whack * 10 + 1)),
        Plainly(Main, Hunting, ChoosesTheFarther).Tap("Whack").Says(MessageId.CastSkill, Blow(Whack * 10 + 1, Hog + 1, away: 8)),
        Plainly(Main, Hunting).Tap("Deep Breath").Says(MessageId.CastSkill, Cast(DeepBreath)),
        At(Main).Tap("PeaceItem_ClickEvent", "JoystickItem_InputBinder_DragBtn_DragTrigger #2")
            .Says(MessageId.CastSkill, Cast(DeepBreath)),
        Plainly(Main).Tap("Deep Breath").Says(MessageId.CastSkill, Cast(DeepBreath)),
    };

    public static readonly Rows<Row> Words = new()
    {
        Plainly(Main).Then(Casts, BenCasts).Reads("| 8"),
        At(Main, Hunting).Then(Casts).Tap("PeaceItem_ClickEvent").Then(BenCasts).Reads("| 14m"),
        At(Main).Tap("PeaceItem_ClickEvent").Reads("No monster nearby."),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Reads("Moss Hog"),
        At(Main, Hunting).Tap("AutoFight_ClickEvent").Reads("Moss Hog"),
        At(Main, Hunting).Tap("AutoFight_ClickEvent", "AutoFight_ClickEvent").Reads("Auto Combat has stopped"),
        Plainly(Main, Hunting).Tap("ATTACK").Reads("Moss Hog"),
        Plainly(Main).Tap("Skills").Reads("Whack"),
        Plainly(Main, Hunting, Refused).Tap("Deep Breath").Answered().Reads("That isn't possible here."),
        Plainly(Main, Hunting).Tap("ATTACK", "Stop").IsNotOffered("Moss Hog  Lv.1"),
        At(Main).Then(IsABeginner).Tap("AutoFight_ClickEvent").Reads("Auto-Battle Function is not unlocked"),
        At(Main).Tap("AutoFight_ClickEvent").Reads("| Auto-Battle |"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Main, Hunting).Tap("PeaceItem_ClickEvent", "Moss Hog").IsNotOffered("Moss Hog"),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Reads("Moss Hog").Then(TheHogsLeave).IsNotOffered("Moss Hog"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn Casts => Rests(Ann, 899_000);

    private static Turn BenCasts => Rests(Ben, 5000);

    private static Turn TheHogFalls => now => now.Game.World.Entities[Hog].Dead = true;

    private static Turn TheHogsLeave => Told(MessageId.ViewChange,
        new AoIViewChangeData { LeaveAoi = { Hog - 1, Hog, Hog + 1 } });

    private static Turn TheWindowGetsNarrower => now =>
        now.Desk.Host.Input.ScreenSize = new(1728, 1080);

    private static CastSkillReq Cast(int group) => new() { SkillId = group * 10 + 1, TargetPos = Here };

    private static CastSkillReq Blow(int skill, int who = Hog, int away = 2) =>
        new() { SkillId = skill, TargetId = who, TargetsId = { who }, TargetPos = new Vec3 { X = Here.X, Z = Here.Z + away } };

    private static Turn Rests(int who, long until) => Told(MessageId.SkillCooldown, new SkillCdNotify
    { Uuid = who, Infos = { new SkillCdInfo { SkillId = DeepBreath, CdEndTimestampMs = until } } });
}
