using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Friends, those who would like to be one, and those whom the player has asked.</summary>
public sealed class Friends(UiContext game)
{
    private const string UnfriendWord = "Unfriend", Unfriended = "You have unfriended ${1}.";
    private const string RequestSent = "Friend request sent.", NotFound = "Player not found", Reason = "${1}";

    private readonly Loader _people = new(game), _found = new(game);
    private readonly Errand _errand = new(game);
    private readonly HashSet<long> _asked = [];
    private Dictionary<long, RoleCard> _cards = [];

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    /// <summary>Who is there comes first, then by their names.</summary>
    public Listed<long> All { get; private set; } = new();

    /// <summary>Who asks for friendship.</summary>
    public Listed<long> Requests { get; private set; } = new();

    /// <summary>Whom the latest search found.</summary>
    public List<RoleCard> Found { get; private set; } = [];

    /// <summary>How many had announced themselves when the server was asked last.</summary>
    public int Noticed { get; private set; }

    private List<long> Announced => game.World.Social.FriendRequests;

    /// <summary>What is known of somebody; his number stands for an unknown name.</summary>
    public RoleCard Card(long uid) => _cards.TryGetValue(uid, out RoleCard? card) && card.Name.Length > 0
        ? card : new RoleCard(uid, game.Get<ChatLog>().NameOf(uid), card?.Level ?? 0, card?.Online ?? false);

    public bool Has(long uid) => All.Contains(uid);

    public bool Asked(long uid) => _asked.Contains(uid);

    /// <summary>His name and level have been asked for.</summary>
    public bool Knows(long uid) => _cards.ContainsKey(uid);

    public void Load()
    {
        Noticed = Announced.Count;
        _people.Fetch(AskAllAsync(), Put);
    }

    private void Put((List<long> Friends, List<long> Requests, Dictionary<long, RoleCard> Cards) found)
    {
        (_cards, Requests) = (found.Cards, [.. found.Requests]);
        foreach (var (uid, card) in _cards)
            game.Get<ChatLog>().Remember(uid, card.Name);
        All = [.. found.Friends.OrderByDescending(uid => Card(uid).Online)
            .ThenBy(uid => Card(uid).Name, StringComparer.OrdinalIgnoreCase)];
        Version++;
    }

    /// <summary>Looks for the player of a name.</summary>
    public void Search(string name)
    {
        if (name.Trim().Length == 0)
            return;
        _found.Fetch(FindAsync(name.Trim()), card =>
        {
            Found = card is null ? [] : [card];
            if (card is null)
                game.Toast(NotFound);
            Version++;
        });
    }

    /// <summary>Asks the player of a name for friendship.</summary>
    public void AskFor(string name, string refusal) => _found.Fetch(game.Client.FindRoleAsync(name), async uid =>
    {
        string who = Wording.Plain(name);
        game.Toast(uid == 0 ? $"Nobody is called {who}."
            : await TryAsync("apply", uid, refusal) is { } failure ? failure.Text
            : $"Request sent to {who}.");
    });

    public void ForgetSearch()
    {
        _found.Forget();
        Found = [];
        Version++;
    }

    /// <summary>The player looks for nobody any more, and may ask again whom he asked.</summary>
    public void EndSearch()
    {
        _asked.Clear();
        ForgetSearch();
    }

    /// <summary>Asks somebody for friendship.</summary>
    public async void Ask(long uid)
    {
        if (uid == game.World.SelfId || !_asked.Add(uid))
            return;
        if (await TryAsync("apply", uid) is { } failure)
        {
            _asked.Remove(uid);
            game.Toast(failure.Text);
        }
        else
            game.Toast(RequestSent);
        Version++;
    }

    /// <param name="refusal">How the player is told the server's reason, which stands for "${1}".</param>
    public void Answer(long uid, bool accept, string refusal = Reason) =>
        _errand.Run(uid, () => AnswerAsync([uid], accept, refusal));

    public void AnswerAll(bool accept) => _errand.Run(this, () => AnswerAsync([.. Requests], accept, Reason));

    public void Remove(long uid)
    {
        string name = Card(uid).Name;
        if (Has(uid))
            game.Confirm(Wording.Plain(name), () => Unfriend(uid), Wording.Plain(name), UnfriendWord);
    }

    private async Task<(List<long> Friends, List<long> Requests, Dictionary<long, RoleCard> Cards)> AskAllAsync()
    {
        var (friends, applicants) = await game.Client.FriendsAsync();
        // Two may have asked each other: one answer was enough.
        if (Announced.RemoveAll(uid => friends.Contains(uid) && !applicants.Contains(uid)) > 0)
            game.World.Social.Version++;
        List<long> requests = [.. applicants.Union(Announced)];
        long[] people = [.. friends.Concat(requests).Concat(game.Get<ChatLog>().Partners).Distinct()];
        try
        {
            return (friends, requests, people.Length == 0 ? [] : await game.Client.RoleCardsAsync(people));
        }
        catch (Exception exception)
        {
            Log.Warn("Nobody tells who the friends are", exception);
            game.Toast(game.Why(exception));
            // They are friends, whatever they are called.
            return (friends, requests, _cards);
        }
    }

    private async Task<RoleCard?> FindAsync(string name)
    {
        long uid = await game.Client.FindRoleAsync(name);
        return uid == 0
            ? null
            : (await game.Client.RoleCardsAsync([uid])).GetValueOrDefault(uid, new RoleCard(uid, name, 0, false));
    }

    /// <summary>Without a question: he was asked.</summary>
    public async void Unfriend(long uid, string refusal = Reason)
    {
        string name = Card(uid).Name;
        if (await TryAsync("remove", uid, refusal) is { } failure)
        {
            game.Toast(failure.Text);
            return;
        }
        game.Toast(Wording.Fill(Unfriended, Wording.Plain(name)));
        Load();
    }

    /// <summary>One after the other. Whose answer was not delivered still waits for it.</summary>
    private async Task AnswerAsync(long[] people, bool accept, string refusal)
    {
        string? trouble = null;
        foreach (long uid in people)
        {
            var failure = await TryAsync(accept ? "accept" : "refuse", uid, refusal);
            trouble ??= failure?.Text;
            if (failure is { Delivered: false })
                continue;
            Announced.Remove(uid);
            Requests.Remove(uid);
        }
        if (trouble is not null)
            game.Toast(trouble);
        Version++;
        Load();
    }

    /// <summary>Null when it worked.</summary>
    private async Task<(string Text, bool Delivered)?> TryAsync(string operation, long uid, string refusal = Reason)
    {
        try
        {
            return await game.Client.FriendOperationAsync(operation, uid) is { } reason
                ? (Wording.Fill(refusal, Wording.Plain(reason)), true) : null;
        }
        catch (Exception exception)
        {
            Log.Warn($"{operation} {uid.ToString(CultureInfo.InvariantCulture)} failed", exception);
            return (game.Why(exception), false);
        }
    }
}
