namespace Whale.Tests.Kit;

/// <summary>Tests animations of a node, which is called "It". There are 60 frames per second.</summary>
public class TweenTests
{
    /// <summary>Points of a closed curve, which begins at the left corner and leads clockwise.</summary>
    static readonly Vector2[] Diamond = [new(0, 0), new(4, 3), new(8, 0), new(4, -3), new(0, 0)];

    readonly Play play = Play.Scene(scene => scene.AddChild("It"));
    readonly Node node;

    /// <summary>Notes of the callbacks of the tweens.</summary>
    readonly List<string> events = [];

    public TweenTests() => node = play.Get("It");

    // ---- Course and duration ----

    [Fact]
    public void A_tween_waits_for_its_delay_and_then_moves_evenly()
    {
        node.MoveToLocal(new(10, 0), 0.5f).Delay(0.1f).Ease(Ease.Linear);
        play.Wait(0.1f);
        Assert.Equal(0, node.LocalPosition.X, 0.001f);

        play.Wait(0.25f); // half of the move
        Assert.Equal(5, node.LocalPosition.X, 0.001f);

        play.Wait(0.5f);
        Assert.Equal(10, node.LocalPosition.X);
    }

    [Fact]
    public void A_tween_arrives_on_time()
    {
        const int framesOfDelay = 6;
        const int framesOfMove = 30;
        var startFrame = play.World.Time.Frame;
        var arrivalFrame = 0;
        var move = node.MoveToLocal(new(10, 0), 0.5f).Delay(0.1f);
        move.Then(() => arrivalFrame = play.World.Time.Frame);
        play.Wait(1);
        Assert.Equal(startFrame + framesOfDelay + framesOfMove, arrivalFrame);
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
    public void A_node_reaches_each_point_of_a_curve_without_a_sudden_turn()
    {
        node.MoveAlong(new Curve(Diamond), seconds: 4, forwardAngle: 0);
        // Each of the four sections takes a second. The angle is compared shortly before and at its end.
        foreach (var nextPoint in Diamond.Skip(1))
        {
            play.Frames(58);
            var angleBeforeArrival = node.LocalAngle;
            play.Frames(2);
            Assert.True(Vector2.Distance(nextPoint, node.Position2D) < 0.01f);

            var turn = Angles.Difference(angleBeforeArrival, node.LocalAngle);
            Assert.InRange(turn, -10, 10);
        }
    }

    [Fact]
    public void A_picture_that_points_down_is_upside_down_where_the_curve_leads_up()
    {
        const float down = -90;
        node.MoveAlong(new Curve(Diamond), seconds: 4, forwardAngle: down);
        play.Wait(4);
        // The closed curve ends at its left corner, where it leads up.
        Assert.Equal(180, node.LocalAngle, 1f);
    }

    [Theory]
    [InlineData(-6, 6, 0)]
    [InlineData(30, -170, 110)]
    public void A_node_turns_in_the_shorter_direction(float startAngle, float endAngle, float angleHalfway)
    {
        node.LocalAngle = startAngle;
        node.TurnTo(endAngle, 1).Ease(Ease.Linear);
        play.Wait(0.5f);
        Assert.Equal(0, Angles.Difference(angleHalfway, node.LocalAngle), 0.01f);
    }

    // ---- Repetitions ----

    [Fact]
    public void A_turn_by_an_angle_continues_with_each_repetition()
    {
        node.TurnBy(90, 0.1f).Repeat(5);
        play.Wait(1);
        Assert.Equal(90, node.LocalAngle, 0.01f); // five quarters of a turn
    }

    [Fact]
    public void A_repeated_move_to_a_position_begins_at_its_start_each_time()
    {
        node.MoveToLocal(new(6, 0), 0.1f).Ease(Ease.Linear).Repeat();
        play.Wait(0.15f); // one and a half repetitions
        Assert.Equal(3, node.LocalPosition.X, 0.001f);
    }

    [Fact]
    public void A_ping_pong_goes_there_and_back_once()
    {
        node.ScaleTo(2, 0.1f).PingPong();
        play.Wait(0.1f);
        Assert.Equal(2, node.UniformScale, 0.001f);

        play.Wait(1);
        Assert.Equal(1, node.UniformScale);
    }

    // ---- Pops and shakes ----

    [Fact]
    public void Repeated_pops_and_shakes_keep_a_nodes_size_and_position()
    {
        for (var i = 0; i < 50; i++) StartPopAndShake();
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

    [Fact]
    public void A_pop_and_a_shake_dont_move_colliders()
    {
        const float radius = 0.5f;
        var justBesideNode = new Vector2(1.02f, 0);
        var ball = node.Parent!.AddChild("Ball");
        ball.With(new CircleCollider { Radius = radius }).With(new Body2D { GravityScale = 0 });
        ball.Position2D = justBesideNode;
        node.With(new CircleCollider { Radius = radius });
        play.Frames(2);

        node.PunchScale(1.4f);
        node.Shake(0.3f);
        play.Wait(1);
        Assert.Equal(justBesideNode, ball.Position2D); // Otherwise the node would have pushed the ball away.
    }

    [Fact]
    public void A_shaking_camera_moves_the_picture()
    {
        var camera = node.Add<Camera>();
        var target = node.Parent!.AddChild("Thing");
        var restingPosition = play.World.Viewport.ScreenPositionOf(target);

        camera.Shake(1);
        play.Frames(3);
        Assert.NotEqual(restingPosition, play.World.Viewport.ScreenPositionOf(target));

        play.Wait(1);
        Assert.Equal(restingPosition, play.World.Viewport.ScreenPositionOf(target));
    }

    // ---- The end of a tween ----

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
    public void A_coroutine_can_wait_for_a_chain_of_tweens()
    {
        node.Add(new CoroutineRunner(ScaleThreeTimes()));
        play.Wait(0.25f); // during the third tween
        Assert.Empty(events);

        play.Wait(0.1f);
        Assert.Equal(["ended"], events);

        IEnumerator<Wait> ScaleThreeTimes()
        {
            yield return node.ScaleTo(2, 0.1f).ThenStart(node.ScaleTo(3, 0.1f)).ThenStart(node.ScaleTo(1, 0.1f));
            events.Add("ended");
        }
    }

    [Fact]
    public void An_animation_that_cancels_a_bodys_velocity_is_reported()
    {
        node.With(new Body2D { Type = BodyType.Kinematic, Velocity = new(0, -1) });
        node.MoveBy(new(3, 0), 1);
        Assert.Throws<LoggedError>(() => play.Frames(2));
    }

    // ---- Helpers ----

    /// <summary>The node's scale as it is drawn, including a pop.</summary>
    float DrawnSize => node.LocalToWorldAsDrawn.M11; // because the node isn't rotated

    void StartPopAndShake()
    {
        node.PunchScale();
        node.Shake(5);
        play.Frames(5);
        Assert.True(DrawnSize > 1.1f);
    }

    void AssertAtRest(float expectedSize)
    {
        Assert.Equal(expectedSize, DrawnSize, 0.001f);
        Assert.Equal(0, node.LocalToWorldAsDrawn.Translation.Length(), 0.01f);
    }
}
