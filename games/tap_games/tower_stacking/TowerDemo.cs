namespace Whale.TapGames.TowerStacking;

/// <summary>Shows how to play: a hand taps, and the next pillar or platform drops onto the tower.</summary>
sealed class TowerDemo : Demo
{
    const float Drop = 0.5f, Landing = 0.65f, FloorHeight = 128;

    static readonly (Art Look, Vector2 Position, Vector2 Size)[] Pieces =
    [
        (Props.Pillars[0], new(-66, 48), new(46, 96)), (Props.Pillars[0], new(66, 48), new(46, 96)), (Props.Platforms[0], new(0, 112), new(224, 32)),
    ];

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Ground, Rect.Around(new(0, -188), new(420, 60)));
        var ground = new Vector2(0, -158);
        DrawPieces(painter, ground, Pieces.Length);
        var current = (Repetition + 2) % Pieces.Length;
        DrawPieces(painter, ground + new Vector2(0, FloorHeight), current);
        var (look, position, size) = Pieces[current];
        var slide = 130 * MathF.Cos(MathF.Min(LoopProgress, Drop) / Drop * MathF.PI * 1.5f);
        var fall = Ease.In(Progress(Drop, Landing));
        painter.Draw(look, Rect.Around(new(position.X + slide, float.Lerp(210 - size.Y / 2, ground.Y + FloorHeight + position.Y, fall)), size));
        if (current == Pieces.Length - 1 && LoopProgress > Landing) DrawTick(painter, new(-190, 60));
        DrawHand(painter, new(290, -40));
    }

    static void DrawPieces(Painter painter, Vector2 ground, int count)
    {
        foreach (var (look, position, size) in Pieces.Take(count)) painter.Draw(look, Rect.Around(ground + position, size));
    }
}
