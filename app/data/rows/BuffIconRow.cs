/*
 * Carries four icon numbers; BuffIcon returns the shared None for unlisted ids.
 */
namespace OrrinKRAE.Mobile;

public sealed record BuffIconRow(int Type, int Sort, int Disperse, int Time)
{
    public static readonly BuffIconRow None = new(0, 0, 0, 0);
}
