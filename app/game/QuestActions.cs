using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What a tap on a quest does: it walks, travels, hands in, or shows all about it.</summary>
public static class QuestActions
{
    private const int StatusRunning = QuestDriver.Running, StatusDone = QuestDriver.Finished, DeliverAtNpc = 2, DeliverInUi = 3, DeliverNpc = 1, DeliverMap = 2, DeliverPoint = 3;

    public static void Go(UiContext? context, TaskInfo? info, TaskRow? row)
    {
        if (context is null || info is null || row is null)
            return;
        switch ((int)info.Status)
        {
            case StatusDone when row.DeliverMode == DeliverInUi:
                context.Do(context.Client.DeliverTaskAsync(row.Id, 0), null, () => context.Announce("Quest complete!"));
                break;
            case StatusDone when row.DeliverMode == DeliverAtNpc:
                GoTo(context, HandInPoint(context, row), row);
                break;
            case StatusRunning:
                GoTo(context, context.Quests.Driver?.NextPoint(info, row, context.World.SceneEntry), row);
                break;
            default:
                context.OpenByName("UI_Sys_TaskPanel");
                break;
        }
    }

    private static void GoTo(UiContext context, Vector3? point, TaskRow row)
    {
        if (point is { } here)
            context.Player.MoveTo(here);
        else
            context.Client.TrackTeleport(row.Id);
    }

    private static Vector3? HandInPoint(UiContext context, TaskRow row)
    {
        if (row.Deliver.Length <= DeliverPoint || row.Deliver[DeliverMap] != context.World.SceneEntry || context.Rules.PlaceOf(context.World.SceneEntry) is not { } place)
            return null;
        return place.TryFind(row.Deliver[DeliverPoint], out var point) || place.TryFind(row.Deliver[DeliverNpc], out point) ? point : null;
    }
}
