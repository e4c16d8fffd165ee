/*
 * Checks how the JSON description of a screen is read by ScreenTree and turned by UiBuilder into a
 * tree of elements, and how the parts built from it behave. A test writes a small screen, builds
 * it into the layer of a Desk and asks the UiView for its parts. Elements refer to one another by
 * their place in the node list, counted from 0, and the lists in a "box" give the indexes by which
 * the view is asked. Some screens are built under a real screen's name, because the result depends
 * on that name. Pictures arrive later than the elements, so tests that look at one wait for it
 * first.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What a screen's file describes becomes elements.</summary>
[Collection("Those who listen to the log")]
public sealed class BuilderTests
{
    [Fact]
    public void Every_screen_that_was_made_can_be_built()
    {
        using var desk = new Desk();
        // Lines may be logged by several threads at once, since tests of other collections can run
        // beside this one.
        var warnings = new System.Collections.Concurrent.ConcurrentQueue<string>();
        Action<string> usual = Log.Sink;
        // Other tests write into the same log.
        Log.Sink = line => (line.Contains(": ui_", StringComparison.Ordinal) ? warnings.Enqueue : usual)(line);
        try
        {
            string[] names = [.. Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "ui", "prefabs"))
                .Select(Path.GetFileNameWithoutExtension).OfType<string>()];
            // Assert.All is content with an empty list, so a wrong or empty folder would pass
            // without this.
            Assert.True(names.Length > 40);
            Assert.All(names, name => Assert.NotNull(desk.Ui.Assets.Build(name, desk.Layer)));
            Assert.Empty(warnings);
        }
        finally
        {
            // It is put back also when an assertion fails, or later tests would write into this
            // test's queue.
            Log.Sink = usual;
        }
    }

    [Fact]
    public void A_description_becomes_what_it_says()
    {
        using var desk = new Desk();
        // Much of it is wrong on purpose: 7.9 and "x" stand where an index belongs, -1 points at
        // nothing, "stray" names a ninth element as its parent, and one kind of component is
        // unknown. The build has to get through all of it, and the rest of the screen has to come
        // out right.
        const string Screen = """
            {"nodes":[
              {"n":"root","rt":[0,0,0,0,0,0,1000,400,0,0],"c":[{"t":"box","txt":[1,7.9,"x"],"img":[2,-1]},{"t":"box","txt":[2]}]},
              {"n":"text","p":0,"rt":[0.25,0,0.75,1,10,0,-20,-40,0.5,0.5],"c":[{"t":"txt","tx":"你好"}]},
              {"n":"glow_1","p":0,"off":1,"c":[{"t":"img"},{"t":"img","sp":"bar"}]},
              {"n":"stray","p":9,"c":[{"t":"sli","fill":99},{"t":"hlg","ctl":[1]},{"t":"nobody knows this"}]},
              {"n":"faded","p":0,"c":[{"t":"anim","k":"alpha","i":[0],"v":[0.5]},{"t":"trig","on":[4]}]},
              {"n":"list","p":0,"rt":[0,0,1,1,0,0,0,0,0,0],"c":[{"t":"scroll","vp":6}]},
              {"n":"view","p":5,"rt":[0,0,0,0,0,0,7.6e-6,0,0,1]}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets);

        // Chinese without a sign that it is meant, an effect without a picture, a half in the wrong place.
        Assert.Equal(("", 480, 360), (view.Text(0)!.Text, view.Text(0)!.Object.Rect!.Width, view.Text(0)!.Object.Rect!.Height));
        // The picture must be disabled and its element inactive; if either were on, the condition
        // would fail.
        Assert.False(view.Image(0)!.Enabled || view.Find("glow_1")!.Active);
        Assert.Null(view.Text(2));
        Assert.Null(view.Image(1));
        // A parent that is not in the list leaves the element at the top, directly in the layer,
        // and does not lose it.
        Assert.Equal(desk.Layer, view.Find("stray")!.Parent);
        Assert.Equal(0.5f, view.Find<AlphaGroup>("faded")!.Alpha);
        // A view without a size, but for what another tool has rounded, is as large as its list.
        Assert.Equal(new Vector2(1000, 400), view.Find("view")!.Rect!.Size);
    }

    [Fact]
    public void Of_several_elements_of_one_name_the_one_that_lists_something_is_meant()
    {
        using var desk = new Desk();
        // The first element of the name is bare and the second has the box with the buttons.
        // Taking the first would leave both buttons null.
        const string Screen = """
            {"nodes":[
              {"n":"root","c":[{"t":"box"}]},
              {"n":"Pan_Title_RTransform","p":0},
              {"n":"Pan_Title_RTransform","p":0,"c":[{"t":"box","btn":[-1,3,4]}]},
              {"n":"return","p":2,"c":[{"t":"btn"}]},
              {"n":"close","p":2,"off":1,"c":[{"t":"btn"}]}
            ]}
            """;
        UiView? title = UiBuilder.Build(ScreenTree.Read("ui_sys_chooserolepanel", Screen), desk.Layer, desk.Ui.Assets)
            .Container("Pan_Title_RTransform");
        // The file has "return" on and "close" off, and after the build it is the other way round.
        // Nothing but the build has touched them, and the screen's name is that of a real one.
        Assert.Equal((false, true), (title?.Button(1)?.Object.Active, title?.Button(2)?.Object.Active));
    }

    /// <summary>Many a button is a faint glass, or a place to press that shows nothing.</summary>
    [Theory]
    [InlineData(1, 0.3f)]
    [InlineData(0.6f, 0.6f)]
    [InlineData(0.01f, 0.01f)]
    public void Only_a_full_picture_becomes_faint_and_full_again(float drawn, float dimmed)
    {
        using var desk = new Desk();
        // The opacity of the screen is what matters: 1 goes down to 0.3, while 0.6 and 0.01 are
        // below full and stay as they are, so that a faint glass does not change and an unseen
        // place does not come into sight.
        var ground = desk.Layer.Add(new Picture { Color = new Color(1, 1, 1, drawn) });
        var button = desk.Layer.Add(new Button { Target = ground });
        button.Dim(true);
        Assert.Equal(dimmed, ground.Color.A);
        // Going back restores what was drawn, not full opacity; otherwise the place with 0.01
        // would turn solid.
        button.Dim(false);
        Assert.Equal(drawn, ground.Color.A);
    }

    [Fact]
    public void What_a_screen_brings_along_is_used()
    {
        using var desk = new Desk();
        // Counted from 0, "number" is 3, "look" 6, "cell" 8, "list" 10 and "face" 13. A new
        // element put in between moves the numbers after it, and the lists that point there have
        // to be changed with it.
        const string Screen = """
            {"nodes":[
              {"n":"root","rt":[0,0,0,0,0,0,1000,400,0,0],
                "c":[{"t":"box","red":[1],"input":[4],"gsw":[6],"rect":[7],"loop":[10],"txt":[11]}]},
              {"n":"dot","p":0,"c":[{"t":"red","common":2,"num":3}]},
              {"n":"plain","p":1},
              {"n":"number","p":1,"c":[{"t":"txt","tx":"0"}]},
              {"n":"field","p":0,"c":[{"t":"input","ph":5}]},
              {"n":"hint","p":4,"c":[{"t":"txt","tx":"Tap to write"}]},
              {"n":"look","p":0,"c":[{"t":"img","dis":1,"sp":"bar"},{"t":"gsw","sprites":["bar","slot"]},{"t":"gswg","sw":[6]}]},
              {"n":"slot","p":0},
              {"n":"cell","p":7,"c":[{"t":"box","sw":[8],"txt":[9]},{"t":"sw","names":["NullNode","NotNullNode"],"objs":[-1,9]}]},
              {"n":"many","p":8,"off":1,"c":[{"t":"txt"}]},
              {"n":"list","p":0,"rt":[0,0,0,0,0,0,600,400,0,0],"c":[{"t":"loop","sp":[4,4]}]},
              {"n":"line","p":0,"c":[{"t":"txt","va":8192}]},
              {"n":"frame","p":0,"c":[{"t":"box","widget":[13]}]},
              {"n":"face","p":12,"c":[{"t":"box","txt":[-1,14],"img":[-1,-1,-1,-1,15]}]},
              {"n":"level","p":13,"c":[{"t":"txt"}]},
              {"n":"job","p":13,"c":[{"t":"img","dis":1,"sp":"bar"}]}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets);

        // The number is written into the label that the dot names, and 120 is more than two digits
        // hold, so it reads "99+".
        view.RedDot(0)!.Show(true, 120);
        Assert.Equal("99+", view.Find<Label>("number")!.Text);
        InputField field = view.Input(0)!;
        Assert.Equal("Tap to write", view.Find<Label>("hint")!.Text);
        // The hint and what is typed need labels of their own, or writing would overwrite the
        // hint.
        Assert.NotEqual(field.Placeholder, field.TextLabel);
        // The slot already holds a cell, so that one is filled and switched on. The single child
        // afterwards shows that no second cell was put beside it.
        ItemCell.In(view, view.Rect(0)).Show(null, 12);
        Assert.Equal(("12", 1), (view.Find<Label>("many")!.Text, view.Rect(0)!.Object.Children.Count));
        Avatar.Show(view.Nested(view.Find("frame")), desk.Game(), 0, 42);
        Assert.Equal("42", view.Find<Label>("level")!.Text);
        Assert.Equal(AlignY.Middle, view.Text(0)!.Style.AlignY);
        // Agreed on as 128 by 128, four beside each other.
        view.Loop(0).Show("ui_com_mountitemwidget", [.. "abcde"], (_, _) => { });
        // Four cells and three gaps take 4 × 128 + 3 × 4 = 524 of 600, and a fifth would need 656.
        // So the cell with index 4 begins the second line, 128 + 4 = 132 further down.
        Assert.Equal((new Vector2(0, -132), new Vector2(128)),
            (view.Loop(0)!.Cells[4].RootRect.Position, view.Loop(0)!.Cells[4].RootRect.Size));
        // In a place that turns out to be wider there are more of them beside each other.
        view.Loop(0)!.Object.Rect!.SizeDelta += new Vector2(400, 0);
        desk.Frame();
        Assert.Equal(0, view.Loop(0)!.Cells[4].RootRect.Position.Y);
        // A cell may list its parts right away, or in an element of its own.
        const string Cell = """{"nodes":[{"c":[{"t":"box","img":[-1,-1,-1,-1,1]}]},{"n":"delete","p":0,"c":[{"t":"img"}]}]}""";
        // The build under the name of the large cell hides its "delete" picture, although the file
        // leaves it on.
        Assert.False(UiBuilder.Build(ScreenTree.Read(ItemCell.Large, Cell), desk.Layer, desk.Ui.Assets).Image(4)!.Object.Active);
        view.GraphicSwitch(0).State(1);
        Picture look = view.Find<Picture>("look")!;
        // Waiting for the sprite gives the next check its meaning: before it has come the picture
        // would be off anyway, and here it must stay off with its sprite there.
        desk.Until(() => look.Sprite is not null);
        // Nor does a face without a job show what the screen hides there.
        Assert.Equal((false, false), (look.Enabled, view.Find<Picture>("job")!.Enabled));
        // Naming a picture in code overrules the screen's wish to hide it, which the change of
        // state before did not.
        look.Picture("slot");
        desk.Until(() => look.Enabled);
    }

    [Fact]
    public void A_row_that_is_used_again_keeps_no_picture_of_the_one_before()
    {
        using var desk = new Desk();
        // The first picture comes without a texture of its own and the second with "bar", as both
        // have to come back to what they were.
        const string Row = """
            {"nodes":[{"c":[{"t":"box","raw":[1,2]}]},{"p":0,"c":[{"t":"raw"}]},{"p":0,"c":[{"t":"raw","tex":"bar"}]}]}
            """;
        UiView row = UiBuilder.Build(ScreenTree.Read("test", Row), desk.Layer, desk.Ui.Assets);
        RawPicture bare = row.Raw(0)!, drawn = row.Raw(1)!;
        desk.Until(() => drawn.Enabled);
        // It can be taken only after the wait, since the texture is not there before.
        Texture? own = drawn.Texture;
        foreach (RawPicture picture in (RawPicture[])[bare, drawn])
        {
            picture.Picture("slot");
            // The second picture may still show its own texture while the new one loads, so being
            // enabled is not enough; the texture has to be another one.
            desk.Until(() => picture.Enabled && picture.Texture is not null && picture.Texture != own);
            picture.Picture("");
        }
        // Without a texture of its own the first goes dark at once. The second has to get back the
        // very one it began with.
        Assert.False(bare.Enabled);
        desk.Until(() => drawn.Enabled && drawn.Texture == own);
    }

    /// <summary>Also when somebody asks for it before the screen's own picture is there.</summary>
    [Theory]
    [InlineData("img", "sp")]
    [InlineData("raw", "tex")]
    public void A_picture_that_nobody_has_leaves_the_one_of_the_screen(string kind, string key)
    {
        using var desk = new Desk();
        // With two dollar signs a single brace is plain text and double ones take a value, so the
        // JSON needs no escaping.
        string screen = $$"""{"nodes":[{"n":"look","c":[{"t":"{{kind}}","{{key}}":"bar"}]}]}""";
        Graphic look = UiBuilder.Build(ScreenTree.Read("test", screen), desk.Layer, desk.Ui.Assets).Find<Graphic>("look")!;
        // This is asked right after the build, before "bar" can be relied on to be there. The
        // failed search must not stop the screen's own picture from appearing.
        look.Picture("nobody drew this");
        desk.Until(() => look.Enabled);
    }

    [Fact]
    public void A_frame_keeps_its_borders_also_where_it_is_named_as_a_texture()
    {
        using var desk = new Desk();
        const string Screen = """{"nodes":[{"n":"frame","c":[{"t":"img","ty":1,"sp":"tex:panel"}]}]}""";
        Picture frame = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets).Find<Picture>("frame")!;
        desk.Until(() => frame.Enabled);
        // The sprite is null until it has loaded, hence the wait. A plain texture has no borders,
        // but "panel" must keep its 48 on all four sides even with "tex:" before its name.
        Assert.Equal(new Vector4(48), frame.Sprite!.Border);
    }

    [Fact]
    public void A_screen_that_draws_its_dots_itself_lacks_none()
    {
        using Desk desk = Desk.With("nobody drew one for all", "ui_com_reddotwidget");
        // The dot has an element of its own beneath it, so the shared widget, replaced above by
        // text that is no screen, is not needed. Lacking stays 0 because nobody asked for it.
        const string Screen = """
            {"nodes":[
              {"c":[{"t":"box","red":[1]}]},
              {"p":0,"c":[{"t":"red","common":2}]},
              {"n":"dot","p":1,"off":1,"c":[{"t":"img"}]}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets);
        view.RedDot(0)!.Show(true);
        Assert.Equal((true, 0), (view.Find("dot")!.Active, desk.Ui.Assets.Lacking));
    }

    /// <summary>A shop's cell has the thing's picture beside the place for it, and a reward's has a state of its own.</summary>
    [Fact]
    public void Things_are_seen_wherever_a_cell_has_room_for_them()
    {
        using var desk = new Desk();
        const string Screen = """
            {"nodes":[
              {"n":"Cell","c":[{"t":"box","txt":[1],"img":[2,2,2,2],"sw":[3],"rect":[3],"widget":[4]}]},
              {"n":"Price","p":0,"c":[{"t":"txt"}]}, {"n":"Coin","p":0,"c":[{"t":"img"}]},
              {"n":"Look","p":0,"c":[{"t":"sw"}]}, {"n":"Slot","p":0},
              {"n":"ItemIcon_Img","p":0,"c":[{"t":"img"}]}, {"n":"PropNum_TTxt","p":0,"c":[{"t":"txt"}]},
              {"n":"ItemRoot_RTransform","p":0}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets);
        // The view has its own icon and number beside the slot. They are used, and the slot stays
        // empty, as a cell built there would show the thing twice.
        ItemCell.Around(view, view.WidgetSlot(0), ItemCell.Middle).Show(null, 12);
        Assert.Equal(("12", 0), (view.Find<Label>("PropNum_TTxt")!.Text, view.WidgetSlot(0)!.Object.Children.Count));
        // Here no slot is given but the root, and the cell is built into ItemRoot_RTransform. The
        // label has to be running, for a hidden one with "34" would not be seen.
        ItemCell.In(view, view.RootRect, ItemCell.Small, fills: true).Show(null, 34);
        Assert.Contains(view.Find("ItemRoot_RTransform")!.Collect<Label>(), label => label is { Running: true, Text: "34" });
    }

    [Fact]
    public void What_stands_right_in_a_screen_is_hidden_without_all_of_it()
    {
        using var desk = new Desk();
        // The buttons looked at are the fourth and fifth in the list, "recommend" and "school".
        const string Screen = """
            {"nodes":[
              {"n":"All","c":[{"t":"box","btn":[-1,-1,-1,1,3]}]}, {"n":"recommend","p":0,"c":[{"t":"btn"}]},
              {"n":"frame","p":0}, {"n":"school","p":2,"c":[{"t":"btn"}]}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read("ui_sys_roleaddattributeswidget", Screen), desk.Layer, desk.Ui.Assets);
        // "recommend" is switched off itself, while for "school" its frame is. The button counts
        // as active on its own and is out of sight with its parent.
        Assert.Equal([true, false, false, true], view.Nodes.Select(node => node.Active));
    }

    [Fact]
    public void What_is_meant_beside_an_element_is_not_another_one_of_that_name()
    {
        using var desk = new Desk();
        // Two elements are called "Empty", one under "List" and one under "Side". The one that is
        // meant stands beside "Points", to which the inner box points with its last index.
        const string Screen = """
            {"nodes":[
              {"n":"All","c":[{"t":"box","rect":[-1,-1,1]}]},
              {"n":"Page","p":0,"c":[{"t":"box","rect":[-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,5]}]},
              {"n":"List","p":1}, {"n":"Empty","p":2}, {"n":"Side","p":1}, {"n":"Points","p":4}, {"n":"Empty","p":4}
            ]}
            """;
        UiView view = UiBuilder.Build(ScreenTree.Read(StatusView.Prefab, Screen), desk.Layer, desk.Ui.Assets);
        // Node 6 shares its parent with "Points". A search by name from the top would come upon
        // node 3 first.
        Assert.Same(view.Nodes[6], StatusView.Of(view).Attributes.Side.Locked);
    }

    [Fact]
    public void An_element_can_change_what_it_holds_and_how_it_looks()
    {
        using var desk = new Desk();
        const string Screen = """
            {"nodes":[
              {"c":[{"t":"box","gsw":[1]}]},
              {"p":0,"c":[{"t":"img"},{"t":"sw","names":["Level"],"objs":[2]},{"t":"gsw","cur":-1},{"t":"gswg","sw":[1]}]},
              {"n":"level","p":1}
            ]}
            """;
        // No state is set between the build and the check, so the build itself must have chosen
        // one: the file begins with -1, and afterwards the state is 0 and "level" is on.
        UiView view = UiBuilder.Build(ScreenTree.Read("ui_sys_main_avatarinfowidget", Screen), desk.Layer, desk.Ui.Assets);
        Assert.Equal((true, 0), (view.Find("level")!.Active, view.GraphicSwitch(0)!.Object.Get<UiGraphicSwitch>()!.Current));
    }
}
