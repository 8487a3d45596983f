namespace Whale.Dichoptic.CountFruit;

/// <summary>Three flickering apples are counted, and the hand taps the number 3.</summary>
sealed class CountingDemo : Demo
{
    static readonly Vector2[] Apples = [new(-320, 60), new(-140, 60), new(-230, -60)];
    static readonly (Art Picture, Vector2 Position)[] Answers = [(Answer(2, Theme.Blue), new(130, 90)), (Answer(5, Theme.Purple), new(320, 90)), (Answer(3, Theme.Amber), new(130, -80)), (Answer(4, Theme.Pink), new(320, -80))];

    static readonly Art[] Counts = [Count(1), Count(2), Count(3)];

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably counting.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#DDF6FF"));
        painter.RoundedRect(Rect.Around(new(-230, 0), new(400, 320)), 140, Color.Hex("#3BA55C"));
        for (var i = 0; i < Apples.Length; i++)
        {
            painter.Draw(Props.Apples[(int)(LoopProgress * 2.3f + i * 0.4f) % 2], Rect.Around(Apples[i], new(110)));
            if (LoopProgress > 0.08f + i * 0.12f) painter.Draw(Counts[i], Rect.Around(Apples[i] - new Vector2(0, 8), new(64)));
        }
        foreach (var (picture, position) in Answers) painter.Draw(picture, Rect.Around(position, new Vector2(160, 130) * (IsTapping && position == Answers[2].Position ? 1.1f : 1)));
        DrawHand(painter, Answers[2].Position);
    }

    static Art Count(int number) => Art.Draw(64, 64, canvas =>
    {
        using var paint = new SkiaSharp.SKPaint { ColorF = new(Theme.Ink.R, Theme.Ink.G, Theme.Ink.B), IsAntialias = true };
        canvas.DrawCircle(32, 32, 30, paint);
        Art.DrawText(canvas, $"{number}", 32, 48, 46, Weight.Black, Color.White);
    });

    static Art Answer(int number, Color color) => Art.Draw(160, 130, canvas =>
    {
        using var paint = new SkiaSharp.SKPaint { ColorF = new(color.R, color.G, color.B), IsAntialias = true };
        canvas.DrawRoundRect(0, 0, 160, 130, 40, 40, paint);
        Art.DrawText(canvas, $"{number}", 80, 94, 84, Weight.Black, Color.White);
    });
}
