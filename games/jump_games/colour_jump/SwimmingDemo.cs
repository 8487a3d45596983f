namespace Whale.Jumps.ColourJump;

/// <summary>A fish passes. The guide hand taps several times, and each tap lifts the jellyfish, which sinks between the taps.</summary>
sealed class SwimmingDemo : Demo
{
    // Four taps, which take 1.9 s together.
    protected override int Presses => 4;
    protected override float PressSeconds => 1.9f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        var fishX = -300 + 1100 * LoopProgress;
        painter.Draw(Props.Pufferfish, Rect.Around(new(fishX, 40), new(145, 120)), isMirrored: true);

        var jellyfishSize = IsPressing ? new Vector2(130, 90) : new(110);
        painter.Draw(Props.Jellyfish, Rect.Around(new(-130, JellyfishY()), jellyfishSize));
        DrawHand(painter, new(250, -60));
    }

    /// <summary>Returns the vertical position of the jellyfish. Each tap lifts it by 1.4 steps, and then it sinks by 0.4 steps.</summary>
    float JellyfishY()
    {
        const float stepHeight = 65;
        // The first half of each step is a tap, and the second half a pause. After the last tap, there is no pause.
        var steps = PressProgress * (Presses - 0.5f);
        var finishedSteps = (int)steps;
        var stepProgress = steps % 1;
        var rise = 1.4f * Ease.Out(MathF.Min(1, stepProgress * 2));
        var sinking = 0.4f * stepProgress;
        return -130 + stepHeight * (finishedSteps + rise - sinking);
    }
}
