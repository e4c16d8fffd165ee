using Proxa;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Buttons that are tapped after others: what was chosen, written, counted, granted or refused before has no part in what they
/// say.
/// </summary>
public sealed partial class ButtonTests
{
    private const string Chat = "UI_Sys_ChatPanel", Song = "UI_Sys_Season_EvePlayPanel";

    /// <summary>Whatever is wished is refused.</summary>
    private const string Refused = ", refused";

    /// <summary>It may be wished, but those whom it is about say no.</summary>
    private const string Declined = ", declined";

    /// <summary>Two have whispered with the player, Cleo as the last one. Dora and Ben have greeted everybody.</summary>
    private const string Whispered = ", whispered to";

    /// <summary>On the mount for battles.</summary>
    private const string Charging = ", charging";

    /// <summary>Meanwhile Cleo has invited, too.</summary>
    private const string OfCleo = ", and Cleo's";

    /// <summary>Among taps: what was asked for until here has its answer.</summary>
    private const string Answered = "...";

    /// <summary>What was asked for last is answered by now, whichever way it went.</summary>
    private void AwaitAnswer(Desk desk)
    {
        desk.Until(() =>
        {
            Listen(0, null);
            return _heard.Count > 0;
        }, "The server hears nothing.");
        AwaitAll(desk);
        Listen(0, null);
        _heard.Clear();
    }

    /// <summary>Answers come one after the other.</summary>
    private void AwaitAll(Desk desk)
    {
        desk.Await(Task.WhenAll(_world.Client.FriendsAsync(), _world.Client.AuctionsAsync(AuctionType.World, 1, 1)));
        desk.Frame();
    }
}
