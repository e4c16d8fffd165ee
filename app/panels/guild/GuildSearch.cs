using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The guilds that one could join, in the order that one likes, and applying to them.</summary>
public sealed class GuildSearch(UiContext game)
{
    private const string RequestSent = "Request sent", ApplySendFail = "Failed to send guild application.", Notice = "Notice";
    private const string ApplyAllSent = "Applications have been sent to all eligible guilds on the current list";
    private const string CancelApplyQuestion = "Withdraw your application to this guild?";

    private readonly Loader _loader = new(game);
    private readonly Errand _errand = new(game);
    private Listed<GuildSnapInfo> _all = new();

    public enum Column
    {
        None,
        Level,
        MemberCount,
        Activity,
        Way,
    }

    public enum Order
    {
        None,
        Down,
        Up,
    }

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    public string Text { get; private set; } = "";
    public bool OnlyJoinable { get; private set; }

    /// <summary>The column by which the list is sorted, and in which direction.</summary>
    public (Column Column, Order Order) Sorting { get; private set; }

    public Listed<GuildSnapInfo> Shown { get; private set; } = new();
    public GuildSnapInfo? Chosen { get; private set; }

    /// <summary>There is not one guild in the whole world.</summary>
    public bool Nobody => Text.Length == 0 && _all.None && !_loader.Asks;

    private int Level => game.Me.Level;

    private static bool CanJoin(GuildSnapInfo guild, int level) =>
        guild.MemberCount < guild.TotalMemberCount && level >= guild.JoinLevelLimit;

    public bool LevelTooLow(GuildSnapInfo guild) => Level < guild.JoinLevelLimit;

    public void Load() => _loader.Fetch(game.Client.BrowseGuildsAsync(Text), found =>
    {
        var (answer, reply) = found;
        _all = [.. reply?.Guilds ?? []];
        // That there is none may be said in the reply, or by refusing one.
        int result = reply?.Result ?? answer.Code;
        if (result is not (0 or SharedRules.NoGuildFound))
            game.Toast(game.Rules.Error(result, answer.ErrorParams));
        Sort();
    }, unheard: () =>
    {
        // What was there before stays, be it nothing.
        _all = [.. _all];
        Sort();
    });

    public void Search(string text)
    {
        Ask(text);
        Load();
    }

    /// <summary>All guilds again, in their usual order, from the next answer on.</summary>
    public void Forget()
    {
        (OnlyJoinable, Sorting) = (false, default);
        Ask("");
    }

    public void ShowOnlyJoinable(bool only)
    {
        OnlyJoinable = only;
        Sort();
    }

    /// <summary>The first press sorts down, the second up, the third as it was.</summary>
    public void SortBy(Column column)
    {
        Order order = Sorting.Column != column ? Order.Down : Sorting.Order == Order.Down ? Order.Up : Order.None;
        (Sorting, Chosen) = (order == Order.None ? default : (column, order), null);
        Sort();
    }

    public void Choose(GuildSnapInfo guild)
    {
        Chosen = guild;
        Version++;
    }

    /// <param name="done">What the player hears then, if not the usual.</param>
    public void Apply(string? done = null)
    {
        if (Chosen is not { } guild)
            return;
        done ??= guild.AutoAcceptApply ? null : RequestSent;
        _errand.Do(guild.Guid, () => game.Client.ApplyToGuildAsync(guild.Guid), done, () =>
        {
            if (guild.AutoAcceptApply)
                game.Get<GuildBook>().Refresh();
            Load();
        });
    }

    public void CancelApply()
    {
        if (Chosen is { } guild)
            game.Confirm(CancelApplyQuestion,
                () => game.Do(game.Client.ApplyToGuildsAsync([guild.Guid], cancel: true, batch: false), null, Load), Notice);
    }

    public void ApplyAll() => _errand.Run(this, async () =>
    {
        long[] guilds = [.. Shown.Where(guild => !guild.IsApplyed && CanJoin(guild, Level)).Select(guild => guild.Guid)];
        if (guilds.Length == 0)
            game.Toast(ApplySendFail);
        else
            await game.DoAsync(game.Client.ApplyToGuildsAsync(guilds, cancel: false, batch: true), ApplyAllSent, Load);
    });

    /// <summary>Applied to, open to everybody, or after an answer.</summary>
    private static int WayRank(GuildSnapInfo guild) => guild.IsApplyed ? 1 : guild.AutoAcceptApply ? 2 : 3;

    /// <summary>What was listed before stays until the answer comes.</summary>
    private void Ask(string text)
    {
        (Text, Chosen) = (text.Trim(), null);
        Sort();
    }

    private void Sort()
    {
        IEnumerable<GuildSnapInfo> guilds = _all.Where(guild => !OnlyJoinable || CanJoin(guild, Level));
        Func<GuildSnapInfo, long> key = Sorting.Column switch
        {
            Column.Level => guild => guild.Level,
            Column.MemberCount => guild => guild.MemberCount,
            Column.Activity => guild => guild.Activity,
            _ => guild => WayRank(guild),
        };
        Shown = !_all.Known ? new() : Sorting.Order switch
        {
            Order.Down => [.. guilds.OrderByDescending(key).ThenBy(guild => guild.Guid)],
            Order.Up => [.. guilds.OrderBy(key).ThenBy(guild => guild.Guid)],
            _ => [.. guilds.OrderBy(WayRank).ThenByDescending(guild => guild.Level).ThenByDescending(guild => guild.Activity)
                .ThenBy(guild => guild.Guid)],
        };
        Chosen = Shown.Find(guild => guild.Guid == Chosen?.Guid) ?? Shown.FirstOrDefault();
        Version++;
    }
}
