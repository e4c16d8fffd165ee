namespace Vantor.Client.Game;

/// <summary>What the server said to a request: 0 for yes, else why not.</summary>
public readonly struct Answer(int code, byte[]? body, IReadOnlyList<string>? errorParams = null)
{
    private readonly IReadOnlyList<string>? _errorParams = errorParams;

    public int Code { get; } = code;

    /// <summary>The reply's bytes; none when the server sent its general refusal.</summary>
    public byte[]? Body { get; } = body;

    public IReadOnlyList<string> ErrorParams => _errorParams ?? [];

    public bool Ok => Code == 0;

    /// <summary>The same answer with the result that stood deeper inside the reply.</summary>
    internal Answer WithCode(int code) => new(code, Body);
}
