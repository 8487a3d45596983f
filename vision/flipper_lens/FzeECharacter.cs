using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>The E in the middle.</summary>
public sealed class FzeECharacter : Drawable
{
    /// <summary>The side on which it is open.</summary>
    public enum Direction { Up, Right, Down, Left }

    public Direction currentDirection;

    protected override void Draw(Painter painter) => painter.Draw(TumblingE.OpenTo((int)currentDirection), Area);
}
