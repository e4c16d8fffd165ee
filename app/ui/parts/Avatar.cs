using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Somebody's job and level in a small frame.</summary>
public static class Avatar
{
    /// <param name="tap">Null for one that can't be pressed.</param>
    public static void Show(UiView? avatar, UiContext game, long job, int level, Action? tap = null)
    {
        // Some screens put the face into a frame of their own.
        if (avatar?.Has("img", 4) == false && avatar.Has("widget", 0))
            avatar = avatar.Nested(avatar.WidgetSlot(0));
        if (avatar is null)
            return;
        avatar.Image(4).Portrait(job == 0 ? null : game.Rules.Job(job)?.Icon);
        avatar.Text(1).Say(level < 1 ? "" : level.ToString(CultureInfo.InvariantCulture));
        // Many can't be pressed.
        if (tap is not null || avatar.Has("btn", 0))
            avatar.Button(0).OnTap(tap);
    }
}
