using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;
using SDL;
using Whale.Engine.Storage;
using static SDL.SDL_GLAttr;
using static SDL.SDL3;

namespace Whale.Engine;

/// <summary>The app's window. It shows a world and passes the player's input on to it. A process has only one.</summary>
public sealed unsafe class Window : IDisposable
{
    /// <summary>Seconds between two updates of a world in screenshots, and in tests with a window.</summary>
    const double FixedStepSeconds = 1.0 / World.UpdateRate;

    // If the display's refresh rate is between these two, each refresh shows a new update. Otherwise, World.UpdateRate applies. The lower
    // limit has a margin, because laptops on battery may have 48 Hz or slightly less. The upper one saves power.
    const float MinRefreshRate = 40;
    const float MaxRefreshRate = 200;

    /// <summary>After a delay, the world catches up with at most this many seconds. The rest is skipped.</summary>
    const double MaxDelay = 0.1;

    /// <summary>Number of drawn frames after which to check again which display the window is on, and its refresh rate.</summary>
    const int FramesBetweenDisplayChecks = 120;

    /// <summary>
    /// After this many seconds without input or a film, the display may turn off and the computer may sleep. By default, SDL prevents both
    /// as long as the app is open.
    /// </summary>
    const double MaxUnusedSeconds = 30 * 60;

    /// <summary>While the child only watches, the mouse pointer disappears after this many seconds without input.</summary>
    const double SecondsUntilPointerHides = 3;

    /// <summary>Name of the runtime setting with the commit from which the app was built, and its date. App.csproj sets it.</summary>
    const string CommitSetting = "Commit";

    /// <summary>Width and height of the icon in pixels.</summary>
    const int IconSize = 64;

    /// <summary>The window's normal size is at most this fraction of the display.</summary>
    const float MaxDisplayFraction = 0.9f;

    readonly SDL_Window* handle;
    readonly SDL_GLContextState* context;
    readonly SceneRenderer renderer = new();
    readonly Painter painter;
    readonly Crossfade crossfade;
    readonly FramePacing framePacing = new();
    readonly InputEvents events;
    readonly InputMethod inputMethod;

    /// <summary>
    /// Draws the <see cref="shownWorld"/>. It is stored, so that <see cref="RunFrame"/> needn't create an object for each frame.
    /// </summary>
    readonly Action showWorld;

    World? shownWorld;

    /// <summary>The world to which <see cref="Measure"/> has passed the size of the display.</summary>
    World? measuredWorld;

    /// <summary>Seconds between two updates of the world that <see cref="Run"/> shows.</summary>
    double stepSeconds = FixedStepSeconds;

    int framesShown;

    /// <summary>The world's <see cref="GameTime.RealNow"/> when it last showed a film.</summary>
    double lastFilmTime;

    bool isFocused = true;
    bool isMinimised;

    /// <param name="log">Receives the window's errors. If null, they are written to standard error.</param>
    public Window(string title, int width, int height, Log? log = null)
    {
        NativeHeap.ReturnLargeBlocksWhenFreed();
        GraphicsLog.WriteTo(log);
        if (OperatingSystem.IsLinux()) SoundCard.SilenceMissingCardErrors();
        SetHints();
        SDL_SetAppMetadata(title, appversion: null, appidentifier: null);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) GiveUp(title);

        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        handle = SDL_CreateWindow(title, width, height, flags);
        if (handle != null) context = SDL_GL_CreateContext(handle);
        // Families send the log to developers, who have to know where it comes from.
        log?.Info($"[Window] {AppContext.GetData(CommitSetting)}, {RuntimeInformation.OSDescription}, {GraphicsCard}");
        // Without a graphics driver, Windows offers only OpenGL 1.1, which lacks this function of OpenGL 3.3.
        var hasOpenGL33 = context != null && SDL_GL_GetProcAddress("glVertexAttribDivisor") != 0;
        if (!hasOpenGL33) GiveUp(title);

        SDL_GL_SetSwapInterval(1);
        delegate* unmanaged[Cdecl]<byte*, nint> findFunction = &FindFunction;
        Rlgl.LoadExtensions(findFunction);
        Rlgl.GlInit(width, height);
        if (OperatingSystem.IsWindows()) Win32.ReportTouchesWithoutDelay(Win32.HandleOf(handle));
        events = new(handle);
        inputMethod = new(handle, events);
        painter = new();
        crossfade = new();
        showWorld = () => Show(shownWorld!);
    }

    /// <summary>The icon of the window and of its taskbar entry. It is set after the first frame.</summary>
    public Art? Icon { get; init; }

    /// <summary>
    /// Whether the <see cref="Crossfade"/> is applied. Tests set this to false, because their worlds share a window and skip frames.
    /// Otherwise, a screenshot would sometimes show the previous page, too.
    /// </summary>
    public bool HasCrossfade { get; set; } = true;

    /// <summary>The number that the operating system has for the window. Other programs can use it too.</summary>
    public nint Id => OperatingSystem.IsWindows()
        ? Win32.HandleOf(handle)
        : (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(handle), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);

    /// <summary>Name of the graphics card or, if there is none, of the program that replaces it.</summary>
    string? GraphicsCard
    {
        get
        {
            if (context == null) return "no OpenGL";
            const uint renderer = 0x1F01; // GL_RENDERER
            var getString = (delegate* unmanaged<uint, nint>)SDL_GL_GetProcAddress("glGetString");
            return Marshal.PtrToStringUTF8(getString(renderer));
        }
    }

    /// <summary>Size of the window in pixels.</summary>
    Vector2 Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(handle, &width, &height);
            return new(width, height);
        }
    }

    static void SetHints()
    {
        // X11 works on Wayland desktops too. With SDL's Wayland driver the window has no icon, and tests can't hide their windows.
        if (OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11");
        // By default, SDL reports each touch twice: a finger also as the mouse, and a pen also as a finger.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        SDL_SetHint(SDL_HINT_PEN_TOUCH_EVENTS, "0");
        // By default, SDL drops the click that brings the window back to the front.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    }

    [DoesNotReturn]
    static void GiveUp(string title)
    {
        GraphicsLog.Write($"The window can't be opened ({SDL_GetError()}). "
            + "Connect a display, or update the graphics driver so that it supports OpenGL 3.3.");
        SDL_Quit(); // Closes the window if it has already opened.
        SystemMessage.Show(title, "窗口打不开：没有显示器，或者显卡不支持 OpenGL 3.3。请更新显卡驱动，再试一次。");
        Environment.Exit(1);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint FindFunction(byte* name) => SDL_GL_GetProcAddress(name);

    // ---- Running a world in real time ----

    /// <summary>Runs the world in real time and with sound, until it is over or the window is closed.</summary>
    public void Run(World world)
    {
        using IDisposable speaker = OperatingSystem.IsWindows() ? new WindowsSpeaker(world.Sound) : new Speaker(world.Sound);
        using var logoutHandler = new LogoutHandler(world);
        // Returns unused memory to the system. That stops the app for some 20 ms, which nobody notices while a scene opens.
        world.SceneBuilt += () => GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        Maximise();
        Measure(world, Size);
        RunFrame(world);
        var startSeconds = (DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds;
        world.Log.Info($"[Window] The first picture came after {startSeconds:0.00} s.");
        if (Icon != null) ShowIcon(Icon);

        // Step() calls this when the frame can be drawn. To save power, some frames are skipped, but none while a film plays.
        var showUnlessSkipped = () =>
        {
            var isShown = framePacing.Advance(world, hasFilm: painter.ShowsFilm);
            if (isShown) Show(world);
        };
        var clock = Stopwatch.StartNew();
        // Seconds by which the world is behind real time.
        var delay = 0.0;
        while (!world.IsExiting && HandleEvents(world))
        {
            KeepDisplayOn(world);
            // While the window is minimised, the world stands still.
            delay = isMinimised ? 0 : delay + clock.Elapsed.TotalSeconds;
            clock.Restart();
            if (delay < stepSeconds)
            {
                SDL_DelayNS((ulong)((stepSeconds - delay) * 1e9));
                continue;
            }

            delay = Math.Min(delay, MaxDelay);
            // If several steps are due, only the last one is drawn.
            while (delay >= stepSeconds * 2)
            {
                world.Step(stepSeconds);
                delay -= stepSeconds;
            }
            world.Step(stepSeconds, showUnlessSkipped);
            delay -= stepSeconds;
        }
        // The player sees at once that the app closes, although its last uploads may take a few seconds.
        SDL_HideWindow(handle);
        world.ShutDown();
    }

    /// <summary>Keeps the display on while somebody plays or watches.</summary>
    void KeepDisplayOn(World world)
    {
        if (painter.ShowsFilm) lastFilmTime = world.Time.RealNow;
        var lastUseTime = Math.Max(lastFilmTime, world.Input.LastNewActivityTime);
        var isUsed = world.Time.RealNow - lastUseTime < MaxUnusedSeconds;
        // SDL ignores a call that changes nothing, so this costs nothing in each frame.
        if (isUsed && !isMinimised) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    /// <summary>Sets the window's normal size, then maximises the window.</summary>
    void Maximise()
    {
        var display = SDL_GetDisplayForWindow(handle);
        SDL_Rect displayArea;
        SDL_GetDisplayUsableBounds(display, &displayArea);
        int width, height;
        SDL_GetWindowSize(handle, &width, &height);
        var fittingScale = MathF.Min(displayArea.w / (float)width, displayArea.h / (float)height);
        var maxScale = MaxDisplayFraction * fittingScale;

        // On a display whose content is enlarged, for example to 150 %, the window is larger too.
        var scale = MathF.Min(SDL_GetDisplayContentScale(display), maxScale);
        SDL_SetWindowSize(handle, (int)(width * scale), (int)(height * scale));
        SDL_SetWindowPosition(handle, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
        SDL_SetWindowMinimumSize(handle, 800, 360);
        SDL_MaximizeWindow(handle);
    }

    void ShowIcon(Art icon)
    {
        var png = icon.ToPng(IconSize);
        fixed (byte* data = png)
        {
            var stream = SDL_IOFromConstMem((nint)data, (nuint)png.Length);
            var surface = SDL_LoadPNG_IO(stream, closeio: true);
            SDL_SetWindowIcon(handle, surface);
            SDL_DestroySurface(surface);
        }
    }

    // ---- Running single frames, for tests and screenshots ----

    /// <summary>Resizes the window, as if the player dragged its edge.</summary>
    public void Resize(int width, int height)
    {
        if (Size == new Vector2(width, height)) return;
        SDL_SetWindowSize(handle, width, height);
        SDL_SyncWindow(handle);
        // Swap buffers once, so that the next frame has the new size.
        SDL_GL_SwapWindow(handle);
    }

    /// <summary>Runs one frame with a fixed time step.</summary>
    public void RunFrame(World world)
    {
        shownWorld = world;
        world.Step(FixedStepSeconds, showWorld);
    }

    /// <summary>Runs one frame with a fixed time step, and returns a screenshot of it.</summary>
    public Screenshot TakeScreenshot(World world)
    {
        Screenshot? screenshot = null;
        world.Step(FixedStepSeconds, () => screenshot = Show(world, isCaptured: true));
        return screenshot!;
    }

    /// <summary>
    /// Runs one frame, and returns a picture of a single object with a transparent background. Returns null if the object isn't visible.
    /// </summary>
    public Screenshot? TakePictureOf(Node subject)
    {
        var world = subject.World;
        RunFrame(world);
        var drawables = subject.GetAllInChildren<Drawable>();
        var onBlack = DrawOn(Color.Black);
        var onWhite = DrawOn(Color.White);
        return new Cutout(onBlack, onWhite).CreatePicture();

        Screenshot DrawOn(Color clearColor)
        {
            renderer.Draw(world, painter, Size, drawables.Contains, clearColor);
            return new Screenshot(Size);
        }
    }

    // ---- Drawing ----

    /// <summary>Draws a frame. Returns a screenshot of it if <paramref name="isCaptured"/> is true, otherwise null.</summary>
    Screenshot? Show(World world, bool isCaptured = false)
    {
        var size = Size;
        Measure(world, size);
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        renderer.Draw(world, painter, size);
        if (HasCrossfade) crossfade.Apply(world, size);
        // After the swap, the pixels can't be read any more.
        var screenshot = isCaptured ? new Screenshot(size) : null;
        SDL_GL_SwapWindow(handle);
        renderer.Preload(world, painter, hasTimeLimit: !isCaptured);
        TakeRequestedScreenshots(world, size);
        return screenshot;
    }

    /// <summary>Draws the frame again for each request, because a screenshot may leave out some drawables.</summary>
    void TakeRequestedScreenshots(World world, Vector2 size)
    {
        // A request that is added meanwhile belongs to the next frame.
        var requestCount = world.ScreenshotRequests.Count;
        for (var i = 0; i < requestCount; i++)
        {
            var (receive, filter) = world.ScreenshotRequests.Dequeue();
            renderer.Draw(world, painter, size, filter);
            receive(new Screenshot(size));
        }
    }

    /// <summary>Passes the sizes of the window and the display to the world, and adapts the update rate to the display.</summary>
    void Measure(World world, Vector2 windowSize)
    {
        world.SetWindowSize(windowSize);
        // A new world gets the size of the display immediately. After that, the player may move the window to another display.
        var isNewWorld = world != measuredWorld;
        if (!isNewWorld) framesShown++;
        var isCheckDue = framesShown % FramesBetweenDisplayChecks == 0;
        if (!isNewWorld && !isCheckDue) return;

        measuredWorld = world;
        var (name, pixels, widthInMillimetres) = DisplaySize.Of(handle);
        world.Ruler.SetDisplay(name, pixels, widthInMillimetres);
        stepSeconds = 1 / FindUpdateRate();
    }

    /// <summary>
    /// Returns how many updates per second fit the display. Each refresh shows a new picture, because moving objects would judder if some
    /// pictures stayed longer than others.
    /// </summary>
    double FindUpdateRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(handle));
        // The rate is 0 if the display doesn't report it.
        if (mode == null || mode->refresh_rate is < MinRefreshRate or > MaxRefreshRate) return World.UpdateRate;
        return mode->refresh_rate;
    }

    // ---- Input ----

    /// <summary>Passes input and window events to the world. Returns false when the player closes the window.</summary>
    public bool HandleEvents(World world)
    {
        SDL_Event next;
        while (SDL_PollEvent(&next))
        {
            if (next.Type == SDL_EventType.SDL_EVENT_QUIT) return false;
            events.Pass(next, world);
        }

        var flags = SDL_GetWindowFlags(handle);
        var hasFocusNow = flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS);
        if (isFocused != hasFocusNow)
        {
            isFocused = hasFocusNow;
            world.ReportFocus(isFocused);
        }
        var isMinimisedNow = flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);
        if (isMinimised != isMinimisedNow)
        {
            isMinimised = isMinimisedNow;
            world.ReportMinimised(isMinimised);
        }

        inputMethod.MoveTo(isFocused ? world.Input.FocusedField : null);
        HideRestingPointer(world);
        return true;
    }

    /// <summary>Hides the mouse pointer while the child only watches. It would lie in the middle of a film or an exercise.</summary>
    static void HideRestingPointer(World world)
    {
        var isResting = world.Time.RealNow - world.Input.LastNewActivityTime > SecondsUntilPointerHides;
        // SDL ignores a call that changes nothing.
        if (isResting && world.IsChildWatching) SDL_HideCursor();
        else SDL_ShowCursor();
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(handle);
        // SDL_Quit would also close the sound card, which may crash if the card disappears meanwhile.
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
