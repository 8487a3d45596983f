namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// The marker hops around the head of the caterpillar. The guide hand taps when the marker is between the head and the star.
/// </summary>
sealed class ChainDemo : Demo
{
    const float Width = 110;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Props.Lawn);
        for (var x = -3; x <= 3; x++)
            for (var y = -1; y <= 1; y++) painter.RoundedRect(Cell(x, y), 22, Props.Grass);
        for (var x = -3; x <= -1; x++) painter.RoundedRect(Cell(x, 0), 22, Props.ColorOf(x + 3));
        painter.Draw(Art.Emoji("glowing-star"), Cell(1, 0));
        var isPlaced = PressProgress > 0.5f;
        if (isPlaced) painter.RoundedRect(Cell(0, 0), 22, Props.ColorOf(3));
        else painter.RoundedRect(LoopProgress < 0.12f ? Cell(-1, 1) : LoopProgress < 0.26f ? Cell(-1, -1) : Cell(0, 0), 22, Props.ColorOf(3).WithAlpha(0.6f));
        painter.Draw(Props.Face, Cell(isPlaced ? 0 : -1, 0).Grown(-12));
        DrawHand(painter, new(290, -60));
    }

    static Rect Cell(int x, int y) => Rect.Around(new Vector2(x, y) * (Width + 8), new(Width));
}
