/*
 * Turns the neighbour rules into characters with accounts, then once a second makes friends for
 * ready players and lets the placed neighbours approach them or quit parties without guests.
 */
namespace OrrinKRAE.Server;

/// <summary>The harbour's own people: company for whoever plays alone.</summary>
public sealed class Neighbours(World world, RequestTable requests, ServiceGate services)
{
    private const int LookEvery = 1000;

    private readonly List<Neighbour> _here = [];

    public void MoveIn()
    {
        foreach (NeighbourRule rule in world.Rules.Neighbours)
        {
            var character = new Character
            {
                Id = rule.Id, Name = rule.Name, Sex = rule.Sex, Job = rule.Job, Level = rule.Level, Looks = rule.Looks
            };
            // The grid doubles as Guid, so it tells pieces apart only within this character.
            foreach (var (grid, item) in rule.Worn)
                character.Worn[grid] = new Stack { Guid = grid, Item = item, Count = 1 };
            GrowthRequests.Learn(character, world.Rules);
            world.Accounts.Add(character);
            // Without a place he has just an account: he can be a friend, but approaches nobody.
            if (rule.At is not null)
                _here.Add(new Neighbour(rule, character, world, requests, services));
        }
        world.After(LookEvery, LookRound);
    }

    private void LookRound()
    {
        world.After(LookEvery, LookRound);
        foreach (Player player in world.Players.Where(player => player is { Ready: true, Link: not Neighbour }).ToArray())
        {
            // Met.Add succeeds once per pair, so a friend removed later isn't added again, and
            // Notice, which tests the same set, makes no request for him.
            foreach (NeighbourRule friend in world.Rules.Neighbours.Where(rule => rule.Friend
                && player.Character.Met.Add(rule.Id)))
                player.Character.Friends.Add(friend.Id);
            foreach (Neighbour neighbour in _here)
                neighbour.Notice(player);
        }
        foreach (Neighbour neighbour in _here)
            neighbour.LeaveIfAlone();
    }
}
