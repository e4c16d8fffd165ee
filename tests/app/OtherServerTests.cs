/*
 * Plays the whole game through a Player against a ScriptedServer that a test bends to its purpose.
 * xUnit makes a new instance for every test, so server and data folder are fresh each time, and
 * Dispose ends both. A test steers by what it leaves in the server: Instead and Services replace
 * single answers, LastWord names the word after which the connection ends, Reply answers messages,
 * and Push speaks unasked. Enter brings the player into the world, which the tests about places
 * need first. Hear then waits for what the server gets from him, and Read for what he sees.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Numerics;
using Google.Protobuf;
using Halden.Proto;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// The whole game against servers that do as they like. They run alone: some change the proxy of the whole process.
/// </summary>
[Collection(nameof(OtherServerTests))]
[CollectionDefinition(nameof(OtherServerTests), DisableParallelization = true)]
public sealed class OtherServerTests : IDisposable
{
    /// <summary>
    /// Two players of one test can share this folder: what the first has left there is found by the
    /// second.
    /// </summary>
    private readonly string _data = Directory.CreateTempSubdirectory("krae-player").FullName;
    private readonly ScriptedServer _server = new();

    public void Dispose()
    {
        // Players are disposed when their test method ends, and xUnit calls this afterwards, so
        // the folder goes when nobody plays in it any more.
        _server.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    /// <summary>
    /// The tests that log in at the server's own address meet no question. It takes a plain http
    /// address elsewhere to bring it up, hence FromElsewhere.
    /// </summary>
    [Fact]
    public void A_password_leaves_unprotected_only_when_the_player_says_so() => FromElsewhere(address =>
    {
        using (var player = new Player(address, _data))
        {
            player.LogIn("ann");
            player.Read("others on the way can read your password");
            player.TapText("Cancel");
            // Cancelling must come before anything is sent: not one web request may have reached
            // the server.
            Assert.Empty(_server.WebRequests);
            // A "no" is not remembered: the same button asks again.
            player.Tap("Enter_Btn");
            player.Read("others on the way can read your password");
            player.TapText("Log in");
            player.Read("Start");
            Assert.Contains(_server.WebRequests, request => request.Contains("credential=secret", StringComparison.Ordinal));
        }
        // He was asked once.
        using var again = new Player(address, _data);
        // This player gets the same folder and taps no "Log in". If the question came up again,
        // "Start" would be awaited in vain.
        again.Write("Password_Input", "secret");
        again.Tap("Enter_Btn");
        again.Read("Start");
    });

    [Fact]
    public void The_plain_login_asks_as_well() => FromElsewhere(address =>
    {
        // It lies within the data folder, so Dispose removes it as well.
        string content = Path.Combine(_data, "plain");
        PlainPlayTests.Link("", content, "ui");
        using var player = new Player(address, _data, content);
        player.Await(App.Page.Login);
        player.LogInPlainly("ann");
        // What lies below a question can't be tapped, and its second answer is no.
        player.TapPlain(640, 455);
        // The question has its first answer at x = 505 and its second at x = 775, both at the same
        // height.
        player.TapPlain(775, 431);
        // Still at the login and nothing sent: neither the tap below the question nor the "no" has
        // gone through.
        Assert.Equal((App.Page.Login, 0), (player.Page, _server.WebRequests.Count));
        player.TapPlain(640, 455);
        player.TapPlain(505, 431);
        player.Await(App.Page.Roles);
    });

    [Fact]
    public void A_place_that_is_refused_ends_no_session()
    {
        using var player = new Player(_server.Address, _data);
        // He enters before the answers are replaced, so that the first place is still granted and
        // the next one is refused.
        Enter(player);
        // Refused, and yet the player's figure comes: he is there.
        _server.Instead[$"{MessageId.OwnEntity}"] = ScriptedServer.Message(MessageId.OwnEntity, FigureIn("clover_meadow"));
        _server.Instead[$"{MessageId.SceneLoaded}"] = ScriptedServer.Message(MessageId.SceneLoaded, 0x28, 3);
        // The push sends him to another place. He reports SceneLoaded from there, and gets the
        // refusal and his figure in return.
        _server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102000 }.ToByteArray());
        Hear(player, MessageId.SceneLoaded);
        // Whoever has a figure can walk, and the server hears of it.
        player.Host.Input.KeyDown(Key.W);
        Hear(player, MessageId.Walk);
    }

    [Fact]
    public void Behind_the_picture_of_a_place_nobody_hears_the_player()
    {
        using var player = new Player(_server.Address, _data);
        Enter(player);
        player.Until(() => !player.Host.Covered(), "he never arrives");
        // Both pushes come before Speaks is reset. From then until it is set again the picture has
        // to stay, which gives the test time to touch and press keys behind it.
        _server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102000 }.ToByteArray());
        _server.Push(MessageId.PartyInvitation, new NotifyInvitee { InviteGuid = 8 }.ToByteArray());
        _server.Speaks.Reset();
        player.Until(player.Host.Covered, "he doesn't leave");
        foreach (Action<int, Vector2> touch in (Action<int, Vector2>[])[player.Host.Input.Press, player.Host.Input.Release])
        {
            touch(0, new Vector2(920, 170));
            player.Frame();
        }
        player.Press(Key.Enter);
        // "Send" would mean that the chat has opened, "invited" that the invitation shows through
        // the picture.
        Assert.DoesNotContain(player.Texts, text => text is "Send" || text.Contains("invited", StringComparison.Ordinal));
        _server.Speaks.Set();
        // The invitation came while he was covered and is kept until he arrives.
        player.Read("has invited you to join a Party.");
        // Enter does not answer an invitation: "Reject" can still be tapped after it.
        player.Press(Key.Enter);
        player.TapText("Reject");
        player.Tap("ChatBox");
        player.Read("Send");
    }

    [Fact]
    public void Each_number_presses_its_own_skill_and_the_wheel_brings_the_world_closer()
    {
        // None of them needs a target.
        int[] skills = [10041, 11041, 12041];
        // The server adds to it while the test reads it, so it has to bear two threads.
        var cast = new ConcurrentQueue<int>();
        _server.Reply = heard =>
        {
            if (heard.Id == MessageId.CastSkill)
                cast.Enqueue(Proto.Decode<CastSkillReq>(heard.Body).SkillId);
            return (heard.Id, []);
        };
        using var player = new Player(_server.Address, _data);
        Enter(player);
        player.Until(() => !player.Host.Covered(), "he never arrives");
        // The slots count from 1 and the keys go with them: i = 1 fills slot 2 with 11041, and
        // Key.One + 1 has to cast it.
        var pad = new DBSkillData { SkillWheel = new SkillWheel() };
        for (int i = 0; i < skills.Length; i++)
            pad.SkillWheel.WhellSkills[i + 1] = new SkillWheelSlot { SkillConfigId = skills[i], Enable = true };
        _server.Push(MessageId.SyncSkills, SyncIncrement.Between(new DBSkillData(), pad, 1));
        for (int i = 0; i < skills.Length; i++)
        {
            // The skills may reach the player some frames after the push, so the key is pressed
            // until a cast is heard. That can make several casts, and so all of them are compared,
            // not a single one.
            player.Until(() =>
            {
                player.Press(Key.One + i);
                return !cast.IsEmpty;
            }, "he casts nothing");
            Assert.All(cast, skill => Assert.Equal(skills[i], skill));
            // Without this the casts of one key would be held against the skill of the next.
            cast.Clear();
        }

        float height = 0;
        Placement eye = player.Host.Scene.Cameras.Single(camera => camera.Target is null).Object.Placement;
        // The change since the last call, and the new mark at once. C# reads the old height before
        // it assigns: with 5 as the mark and the eye at 4.8 it gives -5 + 4.8 = -0.2 and keeps
        // 4.8.
        float Rises() => -height + (height = eye.Position.Y);
        // The eye must rest first, or its own settling would pass for the work of the wheel. As
        // the mark begins at 0, the first call gives the whole height and not a change.
        player.Until(() => MathF.Abs(Rises()) < 0.0001f, "the eye never rests");
        player.Host.Input.Move(Touch.Mouse, player.Host.Input.ScreenSize / 2);
        player.Host.Input.Turn(1);
        player.Until(() => Rises() is < -0.001f or > 0.001f, "the wheel does nothing");
        Assert.True(Rises() < 0, "the world goes away");
    }

    /// <summary>
    /// A refusal and the end of the connection reach the player almost together. Whichever he
    /// notices first, he must read the reason, so each kind of refusal is tried three times.
    /// </summary>
    [Fact]
    public void Whoever_is_sent_away_reads_why()
    {
        using var player = new Player(_server.Address, _data);
        // Arms the server before the tap: the answer to the word is the refusal, and the
        // connection ends after it.
        void Try(string word, IMessage refusal)
        {
            (_server.LastWord, _server.Instead[word]) = (word, refusal);
            player.Tap("Login_Btn");
        }
        player.LogIn("ann");
        // What is noticed first, the answer or the end of the connection, is a matter of luck.
        for (int i = 0; i < 3; i++)
        {
            Try("connected", new ConnectServerResp { Type = ConnectServerResp.Types.RespType.MaxConnections });
            player.Read("Could not log in: the game gate refused the connection: MaxConnections");
        }
        // Both have to go, the replaced answer and the end of the connection, or the next tap
        // would fail as well.
        _server.Instead.Clear();
        _server.LastWord = null;
        // There is room now, and he needs no password for another try.
        player.Tap("Login_Btn");
        player.Read("Enter the world");
        // Leads from the characters back to the login, where the next LogIn begins.
        player.Tap("Close");
        // Kept, because null takes its place to refuse the ticket and the last round needs a login
        // that works.
        object? accepted = _server.Services["LoginService.verifySdk"];
        for (int i = 0; i < 3; i++)
        {
            (_server.LastWord, _server.Services["LoginService.verifySdk"]) = ("LoginService.verifySdk", null);
            player.LogIn("ann");
            player.Read("Could not log in: the login service did not accept the ticket");
        }
        (_server.LastWord, _server.Services["LoginService.verifySdk"]) = (null, accepted);
        for (int i = 0; i < 3; i++)
        {
            player.LogIn("ann");
            // The login itself still succeeds here; the refusal strikes one step later, when he
            // enters with his character. Its 2 is the number he reads at the end of the message.
            Try("1007", ScriptedServer.Message(MessageId.SelectRole, 0x08, 2));
            player.Read("Enter the world");
            player.Press(Key.Enter);
            player.Read("Could not enter the world: role select failed: 2");
            player.Tap("Close");
        }
    }

    /// <summary>Nothing is asked but what a login asks: whom one has made is found there.</summary>
    [Fact]
    public void Whoever_fails_at_the_gate_goes_on_by_his_next_tap_and_makes_nobody_twice()
    {
        void Has(params object[] roles) =>
            _server.Services["LoginService.getRoleInfo"] = ScriptedServer.Map(("RoleInfos", roles));
        // An account without characters leads to the making of one.
        Has();
        using var player = new Player(_server.Address, _data);
        player.LogIn("ann");
        player.Tap("Login_Btn");
        player.Tap("FeMaleSlate_ClickEvent");
        player.Write("Name_Input", "Dora");
        player.Tap("Create_Btn");
        // The request must be on its way before the server's state changes below.
        player.Read("Creating Dora");
        Has(ScriptedServer.Map(("baseInfo", new RoleBaseInfo { Id = 1001, Name = "Dora" }.ToByteArray())));
        // The answer has no body: she exists on the account from now on, but the player is told of
        // no character.
        _server.Push(MessageId.CreateRole);
        player.Read("Could not create the character: the server sent no character");

        _server.Instead[$"{MessageId.SceneLoaded}"] = ScriptedServer.Message(MessageId.SceneLoaded, 0x28, 3);
        // The same button does not make a second Dora. It logs in anew, finds her, and gets as far
        // as the place, which is refused with 3.
        player.Tap("Create_Btn");
        player.Read("Could not enter the world: scene load refused: 3");
        _server.Instead.Clear();
        player.Press(Key.Enter);
        player.Await(App.Page.World);
        // The names of the login calls are taken in pairs: six calls give three times "verifySdk
        // getRoleInfo", one for the first login and one for each of the two further tries. One
        // call more of this service would shift the pairs and fail the test.
        Assert.Equal(Enumerable.Repeat("verifySdk getRoleInfo", 3), _server.Calls.Select(call => call.Service.Split('.'))
            .Where(call => call[0] == "LoginService").Select(call => call[1]).Chunk(2).Select(calls => string.Join(' ', calls)));
    }

    /// <summary>The same server, but not on this machine: behind a proxy that it is itself.</summary>
    private void FromElsewhere(Action<string> play)
    {
        // Names that end in "example" are reserved and belong to no real host, so the proxy alone
        // can answer for this one.
        const string Elsewhere = "http://harbour.example:7000";
        // A proxy is asked with the whole address instead of the path, so the pages are entered
        // under that as well. ToArray copies them first, since the loop adds to what it walks
        // through.
        foreach (var (path, page) in _server.Pages.ToArray())
            _server.Pages[Elsewhere + path] = page;
        // The default proxy belongs to the process. It is set before the player is made and put
        // back even when the test fails, or later tests would go through a server that is gone.
        IWebProxy usual = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy(_server.Address);
        try
        {
            play(Elsewhere);
        }
        finally
        {
            HttpClient.DefaultProxy = usual;
        }
    }

    /// <summary>The player's figure, somewhere in the middle of a place, where one can walk.</summary>
    private static byte[] FigureIn(string scene)
    {
        // Starts in the middle, 100 for a width of 200, and goes towards greater x in one row
        // until a slanting step to the next cell is possible. The place must have such a spot
        // there, for nothing else ends the search.
        var ground = new NavGrid(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "nav", scene)));
        int x = ground.Width / 2, z = ground.Height / 2;
        while (!ground.CanWalk(x, ground.Base(x, z).Height, z, x + 1, z + 1, out _))
            x++;
        var place = new MovementInfo { Pos = new Vec3 { X = x, Y = ground.Base(x, z).Height, Z = z } };
        return new EntitySelf { Base = new EntityBase { Uuid = 1001, MovementInfo = place } }.ToByteArray();
    }

    /// <summary>
    /// Logs in as ann and takes the character that is offered. The world is the page when this
    /// returns, but its picture may still cover it: whoever wants to touch something waits for
    /// Covered to end.
    /// </summary>
    private static void Enter(Player player)
    {
        player.LogIn("ann");
        player.Tap("Login_Btn");
        player.Read("Enter the world");
        player.Press(Key.Enter);
        player.Await(App.Page.World);
    }

    /// <summary>
    /// Waits until the server takes a message with this id, and with this body if one is given;
    /// without a body the comparison gives null, which is not false, and any body will do. What is
    /// passed over on the way is used up and can't be heard later.
    /// </summary>
    private void Hear(Player player, uint id, byte[]? body = null)
    {
        // Waiting for the server happens on another thread, because this one must go on drawing
        // frames: a player who stands still says nothing.
        Task heard = Task.Run(() =>
        {
            while (_server.Take() is not { Method: null } said || said.Id != id || body?.SequenceEqual(said.Body) == false)
            {
            }
        });
        player.Until(() => heard.IsCompleted, $"the server hears no {id}");
        // IsCompleted is true for a failed task too; this brings its exception into the test.
        heard.GetAwaiter().GetResult();
    }
}
