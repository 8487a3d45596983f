namespace Whale.MatchPuzzles.NumberTiles;

/// <summary>The guide hand presses an arrow button. One shell slides to the other, and they merge into a shrimp.</summary>
sealed class SlideDemo : Demo
{
    const float Cell = 180;
    const float Slide = 0.12f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE3F7"));
        var board = Rect.Around(new Vector2(-130, 20), new Vector2(3 * Cell, Cell));
        painter.RoundedRect(board.Grown(16), 44, Theme.Ink);
        for (var i = -1; i <= 1; i++) painter.RoundedRect(AreaOf(board, i), 34, Color.Lerp(Theme.Ink, Theme.White, 0.14f));
        var progress = Math.Clamp((LoopProgress - 0.5f) / Slide, 0, 1);
        if (progress < 1)
        {
            DrawTile(painter, AreaOf(board, -1 + 2 * progress), Props.States[0]);
            DrawTile(painter, AreaOf(board, 1), Props.States[0]);
        }
        else DrawTile(painter, AreaOf(board, 1), Props.States[1]);
        var button = new Vector2(300, 20);
        DrawButton(painter, button, Icons.Right, Theme.Blue, IsTapping);
        DrawHand(painter, button);
    }

    static Rect AreaOf(Rect board, float column) => Rect.Around(board.Center + new Vector2(column * Cell, 0), new(Cell * 0.92f));

    static void DrawTile(Painter painter, Rect area, TileState state)
    {
        painter.RoundedRect(area, 34, state.backgroundColor);
        painter.Draw(state.animal, area.Grown(-24));
    }
}
