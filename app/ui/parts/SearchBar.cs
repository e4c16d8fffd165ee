namespace OrrinKRAE.Mobile;

/// <summary>A line to look for something by its name, with a button to begin and perhaps one to forget it.</summary>
public static class SearchBar
{
    /// <param name="look">Gets what was written; nothing when it was forgotten, unless that has a way of its own.</param>
    public static InputField? Bind(InputField? field, Component? begin, Component? clear, Action<string> look,
        Action? forget = null)
    {
        field.Submitted(name =>
        {
            look(name);
            // Whoever finds nobody goes on writing.
            field!.Focus();
        });
        begin.OnTap(() => look(field?.Text ?? ""));
        clear.OnTap(() =>
        {
            field?.Text = "";
            if (forget is null)
                look("");
            else
                forget();
            // Whoever forgets one name looks for another.
            field?.Focus();
        });
        return field;
    }
}
