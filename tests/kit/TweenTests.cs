namespace Whale.Tests.Kit;

public class TweenTests
{
    readonly Node node;
    readonly Play play;
    readonly List<string> calls = [];

    float SeenSize => node.LocalToWorldWithEffects.M11;

    public TweenTests()
    {
        play = Play.Scene(scene => scene.AddChild("It"));
        node = play.World.FindNode("It")!;
    }

    [Fact]
    public void A_tween_waits_for_its_delay_and_arrives_on_time()
    {
        node.MoveToLocal(new(10, 0), 0.5f).Delay(0.1f).Ease(Ease.Linear).Then(() => calls.Add($"{play.World.Time.Frame}"));
        var start = play.World.Time.Frame;
        play.Frames(6);
        Assert.Equal(0, node.LocalPosition.X, 0.001f);
        play.Frames(15);
        Assert.Equal(5, node.LocalPosition.X, 0.001f);
        play.Frames(30);
        Assert.Equal(10, node.LocalPosition.X);
        Assert.Equal([$"{start + 36}"], calls);
    }

    [Fact]
    public void A_change_of_colour_ends_with_the_new_colour()
    {
        var picture = node.Add<Picture>();
        picture.ColorTo(new(0.2f, 0.4f, 0.6f), 0.5f);
        play.Wait(1);
        Assert.Equal(new Color(0.2f, 0.4f, 0.6f), picture.Tint);
    }

    [Fact]
    public void An_animation_that_cancels_a_bodys_velocity_is_reported()
    {
        node.With(new Body2D { Type = BodyType.Kinematic, Velocity = new(0, -1) }).MoveBy(new(3, 0), 1);
        Assert.Throws<LoggedError>(() => play.Frames(2));
    }

    [Fact]
    public void A_node_moves_smoothly_along_a_curve_and_faces_forward()
    {
        Vector2[] points = [new(0, 0), new(4, 3), new(8, 0), new(4, -3), new(0, 0)];
        node.MoveAlong(new Curve(points), 4, forwardAngle: -90);
        for (var i = 1; i < points.Length; i++)
        {
            var before = node.Position2D;
            play.Frames(58);
            var angle = node.LocalAngle;
            play.Frames(2);
            Assert.True(Vector2.Distance(points[i], node.Position2D) < 0.01f);
            Assert.True(Vector2.Distance(before, node.Position2D) > 4);
            Assert.True(MathF.Abs(Angles.Difference(angle, node.LocalAngle)) < 10);
        }
        Assert.Equal(180, node.LocalAngle, 1f);
    }

    [Fact]
    public void A_repeated_tween_can_restart_alternate_or_continue()
    {
        node.TurnBy(90, 0.1f).Repeat(5);
        node.ScaleTo(2, 0.1f).PingPong();
        var other = node.AddChild("Other");
        other.MoveToLocal(new(6, 0), 0.1f).Ease(Ease.Linear).Repeat();
        play.Frames(6);
        Assert.Equal(2, node.UniformScale, 0.001f);
        play.Frames(3);
        Assert.Equal(3, other.LocalPosition.X, 0.001f);
        play.Wait(1);
        Assert.Equal(90, node.LocalAngle, 0.01f);
        Assert.Equal(1, node.UniformScale);
    }

    [Theory]
    [InlineData(-6, 6, 0)]
    [InlineData(30, -170, 110)]
    public void A_node_turns_in_the_shorter_direction(float from, float to, float halfway)
    {
        node.LocalAngle = from;
        node.TurnTo(to, 1).Ease(Ease.Linear);
        play.Frames(30);
        Assert.Equal(0, Angles.Difference(halfway, node.LocalAngle), 0.01f);
    }

    [Fact]
    public void Repeated_pops_and_shakes_keep_a_nodes_size_and_position()
    {
        for (var i = 0; i < 50; i++)
        {
            node.PunchScale();
            node.Shake(5);
            play.Frames(3);
        }
        Assert.True(SeenSize > 1.1f);
        play.Wait(1);
        Assert.Equal(1, SeenSize, 0.001f);
        Assert.Equal(0, node.LocalToWorldWithEffects.Translation.Length(), 0.01f);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void An_interrupted_pop_or_shake_leaves_no_trace(bool isStopped, float size)
    {
        node.PunchScale();
        node.Shake(5);
        play.Frames(5);
        Assert.True(SeenSize > 1.1f);
        if (isStopped) node.StopTweens();
        else
        {
            node.ScaleTo(size, 0.05f);
            node.MoveToLocal(default, 0.05f);
        }
        play.Wait(1);
        Assert.Equal(size, SeenSize, 0.001f);
        Assert.Equal(0, node.LocalToWorldWithEffects.Translation.Length(), 0.01f);
    }

    [Fact]
    public void A_pop_and_a_shake_dont_move_colliders()
    {
        var ball = node.Parent!.AddChild("Ball").With(new CircleCollider { Radius = 0.5f }).With(new Body2D { GravityScale = 0 });
        ball.Position2D = new(1.02f, 0);
        node.With(new CircleCollider { Radius = 0.5f });
        play.Frames(2);
        node.PunchScale(1.4f);
        node.Shake(0.3f);
        play.Wait(1);
        Assert.Equal(new(1.02f, 0), ball.Position2D);
    }

    [Fact]
    public void A_shaking_camera_moves_the_picture()
    {
        var camera = node.Add<Camera>();
        var target = node.Parent!.AddChild("Thing");
        var position = play.World.Pointer.ScreenPositionOf(target);
        camera.Shake(1);
        play.Frames(3);
        Assert.NotEqual(position, play.World.Pointer.ScreenPositionOf(target));
        play.Wait(1);
        Assert.Equal(position, play.World.Pointer.ScreenPositionOf(target));
    }

    [Fact]
    public void A_tweens_callback_can_stop_all_tweens_and_start_another()
    {
        node.MoveToLocal(new(1, 0), 0.1f).Then(() =>
        {
            node.StopTweens();
            node.MoveToLocal(new(5, 0), 0.1f).Then(() => calls.Add("second"));
        });
        node.ScaleTo(9, 0.5f).Then(() => calls.Add("stopped"));
        play.Wait(1);
        Assert.Equal(5, node.LocalPosition.X);
        Assert.Equal(["second"], calls);
    }

    [Fact]
    public void A_tween_ends_silently_when_its_node_is_destroyed()
    {
        node.ScaleTo(2, 0.1f).Then(() => calls.Add("end"));
        node.Destroy();
        play.Wait(1);
        Assert.Empty(calls);
    }

    [Fact]
    public void Chained_tweens_run_in_order_and_a_coroutine_can_wait_for_them()
    {
        node.Add(new Waiter(Steps()));
        play.Wait(0.25f);
        Assert.Empty(calls);
        play.Wait(0.1f);
        Assert.Equal(["arrived"], calls);

        IEnumerator<Wait> Steps()
        {
            yield return node.ScaleTo(2, 0.1f).Then(node.ScaleTo(3, 0.1f)).Then(node.ScaleTo(1, 0.1f));
            calls.Add("arrived");
        }
    }

    sealed class Waiter(IEnumerator<Wait> steps) : Component
    {
        protected override void OnStart() => Run(steps);
    }
}
