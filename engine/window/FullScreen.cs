using Raylib_cs;

namespace Whale.Engine;

/// <summary>Lays the window over the whole display that it is on. A maximised one leaves room for the desktop's panels.</summary>
sealed class FullScreen
{
    bool isOn;
    bool wasMaximised;
    Vector2 placeBefore;
    (int Width, int Height) sizeBefore;

    public void Switch()
    {
        isOn = !isOn;
        if (OperatingSystem.IsLinux()) AskDesktop();
        else CoverDesktop();
    }

    /// <summary>GNOME takes any window as large as the display for full screen, so it has to hear when that is over.</summary>
    void AskDesktop()
    {
        if (isOn)
        {
            (placeBefore, sizeBefore) = (Raylib.GetWindowPosition(), (Raylib.GetScreenWidth(), Raylib.GetScreenHeight()));
            var monitor = Raylib.GetCurrentMonitor();
            Raylib.SetWindowSize(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor)); // Else the display would take on the window's size.
        }
        Raylib.ToggleFullscreen();
        if (isOn) return;
        Raylib.SetWindowSize(sizeBefore.Width, sizeBefore.Height);
        Raylib.SetWindowPosition((int)placeBefore.X, (int)placeBefore.Y);
    }

    void CoverDesktop()
    {
        if (isOn) wasMaximised = Raylib.IsWindowMaximized();
        if (isOn && wasMaximised) Raylib.RestoreWindow();
        Raylib.ToggleBorderlessWindowed();
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow); // Else no other window could be seen over it.
        if (!isOn && wasMaximised) Raylib.MaximizeWindow();
    }
}
