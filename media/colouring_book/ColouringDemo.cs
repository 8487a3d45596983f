namespace Whale.Media.ColouringBook;

/// <summary>Demonstrates the colouring book: a hand taps the parts of a picture, and they fill with colour.</summary>
sealed class ColouringDemo : Demo
{
    /// <summary>Width of the frame around the page, in screen points.</summary>
    const float FrameWidth = 8;

    static readonly Shape Flower = new("blossom");
    static readonly Art Outline = Art.Painted(Shape.Size.X, Shape.Size.Y, canvas =>
    {
        canvas.Translate(Shape.Size.X / 2, Shape.Size.Y / 2);
        foreach (var line in Flower.Outline()) line.Paint(canvas);
    });

    static readonly Color[] Colors = [Theme.Yellow, Theme.Pink, Theme.Green, Theme.Blue, Theme.Coral];

    /// <summary>The parts of the flower in the order in which the hand taps them. The frontmost part comes first.</summary>
    static IReadOnlyList<ShapePart> Parts
    {
        get
        {
            var partsWithoutPaper = Flower.Parts.Skip(1);
            var frontmostFirst = partsWithoutPaper.Reverse();
            return [.. frontmostFirst.Take(Colors.Length)];
        }
    }

    protected override void Draw(Painter painter)
    {
        var pointsPerPageUnit = (Area.Size.Y - FrameWidth * 2) / Shape.Size.Y;
        var page = Rect.Around(Vector2.Zero, Shape.Size * pointsPerPageUnit);
        painter.RoundedRect(page.Grown(FrameWidth), 30, Theme.Mist);
        painter.RoundedRect(page, 24, Theme.White);

        // Each repetition taps one more part. The last one shows the complete picture, without the hand.
        var parts = Parts;
        var repetitionCount = parts.Count + 1;
        var tappedPart = Repetition % repetitionCount;
        var isComplete = tappedPart == parts.Count;
        var isPartPressed = !isComplete && PressProgress > 0;
        var filledParts = tappedPart;
        if (isPartPressed) filledParts++;
        // Draws the frontmost part last.
        for (var i = filledParts - 1; i >= 0; i--)
        {
            var part = parts[i];
            painter.Draw(part.Art, Rect.Around(part.Center * pointsPerPageUnit, part.Art.Size * pointsPerPageUnit), color: Colors[i]);
        }
        painter.Draw(Outline, page);
        if (!isComplete) DrawHand(painter, parts[tappedPart].Center * pointsPerPageUnit);
    }
}
