namespace Whale.Vision.TrueSize;

/// <summary>
/// Draws a travel card, which is life-size if <see cref="Pixel"/> is right. The upper left corner stays in place when the card is resized.
/// </summary>
sealed class TravelCard : Drawable
{
    /// <summary>Size of every travel card and bank card, in millimetres.</summary>
    public const float Width = 85.6f, Height = 53.98f;

    const float Corner = 3.2f;

    /// <summary>Current estimate of a pixel's size, in millimetres.</summary>
    public float Pixel { get; set; }

    protected override void OnEnable() => Pixel = Ruler.PixelWidth;

    protected override void Draw(Painter painter)
    {
        var millimetre = Ruler.FromMillimetres(1) * Ruler.PixelWidth / Pixel;
        var size = new Vector2(Width, Height) * millimetre;
        var card = new Rect(new(0, -size.Y), new(size.X, 0));
        painter.RoundedRect(card, Corner * millimetre, Theme.Blue);
        painter.RoundedOutline(card, Corner * millimetre, 4, Theme.Ink);
        painter.Draw(Art.Emoji("bus"), Rect.Around(new Vector2(42.8f, -22) * millimetre, new Vector2(26) * millimetre));
        painter.RoundedRect(Rect.Around(new Vector2(42.8f, -43) * millimetre, new Vector2(64, 4) * millimetre), 2 * millimetre, Theme.White.WithAlpha(0.6f));
    }
}
