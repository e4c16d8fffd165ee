using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>A guild's emblem: a ground, a sign on it, and up to five stars.</summary>
public static class GuildUi
{
    private const int MaxStars = 5;

    public static void Flag(UiView? flag, UiContext game, GuildHeadIcon? emblem)
    {
        if (flag is null)
            return;
        // In a row that showed another guild, its emblem must not stay.
        emblem ??= new GuildHeadIcon();
        IReadOnlyDictionary<long, string> pictures = game.Rules.GuildBigIcons;
        string? ground = pictures.GetValueOrDefault(emblem.BackgroundType), sign = pictures.GetValueOrDefault(emblem.IconType);
        // Each may have a second layer.
        flag.Raw(0).Picture(ground);
        flag.Raw(1).Picture(ground);
        flag.Raw(3).Picture(sign);
        flag.Raw(4).Picture(sign);
        for (int i = 1; i <= MaxStars; i++)
            flag.Find($"Pic_Star0{i}").Show(i <= emblem.Star);
    }
}
