using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Characters: making one, and coming into the world with one.</summary>
public sealed class CharacterRequests(World world, Sessions sessions)
{
    private const int ArrivesAgainMs = 1000;

    /// <summary>From when on each account may come into a place once more, over whichever connection.</summary>
    private readonly Dictionary<string, long> _arrivesAgain = [];

    public void Offer(RequestTable table)
    {
        table.OnAccount<AccountLoginCreateRoleReq>(MessageId.CreateRole, Create);
        table.OnAccount<AccountLoginSelectRoleReq>(MessageId.SelectRole, Select);
        table.OnAccount<SceneLoadedReq>(MessageId.SceneLoaded, (link, _) => Arrive(link));
    }

    private void Create(GateLink link, AccountLoginCreateRoleReq request)
    {
        string name = Names.Compose(request.RoleName.Trim());
        int refusal = !sessions.Signed(link.Account!, request.Token) ? Refusal.Unknown
            : world.Accounts.CharactersOf(link.Account!).Count >= SharedRules.MostRoles ? Refusal.TooManyCharacters
            : SharedRules.LengthOfName(name) is < SharedRules.RoleNameMin or > SharedRules.RoleNameMax ? Refusal.NameLength
            : !Names.AreReadable(name) ? Refusal.NameCharacters
            : world.Accounts.IsTaken(name) || world.Rules.Letters.Exists(letter => Names.AreAlike(letter.From, name))
                ? Refusal.NameTaken : 0;
        if (refusal != 0)
        {
            link.Send(MessageId.CreateRole, new AccountLoginCreateRoleResp { Result = refusal });
            return;
        }
        int sex = request.Sex == 2 ? 2 : 1, hair = request.Appearances.GetValueOrDefault(WorldEntity.HairSlot);
        long now = World.Date;
        var character =
            new Character { Id = world.Store.NextId(), Account = link.Account!, Name = name, Sex = sex, Created = now };
        if (world.Rules.Hairs.Exists(rule => rule.Id == hair && rule.Sex == sex))
            character.Looks[WorldEntity.HairSlot] = hair;
        GrowthRequests.Learn(character, world.Rules);
        // What players trade with comes with a quest, or somebody would make newcomers for their silver.
        (character.Money[SharedRules.Zeze], character.Money[SharedRules.TradeZeze]) = (100, 0);
        if (world.GivesPlenty)
            Plenty.Give(character, world.Rules, world.Store);
        character.Letters.AddRange(world.Rules.Letters.Select((letter, i) => new Letter
        {
            Id = $"{character.Id}-{i}",
            Template = letter.Template,
            Title = letter.Title,
            From = letter.From,
            Text = letter.Text,
            // In their order, also when they are sorted by their age.
            Sent = now - world.Rules.Letters.Count + i,
            Until = letter.Hours > 0 ? now + letter.Hours * 3600 : 0,
            Gifts = letter.Gifts,
        }));
        world.Accounts.Add(character);
        link.Send(MessageId.CreateRole,
            new AccountLoginCreateRoleResp { RoleBaseInfo = Records.Role(character), Appearances = { character.Looks } });
    }

    /// <summary>It is work for all who are there: whoever comes again at once waits, so that nobody else does.</summary>
    private void Arrive(GateLink link)
    {
        long wait = _arrivesAgain.GetValueOrDefault(link.Account!) - World.Now;
        // Only who was sent to a scene can have loaded it.
        if (link.Player is not { Ready: false } player)
            link.Send(MessageId.SceneLoaded, new SceneLoadedResp { Result = Refusal.NotHere });
        else if (wait > 0)
            world.After((int)wait, () => Arrive(link));
        else
        {
            _arrivesAgain[link.Account!] = World.Now + ArrivesAgainMs;
            link.Send(MessageId.SceneLoaded, new SceneLoadedResp());
            world.Arrive(player);
        }
    }

    private void Select(GateLink link, AccountLoginSelectRoleReq request)
    {
        Character? character = sessions.Signed(link.Account!, request.Token)
            ? world.Accounts.CharactersOf(link.Account!).FirstOrDefault(own => own.Id == request.Id) : null;
        link.Send(MessageId.SelectRole, new AccountLoginSelectRoleResp { Result = character is null ? Refusal.Gone : 0 });
        if (character is null)
            return;
        link.Send(GateFrame.CreateEntity, GameGate.Entity("ClientAvatar"));
        world.Enter(link, character);
        link.Call("OnGetAuth", $"{character.Id}", false, false, new byte[] { 1 });
    }
}
