namespace Whale.Jumps.BallPlatformer;

/// <summary>Shows the soil of a level, with grass where the sky is over it.</summary>
sealed class Ground : Drawable
{
    const float Grass = 0.26f;
    static readonly Color Earth = Color.Hex("#B9764A"), Stones = Color.Hex("#A5653C"), Green = Color.Hex("#7CC94F"), Shade = Color.Hex("#5FAE3A");

    public required Level Level;

    protected override void Draw(Painter painter)
    {
        foreach (var (middle, size) in Level.Runs(Level.Soil)) painter.Fill(Rect.Around(middle, size + new Vector2(0, 0.02f)), Earth);
        foreach (var cell in Level.Find(Level.Soil))
        {
            var place = Level.PlaceOf(cell);
            if ((cell.X * 5 + cell.Y * 3) % 4 == 0) painter.Plate(Rect.Around(place + new Vector2(0.1f, -0.2f), new(0.34f, 0.2f)), 0.1f, Stones);
            if (Level[cell.X, cell.Y + 1] == Level.Soil) continue;
            painter.Fill(Rect.Around(place + new Vector2(0, 0.5f - Grass / 2), new(1.01f, Grass)), Shade);
            painter.Fill(Rect.Around(place + new Vector2(0, 0.5f - Grass / 3), new(1.01f, Grass * 2 / 3)), Green);
        }
    }
}
