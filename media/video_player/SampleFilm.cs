using SkiaSharp;

namespace Whale.Media.VideoPlayer;

/// <summary>Renders a short film of a whale in the sea, for families that have no film yet.</summary>
static class SampleFilm
{
    const int Width = 640;
    const int Height = 360;
    const float Seconds = 20;

    const float NotesPerSecond = 2;

    /// <summary>Notes of the melody, as frequencies in hertz.</summary>
    static readonly float[] Melody = [262, 330, 392, 330, 349, 440, 523, 440, 392, 330, 294, 262];

    /// <summary>A second request waits until the film is rendered.</summary>
    static readonly Lock Rendering = new();

    /// <summary>Returns the path of the sample film in this folder. If it doesn't exist yet, renders it first.</summary>
    public static string In(string folder)
    {
        var file = Path.Combine(folder, "whale.mkv");
        lock (Rendering)
        {
            if (!File.Exists(file)) new DrawnFilm(Width, Height, rate: 12, Seconds, Paint, SoundAt).Save(file);
        }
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
            // A bubble that rises at its own speed and begins at its own height.
            var speed = 0.08f + i % 3 * 0.03f;
            var progress = (i * 0.37f + time * speed) % 1;
            var fractionX = i * 0.618f % 1;
            var x = fractionX * Width;
            var y = Height * (1.1f - progress * 1.2f);
            var radius = 4 + i % 4 * 3;
            canvas.DrawCircle(x, y, radius, paint);
        }
        // Each animal swims to the left. When it has left the picture, it appears again on the right.
        Swim("tropical-fish", 70, new(Width - (time * 60) % (Width + 200), 250 + 20 * MathF.Sin(time * 2)));
        Swim("blowfish", 60, new(Width - (time * 45 + 300) % (Width + 200), 90 + 14 * MathF.Sin(time * 1.5f)));
        Swim("spouting-whale", 190, new(Width - (time * 42) % (Width + 300), 120 + 24 * MathF.Sin(time)));

        void Swim(string animal, float size, Vector2 position) => Art.Emoji(animal).Paint(canvas, position.X, position.Y, size);
    }

    /// <summary>Returns a sample of the melody. Each note fades away like that of a bell.</summary>
    static float SoundAt(float time)
    {
        var note = (int)(time * NotesPerSecond) % Melody.Length;
        var noteProgress = time * NotesPerSecond % 1;
        var volume = 0.2f * MathF.Exp(-3 * noteProgress);
        return volume * MathF.Sin(time * Melody[note] * MathF.Tau);
    }
}
