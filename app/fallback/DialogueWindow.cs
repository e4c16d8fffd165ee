using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What somebody says, what one can answer, and quests that he takes in again.</summary>
public sealed class DialogueWindow : Window
{
    private const int ButtonsId = 902;

    private readonly WorldEntity _npc;
    private readonly string _npcName;
    private readonly long _questTask;
    private readonly List<TaskRow> _handIns;
    private readonly Func<Window> _jobWindow;
    private readonly int _questDialogue;
    private IReadOnlyList<DialogueRow> _rows = [];
    private bool _finished;

    public DialogueWindow(int dialogue, WorldEntity npc, string npcName, long questTask, List<TaskRow> handIns, Ui ui, Func<Window> jobWindow)
    {
        (_npc, _npcName, _questTask, _handIns, _jobWindow, _questDialogue) = (npc, npcName, questTask, handIns, jobWindow, dialogue);
        Go(dialogue, ui);
    }

    public override string Title => _npcName;

    public override System.Numerics.Vector2 Size => new(900, 560);

    private void Go(int dialogue, Ui ui) => _rows = ui.Rules?.Dialogue(dialogue) ?? [];

    public override void Draw(GuiRect area, Ui ui)
    {
        ui.Gui.Label(area with { Height = area.Height - 200 }, string.Join("\n\n", _rows.Where(row => !row.IsOption && row.Text.Length > 0).Select(row => row.Text)), ui.Skin.RichLabel);
        var buttons = new List<(string Text, Action Run)>();
        foreach (DialogueRow option in _rows.Where(row => row.IsOption))
            buttons.Add((option.Text, () => Run(option, ui)));
        foreach (TaskRow task in _handIns)
            buttons.Add(($"Hand in: {task.Name}", () => ui.Do(ui.Client!.DeliverTaskAsync(task.Id, _npc.TemplateId), "Quest complete!", () => ui.Open(null))));
        if (!_rows.Any(row => row.IsOption))
        {
            buttons.Add(("Continue", () =>
            {
                Finish(ui, 0);
                ui.Open(null);
            }));
        }
        float half = (area.Width - 16) / 2;
        // More than three rows of answers scroll.
        ui.List(ButtonsId, new GuiRect(area.X, area.Bottom - 190, area.Width, 190), (buttons.Count + 1) / 2, 64, (line, row) =>
        {
            for (int i = 0; i < 2 && line * 2 + i < buttons.Count; i++)
            {
                if (ui.Gui.Button(new GuiRect(row.X + (half + 16) * i, row.Y, half, 56), buttons[line * 2 + i].Text, ui.Skin.Button))
                    buttons[line * 2 + i].Run();
            }
        });
    }

    private void Run(DialogueRow option, Ui ui)
    {
        int next = 0;
        bool ends = false;
        foreach (string[] action in option.Actions)
        {
            string Arg(int i) => i < action.Length ? action[i] : "";
            switch (action[0])
            {
                case "1":
                    OpenFunction(Arg(2), "", "", ui);
                    return;
                case "7":
                    next = Number(Arg(1)) ?? 0;
                    break;
                case "8":
                    ends = true;
                    break;
                case "13" when long.TryParse(Arg(1), NumberStyles.Integer, CultureInfo.InvariantCulture, out long task):
                    ui.Do(ui.Client!.DeliverTaskAsync(task, _npc.TemplateId), "Quest complete!");
                    break;
                case "17":
                    Finish(ui, Number(Arg(1)) ?? 0);
                    break;
                case "25":
                    OpenFunction(Arg(3), Arg(4), Arg(5), ui);
                    return;
                case "39":
                    ui.Open(new VezozWindow(_npc));
                    return;
            }
        }
        if (next != 0)
            Go(next, ui);
        else if (ends)
        {
            Finish(ui, 0);
            ui.Open(null);
        }
    }

    /// <summary>Tells the server, once, that a quest's talk is over.</summary>
    private void Finish(Ui ui, int dialogue)
    {
        if (_finished || _questTask == 0)
            return;
        _finished = true;
        ui.Client?.FinishDialogue(dialogue == 0 ? _questDialogue : dialogue, _npc.IsLocal ? 0 : _npc.Uid, _npc.IsLocal ? -_npc.Uid : 0, 0);
    }

    private void OpenFunction(string name, string shop, string tab, Ui ui)
    {
        if (name.Contains("Shop", StringComparison.Ordinal) && Number(shop) is { } id)
            ui.Open(new ShopWindow(id, Number(tab) ?? 0, _npc.TemplateId, ui));
        else if (name.Contains("Rozod", StringComparison.Ordinal))
            ui.Open(new VezozWindow(_npc));
        else if (name.Contains("ChangeJob", StringComparison.Ordinal))
            ui.Open(_jobWindow());
        else
        {
            ui.Toast("That service is not in the mobile client yet.");
            ui.Open(null);
        }
    }

    private static int? Number(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : null;
}

/// <summary>What somebody offers, to choose from.</summary>
public sealed class InteractionWindow(string title, IReadOnlyList<(string Text, Action Run)> choices) : Window
{
    private const int ListId = 903, PickUp = 30;

    public override string Title => title;

    public override System.Numerics.Vector2 Size => new(700, MathF.Min(72 * choices.Count + 160, 560));

    public override void Draw(GuiRect area, Ui ui) => ui.List(ListId, area, choices.Count, 72, (i, row) =>
    {
        if (!ui.Gui.Button(new GuiRect(row.X, row.Y, row.Width, 60), choices[i].Text, ui.Skin.Button))
            return;
        ui.Open(null);
        choices[i].Run();
    });

    public static string Label(Interaction offer) => offer.Button.Length > 0 ? offer.Button : offer.FirstAction switch
    {
        PickUp => "Pick up",
        102 => "Travel",
        209 => "Peek inside",
        210 => "Enter",
        303 => "Open the chest",
        307 => "Collect kindling",
        308 => "Add kindling",
        324 => "Teleport",
        325 => "Investigate",
        5004 => "Get off",
        _ => "Interact",
    };

    /// <summary>Can this client carry it out?</summary>
    public static bool Supported(Interaction offer) =>
        offer.ServerRun || offer.FirstAction == PickUp || offer.Dialogue != 0 || offer.IsTeleport;
}
