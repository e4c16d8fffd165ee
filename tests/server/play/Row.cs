using Google.Protobuf;

namespace OrrinKRAE.Server.Tests;

/// <summary>A message to the server. Whom or what it is about is known only in the world.</summary>
public sealed record Wished(uint Id, Func<Player, IMessage> By)
{
    public Wished(uint id, IMessage message) : this(id, _ => message)
    {
    }
}

/// <summary>How it stands, what somebody wishes, and what he then has more or less, or why it can't be.</summary>
public sealed record Deal(Action<Player> First, Wished Wish, string Change);

/// <summary>How it stands, what somebody wishes, and what he then reads.</summary>
public sealed record Told(Action<Player> First, Wished Wish, string Words);

/// <summary>Rows are known by what they are called.</summary>
public static class RowsOfTheHarbour
{
    public static void Add(this Rows<Deal> rows, string what, Action<Player> first, Wished wish, string change) =>
        rows.Add(new Deal(first, wish, change), what);

    public static void Add(this Rows<Told> rows, string words, Action<Player> first, Wished wish) =>
        rows.Add(new Told(first, wish, words), words);
}
