namespace OrrinKRAE.Mobile;

/// <summary>
/// The keys of the servers that one has been to. A server whose key changed may be somebody else and is not trusted with a
/// password.
/// </summary>
public sealed class KnownKeys(Settings settings)
{
    private const string Key = "gatekey:";

    /// <exception cref="InvalidOperationException">It had another key the last time.</exception>
    public void Meet(string server, string key)
    {
        string known = settings.Text(Key + server);
        if (known.Length > 0 && Bare(known) != Bare(key))
            throw new InvalidOperationException(
                "This server's key changed. If that is expected, clear the app data and try again.");
        settings.Set(Key + server, key);
    }

    /// <summary>The same key may come with other ends of its lines.</summary>
    private static string Bare(string key) => string.Concat(key.Split());
}
