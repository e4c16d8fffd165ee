/*
 * Translates glTF materials into the engine's own and loads the pictures they name. Of builds a
 * Material and asks Picture for its textures; both remember their results, so pieces that share a
 * description share the material and its textures. Pictures draw on one budget of pixels, which
 * makes the order of calls matter: what is loaded first takes its room first. Place is separate
 * and keeps nothing; it tells the builder of a mesh which texture coordinates to read.
 */
using System.Numerics;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>The materials of a model's file and their pictures, each made once.</summary>
internal sealed class ModelSurfaces(string model)
{
    private readonly Dictionary<SharpGLTF.Schema2.Material, Material> _materials = [];
    /// <summary>
    /// Edges and solidity belong to the key because they are fixed when the texture is made: one
    /// image used in two ways becomes two textures. A null value records a failed picture.
    /// </summary>
    private readonly Dictionary<(int Image, TextureWrapMode X, TextureWrapMode Y, bool Solid), Texture?> _pictures = [];

    /// <summary>The pixels that all further pictures may have together.</summary>
    private int _room = Texture.Largest * Texture.Largest;

    /// <summary>
    /// A piece without a description gets a new plain material at each call, which is not
    /// remembered.
    /// </summary>
    public Material Of(SharpGLTF.Schema2.Material? description)
    {
        if (description is null)
            return new Material();
        if (_materials.TryGetValue(description, out Material? known))
            return known;
        // A blended material with "glow" in its name, in lower case, adds its light to what lies
        // behind it instead of covering it.
        bool solid = description.Alpha == AlphaMode.OPAQUE, blended = description.Alpha == AlphaMode.BLEND,
            glows = description.Name?.Contains("glow", StringComparison.Ordinal) == true;
        MaterialChannel? surface = Surface(description), shine = description.FindChannel("Emissive");
        Texture? picture = Picture(surface, solid);
        // Alpha is set to 1 because Color.Black has it too; otherwise the comparison below would
        // miss a black shine and load its picture for nothing.
        Color color = surface is { } colored ? Color.FromLight(colored.Color) : Color.White, own = shine is { } shining
            ? Color.FromLight(shining.Color * shining.GetFactor("EmissiveStrength")) with { A = 1 } : Color.Black;
        return _materials[description] = new Material
        {
            Shading = description.Unlit ? Shading.Baked : Shading.Lit,
            Color = solid ? color with { A = 1 } : color,
            Texture = picture,
            Flow = ModelExtras.Floats(description.Extras, "flow") is [var u, var v] ? new Vector2(u, v) : default,
            Shine = own,
            ShineTexture = own == Color.Black ? null : Picture(shine, solid: true),
            DoubleSided = description.DoubleSided,
            Cutoff = description.Alpha == AlphaMode.MASK ? description.AlphaCutoff : 0,
            Blend = blended ? (Blend.SourceAlpha, glows ? Blend.One : Blend.OneMinusSourceAlpha) : null,
            Queue = blended ? Material.Transparent
                : solid && description.Unlit && picture is not null ? Material.Backdrop : Material.Opaque,
        };
    }

    /// <summary>Which of a piece's lists says where its picture lies on it, and how that is turned and stretched.</summary>
    public static (string List, Matrix3x2 Turn) Place(SharpGLTF.Schema2.Material? description)
    {
        // The shine's coordinates count only when the surface has no texture.
        MaterialChannel? channel = description is null ? null
            : Surface(description) is { Texture: not null } surface ? surface : description.FindChannel("Emissive");
        // The transform's own list number wins over the channel's: override 1 on channel 0 gives
        // TEXCOORD_1. With neither, it is TEXCOORD_0, unturned.
        TextureTransform? turn = channel?.TextureTransform;
        return ($"TEXCOORD_{turn?.TextureCoordinateOverride ?? channel?.TextureCoordinate ?? 0}",
            turn?.Matrix ?? Matrix3x2.Identity);
    }

    private static MaterialChannel? Surface(SharpGLTF.Schema2.Material description) =>
        description.FindChannel("BaseColor") ?? description.FindChannel("Diffuse");

    private Texture? Picture(MaterialChannel? channel, bool solid)
    {
        if (channel?.Texture is not { PrimaryImage: { } image } texture)
            return null;
        // Without a sampler glTF repeats a picture both ways.
        var (x, y) = texture.Sampler is { } sampler
            ? (sampler.WrapS, sampler.WrapT) : (TextureWrapMode.REPEAT, TextureWrapMode.REPEAT);
        if (_pictures.TryGetValue((image.LogicalIndex, x, y, solid), out Texture? picture))
            return picture;
        try
        {
            if (image.Content.IsEmpty)
                throw new InvalidDataException("it lies in another file");
            picture = Texture.FromFile(image.Content.Content.ToArray(), mipmaps: true, (Edge(x), Edge(y)), solid, _room);
            // Only a picture that loaded uses up room, and only once: 512 by 256 takes 131072
            // pixels.
            _room -= picture.Width * picture.Height;
        }
        catch (InvalidDataException exception)
        {
            Log.Warn($"{model}: the picture {image.LogicalIndex} '{image.Name}' is missing: {exception.Message}");
        }
        // After a failure this stores null, so the same picture is neither tried nor reported
        // again.
        return _pictures[(image.LogicalIndex, x, y, solid)] = picture;
    }

    private static PictureEdge Edge(TextureWrapMode mode) => mode switch
    {
        TextureWrapMode.CLAMP_TO_EDGE => PictureEdge.Ends,
        TextureWrapMode.MIRRORED_REPEAT => PictureEdge.Mirrors,
        _ => PictureEdge.Repeats,
    };
}
