namespace Whale.Runners.BridgeRunner;

/// <summary>A plank slides up and down between two others. The hand taps, and the plank stops in the gap.</summary>
sealed class StopDemo : Demo
{
    const float SlidingPlankX = 110;

    static readonly Vector2 PlankSize = new(210, 90);

    protected override void Draw(Painter painter)
    {
        var isStopped = PressProgress > 0; // from the tap until the demo is repeated
        // In radians. The phase and the offset are 0 at the tap, so that the plank stops in the gap without a jump.
        var slidePhase = (PressStart - LoopProgress) * 22;
        var slideOffset = isStopped ? 0 : 75 * MathF.Sin(slidePhase);
        foreach (var x in new[] { -330f, -110, SlidingPlankX, 330 })
        {
            var canSlide = x == SlidingPlankX;
            var area = Rect.Around(new(x, canSlide ? slideOffset : 0), PlankSize);
            painter.RoundedRect(area.Moved(new(0, -14)), 22, Theme.DarkerShade(Theme.Amber));
            painter.RoundedRect(area, 22, canSlide && !isStopped ? Theme.Coral : Theme.Amber);
        }

        var runProgress = Progress(from: PressStart, to: 1);
        painter.Draw(Art.Emoji("fox"), Rect.Around(new(-330 + 420 * runProgress, 70), new(110)));
        DrawHand(painter, new(200, -60));
    }
}
