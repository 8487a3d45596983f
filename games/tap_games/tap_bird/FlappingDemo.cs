namespace Whale.TapGames.TapBird;

/// <summary>The bird sinks, the guide hand taps, and the bird flies up and through the gap.</summary>
sealed class FlappingDemo : Demo
{
    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var pencil = 420 - 700 * LoopProgress;
        painter.Draw(Props.Pencils[0], Rect.Around(new(pencil, -265), new(90, 480)));
        painter.SetOrigin(new(pencil, 365), 180);
        painter.Draw(Props.Pencils[0], Rect.Around(default, new(90, 480)));
        var height = LoopProgress < 0.45f ? 60 - 130 * LoopProgress * LoopProgress * 5 : -72 + 150 * Ease.Out(MathF.Min(1, (LoopProgress - 0.45f) * 3));
        painter.SetOrigin(new(-130, height), LoopProgress < 0.45f ? -15 : 12);
        painter.Draw(Props.Bird, Rect.Around(default, new(120, 103)));
        painter.Draw(Props.Wing, Rect.Around(new(-20, IsTapping ? -16 : 6), new(64, 48)));
        painter.SetOrigin(default);
        DrawHand(painter, new(250, -60));
    }
}
