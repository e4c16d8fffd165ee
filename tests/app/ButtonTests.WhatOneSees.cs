/*
 * Checks which pictures, labels and model figures stand next to each other on the screen. Named
 * loads the telling pictures and maps each loaded object to its file name. Look then turns
 * everything visible into one line of words, and See waits until Follow finds the expected pieces
 * in that line. Named must run on the same desk as the panel, because pictures are recognised by
 * object and not by name.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Which pictures stand beside which words.</summary>
public sealed partial class ButtonTests
{
    [Theory]
    [InlineData("", "| Ann | Lv.7 | ... | Cleo | Lv.9 |")]
    [InlineData("New", "| novice_male | Male | novice_female | Female |")]
    public async Task Men_and_women_stand_on_their_own_cards(string taps, string seen)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Dictionary<object, string> pictures = Named(desk);
        Characters(desk, data, []);
        Tap(desk, taps);
        See(desk, pictures, seen);
    }

    /// <summary>
    /// The last look is kept outside the wait, so that the assertion judges it once more and its
    /// message can show what was seen instead.
    /// </summary>
    private static void See(Desk desk, Dictionary<object, string> pictures, string expected)
    {
        string seen = "";
        desk.Wait(2000, () => Follow(seen = Look(desk, pictures), expected.Split(" ... ")));
        Assert.True(Follow(seen, expected.Split(" ... ")), $"One sees: {seen}");
        Reader.Look(desk);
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
        // Pictures arrive through callbacks, so one waits for them. The map is keyed by the
        // picture, hence the numbers agree once each listed name has brought an object of its own;
        // a file matched twice within one list would upset that.
        desk.Until(() => pictures.Count == small.Length + large.Length);
        return pictures;
    }

    /// <summary>
    /// "common_bg_red" becomes "red", the part after the last underscore, while "novice_male" stays
    /// whole.
    /// </summary>
    private static string Short(string name) =>
        name.StartsWith("common_", StringComparison.Ordinal) ? name.Split('_')[^1] : name;

    /// <summary>
    /// Each pattern gets ".png" and is matched in its own folder, without subfolders. The folder
    /// and the ending are dropped from the result.
    /// </summary>
    private static string[] Files(params string[] like) => [.. like
        .SelectMany(one => Directory.GetFiles(ServerFixture.Content, one + ".png")).Select(Path.GetFileNameWithoutExtension)!];

    private static string Look(Desk desk, Dictionary<object, string> pictures)
    {
        // A picture that Named doesn't know yields null and is left out below, so edges and
        // grounds don't disturb the order.
        IEnumerable<string?> shown = desk.Seen<Graphic>().Select(part => part switch
        {
            Label label => Wording.Bare(label.Text),
            Picture { Sprite: { } sprite } => pictures.GetValueOrDefault(sprite),
            RawPicture { Texture: { } texture } => pictures.GetValueOrDefault(texture),
            _ => null,
        });
        // Figures live on model stages outside the panels, so their names follow after all the
        // rest. The last child under "turn" counts as the figure, and a stage without one gives an
        // empty name.
        IEnumerable<string?> figures = desk.Host.Scene.Root.Children.Where(stage => stage.Name == "ui model stage")
            .Select(stage => stage.FindNamed("turn")!.Children is [.., var figure] ? figure.Name : "");
        return $"| {string.Join(" | ", shown.Concat(figures).Where(one => !string.IsNullOrEmpty(one)))} |";
    }
}
