/*
 * Drives a Host that has no window, so that layout, pointer handling and drawing can be checked by
 * numbers alone. The constructor fixes a screen of 1920 by 1080, adds the layer on which
 * rectangles are built and runs a first frame; xUnit makes a new instance for each test, so no
 * host is shared between tests. Input is set on the host first and takes effect in the frame that
 * follows, which is why Press, Move and Release each end with one. Results are read from
 * rectangles, component state, counters in callbacks or the number of quads drawn.
 */
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

/// <summary>Screens without a window: what is pressed and dragged, and where things stand.</summary>
public sealed partial class ScreenTests : IDisposable
{
    private static readonly FontFace Font = new("DejaVu Sans", "DejaVu Sans");

    private readonly Host _host = new(new ContentFiles("none", "none"), new Settings(null));
    private readonly LayoutRect _root;

    public ScreenTests()
    {
        // One unit is one pixel.
        _host.Input.ScreenSize = new Vector2(1920, 1080);
        _root = _host.Screen.AddLayer("layer", 1);
        _host.Frame(0.016);
        // Nothing is awaited here, and the test runner needs its thread.
        SynchronizationContext.SetSynchronizationContext(null);
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Rectangles_stand_where_their_anchors_say()
    {
        LayoutRect parent = Add(_root, 0, 0, 1000, 400);
        LayoutRect child = LayoutRect.Make("child", parent.Object);
        (child.AnchorMin, child.AnchorMax, child.Pivot, child.Position, child.SizeDelta) =
            (new(0.25f, 0), new(0.75f, 1), new(0.5f), new(10, 0), new(-20, -40));

        // Across, the anchors span 250 to 750 of the parent's 1000, and SizeDelta takes 20 from
        // those 500, which leaves 480. The pivot stands in the middle at 500, moved by 10 to 510,
        // so the left edge is 510 - 240 = 270. Upward it is 400 - 40 = 360 about 200, so the lower
        // edge is 20.
        Assert.Equal((new Vector2(480, 360), new Vector2(270, 20)), (child.Size, child.World.Translation));
        // Mirroring turns the rectangle within its own place: corner A changes sides, from 270 to
        // 270 + 480 = 750.
        child.Mirrored = true;
        Assert.Equal(new Vector2(750, 20), child.Corners.A);
        parent.Position += new Vector2(100, 0);
        Assert.Equal(new Vector2(850, 20), child.Corners.A);
        // The scale is the smaller of width / 1920 and height / 1080, here 960 / 1920 = 0.5, and
        // the layer's size is the window's divided by it.
        _host.Input.ScreenSize = new Vector2(960, 1080);
        _host.Frame(0.016);
        // A narrow window: the same units in half the pixels, and twice the height.
        Assert.Equal((0.5f, new Vector2(1920, 2160)), (_host.Screen.Scale, _root.Size));
        // Now the height decides: 540 / 1080 = 0.5, so the width in units doubles to 3840.
        _host.Input.ScreenSize = new Vector2(1920, 540);
        _host.Frame(0.016);
        Assert.Equal((0.5f, new Vector2(3840, 1080)), (_host.Screen.Scale, _root.Size));
    }

    [Fact]
    public void Groups_and_fitters_settle_in_one_pass()
    {
        // The height of 10 is only a start: the SizeFitter puts the group's preferred height in
        // its place.
        LayoutRect column = Add(_root, 0, 500, 300, 10);
        column.Object.Add(new LineGroup
        {
            Axis = 1, Spacing = 10, Padding = new Padding(20, 20, 5, 5), Controls = (true, true), Expands = (true, false)
        });
        column.Object.Add(new SizeFitter { Height = Fit.Preferred });
        // A ground that is stretched is as large as what stands on it.
        var ground = new Sprite { Texture = new Texture(1, 1), Size = new Vector2(500), Border = new Vector4(8) };
        column.Object.Add(new Picture { Kind = PictureKind.Sliced, Sprite = ground });
        Label text = LayoutRect.Make("text",
            column.Object).Object.Add(new Label { Style = new TextStyle { Font = Font, Size = 20 } });
        text.Text = "A text that is much too long for one line of this narrow column, and so it takes several.";
        LayoutRect box = LayoutRect.Make("box", column.Object);
        box.Object.Add(new LayoutElement { Preferred = new Vector2(50, 40) });
        _host.Frame(0.016);

        int lines = text.Layout.Lines.Count;
        Assert.True(lines is >= 3 and <= 6, $"The text takes {lines} lines.");
        // Of the 300 across, padding takes 20 on either side, which leaves 260.
        Measures("The text's width", text.Object.Rect!.Width, 260);
        Measures("The box's width", box.Width, 260);
        Measures("The box's height", box.Height, 40);
        // The 60 are 40 for the box, 10 of spacing and 5 of padding above and below. The text's
        // part is reckoned from the font's own LineHeight, so no measure of a certain font is
        // written down here.
        Measures("The column's height", column.Height, lines * Font.LineHeight * 20 + 60);
        // An inactive child gives up its spacing along with its height, so only the 10 of padding
        // remain around the text.
        box.Object.Active = false;
        _host.Frame(0.016);
        Measures("The column's height without the box", column.Height, text.Object.Rect.Height + 10);

        static void Measures(string side, float length, float expected) =>
            Assert.True(MathF.Abs(length - expected) < 1, $"{side} is {length} in place of {expected}.");
    }

    [Fact]
    public void Cells_without_a_size_lie_on_one_another()
    {
        // No number of cells without a size fills a row of 300, so dividing by the cell gives
        // nothing usable; the children must still get a definite place, the same for both.
        LayoutRect grid = Add(_root, 0, 0, 300, 300);
        grid.Object.Add(new GridGroup { Cell = Vector2.Zero });
        LayoutRect first = LayoutRect.Make("first", grid.Object), second = LayoutRect.Make("second", grid.Object);
        _host.Frame(0.016);
        Assert.Equal((Vector2.Zero, first.World), (second.Size, second.World));
    }

    [Fact]
    public void Cells_leave_the_spare_room_beside_them_to_whoever_wants_it()
    {
        // The grid asks for 200 of the 500 and takes no more; the other child has a flexible share
        // and so gets the 300 that are over.
        LayoutRect row = Add(_root, 0, 0, 500, 100);
        row.Object.Add(new LineGroup { Controls = (true, true) });
        LayoutRect cells = LayoutRect.Make("cells", row.Object), rest = LayoutRect.Make("rest", row.Object);
        cells.Object.Add(new GridGroup { Limit = GridLimit.Columns });
        LayoutRect.Make("cell", cells.Object);
        rest.Object.Add(new LayoutElement { Flexible = Vector2.One });
        _host.Frame(0.016);
        Assert.Equal((200, 300), (cells.Width, rest.Width));
    }

    /// <summary>
    /// 5 is raised to Least and 40 lowered to Most, while 12.4 lies between them and is only
    /// rounded.
    /// </summary>
    [Theory]
    [InlineData(5, 10)]
    [InlineData(12.4f, 12)]
    [InlineData(40, 30)]
    public void A_slider_keeps_between_its_ends_and_to_whole_numbers(float said, float kept)
    {
        var slider = new Slider { Least = 10, Most = 30, WholeNumbers = true };
        slider.Value = said;
        Assert.Equal(kept, slider.Value);
    }

    /// <summary>
    /// The parts follow from the finger at (150, 180) on a square that reaches from 100 to 300:
    /// (150 - 100) / 200 = 0.25 from the left and 0.75 from the right, (180 - 100) / 200 = 0.4 from
    /// below and 0.6 from above.
    /// </summary>
    [Theory]
    [InlineData(SliderDirection.LeftToRight, 0.25f)]
    [InlineData(SliderDirection.RightToLeft, 0.75f)]
    [InlineData(SliderDirection.BottomToTop, 0.4f)]
    [InlineData(SliderDirection.TopToBottom, 0.6f)]
    public void A_slider_follows_the_finger_from_whichever_end_it_begins(SliderDirection direction, float part)
    {
        LayoutRect track = Add(_root, 100, 100, 200, 200), fill = LayoutRect.Make("fill", track.Object).Stretch(),
            handle = LayoutRect.Make("handle", track.Object).Stretch();
        (track.Pivot, track.Position) = (new Vector2(0.5f), new Vector2(200));
        track.Object.Add(new Picture());
        var slider = track.Object.Add(new Slider { Direction = direction, Fill = fill, Handle = handle, Least = 10, Most = 30 });
        // The press lands far from the place that is compared below, so the test passes only if
        // the slider also follows the later move.
        Press(290, 110);
        Move(150, 180);
        Release(150, 180);
        Assert.Equal(10 + 20 * part, slider.Value, 0.001f);
        // The handle is under the finger, and what is filled ends there.
        int axis = direction < SliderDirection.BottomToTop ? 0 : 1;
        float finger = axis == 0 ? 150 : 180;
        // The handle has no extent along the axis, so its opposite corners A and C share one
        // coordinate there.
        Assert.Equal((finger, finger), (handle.Corners.A[axis], handle.Corners.C[axis]));
        // A fill that begins at the left or the bottom meets the finger with its far corner C, one
        // that begins at the right or the top with its near corner A. Its length is 50 for
        // LeftToRight and 150 for RightToLeft.
        Assert.Equal((finger, part * 200),
            (slider.Direction is SliderDirection.LeftToRight or SliderDirection.BottomToTop
                ? fill.Corners.C[axis] : fill.Corners.A[axis], fill.Size[axis]));
    }

    [Fact]
    public void The_mark_of_a_toggle_stays_hidden_when_its_picture_comes_late()
    {
        int drawn = 0;
        // DrawOver runs within Draw and is handed the painter, so drawn holds the quads counted up
        // to that moment.
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        Toggle toggle = _root.Object.Add<Toggle>();
        Picture mark = Add(_root, 0, 0, 50, 50).Object.Add(new Picture { Enabled = false });
        // The toggle is off when it gets its mark, and the mark is itself disabled then. Enabling
        // the mark afterwards must not show it; that is left to On.
        toggle.Check = mark;
        mark.Enabled = true;
        _host.Draw();
        Assert.Equal(0, drawn);
        toggle.On = true;
        _host.Draw();
        Assert.Equal(1, drawn);
    }

    [Fact]
    public void A_picture_and_its_mirror_image_reach_from_edge_to_edge()
    {
        int drawn = 0;
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        // The square sprite keeps its proportions and is 100 wide in a place of 400, clear of the
        // strip of 50 that the clip lets through, so no quad is left. Mirrored, picture and image
        // together reach the sides of the place, and one quad shows in the strip.
        LayoutRect edge = Add(_root, 0, 0, 50, 100);
        edge.Object.Add<RectClip>();
        Picture picture = Add(edge, 0, 0, 400, 100).Object.Add(new Picture
        {
            Sprite = new Sprite { Texture = new Texture(1, 1), Size = new Vector2(100) }, KeepAspect = true
        });
        _host.Draw();
        Assert.Equal(0, drawn);
        picture.Mirror = Mirroring.Horizontal;
        _host.Draw();
        Assert.Equal(1, drawn);
    }

    [Fact]
    public void What_lies_beside_a_picture_lengthcut_off_where_that_keeps_its_proportions()
    {
        int drawn = 0;
        _host.DrawOver = (painter, _) => drawn = painter.Quads;
        // With its proportions kept, the shape is a square of 100 within the 400, and the child at
        // the left end lies outside it. Stretched over the whole frame, the shape takes the child
        // in. Show is false, so the shape adds no quad of its own to the count.
        LayoutRect frame = Add(_root, 0, 0, 400, 100);
        Picture shape = frame.Object.Add(new Picture { Sprite = Sprite.Of(new Texture(1, 1)), KeepAspect = true });
        frame.Object.Add(new ShapeClip { Show = false });
        Add(frame, 0, 0, 100, 100).Object.Add(new Picture());
        _host.Draw();
        Assert.Equal(0, drawn);
        shape.KeepAspect = false;
        _host.Draw();
        Assert.Equal(1, drawn);
    }

    [Fact]
    public void A_press_goes_to_the_front_and_ends_where_it_began()
    {
        int back = 0, front = 0;
        Button behind = Add(_root, 0, 0, 400, 400).Object.Add(new Picture()).Object.Add<Button>();
        behind.OnClick(() => back++);
        LayoutRect cover = Add(_root, 100, 100, 100, 100);
        cover.Object.Add(new Picture());
        cover.Object.Add<Button>().OnClick(() => front++);

        // The first tap meets the cover, which was added later and lies in front; the second meets
        // only the button behind.
        Tap(150, 150);
        Tap(50, 50);
        // Away from the button, and onto another one.
        Press(150, 150);
        Release(50, 50);
        Assert.Equal((1, 1), (back, front));
        // A destroyed rectangle may still be written to but takes no finger, so the next tap
        // reaches the button behind and back becomes 2. Once that button is not interactable, the
        // last tap changes nothing.
        cover.Object.Destroy();
        cover.Position = Vector2.One;
        Tap(150, 150);
        behind.Interactable = false;
        Tap(150, 150);
        Assert.Equal((2, 1), (back, front));
        // The finger has been lifted, so after another frame pointer 0 is over nothing.
        _host.Frame(0.016);
        Assert.False(_host.Screen.Pointers.IsOver(0));
    }

    /// <summary>
    /// A tap takes two frames of 0.016 s, so the second click at a place follows within a few
    /// hundredths of a second. The button at 50 takes the pair as one order; CountsEach makes two
    /// steps of it at 150.
    /// </summary>
    [Fact]
    public void A_double_click_on_a_button_lengthone_click_unless_each_of_them_counts()
    {
        int orders = 0, steps = 0;
        Button Make(float x, Action clicked)
        {
            Button button = Add(_root, x, 0, 90, 90).Object.Add(new Picture()).Object.Add<Button>();
            button.OnClick(clicked);
            return button;
        }
        Make(0, () => orders++);
        Make(100, () => steps++).CountsEach = true;
        foreach (int x in (int[])[50, 50, 150, 150])
            Tap(x, 50);
        Assert.Equal("1 order, 2 steps", $"{orders} order, {steps} steps");
    }

    /// <summary>Each by itself, or all that lie in a group at once.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_cannot_be_used_hears_no_finger(bool inGroup)
    {
        string heard = "";
        SceneObject Place(float x)
        {
            LayoutRect place = Add(_root, x, 0, 90, 90);
            place.Object.Add(new Picture());
            return place.Object;
        }
        Button button = Place(0).Add<Button>();
        Toggle toggle = Place(100).Add<Toggle>();
        Slider slider = Place(200).Add<Slider>();
        LayoutRect words = Add(_root, 300, 0, 90, 90);
        InputField field = words.Object.Add(new InputField
        {
            TextLabel = LayoutRect.Make("text", words.Object).Stretch().Object
                .Add(new Label { Style = new TextStyle { Font = Font } }),
        });
        button.OnClick(() => heard += "button ");
        toggle.OnChange(_ => heard += "toggle ");
        // Taps the middle of the four places, at x = 45, 145, 245 and 345, and names those that
        // answered. The text and the slider are set back first, so that a second call shows only
        // its own effects.
        string Use()
        {
            (heard, slider.Value) = ("", 0);
            for (int x = 45; x < 400; x += 100)
                Tap(x, 45);
            return heard + (slider.Value > 0 ? "slider " : "") + (field.Focused ? "field" : "");
        }

        Assert.Equal("button toggle slider field", Use());
        // The first round left the field focused, and Use would report it again without a tap
        // having reached it.
        field.Unfocus();
        // The group stands on the root, above all four in the tree, and switches off what lies
        // below it.
        if (inGroup)
            _root.Object.Add(new AlphaGroup { Interactable = false });
        else
            button.Interactable = toggle.Interactable = slider.Interactable = field.Interactable = false;
        Assert.Equal("", Use());
    }

    [Fact]
    public void Five_fingers_are_five_and_none_lengthleft_when_the_window_loses_them()
    {
        var pressed = new List<Probe>();
        for (int i = 0; i < 5; i++)
        {
            LayoutRect place = Add(_root, i * 100, 0, 90, 90);
            place.Object.Add(new Picture());
            pressed.Add(place.Object.Add<Probe>());
        }
        // The five presses are set before a single frame, so that frame has to deal with each
        // finger and not just with the latest.
        for (int i = 0; i < 5; i++)
            _host.Input.Press(i, new Vector2(i * 100 + 45, 45));
        _host.Frame(0.016);
        Assert.All(Enumerable.Range(0, 5), finger => Assert.True(_host.Screen.Pointers.IsOver(finger)));
        foreach (int way in (int[])[100, 200])
        {
            for (int i = 0; i < 5; i++)
                _host.Input.Move(i, new Vector2(i * 100 + 45, way + i));
            _host.Frame(0.016);
        }
        // Each finger goes from y = 45 to 200 + i in two steps. The deltas add up to the whole
        // way, 155 + i, so the step that begins the drag is not lost to the handler.
        Assert.Equal([(true, 155f), (true, 156f), (true, 157f), (true, 158f), (true, 159f)],
            pressed.Select(probe => (probe.Held, probe.Way.Y)));

        // Losing the focus ends each press without a lifted finger: Held goes back to false, and
        // no click comes of it.
        _host.Input.LoseFocus();
        _host.Frame(0.016);
        Assert.All(pressed, probe => Assert.False(probe.Held));
        Assert.All(pressed, probe => Assert.Equal(0, probe.Clicks));
    }

    [Fact]
    public void A_drag_that_begins_on_a_button_moves_the_list_and_stays_in_it()
    {
        int clicks = 0;
        LayoutRect list = Add(_root, 0, 0, 200, 300), content = LayoutRect.Make("content", list.Object);
        list.Object.Add(new TouchArea());
        (content.AnchorMin, content.AnchorMax, content.Pivot, content.SizeDelta, content.Position) =
            (Vector2.UnitY, Vector2.One, Vector2.UnitY, new Vector2(0, 900), Vector2.Zero);
        // The content hangs from the list's top edge, 900 high in a view of 300, so Position.Y
        // runs from 0 at the top to 900 - 300 = 600 at the bottom.
        ScrollView scroll =
            list.Object.Add(new ScrollView { Content = content, Viewport = list, Movement = ScrollMovement.Clamped });
        // In the content it lies from 800 to 900, which is 200 to 300 on the screen while the list
        // stands at its top, so the press at 250 falls on it.
        Add(content, 0, 800, 200, 100).Object.Add(new Picture()).Object.Add<Button>().OnClick(() => clicks++);

        Press(100, 250);
        // The move to 250 goes nowhere, the one to 300 begins the drag, and those to 350 and 400
        // shift the list by 50 each, although the finger has by then left it.
        for (int y = 250; y <= 400; y += 50)
            Move(100, y);
        // The first step only tells that it is a drag.
        Assert.Equal(100, content.Position.Y);
        Release(100, 400);
        Assert.Equal(0, clicks);
        scroll.ShowBottom();
        Assert.Equal(600, content.Position.Y);
        Press(100, 290);
        // These 70 begin the drag, and the 200 that follow bring the list from 600 to 400.
        Move(100, 220);
        Move(100, 20);
        Assert.Equal(400, content.Position.Y);
        Release(100, 20);

        // The wheel belongs to the list under the mouse, and beside it to whoever comes later.
        float Turn(float x)
        {
            _host.Input.Move(Touch.Mouse, new Vector2(x, 100));
            _host.Input.Turn(-1);
            _host.Frame(0.016);
            // A list that scrolls uses the wheel up, so 0 is left over the list and the full -1
            // beside it.
            return _host.Input.Wheel;
        }
        float before = content.Position.Y;
        Assert.Equal((0, -1), (Turn(100), Turn(500)));
        Assert.True(content.Position.Y > before);

        // Shorter than before: the list has its end in view again.
        content.SizeDelta = new Vector2(0, 350);
        _host.Frame(0.016);
        // With 350 in a view of 300, only 50 are left to scroll.
        Assert.Equal(50, content.Position.Y);
    }

    [Fact]
    public void A_list_that_glides_stops_under_a_finger_wherever_it_lands()
    {
        // The content is placed by its lower left corner: -1700 shows its top, since 2000 - 1700 =
        // 300 is the list's height, and 0 shows its bottom.
        LayoutRect list = Add(_root, 0, 0, 200, 300), content = Add(list, 0, -1700, 200, 2000);
        ScrollView scroll = list.Object.Add(new ScrollView { Content = content, Viewport = list });
        // Dent takes the press on the content, and the list must notice the finger all the same.
        content.Object.Add(new Picture()).Object.Add(new Dent());
        Press(100, 50);
        for (int y = 100; y <= 250; y += 50)
            Move(100, y);
        Release(100, 250);
        float let = content.Position.Y;
        _host.Frame(0.016);
        Assert.True(content.Position.Y > let);
        Press(100, 50);
        float held = content.Position.Y;
        _host.Frame(0.016);
        Assert.Equal(held, content.Position.Y);
        // It also stays where somebody else has put it.
        foreach (var (show, end) in new[] { ((Action)scroll.ShowBottom, 0f), (scroll.ShowTop, -1700) })
        {
            // In the first round this lifts the finger that stopped the glide; in the second none
            // is down any more.
            Release(100, 50);
            Press(100, 50);
            for (int y = 100; y <= 250; y += 50)
                Move(100, y);
            Release(100, 250);
            // The list has just been let go and would glide on. The jump has to end that too, or
            // the next frame would carry the content away from its place.
            show();
            _host.Frame(0.016);
            Assert.Equal(end, content.Position.Y);
        }
    }

    /// <summary>From its top downward, and from its bottom upward.</summary>
    [Theory]
    [InlineData(-1700, -1)]
    [InlineData(0, 1)]
    public void A_list_that_lengthpulled_beyond_its_end_follows_less_and_comes_back(float end, int way)
    {
        LayoutRect list = Add(_root, 0, 300, 200, 300), content = Add(list, 0, end, 200, 2000);
        list.Object.Add(new ScrollView { Content = content, Viewport = list });
        content.Object.Add(new Picture());
        Press(100, 450);
        Move(100, 450 + 20 * way);
        // After 20 to begin the drag come three steps of 40. Less than 40 of the first may arrive,
        // and each later step adds no more than the one before. Multiplying by way makes the pull
        // positive at either end.
        float[] pulled = [.. Enumerable.Range(1, 3).Select(i =>
        {
            Move(100, 450 + (20 + 40 * i) * way);
            return (content.Position.Y - end) * way;
        })];
        Assert.InRange(pulled[0], 5, 39);
        Assert.InRange(pulled[1] - pulled[0], 5, pulled[0]);
        Assert.InRange(pulled[2] - pulled[1], 5, pulled[1] - pulled[0]);
        Release(100, 450 + 140 * way);
        float left = (content.Position.Y - end) * way;
        // Release runs a frame of its own, so the way back may have begun already, but the content
        // must not jump to its end at once.
        Assert.InRange(left, 1, pulled[2]);
        _host.Frame(0.016);
        Assert.InRange((content.Position.Y - end) * way, 1, left - 1);
        // Sixty frames of 0.016 s are just under a second, by which time the content must be back
        // to within 0.01.
        for (int i = 0; i < 60; i++)
            _host.Frame(0.016);
        Assert.Equal(end, content.Position.Y, 0.01f);
    }

    [Fact]
    public void A_ring_that_shows_a_value_lengthfilled_and_stays_round()
    {
        LayoutRect place = Add(_root, 0, 0, 100, 100), ring = LayoutRect.Make("ring", place.Object).Stretch();
        Picture picture = ring.Object.Add(new Picture { Kind = PictureKind.Filled });
        // For a Filled picture the slider writes its share to FillAmount and leaves the rectangle
        // alone. Shortening the rectangle, as it does with a plain fill, would squash the ring.
        place.Object.Add(new Slider { Fill = ring }).Value = 0.3f;
        Assert.Equal((0.3f, new Vector2(100)), (picture.FillAmount, ring.Size));
    }

    [Fact]
    public void A_button_on_a_slider_does_not_move_it()
    {
        // The small button covers 160 to 200 of the track, and its Dent handles presses, so the
        // one at 180 ends there and does not reach the slider.
        LayoutRect track = Add(_root, 0, 0, 200, 40), plus = Add(track, 160, 0, 40, 40);
        track.Object.Add(new Picture());
        var slider = track.Object.Add(new Slider());
        plus.Object.Add(new Picture()).Object.Add(new Dent());
        Press(180, 20);
        Release(180, 20);
        Assert.Equal(0, slider.Value);
    }

    [Fact]
    public void A_toggle_that_lengthset_quietly_tells_nobody()
    {
        var told = new List<string>();
        ToggleGroup group = _root.Object.Add<ToggleGroup>();
        Toggle Make(string name)
        {
            Toggle toggle = LayoutRect.Make(name, _root.Object).Object.Add<Toggle>().OnChange(on => told.Add($"{name} {on}"));
            toggle.Group = group;
            return toggle;
        }
        Toggle one = Make("one"), two = Make("two");
        one.SetQuietly(true);
        two.SetQuietly(true);
        // SetQuietly still keeps the group's rule: setting two turns one off, and neither change
        // is told.
        Assert.Equal((false, true, 0), (one.On, two.On, told.Count));
        // The other toggle is turned off and told first, so a listener does not hear of two that
        // are on.
        one.On = true;
        Assert.Equal(["two False", "one True"], told);
    }

    [Fact]
    public void A_toggle_with_a_new_task_forgets_its_old_one()
    {
        var told = new List<string>();
        Toggle toggle = _root.Object.Add<Toggle>().OnChange(_ => told.Add("old task"));
        // Forget drops the earlier handler and returns the toggle, so that the new one can be
        // joined on directly.
        toggle.Forget().OnChange(_ => told.Add("new task")).On = true;
        Assert.Equal(["new task"], told);
    }

    /// <summary>
    /// The taps go to the first toggle, the second, and the second again. The third tap makes the
    /// difference: it turns the toggle off if AllMayBeOff is set and otherwise changes nothing.
    /// </summary>
    [Theory]
    [InlineData(false, "True False, False True, False True")]
    [InlineData(true, "True False, False True, False False")]
    public void Of_a_group_one_stays_on_unless_all_may_be_off(bool allMayBeOff, string states)
    {
        ToggleGroup group = _root.Object.Add(new ToggleGroup { AllMayBeOff = allMayBeOff });
        Toggle[] both = [.. Enumerable.Range(0, 2).Select(i =>
        {
            LayoutRect place = Add(_root, i * 100, 0, 90, 90);
            place.Object.Add(new Picture());
            return place.Object.Add(new Toggle { Group = group });
        })];
        var seen = new List<string>();
        foreach (int x in (int[])[50, 150, 150])
        {
            // A second between the taps keeps the two on the same toggle from passing for a double
            // click.
            _host.Frame(1);
            Tap(x, 50);
            seen.Add($"{both[0].On} {both[1].On}");
        }
        Assert.Equal(states, string.Join(", ", seen));
    }

    [Fact]
    public void Letters_that_may_grow_without_end_grow_as_high_as_their_place()
    {
        Label label = Add(_root, 0, 0, 400, 50).Object.Add(new Label
        {
            Style = new TextStyle { Font = Font }, Text = "Grow", AutoSize = (10, float.PositiveInfinity)
        });
        // With no upper limit to the letters, the place of 50 has to end their growth. The text
        // must fill at least 45 of it, with half a unit of leeway above.
        Assert.InRange(label.Layout.Size.Y, 45, 50.5f);
    }

    internal static LayoutRect Add(LayoutRect parent, float x, float y, float width, float height)
    {
        LayoutRect rect = LayoutRect.Make("rect", parent.Object);
        // With both anchors on the parent's lower left corner nothing is stretched, so SizeDelta
        // is the size itself, and x and y give the rectangle's own lower left corner.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
        (rect.Position, rect.SizeDelta) = (new Vector2(x, y), new Vector2(width, height));
        return rect;
    }

    private void Press(float x, float y)
    {
        _host.Input.Press(0, new Vector2(x, y));
        _host.Frame(0.016);
    }

    private void Move(float x, float y)
    {
        _host.Input.Move(0, new Vector2(x, y));
        _host.Frame(0.016);
    }

    private void Release(float x, float y)
    {
        _host.Input.Release(0, new Vector2(x, y));
        _host.Frame(0.016);
    }

    /// <summary>
    /// Both halves are needed for a click, which comes only when the finger is lifted where it was
    /// pressed.
    /// </summary>
    private void Tap(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    /// <summary>Something that shows that it is pressed.</summary>
    private sealed class Dent : Component, IPressHandler
    {
        /// <summary>
        /// Nothing has to happen here: implementing IPressHandler is what makes the object take the
        /// press.
        /// </summary>
        public void Pressed(PointerEvent e) { }

        public void Released(PointerEvent e) { }
    }

    private sealed class Probe : Component, IPressHandler, IDragHandler, IClickHandler
    {
        public bool Held { get; private set; }
        public Vector2 Way { get; private set; }
        public int Clicks { get; private set; }

        public void Pressed(PointerEvent e) => Held = true;

        public void Released(PointerEvent e) => Held = false;

        public void DragBegan(PointerEvent e) { }

        /// <summary>
        /// Adds up the steps, so that Way is the whole distance of the drag and not the latest
        /// move.
        /// </summary>
        public void Dragged(PointerEvent e) => Way += e.Delta;

        public void DragEnded(PointerEvent e) { }

        public void Clicked(PointerEvent e) => Clicks++;
    }
}
