namespace Whale.TapGames.TruckCatch;

/// <summary>The guide hand presses while the truck is below the funnel, and balls fall into the truck.</summary>
sealed class LoadingDemo : Demo
{
    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.RoundedRect(Rect.Around(new(0, -180), new(900, 60)), 0, Color.Hex("#5E6E8C"));
        var truck = new Vector2(float.Lerp(-800, 800, LoopProgress), -110);
        for (var i = 0; i < 5; i++)
        {
            var fall = PressProgress * 3 - i * 0.4f;
            if (fall is > 0 and < 1) painter.Draw(Props.Balls[i], Rect.Around(new(i % 2 * 20 - 10, float.Lerp(60, -100, fall * fall)), new(42)));
        }
        painter.Draw(Props.Truck, Rect.Around(truck, new(320, 128)));
        painter.RoundedRect(Rect.Around(truck + new Vector2(-42, -10), new(208, 58)), 10, Theme.Green);
        painter.Draw(Props.Wheel, Rect.Around(truck + new Vector2(-104, -50), new(44)));
        painter.Draw(Props.Wheel, Rect.Around(truck + new Vector2(100, -50), new(44)));
        for (var i = 0; i < 12; i++) painter.Draw(Props.Balls[i % 5], Rect.Around(new((i % 4 - 1.5f) * 42 + i / 4 % 2 * 10, 100 + i / 4 * 38), new(42)));
        painter.Draw(Props.Funnel, Rect.Around(new(0, 120), new(300, 150)));
        DrawHand(painter, new(260, 20));
    }
}
