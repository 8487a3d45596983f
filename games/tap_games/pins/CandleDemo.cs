namespace Whale.TapGames.Pins;

/// <summary>The guide hand taps, and a candle flies into the gap.</summary>
sealed class CandleDemo : Demo
{
    static readonly Vector2 Cake = new(0, 25);

    /// <summary>Progress of the demo, from 0 to 1, at which the candle reaches the cake.</summary>
    const float Stuck = 0.65f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FFE3B0"));
        var turn = (LoopProgress - Stuck) * 70;
        for (var i = 1; i < 5; i++) Candle(painter, i, turn + i * 70, 0);
        Candle(painter, 0, PressProgress < 1 ? 0 : turn, 1 - PressProgress);
        painter.SetOrigin(Cake, turn);
        painter.Draw(Props.Cakes[0], Rect.Around(default, new(190)));
        painter.SetOrigin(default);
        DrawHand(painter, new(260, -60));
    }

    /// <param name="away">Distance between the candle and the cake, from 1 (at the start) to 0 (in the cake).</param>
    static void Candle(Painter painter, int color, float angle, float away)
    {
        painter.SetOrigin(Cake, angle);
        painter.Draw(Props.Candles[color], Rect.Around(new(0, -132 - away * 60), new(30, 95)));
    }
}
