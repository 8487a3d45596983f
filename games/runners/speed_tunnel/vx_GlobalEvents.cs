namespace Whale.Runners.SpeedTunnel;

/// <summary>What the parts of the game tell each other.</summary>
public static class vx_GlobalEvents
{
    public readonly record struct OnStartPlay;
    public readonly record struct OnFailGame;

    /// <param name="Point">Stars collected in this run. It begins with 0.</param>
    public readonly record struct OnPoint(int Point);

    public readonly record struct OnChangeSide(LevelSides Side, bool byFlip);

    /// <param name="Duration">In real seconds.</param>
    public readonly record struct OnSlowMotion(float Duration);

    public readonly record struct OnNewHighScore;
}
