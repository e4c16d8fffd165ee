/*
 * Lays out the game of repeating a tune: a panel that holds the game widget, the widget itself
 * with its clock and its two rows, and the small widgets for one note and one key. Row makes both
 * the Tune and the Keys, and Key builds what is pressed.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Playing after a singing stone: the tune above, the keys below it.</summary>
public static class MusicScreens
{
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_season_movementplayhudpanel",
            Group("MusicGame", Group("Game").Is("Game").Shows("ui_sys_season_movementplayhudwidget"))),
        new("ui_sys_season_movementplayhudwidget", Group("Game", Shade("Dusk", 0.4f).Set("img", "nr", 0), Panel("Stone",
            Text("Play what the stone remembers", Large, Gold, bold: true).At(Edge, 16, 640, 56),
            Text("A wrong note starts the tune again.", Small, Soft).At(Edge, 72, 640, 32),
            Image("sign_timeroutline", "Clock", Soft).Pin(Spot.TopRight, 400, 32, 40, 40),
            Text("03:00", Large, White, bold: true).Is("TimeLeft").Pin(Spot.TopRight, 264, 24, 128, 56),
            Slate("Give up").Is("GiveUp").Pin(Spot.TopRight, Edge, 16, 200, Button),
            Image("bar_back", "Staff").At(Edge, 112, 1160, 112),
            Row("Tune").Is("Tune").At(Edge + 8, 120, 1144, 96),
            Row("Keys").Is("Keys").At(Edge, 248, 1160, 152)).Pin(Spot.Bottom, 0, 48, 1240, 424))),
        new("ui_sys_season_movementplayhudcellwidget",
            Group("Note", Chosen("season_movement_img_note_01", "Picture").Is("Picture")).Sized(80, 80)),
        new("ui_sys_season_movementplayhud_performwidget", Key()),
    ];

    /// <summary>All of it is seen at once.</summary>
    private static Element Row(string name)
    {
        Element row = Scroll(name, sideways: true);
        // Stretches the content over the whole row, so that it is no larger than what is seen and
        // nothing is left to scroll to.
        row.Find("Content").Fill();
        return row;
    }

    private static Element Key()
    {
        // The same ring is placed in the key and handed to States, so it must be one object. It is
        // hidden in state 0, which is why it starts off, and seen in state 1.
        Element ring = Image("ring", "Hinted").Off().SeenInStates(0, 1);
        return Group("Key", Pressed(Image("round_slot"), 0.9f).Is("Play", "Ground")
            .With(Chosen("season_movement_img_note_01_s", "Picture").Is("Picture").Fill(10), ring),
            States("State", ring).Is("State")).Sized(128, 128);
    }
}
