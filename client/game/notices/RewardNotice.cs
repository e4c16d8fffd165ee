/*
 * Carries the experience sums of one reward, queued only when either is positive.
 */
namespace Vantor.Client.Game;

public sealed class RewardNotice : WorldNotice
{
    public long BaseExp { get; init; }
    public long JobExp { get; init; }
}
