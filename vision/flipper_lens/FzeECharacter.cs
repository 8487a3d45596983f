using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>The E in the middle, equally large on any display.</summary>
public sealed class FzeECharacter : Drawable
{
    /// <summary>The side on which it is open.</summary>
    public enum Direction { Up, Right, Down, Left }

    public Direction currentDirection;

    /// <summary>In millimetres.</summary>
    public float Height { get; set; }

    protected override void Draw(Painter painter) =>
        TumblingE.Draw(painter, (int)currentDirection, Area.Center, Ruler.Points(Height));
}
