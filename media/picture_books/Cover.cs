using SkiaSharp;

namespace Whale.Media.PictureBooks;

/// <summary>Draws the covers of the picture books.</summary>
static class Cover
{
    public const float Width = 400, Height = 480, Radius = 36;

    const float Ground = 370, Spine = 26;

    /// <param name="sky">Colour behind the title.</param>
    /// <param name="figures">Emojis on the cover, each with its centre and its width.</param>
    public static Art Paint(string title, Color sky, Color ground, params (string Emoji, float X, float Y, float Size)[] figures) => Art.Draw(Width, Height, canvas =>
    {
        using var shape = new SKRoundRect(SKRect.Create(Width, Height), Radius);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.ClipRoundRect(shape, antialias: true);
        Fill(sky, SKRect.Create(Width, Height));
        paint.ColorF = Of(ground);
        canvas.DrawOval(Width / 2, Ground + 200, Width, 200, paint);
        foreach (var (emoji, x, y, size) in figures) Art.Emoji(emoji).Paint(canvas, x - size / 2, y - size / 2, size);
        Art.DrawText(canvas, title, (Width + Spine) / 2, 84, 54, Weight.Black, Theme.White);
        Fill(Theme.Ink.WithAlpha(0.25f), SKRect.Create(Spine, Height));

        void Fill(Color color, SKRect area)
        {
            paint.ColorF = Of(color);
            canvas.DrawRect(area, paint);
        }

        static SKColorF Of(Color color) => new(color.R, color.G, color.B, color.A);
    });
}
