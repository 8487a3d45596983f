namespace Whale.Tests.Engine;

/// <summary>Tests that a scene change keeps, ends and resets the right things.</summary>
public class SceneTests
{
    readonly List<string> calls = [];

    [Fact]
    public void A_scene_change_destroys_the_old_scene_before_it_creates_the_new_one()
    {
        var play = new Play(World(("a", "Game", scene => Notice(scene, "a")), ("b", "Game", scene => Notice(scene, "b"))));
        calls.Clear();
        Assert.True(play.World.Load("b"));
        Assert.Empty(calls);
        play.Frames(2);
        Assert.Equal(["a destroy", "b create", "b loaded b", "b start"], calls);
    }

    [Fact]
    public void A_kept_node_lives_until_another_game_opens()
    {
        var play = new Play(World(
            ("a", "Game", scene => Notice(scene, "kept").Node.KeepInGame()), ("b", "Game", Nothing), ("c", "Other", Nothing)));
        calls.Clear();
        play.World.Load("b");
        play.Frames(2);
        Assert.Equal(["kept unloaded a", "kept loaded b"], calls);
        play.World.Load("c");
        play.Frames(2);
        Assert.Equal("kept destroy", calls[^1]);
    }

    [Fact]
    public void A_new_scene_resets_the_time_scale_and_an_unknown_one_changes_nothing()
    {
        var play = new Play(World(("a", "Game", Nothing), ("b", "Game", Nothing)));
        play.World.Time.Scale = 0;
        Assert.False(play.World.Load("nowhere"));
        Assert.Throws<LoggedError>(() => play.Frames(1));
        Assert.Equal("a", play.World.SceneName);
        play.World.Load("b");
        play.World.Load("nowhere");
        Assert.Throws<LoggedError>(() => play.Frames(1));
        Assert.Equal("b", play.World.SceneName);
        Assert.Equal(1, play.World.Time.Scale);
    }

    [Fact]
    public void A_node_keeps_its_size_in_a_parent_that_still_has_to_grow()
    {
        var play = Play.Scene(scene => scene.AddChild("panel").UniformScale = 0);
        var (panel, item) = (play.Get("panel"), play.World.SceneRoot.AddChild("item"));
        item.UniformScale = 2;
        item.SetParent(panel);
        panel.UniformScale = 1;
        Assert.Equal(new Vector3(2), item.Scale);
    }

    [Fact]
    public void A_scene_that_cant_be_created_is_logged_and_can_be_left()
    {
        var world = new World(
        [
            new("Home", "", () => new Laid(Nothing)),
            new("Constructor", "Game", () => throw new InvalidOperationException("No picture.")),
            new("Layout", "Game", () => new Laid(_ => throw new InvalidOperationException("No button."))),
        ]);
        world.LeaveGame = () => world.Load("Home");
        world.Load("Home");
        var play = new Play(world);
        foreach (var (scene, fault) in (ReadOnlySpan<(string, string)>)[("Constructor", "No picture."), ("Layout", "No button.")])
        {
            world.Load(scene);
            Assert.Contains(fault, Assert.Throws<LoggedError>(() => play.Frames(1)).Message);
            Assert.Equal(scene, world.SceneName);
            play.Tap(Key.Escape);
            Assert.Equal("Home", world.SceneName);
        }
    }

    [Fact]
    public void The_screens_width_follows_the_window_within_the_scenes_limits()
    {
        var corner = default(Box)!;
        var play = new Play(World(("a", "Game", Keep), ("b", "Game", Nothing)));
        play.MoveTo(Screen.Size / 2);
        foreach (var (window, width, shown) in (ReadOnlySpan<(Vector2, float, Vector2)>)
        [
            (new(1920, 1080), 1920, new(1920, 1080)), (new(1000, 500), 2160, new(2160, 1080)),
            (new(960, 720), 1920, new(1920, 1440)), (new(3000, 1000), 2400, new(3240, 1080)),
        ])
        {
            play.World.SetWindowSize(window);
            play.World.Load("b");
            play.Frames(2);
            Assert.Equal((width, shown, width / 2 - 100), (Screen.Size.X, play.World.WindowSize, corner.Node.Position2D.X));
            Assert.Equal(Screen.Size / 2, play.World.ScreenPointAt(window / 2));
            Assert.Equal(Screen.Size / 2, play.World.Input.PointerPosition); // The pointer stays in the middle of the window.
        }

        void Keep(Node scene)
        {
            corner = scene.AddChild("Canvas").Add<Canvas>().Node.AddChild("Corner").Add(new Box { Anchor = new(1, 0.5f), Offset = new(-100, 0) });
            corner.Node.Parent!.KeepInGame();
        }
    }

    World World(params (string Name, string Game, Action<Node> Build)[] scenes)
    {
        var world = new World(scenes.Select(scene => new SceneEntry(scene.Name, scene.Game, () => new Laid(scene.Build))));
        world.Load(scenes[0].Name);
        return world;
    }

    static void Nothing(Node scene) { }

    Noticer Notice(Node scene, string name) => scene.AddChild(name).Add(new Noticer(calls));

    sealed class Laid(Action<Node> build) : Scene
    {
        protected override void Build() => build(Root);
    }

    sealed class Noticer(List<string> calls) : Component
    {
        protected override void OnCreate() => calls.Add($"{Node} create");
        protected override void OnStart() => calls.Add($"{Node} start");
        protected override void OnDestroy() => calls.Add($"{Node} destroy");
        protected override void OnSceneLoaded(string scene) => calls.Add($"{Node} loaded {scene}");
        protected override void OnSceneUnloaded(string scene) => calls.Add($"{Node} unloaded {scene}");
    }
}
