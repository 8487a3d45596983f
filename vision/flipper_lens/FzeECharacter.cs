using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>The E in the middle.</summary>
public sealed class FzeECharacter : Drawable
{
    /// <summary>The side on which it is open.</summary>
    public enum Direction { Up, Right, Down, Left }

    public Direction currentDirection;

    /// <summary>Each of its strokes is the same whole number of pixels wide.</summary>
    protected override void Draw(Painter painter)
    {
        var stroke = MathF.Max(1, MathF.Round(Size.Y * painter.Scale / 5));
        TumblingE.Draw(painter, (int)currentDirection, Area.Middle, stroke * 5 / painter.Scale);
    }
}
