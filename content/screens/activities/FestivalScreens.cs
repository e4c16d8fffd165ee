/*
 * Lays out the four screens of the festival song: the choice of movements, the staff on which one
 * is played, the pop-up for a found note and the one for success. All builds their trees each time
 * it is read. Movements repeats Chapter and Play repeats Note, while Play and Found both make
 * their staff from StaffLine. Repeated elements carry an index from 0 in Is, which tells them
 * apart. The note and song pictures named here are drawn in ActivityPictures.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The song of the festival: its movements, playing one of them, and what is found and won on the way.</summary>
public static class FestivalScreens
{
    /// <summary>
    /// Notes is the number of places on the staff. Kinds is how many choices open at each, and has
    /// to match the pictures season_img_play_notehover01 to 04. The choice panel is 440 wide for
    /// four, 16 + 3 × 104 + 96 + 16, and a fifth would run out of it.
    /// </summary>
    private const int Notes = 7, Kinds = 4;
    /// <summary>
    /// Places start Step + 8 = 160 apart, so the last of seven spans 1016 to 1144 on a staff of
    /// 1200, with 56 free at both ends. A choice panel is 156 wider than its place on either side,
    /// so the two outer places at each end shift it inwards by 144: at the first, its left edge
    /// moves from -100 to 44.
    /// </summary>
    private const float Step = 152;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_season_eveplaypanel", Movements()), new("ui_sys_season_eveplayshowpanel", Play()),
        new("ui_sys_season_eveplay_cluenotepanel", Found()),
        new("ui_sys_season_eveplay_performsuccesspanel", PopUp("Success", 960, 480,
            Text("", Huge, Gold, Spot.Center, bold: true).Is("Title").Band(40, 64),
            List("Rewards", 128, 128, 24).Is("Rewards").Shows("ui_com_itemnullnewwidget_s", 4).At(120, 152, 720, 160),
            Golden("Thank you", "Close_Btn").Is("Close").Pin(Spot.Bottom, 0, Edge, 320, Button))),
    ];

    /// <summary>
    /// Four chapters of 425 at steps of 445 end at 3 × 445 + 425 = 1760, the full width of their
    /// group. In the card below, the wrapped text stops at 1448 and the button begins at 1760 - 24
    /// - 264 = 1472.
    /// </summary>
    private static Element Movements() => FullWindow("EvePlay", TitleBar("The Lantern Song").Is("TitleBar"),
        Group("Chapters", Enumerable.Range(0, 4).Select(Chapter)).At(Edge, Top + 8, 1760, 640),
        Image("card", "Energy").With(
            Text("Entire Server's Total Music Energy:", Large, Gold).Is("Energy").At(32, 16, 1008, 48),
            Text($"Every movement played adds to it. {Presents()}.", Small, Soft, wrap: true).At(32, 64, 1416, 64),
            Golden("Claim").Is("Claim").Pin(Spot.Right, 24, 0, 264, Button)).At(Edge, 800, 1760, 144));

    /// <summary>
    /// Makes one phrase for each set of gifts and joins them with semicolons. Presents and
    /// SongRewards are matched by index, so the rewards need an entry for each set. Multiplying by
    /// 100 before dividing matters with whole numbers: 250 of 1000 gives 25, where dividing first
    /// would give 0.
    /// </summary>
    private static string Presents() => string.Join("; ", LanternSong.Presents.Select((gifts, i) =>
        $"{SharedRules.SongRewards[i] * 100 / SharedRules.SongEnergy}% gives "
            + string.Join(", ", gifts.Select(gift => $"{gift.Count} × {Items.Of(gift.Item).Name}"))));

    /// <summary>
    /// Unplayed, Played and TimeLeft lie on the same rectangle, and Locked has that of the picture.
    /// Played and Locked start switched off; turning Played on without turning Unplayed off would
    /// print one over the other.
    /// </summary>
    private static Element Chapter(int i) => Group("Chapter", Pressed(Image("card"), 0.98f).Is("Open").With(
        Texture("Picture", "song_boats").Is("Picture").At(12, 12, 400, 480),
        Text("The Boats Come In", 28, White, Spot.Center, bold: true).Set("txt", "auto", new[] { 20, 28 }).Is("Title")
            .At(16, 504, 392, 48),
        Group("Unplayed", Image("sign_musicnote", "Sign", Gold).Pin(Spot.Left, 96, 0, 32, 32),
            Text("Find and play", Small, Gold).Fill(136, 0, 0, 0)).Is("Unplayed").At(16, 560, 392, 48),
        Group("Played", Image("sign_check", "Sign", Good).Pin(Spot.Left, 120, 0, 32, 32),
            Text("Played", Small, Good).Fill(160, 0, 0, 0)).Is("Played").At(16, 560, 392, 48).Off(),
        Image("item_shade").Is("Locked").With(Image("sign_lock", "Lock").Pin(Spot.Center, 0, -48, 96, 96)).At(12, 12, 400, 480)
            .Off(),
        Text("", Small, Soft, Spot.Center).Is("TimeLeft").At(16, 560, 392, 48))).Box().Is("Movements", i)
        .At(i * 445, 0, 425, 624);

    /// <summary>
    /// Staff and Slots have the same rectangle, so their children share coordinates. The middle
    /// line is at 40 + 2 × 48 = 136, and a place with an even index, 128 high from 72, is centred
    /// on it; the odd ones sit 16 lower.
    /// </summary>
    private static Element Play() => FullWindow("EvePlayShow", TitleBar("First Movement").Is("TitleBar"),
        Pressed(new Element("CloseTip").Part("img", ("col", Color(0, 0))), 1).Is("Outside").Fill(0, Top, 0, 0),
        Texture("Picture", "song_boats").Is("Picture").At(Edge, Top + 16, 480, 576),
        Text("The Boats Come In", Large, White, Spot.Center, bold: true).Set("txt", "auto", new[] { 22, 32 }).Is("Name")
            .At(Edge, 712, 480, 56),
        Text("Find four notes in the country, and guess the other three: harbour songs read the same from both ends.", Small,
            Soft, Spot.Top, wrap: true).Is("Unplayed").At(Edge, 776, 480, 112),
        Group("Staff", Enumerable.Range(0, 5).Select(i => StaffLine().At(0, 40 + i * 48, 1200, 3))).At(600, 344, 1200, 272),
        Group("Slots", Enumerable.Range(0, Notes).Select(Note)).At(600, 344, 1200, 272),
        Image("sign_checkdecagram", "Success", Good).Is("Played").At(1128, 720, 144, 144).Off(),
        Group("Hint", Slate("Where is a note?").Is("Hint").Fill()).Is("HintArea")
            .Pin(Spot.BottomRight, 360, Edge, 360, Button),
        Group("Perform", Golden("Play").Is("Play").Fill()).Is("PlayArea").Pin(Spot.BottomRight, Edge, Edge, 296, Button));

    /// <summary>
    /// Comes without a place or length: the caller sets them with At, 1200 long in Play and 880 in
    /// Found.
    /// </summary>
    private static Element StaffLine() => new Element("Line").Part("img", ("col", Color(Soft, 0.35f)), ("nr", 1));

    /// <summary>One place on the staff. What can be chosen for it opens below.</summary>
    private static Element Note(int i) => Group("Note",
        Image("round_slot").Is("Unknown"), Image("round_gold", "Known", 0x7C8BC0, 0.55f).Is("Known").Off(),
        Chosen("season_img_play_note05", "Picture").Is("Picture").Fill(24),
        Group("Press").Part("empty").Is("Press"),
        Group("Hint", Glass("Known", Text("Found", Small, Good, Spot.Center))).Is("Hint").Pin(Spot.Top, 0, -56, 120, 44).Off(),
        Group("Choice", Image("ring", "Ring").Fill(-6),
            Panel("Choice", Enumerable.Range(1, Kinds).Select(kind => Group("Kind",
                Chosen($"season_img_play_notehover0{kind}", "Picture").Is("Picture"), Group("Choose").Part("empty").Is("Choose"))
                .Box().Is("Kinds", kind - 1).At(16 + (kind - 1) * 104, 16, 96, 96)))
                .Pin(Spot.Bottom, i < 2 ? 144 : i > 4 ? -144 : 0, -152, 440, 128)).Is("Choice").Off())
        .Box().Is("Notes", i).At(56 + i * (Step + 8), 72 + (i % 2 == 0 ? 0 : 16), 128, 128);

    /// <summary>
    /// The staff begins at 152, so its middle line is at 152 + 2 × 48 = 248. The middle of the
    /// pop-up is at 260, and the offset of -12 puts the note on that line.
    /// </summary>
    private static Element Found() => PopUp("ClueNote", 1040, 520,
        Text("You can only faintly make out note 3", Large, White, Spot.Center).Is("Text").Band(40, 56, 24, 24),
        Group("Staff", Enumerable.Range(0, 5).Select(i => StaffLine().At(0, i * 48, 880, 3))).At(80, 152, 880, 200),
        Chosen("season_img_music_note_01", "Note").Is("Note").Pin(Spot.Center, -343, -12, 120, 120),
        Text("Faint, but yours now. Each movement has four: Tansy on the square collects them.", Small, Soft, Spot.Center)
            .Band(364, 36, 24, 24),
        Golden("Continue").Is("Close").Pin(Spot.Bottom, 0, Edge, 320, Button));
}
