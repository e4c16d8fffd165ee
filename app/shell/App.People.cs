/*
 * Decides what the player sees on reaching somebody. PlayAsync hooks OnNpcReached to the player's
 * NpcReached event; a quest dialogue goes first, and failing that a list of choices is built from
 * the game data. A lone choice runs at once, several go into a window. Choices taken from
 * NpcInteractions end in RunInteractionAsync, which asks the server before it opens a dialogue but
 * opens the teleport window without asking.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What happens when the player has walked up to somebody.</summary>
public sealed partial class App
{
    private void OnNpcReached(long uid)
    {
        if (_world is not { } world || !world.Entities.TryGetValue(uid, out WorldEntity? npc) || _quests.Driver is not { } driver || _data is not { } data)
            return;
        string name = WorldView.NameOf(npc, data);
        List<TaskRow> handIns = driver.HandInsAt(npc);
        int talk = driver.TalkDialogue(npc, world.SceneEntry, out long task);
        if (talk != 0)
        {
            OpenWindow(new DialogueWindow(talk, npc, name, task, handIns, _ui, JobWindow));
            return;
        }
        // This test comes after the quest dialogue, so a local figure can still speak for a quest.
        // Without one it gets no offers and no shop.
        if (npc.IsLocal)
        {
            Toast($"{name} has nothing to say right now.");
            return;
        }
        var choices = new List<(string Text, Action Run)>();
        bool talks = false;
        foreach (Interaction offer in data.Rules.NpcInteractions(npc.TemplateId).Where(InteractionWindow.Supported).OrderBy(offer => offer.Priority))
        {
            // A dialogue without a button text reads "Talk"; an offer with Dialogue 0, or with a
            // button text, gets the window's label.
            string text = offer.IsTeleport ? "Teleport" : offer.Dialogue == 0 || offer.Button.Length > 0 ? InteractionWindow.Label(offer) : "Talk";
            choices.Add((text, () => _ = RunInteractionAsync(npc, offer, name, handIns)));
            talks |= offer.Dialogue != 0;
        }
        if (data.Rules.ShopOfNpc(npc.TemplateId) is not 0 and var shop)
            choices.Add(("Shop", () => OpenWindow(new ShopWindow(shop, 0, npc.TemplateId, _ui))));
        // A dialogue opened from an offer already carries handIns, so this entry is added when no
        // offer has a dialogue.
        if (handIns.Count > 0 && !talks)
            choices.Add(("Hand in quests", () => OpenWindow(new DialogueWindow(0, npc, name, 0, handIns, _ui, JobWindow))));
        switch (choices.Count)
        {
            case 0:
                Toast(name);
                break;
            case 1:
                choices[0].Run();
                break;
            default:
                OpenWindow(new InteractionWindow(name, choices));
                break;
        }
    }

    private async Task RunInteractionAsync(WorldEntity npc, Interaction offer, string name, List<TaskRow> handIns)
    {
        if (offer.IsTeleport)
        {
            OpenWindow(new VezozWindow(npc));
            return;
        }
        if (_client is not { } client || _player is not { } player)
            return;
        try
        {
            Answer answer = await client.InteractAsync(npc.Uid, offer.Id, player.Position.X, player.Position.Y, player.Position.Z, 0);
            // An accepted offer with Dialogue 0 opens nothing here.
            if (!answer.Ok)
                Toast(_data!.Rules.Error(answer.Code));
            else if (offer.Dialogue != 0)
                OpenWindow(new DialogueWindow(offer.Dialogue, npc, name, 0, handIns, _ui, JobWindow));
        }
        catch (Exception exception) when (exception is TimeoutException or IOException)
        {
            Log.Warn($"{name} did not answer", exception);
        }
    }
}
