/*
 * Puts one player entity into a world and runs its view and effects on the calling thread. The
 * constructor loads the game data, sets Host.Tick to sync the view before the effects tick, then
 * waits for the player's model and for a list of effect models. Until is what drives the frames,
 * so a test changes World or Effects and then waits through Until, Find or Shown for what should
 * appear.
 */
using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann alone in the world, without a window. It must be put away before the test ends: until then this thread belongs to it.
/// </summary>
internal sealed class Stage : IDisposable
{
    /// <param name="rules">How effects look.</param>
    public Stage(string rules)
    {
        Task<GameDataStore> data = GameDataStore.LoadAsync(Host.Files);
        Until(() => data.IsCompleted);
        var view = new WorldView(Host);
        Effects = new EffectPlayer(view, GameRules.Parse(rules), new SoundPlayer(Host, Mixer), () => 1, Host.Clock);
        World.Entities[1] = Ann;
        Host.Tick = () =>
        {
            // Result doesn't block here, because the wait above has already seen the task
            // complete. A failed load would throw at this point.
            view.Sync(World, data.Result, Vector3.Zero, 0, 0);
            Effects.Tick();
        };
        Until(() => view.Views.Any(unit => unit.HasModel));
        (Sight, View, Views, Models) = (view, view.Views.Single(), view.Views, view.Models);
        foreach (string name in (string[])["fx_chant", "fx_slash", "fx_bless", "fx_heal", "fx_keep_glow", "fx_keep_feet",
            "fx_stack", "fx_pebble", "fx_beam", "fx_splash", "fx_snow", "fx_hit"])
        {
            bool there = false;
            view.Models.RequestModel(name, _ => there = true);
            Until(() => there);
        }
    }

    public Host Host { get; } = new(new ContentFiles(ServerFixture.Content, "none"), new Settings(null));

    public Mixer Mixer { get; } = new();

    public EffectPlayer Effects { get; }

    public WorldState World { get; } = new(() => 0) { SelfId = 1 };

    public WorldEntity Ann { get; } =
        new() { Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 2, Name = "Ann" };

    public WorldView Sight { get; }

    public UnitView View { get; }

    public IReadOnlyCollection<UnitView> Views { get; }

    public ModelLibrary Models { get; }

    public void Dispose() => Host.Dispose();

    public SceneObject Find(string name)
    {
        Assert.True(Shown(name), $"One doesn't see {name}.");
        return Host.Scene.Root.FindNamed(name)!;
    }

    public bool Shown(string name)
    {
        SceneObject? found = Host.Scene.Root.FindNamed(name);
        // If nothing is found, the left side is null, and null != 0 is true, so a missing object
        // passes and Shown returns false. Only an object that is there but scaled to nothing
        // fails.
        Assert.True(found?.Placement.World.GetDeterminant() != 0, $"{name} has no size.");
        return found is not null;
    }

    public void Until(Func<bool> condition, string? otherwise = null,
        [CallerArgumentExpression(nameof(condition))] string awaited = "")
    {
        // The condition is asked before the first frame and once more after the loop, so it must
        // give the same answer when asked twice.
        for (var waited = Stopwatch.StartNew(); !condition() && waited.Elapsed < Visitor.Patience;)
        {
            Host.Frame(0.001);
            Thread.Sleep(1);
        }
        Assert.True(condition(), otherwise ?? $"This never comes: {awaited}.");
    }
}
