namespace Whale.Vision.Looming;

/// <summary>Dots that run from the face beside the example to its middle, where the child is to look. There is nothing to tap.</summary>
sealed class Gaze : Example
{
    const int Dots = 8;
    const float DotSize = 16;

    /// <summary>From the middle to the last dot.</summary>
    const float Gap = 60;

    public override bool ComesBack => false;

    protected override void Draw(Painter painter)
    {
        var (from, to) = (Area.Min.X, Area.Middle.X - Gap);
        for (var i = 0; i < Dots; i++)
        {
            var way = (i + Moment * 4 % 1) / Dots;
            painter.Disc(new Vector2(float.Lerp(from, to, way), Area.Middle.Y), DotSize, Theme.White.WithAlpha(MathF.Min(1, (1 - way) * Dots)));
        }
    }
}
