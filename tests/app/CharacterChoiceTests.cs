/*
 * Tests the screen on which a player picks a character or makes a new one, down to refused names,
 * failed entry and a broken layout. Two theories run rows of taps and expected texts: a row begins
 * at Characters, which opens a ChooseRolePanel whose callbacks write what was asked of them into a
 * toast, and the row reads that toast. The other tests drive a panel, a Player or a Visit directly
 * and check the texts, marks or settings left behind. xUnit builds one ScriptedWorld and one
 * ServerFixture for the class, so the tests that use them share them.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann and Cleo can be played, but Cleo is not let in, and somebody else is called Dora. What was done stands last, step by step.
/// </summary>
public sealed class CharacterChoiceTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// With nobody remembered, Ann, who stands first, is chosen at once. A tap on a card only moves
    /// the choice, and opening and closing the making of a character leaves it alone, so Cleo still
    /// plays afterwards. Cleo's failed entry reads both the error and "Cleo plays", because the
    /// deed is noted before the task fails.
    /// </summary>
    public static readonly Rows<Row> Choosing = new()
    {
        At(Characters).Sees("| Ann | Lv.7 | ... | Cleo | Lv.9 |"),
        At(Characters).Tap("Enter the world").Reads("| Ann plays |"),
        At(Characters).Tap("Cleo", "Enter the world").Reads("Could not enter ... | Cleo plays |"),
        At(Characters).Tap("Cleo", "Ann", "Enter the world").Reads("| Ann plays |"),
        At(Characters).Tap("Cleo", "New", "Close", "Enter the world").Reads("| Cleo plays |"),
        At(Characters).Tap("New", "Close", "Enter the world").Reads("| Ann plays |"),
        At(Characters).Reads("Cleo").Tap("Return").Reads("| Ann plays |"),
        At(Characters).Tap("Close").Reads("|  | back |"),
    };

    /// <summary>A name and a gender are for good: 1 is a man, 2 a woman.</summary>
    public static readonly Rows<Row> Making = new()
    {
        At(Characters).Tap("New").Sees("| novice_male | Male | novice_female | Female |"),
        At(Characters).Tap("New", "Male").Write("Emma").Tap("Create").Reads("| Emma 1 with hair 704, Emma plays |"),
        At(Characters).Tap("New", "Male").Write("Emma").Tap("Return").Reads("| Emma 1 with hair 704, Emma plays |"),
        At(Characters).Tap("New", "Female", "Ground #2").Write("Emma").Tap("Create").Reads("| Emma 2 with hair 713, "),
        At(Characters).Tap("New", "Female_Figure").Write("Ida").Tap("Create").Reads("| Ida 2 with hair 714, "),
        At(Characters).Tap("New", "Female", "Ground #2", "Male").Write("Emma").Tap("Create").Reads("| Emma 1 with hair 704, "),
        At(Characters).Tap("New", "Male").Write("Ida").Tap("Close", "New", "Male").Write("Emma").Tap("Create")
            .Reads("| Emma 1 with hair 704, "),

        At(Characters).Tap("New", "Male", "Create").Reads("Enter Character name"),
        At(Characters).Tap("New", "Male").Write("D").Tap("Create").Reads("length"),
        At(Characters).Tap("New", "Male").Write("Emmaemmaemmaemma").Tap("Create").Reads("Emmaemmaemmaem plays |"),
        At(Characters).Tap("New", "Male").Write("Dora").Tap("Create")
            .Reads("| Dora | Create | ... already in use ... | Dora 1 with hair 704 |"),
        At(Characters).Tap("New", "Male").Write("Dora").Tap("Create", "Close", "Cleo", "Enter the world").Reads("Cleo plays |"),
    };

    /// <summary>
    /// MemberData hands over the words of a row, and the indexer finds the row again by them.
    /// </summary>
    [Theory, MemberData(nameof(Choosing))]
    public Task One_plays_whom_one_has_chosen(Words row) => Choosing[row].TryAsync(world);

    /// <summary>
    /// A successful creation leads straight into the world, hence "Emma 1 with hair 704, Emma
    /// plays". Hair follows the figure last chosen: 713 or 714 for the two women, and 704 again
    /// once "Male" is tapped after a woman. A name of 16 letters goes out cut to 14,
    /// "Emmaemmaemmaem". A refused Dora is noted as created but not as playing, and one can still
    /// close and enter with Cleo.
    /// </summary>
    [Theory, MemberData(nameof(Making))]
    public Task One_makes_a_character(Words row) => Making[row].TryAsync(world);

    [Fact]
    public void A_broken_screen_of_characters_gives_way_to_the_plain_one()
    {
        const string Broken = "ui/prefabs/ui_sys_chooserolepanel.json";
        using var content = new ContentWithout(Broken);
        // A lone brace is unfinished JSON, so the layout is there but cannot be parsed, which is
        // another case than a missing one.
        File.WriteAllText(Path.Combine(content.Folder, Broken), "{");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using var player = new Player(server.Address, content: content.Folder);
        player.LogIn("ann");
        player.Tap("Login_Btn");
        // The page alone is not enough to wait for: the texts of the login must be gone too before
        // a tap by coordinates is meant for the plain screen.
        player.Until(() => player.Page == App.Page.Roles && !player.Texts.Any(), "the login stays below it");
        player.TapPlain(876, 154);
        player.Await(App.Page.World);
    }

    [Fact]
    public async Task Whoever_comes_back_finds_the_character_he_played_last()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Entering stays pending until the test fails this task, which leaves time to read the
        // hint in between. The local hides the class parameter of the same name.
        var world = new TaskCompletionSource();
        ChooseRolePanel Open(int last)
        {
            // The remembered id must be stored before the panel is opened, as it decides which
            // card starts out marked.
            desk.Host.Settings.Set("qv_LastLoginRoleId", $"{last}");
            var panel = new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
            {
                Roles = [.. Enumerable.Range(1, 7)
                    .Select(id => new RoleBaseInfo { Id = id, Name = $"Number {id}", Career = 1000, Sex = 1 })],
                Play = _ => world.Task, Create = (_, _, _) => throw new NotSupportedException(), Back = () => { },
            };
            desk.Ui.Open(panel);
            return panel;
        }
        // Gives one digit per card, 1 where the named mark is active: "010000" means the second of
        // six.
        string Marked(UiPanel panel, string mark) =>
            string.Concat(panel.View!.Root.Collect<LayoutRect>().Where(rect => rect.Object.Name == "RoleCard")
                .Select(card => card.Object.FindNamed(mark)!.Active ? '1' : '0'));

        // There is no card for the seventh.
        Assert.Equal("100000", Marked(Open(7), "Select_Img"));
        ChooseRolePanel panel = Open(2);
        Assert.Equal(("010000", "010000"), (Marked(panel, "Select_Img"), Marked(panel, "Recent")));
        // ElementAt counts from zero, so this is the fourth card. The choice moves there, while
        // "Recent" stays with the second, the one played last.
        panel.View!.Root.Collect<Button>().Where(button => button.Object.Name == "Choose").ElementAt(3).Click();
        desk.Frame();
        Assert.Equal(("000100", "010000"), (Marked(panel, "Select_Img"), Marked(panel, "Recent")));

        ChooseRoleWindowView view = ChooseRoleWindowView.Of(panel.View);
        view.Enter!.Click();
        desk.Frame();
        Assert.Equal("Entering the world...", view.Hint!.Text);
        world.SetException(new IOException("the tide is out"));
        desk.Until(() => view.Hint!.Text == "Could not enter the world: the tide is out");
    }

    [Fact]
    public async Task Whoever_is_not_let_in_hears_why_though_the_screen_has_room_for_it_only_beside_new_names()
    {
        // Holds no braces of its own. In the raw string below, two dollar signs make two braces an
        // insertion and leave a third as a plain JSON brace, so the count of braces around each
        // use matters.
        const string Rect = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]";
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Rect}},"c":[{"t":"box","rect":[-1,-1,-1,-1,1],"txt":[2]}]},{"p":0,{{Rect}}},
              {"p":1,{{Rect}},"c":[{"t":"txt"}]},{"p":0,"n":"Pan_Title_RTransform","c":[{"t":"box","btn":[-1,-1,3]}]}]}
            """, "ui_sys_chooserolepanel");
        string heard = "";
        // Play throws at once here instead of returning a failed task, and the player must get the
        // same message either way, this time through Tell.
        desk.Ui.Open(new ChooseRolePanel(desk.Host.Settings, data, new ModelLibrary(desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1 }], Play = _ => throw new IOException("the tide is out"), Back = () => { },
            Create = (_, _, _) => throw new NotSupportedException(), Tell = text => heard = text,
        });
        desk.Ui.Confirm();
        desk.Frame();
        Assert.Equal("Could not enter the world: the tide is out", heard);
    }

    /// <summary>
    /// The limit of 14 is a measure, not a count of characters. Eight Chinese signs measure 16, two
    /// each, so seven remain. The waving hand and its skin tone add 8 to the ten digits; they form
    /// one letter and go together, although 4 are still free.
    /// </summary>
    [Theory]
    [InlineData("Ann", 3, "Ann")]
    [InlineData("一二三四五六七八", 16, "一二三四五六七")]
    [InlineData("0123456789👋🏽", 18, "0123456789")]
    public void Names_are_measured_and_cut_between_letters(string name, int length, string cut)
    {
        Assert.Equal(length, SharedRules.LengthOfName(name));
        Assert.Equal(cut, ChooseRolePanel.Shorten(name, 14));
    }

    [Fact]
    public async Task Whoever_leaves_the_world_is_remembered_as_he_looked_then()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        Settings settings;
        // The look is read only after this block has disposed of the visit, so the settings are
        // taken out beforehand.
        using (Visit visit = desk.Begin(world, data))
        {
            settings = visit.Game.Settings;
            // The role and the pushed entity must carry the same number, 1001, under which the
            // look is later asked for.
            visit.Game.Me.Role.Value.Id = 1001;
            visit.Game.World.Push(MessageId.OwnEntity,
                new EntitySelf { Base = new EntityBase { Uuid = 1001, EquipInfo = { 401 } } });
        }
        Assert.Equal([401L], new RoleLooks(settings).Of(1001).Equip);
    }

    [Fact]
    public async Task The_choice_of_characters_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Chooser");
        var made = new List<string>();
        var roles = new ChooseRolePanel(desk.Desk.Host.Settings, desk.Game.Data, new ModelLibrary(desk.Desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Career = 1000, Sex = 1 }],
            Play = _ => Task.CompletedTask, Back = () => { },
            Create = (name, gender, hair) =>
            {
                // Hair is noted only as being above zero, so a different default hair does not
                // break the test.
                made.Add($"{name} {gender} {hair > 0}");
                // A result other than zero is a refusal, and the hint must then say something; its
                // wording is left open.
                return Task.FromResult(new AccountLoginCreateRoleResp { Result = 2 });
            },
        };
        desk.Open(roles);
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.Desk.Tap("FeMaleSlate_ClickEvent");
        desk.Look();
        PlainDesk.Write(roles, "Ann Aster");
        desk.Desk.Tap("Create");
        desk.Look();
        Assert.Equal(["Ann Aster 2 True"], made);
        Assert.NotEqual("", ChooseRoleWindowView.Of(roles.View).Hint!.Text);
        desk.End();
    }

    /// <summary>
    /// A property, so it does not depend on the order in which the static fields are set up.
    /// </summary>
    private static Start Characters => new(now =>
    {
        // Lives inside the lambda, so each start begins with no deeds. Every toast repeats the
        // whole list, joined by commas, and the last one therefore tells the full order.
        string done = "";
        void Do(string deed) => now.Game.Toast(done += done.Length == 0 ? deed : $", {deed}");
        now.Game.Ui.Open(new ChooseRolePanel(now.Game.Settings, now.Game.Data, new ModelLibrary(now.Desk.Host.Files))
        {
            Roles = [new RoleBaseInfo { Id = 1, Name = "Ann", Level = 7, Career = Warden },
                new RoleBaseInfo { Id = 2, Name = "Cleo", Level = 9, Career = Lampwright }],
            Play = role =>
            {
                Do($"{role.Name} plays");
                return role.Name == "Cleo" ? Task.FromException(new IOException("The tide is out.")) : Task.CompletedTask;
            },
            Back = () => Do("back"),
            Create = (name, gender, hair) =>
            {
                Do($"{name} {gender} with hair {hair}");
                return Task.FromResult(name == "Dora"
                    ? new AccountLoginCreateRoleResp { Result = Refusal.NameTaken }
                    : new AccountLoginCreateRoleResp { RoleBaseInfo = new RoleBaseInfo { Id = 3, Name = name, Sex = gender } });
            },
        });
    });
}
