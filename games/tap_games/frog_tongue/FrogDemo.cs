namespace Whale.TapGames.FrogTongue;

/// <summary>Shows how to catch an insect with the frog's tongue: tap shortly before the frog faces the insect.</summary>
sealed class FrogDemo : Demo
{
    /// <summary>Distance of the frog's mouth from its middle.</summary>
    const float MouthDistance = 75;

    /// <summary>Distance of the insect from the frog's mouth.</summary>
    const float InsectDistance = 265;

    /// <summary>
    /// The frog faces the insect, and the tongue shoots out, after this fraction of the demo. The hand taps earlier, because a child who
    /// copies it reacts late.
    /// </summary>
    const float ShotProgress = 0.65f;

    /// <summary>The tongue is back in the frog's mouth after this fraction of the demo.</summary>
    const float ReturnProgress = 0.89f;

    /// <summary>
    /// Degrees by which the frog turns during the demo. The next insect sits on the opposite side, so the frog can go on turning.
    /// </summary>
    const float FrogRotation = 180;

    static readonly Art Insect = Art.Emoji("lady-beetle");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#49BDC4"));
        painter.Draw(Props.Leaf, Rect.Around(default, new(310)));
        // The first insect is on the right.
        var insectAngle = Repetition * FrogRotation;
        painter.SetOrigin(default, insectAngle);
        DrawTongueAndInsect(painter);

        // The frog's picture faces up at 0 degrees, and to the right at -90. When the tongue shoots out, the frog faces the insect.
        var frogAngle = insectAngle + (LoopProgress - ShotProgress) * FrogRotation - 90;
        painter.SetOrigin(default, frogAngle);
        painter.Draw(Props.Frog, Rect.Around(default, new(220)));
        painter.SetOrigin(default);
        DrawHand(painter, new(210, -90));
    }

    void DrawTongueAndInsect(Painter painter)
    {
        // The tongue gets longer until it reaches the insect, and then shorter at the same speed.
        const float catchProgress = (ShotProgress + ReturnProgress) / 2;
        const float shotDuration = catchProgress - ShotProgress;
        var tongueFraction = 1 - MathF.Abs(LoopProgress - catchProgress) / shotDuration;
        var tongueLength = MathF.Max(0, tongueFraction) * InsectDistance;
        var tongueTip = new Vector2(MouthDistance + tongueLength, 0);
        if (tongueLength > 0) painter.Line(default, tongueTip, 26, Theme.Pink);

        if (LoopProgress >= ReturnProgress) return;
        var isCaught = LoopProgress >= catchProgress;
        var insectPosition = isCaught ? tongueTip : new(MouthDistance + InsectDistance, 0);
        painter.Draw(Insect, Rect.Around(insectPosition, new(110)));
    }
}
