using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes in an order, and what needs two.</summary>
public sealed partial class PromiseTests
{
    /// <summary>Which of his numbers grow by something, and how much.</summary>
    private string Gained(Action<Player> something)
    {
        Player player = Bring();
        int[] all = [.. Unit.Figures.Where(id => id > Attributes.Luck)];
        long[] before = [.. all.Select(player.Attribute)];
        something(player);
        return string.Join(", ", all.Zip(before, (id, old) => (id, More: player.Attribute(id) - old))
            .Where(change => change.More != 0).Select(change => $"{change.id} {change.More:+0;-0}"));
    }

    private static T Told<T>(Player player, uint id) where T : IMessage<T>, new() => Told<T>(player.Link, id);

    private static T Told<T>(GateLink link, uint id) where T : IMessage<T>, new() =>
        new MessageParser<T>(() => new T()).ParseFrom(((Ear)link).Told.GetValueOrDefault(id, []));
}
