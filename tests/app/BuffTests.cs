/*
 * Checks what becomes of effects that last on a unit: how server messages change the list of them,
 * how the stage draws them in the world, and how the row and the list on screen show, count and
 * end them. The tables of rows play taps and server messages against the shared scripted world and
 * compare what is read or sent. The stage tests put a BuffInfo straight into an entity's Buffs and
 * run a frame, as the looks follow from what is found there. The desk tests open a TopHudBuffs
 * over a unit of their own. The small properties and methods at the end make the messages that the
 * tables play.
 */
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What lasts on somebody. Ann is well fed six times over, and her feet are quick seven times.</summary>
public sealed class BuffTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Both numbers are the BuffGuid by which messages name an effect, and the rows also read them
    /// as stacks, "Well Fed x6" and "Quick Feet x7".
    /// </summary>
    private const int WellFed = 6, QuickFeet = 7;

    /// <summary>
    /// The outer keys are matched by ConfigId: 1 has a look for each occasion, 3 has one over the
    /// head, and 2 is left out on purpose of the tests, so an effect of that kind shows nothing.
    /// Within kind 1 the tests see "1" as it begins, "2" while it lasts, "3" as it ends, "4" as
    /// stacks are added, "5" as they are taken and "6" when its bearer is struck.
    /// </summary>
    private const string Looks = """
        {
          "bufffx": {
            "1": {"ss": 10, "1": [{"n": "fx_heal"}], "2": [{"n": "fx_keep_glow", "b": "DBody", "fr": 1},
              {"n": "fx_keep_feet", "m": [2]}], "3": [{"n": "fx_stack"}],
              "4": [{"n": "fx_splash"}], "5": [{"n": "fx_snow"}], "6": [{"n": "fx_hit"}]},
            "3": {"2": [{"n": "fx_keep_glow", "b": "DHeadPoint"}]}
          }
        }
        """;

    /// <summary>
    /// What is chosen stays chosen by its number: when Well Fed goes between the two taps, the wish
    /// still names 7. After a refusal the same button sends the wish again. Two cases offer no
    /// button, Damp although it comes from Ann herself, and Well Fed when it comes from Ben. The
    /// rows that begin with Plainly do the same by the numbers of a plain list.
    /// </summary>
    public static readonly Rows<Row> Ending = new()
    {
        At(Main).Tap("BuffSelect_DragBtn", "Delete_Btn").Says(End(QuickFeet)),
        At(Main).Tap("BuffSelect_DragBtn").Then(SheIsHungryAgain).Tap("Delete_Btn").Says(End(QuickFeet)),
        At(Main, Refused).Tap("BuffSelect_DragBtn", "Delete_Btn").Answered().Tap("Delete_Btn").Says(End(QuickFeet)),
        At(Main).Tap("BuffSelect_DragBtn").IsOffered("Delete_Btn").Then(HasOnlyWetSocks).Reads("Damp x8")
            .IsNotOffered("Delete_Btn"),
        At(Main).Tap("BuffSelect_DragBtn").IsOffered("Delete_Btn").Then(HasOnlyBensGift).Reads("Well Fed x8")
            .IsNotOffered("Delete_Btn"),
        Plainly(Main).Tap("7", "Yes").Says(End(QuickFeet)),
        Plainly(Main, HasOnlyWetSocks).Tap("8").Reads("| Damp: "),
        Plainly(Main).Tap("7").Then(SheIsHungryAgain).Tap("Yes").Says(End(QuickFeet)),
    };

    /// <summary>
    /// The open list has to follow the messages without being opened again. Quick Feet goes from x7
    /// to x9 because the new effect has the same number, while Ben's nine stacks must not get into
    /// her list. Damp reads 0s since less than one whole second is left by the time it is read.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Main).Tap("BuffSelect_DragBtn").Reads("Quick Feet x7"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("2h29m"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("| Well Fed x6 | ... | Quick Feet x7 |"),
        At(Main).Tap("BuffSelect_DragBtn").Then(HerSocksAreDryInASecond).Reads("| Damp | 0s |"),
        At(Main).Tap("BuffSelect_DragBtn").Then(HerFeetAreQuicker).Reads("Quick Feet x9"),
        At(Main).Tap("BuffSelect_DragBtn").Then(BensFeetAreQuicker).IsNotOffered("Quick Feet x9"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("Well Fed x6").Then(SheIsHungryAgain).IsNotOffered("Well Fed x6"),
    };

    /// <summary>
    /// The words of a row are what the runner is given, and they find the row again in the table,
    /// so the name of a failed case tells what was done.
    /// </summary>
    [Theory, MemberData(nameof(Ending))]
    public Task One_ends_what_one_does_not_like(Words row) => Ending[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_what_lasts_and_how_long(Words row) => Looking[row].TryAsync(world);

    [Fact]
    public void What_lasts_on_somebody_begins_and_ends_whichever_way_the_server_says_so()
    {
        WorldState life = Begin();
        Assert.Equal($"{WellFed} {QuickFeet}", Lasting());
        // Number 99 is not on her, so its removal must pass without harm to the rest of the
        // message: 6 goes, 8 comes, and 7 and 8 are left.
        life.Push(MessageId.AttributeChange, new AOIAttrChange
        { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { WellFed, 99 }, AddBuffs = { Buff(8) } } });
        Assert.Equal($"{QuickFeet} 8", Lasting());
        // Without IsViewSync an update adds to what is there. With 9 added here and 7 removed by
        // the next message, 8 and 9 remain; the later one with IsViewSync replaces both by 10.
        life.Push(MessageId.BuffUpdate, new BuffUpdateNotify { UnitId = Ann, Buffs = { Buff(9) } });
        life.Push(MessageId.BuffRemoved, new BuffRemoveNotify { UnitId = Ann, BuffGuids = { QuickFeet } });
        Assert.Equal("8 9", Lasting());
        // Whoever comes into view brings all that lasts on him.
        life.Push(MessageId.BuffUpdate, new BuffUpdateNotify { UnitId = Ann, Buffs = { Buff(10) }, IsViewSync = true });
        Assert.Equal("10", Lasting());

        // The keys are sorted as numbers, because the order in which a dictionary gives them is no
        // part of what is tested.
        string Lasting() => string.Join(' ', life.Self!.Buffs.Keys.Order());
        static BuffInfo Buff(long guid) => new() { BuffGuid = guid };
    }

    [Fact]
    public void What_lasts_on_somebody_is_seen_as_it_begins_goes_on_is_struck_and_ends()
    {
        using var stage = new Stage(Looks);
        Last(stage, times: 1);
        Assert.Equal("heal, keep_glow", Seen(stage));
        // The blow names its target by number, and 1 is the unit on this stage that bears the
        // effect.
        stage.Effects.Hit(new DamageNotice { TargetId = 1 });
        Assert.Equal("heal, keep_glow, hit", Seen(stage));
        // Nothing tells the effects of the end; they find it out in the next frame, when number 5
        // is no longer among her Buffs. The lasting glow goes and the closing look comes, while
        // the short ones already begun are still to be seen.
        stage.Ann.Buffs.Clear();
        stage.Host.Frame(0.02);
        Assert.Equal("heal, stack, hit", Seen(stage));
    }

    [Fact]
    public void A_lasting_look_grows_with_its_stacks()
    {
        using var stage = new Stage(Looks);
        Last(stage, times: 1);
        // The same number with more stacks is growth and no second effect. Three stacks make the
        // glow 1 + 3 × 0.1 = 1.3 times as large, and the rise from 1 to 3 brings the splash.
        Last(stage, times: 3);
        Assert.Equal(1.3f, stage.Find("fx_keep_glow").Placement.LocalScale.X, 0.001f);
        Assert.Equal("heal, keep_glow, splash", Seen(stage));
        // Fewer stacks shrink the glow to 1 + 2 × 0.1 = 1.2 and bring the snow, though the effect
        // itself goes on.
        Last(stage, times: 2);
        Assert.Equal(1.2f, stage.Find("fx_keep_glow").Placement.LocalScale.X, 0.001f);
        Assert.Equal("heal, keep_glow, splash, snow", Seen(stage));
    }

    [Fact]
    public void A_lasting_look_stays_through_a_change_of_clothes_and_riders_have_their_own()
    {
        using var stage = new Stage(Looks);
        // She has to ride before the effect begins, or the first assertion would test a change of
        // state instead of the start.
        stage.Ann.Rider = 1;
        Last(stage, times: 1);
        Assert.True(stage.Shown("fx_keep_feet"), "A rider lacks it from the start.");
        foreach (int rider in (int[])[0, 1])
        {
            stage.Ann.Rider = rider;
            stage.Ann.LookVersion++;
            // No frame has run since LookVersion rose, so this is still the glow on the old
            // figure. Fetched later, it could be the new one, and the wait below for its end would
            // not come true.
            SceneObject before = stage.Find("fx_keep_glow");
            stage.Until(() => !before.Alive && stage.Shown("fx_keep_glow"), "It goes with the old clothes.");
            stage.Host.Frame(0.02);
            Assert.True(stage.Shown("fx_keep_feet") == (rider == 1), rider == 1 ? "A rider lacks it." : "One has it on foot.");
        }
    }

    /// <summary>Whoever comes into sight with a star over his head may still be without a head.</summary>
    [Fact]
    public void A_lasting_look_finds_its_place_when_the_figure_has_come()
    {
        using var stage = new Stage(Looks);
        var bob = new WorldEntity { Uid = 2, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1 };
        // Kind 3 has nothing but the glow at the head, a place that is not there until the figure
        // has come.
        bob.Buffs[5] = new BuffInfo { BuffGuid = 5, ConfigId = 3, PileCount = 1 };
        stage.World.Entities[2] = bob;
        stage.Host.Frame(0.02);
        UnitView view = stage.Views.Single(unit => unit.Uid == 2);
        // Once in a while the figure has come by now, too.
        Assert.True(stage.Shown("fx_keep_glow"), "It waits for the figure.");
        // The height means nothing before there is a model. At his feet the glow would be near 0,
        // so a height between 1 and 2 shows that it has moved to the head.
        stage.Until(() => view.HasModel);
        stage.Host.Frame(0.02);
        stage.Host.Frame(0.02);
        float height = stage.Find("fx_keep_glow").Placement.Position.Y;
        Assert.True(height is > 1 and < 2, $"What belongs over his head is {height} metres high.");
    }

    /// <summary>A server may number the effects of each unit for itself, and reuse a number at once.</summary>
    [Fact]
    public void Lasting_looks_of_one_number_belong_to_each_who_has_them()
    {
        using var stage = new Stage(Looks);
        var bob = new WorldEntity { Uid = 2, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1 };
        stage.World.Entities[2] = bob;
        foreach (WorldEntity unit in (WorldEntity[])[stage.Ann, bob])
            unit.Buffs[5] = new BuffInfo { BuffGuid = 5, ConfigId = 1, PileCount = 1 };
        // The search starts at the object of one unit. Shown on the stage would not tell whose
        // glow it found.
        bool Glows(WorldEntity unit) => stage.Find($"unit {unit.Uid}").FindNamed("fx_keep_glow") is not null;
        stage.Until(() => Glows(stage.Ann) && Glows(bob));
        // Number 5 stays and the kind becomes 2, which has no look. His glow must go although the
        // number is still there, and hers must stay although it has the same number.
        bob.Buffs[5] = new BuffInfo { BuffGuid = 5, ConfigId = 2, PileCount = 1 };
        stage.Host.Frame(0.02);
        Assert.True(Glows(stage.Ann) && !Glows(bob), "His new one changes hers, or his old one stays.");
    }

    [Fact]
    public async Task Effects_of_one_kind_become_one_picture_and_stay_so()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var unit = new WorldEntity();
        // The row asks through the lambda each time it needs the unit, so it begins with null and
        // finds the unit once this variable is set.
        WorldEntity? known = null;
        desk.Ui.Open(new Holder(new TopHudBuffs(desk.Game(data), () => known)));
        // The row is there before the one whose effects it shows.
        desk.Frame();
        known = unit;
        // The count serves as the next number, which holds as long as nothing has been removed.
        // After a removal it can meet a number in use: with 1 to 6 left the count is 6, and Add
        // would throw.
        void Add(int kind, int pile) =>
            unit.Buffs.Add(unit.Buffs.Count, new BuffInfo { BuffGuid = unit.Buffs.Count, ConfigId = kind, PileCount = pile });
        // The pictures are awaited, as they may take some frames. The text of all labels is
        // joined, so "3" also means that no other picture shows a number.
        void Shows(int pictures, bool more, string piles)
        {
            desk.Frame();
            int Count(string name) => desk.Seen<LayoutRect>().Count(rect => rect.Object.Name == name);
            desk.Until(() => Count("BuffSelect_DragBtn") == pictures);
            Assert.Equal((more, piles),
                (Count("More") == 1, string.Concat(desk.Seen<Label>().Select(label => label.Text))));
        }

        for (int kind = 6001; kind <= 6005; kind++)
            Add(kind, 1);
        Shows(5, more: false, "");
        // Six effects with two of one kind are not joined yet, and as five places are too few,
        // four pictures and "More" appear.
        Add(6001, 3);
        Shows(4, more: true, "3");
        // The third of kind 6001 makes them one picture, and with the four other kinds that is
        // five again.
        Add(6001, 3);
        Shows(5, more: false, "3");
        // Two of the kind are left, too few to be joined anew, yet they stay one picture. Its 3 is
        // the stacks of one effect, neither the count of 2 nor the sum of 6.
        unit.Buffs.Remove(0);
        Shows(5, more: false, "3");
    }

    [Fact]
    public async Task Effects_stand_beside_each_other_wherever_a_screen_has_a_place_for_them()
    {
        GameDataStore data = await Desk.OwnAsync();
        // The icons are drawn as large as their place, whatever that will be.
        using Desk desk = Desk.With("""
            {"nodes":[{"rt":[0,0,1,1,0,0,0,0,0.5,0.5],"c":[{"t":"box","loop":[1]}]},
            {"n":"BuffSelect_DragBtn","p":0,"rt":[0,1,0,1,0,0,50,50,0,1]}]}
            """, "ui_sys_buffgroupwidget", "ui_sys_bufficon_basewidget");
        var unit = new WorldEntity { Buffs = { [1] = new BuffInfo { ConfigId = 6001 }, [2] = new BuffInfo { ConfigId = 6002 } } };
        desk.Ui.Open(new Holder(new TopHudBuffs(desk.Game(data), () => unit)));
        desk.Frame();
        // The first icon has its middle at 25, half of its width. The second is 50 and a gap of 3
        // further on, at 78.
        Assert.Equal([(25, 50), (78, 50)], desk.Layer.FindNamed("BuffSelect_DragBtn")!.Children
            .Select(icon => (icon.Rect!.Position.X, icon.Rect.Width)));
    }

    /// <summary>In the row and in the list. What comes again and again tells of its present round.</summary>
    [Theory]
    [InlineData(true, 10, 150, "25% 25% 2h30m")]
    [InlineData(true, 10, 450, "75% 75% 7h30m")]
    [InlineData(false, 10, 2550, "25% 25% 2h30m")]
    [InlineData(true, 0, 0, "100% 100% ")]
    public async Task An_effect_shows_how_much_of_its_time_is_left(bool total, int hours, int minutes, string left)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        const int Minute = 60_000;
        // Some of it is over before anybody looks.
        var info = new BuffInfo
        {
            ConfigId = 6002, IsTotalTime = total, Duration = hours * 60 * Minute,
            ExpireTime = hours == 0 ? 0 : Wording.NowMs + minutes * Minute + Minute / 2
        };
        var unit = new WorldEntity { Buffs = { [1] = info } };
        desk.Ui.Open(new Holder(new TopHudBuffs(desk.Game(data), () => unit)));
        desk.Until(() => desk.Seen<Picture>().Any(part => part.Kind == PictureKind.Filled));
        // The tap opens the list beside the row, which is why the expected text has the share
        // twice.
        desk.Tap("BuffSelect_DragBtn");
        desk.Frame();
        // The filled part covers the time that is over, so a FillAmount of 0.75 means 25% left.
        // Where no label ends in "m", FirstOrDefault gives null and nothing is added.
        Assert.Equal(left, string.Concat(desk.Seen<Picture>().Where(part => part.Kind == PictureKind.Filled)
            .Select(part => $"{100 - part.FillAmount * 100:0}% "))
            + desk.Seen<Label>().Select(label => label.Text).FirstOrDefault(text => text.EndsWith('m')));
        Reader.Look(desk);
    }

    /// <summary>
    /// Where the time is not the total, what is left is taken within rounds of 5000 ms: 12000
    /// leaves 2 seconds. At 10000 a new round has just begun, which counts as 5 and not as 0, while
    /// nothing left at all is 0.
    /// </summary>
    [Theory]
    [InlineData(true, 12000, 12)]
    [InlineData(false, 12000, 2)]
    [InlineData(false, 10000, 5)]
    [InlineData(false, 0, 0)]
    public void A_repeating_effect_counts_its_round(bool total, long left, long seconds) =>
        Assert.Equal(seconds,
            new TopHudBuff(new BuffInfo { Duration = 5000, IsTotalTime = total, ExpireTime = 50000 + left }, null!,
                BuffIconRow.None).SecondsLeft(50000));

    /// <param name="times">As often as a stack has it.</param>
    private static void Last(Stage stage, int times)
    {
        // The number is the same at each call, so a later call changes the stacks of the effect
        // that is there. The frame is needed for the stage to notice.
        stage.Ann.Buffs[5] = new BuffInfo { BuffGuid = 5, ConfigId = 1, PileCount = times };
        stage.Host.Frame(0.02);
    }

    /// <summary>
    /// The looks come in the order of this list, not in the order in which they began.
    /// </summary>
    private static string Seen(Stage stage) => string.Join(", ",
        ((string[])["heal", "keep_glow", "stack", "splash", "snow", "hit"]).Where(look => stage.Shown($"fx_{look}")));

    private static Turn HerFeetAreQuicker => Feet(Ann, QuickFeet);

    private static Turn BensFeetAreQuicker => Feet(Ben, 8);

    private static Turn HasOnlyWetSocks => HasOnly(new BuffInfo { ConfigId = 6002, SourceId = Ann, PileCount = 8 });

    private static Turn HasOnlyBensGift => HasOnly(new BuffInfo { ConfigId = 6001, SourceId = Ben, PileCount = 8 });

    /// <summary>
    /// The lambda sets the end when the turn is played. Worked out while the table is made, that
    /// second could be over long before the row has its turn.
    /// </summary>
    private static Turn HerSocksAreDryInASecond => now => HasOnly(new BuffInfo
    { ConfigId = 6002, SourceId = Ann, Duration = 8000, ExpireTime = Wording.NowMs + 1000, IsTotalTime = true })(now);

    /// <summary>
    /// The removals and the new effect travel in one message, so there is no moment between them at
    /// which she has nothing.
    /// </summary>
    private static Turn HasOnly(BuffInfo buff) => Told(MessageId.AttributeChange, new AOIAttrChange
    { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { WellFed, QuickFeet }, AddBuffs = { buff } } });

    private static Turn SheIsHungryAgain => Told(MessageId.AttributeChange,
        new AOIAttrChange { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { WellFed } } });

    private static Turn Feet(int whose, int buff) => Told(MessageId.AttributeChange, new AOIAttrChange
    {
        EntityUuid = (ulong)whose, BuffInfo = new AoIBuffInfo
        { AddBuffs = { new BuffInfo { BuffGuid = buff, ConfigId = 6005, SourceId = Ann, PileCount = 9 } } }
    });

    private static Wish End(int buff) => new(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = buff });
}
