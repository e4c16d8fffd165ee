using Google.Protobuf;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>One letter of the mailbox.</summary>
public sealed class MailEntry
{
    internal MailEntry(object? mail)
    {
        Id = GameClient.Text(MiniPack.Get(mail, "MailId"));
        Title = GameClient.Text(MiniPack.Get(mail, "Title"));
        Sender = GameClient.Text(MiniPack.Get(mail, "SrcName"));
        Content = GameClient.Text(MiniPack.Get(mail, "Content"));
        Created = GameClient.Long(MiniPack.Get(mail, "CreatedTime"));
        Expires = GameClient.Long(MiniPack.Get(mail, "RemoveTime"));
        Type = unchecked((int)GameClient.Long(MiniPack.Get(mail, "MailType")));
        object? parameters = MiniPack.Get(mail, "Params");
        Read = GameClient.Truthy(MiniPack.Get(parameters, "haveRead"));
        Claimed = GameClient.Truthy(MiniPack.Get(parameters, "giftReceived"));
        TemplateId = GameClient.Long(MiniPack.Get(parameters, "cfg_id"));
        (Items, HasGifts) = Open(MiniPack.Get(parameters, "items"));
    }

    public string Id { get; }
    public string Title { get; }
    public string Sender { get; }
    public string Content { get; }
    public long Created { get; }
    public long Expires { get; }
    public int Type { get; }
    public bool Read { get; set; }
    public bool Claimed { get; set; }

    /// <summary>The template that holds the text of a letter from the game itself.</summary>
    public long TemplateId { get; }
    public IReadOnlyList<ItemBaseInfo> Items { get; }

    /// <summary>Something is enclosed, even if it can't be read.</summary>
    public bool HasGifts { get; }

    public bool Unclaimed => HasGifts && !Claimed;

    /// <summary>A letter with an unreadable parcel is still a letter, and the parcel still worth something.</summary>
    private static (IReadOnlyList<ItemBaseInfo> Items, bool Any) Open(object? parcel)
    {
        try
        {
            IReadOnlyList<ItemBaseInfo> items = parcel is byte[] bytes ? Proto.Decode<MailItemList>(bytes).Items : [];
            return (items, items.Count > 0);
        }
        catch (InvalidProtocolBufferException)
        {
            return ([], true);
        }
    }
}
