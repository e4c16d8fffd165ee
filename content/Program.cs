using OrrinKRAE.Content;

var clothes = new People.Clothes(0x4F86C6, 0xE9B44C, 0x6B5B73, 0x7A4E35) { Scarf = true };
var knight = new People.Clothes(0x3F5C9A, 0xC9453F, 0x39415A, 0x5B4636) { Plates = true, Cape = true, Skirt = 0.12f };
ModelDraft Dress(ModelDraft body, params ModelDraft[] parts)
{
    foreach (ModelDraft part in parts)
        body.Nodes.AddRange(part.Nodes.Where(node => node.Mesh is not null));
    return body;
}
var sheet = new List<(string, ModelDraft)>
{
    ("novice m", Dress(People.Body(clothes, false), People.Head(false), Hairs.Make(1, false, 0x8A5A3B))),
    ("novice f", Dress(People.Body(clothes with { Skirt = 0.16f, Legs = 0xF0E3D0 }, true), People.Head(true), Hairs.Make(1, true, 0xD98B4A))),
    ("knight m", Dress(People.Body(knight, false), People.Head(false), Hairs.Make(2, false, 0x4B3A52))),
    ("knight f", Dress(People.Body(knight, true), People.Head(true), Hairs.Make(2, true, 0xE7C46A))),
};
Directory.CreateDirectory("/tmp/scenes");
foreach (Place place in Country.Places)
{
    var watch = System.Diagnostics.Stopwatch.StartNew();
    ModelDraft scene = SceneMaker.Make(place);
    File.WriteAllBytes($"/tmp/scenes/{place.File}", GltfWriter.Write(scene));
    GroundPainter.Paint(place, out var map);
    File.WriteAllBytes($"/tmp/scenes/{place.File}.png", map.Resize(new SkiaSharp.SKImageInfo(900, 900), SkiaSharp.SKSamplingOptions.Default).Encode(SkiaSharp.SKEncodedImageFormat.Png, 90).ToArray());
    Console.WriteLine($"{place.Name} {watch.ElapsedMilliseconds} ms {new FileInfo($"/tmp/scenes/{place.File}").Length}");
}
