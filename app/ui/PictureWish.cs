namespace OrrinKRAE.Mobile;

/// <summary>Which picture a graphic is to show. Pictures come when they have been loaded: the latest wish wins.</summary>
public sealed class PictureWish(UiAssets assets) : Component
{
    private string _name = "";
    private float _cleared;

    /// <summary>The picture that the description shows; none where it hides one.</summary>
    public string Usual { get; init; } = "";

    /// <summary>It may be seen once its picture is there.</summary>
    public bool Seen { get; set; } = true;

    public void Ask(string name)
    {
        Seen = true;
        // What was shown before is not this. Only the screen's own picture may stand for it until it comes.
        if (_name != name && _name.Length > 0 && _name != Usual)
            Object.Get<Graphic>()?.Enabled = false;
        Change(name);
    }

    /// <summary>Another picture, which is seen only if the one before was.</summary>
    public void Change(string name)
    {
        _name = name;
        if (Object.Get<Picture>() is { } picture)
        {
            assets.Sprite(name, sprite =>
            {
                if (!Alive || _name != name)
                    return;
                (picture.Sprite, picture.Enabled) = (sprite, Seen);
                picture.Fade(MathF.Max(picture.Color.A, _cleared));
            }, () => Miss(name));
        }
        else if (Object.Get<RawPicture>() is { } raw)
        {
            assets.Texture(name, texture =>
            {
                if (Alive && _name == name)
                    (raw.Texture, raw.Enabled) = (texture, Seen);
            }, () => Miss(name));
        }
    }

    /// <summary>A plain box in the place of a picture is not seen until it gets one.</summary>
    public void Clear()
    {
        if (_name.Length > 0 || Object.Get<Picture>() is not { Sprite: null } blank)
            return;
        _cleared = MathF.Max(_cleared, blank.Color.A);
        blank.Fade(0);
    }

    /// <summary>Nothing is wished for any more, not even what is still on its way.</summary>
    public void Forget()
    {
        (_name, Seen) = ("", false);
        Object.Get<Graphic>()?.Enabled = false;
    }

    /// <summary>Whatever was asked for goes. What nobody has touched stays as it was drawn.</summary>
    public void Return()
    {
        if (_name.Length == 0 || _name == Usual)
            return;
        if (Usual.Length > 0)
            Ask(Usual);
        else
            Forget();
    }

    /// <summary>Nobody has that picture. Where none is seen, the description's own one comes after all.</summary>
    private void Miss(string name)
    {
        if (Alive && _name == name && name != Usual && Usual.Length > 0 && Object.Get<Graphic>() is { Enabled: false })
            Change(Usual);
    }
}
