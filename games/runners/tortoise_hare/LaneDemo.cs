namespace Whale.Runners.TortoiseHare;

/// <summary>Rocks approach on two of the lanes, and the hand taps the button that moves the tortoise to the free one.</summary>
sealed class LaneDemo : Demo
{
    const float LaneDistance = 118;
    const float TortoiseX = -90;

    /// <summary>Fraction of the demo after which the rocks pass the tortoise.</summary>
    const float Passing = 0.78f;

    /// <summary>The demo doesn't appear during a round, because it would cover the obstacles.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var free = Repetition % 2 == 0 ? 1 : -1;
        painter.RoundedRect(Area, Theme.Radius, TrBackgroundScroller.Blues[0]);
        for (var lane = -1; lane <= 1; lane++)
        {
            painter.Fill(Rect.Around(new(0, lane * LaneDistance), new(Area.Size.X - 8, 92)), TrBackgroundScroller.Blues[1]);
            if (lane != free) painter.Draw(Art.Emoji("rock"), Rect.Around(new(TortoiseX + (Passing - LoopProgress) * 900, lane * LaneDistance), new(100)));
        }
        var progress = Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) / 0.08f, 0, 1)) - Ease.Smooth(Math.Clamp((LoopProgress - 0.93f) / 0.07f, 0, 1));
        painter.Draw(Props.Tortoise, Rect.Around(new(TortoiseX, progress * free * LaneDistance), new(150, 90)));
        DrawLaneButton(painter, 1, Icons.Up, free);
        DrawLaneButton(painter, -1, Icons.Down, free);
        DrawHand(painter, ButtonAt(free));
    }

    void DrawLaneButton(Painter painter, int side, Art icon, int free) =>
        DrawButton(painter, ButtonAt(side), icon, Theme.Blue, IsTapping && side == free);

    static Vector2 ButtonAt(int side) => new(-350, side * 80);
}
