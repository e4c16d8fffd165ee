/*
 * Checks the names, life bars and target rings that WorldView gives to units. Each test fills a
 * WorldState, calls Sync and reads the result from the views or the scene; where heights matter,
 * it first waits for the models, which arrive later than the views. The largest test also asks
 * which names give way in a crowd and whom a tap on a name picks. All tests read creatures and
 * people from _data.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Names over heads, and the bars below them.</summary>
public sealed class NameTests : IAsyncLifetime
{
    private GameDataStore _data = null!;

    /// <summary>
    /// The test runner awaits this before each test, on a new instance, so _data is set by the time
    /// a test reads it.
    /// </summary>
    public async Task InitializeAsync() => _data = await Desk.OwnAsync();

    public Task DisposeAsync() => Task.CompletedTask;

    [Theory]
    [InlineData(WorldEntity.Monster, 3001, "Moss Hog  Lv.1", "Moss Hog")]
    [InlineData(WorldEntity.Npc, 2001, "Captain Brindle", "Captain Brindle")]
    [InlineData(WorldEntity.Player, 2001, "Ann", "Ann")]
    public void Only_creatures_in_the_world_wear_their_level_in_the_name(int kind, long template, string shown, string bare)
    {
        // Every case carries the name "Ann" and level 1. Only the player shows that name, even
        // with an Npc's template; the others take theirs from the template, and the monster alone
        // adds the level.
        var entity = new WorldEntity { Kind = kind, TemplateId = template, Name = "Ann", Level = 1 };
        Assert.Equal((shown, bare), (WorldView.NameOf(entity, _data), WorldView.BareNameOf(entity, _data)));
    }

    [Fact]
    public void Whoever_gets_a_new_name_wears_it_at_once()
    {
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        // The entity is kept at hand as well as in the world, so that a new Name reaches the view
        // with the next Sync.
        WorldEntity ann = world.Entities[1] = new WorldEntity { Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000 };
        foreach (string name in (string[])["Ann", "Anna"])
        {
            ann.Name = name;
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            // Single also makes sure that the old label does not hang beside the new one.
            Assert.Equal(name, desk.Host.Scene.Root.Collect<WorldText>().Single().Text);
        }
    }

    [Fact]
    public void The_bar_over_a_head_is_the_life_that_is_left()
    {
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        WorldEntity hog = world.Entities[2] = new WorldEntity
        {
            Uid = 2, Kind = WorldEntity.Monster, TemplateId = 3001, MaxHp = 100, Sp = 60, MaxSp = 80
        };
        (float Width, float Left) With(long life)
        {
            hog.Hp = life;
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            Placement bar = view.Views.Single().Object.Collect<MeshRenderer>().Last(part => part.Object.Name == "hp")
                .Object.Placement;
            // The bar is placed by its middle, so its left edge is the middle less half the width.
            // A bar 1 wide around 0 begins at -0.5; at 30 of 100 it is 0.3 wide and its middle
            // must move to -0.35 for the same edge.
            return (bar.LocalScale.X, bar.LocalPosition.X - bar.LocalScale.X / 2);
        }
        var (whole, left) = With(100);
        var (hurt, begins) = With(30);
        Assert.Equal(whole * 0.3f, hurt, 0.001f);
        Assert.Equal(left, begins, 0.001f);
    }

    [Fact]
    public void Everybody_has_a_name_but_none_lies_on_that_of_who_is_chosen_or_nearer()
    {
        // Hurt is 18, the last of the nine in the crowd. With 40 of 100 life he must show his bar
        // even when his name has given way, which is why he is added to the expected bars below.
        const int Self = 1, Far = 2, Hog = 3, Crowd = 10, Hurt = Crowd + 8;
        using var desk = new Desk();
        // As large as a camera takes it to be before anything is drawn.
        desk.Host.Input.ScreenSize = new Vector2(1280, 720);
        desk.Host.WorldFont = new FontFace("Quicksand Medium", "Quicksand");
        var view = new WorldView(desk.Host) { Zoom = 24 };
        var world = new WorldState(() => 0) { SelfId = Self };
        void Add(int uid, int kind, long template, float x, float z) =>
            world.Entities[uid] =
                new WorldEntity { Uid = uid, Kind = kind, TemplateId = template, Name = $"Who {uid}", X = x, Z = z };
        Add(Self, WorldEntity.Player, 1000, 0, 0);
        Add(Far, WorldEntity.Npc, 2001, 8, 11.5f);
        Add(Hog, WorldEntity.Monster, 3001, -7, -4);
        // A square of three by three, only 0.8 apart, where names are bound to get in each other's
        // way. The first stands at (2, 2), nearest to Self, and the last at (3.6, 3.6).
        for (int i = 0; i < 9; i++)
            Add(Crowd + i, WorldEntity.Player, 1000, 2 + i % 3 * 0.8f, 2 + i / 3 * 0.8f);
        (world.Entities[Hurt].Hp, world.Entities[Hurt].MaxHp) = (40, 100);
        List<UnitView> Named(long chosen)
        {
            // Sixty frames of 0.05 give names 3 seconds to come and go before they are judged.
            for (int i = 0; i < 60; i++)
            {
                desk.Host.Frame(0.05);
                view.Sync(world, _data, Vector3.Zero, chosen, 0);
            }
            return [.. view.Views.Where(unit => unit.Plate.Named)];
        }
        // This first call also creates the views. Without it the wait below would look at an empty
        // list and end at once.
        Named(0);
        // How high a name stands is known with the model.
        desk.Until(() => view.Views.All(unit => unit.HasModel));

        // Nobody, then the nearest, the middle and the farthest of the crowd.
        foreach (long chosen in (long[])[0, Crowd, Crowd + 4, Crowd + 8])
        {
            List<UnitView> named = Named(chosen);
            // The first set must be contained in the second, so others may be named too. With
            // nobody chosen the nearest of the crowd keeps his name; otherwise the chosen one
            // does, however many stand before him.
            Assert.Superset(new HashSet<long> { Self, Far, Hog, chosen == 0 ? Crowd : chosen },
                named.Select(unit => unit.Uid).ToHashSet());
            // The ring lies under the chosen unit alone, and under none when chosen is 0.
            Assert.Equal(chosen == 0 ? [] : [chosen], view.Views
                .Where(unit => unit.Object.FindNamed("target ring")?.ActiveInTree == true).Select(unit => unit.Uid));
            // Nobody takes another one's full life for that of the name beside it.
            Assert.Equal(named.Where(unit => unit.Entity.Kind == WorldEntity.Player).Select(unit => unit.Uid).Append(Hurt)
                .Distinct().Order(), view.Views.Where(unit => unit.Object.FindNamed("hp")?.ActiveInTree == true)
                .Select(unit => unit.Uid).Order());
            // Each place meets itself, so a count above one means that it overlaps another.
            Box[] places = [.. named.Select(unit => unit.Plate.Place(view.Cam, desk.Host.WorldFont)!.Value)];
            Assert.DoesNotContain(places, place => places.Count(other => other.Meets(place)) > 1);
            // Whoever taps a name means whose it is, whoever stands behind it.
            Assert.Equal(named.Select(unit => unit.Uid), places.Select(place => view.PickUnit(place.Center, 0, finger: true)));
        }
    }

    [Theory]
    [InlineData(3001)]
    [InlineData(3009)]
    public void A_name_hangs_right_above_a_head_however_high_that_is(int creature)
    {
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster, TemplateId = creature };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        // While there is no view yet, SingleOrDefault gives null, which does not match the
        // pattern, and the wait goes on.
        desk.Until(() => view.Views.SingleOrDefault() is { HasModel: true });
        UnitView unit = view.Views.Single();
        // Measured from the top of the loaded model rather than a fixed height: a head at 1.1
        // allows a name between 1.3 and 1.8.
        float head = PlayerLook.RoomOf(unit.Model!)!.Value.Max.Y, name = unit.Plate.Object.Placement.Position.Y;
        Assert.True(name - head is > 0.2f and < 0.7f, $"The head is {head} metres high, and the name {name}.");
    }
}
