namespace OrrinKRAE.Mobile;

/// <summary>What one does with elements of a screen. An element that isn't there is passed over.</summary>
public static class Verbs
{
    private const float Dimmed = 0.3f;

    public static void Show(this SceneObject? element, bool on)
    {
        if (element is not null)
            element.Active = on;
    }

    public static void Show(this Component? element, bool on) => element?.Object.Show(on);

    public static void Show(this UiView? view, bool on) => view?.Root.Show(on);

    public static void Show<T>(this T view, bool on) where T : struct, IView<T> => view.View.Show(on);

    public static void Show<T>(this Cells<T> cells, bool on) where T : struct, IView<T> => cells.List.Show(on);

    /// <summary>The game's own words, which may carry marks for colours and the like.</summary>
    public static void Say(this Label? label, string? text)
    {
        if (label is not null)
            label.Text = text ?? "";
    }

    /// <summary>Words that players wrote, shown as they wrote them.</summary>
    public static void Quote(this Label? label, string? text) =>
        label.Say(label?.Style.Rich == false ? text : Wording.Plain(text));

    /// <summary>Presses land on it, and don't go through to what lies behind.</summary>
    public static Graphic Touchable(this SceneObject element)
    {
        Graphic ground = element.Get<Graphic>() ?? element.Add<TouchArea>();
        ground.CatchesHits = true;
        return ground;
    }

    /// <summary>From now on a tap does this, and nothing that it did before. Anything can be tapped.</summary>
    /// <param name="each">Both halves of a double click count: steps, pages, notes, blows.</param>
    public static void OnTap(this SceneObject? element, Action? action, bool each = false)
    {
        if (element is null)
            return;
        Button button = element.Pressable().Forget();
        button.CountsEach = each;
        if (action is not null)
            button.OnClick(action);
    }

    public static void OnTap(this Component? element, Action? action, bool each = false) => element?.Object.OnTap(action, each);

    /// <summary>The same, but a button keeps the sound of its click.</summary>
    public static void Clicked(this SceneObject? element, Action action, bool each = false)
    {
        if (element is null)
            return;
        if (element.Get<ClickAction>() is { } known)
        {
            known.Run = action;
            return;
        }
        ClickAction click = element.Add(new ClickAction { Run = action });
        Button button = element.Pressable();
        button.CountsEach = each;
        button.OnClick(() => click.Run());
    }

    public static void Clicked(this Component? element, Action action, bool each = false) =>
        element?.Object.Clicked(action, each);

    /// <summary>
    /// Shows another picture; the latest wish wins. No name takes a picture away; a large one gives way to the screen's own.
    /// </summary>
    public static void Picture(this Graphic? graphic, string? name)
    {
        if (graphic?.Object.Get<PictureWish>() is not { } wish)
            return;
        if (!string.IsNullOrEmpty(name))
            wish.Ask(name);
        else if (graphic is Picture)
            wish.Forget();
        else
            wish.Return();
    }

    /// <summary>Somebody's face, or the sign of something. Who has none gets the picture of the screen.</summary>
    public static void Portrait(this Graphic? image, string? name) =>
        image.Picture(string.IsNullOrEmpty(name) ? image?.Object.Get<PictureWish>()?.Usual : name);

    /// <summary>Shows the picture that the screen has there, also where it was drawn as hidden.</summary>
    public static void Reveal(this RawPicture? picture)
    {
        if (picture is null)
            return;
        picture.Object.Get<PictureWish>()?.Seen = true;
        picture.Enabled = picture.Texture is not null;
    }

    /// <summary>Cuts a picture to the shape on which it lies.</summary>
    public static void CutToShape(this Graphic? graphic)
    {
        if (graphic?.Object.Parent is { } parent && parent.Get<Graphic>() is not null && parent.Get<ShapeClip>() is null)
            parent.Add(new ShapeClip { Show = false });
    }

    /// <summary>It can be seen and tapped, or neither, and keeps its place.</summary>
    public static void Reveal(this AlphaGroup? group, bool on)
    {
        if (group is not null)
            (group.Alpha, group.Interactable, group.BlocksHits) = (on ? 1 : 0, on, on);
    }

    /// <summary>Keeps the colour and makes it more or less faint.</summary>
    public static void Fade(this Graphic? graphic, float alpha)
    {
        if (graphic is not null)
            graphic.Color = graphic.Color with { A = alpha };
    }

    /// <summary>Faint when it can't be used now.</summary>
    public static void Dim(this Graphic? graphic, bool dimmed) => graphic.Fade(dimmed ? Dimmed : 1);

    /// <summary>
    /// Faint while a press would only say why not. A picture that is faint by itself, or unseen, stays as it was drawn.
    /// </summary>
    public static void Dim(this Button? button, bool dimmed)
    {
        if (button?.Target is { Color.A: 1 or Dimmed } ground)
            ground.Dim(dimmed);
    }

    /// <summary>It can be pressed, or is faint and can't.</summary>
    public static void Allow(this Button? button, bool on)
    {
        if (button is null)
            return;
        button.Interactable = on;
        button.Dim(!on);
    }

    public static void State(this UiGraphicSwitchGroup? element, int state) => element?.Set(state);

    public static void State(this UiSwitchGroup? element, string state) => element?.Set(state);

    /// <summary>One can write into it. What is no field yet becomes one, with the texts that lie below it.</summary>
    /// <param name="text">What is typed, where its name doesn't tell.</param>
    /// <param name="hint">Seen while nothing is.</param>
    public static InputField? Field(this SceneObject? element, Label? text = null, Label? hint = null)
    {
        if (element is null)
            return null;
        if (element.Get<InputField>() is { } ready)
            return ready;
        List<Label> texts = element.Collect<Label>();
        bool Called(Label label, params string[] words) =>
            words.Any(word => label.Object.Name.Contains(word, StringComparison.OrdinalIgnoreCase));
        hint ??= texts.Find(label => Called(label, "Placeholder"));
        text ??= texts.Find(label => label != hint && !Called(label, "Placeholder", "limit", "Tips"));
        text ??= LayoutRect.Make("Text", element).Stretch().Object.Add(new Label
        {
            Style = new TextStyle { Font = UiRoot.AssetsOf(element).Font, Size = 26, AlignY = AlignY.Middle }
        });
        // What one writes has no marks.
        (text.Text, text.Style) = ("", text.Style with { Rich = false });
        element.Touchable();
        return element.Add(new InputField
        {
            TextLabel = text, Placeholder = hint,
            Viewport = element.Collect<RectClip>().FirstOrDefault()?.Object.Rect ?? text.Object.Parent?.Rect,
        });
    }

    /// <summary>From now on hears of every change, and nobody else does.</summary>
    public static void Changed(this Toggle? toggle, Action<bool> changed) => toggle?.Forget().OnChange(changed);

    /// <summary>Of tabs one is on, and stays so until another one is tapped.</summary>
    public static void Choose(this Toggle? tab, bool on)
    {
        if (tab is null)
            return;
        tab.SetQuietly(on);
        tab.Interactable = !on;
    }

    public static void Changed(this InputField? field, Action<string> changed) => field?.OnChange(changed);

    public static void Submitted(this InputField? field, Action<string> submitted) => field?.OnSubmit(submitted);

    /// <summary>
    /// What is built into it stands one below the other, and it grows with that, unless the screen has its own way.
    /// </summary>
    public static LayoutRect? Column(this LayoutRect? place, float gap = 0, float above = 0, bool centred = false)
    {
        if (place is null)
            return null;
        if (place.Object.Get<LayoutGroup>() is null)
            place.Object.Add(new LineGroup
            {
                Axis = 1, Spacing = gap, Padding = new Padding(0, 0, above, 0),
                Alignment = centred ? 1 : 0, Controls = (false, true)
            });
        if (place.Object.Get<SizeFitter>() is null)
            place.Object.Add(new SizeFitter { Height = Fit.Preferred });
        return place;
    }

    internal static WidgetList? List(this LayoutRect? place) => place is null
        ? null : place.Object.Get<WidgetList>() ?? place.Object.Add(new WidgetList { Assets = UiRoot.AssetsOf(place.Object) });

    private static Button Pressable(this SceneObject element)
    {
        element.Touchable();
        return element.Get<Button>() ?? element.Add<Button>();
    }

    /// <summary>What a tap on an element does, beside the sound of its click.</summary>
    private sealed class ClickAction : Component
    {
        public required Action Run { get; set; }
    }
}
