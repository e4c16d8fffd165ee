namespace OrrinKRAE.Mobile;

/// <summary>How a thing's quality shows: from 1, plain, to 6, beyond compare.</summary>
public static class Quality
{
    private static readonly string[] Frames =
    [
        "common_icon_item_01_ash", "common_icon_item_02_green", "common_icon_item_03_blue", "common_icon_item_04_purple",
        "common_icon_item_05_yellow", "common_icon_item_06_red",
    ];

    private static readonly string[] Hex = ["#CACACA", "#71D46C", "#69ACF1", "#D789FF", "#FDAB5B", "#FF6161"];

    /// <summary>The picture behind the thing's own.</summary>
    public static string Frame(int quality) => Frames[Step(quality)];

    public static string Colored(string text, int quality) => $"<color={Hex[Step(quality)]}>{text}</color>";

    private static int Step(int quality) => Math.Clamp(quality, 1, Frames.Length) - 1;
}
