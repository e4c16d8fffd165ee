/*
 * Fills panels with more rows or words than fit and looks at the laid-out scene to see that
 * nothing is lost. One test finds the last of thirty rows in a ScrollView, inside its content but
 * outside its viewport, with Holds comparing the rectangles. The other compares the last letter
 * laid out with the last of the text.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Others write and teach more than there is room for.</summary>
public sealed class LongContentTests
{
    /// <summary>Others teach more, count more and have more shelves than there is room for.</summary>
    [Theory]
    [InlineData("Skill 30")]
    [InlineData("Stat 30")]
    [InlineData("Shelf 30")]
    public async Task What_has_no_room_is_pulled_into_view(string last)
    {
        // Puts 1 to 30 for the #: the seventh row of "[1, #, [#]]" is "[1, 7, [7]]", and "10#"
        // gives keys from 101 to 1030.
        static string Thirty(string row) =>
            string.Join(", ", Enumerable.Range(1, 30).Select(i => row.Replace("#", $"{i}", StringComparison.Ordinal)));
        string rows = Thirty("[1, #, [#]]"), skills = Thirty(""" "#": { "g": #, "l": 1, "ml": 1, "n": "Skill #" } """),
            stats = Thirty(""" "10#": { "n": "Stat #", "p": 1 } """), shelves = Thirty("""[#, "Shelf #", 1]""");
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "jobs": { "1": { "r": 1 } }, "tree": [{{rows}}], "skills": { {{skills}} }, "attrs": { {{stats}} },
              "shops": { "1": { "tabs": [{{shelves}}] } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = 1 });
        foreach (UiPanel panel in (UiPanel[])[new SkillPanel(game), new RolePanel(game),
            new ShopNpcPanel(game, new ShopDesk(game, 1, 1, 2001))])
        {
            desk.Ui.Open(panel);
            desk.Frame();
            // A panel without the wanted text is passed over; the first that has it decides.
            if (panel.View!.Root.Collect<Label>().LastOrDefault(label => label.Text == last) is not { } label)
                continue;
            SceneObject? around = label.Object;
            while (around is not null && around.Get<ScrollView>() is null)
                around = around.Parent;
            // Inside the content and outside the viewport together mean that the row can be pulled
            // into view but isn't there yet. Without a ScrollView around the label, around ends as
            // null and the check fails.
            Assert.True(around?.Get<ScrollView>() is { Content: { } all, Viewport: { } seen }
                && Holds(all, label.Object.Rect!) && !Holds(seen, label.Object.Rect!));
            return;
        }
        Assert.Fail($"Nobody shows {last}.");
    }

    [Fact]
    public async Task Long_answers_and_pages_can_be_read_to_their_end()
    {
        static string Words(int count) => string.Join(' ', Enumerable.Range(1, count).Select(i => $"word{i}"));
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "dialogues": { "1": [{ "t": "Well?", "n": 5 }, { "t": "{{Words(14)}}", "tt": 2 }] } }
            """, $$"""
            { "tables": { "CoverConfig": { "1": { "_iDescription": 1 } },
                "PageConfig": { "1": { "_iBelong": 1, "_iType": 2, "_iDescription": 2 } } },
              "texts": { "1": "{{Words(60)}}", "2": "{{Words(120)}}" } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        foreach (UiPanel panel in (UiPanel[])[new NpcDialogPanel(game, new DialogueRun(game, null, 1, 0)),
            new TaskNotesPanel(game, 1), new TaskNotesOpenPanel(game, 1)])
        {
            desk.Ui.Open(panel);
            desk.Frame();
            Label words = panel.View!.Root.Collect<Label>()
                .First(label => label.Text.StartsWith("word1", StringComparison.Ordinal));
            // The layout must go on to the last character: for sixty words that is the "0" of
            // "word60".
            Assert.Equal(words.Text[^1], (char)words.Layout.Letters[^1].Code);
        }
    }

    /// <summary>Corners go around: A and C lie opposite.</summary>
    private static bool Holds(LayoutRect outer, LayoutRect inner)
    {
        var (a, c, from, to) = (inner.Corners.A, inner.Corners.C, outer.Corners.A, outer.Corners.C);
        // One unit of slack all round: an outer side from 0 to 100 accepts corners from -1 to 101.
        // Clamp returns a point unchanged just when it lies within.
        Vector2 least = Vector2.Min(from, to) - Vector2.One, most = Vector2.Max(from, to) + Vector2.One;
        return Vector2.Clamp(a, least, most) == a && Vector2.Clamp(c, least, most) == c;
    }
}
