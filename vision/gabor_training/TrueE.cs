using Whale.Vision.Optotypes;
using static Whale.Vision.GaborTraining.zyzzVisionTest;

namespace Whale.Vision.GaborTraining;

/// <summary>The E of the test, so large on any display that it shows how sharply somebody sees.</summary>
public sealed class TrueE : Drawable
{
    public EDirection Direction { get; set; }

    /// <summary>In millimetres.</summary>
    public float Height { get; set; }

    protected override void Draw(Painter painter)
    {
        if (Height > 0) TumblingE.Draw(painter, SideOf(Direction), Area.Center, Ruler.Points(Height));
    }

    static int SideOf(EDirection direction) => direction switch
    {
        EDirection.Up => 0,
        EDirection.Right => 1,
        EDirection.Down => 2,
        _ => 3,
    };
}
