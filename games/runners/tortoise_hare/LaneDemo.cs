namespace Whale.Runners.TortoiseHare;

/// <summary>Rocks approach on two of the lanes, and the hand taps the button that moves the tortoise to the free one.</summary>
sealed class LaneDemo : Demo
{
    const float LaneDistance = 118;
    const float TortoiseX = -90;

    /// <summary>Fraction of the demo after which the rocks pass the tortoise.</summary>
    const float PassingProgress = 0.78f;

    static readonly Scenery Meadow = Scenery.ForTrainedEye(Eye.Right);

    /// <summary>The demo doesn't appear during a round, because it would cover the obstacles.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        // Lanes are numbered from -1 (bottom) to 1 (top). The tortoise starts on lane 0.
        var freeLane = Repetition % 2 == 0 ? 1 : -1;
        var rockX = TortoiseX + (PassingProgress - LoopProgress) * 900;
        painter.RoundedRect(Area, Theme.Radius, Meadow.NearHillColor);
        for (var lane = -1; lane <= 1; lane++)
        {
            var y = lane * LaneDistance;
            painter.Fill(Rect.Around(new(0, y), new(Area.Size.X - 8, 92)), Meadow.TopColor);
            if (lane != freeLane) painter.Draw(Art.Emoji("rock"), Rect.Around(new(rockX, y), new(100)));
        }

        // The tortoise returns to its lane at the end, so that the demo can start again.
        var leavingProgress = Ease.Smooth(Progress(from: PressStart, to: 0.58f));
        var returningProgress = Ease.Smooth(Progress(from: 0.93f, to: 1));
        var tortoiseY = (leavingProgress - returningProgress) * freeLane * LaneDistance;
        painter.Draw(Props.Tortoise, Rect.Around(new(TortoiseX, tortoiseY), new(150, 90)));

        DrawButton(painter, ButtonPosition(1), Icons.Up, Theme.Blue, isPressed: IsPressing && freeLane == 1);
        DrawButton(painter, ButtonPosition(-1), Icons.Down, Theme.Blue, isPressed: IsPressing && freeLane == -1);
        DrawHand(painter, ButtonPosition(freeLane));
    }

    /// <param name="direction">1 for the button that moves the tortoise up, or -1 for the one below it.</param>
    static Vector2 ButtonPosition(int direction) => new(-350, direction * 80);
}
