using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Everybody's name is read. Where two would overlap only the first of them shows: whom the player has chosen, then the nearer.
/// </summary>
public sealed class NamePlates(Camera camera)
{
    /// <summary>A name that shows gives way only to who is nearer by more than this: it must not flicker.</summary>
    private const float Kept = 1;

    private readonly List<(float Rank, UnitView Unit)> _units = [];
    private readonly List<Box> _names = [];

    public void Arrange(Dictionary<long, UnitView>.ValueCollection units, long chosen, Vector3 player, FontFace font)
    {
        _units.Clear();
        _names.Clear();
        foreach (UnitView unit in units)
            _units.Add((unit.Uid == chosen ? float.MinValue
                : Vector3.Distance(unit.Shown, player) - (unit.Plate.Named ? Kept : 0), unit));
        _units.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        foreach (var (_, unit) in _units)
            unit.Plate.Named = unit.Plate.Place(camera, font) is { } place && TryTake(place);
    }

    private bool TryTake(in Box place)
    {
        foreach (Box name in _names)
        {
            if (name.Meets(place))
                return false;
        }
        _names.Add(place);
        return true;
    }
}
