using System.Numerics;

namespace Whale.SportsBoard.FiveInARow;

/// <summary>The hand places the fifth stone of a row, and the row jumps.</summary>
sealed class RowExample : Example
{
    const float Step = 96;
    const float Placed = 0.5f;

    static readonly Vector2[] White = [new(-2, 1), new(0, 1), new(1, -1), new(-1, -1)];

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Grid.Wood);
        for (var line = -4; line <= 4; line++) painter.Fill(Rect.Around(new(line * Step, 0), new(5, Area.Size.Y)), Grid.Ink);
        for (var line = -1; line <= 1; line++) painter.Fill(Rect.Around(new(0, line * Step), new(Area.Size.X, 5)), Grid.Ink);
        foreach (var place in White) Stone(painter, Props.WhiteStone, place, 1);
        for (var x = -2; x <= (Moment < Placed ? 1 : 2); x++)
            Stone(painter, Props.BlackStone, new(x, 0), 1 + 0.2f * MathF.Max(0, MathF.Sin((Moment - Placed - 0.1f) * 40 - x)) * (Moment > Placed + 0.1f ? 1 : 0));
        DrawHand(painter, new Vector2(2, 0) * Step);
    }

    static void Stone(Painter painter, Art look, Vector2 place, float scale) =>
        painter.Draw(look, Rect.Around(place * Step, new(Step * 0.92f * scale)));
}
