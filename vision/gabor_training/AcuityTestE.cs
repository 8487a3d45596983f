using Whale.Vision.Optotypes;
using EDirection = Whale.Vision.GaborTraining.zyzzVisionTest.EDirection;

namespace Whale.Vision.GaborTraining;

/// <summary>The letter E of the acuity test, which has the same physical size on any display.</summary>
public sealed class AcuityTestE : Drawable
{
    /// <summary>The open side of the letter E.</summary>
    public EDirection Direction { get; set; }

    /// <summary>Height of the letter E in millimetres. Nothing is drawn while it is 0, before the test.</summary>
    public float Height { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Height > 0) TumblingE.Draw(painter, SideOf(Direction), Area.Center, Ruler.FromMillimetres(Height));
    }

    /// <summary>Returns the number of a side, counted clockwise from the top.</summary>
    static int SideOf(EDirection direction) => direction switch
    {
        EDirection.Up => 0,
        EDirection.Right => 1,
        EDirection.Down => 2,
        _ => 3,
    };
}
