/*
 * Shows the novice's certificate, filled in with the player's name, and makes him seal it before
 * he can put it away. The one flag starts unset and is never cleared, so the panel goes from
 * unsealed to sealed once, and the watch on it swaps the pictures. Until then the close button
 * does nothing.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The certificate of a novice. It is sealed before it is put away.</summary>
public sealed class TaskEnvelopePanel(UiContext game) : UiPanel<CertificateWindowView>
{
    private const string Describe =
        "This certifies that Novice ${1} has completed the Novice Combat Trial administered under the supervision of "
            + "the Vadu Darir. The courage, skill, and determination demonstrated during the trial meet the kingdom's basic "
            + "requirements for an officially recognized Job Advance.\n"
            + "The bearer of this certificate is hereby authorized to proceed to Dazuvezi Academy for Job Advance.\n"
            + "Issued by: Zazavare Vadu Darir\nExaminer: Redid";

    private bool _sealed;

    public override bool HasAttention => true;

    protected internal override void Confirmed() => Screen.Seal?.Click();

    protected override void Bind(CertificateWindowView view)
    {
        view.Text.Say(Wording.Fill(Describe, Wording.Plain(game.World.OwnName)));
        view.Close.OnTap(() =>
        {
            if (_sealed)
                Close();
        });
        view.Seal.OnTap(() =>
        {
            // The flag is tested before it is set: the first tap seals, and only a second one
            // closes.
            if (_sealed)
                Close();
            _sealed = true;
        });
        When(() => _sealed, done =>
        {
            view.State.State(done ? 1 : 0);
            view.Unsealed.Show(!done);
            view.Sealed.Show(done);
        });
    }
}
