/*
 * Plays notices of fights on a stage and checks which effects appear, where and for how long. The
 * tests share one small table of rules: a cast goes from its skill to a show and from there to
 * timed rows of effects, while bullets, hits and displays name a row directly. Time passes when a
 * test calls Frame on the stage's host, so moments are counted in frames. Ann has the id 1 and
 * stands at the origin, and BobComes adds the second player where a target is needed.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one sees of fights: the right thing, at the right place and time.</summary>
public sealed class EffectTests
{
    /// <summary>
    /// Skill 101 leads through skillshow to show 1, whose entries put rows 10, 11 and 12 at 0.5,
    /// 1.5 and 2.1. The numbers in the tests below depend on these values, so a changed row changes
    /// what they expect.
    /// </summary>
    private const string Rules = """
        {
          "skillfx": {
            "1": {"st": [0, 1, 2], "k": {"1000000": [[0.5, 2, 10], [1.5, 2, 11], [2.1, 2, 12]]}},
            "2": {"st": [0, 0, 1], "k": {"1000000": [[0, 2, 13]]}},
            "3": {"st": [0, 0, 9], "k": {"1000000": [[0, 2, 18]]}},
            "4": {"st": [0, 0, 9], "k": {"1000000": [[0, 2, 22]]}}
          },
          "skillshow": {"101": 1, "102": 2, "103": 3, "104": 4},
          "fxrow": {
            "10": {"g": [{"n": "fx_chant", "w": 1, "l": 60, "f": 2}]},
            "11": {"g": [{"n": "fx_slash", "w": 1, "l": 60, "f": 2}]},
            "12": {"g": [{"n": "fx_beam", "w": 1, "l": 60}]},
            "13": {"g": [{"n": "fx_bless", "w": 1, "b": "DGripR", "t": 1, "o": [0, 0, 2], "l": 60}]},
            "14": {"b": {"n": "fx_pebble", "t": 5, "l": 800, "hi": 200, "ar": [[90, 50, 20]]}},
            "15": {"g": [{"n": "fx_thunder", "l": 60}]},
            "16": {"g": [{"n": "fx_bless", "b": "DGripR", "t": 1, "d": 1, "l": 60}]},
            "17": {"h": {"m": 1, "tt": 0.6, "k": [0.3, 0, 0, 0], "g": [{"n": "fx_bless", "l": 0.1}]}},
            "18": {"g": [{"n": "fx_beam", "t": 3, "lb": "DHeadPoint", "l": 60, "f": 10, "am": 0.5, "as": 0.2, "lo": [1, 2, 3]}]},
            "19": {"b": {"n": "fx_pebble", "c": 1, "v": 10, "ft": 1, "ts": "DHeadPoint"}},
            "20": {"s": ["sfx_splash"], "k": {"d": 0.1}},
            "21": {"k": [0.2, 0, 5000, 21]},
            "22": {"g": [{"n": "fx_chant", "w": 1, "l": 9}, {"n": "fx_hit", "w": 2, "l": 9}, {"n": "fx_splash", "w": 3, "l": 9}]}
          }
        }
        """;

    [Fact]
    public void A_show_is_stretched_to_the_time_that_the_cast_takes()
    {
        using var stage = new Stage(Rules);
        // The first part of the show, from 0 to 1, is stretched over the 2 seconds of chanting and
        // the second, from 1 to 2, squeezed into half a second. So 0.5 becomes 1 s and 1.5 becomes
        // 2.25 s. The beam at 2.1 lies beyond the end and is not shown.
        stage.Effects.Cast(new CastNotice { SourceId = 1, SkillId = 101, ChantMs = 2000, SkillMs = 500 });
        var seen = new List<string>();
        for (int i = 1; i <= 30; i++)
        {
            stage.Host.Frame(0.1);
            seen.Add(stage.Shown("fx_chant") ? "chant"
                : stage.Shown("fx_slash") ? "slash"
                : stage.Shown("fx_beam") ? "beam" : "nothing");
        }
        // Runs of the same entry are folded into one, which leaves the order of what was seen. The
        // chant is gone before the slash comes, and the slash when the skill is over, although
        // both rows have a lifetime of 60.
        Assert.Equal(["nothing", "chant", "nothing", "slash", "nothing"], seen.Where((what, i) => i == 0 || seen[i - 1] != what));
        // Entry i is taken after i + 1 frames of 0.1 s, so 1 s is index 9 and 2.25 s is index 22.
        // One frame more is allowed for rounding.
        Assert.InRange(seen.IndexOf("chant"), 9, 10);
        Assert.InRange(seen.IndexOf("slash"), 22, 23);
    }

    [Fact]
    public void Whoever_casts_something_else_ends_what_he_had_begun()
    {
        using var stage = new Stage(Rules);
        // The chant is due after 1 s, so it shows after the 1.2 s that pass here.
        stage.Effects.Cast(new CastNotice { SourceId = 1, SkillId = 101, ChantMs = 2000, SkillMs = 500 });
        for (int i = 0; i < 12; i++)
            stage.Host.Frame(0.1);
        Assert.True(stage.Shown("fx_chant"), "He doesn't begin.");
        // The old slash would be due at 2.25 s, about 1 s from now. The 2 s that follow are long
        // enough to catch it.
        stage.Effects.Cast(new CastNotice { SourceId = 1, SkillId = 102, SkillMs = 1000 });
        for (int i = 0; i < 20; i++)
        {
            stage.Host.Frame(0.1);
            Assert.False(stage.Shown("fx_chant") || stage.Shown("fx_slash"), "What he had begun goes on.");
        }
    }

    [Fact]
    public void Each_effect_appears_at_whom_or_where_it_belongs()
    {
        using var stage = new Stage(Rules);
        BobComes(stage);
        // Row 22 holds three effects that differ in w: 1 belongs to the caster, 2 to the target
        // and 3 to the spot on the ground. The notice names a target and a spot apart from him, so
        // that the two cannot be confused.
        stage.Effects.Cast(new CastNotice
        { SourceId = 1, TargetId = 2, TargetX = -5, TargetZ = 5, SkillId = 104, SkillMs = 9000 });
        (string Name, Vector3 Place)[] places = [("Ann", Vector3.Zero), ("Bob", new(4, 0, 6)), ("the ground", new(-5, 0, 5))];
        // An effect may sit at some height or on a part of the body, so it is matched to the
        // nearest of the three places rather than to an exact point.
        string Nearest(string effect) =>
            places.MinBy(one => Vector3.Distance(one.Place, stage.Find(effect).Placement.Position)).Name;
        Assert.Equal("chant at Ann, hit at Bob, splash at the ground",
            string.Join(", ", ((string[])["chant", "hit", "splash"]).Select(effect => $"{effect} at {Nearest($"fx_{effect}")}")));
    }

    [Fact]
    public void What_follows_a_hand_begins_before_it_however_it_is_held()
    {
        using var stage = new Stage(Rules);
        // Row 13 is moved by (0, 0, 2) from the hand. That is reckoned by the way the caster faces
        // and not by the turn of the hand: at 90 degrees it becomes (2, 0, 0).
        stage.Effects.Cast(new CastNotice { SourceId = 1, SkillId = 102, SkillMs = 1000, Face = 90 });
        Vector3 way = stage.Find("fx_bless").Placement.Position - stage.View.Node("DGripR").Placement.Position;
        Assert.InRange(Vector3.Distance(way, new Vector3(2, 0, 0)), 0, 0.001f);
    }

    /// <summary>
    /// At 90 and -90 degrees of pitch, yaw and roll fall together, so a turn taken apart into
    /// angles could come back wrong. 30 degrees is the ordinary case.
    /// </summary>
    [Theory]
    [InlineData(-90)]
    [InlineData(30)]
    [InlineData(90)]
    public void What_is_turned_like_a_hand_is_so_also_when_that_points_straight_up_or_down(float pitch)
    {
        using var stage = new Stage(Rules);
        Placement hand = stage.View.Node("DGripR").Placement;
        hand.Rotation = Angles.Turn(new Vector3(pitch, 140, 20));
        stage.Effects.Display(new EffectNotice { SourceId = 1, EffectId = 16, EffectType = 2 });
        // A quaternion and its negative are the same turn, so the dot product may be 1 or -1.
        Assert.Equal(1, MathF.Abs(Quaternion.Dot(hand.Rotation, stage.Find("fx_bless").Placement.Rotation)), 0.0001f);
    }

    [Fact]
    public void Stones_fly_one_after_another_in_an_arc()
    {
        using var stage = new Stage(Rules);
        var flying = new List<int>();
        // The notice asks for two stones. At frame 40, after 0.4 s, the first is half way to z =
        // 10 and 1 aside, as its arc lies on its side and not upward.
        stage.Effects.Bullet(new BulletNotice { SourceId = 1, EffectId = 14, Split = 2, TargetPos = new Vector3(0, 0, 10) });
        SceneObject first = stage.Find("fx_pebble");
        Assert.Equal(Vector3.One, first.Placement.LocalScale);
        for (int i = 1; i <= 110; i++)
        {
            stage.Host.Frame(0.01);
            flying.Add(first.Parent?.Children.Count(child => child.Name == "fx_pebble") ?? 0);
            if (i == 40)
                Assert.InRange(Vector3.Distance(first.Placement.Position, new Vector3(-1, 0, 5)), 0, 0.01f);
        }
        // One, two, one, none: the second stone starts while the first still flies, and both are
        // gone before 1.1 s have passed.
        Assert.Equal([1, 2, 1, 0], flying.Where((count, i) => i == 0 || flying[i - 1] != count));
    }

    [Fact]
    public void What_ties_two_or_flies_to_somebody_finds_him_wherever_he_goes()
    {
        using var stage = new Stage(Rules);
        WorldEntity bob = BobComes(stage);
        UnitView view = stage.Views.Single(unit => unit.Uid == 2);
        // Read anew at each call, as Bob moves during the test.
        Vector3 Head() => view.Node("DHeadPoint").Placement.Position;
        void Near(Vector3 expected, Vector3 place) => Assert.InRange(Vector3.Distance(expected, place), 0, 0.05f);

        stage.Effects.Cast(new CastNotice { SourceId = 1, TargetId = 2, SkillId = 103, SkillMs = 9000 });
        stage.Until(() => stage.Shown("fx_beam"));
        LineStrip beam = stage.Find("fx_beam").Collect<LineStrip>()[0];
        // The first round finds Bob where he came in, the second after he has moved and his view
        // has had a second to follow. The near end stays at (1, 2, 3), the lo of row 18, because
        // Ann stands at the origin.
        for (int i = 0; i < 2; i++)
        {
            stage.Host.Frame(0.02);
            Near(new Vector3(1, 2, 3), beam.Points[0]);
            Near(Head(), beam.Points[^1]);
            // It rises between them.
            Assert.True(beam.Points[beam.Points.Count / 2].Y > (beam.Points[0].Y + Head().Y) / 2 + 0.3f);
            (bob.X, bob.Z) = (6, -5);
            for (int frame = 0; frame < 50; frame++)
                stage.Host.Frame(0.02);
        }

        stage.Effects.Bullet(new BulletNotice { SourceId = 1, TargetId = 2, EffectId = 19 });
        SceneObject pebble = stage.Find("fx_pebble");
        // He moves as soon as the stone is thrown. If it flew to his old place it would end about
        // 3 away, and 0.5 is allowed.
        bob.X = 3;
        Vector3 last = default, before = default;
        int frames = 0;
        // In the first round there is no earlier place to reckon a direction from, so the stone is
        // compared with the way to the head. After that the last two places give it.
        for (; pebble.Alive; frames++)
        {
            (before, last) = (last, pebble.Placement.Position);
            // It points where it flies.
            Near(Vector3.Normalize(frames == 0 ? Head() - last : last - before), pebble.Placement.Forward);
            stage.Host.Frame(0.02);
        }
        Assert.InRange(Vector3.Distance(last, Head()), 0, 0.5f);
        // Bob stood at (6, -5) when it was thrown, about 7.8 away along the ground. At a speed of
        // 10 that is 0.78 s or 39 frames, and his later step aside does not shorten it to the 29
        // of the nearer place.
        Assert.InRange(frames, 35, 45);

        // Of whoever leaves, the place remains for a while; without the one who holds it, it is over.
        Vector3 end = beam.Points[^1];
        stage.World.Entities.Remove(2);
        stage.Host.Frame(0.02);
        stage.Host.Frame(0.02);
        Near(end, beam.Points[^1]);
        stage.World.Entities.Remove(1);
        stage.Host.Frame(0.02);
        stage.Host.Frame(0.02);
        Assert.False(stage.Shown("fx_beam"), "The beam stays when the one who holds it has left.");
    }

    /// <summary>Others only see it.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void A_blow_that_falls_three_times_is_seen_as_often_and_shakes_the_view_of_whoever_strikes(long source, bool shakes)
    {
        using var stage = new Stage(Rules);
        Vector3 Eye() => stage.Sight.Cam.Object.Placement.LocalPosition;
        for (int i = 0; i < 50; i++)
            stage.Host.Frame(0.1);
        // Five seconds have passed by now, so the camera's own settling is not taken for shaking.
        Vector3 rest = Eye();
        // Three blows spread over the 0.6 of row 17 come 0.2 s apart, and each effect lives 0.1 s,
        // so there is a gap between them.
        stage.Effects.Hit(new DamageNotice { SourceId = source, TargetId = 1, ShowPoint = 17, Split = 3 });
        var seen = new List<bool>();
        float farthest = 0;
        for (int i = 0; i < 50; i++)
        {
            seen.Add(stage.Shown("fx_bless"));
            stage.Host.Frame(0.02);
            farthest = MathF.Max(farthest, Vector3.Distance(rest, Eye()));
        }
        // Keeps the frames in which the effect newly appears. Ten frames are 0.2 s, so dividing by
        // 10 numbers the blows 0, 1 and 2.
        Assert.Equal([0, 1, 2], Enumerable.Range(0, 50).Where(i => seen[i] && (i == 0 || !seen[i - 1])).Select(i => i / 10));
        Assert.Equal(shakes, farthest > 0.01f);
    }

    [Fact]
    public void What_shakes_the_view_leaves_it_alone_for_a_while_then()
    {
        using var stage = new Stage(Rules);
        // The eye has come to rest.
        for (int i = 0; i < 50; i++)
            stage.Host.Frame(0.1);
        // Asks for the shake and tells whether the eye left its place within the next second.
        bool Shakes()
        {
            stage.Effects.Display(new EffectNotice { SourceId = 1, EffectId = 21, EffectType = 3 });
            Vector3 rest = stage.Sight.Cam.Object.Placement.LocalPosition;
            float farthest = 0;
            for (int i = 0; i < 50; i++)
            {
                stage.Host.Frame(0.02);
                farthest = MathF.Max(farthest, Vector3.Distance(rest, stage.Sight.Cam.Object.Placement.LocalPosition));
            }
            return farthest > 0.01f;
        }
        // Row 21 holds 5000, a rest of five seconds. The second try comes after 1 s and is
        // refused, the third after 1 + 1 + 4 = 6 s and is granted.
        Assert.True(Shakes(), "It doesn't shake at all.");
        Assert.False(Shakes(), "It shakes again after a second in place of five.");
        for (int i = 0; i < 40; i++)
            stage.Host.Frame(0.1);
        Assert.True(Shakes(), "It never shakes again.");
    }

    [Fact]
    public void What_sounds_is_heard()
    {
        using var stage = new Stage(Rules);
        float[] heard = new float[Mixer.Rate];
        // The test mixes the samples itself, so no loudspeaker is needed. It asks for the sound
        // again in each round until one sample is not zero.
        stage.Until(() =>
        {
            stage.Effects.Display(new EffectNotice { SourceId = 1, EffectId = 20, EffectType = 4 });
            stage.Mixer.Mix(heard);
            return heard.Any(sample => sample != 0);
        }, "One hears nothing.");
    }

    /// <summary>He may be in another place by then.</summary>
    [Fact]
    public void Nothing_of_a_fight_is_left_when_he_is_brought_elsewhere()
    {
        using var stage = new Stage(Rules);
        stage.Effects.Display(new EffectNotice { EffectId = 11, EffectType = 2, TargetPos = new Vector3(3, 0, 3) });
        stage.Effects.Bullet(new BulletNotice { SourceId = 1, EffectId = 14, TargetPos = new Vector3(0, 0, 10) });
        Assert.Equal(["fx_slash", "fx_pebble"], Left());
        // This one is still being read.
        stage.Effects.Display(new EffectNotice { EffectId = 15, EffectType = 2, TargetPos = new Vector3(3, 0, 3) });
        stage.Effects.Clear();
        bool there = false;
        // The test asks for the same model and waits until it has come. By then the cleared effect
        // has had its chance to turn up late, so an empty result means something.
        stage.Models.RequestModel("fx_thunder", _ => there = true);
        stage.Until(() => there);
        Assert.Empty(Left());

        IEnumerable<string> Left() => ((string[])["fx_slash", "fx_pebble", "fx_thunder"]).Where(stage.Shown);
    }

    /// <summary>
    /// Waits until both views have their models, since the nodes that effects hold on to belong to
    /// these. The entity returned is the one in the world, so a test moves Bob by setting its X and
    /// Z.
    /// </summary>
    private static WorldEntity BobComes(Stage stage)
    {
        WorldEntity bob = stage.World.Entities[2] =
            new WorldEntity { Uid = 2, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, X = 4, Z = 6 };
        stage.Until(() => stage.Views.Count == 2 && stage.Views.All(unit => unit.HasModel));
        return bob;
    }
}
