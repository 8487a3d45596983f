namespace Whale.Shooters.EscapeShooter;

/// <summary>
/// The launcher rotates to a gap in the ring, the guide hand taps, and the star escapes. In every third repetition the star hits the ring.
/// </summary>
sealed class EscapeDemo : Demo
{
    /// <summary>The launcher shoots after this fraction of the demo.</summary>
    const float ShotProgress = 0.5f;

    /// <summary>A star that flies through the gap stops after this fraction of the demo.</summary>
    const float FlightEndProgress = ShotProgress + 0.3f;

    /// <summary>Width of the gap in the ring, in degrees.</summary>
    const float GapWidth = 60;

    const float RingRadius = 150;

    /// <summary>Distance from the launcher at which a star hits the ring.</summary>
    const float HitDistance = RingRadius - 36;

    protected override void Draw(Painter painter)
    {
        // The star flies to the right in the first repetition, and to the left in the other two. In the third, the gap is on the wrong
        // side.
        var repetition = Repetition % 3;
        var escapes = repetition < 2;
        var shotAngle = repetition == 0 ? 0 : 180;
        var gapAngle = escapes ? shotAngle : 0;

        painter.RoundedRect(Area, Theme.Radius, Theme.Night);
        DrawRing(painter, gapAngle);
        if (LoopProgress > ShotProgress) DrawStar(painter, shotAngle, escapes);

        // The launcher rotates steadily, and has the angle of the shot at the moment of the shot. In its picture it points up, so it has to
        // rotate by 90 degrees less.
        var launcherAngle = shotAngle - 90 + (LoopProgress - ShotProgress) * 160;
        painter.SetOrigin(default, launcherAngle);
        painter.Draw(Props.Launcher, Rect.Around(default, new(130)));
        painter.SetOrigin(default);
        DrawHand(painter, new(90, -120));
    }

    static void DrawRing(Painter painter, float gapAngle)
    {
        var points = new List<LinePoint>();
        for (var angle = GapWidth / 2; angle <= 360 - GapWidth / 2; angle += 4)
        {
            var position = Angles.Direction(gapAngle + angle) * RingRadius;
            points.Add(new(new Vector3(position, 0), 26, Theme.Teal));
        }
        painter.Line([.. points]);
    }

    /// <param name="escapes">Whether the star flies through the gap. Otherwise it stops at the ring.</param>
    void DrawStar(Painter painter, float angle, bool escapes)
    {
        var distance = float.Lerp(60, 380, Progress(ShotProgress, FlightEndProgress));
        if (!escapes) distance = MathF.Min(distance, HitDistance);
        var star = Angles.Direction(angle) * distance;
        painter.Draw(Art.Emoji("star"), Rect.Around(star, new(64)));
        var hasHitRing = !escapes && distance == HitDistance;
        if (hasHitRing) DrawCross(painter, star + new Vector2(0, 70));
    }
}
