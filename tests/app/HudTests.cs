/*
 * Opens parts of the main screen on a simulated desk and checks what a player would see there:
 * quests, maps, chat, avatars, skills, entries and the stick. A test usually loads game data,
 * builds a Desk, makes one UiContext from it, fills the WorldState and opens the part, mostly
 * inside a Holder. Screen, player and world share that context, so a change to the world's
 * entities shows only once further frames have run through Frame, Wait or Until. Only then are the
 * visible objects looked up, by type and object name, and compared. Several tests draw their own
 * prefab as JSON, so that a layout they depend on is spelled out beside the check.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What the main screen tells of quests, effects and whoever is chosen.</summary>
public sealed class HudTests
{
    [Fact]
    public async Task Every_quest_at_the_side_lists_its_goals()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Quest 3 is given 9 of 5 and must read "5" and "/5", so the count is capped at the goal.
        // The quest of standing on the bridge has no count at all. Quest 3 comes twice, running
        // and finished, and wants its tick both times: the tick goes by the count reached and not
        // by the state.
        foreach (var (quest, state, done, texts) in new (int, TaskState, int, string[])[]
        {
            (3, TaskState.Running, 9, ["Defeat Moss Hog", "5", "/5"]), (101, TaskState.Running, 2, ["Get Moss Tuft", "2", "/6"]),
            (4, TaskState.Running, 0, ["Stand on the bridge in Clover Meadow"]),
            (109, TaskState.Running, 0, ["Tap the Hopeful Sapling", "0", "/1"]),
            (3, TaskState.Finish, 5, ["Defeat Moss Hog", "5", "/5"]),
        })
        {
            UiContext game = desk.Game(data);
            TaskRow row = data.Rules.Task(quest)!;
            SideQuestView cell = new(desk.Ui.Assets.Build(SideQuestView.Prefab, desk.Layer));
            new TeamUpTaskTab(game).Fill(cell, new TaskInfo { TaskId = quest, Status = state, CompleteNum = { done } }, row);
            // The whole text of the cell is compared in order, heading first, with two spaces
            // between tag and name. Labels that are hidden or empty are left out, so a count that
            // doesn't apply must be one of these.
            Assert.Equal([$"{row.Tag}  {row.Name}", .. texts],
                cell.View!.Root.Collect<Label>().Where(label => label is { Running: true, Text.Length: > 0 })
                    .Select(label => label.Text));
            // What is reached has a tick, and nothing else.
            Assert.Equal(texts is [_, "5", "/5"],
                cell.View.Root.Collect<LayoutRect>().Any(tick => tick is { Running: true, Object.Name: "Done" }
                    && tick.Object.FindNamed("Check") is null));
        }
    }

    [Fact]
    public async Task The_quests_at_the_side_are_seen_whole_or_not_at_all()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        using var desk = new Desk();
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        // Nine quests are more than the side can hold at once, as at most five titles are allowed
        // below, so the list has to be turned to read them.
        for (int quest = 1; quest <= 9; quest++)
            game.Me.Tasks.Value.Infos[quest] = new TaskInfo { TaskId = quest, Status = TaskState.Running };
        Assert.True(desk.Ui.Open(new Holder(new TeamUpTaskTab(game))));
        desk.Wait(20);
        Quad room = desk.Seen<ScrollView>().Single().Viewport!.Corners;
        var read = new HashSet<string>();
        // Each turn checks the quests now in view and adds their titles to the set, then turns the
        // wheel one step. Twelve steps must bring all nine by. A title seen on several turns
        // counts once.
        for (int turn = 0; turn < 12; turn++)
        {
            // Climbs from the label to its "Title" and from there to the quest's own object.
            // Quests whose group isn't fully opaque are passed over, since one that doesn't fit
            // may still be there but faded out.
            Label[] lines = [.. desk.Seen<Label>().Where(label => label.Object.Parent!.Name == "Title"
                && label.Object.Parent.Parent!.Get<AlphaGroup>() is { Alpha: 1 })];
            // The lower bound keeps the loop beneath from passing on an empty view.
            Assert.InRange(lines.Length, 3, 5);
            foreach (Label line in lines)
            {
                Quad quest = line.Object.Parent!.Parent!.Rect!.Corners;
                // Together the two checks say that the quest lies inside the viewport from its
                // lower edge to its upper one. One unit of slack is left at either end for
                // rounding.
                Assert.InRange(quest.A.Y, room.A.Y - 1, quest.B.Y);
                Assert.InRange(quest.B.Y, quest.A.Y, room.B.Y + 1);
                read.Add(line.Text);
                // Puts the pointer on the middle of a quest, so that the turn of the wheel after
                // the loop happens over the list. The last quest visited is where it stays.
                desk.Host.Input.Move(Touch.Mouse, (quest.A + quest.C) / 2);
            }
            desk.Host.Input.Turn(-1);
            desk.Wait(3);
        }
        Assert.Equal(9, read.Count);
    }

    [Fact]
    public async Task The_large_map_says_what_its_colours_mean()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // Takes the first portal the data knows, so the test depends on no particular id.
        int gate = Enumerable.Range(1, 100_000).First(id => data.Npc(id)?.IsPortal == true);
        // The gate gets X = 1 and the other one, with template 0, X = 2. This is what lets the
        // dots be told apart after sorting.
        for (int i = 1; i <= 2; i++)
            game.World.Entities[i] = new() { Uid = i, Kind = WorldEntity.Npc, TemplateId = i == 1 ? gate : 0, X = i };
        desk.Ui.Open(new BigMapPanel(game));
        // Waits for the line of the legend with these words, then reads the colour of the first
        // picture that shares its parent. Without the wait the lookup could run before the panel
        // has built its legend.
        Color Of(string words)
        {
            Label? told = null;
            desk.Until(() => (told = desk.Seen<Label>().FirstOrDefault(label => label.Text == words)) is not null);
            return told!.Object.Parent!.Collect<Picture>()[0].Color;
        }
        // Sorted by X, the gate is shown[0] and the other shown[1], whatever order the dots are
        // kept in.
        Color[] shown = [.. game.Get<MapDots>().All.OrderBy(dot => dot.At.X).Select(dot => dot.Color)];
        // Colours are compared as the distance over their four channels, so tiny differences of
        // rounding are allowed.
        Assert.Equal(0, Vector4.Distance(Of("Ways out").Vector, shown[0].Vector), 0.02f);
        Assert.Equal(0, Vector4.Distance(Of("People and things").Vector, shown[1].Vector), 0.02f);
    }

    /// <summary>As large as the view, at its lower end, or around a point at its top.</summary>
    [Theory]
    [InlineData("0,0,1,1,0,0,0,0,0.5,0.5")]
    [InlineData("0,0,1,0,0,0,0,0,0.5,0")]
    [InlineData("0,1,1,1,0,0,0,0,0.5,0.5")]
    public async Task Lines_and_cells_are_seen_however_their_place_was_drawn(string place)
    {
        GameDataStore data = await Desk.OwnAsync();
        // In the string below, which begins with two dollar signs, two braces open a value and a
        // third before them is a plain brace of the JSON. The place under test goes into the last
        // node alone; the box and the list keep this fixed one.
        const string Box = "\"rt\":[0,0,0,0,0,0,400,300,0,0]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Box}},"c":[{"t":"box","scroll":[1],"loop":[1]}]},
            {"n":"list","p":0,{{Box}},"c":[{"t":"scroll","ct":2},{"t":"loop"}]},{"p":1,"rt":[{{place}}]}]}
            """, "ui_sys_main_chatboxwidget");
        UiContext game = desk.Game(data);
        // The lines are there before the box opens, so it must show the end of them at once.
        for (int i = 0; i < 20; i++)
            game.Get<ChatLog>().Push(new ChatLine(ChatChannel.Nearby, 1, "Ann", "Hello", false));
        Assert.True(desk.Ui.Open(new Holder(new ChatBoxHud(game))));
        SceneObject list = desk.Layer.FindNamed("list")!, content = list.Children[0];
        float Bottom(SceneObject of) => of.Rect!.Corners.A.Y;
        // The last line's lower edge must meet that of the list, within one unit: the newest chat
        // is in view and neither cut off nor floating.
        Assert.Equal(Bottom(list), Bottom(content.Children[^1]), 1f);

        // Builds the same prefab a second time, without the chat, to try its looping list alone.
        // It gets 25 cells that are filled with nothing, and the first must settle with its upper
        // edge on that of the list.
        UiLoopList cells = desk.Ui.Assets.Build("ui_sys_main_chatboxwidget", desk.Layer)!.Root.Collect<UiLoopList>()[0];
        cells.Show(ItemView.Prefab, 25, (_, _) => { });
        desk.Until(() => MathF.Abs(cells.Cells[0].RootRect.Corners.B.Y - cells.Object.Rect!.Corners.B.Y) < 1);
    }

    /// <summary>Beside one's own, which is a woman's, a Stormwarden's.</summary>
    [Theory]
    [InlineData(WorldEntity.Player, 1003, 1, 6002, "body_stormwarden_m_head", "job_stormwarden", "drop_blue")]
    [InlineData(WorldEntity.Player, 1002, 2, 6001, "body_lampwright_f_head", "job_lampwright", "bun_gold")]
    [InlineData(WorldEntity.Npc, 2002, 0, 0, "head_2002")]
    [InlineData(WorldEntity.Monster, 3002, 0, 6002, "head_3002", "drop_blue")]
    public async Task Whoever_is_chosen_shows_his_own_face_and_job_and_what_lasts_on_him(
        int kind, int template, int gender, int lasts, params string[] his)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var pictures = new Dictionary<Sprite, string>();
        // Two jobs give three names each, and four more are added, so ten in all.
        string[] all = [.. new[] { "stormwarden", "lampwright" }
            .SelectMany(job => new[] { $"body_{job}_m_head", $"body_{job}_f_head", $"job_{job}" }),
            "head_2002", "head_3002", "drop_blue", "bun_gold"];
        foreach (string name in all)
            desk.Ui.Assets.Sprite(name, picture => pictures[picture] = name);
        // Pictures come by callback, and they are keyed by sprite. Ten entries thus also mean ten
        // different sprites; if two names shared one, the count would stay below ten and Seen
        // could not tell them apart.
        desk.Until(() => pictures.Count == all.Length);
        var world = new WorldState(() => 0);
        // One's own career and sex are the same in each row. They give body_stormwarden_f_head and
        // job_stormwarden, the two names added to what is expected.
        world.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = 1003, Sex = 2 });
        UiContext game = desk.Game(null!, world, data);
        // Selects the uid first and then puts somebody there. The parameters hide those of the
        // test with the same names, so the first call with uid 6 takes nothing from the row.
        void Choose(int uid, int kind, int template, int gender, int lasts)
        {
            game.Player.Select(uid);
            world.Entities[uid] = new WorldEntity
            {
                Uid = uid, Kind = kind, TemplateId = template, Gender = gender,
                Buffs = { [1] = new BuffInfo { ConfigId = lasts } }
            };
        }
        // Nothing is left of whoever was chosen before.
        Choose(6, WorldEntity.Player, 1002, 1, 6001);
        desk.Ui.Open(new Holder(new AvatarInfoHud(game)));
        desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game)));
        // Only the one chosen can bring the lampwright's sign, as one's own is the Stormwarden's.
        // Waiting for it makes sure that the first choice was really drawn before the second
        // replaces it; otherwise nothing could be left over to find.
        desk.Until(() => Seen().Contains("job_lampwright", StringComparison.Ordinal));
        Choose(7, kind, template, gender, lasts);
        // Names the visible sprites, sorted and joined. Sprites that aren't among the ten, such as
        // frames and backgrounds, fall out, while one shown twice is listed twice.
        string Seen() => string.Join(", ", desk.Seen<Picture>().Select(picture => picture.Sprite).OfType<Sprite>()
            .Select(sprite => pictures.GetValueOrDefault(sprite)).OfType<string>().Order());
        // In the first row both are Stormwardens, so job_stormwarden must appear twice, beside a
        // male and a female head and drop_blue. A sign missing on either side therefore fails the
        // test.
        string expected = string.Join(", ", his.Append("body_stormwarden_f_head").Append("job_stormwarden").Order());
        desk.Wait(1000, () => Seen() == expected);
        // Asserted after the wait, so that a mismatch is reported with both lists of names.
        Assert.Equal(expected, Seen());
    }

    [Fact]
    public async Task On_the_small_map_north_is_up()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // At the northern edge of the harbour, with somebody behind him.
        var world = new WorldState(() => 0) { SceneEntry = 101 };
        var place = new MovementInfo { Pos = new Vec3 { X = 48, Z = 90 } };
        world.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1, MovementInfo = place } });
        // Ten behind him in Z, with the same X. It is added before the one at his own place, and
        // HighOf below counts the markers in that order.
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, X = 48, Z = 80 };
        // And with somebody right where he stands.
        world.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, X = 48, Z = 90 };
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, world, data);
        // The tick comes after his place is pushed and before the map opens, so that the map finds
        // him where the server put him.
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new Holder(new MiniMapHud(game))));
        desk.Until(() => desk.Layer.FindNamed("Marker") is not null);
        desk.Wait(1);

        // At the northern edge the part of the picture that is shown must begin at its upper end,
        // which is 0 in texture coordinates.
        RawPicture map = desk.Layer.FindNamed("MapPicture")!.Get<RawPicture>()!;
        // Pictures begin at their top.
        Assert.Equal(0, map.Texture!.Uv(map.Part).Y, 0.001f);
        // The height of a mark's middle, taken from two opposite corners. The index picks among
        // marks of the same name: 0 is the one ten behind, 1 the one at his own place.
        float HighOf(string name, int which = 0) => desk.Seen<Picture>().Where(mark => mark.Object.Name == name)
            .Select(mark => (mark.Object.Rect!.Corners.A.Y + mark.Object.Rect.Corners.C.Y) / 2).ElementAt(which);
        // Larger Z must be higher on the screen, so whoever stands at 80 is drawn below the player
        // at 90.
        Assert.True(HighOf("Marker") < HighOf("Self"));
        Assert.Equal(HighOf("Self"), HighOf("Marker", 1), 1f);
    }

    /// <summary>Marks are used again, for whoever comes next.</summary>
    [Fact]
    public async Task The_small_map_marks_everybody_as_often_as_he_comes()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0) { SceneEntry = 101 };
        world.Place(1, 46, 46);
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, world, data);
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new Holder(new MiniMapHud(game))));
        desk.Until(() => desk.Seen<LayoutRect>().Any(rect => rect.Object.Name == "Self"));
        // One of each kind, each four away from the player in X and in Z but in different
        // directions, so that neither place nor colour can be mistaken for another's.
        WorldEntity[] all =
        [
            new() { Uid = 7, Kind = WorldEntity.Monster, X = 42, Z = 42 },
            new() { Uid = 8, Kind = WorldEntity.Npc, X = 50, Z = 42 },
            new() { Uid = 9, Kind = WorldEntity.Player, X = 42, Z = 50 },
        ];
        // Clears the three, puts in those wanted, lets the map look again and returns place, width
        // and colour of the marks. Being a set, it doesn't care which mark object was used for
        // whom.
        HashSet<(Vector2, float, Color)> Marks(params IEnumerable<WorldEntity> there)
        {
            foreach (WorldEntity entity in all)
                world.Entities.Remove(entity.Uid);
            foreach (WorldEntity entity in there)
                world.Entities[entity.Uid] = entity;
            // Looked for a few times a second.
            desk.Frame(1);
            // The frame before lets a second pass, so the map's next search is due; this one lets
            // its result be drawn.
            desk.Frame();
            return [.. desk.Seen<Picture>().Where(mark => mark.Object.Name == "Marker")
                .Select(mark => (mark.Object.Rect!.Position, mark.Object.Rect.Width, mark.Color))];
        }
        // Repeats the whole exchange until all three have marks. After this the pictures are
        // loaded, and a single try each is enough below.
        desk.Until(() => Marks(all).Count == all.Length);
        (Vector2, float, Color)[] own = [.. all.Select(entity => Assert.Single(Marks(entity)))];
        // Each of the three, marked alone, must have a colour of its own.
        Assert.Equal(all.Length, own.Select(mark => mark.Item3).Distinct().Count());
        // Nobody, all, the third alone, then the first two in reverse. Each time the marks must be
        // just those that the same people had when alone. A mark that kept its last owner's colour
        // or place, or stayed when its owner left, would show up here.
        foreach (int[] there in (int[][])[[], [0, 1, 2], [2], [1, 0]])
            Assert.Equal([.. there.Select(i => own[i])], Marks(there.Select(i => all[i])));
    }

    /// <summary>Strangers and creatures are marked on the small one only.</summary>
    [Fact]
    public async Task The_large_map_marks_people_company_and_where_one_goes()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0) { SceneEntry = 101 };
        world.Place(1, 46, 46);
        // Uid 9 is of one's party, which is the difference between the friend and the player with
        // uid 6 further down.
        world.Social.Party = new TeamTotalDetailInfo { MemberList = { [9] = new TeamMemberDetailInfo { Guid = 9 } } };
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, world, data);
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new BigMapPanel(game)));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Object.Name == "OrrinMapPicture"));
        // The middles of the pictures with this name, in the order in which they are seen.
        Vector2[] Of(string name) => [.. desk.Seen<Picture>().Where(picture => picture.Object.Name == name)
            .Select(picture => picture.Object.Rect!.Corners).Select(corners => (corners.A + corners.C) / 2)];
        // Takes all four uids away before adding, so that calls don't build upon one another. The
        // frames after it let the map search again and draw.
        Vector2[] Marks(params WorldEntity[] there)
        {
            foreach (int uid in (int[])[6, 7, 8, 9])
                world.Entities.Remove(uid);
            foreach (WorldEntity entity in there)
                world.Entities[entity.Uid] = entity;
            desk.Frame(1);
            desk.Wait(2);
            return Of("Mark");
        }
        WorldEntity somebody = new() { Uid = 8, Kind = WorldEntity.Npc, X = 56, Z = 46 },
            friend = new() { Uid = 9, Kind = WorldEntity.Player, X = 46, Z = 56 };
        // It grows into its place as it opens.
        desk.Frame(1);
        desk.Wait(1);
        Vector2 self = Assert.Single(Of("Self"));
        // Four are there and two marks are expected. The somebody stands ten to the east, so his
        // mark is more than 9 to the right of one's own; the friend stands due north and is told
        // by not being so. A mark for the monster or the stranger would make the list too long.
        Assert.Equal([somebody, friend], Marks(somebody, new() { Uid = 7, Kind = WorldEntity.Monster, X = 40 }, friend,
            new() { Uid = 6, Kind = WorldEntity.Player, X = 40 }).Select(mark => mark.X > self.X + 9 ? somebody : friend));
        Vector2 mark = Assert.Single(Marks(friend));
        // Due north means the same X after rounding and a clearly higher Y.
        Assert.Equal((0, true), (MathF.Round(mark.X - self.X), mark.Y > self.Y + 9));

        // Where he is already he needs no flag.
        desk.TapAt(mark);
        desk.Wait(1);
        Vector2 flag = Assert.Single(Of("Destination"));
        Assert.InRange(Vector2.Distance(mark, flag), 0, 1);
        desk.TapAt(self);
        desk.Frame();
        Assert.Empty(Of("Destination"));
    }

    [Fact]
    public async Task A_skill_on_the_pad_shows_what_is_left_of_its_rest_each_time_and_whether_one_can_pay_for_it()
    {
        // The rest is in milliseconds. A whole hour makes the shares easy to read: half of it is
        // 30m, a quarter 15m.
        const int Group = 5, Hour = 3_600_000;
        GameDataStore data = await Desk.ForeignAsync($$"""
            {"skills": { "51": { "g": {{Group}}, "l": 1, "cd": {{Hour}}, "sp": 9, "i": "spark_gold" } } }
            """);
        using var desk = new Desk();
        var world = new WorldState(() => 0) { SelfId = 1 };
        // The same object stays in the world for the whole test; its Sp is changed in the loop,
        // and 9 is just what the skill costs.
        WorldEntity self = world.Entities[1] = new WorldEntity { Uid = 1, Kind = WorldEntity.Player, Sp = 9, MaxSp = 20 };
        world.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillWheel = new SkillWheel { WhellSkills = { [1] = new SkillWheelSlot { SkillConfigId = 51, Enable = true } } }
        });
        UiContext game = desk.Game(null!, world, data);
        // The pad has its skills in a fight.
        game.Player.Select(7);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster };
        Assert.True(desk.Ui.Open(new Holder(new JoyStickSkillHud(game))));
        Sprite? own = null;
        desk.Ui.Assets.Sprite("spark_gold", picture => own = picture);
        // Waits for the icon itself, drawn in white with the right sprite. Before that Now would
        // have no settled picture to read.
        desk.Until(() => own is not null && desk.Seen<Picture>().Any(part =>
            part.Object.Name == "skillIcon_Img" && part.Color == Color.White && part.Sprite == own));
        // What is left, the spirit one has, and what should be seen. Ten seconds are added to a
        // rest so that the time the test takes doesn't tip it: 30m 10s is 50.28 percent, and still
        // reads "50% 30m". Spirit 9 pays for the skill and 8 doesn't. The rows go back and forth
        // between resting and ready, so whatever stays from the row before is noticed.
        foreach (var (left, spirit, seen) in new[]
        {
            (0, 9, "ready"), (Hour / 2, 9, "50% 30m"), (Hour / 4, 8, "25% 15m, too dear"), (0, 8, "ready, too dear"),
            (Hour / 2, 20, "50% 30m"), (0, 20, "ready"),
        })
        {
            // Some of it is over before anybody looks.
            game.Me.SkillCooldowns[Group] = left == 0 ? 0 : Wording.NowMs + left + 10_000;
            // Changed on the entity in place, so the pad must look at it again and can't wait for
            // a new one.
            self.Sp = spirit;
            // What it is drawn with comes when it is first needed.
            desk.Wait(200, () => Now() == seen);
            Assert.Equal(seen, Now());
        }

        string Now()
        {
            // Fails when no such picture is seen, so BarTime_Img is only asked for while the mask
            // is there.
            Picture Part(string name) => desk.Seen<Picture>().First(part => part.Object.Name == name);
            // The mask is visible only during a rest; without it the skill counts as ready and the
            // bar isn't read.
            bool rests = desk.Seen<Picture>().Any(part => part.Object.Name == "Mask_Img");
            return (rests ? $"{Part("BarTime_Img").FillAmount * 100:0}% {desk.Texts}" : "ready")
                + (Part("skillIcon_Img").Color == Color.White ? "" : ", too dear");
        }
    }

    [Fact]
    public async Task Whoever_is_chosen_next_shows_his_level_though_it_is_the_same()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        Assert.True(desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game))));
        // The kind serves as uid too, so each round chooses somebody else, and the third is like
        // the first again. Level 37 never changes: a label that is written only when the number
        // differs, but emptied for a new choice, would be blank in the second round.
        foreach (int kind in (int[])[WorldEntity.Monster, WorldEntity.Player, WorldEntity.Monster])
        {
            game.World.Entities.Clear();
            game.Player.Select(kind);
            game.World.Entities[kind] = new WorldEntity { Uid = kind, Kind = kind, Level = 37 };
            desk.Frame();
            Assert.Single(desk.Seen<Label>(), label => label.Text == "37");
        }
    }

    [Fact]
    public async Task Life_and_spirit_have_bars_of_their_own()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.Player.Select(7);
        (game.World.SelfId, game.World.Entities[1], game.World.Entities[7]) = (1,
            new WorldEntity { Uid = 1, Kind = WorldEntity.Player, Hp = 100, MaxHp = 500, Sp = 80, MaxSp = 200 },
            new WorldEntity { Uid = 7, Kind = WorldEntity.Player, Hp = 600, MaxHp = 1000, Sp = 40, MaxSp = 50 });
        // Own bars: 100 of 500 is 20 and 80 of 200 is 40. The other's: 600 of 1000 is 60 and 40 of
        // 50 is 80. Four different shares show a bar that is swapped with another or fed from the
        // wrong person.
        foreach (var (part, bars) in new (UiPart, float[])[]
            { (new AvatarInfoHud(game), [20, 40]), (new TargetAvatarInfoHud(game), [60, 80]) })
        {
            var panel = new Holder(part);
            Assert.True(desk.Ui.Open(panel));
            desk.Frame();
            // How full a bar is lies in the right anchor of its filling, from 0 to 1. Life is
            // expected before spirit.
            Assert.Equal(bars, desk.Seen<LayoutRect>().Where(rect => rect.Object is { Name: "Filling", Parent.Name: "Room" })
                .Select(filling => MathF.Round(filling.AnchorMax.X * 100)));
            // Closed before the next part opens, or the second round would find four bars.
            desk.Ui.Close(panel);
        }
    }

    [Fact]
    public async Task A_name_that_is_too_long_ends_before_what_stands_beside_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.Player.Select(7);
        game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Player, Name = new string('W', 60) };
        Assert.True(desk.Ui.Open(new Holder(new TargetAvatarInfoHud(game))));
        desk.Frame();
        Label name = desk.Seen<Label>().Single(label => label.Text.Contains('W'));
        // The width of the laid out text, and not of its box, must fit in the box with one unit to
        // spare. At least 1 is asked, so a name that vanished doesn't pass.
        Assert.InRange(name.Layout.Size.X, 1, name.Object.Rect!.Width + 1);
    }

    [Fact]
    public async Task Entries_stay_at_the_right_whatever_holds_them()
    {
        GameDataStore data = await Desk.OwnAsync();
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}},"c":[{"t":"box","loop":[1]}]},{"p":0,{{Whole}},"c":[{"t":"loop"}]}]}
            """, "ui_sys_main_functionentrywidget");
        var world = new WorldState(() => 0);
        // Two functions are open, so that the widget has entries to place.
        world.PushRecord(MessageId.SyncFunctions, new FunctionOpenInfo { FunctionOpenInfos = { { 2, true }, { 4, true } } });
        Assert.True(desk.Ui.Open(new Holder(new FunctionEntryHud(desk.Game(null!, world, data)))));
        // The panel stays open while the screen widens from 1920 to 2400. The entry must move
        // along: its right edge lies within 96 of the screen's, so from 1824 at first and from
        // 2304 after.
        foreach (int width in (int[])[1920, 2400])
        {
            desk.Host.Input.ScreenSize = new Vector2(width, 1080);
            desk.Frame();
            desk.Host.Frame(1);
            Assert.InRange(desk.Layer.FindNamed("SelectFunction_ClickEvent")!.Rect!.Corners.C.X, width - 96, width);
        }
    }

    [Fact]
    public async Task The_stick_needs_no_picture_to_be_touched_and_lets_go_of_whoever_falls()
    {
        GameDataStore data = await Desk.OwnAsync();
        // Whole fills its parent and Ring is a square of 200 in the middle. In the prefab below,
        // the area to be touched has a place but no picture, and only the ring carries one.
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]", Ring = "\"rt\":[0.5,0.5,0.5,0.5,0,0,200,200,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}},"c":[{"t":"box","cg":[1],"rect":[-1,2]}]},{"p":0,"c":[{"t":"cg"}]},{"p":0,{{Whole}}},
            {"p":0,{{Ring}},"n":"TImage","c":[{"t":"raw"}]}]}
            """, "ui_sys_main_joystickmovewidget");
        UiContext game = desk.Game(data);
        Assert.True(desk.Ui.Open(new Holder(new JoyStickMoveHud(game))));
        desk.Host.Frame(1);
        // Pressed at 500, 500 and drawn straight up by 400, far beyond the ring. The stick must
        // give exactly one upwards, neither more nor slanted.
        desk.Host.Input.Press(0, new Vector2(500, 500));
        desk.Frame();
        desk.Host.Input.Move(0, new Vector2(500, 900));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // Another finger taps somebody there meanwhile.
        desk.Host.Input.Press(1, new Vector2(900, 300));
        desk.Frame();
        desk.Host.Input.Release(1, new Vector2(900, 300));
        desk.Frame();
        Assert.Equal(Vector2.UnitY, game.Stick);
        // SelfId isn't set in this test, and it is the entity under 0 whose death counts. Finger 0
        // is still down, so the stick has to fall back to zero without being released.
        game.World.Entities[0] = new WorldEntity { Dead = true };
        desk.Frame();
        Assert.Equal(Vector2.Zero, game.Stick);
    }

    [Fact]
    public async Task No_button_of_the_main_screen_lies_under_another()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0) { SceneEntry = 101 };
        world.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1, MovementInfo = new() } });
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, world, data);
        game.Player.Select(7);
        // With a monster chosen, the panel of the target and the skills of a fight are on the
        // screen too, which makes it as crowded as it gets here.
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster };
        Assert.True(desk.Ui.Open(new MainHud(game)));
        desk.Frame();
        // A button for which no place to tap is found counts as covered. Parent and name are given
        // back, so a failure tells which one it was.
        IEnumerable<string> Covered() => desk.Seen<Button>().Select(button => button.Object)
            .Where(button => Desk.PlaceOf(desk.Host, button) is null).Select(button => $"{button.Parent!.Name}/{button.Name}");
        // What has no picture yet lets the finger through.
        desk.Wait(1000, () => !Covered().Any());
        Assert.Empty(Covered());
        // Without a lower bound a screen with no buttons would pass. Two for each slot of the bar
        // must be there at least.
        Assert.InRange(desk.Seen<Button>().Count(), 2 * SharedRules.BarSlots, 100);
    }
}

/// <summary>A panel with nothing but one part of the main screen.</summary>
internal sealed class Holder(UiPart part) : UiPanel("ui_sys_mainpanel", UiLayer.Popup)
{
    /// <summary>
    /// Borrows the prefab of the main panel but adds the one part to its root, so queries in a test
    /// aren't disturbed by the other parts. The part belongs to this panel; each test makes a new
    /// Holder for each part.
    /// </summary>
    protected override void Bind(UiView view) => Add(view.RootRect, part);
}
