/*
 * Holds the toggles that have joined and turns off the rest when one of them goes on.
 */
namespace OrrinKRAE.Engine;

/// <summary>Toggles of which one is on.</summary>
public sealed class ToggleGroup : Component
{
    private readonly List<Toggle> _toggles = [];

    public bool AllMayBeOff { get; set; }

    internal void Join(Toggle toggle) => _toggles.Add(toggle);

    internal void Leave(Toggle toggle) => _toggles.Remove(toggle);

    internal void TurnOffOthers(Toggle on, bool quietly)
    {
        // Goes over a copy, since a listener called on the way may make toggles join or leave,
        // which would break a loop over the list itself.
        foreach (Toggle toggle in _toggles.ToArray())
        {
            if (toggle == on)
                continue;
            if (quietly)
                toggle.SetQuietly(false);
            else
                toggle.On = false;
        }
    }
}
