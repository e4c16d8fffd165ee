/*
 * Builds a tab and the option rows that open below it. Type holds the tab button and an options
 * room that starts off and names the option widget through Shows. Both trees hand their changing
 * parts to States as well.
 */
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
        // Kept in variables because the words and the arrow are needed twice: in the button, and
        // in States further down.
        Element chosen = Image("card_on", "Chosen").Is("Chosen").Off(),
            words = Text("Potions", Normal, Soft, bold: true).InStates(Soft, White, White, White).Is("Name");
        // One picture per state, in the order of the words' colours. Only the second points down.
        Element arrow = Image("sign_chevronright", "Arrow", Soft)
            .InStates("sign_chevronright", "sign_chevrondown", "sign_chevronright", "sign_chevronright");
        return Group("Type", Pressed(Image("tab", "Select_Btn")).Is("Choose")
            .With(chosen, words.Fill(24, 0, 56, 0),
                arrow.Is("Arrow").Pin(Spot.Right, 12, 0, 40, 40))
            .Part("le", ("min", new[] { 0, 72 }), ("pref", new[] { Wide, 72 })),
            Stack("Options", 0, List("OptionList", 248, 64, 0).Is("Options").Shows("ui_com_max_optionslistwidget")
                .Sized(248, 64)).Set("vlg", "sp", 0).Is("Room").Off(),
            States("State", words, arrow).Loose().Is("Look").Sized(8, 8))
            .Part("vlg", ("sp", 4), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Sized(Wide, 72);
    }

    /// <summary>
    /// The size of 248 by 64 is repeated in Type's list and must stay equal to it.
    /// </summary>
    private static Element Option()
    {
        Element chosen = Image("card_on", "Chosen").Is("Chosen").Off(),
            words = Text("Red ones", Normal, Soft).InStates(Soft, White).Is("Name");
        return Group("Option", Pressed(Image("card", "Select_Btn")).Is("Choose").With(chosen, words.Fill(32, 0, 16, 0))
            .Fill(0, 2, 0, 2),
            States("State", words).Is("Look")).Sized(248, 64);
    }
}
