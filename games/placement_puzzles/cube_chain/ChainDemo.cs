namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// The marker hops around the head of the caterpillar. The guide hand taps when the marker is between the head and the star.
/// </summary>
sealed class ChainDemo : Demo
{
    /// <summary>Width of a cell.</summary>
    const float Width = 110;

    /// <summary>Radius of a cell's corners.</summary>
    const float CornerRadius = 22;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Props.GroundColor);
        for (var x = -3; x <= 3; x++)
        {
            for (var y = -1; y <= 1; y++) painter.RoundedRect(AreaOf(x, y), CornerRadius, Props.GrassPatchColor);
        }
        for (var x = -3; x <= -1; x++) painter.RoundedRect(AreaOf(x, 0), CornerRadius, Props.ColorOf(x + 3));
        painter.Draw(Art.Emoji("glowing-star"), AreaOf(1, 0));

        var isPlaced = PressProgress > 0.5f;
        var newCubeColor = Props.ColorOf(3);
        if (isPlaced) painter.RoundedRect(AreaOf(0, 0), CornerRadius, newCubeColor);
        else painter.RoundedRect(MarkerArea(), CornerRadius, newCubeColor.WithAlpha(0.6f));

        var headX = isPlaced ? 0 : -1;
        painter.Draw(Props.Face, AreaOf(headX, 0).Grown(-12));
        DrawHand(painter, new(290, -60));
    }

    /// <summary>Returns the area of the marker, which is above the head first, then below it, and then in front of it.</summary>
    Rect MarkerArea()
    {
        if (LoopProgress < 0.12f) return AreaOf(-1, 1);
        if (LoopProgress < 0.26f) return AreaOf(-1, -1);
        return AreaOf(0, 0);
    }

    /// <summary>Returns the area of a cell. (0, 0) is in the middle.</summary>
    static Rect AreaOf(int x, int y) => Rect.Around(new Vector2(x, y) * (Width + 8), new(Width));
}
