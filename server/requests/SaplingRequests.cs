/*
 * Keeps for each sapling a list of carers and the water each has given. Hanging up a card and
 * watering both go through Care, which checks the player, creates what is missing and marks the
 * sapling for the store. The saplings are read once, when this is built, and _saplings holds them
 * from then on, so a change must be made there and then kept.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Young trees: choosing one, watering it, and seeing who cares for it.</summary>
public sealed class SaplingRequests(World world)
{
    private const float Near = 15;
    private const int ACan = 4, Tickets = 2, Cards = 4;

    private readonly Dictionary<int, Sapling> _saplings = world.Store.Read<Sapling>(Sapling.Kind)
        .ToDictionary(sapling => sapling.Id);

    public void Offer(RequestTable table)
    {
        table.Ask<SelectSaplingReq>(MessageId.SelectSapling, (player, request) => HangUp(player, request.SaplingId));
        table.Ask<WateringSaplingReq>(MessageId.WaterSapling, (player, request) => Water(player, request.SaplingId));
        table.On<GetSaplingDataReq>(MessageId.SaplingData, TellOfCarers);
    }

    private void TellOfCarers(Player player, GetSaplingDataReq request)
    {
        var answer = new GetSaplingDataRes();
        // Carers from the rules get the id 0 and are sorted in among the players, most water
        // first. An unknown sapling gives an empty list and no refusal.
        foreach (var (id, carer) in (world.Rules.Saplings.Find(rule => rule.Id == request.SaplingId)?.Carers ?? [])
            .Select(carer => (0L, carer))
            .Concat((_saplings.GetValueOrDefault(request.SaplingId)?.Carers ?? []).Select(pair => (pair.Key, pair.Value)))
            .OrderByDescending(pair => pair.Item2.Water))
        {
            answer.SaplingDataList.Add(new AdventureGroupSaplingData
            {
                AdventureId = id, Name = carer.Name, Background = carer.Card, WateringCount = carer.Water
            });
        }
        player.Link.Send(MessageId.SaplingData, answer);
    }

    /// <summary>Each likes a can of water a day. Gives 0, or why not.</summary>
    private int Water(Player player, int sapling)
    {
        // This must come first: it calls BeginDay before Watered is read below.
        if (!IsThirsty(player, sapling))
            return Refusal.NotThirsty;
        // A favour can be given up and taken on again.
        bool first = !player.Character.Pastimes.Watered.Contains(sapling);
        // Only the first can adds 4 to the list. A further one for a quest adds 0, yet still has
        // to pass the checks in Care.
        if (Care(player, sapling, first ? ACan : 0) is var refusal and not 0)
            return refusal;
        player.Quests.Count(GoalKind.Water, sapling);
        player.ShowEffect(SharedRules.PickedEffect);
        ChatRequests.Tell(player, "The sapling drinks the whole can. It likes one every day.");
        if (first && player.Character.Pastimes.Watered.Add(sapling))
            player.Give([new(world.Rules.Raffle.Ticket, Tickets)]);
        return 0;
    }

    /// <summary>Where somebody has asked for it, it always likes some more.</summary>
    private static bool IsThirsty(Player player, int sapling)
    {
        player.BeginDay();
        // A sapling that is in Watered already takes more only while a quest of the player wants
        // it.
        return !player.Character.Pastimes.Watered.Contains(sapling) || player.Quests.Wants(GoalKind.Water, sapling);
    }

    private int HangUp(Player player, int sapling)
    {
        int refusal = Care(player, sapling, 0);
        if (refusal == 0)
            ChatRequests.Tell(player, "You are on the sapling's Care List."
                + (IsThirsty(player, sapling) ? " Now it would like some water." : ""));
        return refusal;
    }

    private int Care(Player player, int id, int water)
    {
        if (player.Dead)
            return Refusal.WhenDead;
        if (!world.Rules.Saplings.Exists(rule => rule.Id == id) || !player.IsBeside(id, Near))
            return Refusal.TooFar;
        // A sapling has no record until its first carer comes.
        if (!_saplings.TryGetValue(id, out Sapling? sapling))
            _saplings[id] = sapling = new Sapling { Id = id };
        // The card follows from the player's number: 1001 % 4 + 1 is card 2. Who is on the list
        // already keeps the name and card he has there, and only his water grows.
        Carer before = sapling.Carers.GetValueOrDefault(player.Id) ?? new Carer(player.Name, (int)(player.Id % Cards) + 1, 0);
        sapling.Carers[player.Id] = before with { Water = before.Water + water };
        world.Store.Keep(sapling);
        return 0;
    }
}
