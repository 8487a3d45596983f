namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows what a touch on each third of the screen does.</summary>
sealed class TouchGuide : Example
{
    const float WhaleSize = 110;

    /// <summary>From the arrow in the middle of a third to the whale at its left, and to the finger at its right.</summary>
    const float Whalewards = -100;

    const float Fingerwards = 50;

    static readonly Art Whale = Art.Icon("spouting-whale");

    protected override void Draw(Painter painter)
    {
        var (area, third) = (Area, Area.Size.X / 3);
        var touched = Round % 3 - 1;
        painter.Plate(area, 40, Theme.Mist);
        foreach (var (i, sign) in new[] { (-1, Signs.Left), (0, Signs.Up), (1, Signs.Right) })
        {
            var isTapped = i == touched && IsTapping;
            painter.Plate(Rect.Around(new(i * third, 0), new(third - 24, area.Size.Y - 24)), 30, isTapped ? Theme.Green : Theme.White);
            painter.Draw(sign, Rect.Around(new(i * third, 0), new(90)), color: isTapped ? Theme.White : Theme.Grey);
        }
        DrawHand(painter, new(touched * third + Fingerwards, 20));

        var share = Ease.Smooth(Math.Clamp((Moment - 0.5f) * 5, 0, 1));
        var low = area.Min.Y + WhaleSize / 2 + 16;
        var flip = touched == 0 ? share : 0;
        painter.MoveTo(new(touched * third * share + Whalewards, float.Lerp(low, -low, flip)), 180 * flip);
        painter.Draw(Whale, Rect.Around(default, new(WhaleSize)));
    }
}
