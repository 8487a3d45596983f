namespace Whale.TapGames.TowerStacking;

/// <summary>Shows how to play: a hand taps, and the next pillar or platform drops onto the tower.</summary>
sealed class TowerDemo : Demo
{
    /// <summary>Progress of the demo, from 0 to 1, at which the piece is dropped.</summary>
    const float DropProgress = 0.5f;

    /// <summary>Progress of the demo, from 0 to 1, at which the piece lands.</summary>
    const float LandingProgress = 0.65f;

    const float FloorHeight = 128;

    /// <summary>Pieces of a floor in the order in which they are dropped. Their positions are relative to the floor.</summary>
    static readonly (Art Look, Vector2 Position, Vector2 Size)[] Pieces =
    [
        (Props.Pillars[0], new(-66, 48), new(46, 96)),
        (Props.Pillars[0], new(66, 48), new(46, 96)),
        (Props.Platforms[0], new(0, 112), new(224, 32)),
    ];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Terrace, Rect.Around(new(0, -188), new(420, 60)));
        var firstFloor = new Vector2(0, -158);
        var secondFloor = firstFloor + new Vector2(0, FloorHeight);
        // The demo begins with the platform, which finishes the second floor. Then it builds this floor again and again, with one piece in
        // each repetition.
        var platformIndex = Pieces.Length - 1;
        var currentPiece = (platformIndex + Repetition) % Pieces.Length;
        DrawPieces(painter, firstFloor, Pieces.Length);
        DrawPieces(painter, secondFloor, currentPiece);
        DrawCurrentPiece(painter, currentPiece, secondFloor);

        var isFloorFinished = currentPiece == platformIndex && LoopProgress > LandingProgress;
        if (isFloorFinished) DrawTick(painter, new(-190, 60));
        DrawHand(painter, new(290, -40));
    }

    /// <summary>Draws the first pieces of a floor.</summary>
    static void DrawPieces(Painter painter, Vector2 floor, int count)
    {
        foreach (var (look, position, size) in Pieces.Take(count)) painter.Draw(look, Rect.Around(floor + position, size));
    }

    /// <summary>Draws a piece that slides back and forth, stops above its place and falls.</summary>
    void DrawCurrentPiece(Painter painter, int piece, Vector2 floor)
    {
        var (look, position, size) = Pieces[piece];
        var slideProgress = MathF.Min(LoopProgress, DropProgress) / DropProgress;
        // The piece slides from the right end (cosine of 0) to the left end (π), and back to the middle (1.5 π), which is above its place.
        var slideOffset = 130 * MathF.Cos(slideProgress * MathF.PI * 1.5f);
        const float slideTop = 210; // The pieces slide just below the upper edge of the demo.
        var fallProgress = Ease.In(Progress(DropProgress, LandingProgress));
        var y = float.Lerp(slideTop - size.Y / 2, floor.Y + position.Y, fallProgress);
        painter.Draw(look, Rect.Around(new(position.X + slideOffset, y), size));
    }
}
