/*
 * Checks the layouts from Screens.All, without running them, by working out where each element
 * would lie on a 1920 by 1080 canvas. Each tree is flattened once into pieces in drawing order,
 * parents before children, and the geometric tests share that list. They compare pieces for
 * overlap, contrast and place, mostly within one Group, because positions inside a row are not
 * known from the element alone. Other tests walk the element trees directly, hold them against
 * Agreement, or build small faulty trees with Kit and check the message that ScreenFile.Json
 * throws.
 */
using System.Numerics;
using System.Text;
using OrrinKRAE.Agreed;
using SkiaSharp;

namespace OrrinKRAE.Content.Tests;

/// <summary>What holds for all screens alike, however they are drawn, and what their maker refuses.</summary>
public class ScreenTests
{
    /// <summary>
    /// Filled once for the whole class and shared by the tests, so they must only read it. The
    /// first piece of each array is the root, and a later index means drawn later.
    /// </summary>
    private static readonly (string Screen, Piece[] Pieces)[] Drawn = [.. Screens.All.Select(screen =>
    {
        screen.Json();
        Element root = screen.Root;
        // A root whose anchors coincide has a size of its own; one that stretches gets the full
        // canvas. The root starts its own Group and lies at the origin.
        return (screen.Name, Piece.Draw(new(root, null, root, default,
            root.AnchorMin == root.AnchorMax ? root.Size : new Vector2(1920, 1080))).ToArray());
    })];

    /// <summary>
    /// Caches the middle pixel by picture name, so that Look renders a picture once however many
    /// pieces show it.
    /// </summary>
    private static readonly Dictionary<string, SKColor> Middles = [];

    /// <summary>A small one may sit on the edge of a larger, and several may share a place if one is seen at a time.</summary>
    [Fact]
    public void No_sign_lies_on_another() => Assert.All(Drawn, drawn => Assert.All(
        drawn.Pieces.Where(IsSign).GroupBy(piece => (piece.Parent, piece.Group)), signs => Assert.All(signs, sign =>
            Assert.All(signs, other => Assert.True(
                Vector2.Distance(sign.Middle, other.Middle) is var apart && (apart < 1 || apart > sign.Size.X * 0.4f),
                $"{drawn.Screen}: {sign.Element.Name} and {other.Element.Name} lie on one another")))));

    /// <summary>A number may stand on what the program chooses, and what stands in the middle has room at its sides.</summary>
    [Fact]
    public void No_sign_lies_on_the_words_beside_it() => Assert.All(Drawn, drawn => Assert.All(
        drawn.Pieces.Where(piece => IsSign(piece) && !Seen(piece).ContainsKey("pa")), sign => Assert.All(
            drawn.Pieces.Where(piece => piece.Has("txt") && piece.Parent == sign.Parent && piece.Group == sign.Group), words =>
                Assert.False(Seen(words)["ha"] is 1 && words.Low.X < sign.Middle.X && words.High.X > sign.Middle.X
                    && words.Low.Y < sign.High.Y && words.High.Y > sign.Low.Y,
                    $"{drawn.Screen}: {sign.Element.Name} lies on '{Seen(words)["tx"]}'"))));

    /// <summary>One may lie in another, or take its place.</summary>
    [Fact]
    public void No_button_lies_half_on_another()
    {
        foreach (var (screen, pieces) in Drawn)
        {
            Piece[] buttons = [.. pieces.Where(piece => piece.Has("btn", "tog", "input"))];
            // Take(i) pairs each button only with earlier ones, so a pair comes up once and never
            // with itself.
            var pairs = buttons.SelectMany((one, i) => buttons.Take(i).Where(one.IsSeenWith).Select(other => (one, other)));
            Assert.All(pairs, pair =>
            {
                var (one, other) = pair;
                // Clamping at zero keeps two negative extents from multiplying into a false
                // overlap when the boxes are apart on both axes.
                Vector2 shared = Vector2.Max(Vector2.Zero, Vector2.Min(one.High, other.High) - Vector2.Max(one.Low, other.Low));
                // The share is measured against the smaller button: two of 100 by 100 shifted
                // sideways by 50 share 0.5 and fail, shifted by 95 they share 0.05 and pass. If
                // both areas are zero the result is NaN, which matches neither bound and passes.
                float part = shared.X * shared.Y / MathF.Min(one.Size.X * one.Size.Y, other.Size.X * other.Size.Y);
                Assert.False(part is > 0.1f and < 0.95f, $"{screen}: {one.Element.Name} lies on {other.Element.Name}");
            });
        }
    }

    [Fact]
    public void The_cross_of_a_window_stands_at_its_upper_right()
    {
        // The picture may sit on the button itself or on a direct child; a Close_Btn with some
        // other picture is left out.
        Piece[] crosses = [.. Drawn.SelectMany(drawn => drawn.Pieces).Where(piece => piece.Element.Name == "Close_Btn"
            && piece.Element.Children.Concat([piece.Element]).SelectMany(part => part.Parts)
                .Any(part => part.Members.GetValueOrDefault("sp") is "sign_cross"))];
        // Assert.All passes on an empty collection, so this catches a renamed button or picture.
        Assert.NotEmpty(crosses);
        Assert.All(crosses, cross =>
        {
            // Y grows upwards, so High is the upper right corner.
            Vector2 corner = cross.Parent!.High;
            Assert.True(Vector2.Distance(cross.Middle, corner) < 100, $"{cross.Parent.Element.Name}: {cross.Middle} of {corner}");
        });
    }

    /// <summary>
    /// Only pieces in the root's Group that have parts are checked, and only their middles must lie
    /// inside the root. Screens without an agreement are skipped, since null == true is false.
    /// </summary>
    [Fact]
    public void What_a_panel_shows_lies_on_the_screen() => Assert.All(
        Drawn.Where(drawn => Agreement.Of(drawn.Screen)?.Is.StartsWith("panel", StringComparison.Ordinal) == true), drawn =>
            Assert.All(drawn.Pieces.Where(piece => piece.Group == drawn.Pieces[0].Group && piece.Element.Parts.Count > 0),
                piece => Assert.True(drawn.Pieces[0].Holds(piece), $"{drawn.Screen}: nobody sees {piece.Element.Name}")));

    /// <summary>
    /// A missing "nr" counts as 0. Only the first part is looked at, so the part that carries "nr"
    /// has to stay first.
    /// </summary>
    [Fact]
    public void What_lies_behind_a_window_cannot_be_pressed() => Assert.All(Drawn, drawn =>
        Assert.All(drawn.Pieces.Where(piece => piece.Element.Name == "Outside"), piece =>
            Assert.Equal(0, piece.Element.Parts[0].Members.GetValueOrDefault("nr", 0))));

    [Fact]
    public void Words_can_be_read_on_what_they_stand_on()
    {
        foreach (var (screen, pieces) in Drawn)
        {
            // Index() runs before the filter, so the numbers remain places in the drawing order
            // and can be compared with those of the texts.
            var pictures = pieces.Index().Where(piece =>
                piece.Item.Has("img") && !piece.Item.Has("gsw") && !piece.Item.Element.Hidden && !IsSign(piece.Item)).ToArray();
            foreach (var (i, text) in pieces.Index().Where(piece => piece.Item.Has("txt") && !piece.Item.Has("gsw")))
            {
                // The ground is what was drawn before the text and is either its ancestor or
                // covers its middle while visible with it. Layers are blended from the bottom up,
                // and W gathers how much is covered: two layers of alpha 0.5 give 0.5, then 0.75.
                string words = $"{screen}: '{Seen(text)["tx"]}'";
                // A button beside the words may take their place at times.
                Vector4 ground = pictures.Where(picture => picture.Index < i && (picture.Item.IsAbove(text)
                    || (picture.Item.Holds(text) && picture.Item.IsSeenWith(text) && !picture.Item.Has("btn"))))
                    .Select(picture => Look(picture.Item))
                    .Aggregate(Vector4.Zero, (below, look) => Vector4.Lerp(below, look with { W = 1 }, look.W));
                // Below half coverage the real ground is unknown, so nothing is judged. Otherwise
                // white words, of lightness 1, fail on an opaque grey of 0.8, as 0.2 is not above
                // 0.3.
                Assert.True(ground.W < 0.5f || MathF.Abs(Light(ground) - Light(Look(text))) > 0.3f,
                    $"{words} is lost on its ground");
                // The reverse case: a sibling drawn later, more than half opaque, that covers the
                // middle of the words.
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
        // Each bubble is paired with all pieces of its screen, so one text with "ha" 4 anywhere
        // decides. A screen with both kinds of bubble would therefore fail.
        var bubbles = Drawn.SelectMany(drawn => drawn.Pieces.Where(piece => piece.Has("img"))
            .Select(piece => Seen(piece).GetValueOrDefault("sp")).Where(picture => picture is "bubble" or "bubble_mine")
            .Select(picture => (Mine: picture is "bubble_mine", drawn.Pieces))).ToArray();
        Assert.NotEmpty(bubbles);
        Assert.All(bubbles, bubble => Assert.Equal(bubble.Mine,
            Array.Exists(bubble.Pieces, piece => piece.Has("txt") && Seen(piece)["ha"] is 4)));
    }

    /// <summary>Whoever reads a number in a list looks up to see what it is.</summary>
    [Fact]
    public void What_stands_over_a_column_is_what_stands_in_it()
    {
        // Lets a heading match a title that differs only in spaces or case: "Max Hp" and "MAXHP"
        // are the same.
        static string Bare(string words) => words.Replace(" ", "").ToUpperInvariant();
        // Measured from the anchor and taking the pivot to be in the middle across, so it only
        // compares elements anchored alike.
        static float Left(Element element) => element.Position.X - element.Size.X / 2;
        int lists = 0;
        Dictionary<string, ScreenFile> screens = Screens.All.ToDictionary(screen => screen.Name);
        foreach (ScreenFile screen in screens.Values)
        {
            // Finds lists through the example cell that an element names; head and column live in
            // two different screens.
            foreach (string cell in screen.Root.All().Select(element => element.Example?.Screen).OfType<string>())
            {
                screens[cell].Json();
                Element[] drawn = [.. screens[cell].Root.All()];
                // Maps each titled text of the cell to the element that fills its slot, or to null
                // if none does. A lookup gives an empty sequence for an unknown title, so ordinary
                // words need no check below.
                var columns = Agreement.Of(cell)!.Elements.Where(agreed => agreed is { List: "txt", Title.Length: > 0 })
                    .ToLookup(agreed => Bare(agreed.Title),
                        agreed => Array.Find(drawn, element => element.Slots.Contains((agreed.List, agreed.At))));
                // Both head and column must have their upper anchor at the top left, or their left
                // edges would not be measured from the same side.
                Element[] heads = [.. screen.Root.All().Where(element => element.AnchorMax == Vector2.UnitY
                    && element.Parts.Any(part => part.Members.GetValueOrDefault("tx") is string words
                        && columns[Bare(words)].Any(column => column?.AnchorMax == Vector2.UnitY)))];
                // A single match may be a chance word rather than a row of headings.
                if (heads.Length < 2)
                    continue;
                lists++;
                Assert.All(heads, head => Assert.Equal(Left(head),
                    Left(columns[Bare((string)head.Parts[0].Members["tx"])].First()!)));
            }
        }
        // Without this the test would pass if no list were recognised any more.
        Assert.NotEqual(0, lists);
    }

    /// <summary>Each sign with what it would mean if it stood on the button beside.</summary>
    [Theory]
    [InlineData("Back", "left", "right")]
    [InlineData("Next", "right", "left")]
    [InlineData("Less", "minus", "plus")]
    [InlineData("More", "plus", "minus")]
    public void What_leads_on_or_gives_more_has_that_sign_on_it(string deed, string sign, string other)
    {
        // Walks the tree and yields each element with the titles agreed for it. An agreed entry
        // with a name is matched by that name, one without by its slot.
        static IEnumerable<(string Title, Element Element)> Named(Element element, IEnumerable<AgreedElement> agreed)
        {
            AgreedElement[] own = [.. agreed.Where(one =>
                one.Name.Length > 0 ? one.Name == element.Name : element.Slots.Contains((one.List, one.At)))];
            IEnumerable<AgreedElement> inner = own.SelectMany(one => one.Inner);
            // A box starts a new scope: its children are matched against its inner entries alone,
            // so a slot number used again inside it can't hit an entry outside. Elsewhere the
            // inner entries are added to those already in reach.
            agreed = element.IsBox && own.Length > 0 ? inner : agreed.Concat(inner);
            return own.Select(one => (one.Title, element)).Concat(element.Children.SelectMany(child => Named(child, agreed)));
        }
        // The length test also makes Json run before the tree is walked. Parts without a picture
        // become "", which ends in none of the signs.
        string[] signs = [.. Screens.All.Where(screen => screen.Json().Length > 0)
            .SelectMany(screen => Named(screen.Root, Agreement.Of(screen.Name)?.Elements ?? []))
            .Where(named => named.Title == deed).SelectMany(named => named.Element.All())
            .SelectMany(element => element.Parts).Select(part => part.Members.GetValueOrDefault("sp") as string ?? "")];
        Assert.Contains(signs, picture => picture.EndsWith(sign, StringComparison.Ordinal));
        Assert.DoesNotContain(signs, picture => picture.EndsWith(other, StringComparison.Ordinal));
    }

    /// <summary>
    /// Checks one direction only: a drawn screen without an agreement doesn't fail here.
    /// </summary>
    [Fact]
    public void Every_screen_that_was_agreed_on_is_drawn() =>
        Assert.Empty(Agreement.All.Select(screen => screen.Name).Except(Drawn.Select(drawn => drawn.Screen)));

    [Fact]
    public void A_screen_that_would_not_show_is_named_with_what_is_wrong()
    {
        // Assert.Throws wants exactly this exception type, not a derived one. Cases about agreed
        // names pass the name of an agreed screen in place of the default.
        static string Fault(Element root, string screen = "ui_test") =>
            Assert.Throws<InvalidDataException>(() => new ScreenFile(screen, root).Json()).Message;

        Assert.Equal("ui_test: nothing makes the picture 'no_such' of Pic.", Fault(Kit.Group("root", Kit.Image("no_such"))));
        Assert.Equal("ui_test: the list Rows doesn't say how large its cells are.", Fault(Kit.Scroll("Rows").Part("loop")));
        Assert.Equal("ui_test: Highlight has no picture, and with that name it is never shown.",
            Fault(Kit.Shade("Highlight", 1)));
        Assert.Contains("two elements at btn 0",
            Fault(Kit.Group("root", Kit.Tap("a").Is("Close"), Kit.Tap("b").Is("Close")), "ui_sys_teampanel"));
        Assert.Equal("ui_sys_teampanel: nobody has agreed on 'Clothes', only on Close, Party",
            Fault(Kit.Group("root", Kit.Tap("a").Is("Clothes")), "ui_sys_teampanel"));
        Assert.Contains("always says 'Status'", Fault(Kit.Group("root", Kit.Title("Stats").Is("Title")), "ui_sys_rolepanel"));
    }

    [Fact]
    public void Elements_know_their_own_box_and_each_other()
    {
        Element inner = Kit.Text("in").Is("Item"), target = Kit.Group("target");
        string json = Encoding.UTF8.GetString(new ScreenFile("ui_com_itemnullnewwidget_l", Kit.Group("root",
            Kit.Group("box", inner).Box().Is("Place"), target, Kit.Group("user").Part("btn", ("g", target)))).Json());

        // The numbers fit a count from 0 in drawing order: root 0, box 1, in 2, target 3, user 4.
        // So one box points to Place, the other to Item, and the button to target.
        Assert.Contains("""{"t":"box","node":[],"rect":[1]}""", json);
        Assert.Contains("""{"t":"box","node":[],"rect":[2]}""", json);
        Assert.Contains("""{"t":"btn","g":3}""", json);
    }

    private static bool IsSign(Piece piece) => piece.Element.Parts.Any(part => part.Members.ContainsKey("pa")
        || (part.Members.GetValueOrDefault("sp") as string)?.StartsWith("sign_", StringComparison.Ordinal) == true);

    /// <summary>
    /// Throws if the piece has neither an "img" nor a "txt" part, so callers filter first. With
    /// several, the first in order counts.
    /// </summary>
    private static Dictionary<string, object> Seen(Piece piece) =>
        piece.Element.Parts.First(part => part.Kind is "img" or "txt").Members;

    /// <summary>
    /// A weighted brightness from 0 to 1 for colours in that range; the weights add up to 1 and
    /// alpha is ignored.
    /// </summary>
    private static float Light(Vector4 color) => Vector4.Dot(color, new(0.3f, 0.59f, 0.11f, 0));

    /// <summary>The colour of its middle.</summary>
    private static Vector4 Look(Piece piece)
    {
        Dictionary<string, object> seen = Seen(piece);
        // Without a colour the tint is white, which leaves the picture unchanged in the product
        // below.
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
                // The size is the anchored share of the parent plus the child's own. In a parent
                // 1920 wide, a child anchored and pivoted at 0.5 with size 200 and position 10
                // starts at 960 + 10 - 100 = 870; one stretched from 0 to 1 with size -20 is 1900
                // wide and starts at 10.
                Vector2 wide = child.AnchorMax - child.AnchorMin, size = piece.Size * wide + child.Size,
                    low = piece.Low + piece.Size * (child.AnchorMin + wide * child.Pivot) + child.Position - size * child.Pivot;
                // A row places its children itself, so each begins a new Group that its
                // descendants inherit, unless a part with "ig" takes it out of the row.
                bool placed = !row || child.Parts.Any(part => part.Members.ContainsKey("ig"));
                return Draw(new(child, piece, placed ? piece.Group : child, low, low + size));
            }).Prepend(piece);
        }

        /// <summary>
        /// True if any one of the kinds is present. It loops because a span can't be captured by a
        /// lambda.
        /// </summary>
        public bool Has(params ReadOnlySpan<string> kinds)
        {
            foreach (var (kind, _) in Element.Parts)
            {
                if (kinds.Contains(kind))
                    return true;
            }
            return false;
        }

        /// <summary>
        /// Only the other's middle has to lie strictly inside; its edges may stick out.
        /// </summary>
        public bool Holds(Piece other) => Group == other.Group && other.Middle.X > Low.X && other.Middle.Y > Low.Y
            && other.Middle.X < High.X && other.Middle.Y < High.Y;

        /// <summary>
        /// Climbs the other's parents up to the root; a piece is not above itself.
        /// </summary>
        public bool IsAbove(Piece other) => other.Parent is { } parent && (parent == this || IsAbove(parent));

        /// <summary>
        /// Symmetric, and false between an ancestor and what lies in it.
        /// </summary>
        public bool IsSeenWith(Piece other) => Group == other.Group && !IsAbove(other) && !other.IsAbove(this)
            && !IsHiddenBeside(other) && !other.IsHiddenBeside(this);

        /// <summary>
        /// Climbs from this piece to just below the nearest ancestor shared with the other, looking
        /// for a hidden element. A hidden shared ancestor doesn't count, as it hides both alike.
        /// Parent is not null here because the root is above the other, provided the ancestor
        /// checks in IsSeenWith come first.
        /// </summary>
        private bool IsHiddenBeside(Piece other) => !IsAbove(other) && (Element.Hidden || Parent!.IsHiddenBeside(other));
    }
}
