using System.Numerics;
using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>From the front door into the world and out again, by taps and keys, against the real server.</summary>
public sealed class PlayTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public void A_new_player_comes_in_walks_talks_rides_and_is_thrown_out()
    {
        using var player = new Player(server.Address);
        player.Tap("Enter_Btn");
        player.Read("Enter your account");
        player.Write("Account_Input", "robin");
        player.Tap("Enter_Btn");
        player.Read("Enter password");
        player.Write("Password_Input", "secret");
        player.Tap("Enter_Btn");
        player.Tap("Login_Btn");

        player.Tap("FeMaleSlate_ClickEvent");
        player.Write("Name_Input", "Ro");
        player.Tap("Create_Btn");
        player.Read("Nickname does not meet the length requirements. Please try again.");
        player.Write("Name_Input", "Robin Red");
        player.Tap("Create_Btn");
        player.Until(() => player.Plain.Any(said => said.Text == "Loading map..."), "nobody says that Robin is on her way");
        player.Read("Pebble Harbour");
        player.Until(() => !player.Host.Covered(), "Robin never arrives");
        player.Read("New in Town");
        // Beside the buttons lies the world, though there is room for more of them.
        Assert.Null(player.Host.Screen.Hit(new Vector2(1395, 975)));

        using Visitor other = player.Await(Visitor.ComeAsync(server.Address, "Watcher"));
        WorldEntity Robin() => other.Look().Entities.Values.First(entity => entity.Name == "Robin Red");
        player.Until(() => other.Look().Entities.Values.Any(entity => entity.Name == "Robin Red"), "nobody sees Robin");
        long robin = Robin().Uid;
        // As she was chosen, with the first of women's hair.
        WorldEntity seen = Robin();
        Assert.Equal((GameRules.GenderFemale, 714), (seen.Gender, seen.Appearances.GetValueOrDefault(WorldEntity.HairSlot)));

        // The stick: a finger goes down at the left and pulls up.
        float before = Robin().Z;
        player.Host.Input.Press(1, new Vector2(250, 250));
        player.Frame();
        player.Host.Input.Move(1, new Vector2(250, 420));
        player.Until(() => Robin().PositionAt(double.MaxValue).Z > before + 1, "Robin does not walk");
        // Another finger opens the skill pad meanwhile and takes a deep breath, and the first one still steers.
        player.Tap("PeaceItem_ClickEvent");
        foreach (SceneObject slot in player.Host.Scene.Root.Collect<LayoutRect>()
            .Where(rect => rect.Running && rect.Object.Name == "Slot").Select(rect => rect.Object).ToArray())
            player.Tap(slot.Rect!.Middle());
        player.Until(() => other.Look().Notices.OfType<CastNotice>()
            .Any(cast => cast.SkillId / 10 == 1004 && cast.SourceId == robin), "Robin does not breathe");
        player.Host.Input.Move(1, new Vector2(250, 80));
        player.Until(() => Robin().VelZ < -1, "Robin does not turn back");
        player.Host.Input.Release(1, new Vector2(250, 80));
        player.Until(() => Robin().VelZ == 0, "Robin does not stop");

        player.Tap("ChatBox");
        player.Write("Chat_TInputField", "Hello, <b>harbour</b>!");
        player.Tap("Send_Btn");
        player.Read("<noparse>Hello, <b>harbour</b>!</noparse>");
        // For a quarter of a minute, of which some is over on a busy machine.
        player.Until(() => player.Texts.Any(text => text is ['1', >= '0' and <= '5', 's']), "he may speak again at once");
        // Somebody who lives there greets back, and leaves it at that.
        player.Until(() => player.Texts.Count(text => text.Contains(": </color>", StringComparison.Ordinal)) > 1,
            "nobody greets back");
        // Who taps a speaker's face whispers to him.
        other.Client.SendChat(other.Client.MapChatGroup, 2, "Ahoy!", 4);
        player.Read("Ahoy!");
        player.Tap("Avatar_Btn");
        player.Write("Chat_TInputField", "Psst!");
        player.Tap("Send_Btn");
        player.Until(() => other.Look().Social.Whispers.Any(whisper => whisper.Other == robin && whisper.Text == "Psst!"),
            "Robin does not whisper");
        player.Press(Key.Escape);

        // Behind a panel nobody steers by keys.
        player.Tap("Bag_ClickEvent");
        player.Read("Organize");
        player.Host.Input.KeyDown(Key.W);
        for (int i = 0; i < 30; i++)
            player.Frame();
        player.Host.Input.KeyDown(Key.Escape);
        player.Host.Input.KeyUp(Key.Escape);
        Assert.True(Robin().VelZ == 0, "Robin walks behind his backpack");
        player.Until(() => Robin().VelZ > 0, "Robin stays where he is");
        player.Host.Input.KeyUp(Key.W);

        // Whoever is in the party can be chosen there.
        player.Tap("PartyTab");
        player.Tap("Create_WT");
        player.Read("1/5");
        player.Tap("Filled");
        player.Read("100%");
        player.Tap("TaskTab");

        player.Tap("Mount");
        player.Until(() => Robin().Rider != 0, "Robin does not ride");

        using Visitor twin = player.Await(Visitor.ComeAsync(server.Address, "robin"));
        player.Read("The server closed the session.");
        player.Write("Password_Input", "guess");
        player.Tap("Enter_Btn");
        player.Read("Could not log in: Wrong password.");
        // The second time every screen is already known, and the keyboard alone leads through them.
        player.Write("Password_Input", "secret");
        player.Press(Key.Enter);
        player.Read("Start");
        player.Press(Key.Enter);
        player.Read("Robin Red");
        player.Press(Key.Enter);
        player.Read("New in Town");
        player.Read("Pebble Harbour");
        // Through a talk, too, up to its only answer.
        player.Tap("Frame_ClickEvent");
        player.Read("Welcome to Pebble Harbour, Robin Red.");
        player.Until(() =>
        {
            player.Press(Key.Enter);
            return player.Texts.Any(text => text.Contains("A Letter Without a Stamp", StringComparison.Ordinal));
        }, "the captain waits for an answer");
    }

    [Fact]
    public void Without_described_screens_the_plain_ones_lead_into_the_world()
    {
        using var content = new ContentWithout("ui");
        using var player = new Player(server.Address, content: content.Folder);
        player.Await(App.Page.Login);
        player.LogInPlainly("plain");
        foreach (string name in (string[])["Plain Joe", "Plain Jane"])
        {
            player.Await(App.Page.Roles);
            player.TapPlain(500, 656);
            player.Type(name);
            player.TapPlain(876, 656);
            player.Until(() => player.Plain.Any(said => said.Text.StartsWith($"{name}   ", StringComparison.Ordinal)),
                $"{name} is not there");
        }
        // The connection breaks while a character is being chosen: nobody gets in, but one can go back and log in again.
        server.Restart();
        player.TapPlain(876, 154);
        player.Await(App.Page.Roles);
        player.TapPlain(80, 58);
        player.Await(App.Page.Login);
        player.TapPlain(640, 213);
        player.Type(server.Address);
        player.TapPlain(640, 455);
        player.Await(App.Page.Roles);
        player.TapPlain(876, 154);

        using Visitor other = player.Await(Visitor.ComeAsync(server.Address, "Witness"));
        player.Until(() => other.Look().Entities.Values.Any(entity => entity.Name == "Plain Jane"), "Jane did not arrive");

        using var log = new OwnLog();
        // Every window of the menu opens, and one that asks for a name takes it from the keys at once.
        for (int i = 0; i < 10; i++)
        {
            player.TapPlain(1207, 394);
            player.TapPlain(292 + i % 5 * 172, 212 + i / 5 * 172);
            if (i == 6)
            {
                player.TapPlain(260, 143);
                player.Type("Witness");
                player.Press(Key.Enter);
                player.Until(() => other.Look().Social.FriendRequests.Count > 0, "Jane asks nobody");
            }
            player.Press(Key.Escape);
        }
        Assert.DoesNotContain(log.Lines, line => line.Contains("The interface failed", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Ada", "")]
    [InlineData("Bea", "Log in")]
    [InlineData("Cleo", "Entering the world...")]
    [InlineData("Dora", "Pebble Harbour")]
    public async Task Whoever_closes_the_game_is_gone_whatever_it_was_doing(string name, string moment)
    {
        using (await Visitor.ComeAsync(server.Address, name)) { }
        using Visitor other = await Visitor.ComeAsync(server.Address, $"{name} Watcher");
        using (var player = new Player(server.Address))
        {
            if (name is "Cleo" or "Dora")
            {
                player.LogIn(name);
                player.Tap("Login_Btn");
                player.Read("Enter the world");
                player.Host.Input.KeyDown(Key.Enter);
            }
            // On a busy machine Cleo is in before anybody could read it.
            if (moment.Length > 0 && name != "Cleo")
                player.Read(moment);
            else if (moment.Length > 0)
                player.Until(() => player.Page == App.Page.World || player.Texts.Contains(moment), "Cleo can't come in");
        }
        await other.UntilAsync(world => world.Entities.Values.All(entity => entity.Name != name), $"{name} is still there");
    }
}
