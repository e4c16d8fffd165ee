using static OrrinKRAE.Content.People;
using static OrrinKRAE.Content.Talks;
using static Vantor.Client.Game.ContentAction;

namespace OrrinKRAE.Content;

/// <summary>The talks that quests open.</summary>
public static class QuestTalks
{
    /// <summary>The talk is over; where it was all that the quest wanted, the quest is too.</summary>
    private static Line Done(string text, int quest = 0, params string[][] also) =>
        Ask(text, [Act(FinishDialogue, 0), .. quest == 0 ? [] : new[] { Act(DeliverTask, quest) }, .. also, End]);

    /// <summary>By the numbers of the quests.</summary>
    private static IReadOnlyDictionary<int, Line[]> All { get; } = new Dictionary<int, Line[]>
    {
        [1] = [Say(Brindle, "There you are! You slept through a storm, two seagulls and my singing. "
            + "Welcome to Pebble Harbour, PlayerName."),
            Say(Brindle, "Stretch your legs. Then see Marla at the letter pillar: "
                + "she has been asking for you since before you arrived."), Done("Aye, Captain.", 1)],
        [2] = [Say(Marla, "There is a letter for you! No stamp, no sender, only your name. And it smells of bark. I read "
            + "envelopes, never letters. So please: what does it say?"),
            Tell("One line, in very small handwriting: 'Begin with the hogs.'"),
            Say(Marla, "That must be the moss hogs. Ranger Sorrel has too many of them, in the meadow behind the eastern arch. "
                + "Take this sword, dear. Tobb, our smith, calls it a stick. Tap the biggest button to strike: your skills "
                + "appear beside it."),
            Done("I'll begin with the hogs.", 2)],
        [8] = [Say(Dusty, "Sit. Or don't. It's an old one, and it's about the wood.", Act(OpenPage, 1)),
            Say(Dusty, "That's all I know. The rest is soot. Here: somebody forgot this blade, a while ago. It's yours now."),
            Say(Dusty, "And if the sootlings left you lamp wicks, keep two. The lamplighter in Whisper Wood has none, and his "
                + "name is Wick. Don't laugh. I did, and now he doesn't visit."),
            Done("Good story, Dusty.", 8)],
        [12] = [Say(Odo, "Whoever runs up my stairs makes a good warden. Whoever stops to look at the lamps makes a good "
            + "lampwright. I saw you come. I always look."),
            Say(Odo, "Here is your certificate, with a seal. Not the animal: it wouldn't hold still. "
                + "It was written long before you were anything, and by somebody who likes difficult names. "
                + "The academy in it is this terrace, and the teachers are me."),
            Done("Thank you, Master.", 12, Open("UI_Sys_TaskEnvelopePanel"))],
        [17] = [Say(Fennel, "To a stump? Of course. What does one write to a stump... 'Dear stump, you are too thin.' "
            + "TOBB! WHAT DO YOU WRITE TO A STUMP?"),
            Say(Tobb, "'IF IT'S BLUNT, I CAN FIX IT!' ... Did you get that over there? That's a poem!"),
            Say(Pim, "I'M DRAWING HIM A DRAGON! HE CAN'T HAVE SEEN MANY! ... Done! Catch! The jam is the dragon's."),
            Done("Very lifelike.")],
        [19] = [Say(Stump, "WHAT. Oh. You again. I wasn't following you. I was going the same way. Slowly."),
            Say(Stump, "And your Captain Brindle shouts so loudly that I hear him from here. One long table, and a chair for "
                + "everybody. I don't need a chair. I AM one."),
            Tell("You hold out the letter. He looks at it for a long time, and a little resin runs down his bark.",
                Act(OpenDialogueImage, "page_letter")),
            Say(Stump, "'Dear stump, you are too thin.' ... 'If it's blunt, I can fix it.' ... Is that a dragon?"),
            Say(Stump, "Two hundred years ago they put their letters into me. I was the post. Then they built a pillar. "
                + "I kept writing. I thought the post was slow.", Act(CloseDialogueImage)),
            Done("It was. But it came.", 19)],
        [20] = [Say(Brindle, "There you are! One chair is left, next to the gentleman with the leaves. "
            + "Sit down, PlayerName. You have brought the post."), Done("I'll sit down.", 20, Act(OpenPage, 2))],
        [103] = [Say(Stranger, "I used to be a pirate. Then I sat down. It was a very good decision."),
            Say(Stranger, "I only got up because you came. Have my soup: it makes quick feet, and I don't need those any more."),
            Done("Sit well.", 103)],
        [106] = [Say(Fennel, "For Wick? Bless you. It's hot for three minutes, then it is a sad pudding. "
                + "No balloons, no rams: it spills. East gate, meadow, wood: run! Is your bootlace tied?"),
            Done("Give me the bowl!"), Ask("First something for bruises.", Shop(Shops.Remedies))],
        [107] = [Say(Lotte, "These two tickets are yours. I draw two at a time, and everybody wins something."),
            Say(Lotte, "Out of tickets? Water the saplings, play after the singing stones, help Tansy with her song. "
                + "I pay for good company."),
            Done("Let me try my luck.", 107, Open("UI_Sys_LotteryPanel"))],
        [108] = [Say(Tansy, "Our song for the lantern festival has four movements, and holes in all of them! Its notes hang "
            + "about all over the country. Tap one, and it comes home."),
            Say(Tansy, "Four of each movement are enough: a harbour song reads the same from both ends. "
                + "And when enough of us play, there is something for everybody who did."),
            Done("Show me the song.", 108, Open("UI_Sys_Season_EvePlayPanel"))],
    };

    /// <summary>All that is said in the country, by the numbers under which the game asks for it.</summary>
    public static IEnumerable<(int Id, Line[] Lines)> Everything =>
        Everyday.Concat(All.Select(talk => (Quest.TalkOf(talk.Key), talk.Value)))
            .Concat(LanternSong.Said.Select(talk => (talk.Key, talk.Value)))
            .Concat(Quests.All.Where(quest => quest.ThanksTalk != 0)
                .Select(quest => (quest.ThanksTalk,
                    new[] { Say(quest.Giver, quest.Thanks), Ask(quest.Reply, End) })));
}
