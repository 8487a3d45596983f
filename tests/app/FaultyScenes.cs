using Whale.Frame;
using Whale.Media.Film;

namespace Whale.Tests.App;

/// <summary>Scenes for the window tests. Most have a fault that these tests have to find.</summary>
static class FaultyScenes
{
    public static readonly IReadOnlyList<ListedScene> All =
    [
        Scene("Throws", () => new SceneWith<Thrower>()),
        Scene("Logs", () => new SceneWith<Complainer>()),
        Scene("Breaks", () => new Broken()),
        Scene("Forgets", () => new SceneWith<Forgotten>()),
        Scene("Hums", () => new Humming()),
        Scene("Listens", () => new SceneWith<Listener>()),
        Scene("Blinks", () => new SceneWith<Blinker>()),
        Scene("Crawls", () => new SceneWith<SlowPicture>()),
        Scene("Ticks", () => new SceneWith<Ticker>()),
        Scene("Watches", () => new SceneWith<Viewer>()),
        // This game is empty. But it has a category, so it gets the back button and the clock.
        Scene("Bare", () => new SceneWith<Nothing>()) with { Category = "脱抑制训练", Game = "Bare" },
    ];

    static ListedScene Scene(string name, Func<Scene> create) =>
        new(name, Title: "", Emoji: "", Category: ListedScene.NotOnMainScreen, Game: "", create);

    sealed class SceneWith<T> : GameScene where T : Component, new()
    {
        protected override void Build() => Add<T>();
    }

    sealed class Broken : GameScene
    {
        protected override void Build() => throw new InvalidOperationException("Not laid out.");
    }

    sealed class Humming : GameScene
    {
        /// <summary>One second of a constant value. Nobody could hear it, but the tests look only for samples other than 0.</summary>
        protected override SoundClip Music { get; } = new("hum", [.. Enumerable.Repeat(0.1f, SoundClip.Rate)]);

        protected override void Build() { }
    }

    sealed class Thrower : Component
    {
        protected override void OnUpdate()
        {
            if (Input.WasPointerReleased) throw new InvalidOperationException("Tapped.");
        }
    }

    /// <summary>Logs an error.</summary>
    sealed class Complainer : Component
    {
        protected override void OnStart() => Log.Error("A picture is missing.");
    }

    /// <summary>
    /// Prints "!" when the scene has opened, and then a letter for each press or release. Capital P and R stand for the mouse button, and
    /// small p and r for the space key. For the other keys, only presses are printed.
    /// </summary>
    sealed class Listener : Component
    {
        protected override void OnStart() => Console.Write("!");

        protected override void OnUpdate()
        {
            if (Input.WasPressed(Key.Z)) Console.Write("z");
            if (Input.WasPointerPressed) Console.Write("P");
            if (Input.WasPointerReleased) Console.Write("R");
            if (Input.WasPressed(Key.Space)) Console.Write("p");
            if (Input.WasReleased(Key.Space)) Console.Write("r");
            if (Input.WasPressed(Key.Enter)) Console.Write("E");
            if (Input.WasPressed(Key.Control)) Console.Write("C");
            if (Input.WasPressed(Key.Shift)) Console.Write("S");
        }
    }

    /// <summary>Has a public field that the scene forgot to set.</summary>
    sealed class Forgotten : Component
    {
        public Button startButton = null!;
    }

    /// <summary>Fills the screen with white five times per second.</summary>
    sealed class Blinker : Drawable
    {
        protected override void Draw(Painter painter)
        {
            const int flashesPerSecond = 5;
            var phase = Time.Now * flashesPerSecond % 1; // rises from 0 to 1 during each flash
            var isWhite = phase < 0.5;
            if (isWhite) painter.RoundedRect(Rect.Around(default, Screen.Size), radius: 0, Color.White);
        }
    }

    /// <summary>
    /// Takes so long to draw that the app shows only 8 frames per second. After 20 frames, prints how many updates there were.
    /// </summary>
    sealed class SlowPicture : Drawable
    {
        int updates;
        int frames;

        protected override void OnUpdate() => updates++;

        protected override void Draw(Painter painter)
        {
            Thread.Sleep(125);
            frames++;
            if (frames == 20) Console.WriteLine(updates);
        }
    }

    /// <summary>Prints the number of updates per second whenever it has changed.</summary>
    sealed class Ticker : Component
    {
        int updateRate;

        protected override void OnUpdate()
        {
            var previousRate = updateRate;
            updateRate = (int)MathF.Round(1 / Time.RealDelta);
            if (updateRate != previousRate) Console.WriteLine(updateRate);
        }
    }

    /// <summary>Plays a film with sound.</summary>
    sealed class Viewer : Component
    {
        protected override void OnStart()
        {
            var file = Path.Combine(World.Folder, "film.mkv");
            new DrawnFilm(width: 64, height: 36, rate: 5, seconds: 2, (canvas, _) => canvas.Clear(), _ => 0).Save(file);
            Node.Add<FilmPlayer>().Prepare(file);
            Thread.Sleep(1000); // Meanwhile, VLC decodes the first sound and looks for a sound card.
        }
    }

    sealed class Nothing : Component;
}
