/*
 * Puts an element into the one state agreed for it, where the deed, and for Set also the list,
 * decides which component receives the value.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What is always the same.</summary>
public static class Settling
{
    /// <summary>Brings an element into the state that it keeps.</summary>
    public static void Settle(this AgreedElement agreed, SceneObject element)
    {
        switch (agreed.Deed)
        {
            case Deed.Hide or Deed.Show:
                element.Active = agreed.Deed == Deed.Show;
                break;
            case Deed.Clear:
                foreach (PictureWish blank in element.Collect<PictureWish>())
                    blank.Clear();
                break;
            // One element may have both.
            case Deed.Set when agreed.List == "sw":
                // The value is a state's name here; one that the group doesn't know hides all its
                // objects.
                element.Get<UiSwitchGroup>()?.Set(agreed.Value);
                break;
            case Deed.Set when agreed.List == "gsw":
                // Here the value must be a whole number, or the parsing throws.
                element.Get<UiGraphicSwitchGroup>()?.Set(int.Parse(agreed.Value, CultureInfo.InvariantCulture));
                break;
            case Deed.Set:
                // For other lists the value is the text itself.
                element.Get<Label>().Say(agreed.Value);
                break;
        }
    }
}
