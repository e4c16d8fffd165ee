using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Decides whose name is read: whom the player has chosen, whom a quest wants, his own, and who is near. No name lies on
/// another one or under what the screen shows, and those of the near ones not across somebody else's head.
/// </summary>
public sealed class NamePlates(Screen screen, Camera camera)
{
    private const int Chosen = 0, Wanted = 1, Own = 2, Near = 3, Far = 4;

    /// <summary>A name that shows keeps its place before those that are a little nearer: it must not flicker.</summary>
    private const float Kept = 1.5f;

    /// <summary>Metres from one floor to the next.</summary>
    private const float Storey = 1.5f;

    /// <summary>What the screen covers is asked for one unit in so many.</summary>
    private const int Turns = 8;

    private readonly List<(float Rank, UnitView Unit)> _candidates = [];
    private readonly List<(Box Place, UnitView Unit)> _heads = [];
    private readonly List<Box> _names = [];
    private int _turn;

    /// <summary>The player's own figure: no other name lies across it.</summary>
    private Box _self;

    /// <param name="player">Where he stands whose number is <paramref name="self"/>.</param>
    public void Arrange(Dictionary<long, UnitView>.ValueCollection units, long self, long chosen, Vector3 player,
        Predicate<WorldEntity>? wanted, NavGrid? grid, FontFace font)
    {
        _candidates.Clear();
        _heads.Clear();
        _names.Clear();
        _turn = (_turn + 1) % Turns;
        foreach (UnitView unit in units)
        {
            if (unit.Entity.Kind != WorldEntity.Monster && unit.HeadOn(camera) is { } head)
            {
                _heads.Add((head, unit));
                if (unit.Uid == self)
                    _self = head with { Bottom = head.Bottom - head.Height };
            }
            float rank = unit.Uid == chosen ? Chosen
                : unit.Uid == self ? Own
                : wanted?.Invoke(unit.Entity) == true ? Wanted
                : IsBelow(unit, player, grid) ? Far : Near + Distance(unit, player);
            if (rank < Far && unit.Entity is not { Kind: WorldEntity.Monster, Dead: true })
                _candidates.Add((rank, unit));
            else
                unit.Plate.Named = false;
        }
        _candidates.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        foreach (var (rank, unit) in _candidates)
        {
            if ((unit.Uid + _turn) % Turns == 0)
                FindRoom(unit, rank, font);
            Box place = unit.Plate.Place(camera, font) ?? default;
            unit.Plate.Named = place != default && !unit.Plate.Covered && IsFree(place, unit, rank >= Near);
            if (unit.Plate.Named)
                _names.Add(place);
        }
    }

    /// <summary>Under the bridge on which the player stands nobody sees whose name that is.</summary>
    private static bool IsBelow(UnitView unit, Vector3 player, NavGrid? grid) =>
        grid?.WalkHeight(unit.Shown.X, unit.Shown.Z, player.Y) - unit.Shown.Y > Storey;

    /// <summary>As a part of how far one reads such a name.</summary>
    private static float Distance(UnitView unit, Vector3 player)
    {
        float reach = unit.IsPortal ? 30 : unit.Entity.IsGathering ? 5 : unit.Entity.Kind switch
        {
            WorldEntity.Npc => 12,
            WorldEntity.Player => 10,
            _ => 8,
        };
        return (Vector3.Distance(unit.Shown, player) - (unit.Plate.Named ? Kept : 0)) / reach;
    }

    /// <summary>A name that matters moves aside when it is covered, or would cover the player.</summary>
    private void FindRoom(UnitView unit, float rank, FontFace font)
    {
        foreach (float aside in (ReadOnlySpan<float>)[0, 0.6f, -0.6f])
        {
            unit.Plate.Aside = aside;
            unit.Plate.Covered = unit.Plate.Place(camera, font) is { } place
                && ((rank != Own && _self.Meets(place)) || IsCovered(place));
            if (rank >= Own || !unit.Plate.Covered)
                return;
        }
    }

    private bool IsCovered(in Box place)
    {
        float middle = place.Center.Y;
        return place.Left < 0 || place.Right > camera.PixelSize.X || place.Top > camera.PixelSize.Y
            || screen.Covers(place.Center)
            || screen.Covers(new Vector2(place.Left, middle)) || screen.Covers(new Vector2(place.Right, middle));
    }

    private bool IsFree(in Box place, UnitView unit, bool modest)
    {
        foreach (Box name in _names)
        {
            if (name.Meets(place))
                return false;
        }
        foreach (var (head, other) in _heads)
        {
            if (modest && other != unit && head.Meets(place))
                return false;
        }
        return true;
    }
}
