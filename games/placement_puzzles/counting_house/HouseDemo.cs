using SkiaSharp;

namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Two people go into a house, and one comes out. The guide hand taps the answer 1.</summary>
sealed class HouseDemo : Demo
{
    /// <summary>Position of the house's door.</summary>
    static readonly Vector2 DoorPosition = new(-60, -90);

    static readonly Art[] Answers = [Answer(1, "#4D96FF"), Answer(2, "#9B6DFF"), Answer(3, "#FFB02E")];

    /// <summary>The demo doesn't return during a round, because a child may count for a long time without a tap.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Meadow.Grass);
        painter.Fill(new Rect(new(Area.Min.X, -140), new(Area.Max.X, -60)), Meadow.Sand);
        painter.Draw(Props.House, Rect.Around(DoorPosition + new Vector2(0, 75), new(257, 240)));

        var isLeaving = Repetition % 2 == 1;
        if (isLeaving) DrawLeavingPerson(painter);
        else DrawEnteringPeople(painter);

        for (var i = 0; i < Answers.Length; i++)
        {
            var isTapped = isLeaving && IsPressing && i == 0;
            painter.Draw(Answers[i], Rect.Around(AnswerPosition(i), new(isTapped ? 120 : 110)));
        }
        if (isLeaving) DrawHand(painter, AnswerPosition(0));
    }

    void DrawLeavingPerson(Painter painter)
    {
        var distance = 450 * Progress(0.05f, 0.45f);
        DrawPerson(painter, DoorPosition - new Vector2(distance, 0), Theme.Coral, alpha: Progress(0, 0.05f));
    }

    void DrawEnteringPeople(Painter painter)
    {
        var distanceOnLeft = 80 * (1 - Progress(0.25f, 0.4f));
        DrawPerson(painter, DoorPosition - new Vector2(distanceOnLeft, 0), Theme.Coral, alpha: 1 - Progress(0.4f, 0.5f));
        var distanceOnRight = 80 * (1 - Progress(0.55f, 0.7f));
        DrawPerson(painter, DoorPosition + new Vector2(distanceOnRight, 0), Theme.Blue, alpha: 1 - Progress(0.7f, 0.8f));
    }

    static void DrawPerson(Painter painter, Vector2 position, Color color, float alpha)
    {
        var area = Rect.Around(position, new(70, 91));
        painter.Draw(Props.Body, area, color: color.WithAlpha(alpha));
        painter.Draw(Props.Face, area, color: Color.White.WithAlpha(alpha));
    }

    static Vector2 AnswerPosition(int index) => new(330, 130 - index * 130);

    static Art Answer(int number, string color) => Art.Painted(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawRoundRect(0, 0, 100, 100, 30, 30, paint);
        Art.DrawText(canvas, $"{number}", x: 50, y: 75, size: 70, Weight.Black, Color.White);
    });
}
