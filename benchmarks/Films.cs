using System.Diagnostics;
using SkiaSharp;
using Whale.Kit;
using Whale.Media.Film;
using Whale.Media.VideoPlayer;

namespace Whale.Benchmarks;

/// <summary>Measures the frame time while a film plays behind a grating.</summary>
static class Films
{
    const int MeasuredFrames = 300;

    /// <summary>Longer than all measured frames together.</summary>
    const float FilmSeconds = 12;

    // The film's size in pixels.
    const int FilmWidth = 1280;
    const int FilmHeight = 720;

    const double LimitInMilliseconds = 12;

    public static Measurement Measure(Window window)
    {
        const string name = "Frame time of a film behind a grating, ms";
        if (!FilmPlayer.HasDecoder) return new($"{name} (not measured: install VLC)", 0, LimitInMilliseconds);
        var file = Path.GetTempFileName();
        new DrawnFilm(FilmWidth, FilmHeight, rate: 30, FilmSeconds, Paint, sound: _ => 0).Save(file);

        // This scene covers the film with a grating, unless the player chooses another pattern.
        var world = new World([new("Film", "Film", () => new VideoPlayerScene())]);
        world.Load("Film");
        // The scene opens in the first frame, and its components start in the second.
        window.RunFrame(world);
        window.RunFrame(world);
        var manager = world.Find<BfGameManager>()!;
        manager.currentVideoPath = file;
        manager.StartPlayVideo();
        while (!manager.videoPlayer!.IsPlaying) RunFrameInTime(window, world);

        var averageTime = Enumerable.Range(0, MeasuredFrames).Average(_ => RunFrameInTime(window, world));
        manager.videoPlayer.Stop();
        File.Delete(file);
        return new(name, averageTime, LimitInMilliseconds);
    }

    /// <summary>Runs a frame and waits until the next one is due. Returns the milliseconds that the frame took.</summary>
    static double RunFrameInTime(Window window, World world)
    {
        const double millisecondsPerFrame = 1000 / 60.0;
        var stopwatch = Stopwatch.StartNew();
        window.RunFrame(world);
        var time = stopwatch.Elapsed.TotalMilliseconds;
        Thread.Sleep((int)Math.Max(0, millisecondsPerFrame - time));
        return time;
    }

    static void Paint(SKCanvas canvas, float time)
    {
        using var paint = new SKPaint { Color = SKColors.Gold };
        canvas.Clear(SKColors.SteelBlue);
        for (var i = 0; i < 40; i++)
        {
            var x = (i * 97 + time * 200) % FilmWidth;
            var y = i * 61 % FilmHeight;
            canvas.DrawCircle(x, y, radius: 30, paint);
        }
    }
}
