using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class SongTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Song = "UI_Sys_Season_EvePlayPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent").Then(TheLastNoteIsFound).Tap("Play")
            .Says(MessageId.Activity, new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 3 } } } }),
        At(SingingStone)
            .Tap("Pic_PlayPerformBg #1", "Pic_PlayPerformBg #3", "Pic_PlayPerformBg #5", "Pic_PlayPerformBg #3",
                "Pic_PlayPerformBg #4", "Pic_PlayPerformBg #2", "Pic_PlayPerformBg #1")
            .Says(MessageId.NpcInteraction, Asked(143)),
        At(Song).Reads("75%").Tap("Claim")
            .Says(MessageId.Activity, new CommonActivityReq { ActivityId = 117,
                SeasonEveClaimAward = new SeasonEveClaimAwardReq { ClaimId = { [2] = true } } }),
        At(Movement).Tap("Play").SaysNothing(),
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play")
            .Says(MessageId.Activity, new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 4 } } } }),
        At(Movement, Refused).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Answered().Tap("Play")
            .Says(MessageId.Activity, new CommonActivityReq { ActivityId = 117,
                SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, 4 } } } }),
        At(Song, Poor).Reads("75%").Tap("Claim").SaysNothing(),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Movement).Then(TheLastNoteIsFound).Reads("from both ends. | Play |"),
        At(Song, Poor).Reads("75%").Tap("Claim").Reads("100%"),
        At(Song, Refused).Reads("75%").Tap("Claim").Reads("Refused (code 5)"),
        At(Song).Reads("75%").Tap("Lamps on the Water").Reads("Find four notes"),
        At(Song).Reads("75%").Tap("Everybody, Now").Reads("not started yet"),
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Reads("Performance Successful"),
        At(Movement, Refused).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Reads("Not yet! Something"),
        At(Movement).Tap("Hint").Reads("nearby"),
        At(SingingStone).Reads("| 02:5"),
        At(Movement).Then(IsElsewhere).Tap("Hint").Reads("(Pebble Harbour)"),
        At(Song).Reads("Unlocks Tomorrow ... Unlocks in 3 d"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Movement).Tap("Normal_ClickEvent").Sees("| season_img_play_notehover04 |"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Turn TheLastNoteIsFound => now =>
        now.Sync(MessageId.SyncActivities, now.Game.Me.Activities, all =>
        {
            PlayerSeasonEveChapterInfo song = all.ActivityInfo[117].ActivityParam.SeasonEve.ChapterInfo[2];
            song.Notes[7] = 3;
            now.Game.Get<SeasonEve>().Clues(2).ForEach(clue => song.Clues[clue] = true);
        });

    private static Start SingingStone => new(now => now.Game.Ui.Open(new MusicGamePanel(now.Game, 1, Near, 143)));

    private static Start Movement => new(now => now.Game.Ui.Open(new SeasonEveShowPanel(now.Game, 2)));
}
