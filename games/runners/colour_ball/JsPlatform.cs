namespace Whale.Runners.ColourBall;

/// <summary>A gate across the track. The ball takes its colour.</summary>
public sealed class JsPlatform : Component
{
    public Model platformRenderer;

    public Color platformColor
    {
        get;
        set => field = platformRenderer.Tint = value;
    }
}
