/*
 * Fills a chat cell with the sender, the text and the job picture of a line. Fill makes a bubble
 * the first time it meets a cell and keeps it in the cell's Tag, so that looking up the nodes and
 * hiding the extras happen once per cell, while names, text and picture are written at each call.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What somebody said, with who it was.</summary>
public sealed class ChatBubble
{
    /// <summary>What a bubble could carry besides, and does not here.</summary>
    private static readonly string[] Extras =
    [
        "Lv_TTxt", "Type_Img", "Icon_RTransform", "Honors_RTransform", "Repeat_Btn", "Translate_Btn", "Voice_Play_Btn", "Voice_Play_RTransform", "Icon_Img", "SpineEmoji_RTransform", "Gift_RTransform", "Stall_RTransform", "Gve_RTransform",
        "Chat_Guild_RTransform", "Share_RTransform", "Profession_RTransform", "Crystallization_RTransform", "Dia_RTransform",
    ];

    private readonly Label? _name;
    private readonly Label? _text;
    private readonly Picture? _job;

    private ChatBubble(SceneObject root)
    {
        foreach (string extra in Extras)
            HudNodes.Show(root, extra, false);
        (_name, _text, _job) = (HudNodes.Child<Label>(root, "Name_TTxt"), HudNodes.Child<Label>(root, "Content_TTxt"), HudNodes.Child<Picture>(root, "Profession_Img"));
        AvatarButton = HudNodes.Child(root, "Avatar_Btn");
        HudNodes.MaskByParent(HudNodes.Child<Graphic>(root, "Avatar_Img"));
        HudNodes.ClearBlankImages(root);
    }

    /// <summary>
    /// Fill binds no tap to it; that is left to the caller, which knows what a tap on this line
    /// should do.
    /// </summary>
    public SceneObject? AvatarButton { get; }

    public static ChatBubble Fill(UiWidget cell, ChatLine line, UiContext context)
    {
        if (cell.Tag is not ChatBubble bubble)
            cell.Tag = bubble = new ChatBubble(cell.Root);
        HudNodes.SetText(bubble._name, HudNodes.Plain(line.Sender));
        HudNodes.SetText(bubble._text, HudNodes.Plain(line.Text));
        // The career is the player's own, so lines of others get an empty icon and their job
        // picture is hidden.
        string icon = line.FromMe ? context.Rules.Job(context.Me.Career)?.Icon ?? "" : "";
        HudNodes.Show(bubble._job, icon.Length > 0);
        context.Ui.Assets.Show(bubble._job, icon);
        return bubble;
    }
}
