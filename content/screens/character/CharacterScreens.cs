/*
 * Joins the lists of the character classes in the order written; SkillScreens adds screens here,
 * but no pictures.
 */
namespace OrrinKRAE.Content;

/// <summary>What one is, carries, wears and can do.</summary>
public static class CharacterScreens
{
    public static IEnumerable<ScreenFile> All =>
        [.. BagScreens.All, .. TipScreens.All, .. GrowthScreens.All, .. SkillScreens.All, .. WardrobeScreens.All];

    public static IEnumerable<ScreenPicture> Pictures =>
        [.. BagScreens.Pictures, .. TipScreens.Pictures, .. GrowthScreens.Pictures, .. WardrobeScreens.Pictures];
}
