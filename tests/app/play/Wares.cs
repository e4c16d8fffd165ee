namespace OrrinKRAE.Mobile.Tests;

/// <summary>What the country's shops sell. Whoever makes content may change what it costs, and no test minds.</summary>
public static class Wares
{
    private static readonly GameRules Rules = Task.Run(Desk.OwnAsync).GetAwaiter().GetResult().Rules;

    public static Goods Ware(string name) =>
        Enumerable.Range(0, 100).SelectMany(Rules.GoodsOf).First(ware => Rules.NameOf(ware.Item) == name);

    /// <summary>As one reads it.</summary>
    public static string Price(string name, int count = 1) => Wording.Number(Ware(name).Price * count);
}
