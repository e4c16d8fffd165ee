/*
 * Lets the player pick one of his characters, or pick a gender, a hair and a name for a new one.
 * The handlers mostly change fields such as _creating, _role, _gender, _hair, _hint and _busy, and
 * the watchers set up in Bind redraw what depends on them. Shown chooses the first state from
 * Roles and the id saved last. Entering and making both go through RunAsync, which holds _busy
 * while a step runs and turns an exception into a hint. A new character goes from OnCreate through
 * CreateAsync to Enter, and so on to Play like a chosen one.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Chooses the character to play, or makes a new one. Entering and making are given by whoever opens it.</summary>
public sealed class ChooseRolePanel(Settings settings, GameDataStore data, ModelLibrary models)
    : UiPanel<ChooseRoleWindowView>
{
    private const string LastRoleKey = "qv_LastLoginRoleId";
    private const int Male = GameRules.GenderMale, Female = GameRules.GenderFemale;

    private const float CardsY = -271;

    /// <summary>
    /// The first place of each pair holds while no gender is chosen, the second as soon as one is.
    /// </summary>
    private static readonly Vector2[] MalePlaces = [new(-429.2f, -66.2f), new(-383.5f, -73.4f)],
        FemalePlaces = [new(427.4f, -68), new(377.8f, -71.8f)];
    private static readonly Color Ink = new(0.18f, 0.141f, 0.078f), Pale = new(0.965f, 0.953f, 0.91f, 0.6f),
        LevelPale = new(0.898f, 0.863f, 0.757f);

    private readonly RoleLooks _looks = new(settings);
    private List<LoginHairChoice> _hairs = [];
    private InputField? _name;
    private UiModelPreview? _figure;
    private bool _creating;
    private bool _busy;
    private string _hint = "";
    /// <summary>
    /// The last role as it was when the screen was shown. ChooseRole saves another one at once, but
    /// the mark on the cards stays with this one until Shown runs again.
    /// </summary>
    private long _recent;
    /// <summary>
    /// Null stands for a new character: Shown and ChooseRole set _creating by it.
    /// </summary>
    private RoleBaseInfo? _role;
    /// <summary>
    /// 0 until one is chosen. Until then hair and name are hidden and OnCreate does nothing.
    /// </summary>
    private int _gender;
    /// <summary>
    /// An index into _hairs, not the id of a hair.
    /// </summary>
    private int _hair;

    public override bool CanCloseByEsc => false;

    public required IReadOnlyList<RoleBaseInfo> Roles { get; init; }

    public required Func<RoleBaseInfo, Task> Play { get; init; }

    /// <summary>Makes a character from a name, a gender and a hair.</summary>
    public required Func<string, int, int, Task<AccountLoginCreateRoleResp>> Create { get; init; }

    public required Action Back { get; init; }

    /// <summary>Hears what the screen can't show: some have room for it only where one makes a character.</summary>
    public Action<string> Tell { get; init; } = _ => { };

    private long LastRole
    {
        get => settings.Text(LastRoleKey).AsLong() ?? 0;
        set => settings.Set(LastRoleKey, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// The list is empty before a gender is chosen, so the index is checked. Without a hair,
    /// CreateAsync sends 0 as its id.
    /// </summary>
    private LoginHairChoice? Hair => _hair < _hairs.Count ? _hairs[_hair] : null;

    private Dictionary<int, int> Looks => Hair is { } hair ? new() { [WorldEntity.HairSlot] = hair.Id } : [];

    protected override void Bind(ChooseRoleWindowView view)
    {
        view.TitleBar.Close.OnTap(OnClose);
        // What the screen brings in with an animation is clear until then.
        foreach (LayoutRect? clear in (ReadOnlySpan<LayoutRect?>)[view.Ground, view.HairArea, view.NameArea])
            clear?.Object.Get<AlphaGroup>().Reveal(true);
        if (view.Characters.List?.Object.Rect is { } cards)
            cards.Position = cards.Position with { Y = CardsY };
        (view.Hairs.List as UiLoopList)?.Content ??= view.HairScroll?.Content;
        _name = view.Name;
        _name.Changed(OnNameChanged);
        _name.Submitted(_ => OnCreate());
        _figure = UiModelPreview.Over(view.Figure?.Rect, models, data, 0)?.TurnFrom(view.Turn);
        view.Enter.OnTap(OnEnter);
        view.Create.OnTap(OnCreate);
        view.Male.OnTap(() => ChooseGender(Male));
        view.MaleSlate.OnTap(() => ChooseGender(Male));
        view.Female.OnTap(() => ChooseGender(Female));
        view.FemaleSlate.OnTap(() => ChooseGender(Female));

        When(() => _creating, creating =>
        {
            view.TitleBar.Title.Say(creating ? LoginWords.CreateCharacter : LoginWords.SelectCharacter);
            view.TitleIcon.Picture(creating ? "login_img_create_11" : "login_img_create_11_s");
            view.ChoosePage.Show(!creating);
            view.CreatePage.Show(creating);
        });
        When(() => (_creating, _role, Roles.Count), () => ShowRoles(view));
        When(() => (_creating, _gender), () => ShowGenders(view));
        // The list itself is not watched. ChooseGender replaces it together with _gender, so a new
        // gender stands for a new list.
        When(() => (_gender, _hair), () => view.Hairs.Show(_hairs, ShowHair));
        When(() => (_creating, _role, _gender, _hair), () => ShowFigure());
        When(() => _name?.Text, name =>
        {
            // Only the look of the button changes. It can still be tapped, and OnCreate then says
            // what is wrong with the name.
            bool enough = SharedRules.LengthOfName(name) >= SharedRules.RoleNameMin;
            view.CreateGround.Picture(enough ? "common_btn_yellow_05" : "common_btn_gray_05");
            view.Create?.Object.Collect<Label>().FirstOrDefault()?.Color = enough ? Ink : Pale;
        });
        // Read before the watcher below first writes to the label, so it is the colour of the
        // layout. White is for progress, this one for what went wrong.
        Color warning = view.Hint?.Color ?? Color.White;
        When(() => (_hint, _busy), () =>
        {
            view.HintGround.Show(_hint.Length > 0);
            if (view.Hint is { } hint)
                (hint.Text, hint.Color) = (_hint, _busy ? Color.White : warning);
            // Progress is not passed on, only a hint that stands while no step runs, and only
            // where the label is missing or not running.
            if (_hint.Length > 0 && !_busy && view.Hint is not { Running: true })
                Tell(_hint);
        });
        When(() => _busy, busy => view.Busy.Show(busy));
    }

    protected override void Shown()
    {
        _recent = LastRole;
        // Looks for the saved id only among the roles that get a card. With roles 7 and 9, a saved
        // 9 takes the second and a saved 5 falls back to the first. Without roles it is null,
        // which opens the page for a new one.
        _role = Roles.Take(SharedRules.MostRoles).FirstOrDefault(role => role.Id == _recent)
            ?? (Roles.Count > 0 ? Roles[0] : null);
        (_creating, _hint) = (_role is null, "");
    }

    /// <summary>
    /// Does nothing on the page for a new character, where submitting the name field leads to
    /// OnCreate.
    /// </summary>
    protected internal override void Confirmed()
    {
        if (!_creating)
            OnEnter();
    }

    /// <summary>As much of a name as fits. A letter of several units goes as a whole.</summary>
    public static string Shorten(string text, int most)
    {
        // Each turn cuts at the start of the last text element, so an accent goes with its letter.
        // For "abc" the starts are 0, 1 and 2, and one turn leaves "ab". An empty text has no
        // element to cut, so it must already count as short enough.
        while (SharedRules.LengthOfName(text) > most)
            text = text[..StringInfo.ParseCombiningCharacters(text)[^1]];
        return text;
    }

    private void ShowRoles(ChooseRoleWindowView view)
    {
        // The null added below is the card for a new character. It is there only while there is
        // room for one more role.
        List<RoleBaseInfo?> cards = [.. Roles.Take(SharedRules.MostRoles)];
        if (cards.Count < SharedRules.MostRoles)
            cards.Add(null);
        view.Characters.Show(cards, (card, role) =>
        {
            bool chosen = role is not null && role.Id == _role?.Id;
            card.Name.Quote(role?.Name);
            card.Name?.Color = Color.White;
            card.Level.Say(role is null ? "" : $"Lv.{Math.Max(1, role.Level)}");
            card.Level?.Color = LevelPale;
            card.Job.Show(role is not null);
            card.Job.Picture(role is null ? null : data.Rules.JobBigIcon(role.Career));
            card.Ground.Picture(chosen ? "login_img_create_10" : "login_img_create_9");
            card.Chosen.Show(chosen);
            card.Recent.Show(role is not null && role.Id == _recent);
            card.New.Show(role is null);
            card.Known.Show(role is not null);
            card.Choose.OnTap(() => ChooseRole(role));
            card.Known.OnTap(() => ChooseRole(role));
        });
    }

    private void ShowGenders(ChooseRoleWindowView view)
    {
        Place(Male, view.Male, MalePlaces, view.MalePlain, view.MaleChosen);
        Place(Female, view.Female, FemalePlaces, view.FemalePlain, view.FemaleChosen);
        view.GenderHint.Show(_gender == 0);
        view.GenderPicture.Show(_gender == 0);
        view.HairArea.Show(_gender != 0);
        view.NameArea.Show(_gender != 0);
        if (_gender != 0)
            _name?.Focus();

        // Both genders move together: at their first places and full size while none is chosen,
        // then at the second places and nine tenths of the size. Which one is chosen shows only in
        // the pictures.
        void Place(int gender, Button? button, Vector2[] places, SceneObject? plain, SceneObject? chosen)
        {
            plain.Show(_gender != gender);
            chosen.Show(_gender == gender);
            if (button?.Object.Rect is { } rect)
                (rect.Position, rect.Scale) = _gender == 0 ? (places[0], Vector2.One) : (places[1], new Vector2(0.9f));
        }
    }

    private void ShowHair(HairView cell, LoginHairChoice choice, int index)
    {
        cell.Icon.Picture(choice.Icon);
        cell.Chosen.Show(index == _hair);
        cell.Choose.OnTap(() =>
        {
            _hair = _busy ? _hair : index;
            _name?.Focus();
        });
    }

    /// <summary>
    /// A new character is shown in the novice career with the hair picked so far, a present one in
    /// its own career with the looks kept under its id. While one is made and no gender is chosen,
    /// neither case holds and the figure is cleared.
    /// </summary>
    private void ShowFigure()
    {
        if (_creating && _gender != 0)
            _figure?.Frame(0.74f, new Vector2(0.5f, 0.47f), 0.9f, 0)
                .ShowPlayer(GameRules.NoviceCareer, _gender, Looks);
        else if (!_creating && _role is { } role)
            _figure?.Frame(0.52f, new Vector2(0.5f, 0.61f), 0.9f, 0)
                .ShowPlayer(role.Career, role.Sex, _looks.Of(role.Id).Appearances, _looks.Of(role.Id).Equip);
        else
            _figure?.Clear();
    }

    /// <summary>
    /// Null comes from the card for a new character, which also empties the name. A role is saved
    /// as the last one as soon as it is tapped, before it is entered. While a step runs the choice
    /// stays as it is.
    /// </summary>
    private void ChooseRole(RoleBaseInfo? role)
    {
        if (_busy)
            return;
        (_role, _creating, _gender, _hint) = (role, role is null, 0, "");
        if (role is not null)
            LastRole = role.Id;
        else
            _name?.Text = "";
    }

    private void ChooseGender(int gender)
    {
        // Tapping the same gender again goes back to the first hair. If that is chosen already,
        // nothing changes and the hint stays.
        if (_busy || (gender == _gender && _hair == 0))
            return;
        (_gender, _hair, _hint) = (gender, 0, "");
        // Hairs of gender 0 fit both. Higher quality comes first, then the higher Sort, then the
        // lower id: quality 3 with Sort 1 stands before quality 2 with Sort 9. Index 0, set above,
        // is therefore the first in this order.
        _hairs = [.. data.Rules.StartHairs.Where(hair => hair.Gender == 0 || hair.Gender == gender)
            .OrderByDescending(hair => hair.Quality).ThenByDescending(hair => hair.Sort).ThenBy(hair => hair.Id)];
    }

    private void OnNameChanged(string text)
    {
        if (SharedRules.LengthOfName(text) > SharedRules.RoleNameMax)
            _name!.SetQuietly(Shorten(text, SharedRules.RoleNameMax));
        // Typing clears the last warning, but while a step runs the hint tells what is being done
        // and has to stay.
        if (!_busy)
            _hint = "";
    }

    /// <summary>From making a character back to those that there are, from there back to the login.</summary>
    private void OnClose()
    {
        if (_busy)
            return;
        // Without any role there are no cards to go back to, so closing then leads to the login.
        if (_creating && Roles.Count > 0)
        {
            Shown();
            return;
        }
        Close();
        Back();
    }

    private void OnEnter()
    {
        if (_role is { } role)
            Enter(role);
    }

    /// <summary>Makes the character and enters the world with it. Whoever has to choose another name goes on writing.</summary>
    private async void OnCreate()
    {
        if (_busy || _gender == 0)
            return;
        string name = _name?.Text.Trim() ?? "";
        // Set only by a step that succeeds. It stays null if the name is too short, the server
        // refuses or the step throws.
        RoleBaseInfo? made = null;
        if (SharedRules.LengthOfName(name) < SharedRules.RoleNameMin)
            _hint = name.Length == 0 ? LoginWords.EnterName : WhyNot(Refusal.NameLength);
        else
            await RunAsync(LoginWords.Creating(Wording.Plain(name)), LoginWords.CreateFailed,
                async () => made = await CreateAsync(name));
        // Enter has to wait until RunAsync has returned and cleared _busy. Called from within the
        // step, it would be turned away.
        if (made is not null)
            Enter(made);
        else
            _name?.Focus();
    }

    private async Task<RoleBaseInfo?> CreateAsync(string name)
    {
        AccountLoginCreateRoleResp reply = await Create(name, _gender, Hair?.Id ?? 0);
        // A refusal is no exception: the reason replaces the progress text, and RunAsync leaves it
        // there.
        if (reply.Result != 0)
        {
            _hint = WhyNot(reply.Result);
            return null;
        }
        _role = reply.RoleBaseInfo;
        // Looks is read after the reply. It still holds the hair that was sent, because ShowHair
        // and ChooseGender change nothing while _busy is set.
        _looks.Remember(_role.Id, Looks, []);
        _creating = false;
        return _role;
    }

    /// <summary>
    /// The text of the game rules goes first, and LoginWords helps out where they have none for the
    /// code.
    /// </summary>
    private string WhyNot(int code) => data.Rules.HasError(code) ? data.Rules.Error(code) : LoginWords.CreateError(code);

    private void Enter(RoleBaseInfo role) => _ = RunAsync(LoginWords.Entering, LoginWords.EnterFailed, () =>
    {
        // Inside the step, so a call that RunAsync turns away saves nothing.
        LastRole = role.Id;
        return Play(role);
    });

    /// <summary>A step that takes its time. Meanwhile the player reads what is being done.</summary>
    private async Task RunAsync(string doing, string failure, Func<Task> step)
    {
        // A second step is dropped, not kept for later.
        if (_busy)
            return;
        (_busy, _hint) = (true, doing);
        try
        {
            await step();
        }
        catch (Exception exception)
        {
            _hint = failure + Wording.Plain(exception.Message);
        }
        // Reached after a failure too, since the catch above takes it. Otherwise the screen would
        // go on ignoring taps.
        _busy = false;
    }
}
