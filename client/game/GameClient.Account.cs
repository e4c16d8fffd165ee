/*
 * Asks named services by method name, with arguments mostly in string-keyed dictionaries, and
 * picks typed results out of the loosely typed replies. Most calls go through AskAsync and read
 * the reply with MiniPack.Get. Ids travel as text, the player's own taken from Me at the time of
 * the call. RoleCardsAsync builds on GetRoleFieldsAsync, which shapes the batch query.
 */
namespace Vantor.Client.Game;

/// <summary>Mail, friends and what one may know of other players: services of the account, not of the world.</summary>
public sealed partial class GameClient
{
    /// <summary>
    /// Each request starts at 0 and asks for this many, so mail beyond the first 150 is not
    /// requested.
    /// </summary>
    private const int MailLimit = 150;

    /// <summary>The player's own id as text, "0" outside the world.</summary>
    public string Me => $"{Self?.Uuid ?? 0}";

    public async Task<List<MailEntry>> MailAsync(int mailType)
    {
        object? reply = await AskAsync("MailService", "getUserMailList", new Dictionary<string, object?>
        {
            ["Uid"] = Me,
            ["MailType"] = mailType,
            ["Start"] = 0,
            ["Limit"] = MailLimit,
        }).ConfigureAwait(false);
        // A reply whose MailList is missing or no array gives an empty list, not an error.
        return [.. (MiniPack.Get(reply, "MailList") as object?[] ?? []).Select(mail => new MailEntry(mail))];
    }

    /// <summary>
    /// The arguments are an array here, so their order matters: the player first, then the mail.
    /// </summary>
    public Task MarkMailReadAsync(string mailId) => CallMicroAsync("MailService", "setMailHaveRead", new[] { Me, mailId });

    public async Task<bool> DeleteMailAsync(IEnumerable<string> mailIds) =>
        Ok(await AskAsync("MailService", "deleteMail", new Dictionary<string, object?>
        {
            ["Uid"] = Me,
            ["MailIds"] = mailIds.ToArray(),
        }).ConfigureAwait(false));

    /// <summary>
    /// Two requests, one after the other; the second is sent only when the first has been answered.
    /// </summary>
    public async Task<(List<long> Friends, List<long> Applicants)> FriendsAsync()
    {
        var me = new Dictionary<string, object?> { ["Uid"] = Me };
        object? friends = await AskAsync("FriendService", "fetchFriendsInfo", me).ConfigureAwait(false);
        object? applicants = await AskAsync("FriendService", "fetchApplicants", me).ConfigureAwait(false);
        return (Uids(MiniPack.Get(friends, "Friends")), Uids(MiniPack.Get(applicants, "Applicants")));
    }

    /// <summary>"apply", "accept", "refuse" or "remove". Gives null when it worked, else why not.</summary>
    public async Task<string?> FriendOperationAsync(string method, long other)
    {
        // The other player's key depends on the method: accept and refuse name an Applicant,
        // anything else a Target.
        object? reply = await AskAsync("FriendService", method, new Dictionary<string, object?>
        {
            ["Uid"] = Me,
            [method is "accept" or "refuse" ? "Applicant" : "Target"] = $"{other}",
        }).ConfigureAwait(false);
        return Ok(reply) ? null : RetError(reply);
    }

    /// <summary>The id of the player who bears a name, or 0.</summary>
    public async Task<long> FindRoleAsync(string name)
    {
        var wanted = new Dictionary<string, object?> { ["Type"] = "Area0", ["Name"] = name };
        return Long(MiniPack.Get(await AskAsync("NameService", "getUidByName", wanted).ConfigureAwait(false), "Uid"));
    }

    public Task<object?> GetRoleFieldsAsync(IEnumerable<long> players, params string[] fields)
    {
        // Asks for each field at version 0. Player 7 with Name and Level becomes "7": { Name: 0,
        // Level: 0 }. A player given twice is asked for once, but a field given twice makes
        // ToDictionary throw.
        var versions = new Dictionary<string, object?>();
        foreach (long player in players)
            versions[$"{player}"] = fields.ToDictionary(field => field, _ => (object?)0);
        return AskAsync("UserDataService", "getAttributeBatchByVersion", new Dictionary<string, object?>
        {
            ["UidFieldVersions"] = versions,
        });
    }

    public async Task<Dictionary<long, RoleCard>> RoleCardsAsync(IEnumerable<long> players)
    {
        object? reply = await GetRoleFieldsAsync(players, "Base", "Name", "Level", "Online").ConfigureAwait(false);
        var cards = new Dictionary<long, RoleCard>();
        // Cards come from the reply, not from the ids asked for: a player it leaves out has no
        // entry, so callers must look up with care. Should an id come twice, the later result
        // wins.
        foreach (object? result in MiniPack.Get(reply, "Results") as object?[] ?? [])
        {
            long id = Long(MiniPack.Get(result, "Uid"));
            object? data = MiniPack.Get(result, "Data");
            cards[id] = new RoleCard(id, Text(MiniPack.Get(data, "Name")), Long(MiniPack.Get(data, "Level")),
                Truthy(MiniPack.Get(data, "Online")));
        }
        return cards;
    }
}
