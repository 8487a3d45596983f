namespace Whale.LinePuzzles.DotLines;

/// <summary>The face of a dot. Its eyes follow the finger.</summary>
sealed class Face : Drawable
{
    /// <summary>Largest offset of a pupil from its resting position, as a fraction of the face's width.</summary>
    const float MaxPupilOffset = 0.055f;

    protected override void Draw(Painter painter)
    {
        var directionToFinger = Steering.GazeDirection(this);
        Draw(painter, Area, directionToFinger);
    }

    /// <param name="gaze">Direction in which the face looks. Its length is at most 1, and 0 if the face looks straight ahead.</param>
    public static void Draw(Painter painter, Rect area, Vector2 gaze)
    {
        painter.Draw(Props.Face, area);
        DrawPupil(new(-0.18f, 0.1f));
        DrawPupil(new(0.18f, 0.1f));

        void DrawPupil(Vector2 restingOffset)
        {
            var width = area.Size.X;
            var position = area.Center + (restingOffset + gaze * MaxPupilOffset) * width;
            painter.Circle(position, width * 0.17f, Theme.Ink);
        }
    }
}
