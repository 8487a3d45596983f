namespace Whale.PlacementPuzzles.CarPark;

/// <summary>The guide hand taps a car with a free path. The car drives up, becomes a cannon and shoots the monster.</summary>
sealed class CannonDemo : Demo
{
    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#7D8FB0"));
        var progress = Ease.Smooth(Math.Clamp((LoopProgress - 0.55f) / 0.15f, 0, 1));
        var shot = Math.Clamp((LoopProgress - 0.75f) / 0.1f, 0, 1);
        var (car, monster) = (new Vector2(0, -110 + 200 * progress), new Vector2(280 - 60 * LoopProgress, 100));
        for (var i = -2; i <= 2; i++)
            if (i != 0) DrawCar(painter, Math.Abs(i) % 2 + 1, new(i * 115, -110), i > 0 ? 90 : -90);
        painter.RoundedRect(Rect.Around(new(0, 90), new(120)), 24, Theme.White.WithAlpha(0.5f));
        if (progress < 1) DrawCar(painter, 0, car, 0);
        else
        {
            painter.SetOrigin(car, -90);
            painter.Draw(Props.Cannons[0], Rect.Around(default, new(115)));
            painter.SetOrigin(default);
        }
        if (shot is > 0 and < 1) painter.Draw(Props.Ball, Rect.Around(Vector2.Lerp(car, monster, shot), new(34)));
        painter.Draw(Art.Emoji(shot < 1 ? "alien-monster" : "collision"), Rect.Around(monster, new(125)));
        DrawHand(painter, new(0, -120));
    }

    static void DrawCar(Painter painter, int color, Vector2 position, float angle)
    {
        painter.SetOrigin(position, angle);
        painter.Draw(Props.Cars[color], Rect.Around(default, new(112)));
        painter.SetOrigin(default);
    }
}
