namespace Whale.Dichoptic;

/// <summary>Stripes that fill the window. Their colour is nearly invisible to the eye that the child is training.</summary>
public sealed class StripedField : Drawable
{
    const float StripeWidth = 40;

    static readonly (Color Light, Color Dark) Blue = (Color.Hex("#2C4D7E"), Color.Hex("#233D66"));
    static readonly (Color Light, Color Dark) Red = (Color.Hex("#7E3038"), Color.Hex("#662830"));

    public Eye TrainedEye { get; set; }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var (light, dark) = TrainedEye == Eye.Left ? Red : Blue;
        for (var i = (int)MathF.Floor(window.Min.X / StripeWidth); i * StripeWidth < window.Max.X; i++)
            painter.Fill(new Rect(new(i * StripeWidth, window.Min.Y), new((i + 1) * StripeWidth, window.Max.Y)), i % 2 == 0 ? light : dark);
    }
}
