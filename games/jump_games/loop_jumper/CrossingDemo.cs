namespace Whale.Jumps.LoopJumper;

/// <summary>The guide hand taps, and the hamster jumps away from a burr.</summary>
sealed class CrossingDemo : Demo
{
    /// <summary>Radius of the wheel.</summary>
    const float Radius = 180;

    /// <summary>During the demo, the hamster runs this many degrees around the wheel.</summary>
    const float DistanceInDegrees = 130;

    /// <summary>Angle on the wheel where the hamster starts, in degrees.</summary>
    const float StartAngle = -150;

    /// <summary>
    /// Angle on the wheel where the hamster jumps, in degrees. The hamster gets there just after the hand has begun to tap.
    /// </summary>
    const float JumpAngle = -88;

    /// <summary>Angle between the hamster and the burr at the start of the demo, in degrees.</summary>
    const float FirstBurrAngle = 72;

    /// <summary>Angle between the hamster and the burr at the end of the demo, in degrees.</summary>
    const float LastBurrAngle = 6;

    /// <summary>Angle between two nuts, in degrees.</summary>
    const float NutSpacing = 24;

    static readonly Art Hamster = Art.Emoji("hamster");
    static readonly Art Nut = Art.Emoji("peanuts");

    /// <summary>Angle on the wheel that the hamster would have reached without a jump.</summary>
    float RunAngle => StartAngle + DistanceInDegrees * LoopProgress;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.RoundedOutline(Rect.Around(default, new(2 * Radius + 24)), Radius + 12, 16, Theme.Purple);
        for (var nutAngle = StartAngle + NutSpacing; nutAngle < StartAngle + 360; nutAngle += NutSpacing)
        {
            if (!IsEaten(nutAngle)) DrawOnWheel(painter, Nut, nutAngle, height: 30, size: 44);
        }
        DrawBurr(painter);
        DrawHamster(painter);
        DrawHand(painter, new(320, -60));
    }

    /// <summary>The hamster eats the nuts on its path before the jump, and those on the opposite side after the jump.</summary>
    bool IsEaten(float nutAngle)
    {
        var isOnFirstPath = nutAngle < MathF.Min(RunAngle, JumpAngle);
        // After the jump, the hamster runs on from the landing angle.
        var hasJumped = RunAngle > JumpAngle;
        const float landingAngle = JumpAngle + 180;
        var oppositeRunAngle = RunAngle + 180;
        var isOnSecondPath = hasJumped && nutAngle > landingAngle && nutAngle < oppositeRunAngle;
        return isOnFirstPath || isOnSecondPath;
    }

    /// <summary>
    /// Draws the burr, which comes closer to the running hamster: alternately from ahead and from behind. As in the game, the slow burr
    /// ahead is larger than the fast one behind.
    /// </summary>
    void DrawBurr(Painter painter)
    {
        var isBehind = Repetition % 2 == 1;
        var angleToHamster = float.Lerp(FirstBurrAngle, LastBurrAngle, LoopProgress);
        var burrAngle = isBehind ? RunAngle - angleToHamster : RunAngle + angleToHamster;
        DrawOnWheel(painter, Props.Burr, burrAngle, height: 45, size: isBehind ? 76 : 100);
    }

    void DrawHamster(Painter painter)
    {
        // Falls from 1 to -1 while the hamster jumps to the opposite side.
        var side = 1 - 2 * Ease.Smooth(PressProgress);
        var position = Angles.Direction(RunAngle) * (Radius - 50) * side;
        // The feet point to the wheel, so the hamster turns upside down during the jump.
        var jumpRotation = 90 * (1 - side);
        painter.SetOrigin(position, RunAngle + 90 + jumpRotation);
        painter.Draw(Hamster, Rect.Around(default, new(110)));
        painter.SetOrigin(default);
    }

    /// <param name="height">Distance from the wheel to the centre of the picture.</param>
    static void DrawOnWheel(Painter painter, Art art, float angle, float height, float size)
    {
        var center = Angles.Direction(angle) * (Radius - height);
        painter.Draw(art, Rect.Around(center, new(size)));
    }
}
