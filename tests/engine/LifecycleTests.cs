using Whale.Tests.Kit;

namespace Whale.Tests.Engine;

/// <summary>Tests how nodes and components are created, started and destroyed.</summary>
public class LifecycleTests
{
    readonly List<string> calls = [];

    [Fact]
    public void Components_are_created_in_tree_order_before_the_first_start()
    {
        var play = Play.Scene(scene =>
        {
            var parent = AddRecorder(scene, "parent");
            AddRecorder(parent, "child");
            AddRecorder(scene, "hidden").Hide();
        });
        Assert.Equal(["parent create", "parent enable", "child create", "child enable", "parent start", "child start"], calls);

        calls.Clear();
        play.World.SceneRoot.FindChild("hidden")!.Show();
        Assert.Equal(["hidden create", "hidden enable"], calls);

        play.Frames(1);
        Assert.Equal("hidden start", calls[^1]);
    }

    [Fact]
    public void A_node_that_is_created_late_in_a_frame_starts_before_it_is_drawn()
    {
        var play = Play.Scene(scene => scene.AddChild("parent").Add(new CoroutineRunner(AddChildInNextFrame(scene))));
        Assert.Empty(calls);
        play.Frames(1);
        Assert.Equal("child start", calls[^1]);

        IEnumerator<Wait> AddChildInNextFrame(Node scene)
        {
            yield return Wait.NextFrame;
            AddRecorder(scene, "child");
        }
    }

    [Fact]
    public void A_destroyed_node_is_gone_at_once()
    {
        var play = Play.Scene(scene =>
        {
            var parent = AddRecorder(scene, "parent");
            AddRecorder(parent, "child");
        });
        var parent = play.Get("parent");
        var parentRecorder = parent.Get<LifecycleRecorder>();
        var child = play.Get("child");
        calls.Clear();

        parent.Destroy();

        Assert.Equal(["child disable", "child destroy", "parent disable", "parent destroy"], calls);
        // Destroyed objects count as false.
        Assert.False(parentRecorder);
        Assert.False(child);
        Assert.Null(play.World.Find<LifecycleRecorder>(includeHidden: true));
        Assert.Null(play.World.FindNode("child"));
        Assert.Empty(play.World.SceneRoot.Children);
    }

    [Fact]
    public void A_child_added_while_its_parent_is_destroyed_is_destroyed_too()
    {
        var play = Play.Scene(scene => scene.AddChild("parent").Add(new LastWill(node => AddRecorder(node, "late child"))));
        play.Get("parent").Destroy();
        play.Frames(2);
        Assert.Equal("late child destroy", calls[^1]);
    }

    [Fact]
    public void Children_can_be_destroyed_in_a_loop_over_them()
    {
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 4; i++) scene.AddChild($"child {i}");
        });
        var children = play.World.SceneRoot.Children;
        foreach (var child in children) child.Destroy();
        Assert.Empty(children);
    }

    [Fact]
    public void A_singleton_keeps_its_first_instance_until_that_is_destroyed()
    {
        var play = Play.Scene(scene => scene.AddChild("first").Add<OnlyOne>());
        var second = play.World.SceneRoot.AddChild("second");
        second.Add<OnlyOne>();
        Assert.True(second.IsDestroyed);
        Assert.Equal("first", OnlyOne.Instance!.Node.Name);

        OnlyOne.Instance.Node.Destroy();
        Assert.Null(OnlyOne.Instance);

        play.World.SceneRoot.AddChild("third").Add<OnlyOne>();
        Assert.Equal("third", OnlyOne.Instance!.Node.Name);
    }

    [Fact]
    public void A_template_creates_complete_nodes_and_is_itself_never_found()
    {
        var template = new Template("ball", ball =>
        {
            AddRecorder(ball, "skin");
            ball.Add(new LifecycleRecorder(calls));
        });
        var play = Play.Scene(_ => { });

        var sample = template.CreateOutsideScene(play.World);
        Assert.Equal("skin", sample.Children[0].Name);
        // No hook runs on the sample.
        Assert.Empty(calls);

        var ball = template.Instantiate(play.World.SceneRoot);
        Assert.Equal(["ball create", "ball enable", "skin create", "skin enable"], calls);
        Assert.Equal([ball], play.World.SceneRoot.Children);
    }

    [Fact]
    public void Each_world_gets_its_own_sample_of_a_template()
    {
        var world = Play.Scene(_ => { }).World;
        var otherWorld = Play.Scene(_ => { }).World;
        Template template = null!;
        template = new Template("ball", ball =>
        {
            // While the first world's sample is being built, another thread may build that of the other world.
            if (ball.World == world) template.CreateOutsideScene(otherWorld);
            ball.AddChild("skin");
        });

        var sample = template.CreateOutsideScene(world);

        Assert.Equal(world, sample.World);
        Assert.Single(sample.Children);
    }

    [Fact]
    public void The_next_node_is_created_even_if_one_moves_out_of_the_scene_in_OnCreate()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("service").Add<KeptService>(); // moves out of the scene
            AddRecorder(scene, "next");
        });
        Assert.Equal(["next create", "next enable", "next start"], calls);
        Assert.True(play.Get<KeptService>().IsRunning);
    }

    [Fact]
    public void An_exception_in_a_hook_is_logged_and_doesnt_stop_other_components()
    {
        // The game only logs the exception, but Play throws a LoggedError for each logged error.
        var error = Assert.Throws<LoggedError>(() => Play.Scene(scene =>
        {
            scene.AddChild("bad").Add<FailingStart>();
            AddRecorder(scene, "good");
        }));
        Assert.Contains(FailingStart.Message, error.Message);
        Assert.Contains("good start", calls);
    }

    Node AddRecorder(Node parent, string name) => parent.AddChild(name).Add(new LifecycleRecorder(calls)).Node;

    sealed class OnlyOne : Singleton<OnlyOne>;

    sealed class KeptService : Component
    {
        protected override void OnCreate() => Node.KeepForever();
    }

    /// <summary>Runs an action when its node is destroyed.</summary>
    sealed class LastWill(Action<Node> action) : Component
    {
        protected override void OnDestroy() => action(Node);
    }

    sealed class FailingStart : Component
    {
        public const string Message = "This component can't start.";

        protected override void OnStart() => throw new InvalidOperationException(Message);
    }
}

/// <summary>Adds a line such as "ball create" to a list when one of its hooks is called.</summary>
sealed class LifecycleRecorder(List<string> calls) : Component
{
    protected override void OnCreate() => Record("create");
    protected override void OnEnable() => Record("enable");
    protected override void OnStart() => Record("start");
    protected override void OnDisable() => Record("disable");
    protected override void OnDestroy() => Record("destroy");

    void Record(string hook) => calls.Add($"{Node.Name} {hook}");
}
