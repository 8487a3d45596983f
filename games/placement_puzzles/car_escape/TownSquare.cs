namespace Whale.PlacementPuzzles.CarEscape;

/// <summary>
/// The paved town square on which the cars stand. It fits any window, and leaves the scene's green background free along the edges.
/// </summary>
sealed class TownSquare : Drawable
{
    /// <summary>Width of a paving stone, in units.</summary>
    const float Stone = 1;

    const float JointWidth = 0.04f;

    static readonly Color Kerb = Color.Hex("#FFFFFF");
    static readonly Color Ground = Color.Hex("#F5E3BF");
    static readonly Color Joint = Color.Hex("#E9D2A4");

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var windowPercent = window.Size.X / 100; // 1 % of the window's width, because the corners and the kerb grow with the window
        var grassSize = new Vector2(window.Size.X * 0.085f, window.Size.Y * 0.045f);
        var pavedArea = new Rect(window.Min + grassSize, window.Max - grassSize);
        painter.RoundedRect(pavedArea.Grown(windowPercent * 0.5f), windowPercent * 5.5f, Kerb);
        painter.RoundedRect(pavedArea, windowPercent * 5, Ground);

        // The joints end before the round corners.
        var jointSize = pavedArea.Size - new Vector2(windowPercent * 10);
        for (var x = MathF.Ceiling(pavedArea.Min.X + windowPercent); x < pavedArea.Max.X - windowPercent; x += Stone)
        {
            painter.Fill(Rect.Around(new(x, pavedArea.Center.Y), new(JointWidth, jointSize.Y)), Joint);
        }
        for (var y = MathF.Ceiling(pavedArea.Min.Y + windowPercent); y < pavedArea.Max.Y - windowPercent; y += Stone)
        {
            painter.Fill(Rect.Around(new(pavedArea.Center.X, y), new(jointSize.X, JointWidth)), Joint);
        }
    }
}
