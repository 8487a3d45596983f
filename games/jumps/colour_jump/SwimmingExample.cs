namespace Whale.Jumps.ColourJump;

/// <summary>A fish passes, the hand taps, and the jellyfish swims up behind it.</summary>
sealed class SwimmingExample : Example
{
    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#4FA6E2"));
        painter.Draw(Props.Pufferfish, Rect.Around(new(-380 + 700 * Moment, 40), new(145, 120)), isMirrored: true);
        var height = Moment < 0.45f ? -110 - 30 * Moment : -124 + 250 * Ease.Out(MathF.Min(1, (Moment - 0.45f) * 2.5f));
        painter.Draw(Props.Jellyfish, Rect.Around(new(-130, height), IsTapping ? new(130, 90) : new(110)));
        DrawHand(painter, new(250, -60));
    }
}
