namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The paved ground on which the cars stand.</summary>
sealed class Square : Drawable
{
    const float Stone = 1;

    static readonly Color Ground = Color.Hex("#F5E3BF"), Joint = Color.Hex("#E9D2A4");

    protected override void Draw(Painter painter)
    {
        var ground = painter.Window;
        painter.Fill(ground, Ground);
        for (var x = MathF.Floor(ground.Min.X); x < ground.Max.X; x += Stone) painter.Fill(Rect.Around(new(x, 0), new(0.04f, ground.Size.Y)), Joint);
        for (var y = MathF.Floor(ground.Min.Y); y < ground.Max.Y; y += Stone) painter.Fill(Rect.Around(new(0, y), new(ground.Size.X, 0.04f)), Joint);
    }
}
