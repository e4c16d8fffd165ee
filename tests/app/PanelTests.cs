/*
 * Tests panels from the outside: a test opens them or asks a question, gives keys, touches or
 * ticks, and then looks at what is open, seen or answered. Most of them sit at a Desk of their
 * own, which moves on when the test calls Frame, Until or Tick. The others play with a Player, sit
 * at a PlainDesk on the shared server, or try a row in the shared ScriptedWorld. Sheet, at the
 * end, is a panel that counts its openings, closings and frames, so that the rules of layers,
 * ticks and covering can be read off in numbers.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Panels: how they open, cover one another, ask, answer and are forgotten.</summary>
public sealed class PanelTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>They are about something of the moment, and go when it is read, answered or over.</summary>
    private static readonly string[] Momentary =
    [
        "UI_Sys_DeathPanel", "UI_Sys_NpcDialogPanel", "UI_Sys_NpcDialog_Mail_EnvelopePanel", "UI_Sys_TaskEnvelopePanel",
        "UI_Sys_LotteryGetPanel", "UI_Sys_Season_MovementPlayHudPanel", "UI_Sys_Season_EvePlay_ClueNotePanel",
        "UI_Com_Skill_PopupPanel", "UI_Com_ItemTipsPanel",
    ];

    /// <summary>
    /// Taken from the registry, so a newly registered panel is tested without further work. One
    /// that has no "Close_Btn" to tap must be named in Momentary, or its case fails.
    /// </summary>
    public static TheoryData<string> Lasting => [.. UiRegistry.All.Select(panel => panel.Name).Except(Momentary)];

    [Theory, MemberData(nameof(Lasting))]
    public Task Nobody_is_kept_by_a_panel(string panel) => At(panel).Tap("Close_Btn").Closes().TryAsync(world);

    [Fact]
    public void A_question_is_answered_by_keys()
    {
        using var desk = new Desk();
        var questions = new Dialogs(desk.Ui);
        var said = new List<string>();
        // A "yes" notes the question itself and a "no" notes "no", so the list tells which way
        // each one ended.
        void Ask(string what, bool uninvited = false) => questions.Confirm(what, () => said.Add(what), "Friendly Reminder",
            "Confirm", "Cancel", () => said.Add("no"), uninvited);
        Ask("Leave?");
        desk.Ui.Confirm();
        // The question is gone after the first key, so the second finds nothing to answer, and
        // "Leave?" is noted once.
        desk.Ui.Confirm();
        Ask("Stay?");
        // The back key takes the question away, and the Confirm after it comes too late.
        Assert.True(questions.Asking && desk.Ui.CloseTop());
        desk.Ui.Confirm();
        // What comes uninvited is not answered by the key: it is still asking afterwards and has
        // to be closed.
        Ask("Join?", uninvited: true);
        desk.Ui.Confirm();
        Assert.True(questions.Asking && desk.Ui.CloseTop());
        // There is no "no" either: going back calls neither of the two answers.
        Assert.Equal(["Leave?"], said);
        Assert.False(questions.Asking);

        questions.AskNumber("Buy how many?", 1, 50, 1, number => said.Add($"{number}"));
        desk.Until(() => desk.Host.Input.TextFocus is not null);
        // Empties the field, which held the 1 that was offered, so Enter has nothing to accept.
        desk.Host.Input.KeyDown(Key.Backspace);
        desk.Host.Input.KeyDown(Key.Enter);
        desk.Frame();
        // What is wrong stands where the bounds were, and they are in the field.
        string[] texts = [.. desk.Seen<Label>().Select(label => label.Text)];
        Assert.Equal(1, texts.Count(text => text == "1 - 50"));
        Assert.Contains("Input cannot be empty.", texts);
        // The key must come up before it can be pressed anew.
        desk.Host.Input.KeyUp(Key.Enter);
        desk.Host.Input.Type("5");
        desk.Host.Input.KeyDown(Key.Enter);
        desk.Frame();
        Assert.Equal(["Leave?", "5"], said);

        // Whoever still holds the key has not answered the next one.
        questions.AskNumber("Sell how many?", 1, 50, 50, number => said.Add($"{number}"));
        desk.Until(() => desk.Host.Input.TextFocus is not null);
        // Enter has been down since the 5 was sent and no KeyUp came between, so this is the old
        // press going on. The question stays and nothing is added to the two answers.
        desk.Host.Input.KeyDown(Key.Enter);
        desk.Frame();
        Assert.Equal((true, 2), (questions.Asking, said.Count));

        // It was offered, and stays marked whatever else is touched.
        desk.Host.Input.KeyUp(Key.Enter);
        desk.Host.Input.Press(0, new Vector2(5, 5));
        desk.Host.Input.Release(0, new Vector2(5, 5));
        desk.Frame();
        desk.Frame();
        desk.Host.Input.KeyDown(Key.Tab);
        desk.Host.Input.Type("7");
        desk.Host.Input.KeyDown(Key.Enter);
        desk.Frame();
        // The 50 on offer is still marked, so the 7 replaces it. Typed behind it, it would have
        // made 507.
        Assert.Equal("7", said[^1]);

        desk.Host.Input.KeyUp(Key.Enter);
        // The same holds for words: "Pear" takes the place of "Apple" instead of following it.
        questions.AskText("Item name", "Item name", 20, said.Add, "Apple");
        desk.Frame();
        desk.Host.Input.Type("Pear");
        desk.Host.Input.KeyDown(Key.Enter);
        desk.Frame();
        Assert.Equal("Pear", said[^1]);
    }

    /// <summary>
    /// The screens of both questions are given contents that cannot be read as a screen. Ask must
    /// say so by returning false, so that its caller doesn't wait for an answer.
    /// </summary>
    [Fact]
    public void What_cannot_be_built_is_not_asked_with()
    {
        using Desk desk = Desk.With("none", "ui_com_poptippanel", "ui_com_inputcontentpanel");
        var (confirm, prompt) = (new SocialConfirm(), new SocialPrompt());
        // The second round shows that a failed question does not count as open and fails in the
        // same way again.
        for (int i = 0; i < 2; i++)
        {
            Assert.False(confirm.Ask(desk.Ui, "Leave?", () => { }, "", "", null, null));
            Assert.False(prompt.AskNumber(desk.Ui, "Buy how many?", 1, 50, 1, _ => { }));
            Assert.False(confirm.IsOpen || prompt.IsOpen);
        }
    }

    /// <summary>
    /// Follows one preview through its life: two wishes at once, the same wish again, another
    /// dress, a figure that doesn't exist, and the clearing.
    /// </summary>
    [Fact]
    public async Task A_preview_shows_the_latest_wish_where_it_belongs()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var models = new ModelLibrary(desk.Host.Files);
        LayoutRect place = LayoutRect.Make("place", desk.Layer).Stretch();
        UiModelPreview preview = UiModelPreview.Over(place, models, data, 0)!.Frame(0.6f, new Vector2(0.3f, 0.5f), 0.9f, 0);
        RawPicture image = preview.Object.Get<RawPicture>()!;
        // The figure does not stand in the panel but on a stage of its own in the scene, below
        // "turn"; the panel only holds the picture that the stage's camera takes.
        SceneObject stage = desk.Host.Scene.Root.FindNamed("ui model stage")!, turn = stage.FindNamed("turn")!;
        Camera camera = stage.Collect<Camera>()[0];

        preview.ShowPlayer(1000, 1);
        var festive = new Dictionary<int, int> { [7] = 0, [4] = 720 };
        // Asked for before the first wish could be fulfilled, this one replaces it: a single child
        // in festive dress must come of the two.
        preview.ShowPlayer(1000, 2, festive);
        // What there is to wear is not even known yet.
        Assert.Equal((false, false), (models.Ready, image.Enabled));
        // Her hair may come a moment after her.
        desk.Until(() => image.Enabled && turn.FindNamed("model_hair_hair1_f") is not null);
        SceneObject girl = Assert.Single(turn.Children);
        Assert.Equal("body_festival_f", girl.Name);
        // Hair and body come separately, so each part is checked for the layer, not just the root.
        Assert.All(girl.Collect<Renderer>(), renderer => Assert.Equal(WorldView.PreviewLayer, renderer.Object.Layer));
        Assert.Equal(new Vector2(1600, 900), camera.PixelSize);
        // The middle of everything that is drawn of her, as the camera sees it in pixels.
        Vector3 Seen() => camera.ToScreen(girl.Collect<Renderer>().Where(renderer => renderer.Running)
            .Select(renderer => renderer.WorldBounds).Aggregate((all, one) => all.With(one)).Center);
        // Frame was given 0.3 and 0.5 as her place in the picture: 0.3 * 1600 = 480 and 0.5 * 900
        // = 450, with some room for her posture.
        desk.Until(() => Seen() is { X: > 460 and < 520, Y: > 440 and < 460 }, "She stands elsewhere.");
        // The two directions are opposed when she looks at the camera: exactly -1 if straight, and
        // -0.9 allows about 25 degrees.
        Assert.True(Vector3.Dot(girl.Placement.Forward, camera.Object.Placement.Forward) < -0.9f, "She looks elsewhere.");

        // What is already shown is not built again, and the picture stays on.
        preview.ShowPlayer(1000, 2, festive);
        Assert.True(image.Enabled);
        // Dressed anew, she is seen as she was until all of her is there.
        preview.ShowPlayer(1000, 2);
        // The old figure is gone and the camera is off, yet the picture stays: it keeps what was
        // last drawn until the new figure is complete.
        Assert.Equal((true, false, 0), (image.Enabled, camera.Enabled, turn.Children.Count));
        desk.Until(() => camera.Enabled);
        Assert.True(image.Enabled && turn.Children.Count == 1);
        // What never comes does not leave another one in its place.
        preview.ShowPlayer(-1, 3);
        desk.Until(() => !image.Enabled);
        preview.Clear();
        Assert.False(image.Enabled);
        Assert.Empty(turn.Children);
        for (int i = 0; i < 70; i++)
            UiModelPreview.Over(place, models, data, 0);
        // The first preview and 70 more make 71 stages. They must lie in 71 different spots, or
        // one camera could see the figure of another.
        Assert.Equal(71, desk.Host.Scene.Root.Children.Where(child => child.Name == stage.Name)
            .Select(child => child.Placement.Position).Distinct().Count());
        // The clothes are given as 7 and then 1 but come out in order, 1:12 before 7:300, so the
        // order in which they were put on makes no other key. The list at the end stays as it is
        // given.
        Assert.Equal("4001|2|0|1:12|7:300,5001,0",
            UiModelPreview.Key(4001, 2, new Dictionary<int, int> { [7] = 300, [1] = 12 }, [5001, 0], null));
    }

    /// <summary>
    /// The screen brings a texture of its own for the place that On takes over. Were it shown when
    /// it has loaded, it would be seen before the figure is there.
    /// </summary>
    [Fact]
    public async Task Where_a_figure_will_stand_no_picture_of_the_screen_is_seen_before()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""{ "nodes": [{ "c": [{ "t": "raw", "tex": "guild_tab" }] }] }""", "ui_sys_equipinfowidget");
        SceneObject place = desk.Ui.Assets.Build("ui_sys_equipinfowidget", desk.Layer)!.Root;
        UiModelPreview.On(place.Get<RawPicture>(), new ModelLibrary(desk.Host.Files), data);
        bool loaded = false;
        // Asks for the same texture after the screen did. Once this answer is here, the picture
        // has had its chance to appear, and the check below means something.
        desk.Ui.Assets.Texture("guild_tab", _ => loaded = true);
        desk.Until(() => loaded);
        Assert.False(place.Get<RawPicture>()!.Enabled);
    }

    [Fact]
    public void Two_hundred_openings_leave_nothing_behind()
    {
        using var desk = new Desk();
        int Count() => desk.Host.Scene.Root.Collect<LayoutRect>().Count;
        int before = 0;
        for (int i = 0; i < 200; i++)
        {
            // The second wish takes the place of the first.
            Sheet first = new(UiLayer.Popup) { Name = "sheet" }, panel = new(UiLayer.Popup) { Name = "sheet" };
            desk.Ui.Open(first);
            desk.Ui.Open(panel);
            Assert.Equal((false, true), (first.IsOpen, panel.IsOpen));
            Assert.True(desk.Ui.CloseTop());
            Assert.False(panel.IsOpen);
            // Counted after the first round and not before it, so that what the first opening
            // creates for good does not pass for a leak.
            if (i == 0)
                before = Count();
        }
        Assert.Equal(before, Count());
        // Nothing is left over for the back key.
        Assert.False(desk.Ui.CloseTop());
    }

    [Fact]
    public void What_fails_in_a_panel_costs_only_itself()
    {
        using var desk = new Desk();
        var panel = new Sheet(UiLayer.TopBar);
        int value = 0, shown = 0;
        // This watch fails whenever its value is read. The one added after it must be served all
        // the same.
        panel.Watch(() => throw new InvalidOperationException("on purpose"), () => { });
        panel.Watch(() => value, () => shown++);
        desk.Ui.Open(new Sheet(UiLayer.Normal) { Wanted = () => throw new InvalidOperationException("on purpose") });
        desk.Ui.Open(panel);
        // Opening binds the panel, shows each value once and already counts as a frame, although a
        // neighbour on another layer fails.
        Assert.Equal((1, 1, 1), (panel.Openings, panel.Frames, shown));
        desk.Ui.Tick();
        // The value is the same, so the frame is counted but nothing is shown again.
        Assert.Equal((2, 1), (panel.Frames, shown));
        value++;
        desk.Ui.Tick();
        Assert.Equal(2, shown);
        // What comes into sight is shown anew, changed or not.
        desk.Ui.Close(panel);
        desk.Ui.Open(panel);
        // Opened twice but bound once: the panel is kept when it is closed. The third showing
        // comes from the reopening, for the value has not changed since.
        Assert.Equal((1, 1, 3), (panel.Openings, panel.Closings, shown));
    }

    [Fact]
    public void What_lies_in_a_panel_goes_out_of_sight_with_it_and_is_shown_anew()
    {
        using var desk = new Desk();
        var page = new Sheet(UiLayer.TopBar);
        bool wanted = true;
        int shown = 0;
        // The value never changes, so each showing can only come from the page coming into sight.
        page.Watch(() => 0, () => shown++);
        // The page hides and returns with the outer sheet, whose Wanted is asked at each tick.
        desk.Ui.Open(new Sheet(UiLayer.TopBar) { Page = page, Wanted = () => wanted });
        wanted = false;
        desk.Ui.Tick();
        Assert.Equal((1, false), (shown, page.Seen));
        wanted = true;
        desk.Ui.Tick();
        Assert.Equal((2, true), (shown, page.Seen));
    }

    [Fact]
    public void Panels_cover_one_another_by_the_rules_of_their_layers()
    {
        using var desk = new Desk();
        Sheet login = new(UiLayer.TopBar) { Stays = true }, bag = new(UiLayer.TopBar), mail = new(UiLayer.TopMinBar),
            tip = new(UiLayer.Popup), late = new(UiLayer.Popup);
        // One digit for each sheet, in the order login, bag, mail, tip, late: "01010" means that
        // bag and tip are open.
        string Seen() => string.Concat(new[] { login, bag, mail, tip, late }.Select(sheet => sheet.IsOpen ? '1' : '0'));
        desk.Ui.Open(login);
        desk.Ui.Open(bag);
        desk.Ui.Open(tip);
        Assert.Equal("01010", Seen());
        // A panel closes the pop-ups below it.
        desk.Ui.Open(mail);
        Assert.Equal("01100", Seen());
        desk.Ui.Open(late);
        // The login was covered by the bag and is not open, but it has not been closed. The tip
        // was.
        Assert.Equal((0, 0, 1), (login.Closings, bag.Closings, tip.Closings));

        // Covered, the login comes to the front again; the back key then takes what lies below it.
        desk.Ui.Open(login);
        Assert.Equal("10100", Seen());
        Assert.True(desk.Ui.CloseTop() && desk.Ui.CloseTop());
        Assert.Equal("10000", Seen());
        // The login is still there, but Stays keeps the back key from closing it, so there is
        // nothing to take.
        Assert.False(desk.Ui.CloseTop());
        // Opening the login again brought it back without binding it a second time, and being
        // covered counted as no closing for the bag.
        Assert.Equal((1, 0, 1), (login.Openings, bag.Closings, mail.Closings));
    }

    [Fact]
    public void The_back_key_closes_what_lies_in_front()
    {
        // Without its drawing the guild panel is a plain window, and the back key has to compare
        // it with a drawn panel, the chat.
        using var content = new ContentWithout("ui/prefabs/ui_sys_guildpanel.json");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address, content: content.Folder);
        player.Enter();
        player.Tap("ChatBox");
        player.TapText("Guild");
        // A plain window opens over the chat.
        player.TapText("Find a guild");
        // "Find a guild" is written in the chat. After the first Escape it must still be there, as
        // the window in front has gone, and after the second it must not.
        foreach (bool chats in (bool[])[true, false])
        {
            player.Press(Key.Escape);
            player.Frame();
            Assert.True(player.Texts.Contains("Find a guild") == chats, chats ? "The chat goes first." : "The chat stays.");
        }
    }

    [Fact]
    public void Two_fingers_leave_a_button_as_large_as_it_was()
    {
        using var desk = new Desk();
        // A button of 200 by 200 around the point (100, 100), which shrinks to 0.9 while it is
        // pressed.
        const string Screen = """{"nodes":[{"rt":[0,0,0,0,100,100,200,200,0.5,0.5],"c":[{"t":"empty"},{"t":"btn","sc":0.9}]}]}""";
        LayoutRect button = UiBuilder.Build(ScreenTree.Read("test", Screen), desk.Layer, desk.Ui.Assets).RootRect;
        void Do(Action<int, Vector2> what, int finger)
        {
            what(finger, new Vector2(100));
            desk.Frame();
        }
        Do(desk.Host.Input.Press, 1);
        Do(desk.Host.Input.Press, 2);
        // The second finger must not shrink it again, to 0.9 * 0.9 = 0.81, nor take 0.9 for its
        // size at rest, which would show at the end.
        Assert.Equal(new Vector2(0.9f), button.Scale);
        Do(desk.Host.Input.Release, 1);
        Do(desk.Host.Input.Release, 2);
        Assert.Equal(Vector2.One, button.Scale);
    }

    /// <summary>
    /// Four screens get contents that break off after the first sign. Open returns false for a
    /// window that could not be left any more, and true for one that merely lacks a part.
    /// </summary>
    [Fact]
    public async Task A_window_that_has_lost_its_exit_gives_way_and_what_else_is_missing_costs_only_itself()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("{", "ui_sys_skillwidget", "ui_sys_chatwidget", "ui_sys_bigmapwidget", "ui_sys_teamwidget");
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        string[] windows = ["UI_Sys_SkillPanel", "UI_Sys_ChatPanel", "UI_Sys_BigMapPanel", "UI_Sys_TeamPanel"];
        Assert.Equal(["UI_Sys_TeamPanel"], windows.Where(name => desk.Ui.Open(UiRegistry.CreatePanel(name, game)!)));
    }

    [Fact]
    public async Task Questions_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Plainasker");
        var answers = new List<string>();
        desk.Game.Questions.Confirm("Leave?", () => answers.Add("yes"), "Friendly Reminder", "Confirm", "Cancel", null);
        desk.Look();
        desk.Desk.Tap("Yes");
        desk.Game.Questions.AskText("Name", "Tap to enter text", 14, answers.Add, "");
        desk.Look();
        // Writes into the prompt that is open and accepts it by its button, as a player without
        // keys would.
        PlainDesk.Write(desk.Desk.Ui.Find<SocialPrompt>()!, "Ann");
        desk.Desk.Tap("Accept");
        desk.Game.Questions.AskNumber("How many?", 1, 50, 1, number => answers.Add($"{number}"));
        desk.Look();
        // 70 lies above the bound of 50 and comes back as 50: too large a number is cut to the
        // bound, not refused.
        PlainDesk.Write(desk.Desk.Ui.Find<SocialPrompt>()!, "70");
        desk.Desk.Tap("Accept");
        Assert.Equal(["yes", "Ann", "50"], answers);
        desk.End();
    }

    /// <summary>
    /// Watch and Page must be given before the sheet is opened, because Bind hands them on just
    /// once.
    /// </summary>
    private sealed class Sheet(int layer) : UiPanel("ui_com_reddotwidget", layer)
    {
        private readonly List<(Func<int> Value, Action Show)> _watches = [];

        public bool Stays { get; init; }
        /// <summary>
        /// Asked again through a lambda at each look, so a test can change its answer while the
        /// sheet is open.
        /// </summary>
        public Func<bool> Wanted { get; init; } = () => true;
        public int Openings { get; private set; }
        public int Closings { get; private set; }
        public int Frames { get; private set; }
        public UiPart? Page { get; init; }
        /// <summary>
        /// A sheet that Stays can be covered, but CloseTop passes it by.
        /// </summary>
        public override bool CanCloseByEsc => !Stays;
        public override string[] WaysOn => [];

        public void Watch(Func<int> value, Action show) => _watches.Add((value, show));

        /// <summary>
        /// Runs at the first opening and not at a reopening, so Openings counts the binding and not
        /// the calls of Open.
        /// </summary>
        protected override void Bind(UiView view)
        {
            Openings++;
            ShowWhile(() => Wanted());
            foreach (var (value, show) in _watches)
                When(value, show);
            if (Page is not null)
                Add(view.RootRect, Page);
        }

        protected override void Update() => Frames++;

        protected override void Closed() => Closings++;
    }
}
