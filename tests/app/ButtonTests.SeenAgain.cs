using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What is shown in the place of something else, and what one hears: nothing of what was before is in it.</summary>
public sealed partial class ButtonTests
{
    /// <summary>Where, what one does there, and the short way to see the same.</summary>
    public static readonly TheoryData<string, string, string> Ways = new()
    {
        { Bag, "7 > Dismantle > Plus > " + Desk.Beside + " > 5", "5" },
        { Bag, "7 > Use in Bulk > " + Desk.Beside + " > ItemSelect_DragBtn #1", "ItemSelect_DragBtn #1" },
        { Bag, "ItemSelect_DragBtn #1 > Remove? > " + Desk.Beside + " > 5", "5" },
        { Bag, "Equip > 3? > Tab0", "" },
        { Bag, "5? > (one apple is left)", "(one apple is left) > Close_Btn > (he comes back)" },
        { Bag + Young, "Equip > 3? > (he grows)", "(he grows) > Equip" },
        { Mail, "Mail > Parcel > Old", "Mail > Old" },
        { "a merchant", "Shop > Harbour Blade > Max > Driftwood Sword", "Shop > Driftwood Sword" },
        { "a merchant", "Shop > Harbour Blade > Max > Clothes", "Shop > Clothes" },
        { Trade, "Materials > 1/2? > Gear", "Gear" },
        { Trade, "Materials > Moss Tuft > 1/2? > Return_Btn > For Sale: 6?", "Materials > For Sale: 6?" },
        { Quests, "[Favour] The Man in the Tent > [Favour] Soup for the Lamplighter", "[Favour] Soup for the Lamplighter" },
        { Mounts, "Mount_Btn #2 > Mount_Btn #1", "Mount_Btn #1" },
        { Guild + Alone, "Rams > Terns", "Terns" },
        { Guild, "Guild Member > Gero? > Guild Home", "" },
        { Job + Novice, "Lampwright > Warden", "" },
        { Stats, "Stats > Plus > Plus > Cancel", "Stats" },
        { Skills, "Settings > Whack > Whack > Skills", "" },
        { Friends + Whispered, "1003? > Emil > 1003", "1003? > 1003" },
    };

    /// <inheritdoc cref="Saying"/>
    public sealed class Looking(ScriptedWorld world) : IClassFixture<ScriptedWorld>
    {
        [Theory]
        [MemberData(nameof(Ways), MemberType = typeof(ButtonTests))]
        public Task Whichever_way_one_comes_to_something_it_looks_the_same(string where, string taps, string shortly) =>
            new ButtonTests(world).CompareAsync(where, taps, shortly);
    }

    private async Task CompareAsync(string where, string taps, string shortly)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        string[] Look(string taps)
        {
            Open(desk, data, where);
            Tap(desk, taps);
            AwaitAll(desk);
            desk.Wait(20);
            string[] seen = desk.Sight;
            foreach (int layer in UiLayer.All)
                desk.Ui.CloseLayer(layer);
            _game.Dispose();
            return seen;
        }
        Assert.Equal(Look(shortly), Look(taps));
    }

    [Theory]
    [InlineData("a tune", "Pic_PlayPerformBg #2", "note_2")]
    [InlineData("a tune", "Pic_PlayPerformBg #1 > Pic_PlayPerformBg #5", "note_5")]
    [InlineData(Plain + Main, "Bag", "ui_common_click")]
    [InlineData(Plain + Quests, "Soup for the Lamplighter > Go there", "ui_common_close")]
    public async Task One_hears_what_one_has_tapped(string where, string taps, string sound)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, where);
        float[] heard = new float[Mixer.Rate / 10], wanted = [.. SoundClip.Read(File.ReadAllBytes(
            Path.Combine(ServerFixture.Content, "sound", sound))).Samples.Take(heard.Length)];
        float[] Hear()
        {
            desk.Mixer.Mix(heard);
            return heard;
        }
        // With its music the place has all its sounds.
        desk.Until(() =>
        {
            game.Sound.PlayMusic(game.World.SceneEntry);
            return Hear().Any(sample => sample != 0);
        });
        game.Sound.SetMusic(false);
        Tap(desk, taps);
        // Others may still fade away, and have next to nothing in common with it.
        bool begun = false;
        desk.Until(() => begun |= Alike(Hear(), wanted) > Alike(wanted, wanted) / 2, $"One doesn't hear {sound}.");
    }

    private static double Alike(float[] one, float[] other) => one.Zip(other, (first, second) => (double)first * second).Sum();
}
