/*
 * Gives the refusals of a request fixed numbers, mostly grouped by hundreds, so that a number
 * alone is enough to find the text shown for it.
 */
namespace Vantor.Client.Game;

/// <summary>Why a request is refused. The game has a text for each of these numbers.</summary>
public static class Refusal
{
    public const int NameTaken = 2, NameCharacters = 31, NameLength = 32, TooManyCharacters = 33;
    public const int NotHere = 101, TooFar = 102, NotYet = 103, NoSpirit = 104, WhenDead = 105, Gone = 106, UnknownSkill = 107,
        NoTarget = 108, SkillFirst = 109;
    public const int NeedMore = 201, BagFull = 202, NeedLevel = 203, NotOwned = 204, NotUsable = 205, SoldOut = 206,
        NoPoints = 207, Locked = 208, EmptyHand = 209, BestAlready = 210, NotHungry = 211, NeedsWater = 212,
        MoreStones = 213;
    public const int QuestNotReady = 301, NoQuest = 302, QuestStays = 303, JobNotReady = 304, OnFoot = 305,
        NotBack = 306, StillNeeded = 307;
    public const int InParty = 401, PartyFull = 402, OnlyLeader = 403, Nobody = 404, Busy = 405, Away = 406, Asked = 407,
        SaidNo = 408;
    public const int NoRiding = 501, NoMount = 502, OwnMount = 503;
    /// <summary>
    /// The numbers jump from 607 to 611, so the place of a name in this list does not tell its
    /// number.
    /// </summary>
    public const int StallsTaken = 601, WrongPrice = 602, TooFew = 603, OwnOffer = 604, NotForSale = 605, TooDear = 606,
        LettersFull = 607,
        BidTooLow = 611, HighestBid = 612;
    /// <summary>
    /// OnlyDigits is 10015 while its neighbours run from 701 to 707, so dividing a number by a
    /// hundred does not always give its group.
    /// </summary>
    public const int InGuild = 701, GuildFull = 702, NoGuild = 703, GuildNameTaken = 704, GuildName = 705, OtherInGuild = 706,
        GuildLevel = 707, OnlyDigits = 10015;
    public const int WrongNote = 801, StoneTired = 802, NotThirsty = 803, Elsewhere = 804, NotPlayed = 805, TooEarly = 806;
    public const int Unknown = 900;
}
