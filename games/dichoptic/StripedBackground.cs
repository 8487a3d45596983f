namespace Whale.Dichoptic;

/// <summary>Stripes that fill the window. Their colour is nearly invisible to the eye that the child is training.</summary>
public sealed class StripedBackground : Drawable
{
    const float StripeWidth = 40;

    public Eye TrainedEye { get; set; }

    protected override void Draw(Painter painter)
    {
        var window = painter.Window;
        var scenery = Scenery.ForTrainedEye(TrainedEye);
        var firstStripe = (int)MathF.Floor(window.Min.X / StripeWidth);
        for (var stripe = firstStripe; stripe * StripeWidth < window.Max.X; stripe++)
        {
            var bottomLeft = new Vector2(stripe * StripeWidth, window.Min.Y);
            var topRight = new Vector2((stripe + 1) * StripeWidth, window.Max.Y);
            var color = stripe % 2 == 0 ? scenery.FarHillColor : scenery.NearHillColor;
            painter.Fill(new Rect(bottomLeft, topRight), color);
        }
    }
}
