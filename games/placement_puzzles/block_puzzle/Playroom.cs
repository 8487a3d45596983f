namespace Whale.PlacementPuzzles.BlockPuzzle;

/// <summary>A wooden floor with a rug, seen from above.</summary>
sealed class Playroom : Drawable
{
    const float PlankWidth = 1.5f;

    /// <summary>Colour of the planks. The scene fills its background with this colour.</summary>
    public static readonly Color Wood = Color.Hex("#F1D9B0");
    static readonly Color Joint = Color.Hex("#E2C292");
    static readonly Color Rug = Color.Hex("#8CCDE8");
    static readonly Color Stripe = Color.Hex("#C6E9F5");

    static readonly Rect RugArea = new(new(-8.8f, -4.85f), new(0.6f, 3.8f));

    protected override void Draw(Painter painter)
    {
        var floor = painter.Window;
        var lowestJointY = MathF.Floor(floor.Min.Y / PlankWidth) * PlankWidth;
        for (var y = lowestJointY; y < floor.Max.Y; y += PlankWidth)
        {
            painter.Fill(Rect.Around(new(0, y), new(floor.Size.X, 0.05f)), Joint);
        }

        painter.RoundedRect(RugArea, 0.8f, Rug);
        painter.RoundedRect(RugArea.Grown(-0.22f), 0.62f, Stripe);
        painter.RoundedRect(RugArea.Grown(-0.34f), 0.5f, Rug);
    }
}
