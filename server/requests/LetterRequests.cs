using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Taking what letters enclose.</summary>
public static class LetterRequests
{
    private const int Most = 200;

    public static void Offer(RequestTable table) => table.Ask<ClaimMailReq>(MessageId.ClaimMail, (player, request) =>
    {
        List<Letter> letters = player.Character.LettersNow();
        Letter?[] named = [.. request.MailUid.Take(Most).Distinct().Select(id => letters.Find(letter => letter.Id == id))];
        if (named.Length == 0 || named.Contains(null))
            return Refusal.Gone;
        int refusal = 0;
        foreach (Letter letter in named.OfType<Letter>().Where(letter => letter.HoldsGifts))
        {
            if (!player.Bag.Fits(letter.Gifts))
            {
                // A smaller parcel may still fit.
                refusal = Refusal.BagFull;
                continue;
            }
            letter.Taken = letter.Read = true;
            player.Give(letter.Gifts);
        }
        return refusal;
    });
}
