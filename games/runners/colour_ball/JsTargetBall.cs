namespace Whale.Runners.ColourBall;

/// <summary>A ball on the track, which the player's ball may hit only if both have the same colour.</summary>
public sealed class JsTargetBall : Component
{
    public Model ballRenderer;

    public Color ballColor
    {
        get => ballRenderer.Tint;
        set => ballRenderer.Tint = value;
    }
}
