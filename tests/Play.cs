using System.Collections.Concurrent;
using System.Diagnostics;
using Whale.App;
using Whale.Engine.Storage;
using Whale.Tests.Flashes;

namespace Whale.Tests;

/// <summary>
/// Plays a scene headless, with a fixed time step. Simulates taps and keys, and reports what is visible. Throws a <see cref="LoggedError"/>
/// if the game logs an error.
/// </summary>
sealed class Play
{
    /// <summary>Timeout for programs, films and downloads. An idle machine needs only six seconds, but a busy one much longer.</summary>
    public static TimeSpan Patience { get; private set; } = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Value of TEST_SEED, which is added to the random seed of every game. Set other values to find tests that pass only by chance.
    /// </summary>
    static readonly int SeedFromEnvironment = int.Parse(Environment.GetEnvironmentVariable("TEST_SEED") ?? "0");

    readonly ConcurrentQueue<string> errors = [];

    // WithSeed sets these two while it opens a scene. Each thread has its own values, because several tests run at the same time.

    [ThreadStatic]
    static int seedOfNextScene;

    [ThreadStatic]
    static FlashDetector? watcherOfNextScene;

    public Play(World world)
    {
        World = world;
        World.Log.Written += entry =>
        {
            if (entry.Level == LogLevel.Error) errors.Enqueue(entry.Text);
        };
        const int framesUntilStart = 2; // The scene is built in the first frame, and its components start in the second one.
        var framesOfFirstPage = UpdateRate; // A flash detector checks the first page for one second.
        Frames(Watcher == null ? framesUntilStart : framesOfFirstPage);
    }

    public World World { get; }

    /// <summary>
    /// Updates per second, by default as on most displays. Tests set another value to check that it doesn't change speeds, or to run faster.
    /// </summary>
    public int UpdateRate { get; set; } = World.UpdateRate;

    /// <summary>Checks each frame for flashes, if set.</summary>
    public FlashDetector? Watcher { get; set; } = watcherOfNextScene;

    /// <summary>
    /// Added to the usual random seed of the next scene. The value is 0, unless <see cref="WithSeed"/> or TEST_SEED sets another one.
    /// </summary>
    public static int Seed => seedOfNextScene + SeedFromEnvironment;

    /// <summary>Opens scenes with this random seed. The flash detector, if any, checks them from the first frame on.</summary>
    public static T WithSeed<T>(int seed, Func<T> open, FlashDetector? watcher = null)
    {
        seedOfNextScene = seed;
        watcherOfNextScene = watcher;
        try
        {
            return open();
        }
        finally
        {
            seedOfNextScene = 0;
            watcherOfNextScene = null;
        }
    }

    /// <summary>Opens a scene that the test builds itself.</summary>
    public static Play Scene(Action<Node> build, Settings? settings = null) => Open(new BuiltScene(build), settings);

    /// <summary>Opens a scene in a window with one pixel per screen point.</summary>
    public static Play Open(Scene scene, Settings? settings = null, string name = "Test")
    {
        // The main screen is an empty scene here, because the real one would start the host app's services.
        SceneEntry[] testScenes =
        [
            new(name, name, () => scene),
            new("MainScene", "Frame", () => new BuiltScene(_ => { })),
        ];
        // If two scenes have the same name, UnionBy keeps the first one. So these two replace the app's own.
        var scenes = testScenes.UnionBy(Scenes.All, entry => entry.Name);
        const int defaultSeedOfWorld = 1;
        var world = new World(scenes, settings, defaultSeedOfWorld + Seed);
        world.LeaveGame = () => world.Load("MainScene");
        world.SetWindowSize(new(scene.MinWidth, Screen.Height));
        world.Load(name);
        return new Play(world);
    }

    public Play Wait(float seconds) => Frames((int)MathF.Round(seconds * UpdateRate));

    public Play Frames(int count)
    {
        for (var i = 0; i < count; i++)
        {
            if (Watcher == null)
            {
                Frame(seconds: 1.0 / UpdateRate);
            }
            else
            {
                var screenshot = Screenshot(FlashDetector.WindowSize); // also plays the frame
                Watcher.See(screenshot);
            }
        }
        return this;
    }

    /// <summary>Plays until a condition is true. Throws an exception if that takes too long.</summary>
    /// <param name="act">Action to repeat until the condition is true. It has to play at least one frame, so that time passes.</param>
    public Play Until(Func<bool> condition, Action? act = null)
    {
        // RealNow is simulated time too. Unlike Now, it also advances while the game is paused.
        const double maxSimulatedSeconds = 1000;
        var deadline = World.Time.RealNow + maxSimulatedSeconds;
        while (!condition())
        {
            if (World.Time.RealNow > deadline) throw CreateTimeout();
            if (act != null) act();
            else Frames(1);
        }
        return this;
    }

    /// <summary>
    /// Plays in real time until a condition is true. Use it for anything that doesn't follow the game's clock, such as a film or a web
    /// page.
    /// </summary>
    public Play Await(Func<bool> condition)
    {
        var stopwatch = Stopwatch.StartNew();
        var lastFrame = TimeSpan.Zero;
        while (!condition())
        {
            Thread.Sleep(5);
            var now = stopwatch.Elapsed;
            if (now > Patience)
            {
                // Whatever is broken probably fails the next tests too, so they don't wait as long.
                Patience = TimeSpan.FromSeconds(20);
                throw CreateTimeout();
            }
            Frame((now - lastFrame).TotalSeconds);
            lastFrame = now;
        }
        return this;
    }

    TimeoutException CreateTimeout() =>
        new($"The awaited condition didn't become true in time. The screen shows these texts: {string.Join(", ", Texts)}");

    /// <summary>Plays one frame that lasts this many seconds.</summary>
    public void Frame(double seconds)
    {
        World.Step(seconds);
        FailOnError();
    }

    void FailOnError()
    {
        if (errors.TryDequeue(out var error)) throw new LoggedError(error);
    }

    /// <summary>Presses at a screen point and releases one frame later.</summary>
    public Play Tap(Vector2 point) => Down(point).Up();

    /// <summary>Taps the visible object with this name or text.</summary>
    public Play Tap(string nameOrText) => Tap(Get(nameOrText));

    public Play Tap(Entity entity) => Tap(PositionOf(entity));

    /// <summary>Chooses the eye to train, as an adult does: a tap doesn't change an eye that was chosen before.</summary>
    public Play Train(string eye)
    {
        const float longPressSeconds = 3.1f;
        return Down(Get(eye)).Wait(longPressSeconds).Up();
    }

    /// <summary>Presses an object and holds it down.</summary>
    public Play Down(Entity entity) => Down(PositionOf(entity));

    public Play Down(Vector2 point)
    {
        World.Input.MoveMouse(point);
        World.Input.PressMouse();
        return Frames(1);
    }

    public Play MoveTo(Vector2 point)
    {
        World.Input.MoveMouse(point);
        return Frames(1);
    }

    public Play Up()
    {
        World.Input.ReleaseMouse();
        return Frames(1);
    }

    /// <summary>
    /// Puts a finger on an object. A finger that is already down slides to the object. The first finger acts as the pointer.
    /// </summary>
    public Play Touch(ulong finger, Entity entity) => Touch(finger, PositionOf(entity));

    public Play Touch(ulong finger, Vector2 point)
    {
        World.Input.Touch(finger, point);
        return Frames(1);
    }

    public Play Lift(ulong finger)
    {
        World.Input.Lift(finger);
        return Frames(1);
    }

    public Play Tap(Key key)
    {
        World.Input.Press(key);
        Frames(1);
        World.Input.Release(key);
        return Frames(1);
    }

    /// <summary>Presses or releases a key.</summary>
    public void Hold(Key key, bool isHeld)
    {
        if (isHeld) World.Input.Press(key);
        else World.Input.Release(key);
    }

    /// <summary>Returns a screenshot of the next frame, with one pixel per screen point.</summary>
    public Screenshot Screenshot() => Screenshot(Screen.Size);

    public Screenshot Screenshot(Vector2 window)
    {
        var screenshot = Display.TakeScreenshot(World, window);
        FailOnError();
        return screenshot;
    }

    public T Get<T>() where T : class =>
        World.Find<T>(includeHidden: true) ?? throw new InvalidOperationException($"The scene has no {typeof(T).Name}.");

    /// <summary>Returns all nodes that have a collider and this tag.</summary>
    public List<Node> Tagged(string tag)
    {
        var nodes = World.FindAll<Collider>().ConvertAll(collider => collider.Node);
        return nodes.FindAll(node => node.Tag == tag);
    }

    /// <summary>Returns the visible node with this name or text.</summary>
    public Node Get(string nameOrText)
    {
        if (World.FindByNameOrText(nameOrText) is { } node) return node;
        throw new InvalidOperationException(
            $"No visible object has the name or text \"{nameOrText}\". The screen shows these texts: {string.Join(", ", Texts)}");
    }

    /// <summary>All visible texts.</summary>
    public IEnumerable<string> Texts => World.FindAll<Label>().Select(label => label.Text);

    Vector2 PositionOf(Entity entity) => World.Viewport.ScreenPositionOf(entity as Node ?? ((Component)entity).Node);

    sealed class BuiltScene(Action<Node> build) : Scene
    {
        public override float MinWidth => Screen.MaxWidth;

        protected override void Build() => build(Root);
    }
}
