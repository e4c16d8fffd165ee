/*
 * Builds the map of the present place, a window with marks, zoom buttons and coordinates, and the
 * map of the whole country, on which cities are chosen. The first takes its legend from Marks by
 * way of Mark. The second gets its land from Country, which shows the city widget by name and lays
 * it over the sea from Pictures.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The map of the place where one is, and the one on which the balloon finds its way.</summary>
public static class MapScreens
{
    /// <summary>The colours in which the game marks who and what is on the map.</summary>
    private static readonly (uint Color, string Text)[] Marks = [(0x4DFFFF, "Here your quest goes on"),
        (0xFFF28C, "People and things"), (0xBF80FF, "Ways out"), (0x66FF80, "Your party")];

    /// <summary>
    /// Goal and player come after the marks and so lie over them, and the mask cuts off what
    /// reaches beyond the sheet. In the city widget the picture begins (350 - 200) / 2 = 75 down,
    /// which is where the area to tap begins too, so that the tap takes in picture and label but
    /// not the empty space above.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_bigmappanel", Group("BigMapPanel", Group("Content").Is("Map").Shows("ui_sys_bigmapwidget"))),
        new("ui_sys_bigmapwidget", Group("BigMap", Pressed(Shade("Outside", 0.5f), 1).Is("Outside"),
            Panel("Window", Title("Clover Meadow").Is("Name"), CloseButton().Is("Close"),
                Group("Sheet", Group("Magnifier", Group("Marks").Is("Marks"),
                    Image("sign_flag", "Destination", Warn).Is("Goal").Pin(Spot.Center, 0, 0, 44, 44).Off(),
                    Image("arrow_up", "Self").Is("Player").Pin(Spot.Center, 0, 0, 44, 44)).Is("Sheet"))
                    .Part("rmask").Fill(Edge, Top, 376, Edge),
                Stack("Colours", 2, [.. Marks.Select(Mark)]).Pin(Spot.TopRight, Edge, Top, 304, 126),
                SignButton("sign_plus", "Add_Btn").Is("ZoomIn").Pin(Spot.BottomRight, Edge, 224),
                SignButton("sign_minus", "Reduce_Btn").Is("ZoomOut").Pin(Spot.BottomRight, Edge, 136),
                Image("glass", "Coordinates").Part("btn").Is("Coordinates")
                    .With(Text("46", 24, White, Spot.Center).Is("X").Band(6, 32),
                        Text("27", 24, White, Spot.Center).Is("Z").Band(-7, 32))
                    .Pin(Spot.BottomRight, Edge, Edge, 88, 80)).Pin(Spot.Center, 0, 0, 1296, 1000))),

        new("ui_sys_mappanel", FullWindow("MapPanel", Title("Where to?"), CloseButton().Is("Close"),
            TitleRule(), Country(),
            Image("glass", "Hint").Is("Hint").With(Text("", Normal, White, Spot.Center)
                .Is("HintText")).Pin(Spot.Bottom, 0, Edge + 16, 640, 56))),
        new("ui_sys_mapcontent_citywidget", Group("City",
            Chosen("city_harbour", "Picture").Is("Picture").Pin(Spot.Center, 0, 0, 240, 200),
            Image("glass", "Label").With(Text("Pebble Harbour", Normal, White, Spot.Center, bold: true).Is("Name"))
                .Pin(Spot.Bottom, 0, 0, 216, 48),
            Tap("Ground").Is("Travel").Fill(22, 75, 22, 0)).Pin(Spot.Center, 0, 0, 260, 350)),
    ];

    /// <summary>
    /// The names have to agree with those asked for above and in Country. The drawing is handed
    /// over as a function and runs when that is called, not when the list is made.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("city_harbour", () => StoryPictures.City(0)), new("city_meadow", () => StoryPictures.City(1)),
        new("city_wood", () => StoryPictures.City(2)),
        new("world_sea", StoryPictures.Sea, Large: true),
    ];

    /// <summary>
    /// Four rows of 30 with 2 between them make 126, the height of the legend; another entry in
    /// Marks needs more.
    /// </summary>
    private static Element Mark((uint Color, string Text) mark) => Group("Mark",
        Image("common_white_yuan_40", "Dot", mark.Color).Pin(Spot.Left, 0, 0, 20, 20),
        Text(mark.Text, Small, Soft).Fill(40, 0, 0, 0)).Sized(304, 30);

    /// <summary>The whole country; it can be pulled in every direction.</summary>
    private static Element Country()
    {
        // The land has a fixed size of 4000 by 3600. The ring comes after the cities, so it lies
        // over them, and starts switched off.
        Element land = Group("Land", Texture("Sea", "world_sea").Fill(),
            Group("Cities", Group("Node").Is("Cities").Shows("ui_sys_mapcontent_citywidget", 3),
                Image("ring", "Here").Is("Here").Pin(Spot.Center, 0, 0, 248, 248).Off()).Box().Is("Places"))
            .Is("Land").Pin(Spot.Center, 0, 0, 4000, 3600);
        // The scroll part needs the very land and viewport that stand in the tree, so both are
        // kept in variables. The mask hides the land beyond the window.
        Element viewport = Group("Viewport", land).Part("rmask").Part("empty");
        return Group("Country", viewport).Part("scroll", ("ct", land), ("vp", viewport), ("h", 1), ("v", 1))
            .Fill(8, Top, 8, 8);
    }
}
