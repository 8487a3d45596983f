namespace Whale.TapGames.TruckCatch;

/// <summary>The guide hand presses while the cab passes the funnel. When the balls have fallen, the trailer is there.</summary>
sealed class TruckDemo : Demo
{
    const float BallSize = 42;

    protected override float PressSeconds => 0.3f;

    protected override void Draw(Painter painter)
    {
        DrawLandscape(painter, Color.Hex("#BDEBFF"), Color.Hex("#5E6E8C"), groundY: -150);
        DrawFallingBalls(painter);
        DrawTruck(painter, new(float.Lerp(-870, 630, LoopProgress), -110));
        DrawPile(painter);
        painter.Draw(Props.Funnel, Rect.Around(new(0, 120), new(300, 150)));
        DrawHand(painter, new(260, 20));
    }

    /// <summary>Draws five balls that fall one after another when the hand has begun to press.</summary>
    void DrawFallingBalls(Painter painter)
    {
        for (var i = 0; i < 5; i++)
        {
            // Each ball falls a little later than the previous one.
            var start = PressStart + i * 0.015f;
            var fallProgress = Progress(start, start + 0.12f);
            if (fallProgress is 0 or 1) continue;
            var x = i % 2 == 0 ? -10 : 10;
            var y = float.Lerp(60, -100, fallProgress * fallProgress);
            painter.Draw(Props.Balls[i], Rect.Around(new(x, y), new(BallSize)));
        }
    }

    static void DrawTruck(Painter painter, Vector2 position)
    {
        painter.Draw(Props.Truck, Rect.Around(position, new(320, 128)));
        var trailer = Rect.Around(position + new Vector2(-42, -10), new(208, 58));
        painter.RoundedRect(trailer, radius: 10, Theme.Green);
        painter.Draw(Props.Wheel, Rect.Around(position + new Vector2(-104, -50), new(44)));
        painter.Draw(Props.Wheel, Rect.Around(position + new Vector2(100, -50), new(44)));
    }

    /// <summary>Draws the balls in the funnel: three rows of four balls. Every other row is shifted a little.</summary>
    static void DrawPile(Painter painter)
    {
        for (var i = 0; i < 12; i++)
        {
            var column = i % 4;
            var row = i / 4;
            var x = (column - 1.5f) * BallSize + row % 2 * 10;
            var y = 100 + row * 38;
            painter.Draw(Props.Balls[i % Props.Balls.Length], Rect.Around(new(x, y), new(BallSize)));
        }
    }
}
