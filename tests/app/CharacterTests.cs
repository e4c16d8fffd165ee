using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;
using QuestRule = OrrinKRAE.Server.QuestRule;
using Rules = OrrinKRAE.Server.Rules;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Wearing, learning and growing by taps alone, against the real server.</summary>
public sealed class CharacterTests(ServerFixture server) : IClassFixture<ServerFixture>, IDisposable
{
    private const int Sword = 401, Apple = 301, Warden = 1001;

    private readonly string _data = Directory.CreateTempSubdirectory("krae-player").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [Fact]
    public async Task A_quick_second_tap_takes_nothing_more_apart()
    {
        server.GivesPlenty = true;
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Hasty");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Bag bag = game.Get<Bag>();
        desk.Until(() => Left() > 4);
        ItemBaseInfo apples = game.Me.Pack(PackType.Item).First(item => item.ItemEntry == Apple);
        long had = Left(), answers = 0;
        bag.Dismantle(apples, 2, () => answers++);
        bag.Dismantle(apples, 2, () => answers++);
        desk.Until(() => answers == 1);
        desk.Host.Frame(1);
        // The server answers in turn: whatever was sent before this one is done by then.
        bag.Dismantle(apples, 1, () => answers++);
        desk.Until(() => answers == 2);
        Assert.Equal(had - 3, Left());

        long Left() => visitor.Look().Player.CountOf(Apple);
    }

    [Fact]
    public void However_quick_the_answer_a_double_tap_asks_once()
    {
        using var desk = new Desk();
        var errand = new Errand(desk.Game());
        int asked = 0;
        void Tap() => errand.Run("a bun", () => Task.FromResult(asked++));
        Tap();
        Tap();
        Assert.Equal(1, asked);
        desk.Host.Frame(1);
        Tap();
        Assert.Equal(2, asked);
    }

    [Fact]
    public void Whoever_waits_in_vain_may_use_a_thing_again()
    {
        using var desk = new Desk();
        var errand = new Errand(desk.Game(), Errand.Short);
        int asked = 0;
        int Tap(double later)
        {
            desk.Host.Frame(later);
            errand.Run("a bun", () =>
            {
                asked++;
                return new TaskCompletionSource().Task;
            });
            return asked;
        }
        Assert.Equal((1, 1, 2), (Tap(1), Tap(1.9), Tap(0.2)));
    }

    [Fact]
    public async Task A_warden_wears_a_sword_learns_and_spends_a_point()
    {
        JsonObject Thing(int guid, int item, int count) => new() { ["Guid"] = guid, ["Item"] = item, ["Count"] = count };
        await server.PrepareAsync("Ivy", character =>
        {
            (character["Job"], character["Level"], character["StatPoints"]) = (Warden, 10, 2);
            character["RankPoints"] = new JsonObject { ["1"] = 1 };
            character["Bag"] = new JsonArray(Thing(1, Sword, 1), Thing(2, Apple, 5));
        });

        using var player = new Player(server.Address, _data);
        player.LogIn("Ivy");
        player.Tap("Login_Btn");
        player.Tap("Login");

        player.Tap("Bag_ClickEvent");
        player.TapText("5");
        player.Read("Gives back 60 Health");
        player.TapText("Dismantle");
        player.TapText("Max");
        player.TapText("Dismantle");
        player.Read("110");
        player.TapText("Equip");
        player.Tap("NotNullNode");
        player.Read("Attack +6");
        player.TapText("Equip");
        player.Until(() => !player.Texts.Any(text => text.Contains("Attack +6")), "the sword stays in the bag");
        player.Tap("Close_Btn");

        // 39 by herself, and the sword.
        player.Tap("Property_ClickEvent");
        player.Read("45");
        player.TapText("Stats");
        player.Tap("Plus");
        player.TapText("Confirm");
        // Until the server has granted it, the page asks before it closes.
        player.Until(() => !player.Texts.Contains("Confirm"), "no point was spent");
        player.Read("Points remaining: <color=#63a22b>1</color>");
        player.Tap("Close_Btn");
        player.Tap("Close_Btn");

        player.Tap("Skill_ClickEvent");
        player.TapText("General");
        player.Tap("sign_plus");
        // Whoever leaves with a plan is asked first, and can still confirm it.
        player.Tap("Close_Btn");
        player.TapText("Confirm");
        player.Until(() => !player.Texts.Contains("Confirm"), "nothing was learned");
        player.Read("2/5");
    }

    [Fact]
    public async Task Whatever_one_gives_up_can_be_taken_again_and_finished()
    {
        GameDataStore data = await Desk.OwnAsync();
        Rules rules = Rules.Read(ServerFixture.Content);
        QuestRule[] quests = [.. rules.Quests.Where(quest => data.Rules.Task(quest.Id)!.GiveUp == 1)];
        Assert.NotEmpty(quests);
        await server.PrepareAsync("Fickle", fickle =>
        {
            fickle["Bag"] = new JsonArray();
            fickle["Quests"] = new JsonObject(quests.Select(quest =>
                KeyValuePair.Create($"{quest.Id}", (JsonNode?)new JsonObject { ["Status"] = (int)TaskState.Running })));
        });
        using (Visitor visitor = await Visitor.ComeAsync(server.Address, "Fickle"))
        {
            using var desk = new Desk();
            UiContext game = desk.Game(visitor, data);
            foreach (QuestRule quest in quests)
            {
                TaskRow row = data.Rules.Task(quest.Id)!;
                game.Toast("");
                game.Get<QuestActions>().GiveUp(row);
                desk.Until(() => Status() == TaskState.CanAccept && game.Messages.Now == "Quest abandoned.");
                desk.Frame(Errand.Pause);
                game.Get<QuestActions>().Accept(row);
                desk.Until(() => Status() == TaskState.Running, $"{quest.Name} is lost.");

                TaskState Status()
                {
                    visitor.Look();
                    return visitor.Status(quest.Id);
                }
            }
        }

        // Now he has and has done all that they ask for. Soup is still hot where it is handed in.
        QuestRule soup = quests.Single(quest => quest.Seconds > 0);
        var wood = rules.Scenes.Find(scene => scene.Stands.Exists(stand => stand.Npc == soup.Giver))!;
        var wick = wood.Stands.Find(stand => stand.Npc == soup.Giver)!;
        server.Restart("Fickle", fickle =>
        {
            (fickle["Scene"], fickle["X"], fickle["Z"]) = (wood.Entry, wick.X, wick.Z);
            (fickle["Job"], fickle["Level"], fickle["JobLevel"]) = (rules.Jobs.First(job => job.Rank == 3).Id, 50, 50);
            fickle["Bag"] = new JsonArray([.. rules.Items.Where(item => item.Pack == PackType.Card
                || quests.Any(quest => quest.Goals[0].Kind == GoalKind.Collect && quest.Goals[0].Target[1] == item.Id))
                .Select(item => new JsonObject { ["Guid"] = item.Id, ["Item"] = item.Id, ["Count"] = 20 })]);
            foreach (QuestRule quest in quests)
                fickle["Quests"]![$"{quest.Id}"]!["Done"] = new JsonArray([.. quest.Goals.Select(goal => (JsonNode)goal.Needed)]);
        });
        using Visitor again = await Visitor.ComeAsync(server.Address, "Fickle");
        foreach (QuestRule quest in quests.OrderBy(quest => quest != soup))
        {
            if (quest != soup && quest.Giver != 0)
                await again.FollowAsync(quest.Id);
            Assert.Equal((quest.Name, 0), (quest.Name, (await again.Client.DeliverTaskAsync(quest.Id, 0)).Code));
        }
    }
}
