namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The guide hand taps a car with a free path, and then the car that was blocked by the first one.</summary>
sealed class EscapeDemo : Demo
{
    static readonly Vector2 CarSize = new(130, 260);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#F5E3BF"));
        var isFirstCarGone = Repetition % 2 == 1;
        var distance = Ease.In(Progress(from: PressStart, to: 0.8f)) * 700;
        if (!isFirstCarGone) DrawCar(painter, Props.Cars[2], new(90, 10 + distance), angle: 0);
        // The second car has further to go until it is out of the picture, so it drives faster.
        var secondCarX = -155 + (isFirstCarGone ? distance * 1.2f : 0);
        DrawCar(painter, Props.Cars[1], new(secondCarX, 10), angle: -90);
        DrawHand(painter, isFirstCarGone ? new(-155, -20) : new(90, -20));
    }

    static void DrawCar(Painter painter, Art car, Vector2 position, float angle)
    {
        painter.SetOrigin(position, angle);
        painter.Draw(car, Rect.Around(default, CarSize));
        painter.SetOrigin(default);
    }
}
