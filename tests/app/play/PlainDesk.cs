using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// The game on screens that have only what was agreed on. It hears of all that is asked for in vain, and compares what it
/// sees with what the game promised to do with it.
/// </summary>
public sealed class PlainDesk : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("krae-plain").FullName;
    private readonly Dictionary<string, string> _faults = [];
    private readonly GameDataStore _data;
    private OwnLog? _log;
    private string _opened = "";

    private PlainDesk(Visitor visitor, GameDataStore data)
    {
        PlainScreens.DrawAll(Path.Combine(_folder, "ui", "prefabs"));
        (Visitor, _data) = (visitor, data);
    }

    public Visitor Visitor { get; }

    /// <summary>It is made when it is first asked for: it belongs to the thread of the test.</summary>
    public Desk Desk
    {
        get
        {
            _log ??= new OwnLog();
            return field ??= new Desk(_folder);
        }
    }

    public UiContext Game => field ??= Desk.Game(Visitor, _data);

    public static async Task<PlainDesk> SitAsync(ServerFixture server, string name)
    {
        GameDataStore data = await Desk.OwnAsync();
        server.GivesPlenty = true;
        Visitor visitor = await Visitor.ComeAsync(server.Address, name);
        // Whoever comes next has only what his test gives him.
        server.GivesPlenty = false;
        return new PlainDesk(visitor, data);
    }

    public void Dispose()
    {
        Desk.Dispose();
        _log?.Dispose();
        Visitor.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Opens a panel, and looks at it once the server has answered.</summary>
    public void Open(UiPanel? panel)
    {
        _opened = panel?.Name ?? panel?.Prefab ?? "nothing";
        if (panel is null || !Desk.Ui.Open(panel))
            Fault("does not open");
        Look();
    }

    /// <summary>Looks at everything that can be seen.</summary>
    public void Look()
    {
        Desk.Wait(40);
        foreach (SceneObject mark in Desk.Layer.Parent!.Collect<LayoutRect>().Select(rect => rect.Object))
        {
            if (!mark.Name.StartsWith(PlainScreens.Mark, StringComparison.Ordinal) || !mark.Parent!.Parent!.ActiveInTree)
                continue;
            string[] promise = mark.Name[PlainScreens.Mark.Length..].Split(' ', 2);
            if (Wrong(Enum.Parse<Deed>(promise[0]), mark.Parent) is { } wrong)
                Fault($"{ScreenOf(mark)}: {promise[1]} {wrong}");
        }
    }

    /// <summary>Taps the button that belongs to a text.</summary>
    public void TapBeside(string text) =>
        Desk.Seen<Label>().Last(label => label.Text == text).Object.Parent!.Collect<Button>()[0].Click();

    public static void Write(UiPanel panel, params string[] texts)
    {
        List<InputField> fields = panel.View!.Root.Collect<InputField>();
        foreach (var (field, text) in fields.Zip(texts))
            field.Text = text;
    }

    /// <summary>Fails with everything that went wrong, and where it was seen first.</summary>
    public void End() => Reader.AllIsWell(_faults.Select(fault => $"{fault.Value}: {fault.Key}").Order().Concat(_log!.OfScreens));

    private static string? Wrong(Deed deed, SceneObject element) => deed switch
    {
        Deed.Show => element.Active ? null : "is hidden",
        _ when !element.Active => null,
        Deed.Hide => "is shown",
        Deed.Say or Deed.Set when element.Get<Label>()?.Text == PlainScreens.Unwritten => "is not written",
        Deed.State or Deed.Set when element.Get<UiSwitchGroup>() is { Current: -1 }
            || element.Get<UiGraphicSwitchGroup>()?.Switches[0]!.Get<UiGraphicSwitch>()!.Current == -1 => "has no state",
        Deed.Tap when Dead(element) => "does nothing",
        Deed.Read when element.Get<Label>() is null && element.Get<InputField>() is null => "can't be written in",
        _ => null,
    };

    /// <summary>Nothing but the sound of a click answers a tap, and nothing can be dragged.</summary>
    private static bool Dead(SceneObject element) =>
        element.Get<IDragHandler>() is not null ? false
            : element.Get<Toggle>() is { } toggle ? toggle.Changed is null
            : element.Get<Button>() is not { } button || button.Clicked?.GetInvocationList() is { } answers
                && Array.TrueForAll(answers, static answer => answer.Method.DeclaringType!.DeclaringType == typeof(UiBuilder));

    private static string ScreenOf(SceneObject element) =>
        Agreement.Of(element.Name)?.Name ?? (element.Parent is { } above ? ScreenOf(above) : "");

    private void Fault(string fault) => _faults.TryAdd(fault, _opened);
}
