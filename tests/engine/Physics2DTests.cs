namespace Whale.Tests.Engine;

/// <summary>Tests how 2D bodies collide, rest and move.</summary>
public class Physics2DTests
{
    /// <summary>Distance between the middles of two bricks.</summary>
    const float BrickDistance = 0.85f;

    // Sizes in the tests of colliders that change.
    const float BlockSize = 1;
    const float BallRadius = 0.5f;

    // ---- Bouncing balls ----

    [Theory]
    [InlineData(BrickDistance)]
    [InlineData(BrickDistance - 0.05f)] // with gaps that are narrower than a ball
    public void A_ball_keeps_its_speed_and_angle_among_bricks_and_in_corners(float brickWidth)
    {
        var play = Play.Scene(scene =>
        {
            AddRoomOfBricks(scene, brickWidth);
            AddBallsInAllDirections(scene);
        });
        var balls = play.World.FindAll<Body2D>();
        var startVelocities = balls.ConvertAll(ball => ball.Velocity);

        play.Wait(10);
        foreach (var (ball, startVelocity) in balls.Zip(startVelocities))
        {
            // All walls are horizontal or vertical, so a bounce only changes the sign of a coordinate.
            Assert.Equal(MathF.Abs(startVelocity.X), MathF.Abs(ball.Velocity.X), 0.01f);
            Assert.Equal(MathF.Abs(startVelocity.Y), MathF.Abs(ball.Velocity.Y), 0.01f);
        }
    }

    /// <summary>Adds a floor and a ceiling of nine bricks each, and a wall on both sides.</summary>
    static void AddRoomOfBricks(Node scene, float brickWidth)
    {
        for (var column = -4; column <= 4; column++)
        {
            var x = column * BrickDistance;
            scene.AddImmovableBox(new(x, -2), new(brickWidth, 0.5f));
            scene.AddImmovableBox(new(x, 2), new(brickWidth, 0.5f));
        }
        scene.AddImmovableBox(new(-4, 0), new(1, 6));
        scene.AddImmovableBox(new(4, 0), new(1, 6));
    }

    /// <summary>Adds 40 balls with different speeds. They pass through each other.</summary>
    static void AddBallsInAllDirections(Node scene)
    {
        for (var i = 0; i < 40; i++)
        {
            var direction = Angles.Direction(i * 9 + 3); // No ball flies exactly along an axis.
            var speed = 5 + i % 11;
            var ball = scene.AddElasticBall(new(-2 + i * 0.1f, 0), direction * speed).Get<CircleCollider>()!;
            foreach (var other in scene.GetAllInChildren<CircleCollider>()) ball.Ignore(other);
        }
    }

    // ---- Piles and towers ----

    [Fact]
    public void Sixty_fruits_and_a_pile_of_boxes_come_to_rest()
    {
        const float pileX = 6;
        var play = Play.Scene(scene =>
        {
            AddFloorAndThreeWalls(scene);
            for (var i = 0; i < 60; i++) AddFruit(scene, i);
            for (var i = 0; i < 8; i++) scene.AddFallingBox(new(pileX, -3.4f + i * 1.1f));
        });
        play.Wait(12);
        var bodies = play.World.FindAll<Body2D>();
        var positions = bodies.ConvertAll(body => body.Node.Position2D);

        play.Wait(1);
        foreach (var (body, position) in bodies.Zip(positions))
            Assert.Equal(0, Vector2.Distance(position, body.Node.Position2D), 0.001f);

        // The pile hasn't collapsed.
        var boxes = bodies.FindAll(body => body.Node.Get<BoxCollider2D>());
        Assert.All(boxes, box => Assert.Equal(pileX, box.Node.Position2D.X, 0.05f));
    }

    /// <summary>Adds two containers: one for the fruits around x = 0, and one for the pile of boxes around x = 6.</summary>
    static void AddFloorAndThreeWalls(Node scene)
    {
        scene.AddImmovableBox(new(0, -4.5f), new(20, 1));
        foreach (var wallX in new[] { -3f, 3f, 9f }) scene.AddImmovableBox(new(wallX, 0), new(0.5f, 20));
    }

    /// <summary>Adds a ball above the floor, in the next free place of a grid with seven columns. There are five sizes.</summary>
    static void AddFruit(Node scene, int index)
    {
        var column = index % 7;
        var row = index / 7;
        var size = index % 5;
        scene.AddChild("fruit").At(-2 + column * 0.6f, -3 + row)
            .With(new CircleCollider { Radius = 0.2f + size * 0.08f })
            .Add<Body2D>();
    }

    [Fact]
    public void A_tower_of_twenty_floors_stands_without_a_gap()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddImmovableBox(new(0, -0.5f), new(20, 1));
            for (var i = 0; i < 20; i++) scene.AddFallingBox(FloorPosition(i));
        });
        play.Wait(20);

        var floors = play.World.FindAll<Body2D>();
        for (var i = 0; i < floors.Count; i++)
            Assert.Equal(0, Vector2.Distance(FloorPosition(i), floors[i].Node.Position2D), 0.3f);

        // Every second floor is a little farther to the right.
        static Vector2 FloorPosition(int floor) => new(floor % 2 * 0.1f, floor + 0.5f);
    }

    [Fact]
    public void A_resting_box_falls_again_when_the_ground_disappears()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddImmovableBox(Vector2.Zero, new(4, 1)).Name = "floor";
            scene.AddFallingBox(new(1, 1.5f));
        });
        var box = play.Get<Body2D>().Node;
        play.Wait(3);
        var restingPosition = box.Position2D;
        play.Wait(0.1f);
        Assert.Equal(restingPosition, box.Position2D);

        play.Get("floor").Get<BoxCollider2D>()!.IsEnabled = false;
        play.Wait(1);
        // In a second of free fall, the box falls by 4.9 units.
        Assert.InRange(box.Position2D.Y, -5, -3);
    }

    // ---- Dynamic and kinematic bodies ----

    [Fact]
    public void A_flying_ball_stops_when_it_becomes_kinematic()
    {
        var (play, ball) = OpenFlyingBall();
        ball.Type = BodyType.Kinematic;
        ball.AddImpulse(new(3, 0)); // has no effect on a kinematic body
        var position = ball.Node.Position2D;
        play.Wait(0.5f);
        Assert.Equal(0, Vector2.Distance(position, ball.Node.Position2D), 0.1f);

        ball.Node.Position2D = new(1, 1);
        play.Wait(0.5f);
        Assert.Equal(new(1, 1), ball.Node.Position2D);
    }

    [Fact]
    public void A_stopped_ball_falls_straight_down_when_it_becomes_dynamic_again()
    {
        var (play, ball) = OpenFlyingBall();
        ball.Type = BodyType.Kinematic;
        ball.Node.Position2D = new(1, 1);
        play.Wait(0.5f);

        ball.Type = BodyType.Dynamic;
        play.Wait(0.5f);
        Assert.Equal(1, ball.Node.Position2D.X);
        // Half a second of free fall is 1.2 units.
        Assert.InRange(ball.Node.Position2D.Y, -0.5f, 0);
    }

    /// <summary>Opens a scene with a ball that flies to the right, turns and falls.</summary>
    static (Play, Body2D) OpenFlyingBall()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { Velocity = new(3, 0), AngularVelocity = 90 }));
        play.Wait(0.5f);
        return (play, play.Get<Body2D>());
    }

    [Fact]
    public void A_kinematic_body_moves_evenly_and_isnt_pushed()
    {
        const float speed = 3;
        var play = Play.Scene(scene =>
        {
            var platform = scene.AddImmovableBox(Vector2.Zero, new(30, 1));
            platform.Add(new Body2D { Type = BodyType.Kinematic, Velocity = new(-speed, 0) });
            // A heavy box falls on the platform after 0.8 seconds.
            scene.AddFallingBox(new(0, 4)).Mass = 50;
        });
        var platform = play.Get<Body2D>().Node;
        play.Wait(0.1f);
        for (var frame = 0; frame < 120; frame++)
        {
            var previousPosition = platform.Position2D;
            play.Frames(1);
            var motion = platform.Position2D - previousPosition;
            Assert.Equal(-speed / play.UpdateRate, motion.X, 1e-4f);
            Assert.Equal(0, motion.Y, 1e-4f);
        }
    }

    // ---- Nodes that the game moves ----

    [Fact]
    public void A_platform_moved_frame_by_frame_carries_the_box_on_it()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddImmovableBox(Vector2.Zero, new(4, 1)).Add(new Mover { Velocity = new(1, 2) });
            scene.AddFallingBox(new(0, 1.02f)); // 0.02 units above the platform
        });
        var box = play.Get<Body2D>().Node;
        var platform = play.Get<Mover>().Node;
        play.Wait(0.5f); // The box lands.

        var offset = box.Position2D - platform.Position2D;
        for (var frame = 0; frame < 60; frame++)
        {
            play.Frames(1);
            var currentOffset = box.Position2D - platform.Position2D;
            Assert.Equal(0, Vector2.Distance(offset, currentOffset), 0.001f);
        }
    }

    /// <summary>Moves its node as a game does, by setting the position in each frame.</summary>
    sealed class Mover : Component
    {
        public Vector2 Velocity { get; init; }

        protected override void OnUpdate() => Node.Position2D += Velocity * Time.Delta;
    }

    [Fact]
    public void A_moving_body_can_be_repositioned_and_continues_from_there()
    {
        const float speedX = 10;
        const float speedY = 5;
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { GravityScale = 0, Velocity = new(speedX, speedY) }));
        var ball = play.Get<Body2D>().Node;
        play.Wait(0.11f);

        // The ball keeps the y that it has reached. The tolerances are the distances that it moves in a physics step.
        ball.Position2D = ball.Position2D with { X = -3 };
        play.Wait(0.2f);
        Assert.Equal(-3 + speedX * 0.2f, ball.Position2D.X, 0.21f);
        Assert.Equal(speedY * (0.11f + 0.2f), ball.Position2D.Y, 0.11f);
    }

    [Fact]
    public void A_stopped_body_stays_where_the_game_puts_it()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { GravityScale = 0, Velocity = new(10, 5) }));
        var ball = play.Get<Body2D>();
        play.Wait(0.11f);

        ball.Velocity = default;
        ball.Node.Position2D = new(1, 1);
        play.Wait(0.2f);
        Assert.Equal(new(1, 1), ball.Node.Position2D);
    }

    [Fact]
    public void A_floor_added_during_play_is_in_its_place_from_the_first_step()
    {
        var play = Play.Scene(scene =>
        {
            scene.AddChild("ball").At(-9, 0)
                .With(new CircleCollider())
                .With(new Body2D { GravityScale = 0 });
        });
        play.World.SceneRoot.AddChild("floor").At(0, -3).Add(new BoxCollider2D { Size = new(20, 1) });
        // This query adds the floor to the solver before the first step. If the floor began at (0, 0) there, it would hit the ball.
        play.World.Physics2D.OverlapPoint(default);
        play.Wait(0.2f);
        Assert.Equal(new(-9, 0), play.Get("ball").Position2D);
    }

    [Fact]
    public void A_ball_rides_on_the_paddle_until_it_is_launched()
    {
        var play = Play.Scene(scene =>
        {
            var paddle = scene.AddImmovableBox(new(0, -4), new(2, 0.4f));
            paddle.AddChild("ball").At(0, 0.5f)
                .With(new CircleCollider { Radius = 0.2f, Bounce = 1, Friction = 0 })
                .With(new Body2D { Type = BodyType.Kinematic, GravityScale = 0 });
        });
        var ball = play.Get<Body2D>();
        play.Wait(0.1f);

        var paddle = ball.Node.Parent!;
        paddle.Position2D = new(3, -4);
        play.Wait(0.1f);
        Assert.Equal(new(3, -3.5f), ball.Node.Position2D);

        ball.Node.SetParent(null); // The scene's root is the new parent.
        ball.Type = BodyType.Dynamic;
        ball.Velocity = new(0, 10);
        play.Wait(0.5f);
        Assert.Equal(3, ball.Node.Position2D.X);
        Assert.Equal(-3.5f + 10 * 0.5f, ball.Node.Position2D.Y, 0.21f); // The ball moves by 0.2 in a physics step.
    }

    // ---- Colliders that change ----

    [Fact]
    public void A_collider_stays_solid_without_its_body()
    {
        var play = OpenBallAboveBlock();
        play.Get("block").Get<Body2D>()!.Destroy();
        play.Wait(1);
        Assert.Equal(BlockSize / 2 + BallRadius, play.Get("ball").Position2D.Y, 0.02f);
    }

    [Fact]
    public void A_growing_collider_lifts_what_lies_on_it()
    {
        var play = OpenBallAboveBlock();
        var block = play.Get("block");
        block.Get<Body2D>()!.Destroy();
        play.Wait(1); // The ball lands.

        // In a second, the block becomes twice as large.
        for (var frame = 0; frame < 60; frame++)
        {
            block.UniformScale += 1 / 60f;
            play.Frames(1);
        }
        Assert.Equal(BlockSize + BallRadius, play.Get("ball").Position2D.Y, 0.05f);
    }

    /// <summary>Opens a scene with a block at (0, 0), and a ball that falls on it.</summary>
    static Play OpenBallAboveBlock() => Play.Scene(scene =>
    {
        var block = scene.AddImmovableBox(Vector2.Zero, new(BlockSize));
        block.Name = "block";
        block.Add(new Body2D { Type = BodyType.Kinematic });
        scene.AddChild("ball").At(0, 1.1f).With(new CircleCollider { Radius = BallRadius }).Add<Body2D>();
    });
}
