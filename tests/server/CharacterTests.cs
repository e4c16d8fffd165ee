/*
 * Checks how characters are made, named, chosen, stored and brought back. Some tests run requests
 * on an Ear in the shared World and then look at the accounts, the answer or the Store. Others
 * come to the ServerFixture as a Visitor and judge what the client is told. The tests of names
 * cover both sides: names that could pass for another are refused, while names in many scripts
 * must be let through.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Who one is: making, choosing and finding one's character again.</summary>
public sealed class CharacterTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// A name has 3 to 14 characters, as the first four rows show at both ends. "Harbour 0ffice" is
    /// short enough but is refused all the same. With five others the sixth character is still
    /// made, with six the seventh isn't, and without a valid token none is.
    /// </summary>
    [Theory]
    [InlineData("Ab", false)]
    [InlineData("Abe", true)]
    [InlineData("Fourteen chars", true)]
    [InlineData("Fifteen letters", false)]
    [InlineData("A-b-c", false)]
    [InlineData("Harbour 0ffice", false)]
    [InlineData("Sixth", true, 5)]
    [InlineData("Seventh", false, 6)]
    [InlineData("Stranger", false, 0, false)]
    public void A_new_character_has_a_name_of_his_own_and_what_one_begins_with(string name, bool comes, int others = 0,
        bool signed = true)
    {
        var sessions = new Sessions();
        string account = $"maker {Store.NextId()}", sign = sessions.Open(account).Sign;
        for (int i = 0; i < others; i++)
            World.Accounts.Add(new Character { Id = Store.NextId(), Account = account, Name = $"{account} {i}" });
        int hair = Rules.Hairs.First(rule => rule.Sex == 2).Id;
        var link = new Ear(World) { Account = account };
        // The table is built on this test's own Sessions, because only they know the token that
        // was opened for the account.
        new RequestTable(World, sessions).Run(link, MessageId.CreateRole, new AccountLoginCreateRoleReq
        { RoleName = name, Token = signed ? sign : "", Sex = 2, Appearances = { [WorldEntity.HairSlot] = hair } }.ToByteArray());
        List<Character> all = World.Accounts.CharactersOf(account);
        Assert.Equal(others + (comes ? 1 : 0), all.Count);
        AccountLoginCreateRoleResp answer = Told<AccountLoginCreateRoleResp>(link, MessageId.CreateRole);
        Assert.Equal((comes, comes ? name : null), (answer.Result == 0, answer.RoleBaseInfo?.Name));
        if (!comes)
            return;
        Assert.Equal((hair, 1), (all[0].Looks[WorldEntity.HairSlot], all[0].Skills[Whack]));
        Assert.Contains(Whack, all[0].Wheel.Values);
        // A letter's Until is a moment, counted from when the character was made: 48 hours give
        // Created + 48 * Hour. A rule with 0 hours gives Until 0, which means no end and so can't
        // be subtracted from.
        Assert.Equal(Rules.Letters.Select(letter => (letter.From, letter.Title, letter.Text, letter.Hours * (long)Hour)),
            all[0].Letters.Select(letter => (letter.From, letter.Title, letter.Text,
                letter.Until == 0 ? 0 : letter.Until - all[0].Created)));
        Assert.Equal((name, 2, 100, 0),
            (all[0].Name, all[0].Sex, all[0].Money[SharedRules.Zeze], all[0].Money[SharedRules.TradeZeze]));
    }

    [Fact]
    public void One_plays_the_character_that_one_has_chosen_and_nobody_elses()
    {
        var sessions = new Sessions();
        string account = $"chooser {Store.NextId()}", sign = sessions.Open(account).Sign;
        Character[] own = [.. Enumerable.Range(0, 3).Select(i =>
            new Character { Id = Store.NextId(), Account = account, Name = $"{account} {i}" })];
        foreach (Character character in own)
            World.Accounts.Add(character);
        var requests = new RequestTable(World, sessions);
        // Gives the id of the character that came into the world, or null if the choice was
        // refused. The answer's Result has to agree with that each time. The link is parted again,
        // so that no player is left behind.
        long? Chosen(long id)
        {
            var link = new Ear(World) { Account = account };
            requests.Run(link, MessageId.SelectRole, new AccountLoginSelectRoleReq { Id = id, Token = sign }.ToByteArray());
            Assert.Equal(link.Player is null, Told<AccountLoginSelectRoleResp>(link, MessageId.SelectRole).Result != 0);
            long? chosen = link.Player?.Id;
            World.Part(link);
            return chosen;
        }
        // The middle one of three is chosen, so that taking simply the first or the last would
        // fail. The other id belongs to a character of another account, and even a valid token
        // must not open it.
        Assert.Equal((own[1].Id, null), (Chosen(own[1].Id), Chosen(Bring().Id)));
    }

    [Fact]
    public void Whoever_comes_back_is_where_and_how_he_was_also_after_a_restart()
    {
        Player player = Bring();
        (player.X, player.Z, player.Hp, player.Sp) = (47, 24, 50, 20);
        World.Part(player.Link);
        Store.Commit();
        // The character is read back from the Store after the commit, so whatever wasn't written
        // when he parted would be missing here.
        Character kept = Store.Read<Character>(Character.Kind).Single(character => character.Id == player.Id);
        var link = new Ear(World) { Account = kept.Account };
        World.Enter(link, kept);
        Assert.Equal((101, 47, 24, 50, 20),
            (link.Player!.Scene.Rule.Entry, link.Player.X, link.Player.Z, link.Player.Hp, link.Player.Sp));
    }

    [Fact]
    public void Whoever_starts_with_plenty_has_one_of_everything_and_wears_some_of_it()
    {
        Player player = Bring();
        player.Character.Bag.Clear();
        player.Character.Worn.Clear();
        Plenty.Give(player.Character, Rules, Store);
        Store.Keep(player.Character);
        player.Records.SendAll();
        AssertKnown(player);
        // Money, bag and worn things together must name each item of the rules exactly once. Both
        // lists are sorted, so a missing, doubled or unknown item makes them differ. The bag and
        // the worn things were emptied first, or what he began with would count twice.
        Assert.Equal(Rules.Items.Select(item => item.Id).Order(), player.Character.Money.Keys
            .Concat(player.Character.Bag.Concat(player.Character.Worn.Values).Select(thing => thing.Item)).Order());
        Assert.NotEmpty(player.Character.Worn);
    }

    [Fact]
    public async Task Who_has_a_character_makes_no_other_one_of_his_name()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Eve");
        Assert.Equal<Why>(Refusal.NameTaken, (await eve.Client.CreateRoleAsync("eve", 1000, 2, 0)).Result);
        Assert.Equal<Why>(Refusal.NameCharacters, (await eve.Client.CreateRoleAsync("<b>Eve", 1000, 2, 0)).Result);
    }

    [Fact]
    public async Task Nobody_has_hair_that_there_is_only_for_others()
    {
        using Visitor maker = await Visitor.ComeAsync(server.Address, "Barber");
        async Task<IEnumerable<int>> HairAsync(string name, int hair) =>
            (await maker.Client.CreateRoleAsync(name, 1000, 1, hair)).Appearances.Values;
        int his = Rules.Hairs.First(rule => rule.Sex == 1).Id, hers = Rules.Hairs.First(rule => rule.Sex == 2).Id;
        Assert.Equal([his], await HairAsync("Curly", his));
        // Hair for the other sex is left out of the answer's looks.
        Assert.Empty(await HairAsync("Bald", hers));
    }

    /// <summary>
    /// A refusal of 0 means that the name is free to take. NameTaken is for names that look like
    /// one in use, even without its space, with l for I, or written wholly in letters of another
    /// alphabet. NameCharacters is for unfit signs and for mixtures, such as one Cyrillic letter
    /// among Latin ones. An accent that melts into its letter passes, as U+0301 does on A, but
    /// U+0316 has no such joint form and doesn't.
    /// </summary>
    [Theory]
    [InlineData("harbour office", Refusal.NameTaken)]
    [InlineData("HarbourOffice", Refusal.NameTaken)]
    [InlineData("Sy\u0455tem", Refusal.NameCharacters)]
    [InlineData("\uFF33ystem", Refusal.NameTaken)]
    [InlineData("Harbour O\uFB03ce", Refusal.NameCharacters)]
    [InlineData("lvy Lantern", Refusal.NameTaken)]
    [InlineData("Tilda \u0280eed", Refusal.NameTaken)]
    [InlineData("T\u0269lda Reed", Refusal.NameTaken)]
    [InlineData("B\u1D0Fsun Hake", Refusal.NameCharacters)]
    [InlineData("system", Refusal.NameTaken)]
    [InlineData("Vi\u03F2tim", Refusal.NameCharacters)]
    [InlineData("System\u00B5", Refusal.NameCharacters)]
    [InlineData("\uA4E2\uA4F0\uA4E3\uA4E6\uA4F0\uA4E3", Refusal.NameCharacters)]
    [InlineData("\u1515\u15F4\u1587\u142F\u15F4\u1587", Refusal.NameCharacters)]
    [InlineData("\u0405\u0435\u0433\u0475\u0435\u0433", Refusal.NameTaken)]
    [InlineData("\u0405\u0443\u0455\u0442\u0435\u043C", Refusal.NameTaken)]
    [InlineData("J\u04E7rg", Refusal.NameCharacters)]
    [InlineData("\uFEB3\uFE8E\uFEAD\uFE8E", Refusal.NameCharacters)]
    [InlineData("Keeper Holm", Refusal.NameTaken)]
    [InlineData("The Exchange", Refusal.NameTaken)]
    [InlineData("\u3164\u3164\u3164", Refusal.NameCharacters)]
    [InlineData("Liar\u02C8", Refusal.NameCharacters)]
    [InlineData("Liar\uA4F8", Refusal.NameCharacters)]
    [InlineData("Liar\uA78C", Refusal.NameCharacters)]
    [InlineData("Liar\u318D", Refusal.NameCharacters)]
    [InlineData("Syst\u212Fm", Refusal.NameCharacters)]
    [InlineData("Lian", 0)]
    [InlineData("A\u0301nn", 0)]
    [InlineData("A\u0316nn", Refusal.NameCharacters)]
    [InlineData("अनन्या", 0)]
    [InlineData("अनन्याा", Refusal.NameCharacters)]
    [InlineData("ि्अन", Refusal.NameCharacters)]
    [InlineData("Anิn", Refusal.NameCharacters)]
    [InlineData("น้ำฝน", 0)]
    [InlineData("น้้ำฝน", Refusal.NameCharacters)]
    public async Task Nobody_is_mistaken_for_somebody_else(string name, int refusal)
    {
        using Visitor liar = await Visitor.ComeAsync(server.Address, "Liar");
        Assert.Equal<Why>(refusal, (await liar.Client.CreateRoleAsync(name, 1000, 1, 0)).Result);
    }

    [Fact]
    public void Great_and_small_letters_make_no_other_name() => Assert.True(Server.Names.AreAlike("Вера", "вера"));

    /// <summary>Some have letters that web addresses don't take, several alphabets by custom, or Latin digits.</summary>
    [Theory]
    [InlineData("Żółć")]
    [InlineData("Đặng Phượng")]
    [InlineData("Işık")]
    [InlineData("Þór")]
    [InlineData("Ɛsi")]
    [InlineData("Γιώργος")]
    [InlineData("Ἀθηνᾶ")]
    [InlineData("Їжак")]
    [InlineData("Љубица")]
    [InlineData("Ӳкер")]
    [InlineData("გიორგი")]
    [InlineData("Արմեն")]
    [InlineData("שרה 2")]
    [InlineData("דני2")]
    [InlineData("محمد7")]
    [InlineData("কৃষ্ণ")]
    [InlineData("தமிழ்")]
    [InlineData("김철수")]
    [InlineData("佐々木")]
    [InlineData("美ちゃん")]
    [InlineData("ﾊﾞﾝﾋﾞ")]
    [InlineData("小明Tom")]
    [InlineData("ⵣⵉⵔⵉ")]
    public void Whatever_language_one_speaks_one_bears_his_name(string name) => Assert.True(Server.Names.AreReadable(name));

    [Fact]
    public async Task Who_comes_back_after_long_finds_firm_ground_no_old_letters_and_only_friends_that_are()
    {
        const int MovedAway = 999;
        // His scene is no more, but the first one has ground at the same spot.
        await server.PrepareAsync("Sleeper", character =>
        {
            (character["Scene"], character["X"], character["Z"]) = (999, 48, 60);
            // An end of 1 is long past, whereas 0 would mean that the letter never ends.
            foreach (JsonNode? letter in character["Letters"]!.AsArray())
                letter!["Until"] = 1;
            character["Friends"] = new JsonArray(MovedAway);
        });
        using Visitor sleeper = await Visitor.ComeAsync(server.Address, "Sleeper");
        SceneRule first = Rules.Read(ServerFixture.Content).Scenes[0];
        Assert.Equal(first.Entry, sleeper.World.SceneEntry);
        // He has to stand within 2 of the first scene's start. Ground at his old spot, 48 and 60,
        // is no reason to leave him there, since that spot belonged to another scene.
        Assert.InRange(float.Hypot(first.Start[0] - sleeper.World.Self!.X, first.Start[1] - sleeper.World.Self.Z), 0, 2);
        Assert.Empty(await sleeper.Client.MailAsync(1));
        Assert.DoesNotContain(MovedAway, (await sleeper.Client.FriendsAsync()).Friends);
    }
}
