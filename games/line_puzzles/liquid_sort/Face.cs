namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The face on a tube. It is small, so that all colours stay visible.</summary>
static class Face
{
    const float EyeDiameter = 0.36f;
    const float OutlineDiameter = EyeDiameter + 0.08f;
    const float ShutEyeHeight = 0.1f;

    /// <summary>Vertical position of the eyes. The bottom of the tube is at 0.</summary>
    const float EyesY = 1.5f;

    const float MouthY = EyesY - 0.4f;

    /// <param name="gaze">Direction in which the eyes look, with a length of at most 1.</param>
    /// <param name="isGlad">Whether the face laughs instead of smiling.</param>
    /// <param name="isBlinking">Whether the eyes are shut.</param>
    public static void Draw(Painter painter, Vector2 gaze, bool isGlad, bool isBlinking = false, float scale = 1)
    {
        DrawEye(-0.27f);
        DrawEye(0.27f);
        var mouth = Rect.Around(new Vector2(0, MouthY) * scale, new(0.5f * scale, 0.3f * scale));
        painter.Draw(isGlad ? Props.Laugh : Props.Smile, mouth);

        void DrawEye(float x)
        {
            var position = new Vector2(x, EyesY) * scale;
            var outlineSize = new Vector2(OutlineDiameter, isBlinking ? ShutEyeHeight : OutlineDiameter) * scale;
            // The radius is larger than necessary, so that the ends are always round: an open eye is a circle, and a shut one a thin line.
            painter.RoundedRect(Rect.Around(position, outlineSize), EyeDiameter * scale, Theme.Ink);
            if (isBlinking) return;
            painter.Circle(position, EyeDiameter * scale, Theme.White);
            painter.Circle(position + gaze * 0.07f * scale, EyeDiameter * 0.55f * scale, Theme.Ink);
        }
    }
}
