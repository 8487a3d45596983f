using SkiaSharp;

namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Two figures are hidden by a house and one more walks in: the hand taps the three.</summary>
sealed class HouseExample : Example
{
    static readonly Vector2 House = new(-40, -90);

    /// <summary>Who does nothing is counting.</summary>
    public override bool ComesBack => false;

    static readonly Art[] Answers = [Answer(2, "#4D96FF"), Answer(3, "#9B6DFF"), Answer(4, "#FFB02E")];

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Meadow.Grass);
        painter.Fill(new Rect(new(Area.Min.X, -140), new(Area.Max.X, -60)), Meadow.Sand);
        var hasQuestion = Round % 2 == 1;
        var time = hasQuestion ? 1 : Moment;
        if (time < 0.4f)
        {
            DrawFigure(painter, House - new Vector2(40, 0), Theme.Coral);
            DrawFigure(painter, House + new Vector2(40, 0), Theme.Blue);
        }
        DrawFigure(painter, Vector2.Lerp(new(-380, House.Y), House, Math.Clamp((time - 0.45f) / 0.45f, 0, 1)), Theme.Yellow);
        if (time >= 0.4f) painter.Draw(Props.House, Rect.Around(House + new Vector2(0, 75), new(257, 240)));
        if (!hasQuestion) return;
        for (var i = 0; i < Answers.Length; i++)
        {
            var isTapped = IsTapping && i == 1;
            painter.Draw(Answers[i], Rect.Around(PlaceOf(i), new(isTapped ? 120 : 110)));
        }
        DrawHand(painter, PlaceOf(1));
    }

    static Vector2 PlaceOf(int answer) => new(330, 130 - answer * 130);

    static Art Answer(int number, string color) => Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { Color = SKColor.Parse(color), IsAntialias = true };
        canvas.DrawRoundRect(0, 0, 100, 100, 30, 30, paint);
        Art.Write(canvas, $"{number}", 50, 75, 70, Weight.Black, Color.White);
    });

    static void DrawFigure(Painter painter, Vector2 at, Color color)
    {
        var place = Rect.Around(at, new(70, 91));
        painter.Draw(Props.Body, place, color: color);
        painter.Draw(Props.Face, place);
    }
}
