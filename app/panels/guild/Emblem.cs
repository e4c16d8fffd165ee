using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>A guild's emblem: a ground, a sign on it, and up to five stars.</summary>
public readonly partial struct EmblemView
{
    public void Show(UiContext game, GuildHeadIcon? emblem)
    {
        // In a row that showed another guild, its emblem must not stay.
        emblem ??= new GuildHeadIcon();
        IReadOnlyDictionary<long, string> pictures = game.Rules.GuildBigIcons;
        for (int i = 0; i < Grounds.Count; i++)
        {
            Grounds[i].Picture(pictures.GetValueOrDefault(emblem.BackgroundType));
            Signs[i].Picture(pictures.GetValueOrDefault(emblem.IconType));
        }
        for (int i = 0; i < Stars.Count; i++)
            Stars[i].Show(i < emblem.Star);
    }
}
