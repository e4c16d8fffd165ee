using System.Diagnostics;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace OrrinKRAE.Engine;

/// <summary>The native window: it tells the input what happens, and shows what the host draws.</summary>
public sealed unsafe class Window : IDisposable
{
    private const double LongestStep = 0.25;

    /// <summary>Frames a second, as long as the display has no other wish.</summary>
    private const double UsualPace = 60;

    private const SDL_Keymod Command = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI;
    private const SDL_Keymod ThirdLetters = SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_MODE;

    /// <summary>The mouse was moved last by a pen.</summary>
    private static bool _byPen;

    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly Host _host;
    private object? _writing;
    private bool _repeats;
    private Vector2 _caret;
    private double _pace = UsualPace;

    public Window(Host host, string title, int width, int height)
    {
        _host = host;
        host.Clock.LongestStep = LongestStep;
        SDL_SetHint("SDL_MOUSE_TOUCH_EVENTS", "0");
        SDL_SetHint("SDL_TOUCH_MOUSE_EVENTS", "0");
        SDL_SetHint("SDL_PEN_TOUCH_EVENTS", "0");
        SDL_SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");
        // The desktop keeps its own effects while a window of the game is open.
        SDL_SetHint("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");
        // Desktops list windows and sounds under it.
        SDL_SetAppMetadata(title, null, title);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformNotSupportedException("No window can be opened here: " + SDL_GetError());
        if (Environment.Is64BitProcess)
            SDL_SetX11EventHook(&IsNews, 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        float scale = ScaleOf(width, height);
        _window = SDL_CreateWindow(title, (int)(width * scale), (int)(height * scale),
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window is null)
            throw new PlatformNotSupportedException("No window can be opened here: " + SDL_GetError());
        SDL_SetWindowMinimumSize(_window, 640, 360);
        _context = SDL_GL_CreateContext(_window);
        if (_context is null)
            throw new PlatformNotSupportedException("This machine can't draw with OpenGL 3.3: " + SDL_GetError());
        SDL_DisableScreenSaver();
        host.Input.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        host.Input.WriteClipboard = text => SDL_SetClipboardText(text);
        Measure();
        host.Attach(new Gpu(GL.GetApi(name => SDL_GL_GetProcAddress(name))));
        FollowDisplay();
    }

    /// <summary>Runs until the window is closed or the game ends.</summary>
    public void Run()
    {
        long last = Stopwatch.GetTimestamp();
        while (!_host.Ended)
        {
            ReadEvents();
            long now = Stopwatch.GetTimestamp();
            double seconds = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            // The machine may have slept, or its date been set right.
            _host.Clock.UtcNow = DateTimeOffset.UtcNow.AddSeconds(-seconds);
            Step(seconds);
            last = now;
            double left = 1 / _pace - Stopwatch.GetElapsedTime(now).TotalSeconds;
            if (left > 0.001 && !_host.Hurried)
                Thread.Sleep(TimeSpan.FromSeconds(left - 0.0005));
        }
    }

    /// <summary>One frame of that length.</summary>
    public void Step(double seconds)
    {
        _host.Frame(seconds);
        FollowWriting();
        if ((SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0)
            return;
        _host.Draw();
        SDL_GL_SwapWindow(_window);
    }

    /// <summary>What the window shows, RGBA from the lower left corner.</summary>
    public byte[] ReadPixels(out int width, out int height)
    {
        Vector2 size = _host.Input.ScreenSize;
        (width, height) = ((int)size.X, (int)size.Y);
        byte[] pixels = new byte[width * height * 4];
        _host.Draw();
        fixed (byte* first = pixels)
            _host.Gpu!.Gl.ReadPixels(0, 0, (uint)width, (uint)height, PixelFormat.Rgba, PixelType.UnsignedByte, first);
        return pixels;
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    public void ReadEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e);
    }

    /// <summary>
    /// X tells of each click twice: by the mouse itself, and by the pointer that all mice move. Where a window manager looks at
    /// clicks first, the pointer's word comes later, and that of a very quick one would be another click. It alone counts, but
    /// of the wheel only the mouse's does, and of a pen only the pen's.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsNews(nint _, nint happened)
    {
        const int OfAnExtension = 35, Press = 4, Release = 5, Buttons = 3;
        // Counted in numbers of four bytes, as X lays them out where pointers have eight.
        int* e = (int*)happened;
        if (e[0] != OfAnExtension || e[9] is not (Press or Release))
            return true;
        int* click = *(int**)(e + 12);
        int teller = click[12], mouse = click[13], button = click[14];
        return teller != mouse || button > Buttons || _byPen;
    }

    private void Handle(in SDL_Event e)
    {
        Input input = _host.Input;
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                _host.Ended = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                Measure();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
            case SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED:
                FollowDisplay();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                input.LoseFocus();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                _byPen = e.motion.which == SDL_PEN_MOUSEID;
                input.Move(Touch.Mouse, ToPixels(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.Press(Touch.Mouse, ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.Button == SDLButton.SDL_BUTTON_LEFT:
                input.Release(Touch.Mouse, ToPixels(e.button.x, e.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Turn(e.wheel.y);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                input.Press(Finger(e.tfinger), Place(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                input.Move(Finger(e.tfinger), Place(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                input.Release(Finger(e.tfinger), Place(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                input.Cancel(Finger(e.tfinger), Place(e.tfinger));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                input.Type(Marshal.PtrToStringUTF8((nint)e.text.text) ?? "", _repeats);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                input.Compose(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "");
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                // What it writes comes right after it.
                _repeats = e.key.repeat;
                // Some keyboards write their third letters with what counts as control and alt together.
                bool control = (e.key.mod & Command) != 0 && (e.key.mod & ThirdLetters) == 0;
                input.KeyDown(KeyOf(e.key.scancode), control, (e.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0, LetterOf(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                _repeats = false;
                input.KeyUp(KeyOf(e.key.scancode));
                break;
        }
    }

    /// <summary>Text events come only while somebody writes, and what an input method offers stands where he does.</summary>
    private void FollowWriting()
    {
        Input input = _host.Input;
        if (_writing != input.TextFocus)
        {
            // Ended even between two fields: a half composed word doesn't move on to the next one.
            if (_writing is not null)
                SDL_StopTextInput(_window);
            _writing = input.TextFocus;
            if (_writing is not null)
                SDL_StartTextInput(_window);
        }
        if (_writing is null || _caret == input.Caret)
            return;
        _caret = input.Caret;
        Vector2 place = _caret / PixelsAPoint();
        var area = new SDL_Rect { x = (int)place.X, y = (int)(input.ScreenSize.Y / PixelsAPoint().Y - place.Y), w = 1, h = 1 };
        SDL_SetTextInputArea(_window, &area, 0);
    }

    /// <summary>
    /// A frame for each picture of the display, or for every second or third one of a fast display: any other pace stutters.
    /// </summary>
    private void FollowDisplay()
    {
        SDL_DisplayMode* mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        double pictures = mode is null || _host.Gpu!.Software ? UsualPace : mode->refresh_rate;
        int each = Math.Max(1, (int)(pictures / UsualPace + 0.1));
        SDL_GL_SetSwapInterval(each);
        _pace = Math.Max(UsualPace, pictures / each);
    }

    /// <summary>Where the window system counts in pixels, a window on a fine display needs more of them.</summary>
    private static float ScaleOf(int width, int height)
    {
        SDL_DisplayID display = SDL_GetPrimaryDisplay();
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(display, &room)
            ? MathF.Max(1, MathF.Min(SDL_GetDisplayContentScale(display),
                MathF.Min(room.w / (float)width, room.h / (float)height)))
            : 1;
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        _host.Input.ScreenSize = new Vector2(Math.Max(1, width), Math.Max(1, height));
    }

    /// <summary>The window system counts in points; a fine display has several pixels to one.</summary>
    private Vector2 PixelsAPoint()
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        return _host.Input.ScreenSize / new Vector2(Math.Max(1, width), Math.Max(1, height));
    }

    private Vector2 ToPixels(float x, float y)
    {
        Vector2 place = new Vector2(x, y) * PixelsAPoint();
        return place with { Y = _host.Input.ScreenSize.Y - place.Y };
    }

    private Vector2 Place(in SDL_TouchFingerEvent finger) =>
        new Vector2(finger.x, 1 - finger.y) * _host.Input.ScreenSize;

    private static int Finger(in SDL_TouchFingerEvent finger) => (int)((ulong)finger.fingerID & int.MaxValue);

    /// <summary>The letter that a key writes on this keyboard: shortcuts go by letters, steps by places.</summary>
    private static Key? LetterOf(SDL_Keycode code) =>
        code is >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z ? Key.A + (int)(code - SDL_Keycode.SDLK_A) : null;

    private static Key KeyOf(SDL_Scancode code) => code switch
    {
        >= SDL_Scancode.SDL_SCANCODE_A and <= SDL_Scancode.SDL_SCANCODE_Z => Key.A + (code - SDL_Scancode.SDL_SCANCODE_A),
        >= SDL_Scancode.SDL_SCANCODE_1 and <= SDL_Scancode.SDL_SCANCODE_9 => Key.One + (code - SDL_Scancode.SDL_SCANCODE_1),
        SDL_Scancode.SDL_SCANCODE_LEFT => Key.Left,
        SDL_Scancode.SDL_SCANCODE_RIGHT => Key.Right,
        SDL_Scancode.SDL_SCANCODE_UP => Key.Up,
        SDL_Scancode.SDL_SCANCODE_DOWN => Key.Down,
        SDL_Scancode.SDL_SCANCODE_HOME => Key.Home,
        SDL_Scancode.SDL_SCANCODE_END => Key.End,
        SDL_Scancode.SDL_SCANCODE_TAB => Key.Tab,
        SDL_Scancode.SDL_SCANCODE_RETURN or SDL_Scancode.SDL_SCANCODE_KP_ENTER => Key.Enter,
        SDL_Scancode.SDL_SCANCODE_BACKSPACE => Key.Backspace,
        SDL_Scancode.SDL_SCANCODE_DELETE => Key.Delete,
        SDL_Scancode.SDL_SCANCODE_ESCAPE => Key.Escape,
        _ => Key.None,
    };
}
