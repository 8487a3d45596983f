namespace Whale.Runners.HillBike;

/// <summary>Shows a cross while the hand holds the pedal, and a check mark once the hand lets go.</summary>
sealed class ReleaseDemo : Demo
{
    const float HandSize = 150;

    static readonly Vector2 PedalPosition = new(-70, -25);
    static readonly Vector2 PressingHandPosition = new(-55, -90);
    static readonly Vector2 ReleasedHandPosition = new(70, -35);

    /// <summary>Position of the cross or the check mark.</summary>
    static readonly Vector2 VerdictPosition = new(-110, 60);

    /// <summary>The demo doesn't appear by itself during a round. <see cref="WheelieAlarm"/> shows it when the bike rears up.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        var releaseProgress = Ease.Smooth(Progress(0.2f, 0.3f));
        var isPressed = releaseProgress == 0;
        painter.RoundedRect(Area, Theme.Radius, Theme.White);
        DrawButton(painter, PedalPosition, Icons.Right, Theme.Green, isPressed);
        var handPosition = Vector2.Lerp(PressingHandPosition, ReleasedHandPosition, releaseProgress);
        painter.Draw(Hand, Rect.Around(handPosition, new(HandSize)));
        if (isPressed) DrawCross(painter, VerdictPosition);
        else DrawTick(painter, VerdictPosition);
    }
}
