/*
 * Sets up a world whose clock stands at 0 and whose player is 7.
 */
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>The player's company.</summary>
public class SocialStateTests
{
    private const int Self = 7;
    private readonly WorldState _world = new(() => 0) { SelfId = Self };

    private SocialState Social => _world.Social;
}
