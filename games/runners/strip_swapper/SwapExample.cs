namespace Whale.Runners.StripSwapper;

/// <summary>A stone comes, the hand presses the arrow, and the monkey runs on beneath the bridge.</summary>
sealed class SwapExample : Example
{
    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#2B2160"));
        for (var tile = -2; tile < 2; tile++) painter.Draw(Props.Bridge, Rect.Around(new(tile * 280 + 140, 0), new(281, 42)));
        var swap = Ease.Smooth(Math.Clamp((Moment - 0.5f) * 7, 0, 1));
        painter.Draw(Props.Meteors[0], Rect.Around(new(620 - 1100 * Moment, 80), new(120)));
        painter.MoveTo(new(-120, float.Lerp(75, -75, swap)), 180 * swap);
        painter.Draw(Props.Head, Rect.Around(default, new(125)));
        painter.MoveTo(default);
        DrawButton(painter, new(300, -130), Signs.Down, Theme.Purple, IsTapping);
        DrawHand(painter, new(300, -130));
    }
}
