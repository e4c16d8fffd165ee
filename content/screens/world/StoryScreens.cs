/*
 * Builds the screens one reads: a page with a picture, a book of notes with its cover, a
 * certificate and a letter. All lists them by name, and Pictures gives the papers, envelopes and
 * drawings that they name in turn. Most of them share one pattern: a shade behind, paper in the
 * middle and text on it. Where a screen has variants, its elements lie on top of one another and
 * States chooses among them; other parts are simply bound and start off.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>What is read: pages that write themselves, a diary, letters and a certificate.</summary>
public static class StoryScreens
{
    /// <summary>Ink on paper.</summary>
    private const uint Written = 0x4A3626, Faded = 0x8A7256;

    /// <summary>
    /// The dot is a screen of its own because the book of notes takes it in by name, three times
    /// over. Its 50 by 50 has to agree with the list of dots there.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_npcdialog_typewriterpanel", Page()),
        new("ui_sys_tasknotespanel", Group("TaskNotesPanel", Shade("Outside", 0.6f).Set("img", "nr", 0),
            Image("page_cover", "Book").With(Image("cover_edge", "Edge").Fill(24),
                Image("sign_leaf", "Emblem", 0xE9C27A, 0.9f).Pin(Spot.Top, 0, 64, 120, 120), Tap("Read_Btn").Is("Cover"),
                Text("Notes of a Ranger", 40, 0xF4E2B4, Spot.Center, bold: true, wrap: true).Is("Title")
                    .Band(200, 170, 64, 64),
                Text("Found in the ruin, under a stone, under a fox.", Normal, 0xE3CBA0, Spot.Top, wrap: true)
                    .Set("txt", "auto", new[] { 18, (int)Normal }).Is("Description").Fill(88, 390, 88, 150),
                Golden("Open", "Arrow_Btn").Is("Open").Pin(Spot.Bottom, 0, 48, 260, Button), CloseButton().Is("Close"))
                .Pin(Spot.Center, 0, 0, 640, 860))),
        new("ui_sys_tasknotesopenpanel", Notes()),
        new("ui_sys_task_swichbtnwidget", Group("Dot", Image("dot", "Dot").Is("Look").Pin(Spot.Center, 0, 0, 20, 20))
            .Sized(50, 50)),
        new("ui_sys_taskenvelopepanel", Certificate()),
        new("ui_sys_npcdialog_mail_envelopepanel", Letter()),
    ];

    /// <summary>
    /// These names are plain strings in the screens above and below, so a picture renamed here has
    /// to be renamed there as well. The letter, for instance, asks for both papers and both
    /// envelopes.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("note_paper", () => StoryPictures.Paper(0xFBF1DA, 0xF1DFB8), 24),
        new("note_paper_grey", () => StoryPictures.Paper(0xF3F0E8, 0xDAD8D0), 24),
        new("page_cover", () => StoryPictures.Paper(0x7A4A32, 0x5C3424), 24),
        new("cover_edge", () => Painter.Round(64, 64, 10, 0, 0, 0, 0xE9C27A, 0.8f), 18), new("seal", StoryPictures.Seal),
        new("envelope", () => StoryPictures.Envelope(0xF6E7C4)), new("envelope_blue", () => StoryPictures.Envelope(0xCFE0F2)),
        new("page_wood", StoryPictures.Wood, Large: true), new("page_feast", StoryPictures.Feast, Large: true),
        new("page_ruin", StoryPictures.Ruin, Large: true), new("page_letter", StoryPictures.Lines, Large: true),
    ];

    private static Element Page()
    {
        // Needed twice: as the content of the scrolling words, and as the element that the
        // "Layout" states work on.
        Element text = Text("Long ago the harbour had no letter pillar. It had a tree.", 32, White, Spot.TopLeft, wrap: true)
            .Is("Text");
        Element words = ScrollStack("Words", 0, text).Is("TextArea").Fill(64, 32, 64, 40);
        // Off at first and seen only in state 1, so in state 0 the picture stands without a frame.
        Element frame = Image("panel", "Framed").Off().Pin(Spot.Center, 0, -120, 1180, 680).SeenInStates(0, 1);
        // The ratio is written 16f / 9 to get 1.78; with two whole numbers the division would give
        // 1. The two States at the end are separate, so the layout of the text and that of the
        // picture can be chosen apart.
        return Group("Typewriter", Shade("Night", 0.92f).Set("img", "nr", 0), frame,
            Texture("Picture", "page_wood").Is("Picture").Part("arf", ("m", 4), ("r", 16f / 9)),
            // A press on the words goes on, like one beside them.
            Group("Page_Btn", Image("glass", "Ground").With(words).Band(-49, 330, 120, 120)).Part("empty").Part("btn", ("sc", 1))
                .Is("Hurry"),
            // Not where the talk that follows has its "Skip": somebody may just tap on.
            SignButton("sign_arrow", "Close_Btn").Is("Skip").Pin(Spot.BottomRight, 128, 396, 88, 88),
            States("Layout", text).Is("TextLayout"), States("Model", frame).Is("PictureLayout"));
    }

    private static Element Notes()
    {
        // Builds either page. Both use the same binding names, and the index tells them apart: 0
        // is the left page, 1 the right, so each name stands for a pair. A page holds writing and
        // drawing in one place, with the drawing off at first. Both picture sizes, 560 by 315 and
        // 640 by 360, are 16 to 9, and the larger just fits the 660 left between the margins.
        Element Side(string side, int at) => Group(side + "Page",
            Text("Day 12", Large, Written, Spot.Center, side + "Title", bold: true).Is("Titles", at).Band(40, 52, 96, 96),
            Group("Written", Text("Asked the foxes about the stone circle. They bit me.", 32, Written, Spot.TopLeft, wrap: true)
                .Set("txt", "auto", new[] { 20, 32 }).Is("Texts", at)).Is("Written", at).Fill(64, 120, 64, 90),
            Group("Drawn", Texture("Small", "page_ruin").Is("Pictures", at).Pin(Spot.Center, 0, 0, 560, 315),
                Texture("Big", "page_wood").Is("LargePictures", at).Pin(Spot.Center, 0, -40, 640, 360)).Is("Drawn", at)
                .Fill(40, 120, 40, 90).Off(),
            Text("1", Normal, Faded, Spot.Center).Is("Numbers", at).Band(-25, 36));
        // An arrow beside its page. The page itself turns, too.
        static Element Turn(string sign, string name, string way, Spot side) => SignButton(sign, name).Is(way)
            .With(new Element("Page").Part("empty").Pin(side, 0, 0, 840, 840)).Pin(side, -100, 0, 80, 80);
        // The book is two pages of 740, hence 1480. An arrow lies 100 outside it, and the empty
        // "Page" of 840 starts at the arrow's outer side: 840 - 100 = 740, so each reaches to the
        // fold and the two don't overlap. Change the width of a page and these numbers must
        // follow. The three dots of 50 without gaps fill their 150 exactly.
        return Group("TaskNotesOpenPanel", Shade("Outside", 0.6f).Set("img", "nr", 0), Group("Book",
            Image("note_paper", "Left").With(Side("Left", 0)).At(0, 0, 740, 840),
            Image("note_paper", "Right").With(Side("Right", 1)).At(740, 0, 740, 840),
            Turn("sign_chevronleft", "Left_Btn", "Back", Spot.Left), Turn("sign_chevronright", "Right_Btn", "Next", Spot.Right),
            CloseButton().Is("Close"),
            List("Dots", 50, 50, 0, sideways: true).Is("Dots").Shows("ui_sys_task_swichbtnwidget", 3)
                .Pin(Spot.Bottom, 0, -100, 150, 50))
            .Pin(Spot.Center, 0, -30, 1480, 840));
    }

    private static Element Certificate()
    {
        // Two captions for one button, whose own text is left empty. State 0 shows the first and
        // state 1 the second; the second starts off to match state 0.
        Element seal = Text("Seal", 30, Ink, Spot.Center, "ToSeal", bold: true).SeenInStates(1, 0),
            done = Text("Done", 30, Ink, Spot.Center, "ToClose", bold: true).Off().SeenInStates(0, 1);
        // Not one of the button's states: the stamp has its own binding, as has the hint
        // "Unsealed". Whoever seals the paper has to switch both besides changing the caption.
        Element stamp = Image("seal").Is("Sealed").Pin(Spot.BottomRight, 90, 110, 200, 200).Off();
        // On the paper of 1040 by 880 the text gets 864 by 518. The upper 172 is kept for title
        // and rule, the lower 190 for hint and button. Longer words make the letters smaller, from
        // 32 down to 20, rather than the paper larger.
        return Group("TaskEnvelopePanel", Pressed(Shade("Outside", 0.6f), 1).Is("Close"),
            Image("note_paper", "Letter").Set("img", "nr", 0)
                .With(Text("", 38, Written, Spot.Center, bold: true)
                    .Set("txt", "auto", new[] { 26, 38 }).Is("Title").Band(64, 64, 64, 64),
                    Rule().Band(140, 2, 120, 120),
                    Text("This certifies that Novice Robin has completed the Novice Combat Trial.", 32, Written, Spot.TopLeft,
                        wrap: true).Set("txt", "auto", new[] { 20, 32 }).Is("Text").Fill(88, 172, 88, 190), stamp,
                    Group("Unsealed", Text("Tap to seal it", Normal, Faded, Spot.Center)).Is("Unsealed").Band(-141, 40),
                    Golden("", "Completed_Btn").Is("Seal").Pin(Spot.Bottom, 0, 48, 300, Button)
                        .With(seal, done, States("State", seal, done).Is("State"))).Pin(Spot.Center, 0, 0, 1040, 880));
    }

    private static Element Letter()
    {
        // Three states but two papers: the first is seen in states 0 and 1, the grey one only in
        // state 2.
        Element plain = Group("Plain", Image("note_paper", "Paper")).Is("Paper").SeenInStates(1, 1, 0),
            job = Group("Job", Image("note_paper_grey", "Paper")).Is("JobPaper").Off().SeenInStates(0, 0, 1);
        static Element Cover(string name, string picture) =>
            Group(name, Image(picture, "Envelope").Pin(Spot.Center, 0, 0, 1380, 920));
        // Title and signature each have three colours, one for each state. Both lists are alike,
        // so a colour changed here has to be changed in the signature too if they are to match.
        Element title = Text("To Robin, or whoever can read", 36, Written, Spot.Left, bold: true)
            .Set("txt", "auto", new[] { 24, 36 }).InStates(Written, 0x2F5D8A, 0x8A3A2F).Is("Title").Band(72, 56, 88, 88);
        Element signature = Text("G., formerly the Post", 30, Written, Spot.Right).Set("txt", "fst", 2)
            .InStates(Written, 0x2F5D8A, 0x8A3A2F).Is("Signature").Band(-141, 48, 88, 88);
        // Paper, title and signature each have a States of their own, so all three must be set to
        // give one look. The two covers belong to none of them: they are bound as "Cover" and
        // "JobCover", and the second starts off. At 1380 by 920 a cover is larger than the letter
        // of 1000 by 860 and hides it wholly.
        return Group("MailEnvelope", Shade("Outside", 0.6f).Set("img", "nr", 0), Group("Letter", plain, job,
            Group("Pan_Ui_Main", title, Text("I have written to this harbour 2,417 times.", 34, Written, Spot.TopLeft,
                wrap: true).Set("txt", "auto", new[] { 20, 34 }).Is("Text").Fill(88, 156, 88, 210), signature,
                Golden("I've read it", "Read_Btn").Is("Read").Pin(Spot.Bottom, 0, 40, 300, Button)))
            .Pin(Spot.Center, 0, 0, 1000, 860),
            Cover("Cover1", "envelope").Is("Cover"), Cover("Cover2", "envelope_blue").Is("JobCover").Off(),
            States("Kind", plain, job).Is("Envelope"), States("TitlePattern", title).Is("TitlePattern"),
            States("SignaturePattern", signature).Is("SignaturePattern"));
    }
}
