namespace Whale.Frame;

/// <summary>Makes a page cover the whole window at any aspect ratio, and scales the page so that everything on it fits.</summary>
/// <param name="minWidth">Minimum width of the page in points. Its minimum height is <see cref="Screen.Height"/>.</param>
sealed class FitsWindow(float minWidth) : Component
{
    Vector2 windowSize;

    protected override void OnEnable() => FitToWindow();
    protected override void OnUpdate() => FitToWindow();

    void FitToWindow()
    {
        if (windowSize == World.WindowSize) return;
        windowSize = World.WindowSize;
        var scale = MathF.Min(windowSize.X / minWidth, windowSize.Y / Screen.Height);
        Node.UniformScale = scale;
        Node.Get<Box>()!.Size = windowSize / scale;
    }
}
