/*
 * Answers the requests about the song from two kinds of state: one festival whose energy all
 * players share, and each character's own record of what he found, played and claimed. Answer
 * picks a handler, which fills its part of the reply and returns 0 or a refusal. A character must
 * find all notes of a movement before he can play it, and must have played one before he can
 * claim. Finding and playing add energy, and claiming only compares with it. The festival is
 * stored and the reply sent after a refusal as well.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>The song of the festival: finding its notes, playing it, and taking what all together have earned.</summary>
public sealed class FestivalRequests(World world)
{
    private const float Near = 8;
    private const int LooksAfter = 700;
    /// <summary>
    /// Both amounts go into the shared energy, where one movement weighs as much as twenty notes
    /// (60000 / 3000).
    /// </summary>
    private const long ForANote = 3000, ForAMovement = 60_000, Always = 1;

    /// <summary>
    /// Read once, when this object is made. A new festival first reaches the store at the end of
    /// the first Answer.
    /// </summary>
    private readonly Festival _festival = world.Store.Read<Festival>(Festival.Kind).FirstOrDefault() ?? new Festival();

    private SongRule Song => world.Rules.Song;

    public void Offer(RequestTable table) => table.On<CommonActivityReq>(MessageId.Activity, Answer);

    private void Answer(Player player, CommonActivityReq request)
    {
        // Comes before the handlers, so that they report and compare the energy as it is after
        // this call.
        _festival.Hum(World.Date);
        var answer = new CommonActivityRes { ActivityId = request.ActivityId, RequestId = request.RequestId };
        answer.Result = request.ActivityId != SharedRules.Song ? Refusal.Unknown : request.ActivityCase switch
        {
            CommonActivityReq.ActivityOneofCase.SeasonEveGetInfo => Tell(answer),
            CommonActivityReq.ActivityOneofCase.SeasonEveFindClue => Find(player, request.SeasonEveFindClue, answer),
            CommonActivityReq.ActivityOneofCase.SeasonEvePlayChapter => Play(player, request.SeasonEvePlayChapter, answer),
            CommonActivityReq.ActivityOneofCase.SeasonEveClaimAward => Claim(player, request.SeasonEveClaimAward, answer),
            _ => Refusal.Unknown,
        };
        world.Store.Keep(_festival);
        player.Link.Send(MessageId.Activity, answer);
        player.Records.Send(MessageId.SyncActivities);
    }

    private int Tell(CommonActivityRes answer)
    {
        answer.SeasonEveGetInfo = new SeasonEveGetGlobalInfoResp { Progress = _festival.Energy };
        foreach (MovementRule movement in Song.Movements)
            answer.SeasonEveGetInfo.ChapterInfo[movement.Id] = new SeasonEveGlobalChapterInfo
            {
                ChapterId = movement.Id, OpenTime = Always
            };
        return 0;
    }

    private int Find(Player player, SeasonEveFindClueReq request, CommonActivityRes answer)
    {
        // The request names only the clue, so its movement is searched for. The second search
        // can't fail, as this one picked the movement for having that clue.
        MovementRule? movement = Array.Find(Song.Movements, movement => movement.Clues.Any(clue => clue.Id == request.ClueId));
        if (movement is null)
            return Refusal.Gone;
        ClueRule clue = Array.Find(movement.Clues, clue => clue.Id == request.ClueId)!;
        // Height doesn't count, and exactly 8 away is still near enough.
        if (player.Scene.Rule.Entry != clue.Scene || player.DistanceTo(clue.X, clue.Z) > Near)
            return Refusal.TooFar;
        bool first = Take(player, movement, clue);
        // A note found before is answered with success too, only with IsFirst false. Notes count
        // from 1: Note 3 is Tune[2].
        answer.SeasonEveFindClue = new SeasonEveFindClueResp
        {
            Req = request, Index = clue.Note, NoteId = movement.Tune[clue.Note - 1], IsFirst = first
        };
        return 0;
    }

    private bool Take(Player player, MovementRule movement, ClueRule clue)
    {
        // Add is false for a clue already in the set, so a character brings in the energy of a
        // note only once.
        if (!player.Character.Pastimes.Found.Add(clue.Id))
            return false;
        _festival.Add(ForANote);
        // Counted now, with the new note in it, while the hint is chosen when the delayed call
        // runs. Whoever finds two notes within that time reads both counts, but no hint to a note
        // he already has.
        int has = movement.Clues.Count(own => player.Character.Pastimes.Found.Contains(own.Id));
        // By then he looks at the note, and is told in front of it whose it is.
        world.After(LooksAfter, () => TellNext(player, movement,
            $"Found: {has} of the {movement.Clues.Length} lost notes of \"{movement.Title}\"."));
        return true;
    }

    private int Play(Player player, SeasonEvePlayChapterReq request, CommonActivityRes answer)
    {
        if (Array.Find(Song.Movements, movement => movement.Id == request.ChapterId) is not { } movement
            || player.Character.Pastimes.Played.Contains(movement.Id))
            return Refusal.Gone;
        // The tune is the same for all, and soon known.
        if (!movement.Clues.All(clue => player.Character.Pastimes.Found.Contains(clue.Id)))
        {
            TellNext(player, movement, $"First find the {movement.Clues.Length} lost notes of \"{movement.Title}\".");
            return Refusal.NotPlayed;
        }
        // Positions in the request count from 1: a tune of 5, 7 needs 1 to be 5 and 2 to be 7.
        // Positions beyond the tune's end aren't looked at.
        if (!movement.Tune.Select((note, i) => request.NoteIds.GetValueOrDefault(i + 1) == note).All(right => right))
        {
            TellNext(player, movement, $"What you found of \"{movement.Title}\" is right, and so is its mirror.");
            return Refusal.WrongNote;
        }
        // From here on the check above refuses this movement, so its energy and gifts come once
        // per character.
        player.Character.Pastimes.Played.Add(movement.Id);
        _festival.Add(ForAMovement);
        answer.SeasonEvePlayChapter = new SeasonEvePlayChapterResp { Req = request };
        player.Give(movement.Gifts);
        return 0;
    }

    /// <summary>Passing words are soon gone: in the chat one can read where to look next.</summary>
    private static void TellNext(Player player, MovementRule movement, string news)
    {
        // With all notes found there is no next one, and the news stands alone.
        ClueRule? next = Array.Find(movement.Clues, clue => !player.Character.Pastimes.Found.Contains(clue.Id));
        ChatRequests.Tell(player, next is null ? news : $"{news} Next: {next.Hint}");
    }

    private int Claim(Player player, SeasonEveClaimAwardReq request, CommonActivityRes answer)
    {
        // Takes only awards that the song has and that the request marks true. Unknown ids are
        // passed over, and a claim with nothing left is refused.
        SongAward[] awards = [.. Song.Awards.Where(award => request.ClaimId.GetValueOrDefault(award.Id))];
        // All or nothing: one award that is too dear or already claimed refuses the others with
        // it.
        if (awards.Length == 0 || awards.Any(award =>
            award.Energy > _festival.Energy || player.Character.Pastimes.Claimed.Contains(award.Id)))
            return Refusal.Gone;
        if (player.Character.Pastimes.Played.Count == 0)
        {
            TellNext(player, Song.Movements[0], "A share is for whoever has played a movement.");
            return Refusal.NotPlayed;
        }
        player.Character.Pastimes.Claimed.UnionWith(awards.Select(award => award.Id));
        answer.SeasonEveClaimAward = new SeasonEveClaimAwardResp { Req = request };
        ChatRequests.Tell(player, "Here is your share of the song.");
        player.Give(awards.SelectMany(award => award.Gifts));
        return 0;
    }
}
