using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What was won. The best prizes turn up one after the other.</summary>
public sealed class LotteryGetPanel(UiContext game, LotteryResp won) : UiPanel("ui_sys_lotterygetpanel", UiLayer.Popup)
{
    private const string Entry = "UI_Sys_LotteryGetPanel";
    private const int MaxPoolId = 20103, Both = 0, PremiumOnly = 1, GeneralOnly = 2;
    private const double CardDelay = 0.35, CardStep = 0.034;

    /// <summary>Pictures for cards that are larger than the thing's own.</summary>
    private static readonly Dictionary<int, string> BigPictures = new() { [1250718] = "lottery_icon_02" };

    private readonly LotteryState _lottery = game.Get<LotteryState>();
    private readonly List<(SceneObject Card, double At)> _reveal = [];
    private readonly double _openedAt = game.Clock.Real;

    /// <summary>Draws, and shows what comes in place of what came before.</summary>
    public static void Draw(UiContext game, ELotteryPoolType size) => game.Get<LotteryState>().Draw(size,
        () => game.Ui.Find<LotteryGetPanel>()?.Close(), prizes => game.Open(new LotteryGetPanel(game, prizes) { Name = Entry }));

    protected override void Bind(UiView view)
    {
        view.Find("BlackBG_I").OnTap(Close);
        if (view.Container("LotteryGetWidget_RTransform") is not { } box)
            return;
        foreach (int way in (ReadOnlySpan<int>)[0, 1, 3])
            box.Button(way).OnTap(Close);
        box.Button(2).OnTap(() => Draw(game, won.Type));
        var (item, count) = _lottery.Mode(won.Type) ?? (0, 1);
        box.Text(2).Say($"Draw {count} More Times");
        box.Text(1).Say($"x{count}");
        box.Image(0).Portrait(game.Rules.Item(item)?.Icon);
        When(() => _lottery.Version, () =>
        {
            LotteryParts.Switches(box, _lottery);
            LotteryParts.Counts(box.Text(3), box.Text(0), _lottery);
            LotteryParts.Coins(box.Rect(1), _lottery, game);
        });
        ShowPrizes(box);
    }

    protected override void Update()
    {
        for (int i = _reveal.Count - 1; i >= 0; i--)
        {
            if (_reveal[i].At > game.Clock.Real)
                continue;
            _reveal[i].Card.Show(true);
            _reveal.RemoveAt(i);
        }
    }

    private void ShowPrizes(UiView box)
    {
        HashSet<long> best = _lottery.GuaranteedItems;
        box.Extra<Label>("PrizeNames").Say(string.Join(", ", won.ItemList
            .GroupBy(prize => prize.ItemId, prize => (long)prize.ItemCount)
            .Select(kind => (Name: game.Rules.NameOf(kind.Key), Count: kind.Sum()))
            .Select(kind => kind.Count > 1 ? $"{kind.Count}\u00A0×\u00A0{kind.Name}" : kind.Name)));
        ILookup<bool, LotteryItemData> prizes = won.ItemList.ToLookup(prize => best.Contains(prize.ItemId));
        LotteryItemData[] special = [.. prizes[true]], general = [.. prizes[false]];
        box.Rect(7).Show(special.Length > 0 && general.Length > 0);
        box.GraphicSwitch(0).State(special.Length == 0 ? GeneralOnly : general.Length == 0 ? PremiumOnly : Both);
        UiLoopList? rest = box.Loop(special.Length == 0 ? 2 : 1);
        if (special.Length == 0 && rest?.Centred == true)
            Fit(rest, general.Length);
        rest.Show("ui_com_itemnewwidget_s", general, (cell, prize) =>
        {
            ItemCell shown = ItemCell.Of(cell);
            ItemRow? item = game.Rules.Item(prize.ItemId);
            shown.Show(item, prize.ItemCount);
            shown.Explain(game, item);
        });
        box.Loop(0).Show("ui_sys_lotteryawardwidget", special, ShowAward);
    }

    /// <summary>Where they stand in the middle of free room, they are the larger the fewer there are.</summary>
    private static void Fit(UiLoopList list, int count)
    {
        LayoutRect place = list.Object.Rect!;
        var (beside, scale) = count switch { 1 => (1, 2f), <= 10 => (5, 1.4f), _ => (10, 1f) };
        place.SetSize(0, beside * (list.Cell.X + list.Spacing.X));
        place.Scale = new Vector2(scale);
    }

    private void ShowAward(UiView card, LotteryItemData prize, int index)
    {
        bool shines = prize.PoolId == MaxPoolId;
        card.Raw(0).Show(!shines);
        card.Raw(1).Show(shines);
        card.Text(0).Say(Wording.Number(prize.ItemCount));
        card.Image(0).Picture(BigPictures.GetValueOrDefault(prize.ItemId) ?? game.Rules.Item(prize.ItemId)?.Icon);
        ItemCell.Explain(card.Root, game, game.Rules.Item(prize.ItemId));
        card.Show(false);
        _reveal.Add((card.Root, _openedAt + CardDelay + index * CardStep));
    }
}
