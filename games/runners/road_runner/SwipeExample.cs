namespace Whale.Runners.RoadRunner;

/// <summary>A car comes nearer. The hand swipes to the side, and the child's car changes its lane.</summary>
sealed class SwipeExample : Example
{
    static readonly Art Own = Art.Icon("oncoming-automobile"), Other = Art.Icon("oncoming-taxi");

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, 40, Color.Hex("#8C9AC0"));
        for (var x = -130; x <= 130; x += 260)
            for (var y = -2; y < 3; y++)
                painter.Plate(Rect.Around(new(x, y * 90 - Moment * 360 % 90), new(12, 46)), 6, Theme.White);
        painter.Draw(Other, Rect.Around(new(0, 220 - Moment * 460), new(120)));
        var aside = 260 * Ease.Smooth(PressShare);
        painter.Draw(Own, Rect.Around(new(aside, -100), new(130)));
        DrawHand(painter, new(-40 + aside, -100));
    }
}
