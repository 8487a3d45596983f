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
    bool IsWalking => Levels.Current <= LevelMaker.LastWalkingLevel;

    protected override int Presses => IsWalking ? 2 : base.Presses;
    protected override float PressSeconds => IsWalking ? 1.2f : base.PressSeconds;

    /// <summary>Distance that the character has walked so far in the demo, in cells.</summary>
    float WalkedDistance
    {
        get
        {
            // The first third of the progress is a tap, the second one a pause, and the last one another tap. Each tap is a step.
            var firstStep = Math.Clamp(PressProgress * 3, 0, 1);
            var secondStep = Math.Clamp(PressProgress * 3 - 2, 0, 0.8f); // ends just before the flag, so that both stay visible
            return firstStep + secondStep;
        }
    }

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#3C2F7D"));

        var turnProgress = IsWalking ? 0 : Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) / 0.15f, 0, 1));
        var fallProgress = Ease.In(Math.Clamp((LoopProgress - 0.67f) / 0.12f, 0, 1));
        var roomAngle = turnProgress * 90;
        painter.SetOrigin(RoomCenter, roomAngle);
        painter.Fill(Rect.Around(default, new((Cells + 0.4f) * CellWidth)), Color.Hex("#BDE6F2"));
        painter.SetOrigin(default);

        for (var i = 0; i < Cells; i++)
        {
            DrawBlock(i, -1);
            DrawBlock(i, Cells);
            DrawBlock(-1, i);
            DrawBlock(Cells, i);
        }
        DrawTile(painter, Props.Flag, 0, 0, roomAngle, tileAngle: 0);
        // After the rotation, the character falls towards column 0. It stops above the flag, so that both stay visible.
        var playerX = IsWalking ? 2 - WalkedDistance : 3 - 2.2f * fallProgress;
        DrawTile(painter, Props.Player, playerX, 0, roomAngle, tileAngle: 0);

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
        var direction = Angles.Direction(roomAngle);
        var rotatedOffset = new Vector2(offset.X * direction.X - offset.Y * direction.Y, offset.X * direction.Y + offset.Y * direction.X);
        painter.SetOrigin(RoomCenter + rotatedOffset, tileAngle);
        painter.Draw(art, Rect.Around(default, new(CellWidth)));
        painter.SetOrigin(default);
    }
}
