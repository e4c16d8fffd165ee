/*
 * Keeps an on-off state, shows it by a check mark and passes it on to listeners and to the group.
 * A click goes through On, which stops when nothing changes; On and SetQuietly both end in Turn,
 * which has the group turn the others off.
 */
namespace OrrinKRAE.Engine;

/// <summary>A switch with two states, alone or in a group.</summary>
public sealed class Toggle : Component, IClickHandler
{
    private ToggleGroup? _group;
    private Graphic? _check;
    private bool _on;

    public bool Interactable { get; set; } = true;

    /// <summary>Shown while it is on.</summary>
    public Graphic? Check
    {
        get => _check;
        set
        {
            _check = value;
            ShowState();
        }
    }

    public ToggleGroup? Group
    {
        get => _group;
        set
        {
            _group?.Leave(this);
            _group = value;
            _group?.Join(this);
        }
    }

    public bool On
    {
        get => _on;
        set
        {
            if (_on == value)
                return;
            // The others go off, and their listeners hear of it, before this toggle's own
            // listeners are called.
            Turn(value, quietly: false);
            Changed?.Invoke(value);
        }
    }

    /// <summary>Changes the state without telling anybody, not even the listeners of those that go off for it.</summary>
    public void SetQuietly(bool on) => Turn(on, quietly: true);

    internal Action<bool>? Changed { get; private set; }

    public Toggle OnChange(Action<bool> listener)
    {
        Changed += listener;
        return this;
    }

    public Toggle Forget()
    {
        Changed = null;
        return this;
    }

    void IClickHandler.Clicked(PointerEvent e)
    {
        // In a group that needs one toggle on, a click on the lit one is ignored; code may still
        // turn it off.
        if (!Interactable || !AlphaGroup.Lets(Object) || (_on && _group is { AllMayBeOff: false }))
            return;
        On = !_on;
    }

    /// <summary>
    /// Goes through the setter, so that the group drops its reference to this toggle.
    /// </summary>
    protected internal override void OnDestroyed() => Group = null;

    private void Turn(bool on, bool quietly)
    {
        _on = on;
        ShowState();
        if (on)
            _group?.TurnOffOthers(this, quietly);
    }

    private void ShowState()
    {
        if (_check is not null)
            _check.Hidden = !_on;
    }
}
