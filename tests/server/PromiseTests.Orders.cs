using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes in an order, and what needs two.</summary>
public sealed partial class PromiseTests
{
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
        string account = $"maker {_store.NextId()}", sign = sessions.Open(account).Sign;
        for (int i = 0; i < others; i++)
            _world.Accounts.Add(new Character { Id = _store.NextId(), Account = account, Name = $"{account} {i}" });
        int hair = Rules.Hairs.First(rule => rule.Sex == 2).Id;
        var link = new Ear(_world) { Account = account };
        new RequestTable(_world, sessions).Run(link, MessageId.CreateRole, new AccountLoginCreateRoleReq
        { RoleName = name, Token = signed ? sign : "", Sex = 2, Appearances = { [WorldEntity.HairSlot] = hair } }.ToByteArray());
        List<Character> all = _world.Accounts.CharactersOf(account);
        Assert.Equal(others + (comes ? 1 : 0), all.Count);
        AccountLoginCreateRoleResp answer = Told<AccountLoginCreateRoleResp>(link, MessageId.CreateRole);
        Assert.Equal((comes, comes ? name : null), (answer.Result == 0, answer.RoleBaseInfo?.Name));
        if (!comes)
            return;
        Assert.Equal((hair, 1), (all[0].Looks[WorldEntity.HairSlot], all[0].Skills[Whack]));
        Assert.Contains(Whack, all[0].Wheel.Values);
        Assert.Equal(Rules.Letters.Select(letter => (letter.From, letter.Title, letter.Text, letter.Hours * (long)Hour)),
            all[0].Letters.Select(letter => (letter.From, letter.Title, letter.Text,
                letter.Until == 0 ? 0 : letter.Until - all[0].Created)));
        Assert.Equal((name, 2, 100, 0),
            (all[0].Name, all[0].Sex, all[0].Money[SharedRules.Zeze], all[0].Money[SharedRules.TradeZeze]));
    }

    /// <summary>Which of his numbers grow by something, and how much.</summary>
    private string Gained(Action<Player> something)
    {
        Player player = Bring();
        int[] all = [.. Unit.Figures.Where(id => id > Attributes.Luck)];
        long[] before = [.. all.Select(player.Attribute)];
        something(player);
        return string.Join(", ", all.Zip(before, (id, old) => (id, More: player.Attribute(id) - old))
            .Where(change => change.More != 0).Select(change => $"{change.id} {change.More:+0;-0}"));
    }

    [Fact]
    public void Whoever_knows_the_password_and_is_not_banned_comes_in_once_with_each_ticket()
    {
        Accounts accounts = _world.Accounts;
        string ticket = accounts.LogIn("Ann", "soup").Ticket!;
        Assert.Equal((null, null), accounts.LogIn("ann", "Soup"));
        Assert.Equal(("ann", null), (accounts.Redeem(ticket), accounts.Redeem(ticket)));
        harbour.Ban("Ben: too loud\nanna: too late");
        Assert.NotNull(accounts.LogIn("ANN", "soup").Ticket);
        Assert.Equal((null, "too loud"), accounts.LogIn("Ben", "soup"));
    }

    [Fact]
    public void Whoever_comes_back_is_where_and_how_he_was_also_after_a_restart()
    {
        Player player = Bring();
        (player.X, player.Z, player.Hp, player.Sp) = (47, 24, 50, 20);
        _world.Part(player.Link);
        _store.Commit();
        Character kept = _store.Read<Character>(Character.Kind).Single(character => character.Id == player.Id);
        var link = new Ear(_world) { Account = kept.Account };
        _world.Enter(link, kept);
        Assert.Equal((101, 47, 24, 50, 20),
            (link.Player!.Scene.Rule.Entry, link.Player.X, link.Player.Z, link.Player.Hp, link.Player.Sp));
    }

    [Fact]
    public void One_plays_the_character_that_one_has_chosen_and_nobody_elses()
    {
        var sessions = new Sessions();
        string account = $"chooser {_store.NextId()}", sign = sessions.Open(account).Sign;
        Character[] own = [.. Enumerable.Range(0, 3).Select(i =>
            new Character { Id = _store.NextId(), Account = account, Name = $"{account} {i}" })];
        foreach (Character character in own)
            _world.Accounts.Add(character);
        var requests = new RequestTable(_world, sessions);
        long? Chosen(long id)
        {
            var link = new Ear(_world) { Account = account };
            requests.Run(link, MessageId.SelectRole, new AccountLoginSelectRoleReq { Id = id, Token = sign }.ToByteArray());
            Assert.Equal(link.Player is null, Told<AccountLoginSelectRoleResp>(link, MessageId.SelectRole).Result != 0);
            long? chosen = link.Player?.Id;
            _world.Part(link);
            return chosen;
        }
        Assert.Equal((own[1].Id, null), (Chosen(own[1].Id), Chosen(Bring().Id)));
        // At the door he finds the letters and friends of the one that he played last.
        Assert.Equal(own[1], _world.CharacterOf(account));
    }

    private static T Told<T>(Player player, uint id) where T : IMessage<T>, new() => Told<T>(player.Link, id);

    private static T Told<T>(GateLink link, uint id) where T : IMessage<T>, new() =>
        new MessageParser<T>(() => new T()).ParseFrom(((Ear)link).Told.GetValueOrDefault(id, []));
}
