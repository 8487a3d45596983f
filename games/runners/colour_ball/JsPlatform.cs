namespace Whale.Runners.ColourBall;

/// <summary>Despite its name, this is a gate across the track. It gives the ball its colour.</summary>
public sealed class JsPlatform : Component
{
    public Model platformRenderer;

    public Color platformColor
    {
        get => platformRenderer.Tint;
        set => platformRenderer.Tint = value;
    }
}
