namespace Whale.LinePuzzles.LiquidSort;

/// <summary>The face on a tube. It is small, so that all colours stay visible.</summary>
static class Face
{
    const float Eye = 0.36f, Height = 1.5f;

    /// <param name="gaze">Direction in which the eyes look, with a length of at most 1.</param>
    /// <param name="isGlad">Whether the face laughs instead of smiling.</param>
    /// <param name="isBlinking">Whether the eyes are shut.</param>
    public static void Draw(Painter painter, Vector2 gaze, bool isGlad, bool isBlinking = false, float scale = 1)
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            var eye = new Vector2(side * 0.27f, Height) * scale;
            painter.RoundedRect(Rect.Around(eye, new Vector2(Eye + 0.08f, isBlinking ? 0.1f : Eye + 0.08f) * scale), Eye * scale, Theme.Ink);
            if (isBlinking) continue;
            painter.Circle(eye, Eye * scale, Theme.White);
            painter.Circle(eye + gaze * 0.07f * scale, Eye * 0.55f * scale, Theme.Ink);
        }
        painter.Draw(isGlad ? Props.Laugh : Props.Smile, Rect.Around(new Vector2(0, Height - 0.4f) * scale, new(0.5f * scale, 0.3f * scale)));
    }
}
