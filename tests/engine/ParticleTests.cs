/*
 * Checks particles by what can be measured from outside: the box they fill, the colours they put
 * on the screen, and whether a frame comes to an end. The tests on _scene move its clock by hand
 * and then call Frame, so a particle's age follows from the steps taken and not from real time.
 * The colour test builds its own host and window instead, because it has to read drawn pixels.
 * Clouds holds settings with the two corners expected of them, and the theory looks its case up
 * there by row.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

[Collection(WindowTests.OneAtATime)]
public class ParticleTests
{
    private readonly Scene _scene = new(new Clock());

    /// <summary>Where clouds are after a second, when the object has gone four metres to the east in the middle of it.</summary>
    public static Rows<(ParticleSettings Settings, Vector3 Least, Vector3 Most)> Clouds
    {
        get
        {
            // They stand still for long, at one point. Enough of them come to fill every direction.
            var still = new ParticleSettings { Burst = 300, Rate = 0, Speed = 0, Lifetime = 10, StartSize = 0, InWorld = false };
            // These are emitted for half a second and live 0.4 s, so the last is gone by 0.9 s and
            // nothing is left to widen the box at the end. With Loop the stream goes on, and the
            // oldest living spark has fallen 20 * 0.4² / 2 = 1.6 m.
            ParticleSettings brief = still with { Gravity = 20, Burst = 0, Rate = 100, Duration = 0.5f, Lifetime = 0.4f };
            Vector3 place = new(4, 0, 0);
            // The corners follow from one second of flight: gravity 20 gives 20 * 1² / 2 = 10 m,
            // or 2.5 m when a delay leaves half a second. Speed 3 with drag 3 gets 3 * (1 - e^-3)
            // / 3 = 0.95 m far. Random directions seldom point straight along an axis, hence 2.7
            // instead of 3 for the full sphere.
            return new()
            {
                (still, place, place),
                (still with { InWorld = true }, default, place),
                (still with { Gravity = 20 }, new(4, -10, 0), place),
                (still with { Gravity = -20 }, place, new(4, 10, 0)),
                (still with { Gravity = 20, Duration = 0.001f }, new(4, -10, 0), place),
                (still with { Speed = 3, Spread = 0 }, place, new(4, 3, 0)),
                (still with { Speed = 3, Spread = 0, Drag = 3 }, place, new(4, 0.95f, 0)),
                (still with { Speed = 3 }, new(1.3f, -2.7f, -2.7f), new(6.7f, 2.7f, 2.7f)),
                (still with { Speed = 3, Ring = true }, new(1, 0, -3), new(7, 0, 3)),
                (still with { Radius = 3, Ring = true }, new(1, 0, -3), new(7, 0, 3)),
                (still with { StartSize = 1, EndSize = 2 }, new(2, -2, -2), new(6, 2, 2)),
                (still with { Gravity = 20, StartDelay = 0.5f }, new(4, -2.5f, 0), place),
                (still with { Gravity = 20, Lifetime = 0.9f }, place, place),
                (brief, place, place),
                (brief with { Loop = true }, new(4, -1.6f, 0), place),
            };
        }
    }

    [Theory, MemberData(nameof(Clouds))]
    public void A_cloud_flies_and_falls_as_its_settings_say(Words row)
    {
        var (settings, least, most) = Clouds[row];
        var cloud = new SceneObject("cloud", _scene.Root);
        Particles sparks = cloud.Add(new Particles { Settings = settings });
        for (int i = 0; i < 100; i++)
        {
            // Half of the steps are done here, so particles that stay in the world and those that
            // follow the object end up in different places.
            if (i == 50)
                cloud.Placement.Position = new Vector3(4, 0, 0);
            _scene.Clock.Step(0.01);
            _scene.Frame();
        }
        Bounds box = sparks.WorldBounds;
        Assert.True(Vector3.Distance(least, box.Min) < 0.7f && Vector3.Distance(most, box.Max) < 0.7f,
            $"the cloud fills {box.Min} to {box.Max}, not {least} to {most}");
    }

    [Fact]
    public void A_spark_becomes_what_its_settings_say()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        eye.Object.Placement.Position = new Vector3(0, 0, -5);
        new SceneObject("spark", host.Scene.Root).Add(new Particles
        {
            Settings = new ParticleSettings
            {
                Burst = 1, Rate = 0, Speed = 0, Lifetime = 1, StartSize = 1, EndSize = 4,
                StartColor = new Color(1, 0, 0), EndColor = new Color(0, 1, 1),
            },
            Material = new Material { Shading = Shading.Particle, DoubleSided = true },
        });
        string At(float x)
        {
            Vector3 place = eye.ToScreen(new Vector3(x, 0.1f, 0));
            return DrawingTests.ColorsOf(window)((int)place.X, (int)place.Y) switch
            {
                { R: > 0.75f, G: < 0.25f, B: < 0.25f } => "red",
                { R: < 0.25f, G: > 0.75f, B: > 0.75f } => "blue-green",
                { R: 0, G: 0, B: 0 } => "nothing",
                var other => $"{other}",
            };
        }
        // A step of no time draws the spark at its birth: size 1 reaches 0.5 to the side, so 0.4
        // is red and 0.6 is empty.
        window.Step(0);
        Assert.Equal(["red", "nothing"], new[] { 0.4f, 0.6f }.Select(At));
        for (int i = 0; i < 4; i++)
            window.Step(0.225);
        // After 0.9 of its life the size is 1 + 3 * 0.9 = 3.7, which reaches 1.85 to the side. Red
        // has sunk to 0.1 while green and blue have risen to 0.9, within the limits that At sets
        // for blue-green.
        Assert.Equal(["blue-green", "nothing"], new[] { 1.7f, 2 }.Select(At));
    }

    [Fact]
    public async Task Particles_whose_time_races_still_end_their_frame()
    {
        Particles sparks = new SceneObject("sparks", _scene.Root)
            .Add(new Particles { SimulationSpeed = 1e30f, Settings = new ParticleSettings { Loop = true } });
        _scene.Clock.Step(0.016);
        // The frame runs on another thread so that an endless loop in it fails the test after 20
        // seconds instead of hanging the whole run.
        await Task.Run(_scene.Frame).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.True(sparks.Running);
    }
}
