namespace Whale.Frame;

/// <summary>Arranges a page for the height of the window, and anew when it changes.</summary>
/// <param name="arrange">Gets what <see cref="HigherBy"/> says.</param>
sealed class FitsWindow(Action<float> arrange) : Component
{
    float? higherBy;

    /// <summary>By how many points the window is higher than the screen, as most are.</summary>
    public static float HigherBy(World world) => MathF.Max(0, world.WindowSize.Y - Screen.Height);

    protected override void OnEnable() => Fit();
    protected override void OnUpdate() => Fit();

    void Fit()
    {
        var now = HigherBy(World);
        if (now == higherBy) return;
        higherBy = now;
        arrange(now);
    }
}
