namespace Whale.Jumps.BallPlatformer;

/// <summary>The hand taps the arrow, and the ball jumps over the thorns to its door.</summary>
sealed class JumpExample : Example
{
    static readonly Vector2 Arrow = new(300, -95);

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BFE6F7"));
        painter.Fill(new Rect(new(Area.Min.X + 20, Area.Min.Y), new(Area.Max.X - 20, -60)), Color.Hex("#7CC94F"));
        painter.Draw(Props.OpenDoor, Rect.Around(new Vector2(340, 26), new(108, 172)));
        painter.Draw(Props.Thorns, Rect.Around(new Vector2(0, -30), new(90, 63)));
        var jump = Math.Clamp((Moment - 0.46f) / 0.3f, 0, 1);
        var x = float.Lerp(-330, 340, Moment);
        painter.MoveTo(new(x, -14 + 150 * 4 * jump * (1 - jump)), -x * 1.2f);
        if (Moment < 0.96f) painter.Draw(Props.Ball, Rect.Around(default, new(92)));
        painter.MoveTo(default);
        DrawButton(painter, Arrow, Signs.Up, Theme.Coral, IsTapping);
        DrawHand(painter, Arrow);
    }
}
