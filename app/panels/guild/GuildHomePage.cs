using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The own guild: its emblem, its notice, its master, and what it has.</summary>
public sealed class GuildHomePage(UiContext game) : UiPart("ui_sys_guild_alreadyjoinedwidget")
{
    private const string Copied = "Copied";

    private readonly GuildBook _book = game.Get<GuildBook>();
    private InputField? _notice;

    protected override void Bind(UiView view)
    {
        ShowWhile(() => _book.Guild is not null, view.Rect(0));
        UiView? front = view.Fill(view.Rect(0), "ui_sys_guild_frontpagewidget");
        if (view.Add(front?.Rect(5), "ui_sys_guild_frontpageinformationwidget") is { } card)
            BindCard(card);
    }

    private void BindCard(UiView view)
    {
        _notice = view.Nested(view.WidgetSlot(0))?.Node("img", 0).Field();
        if (_notice is not null)
            (_notice.Interactable, _notice.Wraps) = (false, true);
        view.Button(1).OnTap(() =>
        {
            if (_book.Guild is not { } guild)
                return;
            game.Ui.Copy(guild.ShortUid.ToString(CultureInfo.InvariantCulture));
            game.Toast(Copied);
        });
        view.Extra("btn", 8).OnTap(() => game.Toast(GuildWords.UnOpened));
        When(() => game.World.Social.Version, () =>
        {
            if (_book.Guild is { } guild)
                Render(view, guild);
        });
    }

    private void Render(UiView view, GuildFullInfoNtf guild)
    {
        GuildResource has = guild.Resource ?? new GuildResource();
        GuildMemberInfo? master = guild.MemberInfo.FirstOrDefault(member => member.Official == GuildRules.MasterPosition);
        view.Text(0).Quote(guild.Name);
        view.Text(1).Say($"Lv.{guild.Level}");
        view.Text(3).Say(guild.ShortUid.ToString(CultureInfo.InvariantCulture));
        view.Text(4).Say(Wording.Number(has.Reputation));
        view.Text(5).Say($"{guild.MemberInfo.Count}/{guild.MaxMemberCount}");
        view.Text(6).Say(GuildWords.Way(guild.AutoAcceptApply));
        view.Text(11).Quote(master?.Name);
        _notice?.SetQuietly(GuildBook.NoticeOf(guild));
        view.Image(1).Picture(GuildRules.ActivityIcon(guild));
        GuildUi.Flag(view.Nested(view.Rect(1)), game, guild.IconInfo);
        if (master is not null)
            Avatar.Show(view.Nested(view.Rect(2)), game, master.Career, (int)master.Level);
        foreach (var (text, image, item, amount) in new[]
        {
            (7, 2, GuildRules.FundsItem, has.Money), (8, 3, GuildRules.ContributeItem, has.Contribute),
            (9, 4, GuildRules.MaterialsItem, has.Materials), (10, 5, GuildRules.AuctionMaterialsItem, has.AuctionMaterials),
        })
        {
            view.Text(text).Say(Wording.Number(amount));
            view.Image(image).Portrait(game.Rules.Item(item)?.Icon);
        }
    }
}
