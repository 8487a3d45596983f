using System.Diagnostics;
using SkiaSharp;
using Whale.App;
using Whale.Tests.BlindPlayers;
using Whale.Tests.Frame;

namespace Whale.Tests.Flashes;

/// <summary>Plays scenes, and prints how large the flashing areas on the screen are.</summary>
static class FlashList
{
    const float Minute = 60, HalfHour = 30 * Minute;

    /// <summary>Parts of a half-hour game that are checked for flashes, in seconds since its start.</summary>
    static readonly (float Begin, float End)[] Seen = [(0, Minute), (5 * Minute, 5.5f * Minute), (HalfHour - Minute / 2, HalfHour)];

    /// <summary>The test stops waiting for the end of a round after this many seconds.</summary>
    const float LongestRound = 5 * Minute;

    /// <summary>Columns and rows of screenshots in the saved picture.</summary>
    const int Columns = 4, Rows = 5;

    /// <summary>Prints a line for each scene, or only for the named ones. Returns 1 if a scene flashes too much.</summary>
    public static int Print(string[] names)
    {
        if (names is [var item]) return Print(item) ? 0 : 1;

        // Each scene gets its own process, because a process has a single window and renders on one core.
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
        var (player, begin, flicker) = Watch(scene).MaxBy(view => view.Flicker.Worst);
        var line = FormattableString.Invariant($"{scene,-22}{flicker.Worst * 100,4:0} %");
        var center = (flicker.Position + new Vector2(FlashDetector.FieldSize / 2)) * 1080 / FlashDetector.Window.Y;
        if (flicker.Worst > 0) line += FormattableString.Invariant($" around {center.X:0},{center.Y:0} after {begin + flicker.Second:0.0} s with {player}");
        if (flicker.Screenshots is not [])
            line += FormattableString.Invariant($", too much for {flicker.SecondsAbove:0.0} s: {Path.GetRelativePath(".", Save(flicker, scene))}");
        Console.WriteLine(line);
        return flicker.Screenshots is [];
    }

    /// <summary>Looks for flashes in a scene. A simulated child plays it first, and then a very fast player.</summary>
    static List<(string Player, float Begin, FlashDetector Flicker)> Watch(string scene)
    {
        var views = new List<(string Player, float Begin, FlashDetector Flicker)>();
        foreach (var isHasty in new[] { false, true })
        {
            var player = isHasty ? "a hasty player" : "a child";
            if (GameOf(scene) is { } game)
            {
                var trial = Play.WithSeed(0, () => GameTrial.Open(game), See(player, 0));
                Run(trial, isHasty, isHasty ? Minute : HalfHour, now =>
                {
                    if (!Array.Exists(Seen, part => now >= part.Begin && now < part.End)) trial.Play.Watcher = null;
                    else trial.Play.Watcher ??= See(player, now);
                });
            }
            else
            {
                using var app = Play.WithSeed(0, () => new TestApp().Begin(), See(player, 0));
                app.Play.World.Load(scene);
                Run(new(app.Play.Wait(1), _ => { }), isHasty, Minute, _ => { });
            }
        }
        if (Scenes.All.First(listed => listed.Name == scene).Category != "-") WaitAndStepBack(scene, See("time that is up, a hammered P and Escape", 0));
        return views;

        FlashDetector See(string player, float begin)
        {
            views.Add((player, begin, new()));
            return views[^1].Flicker;
        }
    }

    /// <param name="look">Called ten times per second with the seconds since the start of the game.</param>
    static void Run(GameTrial trial, bool isHasty, float seconds, Action<float> look)
    {
        var world = trial.Play.World;
        var (player, haste, time) = (new SimulatedChild(trial.Play, delay: isHasty ? 0 : SimulatedChild.Delay), BlindPlayer.InHaste(world), 0);
        (trial with { Gain = null, IsOver = () => false, Seconds = seconds }).Run(player, () =>
        {
            look((float)world.Time.RealNow);
            if (isHasty) haste.Act(player, time++);
            else if (!trial.IsOver()) trial.Act(player);
        });
    }

    /// <summary>Waits until a round is over. In the next round, presses P (pause) and Escape (leave) again and again.</summary>
    static void WaitAndStepBack(string scene, FlashDetector flicker)
    {
        using var app = new TestApp().Begin();
        var play = app.Play;
        play.World.Load(scene);
        play.Wait(1);
        for (var taps = 0; taps < 2 && play.World.FindVisible("开始"); taps++) play.Tap("开始").Wait(0.7f);
        if (play.World.Find<Game>() is { } game)
        {
            if (!game.IsPlaying) game.Play();
            for (var end = play.World.Time.RealNow + LongestRound; game.IsPlaying && play.World.Time.RealNow < end;) play.Frames(1);
            play.Watcher = flicker;
            play.Wait(2);
            game.Play();
        }
        play.Watcher = flicker;
        foreach (var key in new[] { Key.P, Key.Escape })
            for (var i = 0; i < 50; i++) play.Tap(key).Wait(0.07f);
    }

    /// <summary>
    /// Returns the name of the game that this scene starts, or null if there is no <see cref="GameTrial"/> for the scene.
    /// </summary>
    static string? GameOf(string scene)
    {
        var listed = Scenes.All.First(listed => listed.Name == scene);
        var game = listed.Game.Split('.')[^1];
        return listed.Category != "-" && GameTrial.Games.Contains(game) ? game : null;
    }

    /// <summary>
    /// Saves the screenshots of a flash as one picture, with a red border around the area that flashed. Returns the path of the file.
    /// </summary>
    public static string Save(FlashDetector flicker, string name)
    {
        var (screenshots, position, size) = (flicker.Screenshots, flicker.Position, FlashDetector.Window);
        var sheet = Art.Draw(size.X * Columns, size.Y * Rows, canvas =>
        {
            using var frame = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = SKColors.Red };
            for (var i = 0; i < Columns * Rows; i++)
            {
                var corner = size * new Vector2(i % Columns, i / Columns);
                screenshots[i * screenshots.Length / (Columns * Rows)].Art.Paint(canvas, corner.X, corner.Y, size.X);
                canvas.DrawRect(corner.X + position.X, corner.Y + position.Y, FlashDetector.FieldSize, FlashDetector.FieldSize, frame);
            }
        });
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
        return file;
    }
}
