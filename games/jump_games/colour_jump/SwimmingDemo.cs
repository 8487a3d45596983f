namespace Whale.Jumps.ColourJump;

/// <summary>A fish passes. The guide hand taps several times, and each tap lifts the jellyfish, which sinks between the taps.</summary>
sealed class SwimmingDemo : Demo
{
    protected override float PressSeconds => 1.9f;
    protected override int Presses => 4;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        painter.Draw(Props.Pufferfish, Rect.Around(new(-300 + 1100 * LoopProgress, 40), new(145, 120)), isMirrored: true);
        var taps = PressProgress * (Presses - 0.5f);
        var height = -130 + 65 * ((int)taps + 1.4f * Ease.Out(MathF.Min(1, taps % 1 * 2)) - 0.4f * taps % 1);
        painter.Draw(Props.Jellyfish, Rect.Around(new(-130, height), IsTapping ? new(130, 90) : new(110)));
        DrawHand(painter, new(250, -60));
    }
}
