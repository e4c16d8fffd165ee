using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Letters: to read, to mark, to throw away. Their gifts are taken in the world.</summary>
public sealed class LetterService(World world, ServiceGate gate)
{
    /// <summary>Games ask for other kinds, too, which nobody writes here.</summary>
    private const int Own = 1;

    public void Offer(Dictionary<string, Func<GateLink, object?, object?>> methods)
    {
        world.LetterCame += Announce;
        world.Came += player =>
        {
            // One is enough: whoever looks finds the others beside it.
            if (player.Character.LettersNow().Exists(letter => !letter.IsDone))
                Announce(player);
        };
        methods["MailService.getUserMailList"] = (link, argument) =>
        {
            List<Letter> letters = GameClient.Long(MiniPack.Get(argument, "MailType")) == Own ? LettersOf(link) : [];
            // The latest ones, but none that is done with may hide a gift.
            return new Dictionary<string, object?>
            {
                ["MailList"] = letters.OrderByDescending(letter => (letter.HoldsGifts, letter.Sent)).Take(Character.MostLetters)
                    .OrderByDescending(letter => letter.Sent).Select(Describe).ToArray(),
            };
        };
        methods["MailService.setMailHaveRead"] = (link, argument) =>
        {
            if (argument is object?[] { Length: > 1 } values
                && LettersOf(link).Find(letter => letter.Id == values[1] as string) is { } letter)
                letter.Read = true;
            return new Dictionary<string, object?>();
        };
        methods["MailService.deleteMail"] = (link, argument) =>
        {
            List<Letter> letters = LettersOf(link);
            HashSet<string> ids = [.. (MiniPack.Get(argument, "MailIds") as object?[] ?? []).OfType<string>()];
            // All or none: whoever hears yes has none of them any more. The second tap of two finds nothing, and that is right.
            if (letters.Exists(letter => letter.HoldsGifts && ids.Contains(letter.Id)))
                return ServiceGate.Refused("That letter can't be thrown away.");
            letters.RemoveAll(letter => ids.Contains(letter.Id));
            return ServiceGate.Done;
        };
    }

    private void Announce(Player player) =>
        gate.Push(player.Link.Account!, "MailService", "newMailNotice", Array.Empty<object?>());

    private List<Letter> LettersOf(GateLink link) => world.CharacterOf(link.Account!)?.LettersNow() ?? [];

    private static object? Describe(Letter letter) => new Dictionary<string, object?>
    {
        ["MailId"] = letter.Id,
        ["Title"] = letter.Title,
        ["SrcName"] = letter.From,
        ["Content"] = letter.Text,
        ["CreatedTime"] = letter.Sent,
        ["RemoveTime"] = letter.Until,
        ["MailType"] = Own,
        ["Params"] = new Dictionary<string, object?>
        {
            ["haveRead"] = letter.Read,
            ["giftReceived"] = letter.Taken,
            ["cfg_id"] = letter.Template,
            ["items"] = new MailItemList { Items = { letter.Gifts.Select(Describe) } }.ToByteArray(),
        },
    };

    private static ItemBaseInfo Describe(Gift gift) => new() { ItemEntry = gift.Item, Stack = gift.Count };
}
