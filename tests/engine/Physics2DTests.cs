namespace Whale.Tests.Engine;

/// <summary>Contact events between 2D colliders, and how bodies collide and move.</summary>
public class Physics2DTests
{
    /// <summary>Distance between the middles of two bricks.</summary>
    const float BrickDistance = 0.85f;

    /// <summary>Distance of a wheel from the middle of the bike.</summary>
    const float WheelDistance = 0.8f;

    readonly List<string> calls = [];

    // ---- Contacts ----

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Kinematic_bodies_report_each_contact_once_to_both_sides(bool areTriggers, bool hasRockBody)
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "ship", x: -3, areTriggers).Add(new Body2D { Type = BodyType.Kinematic });
            var rock = AddReportingBox(scene, "rock", x: 0, areTriggers);
            if (hasRockBody) rock.Add(new Body2D { Type = BodyType.Kinematic });
        });
        var ship = play.Get("ship");
        play.Wait(0.1f);
        Assert.Empty(calls);

        ship.Position2D = new(-0.5f, 0);
        play.Wait(0.1f);
        Assert.Equal(["rock meets ship", "ship meets rock"], calls.Order());

        calls.Clear();
        ship.Position2D = new(3, 0);
        play.Wait(0.1f);
        Assert.Equal(["rock leaves ship", "ship leaves rock"], calls.Order());
    }

    [Fact]
    public void Adjacent_triggers_dont_touch()
    {
        const float width = 0.5f;
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 4; i++)
            {
                AddReportingBox(scene, $"box {i}", x: i * width, isTrigger: true, width)
                    .Add(new Body2D { Type = BodyType.Kinematic });
            }
        });
        play.Wait(0.1f);
        Assert.Empty(calls);
    }

    [Fact]
    public void A_contact_is_reported_to_the_colliders_node_and_to_its_body()
    {
        var play = Play.Scene(scene =>
        {
            var plane = scene.AddChild("plane")
                .With(new Body2D { Type = BodyType.Kinematic })
                .With(new ContactRecorder(calls));
            AddReportingBox(plane, "nose", x: 2, isTrigger: true);
            AddReportingBox(plane, "tail", x: 1.5f, isTrigger: true);
            AddReportingBox(scene, "bird", x: 5, isTrigger: true);
        });
        // Now the nose reaches the bird, but the tail doesn't.
        play.Get("plane").Position2D = new(2.2f, 0);
        play.Wait(0.1f);
        Assert.Equal(["bird meets nose", "nose meets bird", "plane meets bird"], calls.Order());
    }

    [Fact]
    public void Reenabling_a_collider_reports_its_contacts_again()
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "bike", x: 0, isTrigger: true).Add(new Body2D { Type = BodyType.Kinematic });
            AddReportingBox(scene, "ground", x: 0, isTrigger: false);
        });
        play.Wait(0.1f);
        calls.Clear();

        var bikeCollider = play.Get("bike").Get<BoxCollider2D>()!;
        bikeCollider.IsEnabled = false;
        bikeCollider.IsEnabled = true;
        play.Wait(0.1f);

        Assert.Equal(["bike leaves ground", "bike meets ground", "ground leaves bike", "ground meets bike"], calls.Order());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bullet_used_up_by_one_pin_misses_the_next_one(bool isDestroyed)
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "pin", x: 0, isTrigger: true);
            AddReportingBox(scene, "pin", x: 0, isTrigger: true);
            AddReportingBox(scene, "bullet", x: 0, isTrigger: true)
                .With(new Body2D { Type = BodyType.Kinematic })
                .With(new Bullet { IsDestroyedByContact = isDestroyed });
        });
        play.Wait(0.1f);
        Assert.Single(calls, call => call == "pin meets bullet");
    }

    // ---- Bouncing balls ----

    [Theory]
    [InlineData(BrickDistance)]
    [InlineData(BrickDistance - 0.05f)] // With gaps that are narrower than a ball.
    public void A_ball_keeps_its_speed_and_angle_among_bricks_and_in_corners(float brickWidth)
    {
        const int ballCount = 40;
        var play = Play.Scene(scene =>
        {
            for (var column = -4; column <= 4; column++)
            {
                var x = column * BrickDistance;
                AddImmovableBox(scene, new(x, -2), new(brickWidth, 0.5f));
                AddImmovableBox(scene, new(x, 2), new(brickWidth, 0.5f));
            }
            AddImmovableBox(scene, new(-4, 0), new(1, 6));
            AddImmovableBox(scene, new(4, 0), new(1, 6));

            for (var i = 0; i < ballCount; i++)
            {
                var direction = Angles.Direction(i * 9 + 3);
                var speed = 5 + i % 11;
                var ball = AddElasticBall(scene, new(-2 + i * 0.1f, 0), direction * speed);
                // The balls pass through each other.
                foreach (var other in scene.GetAllInChildren<CircleCollider>()) ball.Ignore(other);
            }
        });
        var balls = play.World.FindAll<Body2D>();
        var startVelocities = balls.ConvertAll(ball => ball.Velocity);

        play.Wait(10);

        Assert.Equal(ballCount, balls.Count);
        foreach (var (ball, startVelocity) in balls.Zip(startVelocities))
        {
            // A bounce only changes the sign of a coordinate.
            var change = Vector2.Abs(ball.Velocity) - Vector2.Abs(startVelocity);
            Assert.Equal(0, change.Length(), 0.01f);
        }
    }

    [Fact]
    public void A_ball_hits_one_brick_of_a_row_at_a_time()
    {
        // The balls hit the row around the seam between two bricks.
        const float firstBallX = 0.33f;
        const int ballCount = 20;
        for (var i = 0; i < ballCount; i++)
        {
            var play = Play.Scene(scene =>
            {
                foreach (var x in new[] { -BrickDistance, 0, BrickDistance })
                    AddImmovableBox(scene, new(x, 0), new(BrickDistance, 0.5f)).Name = "brick";
                var ballX = firstBallX + i * 0.01f;
                AddElasticBall(scene, new(ballX, -2), velocity: new(0, 12)).With(new ContactRecorder(calls));
            });
            play.Wait(0.3f);
        }
        Assert.Equal(ballCount, calls.Count(call => call == "ball meets brick"));
    }

    // ---- Piles and towers ----

    [Fact]
    public void Sixty_fruits_and_a_pile_of_boxes_come_to_rest()
    {
        const int fruitCount = 60;
        const float boxesX = 6;
        var play = Play.Scene(scene =>
        {
            // The floor, and three walls that separate the fruits from the boxes.
            AddImmovableBox(scene, new(0, -4.5f), new(20, 1));
            foreach (var wallX in new[] { -3f, 3f, 9f }) AddImmovableBox(scene, new(wallX, 0), new(0.5f, 20));

            for (var i = 0; i < fruitCount; i++)
            {
                var column = i % 7;
                var row = i / 7;
                var radius = 0.2f + i % 5 * 0.08f;
                scene.AddChild("fruit").At(-2 + column * 0.6f, -3 + row)
                    .With(new CircleCollider { Radius = radius })
                    .Add<Body2D>();
            }
            for (var i = 0; i < 8; i++) AddFallingBox(scene, new(boxesX, -3.4f + i * 1.1f));
        });

        play.Wait(12);
        var bodies = play.World.FindAll<Body2D>();
        var positions = bodies.ConvertAll(body => body.Node.Position2D);
        play.Wait(1);

        var distances = bodies.Zip(positions, (body, position) => Vector2.Distance(body.Node.Position2D, position));
        var longestDistance = distances.Max();
        Assert.True(longestDistance < 0.001f, $"A body that should rest moved by {longestDistance} in a second.");
        var boxPositions = positions[fruitCount..]; // The boxes were added after the fruits.
        Assert.All(boxPositions, position => Assert.Equal(boxesX, position.X, 0.05f));
    }

    [Fact]
    public void A_tower_of_twenty_floors_stands_without_a_gap()
    {
        var play = Play.Scene(scene =>
        {
            AddImmovableBox(scene, new(0, -0.5f), new(20, 1));
            for (var i = 0; i < 20; i++) AddFallingBox(scene, FloorPosition(i));
        });
        play.Wait(20);

        var floors = play.World.FindAll<Body2D>();
        for (var i = 0; i < floors.Count; i++)
            Assert.Equal(0, Vector2.Distance(FloorPosition(i), floors[i].Node.Position2D), 0.3f);

        // Every second floor is a little farther to the right.
        static Vector2 FloorPosition(int floor) => new(floor % 2 * 0.1f, floor + 0.5f);
    }

    // ---- Kinematic bodies and moving nodes ----

    [Fact]
    public void A_body_stops_when_it_becomes_kinematic_and_falls_when_it_becomes_dynamic()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { Velocity = new(3, 0), AngularVelocity = 90 }));
        play.Wait(0.5f);
        var ball = play.Get<Body2D>();

        ball.Type = BodyType.Kinematic;
        ball.AddImpulse(new(3, 0));
        var position = ball.Node.Position2D;
        play.Wait(0.5f);
        Assert.Equal(0, Vector2.Distance(position, ball.Node.Position2D), 0.1f);

        ball.Node.Position2D = new(1, 1);
        play.Wait(0.5f);
        Assert.Equal(new(1, 1), ball.Node.Position2D);

        ball.Type = BodyType.Dynamic;
        play.Wait(0.5f);
        Assert.Equal(1, ball.Node.Position2D.X);
        // Half a second of free fall is 1.2 units.
        Assert.InRange(ball.Node.Position2D.Y, -0.5f, 0);
    }

    [Fact]
    public void A_platform_moved_frame_by_frame_carries_the_box_on_it()
    {
        var play = Play.Scene(scene =>
        {
            AddImmovableBox(scene, Vector2.Zero, new(4, 1)).Add(new Mover { Velocity = new(1, 2) });
            AddFallingBox(scene, new(0, 1.02f));
        });
        var box = play.Get<Body2D>().Node;
        var platform = play.Get<Mover>().Node;

        // The box lands.
        play.Wait(0.5f);
        var offset = box.Position2D - platform.Position2D;
        for (var i = 0; i < 60; i++)
        {
            play.Frames(1);
            var currentOffset = box.Position2D - platform.Position2D;
            Assert.Equal(0, Vector2.Distance(offset, currentOffset), 0.001f);
        }
    }

    [Fact]
    public void A_kinematic_body_moves_evenly_and_isnt_pushed()
    {
        const float speed = 3;
        var play = Play.Scene(scene =>
        {
            AddImmovableBox(scene, Vector2.Zero, new(30, 1)).Add(new Body2D { Type = BodyType.Kinematic, Velocity = new(-speed, 0) });
            // A heavy box falls on the platform after 0.8 seconds.
            AddFallingBox(scene, new(0, 4)).Mass = 50;
        });
        var platform = play.Get<Body2D>().Node;
        play.Wait(0.1f);
        for (var i = 0; i < 120; i++)
        {
            var previousPosition = platform.Position2D;
            play.Frames(1);
            var motion = platform.Position2D - previousPosition;
            Assert.Equal(0, Vector2.Distance(new(-speed / play.UpdateRate, 0), motion), 1e-4f);
        }
    }

    [Fact]
    public void A_moving_body_can_be_repositioned_and_continues_from_there()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { GravityScale = 0, Velocity = new(10, 5) }));
        var ball = play.Get<Body2D>();
        play.Wait(0.11f);

        // The ball keeps the y that it has reached. The tolerances are the distances that it moves in a physics step.
        ball.Node.Position2D = ball.Node.Position2D with { X = -3 };
        play.Wait(0.2f);
        Assert.Equal(-3 + 10 * 0.2f, ball.Node.Position2D.X, 0.21f);
        Assert.Equal(5 * (0.11f + 0.2f), ball.Node.Position2D.Y, 0.11f);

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
        // OverlapPoint() adds the floor to the solver before it searches. The floor must not begin at (0, 0), where it would touch the ball.
        play.World.Physics2D.OverlapPoint(default);
        play.Wait(0.2f);
        Assert.Equal(new(-9, 0), play.Get("ball").Position2D);
    }

    [Fact]
    public void A_box_reports_its_landing_and_falls_again_when_the_ground_disappears()
    {
        var play = Play.Scene(scene =>
        {
            AddImmovableBox(scene, Vector2.Zero, new(4, 1)).Name = "floor";
            AddFallingBox(scene, new(1, 1.5f)).With(new Lander());
        });
        var box = play.Get<Lander>();
        play.Wait(3);
        Assert.Equal(Vector3.UnitY, box.Landing.Normal);
        // The box touches the floor with its whole lower side. The reported point may be anywhere on this side, even at its end.
        var middleOfLowerSide = new Vector3(1, 0.5f, 0);
        const float middleToEnd = 0.5f;
        Assert.Equal(0, Vector3.Distance(middleOfLowerSide, box.Landing.Point), middleToEnd + 0.1f);

        var position = box.Node.Position2D;
        play.Wait(0.1f);
        Assert.Equal(position, box.Node.Position2D);

        play.Get("floor").Get<BoxCollider2D>()!.IsEnabled = false;
        play.Wait(1);
        Assert.InRange(box.Node.Position2D.Y, -5, -3);
    }

    [Fact]
    public void A_ball_rides_on_the_paddle_until_it_is_launched()
    {
        var play = Play.Scene(scene =>
        {
            var paddle = AddImmovableBox(scene, new(0, -4), new(2, 0.4f));
            paddle.AddChild("ball").At(0, 0.5f)
                .With(new CircleCollider { Radius = 0.2f, Bounce = 1, Friction = 0 })
                .With(new Body2D { Type = BodyType.Kinematic, GravityScale = 0 });
        });
        var ball = play.Get<Body2D>();
        play.Wait(0.1f);

        var paddle = ball.Node.Parent!;
        paddle.Position2D += new Vector2(3, 0);
        play.Wait(0.1f);
        Assert.Equal(new(3, -3.5f), ball.Node.Position2D);

        ball.Node.SetParent(null); // The scene's root is the new parent.
        ball.Type = BodyType.Dynamic;
        ball.Velocity = new(0, 10);
        play.Wait(0.5f);
        Assert.Equal(3, ball.Node.Position2D.X);
        Assert.Equal(-3.5f + 10 * 0.5f, ball.Node.Position2D.Y, 0.21f);
    }

    [Fact]
    public void A_collider_stays_solid_without_its_body_and_can_grow()
    {
        const float ballRadius = 0.5f;
        var play = Play.Scene(scene =>
        {
            AddImmovableBox(scene, Vector2.Zero, Vector2.One).Add(new Body2D { Type = BodyType.Kinematic });
            scene.AddChild("ball").At(0, 1.1f).With(new CircleCollider { Radius = ballRadius }).Add<Body2D>();
        });
        var block = play.Get<BoxCollider2D>().Node;
        var ball = play.Get<CircleCollider>().Node;

        block.Get<Body2D>()!.Destroy();
        play.Wait(1);
        Assert.Equal(0.5f + ballRadius, ball.Position2D.Y, 0.02f);

        // In a second, the block becomes twice as large and lifts the ball.
        for (var i = 0; i < 60; i++)
        {
            block.UniformScale += 1 / 60f;
            play.Frames(1);
        }
        Assert.Equal(1 + ballRadius, ball.Position2D.Y, 0.05f);
    }

    // ---- Wheels ----

    [Fact]
    public void A_bike_drives_over_hills_on_its_wheels()
    {
        var play = Play.Scene(AddBikeAndHills);
        play.Wait(10);
        var bike = play.Get("bike");
        Assert.InRange(bike.Position2D.X, 30, 60);
        Assert.All(bike.Children, wheel => Assert.Equal(WheelDistance, MathF.Abs(wheel.LocalPosition2D.X), 0.01f));

        // Without the bike's body, the wheels stand still.
        bike.Get<Body2D>()!.IsEnabled = false;
        play.Wait(0.1f);
        var wheelPositions = bike.Children.Select(wheel => wheel.Position2D).ToList();
        play.Wait(1);
        Assert.Equal(wheelPositions, bike.Children.Select(wheel => wheel.Position2D));
    }

    [Fact]
    public void Worlds_on_several_threads_dont_disturb_each_other()
    {
        var positions = new Vector2[8];
        Parallel.For(0, positions.Length, i =>
        {
            var play = Play.Scene(AddBikeAndHills);
            play.Wait(10);
            positions[i] = play.Get("bike").Position2D;
        });
        Assert.Single(positions.Distinct());
    }

    static void AddBikeAndHills(Node scene)
    {
        var hills = Enumerable.Range(-10, 200).Select(x => new Vector2(x, MathF.Sin(x * 0.4f)));
        scene.AddChild("ground").Add(new EdgeCollider { Points = [.. hills] });

        var bike = scene.AddChild("bike").At(0, 2)
            .With(new Body2D { Mass = 2 })
            .With(new BoxCollider2D { Size = new(2 * WheelDistance, 0.4f) });
        foreach (var x in new[] { -WheelDistance, WheelDistance })
        {
            bike.AddChild("wheel").At(x, -0.6f)
                .With(new Body2D())
                .With(new CircleCollider { Radius = 0.35f, Friction = 1 })
                .With(new WheelJoint { IsMotorOn = true, MotorSpeed = -900, SpringRate = 4 });
        }
    }

    // ---- The canvas ----

    [Fact]
    public void Objects_on_a_canvas_move_in_its_units_and_dont_meet_the_world()
    {
        const float width = 80;
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "box in the world", x: 0, isTrigger: true).Add(new Body2D { Type = BodyType.Kinematic });
            var canvas = scene.AddChild("canvas").Add<Canvas>().Node;
            AddReportingBox(canvas, "slot", x: 0, isTrigger: true, width);
            AddReportingBox(canvas, "fruit", x: -300, isTrigger: true, width)
                .Add(new Body2D { GravityScale = 0, Velocity = new(300, 0) });
        });

        // The fruit moves by 300 - 80 points until it touches the slot, which takes 0.73 seconds.
        play.Wait(0.7f);
        Assert.Empty(calls);
        play.Wait(0.2f);
        Assert.Equal(["fruit meets slot", "slot meets fruit"], calls.Order());
    }

    // ---- Queries ----

    [Fact]
    public void Physics_queries_use_the_current_positions()
    {
        var play = Play.Scene(scene =>
        {
            AddReportingBox(scene, "runner", x: 0, isTrigger: false);
            AddReportingBox(scene, "coin", x: 2, isTrigger: true);
            AddReportingBox(scene, "wall", x: 0, isTrigger: false);
        });
        var physics = play.World.Physics2D;
        play.Get("wall").Position2D = new(4, 0);

        Assert.Equal(["wall"], NamesOf(physics.OverlapPoint(new(4.4f, 0.4f))));
        Assert.Equal(["coin"], NamesOf(physics.OverlapCircle(new(2, 0.9f), 0.5f)));
        Assert.Equal(["coin", "wall"], NamesOf(physics.OverlapCircle(new(3, 0), 0.6f)));
        Assert.Empty(physics.OverlapCircle(new(3, 0), 0.4f));

        var wall = play.Get("wall").Get<Collider>()!;
        Assert.Equal(new(3.5f, -0.5f, 0), wall.Bounds.Min);
        Assert.Equal(new(4.5f, 0.5f, 0), wall.Bounds.Max);

        // Ignores the runner, in which the ray starts, and the coin, which is a trigger.
        var hit = physics.Raycast(default, Vector2.UnitX)!.Value;
        Assert.Equal(wall, hit.Collider);
        Assert.Equal(3.5f, hit.Distance);
        Assert.Null(physics.Raycast(default, Vector2.UnitY));
    }

    /// <param name="waist">Radius of the star's inner corners, divided by the radius of its tips.</param>
    [Theory]
    [InlineData(5, 0.4f)]
    [InlineData(12, 1)] // A polygon with 24 equal sides, which isn't concave.
    [InlineData(30, 0.9f)]
    public void A_polygon_collider_matches_its_shape(int tips, float waist)
    {
        const float radius = 2;
        var angleBetweenCorners = 180f / tips;
        var corners = new Vector2[tips * 2];
        for (var i = 0; i < corners.Length; i++)
        {
            var isTip = i % 2 == 0;
            corners[i] = Angles.Direction(90 + i * angleBetweenCorners) * (isTip ? radius : radius * waist);
        }
        var play = Play.Scene(scene =>
        {
            scene.AddChild("star").Add(new PolygonCollider { Points = corners });
            scene.AddChild("ball").At(0, 4)
                .With(new CircleCollider { Radius = 0.5f })
                .With(new Body2D { CanRotate = false });
        });
        var star = play.Get<PolygonCollider>();

        Assert.True(star.Contains(Vector2.Zero));
        Assert.True(star.Contains(new Vector2(0, radius - 0.1f)));
        Assert.False(star.Contains(new Vector2(0, radius + 0.1f)));
        // Between its tips, a star ends at an inner corner. Only the inner corners of the second star are farther out than this point.
        const float distanceFromCenter = 1.85f;
        var pointBetweenTips = Angles.Direction(90 + angleBetweenCorners) * distanceFromCenter;
        var innerRadius = radius * waist;
        Assert.Equal(innerRadius > distanceFromCenter, star.Contains(pointBetweenTips));

        // The ball lands on the topmost tip.
        play.Wait(0.7f);
        Assert.Equal(radius + 0.5f, play.Get("ball").Position2D.Y, 0.05f);
    }

    static IEnumerable<string> NamesOf(List<Collider> colliders) => colliders.Select(collider => collider.Node.Name).Order();

    // ---- Objects ----

    /// <summary>Adds a box of height 1 that adds its contacts to <see cref="calls"/>.</summary>
    Node AddReportingBox(Node parent, string name, float x, bool isTrigger, float width = 1) =>
        parent.AddChild(name).At(x, 0)
            .With(new BoxCollider2D { IsTrigger = isTrigger, Size = new(width, 1) })
            .With(new ContactRecorder(calls));

    /// <summary>Adds a box that no collision can move.</summary>
    static Node AddImmovableBox(Node scene, Vector2 position, Vector2 size) =>
        scene.AddChild("immovable box").At(position.X, position.Y).With(new BoxCollider2D { Size = size });

    /// <summary>Adds a box of size 1 that falls.</summary>
    static Body2D AddFallingBox(Node scene, Vector2 position) =>
        scene.AddChild("falling box").At(position.X, position.Y).With(new BoxCollider2D()).Add<Body2D>();

    /// <summary>Adds a ball without gravity and friction, so that it never slows down.</summary>
    static CircleCollider AddElasticBall(Node scene, Vector2 position, Vector2 velocity)
    {
        var node = scene.AddChild("ball").At(position.X, position.Y);
        var collider = node.Add(new CircleCollider { Radius = 0.15f, Bounce = 1, Friction = 0 });
        node.Add(new Body2D { GravityScale = 0, Velocity = velocity });
        return collider;
    }

    sealed class ContactRecorder(List<string> calls) : Component
    {
        protected override void OnContactStart(Contact contact) => calls.Add($"{Node} meets {contact.OtherNode}");
        protected override void OnContactEnd(Contact contact) => calls.Add($"{Node} leaves {contact.OtherNode}");
    }

    /// <summary>Hits only once. The first contact either destroys its node or disables its collider.</summary>
    sealed class Bullet : Component
    {
        public bool IsDestroyedByContact { get; init; }

        protected override void OnContactStart(Contact contact)
        {
            if (IsDestroyedByContact) Node.Destroy();
            else contact.OwnCollider.IsEnabled = false; // the collider of the bullet
        }
    }

    /// <summary>Stores its last contact.</summary>
    sealed class Lander : Component
    {
        public Contact Landing { get; private set; }

        protected override void OnContactStart(Contact contact) => Landing = contact;
    }

    sealed class Mover : Component
    {
        public Vector2 Velocity { get; init; }

        protected override void OnUpdate() => Node.Position2D += Velocity * Time.Delta;
    }
}
