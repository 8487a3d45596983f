namespace Whale.SportsBoard.FiveInARow;

/// <summary>The guide hand places the fifth stone in a row, and all five stones pulse.</summary>
sealed class RowDemo : Demo
{
    const float Step = 96;
    const float Placed = 0.5f;

    static readonly Vector2[] White = [new(-2, 1), new(0, 1), new(1, -1), new(-1, -1)];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Grid.Wood);
        for (var line = -4; line <= 4; line++) painter.Fill(Rect.Around(new(line * Step, 0), new(5, Area.Size.Y)), Grid.Ink);
        for (var line = -1; line <= 1; line++) painter.Fill(Rect.Around(new(0, line * Step), new(Area.Size.X, 5)), Grid.Ink);
        foreach (var position in White) Stone(painter, Props.WhiteStone, position, 1);
        var isPlaced = LoopProgress > Placed;
        var size = isPlaced ? 1 + 0.15f * MathF.Abs(MathF.Sin((LoopProgress - Placed) * 19)) : 1;
        for (var x = -2; x <= (isPlaced ? 2 : 1); x++) Stone(painter, Props.BlackStone, new(x, 0), size);
        DrawHand(painter, new Vector2(2, 0) * Step);
    }

    static void Stone(Painter painter, Art look, Vector2 position, float scale) =>
        painter.Draw(look, Rect.Around(position * Step, new(Step * 0.92f * scale)));
}
