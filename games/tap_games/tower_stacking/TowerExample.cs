namespace Whale.TapGames.TowerStacking;

/// <summary>The hand taps, and the floor falls on its two pillars.</summary>
sealed class TowerExample : Example
{
    const float Drop = 0.5f;

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area, Theme.Radius, Color.Hex("#BDEBFF"));
        painter.Draw(Props.Ground, Rect.Around(new(0, -175), new(520, 75)));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1]) painter.Draw(Props.Pillars[0], Rect.Around(new(side * 95, -57), new(78, 162)));
        var fall = Ease.In(Math.Clamp((Moment - Drop) / 0.15f, 0, 1));
        var x = 130 * MathF.Cos(MathF.Min(Moment, Drop) / Drop * MathF.PI * 1.5f);
        painter.Draw(Props.Platforms[0], Rect.Around(new(x, float.Lerp(160, 48, fall)), new(336, 48)));
        DrawHand(painter, new(290, -40));
    }
}
