/*
 * Turns the agreed screens into C# source: readonly structs through which panels reach elements by
 * title. All merges the screens that share a title, adds the pieces that several have alike, and
 * returns the text for Program to save. Write puts down one struct and calls itself for elements
 * that hold others, so those structs nest. Element picks the type and the expression of a
 * property. Agreement.Lists takes in the keys of Parts, so a new key is also a list that the files
 * may name.
 */
using System.Text;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Agreed;

/// <summary>Writes a class for each screen that has a name: its elements by theirs.</summary>
public static partial class Classes
{
    /// <summary>What panels get from each list.</summary>
    internal static readonly Dictionary<string, string> Parts = new()
    {
        ["txt"] = "Label", ["img"] = "Picture", ["raw"] = "RawPicture", ["btn"] = "Button", ["tog"] = "Toggle",
        ["togg"] = "ToggleGroup", ["scroll"] = "ScrollView", ["rect"] = "LayoutRect", ["widget"] = "LayoutRect",
        ["loop"] = "UiLoopList", ["red"] = "UiRedDot", ["sw"] = "UiSwitchGroup", ["gsw"] = "UiGraphicSwitchGroup",
        ["cg"] = "AlphaGroup", ["input"] = "InputField",
    };

    /// <summary>
    /// Of screens that share a title, the first gives the name and the note, and also wins where
    /// both have an element of the same title; later ones add what is new.
    /// </summary>
    public static string All()
    {
        var code = new StringBuilder("#nullable enable\nnamespace OrrinKRAE.Mobile;\n");
        // Several screens may serve the same panel, each with places of its own.
        foreach (var alike in Agreement.All.Where(screen => screen.Title.Length > 0).GroupBy(screen => screen.Title))
            Write(code, alike.Key, alike.First().Name, alike.First().Is,
                [.. alike.SelectMany(screen => screen.Elements.GroupBy(element => element.Title)).DistinctBy(same => same.Key)
                    .SelectMany(same => same)]);
        // A piece called like a screen's title was already taken out of Shared when the files were
        // read, so its struct isn't written twice.
        foreach (var (name, elements) in Agreement.Pieces)
            Write(code, name, "", "", elements);
        return code.ToString();
    }

    /// <param name="part">What it is itself, beside what lies in it.</param>
    private static void Write(StringBuilder code, string name, string file, string note, IReadOnlyList<AgreedElement> elements,
        string part = "")
    {
        code.Append($$"""
            /// <summary>{{Plain(note)}}</summary>
            public readonly partial struct {{name}}View(UiView? view) : IView<{{name}}View>
            {
            public static string Prefab => "{{file}}";
            public static {{name}}View Of(UiView? view) => new(view);
            public UiView? View => view;

            """);
        if (part is not ("" or "LayoutRect"))
            code.Append($"public {part}? Self => view?.Root.Get<{part}>();\n");
        // Elements without a title get no property, and those that share one become a single
        // property: "txt 0 to 3" under one title counts 4.
        foreach (var alike in elements.Where(element => element.Title.Length > 0).GroupBy(element => element.Title))
        {
            AgreedElement first = alike.First();
            var (type, value) = Element(first, alike.Count());
            code.Append($"/// <summary>{first.Deed}: {Plain(first.Note)}</summary>\npublic {type} {alike.Key} => {value};\n");
            // An element with a piece uses the struct that All writes for it. Others that hold
            // something get theirs here, before the brace closes, and so inside this one.
            if (first.Inner.Count > 0 && first.Piece.Length == 0)
                Write(code, first.Title, "", first.Note, first.Inner, Parts.GetValueOrDefault(first.List, ""));
        }
        code.Append("}\n");
    }

    /// <summary>What an element is to a panel, and how it gets there.</summary>
    private static (string Type, string Value) Element(AgreedElement element, int count)
    {
        string at = $"\"{element.Title}\"";
        // A word after "as" decides before the list does: "node 4" with "as txt" is a Label. What
        // Parts doesn't have is a bare SceneObject.
        string part = element.Above ? "SceneObject"
            : Parts.GetValueOrDefault(element.Piece.Length > 0 ? element.Piece : element.List, "SceneObject");
        if (element.Inner.Count > 0)
        {
            string view = (element.Piece.Length > 0 ? element.Piece : element.Title) + "View";
            // What is named is built where the screen doesn't have the piece itself.
            string spare = element.Piece.Length > 0 && File().Match(element.Note) is { Success: true } file
                ? $".Or(\"{file.Value}\")" : "";
            return count > 1 ? ($"Views<{view}>", $"new(view, {at}, {count})")
                : (view, $"new {view}(view?.Inner({at})){spare}");
        }
        string screen = File().Match(element.Note).Value;
        if (screen.Length > 0 && Agreement.Of(screen) is null)
            throw new InvalidDataException($"agreement: error SCREEN: {element.Title} names {screen}, which has no lines");
        // A screen without a title has no struct to refer to, so the element is handed over as a
        // plain part.
        if (Agreement.Of(screen) is not { Title.Length: > 0 } built)
            return count > 1 ? ($"Parts<{part}>", $"new(view, {at}, {count})") : (part + "?", $"view?.Get<{part}>({at})");
        string way = element.Note.Contains("in its own size", StringComparison.Ordinal) ? "Held" : "Filled";
        // "ui_…" alone is one of it.
        return built.Is.StartsWith("cell", StringComparison.Ordinal) && File().Match(element.Note).Index > 0
            ? ($"Cells<{built.Title}View>", $"new(view?.List({at}), \"{built.Name}\")")
            : ($"{built.Title}View", $"new(view?.{way}({at}, \"{built.Name}\"))");
    }

    [GeneratedRegex(@"\bui_\w+")]
    private static partial Regex File();

    /// <summary>
    /// The ampersand must go first, or the one in an escaped angle bracket would be escaped again.
    /// </summary>
    private static string Plain(string note) => note.Replace("&", "&amp;").Replace("<", "&lt;");
}
