using System.Numerics;
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Described screens: how they are built, opened and forgotten.</summary>
public sealed class PanelTests
{
    [Fact]
    public void Every_screen_that_was_made_can_be_built()
    {
        using var desk = new Desk();
        var warnings = new System.Collections.Concurrent.ConcurrentQueue<string>();
        Action<string> usual = Log.Sink;
        // Other tests write into the same log.
        Log.Sink = line => (line.Contains(": ui_", StringComparison.Ordinal) ? warnings.Enqueue : usual)(line);
        try
        {
            string[] names = [.. Directory.EnumerateFiles(Path.Combine(ServerFixture.Content, "ui", "prefabs")).Select(Path.GetFileNameWithoutExtension).OfType<string>()];
            int built = 0;
            foreach (string name in names)
                desk.Ui.CreateWidget(name, desk.Ui.LayerRoot(UiLayer.Popup), _ => built++);
            desk.Until(() => built == names.Length);
            Assert.True(names.Length > 40);
            Assert.Empty(warnings);
        }
        finally
        {
            Log.Sink = usual;
        }
    }

    [Fact]
    public void A_description_becomes_what_it_says()
    {
        using var desk = new Desk();
        const string Screen = """
            {"nodes":[
              {"n":"root","rt":[0,0,0,0,0,0,1000,400,0,0],"c":[{"t":"box","txt":[1,7.9,"x"],"img":[2,-1]},{"t":"box","txt":[2]}]},
              {"n":"text","p":0,"rt":[0.25,0,0.75,1,10,0,-20,-40,0.5,0.5],"c":[{"t":"txt","tx":"你好"}]},
              {"n":"glow_1","p":0,"off":1,"c":[{"t":"img"},{"t":"img","sp":"bar"}]},
              {"n":"stray","p":9,"c":[{"t":"sli","fill":99},{"t":"hlg","ctl":[1]},{"t":"nobody knows this"}]},
              {"n":"faded","p":0,"c":[{"t":"anim","k":"alpha","i":[0],"v":[0.5]},{"t":"trig","on":[4]}]}
            ]}
            """;
        UiView view = UiBuilder.Build("test", MiniJson.Parse(Screen), desk.Ui.LayerRoot(UiLayer.Popup), desk.Ui.Assets);

        // Chinese without a sign that it is meant, an effect without a picture, a half in the wrong place.
        Assert.Equal(("", 480, 360), (view.Text(0)!.Text, view.Text(0)!.Object.Rect!.Width, view.Text(0)!.Object.Rect!.Height));
        Assert.False(view.Image(0)!.Enabled || view.Find("glow_1")!.Active);
        Assert.Null(view.Text(2));
        Assert.Null(view.Image(1));
        Assert.Equal(desk.Ui.LayerRoot(UiLayer.Popup), view.Find("stray")!.Parent);
        Assert.Equal(0.5f, view.Find<AlphaGroup>("faded")!.Alpha);
    }

    [Fact]
    public void Two_hundred_openings_leave_nothing_behind()
    {
        using var desk = new Desk();
        int Count() => desk.Host.Scene.Root.Collect<LayoutRect>().Count;
        int before = 0;
        for (int i = 0; i < 200; i++)
        {
            var panel = new LoginServerPanel { ForOneUse = true };
            desk.Ui.Open(panel);
            // A second wish while it loads is the same wish.
            desk.Ui.Open(panel);
            desk.Until(() => panel.IsOpen);
            Assert.True(desk.Ui.CloseTop());
            Assert.False(panel.IsOpen);
            // What comes late finds it closed.
            panel.Refresh();
            if (i == 0)
                before = Count();
        }
        Assert.Equal(before, Count());
        Assert.False(desk.Ui.CloseTop());
    }

    [Fact]
    public void Who_left_before_a_panel_came_does_not_meet_it()
    {
        using var desk = new Desk();
        var panel = new LoginServerPanel();
        desk.Ui.Open(panel);
        desk.Ui.CloseLayer(panel.Layer);
        for (int i = 0; i < 50; i++)
            desk.Frame();
        Assert.Null(panel.View);
    }

    [Fact]
    public async Task Every_quest_at_the_side_lists_its_goals()
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        UiContext context = desk.Context(data);
        // Later quests find their pieces already loaded.
        foreach (var (quest, done, texts) in new (int, int, string[])[] { (3, 9, ["Defeat Moss Hog", "5", "/5"]), (101, 2, ["Get Moss Tuft", "2", "/6"]), (4, 0, ["Stand on the bridge in Clover Meadow"]) })
        {
            TaskRow row = data.Rules.Task(quest)!;
            SceneObject? cell = null;
            desk.Ui.CreateWidget("ui_sys_main_teamup_task_listwidget", desk.Ui.LayerRoot(UiLayer.Popup), made =>
            {
                cell = made.Root;
                new QuestCell(made, context).Fill(new TaskInfo { TaskId = quest, CompleteNum = { done } }, row);
            });
            string[] Shown() => [.. cell?.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 }).Select(label => label.Text) ?? []];
            desk.Until(() => Shown().Length > texts.Length);
            Assert.Equal([$"{row.Tag}  {row.Name}", .. texts], Shown());
        }
    }

    [Fact]
    public async Task Effects_of_one_kind_become_one_picture_and_stay_so()
    {
        GameDataStore data = await GameDataStore.LoadAsync(new ContentFiles(ServerFixture.Content, "none"));
        using var desk = new Desk();
        var unit = new WorldEntity();
        TopHudBuffs? row = null;
        SceneObject root = desk.Ui.LayerRoot(UiLayer.Popup);
        desk.Ui.CreateWidget("ui_sys_buffgroupwidget", root, widget => row = new TopHudBuffs(desk.Context(data), TopHudBoxes.Of(desk.Context(data), widget.View), widget.View, () => unit));
        desk.Until(() => row is not null);
        void Add(int kind, int pile) => unit.Buffs.Add(unit.Buffs.Count, new BuffInfo { BuffGuid = unit.Buffs.Count, ConfigId = kind, PileCount = pile });
        void Shows(int pictures, bool more, string piles)
        {
            List<LayoutRect> Seen(string name) => [.. root.Collect<LayoutRect>().Where(rect => rect.Running && rect.Object.Name == name)];
            row!.Refresh();
            desk.Until(() => Seen("BuffSelect_DragBtn").Count == pictures);
            Assert.Equal((more, piles), (Seen("More").Count == 1, string.Concat(root.Collect<Label>().Where(label => label.Running).Select(label => label.Text))));
        }

        for (int kind = 6001; kind <= 6005; kind++)
            Add(kind, 1);
        Shows(5, more: false, "");
        Add(6001, 3);
        Shows(4, more: true, "3");
        Add(6001, 3);
        Shows(5, more: false, "3");
        unit.Buffs.Remove(0);
        Shows(5, more: false, "3");
    }

    /// <summary>Screens without a window. It must be put away before the test ends: until then this thread belongs to it.</summary>
    private sealed class Desk : IDisposable
    {
        public Desk()
        {
            Host.Input.ScreenSize = new Vector2(1920, 1080);
            Ui = new GameUi(Host);
            Until(() => Ui.Assets.HasUi);
        }

        public Host Host { get; } = new(new ContentFiles(ServerFixture.Content, "none"), new Settings(null));

        public GameUi Ui { get; }

        public void Dispose() => Host.Dispose();

        /// <summary>The game without a server and without a world to see.</summary>
        public UiContext Context(GameDataStore data) => new()
        {
            Ui = Ui, Data = data, Clock = Host.Clock, World = new WorldState(() => 0), Client = null!, Player = null!, View = null!, Minimap = null!, Quests = null!, Sound = null!,
        };

        public void Frame()
        {
            Host.Frame(0.01);
            Thread.Sleep(1);
        }

        public void Until(Func<bool> condition)
        {
            for (int i = 0; i < 5000 && !condition(); i++)
                Frame();
            Assert.True(condition());
        }
    }
}
