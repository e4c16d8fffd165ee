namespace OrrinKRAE.Mobile;

/// <summary>One thing in its cell: its quality and picture, how many there are, and the marks that lie on it.</summary>
public readonly partial struct ThingView
{
    /// <summary>The cell that the screen has here, or one that is built in its middle. Another one gives way to it.</summary>
    public ThingView Or(string screen)
    {
        if (view is null || State is not null || Icon is not null)
            return this;
        SceneObject place = Room ?? view.Root;
        Built? built = place.Get<Built>();
        if (built is null || built.Screen != screen)
        {
            built?.Whole?.Root.Destroy();
            built ??= place.Add<Built>();
            (built.Screen, built.Whole) = (screen, view.Add(place.Rect, screen));
            built.Whole?.RootRect.Centre();
        }
        return new ItemView(built.Whole).Thing;
    }

    public void Empty()
    {
        State.State("NullNode");
        Mark(false, false);
    }

    /// <param name="disabled">The player can't use it yet.</param>
    public void Show(ItemRow? row, long count = 1, bool locked = false, bool disabled = false)
    {
        State.State("NotNullNode");
        Frame.Picture(Quality.Frame(row?.Quality ?? 1));
        Icon.Picture(row?.Icon);
        Count.Say(count < 2 ? "" : Wording.Number(count));
        Mark(locked, disabled);
    }

    /// <summary>What one is given. Without a picture it is told by its name, a word to a line.</summary>
    public void ShowGift(GameRules rules, int item, long count)
    {
        ItemRow? row = rules.Item(item);
        Show(row, count);
        if (!string.IsNullOrEmpty(row?.Icon))
            return;
        string name = $"<size=13>{rules.NameOf(item).Replace(' ', '\n')}</size>";
        Count.Say(count < 2 ? name : $"{name}\n{Wording.Number(count)}");
    }

    public void OnTap(Action? action) => (Press ?? view?.Root).OnTap(action);

    /// <summary>Most cells never need marks: they are built with the first one.</summary>
    private void Mark(bool locked, bool disabled)
    {
        if (!locked && !disabled && view?.IsFilled(nameof(Marks), ItemMarksView.Prefab) != true)
            return;
        ItemMarksView.MarksView marks = Marks.Marks;
        marks.Locked.Show(locked);
        marks.Disabled.Show(disabled);
    }

    private sealed class Built : Component
    {
        public string Screen { get; set; } = "";

        public UiView? Whole { get; set; }
    }
}
