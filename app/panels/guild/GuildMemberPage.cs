using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Who belongs to the guild, and the ways in and out of it.</summary>
public sealed class GuildMemberPage(UiContext game) : UiPart("ui_sys_guild_memberwidget")
{
    private const string Online = "Online", Offline = "Offline";

    private static readonly Color Here = new(0.31f, 0.6f, 0.29f);

    private readonly GuildBook _book = game.Get<GuildBook>();

    /// <summary>How the screen writes of whoever is away.</summary>
    private Color? _away;

    protected override void Bind(UiView view)
    {
        if (view.Fill(view.Rect(0), "ui_sys_guild_member_infowidget") is { } list)
            BindList(list);
    }

    private void BindList(UiView view)
    {
        InputField? search = view.Nested(view.Rect(1))?.Find("*_TInputField").Field();
        if (search is not null)
            search.Limit = GuildRules.SearchLimit;
        view.Button(2).OnTap(() => _book.Invite());
        view.Button(5).OnTap(() => _book.Leave());
        When(() => (game.World.Social.Version, search?.Text), _ =>
        {
            int members = _book.Guild?.MemberInfo.Count ?? 0;
            view.Text(6).Say($"{members}");
            view.Text(7).Say($"{_book.Guild?.MaxMemberCount ?? 0}");
            view.Text(8).Say($"{_book.Guild?.MemberInfo.Count(GuildBook.IsOnline) ?? 0}");
            view.Text(9).Say($"{members}");
            view.Loop(0).Show("ui_sys_guild_member_info_listwidget", _book.Members(search?.Text ?? ""), ShowMember);
        });
        When(() => search?.Text, about => view.Loop(0)?.ShowTopOf(about));
    }

    private void ShowMember(UiView row, GuildMemberInfo member)
    {
        row.Text(0).Quote(member.Name);
        row.Text(1).Say(GuildRules.PositionName(member.Official));
        row.Text(2).Say(game.Rules.Job(member.Career)?.Name);
        row.Text(3).Say($"{member.Level}");
        row.Text(4).Say($"{member.BaseActivity}");
        row.Text(5).Say($"{member.HistoryContribute}");
        _away ??= row.Text(6)?.Color;
        row.Text(6)?.Color = GuildBook.IsOnline(member) ? Here : _away!.Value;
        row.Text(6).Say(GuildBook.IsOnline(member) ? Online
            : member.OfflineTime == 0 ? Offline
            : Durations.Ago(Wording.NowSeconds - GuildRules.Seconds(member.OfflineTime)));
        Avatar.Show(row.Nested(row.Rect(0)), game, member.Career, (int)member.Level);
    }
}
