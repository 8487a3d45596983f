namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>The guide hand taps a button, and the character reaches the flag.</summary>
sealed class TurnDemo : Demo
{
    const int Cells = 4;
    const float Width = 62;

    static readonly Vector2 Room = new(-190, 0), Button = new(250, 20);

    public required Levels Levels { get; init; }

    bool IsWalking => Levels.Current <= LevelMaker.LastWalked;

    protected override int Presses => IsWalking ? 2 : base.Presses;
    protected override float PressSeconds => IsWalking ? 1.2f : base.PressSeconds;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#3C2F7D"));
        var turned = IsWalking ? 0 : Ease.Smooth(Math.Clamp((LoopProgress - 0.5f) / 0.15f, 0, 1));
        var fallen = Ease.In(Math.Clamp((LoopProgress - 0.67f) / 0.12f, 0, 1));
        painter.SetOrigin(Room, turned * 90);
        painter.Fill(Rect.Around(default, new((Cells + 0.4f) * Width)), Color.Hex("#BDE6F2"));
        painter.SetOrigin(default);
        for (var i = 0; i < Cells; i++)
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(i, -1), (i, Cells), (-1, i), (Cells, i)]) Put(painter, Props.Block, x, y, turned * 90, turned * 90);
        Put(painter, Props.Flag, 0, 0, turned * 90, 0);
        Put(painter, Props.Player, IsWalking ? 2 - Walked : 3 - 2.2f * fallen, 0, turned * 90, 0);
        if (IsWalking) DrawButton(painter, Button, Icons.Left, Theme.Blue, IsTapping);
        else DrawButton(painter, Button, Props.TurnLeft, Theme.Purple, IsTapping);
        DrawHand(painter, Button);
    }

    /// <summary>Distance that the character has walked so far in the demo, in cells.</summary>
    float Walked => Math.Clamp(PressProgress * 3, 0, 1) + Math.Clamp(PressProgress * 3 - 2, 0, 0.8f);

    static void Put(Painter painter, Art art, float x, float y, float turn, float own)
    {
        var position = new Vector2(x - (Cells - 1) / 2f, y - (Cells - 1) / 2f) * Width;
        var direction = Angles.Direction(turn);
        painter.SetOrigin(Room + new Vector2(position.X * direction.X - position.Y * direction.Y, position.X * direction.Y + position.Y * direction.X), own);
        painter.Draw(art, Rect.Around(default, new(Width)));
        painter.SetOrigin(default);
    }
}
