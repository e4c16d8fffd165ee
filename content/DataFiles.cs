/*
 * Turns the static tables of the content, such as places, people, items, jobs and quests, into
 * UTF-8 JSON. Each output has a public method that shapes the tables with LINQ and hands the
 * result to Json, so one set of options governs them all. Rows for the game mostly use short keys
 * or bare positions in arrays, while Server writes full names. NoRiding and Beside feed both Rules
 * and Server, so that both sides agree. No call depends on an earlier one. ToDictionary throws on
 * a doubled key, so the numbers in a table must be unique.
 */
using System.Numerics;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace OrrinKRAE.Content;

/// <summary>Writes the country down for the game and for its server.</summary>
public static class DataFiles
{
    /// <summary>
    /// These become the t of a person's row in Index. The model is looked at first: a "portal_gate"
    /// gets 3 even if its Gives is not 0, another person who gives something gets 5, and the rest
    /// get 1. Creatures have a plain 1 written in the same place, so a change of PersonType doesn't
    /// reach them.
    /// </summary>
    private const int PortalType = 3, PersonType = 1, GatherType = 5;

    /// <summary>
    /// WhenWritingDefault leaves out members that are null, 0 or false, so a reader must take a
    /// missing member for that value. Empty texts and lists are still written, and so are zeros
    /// inside arrays, which keeps positions fixed. IncludeFields matters for types that hold their
    /// values in public fields, such as Vector2 and value tuples. The relaxed encoder writes a
    /// letter such as é as it is, not as an escape. The serializer locks the options at their first
    /// use, so later changes to them throw.
    /// </summary>
    private static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
        IncludeFields = true,
    };

    /// <summary>
    /// As data is declared as object, the serializer goes by its type at run time. The same holds
    /// for members and array items declared as object, which is why helpers can return anonymous
    /// rows that way. Queries not yet run are run in here, so an error in a table may surface only
    /// in this call. Number keys become texts: place 7 stands under "7".
    /// </summary>
    public static byte[] Json(object data) => JsonSerializer.SerializeToUtf8Bytes(data, Options);

    /// <summary>Scenes, people, jobs and the models of what they wear.</summary>
    public static byte[] Index() => Json(new
    {
        scenes = Country.Places.ToDictionary(place => place.Entry,
            place => new { nav = place.File, name = place.Name, res = place.File }),
        npcs = People.All.Select(person => (person.Id, Row: new NpcRow(person.Name, 0, 2,
            person.Model == "portal_gate" ? PortalType : person.Gives != 0 ? GatherType : PersonType,
            person.Model, person.Scale)))
            .Concat(Creatures.All.Select(creature =>
                (creature.Id, Row: new NpcRow(creature.Name, creature.Level, 1, 1, creature.Model, creature.Scale))))
            .ToDictionary(pair => pair.Id, pair => pair.Row),
        jobs = Jobs.All.ToDictionary(job => job.Id,
            job => new
            {
                n = job.Name, a = job.Attack, r = job.Reach, mb = job.BodyOf(woman: false), mg = job.BodyOf(woman: true),
            }),
        equip = Items.All.Where(item => item.Model.Length > 0).ToDictionary(item => item.Id,
            item => item.Kind == Items.Shield ? new[] { item.Model, "" } : ["", item.Model]),
        wardrobe = Wardrobe.Looks.ToDictionary(look => look.Id, look => new object[] { look.Slot, look.Male, look.Female }),
    });

    /// <summary>
    /// The names of the members are the JSON keys, so renaming one changes the output. Index needs
    /// this common type to join people and creatures in one sequence before it keys them by number;
    /// a number used by both makes it throw. s is 2 for people and 1 for creatures. People have
    /// level 0, which the options leave out, so their rows have no l.
    /// </summary>
    private sealed record NpcRow(string n, int l, int t, int s, string m, float r);

    /// <summary>
    /// A row is an array without names, so a value is known only by its position, and none may be
    /// moved or dropped. The zeros do get written, since the options leave out default members but
    /// not array items. Dividing by 2f keeps the fraction: a size of 255 gives 127.5.
    /// </summary>
    public static byte[] Minimaps() => Json(Country.Places.ToDictionary(place => place.Entry,
        place => new object[] { place.File, place.Size / 2f, 0, place.Size / 2f, 1, 0, 0, 0, 0, 1, place.Size / 2f, 1 }));

    /// <summary>The rules and the words of the game.</summary>
    public static byte[] Rules() => Json(new Dictionary<string, object>
    {
        ["items"] = Items.All.Select((item, sort) => (item, sort)).ToDictionary(pair => pair.item.Id, pair => new
        {
            n = pair.item.Name, d = Facts.Of(pair.item), i = pair.item.Picture, t = pair.item.Type, s = pair.item.Kind,
            q = pair.item.Quality, b = TabOf(pair.item),
            u = pair.item.Usable ? 1 : 0,
            g = pair.item is { Usable: true, Stack: > 1, ToScene: 0, Refines: false, Play: null } ? 1 : 0,
            cd = pair.item.Usable ? 1000 : 0, lv = pair.item.Level, ep = pair.item.Part, st = pair.item.Stack,
            so = pair.sort + 1, cg = pair.item.Usable ? new[] { 1, 1000 } : null,
        }),
        ["skills"] = Jobs.Skills.SelectMany(skill => Enumerable.Range(1, skill.Levels).Select(level => (skill, level)))
            .ToDictionary(pair => pair.skill.Row(pair.level), pair => SkillRow(pair.skill, pair.level)),
        ["buffs"] = Buffs.All.ToDictionary(buff => buff.Id,
            buff => new
            {
                n = buff.Name, i = buff.Icon, show = 1,
                d = $"{Facts.Changes(buff.Id)}{(buff.MaxStack > 1 ? " each" : "")}\n{buff.Desc}".Trim(),
                hr = buff.Good && !Quests.All.Any(quest => quest.Holds.Buff == buff.Id) ? 1 : 0,
            }),
        ["attrs"] = AttributeRows.All.ToDictionary(attr => attr.Id,
            attr => new { n = attr.Name, p = attr.Panel, so = attr.Sort, dt = attr.Kind }),
        ["jobs"] = Jobs.All.ToDictionary(job => job.Id,
            job => new { p = job.Parent, r = job.Rank, n = job.Name, i = job.Icon, nt = job.Open ? 1 : 0, sx = new[] { 3 } }),
        ["tree"] = Jobs.Skills.Where(skill => skill.Job != 0).GroupBy(skill => (skill.Job, skill.Tree.Row))
            .Select(row => new object[]
            { row.Key.Job, row.Key.Row,
                Enumerable.Range(0, 7).Select(column => row.FirstOrDefault(skill => skill.Tree.Column == column)?.Group ?? 0) }),
        ["errors"] = Texts.Errors,
        ["baseexp"] = Enumerable.Range(1, Jobs.MostLevel - 1).ToDictionary(level => level, Jobs.ExperienceTo),
        ["statcost"] = Jobs.StatCosts.Index().ToDictionary(pair => pair.Index, pair => pair.Item),
        ["grids"] = Texts.Grids,
        ["jobexp"] = Enumerable.Range(1, 3)
            .SelectMany(rank => Enumerable.Range(1, Jobs.MostJobLevel - 1).Select(level => (rank, level)))
            .ToDictionary(pair => pair.level + pair.rank * 100,
                pair => new[] { Jobs.JobExperienceTo(pair.rank, pair.level), 1 }),
        ["npcfn"] = People.All.Where(person => person.Interactions.Length > 0)
            .ToDictionary(person => person.Id, person => new { ia = person.Interactions, d = 3 }),
        ["interact"] = QuestData.Offers(),
        ["dialogues"] = QuestData.Talks(),
        ["tasks"] = QuestData.Tasks(),
        ["progress"] = Quests.Progress,
        ["shops"] = Shops.All.ToDictionary(shop => shop.Id,
            shop => new
            {
                n = shop.Name, np = shop.IsCounter ? shop.Keeper : 0,
                tabs = shop.Shelves.Select(shelf => new object[] { shelf.Id, shelf.Name, 1 })
            }),
        ["goods"] = Shops.Wares.GroupBy(ware => ware.Shelf).ToDictionary(shelf => shelf.Key, shelf => shelf.Select(ware =>
            new[] { ware.Id, ware.Item.Id, 1, ware.Item.Price, 1, ware.Item.ADay, ware.Item.ADay > 0 ? 1 : 0, 0 })),
        ["rozod"] = Country.Places.Where(place => place.HasMap).Select(place => place.Entry),
        ["places"] = Country.Places.ToDictionary(place => place.Entry, PlaceRow),
        ["skillfx"] = ShowData.Skills(),
        ["skillshow"] = new Dictionary<int, int> { [Jobs.Strike] = Shows.Strike, [Jobs.Spark] = Shows.Spark },
        ["fxrow"] = ShowData.Effects(),
        ["bufffx"] = ShowData.OfBuffs(),
        ["npcsub"] = Creatures.All.Where(creature => creature.Heavy).ToDictionary(creature => creature.Id, _ => 2),
        ["mails"] = Texts.Letters,
        // Pieces are sold one by one, the rest by number; all for Zeze.
        ["trade"] = Items.All.Where(item => item.Trade == 1)
            .ToDictionary(item => item.Id, item => new[] { item.Part > 0 ? 1 : 2, 2 }),
        ["mounts"] = Wardrobe.Mounts.ToDictionary(mount => mount.Id, mount => new
        {
            s = mount.Slot, n = mount.Name, i = mount.Icon, q = mount.Quality, m = mount.Model, r = Wardrobe.Saddle,
            so = mount.Id, sw = new[] { mount.Icon, mount.Icon },
        }),
        // Where none for the road may come in, none that flies may either.
        ["ridefb"] = NoRiding.ToDictionary(place => place.Key,
            place => place.Value.Contains(Mount.ForTheRoad) ? [1, 1, 1] : new[] { 1 }),
        ["hairs"] = Wardrobe.Hairs.ToDictionary(hair => hair.Id,
            hair => new object[] { hair.Woman ? 2 : 1, 1, hair.Id, $"hair_{hair.Id}" }),
        ["jobx"] = Jobs.All.ToDictionary(job => job.Id,
            job => new
            {
                d = $"{job.Desc}\n\nYou can learn {Lore.Listed(SkillsOf(job), "and")}.", bi = $"{job.Icon}_big", ti = job.Icon,
                h = new[] { job.Head(false), job.Head(true) },
            }),
        ["itemtype"] = new { s = Texts.SubTypes, p = Texts.Parts, j = "·" },
        ["npchead"] = People.All.Where(person => person.Clothes is not null).Select(person => person.Id)
            .Concat(Creatures.All.Select(creature => creature.Id)).Select(id => (Id: id, Face: id))
            // Some people look like a creature, and have its face.
            .Concat(People.All.Join(Creatures.All, person => person.Model, creature => creature.Model,
                (person, creature) => (person.Id, Face: creature.Id)))
            .Concat(People.Things.GroupBy(thing => thing.Model).SelectMany(alike => alike.Select(thing =>
                (thing.Id, Face: alike.First().Id))))
            .ToDictionary(head => head.Id, head => Pictures.HeadOf(head.Face)),
        ["worldmap"] = Country.Places.Where(place => place.HasMap)
            .ToDictionary(place => place.Entry, place => new object[] { place.OnMap.Cell, place.OnMap.Picture }),
        ["taskaward"] = QuestData.Awards(),
        ["guildicon"] = Guilds.Pictures,
        ["buffx"] = Buffs.All.ToDictionary(buff => buff.Id,
            buff => new[] { buff.Good ? 1 : 2, buff.Id % 1000, 1, buff.Seconds }),
        ["buffbg"] = new[] { "buff_back", "buff_back_good", "buff_back_bad" },
    });

    /// <summary>
    /// Built anew at each read, and only from places whose list isn't empty. Server writes the
    /// lists as they are, while Rules turns each into [1, 1, 1] if it holds Mount.ForTheRoad and
    /// into [1] if not. Since both start here, they name the same places.
    /// </summary>
    private static Dictionary<long, int[]> NoRiding =>
        Country.Places.Where(place => place.NoRiding.Length > 0).ToDictionary(place => place.Entry, place => place.NoRiding);

    /// <summary>
    /// Gives the b of an item's row in Rules. A type without an arm of its own falls to 1 without
    /// an error, so a new type that belongs elsewhere needs an arm here.
    /// </summary>
    private static int TabOf(Item item) => item.Type switch { Items.Equipment => 2, Items.Material => 3, _ => 1 };

    /// <summary>
    /// Rules calls this for each level from 1 to skill.Levels, so a skill of three levels has three
    /// rows. Only l, sp and d differ between them. A skill that isn't active gets bt 2 and a cd of
    /// 0, which is left out, even if it has a Cooldown. pre is null when nothing is needed, because
    /// an empty list would still be written. Otherwise it holds pairs of group and level: [[12, 3]]
    /// asks for level 3 of group 12.
    /// </summary>
    private static object SkillRow(Skill skill, int level) => new
    {
        g = skill.Group, l = level, ml = skill.Levels, rel = (int)skill.Aim, dmax = skill.Range,
        cd = skill.Active ? skill.Cooldown : 0, sp = skill.SpAt(level), ch = skill.Chant, j = skill.Job, sh = skill.Show,
        n = skill.Name, i = skill.Icon, bt = skill.Active ? 1 : 2,
        pre = skill.Needs.Length == 0 ? null : skill.Needs.Select(need => new[] { need.Group, need.Level }),
        d = Facts.Of(skill, level),
    };

    /// <summary>What is seen of somebody, each thing where it is worn.</summary>
    private static Dictionary<int, int> Slots(params int[] looks) =>
        Wardrobe.Looks.Where(look => looks.Contains(look.Id)).ToDictionary(look => look.Slot, look => look.Id);

    /// <summary>
    /// Rows of tp run number, x, height, z, yaw, tasks; those of rg run 1 for round or 2, x,
    /// height, z, width, length, 0. In npc, only the first stand of a person counts, moved by
    /// Beside, while portals are taken at their exact spot. A portal that shares its number with a
    /// standing person or with another portal of the place would double a key and throw.
    /// </summary>
    private static object PlaceRow(Place place)
    {
        // A flat point has its z in Y, and the height between comes from the floor there: (12.5,
        // 40) over a floor of 3.25 becomes [12.5, 3.25, 40]. The floor is asked at the unrounded
        // point. Rows of tp and rg spread the three numbers among their own items, while pt and
        // npc keep them as an array.
        double[] At(Vector2 flat) => [Round(flat.X), Round(place.Floor(flat)), Round(flat.Y)];
        return new
        {
            tp = place.TaskPoints.ToDictionary(pair => pair.Key,
                pair => (object[])[pair.Value.Npc, .. At(pair.Value.At), pair.Value.Yaw, pair.Value.Tasks]),
            rg = place.Regions.ToDictionary(pair => pair.Key,
                pair => (object[])[pair.Value.Round ? 1 : 2, .. At(pair.Value.Center), pair.Value.Width, pair.Value.Length, 0]),
            pt = place.Points.ToDictionary(pair => pair.Key, pair => At(pair.Value)),
            npc = place.Stands.GroupBy(stand => stand.Npc).Select(group => (Id: group.Key, At: Beside(group.First())))
                .Concat(place.Portals.Select(portal => (Id: portal.Npc, At: new Vector2(portal.X, portal.Z))))
                .ToDictionary(pair => pair.Id, pair => At(pair.At)),
        };
    }

    /// <summary>
    /// Names for the job's description in Rules, in the order of Jobs.Skills. Only skills whose Job
    /// is this very one count, not those of its Parent; without any, the array is empty.
    /// </summary>
    private static string[] SkillsOf(Job job) =>
        [.. Jobs.Skills.Where(skill => skill.Job == job.Id).Select(skill => skill.Name)];

    /// <summary>One goes to stand before people, but a little aside, so that one sees them while they talk.</summary>
    private static Vector2 Beside(Stand stand)
    {
        // The direction below has length 1, so this is the distance from the stand whatever the
        // yaw.
        const float Away = 1.8f;
        // In degrees. Those without Clothes are met from straight ahead. For the others, 60
        // degrees at a distance of 1.8 puts the spot about 1.56 to the side and 0.9 ahead.
        float aside = People.Of(stand.Npc).Clothes is null ? 0 : 60;
        // The yaw is in degrees, but SinCos takes radians. With sin for x and cos for z, a yaw of
        // 0 looks along z and one of 90 along x.
        var (sin, cos) = MathF.SinCos((stand.Yaw - aside) * MathF.PI / 180);
        // Y of the result carries z, as PlaceRow and Server read it. Somebody with Clothes at (10,
        // 20) with a yaw of 90 gives an angle of 30 degrees, sin 0.5 and cos 0.866, and so the
        // spot (10.9, 21.56).
        return new Vector2(stand.X + sin * Away, stand.Z + cos * Away);
    }

    /// <summary>
    /// Widening a float to double lays bare its tail: 0.1f becomes 0.10000000149011612. Rounding
    /// cuts that off and keeps the JSON short, at the cost of at most 0.005. Halves go to the even
    /// digit, so 0.125 becomes 0.12 and 0.375 becomes 0.38.
    /// </summary>
    private static double Round(float value) => Math.Round(value, 2);

    /// <summary>Which model shows whom.</summary>
    public static byte[] NpcModels() => Json(new
    {
        npc = People.All.Where(person => person.Model.Length > 0).ToDictionary(person => person.Id, person => person.Model),
        fx = Shows.Sights.ToDictionary(sight => sight.Id, sight => sight.Model),
        look = People.All.Where(person => person.Clothes is not null).ToDictionary(person => person.Id, person => new
        {
            b = $"npc_{person.Id}", i = person.Work.Length > 0 ? "Work" : "Idle", h = Pictures.HeadOf(person.Id),
            r = $"hair_{person.Id}", f = person.Glasses, a = person.Hat, l = person.Left, w = person.Right,
        }),
    });

    /// <summary>
    /// The key "events" comes from the name of the parameter, so renaming that would rename the key
    /// in the JSON. The list is read while Json writes, in the caller's order. The Music in bgm is
    /// the same name that NameCheck looks for under sound/.
    /// </summary>
    public static byte[] Sounds(IEnumerable<string> events) =>
        Json(new { bgm = Country.Places.ToDictionary(place => place.Entry, place => place.Music), events });

    /// <summary>What the server needs: strengths, prizes, rules, and where everything is.</summary>
    public static byte[] Server() => Json(new
    {
        scenes = Country.Places.Select(place => new
        {
            entry = place.Entry, nav = place.File, start = new[] { place.Start.X, place.Start.Y },
            stands = place.Stands.Join(People.All, stand => stand.Npc, person => person.Id, (stand, person) => new
            {
                npc = stand.Npc, x = stand.X, z = stand.Z, yaw = stand.Yaw, gives = person.Gives, offers = person.Interactions
            }),
            spawns = place.Spawns.Select(spawn =>
                new { creature = spawn.Creature, x = spawn.X, z = spawn.Z, radius = spawn.Radius, count = spawn.Count }),
            portals = place.Portals.Select(portal =>
                new { npc = portal.Npc, x = portal.X, z = portal.Z, scene = portal.Scene, toX = portal.ToX, toZ = portal.ToZ }),
            points = place.Points.Select(point => new { id = point.Key, x = point.Value.X, z = point.Value.Y })
                .Concat(place.Stands.DistinctBy(stand => stand.Npc).Select(stand => (Id: (long)stand.Npc, At: Beside(stand)))
                    .Select(point => new { id = point.Id, x = point.At.X, z = point.At.Y }))
                .Concat(place.TaskPoints.Select(point => new { id = point.Key, x = point.Value.At.X, z = point.Value.At.Y })),
            regions = place.Regions.Select(region => new
            {
                id = region.Key, x = region.Value.Center.X, z = region.Value.Center.Y,
                size = MathF.Max(region.Value.Width, region.Value.Length)
            }),
            water = place.Water().Select(at => new[] { at.X, SceneMaker.WaterLine, at.Y }),
        }),
        creatures = Creatures.All.Select(creature => new
        {
            id = creature.Id, level = creature.Level, hp = creature.Hp, attack = creature.Attack, defence = creature.Defence,
            experience = creature.Experience, jobExperience = creature.JobExperience,
            speed = creature.Speed, reach = creature.Reach, magic = creature.Magic, fierce = creature.Fierce,
            respawn = creature.RespawnSeconds, name = creature.Name, home = Lore.HomeOf(creature),
            drops = creature.Drops.Select(drop => new[] { drop.Item, drop.Chance, drop.Most }),
        }),
        items = Items.All.Select(item => new
        {
            id = item.Id, name = item.Name, type = item.Type, part = item.Part, job = item.Job, stack = item.Stack,
            level = item.Level,
            price = item.Price, trade = item.Trade, hp = item.HealHp, sp = item.HealSp, buff = item.Buff, scene = item.ToScene,
            mount = item.Mount, mountHours = item.MountHours, refines = item.Refines,
            holds = item.Holds.Select(pair => new[] { pair.Item, pair.Count }),
            toy = item.Play is { } play ? new
            {
                told = play.Told, effect = play.Effect, calls = play.Calls.Creature, unheard = play.Calls.Unheard,
                floats = play.Floats,
            } : null,
            worn = item.Worn.Select(pair => new[] { pair.Attr, pair.Value }),
            looks = Slots(item.Look),
        }),
        skills = Jobs.Skills.Select(skill => new
        {
            group = skill.Group, job = skill.Job, levels = skill.Levels, aim = (int)skill.Aim, range = skill.Range,
            cooldown = skill.Cooldown, chant = skill.Chant, cast = skill.Cast, sp = skill.Sp, power = skill.Power,
            heal = skill.Heal, radius = skill.Radius, hits = skill.Hits, buff = skill.Buff, magic = skill.Magic,
            raises = skill.Raises, given = skill.Given, hit = skill.Show == 0 ? 0 : ShowData.HitOf(skill.Show),
            needs = skill.Needs.Select(need => new[] { need.Group, need.Level }),
        }),
        buffs = Buffs.All.Select(buff => new
        {
            id = buff.Id, seconds = buff.Seconds, most = buff.MaxStack, good = buff.Good,
            change = buff.Change.Select(pair => new[] { pair.Attr, pair.Percent })
        }),
        jobs = Jobs.All.Select(job => new
        {
            id = job.Id, parent = job.Parent, rank = job.Rank, open = job.Open, hp = job.Hp, sp = job.Sp,
            hpLevel = job.HpPerLevel, spLevel = job.SpPerLevel, attack = job.Attack, clothes = job.Clothes
        }),
        quests = QuestData.ForServer(),
        wares = Shops.Wares.Select(ware => new
        {
            id = ware.Id, item = ware.Item.Id, price = ware.Item.Price, limit = ware.Item.ADay, npc = ware.Shop.Keeper
        }),
        supplies = Trade.Supplies.Select(supply => new { item = supply.Item, offers = supply.Offers, most = supply.Most }),
        lots = Trade.Lots.Select(lot => new { type = lot.Type, item = lot.Item, price = lot.Price, minutes = lot.Minutes }),
        guilds = Guilds.All.Select(guild => new
        {
            name = guild.Name, level = guild.Level, ground = guild.Ground, sign = guild.Sign, stars = guild.Stars,
            open = guild.Open,
            levelNeeded = guild.LevelNeeded, room = guild.Room, activity = guild.Activity, announce = guild.Announce,
            notice = guild.Notice,
            members = guild.Members, neighbours = guild.Neighbours,
        }),
        mounts = Wardrobe.Mounts.Select(mount =>
            new { id = mount.Id, slot = mount.Slot, speed = mount.Speed, given = mount.Given }),
        hairs = Wardrobe.Hairs.Select(hair => new { id = hair.Id, sex = hair.Woman ? 2 : 1 }),
        healPerLevel = Jobs.HealPerLevel, jobTeacher = $"{People.Of(People.Odo).Name} {Lore.SpotOf(People.Odo)}",
        experience = Enumerable.Range(1, Jobs.MostLevel).Select(Jobs.ExperienceTo),
        jobExperience = Enumerable.Range(1, 3)
            .Select(rank => Enumerable.Range(1, Jobs.MostJobLevel).Select(level => Jobs.JobExperienceTo(rank, level))),
        statCosts = Jobs.StatCosts,
        perPoint = AttributeRows.PerPoint.Select(gain => new { stat = gain.Stat, raises = gain.Raises, by = gain.By }),
        noRiding = NoRiding,
        letters = Letters.First.Select(letter => new
        {
            from = letter.From, title = letter.Title, text = letter.Text, hours = letter.Hours,
            template = letter.Template, gifts = letter.Gifts.Select(gift => new[] { gift.Item, gift.Count }),
        }),
        raffle = Raffle.ForServer(), song = LanternSong.ForServer(), stones = SingingStones.ForServer(),
        saplings = Saplings.ForServer(),
        talk = new
        {
            questions = SmallTalk.Questions, where = SmallTalk.Where, sale = SmallTalk.Sale,
            same = SmallTalk.Same, taste = SmallTalk.Taste,
            manners = SmallTalk.Manners.ToDictionary(manner => $"{manner.Key}", manner => manner.Value),
            wishes = Topics(SmallTalk.Wishes),
            things = Topics(Lore.Things), advice = Topics(SmallTalk.Advice), places = Topics(Lore.Places),
            leisure = SmallTalk.Leisure,
        },
        neighbours = Neighbours.All.Select(person => new
        {
            id = person.Id, name = person.Name, sex = person.Woman ? 2 : 1, job = person.Job, level = person.Level,
            at = person.At is { } at ? new[] { at.X, at.Y, person.Yaw } : null, looks = Slots(person.Looks),
            worn = new[] { person.Weapon }.Where(weapon => weapon != 0).ToDictionary(_ => 1), friend = person.Friend,
            wants = (int)person.Wants, voice = person.Voice is not { } voice ? null : new
            {
                tells = voice.Tells, wonders = voice.Wonders, says = voice.Says, stays = voice.Stays,
                own = Topics(voice.Own.Concat(Lore.OfSelf(person))),
                manners = voice.Manners.ToDictionary(manner => $"{manner.Key}", manner => manner.Value),
            },
        }),
    });

    /// <summary>
    /// Gives topics one shape, whether they come from SmallTalk, from Lore or from a neighbour's
    /// own voice, so a key changed here changes in all these lists. The query runs only when Json
    /// writes it. An empty source gives an empty list, not a missing member.
    /// </summary>
    private static IEnumerable<object> Topics(IEnumerable<Topic> topics) => topics.Select(topic =>
        new { words = topic.Words, what = topic.What, where = topic.Where, sale = topic.Sale, more = topic.More });
}
