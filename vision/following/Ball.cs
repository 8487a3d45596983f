using SkiaSharp;

namespace Whale.Vision;

/// <summary>What the eyes follow: a ball to tint, with a small dark middle that holds the look.</summary>
static class Ball
{
    const float Middle = 50;
    const float Radius = 36;

    public static Art Art { get; } = Art.Draw(Middle * 2, Middle * 2, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true };
        Disc(Middle, SKShader.CreateRadialGradient(
            new(Middle, Middle), Middle, [SKColors.White.WithAlpha(110), SKColors.White.WithAlpha(0)], [0.7f, 1], SKShaderTileMode.Clamp));
        Disc(Radius, SKShader.CreateRadialGradient(
            new(Middle - 10, Middle - 12), Radius * 1.5f, [SKColors.White, new(0xFFE0E0E0)], SKShaderTileMode.Clamp));
        Disc(Radius * 0.4f, SKShader.CreateColor(new(0xFF16263F)));
        Disc(Radius * 0.13f, SKShader.CreateColor(SKColors.White));

        void Disc(float radius, SKShader shader)
        {
            using (paint.Shader = shader) canvas.DrawCircle(Middle, Middle, radius, paint);
        }
    });
}
