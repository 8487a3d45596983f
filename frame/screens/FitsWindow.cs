namespace Whale.Frame;

/// <summary>Makes a page cover the whole window, whatever its shape, and scales it so that everything on it fits.</summary>
/// <param name="width">The page is at least this many points wide, and at least <see cref="Screen.Height"/> tall.</param>
sealed class FitsWindow(float width) : Component
{
    Vector2 window;

    protected override void OnEnable() => Fit();
    protected override void OnUpdate() => Fit();

    void Fit()
    {
        if (window == World.WindowSize) return;
        window = World.WindowSize;
        Node.Zoom = MathF.Min(window.X / width, window.Y / Screen.Height);
        Node.Get<Box>()!.Size = window / Node.Zoom;
    }
}
