using SkiaSharp;

namespace Whale.Dichoptic.CountFruit;

/// <summary>Three flickering apples are counted, and the hand taps the number 3.</summary>
sealed class CountingDemo : Demo
{
    /// <summary>Index of the number 3 in <see cref="Answers"/>.</summary>
    const int RightAnswer = 2;

    static readonly Vector2[] ApplePositions = [new(-320, 60), new(-140, 60), new(-230, -60)];

    /// <summary>The numbers that appear on the apples, one after the other.</summary>
    static readonly Art[] NumberDiscs = [NumberDisc(1), NumberDisc(2), NumberDisc(3)];

    static readonly (Art Picture, Vector2 Position)[] Answers =
    [
        (Answer(2, Theme.Blue), new(130, 90)),
        (Answer(5, Theme.Purple), new(320, 90)),
        (Answer(3, Theme.Amber), new(130, -80)),
        (Answer(4, Theme.Pink), new(320, -80)),
    ];

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably counting.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#DDF6FF"));
        painter.RoundedRect(Rect.Around(new(-230, 0), new(400, 320)), 140, Color.Hex("#3BA55C"));
        for (var i = 0; i < ApplePositions.Length; i++)
        {
            // The apples flicker as in the game, and not at the same time.
            var look = (int)(LoopProgress * 2.3f + i * 0.4f) % 2;
            painter.Draw(Props.Apples[look], Rect.Around(ApplePositions[i], new(110)));
            var isCounted = LoopProgress > 0.08f + i * 0.12f;
            if (isCounted) painter.Draw(NumberDiscs[i], Rect.Around(ApplePositions[i] - new Vector2(0, 8), new(64)));
        }
        for (var i = 0; i < Answers.Length; i++)
        {
            var scale = IsPressing && i == RightAnswer ? 1.1f : 1;
            painter.Draw(Answers[i].Picture, Rect.Around(Answers[i].Position, new Vector2(160, 130) * scale));
        }
        DrawHand(painter, Answers[RightAnswer].Position);
    }

    /// <summary>Draws a number on a dark disc.</summary>
    static Art NumberDisc(int number) => Art.Painted(64, 64, canvas =>
    {
        using var paint = Paint(Theme.Ink);
        canvas.DrawCircle(32, 32, 30, paint);
        Art.DrawText(canvas, $"{number}", 32, 48, size: 46, Weight.Black, Color.White);
    });

    /// <summary>Draws a button with a number.</summary>
    static Art Answer(int number, Color color) => Art.Painted(160, 130, canvas =>
    {
        using var paint = Paint(color);
        canvas.DrawRoundRect(0, 0, 160, 130, 40, 40, paint);
        Art.DrawText(canvas, $"{number}", 80, 94, size: 84, Weight.Black, Color.White);
    });

    static SKPaint Paint(Color color) => new() { ColorF = new(color.R, color.G, color.B), IsAntialias = true };
}
