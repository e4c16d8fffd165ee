/*
 * Draws the player's own guild. GuildHomePage is visible only while GuildBook.Guild is there, and
 * puts a GuildCard into its place. The card redraws when game.World.Social.Version moves and reads
 * the guild from GuildBook each time, so it keeps no copy that could grow old.
 */
using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The own guild, once all is known of it.</summary>
public sealed class GuildHomePage(UiContext game) : UiPart<GuildHomeView>
{
    protected override void Bind(GuildHomeView view)
    {
        GuildFrontView front = view.Front;
        ShowWhile(() => game.Get<GuildBook>().Guild is not null, front.View?.RootRect);
        Add(front.CardPlace, new GuildCard(game));
    }
}

/// <summary>A guild's emblem, its notice, its master, and what it has.</summary>
public sealed class GuildCard(UiContext game) : UiPart<GuildCardView>
{
    private const string Copied = "Copied";

    private readonly GuildBook _book = game.Get<GuildBook>();
    private InputField? _notice;

    protected override void Bind(GuildCardView view)
    {
        _notice = view.NoticeArea.Notice?.Object.Field();
        // The input field serves only to display the notice here: it takes no input and breaks
        // long lines.
        if (_notice is not null)
            (_notice.Interactable, _notice.Wraps) = (false, true);
        view.CopyNumber.OnTap(() =>
        {
            // The guild is read at the tap and not at binding, so the number copied is that of the
            // current guild. Without one the tap does nothing.
            if (_book.Guild is not { } guild)
                return;
            game.Ui.Copy(guild.ShortUid.ToString(CultureInfo.InvariantCulture));
            game.Toast(Copied);
        });
        view.Report.OnTap(() => game.Toast(Wording.ComingSoon));
        When(() => game.World.Social.Version, () =>
        {
            // With no guild the card keeps its last content; the page around it is hidden
            // meanwhile.
            if (_book.Guild is { } guild)
                Show(view, guild);
        });
    }

    private void Show(GuildCardView view, GuildFullInfoNtf guild)
    {
        // An empty record stands in for missing resources, so that prestige and the four stores
        // can be drawn without further tests.
        GuildResource has = guild.Resource ?? new GuildResource();
        // Null if no member holds the master's position. The name is then drawn from null, and the
        // face is left as it is.
        GuildMemberInfo? master = guild.MemberInfo.FirstOrDefault(member => member.Official == GuildRules.MasterPosition);
        view.Name.Quote(guild.Name);
        view.Level.Say($"Lv.{guild.Level}");
        view.Number.Say(guild.ShortUid.ToString(CultureInfo.InvariantCulture));
        view.Prestige.Say(Wording.Number(has.Reputation));
        view.Members.Say($"{guild.MemberInfo.Count}/{guild.MaxMemberCount}");
        view.Joining.Say(GuildRules.JoiningWord(guild.AutoAcceptApply));
        view.Master.Quote(master?.Name);
        // NoticeOf picks the notice, then the announcement, then the default text, whichever is
        // first not empty.
        _notice?.SetQuietly(GuildBook.NoticeOf(guild));
        view.Activity.Picture(GuildRules.ActivityIcon(guild));
        view.Emblem.Show(game, guild.IconInfo);
        if (master is not null)
            view.MasterFace.Show(game, master.Career, (int)master.Level);
        Store(view.Funds, view.FundsIcon, SharedRules.GuildFunds, has.Money);
        Store(view.Contribution, view.ContributionIcon, SharedRules.GuildContribution, has.Contribute);
        Store(view.Supplies, view.SuppliesIcon, SharedRules.GuildSupplies, has.Materials);
        Store(view.AuctionGoods, view.AuctionGoodsIcon, SharedRules.GuildAuctionGoods, has.AuctionMaterials);
    }

    /// <summary>
    /// Draws one amount beside the icon of the item it is counted in; it saves nothing. An item
    /// that the rules don't know gives a null icon.
    /// </summary>
    private void Store(Label? text, Picture? icon, int item, long amount)
    {
        text.Say(Wording.Number(amount));
        icon.Portrait(game.Rules.Item(item)?.Icon);
    }
}
