/*
 * Gathers the game's pictures as pairs of a file name and a delegate that draws it. All joins the
 * icons, emblems, portraits, maps and screen pieces; the private iterators walk the game's data
 * and choose a way of drawing for each entry. Models are rendered by ModelSheet and mostly pass
 * through Framed, which puts them before a tinted background, while signs come from Symbols.
 * Bitmaps change hands on the way: Framed disposes the figure it is given, and Signed draws on the
 * very map it receives.
 */
using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>Icons, portraits and maps: everything that the game's data names as a picture.</summary>
public static class Pictures
{
    private const int IconSize = 96, MapSize = 768;

    /// <summary>
    /// The names are collected at once, the drawing is left to the delegates. Names are not checked
    /// for repeats across the sources.
    /// </summary>
    public static IEnumerable<(string File, Func<SKBitmap> Make)> All() =>
        [.. Icons(), .. Emblems.All, .. Portraits(), .. Maps(), .. ScreenPictures.Files, .. Frames.Plain];

    /// <summary>Icons that are drawn from their names. Whoever is on a card has a portrait already.</summary>
    public static IEnumerable<string> Signs => Items.All.Where(item => !item.HasLikeness).Select(item => item.Icon)
        .Concat(Jobs.Skills.Select(skill => skill.Icon)).Concat(Buffs.All.Select(buff => buff.Icon)).Concat(Texts.Grids.Values)
        .Except(Creatures.All.Select(creature => HeadOf(creature.Id)));

    /// <summary>The portrait of a person, a creature or a thing.</summary>
    public static string HeadOf(int id) => $"head_{id}";

    private static IEnumerable<(string, Func<SKBitmap>)> Icons()
    {
        foreach (Item item in Items.All.Where(item => item.HasLikeness))
            yield return ($"icons/{item.Picture}", () => Likeness(item));
        // Signs ends in Except, which also drops repeats, so an icon shared by several items or
        // skills comes up once here.
        foreach (string name in Signs)
            yield return ($"icons/{name}", () => Symbols.Tile(name, IconSize));
    }

    /// <summary>Whoever buys something to wear sees what he will look like.</summary>
    private static SKBitmap Likeness(Item item)
    {
        // First throws when no look has the item's id, and does so only when the picture is drawn,
        // not when it is listed.
        string name = Wardrobe.Looks.First(look => look.Id == item.Look).Female;
        // A coat without a neck in it.
        using SKBitmap likeness = ModelSheet.Render(Catalog.Make(name), IconSize, IconSize, 20,
            item.Kind == Items.Coat ? at => at.Y < 0.8f || new Vector2(at.X, at.Z).Length() > 0.07f : null);
        // Takes the second part of the icon's name, so "a_b_c" gives the tile "_b". An icon
        // without an underscore would fail here with an index out of range.
        SKBitmap tile = Symbols.Tile($"_{item.Icon.Split('_')[1]}", IconSize);
        using var canvas = new SKCanvas(tile);
        canvas.DrawBitmap(likeness, 0, 0, SKSamplingOptions.Default);
        return tile;
    }

    private static IEnumerable<(string, Func<SKBitmap>)> Portraits()
    {
        foreach (Person person in People.All.Where(person => person.Clothes is not null))
            yield return ($"icons/{HeadOf(person.Id)}", () => Portrait(Catalog.Dressed(person), 160, 0x6E9AD0));
        foreach (Creature creature in Creatures.All)
            yield return ($"icons/{HeadOf(creature.Id)}", () => Whole(creature.Model, 0x8FAE6A));
        // One picture for each model, filed under the id of the first thing that has it.
        foreach (Person thing in People.Things.DistinctBy(thing => thing.Model))
            yield return ($"icons/{HeadOf(thing.Id)}", () => Whole(thing.Model, 0x8C93A8));
        foreach (Job job in Jobs.All)
        {
            // Uses the job of the current round of the loop; only sex, hair style and hair colour
            // differ between the two faces.
            SKBitmap Face(bool woman, int style, uint color) =>
                Portrait(Catalog.Dressed(Wardrobe.Bodies[job.Body], woman, style, color), 160, ColorOf(job));
            yield return ($"icons/{job.Head(false)}", () => Face(false, 1, 0x8A5A3B));
            yield return ($"icons/{job.Head(true)}", () => Face(true, 2, 0xE7C46A));
            // These stand beside men and women alike.
            yield return ($"icons/{job.Icon}", () => Emblem(job, 96, 96));
            yield return ($"icons/{job.Icon}_big", () => Emblem(job, 360, 480));
        }
        foreach (var (id, style, woman, color) in Wardrobe.Hairs)
            yield return ($"icons/hair_{id}", () => Portrait(
                Catalog.Dressed(Wardrobe.Bodies["body_novice"], woman, style, color), 128, 0x7C8FD6));
        foreach (Mount mount in Wardrobe.Mounts)
            yield return ($"icons/{mount.Icon}", () => Whole(mount.Model, 0x6E9AD0));
    }

    /// <summary>
    /// Any job not named here gets the last colour, just as Emblem falls back to "boots". A new job
    /// needs a line in both switches to have a look of its own.
    /// </summary>
    private static uint ColorOf(Job job) => job.Id switch
    {
        Jobs.Warden => 0x5A86C9,
        Jobs.Lampwright => 0xC9964A,
        Jobs.Stormwarden => 0x5B5CA8,
        Jobs.Dawnwright => 0xD9774A,
        _ => 0x6FAE7A
    };

    private static SKBitmap Emblem(Job job, int width, int height)
    {
        var emblem = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        // The canvas has to be closed before Framed is called, since Framed disposes the bitmap
        // underneath it.
        using (var canvas = new SKCanvas(emblem))
        {
            canvas.Clear(SKColors.Transparent);
            // The sign is a square measured by the width and centred both ways: at 360 by 480 it
            // is 259.2 wide, with 50.4 free on the left and 110.4 above.
            float size = width * 0.72f, left = (width - size) / 2, top = (height - size) / 2;
            Symbols.Sign(canvas, job.Id switch
            {
                Jobs.Warden => "shield",
                Jobs.Lampwright => "lamp",
                Jobs.Stormwarden => "bolt",
                Jobs.Dawnwright => "sun",
                _ => "boots"
            },
                new SKRect(left, top, left + size, top + size), SKColors.White, new SKColor(0xFF, 0xE2, 0x9A),
                new SKColor(0x2A, 0x31, 0x54));
        }
        return Framed(emblem, width, height, ColorOf(job));
    }

    /// <summary>
    /// Only the parts of the model above a height of 0.78 are rendered, which leaves head and
    /// shoulders.
    /// </summary>
    private static SKBitmap Portrait(ModelDraft model, int size, uint color) =>
        Framed(ModelSheet.Render(model, size, size, 16, at => at.Y > 0.78f), size, size, color);

    private static SKBitmap Whole(string model, uint color) =>
        Framed(ModelSheet.Render(Catalog.Make(model), 128, 128, 24), 128, 128, color);

    /// <summary>A figure before a soft light.</summary>
    private static SKBitmap Framed(SKBitmap figure, int width, int height, uint color)
    {
        var tint = new SKColor(color | 0xFF000000);
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        var tile = new SKRoundRect(new SKRect(0, 0, width, height), width * 0.12f);
        // Set before anything is drawn, so the figure is cut at the rounded corners as well as the
        // background.
        canvas.ClipRoundRect(tile, antialias: true);
        // Goes from halfway to white in the middle to half the tint, with 20 more blue, outside.
        // The tint 6E9AD0 (110, 154, 208) gives 182, 204, 231 and 55, 77, 124. Blue reaches at
        // most 127 + 20, so the byte cannot overflow.
        paint.Shader = SKShader.CreateRadialGradient(new(width * 0.4f, height * 0.3f), height * 0.9f,
            [new SKColor((byte)(tint.Red + (255 - tint.Red) / 2), (byte)(tint.Green + (255 - tint.Green) / 2),
                (byte)(tint.Blue + (255 - tint.Blue) / 2)),
                new SKColor((byte)(tint.Red / 2), (byte)(tint.Green / 2), (byte)(tint.Blue / 2 + 20))],
            SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(tile, paint);
        using SKImage image = SKImage.FromBitmap(figure);
        canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        // The figure is taken over from the caller, who must not use it afterwards.
        figure.Dispose();
        return picture;
    }

    private static IEnumerable<(string, Func<SKBitmap>)> Maps()
    {
        foreach (Place place in Country.Places)
        {
            // Whoever comes first paints it; the small one is made from a copy of the same.
            var map = new Lazy<SKBitmap>(() => SceneMaker.Map(place, MapSize / place.Size));
            // Signed paints on the bitmap it gets, so it needs a copy; otherwise the signs would
            // also show up in the small icon, depending on which was made first. Lazy lets only
            // one thread paint the map while another waits for it.
            yield return ($"minimap/{place.File}", () => Signed(map.Value.Copy(), place));
            if (place.HasMap)
                yield return ($"icons/{place.File}",
                    () => map.Value.Resize(new SKImageInfo(192, 192), new SKSamplingOptions(SKCubicResampler.Mitchell)));
        }
    }

    /// <summary>
    /// The game marks everybody with the same dot. The sign below it tells whom or what one finds there, and a tap on it goes
    /// and speaks to him.
    /// </summary>
    private static SKBitmap Signed(SKBitmap map, Place place)
    {
        const int Size = 30, BelowDot = 24;
        // Measured from the map as it really came out, not from MapSize, so the signs fit whatever
        // width it has.
        float perMetre = (float)map.Width / place.Size;
        using var canvas = new SKCanvas(map);
        // From the top of the picture downwards, so where two signs overlap the lower one covers
        // the upper.
        foreach (Stand stand in place.Stands.OrderByDescending(stand => stand.Z))
        {
            // Whoever has no clothes gets a green disc, the others a blue one. Marked disposes the
            // mark and returns the face, so one using is enough for both.
            Person who = People.Of(stand.Npc);
            uint color = who.Clothes is null ? 0x2F6B46u : 0x2F4A86u;
            using SKBitmap sign = Painter.Marked(Painter.Disc(Size, color, Painter.Ink, 0.95f, 0xFFFFFF, 0.8f),
                Painter.Sign(who.Sign, Size * 2 / 3, 0xFFF6E6));
            // Z grows upwards but pixels count downwards, hence the subtraction. With a place of
            // 256 and 3 pixels per metre, a stand at X 10, Z 200 has its dot at 30, 168, and the
            // sign's corner goes to 15, 177.
            canvas.DrawBitmap(sign, stand.X * perMetre - Size / 2f,
                (place.Size - stand.Z) * perMetre + BelowDot - Size / 2f, SKSamplingOptions.Default);
        }
        return map;
    }
}
