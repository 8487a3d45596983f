namespace Whale.Jumps.WaveHopper;

/// <summary>The frog is about to hop onto a cactus or into a hole. The guide hand taps, and the frog hops to the other side.</summary>
sealed class HopDemo : Demo
{
    const float CubeWidth = 150, Released = 0.6f, Landed = 0.8f;

    static readonly Art Frog = Art.Emoji("frog"), Cube = Props.Cube(0);

    static readonly Cell[] Cubes = [new(-2, 0), default, new(2, 0), new(-3, -1), new(1, -1), new(3, -1), new(-1, -1)];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#FFC2D9"));
        var (hasHole, side) = (Repetition / 2 % 2 == 1, Repetition % 2 == 0 ? 1 : -1);
        foreach (var cube in hasHole ? Cubes[..^1] : Cubes) painter.Draw(Cube, Rect.Around(PointOf(cube), Cube.Size * CubeWidth / Cube.Size.X));
        if (!hasHole) painter.Draw(Props.Items[CubeItem.Tree].Art, Rect.Around(PointOf(Cubes[^1]) + new Vector2(0, 90), new(125)));
        var hop = Math.Clamp((LoopProgress - Released) / (Landed - Released), 0, 1);
        painter.Draw(Props.Mark, Rect.Around(PointOf(hop == 0 ? default : new(1, -1)) + new Vector2(0, 42), new(110, 64)));
        painter.Draw(Frog, Rect.Around(Vector2.Lerp(PointOf(default), PointOf(new(1, -1)), hop) + new Vector2(0, 90 + 260 * hop * (1 - hop)), new(125)));
        if (hop == 0) DrawPath(painter, PointOf(default), PointOf(new(PressProgress > 0 ? 1 : -1, -1)));
        if (hop == 1) DrawTick(painter, PointOf(new(1, -1)) + new Vector2(side * 110, 150));
        DrawHand(painter, PointOf(default) + new Vector2(20, 120));

        Vector2 PointOf(Cell cell) => new Vector2(-60, 5) + SpawnCubes.PositionOf(new(cell.X * side, cell.Y)) * CubeWidth / TheTerrian.Width;
    }

    static void DrawPath(Painter painter, Vector2 from, Vector2 to)
    {
        var offset = to - from;
        painter.SetOrigin(from + offset * 0.65f + new Vector2(0, 42), Angles.FromDirection(offset));
        painter.Draw(Props.Arrows[0], Rect.Around(default, Props.Arrows[0].Size * CubeWidth / TheTerrian.Width / 100));
        painter.SetOrigin(default);
    }
}
