using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// Runs the open scene, the nodes that are kept between scenes, and the clocks. It also works headless. Call <see cref="Step"/> once per
/// frame. The same seed, input and steps always give the same result.
/// </summary>
public sealed class World
{
    /// <summary>Updates per second.</summary>
    public const int UpdateRate = 60;

    [ThreadStatic]
    static World? current;

    readonly Dictionary<string, SceneEntry> scenes;
    readonly List<Component> created = [];
    readonly List<Component> starting = [];
    readonly List<Component> fixedUpdating = [];
    readonly List<Component> updating = [];
    readonly List<Component> lateUpdating = [];
    SceneEntry? open;
    SceneEntry? wanted;
    Vector2 window = new(Screen.MinWidth, Screen.Height);
    double unsteppedTime;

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
        Pointer = new Pointer(this);
        Sound = new Sound(this);
        (LeaveGame, HandleBackKey) = (Exit, GoBack);
        Root = new Node(this, "World");
        Root.Refresh();
        KeptForever = Root.AddChild("Kept by the app");
        KeptInGame = Root.AddChild("Kept by the game");
        SceneRoot = Root.AddChild("No scene");
    }

    /// <summary>The world that runs on this thread.</summary>
    public static World? Current => current;

    public GameTime Time { get; } = new();

    /// <summary>The current date and time. Unlike <see cref="Time"/>, it also advances while the app is closed.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public Input Input { get; } = new();
    public Pointer Pointer { get; }
    public Log Log { get; init; } = new();

    /// <summary>Settings of the open game for the current player. Other games and other players have their own.</summary>
    public Settings Settings { get; private set; }

    /// <summary>Settings of the app itself. They are the same for all players.</summary>
    public Settings AppSettings { get; }

    public Ruler Ruler { get; }

    /// <summary>Folder for the app's files. By default, a new temporary folder.</summary>
    public string Folder { get => field ??= Directory.CreateTempSubdirectory("whale-").FullName; init; }

    /// <summary>Folder for saved pictures. By default, it is in <see cref="Folder"/>.</summary>
    public string PictureFolder { get => field ??= Path.Combine(Folder, "Pictures"); init; }

    /// <summary>The desktop's secret store, or null if there is none.</summary>
    public Keyring? Keyring { get; init; }

    /// <summary>
    /// Shows a dialog in which the user chooses a film. Returns the film's path, or null if the user cancels. By default, returns null.
    /// </summary>
    public Func<Task<string?>> ChooseFilm { get; set; } = () => Task.FromResult<string?>(null);

    public Gallery Gallery => new(PictureFolder, Clock, Log);

    /// <summary>Number of the current player, or 0 if nobody has signed in. Each player has their own settings.</summary>
    public int PlayerId
    {
        get;
        set
        {
            field = value;
            if (value != 0) AppSettings.AdoptAnonymous(value);
            Settings = AppSettings.ForGame(value, open?.Game ?? "");
        }
    }

    public Dice Random { get; }
    public Physics2D Physics2D { get; }
    public Physics3D Physics3D { get; }
    public Sound Sound { get; }

    public string SceneName => open?.Name ?? "";

    /// <summary>See <see cref="Scene.IsCalm"/>.</summary>
    internal bool IsCalm { get; private set; }

    /// <summary>Offset of everything that is drawn, in screen points. It makes the screen shake.</summary>
    public Vector2 ShakeOffset { get; set; }

    /// <summary>See <see cref="Screen.Size"/>.</summary>
    internal float ScreenWidth { get; private set; } = Screen.MinWidth;

    /// <summary>Size of the window in screen points, including the margins around the logical screen.</summary>
    public Vector2 WindowSize { get; private set; } = new(Screen.MinWidth, Screen.Height);

    /// <summary>Requests for a screenshot of the next frame. See <see cref="TakeScreenshot"/>.</summary>
    public Queue<(Action<Screenshot> Take, Predicate<Drawable>? IsSeen)> ScreenshotRequests { get; } = [];

    /// <summary>Leaves the open game. By default, this ends the app. An app with a main screen sets an action that returns there.</summary>
    public Action LeaveGame { get; set; }

    /// <summary>
    /// Handles the back key. By default, this is <see cref="GoBack"/>. The app can replace it, for example to ask the player first.
    /// </summary>
    public Action HandleBackKey { get; set; }

    /// <summary>Whether the app should end.</summary>
    public bool IsExiting { get; private set; }

    /// <summary>Whether the app's window has the focus.</summary>
    public bool IsFocused { get; private set; } = true;

    /// <summary>Raised after a scene has been built and before it is shown. Use it to add objects that every scene has.</summary>
    public event Action? SceneBuilt;

    /// <summary>The root of all nodes. The open scene is its last child.</summary>
    public Node Root { get; }

    public Node SceneRoot { get; private set; }
    internal Node KeptInGame { get; private set; }
    internal Node KeptForever { get; }
    internal Schedule Schedule { get; }
    internal Dictionary<Type, Component> Singletons { get; } = [];
    internal List<Entity> Detaching { get; } = [];
    internal List<Layout> Layouts { get; } = [];

    /// <summary>Nodes whose components aren't created yet. See <see cref="Node.AddUnplaced"/>.</summary>
    internal List<Node> Unplaced { get; } = [];

    /// <summary>
    /// Changes whenever nodes or components are shown, hidden or reordered. Compare it to find out whether a cached list is out of date.
    /// </summary>
    internal int OrderVersion { get; private set; }

    /// <summary>Runs one frame.</summary>
    /// <param name="seconds">Duration of the frame.</param>
    /// <param name="draw">Draws the frame. Null if the world runs headless.</param>
    public void Step(double seconds = 1.0 / 60, Action? draw = null)
    {
        current = this;
        Time.Advance(seconds);
        Input.Advance(Pointer.HasModal);
        // Start new components before they receive any input.
        Start();
        if (Input.Keys.WasPressed(Key.Escape)) HandleBackKey();
        Arrange();
        Pointer.Advance();
        // Handling the input may have created new components.
        Start();
        StepPhysics(seconds * Time.Scale);
        Update(updating, static component => component.OnUpdate());
        Schedule.RunDue();
        Update(lateUpdating, static component => component.OnLateUpdate());
        Settle();
        RemoveDestroyed();
        Sound.Advance((float)seconds);
        Arrange();
        draw?.Invoke();
        if (wanted is { } next) Change(next);
        Pointer.FindModal();
    }

    /// <summary>Creates the components of all nodes in <see cref="Unplaced"/>.</summary>
    void Settle()
    {
        for (var i = 0; i < Unplaced.Count; i++) Unplaced[i].Settle();
        Unplaced.Clear();
    }

    void Start()
    {
        Settle();
        var kept = 0;
        for (var i = 0; i < starting.Count; i++)
        {
            var component = starting[i];
            if (component.IsRunning)
            {
                component.HasStarted = true;
                Guard(component, static item => item.OnStart());
            }
            else if (component) starting[kept++] = component;
        }
        starting.RemoveRange(kept, starting.Count - kept);
    }

    void StepPhysics(double seconds)
    {
        unsteppedTime += seconds;
        Physics2D.BeginFrame();
        Physics3D.BeginFrame();
        while (unsteppedTime + 1e-6 >= Time.FixedStep)
        {
            unsteppedTime -= Time.FixedStep;
            Update(fixedUpdating, static component => component.OnFixedUpdate());
            var frameFraction = (float)Math.Clamp(1 - unsteppedTime / Math.Max(seconds, 1e-9), 0, 1);
            Physics2D.Step(Time.FixedStep, frameFraction);
            Physics3D.Step(Time.FixedStep, frameFraction);
        }
        Physics2D.Interpolate((float)(unsteppedTime / Time.FixedStep));
        Physics3D.Interpolate((float)(unsteppedTime / Time.FixedStep));
    }

    void Update(List<Component> components, Action<Component> hook)
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is { IsRunning: true, HasStarted: true } component)
                Guard(component, hook);
    }

    /// <summary>Removes the objects that were destroyed in this frame from all lists.</summary>
    void RemoveDestroyed()
    {
        if (Detaching.Count == 0) return;
        foreach (var entity in Detaching) entity.Detach();
        Detaching.Clear();
        foreach (var list in (ReadOnlySpan<List<Component>>)[created, fixedUpdating, updating, lateUpdating])
            list.RemoveAll(static component => component.IsDestroyed);
    }

    internal void Register(Component component)
    {
        created.Add(component);
        starting.Add(component);
        if (component.Hooks.HasFlag(Hooks.FixedUpdate)) fixedUpdating.Add(component);
        if (component.Hooks.HasFlag(Hooks.Update)) updating.Add(component);
        if (component.Hooks.HasFlag(Hooks.LateUpdate)) lateUpdating.Add(component);
    }

    internal void MarkOrderChanged() => OrderVersion++;

    void Arrange()
    {
        for (var i = 0; i < Layouts.Count; i++)
            if (Layouts[i].IsOutermost) Layouts[i].Arrange();
    }

    // ---- Scenes ----

    /// <summary>Opens a scene at the end of this frame. If no scene has this name, logs an error and returns false.</summary>
    public bool Load(string scene)
    {
        if (!scenes.TryGetValue(scene, out var found))
        {
            Log.Error($"[World] There is no scene named \"{scene}\".");
            return false;
        }
        wanted = found;
        return true;
    }

    public void Reload() => Load(SceneName);

    /// <summary>
    /// Takes a screenshot of the next frame and passes it to <paramref name="take"/>. If the app runs headless, nothing happens.
    /// </summary>
    /// <param name="isSeen">Selects the drawables in the screenshot, by default all. The window still shows the others.</param>
    public void TakeScreenshot(Action<Screenshot> take, Predicate<Drawable>? isSeen = null) => ScreenshotRequests.Enqueue((take, isSeen));

    /// <summary>Ends the app. In a game, call <see cref="LeaveGame"/> instead.</summary>
    public void Exit() => IsExiting = true;

    void Change(SceneEntry next)
    {
        wanted = null;
        current = this;
        SceneRoot.Destroy();
        Input.ReleaseAll();
        if (open?.Game != next.Game)
        {
            KeptInGame.Destroy();
            KeptInGame = Root.AddChild("Kept by the game");
        }
        RemoveDestroyed();
        if (open is { } old) Notify(component => component.OnSceneUnloaded(old.Name));
        Settings.Save();
        open = next;
        Settings = AppSettings.ForGame(PlayerId, next.Game);
        Restore();

        SceneRoot = Root.AddChild(next.Name);
        SceneRoot.Hide();
        try
        {
            var scene = next.Create();
            scene.World = this;
            scene.Root = SceneRoot;
            (IsCalm, Input.HasMultiTouch) = (scene.IsCalm, scene.HasMultiTouch);
            FitScreen(scene.MinWidth);
            scene.BuildWhole();
            foreach (var missing in MissingReferences.Find(SceneRoot)) Log.Error($"[{next.Name}] {missing}");
        }
        catch (Exception error)
        {
            Log.Error($"[{next.Name}] {error}");
            SceneRoot.Add<FallbackExit>();
        }
        SceneBuilt?.Invoke();
        SceneRoot.Show();
        Notify(component => component.OnSceneLoaded(next.Name));
    }

    /// <summary>
    /// Makes the logical screen as wide as the window, within the scene's limits. The pointer stays at its position in the window.
    /// </summary>
    void FitScreen(float minWidth)
    {
        var pointer = PixelOf(Input.PointerPosition);
        ScreenWidth = MathF.Round(Math.Clamp(window.X / window.Y * Screen.Height, minWidth, Screen.MaxWidth));
        SetWindowSize(window);
        Input.MovePointer(ScreenPointAt(pointer));
        foreach (var canvas in Root.GetAllInChildren<Canvas>()) Box.FitChildren(canvas.Node);
    }

    /// <summary>Returns the screen point under a pixel of the window. Pixels are counted from the top left.</summary>
    public Vector2 ScreenPointAt(Vector2 pixel) => PointIn(pixel / window);

    /// <summary>Returns the screen point at a position in the window, where (0, 0) is the top left and (1, 1) the bottom right.</summary>
    internal Vector2 PointIn(Vector2 fraction)
    {
        var fromCenter = (fraction - new Vector2(0.5f)) * WindowSize;
        return new Vector2(ScreenWidth, Screen.Height) / 2 + fromCenter with { Y = -fromCenter.Y };
    }

    /// <summary>Converts a position on the logical screen, in points, to a position in the window, in pixels from the top left.</summary>
    internal Vector2 PixelOf(Vector2 point)
    {
        var fromCenter = point - new Vector2(ScreenWidth, Screen.Height) / 2;
        return (fromCenter with { Y = -fromCenter.Y } / WindowSize + new Vector2(0.5f)) * window;
    }

    /// <summary>Sets the size of the window in pixels.</summary>
    public void SetWindowSize(Vector2 window)
    {
        current = this;
        this.window = window;
        Ruler.Scale = View.ScreenScale(window);
        WindowSize = window / View.ScreenScale(window);
    }

    /// <summary>Resets every global setting that a scene may have changed.</summary>
    void Restore()
    {
        Time.Scale = 1;
        Time.FixedStep = GameTime.DefaultFixedStep;
        unsteppedTime = 0;
        Physics2D.Restore();
        Physics3D.Restore();
        ShakeOffset = default;
        Sound.Restore();
    }

    // ---- Window events ----

    public void Pause(bool paused)
    {
        Sound.IsMinimized = paused;
        Notify(component => component.OnPause(paused));
        Settings.Save();
    }

    public void Focus(bool focused)
    {
        IsFocused = focused;
        if (!focused) Input.ReleaseAll();
        Notify(component => component.OnFocus(focused));
        Settings.Save();
    }

    public void ShutDown()
    {
        Notify(component => component.OnQuit());
        Settings.Save();
    }

    void Notify(Action<Component> notice)
    {
        for (var i = 0; i < created.Count; i++)
            if (created[i]) Guard(created[i], notice);
    }

    /// <summary>Calls <see cref="Component.OnBack"/> on the running components, newest first, until one returns true.</summary>
    public void GoBack()
    {
        var isTaken = false;
        for (var i = created.Count - 1; i >= 0 && !isTaken; i--)
            if (created[i].IsRunning) Guard(created[i], component => isTaken = component.OnBack());
    }

    /// <summary>Runs a hook. If the hook throws an exception, logs it and continues.</summary>
    internal void Guard<T>(T component, Action<T> hook) where T : Component =>
        Guard(component, static (component, hook) => hook(component), hook);

    internal void Guard<T, TWith>(T component, Action<T, TWith> hook, TWith with) where T : Component
    {
        try
        {
            hook(component, with);
        }
        catch (Exception error)
        {
            Report(component, error);
        }
    }

    internal void Report(Entity owner, Exception error) => Log.Error($"[{owner.GetType().Name}] {error}");

    // ---- Finding nodes and components. Destroyed ones are never found. ----

    public T? Find<T>(bool hidden = false) where T : class => Root.First<T>(hidden);

    public List<T> FindAll<T>(bool hidden = false) where T : class
    {
        var found = new List<T>();
        Root.Collect(found, hidden);
        return found;
    }

    public Node? FindNode(string name) => FindNode(Root, name);

    /// <summary>Finds a visible node by its name, or by the text of its label.</summary>
    public Node? FindVisible(string nameOrText) =>
        FindNode(nameOrText) ?? FindAll<Label>().Find(label => label.Text == nameOrText)?.Node;

    static Node? FindNode(Node node, string name)
    {
        if (node.Name == name) return node;
        foreach (var child in node.Children)
            if (child.IsActiveInTree && FindNode(child, name) is { } found) return found;
        return null;
    }
}
