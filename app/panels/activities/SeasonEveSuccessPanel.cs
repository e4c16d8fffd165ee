using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What was given for a movement well played. It collects from the moment when the tune is sent.</summary>
public sealed class SeasonEveSuccessPanel : UiPanel
{
    private readonly UiContext _game;
    private readonly List<ItemBaseInfo> _rewards = [];

    public SeasonEveSuccessPanel(UiContext game) : base("ui_sys_season_eveplay_performsuccesspanel", UiLayer.Popup)
    {
        _game = game;
        game.News.Listen(MessageId.Reward, OnReward);
    }

    public void StopCollecting() => _game.News.Unlisten(MessageId.Reward, OnReward);

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        When(() => _rewards.Count, () => view.Loop(0).Show("ui_com_itemnullnewwidget_s", _rewards, ShowReward));
    }

    protected override void Closed() => StopCollecting();

    private void ShowReward(UiView view, ItemBaseInfo reward)
    {
        ItemCell cell = ItemCell.In(view, view.RootRect, ItemCell.Middle, fills: true);
        cell.Show(_game.Rules.Item(reward.ItemEntry), reward.Stack);
        cell.ShowPicture(_game.Rules.IconOf(reward.ItemEntry));
    }

    private void OnReward(ClientEvent e) =>
        _rewards.AddRange(Proto.Decode<GetRewardNotify>(e.Body).Rewards.Where(reward => reward.ItemEntry != 0));
}
