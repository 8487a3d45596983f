namespace Whale.TapGames.RisingBall;

/// <summary>The hand draws the platform aside until its gap is below the ball, and the ball falls through.</summary>
sealed class TurningExample : Example
{
    const float Through = 0.7f;

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        painter.Plate(Rect.Around(default, new(120, 420)), 0, Color.Hex("#F4F8FF"));
        var way = 200 * Ease.Smooth(PressShare);
        Ring(-10, way - 200);
        Ring(-160, 180);
        var ball = Moment < Through ? 40 + 90 * MathF.Abs(MathF.Sin(Moment / Through * MathF.PI * 3)) : float.Lerp(40, -112, MathF.Min(1, (Moment - Through) * 8));
        painter.Disc(new(0, ball), 64, Theme.Ink);
        painter.Disc(new(0, ball), 54, Theme.Pink);
        DrawHand(painter, new(way - 60, -70));

        void Ring(float y, float gap)
        {
            painter.Plate(new(new(-330, y - 18), new(gap - 60, y + 18)), 16, Color.Hex("#FFC531"));
            painter.Plate(new(new(gap + 60, y - 18), new(330, y + 18)), 16, Color.Hex("#FFC531"));
        }
    }
}
