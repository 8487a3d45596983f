namespace Whale.Runners.HillBike;

/// <summary>Shows a cross while the hand holds the pedal, and a check mark once the hand lets go.</summary>
sealed class ReleaseDemo : Demo
{
    const float HandSize = 150;

    static readonly Vector2 Pedal = new(-70, -25), Pressing = new(-55, -90), Away = new(70, -35), Sign = new(-110, 60);

    /// <summary>The demo doesn't appear by itself during a round. <see cref="RearAlarm"/> shows it when the child needs it.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var progress = Ease.Smooth(Progress(0.2f, 0.3f));
        painter.RoundedRect(Area, Theme.Radius, Theme.White);
        DrawButton(painter, Pedal, Icons.Right, Theme.Green, isPressed: progress == 0);
        painter.Draw(Hand, Rect.Around(Vector2.Lerp(Pressing, Away, progress), new(HandSize)));
        if (progress == 0) DrawCross(painter, Sign);
        else DrawTick(painter, Sign);
    }
}
