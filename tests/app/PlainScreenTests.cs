/*
 * Opens the panels of each subject on a desk with plain screens, and builds each screen listed in
 * Agreement.All. Subjects supplies both the names of the cases and the panels a case opens, so
 * another entry there is tested without further change.
 */
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Panels on screens that others drew, with nothing but what was agreed on.</summary>
public sealed class PlainScreenTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private static readonly Dictionary<string, IEnumerable<PanelEntry>> Subjects = new()
    {
        ["chat"] = ChatPanels.All, ["character"] = CharacterPanels.All, ["social"] = SocialPanels.All,
        ["guild"] = GuildPanels.All, ["trade"] = TradePanels.All, ["world"] = WorldPanels.All,
        ["activities"] = ActivitiesPanels.All,
    };

    public static TheoryData<string> Names => [.. Subjects.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task Panels_keep_to_what_was_agreed_on(string subject)
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, subject);
        foreach (PanelEntry panel in Subjects[subject])
            desk.Open(UiRegistry.CreatePanel(panel.Name, desk.Game));
        desk.End();
    }

    [Fact]
    public async Task Every_screen_is_built()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Builder");
        // Assert.All goes through the whole list before it fails, so one run names all screens
        // that are not built.
        Assert.All(Agreement.All, screen => Assert.NotNull(desk.Desk.Ui.Assets.Build(screen.Name, desk.Desk.Layer)));
    }
}
