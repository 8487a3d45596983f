namespace Whale.TapGames.TapBird;

/// <summary>The bird sinks, the guide hand taps, and the bird flies up and through the gap.</summary>
sealed class FlappingDemo : Demo
{
    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        DrawPencils(painter);
        DrawBird(painter);
        DrawHand(painter, new(250, -60));
    }

    /// <summary>Draws two pencils that move past the bird, one from below and one from above.</summary>
    void DrawPencils(Painter painter)
    {
        var x = 420 - 700 * LoopProgress;
        painter.Draw(Props.Pencils[0], Rect.Around(new(x, -265), new(90, 480)));
        painter.SetOrigin(new(x, 365), angle: 180);
        painter.Draw(Props.Pencils[0], Rect.Around(default, new(90, 480)));
        painter.SetOrigin(default);
    }

    void DrawBird(Painter painter)
    {
        const float lowestY = -72; // where the bird is when the hand taps
        const float gapY = 50; // the middle between the two pencils
        // The bird sinks faster and faster until the hand taps, then it climbs.
        var isSinking = LoopProgress < PressStart;
        var sinkProgress = Progress(0, PressStart);
        var y = isSinking
            ? float.Lerp(60, lowestY, sinkProgress * sinkProgress)
            : float.Lerp(lowestY, gapY, Ease.Out(MathF.Min(1, (LoopProgress - PressStart) * 3)));
        painter.SetOrigin(new(-130, y), isSinking ? -15 : 12);
        painter.Draw(Props.Bird, Rect.Around(default, new(120, 103)));
        painter.Draw(Props.Wing, Rect.Around(new(-20, IsPressing ? -16 : 6), new(64, 48)));
        painter.SetOrigin(default);
    }
}
