namespace Whale.LinePuzzles.DotLines;

/// <summary>The face of a dot. Its eyes follow the finger.</summary>
public sealed class Face : Drawable
{
    /// <summary>Largest offset of a pupil from its resting position, as a fraction of the face's width.</summary>
    const float MaxPupilOffset = 0.055f;

    public bool HasOneEye;

    protected override void Draw(Painter painter)
    {
        var directionToFinger = Steering.GazeDirection(this);
        Draw(painter, Area, directionToFinger, HasOneEye);
    }

    /// <param name="gaze">Direction in which the face looks. Its length is at most 1, and 0 if the face looks straight ahead.</param>
    public static void Draw(Painter painter, Rect area, Vector2 gaze, bool hasOneEye = false)
    {
        painter.Draw(hasOneEye ? Props.OneEyedFace : Props.Face, area);
        if (hasOneEye)
        {
            DrawPupil(new(0, 0.13f), diameter: 0.25f);
            return;
        }
        DrawPupil(new(-0.18f, 0.1f), diameter: 0.17f);
        DrawPupil(new(0.18f, 0.1f), diameter: 0.17f);

        void DrawPupil(Vector2 restingOffset, float diameter)
        {
            var width = area.Size.X;
            var position = area.Center + (restingOffset + gaze * MaxPupilOffset) * width;
            painter.Circle(position, width * diameter, Theme.Ink);
        }
    }
}
