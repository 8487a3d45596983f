namespace Whale.Runners.ColourBall;

/// <summary>One of the three balls in a row.</summary>
public sealed class JsTargetBall : Component
{
    public Model ballRenderer;

    public Color ballColor
    {
        get;
        set => field = ballRenderer.Tint = value;
    }
}
