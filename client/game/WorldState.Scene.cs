using System.Text.RegularExpressions;
using Proxa;
using Sarvo.IM;

namespace Vantor.Client.Game;

/// <summary>Scene changes, death, rewards and talk.</summary>
public sealed partial class WorldState
{
    /// <summary>Drawing a million letters takes seconds.</summary>
    private const int LongestLine = 4096;

    /// <summary>Some letters are empty, too.</summary>
    private const string Blank = @"\p{Cc}\p{Z}\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>What takes no room, and only says how letters join or where a line may break.</summary>
    private const string Unseen = @"\p{Cf}\u034F\u17B4\u17B5\u180B-\u180F\u2065\uFE00-\uFE0F\uFFF0-\uFFF8",
        UnseenPairs = @"\uD834[\uDD73-\uDD7A]|[\uDB40-\uDB43].";

    private void HandleScene()
    {
        On<SwitchSceneLineResp>(MessageId.SwitchScene, target =>
        {
            SceneEntry = target.SceneEntry;
            Entities.Clear();
            _placed = false;
            Notices.Enqueue(new SceneChangeNotice { Switch = target });
        });
        On<SyncClientPlayerReviveInfoNtf>(MessageId.ReviveInfo, info =>
        {
            if (Self is { } self)
                self.Dead = info.BDead;
            Notices.Enqueue(new SelfDeathNotice { Dead = info.BDead, ReviveAt = ServerClock.At(info.ReviveTime) });
        });
        On<GetRewardNotify>(MessageId.Reward, NoteReward);
        _handlers[MessageId.ChatLine] = e =>
        {
            if (GameClient.ReadChatLine(e) is { } line)
                NoteChat(line);
        };
    }

    private void NoteReward(GetRewardNotify reward)
    {
        long baseExp = 0, jobExp = 0;
        foreach (ItemBaseInfo item in reward.Rewards)
        {
            if (item.ItemEntry == SharedRules.Experience)
                baseExp += item.Stack;
            else if (item.ItemEntry == SharedRules.JobExperience)
                jobExp += item.Stack;
        }
        if (baseExp > 0 || jobExp > 0)
            Notices.Enqueue(new RewardNotice { BaseExp = baseExp, JobExp = jobExp });
    }

    /// <summary>A line to a group goes to everybody in it; a line to a number is a whisper to that player.</summary>
    private void NoteChat(TextChatMessage line)
    {
        long? receiver = line.ReceiveId.AsLong();
        // With line ends in it, or a row of blanks, a player could write below his name what nobody takes for his own words.
        string text = Gaps().Replace(line.Content[..Math.Min(line.Content.Length, LongestLine)], " ");
        if (receiver is { } to)
        {
            long sender = line.SenderId.AsLong() ?? 0;
            bool fromMe = sender == SelfId;
            Social.AddWhisper(fromMe ? to : sender, fromMe, text);
        }
        Notices.Enqueue(new ChatNotice
        {
            Sender = line.SenderId,
            Text = text,
            Group = receiver is not null ? ChatNotice.Whisper : line.ReceiveId,
        });
    }

    /// <summary>Behind a blank there is nothing to join, and it would only hide that more blanks follow.</summary>
    [GeneratedRegex($"[{Blank}](?:[{Blank}{Unseen}]|{UnseenPairs})*")]
    private static partial Regex Gaps();
}
