namespace OrrinKRAE.Content;

/// <summary>All places.</summary>
public static class Country
{
    public static IReadOnlyList<Place> Places { get; } =
        [.. new[] { Harbour.Make(), Meadow.Make(), Wood.Make(), Cellar.Make() }.Select(LanternSong.Hide)];
}
