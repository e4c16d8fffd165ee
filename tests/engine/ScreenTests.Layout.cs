/*
 * Checks where screen elements end up and which parts of them are drawn. Elements are hung under
 * _root, and a test that depends on automatic layout calls _host.Frame before it reads Corners,
 * since groups and fitters place things during the frame. Tests of visibility call _host.Draw and
 * take the number of quads from DrawOver, with a small clipping hole through which one spot is
 * seen at a time. Coordinates grow to the right and upward, so a higher y means nearer to the top.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

// Where elements stand, and how much of them is there.
public sealed partial class ScreenTests
{
    /// <summary>Groups that are three cells wide and high, how many children each has, and who is seen where.</summary>
    public static readonly Rows<(LayoutGroup Group, int Children, string Seen)> Groups = new()
    {
        (new GridGroup(), 5, "123/45./..."),
        (new GridGroup { StartCorner = 1 }, 5, "321/.54/..."),
        (new GridGroup { StartCorner = 2 }, 5, "45./123/..."),
        (new GridGroup { StartCorner = 3 }, 5, ".54/321/..."),
        (new GridGroup { StartAxis = 1 }, 5, "14./25./3.."),
        (new GridGroup { StartAxis = 1, StartCorner = 3 }, 5, ".3./52./41."),
        (new GridGroup { Alignment = 6 }, 5, ".../123/45."),
        (new GridGroup { Limit = GridLimit.Columns, Alignment = 2 }, 5, ".12/.34/.5."),
        (new GridGroup { Limit = GridLimit.Rows }, 5, "123/45./..."),
        (new GridGroup { Spacing = new Vector2(100, 0) }, 4, "1.2/3.4/..."),
        (new GridGroup { Spacing = new Vector2(0, 100), Alignment = 6 }, 4, "123/.../4.."),
        (new GridGroup { Padding = new Padding(100, 0, 0, 0) }, 4, ".12/.34/..."),
        (new LineGroup(), 2, "12./.../..."),
        (new LineGroup { Reverse = true }, 2, "21./.../..."),
        (new LineGroup { Spacing = 100 }, 2, "1.2/.../..."),
        (new LineGroup { Alignment = 8 }, 2, ".../.../.12"),
        (new LineGroup { Padding = new Padding(0, 0, 100, 0) }, 3, ".../123/..."),
        (new LineGroup { Axis = 1, Alignment = 1 }, 2, ".1./.2./..."),
        (new LineGroup { Axis = 1, Reverse = true, Alignment = 6 }, 2, ".../2../1.."),
    };

    [Theory, MemberData(nameof(Groups))]
    public void Whatever_belongs_to_a_group_stands_in_its_order(Words row)
    {
        // The picture reads from the top row down, with a digit for a child and a dot for an empty
        // cell. Alignment counts through the nine places from the upper left, so 6 is the lower
        // left and 8 the lower right. Spacing of 100 takes up a whole cell, which is why only two
        // children fit beside each other then.
        var (group, children, seen) = Groups[row];
        LayoutRect place = Add(_root, 0, 0, 300, 300);
        place.Object.Add(group);
        char[] cells = ".../.../...".ToCharArray();
        LayoutRect[] all = [.. Enumerable.Range(0, children).Select(i => LayoutRect.Make($"{i + 1}", place.Object))];
        _host.Frame(0.016);
        foreach (LayoutRect one in all)
        {
            // Half the sum of two opposite corners is the middle, and another hundredth of that
            // counts in cells of 100.
            Vector2 middle = (one.Corners.A + one.Corners.C) / 200;
            // Rows are counted from the top but y from the bottom, and a row takes four characters
            // with its slash. A middle at (50, 250) gives column 0 and y 2, thus (2 - 2) * 4 + 0 =
            // 0, the first character.
            cells[(2 - (int)middle.Y) * 4 + (int)middle.X] = one.Object.Name[0];
        }
        Assert.Equal(seen, new string(cells));
    }

    /// <summary>Which corners of a picture are there when three tenths of it are filled.</summary>
    [Theory]
    [InlineData(FillMethod.Horizontal, "lower left, upper left", "lower right, upper right")]
    [InlineData(FillMethod.Vertical, "lower left, lower right", "upper left, upper right")]
    [InlineData(FillMethod.Radial90, "upper left", "upper right", "lower right", "lower left")]
    [InlineData(FillMethod.Radial180, "lower left", "upper left", "upper right", "lower right")]
    [InlineData(FillMethod.Radial360, "lower left", "lower right", "upper right", "upper left")]
    public void A_picture_is_filled_from_where_it_begins(FillMethod method, params string[] origins)
    {
        // Each string names the corners expected for the fill origin of the same index. Straight
        // filling of 0.3 covers 30 of 100 units, so points at 15 are in and those at 85 are out.
        // Round filling covers 27, 54 or 108 degrees, which takes in just one of the four points.
        int drawn = 0;
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        // Only one point of it is seen at a time.
        LayoutRect hole = Add(_root, 0, 0, 1, 1), place = Add(hole, 0, 0, 100, 100);
        // Without the clip the whole picture would be drawn at every position, and the count of
        // quads would say nothing about a single point.
        hole.Object.Add<RectClip>();
        Picture picture = place.Object.Add(new Picture { Kind = PictureKind.Filled, FillMethod = method, FillAmount = 0.3f });
        bool Shows(int x, int y)
        {
            // Moving the picture by the negative of a point brings that point under the hole at
            // the origin.
            place.Position = new Vector2(-x, -y);
            _host.Draw();
            return drawn > 0;
        }
        for (int origin = 0; origin < origins.Length; origin++)
        {
            picture.FillOrigin = origin;
            Assert.Equal(origins[origin], string.Join(", ", new[] { ("lower left", 15, 15), ("lower right", 85, 15),
                ("upper left", 15, 85), ("upper right", 85, 85) }.Where(at => Shows(at.Item2, at.Item3)).Select(at => at.Item1)));
        }
    }

    [Fact]
    public void A_text_stands_in_the_middle_of_its_place_whatever_has_changed()
    {
        LayoutRect place = Add(_root, 0, 0, 400, 200), other = Add(_root, 0, 0, 9, 9);
        place.Object.Add(new SizeFitter { Height = Fit.Preferred });
        Label label = place.Object.Add(new Label
        {
            Style = new TextStyle { Font = Font, Size = 20, AlignX = AlignX.Center, AlignY = AlignY.Middle }
        });
        // The changes pile up, so each is checked on top of those before it. The fitter has to be
        // set free before the height is set to 300, because until then it fits the height to the
        // text.
        foreach (Action change in (Action[])[() => label.Text = "Hello", () => label.Text = "Good morning",
            () => label.Style = label.Style with { Size = 30 }, () => place.SetSize(0, 600),
            () => place.Object.Get<SizeFitter>()!.Height = Fit.Free, () => place.SetSize(1, 300),
            () => label.Margins = new Vector4(20, 0, 60, 0)])
        {
            change();
            // Something else on the screen makes all be measured again.
            for (int i = 0; i < 2; i++)
            {
                // The second turn brings back the first state, so a result that drifts from one
                // measuring to the next is caught as well.
                other.Object.Active = !other.Object.Active;
                _host.Frame(0.016);
                Letter first = label.Layout.Letters[0], last = label.Layout.Letters[^1];
                TextLayout.Line line = Assert.Single(label.Layout.Lines);
                Assert.Equal((label.Text.Length, label.Style.Size), (label.Layout.Letters.Count, first.Size));
                // Letters are placed from the left margin on, so the middle is half of what the
                // margins leave. In the last case that is (600 - 20 - 60) / 2 = 260.
                Assert.Equal((place.Width - label.Margins.X - label.Margins.Z) / 2, (first.X + last.X + last.Width) / 2, 0.5f);
                Assert.Equal(place.Height / 2, line.Top + line.Height / 2, 0.5f);
            }
        }
    }

    /// <summary>However it hangs on its parent.</summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.5f, 0.5f, 0.5f)]
    [InlineData(0.25f, 0, 1)]
    public void What_grows_is_centred_or_pinned_stands_where_that_says(float pivot, float from, float to)
    {
        // The parent reaches from (100, 100) to (900, 700). The rows vary pivot and anchors, from
        // a single anchor point to anchors stretched over the whole parent, and the results below
        // have to be the same for all of them.
        LayoutRect parent = Add(_root, 100, 100, 800, 600), place = LayoutRect.Make("place", parent.Object);
        (place.AnchorMin, place.AnchorMax, place.Pivot, place.Position, place.SizeDelta) =
            (new Vector2(from), new Vector2(to), new Vector2(pivot, 1 - pivot), new Vector2(30, 40), new Vector2(20, 10));
        Vector2 Middle() => (place.Corners.A + place.Corners.C) / 2;
        Vector2 upperLeft = place.Corners.B;
        place.Grow(0, 300);
        place.Grow(1, 200);
        // Growing must leave the upper left corner where it was, whatever the pivot. The distance
        // is rounded because the way through anchors and pivot leaves small errors in floating
        // point.
        Assert.Equal((new Vector2(300, 200), 0), (place.Size, MathF.Round(Vector2.Distance(upperLeft, place.Corners.B), 2)));
        place.Centre();
        Assert.Equal((new Vector2(300, 200), new Vector2(500, 400)), (place.Size, Middle()));
        // The middle, and not a corner of the element, comes to lie on the chosen point of the
        // parent: the lower right one is (900, 100).
        place.Pin(Vector2.UnitX, default);
        Assert.Equal((new Vector2(300, 200), new Vector2(900, 100)), (place.Size, Middle()));
        // Stretch changes the anchors and with them what the size is measured against, so Pin has
        // to set a plain size of 50 again.
        place.Stretch().Pin(Vector2.UnitY, new Vector2(50));
        Assert.Equal((new Vector2(50), new Vector2(100, 700)), (place.Size, Middle()));
    }

    [Fact]
    public void A_list_closes_up_when_one_of_it_goes_away_and_follows_its_order()
    {
        LayoutRect row = Add(_root, 0, 0, 500, 100);
        row.Object.Add(new LineGroup());
        LayoutRect[] all = [.. Enumerable.Range(0, 4).Select(i => LayoutRect.Make($"{i}", row.Object))];
        _host.Frame(0.016);
        // Destroyed, hung elsewhere and switched off are three ways of leaving a row. After each
        // of them the last element must move up by one width of 100, from 300 down to 0.
        foreach (Action go in (Action[])[all[0].Object.Destroy, () => all[1].Object.SetParent(_root.Object),
            () => all[2].Object.Active = false])
        {
            float before = all[3].Corners.A.X;
            go();
            _host.Frame(0.016);
            Assert.Equal(before - 100, all[3].Corners.A.X);
        }
        // The returning element is added at the end. The one switched off is still a child but
        // takes no room, so only the last element stands before it, and it starts at 100.
        all[1].Object.SetParent(row.Object);
        _host.Frame(0.016);
        Assert.Equal(100, all[1].Corners.A.X);
        all[1].Object.SiblingIndex = 0;
        _host.Frame(0.016);
        Assert.Equal(0, all[1].Corners.A.X);
    }

    [Fact]
    public void An_element_goes_before_and_behind_the_others_as_it_is_told()
    {
        SceneObject[] all = [.. "abcd".Select(name => LayoutRect.Make($"{name}", _root.Object).Object)];
        // The index is the place that the element has afterwards among its siblings. One beyond
        // the end, such as 9, puts it last and doesn't throw.
        foreach (var (place, order) in new[] { (1, "adbc"), (0, "dabc"), (2, "abdc"), (9, "abcd") })
        {
            all[3].SiblingIndex = place;
            Assert.Equal(order, string.Concat(_root.Object.Children.Select(child => child.Name)));
        }
    }

    [Fact]
    public void A_text_keeps_off_the_edges_as_far_as_it_is_told()
    {
        int drawn = 0;
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        LayoutRect hole = Add(_root, 0, 0, 100, 100), place = Add(hole, 0, 0, 400, 400);
        hole.Object.Add<RectClip>();
        Label label = place.Object.Add(new Label
        {
            Text = "M", Style = new TextStyle { Font = Font, Size = 60 }
        });
        // Margins go left, top, right, bottom. In the first case the letter begins at x = 210 and
        // hangs down from y = 400 - 110 = 290, which is field (2, 2). In the second it ends at x =
        // 400 - 210 = 190 and stands on y = 110, which is field (1, 1).
        foreach (var (margins, x, y, seen) in new[]
        {
            (new Vector4(210, 110, 0, 0), AlignX.Left, AlignY.Top, (2, 2)),
            (new Vector4(0, 0, 210, 110), AlignX.Right, AlignY.Bottom, (1, 1)),
        })
        {
            (label.Margins, label.Style) = (margins, label.Style with { AlignX = x, AlignY = y });
            var fields = new List<(int, int)>();
            for (int i = 0; i < 16; i++)
            {
                // The sixteen fields of 100 are brought under the hole one after another, row by
                // row from the bottom. A letter that reached over an edge would be seen in two
                // fields and fail the comparison.
                place.Position = new Vector2(i % 4, i / 4) * -100;
                _host.Draw();
                if (drawn > 0)
                    fields.Add((i % 4, i / 4));
            }
            Assert.Equal([seen], fields);
        }
    }
}
