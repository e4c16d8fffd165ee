using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>A guild's emblem: a ground, a sign on it, and up to five stars.</summary>
public static class GuildUi
{
    private const int MaxStars = 5;

    public static void Flag(UiView? flag, UiContext game, GuildHeadIcon? emblem)
    {
        if (flag is null || emblem is null)
            return;
        IReadOnlyDictionary<long, string> pictures = game.Rules.GuildBigIcons;
        flag.Raw(0).Picture(pictures.GetValueOrDefault(emblem.BackgroundType));
        flag.Raw(3).Picture(pictures.GetValueOrDefault(emblem.IconType));
        for (int i = 1; i <= MaxStars; i++)
            flag.Find($"Pic_Star0{i}").Show(i <= emblem.Star);
    }
}
