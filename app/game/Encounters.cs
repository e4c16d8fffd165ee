/*
 * Turns having reached somebody into one outcome, tried in a fixed order. Meet looks for a quest
 * talk first, then activities and hand-ins for local people, and only then the offers that Choices
 * gathers from the rules. A chosen offer goes through Accept, which asks the server and opens what
 * follows once the request's ok callback runs. Accept and Travel share one Errand, so a repeated
 * tap sends nothing while the first is pending.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>What happens when the player has walked up to somebody: a talk, a choice of what he offers, or a shop.</summary>
public sealed class Encounters(UiContext game)
{
    private readonly Errand _errand = new(game);

    /// <summary>Where it is shown. Until somebody has said so nothing is.</summary>
    public IPeopleScreens? Screens { get; set; }

    /// <summary>What an offer is called on its button.</summary>
    private static string Label(Interaction offer) => offer.Button.Length > 0 ? offer.Button : offer.FirstAction switch
    {
        ContentAction.PickUp => "Pick up",
        102 => "Travel",
        209 => "Peek inside",
        210 => "Enter",
        303 => "Open the chest",
        307 => "Collect kindling",
        308 => "Add kindling",
        324 => "Teleport",
        325 => "Investigate",
        5004 => "Get off",
        _ => "Interact",
    };

    /// <summary>Can this client carry it out without an activity?</summary>
    private static bool Supported(Interaction offer) => offer.ServerRun || offer.FirstAction == ContentAction.PickUp
        || offer.Dialogue != 0 || offer.IsTeleport;

    /// <summary>
    /// The first branch that fits wins, so a quest talk hides shop and offers. Somebody local never
    /// gets as far as Choices. There, no choice shows just the name, a single one runs at once
    /// without a menu, and two or more are listed.
    /// </summary>
    public void Meet(long uid)
    {
        if (Screens is not { } screens || !game.World.Entities.TryGetValue(uid, out WorldEntity? npc))
            return;
        string name = WorldView.NameOf(npc, game.Data);
        int talk = game.QuestDriver.TalkDialogue(npc, out long quest);
        if (talk != 0)
            screens.Talk(new DialogueRun(game, npc, talk, quest));
        else if (screens.Described && npc.IsLocal && game.Get<MinigameActions>().Reached(npc))
            return;
        else if (npc.IsLocal && game.QuestDriver.HandInsAt(npc).Count > 0)
            screens.Talk(new DialogueRun(game, npc, 0, 0));
        else if (npc.IsLocal)
            game.Toast($"{name} has nothing to say right now.");
        else if (Choices(npc, screens) is not { Count: > 0 } choices)
            game.Toast(name);
        else if (choices.Count == 1)
            choices[0].Run();
        else
            screens.Talk(new DialogueRun(game, npc, choices));
    }

    /// <summary>Lets somebody take the player to another scene.</summary>
    public void Travel(WorldEntity guide, long scene, Action ok)
    {
        // Where he stands, and not where the server put him last: he has walked since.
        Vector3 at = game.World.Self is null ? default : game.Player.Position;
        // The scene is the key: a second tap on the same scene waits, whoever the guide is, while
        // another scene can still be asked for.
        _errand.Do(scene, () => game.Client.InteractAsync(guide.Uid, Interaction.Teleport, at.X, at.Y, at.Z, scene), ok: ok);
    }

    private List<TalkOption> Choices(WorldEntity npc, IPeopleScreens screens)
    {
        // Described screens also take what activities handle, but want at least one mode and leave
        // out call-outs. The lowest priority number comes first.
        Interaction[] offers = [.. game.Rules.NpcInteractions(npc.TemplateId)
            .Where(offer => screens.Described
                ? offer.Modes.Count > 0 && offer.FirstAction != ContentAction.CallOut
                    && (Supported(offer) || MinigameActions.HandlesAny(offer.Actions))
                : Supported(offer))
            .OrderBy(offer => offer.Priority)];
        // A dialogue without button text is called "Talk"; without a dialogue, first action 210
        // gives "Enter".
        List<TalkOption> choices = [.. offers.Select(offer => new TalkOption(
            offer.IsTeleport ? "Teleport" : offer.Dialogue == 0 || offer.Button.Length > 0 ? Label(offer) : "Talk",
            () => Accept(npc, offer, screens)))];
        if (game.Rules.ShopOfNpc(npc.TemplateId) is not 0 and var shop)
            choices.Add(new TalkOption("Shop", () => screens.Shop(new ShopDesk(game, shop, 0, npc.TemplateId))));
        // Added only when no offer left after the filter has a dialogue. Dialogue 0 and quest 0
        // are passed, as for local people in Meet.
        if (!offers.Any(offer => offer.Dialogue != 0) && game.QuestDriver.HandInsAt(npc).Count > 0)
            choices.Add(new TalkOption("Hand in quests", () => screens.Talk(new DialogueRun(game, npc, 0, 0))));
        return choices;
    }

    /// <summary>
    /// A teleport only opens the map here; the request is sent later by Travel. For the rest,
    /// actions start before the dialogue opens, and the key of person and offer lets different
    /// offers run side by side.
    /// </summary>
    private void Accept(WorldEntity npc, Interaction offer, IPeopleScreens screens)
    {
        if (offer.IsTeleport)
        {
            screens.Travel(npc);
            return;
        }
        var at = game.Player.Position;
        _errand.Do((npc.Uid, offer.Id), () => game.Client.InteractAsync(npc.Uid, offer.Id, at.X, at.Y, at.Z, 0), ok: () =>
        {
            if (screens.Described)
                game.Get<MinigameActions>().RunList(offer.Actions,
                    new MinigameCaller { NpcUid = npc.Uid, NpcId = npc.TemplateId });
            if (offer.Dialogue != 0)
                screens.Talk(new DialogueRun(game, npc, offer.Dialogue, 0));
        });
    }
}
