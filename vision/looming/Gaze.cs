namespace Whale.Vision.Looming;

/// <summary>Shows the child where to look, with dots that run from a face to the middle of the screen.</summary>
sealed class Gaze : Demo
{
    const int Dots = 8;
    const float DotSize = 16;

    /// <summary>Distance from the middle of the screen at which the line of dots ends.</summary>
    const float Gap = 60;

    /// <summary>Dots run from this face to the middle of the screen. If the face is null, the dots start at the left edge.</summary>
    public Node? Face { get; init; }

    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var from = Face ? Face.LocalPosition2D : new(Area.Min.X, 0);
        var to = Vector2.Normalize(from) * Gap;
        for (var i = 0; i < Dots; i++)
        {
            var progress = (i + LoopProgress * 4 % 1) / Dots;
            painter.Circle(Vector2.Lerp(from, to, progress), DotSize, Theme.White.WithAlpha(MathF.Min(1, (1 - progress) * Dots)));
        }
    }
}
