namespace Whale.LinePuzzles.LiquidSort;

/// <summary>
/// The guide hand taps one tube and then another, and water pours from the first into the second. After two pours each colour has a tube of
/// its own.
/// </summary>
sealed class PourDemo : Demo
{
    // Colours of the water, as in a Level: each is the digit of its index in Props.Colors.
    const char Red = '0';
    const char Blue = '2';

    /// <summary>Points per unit of the world.</summary>
    const float Scale = 62;

    // Positions of the tubes. The left one pours red water into the middle one, and then blue water into the right one.
    static readonly Vector2 LeftTube = new(-240, -200);
    static readonly Vector2 MiddleTube = new(0, -200);
    static readonly Vector2 RightTube = new(240, -200);

    protected override int Presses => 2;
    protected override float PressSeconds => 0.8f;

    protected override void Draw(Painter painter)
    {
        var isSecondPour = Repetition % 2 == 1;
        // The left tube tilts when the second tap begins, and then pours and returns. The first tap, a pause and the second tap take a third
        // of the press each.
        var secondTapStart = float.Lerp(PressStart, PressEnd, 2 / 3f);
        var tiltProgress = Ease.Smooth(Progress(secondTapStart, 0.68f));
        var pourProgress = Ease.Smooth(Progress(0.68f, 0.86f));
        var returnProgress = Ease.Smooth(Progress(0.88f, 0.98f));

        // Units of water that are still in the left tube. It begins with two units of blue, and one unit of red above them.
        var redUnits = isSecondPour ? 0 : 1 - pourProgress;
        var blueUnits = isSecondPour ? 2 - 2 * pourProgress : 2;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#CBE6FA"));

        // There is one tubeful of each colour. What isn't in the left tube is in one of the others.
        var middleRedUnits = Level.Capacity - redUnits;
        var rightBlueUnits = Level.Capacity - blueUnits;
        var isPouring = pourProgress is > 0 and < 1;
        DrawTube(painter, MiddleTube, angle: 0, [new(Red, middleRedUnits)], isPouring && !isSecondPour);
        DrawTube(painter, RightTube, angle: 0, [new(Blue, rightBlueUnits)], isPouring && isSecondPour);

        // The left tube rises during the first tap, and the hand moves to the other tube during the pause.
        var riseProgress = Math.Clamp(PressProgress * 3, 0, 1);
        var handProgress = Math.Clamp(PressProgress * 3 - 1, 0, 1);

        // The lip is the upper right corner of the left tube. It moves to a point above the other tube. The position of the tube follows from
        // that of its lip.
        var otherTube = isSecondPour ? RightTube : MiddleTube;
        var lift = Tube.Rise * Scale * riseProgress * (1 - returnProgress);
        var risenLip = LeftTube + new Vector2(0, lift) + Tube.Lip(side: 1) * Scale;
        var pouringLip = otherTube + new Vector2(0, Tube.PourHeight * Scale);
        var tiltFraction = tiltProgress * (1 - returnProgress);
        var lip = Vector2.Lerp(risenLip, pouringLip, tiltFraction);
        var angle = -tiltFraction * Tube.TiltFor(redUnits + blueUnits);
        var bottomToLip = Tube.TiltedLip(angle, side: 1) * Scale;
        var tubePosition = lip - bottomToLip;
        DrawTube(painter, tubePosition, angle, [new(Blue, blueUnits), new(Red, redUnits)]);

        DrawHand(painter, Vector2.Lerp(LeftTube, otherTube, handProgress) + new Vector2(0, 100));
    }

    /// <param name="isReceiving">Whether water falls into the tube.</param>
    static void DrawTube(Painter painter, Vector2 position, float angle, IReadOnlyList<dspLiquid> liquids, bool isReceiving = false)
    {
        painter.SetOrigin(position, angle);
        Tube.DrawBack(painter, Scale);
        var units = liquids.Sum(liquid => liquid.Value);
        if (isReceiving) Tube.DrawStream(painter, units, Tube.StreamWidth, liquids[^1].Color, Scale);
        Tube.Draw(painter, liquids, angle, scale: Scale);
        var isSorted = liquids is [{ Value: Level.Capacity }];
        Face.Draw(painter, gaze: default, isGlad: isSorted, scale: Scale);
        painter.SetOrigin(default);
    }
}
