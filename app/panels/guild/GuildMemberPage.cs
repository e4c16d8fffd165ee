/*
 * Lists the guild's members as the search field narrows them, above counts of the whole guild, and
 * leaves inviting and leaving to GuildBook. One watcher redraws it all when the guild's data or
 * the search text changes; another returns to the top when the text changes.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Who belongs to the guild, and the ways in and out of it.</summary>
public sealed class GuildMemberPage(UiContext game) : UiPart<GuildMembersView>
{
    private const string Online = "Online", Offline = "Offline";

    private static readonly Color Here = new(0.31f, 0.6f, 0.29f);

    private readonly GuildBook _book = game.Get<GuildBook>();

    /// <summary>How the screen writes of whoever is away.</summary>
    private Color? _away;

    protected override void Bind(GuildMembersView view)
    {
        MemberListView list = view.MemberList;
        InputField? search = list.SearchArea.Words;
        search?.Limit = GuildRules.SearchLimit;
        list.Invite.OnTap(() => _book.Invite());
        list.Leave.OnTap(() => _book.Leave());
        When(() => (game.World.Social.Version, search?.Text), () =>
        {
            // Counts ignore the search: with 30 members and 2 matches this stays 30. Before the
            // guild's data has come it is 0.
            int members = _book.Guild?.MemberInfo.Count ?? 0;
            list.Count.Say($"{members}");
            list.Room.Say($"{_book.Guild?.MaxMemberCount ?? 0}");
            list.Online.Say($"{_book.Guild?.MemberInfo.Count(GuildBook.IsOnline) ?? 0}");
            list.OnlineOf.Say($"{members}");
            list.Members.Show(_book.Members(search?.Text ?? ""), ShowMember);
        });
        When(() => search?.Text, about => list.Members.ShowTopOf(about));
    }

    private void ShowMember(MemberView row, GuildMemberInfo member)
    {
        row.Name.Quote(member.Name);
        row.Rank.Say(GuildRules.PositionName(member.Official));
        row.JobName.Say(game.Rules.Job(member.Career)?.Name);
        row.Level.Say($"{member.Level}");
        row.Activity.Say($"{member.BaseActivity}");
        row.Contribution.Say($"{member.HistoryContribute}");
        // Read from the first row before any row is coloured. Taken later, it could be the green
        // of somebody online.
        _away ??= row.LastSeen?.Color;
        // Where LastSeen exists, the line above has set _away, so the value is there.
        row.LastSeen?.Color = GuildBook.IsOnline(member) ? Here : _away!.Value;
        // Negative is online, 0 is offline without a known time, and anything else is turned into
        // seconds and told as time gone by.
        row.LastSeen.Say(GuildBook.IsOnline(member) ? Online
            : member.OfflineTime == 0 ? Offline
            : Durations.Ago(Wording.NowSeconds - GuildRules.Seconds(member.OfflineTime)));
        row.Face.Show(game, member.Career, (int)member.Level);
    }
}
