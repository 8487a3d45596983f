namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The hand taps the car that has a free way, and then the one that it was in the way of.</summary>
sealed class EscapeExample : Example
{
    static readonly Vector2 Car = new(90, 180);

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#F5E3BF"));
        var isSecond = Round % 2 == 1;
        var way = Ease.In(Math.Clamp((Moment - 0.6f) / 0.3f, 0, 1)) * 700;
        if (!isSecond) Draw(painter, 2, new(60, 20 + way), 0);
        Draw(painter, 1, new(-110 + (isSecond ? way * 1.2f : 0), 20), -90);
        DrawHand(painter, isSecond ? new(-110, 0) : new(60, 0));
    }

    static void Draw(Painter painter, int color, Vector2 place, float angle)
    {
        painter.MoveTo(place, angle);
        painter.Draw(Props.Cars[color], Rect.Around(default, Car));
        painter.MoveTo(default);
    }
}
