/*
 * Holds the tables for mounts, scene riding bans, starting hairs and icons, and answers lookups on
 * them. ReadMounts fills them all in one pass; it appends to the hairs and the buff backgrounds,
 * so a second run on the same object would double those. RideForbidden combines a scene's flags
 * with the kind of mount, while the other lookups read one table and give null, an empty text or
 * BuffIconRow.None for an unknown id.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Mounts and where they may be ridden, the hairs of new characters, guild and buff icons.</summary>
public sealed partial class GameRules
{
    private readonly Dictionary<int, MountRow> _mounts = [];
    private readonly Dictionary<long, int[]> _rideForbidden = [];
    private readonly List<LoginHairChoice> _hairs = [];
    private readonly Dictionary<long, string> _guildIcons = [];
    private readonly Dictionary<int, BuffIconRow> _buffIcons = [];
    private readonly List<string> _buffBackgrounds = [];

    public IReadOnlyCollection<MountRow> Mounts => _mounts.Values;

    public IReadOnlyList<LoginHairChoice> StartHairs => _hairs;

    public IReadOnlyDictionary<long, string> GuildBigIcons => _guildIcons;

    public MountRow? Mount(long id) => _mounts.GetValueOrDefault(unchecked((int)id));

    public BuffIconRow BuffIcon(long id) => _buffIcons.GetValueOrDefault(unchecked((int)id), BuffIconRow.None);

    public string BuffBackground(int type) => type >= 0 && type < _buffBackgrounds.Count ? _buffBackgrounds[type] : "";

    /// <summary>
    /// Flags are indexed by the Forbid constants. With [0, 1, 1] a battle mount on the ground may
    /// be ridden, a flying one not, and a mount that is no battle mount never. No mount, or a scene
    /// without flags, forbids nothing.
    /// </summary>
    public bool RideForbidden(long sceneEntry, MountRow? mount)
    {
        if (mount is null || !_rideForbidden.TryGetValue(sceneEntry, out int[]? flags))
            return false;
        return Forbids(flags, mount.IsBattle ? ForbidBattle : ForbidSystem) || (mount.Flies && Forbids(flags, ForbidFly));
    }

    /// <summary>
    /// A list too short to hold the flag counts as not forbidding.
    /// </summary>
    private static bool Forbids(int[] flags, int index) => index < flags.Length && flags[index] != 0;

    private void ReadMounts(object? root)
    {
        foreach (var (id, row) in Section(root, "mounts"))
            _mounts[id] = new MountRow(id, row);
        foreach (var (scene, value) in Section(root, "ridefb"))
        {
            // What is no number becomes 0 rather than being dropped, since a flag's position is
            // its meaning.
            if (value is List<object?> flags)
                _rideForbidden[scene] = [.. flags.Select(flag => flag is double number ? (int)number : 0)];
        }
        foreach (var (id, value) in Section(root, "hairs"))
        {
            if (value is List<object?> { Count: >= 4 } hair)
                _hairs.Add(new LoginHairChoice(id, IntAt(hair, 0), IntAt(hair, 1), IntAt(hair, 2), TextAt(hair, 3)));
        }
        foreach (var (id, value) in Section(root, "guildicon"))
            _guildIcons[id] = value as string ?? "";
        foreach (var (id, value) in Section(root, "buffx"))
        {
            if (value is List<object?> { Count: >= 4 } icon)
                _buffIcons[id] = new BuffIconRow(IntAt(icon, 0), IntAt(icon, 1), IntAt(icon, 2), IntAt(icon, 3));
        }
        // Entries that are no text stay as empty ones, because BuffBackground finds a name by its
        // position.
        _buffBackgrounds.AddRange(Elements(MiniJson.Path(root, "buffbg")).Select(name => name as string ?? ""));
    }
}
