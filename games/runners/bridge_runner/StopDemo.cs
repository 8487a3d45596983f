namespace Whale.Runners.BridgeRunner;

/// <summary>A plank slides up and down between two others. The hand taps, and the plank stops in the gap.</summary>
sealed class StopDemo : Demo
{
    static readonly Vector2 Plank = new(210, 90);

    protected override void Draw(Painter painter)
    {
        var isStopped = PressProgress > 0;
        var height = isStopped ? 0 : 75 * MathF.Cos(LoopProgress * 22);
        foreach (var x in new[] { -330f, -110, 110, 330 })
        {
            var slides = x == 110;
            var area = Rect.Around(new(x, slides ? height : 0), Plank);
            painter.RoundedRect(area.Moved(new(0, -14)), 22, Theme.Edge(Theme.Amber));
            painter.RoundedRect(area, 22, slides && !isStopped ? Theme.Coral : Theme.Amber);
        }
        var runner = Rect.Around(new(-330 + 420 * MathF.Max(0, LoopProgress - 0.5f) * 2, 70), new(110));
        painter.Draw(Art.Emoji("fox"), runner);
        DrawHand(painter, new(200, -60));
    }
}
