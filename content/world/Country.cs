namespace OrrinKRAE.Content;

/// <summary>All places.</summary>
public static class Country
{
    public static IReadOnlyList<Place> Places { get; } = [Harbour.Make(), Meadow.Make(), Wood.Make(), Cellar.Make()];
}
