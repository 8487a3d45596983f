using System.Globalization;

namespace Whale.Kit;

/// <summary>
/// Handles the keys with which authors try out any scene. Some games handle more keys with <see cref="Input.WasPressedByAuthor"/>.
/// docs/kit.md lists all of them.
/// </summary>
public sealed class AuthorTools : Component
{
    /// <summary>Draw order of the outlines and the log, in front of everything else.</summary>
    const int CanvasOrder = 1000;

    readonly OutlineView outlines = new();
    readonly LogView logView = new();

    /// <summary>Adds the tools to all scenes. Call this only if the app was started with <c>--scene</c>.</summary>
    public static void AddTo(World world) => world.Root.AddChild("Author tools").Add<AuthorTools>().Node.KeepForever();

    protected override void OnCreate()
    {
        Input.HasAuthorKeys = true;
        Log.Written += logView.Add;
        Node.Add(new Canvas { Order = CanvasOrder });
        AddHidden(outlines);
        AddHidden(logView);
    }

    void AddHidden(Component view)
    {
        var node = Node.AddChild(view.GetType().Name);
        node.Hide();
        node.Add(view);
    }

    protected override void OnDestroy()
    {
        Input.HasAuthorKeys = false;
        Log.Written -= logView.Add;
    }

    /// <summary>Removes the tools when a game is opened on the main screen, because the player may be a child.</summary>
    protected override void OnSceneUnloaded(string scene)
    {
        if (scene == "MainScene") Node.Destroy();
    }

    protected override void OnUpdate()
    {
        if (Input.WasPressedByAuthor(Key.C)) World.TakeScreenshot(Save);
        if (Input.WasPressedByAuthor(Key.O)) ShowOrHide(outlines);
        if (Input.WasPressedByAuthor(Key.E)) ShowOrHide(logView);
        if (Input.WasPressedByAuthor(Key.RightBracket)) EraseProgress();
        for (var level = 1; level <= 9; level++)
        {
            if (Input.WasPressedByAuthor(Key.Digit0 + level)) SwitchLevel(level);
        }
    }

    static void ShowOrHide(Component view) => view.Node.IsActive = !view.Node.IsActive;

    void Save(Screenshot screenshot)
    {
        var time = World.Clock.GetLocalNow().ToString("yyyyMMdd_Hmmss", CultureInfo.InvariantCulture);
        try
        {
            Directory.CreateDirectory(World.PictureFolder);
            screenshot.Save(Path.Combine(World.PictureFolder, $"Screenshot_{time}.png"));
            Log.Info("Screen Shot Captured");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"[AuthorTools] {error.Message}");
        }
    }

    void EraseProgress()
    {
        foreach (var levels in World.FindAll<Levels>(includeHidden: true)) levels.EraseProgress();
    }

    /// <summary>Starts a level, even if it is locked. Does nothing if the scene has no such level.</summary>
    void SwitchLevel(int level)
    {
        var packs = World.Find<LevelPacks>(includeHidden: true);
        var levels = packs ? packs.Levels : World.Find<Levels>(includeHidden: true);
        if (!levels)
        {
            World.Find<Game>()?.SwitchLevel(level);
            return;
        }
        if (level <= levels.Count) levels.Play(level);
    }
}
