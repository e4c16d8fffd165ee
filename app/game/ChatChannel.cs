/*
 * Numbers the chat channels and holds the limits, names and icons that go with them; ChatLog trims
 * its lists and spaces out its messages by these.
 */
namespace OrrinKRAE.Mobile;

/// <summary>
/// ChatLog.Send passes these numbers on to the client as they are, so renumbering a member changes
/// what is sent.
/// </summary>
public enum ChatChannel
{
    Guild = 2,
    Nearby = 4,
    Whisper = 5,
    System = 9,
}

/// <summary>What holds for each channel.</summary>
public static class ChatChannels
{
    public const int MessageWordLimit = 60;

    private const int WhisperHistory = 300, OtherHistory = 100;

    /// <summary>
    /// System has no tab, yet its lines still reach ChatLog.Latest.
    /// </summary>
    public static readonly ChatChannel[] Tabs = [ChatChannel.Guild, ChatChannel.Nearby, ChatChannel.Whisper];

    /// <summary>
    /// At 100, the 101st line pushes out the oldest.
    /// </summary>
    public static int History(ChatChannel channel) => channel == ChatChannel.Whisper ? WhisperHistory : OtherHistory;

    /// <summary>Seconds between two messages.</summary>
    public static float SendCooldown(ChatChannel channel) =>
        channel switch { ChatChannel.Guild => 5, ChatChannel.Nearby => 15, _ => 0 };

    public static string Name(ChatChannel channel) =>
        channel switch
        {
            ChatChannel.Guild => "Guild",
            ChatChannel.Nearby => "Nearby",
            ChatChannel.Whisper => "Whisper",
            _ => "System"
        };

    public static string Icon(ChatChannel channel) => channel switch
    {
        ChatChannel.Guild => "chat_icon_type_guild",
        ChatChannel.Nearby => "chat_icon_type_nearby",
        ChatChannel.Whisper => "chat_icon_type_secretchat",
        _ => "chat_icon_type_system",
    };
}
