/*
 * Holds the cells of the login screens: ChooseRoleCard for a character or a free place, and
 * ChooseRoleHairCell for a hair style. The card's widget arrives through a callback, so its
 * setters store their values in fields and Apply draws them all once the view is there. The hair
 * cell gets a finished widget and writes to it directly. Both report a tap by passing themselves
 * to the callback, and the receiver reads Index or Role from them.
 */
using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One character to choose, or the place for a new one.</summary>
public sealed class ChooseRoleCard
{
    private const string Prefab = "ui_sys_chooserolewigdet";
    private const int StateBanned = 0, StateNormal = 1, StateSelected = 2, StateEmpty = 3, TxtName = 1, TxtGrade = 2, ImgRecent = 0, RawProfession = 1, BtnAdd = 0, BtnSelect = 1, DefaultLevel = 1;

    /// <summary>
    /// Indexed by _state, so the order must match the State constants 0 to 3; the normal and the
    /// empty card share a picture.
    /// </summary>
    private static readonly string[] Backs = ["login_img_create_8", "login_img_create_9", "login_img_create_10", "login_img_create_9"];
    private static readonly Color Grey = new(0.58f, 0.58f, 0.58f), Pale = new(0.898f, 0.863f, 0.757f);

    private readonly GameUi _ui;
    /// <summary>
    /// Null until the widget is created; Apply and Show allow for that.
    /// </summary>
    private UiView? _view;
    private int _state = StateEmpty;
    private bool _recent;
    private bool _shown = true;
    private string? _jobIcon;

    public ChooseRoleCard(GameUi ui, SceneObject parent, int slot, Action<ChooseRoleCard> tap)
    {
        (_ui, Index) = (ui, slot);
        ui.CreateWidget(Prefab, parent, widget =>
        {
            _view = widget.View;
            // Set from the slot, so the order of the cards does not depend on which widget is
            // ready first.
            _view.Root.SiblingIndex = slot;
            LoginUiKit.OnClick(_view.Button(BtnAdd), () => tap(this));
            LoginUiKit.OnClick(_view.Button(BtnSelect), () => tap(this));
            LoginUiKit.SetText(_view.Find<Label>("Txt_Add"), LoginWords.NewRole);
            // Draws what SetData, SetState or Show stored before the widget was there.
            Apply();
        });
    }

    public int Index { get; }

    public RoleBaseInfo? Role { get; private set; }

    /// <summary>
    /// Without a role the card becomes the empty place, and recent and selected are ignored.
    /// </summary>
    public void SetData(RoleBaseInfo? role, bool recent = false, bool selected = false, string? jobIcon = null)
    {
        (Role, _recent, _jobIcon) = (role, recent && role is not null, jobIcon);
        _state = role is null ? StateEmpty : selected ? StateSelected : StateNormal;
        Apply();
    }

    public void SetState(bool selected)
    {
        // An empty place cannot be selected; otherwise it would lose its look as the place for a
        // new character.
        if (Role is null)
            return;
        _state = selected ? StateSelected : StateNormal;
        Apply();
    }

    public void Show(bool on)
    {
        // Kept as well as applied, because Apply sets the visibility again from this field.
        _shown = on;
        LoginUiKit.Show(_view?.Root, on);
    }

    private void Apply()
    {
        if (_view is null)
            return;
        LoginUiKit.Show(_view.Root, _shown);
        LoginUiKit.SetText(_view.Text(TxtName), Role?.Name);
        // A level below 1 is shown as 1.
        LoginUiKit.SetText(_view.Text(TxtGrade), Role is null ? "" : string.Format(CultureInfo.InvariantCulture, LoginWords.Level, Math.Max(DefaultLevel, Role.Level)));
        LoginUiKit.SetTexture(_ui.Assets, _view.Raw(RawProfession), _jobIcon);
        // This button serves only cards with a character; the tap on either button leads to the
        // same callback.
        LoginUiKit.Show(_view.Button(BtnSelect), Role is not null);
        LoginUiKit.Show(_view.Image(ImgRecent), _recent);
        LoginUiKit.SetTexture(_ui.Assets, _view.Find<RawPicture>("Pic_Di"), Backs[_state]);
        LoginUiKit.Show(_view.Find("Select_Img"), _state == StateSelected);
        LoginUiKit.Show(_view.Find("Tip_RImg_GraphicSwitchG"), _state == StateBanned);
        LoginUiKit.Show(_view.Find("AddImage"), _state == StateEmpty);
        LoginUiKit.Show(_view.Raw(RawProfession), _state != StateEmpty);
        if (_view.Text(TxtName) is { } name)
            name.Color = _state == StateBanned ? Grey : Color.White;
        if (_view.Text(TxtGrade) is { } grade)
            grade.Color = _state == StateBanned ? Grey : Pale;
    }
}

/// <summary>One way to wear one's hair.</summary>
public sealed class ChooseRoleHairCell
{
    private const int ImgIcon = 0, BtnHair = 0;

    private readonly GameUi _ui;
    private readonly UiView _view;
    private string _icon = "";

    public ChooseRoleHairCell(GameUi ui, UiWidget cell, Action<ChooseRoleHairCell> tap)
    {
        (_ui, _view) = (ui, cell.View);
        LoginUiKit.OnClick(_view.Button(BtnHair), () => tap(this));
        LoginUiKit.Show(_view.Find("Pic_Hair_Lock"), false);
    }

    public int Index { get; private set; }

    public void SetData(LoginHairChoice choice, int index)
    {
        // Set before the early return: a cell may get another index with the same icon, and the
        // tap must report the new one.
        Index = index;
        // Spares setting the sprite again when the icon is the same.
        if (choice.Icon == _icon)
            return;
        _icon = choice.Icon;
        LoginUiKit.SetSprite(_ui.Assets, _view.Image(ImgIcon), _icon);
    }

    public void SetState(bool selected) => LoginUiKit.Show(_view.Find("Pic_Hair_Line_H"), selected);
}
