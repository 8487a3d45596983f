namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// The launcher rotates to a gap in the ring, the guide hand taps, and the star escapes. In every third repetition the star hits the ring.
/// </summary>
sealed class EscapeDemo : Demo
{
    const float Shot = 0.5f;
    const float Opening = 60;
    const float Radius = 150;

    protected override void Draw(Painter painter)
    {
        var isFree = Repetition % 3 < 2;
        var side = Repetition % 3 == 0 ? 0 : 180;
        var opening = isFree ? side : 0;
        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        var wall = new List<LinePoint>();
        for (var angle = Opening / 2; angle <= 360 - Opening / 2; angle += 4)
            wall.Add(new(new Vector3(Angles.Direction(opening + angle) * Radius, 0), 26, Theme.Teal));
        painter.Line(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(wall));
        var rotation = side - 90 + (LoopProgress - Shot) * 160;
        if (LoopProgress > Shot)
        {
            var distance = MathF.Min(isFree ? 380 : Radius - 36, float.Lerp(60, 380, (LoopProgress - Shot) / 0.3f));
            var star = Angles.Direction(side) * distance;
            painter.Draw(Art.Emoji("star"), Rect.Around(star, new(64)));
            if (distance == Radius - 36) DrawCross(painter, star + new Vector2(0, 70));
        }
        painter.SetOrigin(default, rotation);
        painter.Draw(Props.Launcher, Rect.Around(default, new(130)));
        painter.SetOrigin(default);
        DrawHand(painter, new(90, -120));
    }
}
