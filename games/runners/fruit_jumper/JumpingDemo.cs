namespace Whale.Runners.FruitJumper;

/// <summary>A spiked ball flies in from the left or the right, the hand taps, and the apple jumps over the ball.</summary>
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
        var jump = Progress(from: 0.53f, to: 0.93f);
        var jumpHeight = 190 * 4 * jump * (1 - jump);
        var apple = new Vector2(0, -50 + jumpHeight);
        painter.Draw(Apple, Rect.Around(apple, new(120)));
        painter.Draw(Props.HappyFace, Rect.Around(apple - new Vector2(0, 4), new(76)));

        // The ball reaches the middle after 73 % of the demo, when the apple is at its highest. It is still far away when the hand taps,
        // because a child who copies the hand reacts late.
        var side = Repetition % 2 == 0 ? -1 : 1;
        var ballX = side * (876 - 1200 * LoopProgress);
        painter.SetOrigin(new(ballX, -50), angle: 300 * LoopProgress);
        painter.Draw(Props.SpikedBalls[0], Rect.Around(default, new(110)));
        painter.SetOrigin(default);
        DrawHand(painter, new(250, -20));
    }
}
