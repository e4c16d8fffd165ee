/*
 * Freezes the world's clock for the tests that derive from it. World.Ticks is static, so it is
 * swapped for Now before the Harbour is built and put back in Dispose, and such tests must not run
 * beside others.
 */
namespace OrrinKRAE.Server.Tests;

/// <summary>Tests that set the world's clock or its luck run alone.</summary>
[CollectionDefinition(Name, DisableParallelization = true)]
public sealed class Alone
{
    public const string Name = "alone";
}

/// <summary>A world whose time passes when a test says so.</summary>
public abstract class InTime : IDisposable
{
    protected const int Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Town = 101;

    private readonly Func<long> _clock = World.Ticks;

    protected InTime()
    {
        World.Ticks = () => Now;
        Harbour = new Harbour();
    }

    /// <summary>
    /// Read from the real clock, since initializers run before the constructor's body; from then on
    /// it moves only when a test sets it.
    /// </summary>
    protected long Now { get; set; } = World.Now;

    protected Harbour Harbour { get; }

    protected World World => Harbour.World;

    public void Dispose()
    {
        World.Ticks = _clock;
        Harbour.Dispose();
        GC.SuppressFinalize(this);
    }

    protected Player Come(string name, float x, float z)
    {
        var character = new Character { Id = World.Store.NextId(), Account = name, Name = name, Scene = Town, X = x, Z = z };
        World.Accounts.Add(character);
        var link = new Ear(World) { Account = name };
        World.Enter(link, character);
        World.Arrive(link.Player!);
        return link.Player!;
    }
}
