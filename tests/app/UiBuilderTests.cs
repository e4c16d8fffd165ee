/*
 * Builds small screens from JSON and checks the elements that come out: where they lie, which are
 * shown, and what pictures, lists and switches do. Build reads the text through ScreenTree and
 * gives it to UiBuilder with the layer and assets of a desk, and Find picks a node by its name. In
 * the text, p is the index of the parent in the node list, c holds the parts, and the numbers in a
 * box's lists are node indexes too, with -1 for an empty place. Pictures arrive some frames after
 * the elements, so tests run the desk until they are there.
 */
using System.Security.Cryptography;
using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What a screen's file describes becomes elements.</summary>
public sealed class UiBuilderTests
{
    /// <summary>
    /// The name matters beyond the log: tests that pass a real screen's name expect the changes
    /// that belong to that screen, while "test" stands for a screen without any.
    /// </summary>
    private static UiView Build(Desk desk, string screen, string name = "test") =>
        UiBuilder.Build(ScreenTree.Read(name, screen), desk.Layer, desk.Ui.Assets);

    /// <summary>
    /// The first node of that name is given, so tests that use a name twice go by the index in
    /// view.Nodes, which follows the order of the text.
    /// </summary>
    private static SceneObject Find(UiView view, string name) => Array.Find(view.Nodes, node => node.Name == name)!;

    private static T Find<T>(UiView view, string name) where T : class => Find(view, name).Get<T>()!;

    /// <summary>Whoever chooses between two banners, or looks for something in his bag, has nothing else to go by.</summary>
    [Fact]
    public void No_two_icons_look_the_same() => Reader.AllIsWell(Directory.GetFiles(Path.Combine(ServerFixture.Content, "icons"))
        .GroupBy(file => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)))).Where(alike => alike.Count() > 1)
        .Select(alike => string.Join(", ", alike.Select(Path.GetFileName))));

    [Fact]
    public void Every_screen_that_was_made_can_be_built()
    {
        using var log = new OwnLog();
        using var desk = new Desk();
        string[] names = [.. Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "ui", "prefabs"))
            .Select(Path.GetFileNameWithoutExtension).OfType<string>()];
        // Assert.All passes on an empty list, so a wrong folder would go unnoticed without a least
        // number.
        Assert.True(names.Length > 40);
        Assert.All(names, name => Assert.NotNull(desk.Ui.Assets.Build(name, desk.Layer)));
        // A slip in a screen doesn't stop Build but is written to the log, so building without an
        // exception isn't enough.
        Reader.AllIsWell(log.Lines);
    }

    [Fact]
    public void A_picture_that_nobody_has_is_named_in_the_log_and_so_is_the_list_of_all()
    {
        using var log = new OwnLog();
        using var desk = new Desk();
        Build(desk, """{"nodes":[{"c":[{"t":"img","sp":"a_misspelt_leaf"}]}]}""");
        desk.Until(() => log.Lines.Any(line => line.Contains("a_misspelt_leaf", StringComparison.Ordinal)));

        // This host looks for its content where there is none, so the list of sprites can't be
        // found.
        using var bare = new Host(new ContentFiles("nowhere", "none"), new Settings(null));
        _ = new UiAssets(bare).InitAsync();
        // The desk's frames don't move the other host, so each try runs a frame of that one as
        // well.
        desk.Until(() =>
        {
            bare.Frame(0.01);
            return log.Lines.Any(line => line.Contains("ui/sprites.json", StringComparison.Ordinal));
        });
    }

    [Fact]
    public void Misspelt_parts_lists_and_models_are_named_in_the_log_and_a_broken_screen_with_its_reason_alone()
    {
        using var log = new OwnLog();
        using Desk desk = Desk.With("""{"nodes":[{"n":x}]}""", "ui_sys_skillwidget");
        // The text holds four slips at once: a list name that a box doesn't have, an index 7 in a
        // screen of one node, an unknown part, and an rt of two numbers instead of ten. Each must
        // be logged by itself, so one slip may not hide the next.
        Build(desk, """{"nodes":[{"n":"leaf","rt":[0,0],"c":[{"t":"box","button":[0],"txt":[7]},{"t":"button"}]}]}""", "slips");
        new ModelLibrary(desk.Host.Files).RequestModel("body_novize_m", _ => { });
        desk.Until(() => log.Lines.Any(line => line.Contains("'body_novize_m'", StringComparison.Ordinal)));
        // The 15 counts from zero: in {"nodes":[{"n":x}]} the colon before x is at 14 and the bare
        // x, which is no JSON value, at 15.
        Assert.All(["slips: no box has a list 'button'", "slips: the list 'txt' of a box names an element that isn't there",
            "slips/leaf: there is no part 'button'", "slips/leaf: its rt hasn't ten numbers",
            "The screen ui_sys_skillwidget can't be read: bad JSON at 15"],
            slip => Assert.Contains("OrrinKRAE: " + slip, log.Lines));
    }

    [Fact]
    public void A_description_becomes_what_it_says()
    {
        using var desk = new Desk();
        // The nodes count from 0, so "faded" is 4, "list" is 5 and "view" is 6, the one that vp
        // names. Several entries are wrong on purpose, such as 7.9 and "x" in a list or a part
        // that nobody knows, and the screen must be built all the same.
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
        UiView view = Build(desk, Screen);

        // Chinese without a sign that it is meant, an effect without a picture, a half in the wrong place.
        SceneObject text = Find(view, "text"), glow = Find(view, "glow_1");
        // The text spans 0.25 to 0.75 of the root's 1000 and loses 20, which gives 480, and spans
        // its whole height of 400 and loses 40, which gives 360.
        Assert.Equal(("", 480, 360), (text.Get<Label>()!.Text, text.Rect!.Width, text.Rect.Height));
        Assert.False(glow.Get<Picture>()!.Enabled || glow.Active);
        // There is no node 9, so the element hangs on the layer itself instead of getting lost.
        Assert.Equal(desk.Layer, Find(view, "stray").Parent);
        // The animation has one value, 0.5 at 0, and its end is already in force after the build,
        // without a frame.
        Assert.Equal(0.5f, Find<AlphaGroup>(view, "faded").Alpha);
        // A view without a size, but for what another tool has rounded, is as large as its list.
        Assert.Equal(new Vector2(1000, 400), Find(view, "view").Rect!.Size);
    }

    /// <summary>
    /// Where an element lies in one of 1000 by 400: without more words from 250, 100 to 450, 200. Animations are over.
    /// </summary>
    [Theory]
    [InlineData("", "250 100 450 200")]
    [InlineData("\"s\":[2,3],", "250 -100 650 200")]
    [InlineData("\"rz\":90,", "250 200 350 400")]
    [InlineData("", "600 50 800 150", """{"t":"anim","k":"move","i":[0,0],"v":[100,-50]}""")]
    [InlineData("", "600 50 800 150", """{"t":"anim","k":"move","i":[0,0],"v":[200,-100],"e":[0.5]}""")]
    [InlineData("", "250 -100 650 200", """{"t":"anim","k":"scale","i":[0,0],"v":[2,3]}""")]
    [InlineData("", "", """{"t":"anim","k":"enable","i":[1],"v":[0]}""")]
    [InlineData("", "250 100 450 200", """{"t":"anim","k":"enable","i":[0],"v":[1]}""")]
    [InlineData("", "0 0 1000 400", """{"t":"area"}""")]
    [InlineData("", "0 0 1000 400", """{"t":"ext","cls":"UIAreaLimiter"}""")]
    [InlineData("", "250 100 750 200", """{"t":"safe"}""")]
    public void An_element_lies_where_its_description_says(string more, string place, params string[] parts)
    {
        using var desk = new Desk();
        // Half of 1000 less 300 makes it 200 wide, and half of 400 less 100 makes it 100 high. Its
        // pivot is the upper left corner at 250, 200, so it reaches to 450 and down to 100.
        // Scaling by 2 and 3 keeps that corner and gives 250 to 650 and -100 to 200. A move counts
        // from the parent's middle instead: 500, 200 and 100, -50 put the corner at 600, 150.
        SceneObject it = Find(Build(desk, $$"""
            {"nodes":[{"rt":[0,0,0,0,500,200,1000,400,0.5,0.5]},
            {"n":"it","p":0,{{more}}"rt":[0.25,0,0.75,0.5,0,0,-300,-100,0,1],
            "c":[{{string.Join(',', parts.Append("""{"t":"trig","on":[1]}"""))}}]}]}
            """), "it");
        // A and C lie across from each other, but after a quarter turn neither is the lower left
        // one. Taking the least and the most of both gives the same box whichever way it is
        // turned.
        Quad corners = it.Rect!.Corners;
        Vector2 least = Vector2.Min(corners.A, corners.C), most = Vector2.Max(corners.A, corners.C);
        // An element that was switched off has no place to compare, so its row expects an empty
        // text.
        Assert.Equal(place, it.Active ? $"{least.X:0} {least.Y:0} {most.X:0} {most.Y:0}" : "");
    }

    /// <summary>Where the lower left corners of three are, each 100 by 50, in a group of 1000 by 400.</summary>
    [Theory]
    [InlineData("""{"t":"hlg","sp":10}""", "0 350, 110 350, 220 350")]
    [InlineData("""{"t":"hlg","sp":10,"rev":1}""", "220 350, 110 350, 0 350")]
    [InlineData("""{"t":"hlg","al":8,"pad":[20,30,40,50]}""", "670 50, 770 50, 870 50")]
    [InlineData("""{"t":"vlg","sp":10,"pad":[20,30,40,50]}""", "20 310, 20 250, 20 190")]
    [InlineData("""{"t":"vlg","al":4,"exp":[0,1]}""", "450 308, 450 175, 450 42")]
    [InlineData("""{"t":"glg","cell":[100,50],"sp":[10,20],"con":1,"cc":2}""", "0 350, 110 350, 0 280")]
    [InlineData("""{"t":"glg","cell":[100,50],"sp":[10,20],"con":2,"cc":1}""", "0 350, 110 350, 220 350")]
    [InlineData("""{"t":"glg","cell":[100,50],"sp":[10,20],"con":1,"cc":2,"corner":3,"axis":1}""", "110 280, 110 350, 0 280")]
    [InlineData("""{"t":"glg","cell":[400,50],"al":4}""", "100 200, 500 200, 100 150")]
    public void Elements_stand_as_their_group_says(string group, string places)
    {
        // In the column with al 4 and exp the three take 150 of 400, and the 250 left are shared
        // out, about 83.3 to each. Every slot is then 133.3 high with its element in the middle,
        // so the first begins at 400 - 133.3 + 41.7, which is 308. The next ones follow at 175 and
        // 42.
        using var desk = new Desk();
        // Three copies with p 0 all hang in the group. Their own position is 0, 0, so whatever
        // else the test finds comes from the group.
        string child = ",{\"p\":0,\"rt\":[0,0,0,0,0,0,100,50,0,0]}";
        UiView view = Build(desk,
            $$"""{"nodes":[{"rt":[0,0,0,0,0,0,1000,400,0,0],"c":[{{group}}]}{{child}}{{child}}{{child}}]}""");
        // A group places its children in a frame and not during the build.
        desk.Frame();
        // The group is the first node and is left out. In the grid with cells of 400 two fit
        // beside each other, which leaves 200 across and 300 up and down: the first row begins at
        // 100, 200 and the third cell goes below it to 100, 150.
        Assert.Equal(places, string.Join(", ", view.Nodes.Skip(1).Select(node => node.Rect!.Corners)
            .Select(at => Vector2.Min(at.A, at.C)).Select(at => $"{at.X:0} {at.Y:0}")));
    }

    /// <summary>A list of a kind of its own, which runs down or to the side.</summary>
    [Theory]
    [InlineData("0,1,1,1,0,0,0,900,0.5,1", 0, 1)]
    [InlineData("0,0,0,1,0,0,900,0,0,0.5", -1, 0)]
    public void What_is_too_long_can_be_pulled(string content, int x, int y)
    {
        using var desk = new Desk();
        UiView view = Build(desk, $$"""
            {"nodes":[{"rt":[0,0,0,0,100,100,400,300,0,0],"c":[{"t":"empty"},{"t":"ext","cls":"LoopListScrollRect"}]},
            {"p":0,"rt":[0,0,1,1,0,0,0,0,0.5,0.5]},{"n":"it","p":1,"rt":[{{content}}]}]}
            """);
        LayoutRect it = Find(view, "it").Rect!;
        desk.Frame();
        Vector2 before = it.Corners.A;
        // The list reaches from 100, 100 to 500, 400, so the finger goes down inside it.
        desk.Host.Input.Press(0, new(300, 250));
        desk.Frame();
        // The finger goes left and up by 100 altogether. The list 900 high may follow upwards
        // alone and the one 900 wide to the left alone, so a slanted pull also shows that the
        // other direction stands still.
        foreach (Vector2 to in (Vector2[])[new(250, 300), new(200, 350)])
        {
            desk.Host.Input.Move(0, to);
            desk.Frame();
        }
        Vector2 way = it.Corners.A - before;
        // Signs are compared because the distance may depend on how the pull begins. The zero is
        // strict, though: a slight drift sideways would fail.
        Assert.Equal((x, y), (MathF.Sign(way.X), MathF.Sign(way.Y)));
    }

    [Fact]
    public void Of_several_elements_of_one_name_the_one_that_lists_something_is_meant()
    {
        using var desk = new Desk();
        // The first Pan_Title_RTransform has no box, and the second names the two buttons as 3 and
        // 4.
        const string Screen = """
            {"nodes":[
              {"n":"root","c":[{"t":"box"}]},
              {"n":"Pan_Title_RTransform","p":0},
              {"n":"Pan_Title_RTransform","p":0,"c":[{"t":"box","btn":[-1,3,4]}]},
              {"n":"return","p":2,"c":[{"t":"btn"}]},
              {"n":"close","p":2,"off":1,"c":[{"t":"btn"}]}
            ]}
            """;
        UiView view = Build(desk, Screen, "ui_sys_chooserolepanel");
        // Both are the other way round than in the text, where "return" is shown and "close" is
        // off. If the first element of that name were taken, the buttons wouldn't be found and
        // both would stay as they were.
        Assert.Equal((false, true), (Find(view, "return").Active, Find(view, "close").Active));
    }

    /// <summary>A quarter from the top lies on the right, or on the left.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(0, true)]
    public void A_picture_fills_with_the_clock_or_against_it(int withClock, bool left)
    {
        using var desk = new Desk();
        int drawn = 0;
        // The number of quads is read while the host draws, as it belongs to that one drawing.
        desk.Host.DrawOver = (painter, _) => drawn = painter.Quads;
        // Of the picture only the left side can be seen.
        string screen = $$"""
            {"nodes":[
              {"rt":[0,0,0,0,0,0,40,100,0,0],"c":[{"t":"rmask"}]},
              {"p":0,"rt":[0,0,0,0,0,0,100,100,0,0],"c":[{"t":"img","ty":3,"fill":[4,0.25,2,{{withClock}}]}]}
            ]}
            """;
        UiBuilder.Build(ScreenTree.Read("test", screen), desk.Layer, desk.Ui.Assets);
        desk.Host.Draw();
        // The mask lets 0 to 40 of the picture's 100 through. A quarter with the clock fills the
        // upper right from 50 on, all of it behind the mask, so nothing is drawn. Against the
        // clock it fills 0 to 50, and something is.
        Assert.Equal(left, drawn > 0);
    }

    /// <summary>Many a button is a faint glass, or a place to press that shows nothing.</summary>
    [Theory]
    [InlineData(1, 0.3f)]
    [InlineData(0.6f, 0.6f)]
    [InlineData(0.01f, 0.01f)]
    public void Only_a_full_picture_becomes_faint_and_full_again(float drawn, float dimmed)
    {
        using var desk = new Desk();
        var ground = desk.Layer.Add(new Picture { Color = new Color(1, 1, 1, drawn) });
        var button = desk.Layer.Add(new Button { Target = ground });
        // An alpha of 1 goes down to 0.3, while 0.6 and 0.01 stay as they are.
        button.Dim(true);
        Assert.Equal(dimmed, ground.Color.A);
        button.Dim(false);
        // The drawn value has to come back and not simply 1, or the faint glass of 0.6 would be
        // solid after its first dimming.
        Assert.Equal(drawn, ground.Color.A);
    }

    [Fact]
    public void What_a_screen_brings_along_is_used()
    {
        using var desk = new Desk();
        // The nodes count from 0: the dot's num 3 is "number", the field's ph 5 is "hint", and the
        // sw 6 of "look" is that element itself.
        const string Screen = """
            {"nodes":[
              {"n":"root","rt":[0,0,0,0,0,0,1000,400,0,0]},
              {"n":"dot","p":0,"c":[{"t":"red","common":2,"num":3}]},
              {"n":"plain","p":1},
              {"n":"number","p":1,"c":[{"t":"txt","tx":"0"}]},
              {"n":"field","p":0,"c":[{"t":"input","ph":5}]},
              {"n":"hint","p":4,"c":[{"t":"txt","tx":"Tap to write"}]},
              {"n":"look","p":0,"c":[{"t":"img","dis":1,"sp":"bar"},{"t":"gsw","sprites":["bar","slot"]},{"t":"gswg","sw":[6]}]},
              {"n":"list","p":0,"rt":[0,0,0,0,0,0,600,400,0,0],"c":[{"t":"loop","sp":[4,4]}]},
              {"n":"line","p":0,"c":[{"t":"txt","va":8192}]},
              {"n":"half","p":0,"c":[{"t":"raw","tex":"bar","uv":[0.5,0,0.5,1],"col":[1,0,0,1]}]}
            ]}
            """;
        UiView view = Build(desk, Screen);

        RawPicture half = Find<RawPicture>(view, "half");
        Assert.Equal((new Vector4(0.5f, 0, 0.5f, 1), new Color(1, 0, 0)), (half.Part, half.Color));
        Find<UiRedDot>(view, "dot").Show(true, 120);
        // 120 is more than the dot writes out, so the label says "99+".
        Assert.Equal("99+", Find<Label>(view, "number").Text);
        InputField field = Find(view, "field").Field()!;
        Assert.Equal("Tap to write", Find<Label>(view, "hint").Text);
        // The field names a label for its hint and none for what is typed. The two must be
        // different labels, or typing would write over the hint.
        Assert.NotEqual(field.Placeholder, field.TextLabel);
        Assert.Equal(AlignY.Middle, Find<Label>(view, "line").Style.AlignY);
        // Agreed on as 128 by 128, four beside each other.
        UiLoopList list = Find<UiLoopList>(view, "list");
        list.Show(MountView.Prefab, 5, (_, _) => { });
        // Four cells of 128 with gaps of 4 take 524 of the 600, and a fifth would need 656. Cell 4
        // is therefore the first of the second row, 128 + 4 = 132 below the top.
        Assert.Equal((new Vector2(0, -132), new Vector2(128)),
            (list.Cells[4].RootRect.Position, list.Cells[4].RootRect.Size));
        // In a place that turns out to be wider there are more of them beside each other.
        list.Object.Rect!.SizeDelta += new Vector2(400, 0);
        desk.Frame();
        // At 1000 there is room for seven, 920 with their gaps, so cell 4 moves up into the first
        // row without another Show.
        Assert.Equal(0, list.Cells[4].RootRect.Position.Y);
        // State 1 picks the second sprite, "slot", but the text has the picture disabled with dis.
        Find<UiGraphicSwitchGroup>(view, "look").State(1);
        Picture look = Find<Picture>(view, "look");
        // Waiting for the sprite comes first: until it has arrived the picture would be off
        // anyway, and the check below would say nothing.
        desk.Until(() => look.Sprite is not null);
        Assert.False(look.Enabled);
        // Asking for a picture directly switches it on, which a change of state must not do.
        look.Picture("slot");
        desk.Until(() => look.Enabled);
    }

    [Fact]
    public void A_list_that_goes_right_can_be_pulled_to_its_last_cell()
    {
        using var desk = new Desk();
        UiLoopList list = Find<UiLoopList>(Build(desk, """
            {"nodes":[{"n":"list","rt":[0,0,0,0,0,0,300,100,0,0],
              "c":[{"t":"scroll","ct":1},{"t":"loop","dir":0,"cell":[100,100]}]},{"p":0}]}
            """), "list");
        list.Show(MountView.Prefab, 5, (_, _) => { });
        // Five cells of 100 need 500, though the list shows 300. With a narrower content the last
        // cells couldn't be pulled into view.
        Assert.Equal(500, list.Content!.Width);
    }

    [Fact]
    public void A_row_that_is_used_again_keeps_no_picture_of_the_one_before()
    {
        using var desk = new Desk();
        const string Row = """
            {"nodes":[{"c":[{"t":"box","raw":[1,2]}]},{"p":0,"c":[{"t":"raw"}]},{"p":0,"c":[{"t":"raw","tex":"bar"}]}]}
            """;
        UiView row = Build(desk, Row);
        RawPicture bare = row.Nodes[1].Get<RawPicture>()!, drawn = row.Nodes[2].Get<RawPicture>()!;
        desk.Until(() => drawn.Enabled);
        // The texture is remembered after the picture is enabled, since before that there may be
        // none.
        Texture? own = drawn.Texture;
        foreach (RawPicture picture in (RawPicture[])[bare, drawn])
        {
            picture.Picture("slot");
            // The wait lasts until the new texture has really replaced the screen's own. Otherwise
            // the checks below could pass without a change ever having happened.
            desk.Until(() => picture.Enabled && picture.Texture is not null && picture.Texture != own);
            picture.Picture("");
        }
        // The screen gave this one no texture, so there is nothing to go back to and it must be
        // off at once. The other one gets "bar" back, which may take some frames.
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
        string screen = $$"""{"nodes":[{"n":"look","c":[{"t":"{{kind}}","{{key}}":"bar"}]}]}""";
        Graphic look = Find<Graphic>(Build(desk, screen), "look");
        // The request follows the build at once, before "bar" can have arrived. A picture stays
        // off until it has something to draw, so its becoming enabled shows that the failed
        // request didn't push "bar" aside.
        look.Picture("nobody drew this");
        desk.Until(() => look.Enabled);
    }

    [Fact]
    public void A_frame_keeps_its_borders_also_where_it_is_named_as_a_texture()
    {
        using var desk = new Desk();
        const string Screen = """{"nodes":[{"n":"frame","c":[{"t":"img","ty":1,"sp":"tex:panel"}]}]}""";
        Picture frame = Find<Picture>(Build(desk, Screen), "frame");
        desk.Until(() => frame.Enabled);
        // All four borders are 48. They keep the corners of a frame from being stretched with it.
        Assert.Equal(new Vector4(48), frame.Sprite!.Border);
    }

    /// <summary>A picture alone says no number.</summary>
    [Theory]
    [InlineData("common", 0, "img", true)]
    [InlineData("common", 0, "empty", false)]
    [InlineData("num", 2, "txt", true)]
    [InlineData("num", 2, "img", false)]
    public void A_screen_that_draws_its_dots_itself_needs_no_others(string place, int count, string part, bool drawn)
    {
        using var desk = new Desk();
        UiView view = Build(desk, $$"""
            {"nodes":[
              {"c":[{"t":"box","red":[1]}]},
              {"p":0,"c":[{"t":"red","{{place}}":2}]},
              {"n":"dot","p":1,"off":1,"c":[{"t":"{{part}}"}]}
            ]}
            """);
        // The count decides which place is used: 0 asks for the plain dot under "common" and 2 for
        // the number under "num". Both name node 2.
        view.Nodes[1].Get<UiRedDot>()!.Show(true, count);
        Assert.True(Find(view, "dot").Active);
        // A child below "dot" is one that had to be added. A picture will do for a plain dot and a
        // text for a number, but an element with nothing in it, or a picture where a number is
        // due, needs the addition.
        Assert.Equal(drawn, Find(view, "dot").Children.Count == 0);
    }

    /// <summary>Screens have a thing's parts right in a place, in a frame there, by their names, or not at all.</summary>
    [Theory]
    [InlineData(true, """{"p":0,"c":[{"t":"box","sw":[1],"txt":[2]},{"t":"sw"}]}""", """{"p":1,"c":[{"t":"txt"}]}""")]
    [InlineData(true, """{"p":0}""", """{"p":1,"c":[{"t":"box","sw":[2],"txt":[3]},{"t":"sw"}]}""",
        """{"p":2,"c":[{"t":"txt"}]}""")]
    [InlineData(true, """{"p":0}""", """{"n":"PropNum_TTxt","p":1,"c":[{"t":"txt"}]}""",
        """{"n":"ItemIcon_Img","p":1,"c":[{"t":"img"}]}""")]
    [InlineData(false, """{"p":0}""", """{"n":"ItemRoot_RTransform","p":1}""")]
    [InlineData(false, """{"p":0}""")]
    public void Things_are_seen_wherever_a_screen_has_room_for_them(bool own, params string[] place)
    {
        using var desk = new Desk();
        // The fifth place in the root's rect list points to node 1, so the first text in a row
        // describes where the thing belongs and the others what is in it.
        LotView lot = new(Build(desk, $$"""{"nodes":[{"c":[{"t":"box","rect":[-1,-1,-1,-1,1]}]},{{string.Join(',', place)}}]}""",
            LotView.Prefab));
        // The count is taken before the first Show, so it holds the screen's own elements alone.
        int elements = lot.View!.Root.Collect<LayoutRect>().Count;
        lot.Item.Show(null, 12);
        lot.Item.Show(null, 34);
        // After 12 and then 34 a single filled label must be left, so the second Show has to use
        // the first one's elements again.
        Assert.Equal(["34"], lot.View.Root.Collect<Label>().Where(label => label.Text.Length > 0).Select(label => label.Text));
        // Where the screen has a label or picture of its own, nothing may be added. Where there is
        // an empty frame or none, the thing's elements have to be brought in, and the number
        // grows.
        Assert.Equal(own, elements == lot.View.Root.Collect<LayoutRect>().Count);
    }

    /// <summary>Some screens put somebody's face into a frame of their own.</summary>
    [Fact]
    public void A_face_without_a_job_shows_nothing_that_the_screen_hides_there()
    {
        using var desk = new Desk();
        // The indexes lead from the root to "frame", from there through widget to "face", and its
        // box names "level" as 3 and "job" as 4.
        const string Screen = """
            {"nodes":[
              {"c":[{"t":"box","rect":[-1,1]}]}, {"n":"frame","p":0,"c":[{"t":"box","widget":[2]}]},
              {"n":"face","p":1,"c":[{"t":"box","txt":[-1,3],"img":[-1,-1,-1,-1,4]}]},
              {"n":"level","p":2,"c":[{"t":"txt"}]}, {"n":"job","p":2,"c":[{"t":"img","dis":1,"sp":"bar"}]},
              {"n":"seen","p":0,"c":[{"t":"img","sp":"bar"}]}
            ]}
            """;
        PersonView row = new(Build(desk, Screen, PersonView.Prefab));
        row.Face.Show(desk.Game(), 0, 42);
        // "seen" has the same picture as "job" and isn't disabled. Once it is enabled the picture
        // has arrived, so a "job" that is still off stays off because the screen says so.
        desk.Until(() => Find<Picture>(row.View!, "seen").Enabled);
        Assert.Equal(("42", false), (row.Face.Level!.Text, row.Face.Job!.Enabled));
    }

    [Fact]
    public void What_stands_right_in_a_screen_is_hidden_without_all_of_it()
    {
        using var desk = new Desk();
        // The root's btn list names "recommend" and "school". The first stands right below the
        // root, the second in a frame.
        const string Screen = """
            {"nodes":[
              {"n":"All","c":[{"t":"box","btn":[-1,-1,-1,1,3]}]}, {"n":"recommend","p":0,"c":[{"t":"btn"}]},
              {"n":"frame","p":0}, {"n":"school","p":2,"c":[{"t":"btn"}]}
            ]}
            """;
        UiView view = Build(desk, Screen, "ui_sys_roleaddattributeswidget");
        // A button in a frame takes its frame along, so node 2 is off while "school" itself stays
        // active. For "recommend" the same rule would switch off the root and with it the whole
        // screen, so it is hidden alone.
        Assert.Equal([true, false, false, true], view.Nodes.Select(node => node.Active));
    }

    [Fact]
    public void What_is_meant_beside_an_element_is_not_another_one_of_that_name()
    {
        using var desk = new Desk();
        const string Screen = """
            {"nodes":[
              {"n":"All","c":[{"t":"box","rect":[-1,-1,1]}]},
              {"n":"Page","p":0,"c":[{"t":"box","rect":[-1,-1,-1,-1,-1,-1,-1,-1,-1,-1,5]}]},
              {"n":"List","p":1}, {"n":"Empty","p":2}, {"n":"Side","p":1}, {"n":"Points","p":4}, {"n":"Empty","p":4}
            ]}
            """;
        UiView view = Build(desk, Screen, StatusView.Prefab);
        // The boxes lead from the root to "Page" and from there to "Points", node 5. The "Empty"
        // that is meant shares its parent "Side" and is node 6. A search by name through the whole
        // page would come upon node 3 in "List" first.
        Assert.Same(view.Nodes[6], StatusView.Of(view).Attributes.Side.Locked);
    }

    [Fact]
    public void An_element_can_change_what_it_holds_and_how_it_looks()
    {
        using var desk = new Desk();
        // Node 1 carries two kinds of switch: sw shows an element by the name "Level", and gsw
        // chooses how it looks.
        const string Screen = """
            {"nodes":[
              {"c":[{"t":"box","gsw":[1]}]},
              {"p":0,"c":[{"t":"img"},{"t":"sw","names":["Level"],"objs":[2]},{"t":"gsw","cur":-1},{"t":"gswg","sw":[1]}]},
              {"n":"level","p":1}
            ]}
            """;
        UiView view = Build(desk, Screen, "ui_sys_main_avatarinfowidget");
        // The text starts gsw at -1, where nothing is chosen, so the 0 must have been set while
        // this screen was built.
        Assert.Equal((true, 0), (Find(view, "level").Active, view.Nodes[1].Get<UiGraphicSwitch>()!.Current));
    }
}
