using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The guilds that one could join, and a closer look at one of them.</summary>
public sealed class GuildJoinPage(UiContext game, Action found) : UiPart("ui_sys_guild_joinwidget")
{
    /// <summary>An arrow that points up.</summary>
    private static readonly Vector2 Over = new(1, -1);

    private static readonly (GuildSearch.Column Column, int Rect)[] Heads =
    [
        (GuildSearch.Column.Level, 3), (GuildSearch.Column.MemberCount, 4), (GuildSearch.Column.Activity, 5),
        (GuildSearch.Column.Way, 6),
    ];

    private readonly GuildSearch _search = game.Get<GuildSearch>();

    protected override void Bind(UiView view)
    {
        _search.Forget();
        BindSearch(view);
        view.Button(0).OnTap(_search.ApplyAll);
        view.Button(5).OnTap(() => _search.Apply());
        view.Button(6).OnTap(_search.CancelApply);
        view.Extra("btn", 7).OnTap(() => game.Toast(GuildWords.UnOpened));
        view.Button(8).OnTap(found);
        view.Toggle(0).Changed(_search.ShowOnlyJoinable);
        foreach (var (column, rect) in Heads)
        {
            UiView? head = view.Nested(view.Rect(rect));
            head?.Button(0).OnTap(() => _search.SortBy(column));
            When(() => _search.Sorting, sorting =>
            {
                bool chosen = sorting.Column == column;
                head?.GraphicSwitch(0).State(chosen ? 1 : 0);
                head?.GraphicSwitch(1).State(chosen ? (int)sorting.Order : 0);
                head?.Image(0).Show(chosen);
                head?.Image(2)?.Object.Rect!.Scale = chosen && sorting.Order == GuildSearch.Order.Up ? Over : Vector2.One;
            });
        }
        When(() => (_search.Version, game.Me.Level), _ =>
        {
            int count = _search.Shown.Count;
            view.Rect(0).Show(!_search.Nobody);
            view.Rect(14).Show(_search.Nobody);
            view.Find("Pan_Create").Show(_search.Nobody);
            view.Rect(7).Show(_search.Shown.None);
            view.Find("Pan_Null").Show(_search.Shown.None);
            view.Button(0).Show(count > 0);
            view.Find("Pan_GuildInFo").Show(_search.Chosen is not null);
            view.Toggle(0)?.SetQuietly(_search.OnlyJoinable);
            view.Loop(0).Show("ui_sys_guild_joinitemwidget", _search.Shown, ShowGuild);
            if (_search.Chosen is { } guild)
                ShowCard(view, guild);
        });
        When(() => (_search.Text, _search.Sorting, _search.OnlyJoinable), about => view.Loop(0)?.ShowTopOf(about));
    }

    protected override void Shown() => _search.Load();

    private void BindSearch(UiView view)
    {
        UiView? bar = view.Nested(view.Rect(1));
        InputField? field = view.Find("SearchTip_TInputField").Field();
        if (field is not null)
            field.Limit = SharedRules.GuildNameMax;
        SearchBar.Bind(field, bar?.Find("Search_Btn"), bar?.Extra("Clear_Btn"), _search.Search);
        field.Changed(text =>
        {
            if (text.Length == 0 && _search.Text.Length > 0)
                _search.Search("");
        });
        view.Button(1).OnTap(() =>
        {
            field?.SetQuietly("");
            _search.Forget();
            _search.Load();
            field?.Focus();
        });
    }

    private void ShowGuild(UiView row, GuildSnapInfo guild)
    {
        row.Text(0).Quote(guild.Name);
        row.Text(2).Say($"{guild.Level}");
        row.Text(3).Say($"{guild.MemberCount}/{guild.TotalMemberCount}");
        row.Text(4).Say(GuildRules.ActivityWord(guild.Activity));
        row.Find("Pic_Apply").Show(guild.IsApplyed);
        row.Find("Txt_NoNeed").Show(!guild.IsApplyed && guild.AutoAcceptApply);
        row.Find("Txt_Nend").Show(!guild.IsApplyed && !guild.AutoAcceptApply);
        row.Find<Picture>("Pic_Select").Fade(guild == _search.Chosen ? 1 : 0);
        row.Button(0).OnTap(() => _search.Choose(guild));
        GuildUi.Flag(row.Nested(row.Rect(1)), game, guild.Icon);
    }

    private void ShowCard(UiView view, GuildSnapInfo guild)
    {
        view.Text(1).Quote(guild.Name);
        view.Text(2).Say($"Lv.{guild.Level}");
        view.Text(4).Quote(guild.Announce);
        view.Text(5).Say(Wording.Number(guild.Reputation));
        view.Text(6).Say($"Lv.{guild.JoinLevelLimit}");
        view.Text(7).Say(GuildWords.Way(guild.AutoAcceptApply));
        view.Text(8).Quote(guild.LeaderName);
        GuildUi.Flag(view.Nested(view.Rect(11)), game, guild.Icon);
        bool low = _search.LevelTooLow(guild);
        view.Find("Txt_Unsatisfied").Show(low);
        view.Find("Pan_Cancel").Show(!low && guild.IsApplyed);
        view.Find("Pan_Apply").Show(!low && !guild.IsApplyed);
    }
}
