using System.Numerics;

namespace Whale.Runners.SpeedTunnel;

/// <summary>Shows what a touch on each third of the screen does.</summary>
sealed class TouchGuide : Example
{
    const float WhaleSize = 110;

    static readonly Art Whale = Art.Icon("spouting-whale");

    protected override void Draw(Painter painter)
    {
        var (area, third) = (Area, Area.Size.X / 3);
        var touched = Round % 3;
        painter.Plate(area, 40, Theme.Mist);
        for (var i = 0; i < 3; i++)
        {
            var middle = new Vector2(area.Min.X + third * (i + 0.5f), 0);
            painter.Plate(Rect.Around(middle, new(third - 24, area.Size.Y - 24)), 30, i == touched && IsTapping ? Theme.Yellow : Theme.White);
            var sign = i switch { 0 => Signs.Left, 2 => Signs.Right, _ => Signs.Up };
            painter.Draw(sign, Rect.Around(middle + new Vector2(0, i == 1 ? 10 : 0), new(90)), color: Theme.Grey);
        }

        var share = Ease.Smooth(Math.Clamp((Moment - 0.5f) * 5, 0, 1));
        var low = area.Min.Y + WhaleSize / 2 + 8;
        var place = touched == 1 ? new Vector2(0, float.Lerp(low, -low, share)) : new Vector2((touched - 1) * third * share, low);
        painter.MoveTo(place, touched == 1 ? 180 * share : 0);
        painter.Draw(Whale, Rect.Around(default, new(WhaleSize)));
        painter.MoveTo(default);
        DrawHand(painter, new(area.Min.X + third * (touched + 0.5f), -20));
    }
}
