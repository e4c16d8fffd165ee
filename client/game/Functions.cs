namespace Vantor.Client.Game;

/// <summary>The functions that a player wins one after the other, by their numbers.</summary>
public static class Functions
{
    public const int Trade = 2, Auction = 4, SkillGrowth = 10, Party = 12, Guild = 13, Cards = 15, PlayerInfo = 22,
        DailyActivity = 25, Bag = 26, Mounts = 27, Emblems = 28, Totems = 29, Wardrobe = 32, Friend = 45, MailNew = 47,
        AutoBattle = 56, Quests = 58, Shop = 70, Menu = 97, TradeHistory = 201, CommonMount = 2701, Raffle = 3303,
        NormalShop = 7001, PointShop = 7002, Character = 630322;
}
