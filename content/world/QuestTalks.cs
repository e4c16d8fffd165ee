using static OrrinKRAE.Content.Talks;

namespace OrrinKRAE.Content;

/// <summary>The talks that quests open.</summary>
public static class QuestTalks
{
    /// <summary>The talk is over; where it was all that the quest wanted, the quest is too.</summary>
    private static Line Done(string text, int quest = 0, params string[][] also) =>
        Ask(text, [["17", "0"], .. quest == 0 ? [] : new[] { new[] { "13", $"{quest}" } }, .. also, End]);

    public static IReadOnlyDictionary<int, Line[]> All { get; } = new Dictionary<int, Line[]>
    {
        [3001] = [Say(2001, "There you are! You slept through a storm, two seagulls and my singing. Welcome to Pebble Harbour, "
            + "PlayerName."),
            Say(2001, "Stretch your legs. Then see Marla at the letter pillar: she has been asking for you since before you "
                + "arrived."), Done("Aye, Captain.", 1)],
        [3002] = [Say(2002, "No stamp, no sender, only your name. And it smells of bark! I read envelopes, never letters. So "
            + "please: what does it say?"),
            Tell("One line, in very small handwriting: 'Begin with the hogs.'"),
            Say(2002, "Then the hogs it is. The meadow is through the arch in the east. Take this sword, dear. Tobb calls it a "
                + "stick. Be kinder than Tobb."), Done("I'll begin with the hogs.", 2)],
        [3008] = [Say(2010, "Sit. Or don't. It's an old one, and it's about the wood.", ["40", "1"]),
            Say(2010, "That's all I know. The rest is soot. Here: somebody forgot this blade, a while ago. It's yours now."),
            Done("Good story, Dusty.", 8)],
        [3012] = [Say(2005, "Did you run up the stairs? Then you may be a warden. Or did you stop to look at the lamps? "
            + "That is how lampwrights begin."),
            Say(2005, "Here is your certificate, with a seal. Not the animal: it wouldn't hold still. And the academy in it is "
                + "this terrace. The teachers are me."),
                Done("Thank you, Master.", 12, Open("UI_Sys_TaskEnvelopePanel"))],
        [3017] = [Say(2004, "To a stump? Of course. What does one write to a stump... 'Dear stump, you are too thin.' TOBB! "
            + "PIM! BRING A PEN!"),
            Say(2003, "I'm here, I'm here. 'If it's blunt, I can fix it.' There. That's a poem."),
                Say(2006, "Can I draw a dragon? He can't have seen many. ... Done! The jam is the dragon's."),
                Done("Very lifelike.")],
        [3019] = [Say(2017, "WHAT. Oh. You again. I wasn't following you. I was going the same way. Slowly."),
            Tell("You hold out the letter. He looks at it for a long time, and a little resin runs down his bark."),
            Say(2017, "'Dear stump, you are too thin.' ... 'If it's blunt, I can fix it.' ... Is that a dragon?",
                ["42", "page_letter"]),
            Say(2017, "Two hundred years ago they put their letters into me. I was the post. Then they built a pillar. I kept "
                + "writing. I thought the post was slow.", ["43"]),
            Done("It was. But it came.", 19)],
        [3020] = [Say(2001, "There you are! One chair is left, next to the gentleman with the leaves. Sit down, PlayerName. You "
            + "have brought the post."), Done("I'll sit down.", 20, ["40", "2"])],
        [3103] = [Say(2013, "I used to be a pirate. Then I sat down. It was a very good decision."),
            Say(2013, "I only got up because you came. Have my soup: it makes quick feet, and I don't need those any more."),
            Done("Sit well.", 103)],
        [3106] = [Say(2004, "For Wick? Bless you. It's hot for three minutes, then it is a sad pudding. Is your bootlace tied?"),
            Done("Give me the bowl!"), Ask("First something for bruises.", Shop(2, 21))],
        [3107] = [Say(2014, "These two tickets are yours. One ticket, one draw, and everybody wins something."),
            Say(2014, "Out of tickets? Water the saplings, play after the singing stones, help Tansy with her song. "
                + "I pay for good company."),
            Done("Let me try my luck.", 107, Open("UI_Sys_LotteryPanel"))],
        [3108] = [Say(2016, "Four movements, seven notes each, and the notes hang about all over the country! Walk up to "
                + "one, and it comes home."),
            Say(2016, "You won't need them all. A harbour song reads the same from both ends. And when all of us "
                + "play, everybody gets something."),
            Done("Show me the song.", 108, Open("UI_Sys_Season_EvePlayPanel"))],
    };

    /// <summary>All that is said in the country, by the numbers under which the game asks for it.</summary>
    public static IEnumerable<KeyValuePair<int, Line[]>> Everything => Everyday.Concat(All).Concat(LanternSong.Said)
        .Concat(Quests.All.Where(quest => quest.ThanksTalk != 0)
            .Select(quest => KeyValuePair.Create(quest.ThanksTalk, new[] { Say(quest.Giver, quest.Thanks) })));
}
