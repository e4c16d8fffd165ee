/*
 * Lets a player without a guild search, sort and filter guilds, look at one and apply. The state
 * lives in GuildSearch: the controls call its methods, these raise its Version, and the watcher in
 * Bind redraws list and card. Bind clears the search and wires the controls, and Shown loads the
 * guilds. The button for founding calls the action given to the constructor.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The guilds that one could join, and a closer look at one of them.</summary>
public sealed class GuildJoinPage(UiContext game, Action found) : UiPart<GuildChoiceView>
{
    /// <summary>An arrow that points up.</summary>
    private static readonly Vector2 Over = new(1, -1);

    private readonly GuildSearch _search = game.Get<GuildSearch>();

    protected override void Bind(GuildChoiceView view)
    {
        // The search lives outside this page and may still hold a text, filter or sorting, which
        // the fresh controls wouldn't show.
        _search.Forget();
        BindSearch(view);
        view.ApplyToAll.OnTap(_search.ApplyAll);
        // A lambda is needed because Apply has an optional parameter and so doesn't fit an action
        // without any.
        view.Apply.OnTap(() => _search.Apply());
        view.Withdraw.OnTap(_search.CancelApply);
        view.Report.OnTap(() => game.Toast(Wording.ComingSoon));
        view.Found.OnTap(found);
        view.OnlyJoinable.Changed(_search.ShowOnlyJoinable);
        for (int i = 0; i < view.Heads.Count; i++)
        {
            // The heads must stand in the order of the enum: head 0 sorts by Level, 1 by
            // MemberCount, 2 by Activity, 3 by Way. Being declared inside the loop, the variable
            // is a separate one for each head's handlers.
            GuildSearch.Column column = GuildSearch.Column.Level + i;
            GuildChoiceView.HeadsView head = view.Heads[i];
            head.Sort.OnTap(() => _search.SortBy(column));
            When(() => _search.Sorting, sorting =>
            {
                bool chosen = sorting.Column == column;
                head.Look.State(chosen ? 1 : 0);
                // The enum's numbers serve as the states of the view: 0 unsorted, 1 down, 2 up.
                // Reordering Order would change the pictures.
                head.Order.State(chosen ? (int)sorting.Order : 0);
                head.Sorted.Show(chosen);
                head.Arrow?.Object.Rect!.Scale = chosen && sorting.Order == GuildSearch.Order.Up ? Over : Vector2.One;
            });
        }
        // The player's level is watched too, because the card's choice between applying and "level
        // too low" depends on it.
        When(() => (_search.Version, game.Me.Level), () =>
        {
            int count = _search.Shown.Count;
            view.ListArea.Show(!_search.Nobody);
            view.Offer.Show(_search.Nobody);
            view.OfferArea.Show(_search.Nobody);
            view.Empty.Show(_search.Shown.None);
            view.EmptyArea.Show(_search.Shown.None);
            view.ApplyToAll.Show(count > 0);
            view.Card.Show(_search.Chosen is not null);
            view.OnlyJoinable?.SetQuietly(_search.OnlyJoinable);
            view.Guilds.Show(_search.Shown, ShowGuild);
            if (_search.Chosen is { } guild)
                ShowCard(view, guild);
        });
        // Back to the top only when text, sorting or filter change. Choosing a guild moves Version
        // as well, but must not make the list jump.
        When(() => (_search.Text, _search.Sorting, _search.OnlyJoinable), about => view.Guilds.ShowTopOf(about));
    }

    protected override void Shown() => _search.Load();

    private void BindSearch(GuildChoiceView view)
    {
        InputField? field = view.Words;
        field?.Limit = SharedRules.GuildNameMax;
        SearchBar.Bind(field, view.SearchArea.Search, view.SearchArea.Clear, _search.Search);
        field.Changed(text =>
        {
            // Emptying the field brings all guilds back without a press on search. The second test
            // spares a request when no search text was in effect.
            if (text.Length == 0 && _search.Text.Length > 0)
                _search.Search("");
        });
        view.Reset.OnTap(() =>
        {
            // Emptied quietly: while _search.Text is still set, the handler above would start a
            // search of its own beside the Load below.
            field?.SetQuietly("");
            _search.Forget();
            _search.Load();
            field?.Focus();
        });
    }

    /// <summary>
    /// Exactly one of three badges shows, and having applied wins: a guild applied to that also
    /// accepts everybody shows only Applied.
    /// </summary>
    private void ShowGuild(GuildView row, GuildSnapInfo guild)
    {
        row.Name.Quote(guild.Name);
        row.Level.Say($"{guild.Level}");
        row.Members.Say($"{guild.MemberCount}/{guild.TotalMemberCount}");
        row.Activity.Say(GuildRules.ActivityWord(guild.Activity));
        row.Applied.Show(guild.IsApplyed);
        row.Open.Show(!guild.IsApplyed && guild.AutoAcceptApply);
        row.Approval.Show(!guild.IsApplyed && !guild.AutoAcceptApply);
        row.Chosen.Fade(guild == _search.Chosen ? 1 : 0);
        row.Choose.OnTap(() => _search.Choose(guild));
        row.Emblem.Show(game, guild.Icon);
    }

    private void ShowCard(GuildChoiceView view, GuildSnapInfo guild)
    {
        view.Name.Quote(guild.Name);
        view.Level.Say($"Lv.{guild.Level}");
        view.Recruitment.Quote(guild.Announce);
        view.Prestige.Say(Wording.Number(guild.Reputation));
        view.LevelNeeded.Say($"Lv.{guild.JoinLevelLimit}");
        view.Joining.Say(GuildRules.JoiningWord(guild.AutoAcceptApply));
        view.Master.Quote(guild.LeaderName);
        view.Emblem.Show(game, guild.Icon);
        // A level too low hides both buttons, even if an application is pending; otherwise either
        // withdrawing or applying is offered, never both.
        bool low = _search.LevelTooLow(guild);
        view.LevelTooLow.Show(low);
        view.WithdrawArea.Show(!low && guild.IsApplyed);
        view.ApplyArea.Show(!low && !guild.IsApplyed);
    }
}
