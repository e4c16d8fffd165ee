using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Letters: to read, to mark, to throw away. Their gifts are taken in the world.</summary>
public sealed class LetterService(World world, ServiceGate gate)
{
    private const int KeptDays = 30;

    public void Offer(Dictionary<string, Func<GateLink, object?, object?>> methods)
    {
        world.LetterCame += player => gate.Push(player.Link.Account!, "MailService", "newMailNotice", Array.Empty<object?>());
        methods["MailService.getUserMailList"] = (link, argument) =>
        {
            List<Letter> letters = GameClient.Long(MiniPack.Get(argument, "MailType")) == 1 && world.CharacterOf(link.Account!) is { } character ? character.Letters : [];
            letters.RemoveAll(letter => GoesAt(letter) < DateTimeOffset.UtcNow.ToUnixTimeSeconds());
            return new Dictionary<string, object?> { ["MailList"] = letters.OrderByDescending(letter => letter.Sent).Select(Describe).ToArray() };
        };
        methods["MailService.setMailHaveRead"] = (link, argument) =>
        {
            if (argument is object?[] { Length: > 1 } values && world.CharacterOf(link.Account!) is { } character
                && character.Letters.Find(letter => letter.Id == values[1] as string) is { } letter)
            {
                letter.Read = true;
                world.Store.Keep(character);
            }
            return new Dictionary<string, object?>();
        };
        methods["MailService.deleteMail"] = (link, argument) =>
        {
            if (world.CharacterOf(link.Account!) is not { } character)
                return ServiceGate.Refused("no character");
            foreach (object? id in MiniPack.Get(argument, "MailIds") as object?[] ?? [])
                character.Letters.RemoveAll(letter => letter.Id == id as string && (letter.Taken || letter.Gifts.Length == 0));
            world.Store.Keep(character);
            return ServiceGate.Done;
        };
    }

    private static long GoesAt(Letter letter) => letter.Sent + KeptDays * 86400L;

    private static object? Describe(Letter letter) => new Dictionary<string, object?>
    {
        ["MailId"] = letter.Id,
        ["Title"] = letter.Title,
        ["SrcName"] = letter.From,
        ["Content"] = letter.Text,
        ["CreatedTime"] = letter.Sent,
        ["RemoveTime"] = GoesAt(letter),
        ["MailType"] = 1,
        ["Params"] = new Dictionary<string, object?>
        {
            ["haveRead"] = letter.Read,
            ["giftReceived"] = letter.Taken,
            ["cfg_id"] = letter.Template,
            ["items"] = new MailItemList { Items = { letter.Gifts.Select(gift => new ItemBaseInfo { ItemEntry = gift[0], Stack = gift[1] }) } }.ToByteArray(),
        },
    };
}
