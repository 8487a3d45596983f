namespace Whale.Tests.Engine;

/// <summary>Tests that a scene change keeps, ends and resets the right things.</summary>
public class SceneTests
{
    readonly List<string> calls = [];

    [Fact]
    public void A_scene_change_destroys_the_old_scene_before_it_creates_the_new_one()
    {
        var world = CreateWorld(
            ("first", Game: "Puzzle", scene => AddRecorder(scene, "old")),
            ("second", Game: "Puzzle", scene => AddRecorder(scene, "new")));
        var play = new Play(world);
        calls.Clear();

        Assert.True(world.Load("second"));
        // The scene only changes at the end of the frame.
        Assert.Empty(calls);

        play.Frames(2);
        Assert.Equal(["old destroy", "new create", "new loaded second", "new start"], calls);
    }

    [Fact]
    public void A_kept_node_lives_until_another_game_opens()
    {
        var world = CreateWorld(
            ("first", Game: "Puzzle", scene => AddRecorder(scene, "kept").Node.KeepInGame()),
            ("second", Game: "Puzzle", BuildNothing),
            ("third", Game: "Runner", BuildNothing));
        var play = new Play(world);
        calls.Clear();

        world.Load("second");
        play.Frames(2);
        Assert.Equal(["kept unloaded first", "kept loaded second"], calls);

        world.Load("third");
        play.Frames(2);
        Assert.Equal("kept destroy", calls[^1]);
    }

    [Fact]
    public void A_new_scene_resets_the_time_scale()
    {
        var world = CreateWorld(("first", Game: "Puzzle", BuildNothing), ("second", Game: "Puzzle", BuildNothing));
        var play = new Play(world);
        world.Time.Scale = 0;
        world.Load("second");
        play.Frames(1);
        Assert.Equal(1, world.Time.Scale);
    }

    [Fact]
    public void An_unknown_scene_is_logged_and_changes_nothing()
    {
        var world = CreateWorld(("first", Game: "Puzzle", BuildNothing), ("second", Game: "Puzzle", BuildNothing));
        var play = new Play(world);
        Assert.False(world.Load("unknown"));
        Assert.Throws<LoggedError>(() => play.Frames(1));
        Assert.Equal("first", world.SceneName);

        // The unknown scene doesn't replace the one that was requested before.
        world.Load("second");
        world.Load("unknown");
        Assert.Throws<LoggedError>(() => play.Frames(1));
        Assert.Equal("second", world.SceneName);
    }

    [Fact]
    public void A_node_keeps_its_size_in_a_parent_that_still_has_to_grow()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("panel").UniformScale = 0;
            scene.AddChild("item").UniformScale = 2;
        });
        var panel = play.Get("panel");
        var item = play.Get("item");

        // To keep an item's size, its scale is divided by that of its new parent. But the panel's scale is still 0.
        item.SetParent(panel);
        panel.UniformScale = 1;

        Assert.Equal(new Vector3(2), item.Scale);
    }

    [Theory]
    [InlineData("Constructor throws", "No picture.")]
    [InlineData("Build throws", "No button.")]
    public void A_scene_that_cant_be_created_is_logged_and_can_be_left(string faultyScene, string message)
    {
        var world = new World(
        [
            new("Home", "", () => new BuiltScene(BuildNothing)),
            new("Constructor throws", "Game", () => throw new InvalidOperationException("No picture.")),
            new("Build throws", "Game", () => new BuiltScene(_ => throw new InvalidOperationException("No button."))),
        ]);
        world.LeaveGame = () => world.Load("Home");
        world.Load("Home");
        var play = new Play(world);

        world.Load(faultyScene);
        var error = Assert.Throws<LoggedError>(() => play.Frames(1));
        Assert.Contains(message, error.Message);
        Assert.Equal(faultyScene, world.SceneName);

        play.Tap(Key.Escape);
        Assert.Equal("Home", world.SceneName);
    }

    /// <param name="windowWidth">In pixels, like <paramref name="windowHeight"/>.</param>
    /// <param name="screenWidth">Expected width of the logical screen in points. Its height is always 1080.</param>
    /// <param name="visibleWidth">Expected width of the whole window in points, including the margins around the screen.</param>
    [Theory]
    [InlineData(1920, 1080, 1920, 1920, 1080)] // The usual shape.
    [InlineData(1000, 500, 2160, 2160, 1080)] // A wider window widens the screen.
    [InlineData(960, 720, 1920, 1920, 1440)] // Too narrow: margins above and below.
    [InlineData(3000, 1000, 2400, 3240, 1080)] // Too wide: margins on the left and the right.
    public void The_screens_width_follows_the_window_within_the_scenes_limits(
        float windowWidth, float windowHeight, float screenWidth, float visibleWidth, float visibleHeight)
    {
        var world = CreateWorld(("first", Game: "Puzzle", BuildNothing));
        var play = new Play(world);
        play.MoveTo(Screen.Size / 2);

        var windowInPixels = new Vector2(windowWidth, windowHeight);
        world.SetWindowSize(windowInPixels);
        world.Reload(); // The screen keeps its width until the next scene opens.
        play.Frames(2);
        Assert.Equal(screenWidth, Screen.Size.X);
        Assert.Equal(new Vector2(visibleWidth, visibleHeight), world.WindowSize);

        // The pointer stays in the middle of the window.
        Assert.Equal(Screen.Size / 2, world.ScreenPointAt(windowInPixels / 2));
        Assert.Equal(Screen.Size / 2, world.Input.PointerPosition);
    }

    [Fact]
    public void A_kept_UI_element_moves_with_the_edge_of_the_screen()
    {
        const float distanceFromEdge = 100;
        var world = CreateWorld(("first", Game: "Puzzle", AddKeptElement), ("second", Game: "Puzzle", BuildNothing));
        var play = new Play(world);
        world.SetWindowSize(new(1000, 500)); // widens the screen
        world.Load("second");
        play.Frames(2);
        Assert.Equal(Screen.Size.X / 2 - distanceFromEdge, play.Get("element").Position2D.X);

        void AddKeptElement(Node scene)
        {
            var canvas = scene.AddChild("canvas").Add<Canvas>().Node;
            var middleOfRightEdge = new Vector2(1, 0.5f);
            canvas.AddChild("element").Add(new Box { Anchor = middleOfRightEdge, Offset = new(-distanceFromEdge, 0) });
            canvas.KeepInGame();
        }
    }

    /// <summary>Creates a world with these scenes, and opens the first.</summary>
    static World CreateWorld(params (string Name, string Game, Action<Node> Build)[] scenes)
    {
        var entries = scenes.Select(scene => new SceneEntry(scene.Name, scene.Game, () => new BuiltScene(scene.Build)));
        var world = new World(entries);
        world.Load(scenes[0].Name);
        return world;
    }

    static void BuildNothing(Node scene) { }

    CallRecorder AddRecorder(Node scene, string name) => scene.AddChild(name).Add(new CallRecorder(calls));

    sealed class BuiltScene(Action<Node> build) : Scene
    {
        protected override void Build() => build(Root);
    }

    sealed class CallRecorder(List<string> calls) : Component
    {
        protected override void OnCreate() => calls.Add($"{Node} create");
        protected override void OnStart() => calls.Add($"{Node} start");
        protected override void OnDestroy() => calls.Add($"{Node} destroy");
        protected override void OnSceneLoaded(string scene) => calls.Add($"{Node} loaded {scene}");
        protected override void OnSceneUnloaded(string scene) => calls.Add($"{Node} unloaded {scene}");
    }
}
