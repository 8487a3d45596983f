using SkiaSharp;

namespace Whale.TapGames.BrickBreaker;

/// <summary>What the things of the game look like.</summary>
static class Props
{
    /// <summary>Light, to be tinted in any colour.</summary>
    public static readonly Art Brick = Art.Draw(68, 40, canvas =>
    {
        Plate(canvas, new(0, 0, 68, 40), 9, Grey(0.7f));
        Plate(canvas, new(0, 0, 68, 34), 9, Grey(0.95f));
        Plate(canvas, new(7, 5, 61, 11), 3, Color.White);
    });

    public static readonly Art Paddle = Art.Draw(280, 50, canvas =>
    {
        Plate(canvas, new(0, 0, 280, 50), 25, Color.Hex("#C8D8EA"));
        Plate(canvas, new(0, 0, 280, 42), 21, Color.White);
        Plate(canvas, new(10, 8, 270, 34), 13, Color.Hex("#2EC4B6"));
        Plate(canvas, new(24, 12, 256, 18), 3, Color.Hex("#8CE8DE"));
    });

    public static readonly Art Ball = Art.Draw(100, 100, canvas =>
    {
        using var paint = new SKPaint { IsAntialias = true };
        paint.Shader = SKShader.CreateRadialGradient(new(38, 32), 66, [SKColors.White, SKColor.Parse("#BFE6FF")], SKShaderTileMode.Clamp);
        canvas.DrawCircle(50, 50, 50, paint);
    });

    /// <summary>A whole picture on a dark ground, as it looks before the first hit.</summary>
    public static Art Preview(BrickPicture picture)
    {
        var (width, height) = (picture.Columns * 5 + 10, picture.Rows * 3 + 10);
        return Art.Draw(width, height, canvas =>
        {
            Plate(canvas, new(0, 0, width, height), 5, Theme.Night);
            for (var row = 0; row < picture.Rows; row++)
                for (var column = 0; column < picture.Columns; column++)
                    if (picture.KindAt(row, column) > 0)
                        Plate(canvas, SKRect.Create(5 + column * 5, 5 + row * 3, 4.8f, 2.8f), 0.6f, picture.ColorAt(row, column));
        });
    }

    static Color Grey(float light) => new(light, light, light);

    static void Plate(SKCanvas canvas, SKRect place, float radius, Color color)
    {
        using var paint = new SKPaint { ColorF = new(color.R, color.G, color.B), IsAntialias = true };
        canvas.DrawRoundRect(place, radius, radius, paint);
    }
}
