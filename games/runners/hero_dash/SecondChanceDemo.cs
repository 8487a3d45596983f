namespace Whale.Runners.HeroDash;

/// <summary>
/// Shows the child's second chance after a crash. The dolphin floats on its back, the hand presses the button to continue, and the dolphin
/// swims on.
/// </summary>
sealed class SecondChanceDemo : Demo
{
    static readonly Vector2 ButtonPosition = new(260, -60);

    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        DashDemo.DrawSea(painter, Area);

        // First the dolphin turns around, then it swims away, faster and faster.
        var turning = Ease.Smooth(Progress(from: PressEnd, to: 0.79f));
        var leaving = MathF.Pow(Progress(from: 0.75f, to: 1), 2);
        var hopHeight = 25 * MathF.Sin(turning * MathF.PI); // the dolphin hops a little while it turns
        var position = new Vector2(-220 + 900 * leaving, hopHeight);
        painter.SetOrigin(position, angle: 180 * (1 - turning));
        painter.Draw(Props.Hero, Rect.Around(default, new(250, 144)));
        painter.SetOrigin(default);

        var isOnBack = turning == 0;
        if (isOnBack) painter.Draw(Art.Emoji("dizzy"), Rect.Around(new(-110, 90), new(100)));
        DrawButton(painter, ButtonPosition, Icons.Play, Theme.Coral, IsPressing);
        DrawHand(painter, ButtonPosition);
    }
}
