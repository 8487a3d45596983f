using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

/// <summary>Opens the colouring book for tests, and saves its drawings in a temporary folder.</summary>
sealed class TestBook : IDisposable
{
    /// <summary>Player number while nobody is signed in.</summary>
    const int NoPlayer = 0;

    readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    public TestBook() => RestartApp("Game");

    public Play Play { get; private set; } = null!;
    public GameManager Game => Play.Get<GameManager>();

    /// <summary>The open page with the child's drawing.</summary>
    public DrawingContents Page => Play.Get<DrawingContents>();

    public string FileOf(string shape) => Path.Combine(folder, "drawings", shape + ".jsonl");

    /// <summary>
    /// Opens the book in a new <see cref="World"/>, as if the app had been restarted. Only the saved drawings remain, so the book opens on
    /// its first page. Waits until this page is open.
    /// </summary>
    /// <param name="scene">"Game" for a page of the book, or "Album".</param>
    /// <param name="player">Number of the child who is signed in.</param>
    public void RestartApp(string scene, int player = NoPlayer)
    {
        SceneEntry[] scenes =
        [
            new(Name: "Album", Game: "Book", () => new AlbumScene()),
            new(Name: "Game", Game: "Book", () => new DrawingScene()),
            // For tests in which the child leaves the book. Any scene of another game would do.
            new(Name: "Elsewhere", Game: "Other", () => new AlbumScene()),
        ];
        var world = new World(scenes) { Folder = folder, PlayerId = player };
        world.Load(scene);
        Play = new Play(world);
        if (world.Find<DrawingContents>() is { } page) Play.Await(() => page.IsOpen);
    }

    // ---- What the child does ----

    /// <summary>Selects a tool by its index: bucket, pencil, crayon, marker, brush, stamp, garland, hand.</summary>
    public TestBook Take(int tool)
    {
        Play.Tap(Game.tools[tool]);
        return this;
    }

    /// <summary>Selects a colour or a stamp by its index.</summary>
    public TestBook Choose(int content)
    {
        Play.Tap(Play.World.FindAll<ToolContent>()[content]);
        return this;
    }

    /// <summary>Taps a point on the page.</summary>
    public TestBook Tap(float x, float y) => Tap(new(x, y));

    public TestBook Tap(Vector2 point, int times = 1)
    {
        for (var i = 0; i < times; i++) Play.Tap(ToScreen(point));
        return this;
    }

    public TestBook Draw(params Vector2[] path)
    {
        Play.Down(ToScreen(path[0]));
        foreach (var point in path) Play.MoveTo(ToScreen(point));
        Play.Up();
        return this;
    }

    public void Undo(int times = 1)
    {
        for (var i = 0; i < times; i++) Play.Tap(Game.undoButton);
    }

    public void Redo(int times = 1)
    {
        for (var i = 0; i < times; i++) Play.Tap(Game.redoButton);
    }

    /// <summary>Moves the pointer to the corner of the screen, so that the cursor doesn't hide the drawing.</summary>
    public void MovePointerAway() => Play.MoveTo(default);

    // ---- What the page shows ----

    /// <summary>Returns the screen position of a point on the page.</summary>
    public Vector2 ToScreen(Vector2 point) => Screen.Size / 2 + Vector2.Transform(point, Page.Node.LocalToWorld);

    public Vector2 ToScreen(float x, float y) => ToScreen(new Vector2(x, y));

    /// <summary>Returns the visible colour at a point on the page.</summary>
    public Color ColorAt(Vector2 point)
    {
        var screenshot = Play.Screenshot();
        var screenPoint = ToScreen(point);
        return screenshot[(int)screenPoint.X, (int)(Screen.Size.Y - screenPoint.Y)];
    }

    public Color ColorAt(float x, float y) => ColorAt(new(x, y));

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
