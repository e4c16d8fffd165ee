using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>A guild's emblem: a ground, a sign on it, and up to five stars.</summary>
public static class GuildUi
{
    public static void Show(EmblemView view, UiContext game, GuildHeadIcon? emblem)
    {
        // In a row that showed another guild, its emblem must not stay.
        emblem ??= new GuildHeadIcon();
        IReadOnlyDictionary<long, string> pictures = game.Rules.GuildBigIcons;
        for (int i = 0; i < view.Grounds.Count; i++)
        {
            view.Grounds[i].Picture(pictures.GetValueOrDefault(emblem.BackgroundType));
            view.Signs[i].Picture(pictures.GetValueOrDefault(emblem.IconType));
        }
        for (int i = 0; i < view.Stars.Count; i++)
            view.Stars[i].Show(i < emblem.Star);
    }
}
