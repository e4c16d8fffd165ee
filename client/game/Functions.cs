namespace Vantor.Client.Game;

/// <summary>The functions that a player wins one after the other, by their numbers.</summary>
public static class Functions
{
    public const int Trade = 2, Auction = 4, SkillGrowth = 10, Cards = 15, PlayerInfo = 22, DailyActivity = 25, Bag = 26,
        Totems = 29, Friend = 45, MailNew = 47, AutoBattle = 56, Shop = 70, Menu = 97, TradeHistory = 201, CommonMount = 2701,
        NormalShop = 7001, PointShop = 7002;
}
