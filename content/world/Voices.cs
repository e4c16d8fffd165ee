/*
 * Gives five neighbours their lines for chatting: how they pass on a fact, admit that they know
 * nothing, answer small talk, and speak about themselves. Voice is the form, and Voices fills it
 * in once per person, as shared objects made when the class is initialized. It is data only:
 * nothing here picks a line or remembers whose turn it is, so the caller has to keep count.
 * Answered stands above the voices because static initializers run from top to bottom; below them
 * it would still be null when their first topics take it. The five share that one array, so a
 * phrase added there reaches them all.
 */
namespace OrrinKRAE.Content;

/// <summary>How somebody talks, and what he has to say about himself.</summary>
public sealed record Voice
{
    /// <summary>How he tells what he knows, which stands for {0}. They take turns.</summary>
    public required string[] Tells { get; init; }

    /// <summary>What he says when he has no answer, and who might have one.</summary>
    public required string[] Wonders { get; init; }

    /// <summary>What fits whatever he is told.</summary>
    public required string[] Says { get; init; }

    /// <summary>What he says when he is in somebody's party, and stays where he is.</summary>
    public required string Stays { get; init; }

    /// <summary>
    /// The compiler insists on a dictionary, but not on a full one. The five voices each have the
    /// same thirteen manners with two lines apiece, so a new Manner needs a row in every voice, or
    /// a lookup for it finds nothing. A manner written twice in one voice doesn't throw: the later
    /// lines replace the earlier ones.
    /// </summary>
    public required Dictionary<Manner, string[]> Manners { get; init; }

    /// <summary>What one reads or hears of him, and may ask about.</summary>
    public required Topic[] Own { get; init; }
}

/// <summary>The neighbours' voices. Whatever one of them mentions he can be asked about.</summary>
public static class Voices
{
    /// <summary>What one tells his friends when the story has ended.</summary>
    private static readonly string[] Answered =
    [
        "stump his", "grumblestump his", "his post", "his letters", "stump a letter", "letter to the stump", "letter to a stump",
        "letter to grumblestump", "letter to old grumblestump", "wrote to the stump", "wrote to a stump", "wrote to grumblestump",
        "wrote to old grumblestump", "stump wrote", "grumblestump wrote", "he wrote back", "stump got", "grumblestump got",
    ];

    /// <summary>
    /// Phrases are in lower case and without punctuation; keep new ones like that. Some contain
    /// others: "do you have a scarf" holds both "scarf" and "have a scarf", and the topic with the
    /// single word stands first. Whatever chooses between them must go by more than the order of
    /// the list, or the promise of a scarf would be out of reach. More is written to follow the
    /// first answer, forty metres and then forty-one, so edit the two together. Topics without
    /// More, such as the one about envelopes, have just the one answer.
    /// </summary>
    public static Voice Tilda { get; } = new()
    {
        Tells = ["{0}", "Let me put the needles down. {0}", "{0}", "Oh, that one I know! {0}", "Sit down, I'll tell you. {0}"],
        Wonders =
        [
            "That I don't know, and I won't make it up. Captain Brindle might: he hears everything that comes ashore.",
            "Now you've got me. I'd ask Marla, she reads everything that has an envelope.",
            "I wish I knew! Granny Fennel might. Ask her with your mouth full, she likes that.",
        ],
        Says =
        [
            "Is that so? I'm all ears. The hands are busy with the wool.", "I'm glad you told me.",
            "Well! That goes into my next letter.", "Mhm. I'm nodding, you just can't see it from there.",
        ],
        Stays = "I'll keep your place on the bench warm. With me in your party you learn more from every fight.",
        Manners = new()
        {
            [Manner.Hello] = ["There you are! How nice.", "Hello, dear! I was just thinking of you."],
            [Manner.HowAreYou] = ["Warm and well, thank you. The scarf grows. And you?",
                "Very well! I've only dropped one stitch today."],
            [Manner.Thanks] = ["You're welcome. That's what friends are for.", "Any time, dear."],
            [Manner.Bye] = ["Take care! I'll keep your place on the bench.", "Bye, dear. Wear something warm."],
            [Manner.Praise] = ["Oh, you! Now I've lost count of my stitches.", "I like you, too. I did from the first day."],
            [Manner.Sorry] = ["Never mind. Wool forgives everything.", "There's nothing to be sorry for."],
            [Manner.Laughter] = ["Ha! I nearly dropped a stitch.", "You do laugh nicely."],
            [Manner.Joy] = ["Well done! I'll knit that into the scarf.", "How lovely! I'm proud of you."],
            [Manner.Woe] = ["Oh dear. Sit down, and have an apple slice.", "Poor you! Tomorrow it's half as bad."],
            [Manner.Doubt] = ["As sure as knit follows purl.", "Cross my needles."],
            [Manner.Opinion] = ["Ask me again over tea. That takes longer to answer.", "I'd have to knit a row on that."],
            [Manner.Yes] = ["Lovely.", "Good! I thought so."], [Manner.No] = ["That's fine, too.", "Then not. There's no hurry."],
        },
        Own =
        [
            new(Answered, "You brought him an answer? Oh. I need a hanky, and mine is still wool. I'll knit him a scarf.",
                More: "I've begun the scarf for the stump. He is so wide that it may become a rug."),
            new(["knitting", "knit", "scarf", "wool", "needles", "stitches", "stitch", "lighthouse"],
                "It's a scarf for the lighthouse. Forty metres so far, in red and white. "
                    + "It stands in the wind all day, poor thing.",
                More: "Forty-one metres by now! The lighthouse is getting a pocket, too. It has nowhere to put its hands."),
            new(["have a scarf", "scarf too", "scarf for me", "me a scarf", "want a scarf", "like a scarf"],
                "You'll get one, too! After the lighthouse. It asked first.",
                More: "I've chosen your wool already. Don't look, it's under the cat."),
            new(["learn to knit", "learned to knit", "learn knitting", "teach me"],
                "Granny Fennel taught me. First one holds the wool, then the needles, and then one's tongue."),
            new(["bench", "saved me a place", "my place"], "The bench is by the fountain. Your half is the one without the cat.",
                More: "I moved the cat. The cat moved back. The bench by the fountain is still half yours."),
            new(["supper", "what do you eat", "dinner"],
                "Supper is at Granny Fennel's, by the kitchen stall. It's soup. It's always soup.",
                More: "Soup, at Granny Fennel's. On feast days one may have two."),
            new(["your letter", "you wrote", "you write", "your hat", "straw hat", "off the boat"],
                "Yes, the letter was from me! You came off the boat and looked like a friend. "
                    + "I know a straw hat when I need one.",
                More: "I write to everybody who looks a little lost. You wrote back. That's how one gets a friend."),
            new(["where is the lighthouse"],
                "In the south-east of the harbour, by the sea. It's the one without a scarf. So far."),
            new(["your guild"], "I'm in none. I'd only knit during the meetings."),
            new(["envelope", "envelopes"], "Marla only reads the outsides. She says that it's her job. It is, too."),
            new(["what are you doing", "what do you do", "what are you up to", "busy"],
                "I'm knitting, and looking who comes by.",
                More: "Still knitting. I was counting stitches, and then somebody nice said something."),
            new(["who are you", "your name", "about you", "about yourself"],
                "I'm Tilda, by the lamp next to the square. I knit, and I write to people who come off boats.",
                More: "Still Tilda! It says so on my needles, in case I forget."),
            new(["have time", "are you free", "free until"], "For you, always. Until supper, that is."),
        ],
    };

    /// <summary>
    /// A fact goes into {0} as it is, so it has to be a whole sentence with its own full stop.
    /// "Supper is soup." becomes "Kevin says: Supper is soup. Kevin is a crab." Two of the five
    /// Tells are a bare {0}, as with the other neighbours, so that taking turns leaves two facts in
    /// five without any trimmings. Forms of a word are spelled out one by one, "crab" beside
    /// "crabs", so a new topic needs its plural, too. The eleven friends are in a phrase and in
    /// both answers: change the number in all three.
    /// </summary>
    public static Voice Nico { get; } = new()
    {
        Tells = ["{0}", "I know that! {0}", "{0}", "Kevin says: {0} Kevin is a crab.", "Easy! {0}"],
        Wonders =
        [
            "No idea! Pim might know. He knows lots of things, and some of them are true.",
            "I asked Kevin. He went sideways. That means: ask the captain.",
            "Dunno! Ask Master Odo, he's so old that he must know.",
        ],
        Says = ["Really? Wow!", "I'll tell Kevin!", "Ha! And then?", "Cool! Say it again, the crabs were too loud."],
        Stays = "Kevin and I guard the harbour! You learn more from your fights when we are many.",
        Manners = new()
        {
            [Manner.Hello] = ["Hi hi hi!", "Hello! Mind your feet: crab."],
            [Manner.HowAreYou] = ["Super! I've been pinched only twice.", "Great! And Kevin's great, too."],
            [Manner.Thanks] = ["No problem!", "Kevin says you're welcome."],
            [Manner.Bye] = ["Bye! Kevin's waving. With the big one.", "See you! I'll be right here."],
            [Manner.Praise] = ["Yay! You're my best friend who isn't a crab.", "You too!"],
            [Manner.Sorry] = ["That's okay!", "Never mind, I do that all the time."],
            [Manner.Laughter] = ["Hahaha! Kevin's laughing, too. You can tell by the bubbles.", "Hihi!"],
            [Manner.Joy] = ["Yaaay! Kevin's clapping!", "Wow! Tell me everything!"],
            [Manner.Woe] = ["Oh no! Do you want to hold Kevin?", "Aww. That happens to me all the time."],
            [Manner.Doubt] = ["Really really!", "Kevin saw it, too!"],
            [Manner.Opinion] = ["Only if Kevin does, too!", "Maybe! I change my mind a lot."],
            [Manner.Yes] = ["Yay!", "I knew it!"], [Manner.No] = ["Aww. Okay.", "Maybe later then!"],
        },
        Own =
        [
            new(Answered, "The big grumpy one was only LONELY? Kevin wants to write to him, too!",
                More: "Kevin has written to the stump! It's one line, and it goes sideways."),
            new(["crab", "crabs", "see a crab", "kevin", "pinch"],
                "Kevin is the one with the big claw. He lives in my bucket, and he's moving into a shell soon.",
                More: "Kevin can wave, pinch and walk away. He's best at walking away. Sideways!"),
            new(["eleven friends", "how many friends", "your friends"],
                "Eleven, with you! Two are crabs. They count, I asked them.",
                More: "I counted again! Still eleven. But one of the crabs is two crabs."),
            new(["what are you doing", "what do you do", "what are you up to", "busy"],
                "I'm counting crabs. They don't stand still.",
                More: "I had nine crabs. Now I have nine and a half. One is only looking in."),
            new(["who are you", "your name", "about you", "about yourself", "how old are you"],
                "I'm Nico! I'm nearly big. And I collect friends.",
                More: "Nico! With N, like Nico."),
        ],
    };

    /// <summary>
    /// The bare word "lamp" isn't among the phrases on purpose of sense: "lamp oil" leads to the
    /// tins, while "your lamp" and "the lamp" lead to the staff. A topic for "lamp" alone would
    /// touch both. The colours of the tins, yellow for honey and blue for lamp oil, are told again
    /// by Merle, who also hints at who mixed them up, so the two voices have to agree. What Stays
    /// says about learning more from fights is a promise about the game's rules that all five
    /// neighbours make in their own words; if parties stop giving that, five lines are wrong.
    /// </summary>
    public static Voice Ivy { get; } = new()
    {
        Tells = ["{0}", "I'll hold the lamp for you. {0}", "{0}", "Listen. {0}", "Between two biscuits: {0}"],
        Wonders =
        [
            "That's dark to me, and I have a lamp. Try Keeper Holm by the guild house.",
            "I don't know. Master Odo might, and if not, he'll look as if.",
            "No light on that one, sorry. Captain Brindle has been everywhere. Ask him.",
        ],
        Says = ["Good to know.", "That calls for a biscuit.", "I see. Well, I have a lamp.", "Fair. I'd have said the same."],
        Stays = "Somebody has to hold the lamp here. With me in your party you learn more from every fight.",
        Manners = new()
        {
            [Manner.Hello] = ["Evening! Or morning. With a lamp it's all the same.", "Hello. Biscuit?"],
            [Manner.HowAreYou] = ["Bright, thanks. You?", "Fine. Enough oil, enough biscuits."],
            [Manner.Thanks] = ["Don't mention it.", "Pay me in biscuits."],
            [Manner.Bye] = ["I'll leave a light on.", "Go well. Keep to the bright side."],
            [Manner.Praise] = ["Careful, I glow easily.", "You're quite all right yourself."],
            [Manner.Sorry] = ["All forgotten.", "Happens to the best. I once lit my own hat."],
            [Manner.Laughter] = ["Ha. Now the lamp flickers.", "Good one."],
            [Manner.Joy] = ["That calls for a biscuit. Take two.", "Bright work."],
            [Manner.Woe] = ["Come into the light for a bit. It helps.", "That calls for two biscuits."],
            [Manner.Doubt] = ["As sure as the lamp is hot.", "I looked twice. With the lamp."],
            [Manner.Opinion] = ["Depends. Are there biscuits?", "I'll sleep on that, with the light on."],
            [Manner.Yes] = ["Good. Lamp's ready.", "That's the spirit."], [Manner.No] = ["As you like.", "Then another day."],
        },
        Own =
        [
            new(Answered, "So he sat there in the dark, and waited for the post. I'm taking him a lamp. And a biscuit.",
                More: "The stump says that my lamp is too bright. He hasn't given it back, though."),
            new(["honey", "tin", "tins", "honey tin", "yellow tin", "blue tin", "lamp oil", "notice", "read the tins"],
                "The yellow tin is honey, the blue one is lamp oil. They stand in the Wicks' kitchen. I mixed them up once. "
                    + "The toast burned for two days.",
                More: "Yellow is honey, blue is lamp oil. I sing it when I cook. The others hum along, from outside."),
            new(["biscuit", "biscuits", "cake", "cookies"],
                "The Wicks bake on every day with a y in it. The tin is behind the lamps. You didn't hear that from me.",
                More: "There's one biscuit left. I've hidden it from myself, so that it's safe."),
            new(["your lamp", "the lamp", "hold the lamp", "your staff"],
                "It's a Glow Staff. The beetle inside has a window, and opinions.",
                More: "The beetle in my staff has asked for curtains. I said we'd see."),
            new(["our guild", "your guild", "wicks", "the wicks"],
                "We're the Wicks: lamps into dark places, cake into bright ones. Keeper Holm has us on his list, and Granny "
                    + "Fennel has us on hers.",
                More: "The Wicks? Still lamps and cake. We tried it the other way round, once."),
            new(["what are you doing", "what do you do", "what are you up to", "busy"],
                "Waiting for a party to form. Two is a good start.",
                More: "Still waiting for a party. I've lit the lamp for two, in case."),
            new(["who are you", "your name", "about you", "about yourself"],
                "Ivy Lantern, Lampwright, one of the Wicks. I carry the lamp, others carry on.",
                More: "Ivy Lantern. With that name one doesn't become a baker. I did ask."),
            new(["five is a party", "who leads", "you lead"], "You lead. I've tried it: I only ever led us to the bakery."),
        ],
    };

    /// <summary>
    /// The same phrase may mean different things to different people, so topics can't be pooled:
    /// "notice" leads to high water here, but to the tins with Ivy and Merle, and "your guild" is
    /// the Tide here, the Wicks with those two, and none at all with Tilda. Some facts are told
    /// more than once and have to stay the same: high water at nine is in a phrase and in both
    /// answers, and the vote on Thursday is in Manner.Opinion as well as in the second answer about
    /// the guild.
    /// </summary>
    public static Voice Odd { get; } = new()
    {
        Tells = ["{0}", "As we say in the Tide: {0}", "{0}", "Now pay attention. {0}", "I have that in writing. {0}"],
        Wonders =
        [
            "The Tide has no opinion on that. Keeper Holm might: he has a drawer for everything.",
            "I don't know, and I say so punctually. Marla may have a letter about it.",
            "That's beyond my charts. Captain Brindle has bigger ones.",
        ],
        Says = ["Noted. Slightly damp, but noted.", "Quite so.", "I'll bring it up at high water.",
            "Hm! The boat will want to hear that."],
        Stays = "I'm with you in spirit. It weighs less, and you learn more from your fights.",
        Manners = new()
        {
            [Manner.Hello] = ["Good day. You're on time, I like that.", "Ahoy. Feet wiped?"],
            [Manner.HowAreYou] = ["Calm, punctual and slightly damp. You?", "Afloat, thank you."],
            [Manner.Thanks] = ["The Tide was glad to help.", "Not at all."],
            [Manner.Bye] = ["Until the next high water.", "Farewell. Take boots."],
            [Manner.Praise] = ["I shall have that written down, with a stamp.", "Most kind. The boat thinks so, too."],
            [Manner.Sorry] = ["Forgiven. Water under the boat. Some of it in the boat.", "No harm done."],
            [Manner.Laughter] = ["Most amusing. I'll have it minuted.", "Ha! Ha. Right."],
            [Manner.Joy] = ["Splendid! That goes into the log.", "Bravo. Punctual, too."],
            [Manner.Woe] = ["Even the best boat has a hole. Up you get.", "My sympathy, in writing and in person."],
            [Manner.Doubt] = ["I have it in writing. Slightly smudged.", "Quite sure."],
            [Manner.Opinion] = ["The Tide votes on that on Thursday.", "On the whole, yes. In the hole, no."],
            [Manner.Yes] = ["Settled, then.", "Very good."], [Manner.No] = ["As you wish.", "Then we leave it at that."],
        },
        Own =
        [
            new(Answered, "Late post is better than none. The Tide has made him a member. He needn't bail.",
                More: "The stump has answered the Tide. He writes that he floats. We are most interested."),
            new(["boat", "your boat", "hole", "the hole"],
                "She lies upside down on the beach. The hole is in the middle, so it's fair to both sides. We bail in turns.",
                More: "We have patched the boat with a smaller boat. That one has a smaller hole."),
            new(["guild house", "wipe my feet", "wipe your feet", "feet"],
                "The guild house is north of the fountain. Wipe your feet: Keeper Holm counts footprints.",
                More: "North of the fountain. I left eleven footprints there. Keeper Holm says twelve. We're in talks."),
            new(["high water", "bring boots", "somebody elses boots", "notice", "at nine"],
                "High water is at nine. Bring boots. The second pair is for whoever forgot his. It's usually me.",
                More: "Still at nine. High water is never late. I wish it would join us."),
            new(["our guild", "your guild", "tide", "the tide", "tea"],
                "We're the Tide. Write to us from Keeper Holm's list, and we think about it over tea. It's good tea.",
                More: "The Tide votes on Thursdays. Everybody agrees, which saves time, and then there's tea."),
            new(["what are you doing", "what do you do", "what are you up to", "busy"],
                "I'm looking for members, and for a plank.",
                More: "I've found a plank! It was part of the boat. Now I'm looking for two."),
            new(["who are you", "your name", "about you", "about yourself", "odd name"],
                "Odd Halfpenny, Warden, of the Tide. Odd is the name. The other half of the penny is in the boat.",
                More: "Odd. People say that it suits me. They never say why."),
        ],
    };

    /// <summary>
    /// The first secret is a real hint: that harbour songs read the same from both ends agrees with
    /// the text for Refusal.WrongNote in Texts, which says that the mirrors of the right notes are
    /// right, too. Change one only with the other. The topics about the cake and the tins lean on
    /// what Ivy says about them, so read hers before editing these. The names in Wonders send the
    /// player on to somebody else, and with none of the five is that another of the five; keep to
    /// people who can really be asked.
    /// </summary>
    public static Voice Merle { get; } = new()
    {
        Tells = ["{0}", "Psst! {0}", "{0}", "You have it from me, but you don't: {0}", "Everybody knows, so I may say it. {0}"],
        Wonders =
        [
            "That secret hasn't reached me yet. Try Lotte: people talk while they draw tickets.",
            "I don't know! Do you see how calm I stay? Ask Marla, and then tell me.",
            "Nobody has whispered that to me. Wick might know, the wood tells him things.",
        ],
        Says = ["Psst! Go on, I'm listening.", "I wrote that down. In pencil, don't worry.",
            "No! Really? Say that again, but slower.",
            "I never tell secrets. I'll only lend this one."],
        Stays = "Go ahead! I'll tell everybody how brave you are. You learn more with company, I've heard.",
        Manners = new()
        {
            [Manner.Hello] = ["Psst! Hello.", "Oh, hello! I've heard about you. Only good things, nearly."],
            [Manner.HowAreYou] = ["Well informed, thanks. And you? Details, please.",
                "Splendid. Three rumours before breakfast."],
            [Manner.Thanks] = ["You owe me a secret. A small one.", "You're welcome. It stays between us."],
            [Manner.Bye] = ["Bye! I'll listen until you're round the corner.",
                "Go on, I'll tell everybody that you left nicely."],
            [Manner.Praise] = ["I'll pass that on. To me.", "That one I won't keep secret."],
            [Manner.Sorry] = ["It's forgotten. I wrote it down, but it's forgotten.", "Nobody saw it. I made sure."],
            [Manner.Laughter] = ["Shh! Not so loud. Ha!", "I'll tell that one everywhere."],
            [Manner.Joy] = ["Ha! By supper everybody will know.", "I knew it before you did. Well done, though!"],
            [Manner.Woe] = ["Oh no! I won't tell anybody. Hardly anybody.", "Poor thing. Shall I start a nicer rumour?"],
            [Manner.Doubt] = ["I have it from somebody who was nearly there.", "It's in my notebook, underlined."],
            [Manner.Opinion] = ["About myself I never tell. About others, gladly.", "That would be a secret, and it's mine."],
            [Manner.Yes] = ["I knew it!", "Ha, I had it in pencil already."], [Manner.No] = ["Then I'll rub it out.",
                "That's what they all say."],
        },
        Own =
        [
            new(Answered, "And I hear it from YOU? I'm so moved that I've dropped my pencil.",
                More: "I've told everybody about the stump and his post. For once I changed nothing."),
            new(["secret", "secrets", "rumour", "rumours", "gossip", "news"],
                "A small one, then: harbour songs read the same from both ends. Finn told me. He tells everybody.",
                More: "Another one? Captain Brindle is afraid of a seagull. Only of that one. It knows."),
            new(["fountain", "wish", "wishes"],
                "The fountain in the square? It grants wishes to whoever wishes for a wet sleeve. I started that.",
                More: "I threw a penny into the fountain and wished for news. Then everybody asked why. So it works."),
            new(["cake", "more cake"], "The cake is with the Wicks. Ivy says that there isn't any. That's how I know.",
                More: "They've moved the cake. That's the third place this week. I must be getting close."),
            new(["pencil", "write down", "wrote down", "notebook"],
                "I write everything down in pencil. Ink is for people who are sure.",
                More: "The notebook is nearly full. I've begun to write small, and about small people."),
            new(["our guild", "your guild", "wicks", "the wicks"],
                "We're the Wicks. Lamps, cake, and me for the news. Keeper Holm has us on his list.",
                More: "The Wicks again? I've told you all that I may. The rest costs a biscuit."),
            new(["honey", "tin", "tins", "honey tin", "yellow tin", "blue tin", "lamp oil", "notice"],
                "Yellow is honey, blue is lamp oil. Somebody mixed them up. I promised Ivy not to say who.",
                More: "Yellow honey, blue oil. I'd never say who mixed them up. I'd only look at her."),
            new(["what are you doing", "what do you do", "what are you up to", "busy", "listening"],
                "Listening. You may go on talking.",
                More: "Still listening. It has been a good day for it."),
            new(["who are you", "your name", "about you", "about yourself"],
                "Merle Twill. If you heard something else, it was from me.",
                More: "Merle Twill. I'd tell you more, but then everybody would know."),
        ],
    };
}
