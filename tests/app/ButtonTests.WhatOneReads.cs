/*
 * Checks what a player reads after a fall, on being shown a place, beside a lost note, at the
 * login and at the choice of a character. Each test puts up a panel on a Desk, taps through it and
 * waits until the screen or the game has reached the expected state. The login and character
 * panels get callbacks that append to a list called done. AwaitDone joins the readable texts and
 * that list into one line, and Follow looks for the expected pieces in it, in order. The list
 * given to the panel must therefore be the one given to AwaitDone.
 */
using Proxa;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one reads: before one says yes, and after the server has said what it thinks of it.</summary>
public sealed partial class ButtonTests
{
    /// <summary>From the last tap on the server has nothing more of all that it lists.</summary>
    private const string Gone = ", and gone";

    /// <summary>
    /// Written as steps for Tap: two touches, the name typed because it stands in quotes, and a
    /// last touch that sends the search off.
    /// </summary>
    private const string Search = "Recommended Friends > A player's full name > 'Cleo' > Search_Btn";

    /// <summary>
    /// True when all words occur in the text in the given order, whatever lies between them. A word
    /// must have at least one character, since an empty one would move the start of the search
    /// backwards.
    /// </summary>
    private static bool Follow(string text, string[] words)
    {
        int at = 0;
        // TrueForAll stops at the first word that is missing, so the start computed from a failed
        // search is not used again.
        return Array.TrueForAll(words, word =>
        {
            // In "| A | B |" the word "| A |" is found at 0 and is 5 long, so the next search
            // starts at 4. That is the bar which "| B |" begins with, and so both words may share
            // it.
            int next = text.IndexOf(word, at, StringComparison.Ordinal);
            // Two texts have one line between them.
            at = next + word.Length - 1;
            return next >= 0;
        });
    }

    /// <summary>
    /// The bag is opened first and the death panel over it, so the Close_Btn that is touched first
    /// belongs to what lay underneath.
    /// </summary>
    [Fact]
    public async Task Whoever_falls_sees_it_and_gets_up_each_time()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Bag);
        game.Ui.Open(new DeathPanel(game));
        // What he looked at is still there.
        desk.Touch("Close_Btn");
        for (int fall = 1; fall <= 2; fall++)
        {
            // Each round has an instant of its own, day 1 and then day 2. A panel that answers the
            // first fall but not a second one fails in round two.
            game.ReviveAt = DateTimeOffset.UnixEpoch.AddDays(fall);
            desk.Touch("Revive");
            Listen(0, null);
            // The count runs on over both rounds: one word heard after the first fall, two after
            // the second. A doubled or missing answer breaks the equality.
            Assert.Equal(fall, _heard.Count);
        }
        game.ReviveAt = null;
        // With no time of revival left the panel has to go by itself, as nothing is tapped here.
        desk.Until(() => !desk.Texts.Contains("Revive", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("UI_Sys_BigMapPanel", "OrrinMapPicture")]
    [InlineData("a song", "Hint")]
    public async Task Whoever_is_shown_a_place_goes_there(string where, string tap)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Tap(desk, data, where, tap);
        desk.Until(() => game.Player.OnHisWay);
    }

    [Fact]
    public async Task A_lost_note_is_found_where_it_hangs()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Main);
        WorldEntity? note = null;
        // The clues are ticked by hand on each pass until they have put a local entity into the
        // world. SingleOrDefault throws if there is more than one, so a single note may hang at a
        // time.
        desk.Until(() =>
        {
            game.Get<SeasonEveClues>().Tick();
            note = game.World.Entities.Values.SingleOrDefault(somebody => somebody.IsLocal);
            return note is not null;
        });
        game.Get<Encounters>().Meet(note!.Uid);
        desk.Until(() => desk.Texts.Contains("note 5", StringComparison.Ordinal));
        Tap(desk, "Continue");
        desk.Until(() => !desk.Ui.Covers);
        // Marks the clue as found in the player's own record, as no server does it here. The next
        // ticks must then take the entity out of the world.
        game.Me.Activities.Value.ActivityInfo[117].ActivityParam.SeasonEve.ChapterInfo[2].Clues[201] = true;
        desk.Until(() =>
        {
            game.Get<SeasonEveClues>().Tick();
            return !game.World.Entities.ContainsKey(note.Uid);
        });
    }

    /// <summary>What one reads, and at last what was done there, step by step.</summary>
    [Theory]
    [InlineData("Log in", "Enter your account")]
    [InlineData("'Ann' > Log in", "Enter password")]
    [InlineData("'Ann' > Password_Input > 'wrong' > Log in", "| ***** | Log in | ... Wrong password")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Start",
        "Horizon | Server | here | Start | Other account | here | ... | Ann here, plays |")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Account_ClickEvent", "| Password | Log in | ... Ann here, gone")]
    [InlineData("'Ann' > Password_Input > 'secret' > Return > Start? > Return", "Ann here, plays")]
    [InlineData("Server_ClickEvent > 'there' > Confirm", "| there | ... | to there |")]
    [InlineData("'Ann' > Password_Input > 'secret' > Log in > Server_ClickEvent > 'there' > Confirm",
        "| Password | Log in | ... | Ann here, to there, gone |")]
    public async Task Whoever_logs_in_is_told_how_it_is(string taps, string told)
    {
        await Content;
        using var desk = new Desk();
        var done = new List<string>();
        AtTheDoor(desk, done);
        Tap(desk, taps);
        AwaitDone(desk, done, told);
    }

    [Theory]
    [InlineData("Cleo > Enter the world", "Could not enter ... Cleo plays")]
    [InlineData("Cleo? > Return", "| Ann plays |")]
    [InlineData("New > Male > 'Emma' > Return", "| Emma plays |")]
    [InlineData("Close", "|  | back |")]
    [InlineData("New > Male > Create", "Enter Character name")]
    [InlineData("New > Male > 'D' > Create", "length")]
    [InlineData("New > Male > 'Dora' > Create", "| Dora | Create | ... already in use")]
    [InlineData("New > Male > 'Emmaemmaemmaemma' > Create", "| Emmaemmaemmaem plays |")]
    public async Task Whoever_chooses_a_character_is_told_how_it_is(string taps, string told)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        var done = new List<string>();
        Characters(desk, data, done);
        Tap(desk, taps);
        AwaitDone(desk, done, told);
    }

    /// <summary>
    /// An expectation is cut at " ... " and searched in "| texts | done |". "|  | back |" therefore
    /// means that no text is left on the screen and that "back" is all that was done, while a piece
    /// without its closing bar lets more follow.
    /// </summary>
    private static void AwaitDone(Desk desk, List<string> done, string told)
    {
        desk.Until(() => Follow($"| {desk.Texts} | {string.Join(", ", done)} |", told.Split(" ... ")),
            $"One was to read and do: {told}.");
        Reader.Look(desk);
    }

    /// <summary>Where nobody but Ann is let in, and by her own word only.</summary>
    private static void AtTheDoor(Desk desk, List<string> done) => desk.Ui.Open(new LoginPanel(new Dialogs(desk.Ui))
    {
        Server = "here",
        EnterGame = () =>
        {
            done.Add("plays");
            return Task.CompletedTask;
        },
        Logout = () => done.Add("gone"),
        ServerChanged = server => done.Add($"to {server}"),
        Login = (server, account, password) =>
        {
            // The refusal comes as a failed task and not as a throw, so the panel meets it when it
            // awaits the login. Nothing is added to done in that case.
            if (password != "secret")
                return Task.FromException(new LoginRefusedException(401, "401"));
            done.Add($"{account} {server}");
            return Task.CompletedTask;
        },
    });

    /// <summary>Two who can be played, and a country in which one name is taken.</summary>
    private static void Characters(Desk desk, GameDataStore data, List<string> done) =>
        desk.Ui.Open(new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Level = 7, Career = Warden },
                new RoleBaseInfo { Id = 2, Name = "Cleo", Level = 9, Career = Lampwright }],
            Play = role =>
            {
                // Noted before the outcome is known, which is why the case for Cleo expects both
                // "Could not enter" and "Cleo plays".
                done.Add($"{role.Name} plays");
                return role.Name == "Cleo" ? Task.FromException(new IOException("The tide is out.")) : Task.CompletedTask;
            },
            Back = () => done.Add("back"),
            Create = (name, gender, hair) => Task.FromResult(name == "Dora"
                ? new AccountLoginCreateRoleResp { Result = Refusal.NameTaken }
                : new AccountLoginCreateRoleResp { RoleBaseInfo = new RoleBaseInfo { Id = 3, Name = name, Sex = gender } }),
        });
}
