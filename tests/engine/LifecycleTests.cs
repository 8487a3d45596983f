namespace Whale.Tests.Engine;

/// <summary>Tests how nodes and components are created, started and destroyed.</summary>
public class LifecycleTests
{
    readonly List<string> calls = [];

    Teller Teller(Node node, string name) => node.AddChild(name).Add(new Teller(calls));

    [Fact]
    public void Components_are_created_in_tree_order_before_the_first_start()
    {
        var play = Play.Scene(scene =>
        {
            var first = Teller(scene, "a");
            Teller(first.Node, "b");
            Teller(scene, "hidden").Node.Hide();
        });

        Assert.Equal(["a create", "a enable", "b create", "b enable", "a start", "b start"], calls);
        calls.Clear();
        play.World.SceneRoot.FindChild("hidden")!.Show();
        Assert.Equal(["hidden create", "hidden enable"], calls);
        play.Frames(1);
        Assert.Equal("hidden start", calls[^1]);
    }

    [Fact]
    public void A_destroyed_node_is_gone_at_once()
    {
        var play = Play.Scene(scene => Teller(Teller(scene, "a").Node, "b"));
        var parent = play.Get<Teller>();
        var child = play.World.FindNode("b");
        calls.Clear();

        parent.Node.Destroy();

        Assert.Equal(["b disable", "b destroy", "a disable", "a destroy"], calls);
        Assert.False(parent);
        Assert.False(child);
        Assert.Null(play.World.Find<Teller>(hidden: true));
        Assert.Null(play.World.FindNode("b"));
        Assert.Empty(play.World.SceneRoot.Children);
    }

    [Fact]
    public void A_child_added_while_its_parent_is_destroyed_is_destroyed_too()
    {
        var play = Play.Scene(scene => scene.AddChild("a").Add(new Leaver(node => Teller(node, "b"))));
        play.Get<Leaver>().Node.Destroy();
        play.Frames(2);
        Assert.Equal("b destroy", calls[^1]);
    }

    [Fact]
    public void Children_can_be_destroyed_in_a_loop_over_them()
    {
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 4; i++) scene.AddChild($"{i}");
        });
        foreach (var child in play.World.SceneRoot.Children) child.Destroy();
        Assert.Empty(play.World.SceneRoot.Children);
    }

    [Fact]
    public void A_singleton_keeps_its_first_instance_until_that_is_destroyed()
    {
        var play = Play.Scene(scene => scene.AddChild("first").Add<Boss>());
        var second = play.World.SceneRoot.AddChild("second");
        second.Add<Boss>();
        Assert.False(second);
        Assert.Equal("first", Boss.Instance!.Node.Name);

        Boss.Instance.Node.Destroy();
        Assert.Null(Boss.Instance);
        play.World.SceneRoot.AddChild("third").Add<Boss>();
        Assert.Equal("third", Boss.Instance!.Node.Name);
    }

    [Fact]
    public void A_template_creates_complete_nodes_and_is_itself_never_found()
    {
        var template = new Template("ball", node =>
        {
            Teller(node, "skin");
            node.Add(new Teller(calls));
        });
        var play = Play.Scene(_ => { });
        Assert.Equal("skin", template.Sample(play.World).Children[0].Name);
        Assert.Empty(calls);

        var ball = template.Instantiate(play.World.SceneRoot);
        Assert.Equal(["ball create", "ball enable", "skin create", "skin enable"], calls);
        Assert.Equal([ball], play.World.SceneRoot.Children);
    }

    [Fact]
    public void Each_world_gets_its_own_sample_of_a_template()
    {
        var (world, other) = (Play.Scene(_ => { }).World, Play.Scene(_ => { }).World);
        Template template = null!;
        template = new Template("ball", node =>
        {
            if (node.World == world) template.Sample(other);
            node.AddChild("skin");
        });
        var sample = template.Sample(world);
        Assert.Equal((world, 1), (sample.World, sample.Children.Count));
    }

    [Fact]
    public void A_node_that_leaves_the_scene_in_OnCreate_doesnt_skip_the_next_one()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("service").Add<Keeper>();
            Teller(scene, "next");
        });
        Assert.Equal(["next create", "next enable", "next start"], calls);
        Assert.True(play.Get<Keeper>().IsRunning);
    }

    [Fact]
    public void An_exception_in_a_hook_is_logged_and_doesnt_stop_other_components()
    {
        var error = Assert.Throws<LoggedError>(() => Play.Scene(scene =>
        {
            scene.AddChild("bad").Add<Failing>();
            Teller(scene, "good");
        }));
        Assert.Contains("no luck", error.Message);
        Assert.Contains("good start", calls);
    }

    sealed class Boss : Singleton<Boss>;

    sealed class Keeper : Component
    {
        protected override void OnCreate() => Node.KeepForever();
    }

    sealed class Leaver(Action<Node> leave) : Component
    {
        protected override void OnDestroy() => leave(Node);
    }

    sealed class Failing : Component
    {
        protected override void OnStart() => throw new InvalidOperationException("no luck");
    }
}

sealed class Teller(List<string> calls) : Component
{
    protected override void OnCreate() => Tell("create");
    protected override void OnEnable() => Tell("enable");
    protected override void OnStart() => Tell("start");
    protected override void OnDisable() => Tell("disable");
    protected override void OnDestroy() => Tell("destroy");

    void Tell(string what) => calls.Add($"{Node.Name} {what}");
}
