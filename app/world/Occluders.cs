using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Lets one see the player through what stands before him. It stays as a faint shape, so that its walls surprise nobody.
/// </summary>
public sealed class Occluders(MapRenderer map)
{
    private const float Chest = 1.2f, Beside = 0.5f, Left = 0.14f;

    private readonly Dictionary<Renderer, Material> _solid = [];

    public void Thin(Vector3 eye, Vector3 player)
    {
        // Another scene is on its way.
        if (map.Occluders.Count == 0)
            _solid.Clear();
        var sight = new Ray(eye, player + Vector3.UnitY * Chest - eye);
        float within = 1 - Beside / sight.Direction.Length();
        foreach (var (bounds, pieces) in map.Occluders)
        {
            bool covers = bounds.Max.Y >= player.Y + 1 && bounds.Hit(sight) < within;
            foreach (Renderer piece in pieces)
            {
                if (covers && _solid.TryAdd(piece, piece.Material))
                    piece.Material = Faint(piece.Material);
                else if (!covers && _solid.Remove(piece, out Material? solid))
                    piece.Material = solid;
            }
        }
    }

    private static Material Faint(Material solid)
    {
        Material faint = solid.Copy();
        faint.Color = solid.Color.Fade(Left);
        // A piece that only adds light would cover what is behind it, in black.
        faint.Blend ??= (Blend.SourceAlpha, Blend.OneMinusSourceAlpha);
        faint.Queue = Material.Transparent;
        return faint;
    }
}
