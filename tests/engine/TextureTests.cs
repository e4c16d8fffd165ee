/*
 * Checks which picture files Texture refuses, and that what is disposed of really leaves the
 * graphics card. The refusals need only Texture.FromFile and bytes in memory. The last test needs
 * a window, because textures, buffers and render targets get their handles by being drawn.
 */
using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Engine.Tests;

/// <summary>Pictures on their way from the file to the graphics card, and off it.</summary>
[Collection(WindowTests.OneAtATime)]
public class TextureTests
{
    [Theory]
    [InlineData("")]
    [InlineData("no picture at all")]
    public void A_broken_picture_is_refused(string text) =>
        Assert.Throws<InvalidDataException>(() => Texture.FromFile(System.Text.Encoding.ASCII.GetBytes(text)));

    [Fact]
    public void A_picture_too_large_for_graphics_cards_is_refused()
    {
        // A valid PNG, so decoding can't be what fails; only its width of 8193 is left to cause
        // the refusal.
        using var strip = new SKBitmap(8193, 1);
        Assert.Throws<InvalidDataException>(() => Texture.FromFile(strip.Encode(SKEncodedImageFormat.Png, 100).ToArray()));
    }

    /// <summary>Whoever travels for long would fill it.</summary>
    [Fact]
    public void What_is_discarded_leaves_the_graphics_card()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        Texture picture = new(64, 64);
        Mesh mesh = Shapes.Cube();
        var target = new RenderTarget(64, 64);
        SceneObject thing = new("thing", host.Scene.Root), mirror = new("mirror", host.Scene.Root);
        thing.Add(new MeshRenderer { Mesh = mesh, Material = new Material { Texture = picture } });
        mirror.Add(new Camera { Target = target });
        window.Step(0.016);

        var gl = host.Gpu!.Gl;
        // The handles are copied while the objects are alive, since the card is asked about the
        // same numbers after Dispose.
        uint ofPicture = picture.Handle, ofMesh = mesh.Buffers[0], ofCamera = target.Texture!.Handle;
        string Held() => $"picture {gl.IsTexture(ofPicture)}, mesh {gl.IsBuffer(ofMesh)}, camera's {gl.IsTexture(ofCamera)}";
        Assert.Equal("picture True, mesh True, camera's True", Held());
        // What uses the three goes first, so no frame draws with a disposed resource.
        thing.Destroy();
        mirror.Destroy();
        foreach (IDisposable old in (IDisposable[])[picture, mesh, target])
            old.Dispose();
        // The card is asked only after one more frame, not right after Dispose.
        window.Step(0.016);
        Assert.Equal("picture False, mesh False, camera's False", Held());
    }
}
