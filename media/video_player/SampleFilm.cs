using SkiaSharp;

namespace Whale.Media.VideoPlayer;

/// <summary>Renders a short film of a whale in the sea, for families that have no film yet.</summary>
static class SampleFilm
{
    const int Width = 640;
    const int Height = 360;
    const float Seconds = 20;

    /// <summary>Notes of the melody, as frequencies in hertz. A new note begins every half second.</summary>
    static readonly float[] Tune = [262, 330, 392, 330, 349, 440, 523, 440, 392, 330, 294, 262];

    static readonly Lock Drawing = new();

    /// <summary>Returns the path of the sample film in this folder. If it doesn't exist yet, renders it first.</summary>
    public static string In(string folder)
    {
        var file = Path.Combine(folder, "whale.avi");
        lock (Drawing)
            if (!File.Exists(file)) new DrawnFilm(Width, Height, rate: 12, Seconds, Paint, Swing).Save(file);
        return file;
    }

    static void Paint(SKCanvas canvas, float time)
    {
        using var water = SKShader.CreateLinearGradient(new(0, 0), new(0, Height), [new(0xFF9FE3FF), new(0xFF276DB8)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = water, IsAntialias = true };
        canvas.DrawPaint(paint);
        paint.Shader = null;
        paint.Color = new SKColor(255, 255, 255, 90);
        for (var i = 0; i < 14; i++)
        {
            var rise = (i * 0.37f + time * (0.08f + i % 3 * 0.03f)) % 1;
            canvas.DrawCircle(i * 0.618f % 1 * Width, Height * (1.1f - rise * 1.2f), 4 + i % 4 * 3, paint);
        }
        Swim("tropical-fish", 70, new(Width - time * 60 % (Width + 200), 250 + 20 * MathF.Sin(time * 2)));
        Swim("blowfish", 60, new(Width - (time * 45 + 300) % (Width + 200), 90 + 14 * MathF.Sin(time * 1.5f)));
        Swim("spouting-whale", 190, new(Width - time * 42 % (Width + 300), 120 + 24 * MathF.Sin(time)));

        void Swim(string animal, float size, Vector2 position) => Art.Emoji(animal).Paint(canvas, position.X, position.Y, size);
    }

    static float Swing(float time)
    {
        var (note, since) = ((int)(time * 2) % Tune.Length, time * 2 % 1);
        return 0.2f * MathF.Exp(-3 * since) * MathF.Sin(time * Tune[note] * MathF.Tau);
    }
}
