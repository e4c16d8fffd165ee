namespace Vantor.Client.Game;

/// <summary>Somebody said something.</summary>
public sealed class ChatNotice : WorldNotice
{
    public const string Whisper = "whisper";

    public string Sender { get; init; } = "";
    public string Text { get; init; } = "";

    /// <summary>The chat group, or "whisper".</summary>
    public string Group { get; init; } = "";
}
