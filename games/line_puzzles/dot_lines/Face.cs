namespace Whale.LinePuzzles.DotLines;

/// <summary>The face of a dot. Its eyes follow the finger.</summary>
sealed class Face : Drawable
{
    /// <summary>Largest offset of a pupil from its resting position, as a fraction of the face's width.</summary>
    const float Reach = 0.055f;

    protected override void Draw(Painter painter) => Draw(painter, Area, Steering.Gaze(this));

    public static void Draw(Painter painter, Rect area, Vector2 gaze)
    {
        painter.Draw(Props.Face, area);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            painter.Circle(area.Center + (new Vector2(side * 0.18f, 0.1f) + gaze * Reach) * area.Size.X, area.Size.X * 0.17f, Theme.Ink);
    }
}
