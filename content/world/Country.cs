namespace OrrinKRAE.Content;

/// <summary>All places.</summary>
public static class Country
{
    public static IReadOnlyList<Place> Places { get; } =
        [.. new[] { Harbour.Make(), Meadow.Make(), Wood.Make(), Cellar.Make() }.Select(LanternSong.Hide)];

    /// <summary>The place where somebody stands, or where a named point is.</summary>
    public static Place With(long spot) =>
        Places.FirstOrDefault(place => place.Points.ContainsKey(spot) || place.Stands.Exists(stand => stand.Npc == spot))
            ?? throw new InvalidDataException($"The data names the spot {spot}, but no place has it.");
}
