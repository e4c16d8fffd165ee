/*
 * Takes the quests that may be given up through two passes against the real server. In the first
 * pass each one is stored as running, then given up and accepted again through the client's own
 * QuestActions, while the desk turns frames until the server's state follows. The first visitor
 * has left before the stored character is rewritten with everything the quests ask for. A second
 * visitor then hands them in, so the second pass rests on the state that the first one left
 * behind.
 */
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
    public async Task Whatever_one_gives_up_can_be_taken_again_and_finished()
    {
        GameDataStore data = await Desk.OwnAsync();
        Rules rules = Rules.Read(ServerFixture.Content);
        // The quests come from the server's rules, but whether one may be given up is asked of the
        // client's data. A quest that the client doesn't know throws here.
        QuestRule[] quests = [.. rules.Quests.Where(quest => data.Rules.Task(quest.Id)!.GiveUp == 1)];
        Assert.NotEmpty(quests);
        await server.PrepareAsync("Fickle", fickle =>
        {
            fickle["Bag"] = new JsonArray();
            // A status is stored as the number of its enum value, under the quest's id as text.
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
                // Empties the message, so that the "Quest abandoned." awaited below belongs to
                // this quest and not to the one before.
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
            // An item is carried if it is a card or if a quest's first goal collects it, and such
            // a goal names its item in Target[1]. Items serve as their own Guid, which stays
            // unique because each rule gives one stack.
            fickle["Bag"] = new JsonArray([.. rules.Items.Where(item => item.Pack == PackType.Card
                || quests.Any(quest => quest.Goals[0].Kind == GoalKind.Collect && quest.Goals[0].Target[1] == item.Id))
                .Select(item => new JsonObject { ["Guid"] = item.Id, ["Item"] = item.Id, ["Count"] = 20 })]);
            // Only Done is written, one number for each goal and each at the count it needs. The
            // status stays as the first pass left it.
            foreach (QuestRule quest in quests)
                fickle["Quests"]![$"{quest.Id}"]!["Done"] = new JsonArray([.. quest.Goals.Select(goal => (JsonNode)goal.Needed)]);
        });
        using Visitor again = await Visitor.ComeAsync(server.Address, "Fickle");
        // False sorts before true, so the soup comes first, while he still stands beside its
        // giver. The others keep their order.
        foreach (QuestRule quest in quests.OrderBy(quest => quest != soup))
        {
            if (quest != soup && quest.Giver != 0)
                await again.FollowAsync(quest.Id);
            // The name stands on both sides only so that a failure tells which quest was refused.
            Assert.Equal((quest.Name, 0), (quest.Name, (await again.Client.DeliverTaskAsync(quest.Id, 0)).Code));
        }
    }
}
