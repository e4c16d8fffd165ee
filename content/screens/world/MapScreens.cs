using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The map of the place where one is, and the one on which the balloon finds its way.</summary>
public static class MapScreens
{
    /// <summary>The colours in which the game marks who and what is on the map.</summary>
    private static readonly (uint Color, string Text)[] Marks = [(0x4DFFFF, "Here your quest goes on"),
        (0xFFF28C, "People and things"), (0xBF80FF, "Ways out"), (0x66FF80, "Your party")];

    /// <summary>To whom one goes for what. The game shows only who is to be found here.</summary>
    private static readonly (int Who, string Text)[] Signs =
    [
        (People.Brindle, "Brindle: the pier"), (People.Tobb, "Tobb: gear"), (People.Fennel, "Fennel: food"),
        (People.Marla, "Marla: letters"), (People.Odo, "Odo: jobs"), (People.Holm, "Holm: guilds"),
        (People.Lotte, "Lotte: raffle"), (People.Juno, "Juno: balloon"), (People.Tansy, "Tansy: songs"),
        (People.Pim, "Pim: cards"), (People.Finn, "Finn: the fiddle"), (SingingStones.Terrace, "Singing Stones"),
        (Saplings.Hopeful, "Saplings"), (People.Sorrel, "Sorrel, the ranger"), (People.Bell, "Bell, the shepherd"),
        (People.Wick, "Wick, the lamplighter"), (People.Dusty, "Dusty, who sweeps"), (People.CloverPatch, "Honeyclover"),
        (People.WhispercapPatch, "Whispercaps"), (People.FirstLetterbox, "The First Letterbox"),
    ];

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_bigmappanel", Group("BigMapPanel", Group("Content").Slot("rect", 0).Shows("ui_sys_bigmapwidget"))),
        new("ui_sys_bigmapwidget", Group("BigMap", Pressed(Shade("Outside", 0.5f), 1).Slot("btn", 0),
            Panel("Window", Title("Clover Meadow").Slot("txt", 0), CloseButton().Slot("btn", 3),
                Group("Sheet", Group("Magnifier", Group("Marks").Slot("rect", 7),
                    Image("sign_flag", "Destination", Warn).Slot("img", 1).Pin(Spot.Center, 0, 0, 44, 44).Off(),
                    Image("arrow_up", "Self").Slot("img", 2).Pin(Spot.Center, 0, 0, 44, 44)).Slot("rect", 6))
                    .Part("rmask").Fill(Edge, Top, 376, Edge),
                Stack("Legend", 2, [.. Marks.Select(Mark), .. Signs.Select(Sign)]).Pin(Spot.TopRight, Edge, Top, 304, 580),
                SignButton("sign_plus", "Add_Btn").Slot("btn", 1).Pin(Spot.BottomRight, Edge, 224),
                SignButton("sign_minus", "Reduce_Btn").Slot("btn", 2).Pin(Spot.BottomRight, Edge, 136),
                Image("glass", "Coordinates").Part("btn").Slot("btn", 4)
                    .With(Text("46", 24, White, Spot.Center).Slot("txt", 1).Band(6, 32),
                        Text("27", 24, White, Spot.Center).Slot("txt", 2).Band(-7, 32))
                    .Pin(Spot.BottomRight, Edge, Edge, 88, 80)).Pin(Spot.Center, 0, 0, 1296, 1000))),

        new("ui_sys_mappanel", FullWindow("MapPanel", Title("Where to?"), CloseButton().Slot("btn", 0),
            TitleRule(), Country(),
            Image("glass", "Hint").Slot("rect", 4).With(Text("Tap an unlocked map to teleport.", Normal, White, Spot.Center)
                .Slot("txt", 0)).Pin(Spot.Bottom, 0, Edge + 16, 640, 56))),
        new("ui_sys_mapcontent_citywidget", Group("City",
            Chosen("city_harbour", "Picture").Slot("img", 0).Pin(Spot.Center, 0, 0, 240, 200),
            Image("glass", "Label").With(Text("Pebble Harbour", Normal, White, Spot.Center, bold: true).Slot("txt", 0))
                .Pin(Spot.Bottom, 0, 0, 216, 48),
            Tap("Click_ClickEvent").Fill(22, 75, 22, 0)).Pin(Spot.Center, 0, 0, 260, 350)),
    ];

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("city_harbour", () => StoryPictures.City(0)), new("city_meadow", () => StoryPictures.City(1)),
        new("city_wood", () => StoryPictures.City(2)),
        new("world_sea", StoryPictures.Sea, Large: true),
    ];

    private static Element Mark((uint Color, string Text) mark) => Group("Mark",
        Image("common_white_yuan_40", "Dot", mark.Color).Pin(Spot.Left, 0, 0, 20, 20),
        Text(mark.Text, Small, Soft).Fill(40, 0, 0, 0)).Sized(304, 30);

    private static Element Sign((int Who, string Text) sign) => Group(
        $"For {string.Join(' ', People.All.Where(who => who.Sign == People.Of(sign.Who).Sign).Select(who => who.Id))}",
        Image($"sign_{People.Of(sign.Who).Sign}", "Picture", Soft).Pin(Spot.Left, -4, 0, 28, 28),
        Text(sign.Text, Small, Soft).Fill(40, 0, 0, 0)).Sized(304, 30);

    /// <summary>The whole country; it can be pulled in every direction.</summary>
    private static Element Country()
    {
        Element land = Group("Land", Texture("Sea", "world_sea").Fill(),
            Group("Cities", Group("Node").Slot("rect", 0).Shows("ui_sys_mapcontent_citywidget", 3),
                Image("ring", "Here").Slot("img", 0).Pin(Spot.Center, 0, 0, 248, 248).Off()).Box().Slot("rect", 3))
            .Slot("rect", 1).Pin(Spot.Center, 0, 0, 4000, 3600);
        Element viewport = Group("Viewport", land).Part("rmask").Part("empty");
        return Group("Country", viewport).Part("scroll", ("ct", land), ("vp", viewport), ("h", 1), ("v", 1))
            .Fill(8, Top, 8, 8);
    }
}
