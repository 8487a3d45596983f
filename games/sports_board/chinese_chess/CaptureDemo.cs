namespace Whale.SportsBoard.ChineseChess;

/// <summary>The guide hand selects a red piece, the possible moves appear, and the piece captures the black general.</summary>
sealed class CaptureDemo : Demo
{
    const float Step = 150;

    static readonly Piece Chariot = new(XqPieceType.Chariot, XqPieceColor.Red), General = new(XqPieceType.General, XqPieceColor.Black);
    static readonly Vector2 From = new(-2 * Step, 0), Goal = new(2 * Step, 0);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Grid.Wood);
        painter.Fill(Rect.Around(default, new(Area.Size.X, 6)), Grid.Ink);
        for (var file = -2; file <= 2; file++) painter.Fill(Rect.Around(new(file * Step, 0), new(6, Area.Size.Y)), Grid.Ink);
        var isCapture = Repetition % 2 == 1;
        var isPressed = PressProgress > 0;
        var isCaptured = isCapture && isPressed;
        if (!isCaptured)
        {
            DrawPiece(painter, General, Goal, 1);
            if (isCapture || isPressed) ShowGoals(painter);
        }
        DrawPiece(painter, Chariot, isCaptured ? Goal : From, isCapture || isPressed ? 1.15f : 1);
        DrawHand(painter, isCapture ? Goal : From);
    }

    static void ShowGoals(Painter painter)
    {
        for (var file = -1; file <= 1; file++) painter.Circle(new(file * Step, 0), 84, Theme.Green);
        painter.RoundedOutline(Rect.Around(Goal, new(Step)), Step / 2, 12, Theme.Green);
    }

    static void DrawPiece(Painter painter, Piece piece, Vector2 position, float scale)
    {
        painter.Draw(Props.Of(piece), Rect.Around(position, new(Step * 0.86f * scale)));
        painter.Draw(piece.Icon, Rect.Around(position, new(Step * 0.5f * scale)));
    }
}
