using System.Diagnostics;
using Raylib_cs;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>The app's window: shows a world, and hands it what the player does. A process has one.</summary>
public sealed class Window : IDisposable
{
    /// <summary>After a longer stall the world goes on from where it was, instead of running after the clock.</summary>
    const int MostStepsAtOnce = 6;

    /// <summary>The window looks often at the mouse, so that its way is known well.</summary>
    const double LongestNap = 0.002;

    /// <summary>How often it is seen to which display the window is on: about every two seconds.</summary>
    const int FramesOnDisplay = 120;

    const int IconSize = 64;

    readonly Presses presses = new();
    readonly List<KeyboardKey> typed = [];
    readonly Stage stage = new();
    readonly Pace pace = new();
    readonly FullScreen fullScreen = new();
    readonly Painter painter;
    readonly Action show;
    World? shown;
    World? measured;
    int framesShown;
    bool isFocused = true;
    bool isMinimised;
    bool isWriting = true; // Windows begins so.

    /// <param name="log">Gets what goes wrong with it; the terminal does, if there is none.</param>
    public Window(string title, int width, int height, Log? log = null)
    {
        Heap.KeepPicturesApart();
        Complaints.Hear(title, log);
        var flags = ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint;
        Raylib.SetConfigFlags(OperatingSystem.IsMacOS() ? flags | ConfigFlags.HighDpiWindow : flags);
        // Without a display, opening a window would end the process. A display may start anew when nobody has it open any more.
        var display = OperatingSystem.IsLinux() ? X11.Open(0) : 0;
        if (OperatingSystem.IsLinux() && !X11.CanShow(display)) Complaints.GiveUp();
        Raylib.InitWindow(width, height, title);
        if (display != 0) _ = X11.Close(display);
        if (OperatingSystem.IsWindows()) Win32.FeelFingers(Handle);
        Raylib.SetExitKey(KeyboardKey.Null);
        Raylib.SetWindowMinSize(800, 360);
        painter = new Painter();
        show = () => Show(shown!);
    }

    /// <summary>What the desktop shows for the app. It comes after the first picture.</summary>
    public Art? Icon { get; init; }

    static unsafe nint Handle => (nint)Raylib.GetWindowHandle();

    /// <summary>In pixels.</summary>
    static Vector2 Size => new(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>Plays the world in real time and lets it be heard, until it is over or the window is closed.</summary>
    public void Run(World world)
    {
        using var speaker = new Speaker(world.Sound);
        using var wakefulness = new Wakefulness();
        if (!OperatingSystem.IsMacOS()) FitDisplay();
        Raylib.MaximizeWindow();
        Measure(world, Size);
        Frame(world);
        world.Log.Info($"[Window] The first picture came after {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.00} s.");
        if (Icon != null) ShowIcon(Icon);
        var showWhatIsDue = () =>
        {
            if (pace.IsDue(world, painter.HasFilm)) Show(world);
            else Raylib.PollInputEvents();
        };
        var clock = Stopwatch.StartNew();
        var behind = 0.0;
        while (!world.IsOver && !Raylib.WindowShouldClose())
        {
            var step = 1.0 / world.UpdateRate;
            behind += clock.Elapsed.TotalSeconds;
            clock.Restart();
            Attend(world);
            if (behind < step || isMinimised)
            {
                if (isMinimised) behind = 0;
                // Whole milliseconds, rounded up: the last one would be spent looking at the clock.
                Thread.Sleep((int)Math.Ceiling(Math.Min(step - behind, isFocused ? LongestNap : step) * 1000));
                Raylib.PollInputEvents();
                continue;
            }
            if (behind > step * MostStepsAtOnce) behind = step;
            for (; behind >= step * 2; behind -= step) world.Step(step);
            world.Step(step, showWhatIsDue);
            behind -= step;
        }
        world.Quit();
    }

    /// <summary>Makes the window as large on a dense display as on others, and smaller where there is no room. A Mac does so itself.</summary>
    static void FitDisplay()
    {
        var monitor = Raylib.GetCurrentMonitor();
        var display = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
        var size = new Vector2(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var room = display * 0.9f / size;
        var scale = MathF.Min(Raylib.GetWindowScaleDPI().X, MathF.Min(room.X, room.Y));
        if (scale == 1) return;
        size *= scale;
        var corner = Raylib.GetMonitorPosition(monitor) + (display - size) / 2;
        Raylib.SetWindowSize((int)size.X, (int)size.Y);
        Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
    }

    static void ShowIcon(Art icon)
    {
        var image = Raylib.LoadImageFromMemory(".png", icon.ToPng(IconSize));
        Raylib.SetWindowIcon(image);
        Raylib.UnloadImage(image);
    }

    /// <summary>Gives the window another size, as a player does who pulls at its edge.</summary>
    public void Resize(int width, int height)
    {
        if ((Raylib.GetRenderWidth(), Raylib.GetRenderHeight()) == (width, height)) return;
        Raylib.SetWindowSize(width, height);
        while ((Raylib.GetRenderWidth(), Raylib.GetRenderHeight()) != (width, height)) Raylib.PollInputEvents();
        // The first picture still has the old size.
        Raylib.BeginDrawing();
        Raylib.EndDrawing();
    }

    /// <summary>Plays one frame on a fixed clock.</summary>
    public void Frame(World world)
    {
        shown = world;
        world.Step(1.0 / world.UpdateRate, show);
    }

    /// <summary>Plays one frame on a fixed clock, and keeps what the window shows of it.</summary>
    public Photo Photograph(World world)
    {
        Photo? photo = null;
        world.Step(1.0 / world.UpdateRate, () => photo = Show(world, isPhotographed: true));
        return photo!;
    }

    Photo? Show(World world, bool isPhotographed = false)
    {
        var window = Size;
        Measure(world, window);
        Raylib.BeginDrawing();
        stage.Draw(world, painter, window);
        var photo = isPhotographed ? new Photo() : null;
        Raylib.EndDrawing();
        stage.Prepare(world, painter);
        for (var wishes = world.PhotoWishes.Count; wishes > 0; wishes--) Grant(world.PhotoWishes.Dequeue());
        return photo;

        // Draws the frame again and doesn't show it: there may be less on the photo than in the window, which may have another size by now.
        void Grant((Action<Photo> Take, Predicate<Drawable>? IsSeen) wish)
        {
            stage.Draw(world, painter, Size, wish.IsSeen);
            wish.Take(new());
        }
    }

    /// <summary>Tells the world how large all is that it shows.</summary>
    void Measure(World world, Vector2 window)
    {
        world.ShowIn(window);
        if (world == measured && ++framesShown % FramesOnDisplay != 0) return;
        measured = world;
        var monitor = Raylib.GetCurrentMonitor();
        var density = window.X / Raylib.GetScreenWidth();
        var pixels = new Vector2(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)) * density;
        world.Ruler.Read(Raylib.GetMonitorName_(monitor), pixels, Raylib.GetMonitorPhysicalWidth(monitor));
    }

    /// <summary>Tells the world what the player and the desktop did since the last frame.</summary>
    void Attend(World world)
    {
        Tell(world.Focus, ref isFocused, Raylib.IsWindowFocused());
        Tell(world.Pause, ref isMinimised, Raylib.IsWindowMinimized());

        var input = world.Input;
        if (OperatingSystem.IsWindows()) Tell(isNow => Win32.WriteWords(Handle, isNow), ref isWriting, input.IsWriting);
        var missed = presses.Missed(Raylib.IsMouseButtonPressed(MouseButton.Left));
        for (; missed > 0 && Raylib.IsCursorOnScreen(); missed--)
        {
            input.Release();
            input.Press();
            if (Raylib.IsMouseButtonUp(MouseButton.Left)) input.Release();
        }
        var density = Raylib.GetRenderWidth() / (float)Raylib.GetScreenWidth();
        input.MovePointer(world.PointUnder(Raylib.GetMousePosition() * density));
        if (Raylib.IsMouseButtonPressed(MouseButton.Left)) input.Press();
        if (Raylib.IsMouseButtonReleased(MouseButton.Left)) input.Release();
        if (Raylib.IsMouseButtonPressed(MouseButton.Right)) input.Press(Key.RightButton);
        if (Raylib.IsMouseButtonReleased(MouseButton.Right)) input.Release(Key.RightButton);
        if (Raylib.GetMouseWheelMove() is var notches and not 0) input.TurnWheel(notches);
        typed.Clear();
        while (Raylib.GetKeyPressed() is var code and > 0) typed.Add((KeyboardKey)code);
        foreach (var (key, code) in Keys.All)
        {
            if (Raylib.IsKeyReleased(code)) input.Release(key);
            foreach (var one in typed)
            {
                if (one != code) continue;
                input.Release(key);
                input.Press(key);
            }
            if (typed.Contains(code) && Raylib.IsKeyUp(code)) input.Release(key);
        }
        if (typed.Contains(KeyboardKey.F11)) fullScreen.Switch();
        if (input.IsHeld(Key.Control) && typed.Contains(KeyboardKey.V)) input.Type(Raylib.GetClipboardText_());
        while (Raylib.GetCharPressed() is var letter and > 0) input.Type(char.ConvertFromUtf32(letter));
    }

    static void Tell(Action<bool> notice, ref bool known, bool now)
    {
        if (known == now) return;
        known = now;
        notice(now);
    }

    public void Dispose()
    {
        presses.Dispose();
        Raylib.CloseWindow();
    }
}
