namespace Whale.Dichoptic;

/// <summary>Stripes that fill the window. Their colour is nearly invisible to the eye that the child is training.</summary>
public sealed class StripedBackground : Drawable
{
    const float StripeWidth = 40;

    // Through the red and blue glasses, the left eye hardly sees red, and the right eye hardly sees blue.
    static readonly (Color Light, Color Dark) Red = (Color.Hex("#7E3038"), Color.Hex("#662830"));
    static readonly (Color Light, Color Dark) Blue = (Color.Hex("#2C4D7E"), Color.Hex("#233D66"));

    public Eye TrainedEye { get; set; }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var (light, dark) = TrainedEye == Eye.Left ? Red : Blue;
        var firstStripe = (int)MathF.Floor(window.Min.X / StripeWidth);
        for (var stripe = firstStripe; stripe * StripeWidth < window.Max.X; stripe++)
        {
            var bottomLeft = new Vector2(stripe * StripeWidth, window.Min.Y);
            var topRight = new Vector2((stripe + 1) * StripeWidth, window.Max.Y);
            painter.Fill(new Rect(bottomLeft, topRight), stripe % 2 == 0 ? light : dark);
        }
    }
}
