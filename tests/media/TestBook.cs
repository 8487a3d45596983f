using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

/// <summary>
/// Opens the colouring book for tests, and saves its drawings in a temporary folder. The first page shows a whale on a white background.
/// </summary>
sealed class TestBook : IDisposable
{
    // Indices of the tools.
    public const int Bucket = 0;
    public const int Pencil = 1;
    public const int Crayon = 2;
    public const int Marker = 3;
    public const int Brush = 4;
    public const int Stamp = 5;
    public const int Garland = 6;

    // Indices of the colours. The child starts with red.
    public const int OrangeButton = 1;
    public const int RainbowButton = 14;

    public static readonly Color Red = Color.Hex("#F8312F");
    public static readonly Color Orange = Color.Hex("#FF822D");

    // Points in different parts of the first page. The belly and the back are those of the whale.
    public static readonly Vector2 Belly = new(-1.5f, -2);
    public static readonly Vector2 Back = new(-0.5f, 0.8f);
    public static readonly Vector2 Air = new(-5, 0);
    public static readonly Vector2 Center = Vector2.Zero;

    /// <summary>Player number while nobody is signed in.</summary>
    const int NoPlayer = 0;

    readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    public TestBook() => RestartApp("Game");

    public Play Play { get; private set; } = null!;
    public GameManager Game => Play.Get<GameManager>();

    /// <summary>The open page with the child's drawing.</summary>
    public DrawingContents Page => Play.Get<DrawingContents>();

    /// <summary>Path of the file with the drawing on the first page.</summary>
    public string FirstFile => Path.Combine(folder, "drawings", "spouting-whale.jsonl");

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

    /// <summary>Selects a tool by its index.</summary>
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
    public TestBook Tap(Vector2 point, int times = 1)
    {
        for (var i = 0; i < times; i++) Play.Tap(ToScreen(point));
        return this;
    }

    /// <summary>Draws through these points on the page.</summary>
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

    // ---- What the page shows ----

    /// <summary>Returns the screen position of a point on the page.</summary>
    public Vector2 ToScreen(Vector2 point) => Screen.Size / 2 + Vector2.Transform(point, Page.Node.LocalToWorld);

    /// <summary>Returns the visible colour at a point on the page.</summary>
    public Color ColorAt(Vector2 point)
    {
        var screenshot = TakeScreenshot();
        var pixel = ToPixel(point);
        return screenshot[pixel.X, pixel.Y];
    }

    /// <summary>Returns the visible colours on a horizontal line from the left to the right edge of the page.</summary>
    public IEnumerable<Color> ColorsAtHeight(float y)
    {
        var screenshot = TakeScreenshot();
        var left = ToPixel(new(-5.9f, y));
        var right = ToPixel(new(5.9f, y));
        for (var x = left.X; x < right.X; x++) yield return screenshot[x, left.Y];
    }

    /// <summary>
    /// Returns how many pixels of the page have changed since an earlier screenshot. Leaves out a strip at the right and one at the bottom,
    /// where a test can make other marks.
    /// </summary>
    public int CountChangedPixels(Screenshot before)
    {
        var after = TakeScreenshot();
        var topLeft = ToPixel(new(-5.9f, 4.4f)); // almost the corner of the page
        var bottomRight = ToPixel(new(4.9f, -2.5f));
        var changedPixels = 0;
        for (var y = topLeft.Y; y < bottomRight.Y; y++)
        {
            for (var x = topLeft.X; x < bottomRight.X; x++)
            {
                if (HasChanged(before[x, y], after[x, y])) changedPixels++;
            }
        }
        return changedPixels;
    }

    static bool HasChanged(Color before, Color after)
    {
        var redChange = MathF.Abs(before.R - after.R);
        var greenChange = MathF.Abs(before.G - after.G);
        var blueChange = MathF.Abs(before.B - after.B);
        return redChange + greenChange + blueChange > 0.3f;
    }

    /// <summary>Takes a screenshot after moving the pointer to the corner of the screen, so that the cursor doesn't hide the drawing.</summary>
    public Screenshot TakeScreenshot()
    {
        Play.MoveTo(default);
        return Play.Screenshot();
    }

    /// <summary>Returns the pixel of a screenshot that shows a point on the page.</summary>
    (int X, int Y) ToPixel(Vector2 point)
    {
        var screenPoint = ToScreen(point);
        return ((int)screenPoint.X, (int)(Screen.Size.Y - screenPoint.Y));
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
