using SkiaSharp;

namespace Whale.PlacementPuzzles.CountingHouse;

/// <summary>Two figures go into a house, then one more, then one comes out: the hand taps the two who are left.</summary>
sealed class HouseExample : Example
{
    static readonly Vector2 House = new(-40, -90);

    /// <summary>Who does nothing is counting.</summary>
    public override bool ComesBack => false;

    static readonly Art[] Answers = [Answer(1, "#4D96FF"), Answer(2, "#9B6DFF"), Answer(3, "#FFB02E")];

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Meadow.Grass);
        painter.Fill(new Rect(new(Area.Min.X, -140), new(Area.Max.X, -60)), Meadow.Sand);
        var stage = Round % 4;
        if (stage > 0 || Moment > 0.35f) painter.Draw(Props.House, Rect.Around(House + new Vector2(0, 75), new(257, 240)));
        switch (stage)
        {
            case 0:
                DrawFigure(painter, House - new Vector2(40 * (1 - Part(0.45f, 0.6f)), 0), Theme.Coral, 1 - Part(0.6f, 0.7f));
                DrawFigure(painter, House + new Vector2(40 * (1 - Part(0.7f, 0.85f)), 0), Theme.Blue, 1 - Part(0.85f, 0.95f));
                break;
            case 1:
                DrawFigure(painter, House - new Vector2(400 * (1 - Part(0, 0.8f)), 0), Theme.Yellow, 1 - Part(0.8f, 0.95f));
                break;
            case 2:
                DrawFigure(painter, House + new Vector2(540 * Part(0.15f, 1), 0), Theme.Coral, Part(0, 0.15f));
                break;
            case 3:
                DrawAnswers(painter);
                break;
        }

        float Part(float from, float to) => Math.Clamp((Moment - from) / (to - from), 0, 1);
    }

    void DrawAnswers(Painter painter)
    {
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

    static void DrawFigure(Painter painter, Vector2 at, Color color, float alpha)
    {
        var place = Rect.Around(at, new(70, 91));
        painter.Draw(Props.Body, place, color: color.WithAlpha(alpha));
        painter.Draw(Props.Face, place, color: Color.White.WithAlpha(alpha));
    }
}
