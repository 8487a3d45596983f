using Whale.Media.ColouringBook;

namespace Whale.Tests.Media;

/// <summary>A colouring book for tests, which saves its drawings in a temporary folder.</summary>
sealed class ColouringBook : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("whale-").FullName;

    public ColouringBook() => Open("Game");

    public Play Play { get; private set; } = null!;
    public DrawingContents Page => Play.Get<DrawingContents>();

    public string FileOf(string shape) => Path.Combine(folder, "drawings", shape + ".jsonl");

    /// <summary>Opens the book as if the app had been restarted.</summary>
    /// <param name="player">Number of the child who is signed in, or 0.</param>
    public void Open(string scene, int player = 0)
    {
        SceneEntry[] scenes =
        [
            new("Album", "Book", () => new AlbumScene()), new("Game", "Book", () => new DrawingScene()),
            new("Elsewhere", "Other", () => new AlbumScene()),
        ];
        var world = new World(scenes) { Folder = folder, PlayerId = player };
        world.Load(scene);
        Play = new Play(world).Await(() => world.Find<DrawingContents>() is null or { IsOpen: true });
    }

    /// <summary>Selects a tool by its index: bucket, pencil, crayon, marker, brush, stamp, garland, hand.</summary>
    public ColouringBook Take(int tool)
    {
        Play.Tap(Play.Get<GameManager>().tools[tool]);
        return this;
    }

    /// <summary>Selects a colour or a stamp by its index.</summary>
    public ColouringBook Choose(int content)
    {
        Play.Tap(Play.World.FindAll<ToolContent>()[content]);
        return this;
    }

    public ColouringBook Tap(float x, float y)
    {
        Play.Tap(On(x, y));
        return this;
    }

    public ColouringBook Draw(params Vector2[] path)
    {
        Play.Down(On(path[0].X, path[0].Y));
        foreach (var point in path) Play.MoveTo(On(point.X, point.Y));
        Play.Up();
        return this;
    }

    /// <summary>Returns the screen position of a point on the page.</summary>
    public Vector2 On(float x, float y) => Screen.Size / 2 + Vector2.Transform(new Vector2(x, y), Page.Node.LocalToWorld);

    public Color Seen(float x, float y)
    {
        var screenshot = Play.Screenshot();
        var point = On(x, y);
        return screenshot[(int)point.X, (int)(Screen.Size.Y - point.Y)];
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
