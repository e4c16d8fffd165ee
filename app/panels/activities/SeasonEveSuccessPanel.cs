/*
 * Gathers reward notices from its construction on and lists them in a popup. The list may fill
 * before or after opening, since Bind watches its count. Listening ends when the panel closes, or
 * through StopCollecting when it is not opened at all.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What was given for a movement well played. It collects from the moment when the tune is sent.</summary>
public sealed class SeasonEveSuccessPanel : UiPanel<SongRewardWindowView>
{
    private readonly UiContext _game;
    private readonly List<ItemBaseInfo> _rewards = [];

    public SeasonEveSuccessPanel(UiContext game) : base(UiLayer.Popup)
    {
        _game = game;
        game.News.Listen(MessageId.Reward, OnReward);
    }

    public void StopCollecting() => _game.News.Unlisten(MessageId.Reward, OnReward);

    protected override void Bind(SongRewardWindowView view)
    {
        view.Close.OnTap(Close);
        When(() => _rewards.Count, () => view.Rewards.Show(_rewards, ShowReward));
    }

    protected override void Closed() => StopCollecting();

    private void ShowReward(GiftPlaceView cell, ItemBaseInfo reward)
    {
        ThingView thing = cell.SeasonGift.Thing;
        thing.Show(_game.Rules.Item(reward.ItemEntry), reward.Stack);
        thing.Icon.Picture(_game.Rules.IconOf(reward.ItemEntry));
    }

    /// <summary>
    /// Several notices add up in one list; entries without an item are left out.
    /// </summary>
    private void OnReward(ClientEvent e) =>
        _rewards.AddRange(Proto.Decode<GetRewardNotify>(e.Body).Rewards.Where(reward => reward.ItemEntry != 0));
}
