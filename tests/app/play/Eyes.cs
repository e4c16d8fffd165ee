/*
 * Turns what a test desk shows into text and compares it with what a test expects. See puts labels
 * and named pictures in one line through Look and searches it with Follow, so gaps are allowed;
 * the more special checks build lists of their own and hand them to Await, which demands the whole
 * list in its order. Pictures are recognised as the objects that the assets deliver, so a check
 * that needs them loads them first and waits for them.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Which pictures stand beside which words, and what they tell.</summary>
public static class Eyes
{
    private const int Patience = 2000;

    /// <summary>In pixels.</summary>
    internal static Vector2 Middle(this LayoutRect rect) => (rect.Corners.A + rect.Corners.C) / 2;

    /// <summary>Whether the words stand in a text, in this order; three dots stand for others.</summary>
    public static bool Follow(string text, string words)
    {
        // In "| Bag | 3 | Close |" the words "| Bag | ... | 3 |" are found so: "| Bag |" at 0 with
        // length 7 sets at to 6, the line where "| 3 |" begins. TrueForAll stops at the first
        // miss, so at is not used after a -1.
        int at = 0;
        return Array.TrueForAll(words.Split(" ... "), word =>
        {
            int next = text.IndexOf(word, at, StringComparison.Ordinal);
            // Two texts have one line between them.
            at = next + word.Length - 1;
            return next >= 0;
        });
    }

    public static void See(Desk desk, string expected)
    {
        // Look drops pictures without a name, so the names have to be there before it. The last
        // line looked at stays in seen, and the assertion judges and prints that one.
        Dictionary<object, string> pictures = Named(desk);
        string seen = "";
        desk.Wait(Patience, () => Follow(seen = Look(desk, pictures), expected));
        Assert.True(Follow(seen, expected), $"One sees: {seen}");
        Reader.Look(desk);
    }

    public static void SeeChosen(Desk desk, string all)
    {
        var marks = new HashSet<object>();
        desk.Ui.Assets.Sprite("card_on", picture => marks.Add(picture));
        desk.Ui.Assets.Texture("guild_tab", picture => marks.Add(picture));
        desk.Until(() => marks.Count == 2);
        bool Marks(Graphic part) => part is { Hidden: false, Color.A: > 0 } && part switch
        {
            Picture { Sprite: { } sprite } => marks.Contains(sprite),
            RawPicture { Texture: { } texture } => marks.Contains(texture),
            _ => false,
        };
        // A mark is called after the first label with text whose middle lies within it, and
        // "nothing" if there is none, so that it still counts in the list.
        string Name(Graphic mark) => desk.Seen<Label>()
            .Where(label => label.Text.Length > 0 && mark.Object.Rect!.Contains(label.Object.Rect!.Middle()))
            .Select(label => Wording.Bare(label.Text)).FirstOrDefault("nothing");
        Await(desk, all, () => string.Join(", ", desk.Seen<Graphic>().Where(Marks).Select(Name)));
    }

    /// <summary>
    /// A dot is told by the running labels under its parent, or by the parent's name if none has
    /// text.
    /// </summary>
    public static void SeeWaiting(Desk desk, string all) => Await(desk, all, () =>
        string.Join(", ", desk.Seen<UiRedDot>().Select(dot => string.Join(' ',
            dot.Object.Parent!.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 })
                .Select(label => label.Text).DefaultIfEmpty(dot.Object.Parent.Name)))));

    public static void SeeArrows(Desk desk, string ways)
    {
        var arrows = new Dictionary<Sprite, Vector2>();
        desk.Ui.Assets.Sprite("fold", picture => arrows[picture] = -Vector2.UnitX);
        desk.Ui.Assets.Sprite("sign_chevrondown", picture => arrows[picture] = -Vector2.UnitY);
        desk.Until(() => arrows.Count == 2);
        string Way(Picture arrow)
        {
            // TransformNormal applies turning and mirroring but not the place: fold mirrored in X
            // goes from (-1, 0) to (1, 0), which is "right". The longer axis decides; equal
            // lengths count as up or down.
            Vector2 way = Vector2.TransformNormal(arrows[arrow.Sprite!], arrow.Object.Rect!.World);
            return MathF.Abs(way.X) > MathF.Abs(way.Y) ? way.X < 0 ? "left" : "right" : way.Y < 0 ? "down" : "up";
        }
        Await(desk, ways, () => string.Join(", ", desk.Seen<Picture>()
            .Where(part => part is { Hidden: false, Sprite: { } sprite } && arrows.ContainsKey(sprite)).Select(Way)));
    }

    public static void SeeFaint(Desk desk, string tap, string faint, string clear)
    {
        // With Plain null the scene objects are the keys, otherwise the words. Equal words are
        // grouped first, because a dictionary takes a key only once, and the last of them decides.
        Dictionary<object, bool> Faint() => desk.Plain is null
            ? desk.Seen<Graphic>().Where(part => part.Color.A > 0)
                .ToDictionary(object (part) => part.Object, part => part.Color.A < 1)
            : desk.Said().GroupBy(said => said.Text).ToDictionary(object (said) => said.Key, said => said.Last().Faint);
        desk.Until(() => desk.Offers(tap));
        desk.Wait(20);
        // Has to be taken before the touch, as Became measures the change against it.
        Dictionary<object, bool> before = Faint();
        desk.Touch(tap);
        // Of several that are called alike, each has its number.
        string Name(object part) => part is not SceneObject { Name: var name } ? $"{part}"
            : before.Keys.Where(other => other is SceneObject known && known.Name == name).ToList() is { Count: > 1 } alike
                ? $"{name} #{alike.IndexOf(part) + 1}" : name;
        // What appears or vanishes with the touch is in neither list: a part must be there both
        // times and have changed.
        string Became(bool now) => string.Join(", ", Faint()
            .Where(part => part.Value == now && before.TryGetValue(part.Key, out bool was) && was != now)
            .Select(part => Name(part.Key)));
        Await(desk, $"faint: {faint}, clear: {clear}", () => $"faint: {Became(true)}, clear: {Became(false)}");
    }

    private static void Await(Desk desk, string expected, Func<string> look)
    {
        string seen = "";
        desk.Wait(Patience, () => (seen = look()) == expected);
        Assert.Equal(expected, seen);
    }

    /// <summary>All pictures that tell something; edges and grounds don't.</summary>
    private static Dictionary<object, string> Named(Desk desk)
    {
        var pictures = new Dictionary<object, string>();
        string[] small = Files("icons/*", "ui/sprites/*icon*", "ui/sprites/sign_*", "ui/sprites/main_btn*",
                "ui/sprites/season_img_play*"),
            large = Files("icons/guild_*", "icons/job_*_big", "ui/textures/novice_*",
                "ui/sprites/common_bg*", "ui/sprites/sign_*");
        foreach (string name in small)
            desk.Ui.Assets.Sprite(name, picture => pictures[picture] = Short(name));
        foreach (string name in large)
            desk.Ui.Assets.Texture(name, picture => pictures[picture] = Short(name));
        // Entries are counted by picture, so each name has to bring an object of its own for the
        // wait to end.
        desk.Until(() => pictures.Count == small.Length + large.Length);
        return pictures;
    }

    /// <summary>
    /// "common_bg_blue" becomes "blue", while "sign_lock" stays whole.
    /// </summary>
    private static string Short(string name) =>
        name.StartsWith("common_", StringComparison.Ordinal) ? name.Split('_')[^1] : name;

    private static string[] Files(params string[] like) => [.. like
        .SelectMany(one => Directory.GetFiles(ServerFixture.Content, one + ".png")).Select(Path.GetFileNameWithoutExtension)!];

    private static string Look(Desk desk, Dictionary<object, string> pictures)
    {
        IEnumerable<string?> shown = desk.Seen<Graphic>().Select(part => part switch
        {
            Label label => Wording.Bare(label.Text),
            Picture { Sprite: { } sprite } => pictures.GetValueOrDefault(sprite),
            RawPicture { Texture: { } texture } => pictures.GetValueOrDefault(texture),
            _ => null,
        });
        // Figures come after all labels and pictures, each stage giving the last child under
        // "turn".
        IEnumerable<string?> figures = desk.Host.Scene.Root.Children.Where(stage => stage.Name == "ui model stage")
            .Select(stage => stage.FindNamed("turn")!.Children is [.., var figure] ? figure.Name : "");
        return $"| {string.Join(" | ", shown.Concat(figures).Where(one => !string.IsNullOrEmpty(one)))} |";
    }
}
