namespace Whale.SportsBoard.ChineseChess;

/// <summary>The guide hand selects a piece, the possible moves appear, and the piece captures the computer's general.</summary>
sealed class CaptureDemo(XqPieceColor childsColor) : Demo
{
    /// <summary>Distance between two lines of the board.</summary>
    const float LineDistance = 150;

    static readonly Vector2 ChariotPosition = new(-2 * LineDistance, 0);
    static readonly Vector2 GeneralPosition = new(2 * LineDistance, 0);

    readonly PieceKind chariot = new(XqPieceType.Chariot, childsColor);
    readonly PieceKind general = new(XqPieceType.General, XqRuleEngine.Other(childsColor));

    protected override void Draw(Painter painter)
    {
        DrawBoard(painter);

        // The hand alternately taps the chariot and the general.
        var isSecondTap = Repetition % 2 == 1;
        var hasTapped = PressProgress > 0;
        var isSelected = isSecondTap || hasTapped;
        var isCaptured = isSecondTap && hasTapped;
        if (!isCaptured)
        {
            DrawPiece(painter, general, GeneralPosition, scale: 1);
            if (isSelected) DrawGoals(painter);
        }
        DrawPiece(painter, chariot, isCaptured ? GeneralPosition : ChariotPosition, isSelected ? 1.15f : 1);
        DrawHand(painter, isSecondTap ? GeneralPosition : ChariotPosition);
    }

    void DrawBoard(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Grid.WoodColor);
        painter.Fill(Rect.Around(default, new(Area.Size.X, 6)), Grid.LineColor);
        for (var column = -2; column <= 2; column++)
            painter.Fill(Rect.Around(new(column * LineDistance, 0), new(6, Area.Size.Y)), Grid.LineColor);
    }

    /// <summary>Marks the points to which the chariot can move.</summary>
    static void DrawGoals(Painter painter)
    {
        for (var column = -1; column <= 1; column++) painter.Circle(new(column * LineDistance, 0), width: 84, Theme.Green);
        painter.RoundedOutline(Rect.Around(GeneralPosition, new(LineDistance)), LineDistance / 2, 12, Theme.Green);
    }

    static void DrawPiece(Painter painter, PieceKind piece, Vector2 position, float scale)
    {
        painter.Draw(Props.DiscOf(piece), Rect.Around(position, new(LineDistance * 0.86f * scale)));
        painter.Draw(piece.Icon, Rect.Around(position, new(LineDistance * 0.5f * scale)));
    }
}
