namespace Whale.TapGames.Pins;

/// <summary>The guide hand taps, and a candle flies into the gap.</summary>
sealed class CandleDemo : Demo
{
    /// <summary>Degrees between two candles.</summary>
    const float CandleDistance = 70;

    /// <summary>
    /// Degrees by which the cake turns during the demo. By its end, four of the five candles are where the first four were at its start. So
    /// they don't jump when the demo repeats. Only their colours change, and the fifth candle disappears.
    /// </summary>
    const float CakeRotation = CandleDistance;

    static readonly Vector2 CakeCenter = new(0, 25);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FFE3B0"));
        // Four candles already stick in the cake. Their gap is at the bottom when the fifth candle arrives, at the end of the press.
        var cakeAngle = (LoopProgress - PressEnd) * CakeRotation;
        for (var i = 1; i < 5; i++) DrawCandle(painter, color: i, angle: cakeAngle + i * CandleDistance, flightLeft: 0);

        var flightProgress = PressProgress; // The candle flies while the hand presses.
        var hasArrived = flightProgress == 1;
        DrawCandle(painter, color: 0, angle: hasArrived ? cakeAngle : 0, flightLeft: 1 - flightProgress);
        painter.SetOrigin(CakeCenter, cakeAngle);
        painter.Draw(Props.Cakes[0], Rect.Around(default, new(190)));
        painter.SetOrigin(default);
        DrawHand(painter, new(260, -60));
    }

    /// <param name="color">Index in <see cref="Props.Candles"/>.</param>
    /// <param name="flightLeft">Fraction of the flight that is still ahead, from 1 (at the start) to 0 (in the cake).</param>
    static void DrawCandle(Painter painter, int color, float angle, float flightLeft)
    {
        painter.SetOrigin(CakeCenter, angle);
        painter.Draw(Props.Candles[color], Rect.Around(new(0, -132 - flightLeft * 60), new(30, 95)));
    }
}
