namespace Whale.Vision.RedBlue;

/// <summary>A hand that taps what it lies on, once each time it comes into view.</summary>
sealed class TapHint : Example
{
    /// <summary>The hand is larger than what it lies on.</summary>
    protected override void OnCreate() { }

    protected override void Draw(Painter painter)
    {
        if (Round == 0) DrawHand(painter, Area.Middle);
    }
}
