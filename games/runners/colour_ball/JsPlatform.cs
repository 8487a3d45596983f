namespace Whale.Runners.ColourBall;

/// <summary>A gate across the track that gives the ball its colour.</summary>
public sealed class JsPlatform : Component
{
    public Model platformRenderer;

    public Color platformColor
    {
        get => platformRenderer.Tint;
        set => platformRenderer.Tint = value;
    }
}
