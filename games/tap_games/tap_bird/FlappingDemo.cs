namespace Whale.TapGames.TapBird;

/// <summary>The bird sinks, the guide hand taps, and the bird flies up and through the gap.</summary>
sealed class FlappingDemo : Demo
{
    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        var pencil = 420 - 700 * Moment;
        painter.Draw(Props.Pencils[0], Rect.Around(new(pencil, -265), new(90, 480)));
        painter.MoveTo(new(pencil, 365), 180);
        painter.Draw(Props.Pencils[0], Rect.Around(default, new(90, 480)));
        var height = Moment < 0.45f ? 60 - 130 * Moment * Moment * 5 : -72 + 150 * Ease.Out(MathF.Min(1, (Moment - 0.45f) * 3));
        painter.MoveTo(new(-130, height), Moment < 0.45f ? -15 : 12);
        painter.Draw(Props.Bird, Rect.Around(default, new(120, 103)));
        painter.Draw(Props.Wing, Rect.Around(new(-20, IsTapping ? -16 : 6), new(64, 48)));
        painter.MoveTo(default);
        DrawHand(painter, new(250, -60));
    }
}
