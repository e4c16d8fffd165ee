using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Somebody's job and level in a small frame.</summary>
public readonly partial struct FaceView
{
    /// <param name="job">0 for the screen's own picture.</param>
    /// <param name="tap">Null for one that can't be pressed.</param>
    public void Show(UiContext game, long job, int level, Action? tap = null)
    {
        Job.Portrait(job == 0 ? null : game.Rules.Job(job)?.Icon);
        Level.Say(level < 1 ? "" : level.ToString(CultureInfo.InvariantCulture));
        Press.OnTap(tap);
    }
}
