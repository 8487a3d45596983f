namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>The guide hand presses an arrow button. One shell slides to the other, and they merge into a shrimp.</summary>
sealed class SlideDemo : Demo
{
    const float CellSize = 180;

    /// <summary>Duration of the shell's movement, as a fraction of the whole demo.</summary>
    const float SlideDuration = 0.12f;

    static readonly Vector2 ButtonPosition = new(300, 20);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE3F7"));
        var board = Rect.Around(new Vector2(-130, 20), new Vector2(3 * CellSize, CellSize));
        painter.RoundedRect(board.Grown(16), 44, Theme.Ink);
        for (var column = -1; column <= 1; column++)
        {
            painter.RoundedRect(AreaOf(board, column), 34, Color.Lerp(Theme.Ink, Theme.White, 0.14f));
        }

        var shell = Props.TileKinds[0];
        var shrimp = Props.TileKinds[1];
        var slideProgress = Progress(PressStart, PressStart + SlideDuration);
        if (slideProgress < 1)
        {
            DrawTile(painter, AreaOf(board, column: -1 + 2 * slideProgress), shell);
            DrawTile(painter, AreaOf(board, column: 1), shell);
        }
        else
        {
            DrawTile(painter, AreaOf(board, column: 1), shrimp);
        }
        DrawButton(painter, ButtonPosition, Icons.Right, Theme.Blue, IsPressing);
        DrawHand(painter, ButtonPosition);
    }

    /// <param name="column">-1, 0 or 1 for the three cells of the board. A moving tile is in between.</param>
    static Rect AreaOf(Rect board, float column) => Rect.Around(board.Center + new Vector2(column * CellSize, 0), new(CellSize * 0.92f));

    static void DrawTile(Painter painter, Rect area, TileState state)
    {
        painter.RoundedRect(area, 34, state.backgroundColor);
        painter.Draw(state.animal, area.Grown(-24));
    }
}
