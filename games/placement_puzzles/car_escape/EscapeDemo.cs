namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The guide hand taps a car with a free path, and then the car that was blocked by the first one.</summary>
sealed class EscapeDemo : Demo
{
    static readonly Vector2 Car = new(130, 260);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#F5E3BF"));
        var isSecond = Repetition % 2 == 1;
        var distance = Ease.In(Math.Clamp((LoopProgress - 0.6f) / 0.3f, 0, 1)) * 700;
        if (!isSecond) Draw(painter, 2, new(90, 10 + distance), 0);
        Draw(painter, 1, new(-155 + (isSecond ? distance * 1.2f : 0), 10), -90);
        DrawHand(painter, isSecond ? new(-155, -20) : new(90, -20));
    }

    static void Draw(Painter painter, int color, Vector2 position, float angle)
    {
        painter.SetOrigin(position, angle);
        painter.Draw(Props.Cars[color], Rect.Around(default, Car));
        painter.SetOrigin(default);
    }
}
