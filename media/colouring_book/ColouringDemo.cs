namespace Whale.Media.ColouringBook;

/// <summary>Demonstrates the colouring book: a hand taps the parts of a picture, and they fill with colour.</summary>
sealed class ColouringDemo : Demo
{
    const float Edge = 8;

    static readonly Shape Flower = new("blossom");
    static readonly Art Outline = Art.Draw(Shape.Size.X, Shape.Size.Y, canvas =>
    {
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        foreach (var line in Flower.Outline()) line.Paint(canvas);
    });

    static readonly Color[] Colors = [Theme.Yellow, Theme.Pink, Theme.Green, Theme.Blue, Theme.Coral];

    /// <summary>The parts of the flower, in the order in which the hand taps them.</summary>
    static IReadOnlyList<ShapePart> Parts => [.. Flower.Parts.Skip(1).Reverse().Take(Colors.Length)];

    protected override void Draw(Painter painter)
    {
        var unit = (Area.Size.Y - Edge * 2) / Shape.Size.Y;
        var page = Rect.Around(Vector2.Zero, Shape.Size * unit);
        painter.RoundedRect(page.Grown(Edge), 30, Theme.Mist);
        painter.RoundedRect(page, 24, Theme.White);
        var parts = Parts;
        var tapped = Repetition % (parts.Count + 1);
        for (var i = parts.Count - 1; i >= 0; i--)
            if (i < tapped || i == tapped && LoopProgress > 0.55f)
                painter.Draw(parts[i].Art, Rect.Around(parts[i].Center * unit, parts[i].Art.Size * unit), color: Colors[i]);
        painter.Draw(Outline, page);
        if (tapped < parts.Count) DrawHand(painter, parts[tapped].Center * unit);
    }
}
