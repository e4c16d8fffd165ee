/*
 * Lists the models by name, each with a function that makes it, and builds those that have no
 * class of their own. Creatures, gear and effects come ready from elsewhere; bodies, heads and
 * hair are drawn up here from the wardrobe and the people of the country. Making is put off until
 * a function is called, so the list itself is cheap to read for its names. Dressed stands beside
 * the list and joins body, head, hair and gear into one model for portraits.
 */
using System.Numerics;
using static OrrinKRAE.Content.ClipDraft;

namespace OrrinKRAE.Content;

/// <summary>Every model that the game can ask for, by name.</summary>
public static class Catalog
{
    /// <summary>
    /// The names also become file names, so each may occur only once. The two rides differ only in
    /// name and share one function.
    /// </summary>
    public static IReadOnlyList<(string Name, Func<ModelDraft> Make)> Models { get; } =
    [
        .. CreatureModels.All, .. Gear.All, .. Effects.All, .. Bodies(), .. Heads(),
        ("portal_gate", Gate), ("lost_note", LostNote), ("gather_honeyclover", () => Plant("flowers", 1.7f, 0xFFC7E2)),
        ("gather_whispercap", () => Plant("mushrooms", 2.1f, 0xC9B8FF)),
        ("gather_letterbox", () => Plant("firstletterbox", 0.9f, 0xFFF0C0)),
        ("paper_boat", PaperBoat),
        ("sapling", () => Plant("tree", 0.3f, 0xC8FFB0)), ("singing_stone", () => Plant("column", 0.55f, 0x9FD8FF)),
        ($"ride_{Wardrobe.Saddle}_m", Riding), ($"ride_{Wardrobe.Saddle}_f", Riding),
    ];

    /// <summary>
    /// Builds the model anew at each call. An unknown name makes First throw.
    /// </summary>
    public static ModelDraft Make(string name) => Models.First(model => model.Name == name).Make();

    private static IEnumerable<(string, Func<ModelDraft>)> Bodies()
    {
        foreach (var (name, clothes) in Wardrobe.Bodies)
        {
            yield return (name + "_m", () => Figures.Body(clothes, false));
            // A woman's skirt is 0.07 longer than the wardrobe says. The record is copied by with,
            // so the man's version keeps its own length.
            yield return (name + "_f", () => Figures.Body(clothes with { Skirt = clothes.Skirt + 0.07f }, true));
        }
        // People without clothes of their own get neither a body nor a head here.
        foreach (Person person in People.All.Where(person => person.Clothes is not null))
        {
            // The skin is taken from the face, so that the body matches the head made from the
            // same features.
            yield return ($"npc_{person.Id}",
                () => Busy(Figures.Body(person.Clothes!, person.Woman, person.Face.Skin), person.Work));
            yield return ($"head_{person.Id}", () => Figures.Head(person.Woman, person.Face));
        }
    }

    /// <summary>
    /// A kind of work without moves leaves the body as it is, without a Person_Work clip.
    /// </summary>
    private static ModelDraft Busy(ModelDraft body, string work) =>
        Work.Moves.TryGetValue(work, out var own) ? body.Clip("Person_Work", own.Seconds, own.Move) : body;

    private static IEnumerable<(string, Func<ModelDraft>)> Heads()
    {
        yield return ("model_head_base_m", () => Figures.Head(false));
        yield return ("model_head_base_f", () => Figures.Head(true));
        yield return ("model_hair_hair1_m", () => Hairs.Make(1, false, 0x8A5A3B));
        yield return ("model_hair_hair1_f", () => Hairs.Make(1, true, 0xD98B4A));
        // Wardrobe hair and people's hair share the names hair_ and number, so the ids of the two
        // must not meet.
        foreach (var (id, style, woman, color) in Wardrobe.Hairs)
            yield return ($"hair_{id}", () => Hairs.Make(style, woman, color));
        foreach (Person person in People.All)
        {
            // Somebody without hair of his own is passed over.
            if (person.Hair is { } hair)
                yield return ($"hair_{person.Id}", () => Hairs.Make(hair.Style, person.Woman, hair.Color));
        }
    }

    /// <summary>Somebody of the country, as one sees him there.</summary>
    public static ModelDraft Dressed(Person person) => Dressed(person.Clothes!, person.Woman, person.Hair!.Value.Style,
        person.Hair.Value.Color, person.Hat, person.Glasses, person.Face);

    /// <summary>A person with head, hair and what belongs to it, as one model: for portraits.</summary>
    public static ModelDraft Dressed(Figures.Clothes clothes, bool woman, int style, uint color, string hat = "",
        string face = "", Figures.Features? features = null)
    {
        // The body gives the rig, and the other parts only hand over their nodes. Without features
        // the default ones decide the skin.
        ModelDraft body = Figures.Body(clothes, woman, (features ?? new()).Skin);
        // Only nodes with a mesh are taken over from head and hair. They keep their places, unlike
        // the gear below.
        foreach (ModelDraft part in (ReadOnlySpan<ModelDraft>)[Figures.Head(woman, features), Hairs.Make(style, woman, color)])
            body.Nodes.AddRange(part.Nodes.Where(node => node.Mesh is not null));
        foreach (string name in (ReadOnlySpan<string>)[hat, face])
        {
            // An empty name means that nothing is worn; a name that no gear has makes First throw.
            // Hats and glasses are made around their own origin, so they are lifted to the head
            // point.
            if (name.Length > 0)
                body.Nodes.AddRange(Gear.All.First(piece => piece.Name == name)
                    .Make().Nodes.Select(node => node with { Place = node.Place + Figures.HeadPoint }));
        }
        return body;
    }

    public static ModelDraft Gate()
    {
        var light = new Surface();
        // The gate is an oval of 28 slices: a dark disc out to 0.75 of its size, and a bright ring
        // from there to the edge.
        const int Parts = 28;
        for (int i = 0; i < Parts; i++)
        {
            Vector3 At(int step, float size)
            {
                // Step 28 is a full turn and meets step 0 again, which closes the oval. At full
                // size it reaches from 0.15 to 2.85 in height, around a middle at 1.5.
                var (sin, cos) = MathF.SinCos(MathF.Tau * step / Parts);
                return new Vector3(cos * size * 0.95f, 1.5f + sin * size * 1.35f, 0);
            }
            Vector3 inner = Paints.Rgb(0x1E3C78), outer = Paints.Rgb(0x8FD8FF);
            // Size 0 is the middle for both steps, so this quad shrinks to a triangle.
            Solids.Quad(light, At(i, 0), At(i, 0.75f), At(i + 1, 0.75f), At(i + 1, 0), inner);
            Solids.Quad(light, At(i, 0.75f), At(i, 1), At(i + 1, 1), At(i + 1, 0.75f), outer);
        }
        return Effects.Sparkling(0xBFE9FF, 0x62A8FF, 0.8f, new Vector3(0, 0.4f, 0))
            .Add(new ModelDraft.Node("Glow", -1, Vector3.Zero) { Mesh = light, Finish = Finish.Glow });
    }

    /// <summary>
    /// Takes a prop that the country uses as well, scales it and adds sparks in the given colour to
    /// mark it.
    /// </summary>
    private static ModelDraft Plant(string kind, float scale, uint shine) =>
        Effects.Sparkling(shine, shine, 0.35f, new Vector3(0, 0.25f, 0))
            .Add("Plant", new Surface().Add(Props.Make(kind), Matrix4x4.CreateScale(scale)));

    /// <summary>A note that shines, and hangs so high that nobody who stands below hides it.</summary>
    private static ModelDraft LostNote()
    {
        Vector3 gold = Paints.Rgb(0xFFD257), bright = Paints.Rgb(0xFFF3C0);
        Surface note = Solids.Ellipsoid(new(-0.12f, 2.15f, 0), new(0.17f, 0.13f, 0.12f), gold)
            .Add(Solids.Box(new(0.02f, 2.5f, 0), new(0.025f, 0.36f, 0.03f), gold))
            .Add(Solids.Box(new(0.14f, 2.78f, 0), new(0.13f, 0.07f, 0.03f), bright))
            .Add(Solids.Box(new(0.24f, 2.65f, 0), new(0.035f, 0.1f, 0.03f), bright));
        return Effects.Sparkling(0xFFF3C0, 0xFFC24A, 0.4f, new Vector3(0, 2.1f, 0)).Add("Note", note);
    }

    /// <summary>Folded from one sheet: a hull, and in its middle a peak.</summary>
    private static ModelDraft PaperBoat()
    {
        Vector3 light = Paints.Rgb(0xFFFDF6), dim = Paints.Rgb(0xC3CEE6);
        Vector3 bow = new(0, 0.5f, 0.95f), stern = new(0, 0.5f, -0.95f), peak = new(0, 1.05f, 0);
        var boat = new Surface();
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            // The two shades change places from side to side, so that neighbouring folds of the
            // white paper can be told apart.
            Vector3 rim = new(0.42f * side, 0.34f, 0), ahead = new(0.16f * side, 0, 0.5f), behind = ahead with { Z = -0.5f },
                near = side < 0 ? light : dim, far = side < 0 ? dim : light;
            // Naming the first corner twice makes a triangle out of the quad.
            Solids.Quad(boat, bow, rim, ahead, bow, near);
            Solids.Quad(boat, rim, stern, behind, rim, near);
            Solids.Quad(boat, rim, behind, ahead, rim, near);
            // The peak takes the other shade than the hull on its side, or the two would run
            // together.
            Solids.Quad(boat, peak, new(0.2f * side, 0.2f, 0.55f), new(0.2f * side, 0.2f, -0.55f), peak, far);
        }
        // Both sides of the paper must be drawn, because the corners are not reversed for the
        // mirrored half.
        return new ModelDraft().Add(new ModelDraft.Node("Boat", -1, Vector3.Zero)
        {
            Mesh = boat, DoubleSided = true, Rhythm = LiveParts.RhythmOf("boat"),
        });
    }

    /// <summary>
    /// Holds only movements on the common rig of people, and no mesh of its own.
    /// </summary>
    private static ModelDraft Riding() => new ModelDraft().On(Figures.Rig)
        .Clip("Ride_Idle", 2.2f, (p, t) => Sit(p, 0.008f * Wave(t)))
        .Clip("Ride_Walking", 0.5f, (p, t) => Sit(p, 0.05f * MathF.Abs(Wave(t))).Turn("Chest", 8 + 4 * Wave(t)))
        .Clip("Ride_Attacking1", 0.55f, (p, t) => Sit(p, 0)
            .Turn("ArmR", -150 * Bump(t, 0, 0.3f, 0.35f, 0.5f) - 70 * Bump(t, 0.35f, 0.5f, 0.6f, 1)));

    /// <summary>
    /// The pose from which each riding clip starts; up lifts the hips for the bobbing. Thighs go
    /// forward by 62 degrees and shins back by 62, so the lower legs hang down again, while the 34
    /// spreads the legs around the mount.
    /// </summary>
    private static Pose Sit(Pose p, float up) => p.Move("Hips", 0, -0.42f + up, 0).Turn("LegL", -62, 0, -34)
        .Turn("LegR", -62, 0, 34).Turn("ShinL", 62).Turn("ShinR", 62)
        .Turn("ArmL", -42).Turn("ArmR", -42).Turn("ForeL", -30).Turn("ForeR", -30);
}
