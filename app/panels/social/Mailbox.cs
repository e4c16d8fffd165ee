namespace OrrinKRAE.Mobile;

/// <summary>The player's letters, one kind at a time, and what one does with them.</summary>
public sealed class Mailbox(UiContext game)
{
    /// <summary>Letters to himself, and those of his guild.</summary>
    public const int Own = 1, Guild = 3;
    public const int Room = 150;

    private const int AlmostFull = 145;
    private const string AlmostFullText = "Your mailbox is almost full. Clear out some mail soon~";
    private const string FullText = "Your mailbox is full and cannot receive new mail. Clear out some mail.";
    private const string NothingToClaim = "No mail to claim.", NothingToDelete = "No mail to delete.";
    private const string DeleteAllAsk = "Delete all processed mail?";
    private const string KeepsGifts = "Deletion failed. This mail has unclaimed attachments.";
    private const string ClaimedText = "Mail attachments claimed.";
    private const string LostTitle = "A Letter Lost in Another Dimension";
    private const string LostText = "Hey, Adventurer.\n"
        + "I'm the programmer who stays up late fixing bugs every night. "
        + "Your mail... was accidentally flung into a rift in space-time by a mysterious line of my code.\n"
        + "Keep this quiet. Log In Again or contact Customer Support, and I'll secretly pull your mail back for you.\n\n"
        + "A mysterious programmer who doesn't want to write an incident report";

    private readonly Loader _loader = new(game);
    private readonly Errand _errand = new(game);

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    /// <summary>How many letters had been announced when the server was asked last.</summary>
    public int Noticed { get; private set; }

    public int Kind { get; private set; } = Own;
    public Listed<MailEntry> Letters { get; private set; } = new();
    public MailEntry? Chosen { get; private set; }

    /// <summary>Whoever looks into it has heard how full it is.</summary>
    public bool Warned { get; set; }

    /// <summary>Something in it waits for the player.</summary>
    public bool Waits => Letters.Exists(Unhandled);

    /// <summary>There is something for <see cref="ClaimAll"/> to do.</summary>
    public bool CanClaim => Letters.Exists(letter => letter.Unclaimed || letter is { Read: false, HasGifts: false });

    public static bool Unhandled(MailEntry letter) => !letter.Read || letter.Unclaimed;

    /// <summary>Its title and its words: its own, those of its template, or those of somebody who is sorry.</summary>
    public (string Title, string Text) Words(MailEntry letter)
    {
        var (title, text) = letter.TemplateId == 0 ? ("", "") : game.Rules.MailTemplate(letter.TemplateId);
        return (First(letter.Title, title, LostTitle), First(letter.Content, text, LostText));
    }

    /// <summary>Players write to their guild; all other letters come from the game, which may write with marks.</summary>
    public bool ByPlayers(MailEntry letter) => Kind == Guild && letter.Content.Length > 0;

    /// <summary>How long a letter stays.</summary>
    public static string TimeLeft(long expires) =>
        expires < 1 ? "Permanent" : Durations.Expiry(Wording.SecondsUntil(expires));

    /// <summary>
    /// Whoever opens it anew begins with his own letters, and sees the newest of them, not the one that he has read last.
    /// </summary>
    public void Forget()
    {
        _loader.Forget();
        (Kind, Letters, Chosen) = (Own, new(), null);
        Version++;
    }

    public void ShowKind(int kind)
    {
        if (kind == Kind)
            return;
        // Nothing of the old kind may stay under the new name.
        (Kind, Letters, Chosen, Warned) = (kind, new(), null, false);
        Version++;
        Load();
    }

    public void Choose(MailEntry? letter)
    {
        Chosen = letter;
        if (letter is { Read: false })
            Read(letter);
        Version++;
    }

    public void Claim(string? done = null)
    {
        if (Chosen is not { HasGifts: true } letter)
            return;
        if (letter.Claimed)
            game.Toast(ClaimedText);
        else
            _errand.Run(letter.Id, () => ClaimAsync([letter], done));
    }

    /// <summary>Claims all gifts, and takes what is only to be read as read.</summary>
    public void ClaimAll() => _errand.Run(this, async () =>
    {
        if (!CanClaim)
        {
            game.Toast(NothingToClaim);
            return;
        }
        foreach (MailEntry letter in Letters.Where(letter => letter is { Read: false, HasGifts: false }))
            Read(letter);
        Version++;
        await ClaimAllAsync(null);
    });

    public void ClaimGifts(string? done = null) => _errand.Run(this, () => ClaimAllAsync(done));

    /// <param name="refusal">What the player hears of a letter that still holds gifts.</param>
    public void Delete(string id, string refusal = KeepsGifts) => _errand.Run(id, async () =>
    {
        // Its time may have run out while the player was asked.
        if (Letters.Find(letter => letter.Id == id) is not { } letter)
            return;
        if (letter.Unclaimed)
            game.Toast(refusal);
        else
            await DeleteAsync([id], refusal);
    });

    public void DeleteAll()
    {
        string[] done = [.. Letters.Where(letter => letter.HasGifts ? letter.Claimed : letter.Read).Select(letter => letter.Id)];
        if (done.Length == 0)
            game.Toast(NothingToDelete);
        else
            game.Confirm(DeleteAllAsk, () => _ = DeleteAsync(done, KeepsGifts));
    }

    public void Load()
    {
        Noticed = game.World.Social.MailNotices;
        _loader.Fetch(game.Client.MailAsync(Kind), Put);
    }

    private void Put(List<MailEntry> letters)
    {
        Letters = [.. letters];
        Choose(letters.Find(letter => letter.Id == Chosen?.Id));
        if (!Warned && letters.Count >= AlmostFull)
            game.Toast(letters.Count >= Room ? FullText : AlmostFullText);
        Warned = true;
    }

    private async void Read(MailEntry letter)
    {
        letter.Read = true;
        try
        {
            await game.Client.MarkMailReadAsync(letter.Id);
        }
        catch (Exception exception)
        {
            // It will be new once more, that is all.
            Log.Warn("A letter could not be marked as read", exception);
        }
    }

    private Task ClaimAllAsync(string? done) => ClaimAsync([.. Letters.Where(letter => letter.Unclaimed)], done);

    private async Task ClaimAsync(MailEntry[] parcels, string? done)
    {
        if (parcels.Length == 0)
            return;
        string[] ids = [.. parcels.Select(letter => letter.Id)];
        bool given = await game.DoAsync(game.Client.ClaimMailAsync(ids), done);
        if (given)
        {
            // They may have been loaded once more meanwhile.
            foreach (MailEntry letter in Letters.Where(letter => ids.Contains(letter.Id)))
                letter.Claimed = true;
            Version++;
        }
        // What was refused may be gone, some may have come out although not all did, and what is on its way may not know of it.
        if (!given || parcels.Length > 1 || _loader.Asks)
            Load();
    }

    private async Task DeleteAsync(string[] ids, string refusal)
    {
        bool full = Letters.Count >= Room;
        try
        {
            if (await game.Client.DeleteMailAsync(ids))
                Letters.RemoveAll(letter => ids.Contains(letter.Id));
            else
                game.Toast(refusal);
        }
        catch (Exception exception)
        {
            Log.Warn("Letters could not be deleted", exception);
            game.Toast(game.Why(exception));
        }
        if (Chosen is { } chosen && !Letters.Contains(chosen))
            Chosen = null;
        Version++;
        // There may be older ones that had no room in the list, and a list that is on its way may still hold these.
        if (full || _loader.Asks)
            Load();
    }

    private static string First(params ReadOnlySpan<string> texts)
    {
        foreach (string text in texts)
        {
            if (text.Length > 0)
                return text;
        }
        return "";
    }
}
