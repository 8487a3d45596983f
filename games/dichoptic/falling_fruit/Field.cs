using System.Numerics;

namespace Whale.Dichoptic.FallingFruit;

/// <summary>Stripes from edge to edge of the window, in a colour that the eye that sees the fruit hardly sees.</summary>
public sealed class Field : Drawable
{
    const float StripeWidth = 40;

    static readonly (Color Light, Color Dark) Blue = (Color.Hex("#2C4D7E"), Color.Hex("#233D66"));
    static readonly (Color Light, Color Dark) Red = (Color.Hex("#7E3A44"), Color.Hex("#662E38"));

    /// <summary>The one that sees the fruit.</summary>
    public Eye TrainedEye { get; set; }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var (light, dark) = TrainedEye == Eye.Left ? Red : Blue;
        painter.Fill(window, dark);
        for (var x = MathF.Floor(window.Min.X / StripeWidth / 2) * StripeWidth * 2; x < window.Max.X; x += StripeWidth * 2)
            painter.Fill(new Rect(new(x, window.Min.Y), new(x + StripeWidth, window.Max.Y)), light);
        Bowl.DrawInside(painter, Rect.Around(Bowl.Place, new Vector2(Bowl.Width)), window.Max.Y);
    }
}
