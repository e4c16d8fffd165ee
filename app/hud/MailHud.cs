/*
 * Shows an envelope while there are mail notices the player has not seen, and a red dot with the
 * number of friend requests. Bind finds the elements and starts with the envelope hidden, Tick
 * compares the notice count with _seen and _shown, and Click marks the notices as seen.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Letters and people: an envelope for new letters, a number for those who would like to be friends.</summary>
public sealed class MailHud : IHudWidget
{
    private UiContext _ctx = null!;
    private SceneObject? _button;
    private SceneObject? _envelope;
    private TopHudRedDot _friends = null!;
    /// <summary>
    /// The notice count already known to the player, negative until the first Tick takes over the
    /// present one.
    /// </summary>
    private int _seen = -1;
    private int _shown = -1;

    public string Prefab => "ui_sys_main_mailwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _button, _envelope) = (context, widget.View.Button(0)?.Object, widget.View.Image(0)?.Object);
        HudNodes.Show(_envelope, false);
        _friends = new TopHudRedDot(context, widget.View.RedDot(0));
        HudNodes.Tap(_button, Click);
    }

    public void Tick()
    {
        SocialState social = _ctx.World.Social;
        // What came before one entered is no news.
        if (_seen < 0)
            _seen = social.MailNotices;
        bool mail = _ctx.Me.FunctionOpen(TopHudFunctions.MailNew);
        HudNodes.Show(_button, mail || _ctx.Me.FunctionOpen(TopHudFunctions.Friend));
        // Entering with 3 notices sets both counters to 3 and leaves the envelope hidden; a fourth
        // gives 3 < 4 and shows it.
        if (social.MailNotices != _shown)
        {
            _shown = social.MailNotices;
            HudNodes.Show(_envelope, mail && _seen < _shown);
        }
        _friends.Set(social.FriendRequests.Count > 0, social.FriendRequests.Count);
    }

    private void Click()
    {
        // Resetting _shown to -1 makes the next Tick decide about the envelope again, which hides
        // it, since _seen has caught up.
        if (_ctx.Me.FunctionOpen(TopHudFunctions.MailNew))
        {
            (_seen, _shown) = (_ctx.World.Social.MailNotices, -1);
            _ctx.OpenByName("UI_Sys_MailPanel");
        }
        else if (!_ctx.Me.FunctionOpen(TopHudFunctions.Friend))
            _ctx.Toast(TopHudWords.NotUnlocked(TopHudWords.Connect));
    }
}
