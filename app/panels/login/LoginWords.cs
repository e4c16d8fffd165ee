using System.Globalization;
using System.Text;

namespace OrrinKRAE.Mobile;

/// <summary>The texts of the login and character screens.</summary>
public static class LoginWords
{
    public const string EnterAccount = "Enter your account", EnterPassword = "Enter password",
        SelectCharacter = "Select character", CreateCharacter = "Create Character", EnterName = "Enter Character name",
        NameTaken = "This nickname is already in use. Please try another.",
        NameChars = "Nicknames cannot contain special characters. Please try again.",
        NameLength = "Nickname does not meet the length requirements. Please try again.", Server = "Server",
        Animation = "Animation", Support = "Support", Repair = "Repair", Network = "Network", NewRole = "New",
        TapToEnter = "Tap to enter text", InputEmpty = "Input cannot be empty.", Connecting = "Connecting...",
        Entering = "Entering the world...", WrongPassword = "Wrong password.", AccountBanned = "This account is banned. ",
        LoginFailed = "Could not log in: ", CreateFailed = "Could not create the character: ",
        EnterFailed = "Could not enter the world: ",
        CanBeOverheard = "The connection to this server is not protected: others on the way can read your password. "
            + "Log in all the same?";

    public static readonly CompositeFormat Level = CompositeFormat.Parse("Lv.{0}"), Count = CompositeFormat.Parse("{0}/{1}"),
        Refused = CompositeFormat.Parse("That name was refused (code {0}).");

    public const int ErrNameExist = 2, ErrNameCharInvalid = 31, ErrNameLengthInvalid = 32;

    public static string Creating(string name) => $"Creating {name}...";

    /// <summary>Why an account was not let in.</summary>
    public static string RefusalText(LoginRefusedException refusal) => refusal.Code switch
    {
        401 => WrongPassword,
        403 => AccountBanned + refusal.Message,
        _ => refusal.Message,
    };

    public static string CreateError(int code) => code switch
    {
        ErrNameExist => NameTaken,
        ErrNameCharInvalid => NameChars,
        ErrNameLengthInvalid => NameLength,
        _ => string.Format(CultureInfo.InvariantCulture, Refused, code),
    };
}
