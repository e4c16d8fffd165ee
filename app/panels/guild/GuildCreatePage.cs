/*
 * Binds the name and recruitment fields, shows how full each is, and hands both texts to
 * GuildBook.Found, which judges them.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Founding a guild: its name, and what it tells those who look for one.</summary>
public sealed class GuildCreatePage(UiContext game) : UiPart<GuildFoundingView>
{
    protected override void Bind(GuildFoundingView view)
    {
        InputField? name = BindInput(view.Name, SharedRules.GuildNameMax, "");
        InputField? recruitment = BindInput(view.Recruitment, SharedRules.GuildTextMax, GuildBook.NoticeDefault);
        view.Found.OnTap(() => game.Get<GuildBook>().Found(name?.Text ?? "", recruitment?.Text ?? ""));
    }

    private InputField? BindInput(ShortTextView view, int most, string start)
    {
        // Without a field the result is null, and Found then receives an empty text.
        if (view.Words?.Object.Field() is not { } field)
            return null;
        (field.Limit, field.Text) = (most, start);
        // Seven characters against a limit of 20 read "7/20".
        When(() => field.Text.Length, length => view.Length.Say($"{length}/{most}"));
        return field;
    }
}
