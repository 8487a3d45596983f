namespace Whale.Tests.Kit;

public class TweenTests
{
    readonly Play play;
    readonly Node node;

    /// <summary>Notes of the callbacks of the tweens.</summary>
    readonly List<string> events = [];

    public TweenTests()
    {
        play = Play.Scene(scene => scene.AddChild("It"));
        node = play.World.FindNode("It")!;
    }

    float SizeWithEffects => node.LocalToWorldAsDrawn.M11; // the scale, because the node isn't rotated

    [Fact]
    public void A_tween_waits_for_its_delay_and_arrives_on_time()
    {
        var startFrame = play.World.Time.Frame;
        var arrivalFrame = 0;
        var move = node.MoveToLocal(new(10, 0), 0.5f).Delay(0.1f).Ease(Ease.Linear);
        move.Then(() => arrivalFrame = play.World.Time.Frame);

        play.Frames(6);
        Assert.Equal(0, node.LocalPosition.X, 0.001f);
        play.Frames(15);
        Assert.Equal(5, node.LocalPosition.X, 0.001f);
        play.Frames(30);
        Assert.Equal(10, node.LocalPosition.X);
        const int framesOfDelayAndMove = 36; // 0.1 s and 0.5 s at 60 frames per second
        Assert.Equal(startFrame + framesOfDelayAndMove, arrivalFrame);
    }

    [Fact]
    public void A_change_of_colour_ends_with_the_new_colour()
    {
        var newColor = new Color(0.2f, 0.4f, 0.6f);
        var picture = node.Add<Picture>();
        picture.ColorTo(newColor, 0.5f);
        play.Wait(1);
        Assert.Equal(newColor, picture.Tint);
    }

    [Fact]
    public void An_animation_that_cancels_a_bodys_velocity_is_reported()
    {
        node.With(new Body2D { Type = BodyType.Kinematic, Velocity = new(0, -1) });
        node.MoveBy(new(3, 0), 1);
        Assert.Throws<LoggedError>(() => play.Frames(2));
    }

    [Fact]
    public void A_node_moves_smoothly_along_a_curve_and_faces_forward()
    {
        Vector2[] points = [new(0, 0), new(4, 3), new(8, 0), new(4, -3), new(0, 0)];
        const float down = -90;
        node.MoveAlong(new Curve(points), 4, forwardAngle: down);
        // Each of the four sections takes a second, which is 60 frames. The angle is compared shortly before and at its end.
        foreach (var nextPoint in points.Skip(1))
        {
            play.Frames(58);
            var angleBeforeArrival = node.LocalAngle;
            play.Frames(2);

            Assert.True(Vector2.Distance(nextPoint, node.Position2D) < 0.01f);
            var turn = Angles.Difference(angleBeforeArrival, node.LocalAngle);
            Assert.InRange(turn, -10, 10);
        }
        // The curve is closed. At its ends, it leads upwards, from the last corner to the first one. The picture itself points down, so it
        // has to be upside down.
        Assert.Equal(180, node.LocalAngle, 1f);
    }

    [Fact]
    public void A_repeated_tween_can_restart_alternate_or_continue()
    {
        var other = node.AddChild("Other");
        node.TurnBy(90, 0.1f).Repeat(5);
        node.ScaleTo(2, 0.1f).PingPong(); // there and back once
        other.MoveToLocal(new(6, 0), 0.1f).Ease(Ease.Linear).Repeat();

        play.Frames(6);
        Assert.Equal(2, node.UniformScale, 0.001f);
        play.Frames(3);
        Assert.Equal(3, other.LocalPosition.X, 0.001f); // halfway through its second repetition

        play.Wait(1);
        Assert.Equal(90, node.LocalAngle, 0.01f); // five quarters of a turn
        Assert.Equal(1, node.UniformScale);
    }

    [Theory]
    [InlineData(-6, 6, 0)]
    [InlineData(30, -170, 110)]
    public void A_node_turns_in_the_shorter_direction(float startAngle, float endAngle, float angleHalfway)
    {
        node.LocalAngle = startAngle;
        node.TurnTo(endAngle, 1).Ease(Ease.Linear);
        play.Frames(30);
        Assert.Equal(0, Angles.Difference(angleHalfway, node.LocalAngle), 0.01f);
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
        Assert.True(SizeWithEffects > 1.1f);

        play.Wait(1);
        AssertAtRest(expectedSize: 1);
    }

    [Fact]
    public void Stopped_pops_and_shakes_leave_no_trace()
    {
        StartPopAndShake();
        node.StopTweens();
        play.Wait(1);
        AssertAtRest(expectedSize: 1);
    }

    [Fact]
    public void Pops_and_shakes_dont_disturb_later_tweens()
    {
        StartPopAndShake();
        node.ScaleTo(2, 0.05f);
        node.MoveToLocal(default, 0.05f);
        play.Wait(1);
        AssertAtRest(expectedSize: 2);
    }

    void StartPopAndShake()
    {
        node.PunchScale();
        node.Shake(5);
        play.Frames(5);
        Assert.True(SizeWithEffects > 1.1f);
    }

    void AssertAtRest(float expectedSize)
    {
        Assert.Equal(expectedSize, SizeWithEffects, 0.001f);
        Assert.Equal(0, node.LocalToWorldAsDrawn.Translation.Length(), 0.01f);
    }

    [Fact]
    public void A_pop_and_a_shake_dont_move_colliders()
    {
        var besideNode = new Vector2(1.02f, 0);
        var ball = node.Parent!.AddChild("Ball");
        ball.With(new CircleCollider { Radius = 0.5f }).With(new Body2D { GravityScale = 0 });
        ball.Position2D = besideNode;
        node.With(new CircleCollider { Radius = 0.5f });
        play.Frames(2);

        node.PunchScale(1.4f);
        node.Shake(0.3f);
        play.Wait(1);
        Assert.Equal(besideNode, ball.Position2D);
    }

    [Fact]
    public void A_shaking_camera_moves_the_picture()
    {
        var camera = node.Add<Camera>();
        var target = node.Parent!.AddChild("Thing");
        var restingPosition = play.World.Pointer.ScreenPositionOf(target);

        camera.Shake(1);
        play.Frames(3);
        Assert.NotEqual(restingPosition, play.World.Pointer.ScreenPositionOf(target));

        play.Wait(1);
        Assert.Equal(restingPosition, play.World.Pointer.ScreenPositionOf(target));
    }

    [Fact]
    public void A_tweens_callback_can_stop_all_tweens_and_start_another()
    {
        node.ScaleTo(9, 0.5f).Then(() => events.Add("stopped tween ended"));
        node.MoveToLocal(new(1, 0), 0.1f).Then(() =>
        {
            node.StopTweens();
            node.MoveToLocal(new(5, 0), 0.1f).Then(() => events.Add("new tween ended"));
        });
        play.Wait(1);
        Assert.Equal(5, node.LocalPosition.X);
        Assert.Equal(["new tween ended"], events);
    }

    [Fact]
    public void A_tween_ends_silently_when_its_node_is_destroyed()
    {
        node.ScaleTo(2, 0.1f).Then(() => events.Add("ended"));
        node.Destroy();
        play.Wait(1);
        Assert.Empty(events);
    }

    [Fact]
    public void Chained_tweens_run_in_order_and_a_coroutine_can_wait_for_them()
    {
        node.Add(new Runner(ScaleThreeTimes()));
        play.Wait(0.25f);
        Assert.Empty(events);
        play.Wait(0.1f);
        Assert.Equal(["ended"], events);

        IEnumerator<Wait> ScaleThreeTimes()
        {
            yield return node.ScaleTo(2, 0.1f).ThenStart(node.ScaleTo(3, 0.1f)).ThenStart(node.ScaleTo(1, 0.1f));
            events.Add("ended");
        }
    }

    /// <summary>Runs a coroutine from its first frame.</summary>
    sealed class Runner(IEnumerator<Wait> steps) : Component
    {
        protected override void OnStart() => Run(steps);
    }
}
