/*
 * Goes through login, the choice of a character and the three kinds of question by tapping objects
 * by name and filling input fields. The panels are given their actions as delegates, which here
 * finish at once or note what they were called with, so the asserts read what a panel passed on.
 * Each test sits down at a desk of its own and calls End last.
 */
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The way into the game, its questions and its chat, on screens that have only what was agreed on.</summary>
public sealed class PlainDoorTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task One_logs_in_and_makes_a_character()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plaindoor");
        var login = new LoginPanel(desk.Game.Questions)
        {
            Server = "http://one:80", ServerName = "One", Login = (_, _, _) => Task.CompletedTask, Logout = () => { },
            EnterGame = () => Task.CompletedTask,
        };
        desk.Open(login);
        Write(login, "ann", "secret");
        desk.Desk.Tap("Enter");
        desk.Desk.Until(() => login.LoggedIn);
        desk.Look();
        // This leads back out: LoggedIn was true after Enter and has to be false again.
        desk.Desk.Tap("Account_ClickEvent");
        Assert.False(login.LoggedIn);

        var made = new List<string>();
        var roles = new ChooseRolePanel(desk.Desk.Host.Settings, desk.Game.Data, new ModelLibrary(desk.Desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Career = 1000, Sex = 1 }],
            Play = _ => Task.CompletedTask, Back = () => { },
            Create = (name, gender, hair) =>
            {
                // Hair is noted only as being above zero, since the test picks none itself. The
                // answer with Result 2 has to leave a text in the hint.
                made.Add($"{name} {gender} {hair > 0}");
                return Task.FromResult(new AccountLoginCreateRoleResp { Result = 2 });
            },
        };
        desk.Open(roles);
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.Desk.Tap("FeMaleSlate_ClickEvent");
        desk.Look();
        Write(roles, "Ann Aster");
        desk.Desk.Tap("Create");
        desk.Look();
        Assert.Equal(["Ann Aster 2 True"], made);
        Assert.NotEqual("", ChooseRoleWindowView.Of(roles.View).Hint!.Text);
        desk.End();
    }

    [Fact]
    public async Task Questions_are_answered()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Plainasker");
        // All answers go into one list, so the comparison at the end also proves their order and
        // that each came once.
        var answers = new List<string>();
        desk.Game.Questions.Confirm("Leave?", () => answers.Add("yes"), "Friendly Reminder", "Confirm", "Cancel", null);
        desk.Look();
        desk.Desk.Tap("Yes");
        desk.Game.Questions.AskText("Name", "Tap to enter text", 14, answers.Add, "");
        desk.Look();
        Write(desk.Desk.Ui.Find<SocialPrompt>()!, "Ann");
        desk.Desk.Tap("Accept");
        desk.Game.Questions.AskNumber("How many?", 1, 50, 1, number => answers.Add($"{number}"));
        desk.Look();
        // 70 is above the upper bound of 50, and 50 is what has to come back.
        Write(desk.Desk.Ui.Find<SocialPrompt>()!, "70");
        desk.Desk.Tap("Accept");
        Assert.Equal(["yes", "Ann", "50"], answers);
        desk.End();
    }

    /// <summary>
    /// Texts go into the fields in the order Collect finds them. Zip stops at the shorter side, so
    /// fields left over keep what they had.
    /// </summary>
    private static void Write(UiPanel panel, params string[] texts)
    {
        List<InputField> fields = panel.View!.Root.Collect<InputField>();
        foreach (var (field, text) in fields.Zip(texts))
            field.Text = text;
    }
}
