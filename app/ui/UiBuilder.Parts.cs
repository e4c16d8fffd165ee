/*
 * Turns the component rows of a screen's description into engine components on nodes that Build
 * has already made. Build goes over the rows twice through Try: first with Graphic, which gives a
 * node its picture, text or touch area, then with Behaviour, which adds layout, buttons, switches,
 * scrolling and the like. That order matters, since behaviours find the graphics and labels of
 * other nodes by row index, through GraphicAt and NodeAt. Picture names are handed to a
 * PictureWish, which asks the shared assets for them.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

public static partial class UiBuilder
{
    /// <summary>Makes the components of one screen.</summary>
    private sealed class Parts(string prefab, SceneObject[] nodes, UiAssets assets)
    {
        /// <summary>
        /// Looks up assets.Click at each press, so a sound or action set after the screen was built
        /// still reaches its buttons.
        /// </summary>
        private readonly Action _click = () => assets.Click();

        /// <summary>
        /// Bits of the alignment number that TextElement tests. TopLeft is 256 + 1 and holds none
        /// of the tested bits, so it falls through to left and top.
        /// </summary>
        private const int Center = 2, RightFlag = 4, GeometryCenter = 32, BottomFlag = 1024, TopLeft = 257;

        /// <summary>The middle of the box, and the lines of a letter that may lie on it.</summary>
        private const int Middle = 512 | 2048 | 4096 | 8192;

        /// <summary>
        /// An exception ends the work on this one component and is logged with the screen and the
        /// node. What the component had added before it threw stays on the node, and the caller
        /// goes on with the next.
        /// </summary>
        public void Try(int node, Action make)
        {
            try
            {
                make();
            }
            catch (Exception exception)
            {
                Log.Warn($"{prefab}/{nodes[node].Name}: {exception.Message}");
            }
        }

        /// <summary>
        /// A node gets one graphic: the first matching row wins and later ones are passed over.
        /// Other kinds return at once, because Behaviour sees the same rows in the second pass.
        /// </summary>
        public void Graphic(SceneObject node, string kind, object? row)
        {
            if (kind is not ("img" or "raw" or "txt" or "empty") || node.Get<Graphic>() is not null)
                return;
            switch (kind)
            {
                case "img":
                    Image(node, row);
                    break;
                case "raw":
                    Raw(node, row);
                    break;
                case "txt":
                    TextElement(node, row);
                    break;
                default:
                    node.Add<TouchArea>();
                    break;
            }
        }

        public void Behaviour(SceneObject node, string kind, object? row)
        {
            // Null for a node without a graphic. Buttons and graphic switches fall back to it when
            // their row names no other node.
            Graphic? own = node.Get<Graphic>();
            switch (kind)
            {
                case "le":
                    node.Add(new LayoutElement
                    {
                        Ignore = Flag(row, "ig", 0), Least = V2(row, "min"), Preferred = V2(row, "pref"),
                        Flexible = V2(row, "flex")
                    });
                    break;
                case "sw":
                    // NodesAt keeps a null for a bad index, so names and objects still match by
                    // position.
                    node.Add(new UiSwitchGroup { Names = Strings(row, "names"), Objects = NodesAt(nodes, row, "objs") });
                    break;
                case "cg":
                    // Reuses a group that is already there, so that a node does not get two.
                    // Missing keys mean opaque, usable and catching hits.
                    AlphaGroup group = node.Get<AlphaGroup>() ?? node.Add<AlphaGroup>();
                    (group.Alpha, group.Interactable, group.BlocksHits) =
                        (Real(row, "a", 1), Flag(row, "i", 1), Flag(row, "b", 1));
                    break;
                // A fitter that is switched off or has mode 0 fails this guard and ends in the
                // quiet case near the bottom, without a warning.
                case "arf" when Int(row, "dis", 0) != 1 && Int(row, "m", 0) != 0:
                    node.Add(new UiAspectFitter
                    {
                        Mode = Int(row, "m", 0), Ratio = Real(row, "r", 1),
                        Design = new Vector2(Real(row, "w", 2640), Real(row, "h", 1440))
                    });
                    break;
                case "btn":
                    // The target may lie on another node; it can be found because the pass for
                    // graphics is over.
                    node.Add(new Button { Interactable = Flag(row, "i", 1), Target = GraphicAt(row, "g") ?? own })
                        .OnClick(_click);
                    // A missing scale reads as 1 and adds nothing; 0.95 adds the shrinking. The
                    // margin below 1 keeps a rounded 1 from counting as a change.
                    if (Real(row, "sc", 1) is < 0.999f and var pressed)
                        node.Add(new UiClickScale { PressedScale = pressed });
                    break;
                case "csf":
                    node.Add(new SizeFitter { Width = (Fit)Int(row, "h", 0), Height = (Fit)Int(row, "v", 0) });
                    break;
                // Two classes get a replacement here; a row with another class name falls to the
                // quiet case below.
                case "ext" when Text(row, "cls") == "UIAreaLimiter":
                    node.Rect!.Stretch();
                    break;
                case "ext" when Text(row, "cls") == "LoopListScrollRect":
                    LoopScroll(node);
                    break;
                case "area":
                    node.Rect!.Stretch();
                    break;
                // Clears the left and right offsets and keeps the upper and lower ones.
                case "safe":
                    // A desktop's window has no edge that hides anything.
                    node.Rect!.OffsetMin = node.Rect.OffsetMin with { X = 0 };
                    node.Rect.OffsetMax = node.Rect.OffsetMax with { X = 0 };
                    break;
                case "glg":
                    // The count is held to at least 1, so a described 0 becomes 1; a missing one
                    // becomes 2.
                    node.Add(new GridGroup
                    {
                        Padding = Pad(row), Cell = V2(row, "cell"), Spacing = V2(row, "sp"), Alignment = Int(row, "al", 0),
                        StartCorner = Int(row, "corner", 0), StartAxis = Int(row, "axis", 0),
                        Limit = (GridLimit)Int(row, "con", 0), LimitCount = Math.Max(1, Int(row, "cc", 2)),
                    });
                    break;
                case "hlg" or "vlg":
                    // Rows and columns share one component and differ in the axis: 0 for hlg, 1
                    // for vlg.
                    LineGroup line = node.Add(new LineGroup
                    {
                        Axis = kind == "hlg" ? 0 : 1, Padding = Pad(row), Spacing = Real(row, "sp", 0),
                        Alignment = Int(row, "al", 0)
                    });
                    // Both throws on a list that is too short. The group is already on the node by
                    // then and stays, with the values set so far.
                    line.Controls = Both(row, "ctl");
                    line.Expands = Both(row, "exp");
                    line.Reverse = Flag(row, "rev", 0);
                    break;
                case "gsw":
                    // The label under "tmp" was made in the first pass; a node without one gives
                    // null.
                    node.Add(new UiGraphicSwitch
                    {
                        Graphic = GraphicAt(row, "g") ?? own, Text = NodeAt(nodes, row, "tmp")?.Get<Label>(),
                        Sprites = Strings(row, "sprites"), Textures = Strings(row, "texs"), Actives = Bools(row, "act"),
                        Alphas = Floats(row, "alphas"), Sizes = Floats(row, "sizes"), Colors = Colors(row, "colors"),
                        Current = Int(row, "cur", 0),
                    });
                    break;
                case "gswg":
                    // Takes nodes and not their switch components, since a switch on a later node
                    // has not been made yet at this point.
                    node.Add(new UiGraphicSwitchGroup { Names = Strings(row, "names"), Switches = NodesAt(nodes, row, "sw") });
                    break;
                case "red":
                    node.Add(new UiRedDot { Common = NodeAt(nodes, row, "common"), Number = NodeAt(nodes, row, "num") });
                    break;
                case "sli":
                    // The value is set after the initialiser, when range, direction and rounding
                    // are already in place.
                    node.Add(new Slider
                    {
                        Fill = NodeAt(nodes, row, "fill")?.Rect, Handle = NodeAt(nodes, row, "handle")?.Rect,
                        Direction = (SliderDirection)Int(row, "dir", 0), Least = Real(row, "min", 0), Most = Real(row, "max", 1),
                        WholeNumbers = Flag(row, "whole", 0), Interactable = Flag(row, "i", 1),
                    }).Value = Real(row, "v", 0);
                    break;
                // A toggle on an earlier node may have made this group already; then that one is
                // kept and no second is added.
                case "tgg" when node.Get<ToggleGroup>() is null:
                    node.Add(new ToggleGroup { AllMayBeOff = Flag(row, "off", 0) });
                    break;
                case "tog":
                    // The group may sit on a node whose own row comes later, so it is made on
                    // demand. On is set last, when the check mark and the group are known.
                    SceneObject? holder = NodeAt(nodes, row, "grp");
                    Toggle toggle = node.Add(new Toggle());
                    toggle.Check = GraphicAt(row, "g");
                    toggle.Group = holder is null ? null : holder.Get<ToggleGroup>() ?? holder.Add<ToggleGroup>();
                    toggle.On = Flag(row, "on", 0);
                    break;
                case "loop":
                    node.Add(new UiLoopList
                    {
                        Assets = assets, Direction = Int(row, "dir", 1), Padding = V4(row, "pad") ?? default,
                        Spacing = V2(row, "sp"), Cell = V2(row, "cell"),
                    });
                    break;
                case "mask":
                    // A node without a graphic gets a touch area before the clip is added.
                    if (own is null)
                        node.Add<TouchArea>();
                    node.Add(new ShapeClip { Show = Flag(row, "show", 1) });
                    break;
                case "rmask":
                    node.Add<RectClip>();
                    break;
                case "input":
                    TextInput(node, row);
                    break;
                case "scroll":
                    // Kept in a local because it is needed again below: a viewport whose rectangle
                    // was left unset is stretched over its parent.
                    LayoutRect? viewport = NodeAt(nodes, row, "vp")?.Rect;
                    node.Add(new ScrollView
                    {
                        Content = NodeAt(nodes, row, "ct")?.Rect, Viewport = viewport, Horizontal = Flag(row, "h", 0),
                        Vertical = Flag(row, "v", 1), Movement = (ScrollMovement)Int(row, "mt", 1),
                    });
                    if (viewport is { IsUnset: true })
                        viewport.Stretch();
                    break;
                // These have their turn elsewhere, or nothing to add here.
                case "img" or "raw" or "txt" or "empty" or "box" or "trig" or "anim" or "ext" or "arf" or "tgg":
                    break;
                // An unknown kind is reported and skipped, so a newer description still gives a
                // screen.
                default:
                    Log.WarnOnce($"{prefab}/{node.Name}: there is no part '{kind}'");
                    break;
            }
        }

        /// <summary>
        /// Gives null when the index is missing or out of range, or when that node has no graphic.
        /// </summary>
        private Graphic? GraphicAt(object? row, string key) => NodeAt(nodes, row, key)?.Get<Graphic>();

        /// <summary>
        /// Reads a pair of switches, width first. A missing key gives false for both and [1, 0]
        /// gives (true, false), but a key that is there with fewer than two entries throws, which
        /// Try logs.
        /// </summary>
        private static (bool, bool) Both(object? row, string key)
        {
            if (MiniJson.Path(row, key) is null)
                return default;
            bool[] flags = Bools(row, key);
            return flags.Length >= 2
                ? (flags[0], flags[1]) : throw new InvalidDataException($"'{key}' names a width and a height");
        }

        private static void AddSwitch(SceneObject node, object? row)
        {
            // Empty lists of sprites or textures count as none, whereas a list of colours counts
            // by being there, even when empty.
            if (List(row, "ssw").Count > 0 || List(row, "tsw").Count > 0 || MiniJson.Path(row, "csw") is List<object?>)
                node.Add(new UiImageSwitch
                {
                    Sprites = Strings(row, "ssw"), Textures = Strings(row, "tsw"), Colors = Colors(row, "csw")
                });
        }

        private void Image(SceneObject node, object? row)
        {
            Picture image = node.Add(new Picture
            {
                Mirror = (Mirroring)Int(row, "mir", 0), Color = ColorOf(MiniJson.Path(row, "col")),
                Kind = (PictureKind)Int(row, "ty", 0), KeepAspect = Int(row, "pa", 0) == 1, Hollow = Int(row, "nc", 0) != 0,
                CatchesHits = Int(row, "nr", 0) == 0, PixelsPerUnit = Real(row, "ppu", 1),
            });
            AddSwitch(node, row);
            // Four numbers in the order method, amount, origin, clockwise. A shorter list leaves
            // the picture's own settings alone.
            if (V4(row, "fill") is { } fill)
                (image.FillMethod, image.FillAmount, image.FillOrigin, image.FillClockwise) =
                    ((FillMethod)(int)fill.X, fill.Y, (int)fill.Z, fill.W != 0);
            string sprite = Text(row, "sp");
            // "fx" 1 means that the picture is not even asked for. "dis" merely hides it: with
            // "dis" 1 and a sprite name, seen is false but Wish still asks for the sprite.
            bool never = Int(row, "fx", 0) == 1, seen = !never && Int(row, "dis", 0) == 0;
            // A box without a sprite is shown at once in its plain colour, unless its name marks
            // it as an effect. One with a sprite starts hidden, so that no bare box shows before
            // the picture comes.
            image.Enabled = seen && sprite.Length == 0 && !IsEffectNode(node.Name);
            Wish(node, sprite, never, seen);
        }

        private void Raw(SceneObject node, object? row)
        {
            RawPicture raw =
                node.Add(new RawPicture { Color = ColorOf(MiniJson.Path(row, "col")), CatchesHits = Int(row, "nr", 0) == 0 });
            AddSwitch(node, row);
            // Without four numbers the picture keeps its default part.
            if (V4(row, "uv") is { } part)
                raw.Part = part;
            // Starts hidden even when no texture is named, unlike Image, which shows a plain box.
            raw.Enabled = false;
            string texture = Text(row, "tex");
            // Here any "fx" other than 0 holds the texture back, while Image tests for 1.
            bool never = Int(row, "fx", 0) != 0, seen = !never && Int(row, "dis", 0) == 0;
            Wish(node, texture, never, seen);
        }

        private void Wish(SceneObject node, string picture, bool never, bool seen)
        {
            // The wish is added even for an empty name, so every picture node has one that can be
            // changed later. Usual stays empty for a hidden node, although its picture may be
            // asked for below.
            PictureWish wish = node.Add(new PictureWish(assets) { Usual = seen ? picture : "", Seen = seen });
            if (picture.Length > 0 && !never)
                wish.Change(picture);
        }

        private void TextElement(SceneObject node, object? row)
        {
            // The alignment comes as two halves that are joined bit by bit: "ha" 2 and "va" 512
            // give 514, which is centre and middle. If both are 0 or missing, the single number
            // "ta" is used. The style is a set of bits too: 5 is 1 + 4, bold and underlined.
            int flags = Int(row, "ha", 0) | Int(row, "va", 0), style = Int(row, "fst", 0);
            if (flags == 0)
                flags = Int(row, "ta", TopLeft);
            // Without a "sid" the text is dropped whole if even one of its letters is CJK; "OK"
            // stays as it is. With a "sid" it is kept.
            string text = Text(row, "tx");
            Label label = node.Add(new Label
            {
                Style = new TextStyle
                {
                    Font = assets.Font,
                    Size = Real(row, "fs", 36),
                    Style = (Text(row, "mat") == "outline" ? GlyphStyle.Outlined : GlyphStyle.Plain)
                        | ((style & 1) != 0 ? GlyphStyle.Bold : GlyphStyle.Plain)
                        | ((style & 2) != 0 ? GlyphStyle.Italic : GlyphStyle.Plain),
                    Underline = (style & 4) != 0,
                    Strike = (style & 64) != 0,
                    LowerCase = (style & 8) != 0,
                    // Small capitals are capitals here.
                    UpperCase = (style & (16 | 32)) != 0,
                    AlignX = (flags & (Center | GeometryCenter)) != 0 ? AlignX.Center
                        : (flags & RightFlag) != 0 ? AlignX.Right : AlignX.Left,
                    AlignY = (flags & Middle) != 0 ? AlignY.Middle : (flags & BottomFlag) != 0 ? AlignY.Bottom : AlignY.Top,
                    Wrap = Int(row, "wrap", 1) is 1 or 2,
                    Overflow = Int(row, "ov", 0) switch
                    {
                        0 => TextOverflow.Run,
                        1 => TextOverflow.Ellipsis,
                        _ => TextOverflow.Cut
                    },
                    Rich = Flag(row, "rich", 1),
                    // In hundredths of the letters' size.
                    LetterSpacing = Real(row, "cs", 0) / 100,
                    LineSpacing = Real(row, "ls", 0) / 100,
                },
                Color = ColorOf(MiniJson.Path(row, "col")),
                CatchesHits = Int(row, "nr", 0) == 0,
                Margins = V4(row, "mg") ?? default,
                Text = MiniJson.Path(row, "sid") is null && text.Any(IsCjk) ? "" : text,
            });
            // Needs two sizes; with fewer, the label keeps the fixed size from "fs".
            if (List(row, "auto") is { Count: >= 2 } sizes)
                label.AutoSize = (F(sizes[0], 0), F(sizes[1], 0));
            label.Enabled = Int(row, "dis", 0) != 1;
        }

        /// <summary>
        /// The first range spans CJK punctuation, kana and ideographs, the second compatibility
        /// ideographs, the third full-width and half-width forms, so a full-width exclamation mark
        /// counts as well. Hangul syllables, from U+AC00 on, lie outside.
        /// </summary>
        private static bool IsCjk(char letter) =>
            letter is >= '\u3000' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF';

        private void TextInput(SceneObject node, object? row)
        {
            // The hint may be a picture as well as a label. Field takes it only as a label, so the
            // placeholder is set again below, and Field's own is kept when there is no hint.
            Graphic? hint = GraphicAt(row, "ph");
            InputField field = node.Field(NodeAt(nodes, row, "txt")?.Get<Label>(), hint as Label)!;
            field.Placeholder = hint ?? field.Placeholder;
            // Without a viewport the field's own rectangle serves. Below, "lt" 0 means one line, 1
            // wraps, and 2 wraps and also takes line breaks.
            field.Viewport = NodeAt(nodes, row, "vp")?.Rect ?? node.Rect;
            (field.Kind, field.Limit, field.Interactable) = ((InputKind)Int(row, "ct", 0), Int(row, "lim", 0), Flag(row, "i", 1));
            (field.Wraps, field.NewLines) = (Int(row, "lt", 0) != 0, Int(row, "lt", 0) == 2);
        }

        /// <summary>An elastic scroll view of the first child and that one's first child.</summary>
        private static void LoopScroll(SceneObject node)
        {
            // Does nothing if the node already scrolls or lacks a child with a child of its own.
            if (node.Get<ScrollView>() is not null || node.Children is not [var viewport, ..]
                || viewport.Children is not [{ Rect: { } content }, ..])
                return;
            // Content whose anchors spread sideways, say from 0 to 1, takes its width from the
            // viewport, so it scrolls up and down. With equal anchors, say 0 and 0, it scrolls
            // sideways.
            bool vertical = content.AnchorMin.X != content.AnchorMax.X;
            node.Add(new ScrollView { Viewport = viewport.Rect, Content = content, Vertical = vertical, Horizontal = !vertical });
        }
    }
}
