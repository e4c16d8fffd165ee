using System.Buffers.Binary;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;

namespace Vantor.Client.Game;

public sealed partial class GameClient
{
    /// <summary>Before each chat message stands what it is, and four bytes that say nothing.</summary>
    public const int ChatPrefix = 8;
    public const uint ChatLineKind = 4;

    private const int SendKind = 3;
    private const uint PrivateChat = 1;

    /// <summary>The chat group of everybody on the current map.</summary>
    public string MapChatGroup => $"4_{Scene?.SceneID ?? 0}";

    /// <summary>The chat group of a guild's members.</summary>
    public static string GuildChatGroup(long guild) => $"2_{guild}";

    public async Task JoinChatAsync(string groupId)
    {
        using EventInbox.Waiter joined = Inbox.Expect(e => e.IsGame(MessageId.JoinChat), inTurn: true);
        SendGame(MessageId.JoinChat, new JoinChatChannelReq { GroupId = groupId });
        ClientEvent answer = await joined.WaitAsync(Timeout).ConfigureAwait(false);
        int result = Proto.Decode<JoinChatChannelRsp>(answer.Body).Result;
        if (result != 0)
            throw new InvalidOperationException($"chat join refused for {groupId}: {result}");
    }

    public Task JoinGuildChatAsync(long guildId) => JoinChatAsync(GuildChatGroup(guildId));

    /// <summary>Sends a line. It comes back as a push, also to the one who wrote it.</summary>
    public void SendChat(string receiverId, uint chatType, string content, int channelIndex)
    {
        byte[] request = new SendTextChatMessageRequest
        {
            ReceiveId = receiverId,
            ChatType = chatType,
            Content = content,
            ExtraParam = channelIndex == 0 ? "" : ChannelData(chatType, channelIndex),
        }.ToByteArray();
        byte[] payload = new byte[ChatPrefix + request.Length];
        BinaryPrimitives.WriteInt32LittleEndian(payload, SendKind);
        request.CopyTo(payload, ChatPrefix);
        SendGameBytes(MessageId.ChatSend, payload);
    }

    public void Whisper(long receiverId, string text) => SendChat($"{receiverId}", PrivateChat, text, 0);

    /// <summary>The chat line that an event carries, or none.</summary>
    public static TextChatMessage? ReadChatLine(ClientEvent e)
    {
        if (!e.IsGame(MessageId.ChatLine) || e.Body.Length < ChatPrefix
            || BinaryPrimitives.ReadUInt32LittleEndian(e.Body) != ChatLineKind)
            return null;
        return Proto.Decode<NotifyNewTextChatMessage>(e.Body, ChatPrefix, e.Body.Length - ChatPrefix).Msg;
    }

    private string ChannelData(uint chatType, int channelIndex) =>
        $$$"""{"templateId":2,"commonData":{"iChannelIndex":{{{channelIndex}}},"bIsExposed":false,"bIsCopy":false,"eChatType":"""
            + $$$"""{{{chatType}}},"iRoleId":{{{Self?.Uuid ?? 0}}},"iUiWordTemplate":0,"iReplayTargetId":0}}""";
}
