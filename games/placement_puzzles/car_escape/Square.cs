namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>The paved square on which the cars stand. It fits any window, with grass along the edges.</summary>
sealed class Square : Drawable
{
    const float Stone = 1;

    public static readonly Color Grass = Color.Hex("#8FD36A");
    static readonly Color Kerb = Color.Hex("#FFFFFF"), Ground = Color.Hex("#F5E3BF"), Joint = Color.Hex("#E9D2A4");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var (edge, unit) = (new Vector2(window.Size.X * 0.085f, window.Size.Y * 0.045f), window.Size.X / 100);
        var ground = new Rect(window.Min + edge, window.Max - edge);
        painter.RoundedRect(ground.Grown(unit * 0.5f), unit * 5.5f, Kerb);
        painter.RoundedRect(ground, unit * 5, Ground);
        for (var x = MathF.Ceiling(ground.Min.X + unit); x < ground.Max.X - unit; x += Stone) painter.Fill(Rect.Around(new(x, ground.Center.Y), new(0.04f, ground.Size.Y - unit * 10)), Joint);
        for (var y = MathF.Ceiling(ground.Min.Y + unit); y < ground.Max.Y - unit; y += Stone) painter.Fill(Rect.Around(new(ground.Center.X, y), new(ground.Size.X - unit * 10, 0.04f)), Joint);
    }
}
