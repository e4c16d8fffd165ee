/*
 * Fills the table of service methods with those for friends, requests, names and the short cards
 * of other players. Everything that changes a friendship runs through Between, which finds both
 * characters, lets the given function decide, and then marks the other character for the store.
 * Such a function returns null when it is done, or the sentence that tells the player why not.
 * Friendship is mutual: Befriend enters it on both sides, and removing takes it from both.
 */
namespace OrrinKRAE.Server;

/// <summary>Friends, names, and what one may know of other players.</summary>
public sealed class FriendService(World world, ServiceGate gate)
{
    /// <summary>
    /// The first limit holds for a list of friends and also for the requests waiting at one
    /// character.
    /// </summary>
    private const int MostFriends = 100, MostCards = 500;
    private const string Full = "There is no room for another friend.", NotAsked = "That player doesn't ask any more.";

    private Accounts Accounts => world.Accounts;

    public void Offer(Dictionary<string, Func<GateLink, object?, object?>> methods)
    {
        // A request made while the player was away reaches him here, with one push for each
        // applicant who still waits.
        world.Came += player =>
        {
            foreach (long applicant in player.Character.FriendRequests)
                Announce(player, applicant);
        };
        methods["FriendService.fetchFriendsInfo"] = (link, _) => new Dictionary<string, object?>
        {
            // The harbour's own people may have moved away for good.
            ["Friends"] = (Me(link)?.Friends ?? []).Where(id => Accounts.Find(id) is not null)
                .Select(id => (object?)new Dictionary<string, object?> { ["uid"] = id }).ToArray()
        };
        methods["FriendService.fetchApplicants"] = (link, _) => new Dictionary<string, object?>
        { ["Applicants"] = (Me(link)?.FriendRequests ?? []).Select(id => (object?)id).ToArray() };
        methods["FriendService.apply"] = (link, argument) => Between(link, argument, "Target", (me, other) =>
        {
            if (me.Id == other.Id)
                return "You are that player yourself.";
            if (me.Friends.Contains(other.Id))
                return "You are friends already.";
            // Whether the other one has room for a friend is looked at only when he accepts.
            if (IsFull(me) || other.FriendRequests.Count >= MostFriends)
                return Full;
            // An earlier no counts only while the other player is online, since otherwise there is
            // nobody to ask and null isn't SaidNo. It doesn't count either when he has himself
            // asked for this friendship.
            if (!me.FriendRequests.Contains(other.Id) && world.PlayerOf(other.Id)?.FriendAskers.Ask(me.Id) == Refusal.SaidNo)
                return "The answer was no. Ask again in a few minutes.";
            // A neighbour agrees at once. He stands first in the call because Befriend tells the
            // second one, here the player who asked. For all others a repeated request changes
            // nothing, is not announced again, and still counts as done.
            if (IsNeighbour(other))
                Befriend(other, me);
            else if (other.FriendRequests.Add(me.Id) && world.PlayerOf(other.Id) is { } online)
                Announce(online, me.Id);
            return null;
        });
        methods["FriendService.accept"] = (link, argument) => Between(link, argument, "Applicant", (me, other) =>
        {
            // Checked before the request is removed, so that it still waits when there is room
            // again.
            if (IsFull(me) || IsFull(other))
                return Full;
            if (!me.FriendRequests.Remove(other.Id))
                return NotAsked;
            Befriend(me, other);
            return null;
        });
        methods["FriendService.refuse"] = (link, argument) => Between(link, argument, "Applicant", (me, other) =>
        {
            // Noted with the player who refuses, where apply asks for it when the same applicant
            // comes again.
            world.PlayerOf(me.Id)?.FriendAskers.Answer(other.Id, agrees: false);
            return me.FriendRequests.Remove(other.Id) ? null : NotAsked;
        });
        // The single | makes both removals run. With || the second would be skipped after the
        // first succeeded, and one side would keep the friend.
        methods["FriendService.remove"] = (link, argument) => Between(link, argument, "Target", (me, other) =>
            me.Friends.Remove(other.Id) | other.Friends.Remove(me.Id) ? null : "You are no longer friends.");
        // A name that nobody has gives 0 and no refusal.
        methods["NameService.getUidByName"] = (_, argument) =>
            new Dictionary<string, object?> { ["Uid"] = Accounts.Find(MiniPack.Get(argument, "Name") as string ?? "")?.Id ?? 0 };
        // Only the keys are used, as ids; the versions beside them are not compared, so each card
        // comes complete. The limit of 500 counts keys before the search, unknown ids drop out,
        // and a character found twice gives one card.
        methods["UserDataService.getAttributeBatchByVersion"] = (_, argument) => new Dictionary<string, object?>
        {
            ["Results"] = (MiniPack.Get(argument, "UidFieldVersions") as Dictionary<object, object?> ?? []).Keys.Take(MostCards)
                .Select(key => Accounts.Find(GameClient.Long(key))).OfType<Character>().Distinct()
                .Select(character => (object?)new Dictionary<string, object?>
                {
                    ["Uid"] = character.Id,
                    ["Data"] = new Dictionary<string, object?>
                    {
                        ["Name"] = character.Name, ["Level"] = character.Level,
                        ["Online"] = world.PlayerOf(character.Id) is not null
                    },
                }).ToArray(),
        };
    }

    /// <summary>The harbour's own people like everybody who asks them, and have no account.</summary>
    private static bool IsNeighbour(Character character) => character.Account.Length == 0;

    /// <summary>
    /// Neighbours are never full, so any number of players can befriend them.
    /// </summary>
    private static bool IsFull(Character character) => character.Friends.Count >= MostFriends && !IsNeighbour(character);

    /// <summary>
    /// The second character is the one who hears of it, if he is online, so the order of the two
    /// matters to callers.
    /// </summary>
    private void Befriend(Character me, Character other)
    {
        // Each may have asked the other.
        other.FriendRequests.Remove(me.Id);
        me.Friends.Add(other.Id);
        other.Friends.Add(me.Id);
        if (world.PlayerOf(other.Id) is { } online)
            ChatRequests.Tell(online, $"{me.Name} is your friend now.");
    }

    private void Announce(Player to, long applicant) =>
        gate.Push(to.Link.Account!, "FriendService", "onFriendApply", new object?[] { applicant });

    /// <summary>
    /// The link must have its account already. Null means that no character was found for it, which
    /// the lists above answer as empty.
    /// </summary>
    private Character? Me(GateLink link) => world.CharacterOf(link.Account!);

    /// <param name="change">Says why it can't be done, or nothing.</param>
    private object Between(GateLink link, object? argument, string field, Func<Character, Character, string?> change)
    {
        if (Me(link) is not { } me || Accounts.Find(GameClient.Long(MiniPack.Get(argument, field))) is not { } other)
            return ServiceGate.Refused("That player was not found.");
        // A refusal leaves before Keep, so a change has to refuse before it alters either
        // character.
        if (change(me, other) is { } refusal)
            return ServiceGate.Refused(refusal);
        world.Store.Keep(other);
        return ServiceGate.Done;
    }
}
