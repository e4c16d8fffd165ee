using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>How a player is dressed: a body, a head, hair, and whatever he wears and carries.</summary>
public static class PlayerLook
{
    public const int SlotHead = 1, SlotFace = 2, SlotMouth = 3, SlotOutfit = 4, SlotBack = 5, SlotHair = 7, SlotWeaponLeft = 9,
        SlotWeaponRight = 10;

    private const string HeadMale = "model_head_base_m", HeadFemale = "model_head_base_f", HairMale = "model_hair_hair1_m",
        HairFemale = "model_hair_hair1_f";

    public readonly record struct Piece(int Slot, string Model);

    public static (string Body, List<Piece> Pieces) Of(WorldEntity entity, GameDataStore data, ModelLibrary models) =>
        Of(entity.TemplateId, entity.Gender, entity.Appearances, entity.Equip, data, models);

    public static (string Body, List<Piece> Pieces) Of(long career, int gender, IReadOnlyDictionary<int, int> appearances,
        IReadOnlyList<long> equip, GameDataStore data, ModelLibrary models)
    {
        bool female = gender == GameRules.GenderFemale, hair = false;
        GameDataStore.JobInfo job = data.Job(career);
        string body = female ? job.BodyFemale : job.BodyMale;
        var pieces = new List<Piece> { new(0, female ? HeadFemale : HeadMale) };
        foreach (int worn in appearances.Values)
        {
            if (data.Wardrobe(worn) is not { } look || (female ? look.Female : look.Male) is not { Length: > 0 } model
                || !models.Has(model))
                continue;
            if (look.Slot == SlotOutfit)
                body = model;
            else
                pieces.Add(new Piece(look.Slot, model));
            hair |= look.Slot == SlotHair;
        }
        if (!hair)
            pieces.Add(new Piece(SlotHair, female ? HairFemale : HairMale));
        foreach (long item in equip)
        {
            var (left, right) = item == 0 ? ("", "") : data.Equip(item);
            if (left.Length > 0)
                pieces.Add(new Piece(SlotWeaponLeft, left));
            if (right.Length > 0)
                pieces.Add(new Piece(SlotWeaponRight, right));
        }
        return (body, pieces);
    }

    public static string? AttachPoint(int slot) => slot switch
    {
        SlotHead or SlotFace or SlotMouth => "DHeadPoint",
        SlotBack => "DBack",
        SlotWeaponLeft => "DGripL",
        SlotWeaponRight => "DGripR",
        _ => null,
    };

    /// <summary>Puts on a body each piece as it comes.</summary>
    /// <param name="load">Brings a model by its name, as long as it is still wanted.</param>
    public static void Dress(SceneObject body, IReadOnlyList<Piece> pieces, Action<string, Action<SceneObject>> load)
    {
        foreach (Piece piece in pieces)
        {
            load(piece.Model, part =>
            {
                if (body.Alive)
                    Wear(body, part, piece.Slot);
            });
        }
    }

    /// <summary>Shows a player dressed, on foot or on his mount.</summary>
    /// <param name="place">Puts a copy of the first model where it is seen. None when it is no longer wanted.</param>
    /// <param name="load">As for <see cref="Dress"/>.</param>
    /// <param name="seated">Told of the rider when he sits, still undressed.</param>
    /// <param name="moving">Told of what moves him once he can ride.</param>
    public static void Build((string Body, List<Piece> Pieces) look, int gender, MountRow? mount,
        Func<SceneObject, SceneObject?> place, Action<string, Action<SceneObject>> load,
        Action<SceneObject>? seated = null, Action<ModelAnimator>? moving = null) =>
        load(mount?.Model ?? look.Body, model =>
        {
            if (place(model) is not { } shown)
                return;
            if (mount is null)
                Dress(shown, look.Pieces, load);
            else
                Seat(shown, mount, gender, look, load, seated, moving);
        });

    /// <summary>Decks out a mount and seats a dressed player on it.</summary>
    private static void Seat(SceneObject mount, MountRow row, int gender, (string Body, List<Piece> Pieces) look,
        Action<string, Action<SceneObject>> load, Action<SceneObject>? seated, Action<ModelAnimator>? moving)
    {
        foreach (var (effect, node) in row.Effects)
        {
            // Looked for before the rider is there: he may have such a place of his own.
            SceneObject place = Place(mount, node) ?? mount;
            load(effect, shine => shine.Clone(place).Get<ModelAnimations>()?.PlayAll());
        }
        SceneObject seat = Place(mount, "DSeat") ?? mount;
        load(look.Body, figure =>
        {
            if (!seat.Alive)
                return;
            SceneObject rider = figure.Clone(seat);
            rider.Placement.SetLocal(Vector3.Zero, Quaternion.Identity, rider.Placement.LocalScale);
            seated?.Invoke(rider);
            Dress(rider, look.Pieces, load);
            load(row.RideClips(gender), clips =>
            {
                if (!rider.Alive || clips.Get<ModelAnimations>() is not { } animations)
                    return;
                var animator = new ModelAnimator(rider, animations);
                moving?.Invoke(animator);
            });
        });
    }

    /// <summary>A named place on a figure. What hangs there keeps its own size, however its skeleton is scaled.</summary>
    /// <param name="rider">Sits on the figure, and has places of his own.</param>
    public static SceneObject? Place(SceneObject figure, string name, SceneObject? rider = null) =>
        figure.FindNamed(name, rider) is { } place ? place.Find(ModelFile.OwnSize) ?? place : null;

    /// <summary>The room that a figure takes. What it holds reaches further, and doesn't count.</summary>
    public static Bounds? RoomOf(SceneObject figure)
    {
        static bool Held(SceneObject? part) =>
            part is not null && (part.Name.StartsWith("DGrip", StringComparison.Ordinal) || Held(part.Parent));
        Bounds? all = null;
        foreach (Renderer renderer in figure.Collect<Renderer>())
        {
            if (renderer is not Particles && renderer.Running && !Held(renderer.Object))
                all = all?.With(renderer.WorldBounds) ?? renderer.WorldBounds;
        }
        return all;
    }

    /// <summary>Puts a copy of a part on a body: clothes follow its skeleton, things hang on a bone.</summary>
    public static void Wear(SceneObject body, SceneObject part, int slot)
    {
        // Looked for before the part is there: it may have such a place of its own.
        SceneObject? node = AttachPoint(slot) is { } name ? Place(body, name) : null;
        SceneObject worn = part.Clone(body);
        List<PartBinding> bindings = worn.Collect<PartBinding>();
        // A bow or wings may bend by a skeleton of their own, of which the body knows nothing.
        bool stiff = bindings.Count == 0 || (slot is SlotBack or SlotWeaponLeft or SlotWeaponRight
            && !bindings.Exists(binding => body.Find(binding.Skeleton) is not null));
        foreach (PartBinding binding in stiff ? [] : bindings)
        {
            if (binding.Bind(body))
                continue;
            string? missing = Array.Find(binding.Bones, bone => body.Find(bone) is null);
            Log.WarnOnce($"{part.Name} can't be worn: {body.Name} has no bone '{missing}'");
            binding.Object.Active = false;
        }
        SceneObject[] skeletons =
            [.. body.Collect<PartBinding>().Select(binding => body.Find(binding.Skeleton)).OfType<SceneObject>()];
        // On a figure without bones a place says more than the names of nodes, which many programs give alike.
        if (((skeletons.Length > 0 || node is null) && Join(worn, body, skeletons)) || !stiff)
            return;
        if (node is not null)
            worn.SetParent(node);
        worn.Placement.SetLocal(Vector3.Zero, Quaternion.Identity, worn.Placement.LocalScale);
        if (worn.Get<ModelAnimations>() is { Clips.Length: > 0 } clips)
            _ = new ModelAnimator(worn, clips);
    }

    /// <summary>What hangs stiffly on a bone that the body has, too, as eyes on a head, goes over to the body's.</summary>
    /// <param name="skeletons">Where the bones begin: above them nodes only happen to have the same names.</param>
    private static bool Join(SceneObject own, SceneObject body, SceneObject[] skeletons)
    {
        bool any = false;
        foreach (SceneObject child in own.Children.ToArray())
        {
            // The first node of a file is often called like the whole, which hangs on the body by now.
            if (child.Get<Renderer>() is not null || body.Find(child.Name) is not { } same || same == own)
                continue;
            bool bone = skeletons.Length == 0 || skeletons.Contains(same);
            foreach (SceneObject thing in child.Children.Where(thing => bone && thing.Get<MeshRenderer>() is not null).ToArray())
            {
                thing.SetParent(same);
                any = true;
            }
            any |= Join(child, same, bone ? [] : skeletons);
        }
        return any;
    }
}
