using Whale.Engine.Storage;

namespace Whale.Engine;

/// <summary>
/// All that runs: the open scene, what is kept beside it, and the clocks. It needs no window. Whoever drives it calls
/// <see cref="Step"/>; with the same seed, input and steps it always does the same.
/// </summary>
public sealed class World
{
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
        Settings = AppSettings.Of(Player, "");
        Ruler = new Ruler(AppSettings);
        Random = new Dice(seed);
        Schedule = new Schedule(this);
        Physics2D = new Physics2D(this);
        Physics3D = new Physics3D(this);
        Pointer = new Pointer(this);
        Sound = new Sound(this);
        (Leave, BackKey) = (Exit, GoBack);
        Root = new Node(this, "World");
        Root.Refresh();
        KeptForever = Root.AddChild("Kept by the app");
        KeptInGame = Root.AddChild("Kept by the game");
        SceneRoot = Root.AddChild("No scene");
    }

    /// <summary>The world that runs on this thread.</summary>
    public static World? Current => current;

    public GameTime Time { get; } = new();

    /// <summary>Date and time of day, for what belongs to a day and for what goes on while the app is away.</summary>
    public TimeProvider Clock { get; set; } = TimeProvider.System;

    public Input Input { get; } = new();
    public Pointer Pointer { get; }
    public Log Log { get; init; } = new();

    /// <summary>What the open game keeps for the one who plays. No other game sees it, and nobody else who plays.</summary>
    public Settings Settings { get; private set; }

    /// <summary>What the app keeps for itself, whoever plays.</summary>
    public Settings AppSettings { get; }

    public Ruler Ruler { get; }

    /// <summary>Where the app keeps its files. A world that isn't told gets a new folder.</summary>
    public string Folder { get => field ??= Directory.CreateTempSubdirectory("whale-").FullName; init; }

    /// <summary>Where the player looks for pictures. A world that isn't told keeps them among its files.</summary>
    public string PictureFolder { get => field ??= Path.Combine(Folder, "Pictures"); init; }

    /// <summary>Where the desktop keeps secrets, if it has a place for them.</summary>
    public Keyring? Keyring { get; init; }

    public Gallery Gallery => new(PictureFolder, Clock, Log);

    /// <summary>Who plays, for what each has for themselves. The app says it; 0 is nobody whom it knows.</summary>
    public int Player
    {
        get;
        set
        {
            field = value;
            if (value != 0) AppSettings.AdoptAnonymous(value);
            Settings = AppSettings.Of(value, open?.Game ?? "");
        }
    }

    public Dice Random { get; }
    public Physics2D Physics2D { get; }
    public Physics3D Physics3D { get; }
    public Sound Sound { get; }

    /// <summary>The name of the open scene.</summary>
    public string SceneName => open?.Name ?? "";

    /// <summary>Updates a second, as the scene wants them.</summary>
    public int UpdateRate { get; set; } = 60;

    /// <summary>See <see cref="Scene.IsCalm"/>.</summary>
    internal bool IsCalm { get; private set; }

    /// <summary>Screen points by which all is drawn aside, when the screen shakes.</summary>
    public Vector2 ShakeOffset { get; set; }

    /// <summary>See <see cref="Screen.Size"/>.</summary>
    internal float ScreenWidth { get; private set; } = Screen.MinWidth;

    /// <summary>Screen points that the window shows: the screen, and the margins beside it.</summary>
    public Vector2 WindowSize { get; private set; } = new(Screen.MinWidth, Screen.Height);

    /// <summary>Who waits for a photo of the next frame, and what is on it.</summary>
    public Queue<(Action<Photo> Take, Predicate<Drawable>? IsSeen)> PhotoRequests { get; } = [];

    /// <summary>What leaving a game means, as the app says; alone, a game ends the app.</summary>
    public Action Leave { get; set; }

    /// <summary>What the back key does: the app may ask before it leads back.</summary>
    public Action BackKey { get; set; }

    /// <summary>Whether the app is to end.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether the player has the app before them, and no other window in front of it.</summary>
    public bool IsInFront { get; private set; } = true;

    /// <summary>A scene is laid out and nothing of it runs yet: the moment to add what every scene has.</summary>
    public event Action? SceneBuilt;

    /// <summary>Everything there is, from the top; the open scene comes last.</summary>
    public Node Root { get; }

    /// <summary>The top of the open scene.</summary>
    public Node SceneRoot { get; private set; }
    internal Node KeptInGame { get; private set; }
    internal Node KeptForever { get; }
    internal Schedule Schedule { get; }
    internal Dictionary<Type, Component> Singles { get; } = [];
    internal List<Entity> Detaching { get; } = [];
    internal List<Layout> Layouts { get; } = [];

    /// <summary>Nodes made in this frame that may still get another parent. See <see cref="Node.AddUnplaced"/>.</summary>
    internal List<Node> Unplaced { get; } = [];

    /// <summary>Counts the changes of what is shown and in which order, for whoever keeps a list of it.</summary>
    internal int OrderVersion { get; private set; }

    // ---- One frame ----

    /// <summary>Runs one frame of so many seconds.</summary>
    /// <param name="draw">Draws the frame, when somebody looks.</param>
    public void Step(double seconds = 1.0 / 60, Action? draw = null)
    {
        current = this;
        Time.Advance(seconds);
        Input.Advance();
        // What hears the player has started, and what opens at their touch starts with it.
        Start();
        if (Input.WasPressed(Key.Escape)) BackKey();
        Arrange();
        Pointer.Advance();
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
    }

    /// <summary>Creates the components of nodes that got no other parent.</summary>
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
        Physics2D.Begin();
        Physics3D.Begin();
        while (unsteppedTime + 1e-6 >= Time.FixedStep)
        {
            unsteppedTime -= Time.FixedStep;
            Update(fixedUpdating, static component => component.OnFixedUpdate());
            var frameFraction = (float)Math.Clamp(1 - unsteppedTime / Math.Max(seconds, 1e-9), 0, 1);
            Physics2D.Step(Time.FixedStep, frameFraction);
            Physics3D.Step(Time.FixedStep, frameFraction);
        }
        Physics2D.Show((float)(unsteppedTime / Time.FixedStep));
        Physics3D.Show((float)(unsteppedTime / Time.FixedStep));
    }

    void Update(List<Component> components, Action<Component> hook)
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is { IsRunning: true, HasStarted: true } component)
                Guard(component, hook);
    }

    /// <summary>Lets go of what was destroyed in this frame.</summary>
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

    internal void MarkOrder() => OrderVersion++;

    void Arrange()
    {
        for (var i = 0; i < Layouts.Count; i++)
            if (Layouts[i].IsOutermost) Layouts[i].Arrange();
    }

    // ---- Scenes ----

    /// <summary>Opens a scene when this frame is over. An unknown name is logged, and nothing changes.</summary>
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

    /// <summary>Hands over what the window shows of the next frame. Where there is no window, nothing comes.</summary>
    /// <param name="isSeen">What is on the photo; if nothing is said, all. The window shows the rest too.</param>
    public void Photograph(Action<Photo> take, Predicate<Drawable>? isSeen = null) => PhotoRequests.Enqueue((take, isSeen));

    /// <summary>Ends the app. A game asks for <see cref="Leave"/> instead.</summary>
    public void Exit() => IsOver = true;

    void Change(SceneEntry next)
    {
        wanted = null;
        current = this;
        SceneRoot.Destroy();
        Input.LetGo();
        if (open?.Game != next.Game)
        {
            KeptInGame.Destroy();
            KeptInGame = Root.AddChild("Kept by the game");
        }
        RemoveDestroyed();
        if (open is { } old) Notify(component => component.OnSceneUnloaded(old.Name));
        Settings.Save();
        open = next;
        Settings = AppSettings.Of(Player, next.Game);
        Restore();

        SceneRoot = Root.AddChild(next.Name);
        SceneRoot.Hide();
        try
        {
            var scene = next.Create();
            scene.World = this;
            scene.Root = SceneRoot;
            (UpdateRate, IsCalm, Input.HasMultiTouch) = (scene.UpdateRate, scene.IsCalm, scene.HasMultiTouch);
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

    /// <summary>Makes the screen as wide as the window, as far as the scene goes with it. What was kept hangs at its new edges.</summary>
    void FitScreen(float minWidth)
    {
        ScreenWidth = MathF.Round(Math.Clamp(window.X / window.Y * Screen.Height, minWidth, Screen.MaxWidth));
        ShowIn(window);
        foreach (var canvas in Root.GetAll<Canvas>()) Box.FollowBelow(canvas.Node);
    }

    /// <summary>The screen point under a pixel of the window, which counts from the top left.</summary>
    public Vector2 ScreenPointAt(Vector2 pixel) => PointIn(pixel / window);

    /// <summary>The screen point at a place in the window: (0, 0) is the top left and (1, 1) the bottom right.</summary>
    internal Vector2 PointIn(Vector2 fraction)
    {
        var fromCenter = (fraction - new Vector2(0.5f)) * WindowSize;
        return new Vector2(ScreenWidth, Screen.Height) / 2 + fromCenter with { Y = -fromCenter.Y };
    }

    /// <summary>The pixel of the window, counted from the top left, that shows a screen point.</summary>
    internal Vector2 PixelOf(Vector2 point)
    {
        var fromCenter = point - new Vector2(ScreenWidth, Screen.Height) / 2;
        return (fromCenter with { Y = -fromCenter.Y } / WindowSize + new Vector2(0.5f)) * window;
    }

    /// <summary>Takes how large the window is, in pixels.</summary>
    public void ShowIn(Vector2 window)
    {
        current = this;
        this.window = window;
        Ruler.Scale = View.ScreenScale(window);
        WindowSize = window / View.ScreenScale(window);
    }

    /// <summary>Puts back every setting of the whole app that a scene may have changed.</summary>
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

    // ---- Notices ----

    public void Pause(bool paused)
    {
        Sound.IsAway = paused;
        Notify(component => component.OnPause(paused));
        Settings.Save();
    }

    public void Focus(bool focused)
    {
        IsInFront = focused;
        if (!focused) Input.LetGo();
        Notify(component => component.OnFocus(focused));
        Settings.Save();
    }

    public void Quit()
    {
        Notify(component => component.OnQuit());
        Settings.Save();
    }

    void Notify(Action<Component> notice)
    {
        for (var i = 0; i < created.Count; i++)
            if (created[i]) Guard(created[i], notice);
    }

    /// <summary>Whoever knows a way back in the game takes it.</summary>
    public void GoBack()
    {
        var isTaken = false;
        for (var i = created.Count - 1; i >= 0 && !isTaken; i--)
            if (created[i].IsRunning) Guard(created[i], component => isTaken = component.OnBack());
    }

    /// <summary>Runs a hook; its exception is logged and ends only that hook.</summary>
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

    // ---- Look-ups: living things, in the order of the tree ----

    public T? Find<T>(bool hidden = false) where T : class => Root.First<T>(hidden);

    public List<T> FindAll<T>(bool hidden = false) where T : class
    {
        var found = new List<T>();
        Root.Collect(found, hidden);
        return found;
    }

    public Node? FindNode(string name) => FindNode(Root, name);

    /// <summary>What a player would find who is told a name or a text that it shows.</summary>
    public Node? FindVisible(string nameOrText) =>
        FindNode(nameOrText) ?? FindAll<Label>().Find(label => label.Text == nameOrText)?.Node;

    static Node? FindNode(Node node, string name)
    {
        if (node.Name == name) return node;
        foreach (var child in node.Children)
            if (child.IsShown && FindNode(child, name) is { } found) return found;
        return null;
    }
}
