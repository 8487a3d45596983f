namespace Whale.Vision.TrueSize;

/// <summary>
/// Draws a travel card, which is life-size if <see cref="EstimatedPixelWidth"/> is right. The upper left corner stays in place when the
/// card is resized.
/// </summary>
sealed class TravelCard : Drawable
{
    // Size of every travel card and bank card, in millimetres.
    const float Width = 85.6f;
    const float Height = 53.98f;
    const float CornerRadius = 3.2f;

    /// <summary>Width of a pixel in millimetres, which an adult is estimating. It isn't saved in the <see cref="Ruler"/> yet.</summary>
    public float EstimatedPixelWidth { get; set; }

    protected override void OnEnable() => EstimatedPixelWidth = Ruler.PixelWidth;

    protected override void Draw(Painter painter)
    {
        // Screen points per millimetre, first for the saved width of a pixel, and then for the estimated one.
        var savedMillimetre = Ruler.FromMillimetres(1);
        var millimetre = savedMillimetre * Ruler.PixelWidth / EstimatedPixelWidth;
        var size = new Vector2(Width, Height) * millimetre;
        var card = new Rect(new(0, -size.Y), new(size.X, 0));
        painter.RoundedRect(card, CornerRadius * millimetre, Theme.Blue);
        painter.RoundedOutline(card, CornerRadius * millimetre, width: 4, Theme.Ink);
        painter.Draw(Art.Emoji("bus"), Rect.Around(new Vector2(42.8f, -22) * millimetre, new Vector2(26) * millimetre));
        var stripe = Rect.Around(new Vector2(42.8f, -43) * millimetre, new Vector2(64, 4) * millimetre);
        painter.RoundedRect(stripe, 2 * millimetre, Theme.White.WithAlpha(0.6f));
    }
}
