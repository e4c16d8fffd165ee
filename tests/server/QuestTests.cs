using System.Numerics;
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Quests beside the way: favours, shelves, and what counts only where it belongs.</summary>
public sealed class QuestTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task A_favour_is_taken_followed_and_given_up_again()
    {
        using Visitor ida = await Visitor.ComeAsync(server.Address, "Ida");
        await ida.ReachMeadowAsync();
        Assert.Equal(TaskState.CanAccept, ida.Status(101));
        Assert.Equal(Refusal.NoQuest, (await ida.Client.AcceptTaskAsync(102, 0)).Code);
        Assert.Equal(0, (await ida.Client.AcceptTaskAsync(101, 0)).Code);
        await ida.UntilAsync(_ => ida.Heard("A Garden With Feet"), "nobody says what she has taken on");
        Assert.Equal(0,
            (await ida.Client.RequestAsync(MessageId.FollowTask, new TaskFollowReq { Id = 101, Follow = true })).Code);
        await ida.UntilAsync(world => world.Player.Tasks.Value.Infos[101].Follow && ida.Status(101) == TaskState.Running,
            "she does not follow it");
        Assert.Equal(Refusal.QuestStays, (await ida.Client.GiveUpTaskAsync(3)).Code);
        Assert.Equal(0, (await ida.Client.GiveUpTaskAsync(101)).Code);
        await ida.UntilAsync(_ => ida.Status(101) == TaskState.CanAccept, "it is not offered again");
    }

    [Fact]
    public async Task Soup_gets_cold_and_is_fetched_again()
    {
        const int Soup = 106, Granny = 2004, Talk = 3106;
        await server.PrepareAsync("Sue", sue => sue["Quests"] = new JsonObject
        {
            [$"{Soup}"] = new JsonObject
            { ["Status"] = (int)TaskState.Finish, ["Done"] = new JsonArray(1), ["Started"] = 1 }
        });
        using Visitor sue = await Visitor.ComeAsync(server.Address, "Sue");
        await sue.UntilAsync(_ => sue.Status(Soup) == TaskState.Running && sue.Heard("cold"), "it is hot for ever");
        await sue.TalkAsync(Soup, Talk, Granny);
        const int HotSoup = 6007;
        await sue.UntilAsync(_ => sue.Heard("three minutes")
            && sue.World.Self!.Buffs.Values.Any(buff => buff.ConfigId == HotSoup),
            "nobody tells her to run");
    }

    [Fact]
    public void Soup_arrives_hot_on_foot_but_not_by_the_way()
    {
        const int Soup = 106;
        const float Pace = 4.75f;
        Rules rules = Rules.Read(ServerFixture.Content);
        QuestRule quest = rules.Quest(Soup)!;
        SceneRule scene = rules.Scene(quest.Goals[0].Scene);
        PointRule granny = scene.Points.Find(point => point.Id == quest.Goals[0].Point)!;
        var (x, z, far) = (granny.X, granny.Z, 0f);
        foreach (long next in (ReadOnlySpan<long>)[102, 103])
        {
            PortalRule gate = scene.Portals.Find(gate => gate.Scene == next)!;
            far += OnFoot(gate.X, gate.Z);
            (scene, x, z) = (rules.Scene(next), gate.ToX, gate.ToZ);
        }
        PointRule wick = scene.Points.Find(point => point.Id == quest.Giver)!;
        far += OnFoot(wick.X, wick.Z);
        Assert.InRange(far / Pace / quest.Seconds, 0.1, 0.3);

        float OnFoot(float toX, float toZ)
        {
            NavGrid ground = Rules.ReadGround(ServerFixture.Content, scene);
            Vector3 At(float x, float z) => new(x, ground.WalkHeight(x, z, 0) ?? 0, z);
            Vector3[] way = [At(x, z), .. PathFinder.Find(ground, At(x, z), At(toX, toZ))!];
            return way.Zip(way.Skip(1), Vector3.Distance).Sum();
        }
    }

    [Fact]
    public async Task A_letter_is_read_where_it_lies()
    {
        const int Quest = 16, Wood = 103, Letterbox = 5003, Look = 122;
        int read = (int)Rules.Read(ServerFixture.Content).Quest(Quest)!.Goals[0].Target[1];
        await server.PrepareAsync("Lettie", lettie => lettie["Quests"] =
            new JsonObject { [$"{Quest}"] = new JsonObject { ["Status"] = (int)TaskState.Running } });
        using Visitor lettie = await Visitor.ComeAsync(server.Address, "Lettie");
        Assert.Equal(Refusal.Elsewhere, (await lettie.Client.TriggerTaskEventAsync(read, 1)).Code);
        await lettie.FollowAsync(Quest);
        Assert.Equal(Wood, lettie.World.SceneEntry);
        long box = lettie.Nearest(WorldEntity.Npc, Letterbox).Uid;
        Assert.Equal(0, (await lettie.Client.InteractAsync(box, Look, 0, 0, 0, 0)).Code);
        Assert.Equal(TaskState.Running, lettie.Status(Quest));
        Assert.Equal(0, (await lettie.Client.TriggerTaskEventAsync(read, 1)).Code);
        await lettie.UntilAsync(_ => lettie.Status(Quest) == TaskState.Finish, "nobody knows that she has read it");
    }
}
