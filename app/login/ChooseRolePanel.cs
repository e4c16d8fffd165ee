/*
 * Drives the screen that lists the account's characters and makes new ones, in one view whose two
 * layouts ShowLayout switches. Refresh picks the layout: with no roles it starts in creation,
 * otherwise InitSelect fills the cards. Creation has two steps, both drawn by InitCreate: gender 0
 * asks for a gender, 1 or 2 adds the hair list and the name field. A valid name goes through
 * CreateAsync to the Create callback, and a good reply runs straight into Enter, which calls Play.
 * While either call runs, _locked makes the click handlers do nothing.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Chooses the character to play, or makes a new one. Entering and making are given by whoever opens it.</summary>
public sealed class ChooseRolePanel : UiPanel
{
    public const string LastRoleKey = "qv_LastLoginRoleId";

    /// <summary>
    /// Gender 0 means none chosen yet, so the real values start at 1. NameMin and NameMax are in
    /// the units of LoginUiKit.NameLength: 14 allows fourteen ASCII letters or seven wide ones.
    /// GenderStep and HairStep index MalePos, FemalePos and GenderScale.
    /// </summary>
    private const int Male = 1, Female = 2, MaxRoles = 6, NoviceCareer = 1000, NameMin = 3, NameMax = 14, GenderStep = 0, HairStep = 1, HairSlot = 7, CardRowY = -271;
    /// <summary>
    /// Positions in the view's lists, one list for each kind of element, so equal numbers don't
    /// clash: RectBg and BtnLogin are both 0. They must match the prefab. Those starting with Title
    /// index the _title view instead.
    /// </summary>
    private const int RectBg = 0, RectSelect = 1, RectSelectLayout = 2, RectSelectModelList = 3, RectCreate = 4, RectGenderNoSelect = 5, RectHairList = 6, RectCreateName = 8, RectEmpty = 12, BtnLogin = 0, BtnDelete = 1, BtnMale = 8, BtnFemale = 9,
        BtnCreate = 11, ImgCreate = 2, ImgHint = 3, ImgTitleIcon = 4, TxtHint = 0, RawCreatePeople = 0, GswSelectGender = 1, LoopHair = 0, ScrollHair = 0, InputName = 0, TitleTxt = 0, TitleBtnReturn = 1, TitleBtnClose = 2;
    private const float SelectModelHeight = 0.52f, CreateModelHeight = 0.74f, ModelWidth = 0.9f;

    private static readonly Vector2 SelectModelAt = new(0.5f, 0.61f), CreateModelAt = new(0.5f, 0.47f);
    private static readonly Vector2[] MalePos = [new(-429.2f, -66.2f), new(-383.5f, -73.4f)], FemalePos = [new(427.4f, -68), new(377.8f, -71.8f)];
    private static readonly float[] GenderScale = [1, 0.9f];
    /// <summary>
    /// Index 0 is the look once the name is long enough, 1 the look before that; CreateTextColors
    /// is read with the same index.
    /// </summary>
    private static readonly string[] CreateSprites = ["common_btn_yellow_05", "common_btn_gray_05"];
    private static readonly Color[] CreateTextColors = [new(0.18f, 0.141f, 0.078f), new(0.965f, 0.953f, 0.91f, 0.6f)];

    private readonly List<ChooseRoleCard> _cards = [];
    /// <summary>
    /// The hairs that fit the chosen gender, in display order. _hair is an index into this list,
    /// not a hair id.
    /// </summary>
    private List<LoginHairChoice> _hairs = [];
    private UiView? _title;
    private UiModelPreview? _preview;
    private InputField? _name;
    /// <summary>
    /// Set when Refresh finds no characters at all; creation reached from the empty card leaves it
    /// false. OnCloseClick needs the difference to choose between leaving and going back to the
    /// cards.
    /// </summary>
    private bool _create;
    private bool _locked;
    /// <summary>
    /// Null while the empty card is picked, which also keeps OnLoginClick from doing anything.
    /// </summary>
    private RoleBaseInfo? _role;
    private int _selected;
    private int _gender;
    private int _hair;

    public override string Prefab => "ui_sys_chooserolepanel";

    public override int Layer => UiLayer.TopBar;

    public override bool CanCloseByEsc => false;

    /// <summary>Remembers who was played last.</summary>
    public Settings? Settings { get; set; }

    /// <summary>
    /// Read when the cards are drawn, so set it before opening or call Refresh after a change.
    /// Characters beyond the sixth get no card.
    /// </summary>
    public IReadOnlyList<RoleBaseInfo> Roles { get; set; } = [];

    public IReadOnlyList<LoginHairChoice> Hairs { get; set; } = [];

    public Func<RoleBaseInfo, Task>? Play { get; set; }

    /// <summary>Makes a character from a name, a gender and a hair.</summary>
    public Func<string, int, int, Task<AccountLoginCreateRoleResp?>>? Create { get; set; }

    public Action? Back { get; set; }

    public Func<long, string?>? JobIcon { get; set; }

    public ModelLibrary? Models { get; set; }

    public GameDataStore? Data { get; set; }

    /// <summary>
    /// May return null for a code; a text from LoginWords is then shown.
    /// </summary>
    public Func<int, string?>? ErrorText { get; set; }

    public Action<string>? Toast { get; set; }

    public override void OnOpen()
    {
        UiView view = View!;
        LoginUiBox.Of(Ui!, view, null, box =>
        {
            SceneObject? field = box.Node("input", InputName);
            _name = LoginUiKit.Input(field, Child<Label>(field, "TextArea/Text"), Child<Label>(field, "TextArea/Placeholder"))?.OnChange(OnNameChanged);
        });
        LoginUiBox.Of(Ui!, view, "Pan_Title_RTransform", box =>
        {
            _title = box.View;
            LoginUiKit.OnClick(_title.Button(TitleBtnClose), OnCloseClick);
            LoginUiKit.Show(_title.Button(TitleBtnClose), true);
            LoginUiKit.Show(_title.Button(TitleBtnReturn), false);
        });
        LoginUiKit.OnClick(view.Button(BtnLogin), OnLoginClick);
        LoginUiKit.OnClick(view.Button(BtnCreate), OnCreateClick);
        LoginUiKit.OnClick(view.Button(BtnMale), () => ChooseGender(Male));
        LoginUiKit.OnClick(view.Button(BtnFemale), () => ChooseGender(Female));
        LoginUiKit.Clickable(view.Find("MaleSlate_ClickEvent"), () => ChooseGender(Male));
        LoginUiKit.Clickable(view.Find("FeMaleSlate_ClickEvent"), () => ChooseGender(Female));
        if (view.Loop(LoopHair) is { } list)
        {
            // Content the list already has is kept; the scroll's own is only the fallback.
            list.Content ??= view.Scroll(ScrollHair)?.Content;
            list.Setup(Ui!, "ui_sys_chooserole_hairwidget", RenderHair);
        }
        LoginUiKit.Show(view.Button(BtnDelete), false);
        LoginUiKit.Show(view.WidgetSlot(0), false);
        LoginUiKit.Show(view.Rect(RectSelectModelList), false);
        LoginUiKit.Reveal(view.Rect(RectBg));
        if (view.Rect(RectSelectLayout) is { } row)
            row.Position = row.Position with { Y = CardRowY };
        _preview = UiModelPreview.Over(view.Find("Pan_Cell")?.Rect, Models, Data, 0)?.TurnFrom(view.Find("Player_SwipeZone"));
        // Comes last because it draws the first character into _preview, which has to exist by
        // then.
        Refresh();
    }

    public void Refresh()
    {
        Lock(false);
        if (_name is not null)
            _name.Text = "";
        _create = Roles.Count == 0;
        if (_create)
            InitCreate(0);
        else
            InitSelect();
    }

    /// <summary>
    /// Remembers the role before Play runs, so it is preselected next time even if entering fails.
    /// Does nothing without Play or a role. An exception from Play ends in a message, so the unlock
    /// below is reached either way and callers may drop the task.
    /// </summary>
    public async Task Enter(RoleBaseInfo? role)
    {
        if (Play is not { } play || role is null)
            return;
        SaveLastRole(role.Id);
        Hint("");
        Lock(true);
        try
        {
            await play(role);
        }
        catch (Exception exception)
        {
            Say(LoginWords.EnterFailed + exception.Message);
        }
        Lock(false);
    }

    public void OnLoginClick()
    {
        if (!_locked && _role is not null)
            _ = Enter(_role);
    }

    /// <summary>
    /// Needs a chosen gender, then tests the name for being empty before being too short, each with
    /// its own hint. One wide letter counts 2 and is refused; two count 4 and pass. The upper limit
    /// isn't tested here because OnNameChanged cuts longer text. With no hair to choose from, 0 is
    /// sent as the hair id.
    /// </summary>
    public void OnCreateClick()
    {
        if (_locked || _gender == 0)
            return;
        string name = _name?.Text.Trim() ?? "";
        if (name.Length == 0)
            Hint(LoginWords.EnterName);
        else if (LoginUiKit.NameLength(name) < NameMin)
            Hint(ErrorText?.Invoke(LoginWords.ErrNameLengthInvalid) ?? LoginWords.NameLength);
        else
            _ = CreateAsync(name, _hair < _hairs.Count ? _hairs[_hair].Id : 0);
    }

    public void OnCloseClick()
    {
        if (_locked)
            return;
        // Creation was opened from the empty card, so closing only leads back to the cards. In all
        // other cases the panel closes and Back runs.
        if (!_create && _role is null)
        {
            InitSelect();
            return;
        }
        Close();
        Back?.Invoke();
    }

    public void OnCardClick(ChooseRoleCard card)
    {
        if (_locked)
            return;
        foreach (ChooseRoleCard other in _cards)
            other.SetState(other == card);
        _role = card.Role;
        // The empty card carries no role and starts creation. The saved id is left alone, so
        // InitSelect can preselect the former character if the player goes back.
        if (_role is null)
        {
            InitCreate(0);
            if (_name is not null)
                _name.Text = "";
            return;
        }
        _selected = card.Index;
        SaveLastRole(_role.Id);
        ShowRole();
    }

    public void OnHairClick(ChooseRoleHairCell cell)
    {
        if (_locked || cell.Index == _hair)
            return;
        // Must change before the list is refreshed, since RenderHair compares each index with
        // _hair to mark the chosen cell.
        _hair = cell.Index;
        View!.Loop(LoopHair)?.Refresh();
        ShowNewRole();
    }

    /// <summary>
    /// Runs on edits and also from InitCreate, so the create button matches the text already in the
    /// field. It clears the hint each time, which means a hint has to be set after this call to
    /// stay visible.
    /// </summary>
    public void OnNameChanged(string text)
    {
        int look = LoginUiKit.NameLength(text) >= NameMin ? 0 : 1;
        LoginUiKit.SetSprite(Ui!.Assets, View!.Image(ImgCreate), CreateSprites[look]);
        if (View.Button(BtnCreate)?.Object.Collect<Label>().FirstOrDefault() is { } label)
            label.Color = CreateTextColors[look];
        // Sixteen ASCII letters are cut to fourteen, and an eighth wide letter is dropped whole.
        // _name is set here, because InitCreate passes an empty text when there is no field.
        if (LoginUiKit.NameLength(text) > NameMax)
            _name!.SetQuietly(LoginUiKit.TruncateName(text, NameMax));
        Hint("");
    }

    /// <summary>
    /// Gives 0 when there are no settings or the stored text is no number. The invariant culture
    /// matches how SaveLastRole writes it.
    /// </summary>
    public long LastRoleId() => long.TryParse(Settings?.Text(LastRoleKey), NumberStyles.Integer, CultureInfo.InvariantCulture, out long id) ? id : 0;

    public void SaveLastRole(long id) => Settings?.Set(LastRoleKey, id.ToString(CultureInfo.InvariantCulture));

    private static T? Child<T>(SceneObject? node, string path) where T : class => node?.Find(path)?.Get<T>();

    private void Say(string text)
    {
        if (Toast is { } toast)
            toast(text);
        else
            Hint(text);
    }

    private void ShowLayout(bool create, string title, string icon)
    {
        LoginUiKit.SetText(_title?.Text(TitleTxt), title);
        LoginUiKit.SetSprite(Ui!.Assets, View!.Image(ImgTitleIcon), icon);
        LoginUiKit.Show(View.Rect(RectSelect), !create);
        LoginUiKit.Show(View.Rect(RectCreate), create);
        Hint("");
    }

    private void InitSelect()
    {
        _gender = 0;
        ShowLayout(false, LoginWords.SelectCharacter, "login_img_create_11_s");
        long last = LastRoleId();
        // The first character stays chosen when the remembered one is gone or lies beyond the
        // sixth place.
        _selected = 0;
        for (int i = 0; i < Math.Min(Roles.Count, MaxRoles); i++)
        {
            if (Roles[i].Id == last)
                _selected = i;
        }
        // One more card than characters, up to six: two characters give three cards, the last one
        // empty for a new character, while six characters leave no empty card. Cards are kept
        // between calls, and the loop hides those left over.
        int slots = Math.Min(Roles.Count + 1, MaxRoles);
        for (int i = 0; i < Math.Max(slots, _cards.Count); i++)
        {
            if (i >= slots)
            {
                _cards[i].Show(false);
                continue;
            }
            if (i == _cards.Count && View!.Rect(RectSelectLayout) is { } row)
                _cards.Add(new ChooseRoleCard(Ui!, row.Object, i, OnCardClick));
            // Without the layout row no card could be made, and the index below would run past the
            // list.
            if (i >= _cards.Count)
                break;
            _cards[i].Show(true);
            if (i < Roles.Count)
                _cards[i].SetData(Roles[i], Roles[i].Id == last, i == _selected, JobIcon?.Invoke(Roles[i].Career));
            else
                _cards[i].SetData(null);
        }
        _role = _selected < Roles.Count ? Roles[_selected] : null;
        ShowRole();
    }

    private void ShowRole()
    {
        if (_role is null)
            _preview?.Clear();
        else
            _preview?.Frame(SelectModelHeight, SelectModelAt, ModelWidth, 0).ShowPlayer(_role.Career, _role.Sex);
    }

    /// <summary>
    /// Draws either step of creation. Gender 0 puts the buttons at their first places and hides
    /// hair and name; 1 or 2 moves and shrinks them and shows both. The typed name is kept, so
    /// changing gender doesn't lose it.
    /// </summary>
    private void InitCreate(int gender)
    {
        UiView view = View!;
        ShowLayout(true, LoginWords.CreateCharacter, "login_img_create_11");
        LoginUiKit.Show(view.GraphicSwitch(GswSelectGender), true);
        _gender = gender;
        int step = gender == 0 ? GenderStep : HairStep;
        foreach (var (button, places) in new[] { (view.Button(BtnMale), MalePos), (view.Button(BtnFemale), FemalePos) })
        {
            if (button?.Object.Rect is { } rect)
                (rect.Position, rect.Scale) = (places[step], new Vector2(GenderScale[step]));
        }
        foreach (var (plain, chosen, own) in new[] { ("Pic_Male_Bg", "Pan_Male", Male), ("Pic_Female_Bg", "Pan_Female", Female) })
        {
            LoginUiKit.Show(view.Find(plain), gender != own);
            LoginUiKit.Show(view.Find(chosen), gender == own);
        }
        LoginUiKit.Show(view.Rect(RectGenderNoSelect), gender == 0);
        LoginUiKit.Show(view.Raw(RawCreatePeople), gender == 0);
        if (gender == 0)
        {
            LoginUiKit.Show(view.Rect(RectHairList), false);
            LoginUiKit.Show(view.Rect(RectCreateName), false);
        }
        else
        {
            LoginUiKit.Reveal(view.Rect(RectHairList));
            LoginUiKit.Reveal(view.Rect(RectCreateName));
            // Has to run before ShowNewRole, which takes the model's hair from the _hairs and
            // _hair set here.
            RefreshHairList();
        }
        ShowNewRole();
        OnNameChanged(_name?.Text ?? "");
    }

    private void RefreshHairList()
    {
        _hair = 0;
        // Gender 0 marks a hair for both. Higher Quality comes first, then higher Sort, and the
        // lower Id settles ties: at equal Quality, Sort 5 stands before Sort 2.
        _hairs = [.. Hairs.Where(hair => hair.Gender == 0 || hair.Gender == _gender).OrderByDescending(hair => hair.Quality).ThenByDescending(hair => hair.Sort).ThenBy(hair => hair.Id)];
        View!.Loop(LoopHair)?.SetCount(_hairs.Count);
    }

    private void RenderHair(UiWidget widget, int index)
    {
        if (index >= _hairs.Count)
            return;
        // The cell is kept in the widget's Tag, so a widget that is rendered again gets new data
        // instead of a second cell.
        if (widget.Tag is not ChooseRoleHairCell cell)
            widget.Tag = cell = new ChooseRoleHairCell(Ui!, widget, OnHairClick);
        cell.SetData(_hairs[index], index);
        cell.SetState(index == _hair);
    }

    private void ShowNewRole()
    {
        if (_gender == 0)
        {
            _preview?.Clear();
            return;
        }
        var look = new Dictionary<int, int>();
        if (_hair < _hairs.Count)
            look[HairSlot] = _hairs[_hair].Id;
        _preview?.Frame(CreateModelHeight, CreateModelAt, ModelWidth, 0).ShowPlayer(NoviceCareer, _gender, look);
    }

    private void ChooseGender(int gender)
    {
        // Pressing the current gender again only matters when another hair than the first is
        // picked; InitCreate then goes back to the first.
        if (!_locked && (gender != _gender || _hair != 0))
            InitCreate(gender);
    }

    private async Task CreateAsync(string name, int hair)
    {
        if (Create is not { } create)
            return;
        Lock(true);
        AccountLoginCreateRoleResp? reply;
        try
        {
            reply = await create(name, _gender, hair);
        }
        catch (Exception exception)
        {
            Lock(false);
            Say(LoginWords.CreateFailed + exception.Message);
            return;
        }
        // Released before the reply is read, as the returns below would otherwise leave the screen
        // locked. Enter takes the lock again for itself.
        Lock(false);
        if (reply is null)
            return;
        if (reply.Result != 0)
        {
            Hint(ErrorText?.Invoke(reply.Result) ?? LoginWords.CreateError(reply.Result));
            return;
        }
        // A character now exists, so if entering fails and _role is null, closing leads to the
        // cards and not out of the screen.
        _create = false;
        await Enter(reply.RoleBaseInfo);
    }

    private void Lock(bool on)
    {
        _locked = on;
        LoginUiKit.Show(View?.Rect(RectEmpty), on);
    }

    private void Hint(string text)
    {
        LoginUiKit.Show(View?.Image(ImgHint), text.Length > 0);
        LoginUiKit.SetText(View?.Text(TxtHint), text);
    }
}
