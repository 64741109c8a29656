using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Snoutkin.Engine;

/// <summary>The game's window: it runs the frames, shows the picture and hears the player. Nothing above it knows the library below.</summary>
public sealed unsafe class Window : Host, IDisposable
{
    private readonly SDL_Window* _window;
    private static Window? _running;

    private readonly WindowInput _input;
    private readonly FramePacer _pacer = new();
    private int _held;
    private bool _isClosing, _isMinimised, _keepAwake;

    /// <param name="size">The client area; without one the window takes most of the display's height.</param>
    public Window(string title, (int Width, int Height)? size = null)
    {
        NativeHeap.GiveBackLargeBlocks();
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Who comes back from another program means the button that he clicks.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetAppMetadata(title, null, title.ToLowerInvariant());
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new InvalidOperationException($"no window: {SDL_GetError()}");
        var (width, height) = size ?? SizeForDisplay();
        _window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window == null)
            throw new InvalidOperationException($"no window: {SDL_GetError()}");
        const float shape = Stage.CanvasWidth / Stage.CanvasHeight;
        SDL_SetWindowAspectRatio(_window, shape, shape);
        SDL_SetWindowMinimumSize(_window, (int)Stage.CanvasWidth / 2, (int)Stage.CanvasHeight / 2);
        Screen = new Screen(_window);
        PageDetail.Use(Screen.Scale);
        Renderer = new Renderer(Screen);
        _input = new WindowInput(this);
    }

    /// <summary>A window that no display shows, for saved pictures.</summary>
    public static Window Hidden(int width, int height)
    {
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        return new Window("Hidden", (width, height));
    }

    public Screen Screen { get; }
    public Renderer Renderer { get; }

    private static (int, int) SizeForDisplay()
    {
        const int titleBar = 40;
        SDL_Rect free;
        float height = Stage.CanvasHeight;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) && free.h > 0)
            height = Math.Max(Stage.CanvasHeight / 2, Math.Min(free.h - titleBar, free.w * Stage.CanvasHeight / Stage.CanvasWidth) * .95f);
        return ((int)(height * Stage.CanvasWidth / Stage.CanvasHeight), (int)height);
    }

    /// <summary>Runs the game until the window is closed.</summary>
    public void Run()
    {
        _running = this;
        SDL_AddEventWatch(&KeepRunning, 0);
        while (!_isClosing)
        {
            HandleEvents();
            RunFrames();
            SDL_DelayPrecise((ulong)_pacer.Wait((long)SDL_GetTicksNS()));
        }
        SDL_RemoveEventWatch(&KeepRunning, 0);
        _running = null;
        Stage.Quit();
        LetLastWordsGo();
    }

    private void LetLastWordsGo()
    {
        const int mostSeconds = 3;
        if (!Stage.HasLastWords)
            return;
        SDL_HideWindow(_window);
        for (int i = 0; i < mostSeconds * GameTime.FramesPerSecond && Stage.HasLastWords; i++)
        {
            Stage.Step();
            SDL_DelayNS(SDL_NS_PER_SECOND / GameTime.FramesPerSecond);
        }
    }

    private void RunFrames()
    {
        int due = _pacer.Due((long)SDL_GetTicksNS());
        for (int i = 0; i < due && !_isClosing; i++)
            Stage.Step();
        if (due > 0 && IsSeen && !_isClosing)
            Show();
    }

    /// <summary>Nobody looks at a window that is minimised, hidden, or quite covered by others where the system tells that.</summary>
    private bool IsSeen => (SDL_GetWindowFlags(_window)
        & (SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) == 0;

    /// <summary>Some systems keep the program to themselves while the player drags an edge of the window, and only tell it to draw.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool KeepRunning(nint data, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1 && _running is { } window)
        {
            window.FitWindow();
            window.RunFrames();
        }
        return true;
    }

    private void FitWindow()
    {
        Screen.FitArea();
        PageDetail.Use(Screen.Scale);
    }

    /// <summary>A message of the system's own, for when the game itself cannot show one. Without a display nothing happens.</summary>
    public static void Tell(string title, string text) => SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);

    /// <summary>The picture that the system shows for the program.</summary>
    public void SetIcon(Pixels icon)
    {
        fixed (byte* bytes = icon.Bytes)
        {
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, (nint)bytes, icon.Width * 4);
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }

    /// <summary>
    /// Draws the scene and puts it on the display. While parts of it are still being read the last whole picture stays, for moments:
    /// a damaged file must not stop the game.
    /// </summary>
    /// <returns>Whether there is a new picture.</returns>
    public bool Show()
    {
        const int longestHold = GameTime.FramesPerSecond / 3;
        Renderer.Draw();
        if (!Renderer.HasGaps)
            _held = 0;
        else if (_held++ < longestHold)
            return false;
        Screen.Present();
        return true;
    }

    /// <summary>Letters and textures get ready as if the scene were shown, in a fraction of the time.</summary>
    public void Prepare()
    {
        Screen.IsBlind = true;
        Show();
        Screen.IsBlind = false;
    }

    /// <summary>Draws the scene, complete with pictures that are still being read, into a PNG file.</summary>
    public void SavePicture(string path)
    {
        const int tries = 500;
        Prepare();
        for (int i = 0; i < tries && Renderer.IsWaiting; i++)
        {
            SDL_DelayNS(5_000_000);
            Prepare();
        }
        Renderer.Draw();
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var picture = Screen.Capture();
        using var file = File.Create(path);
        // A little larger than it could be, in a quarter of the time.
        using var pixels = picture.PeekPixels();
        pixels.Encode(file, new SkiaSharp.SKPngEncoderOptions(SkiaSharp.SKPngEncoderFilterFlags.Sub, 1));
        Screen.Present();
    }

    public override Pixels? TakePicture(Rect part, int width)
    {
        Renderer.Draw();
        using var picture = Screen.Capture();
        var (area, scale) = (Screen.Area, Screen.Scale);
        // Canvas units rise, rows of a picture fall.
        var from = SkiaSharp.SKRect.Create(part.X * scale + area.Width / 2f, area.Height / 2f - part.Top * scale, part.Width * scale, part.Height * scale);
        var info = new SkiaSharp.SKImageInfo(width, (int)(width * part.Height / part.Width), SkiaSharp.SKColorType.Rgba8888, SkiaSharp.SKAlphaType.Premul);
        using var cut = new SkiaSharp.SKBitmap(info);
        using (var canvas = new SkiaSharp.SKCanvas(cut))
        using (var whole = SkiaSharp.SKImage.FromBitmap(picture))
            canvas.DrawImage(whole, from, SkiaSharp.SKRect.Create(info.Width, info.Height), new SkiaSharp.SKSamplingOptions(SkiaSharp.SKFilterMode.Linear, SkiaSharp.SKMipmapMode.Linear));
        return new Pixels(info.Width, info.Height, cut.Bytes);
    }

    public override string? PicturesFolder =>
        Environment.GetFolderPath(Environment.SpecialFolder.MyPictures) is { Length: > 0 } folder && Directory.Exists(folder) ? folder : null;

    /// <summary>Takes in what has happened since the last call.</summary>
    public void HandleEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Handle(e);
    }

    private void Handle(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                _isClosing = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitWindow();
                break;
            case SDL_EventType.SDL_EVENT_RENDER_DEVICE_RESET or SDL_EventType.SDL_EVENT_RENDER_TARGETS_RESET:
                Screen.ForgetTextures();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Stage.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                _input.CancelPointers();
                Stage.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                SetMinimised(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                SetMinimised(false);
                break;
            default:
                _input.Handle(e);
                break;
        }
    }

    private void SetMinimised(bool minimised)
    {
        if (_isMinimised == minimised)
            return;
        _isMinimised = minimised;
        Stage.SetMinimised(minimised);
    }

    /// <summary>From the window's own coordinates to canvas units from the picture's lower left corner.</summary>
    internal Vec2 ToCanvas(float x, float y)
    {
        float density = SDL_GetWindowPixelDensity(_window);
        var area = Screen.Area;
        return new Vec2((x * density - area.X) / Screen.Scale, Stage.CanvasHeight - (y * density - area.Y) / Screen.Scale);
    }

    /// <summary>Places of fingers come as shares of the window.</summary>
    internal Vec2 ShareToCanvas(float x, float y)
    {
        int width, height;
        SDL_GetWindowSize(_window, &width, &height);
        return ToCanvas(x * width, y * height);
    }

    public override string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public override bool OpenAddress(string address) => IsWebAddress(address) && SDL_OpenURL(address);

    public override void StartTyping() => SDL_StartTextInput(_window);

    public override void PlaceTyping(Rect caret)
    {
        float density = SDL_GetWindowPixelDensity(_window), unit = Screen.Scale / density;
        SDL_Rect area = new()
        {
            x = (int)(Screen.Area.X / density + caret.X * unit),
            y = (int)(Screen.Area.Y / density + (Stage.CanvasHeight - caret.Top) * unit),
            w = (int)(caret.Width * unit),
            h = (int)(caret.Height * unit),
        };
        SDL_SetTextInputArea(_window, &area, 0);
    }

    public override void StopTyping() => SDL_StopTextInput(_window);
    public override void CloseWindow() => _isClosing = true;

    public override bool KeepAwake
    {
        get => _keepAwake;
        set
        {
            _keepAwake = value;
            _ = value ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        }
    }

    public override string Language
    {
        get
        {
            using var locales = SDL_GetPreferredLocales();
            if (locales == null || locales.Count == 0)
                return base.Language;
            var first = locales[0];
            string language = PtrToText(first.language), country = PtrToText(first.country);
            return country.Length > 0 ? $"{language}-{country}" : language;
        }
    }

    private static string PtrToText(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    public void Dispose()
    {
        Renderer.Dispose();
        Screen.Dispose();
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
