using System.Numerics;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed partial class GameDataStore
{
    public sealed class SceneInfo(object? row)
    {
        /// <summary>The file of its walk grid.</summary>
        public string Nav { get; } = Str(row, "nav");
        public string Name { get; } = Str(row, "name");

        /// <summary>The package with its ground and houses.</summary>
        public string Resource { get; } = Str(row, "res");
    }

    public sealed class NpcInfo(object? row)
    {
        public string Name { get; } = Str(row, "n");
        public int Level { get; } = Int(row, "l");
        public int Type { get; } = Int(row, "t");
        public int SubType { get; } = Int(row, "s");
        public string Model { get; } = Str(row, "m");
        public float ModelRatio { get; } = (float)Number(row, "r", 1);

        public bool IsPortal => Type == 2 && SubType == 3;
    }

    public sealed class JobInfo(object? row)
    {
        public string Name { get; init; } = Str(row, "n");
        public int NormalAttack { get; } = (int)Number(row, "a", SharedRules.PlainAttack);

        /// <summary>In metres, when the attack itself names no range.</summary>
        public float Reach { get; } = (float)Number(row, "r", 3);
        public string BodyMale { get; } = Str(row, "mb");
        public string BodyFemale { get; } = Str(row, "mg");
    }

    /// <summary>A piece of clothing: the slot it fills, and its model for either sex.</summary>
    public sealed record Appearance(int Slot, string Male, string Female);

    /// <summary>A scene's map picture and the piece of the world it shows.</summary>
    public sealed class MinimapInfo
    {
        public string Image { get; init; } = "";

        /// <summary>The world point at the picture's centre.</summary>
        public Vector3 Pos { get; init; }
        public Vector3 Right { get; init; }
        public Vector3 Up { get; init; }

        /// <summary>Half of the metres that the picture's height covers.</summary>
        public float HalfHeight { get; init; }
        public float Aspect { get; init; } = 1;

        /// <summary>Where on the picture a world point lies; the picture goes from 0 to 1 both ways.</summary>
        public Vector2 Uv(Vector3 point)
        {
            Vector3 way = point - Pos;
            return new Vector2(Vector3.Dot(way, Right) / (2 * HalfHeight * Aspect), Vector3.Dot(way, Up) / (2 * HalfHeight))
                + new Vector2(0.5f);
        }

        /// <summary>The world point, at a given height, under a point of the picture.</summary>
        public Vector3 World(Vector2 uv, float y)
        {
            float a = (uv.X - 0.5f) * 2 * HalfHeight * Aspect;
            float b = (uv.Y - 0.5f) * 2 * HalfHeight;
            return new Vector3(Pos.X + Right.X * a + Up.X * b, y, Pos.Z + Right.Z * a + Up.Z * b);
        }
    }
}
