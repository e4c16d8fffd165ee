using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Taking what letters enclose.</summary>
public static class LetterRequests
{
    public static void Offer(RequestTable table) => table.Ask<ClaimMailReq>(MessageId.ClaimMail, (player, request) =>
    {
        foreach (string id in request.MailUid.Take(200))
        {
            if (player.Character.Letters.Find(letter => letter.Id == id) is not { Taken: false } letter)
                continue;
            if (!player.Fits(letter.Gifts))
                return Refusal.BagFull;
            letter.Taken = letter.Read = true;
            player.Give(letter.Gifts);
        }
        return 0;
    });
}
