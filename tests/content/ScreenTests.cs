using System.Numerics;
using OrrinKRAE.Agreed;
using SkiaSharp;

namespace OrrinKRAE.Content.Tests;

/// <summary>What holds for all screens alike, however they are drawn.</summary>
public class ScreenTests
{
    private static readonly (string Screen, Piece[] Pieces)[] Drawn = [.. Screens.All.Select(screen =>
    {
        screen.Json();
        Element root = screen.Root;
        return (screen.Name, Piece.Draw(new(root, null, root, default,
            root.AnchorMin == root.AnchorMax ? root.Size : new Vector2(1920, 1080))).ToArray());
    })];

    private static readonly Dictionary<string, SKColor> Middles = [];

    /// <summary>A small one may sit on the edge of a larger, and several may share a place if one is seen at a time.</summary>
    [Fact]
    public void No_sign_lies_on_another() => Assert.All(Drawn, drawn => Assert.All(
        drawn.Pieces.Where(IsSign).GroupBy(piece => (piece.Parent, piece.Group)), signs => Assert.All(signs, sign =>
            Assert.All(signs, other => Assert.True(
                Vector2.Distance(sign.Middle, other.Middle) is var apart && (apart < 1 || apart > sign.Size.X * 0.4f),
                $"{drawn.Screen}: {sign.Element.Name} and {other.Element.Name} lie on one another")))));

    /// <summary>One may lie in another, or take its place.</summary>
    [Fact]
    public void No_button_lies_half_on_another()
    {
        foreach (var (screen, pieces) in Drawn)
        {
            Piece[] buttons = [.. pieces.Where(piece => piece.Has("btn", "tog", "input"))];
            var pairs = buttons.SelectMany((one, i) => buttons.Take(i).Where(one.IsSeenWith).Select(other => (one, other)));
            Assert.All(pairs, pair =>
            {
                var (one, other) = pair;
                Vector2 shared = Vector2.Max(Vector2.Zero, Vector2.Min(one.High, other.High) - Vector2.Max(one.Low, other.Low));
                float part = shared.X * shared.Y / MathF.Min(one.Size.X * one.Size.Y, other.Size.X * other.Size.Y);
                Assert.False(part is > 0.1f and < 0.95f, $"{screen}: {one.Element.Name} lies on {other.Element.Name}");
            });
        }
    }

    [Fact]
    public void The_cross_of_a_window_stands_at_its_upper_right()
    {
        Piece[] crosses = [.. Drawn.SelectMany(drawn => drawn.Pieces).Where(piece => piece.Element.Name == "Close_Btn"
            && piece.Element.Children.Concat([piece.Element]).SelectMany(part => part.Parts)
                .Any(part => part.Members.GetValueOrDefault("sp") is "sign_cross"))];
        Assert.NotEmpty(crosses);
        Assert.All(crosses, cross =>
        {
            Vector2 corner = cross.Parent!.High;
            Assert.True(Vector2.Distance(cross.Middle, corner) < 100, $"{cross.Parent.Element.Name}: {cross.Middle} of {corner}");
        });
    }

    [Fact]
    public void What_a_panel_shows_lies_on_the_screen() => Assert.All(
        Drawn.Where(drawn => Agreement.Of(drawn.Screen)?.Is.StartsWith("panel", StringComparison.Ordinal) == true), drawn =>
            Assert.All(drawn.Pieces.Where(piece => piece.Group == drawn.Pieces[0].Group && piece.Element.Parts.Count > 0),
                piece => Assert.True(drawn.Pieces[0].Holds(piece), $"{drawn.Screen}: nobody sees {piece.Element.Name}")));

    [Fact]
    public void What_lies_behind_a_window_cannot_be_pressed() => Assert.All(Drawn, drawn =>
        Assert.All(drawn.Pieces.Where(piece => piece.Element.Name == "Outside"), piece =>
            Assert.Equal(0, piece.Element.Parts[0].Members.GetValueOrDefault("nr", 0))));

    [Fact]
    public void Words_can_be_read_on_what_they_stand_on()
    {
        foreach (var (screen, pieces) in Drawn)
        {
            var pictures = pieces.Index().Where(piece =>
                piece.Item.Has("img") && !piece.Item.Has("gsw") && !piece.Item.Element.Hidden && !IsSign(piece.Item)).ToArray();
            foreach (var (i, text) in pieces.Index().Where(piece => piece.Item.Has("txt") && !piece.Item.Has("gsw")))
            {
                string words = $"{screen}: '{Seen(text)["tx"]}'";
                // A button beside the words may take their place at times.
                Vector4 ground = pictures.Where(picture => picture.Index < i && (picture.Item.IsAbove(text)
                    || (picture.Item.Holds(text) && picture.Item.IsSeenWith(text) && !picture.Item.Has("btn"))))
                    .Select(picture => Look(picture.Item))
                    .Aggregate(Vector4.Zero, (below, look) => Vector4.Lerp(below, look with { W = 1 }, look.W));
                Assert.True(ground.W < 0.5f || MathF.Abs(Light(ground) - Light(Look(text))) > 0.3f,
                    $"{words} is lost on its ground");
                Assert.True(!pictures.Any(picture => picture.Index > i && picture.Item.Parent == text.Parent
                    && picture.Item.Holds(text) && !picture.Item.Has("btn") && Look(picture.Item).W > 0.5f),
                    $"{words} lies under a picture");
            }
        }
    }

    /// <summary>What one has said oneself stands at the right.</summary>
    [Fact]
    public void One_knows_his_own_words_by_their_colour()
    {
        var bubbles = Drawn.SelectMany(drawn => drawn.Pieces.Where(piece => piece.Has("img"))
            .Select(piece => Seen(piece).GetValueOrDefault("sp")).Where(picture => picture is "bubble" or "bubble_mine")
            .Select(picture => (Mine: picture is "bubble_mine", drawn.Pieces))).ToArray();
        Assert.NotEmpty(bubbles);
        Assert.All(bubbles, bubble => Assert.Equal(bubble.Mine,
            Array.Exists(bubble.Pieces, piece => piece.Has("txt") && Seen(piece)["ha"] is 4)));
    }

    private static bool IsSign(Piece piece) => piece.Element.Parts.Any(part => part.Members.ContainsKey("pa")
        || (part.Members.GetValueOrDefault("sp") as string)?.StartsWith("sign_", StringComparison.Ordinal) == true);

    private static Dictionary<string, object> Seen(Piece piece) =>
        piece.Element.Parts.First(part => part.Kind is "img" or "txt").Members;

    private static float Light(Vector4 color) => Vector4.Dot(color, new(0.3f, 0.59f, 0.11f, 0));

    /// <summary>The colour of its middle.</summary>
    private static Vector4 Look(Piece piece)
    {
        Dictionary<string, object> seen = Seen(piece);
        Vector4 tint = seen.GetValueOrDefault("col") is float[] color ? new(color) : Vector4.One;
        if (seen.GetValueOrDefault("sp") is not string name)
            return tint;
        if (!Middles.TryGetValue(name, out SKColor middle))
        {
            using SKBitmap picture = ScreenPictures.Files.First(file => Path.GetFileName(file.File) == name).Make();
            Middles[name] = middle = picture.GetPixel(picture.Width / 2, picture.Height / 2);
        }
        return tint * new Vector4(middle.Red, middle.Green, middle.Blue, middle.Alpha) / byte.MaxValue;
    }

    /// <summary>An element and where it lies, from the lower left.</summary>
    /// <param name="Group">The outermost element that is placed by the same drawing: whoever stands in a row is not.</param>
    private sealed record Piece(Element Element, Piece? Parent, Element Group, Vector2 Low, Vector2 High)
    {
        public Vector2 Size => High - Low;
        public Vector2 Middle => (Low + High) / 2;

        /// <summary>It and all in it, as they are drawn one after another.</summary>
        public static IEnumerable<Piece> Draw(Piece piece)
        {
            bool row = piece.Has("vlg", "hlg", "glg");
            return piece.Element.Children.SelectMany(child =>
            {
                Vector2 wide = child.AnchorMax - child.AnchorMin, size = piece.Size * wide + child.Size,
                    low = piece.Low + piece.Size * (child.AnchorMin + wide * child.Pivot) + child.Position - size * child.Pivot;
                bool placed = !row || child.Parts.Any(part => part.Members.ContainsKey("ig"));
                return Draw(new(child, piece, placed ? piece.Group : child, low, low + size));
            }).Prepend(piece);
        }

        public bool Has(params ReadOnlySpan<string> kinds)
        {
            foreach (var (kind, _) in Element.Parts)
            {
                if (kinds.Contains(kind))
                    return true;
            }
            return false;
        }

        public bool Holds(Piece other) => Group == other.Group && other.Middle.X > Low.X && other.Middle.Y > Low.Y
            && other.Middle.X < High.X && other.Middle.Y < High.Y;

        public bool IsAbove(Piece other) => other.Parent is { } parent && (parent == this || IsAbove(parent));

        public bool IsSeenWith(Piece other) => Group == other.Group && !IsAbove(other) && !other.IsAbove(this)
            && !IsHiddenBeside(other) && !other.IsHiddenBeside(this);

        private bool IsHiddenBeside(Piece other) => !IsAbove(other) && (Element.Hidden || Parent!.IsHiddenBeside(other));
    }
}
