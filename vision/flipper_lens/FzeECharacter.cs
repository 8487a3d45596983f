using Whale.Vision.Optotypes;

namespace Whale.Vision.FlipperLens;

/// <summary>A letter E, as on an eye chart. It has the same physical size on every display.</summary>
public sealed class FzeECharacter : Drawable
{
    /// <summary>The side on which the letter E is open. <see cref="TumblingE"/> counts the sides in the same order.</summary>
    public enum Direction { Up, Right, Down, Left }

    /// <summary>The open side of the letter.</summary>
    public Direction currentDirection;

    /// <summary>Height of the letter E in millimetres.</summary>
    public float Height { get; set; }

    protected override void Draw(Painter painter) =>
        TumblingE.Draw(painter, (int)currentDirection, Area.Center, Ruler.FromMillimetres(Height));
}
