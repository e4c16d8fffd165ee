namespace OrrinKRAE.Mobile;

/// <summary>What the login and character screens do with their elements. Whatever a screen lacks is passed over.</summary>
public static class LoginUiKit
{
    private const int AsciiMax = 127, WideChar = 2;

    public static void Show(Component? component, bool on) => HudNodes.Show(component, on);

    public static void Show(SceneObject? node, bool on) => HudNodes.Show(node, on);

    /// <summary>Shows an element that an opening animation may have left faint.</summary>
    public static void Reveal(Component? component)
    {
        Show(component, true);
        if (component?.Object.Get<AlphaGroup>() is { } group)
            group.Alpha = 1;
    }

    /// <summary>From now on a press does this, and nothing else.</summary>
    public static void OnClick(Button? button, Action action) => button?.Forget().OnClick(action);

    public static Button? Clickable(SceneObject? node, Action action)
    {
        if (node is null)
            return null;
        if (node.Get<Graphic>() is null)
            node.Add<TouchArea>();
        Button button = node.Get<Button>() ?? node.Add<Button>();
        OnClick(button, action);
        return button;
    }

    /// <summary>Makes an element a field of one line, unless it is one.</summary>
    public static InputField? Input(SceneObject? node, Label? text, Graphic? placeholder = null)
    {
        if (node is null || text is null)
            return null;
        if (node.Get<InputField>() is { } known)
            return known;
        if (node.Get<Graphic>() is null)
            node.Add<TouchArea>();
        text.Text = "";
        text.Style = text.Style with { Rich = false };
        return node.Add(new InputField { TextLabel = text, Placeholder = placeholder, Target = node.Get<Graphic>(), Viewport = TextArea(node, text) });
    }

    /// <summary>The nearest element around the text that clips it, or the text's parent.</summary>
    public static LayoutRect? TextArea(SceneObject field, Label text)
    {
        for (SceneObject? at = text.Object.Parent; at is not null && at != field; at = at.Parent)
        {
            if (at.Get<RectClip>() is not null)
                return at.Rect;
        }
        return text.Object.Parent?.Rect;
    }

    public static void SetText(Label? label, string? value)
    {
        if (label is not null)
            label.Text = value ?? "";
    }

    public static void SetSprite(UiAssets assets, Picture? image, string? name) => assets.Show(image, name);

    public static void SetTexture(UiAssets assets, RawPicture? image, string? name)
    {
        if (image is null)
            return;
        assets.Texture(name, texture =>
        {
            if (!image.Alive)
                return;
            (image.Texture, image.Enabled) = (texture, true);
        });
    }

    /// <summary>How long a character's name counts: wide letters twice.</summary>
    public static int NameLength(string? text) => text?.Sum(letter => letter <= AsciiMax ? 1 : WideChar) ?? 0;

    /// <summary>As much of a name as fits. A letter of two units goes as a whole.</summary>
    public static string TruncateName(string? text, int max)
    {
        string rest = text ?? "";
        while (NameLength(rest) > max)
            rest = rest[..^(rest.Length > 1 && char.IsSurrogatePair(rest[^2], rest[^1]) ? 2 : 1)];
        return rest;
    }
}

/// <summary>The parts that an element inside a screen lists for itself.</summary>
public sealed class LoginUiBox
{
    private LoginUiBox(UiView screen, SceneObject root, Dictionary<string, int[]> box) => View = new UiView(screen.Prefab, root, screen.Nodes, box);

    public UiView View { get; }

    /// <summary>Finds the first element of that name with a list of its own; without a name, the screen's root.</summary>
    public static void Of(GameUi ui, UiView view, string? name, Action<LoginUiBox> done) => ui.Assets.Prefab(view.Prefab, tree =>
    {
        if (MiniJson.Path(tree, "nodes") is not List<object?> rows || !view.Root.Alive)
            return;
        for (int i = 0; i < Math.Min(rows.Count, view.Nodes.Length); i++)
        {
            if ((name is null || MiniJson.Path(rows[i], "n") as string == name) && BoxOf(rows[i]) is { } box)
            {
                done(new LoginUiBox(view, view.Nodes[i], box));
                return;
            }
            if (name is null)
                break;
        }
        Log.Warn($"OrrinKRAE: no UIContainer {name ?? "root"} in {view.Prefab}");
    });

    /// <summary>The lists that a row of a description holds.</summary>
    public static Dictionary<string, int[]>? BoxOf(object? row)
    {
        foreach (object? component in MiniJson.Path(row, "c") as List<object?> ?? [])
        {
            if (MiniJson.Path(component, "t") is "box")
                return UiBuilder.Box(component);
        }
        return null;
    }

    public SceneObject? Node(string list, int i) => View.Bound(list, i);
}
