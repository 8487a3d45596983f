namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The guide hand taps a button, and the character reaches the flag.</summary>
sealed class TurnDemo : Demo
{
    /// <summary>Number of cells in a row and in a column of the room, without its walls.</summary>
    const int Cells = 4;

    const float CellWidth = 62;

    static readonly Vector2 RoomCenter = new(-190, 0);
    static readonly Vector2 ButtonCenter = new(250, 20);

    public required Levels Levels { get; init; }

    /// <summary>Whether the demo shows how to walk. Later levels show how to turn the room.</summary>
    bool IsWalking => Levels.Current <= zltxGameManager.LastWalkingLevel;

    protected override int Presses => IsWalking ? 2 : base.Presses;
    protected override float PressSeconds => IsWalking ? 1.2f : base.PressSeconds;

    /// <summary>Distance that the character has walked so far in the demo, in cells.</summary>
    float WalkedDistance
    {
        get
        {
            // The hand taps twice. PressProgress covers three equally long phases: the first tap, a pause and the second tap.
            const int phaseCount = 3;
            const int phasesBeforeSecondTap = 2;
            var phasesPassed = PressProgress * phaseCount;

            // With each tap, the character walks a step. The second one is shorter than a cell, so that the flag stays visible.
            var firstStep = Math.Clamp(phasesPassed, 0, 1);
            var secondStep = Math.Clamp(phasesPassed - phasesBeforeSecondTap, 0, 0.8f);
            return firstStep + secondStep;
        }
    }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#3C2F7D"));

        // The room turns while the hand presses the button. After that, the character falls.
        var turnProgress = IsWalking ? 0 : Ease.Smooth(PressProgress);
        var fallProgress = Ease.In(Progress(from: PressEnd, to: 0.79f));
        var roomAngle = turnProgress * 90;
        painter.SetOrigin(RoomCenter, roomAngle);
        painter.Fill(Rect.Around(default, new(Cells * CellWidth)), Color.Hex("#BDE6F2"));
        painter.SetOrigin(default);

        for (var i = 0; i < Cells; i++)
        {
            DrawBlock(i, -1);
            DrawBlock(i, Cells);
            DrawBlock(-1, i);
            DrawBlock(Cells, i);
        }
        DrawTile(painter, Props.Flag, 0, 0, roomAngle, tileAngle: 0);
        // The character moves along its row to the flag in column 0. In the rotated room, this row is vertical, so the character falls.
        var playerColumn = IsWalking ? 2 - WalkedDistance : 3 - 2.2f * fallProgress;
        DrawTile(painter, Props.Player, playerColumn, 0, roomAngle, tileAngle: 0);

        if (IsWalking) DrawButton(painter, ButtonCenter, Icons.Left, Theme.Blue, IsPressing);
        else DrawButton(painter, ButtonCenter, Props.TurnLeft, Theme.Purple, IsPressing);
        DrawHand(painter, ButtonCenter);

        void DrawBlock(int x, int y) => DrawTile(painter, Props.Block, x, y, roomAngle, tileAngle: roomAngle);
    }

    /// <summary>Draws a tile in the rotated room.</summary>
    /// <param name="x">Column, starting at 0 on the left while the room isn't rotated.</param>
    /// <param name="y">Row, starting at 0 at the bottom while the room isn't rotated.</param>
    static void DrawTile(Painter painter, Art art, float x, float y, float roomAngle, float tileAngle)
    {
        var offset = new Vector2(x - (Cells - 1) / 2f, y - (Cells - 1) / 2f) * CellWidth;
        var rowDirection = Angles.Direction(roomAngle);
        var columnDirection = new Vector2(-rowDirection.Y, rowDirection.X);
        var rotatedOffset = offset.X * rowDirection + offset.Y * columnDirection;
        painter.SetOrigin(RoomCenter + rotatedOffset, tileAngle);
        painter.Draw(art, Rect.Around(default, new(CellWidth)));
        painter.SetOrigin(default);
    }
}
