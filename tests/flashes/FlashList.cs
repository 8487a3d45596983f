using SkiaSharp;
using Whale.App;
using Whale.Frame;
using Whale.Tests.Frame;

namespace Whale.Tests.Flashes;

/// <summary>Plays scenes, and prints how large the flashing areas on the screen are.</summary>
static class FlashList
{
    const float Minute = 60;
    const float HalfHour = 30 * Minute;

    /// <summary>
    /// Parts of a half-hour game that are checked for flashes, in seconds since its start. Checking all of it would take too long.
    /// </summary>
    static readonly (float Begin, float End)[] WatchedParts =
    [
        (0, Minute),
        (5 * Minute, 5.5f * Minute),
        (HalfHour - Minute / 2, HalfHour),
    ];

    /// <summary>The test stops waiting for the end of a round after this many seconds.</summary>
    const float LongestRound = 5 * Minute;

    /// <summary>Columns and rows of screenshots in the saved picture.</summary>
    const int Columns = 4;
    const int Rows = 5;

    /// <summary>The flashes that were measured while a player played a scene.</summary>
    /// <param name="Begin">When the detector started to watch, in seconds since the start of the game.</param>
    sealed record Observation(string Player, float Begin, FlashDetector Detector);

    /// <summary>Prints a line for each scene, or only for the named ones. Returns 1 if a scene flashes too much.</summary>
    public static int Print(string[] names)
    {
        if (names is [var onlyScene])
        {
            var isSafe = PrintScene(onlyScene);
            return isSafe ? 0 : 1;
        }

        var scenes = names is [] ? Scenes.All.Select(scene => scene.Name) : names;
        var dangerousScenes = SceneProcesses.Run("--flashes", scenes);
        return dangerousScenes.Count == 0 ? 0 : 1;
    }

    /// <summary>Prints a line for a scene. Returns whether it is free of dangerous flashes.</summary>
    static bool PrintScene(string scene)
    {
        var worst = Watch(scene).MaxBy(observation => observation.Detector.WorstFraction)!;
        var detector = worst.Detector;
        var line = FormattableString.Invariant($"{scene,-22}{detector.WorstFraction * 100,4:0} %");
        if (detector.WorstFraction > 0)
        {
            var centerInWindow = detector.WorstPosition + new Vector2(FlashDetector.FieldSize / 2);
            // The line gives the position in a window of 1920 x 1080.
            var center = centerInWindow * 1080 / FlashDetector.WindowSize.Y;
            var second = worst.Begin + detector.WorstSecond;
            line += FormattableString.Invariant($" around {center.X:0},{center.Y:0} after {second:0.0} s with {worst.Player}");
        }
        if (detector.HasDangerousFlash)
        {
            var picture = Path.GetRelativePath(".", Save(detector, scene));
            line += FormattableString.Invariant($", too much for {detector.DangerousSeconds:0.0} s: {picture}");
        }
        Console.WriteLine(line);
        return !detector.HasDangerousFlash;
    }

    /// <summary>
    /// Looks for flashes in a scene. A simulated child plays it first, then a very fast player. In a game, a third player lets the time run
    /// out.
    /// </summary>
    static List<Observation> Watch(string scene)
    {
        var observations = new List<Observation>();
        foreach (var isHasty in new[] { false, true })
        {
            var player = isHasty ? "a hasty player" : "a child";
            if (GameTrial.FindGame(scene) is { } game) PlayGame(game, isHasty, addDetector: begin => AddDetector(player, begin));
            else PlayOtherScene(scene, isHasty, AddDetector(player, begin: 0));
        }
        if (IsGame(ListedSceneOf(scene)))
            WaitAndStepBack(scene, addDetector: begin => AddDetector("a player who waits, then hammers P and Escape", begin));
        // Only here, the window hides flashes. The other players show whether the scene itself flashes.
        Display.WithCrossfade(() => HammerEverything(scene, AddDetector("a player who hammers everything", begin: 0)));
        return observations;

        FlashDetector AddDetector(string player, float begin)
        {
            var detector = new FlashDetector();
            observations.Add(new(player, begin, detector));
            return detector;
        }
    }

    /// <summary>Plays a game that has a <see cref="GameTrial"/>.</summary>
    /// <param name="addDetector">
    /// Returns a new flash detector. Called at the beginning of each watched part, with the seconds since the start of the game.
    /// </param>
    static void PlayGame(string game, bool isHasty, Func<float, FlashDetector> addDetector)
    {
        var trial = Play.WithSeed(0, () => GameTrial.Open(game), watcher: addDetector(0));
        var seconds = isHasty ? Minute : HalfHour;
        trial.PlayRounds(seconds, isHasty, beforeAction: secondsPlayed =>
        {
            var isWatched = Array.Exists(WatchedParts, part => secondsPlayed >= part.Begin && secondsPlayed < part.End);
            if (!isWatched) trial.Play.Watcher = null;
            else trial.Play.Watcher ??= addDetector(secondsPlayed);
        });
    }

    /// <summary>
    /// Plays a scene without a <see cref="GameTrial"/>, so nothing defines how a child plays it. The child only watches, and taps buttons
    /// such as "开始" (start).
    /// </summary>
    static void PlayOtherScene(string scene, bool isHasty, FlashDetector detector)
    {
        using var app = Play.WithSeed(0, () => new TestApp().OpenScene(scene), watcher: detector);
        var trial = new GameTrial(app.Play, Act: _ => { });
        trial.PlayRounds(Minute, isHasty);
    }

    /// <summary>Waits until a round is over. In the next round, presses P (pause) and Escape (leave) again and again.</summary>
    /// <param name="addDetector">
    /// Returns the flash detector. Called when it starts to watch, with the seconds since the start of the app.
    /// </param>
    static void WaitAndStepBack(string scene, Func<float, FlashDetector> addDetector)
    {
        using var app = new TestApp().OpenScene(scene);
        var play = app.Play;
        Start(play);

        var game = play.World.Find<Game>();
        if (game) WaitForEndOfRound(play, game);
        play.Watcher = addDetector((float)play.World.Time.RealNow);
        if (game)
        {
            play.Wait(2); // The page with the result may flash too.
            game.Play();
        }
        foreach (var key in new[] { Key.P, Key.Escape })
        {
            for (var i = 0; i < 50; i++) play.Tap(key).Wait(0.07f);
        }
    }

    static void Start(Play play)
    {
        // Some games, such as FlickSoccer, have this button on two pages.
        for (var page = 1; page <= 2; page++)
        {
            if (play.World.FindByNameOrText("开始")) play.Tap("开始").Wait(0.7f);
        }
    }

    static void WaitForEndOfRound(Play play, Game game)
    {
        if (!game.IsPlaying) game.Play();
        var deadline = play.World.Time.RealNow + LongestRound;
        while (game.IsPlaying && play.World.Time.RealNow < deadline) play.Frames(1);
    }

    /// <summary>
    /// Hammers P (pause) and Escape (back). Then picks two controls again and again, and taps them in turn.
    /// </summary>
    static void HammerEverything(string scene, FlashDetector detector)
    {
        const int repetitions = 16;
        using var app = new TestApp().OpenScene(scene);
        var play = app.Play;
        Start(play);
        play.Watcher = detector;
        for (var i = 0; i < repetitions; i++) play.Tap(Key.P).Wait(0.07f);
        for (var i = 0; i < repetitions; i++) play.Tap(Key.Escape).Wait(0.07f);

        var dice = new Dice(0);
        var deadline = play.World.Time.RealNow + Minute;
        while (play.World.Time.RealNow < deadline)
        {
            Vector2[] points = [PickControl(play, dice), PickControl(play, dice)];
            for (var i = 0; i < repetitions; i++) play.Tap(points[i % 2]).Wait(0.1f);
        }
    }

    /// <summary>Returns the position of a random control, or the middle of the screen if there is none.</summary>
    static Vector2 PickControl(Play play, Dice dice)
    {
        var controls = play.World.FindAll<Control>().FindAll(control => control.IsUsable);
        return controls.Count > 0 ? play.World.Viewport.ScreenPositionOf(dice.Pick(controls).Node) : Screen.Size / 2;
    }

    /// <summary>Whether a game starts with this scene. The main screen lists all games, but no demos or further pages of games.</summary>
    static bool IsGame(ListedScene scene) => scene.IsOnMainScreen;

    static ListedScene ListedSceneOf(string scene) => Scenes.All.First(listed => listed.Name == scene);

    /// <summary>
    /// Saves the screenshots of a flash as one picture, with a red border around the area that flashed. Returns the path of the file.
    /// </summary>
    public static string Save(FlashDetector detector, string name)
    {
        var size = FlashDetector.WindowSize;
        var sheet = Art.Painted(size.X * Columns, size.Y * Rows, canvas =>
        {
            using var border = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = 2, Color = SKColors.Red };
            const int spaces = Columns * Rows;
            for (var i = 0; i < spaces; i++)
            {
                // The picture has space for only some of the screenshots, so these are spread evenly over the second.
                var screenshotIndex = i * detector.Screenshots.Length / spaces;
                var screenshot = detector.Screenshots[screenshotIndex];
                var column = i % Columns;
                var row = i / Columns;
                var corner = size * new Vector2(column, row);
                screenshot.Art.Paint(canvas, corner.X, corner.Y, size.X);
                var flashCorner = corner + detector.WorstPosition;
                canvas.DrawRect(flashCorner.X, flashCorner.Y, FlashDetector.FieldSize, FlashDetector.FieldSize, border);
            }
        });
        var file = Path.Combine(AppContext.BaseDirectory, name + ".png");
        File.WriteAllBytes(file, sheet.ToPng((int)sheet.Size.X));
        return file;
    }
}
