using SkiaSharp;

namespace Whale.Media.PictureBooks;

/// <summary>Draws the covers of the picture books.</summary>
static class Cover
{
    public const float Width = 400;
    public const float Height = 480;

    /// <summary>Radius of the rounded corners.</summary>
    public const float Radius = 36;

    /// <summary>Distance of the ground's highest point from the top of the cover.</summary>
    const float GroundTop = 370;

    const float SpineWidth = 26;

    /// <param name="sky">Colour behind the title.</param>
    /// <param name="figures">Emojis on the cover, each with its centre and its width.</param>
    public static Art Paint(string title, Color sky, Color ground, params (string Emoji, float X, float Y, float Size)[] figures) =>
        Art.Painted(Width, Height, canvas =>
        {
            using var shape = new SKRoundRect(SKRect.Create(Width, Height), Radius);
            using var paint = new SKPaint { IsAntialias = true };
            canvas.ClipRoundRect(shape, antialias: true);
            Fill(sky, SKRect.Create(Width, Height));
            paint.ColorF = ToSkia(ground);
            // The ground is the top of an oval that is much wider than the cover.
            canvas.DrawOval(Width / 2, GroundTop + 200, Width, 200, paint);
            foreach (var (emoji, x, y, size) in figures) Art.Emoji(emoji).Paint(canvas, x - size / 2, y - size / 2, size);
            Art.DrawText(canvas, title, x: (Width + SpineWidth) / 2, y: 84, size: 54, Weight.Black, Theme.White);
            Fill(Theme.Ink.WithAlpha(0.25f), SKRect.Create(SpineWidth, Height));

            void Fill(Color color, SKRect area)
            {
                paint.ColorF = ToSkia(color);
                canvas.DrawRect(area, paint);
            }

            static SKColorF ToSkia(Color color) => new(color.R, color.G, color.B, color.A);
        });
}
