namespace Whale.SportsBoard.FiveInARow;

/// <summary>The guide hand places the fifth stone in a row, and all five stones pulse.</summary>
sealed class RowDemo : Demo
{
    /// <summary>Distance between two lines of the board.</summary>
    const float LineDistance = 96;

    // Positions of the stones. The unit is the distance between two lines.
    static readonly Vector2 FifthStone = new(2, 0);
    static readonly Vector2[] BlackStones = [new(-2, 0), new(-1, 0), new(0, 0), new(1, 0)];
    static readonly Vector2[] WhiteStones = [new(-2, 1), new(0, 1), new(1, -1), new(-1, -1)];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Grid.WoodColor);
        for (var line = -4; line <= 4; line++)
            painter.Fill(Rect.Around(new(line * LineDistance, 0), new(5, Area.Size.Y)), Grid.LineColor);
        for (var line = -1; line <= 1; line++)
            painter.Fill(Rect.Around(new(0, line * LineDistance), new(Area.Size.X, 5)), Grid.LineColor);

        var isPlaced = PressProgress > 0;
        // Three pulses until the end of the demo.
        var pulse = MathF.Abs(MathF.Sin(Progress(PressStart, 1) * 3 * MathF.PI));
        var blackScale = isPlaced ? 1 + 0.15f * pulse : 1;
        foreach (var stone in WhiteStones) DrawStone(painter, Props.WhiteStone, stone, scale: 1);
        foreach (var stone in BlackStones) DrawStone(painter, Props.BlackStone, stone, blackScale);
        if (isPlaced) DrawStone(painter, Props.BlackStone, FifthStone, blackScale);
        DrawHand(painter, FifthStone * LineDistance);
    }

    static void DrawStone(Painter painter, Art art, Vector2 position, float scale) =>
        painter.Draw(art, Rect.Around(position * LineDistance, new(LineDistance * 0.92f * scale)));
}
