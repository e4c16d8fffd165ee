/*
 * Hands over the gifts of the letters a player names. It gathers the gifts of each letter that
 * still fits, marks those letters as taken and gives everything in one go at the end.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Taking what letters enclose.</summary>
public static class LetterRequests
{
    private const int Most = 200;

    public static void Offer(RequestTable table) => table.Ask<ClaimMailReq>(MessageId.ClaimMail, Claim);

    private static int Claim(Player player, ClaimMailReq request)
    {
        HashSet<string> ids = [.. request.MailUid.Take(Most)];
        Letter[] named = [.. player.Character.LettersNow().Where(letter => ids.Contains(letter.Id))];
        // The time of some may just have run out.
        if (named.Length == 0)
            return Refusal.Gone;
        Gift[] gifts = [];
        int refusal = 0;
        foreach (Letter letter in named.Where(letter => letter.HoldsGifts))
        {
            // Each letter is tried together with those already accepted, since two may fit singly
            // but not both. If A fits, B doesn't and C does, A and C are given, B stays untaken,
            // and the answer is still BagFull.
            Gift[] all = [.. gifts, .. letter.Gifts];
            if (!player.Bag.Fits(all))
            {
                // A smaller parcel may still fit.
                refusal = Refusal.BagFull;
                continue;
            }
            letter.Taken = letter.Read = true;
            gifts = all;
        }
        if (gifts.Length > 0)
            player.Give(gifts);
        return refusal;
    }
}
