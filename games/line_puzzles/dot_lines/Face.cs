namespace Whale.LinePuzzles.DotLines;

/// <summary>Of a dot. It looks at the finger, which may be on its way to it.</summary>
sealed class Face : Drawable
{
    /// <summary>How far a pupil goes aside, in sizes of the face.</summary>
    const float Reach = 0.055f;

    /// <summary>So many screen points away from the finger it looks all the way aside.</summary>
    const float Far = 200;

    Vector2 gaze;

    protected override void OnUpdate()
    {
        var way = Input.Pointer - World.Pointer.OnScreen(Node);
        gaze = way / MathF.Max(way.Length(), Far);
    }

    protected override void Draw(Painter painter) => Draw(painter, Area, gaze);

    public static void Draw(Painter painter, Rect place, Vector2 gaze)
    {
        painter.Draw(Props.Face, place);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            painter.Disc(place.Middle + (new Vector2(side * 0.18f, 0.1f) + gaze * Reach) * place.Size.X, place.Size.X * 0.17f, Theme.Ink);
    }
}
