using System.Numerics;

namespace Whale.Vision.WhaleClimb;

/// <summary>A long piece of reef. Its colours are as bright for one eye as for the other.</summary>
sealed class Reef : Drawable
{
    const float Knob = 0.42f;

    static readonly Color Light = Color.Hex("#D9B4D9");
    static readonly Color Body = Color.Hex("#B98FB9");
    static readonly Color Shade = Color.Hex("#7D5A7D");

    protected override void Draw(Painter painter)
    {
        painter.Plate(Area.Moved(new(0, -0.1f)), 0.4f, Shade);
        painter.Plate(Area, 0.4f, Body);
        for (var x = Area.Min.X + 0.5f; x < Area.Max.X - 0.4f; x += 0.9f)
            painter.Plate(Rect.Around(new Vector2(x, Area.Max.Y - 0.22f), new(Knob, Knob * 0.5f)), Knob, Light);
    }
}
