namespace Whale.Vision.Looming;

/// <summary>Dots that run from a face to the middle of the screen, and so show the child where to look.</summary>
sealed class GazeDots : Demo
{
    const int DotCount = 8;
    const float DotSize = 16;

    /// <summary>Distance from the middle of the screen at which the line of dots ends.</summary>
    const float GapAroundMiddle = 60;

    /// <summary>
    /// The face from which the dots run. If it is null, the dots start at the left edge, for a preview with a face beside it.
    /// </summary>
    public Node? Face { get; init; }

    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        var start = Face ? Face.LocalPosition2D : new(Area.Min.X, 0);
        var end = Vector2.Normalize(start) * GapAroundMiddle;
        // Each dot moves on to the position of the next one, four times in each loop of the demo.
        var dotProgress = LoopProgress * 4 % 1;
        for (var i = 0; i < DotCount; i++)
        {
            var progress = (i + dotProgress) / DotCount;
            var stepsToEnd = (1 - progress) * DotCount;
            var alpha = MathF.Min(1, stepsToEnd); // The last dot fades out during its last step.
            painter.Circle(Vector2.Lerp(start, end, progress), DotSize, Theme.White.WithAlpha(alpha));
        }
    }
}
