/*
 * Holds the fixed texts of the login and character screens and turns refusal codes into words,
 * RefusalText for an account and CreateError for a new name.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The texts of the login and character screens.</summary>
public static class LoginWords
{
    /// <summary>
    /// LoginFailed, CreateFailed, EnterFailed and AccountBanned are beginnings: the reason is put
    /// right behind them, so the space at their end has to stay.
    /// </summary>
    public const string EnterAccount = "Enter your account", EnterPassword = "Enter password",
        SelectCharacter = "Select character", CreateCharacter = "Create Character", EnterName = "Enter Character name",
        NameTaken = "This nickname is already in use. Please try another.",
        NameChars = "Nicknames cannot contain special characters. Please try again.",
        NameLength = "Nickname does not meet the length requirements. Please try again.", Server = "Server",
        TapToEnter = "Tap to enter text", Connecting = "Connecting...",
        Entering = "Entering the world...", WrongPassword = "Wrong password.", AccountBanned = "This account is banned. ",
        LoginFailed = "Could not log in: ", CreateFailed = "Could not create the character: ",
        EnterFailed = "Could not enter the world: ",
        CanBeOverheard = "The connection to this server is not protected: others on the way can read your password. "
            + "Log in all the same?";

    /// <summary>
    /// Puts the name in as it is, so the caller makes it plain first, as ChooseRolePanel does.
    /// </summary>
    public static string Creating(string name) => $"Creating {name}...";

    public static string Refused(int code) => $"That name was refused (code {code}).";

    /// <summary>Why an account was not let in.</summary>
    public static string RefusalText(LoginRefusedException refusal) => refusal.Code switch
    {
        401 => WrongPassword,
        403 => AccountBanned + refusal.Message,
        _ => refusal.Message,
    };

    /// <summary>
    /// The character screen asks here only when the game rules have no text for the code. Any code
    /// but these three is told by its number.
    /// </summary>
    public static string CreateError(int code) => code switch
    {
        Refusal.NameTaken => NameTaken,
        Refusal.NameCharacters => NameChars,
        Refusal.NameLength => NameLength,
        _ => Refused(code),
    };
}
