using System.Diagnostics;
using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Runs the open scene, the nodes that are kept between scenes, and the clocks. It also works headless. Call <see cref="Step"/> once per
/// frame. The same seed, input and steps always give the same result.
/// </summary>
public sealed class World
{
    /// <summary>Updates per second in screenshots and most tests, and on most displays. On others, the app follows the display.</summary>
    public const int UpdateRate = 60;

    /// <summary>Longest time for which the app continues after its window was closed, for example to send its last uploads.</summary>
    static readonly TimeSpan MaxFinishingTime = TimeSpan.FromSeconds(3);

    [ThreadStatic]
    static World? current;

    readonly Dictionary<string, SceneEntry> scenes;
    readonly PhysicsSteps physicsSteps;
    readonly PointerEvents pointerEvents;

    SceneEntry? openScene;

    /// <summary>The scene to open at the end of this frame.</summary>
    SceneEntry? nextScene;

    /// <summary>Size of the window in pixels.</summary>
    Vector2 windowPixels = new(Screen.MinWidth, Screen.Height);

    public World(IEnumerable<SceneEntry> scenes, Settings? settings = null, int seed = 1)
    {
        this.scenes = scenes.ToDictionary(scene => scene.Name);
        AppSettings = settings ?? new Settings(new MemorySettings());
        Settings = AppSettings.ForGame(PlayerId, "");
        Ruler = new Ruler(AppSettings);
        Random = new Dice(seed);
        Schedule = new Schedule(this);
        Physics2D = new Physics2D(this);
        Physics3D = new Physics3D(this);
        physicsSteps = new PhysicsSteps(this);
        Input = new Input(this);
        UI = new UIElements(this);
        Viewport = new Viewport(this);
        Pointer = new Pointer(this);
        HandRules = new HandRules(this);
        pointerEvents = new PointerEvents(this);
        Sound = new Sound(this);
        LeaveGame = Exit;
        HandleBackKey = GoBack;
        Root = new Node(this, "World");
        Root.UpdateIsActiveInTree(); // Until then, the root is hidden like any new node.
        KeptForever = Root.AddChild("Kept by the app");
        KeptInGame = Root.AddChild("Kept by the game");
        SceneRoot = Root.AddChild("No scene");
    }

    /// <summary>The world that runs on this thread.</summary>
    public static World? Current => current;

    // ---- Services for components ----

    public GameTime Time { get; } = new();

    /// <summary>The current date and time. Unlike <see cref="Time"/>, it also advances while the app is closed.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public Dice Random { get; }
    public Input Input { get; }
    public Pointer Pointer { get; }
    public UIElements UI { get; }
    public Viewport Viewport { get; }
    public Physics2D Physics2D { get; }
    public Physics3D Physics3D { get; }
    public Sound Sound { get; }
    public Ruler Ruler { get; }
    public Log Log { get; init; } = new();
    internal Schedule Schedule { get; }
    internal HandRules HandRules { get; }

    // ---- One frame ----

    /// <summary>Runs one frame.</summary>
    /// <param name="seconds">Duration of the frame.</param>
    /// <param name="draw">Draws the frame. Null if the world runs headless.</param>
    public void Step(double seconds = 1.0 / UpdateRate, Action? draw = null)
    {
        current = this;
        Time.Advance(seconds);
        Input.Advance(isGameCovered: UI.HasModal);

        // Start new components before they receive any input.
        Components.StartNew();
        if (Input.WasBackKeyPressed) HandleBackKey();
        ArrangeLayouts();
        pointerEvents.Advance();
        // Handling the input may have created new components.
        Components.StartNew();

        physicsSteps.Advance(seconds * Time.Scale);
        Components.Update();
        Schedule.RunDue();
        Components.LateUpdate();
        // Start components that were created in this frame before they are drawn, because OnStart may hide or shrink their nodes.
        Components.StartNew();
        RemoveDestroyed();
        Sound.Advance((float)seconds);
        ArrangeLayouts();
        draw?.Invoke();

        if (nextScene != null) ChangeScene(nextScene);
        // The input of the next frame goes to the page that is open after all changes of this one.
        UI.UpdateModal();
    }

    /// <summary>Removes the objects that were destroyed in this frame.</summary>
    void RemoveDestroyed()
    {
        if (DestroyedEntities.Count == 0) return;
        foreach (var entity in DestroyedEntities) entity.Detach();
        DestroyedEntities.Clear();
        Components.RemoveDestroyed();
    }

    /// <summary>Arranges all layouts. Those inside another layout are arranged by it.</summary>
    void ArrangeLayouts()
    {
        for (var i = 0; i < Layouts.Count; i++)
            if (Layouts[i].IsOutermost) Layouts[i].Arrange();
    }

    // ---- Scenes ----

    public string SceneName => openScene?.Name ?? "";

    /// <summary>Whether the open scene has few animations, so that it needs fewer frames. See <see cref="Scene.IsCalm"/>.</summary>
    internal bool IsCalm { get; private set; }

    /// <summary>Whether something moves that the child trains with by only watching it.</summary>
    public bool IsChildWatching => FindAll<IWatched>().Exists(static watched => watched.IsMoving);

    /// <summary>Raised after a scene has been built and before it is shown. Use it to add objects that every scene has.</summary>
    public event Action? SceneBuilt;

    /// <summary>Opens a scene at the end of this frame. If no scene has this name, logs an error and returns false.</summary>
    public bool Load(string scene)
    {
        if (!scenes.TryGetValue(scene, out var entry))
        {
            Log.Error($"[World] There is no scene named \"{scene}\".");
            return false;
        }
        nextScene = entry;
        return true;
    }

    public void Reload() => Load(SceneName);

    void ChangeScene(SceneEntry next)
    {
        nextScene = null;
        CloseScene(next);
        openScene = next;
        Settings = AppSettings.ForGame(PlayerId, next.Game);
        ResetGlobalSettings();

        // While the scene's root is hidden, no components are created. So all of them are created together once the scene is built.
        SceneRoot = Root.AddChild(next.Name);
        SceneRoot.Hide();
        BuildScene(next);
        SceneBuilt?.Invoke();
        SceneRoot.Show();
        Components.NotifyAll(component => component.OnSceneLoaded(next.Name));
    }

    /// <summary>Destroys the open scene. If the next one belongs to another game, also destroys what the game has kept.</summary>
    void CloseScene(SceneEntry next)
    {
        SceneRoot.Destroy();
        Input.ReleaseAll();
        if (openScene?.Game != next.Game)
        {
            KeptInGame.Destroy();
            KeptInGame = Root.AddChild("Kept by the game");
        }
        RemoveDestroyed();
        // The components of the scene are gone. This notifies those that are kept for the next one.
        if (openScene is { } closedScene) Components.NotifyAll(component => component.OnSceneUnloaded(closedScene.Name));
        Settings.Save();
    }

    /// <summary>Resets every global setting that a scene may have changed.</summary>
    void ResetGlobalSettings()
    {
        Time.Scale = 1;
        Time.FixedStep = GameTime.DefaultFixedStep;
        physicsSteps.Reset();
        ShakeOffset = default;
        Sound.Reset();
    }

    /// <summary>Builds a scene. If this fails, logs the error and lets the player leave the scene.</summary>
    void BuildScene(SceneEntry entry)
    {
        try
        {
            var scene = entry.Create();
            scene.World = this;
            scene.Root = SceneRoot;
            IsCalm = scene.IsCalm;
            Input.HasMultiTouch = scene.HasMultiTouch;
            Input.HoldsSeveralFingers = scene.HoldsSeveralFingers;
            FitScreen(scene.MinWidth);
            scene.BuildWithSharedObjects();
            foreach (var missing in MissingReferences.Find(SceneRoot)) Log.Error($"[{entry.Name}] {missing}");
        }
        catch (Exception error)
        {
            Log.Error($"[{entry.Name}] {error}");
            SceneRoot.Add<FallbackExit>();
        }
    }

    // ---- Nodes and components. Destroyed ones are never found. ----

    /// <summary>The root of all nodes. The open scene is its last child.</summary>
    public Node Root { get; }

    public Node SceneRoot { get; private set; }

    /// <summary>Parent of the nodes that were kept by <see cref="Node.KeepInGame"/>.</summary>
    internal Node KeptInGame { get; private set; }

    /// <summary>Parent of the nodes that were kept by <see cref="Node.KeepForever"/>.</summary>
    internal Node KeptForever { get; }

    internal Components Components { get; } = new();
    internal Dictionary<Type, Component> Singletons { get; } = [];
    internal List<Layout> Layouts { get; } = [];

    /// <summary>Destroyed nodes and components that are still in their parent's list. They are removed at the end of the frame.</summary>
    internal List<Entity> DestroyedEntities { get; } = [];

    /// <summary>
    /// Changes whenever nodes or components are shown, hidden or reordered. Compare it to find out whether a cached list is out of date.
    /// </summary>
    internal int TreeVersion { get; private set; }

    internal void MarkTreeChanged() => TreeVersion++;

    public T? Find<T>(bool includeHidden = false) where T : class => Root.First<T>(includeHidden);

    public List<T> FindAll<T>(bool includeHidden = false) where T : class
    {
        var found = new List<T>();
        Root.Collect(found, includeHidden);
        return found;
    }

    /// <summary>Finds a visible node by its name.</summary>
    public Node? FindNode(string name) => FindNode(Root, name);

    /// <summary>Finds a visible node by its name, or by the text of its label.</summary>
    public Node? FindByNameOrText(string nameOrText) =>
        FindNode(nameOrText) ?? FindAll<Label>().Find(label => label.Text == nameOrText)?.Node;

    static Node? FindNode(Node node, string name)
    {
        if (node.Name == name) return node;
        foreach (var child in node.Children)
            if (child.IsActiveInTree && FindNode(child, name) is { } found) return found;
        return null;
    }

    // ---- Settings and files ----

    /// <summary>Settings of the open game for the current player. Other games and other players have their own.</summary>
    public Settings Settings { get; private set; }

    /// <summary>Settings of the app itself. They are the same for all players.</summary>
    public Settings AppSettings { get; }

    /// <summary>Number of the current player, or 0 if nobody has signed in. Each player has their own settings.</summary>
    public int PlayerId
    {
        get;
        set
        {
            field = value;
            var isSignedIn = value != 0;
            if (isSignedIn) AppSettings.MoveSettingsFromBeforeSignIn(toPlayer: value);
            Settings = AppSettings.ForGame(value, openScene?.Game ?? "");
        }
    }

    /// <summary>Folder for the app's files. By default, a new temporary folder.</summary>
    public string Folder
    {
        get => field ??= Directory.CreateTempSubdirectory("whale-").FullName;
        init;
    }

    /// <summary>Folder for saved pictures. By default, it is in <see cref="Folder"/>.</summary>
    public string PictureFolder
    {
        get => field ??= Path.Combine(Folder, "Pictures");
        init;
    }

    public Gallery Gallery => new(PictureFolder, Clock, Log);

    /// <summary>The desktop's secret store, or null if there is none.</summary>
    public Keyring? Keyring { get; init; }

    /// <summary>
    /// Shows a dialog in which the user chooses a film. Returns the film's path, or null if the user cancels. By default, returns null.
    /// </summary>
    public Func<Task<string?>> ChooseFilm { get; set; } = () => Task.FromResult<string?>(null);

    // ---- The screen and the window ----

    /// <summary>See <see cref="Screen.Size"/>.</summary>
    internal float ScreenWidth { get; private set; } = Screen.MinWidth;

    Vector2 ScreenCenter => new Vector2(ScreenWidth, Screen.Height) / 2;

    /// <summary>Size of the window in screen points, including the margins around the logical screen.</summary>
    public Vector2 WindowSize { get; private set; } = new(Screen.MinWidth, Screen.Height);

    /// <summary>The area that the window shows, in screen points. It can be larger than the <see cref="Screen"/>.</summary>
    internal Rect WindowArea => Rect.Around(ScreenCenter, WindowSize);

    /// <summary>Offset of everything that is drawn, in screen points. It makes the screen shake.</summary>
    public Vector2 ShakeOffset { get; set; }

    /// <summary>
    /// Makes the logical screen as wide as the window, within the scene's limits. The pointer stays at its position in the window.
    /// </summary>
    void FitScreen(float minWidth)
    {
        var pointerPixel = PixelOf(Input.PointerPosition);
        var windowWidth = windowPixels.X / windowPixels.Y * Screen.Height;
        ScreenWidth = MathF.Round(Math.Clamp(windowWidth, minWidth, Screen.MaxWidth));

        // The new width changes how the screen is scaled to the window.
        SetWindowSize(windowPixels);
        Input.MoveMouse(ScreenPointAt(pointerPixel));
        foreach (var canvas in Root.GetAllInChildren<Canvas>()) Box.FitChildren(canvas.Node);
    }

    /// <summary>Sets the size of the window in pixels.</summary>
    public void SetWindowSize(Vector2 window)
    {
        // View.ScreenScale uses Screen.Size, which depends on World.Current.
        current = this;
        var pixelsPerPoint = View.ScreenScale(window);
        windowPixels = window;
        Ruler.Scale = pixelsPerPoint;
        WindowSize = window / pixelsPerPoint;
    }

    /// <summary>Returns the screen point under a pixel of the window. Pixels are counted from the top left.</summary>
    public Vector2 ScreenPointAt(Vector2 pixel) => ScreenPointAtFraction(pixel / windowPixels);

    /// <summary>Returns the screen point at a position in the window, where (0, 0) is the top left and (1, 1) the bottom right.</summary>
    internal Vector2 ScreenPointAtFraction(Vector2 fraction)
    {
        var fromCenter = (fraction - new Vector2(0.5f)) * WindowSize;
        // In the window, y points down. On the screen, it points up.
        fromCenter.Y = -fromCenter.Y;
        return ScreenCenter + fromCenter;
    }

    /// <summary>Converts a position on the logical screen, in points, to a position in the window, in pixels from the top left.</summary>
    internal Vector2 PixelOf(Vector2 point)
    {
        var fromCenter = point - ScreenCenter;
        fromCenter.Y = -fromCenter.Y;
        var fraction = fromCenter / WindowSize + new Vector2(0.5f);
        return fraction * windowPixels;
    }

    /// <summary>Requests for a screenshot of the next frame. See <see cref="TakeScreenshot"/>.</summary>
    public Queue<(Action<Screenshot> Take, Predicate<Drawable>? IsSeen)> ScreenshotRequests { get; } = [];

    /// <summary>
    /// Takes a screenshot of the next frame and passes it to <paramref name="take"/>. If the app runs headless, nothing happens.
    /// </summary>
    /// <param name="isSeen">Selects the drawables in the screenshot, by default all. The window still shows the others.</param>
    public void TakeScreenshot(Action<Screenshot> take, Predicate<Drawable>? isSeen = null) => ScreenshotRequests.Enqueue((take, isSeen));

    // ---- Window events ----

    /// <summary>Whether the app's window has the focus.</summary>
    public bool IsFocused { get; private set; } = true;

    /// <summary>Time at which the window last got the focus back, as <see cref="GameTime.RealNow"/>.</summary>
    internal double FocusTime { get; private set; } = double.NegativeInfinity;

    /// <summary>Reports that the window was minimised (true) or restored (false).</summary>
    public void ReportMinimised(bool isMinimised)
    {
        Sound.IsMinimized = isMinimised;
        Components.NotifyAll(component => component.OnMinimise(isMinimised));
        Settings.Save();
    }

    public void ReportFocus(bool focused)
    {
        var hasReturned = focused && !IsFocused;
        if (hasReturned) FocusTime = Time.RealNow;
        IsFocused = focused;
        if (!focused) Input.ReleaseAll();
        Components.NotifyAll(component => component.OnFocus(focused));
        Settings.Save();
    }

    // ---- Leaving a game and ending the app ----

    /// <summary>
    /// Handles the back key. By default, this is <see cref="GoBack"/>. The app can replace it, for example to ask the player first.
    /// </summary>
    public Action HandleBackKey { get; set; }

    /// <summary>Calls <see cref="Component.OnBack"/> on the running components, newest first, until one returns true.</summary>
    public void GoBack() => Components.NotifyUntilHandled(static component => component.OnBack());

    /// <summary>Leaves the open game. By default, this ends the app. An app with a main screen sets an action that returns there.</summary>
    public Action LeaveGame { get; set; }

    /// <summary>Whether the app should end.</summary>
    public bool IsExiting { get; private set; }

    /// <summary>Ends the app. In a game, call <see cref="LeaveGame"/> instead.</summary>
    public void Exit() => IsExiting = true;

    /// <summary>
    /// Tells all components that the app is closing, and saves the settings. Then waits until the components have finished their work, at
    /// most for <see cref="MaxFinishingTime"/>. The world itself isn't destroyed.
    /// </summary>
    public void ShutDown()
    {
        current = this;
        Components.NotifyAll(component => component.OnQuit());
        Settings.Save();
        if (IsWorkUnfinished()) FinishWork();
    }

    /// <summary>Returns whether any component has unfinished work. A component that throws an exception counts as finished.</summary>
    bool IsWorkUnfinished()
    {
        var isUnfinished = false;
        Components.NotifyAll(component => isUnfinished |= component.HasUnfinishedWork);
        return isUnfinished;
    }

    /// <summary>Continues in real time, but without the scene.</summary>
    void FinishWork()
    {
        ReportMinimised(true); // Pauses the sound and films.
        SceneRoot.Hide();
        KeptInGame.Hide();
        Time.Scale = 0; // Stops the delayed calls of the game, which would continue even while it is hidden.
        var stopwatch = Stopwatch.StartNew();
        while (IsWorkUnfinished() && stopwatch.Elapsed < MaxFinishingTime)
        {
            Thread.Sleep(TimeSpan.FromSeconds(1.0 / UpdateRate));
            Step();
        }
    }
}
