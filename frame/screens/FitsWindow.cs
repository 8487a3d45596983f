namespace Whale.Frame;

/// <summary>Lets a page cover the window, whatever its shape, and measure it in points of its own.</summary>
/// <param name="width">So many of them lie side by side at least, and <see cref="Screen.Height"/> above each other.</param>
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
