namespace Whale.Frame;

/// <summary>Makes a page cover the whole window at any aspect ratio, and scales the page so that everything on it fits.</summary>
/// <param name="width">Minimum width of the page in points. Its minimum height is <see cref="Screen.Height"/>.</param>
sealed class FitsWindow(float width) : Component
{
    Vector2 window;

    protected override void OnEnable() => Fit();
    protected override void OnUpdate() => Fit();

    void Fit()
    {
        if (window == World.WindowSize) return;
        window = World.WindowSize;
        Node.UniformScale = MathF.Min(window.X / width, window.Y / Screen.Height);
        Node.Get<Box>()!.Size = window / Node.UniformScale;
    }
}
