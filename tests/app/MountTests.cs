using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class MountTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Mounts = "UI_Sys_WardrobePanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Main).Tap("Mount").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem }),
        At(Main, Riding).Tap("Mount").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem }),
        At(Main).Tap("MountJob").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle }),
        At(Main, Charging).Tap("MountJob").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffBattle }),
        At(Main, Charging, Riding).Tap("MountJob").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem }),
        At(Mounts).Tap("Mount_Btn").Then(SomebodySpeaks).Tap("Skip", "Exit", "Close_Btn")
            .Says(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram }),
        At(Mounts).Tap("Mount_Btn", "Use Mount")
            .Says(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram }),
        At(Mounts).Tap("Mount_Btn", "Close_Btn")
            .Says(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = Cloudram }),
        At(Mounts).Tap("Mount").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem }),
        At(Mounts, Poor).Tap("Mount").SaysNothing(),
        At(Mounts, Riding).Tap("Dismount").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem }),
        At(Mounts, Poor).Tap("Mount_Btn #3", "Use Mount")
            .Says(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = KraeRiderType.Battle, MountId = Cloudram + 1 }),
        At(Mounts, Poor).Tap("Mount_Btn #3", "Close_Btn").SaysNothing(),
        At(Mounts).Tap("Mount_Btn #2", "Mount").Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle }),
        At(Mounts, Refused).Tap("Mount").Answered().Tap("Mount")
            .Says(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Mounts).Tap("Mount_Btn #1").Then(TheLentMountLeaves)
            .Reads("| Great Moss Hog | Granny Fennel's whistle lends him, and her saddle wins him. "
                + "| Universal Mount | Not owned |"),
        At(Mounts).Reads("| Wardrobe | Great Moss Hog |"),
        At(Mounts).Tap("Mount_Btn #1").Reads("| Great Moss Hog | Universal Mount | 30 hr 0 min | In Use |"),
        At(Mounts).Tap("Mount_Btn #2").Reads("| Thornfox | Combat Mount | In Use |"),
        At(Mounts).Tap("Mount_Btn #3").Reads("| Cloudram | Universal Mount | Use Mount |"),
        At(Mounts, Poor).Tap("Mount").Reads("Please set"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Mounts).Tap("Mount_Btn #2", "Mount_Btn #1").LooksLike(At(Mounts).Tap("Mount_Btn #1")),
        At(Mounts).Tap("Mount_Btn #2")
            .Sees("| yellow | mount_803 | sign_clock | In Use | purple | mount_802 | In Use | blue "
                + "| mount_801 | mount_thornfox |"),
        At(Mounts).SeesChosen("Mount"),
        At(Mounts).Tap("Mount_Btn #3", "Mount_Btn #1").Becomes(faint: "Btn"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Turn TheLentMountLeaves => now => now.Sync(MessageId.SyncMounts, now.Game.Me.Mounts,
        stable => stable.Mounts[3].OverdueTimeMs = Wording.NowMs - 1);

    private static Turn Riding => now => now.Game.Me.Mounts.Value.MountIds[(int)KraeRiderType.System].IsRiding = true;

    private static Turn Charging => now => now.Game.Me.Mounts.Value.MountIds[(int)KraeRiderType.Battle].IsRiding = true;
}
