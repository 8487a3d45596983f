namespace Whale.Jumps.BallPlatformer;

/// <summary>The guide hand taps the door. The ball rolls there, and jumps onto the step in front of the door.</summary>
sealed class JumpDemo : Demo
{
    const float Ground = -110, Step = -20, Edge = 20, BallSize = 92;

    static readonly Color Grass = Color.Hex("#7CC94F");
    static readonly Vector2 Door = new(290, Step + 86);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BFE6F7"));
        painter.Fill(new Rect(new(Area.Min.X + 20, Area.Min.Y), new(Area.Max.X - 20, Ground)), Grass);
        painter.Fill(new Rect(new(Edge, Area.Min.Y), new(Area.Max.X - 20, Step)), Grass);
        painter.Draw(Props.OpenDoor, Rect.Around(Door, new(108, 172)));
        var progress = Math.Clamp((LoopProgress - 0.5f) / 0.42f, 0, 1);
        var jump = Math.Clamp((progress - 0.35f) / 0.35f, 0, 1);
        var x = float.Lerp(-330, Door.X, progress);
        painter.SetOrigin(new(x, float.Lerp(Ground, Step, jump) + BallSize / 2 + 130 * 4 * jump * (1 - jump)), -x * 1.2f);
        if (progress < 1) painter.Draw(Props.Ball, Rect.Around(default, new(BallSize)));
        painter.SetOrigin(default);
        DrawHand(painter, Door);
    }
}
