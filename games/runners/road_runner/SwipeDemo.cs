namespace Whale.Runners.RoadRunner;

/// <summary>The hand swipes to the side, and the child's car passes another one. Then the hand swipes up, and the car speeds up.</summary>
sealed class SwipeDemo : Demo
{
    const float LaneWidth = 260;

    static readonly Art Own = Props.Car("#FF5A5F"), Other = Props.Car("#B07CFF");

    protected override float PressSeconds => 0.7f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, 40, Color.Hex("#8C9AC0"));
        for (var x = -0.5f; x < 1; x++)
            for (var y = -2; y < 3; y++)
                painter.RoundedRect(Rect.Around(new(x * LaneWidth, y * 90 - LoopProgress * 360 % 90), new(12, 46)), 6, Theme.White);
        painter.Draw(Other, Rect.Around(new(0, 250 - LoopProgress * 480), new(130)));
        var progress = Ease.Smooth(PressProgress);
        var own = Repetition % 2 == 0 ? new Vector2(LaneWidth * progress, -70) : new(LaneWidth, -70 + 130 * progress);
        if (Repetition % 2 == 1 && IsTapping)
            for (var x = -45; x <= 45; x += 45)
                painter.RoundedRect(Rect.Around(own + new Vector2(x, -110), new(10, 70)), 5, Theme.White);
        painter.Draw(Own, Rect.Around(own, new(140)));
        DrawHand(painter, own + new Vector2(40, -25));
    }
}
