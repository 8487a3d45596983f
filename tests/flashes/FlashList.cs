using System.Diagnostics;
using SkiaSharp;
using Whale.App;
using Whale.Tests.Frame;
using Whale.Tests.Hands;

namespace Whale.Tests.Flashes;

/// <summary>Shows for each scene how much of a field flashes while somebody plays it.</summary>
static class FlashList
{
    const float Seconds = 60;

    /// <summary>Of the last second, on a picture of it.</summary>
    const int Columns = 4, Rows = 5;

    /// <summary>Prints a line for each scene, or for those that are named, and returns 1 where too much flashes.</summary>
    public static int Print(string[] names)
    {
        if (names is [var one]) return Print(one) ? 0 : 1;

        // A process has one window, in which it draws on one core.
        var result = 0;
        Parallel.ForEachAsync(names is [] ? Scenes.All.Select(scene => scene.Name) : names, async (name, _) =>
        {
            var start = new ProcessStartInfo("dotnet", [typeof(FlashList).Assembly.Location, "--flashes", name]) { Environment = { ["LP_NUM_THREADS"] = "1" } };
            using var process = Process.Start(start)!;
            await process.WaitForExitAsync(CancellationToken.None);
            if (process.ExitCode != 0) result = 1;
        }).Wait();
        return result;
    }

    static bool Print(string scene)
    {
        var (who, flicker) = new[] { false, true }.Select(isHasty => (isHasty ? "hasty hands" : "a child", Flicker: Watch(scene, isHasty)))
            .MaxBy(play => play.Flicker.Worst);
        var line = FormattableString.Invariant($"{scene,-22}{flicker.Worst * 100,4:0} %");
        var middle = (flicker.Place + new Vector2(Flicker.FieldSize / 2)) * 1080 / Flicker.Window.Y;
        if (flicker.Worst > 0) line += FormattableString.Invariant($" round {middle.X:0},{middle.Y:0} after {flicker.Second:0.0} s with {who}");
        if (flicker.Photos is { Length: > 0 } photos)
            line += FormattableString.Invariant($", too much for {flicker.SecondsAbove:0.0} s: {Save(photos, flicker.Place, scene)}");
        Console.WriteLine(line);
        return flicker.Photos is [];
    }

    static Flicker Watch(string scene, bool isHasty)
    {
        var flicker = new Flicker();
        if (GameOf(scene) is { } game) Run(Play.WithLuck(0, () => Visit.To(game), flicker), isHasty);
        else
        {
            using var evening = Play.WithLuck(0, () => new Evening().Begin(), flicker);
            evening.Play.World.Load(scene);
            Run(new(evening.Play.Wait(1), _ => { }), isHasty);
        }
        return flicker;
    }

    static void Run(Visit visit, bool isHasty)
    {
        var (hand, haste, time) = (new Beginner(visit.Play, delay: isHasty ? 0 : Beginner.Delay), Hand.InHaste(visit.Play.World), 0);
        (visit with { Gain = null, IsOver = () => false, Seconds = Seconds }).Run(hand, () =>
        {
            if (isHasty) haste.Act(hand, time++);
            else if (!visit.IsOver()) visit.Look(hand);
        });
    }

    /// <summary>The game that begins with this scene, if its tests play it.</summary>
    static string? GameOf(string scene)
    {
        var listed = Scenes.All.First(listed => listed.Name == scene);
        var game = listed.Game.Split('.')[^1];
        return listed.Category != "-" && Visit.Games.Contains(game) ? game : null;
    }

    /// <summary>Saves what was seen in a second, with a frame round the field that flashed, and tells where.</summary>
    static string Save(Photo[] photos, Vector2 place, string name)
    {
        var size = Flicker.Window;
        var sheet = Art.Draw(size.X * Columns, size.Y * Rows, canvas =>
        {
            using var frame = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = SKColors.Red };
            for (var i = 0; i < Columns * Rows; i++)
            {
                var corner = size * new Vector2(i % Columns, i / Columns);
                photos[i * photos.Length / (Columns * Rows)].Art.Paint(canvas, corner.X, corner.Y, size.X);
                canvas.DrawRect(corner.X + place.X, corner.Y + place.Y, Flicker.FieldSize, Flicker.FieldSize, frame);
            }
        });
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
        return Path.GetRelativePath(".", file);
    }
}
