/*
 * Builds the node tree of a screen from the rows of its description, where a row's position is the
 * number by which other rows refer to its node. Build first makes and places all nodes, then adds
 * graphics, then behaviours, then switches nodes off, and at last puts animated nodes into their
 * end state; each step relies on the ones before it. The small readers at the end turn loosely
 * typed JSON values into numbers, lists, colours and nodes, with a fallback for what is missing or
 * of the wrong type.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Makes a tree of screen elements from a description. A part that can't be made is logged and left out.</summary>
public static partial class UiBuilder
{
    /// <summary>
    /// Must be lower case, since IsEffectNode compares them with a lowered name.
    /// </summary>
    private static readonly string[] EffectPrefixes = ["fx", "vx", "vfx", "mat_"];
    private static readonly string[] EffectWords =
        ["glow", "giow", "light", "dissolve", "sweep", "liuguang", "saoguang", "caiguang", "baoguang", "lizi"];

    public static UiView Build(ScreenTree tree, SceneObject? parent, UiAssets assets)
    {
        List<object?> rows = tree.Rows;
        var nodes = new SceneObject[rows.Count];
        for (int i = 0; i < rows.Count; i++)
        {
            // A parent has to come before its child in the list. With row 3, "p" 1 hangs it below
            // node 1, while a missing "p", 3 itself or 7 hangs it below the given parent.
            int above = Int(rows[i], "p", -1);
            nodes[i] = LayoutRect.Make(MiniJson.Path(rows[i], "n") as string ?? "node",
                above >= 0 && above < i ? nodes[above] : parent).Object;
            Place(nodes[i].Rect!, rows[i]);
        }
        var build = new Parts(tree.Name, nodes, assets);
        // Graphics are finished for the whole screen before any behaviour starts, because a button
        // or slider may point to a node further down.
        ForEachComponent(rows, (i, kind, row) => build.Try(i, () => build.Graphic(nodes[i], kind, row)));
        ForEachComponent(rows, (i, kind, row) => build.Try(i, () => build.Behaviour(nodes[i], kind, row)));
        // Comes before the animations, so that an "enable" animation can switch a node on again.
        for (int i = 0; i < rows.Count; i++)
        {
            if (Int(rows[i], "off", 0) == 1)
                nodes[i].Active = false;
        }
        ForEachComponent(rows, (_, kind, row) =>
        {
            // A trigger lists the nodes whose animations it starts; entries that are no valid
            // index are passed over.
            foreach (object? entry in kind == "trig" ? List(row, "on") : [])
            {
                if (entry is double at && (int)at is var k && k >= 0 && k < nodes.Length)
                    FinishAnimations(build, nodes, rows, k);
            }
        });
        // A description without rows still gives a view with one bare node.
        var view = new UiView(assets, tree, nodes.Length > 0 ? nodes : [LayoutRect.Make(tree.Name, parent).Object]);
        view.Settle();
        return view;
    }

    /// <summary>Names that artists give to effects: without a picture they show nothing.</summary>
    private static bool IsEffectNode(string name)
    {
        // "FX_Star" counts by its beginning, "BtnLight" by a word inside it.
        string lower = name.ToLowerInvariant();
        return Array.Exists(EffectPrefixes, prefix => lower.StartsWith(prefix, StringComparison.Ordinal))
            || Array.Exists(EffectWords, word => lower.Contains(word, StringComparison.Ordinal));
    }

    /// <summary>
    /// Goes by node and then by the order within the node, so earlier rows act first. Components
    /// without a textual "t" are left out.
    /// </summary>
    private static void ForEachComponent(List<object?> rows, Action<int, string, object?> use)
    {
        for (int i = 0; i < rows.Count; i++)
        {
            foreach (object? component in List(rows[i], "c"))
            {
                if (MiniJson.Path(component, "t") is string kind)
                    use(i, kind, component);
            }
        }
    }

    private static void Place(LayoutRect rect, object? row)
    {
        // The list holds both anchors, position, size and pivot, two numbers each. With fewer than
        // ten the rectangle stays as it was made.
        if (List(row, "rt") is { Count: >= 10 } place)
        {
            float At(int i) => F(place[i], 0);
            rect.AnchorMin = new Vector2(At(0), At(1));
            rect.AnchorMax = new Vector2(At(2), At(3));
            rect.Pivot = new Vector2(At(8), At(9));
            rect.Position = new Vector2(At(4), At(5));
            rect.SizeDelta = new Vector2(At(6), At(7));
        }
        // Checked first because V2 gives zero for a missing pair, which would shrink the node to
        // nothing.
        if (List(row, "s").Count >= 2)
            rect.Scale = V2(row, "s");
        if (MiniJson.Path(row, "rz") is double turn)
            rect.Rotation = (float)turn;
    }

    /// <summary>Screens open as they look when their opening animations have ended.</summary>
    private static void FinishAnimations(Parts build, SceneObject[] nodes, List<object?> rows, int holder)
    {
        foreach (object? component in List(rows[holder], "c"))
        {
            // A looping animation has no end state to show.
            if (MiniJson.Path(component, "t") is not "anim" || Int(component, "loop", 0) != 0)
                continue;
            build.Try(holder, () =>
            {
                SceneObject target = NodeAt(nodes, component, "g") ?? nodes[holder];
                float[] from = Floats(component, "i"), to = Floats(component, "v"), ends = Floats(component, "e");
                // Blends from start to target by the end value: 0 to 1 with an end of 0.5 gives
                // 0.5. Without ends the target is reached in full, and channels beyond the last
                // end reuse it. A channel missing on either side gives 0.
                float Channel(int j) => j < from.Length && j < to.Length
                    ? from[j] + (to[j] - from[j]) * (ends.Length == 0 ? 1 : ends[Math.Min(j, ends.Length - 1)]) : 0;
                switch (MiniJson.Path(component, "k"))
                {
                    case "alpha":
                        (target.Get<AlphaGroup>() ?? target.Add<AlphaGroup>()).Alpha = Math.Clamp(Channel(0), 0, 1);
                        break;
                    case "scale" when to.Length >= 2:
                        target.Rect!.Scale = new Vector2(Channel(0), Channel(1));
                        break;
                    case "move" when to.Length >= 2:
                        MoveTo(target.Rect!, new Vector2(Channel(0), Channel(1)));
                        break;
                    case "color" when to.Length >= 4 && target.Get<Graphic>() is { } graphic:
                        graphic.Color = new Color(Channel(0), Channel(1), Channel(2), Channel(3));
                        break;
                    case "enable":
                        target.Active = Channel(0) >= 0.99f;
                        break;
                }
            });
        }
    }

    /// <summary>Places are told from the parent's pivot here, but from the anchors in a rectangle.</summary>
    private static void MoveTo(LayoutRect rect, Vector2 local)
    {
        Vector2 parent = rect.Object.Parent?.Rect?.Size ?? Vector2.Zero, parentPivot = rect.Object.Parent?.Rect?.Pivot
            ?? Vector2.Zero;
        // Adds the way from the parent's corner to its pivot and takes off the way to the anchor
        // point. In a parent of 200 by 100 with a centred pivot, local (0, 0) becomes (100, 50)
        // for anchors at 0 and stays (0, 0) for anchors at 0.5.
        rect.Position = local + parentPivot * parent - (rect.AnchorMin + rect.Pivot * (rect.AnchorMax - rect.AnchorMin)) * parent;
    }

    /// <summary>
    /// Fractions are cut off toward zero, so 2.9 reads as 2; anything but a number gives the
    /// fallback.
    /// </summary>
    private static int Int(object? row, string key, int fallback) => MiniJson.Path(row, key) is double number
        ? (int)number : fallback;

    /// <summary>
    /// True for 1 alone, so 2 is false, unlike in Bools, where any number but 0 is true.
    /// </summary>
    private static bool Flag(object? row, string key, int fallback) => Int(row, key, fallback) == 1;

    private static float F(object? value, float fallback) => value is double number ? (float)number : fallback;

    private static float Real(object? row, string key, float fallback) => F(MiniJson.Path(row, key), fallback);

    private static string Text(object? row, string key) => MiniJson.Path(row, key) as string ?? "";

    /// <summary>
    /// Gives an empty list instead of null, so callers can count or loop without a check.
    /// </summary>
    private static List<object?> List(object? row, string key) => MiniJson.Path(row, key) as List<object?> ?? [];

    private static Vector2 V2(object? row, string key) => List(row, key) is { Count: >= 2 } pair
        ? new Vector2(F(pair[0], 0), F(pair[1], 0)) : Vector2.Zero;

    /// <summary>
    /// Null tells a missing or short list from four zeros, so callers can keep their defaults.
    /// </summary>
    private static Vector4? V4(object? row, string key) => List(row, key) is { Count: >= 4 } four
        ? new Vector4(F(four[0], 0), F(four[1], 0), F(four[2], 0), F(four[3], 0)) : null;

    private static Color ColorOf(object? value) => value is List<object?> { Count: >= 4 } parts
        ? new Color(F(parts[0], 0), F(parts[1], 0), F(parts[2], 0), F(parts[3], 0))
        : Color.White;

    /// <summary>
    /// An entry of another type becomes an empty text instead of vanishing, which keeps positions
    /// in step with parallel lists.
    /// </summary>
    private static string[] Strings(object? row, string key) => [.. List(row, key).Select(entry => entry as string ?? "")];

    private static bool[] Bools(object? row, string key) =>
        [.. List(row, key).Select(entry => entry is double number && number != 0)];

    private static float[] Floats(object? row, string key) => [.. List(row, key).Select(entry => F(entry, 0))];

    private static Color[] Colors(object? row, string key) => [.. List(row, key).Select(ColorOf)];

    private static Padding Pad(object? row) => V4(row, "pad") is { } pad
        ? new Padding((int)pad.X, (int)pad.Y, (int)pad.Z, (int)pad.W) : default;

    /// <summary>
    /// The fallback of -1 makes a missing key fail the range check and give null.
    /// </summary>
    private static SceneObject? NodeAt(SceneObject[] nodes, object? row, string key) =>
        Int(row, key, -1) is var i && i >= 0 && i < nodes.Length ? nodes[i] : null;

    /// <summary>
    /// Bad entries stay as null, so the result is as long as the list.
    /// </summary>
    private static SceneObject?[] NodesAt(SceneObject[] nodes, object? row, string key) =>
        [.. List(row, key).Select(entry => entry is double at && (int)at is var i && i >= 0 && i < nodes.Length
            ? nodes[i] : null)];
}
