using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>A column of tabs, each of which may open a list of its own below it.</summary>
public static class TabScreens
{
    private const float Wide = 264;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_maxtab_typelistwidget", Type()),
        new("ui_com_max_optionslistwidget", Option()),
    ];

    private static Element Type()
    {
        Element chosen = Image("card_on", "Chosen").Slot("node", 6).Off(),
            words = Text("Potions", Normal, Soft, bold: true).InStates(Soft, White, White, White).Slot("txt", 0);
        Element arrow = Image("sign_chevronright", "Arrow", Soft)
            .InStates("sign_chevronright", "sign_chevrondown", "sign_chevronright", "sign_chevronright");
        return Group("Type", Pressed(Image("tab", "Select_Btn")).Slot("btn", 0)
            .With(chosen, words.Fill(24, 0, 56, 0), RedDot().Slot("red", 0).Off(),
                arrow.Slot("img", 0).Pin(Spot.Right, 12, 0, 40, 40))
            .Part("le", ("min", new[] { 0, 72 }), ("pref", new[] { Wide, 72 })),
            Stack("Options", 0, List("OptionList", 248, 64, 0).Slot("loop", 0).Shows("ui_com_max_optionslistwidget")
                .Sized(248, 64)).Set("vlg", "sp", 0).Slot("rect", 0)
                .Off(),
            States("State", words, arrow).Loose().Slot("gsw", 0).Sized(8, 8))
            .Part("vlg", ("sp", 4), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Sized(Wide, 72);
    }

    private static Element Option()
    {
        Element chosen = Image("card_on", "Chosen").Slot("node", 8).Off(),
            words = Text("Red ones", Normal, Soft).InStates(Soft, White).Slot("txt", 0);
        return Group("Option", Pressed(Image("card", "Select_Btn")).Slot("btn", 0).With(chosen, words.Fill(32, 0, 16, 0))
            .Fill(0, 2, 0, 2),
            States("State", words).Slot("gsw", 0)).Sized(248, 64);
    }
}
