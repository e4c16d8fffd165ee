namespace OrrinKRAE.Mobile;

/// <summary>What several pages of the guild say.</summary>
public static class GuildWords
{
    public const string UnOpened = "Currently unavailable. Coming soon.";

    public static string Way(bool open) => open ? "No Approval Required" : "Approval Required";
}
