namespace Whale.Runners.FruitJumper;

/// <summary>
/// A spiked ball flies in from the left or the right, the hand taps, and the apple jumps over the ball. Every third ball flies high above
/// the apple, which stays on the ground.
/// </summary>
sealed class JumpingDemo : Demo
{
    static readonly Art Apple = Art.Emoji("red-apple");

    /// <summary>The demo doesn't appear during a round, because the guide hand already shows when to tap.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Stump, Rect.Around(new(0, -225), new(300, 240)));

        // The apple flies along a parabola that is 190 points high.
        var jump = IsBallHigh(Repetition) ? 0 : Progress(from: 0.53f, to: 0.93f);
        var jumpHeight = 190 * 4 * jump * (1 - jump);
        var apple = new Vector2(0, -50 + jumpHeight);
        painter.Draw(Apple, Rect.Around(apple, new(120)));
        painter.Draw(Props.HappyFace, Rect.Around(apple - new Vector2(0, 4), new(76)));

        DrawBall(painter, Repetition, LoopProgress);
        // The previous ball is still visible when the demo is repeated.
        DrawBall(painter, Repetition - 1, LoopProgress + 1);
        if (!IsBallHigh(Repetition)) DrawHand(painter, new(250, -20));
    }

    static bool IsBallHigh(int repetition) => repetition % 3 == 2;

    /// <summary>
    /// Draws the ball of a repetition. It comes from the left and from the right alternately, and passes the middle after 73 % of the
    /// repetition, when the apple is at its highest. It is still far away when the hand taps, because a child who copies the hand reacts
    /// late.
    /// </summary>
    /// <param name="progress">Progress of the repetition. It is above 1 after the repetition has ended.</param>
    static void DrawBall(Painter painter, int repetition, float progress)
    {
        var side = repetition % 2 == 0 ? -1 : 1;
        var ballX = side * (1000 - 1370 * progress);
        var ballY = IsBallHigh(repetition) ? 130 : -50;
        painter.SetOrigin(new(ballX, ballY), angle: 300 * progress);
        painter.Draw(Props.SpikedBalls[0], Rect.Around(default, new(110)));
        painter.SetOrigin(default);
    }
}
