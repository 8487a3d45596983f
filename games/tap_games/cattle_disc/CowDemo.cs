namespace Whale.TapGames.CattleDisc;

/// <summary>The guide hand taps, and a cow jumps from the middle of the planet into the gap between the others.</summary>
sealed class CowDemo : Demo
{
    /// <summary>The cow jumps after this fraction of the demo. The hand taps earlier, because a child who copies it reacts late.</summary>
    const float Jump = 0.55f;

    /// <summary>The cow lands on the rim of the planet after this fraction of the demo.</summary>
    const float Landing = 0.7f;

    /// <summary>
    /// Degrees by which the cows walk around the planet during the demo. By its end, each cow is where the next one was at its start.
    /// </summary>
    const float WalkingDegrees = 90;

    /// <summary>Radius of the circle on which the cows walk.</summary>
    const float Radius = 150;

    static readonly Art Cow = Art.Emoji("cow");
    static readonly Vector2 PlanetCenter = new(0, -25);

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#2A2060"));
        painter.Draw(Props.Planets[0], Rect.Around(PlanetCenter, new(240)));

        // The cows walk clockwise. The gap between them reaches the top of the planet (0 degrees) when the new cow lands there.
        var gapAngle = (Landing - LoopProgress) * WalkingDegrees;
        for (var i = 1; i < 4; i++) DrawCow(painter, gapAngle + 90 * i, Radius);
        if (LoopProgress > Jump)
        {
            var jumpProgress = MathF.Min(1, (LoopProgress - Jump) / (Landing - Jump));
            var hasLanded = LoopProgress >= Landing;
            var angle = hasLanded ? gapAngle : 0; // After landing, the new cow walks with the others.
            DrawCow(painter, angle, Radius * jumpProgress);
        }
        painter.SetOrigin(default);
        DrawHand(painter, new(290, -60));
    }

    /// <param name="angle">Position of the cow around the planet, in degrees. 0 is at the top.</param>
    /// <param name="distance">Distance of the cow from the planet's centre.</param>
    static void DrawCow(Painter painter, float angle, float distance)
    {
        painter.SetOrigin(PlanetCenter, angle);
        painter.Draw(Cow, Rect.Around(new(0, distance), new(74)), isMirrored: true);
    }
}
