namespace OrrinKRAE.Mobile;

/// <summary>Founding a guild: its name, and what it tells those who look for one.</summary>
public sealed class GuildCreatePage(UiContext game) : UiPart("ui_sys_guild_createwidget")
{
    protected override void Bind(UiView view)
    {
        InputField? name = BindInput(view.Nested(view.WidgetSlot(0)), SharedRules.GuildNameMax, "");
        InputField? declaration = BindInput(view.Nested(view.WidgetSlot(1)), SharedRules.GuildTextMax, GuildBook.NoticeDefault);
        view.Button(1).OnTap(() => game.Get<GuildBook>().Found(name?.Text ?? "", declaration?.Text ?? ""));
    }

    private InputField? BindInput(UiView? view, int most, string start)
    {
        if (view?.Node("img", 0).Field() is not { } field)
            return null;
        (field.Limit, field.Text) = (most, start);
        When(() => field.Text.Length, length => view.Text(2).Say($"{length}/{most}"));
        return field;
    }
}
