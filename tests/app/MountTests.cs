/*
 * Checks mounts twice over: what the buttons and the wardrobe window send and show, and how a
 * rider looks in the world. The first half is written as tables of rows, each giving a situation,
 * some taps and what must follow; three theories run them against one ScriptedWorld shared by the
 * class. The second half puts entities into a WorldState, lets WorldView.Sync build their views
 * and measures these once the models have loaded. The helpers at the end change the player's state
 * for a row or build the request it expects.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann rides the Great Moss Hog, which was lent to her, and in fights the Thornfox. She also has the Cloudram.</summary>
public sealed class MountTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Mounts = "UI_Sys_WardrobePanel";
    /// <summary>
    /// Mount numbers follow one another: the saddle test also uses Cloudram + 2.
    /// </summary>
    private const int Thornfox = Cloudram + 1;

    /// <summary>
    /// The same button asks to get on or off depending on what is being ridden. With both mounts
    /// marked as ridden, "MountJob" asks to leave the System one and not the Battle one. After a
    /// refusal the next tap must ask again, and with no mount chosen nothing is sent and the player
    /// reads a hint instead.
    /// </summary>
    public static readonly Rows<Row> Mounting = new()
    {
        At(Main).Tap("Mount").Says(Ride(eRiderType.OnSystem)),
        At(Main, Riding).Tap("Mount").Says(Ride(eRiderType.OffSystem)),
        At(Main).Tap("MountJob").Says(Ride(eRiderType.OnBattle)),
        At(Main, Charging).Tap("MountJob").Says(Ride(eRiderType.OffBattle)),
        At(Main, Charging, Riding).Tap("MountJob").Says(Ride(eRiderType.OffSystem)),

        At(Mounts).Tap("Mount").Says(Ride(eRiderType.OnSystem)),
        At(Mounts, Refused).Tap("Mount").Answered().Tap("Mount").Says(Ride(eRiderType.OnSystem)),
        At(Mounts, Riding).Tap("Dismount").Says(Ride(eRiderType.OffSystem)),
        At(Mounts).Tap("Mount_Btn #2", "Mount").Says(Ride(eRiderType.OnBattle)),
        At(Mounts, HasChosenNone).Tap("Mount").SaysNothing(),
        At(Mounts, HasChosenNone).Tap("Mount").Reads("Please set"),
    };

    /// <summary>
    /// A choice goes out on "Use Mount" or when the window closes, even if somebody's speech came
    /// in between. Where none was chosen before, closing sends nothing, and only "Use Mount" does.
    /// The numbers are places in the list and not mounts: #3 is the Cloudram while two others are
    /// in use, but the Thornfox once none is.
    /// </summary>
    public static readonly Rows<Row> Choosing = new()
    {
        At(Mounts).Tap("Mount_Btn", "Use Mount").Says(Choose(Cloudram, KraeRiderType.System)),
        At(Mounts).Tap("Mount_Btn", "Close_Btn").Says(Choose(Cloudram, KraeRiderType.System)),
        At(Mounts).Tap("Mount_Btn").Then(SomebodySpeaks).Tap("Skip", "Exit", "Close_Btn")
            .Says(Choose(Cloudram, KraeRiderType.System)),
        At(Mounts, HasChosenNone).Tap("Mount_Btn #3", "Use Mount").Says(Choose(Thornfox, KraeRiderType.Battle)),
        At(Mounts, HasChosenNone).Tap("Mount_Btn #3", "Close_Btn").SaysNothing(),
    };

    /// <summary>
    /// Mounts in use stand first in the list. When the lent one runs out while its page is open,
    /// the page must change to "Not owned" by itself. Going from #2 to #1 has to look just like
    /// tapping #1 alone, so that nothing of the mount seen before, such as its lack of a time
    /// limit, stays behind.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Mounts).Reads("| Wardrobe | Great Moss Hog |"),
        At(Mounts).Tap("Mount_Btn #1").Reads("| Great Moss Hog | Universal Mount | 30 hr 0 min | In Use |"),
        At(Mounts).Tap("Mount_Btn #2").Reads("| Thornfox | Combat Mount | In Use |"),
        At(Mounts).Tap("Mount_Btn #3").Reads("| Cloudram | Universal Mount | Use Mount |"),
        At(Mounts).Tap("Mount_Btn #1").Then(TheLentMountLeaves)
            .Reads("| Great Moss Hog | Granny Fennel sells mounts. | Universal Mount | Not owned |"),
        At(Mounts).Tap("Mount_Btn #2")
            .Sees("| yellow | mount_803 | sign_clock | In Use | purple | mount_802 | In Use | blue "
                + "| mount_801 | mount_thornfox |"),
        At(Mounts).SeesChosen("Mount"),
        At(Mounts).Tap("Mount_Btn #3", "Mount_Btn #1").Becomes(faint: "Btn #1"),
        At(Mounts).Tap("Mount_Btn #2", "Mount_Btn #1").LooksLike(At(Mounts).Tap("Mount_Btn #1")),
        At(Mounts).Then(TheFigureTurns),
    };

    /// <summary>
    /// The theory is handed only the words of a row and looks the row itself up by them.
    /// </summary>
    [Theory, MemberData(nameof(Mounting))]
    public Task One_gets_on_and_off(Words row) => Mounting[row].TryAsync(world);

    [Theory, MemberData(nameof(Choosing))]
    public Task One_rides_which_one_has_chosen(Words row) => Choosing[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_which_mounts_there_are(Words row) => Looking[row].TryAsync(world);

    [Fact]
    public async Task Whoever_rides_sits_in_the_saddle()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var state = new WorldState(() => 0);
        // The mount's number serves as Uid too, so the failure message can find the mount by the
        // unit.
        foreach (int mount in (int[])[Cloudram, Thornfox, Cloudram + 2])
            state.Entities[mount] =
                new WorldEntity { Uid = mount, Kind = WorldEntity.Player, TemplateId = Warden, Gender = 2, Rider = mount };
        desk.Host.Tick = () => view.Sync(state, data, Vector3.Zero, 0, 0);
        // Figure is the rider and Model the mount. Until the rider sits there the two are the
        // same, and the distance to the saddle would mean nothing.
        desk.Until(() => view.Views.Count == 3 && view.Views.All(unit => unit.Figure != unit.Model));
        foreach (UnitView unit in view.Views)
        {
            Vector3 away = unit.Figure!.Placement.Position - unit.MountNode("DSeat")!.Placement.Position;
            Assert.True(away.Length() < 0.01f, $"On {data.Rules.Mount(unit.Uid)!.Model} she sits {away} away from the saddle.");
        }
    }

    [Fact]
    public async Task Who_rides_into_battle_strikes_from_there()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var state = new WorldState(() => 0);
        state.Entities[1] =
            new WorldEntity { Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, Rider = Thornfox };
        desk.Host.Tick = () => view.Sync(state, data, Vector3.Zero, 0, 0);
        // Looks below Figure only, so it is the rider's clip that is found and not the mount's.
        ClipPlayer? Rider() => view.Views.Single().Figure?.Collect<ClipPlayer>().FirstOrDefault();
        // The clip is waited for as well, since the checks below read its name without asking
        // whether there is one.
        desk.Until(() => view.Views.Count == 1 && view.Views.Single() is { HasModel: true } one && one.Figure != one.Model
            && Rider()?.Clip is not null);
        Assert.EndsWith("Idle", Rider()!.Clip!.Name);
        view.ShowAttack(1, 0);
        // A single short frame must be enough for the blow to replace the idle clip.
        desk.Host.Frame(0.05);
        Assert.EndsWith("Attacking1", Rider()!.Clip!.Name);
    }

    [Theory]
    [InlineData(Cloudram)]
    [InlineData(Thornfox)]
    public async Task A_shadow_is_as_wide_as_the_mount_however_it_is_turned(int mount)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var state = new WorldState(() => 0);
        // Four riders stand 3 apart and face 45, 90, 135 and 180, so a shadow measured along the
        // axes of the world would differ between them.
        for (int uid = 1; uid <= 4; uid++)
            state.Entities[uid] = new WorldEntity
            {
                Uid = uid, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, Rider = mount, X = uid * 3, Face = uid * 45
            };
        desk.Until(() =>
        {
            // Sync has to come before the question: All holds for an empty list, and the loop
            // below would then check nothing.
            view.Sync(state, data, Vector3.Zero, 0, 0);
            return view.Views.All(unit => unit.HasModel);
        });
        foreach (UnitView unit in view.Views)
        {
            // The bounds are those of the mesh itself, which do not change as the unit turns. Half
            // of the longer side is the mount's reach, and the shadow's scale must be 1.25 times
            // that: a reach of 1.2 asks for 1.5, give or take 0.02.
            Vector3 size = unit.Model!.Collect<SkinnedRenderer>()[0].Mesh.Bounds.Size;
            float mounts = MathF.Max(size.X, size.Z) / 2, shadow = unit.Object.Find("ground/shadow")!.Placement.LocalScale.X;
            Assert.True(MathF.Abs(shadow - mounts * 1.25f) < 0.02f, $"The mount reaches {mounts}, and its shadow {shadow}.");
        }
    }

    /// <summary>
    /// Only the choice is cleared, and the mounts stay owned. Riding and Charging mark entries of
    /// this same MountIds, so they need a choice to be there.
    /// </summary>
    private static Turn HasChosenNone => now => now.Game.Me.Mounts.Value.MountIds.Clear();

    /// <summary>
    /// Sets the end of the loan one millisecond into the past and sends it as a sync message, so
    /// that a window already open learns of it.
    /// </summary>
    private static Turn TheLentMountLeaves => now => now.Sync(MessageId.SyncMounts, now.Game.Me.Mounts,
        stable => stable.Mounts[3].OverdueTimeMs = Wording.NowMs - 1);

    private static Turn Riding => now => now.Game.Me.Mounts.Value.MountIds[(int)KraeRiderType.System].IsRiding = true;

    private static Turn Charging => now => now.Game.Me.Mounts.Value.MountIds[(int)KraeRiderType.Battle].IsRiding = true;

    private static Wish Ride(eRiderType how) => new(MessageId.Ride, new PlayerRiderMountReq { Tp = how });

    private static Wish Choose(int mount, KraeRiderType what) =>
        new(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = what, MountId = mount });
}
