namespace Vantor.Client.Game;

/// <summary>The login service knows the account and says no: wrong password, banned.</summary>
public sealed class LoginRefusedException(long code, string message) : Exception(message)
{
    public long Code { get; } = code;
}
