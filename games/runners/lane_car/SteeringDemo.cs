namespace Whale.Runners.LaneCar;

/// <summary>Shows how to avoid another car by tapping an arrow button.</summary>
sealed class SteeringDemo : Demo
{
    const float DashDistance = 110;

    /// <summary>
    /// Distance by which the road moves down during the demo. It is long enough for the other car to be still far away when the hand
    /// presses. Otherwise, a child who copies the demo would press too late.
    /// </summary>
    const float ScrolledDistance = 8 * DashDistance;

    /// <summary>Distance between two lanes.</summary>
    const float LaneDistance = 140;

    static readonly Vector2 ButtonPosition = new(320, -90);
    static readonly Vector2 CarSize = new(80, 152);
    static readonly Vector2 DashSize = new(10, 50);

    /// <summary>During a drive, the guide hand shows the button that leads to a free lane. That isn't always the right one.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#8FD466"));
        painter.Fill(Rect.Around(default, new(420, Area.Size.Y)), Color.Hex("#6C7A94"));
        DrawDashes(painter, x: -LaneDistance / 2);
        DrawDashes(painter, x: LaneDistance / 2);

        painter.Draw(Props.OtherCars[0], Rect.Around(new Vector2(0, 620 - LoopProgress * ScrolledDistance), CarSize));
        painter.Draw(Art.Emoji("coin"), Rect.Around(new Vector2(LaneDistance, 760 - LoopProgress * ScrolledDistance), new(70)));
        var laneChange = Ease.InOut(Progress(from: PressStart, to: 0.58f));
        painter.Draw(Props.OwnCar, Rect.Around(new Vector2(LaneDistance * laneChange, -120), CarSize));
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }

    /// <summary>Draws the dashes between two lanes, which move down.</summary>
    void DrawDashes(Painter painter, float x)
    {
        var distanceSinceStart = LoopProgress * ScrolledDistance;
        var top = Area.Max.Y - distanceSinceStart % DashDistance;
        for (var y = top; y > Area.Min.Y; y -= DashDistance)
        {
            painter.RoundedRect(Rect.Around(new Vector2(x, y - 30), DashSize), 5, Theme.White);
        }
    }
}
