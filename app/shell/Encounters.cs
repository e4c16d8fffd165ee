/*
 * Decides what opens when the player meets an entity, given by its uid. Meet asks the quest driver
 * first, and a dialogue from there wins over everything else. Otherwise it gathers the offers, the
 * shop and the hand-in of quests as choices, and their number decides between a toast, running the
 * one choice at once and a window to pick from. The local functions share the entity, its name and
 * its hand-ins.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What happens when the player has walked up to somebody.</summary>
public sealed class Encounters(UiContext game, Ui ui)
{
    private static Window JobWindow() => new LaterWindow("Choose a job");

    public void Meet(long uid)
    {
        if (!game.World.Entities.TryGetValue(uid, out WorldEntity? npc) || game.Quests.Driver is not { } driver)
            return;
        string name = WorldView.NameOf(npc, game.Data);
        List<TaskRow> handIns = driver.HandInsAt(npc);
        int talk = driver.TalkDialogue(npc, game.World.SceneEntry, out long task);
        if (talk != 0)
        {
            Talk(talk, task);
            return;
        }
        if (npc.IsLocal)
        {
            game.Toast($"{name} has nothing to say right now.");
            return;
        }
        var choices = new List<(string Text, Action Run)>();
        // An offer with a dialogue leads to a DialogueWindow, which gets handIns as well, so they
        // need a choice of their own only when no offer talks.
        bool talks = false;
        foreach (Interaction offer in game.Rules.NpcInteractions(npc.TemplateId).Where(InteractionWindow.Supported).OrderBy(offer => offer.Priority))
        {
            string text = offer.IsTeleport ? "Teleport" : offer.Dialogue == 0 || offer.Button.Length > 0 ? InteractionWindow.Label(offer) : "Talk";
            choices.Add((text, () => Interact(offer)));
            talks |= offer.Dialogue != 0;
        }
        if (game.Rules.ShopOfNpc(npc.TemplateId) is not 0 and var shop)
            choices.Add(("Shop", () => ui.Open(new ShopWindow(shop, 0, npc.TemplateId, ui))));
        if (handIns.Count > 0 && !talks)
            choices.Add(("Hand in quests", () => Talk(0, 0)));
        switch (choices.Count)
        {
            case 0:
                game.Toast(name);
                break;
            case 1:
                choices[0].Run();
                break;
            default:
                ui.Open(new InteractionWindow(name, choices));
                break;
        }

        void Talk(int dialogue, long quest) => ui.Open(new DialogueWindow(dialogue, npc, name, quest, handIns, ui, JobWindow));

        void Interact(Interaction offer)
        {
            if (offer.IsTeleport)
            {
                ui.Open(new VezozWindow(npc));
                return;
            }
            // Read when the choice runs, not when the window opened, so the request carries where
            // the player stands by then.
            var at = game.Player.Position;
            game.Do(game.Client.InteractAsync(npc.Uid, offer.Id, at.X, at.Y, at.Z, 0), null, () =>
            {
                if (offer.Dialogue != 0)
                    Talk(offer.Dialogue, 0);
            });
        }
    }
}
