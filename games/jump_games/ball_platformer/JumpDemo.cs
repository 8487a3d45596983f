namespace Whale.Jumps.BallPlatformer;

/// <summary>The guide hand taps the door. The ball rolls there, and jumps onto the step in front of the door.</summary>
sealed class JumpDemo : Demo
{
    const float GroundY = -110;
    const float StepY = -20;
    const float StepX = 20;
    const float BallSize = 92;

    static readonly Color Grass = Color.Hex("#7CC94F");
    static readonly Vector2 Door = new(290, StepY + 86);

    protected override void Draw(Painter painter)
    {
        DrawLandscape(painter, Color.Hex("#BFE6F7"), Grass, GroundY);
        painter.Fill(new Rect(new(StepX, GroundY), new(Area.Max.X, StepY)), Grass);
        painter.Draw(Props.OpenDoor, Rect.Around(Door, new(108, 172)));
        DrawBall(painter);
        DrawHand(painter, Door);
    }

    void DrawBall(Painter painter)
    {
        // The ball rolls off when the hand taps the door, and arrives shortly before the demo is repeated.
        var rollProgress = Progress(from: PressStart, to: 0.92f);
        var hasArrived = rollProgress == 1;
        if (hasArrived) return;

        var jumpProgress = Math.Clamp((rollProgress - 0.35f) / 0.35f, 0, 1);
        // A parabola that is 130 points tall.
        var jumpHeight = 130 * 4 * jumpProgress * (1 - jumpProgress);
        var x = float.Lerp(-330, Door.X, rollProgress);
        var y = float.Lerp(GroundY, StepY, jumpProgress) + BallSize / 2 + jumpHeight;
        var rollAngle = -x * 1.2f;
        painter.SetOrigin(new(x, y), rollAngle);
        painter.Draw(Props.Ball, Rect.Around(default, new(BallSize)));
        painter.SetOrigin(default);
    }
}
