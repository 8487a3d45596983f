namespace Whale.Tests.Engine;

/// <summary>Contact events between 2D colliders, and how bodies collide and move.</summary>
public class Physics2DTests
{
    readonly List<string> calls = [];

    // ---- Contacts ----

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void Kinematic_bodies_report_each_contact_once_to_both_sides(bool areTriggers, bool haveBothBodies)
    {
        var play = Play.Scene(scene =>
        {
            Box(scene, "ship", -3, areTriggers).Add(new Body2D { Type = BodyType.Kinematic });
            var rock = Box(scene, "rock", 0, areTriggers);
            if (haveBothBodies) rock.Add(new Body2D { Type = BodyType.Kinematic });
        });
        var ship = play.World.FindNode("ship")!;
        play.Wait(0.1f);
        Assert.Empty(calls);
        ship.Position2D = new(-0.5f, 0);
        play.Wait(0.1f);
        Assert.Equal(["rock meets ship", "ship meets rock"], calls.Order());
        ship.Position2D = new(3, 0);
        play.Wait(0.1f);
        Assert.Equal(["rock leaves ship", "ship leaves rock"], calls[2..].Order());
    }

    [Fact]
    public void Adjacent_triggers_dont_touch()
    {
        var play = Play.Scene(scene =>
        {
            for (var i = 0; i < 4; i++) Box(scene, $"{i}", i * 0.5f, true, 0.5f).Add(new Body2D { Type = BodyType.Kinematic });
        });
        play.Wait(0.1f);
        Assert.Empty(calls);
    }

    [Fact]
    public void A_contact_is_reported_to_the_colliders_node_and_to_its_body()
    {
        var play = Play.Scene(scene =>
        {
            var plane = scene.AddChild("plane").Add(new Body2D { Type = BodyType.Kinematic }).Node.Add(new Toucher(calls)).Node;
            Box(plane, "nose", 2, true);
            Box(plane, "tail", 1.5f, true);
            Box(scene, "bird", 5, true);
        });
        play.World.FindNode("plane")!.Position2D = new(2.2f, 0);
        play.Wait(0.1f);
        Assert.Equal(["bird meets nose", "nose meets bird", "plane meets bird"], calls.Order());
    }

    [Fact]
    public void Reenabling_a_collider_reports_its_contacts_again()
    {
        var play = Play.Scene(scene =>
        {
            Box(scene, "bike", 0, true).Add(new Body2D { Type = BodyType.Kinematic });
            Box(scene, "ground", 0, false);
        });
        play.Wait(0.1f);
        calls.Clear();
        var bike = play.World.FindNode("bike")!.Get<BoxCollider2D>()!;
        bike.IsEnabled = false;
        bike.IsEnabled = true;
        play.Wait(0.1f);
        Assert.Equal(
            ["bike leaves ground", "bike meets ground", "ground leaves bike", "ground meets bike"], calls.Order());
    }

    [Theory]
    [InlineData("off")]
    [InlineData("destroyed")]
    public void A_bullet_used_up_by_one_pin_misses_the_next_one(string end)
    {
        var play = Play.Scene(scene =>
        {
            Box(scene, "pin", 0, true);
            Box(scene, "pin", 0, true);
            Box(scene, "bullet", 0, true).Add(new Body2D { Type = BodyType.Kinematic }).Node.Add(new Bullet { End = end });
        });
        play.Wait(0.1f);
        Assert.Single(calls, "pin meets bullet");
    }

    // ---- Collisions and movement ----

    [Theory]
    [InlineData(0.85f)]
    [InlineData(0.8f)]
    public void A_ball_keeps_its_speed_and_angle_among_bricks_and_in_corners(float brickWidth)
    {
        var play = Play.Scene(scene =>
        {
            for (var i = -4; i <= 4; i++)
                foreach (var y in new[] { -2f, 2f }) Solid(scene, new(i * 0.85f, y), new(brickWidth, 0.5f));
            foreach (var x in new[] { -4f, 4f }) Solid(scene, new(x, 0), new(1, 6));
            for (var i = 0; i < 40; i++)
            {
                var ball = scene.AddChild("ball").Add(new CircleCollider { Radius = 0.15f, Bounce = 1, Friction = 0 });
                ball.Node.Position2D = new(-2 + i * 0.1f, 0);
                ball.Node.Add(new Body2D { GravityScale = 0, Velocity = Angles.Direction(i * 9 + 3) * (5 + i % 11) });
                foreach (var other in scene.GetAllInChildren<CircleCollider>()) ball.Ignore(other);
            }
        });
        var balls = play.World.FindAll<Body2D>();
        var starts = balls.ConvertAll(ball => ball.Velocity);
        play.Wait(10);
        foreach (var (ball, start) in balls.Zip(starts))
            Assert.Equal(Vector2.Abs(start), Vector2.Abs(ball.Velocity), (a, b) => Vector2.Distance(a, b) < 0.01f);
    }

    [Fact]
    public void A_ball_hits_one_brick_of_a_row_at_a_time()
    {
        for (var i = 0; i < 20; i++)
        {
            var play = Play.Scene(scene =>
            {
                foreach (var x in new[] { -0.85f, 0, 0.85f }) Solid(scene, new(x, 0), new(0.85f, 0.5f)).Name = "brick";
                var ball = scene.AddChild("ball").Add(new CircleCollider { Radius = 0.15f, Bounce = 1, Friction = 0 }).Node;
                ball.Position2D = new(0.33f + i * 0.01f, -2);
                ball.Add(new Body2D { GravityScale = 0, Velocity = new(0, 12) });
                ball.Add(new Toucher(calls));
            });
            play.Wait(0.3f);
        }
        Assert.Equal(20, calls.Count(what => what == "ball meets brick"));
    }

    [Fact]
    public void Sixty_fruits_and_a_pile_of_boxes_come_to_rest()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, -4.5f), new(20, 1));
            foreach (var x in new[] { -3f, 3f, 9f }) Solid(scene, new(x, 0), new(0.5f, 20));
            for (var i = 0; i < 60; i++)
            {
                var fruit = scene.AddChild("fruit").Add(new CircleCollider { Radius = 0.2f + i % 5 * 0.08f });
                fruit.Node.Position2D = new(-2 + i % 7 * 0.6f, -3 + i / 7);
                fruit.Node.Add<Body2D>();
            }
            for (var i = 0; i < 8; i++)
            {
                var box = scene.AddChild("box").Add<BoxCollider2D>();
                box.Node.Position2D = new(6, -3.4f + i * 1.1f);
                box.Node.Add<Body2D>();
            }
        });
        play.Wait(12);
        var positions = play.World.FindAll<Body2D>().ConvertAll(body => body.Node.Position2D);
        play.Wait(1);
        var moved = play.World.FindAll<Body2D>().Zip(positions, (body, position) => Vector2.Distance(body.Node.Position2D, position)).Max();
        Assert.True(moved < 0.001f, $"A body that should rest moved by {moved} in a second.");
        Assert.All(positions[60..], position => Assert.Equal(6, position.X, 0.05f));
    }

    [Fact]
    public void A_tower_of_twenty_floors_stands_without_a_gap()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, -0.5f), new(20, 1));
            for (var i = 0; i < 20; i++)
            {
                var floor = scene.AddChild("floor").Add<BoxCollider2D>().Node;
                floor.Position2D = new(i % 2 * 0.1f, i + 0.5f);
                floor.Add<Body2D>();
            }
        }).Wait(20);
        foreach (var (floor, i) in play.World.FindAll<Body2D>().Select((body, i) => (body.Node, i)))
            Assert.Equal(0, Vector2.Distance(new(i % 2 * 0.1f, i + 0.5f), floor.Position2D), 0.3f);
    }

    [Fact]
    public void A_body_stops_when_it_becomes_kinematic_and_falls_when_it_becomes_dynamic()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { Velocity = new(3, 0), AngularVelocity = 90 })).Wait(0.5f);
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
        Assert.InRange(ball.Node.Position2D.Y, -0.5f, 0);
    }

    [Fact]
    public void A_platform_moved_frame_by_frame_carries_the_box_on_it()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, 0), new(4, 1)).Add(new Mover { Velocity = new(1, 2) });
            var box = scene.AddChild("box").Add<BoxCollider2D>();
            box.Node.Position2D = new(0, 1.02f);
            box.Node.Add<Body2D>();
        });
        var (box, platform) = (play.World.FindNode("box")!, play.Get<Mover>().Node);
        play.Wait(0.5f);
        var start = box.Position2D - platform.Position2D;
        for (var i = 0; i < 60; i++)
        {
            play.Frames(1);
            Assert.Equal(0, Vector2.Distance(start, box.Position2D - platform.Position2D), 0.001f);
        }
    }

    [Fact]
    public void A_kinematic_body_moves_evenly_and_isnt_pushed()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, 0), new(30, 1)).Add(new Body2D { Type = BodyType.Kinematic, Velocity = new(-3, 0) });
            var box = scene.AddChild("box").Add<BoxCollider2D>().Node;
            box.Position2D = new(0, 4);
            box.Add(new Body2D { Mass = 50 });
        });
        var column = play.Wait(0.1f).Get<Body2D>().Node;
        for (var i = 0; i < 120; i++)
        {
            var before = column.Position2D;
            play.Frames(1);
            Assert.Equal(0, Vector2.Distance(new(-3 / 60f, 0), column.Position2D - before), 1e-4f);
        }
    }

    [Fact]
    public void A_moving_body_can_be_repositioned_and_continues_from_there()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").Add(new Body2D { GravityScale = 0, Velocity = new(10, 5) }));
        var ball = play.Get<Body2D>();
        play.Wait(0.11f);
        ball.Node.Position2D = new(-3, ball.Node.Position2D.Y);
        play.Wait(0.2f);
        Assert.Equal(-1, ball.Node.Position2D.X, 0.21f);
        Assert.Equal(1.6f, ball.Node.Position2D.Y, 0.11f);
        ball.Velocity = default;
        ball.Node.Position2D = new(1, 1);
        play.Wait(0.2f);
        Assert.Equal(new(1, 1), ball.Node.Position2D);
    }

    [Fact]
    public void A_query_before_the_first_step_doesnt_move_a_body()
    {
        var play = Play.Scene(scene => scene.AddChild("ball").At(-9, 0).With(new CircleCollider()).Add(new Body2D { GravityScale = 0 }));
        play.World.SceneRoot.AddChild("floor").At(0, -3).Add(new BoxCollider2D { Size = new(20, 1) });
        play.World.Physics2D.OverlapPoint(default);
        play.Wait(0.2f);
        Assert.Equal(new(-9, 0), play.World.FindNode("ball")!.Position2D);
    }

    [Fact]
    public void A_box_reports_its_landing_and_falls_again_when_the_ground_disappears()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, 0), new(4, 1)).Name = "floor";
            var box = scene.AddChild("box").Add<BoxCollider2D>().Node;
            box.Position2D = new(1, 1.5f);
            box.Add<Body2D>();
            box.Add<Lander>();
        });
        var box = play.Get<Lander>();
        play.Wait(3);
        Assert.Equal(Vector3.UnitY, box.Landing.Normal);
        Assert.Equal(0, Vector3.Distance(new(1, 0.5f, 0), box.Landing.Point), 0.6f);
        var position = box.Node.Position2D;
        play.Wait(0.1f);
        Assert.Equal(position, box.Node.Position2D);

        play.World.FindNode("floor")!.Get<BoxCollider2D>()!.IsEnabled = false;
        play.Wait(1);
        Assert.InRange(box.Node.Position2D.Y, -5, -3);
    }

    [Fact]
    public void A_ball_rides_on_the_paddle_until_it_is_launched()
    {
        var play = Play.Scene(scene =>
        {
            var paddle = Solid(scene, new(0, -4), new(2, 0.4f));
            var ball = paddle.AddChild("ball").Add(new CircleCollider { Radius = 0.2f, Bounce = 1, Friction = 0 }).Node;
            ball.LocalPosition2D = new(0, 0.5f);
            ball.Add(new Body2D { Type = BodyType.Kinematic, GravityScale = 0 });
        });
        var ball = play.Get<Body2D>();
        play.Wait(0.1f);
        ball.Node.Parent!.Position2D += new Vector2(3, 0);
        play.Wait(0.1f);
        Assert.Equal(new(3, -3.5f), ball.Node.Position2D);

        ball.Node.SetParent(null);
        (ball.Type, ball.Velocity) = (BodyType.Dynamic, new(0, 10));
        play.Wait(0.5f);
        Assert.Equal(3, ball.Node.Position2D.X);
        Assert.Equal(1.5f, ball.Node.Position2D.Y, 0.21f);
    }

    [Fact]
    public void A_collider_stays_solid_without_its_body_and_can_grow()
    {
        var play = Play.Scene(scene =>
        {
            Solid(scene, new(0, 0), new(1, 1)).Add(new Body2D { Type = BodyType.Kinematic });
            var ball = scene.AddChild("ball").Add(new CircleCollider { Radius = 0.5f }).Node;
            ball.Position2D = new(0, 1.1f);
            ball.Add<Body2D>();
        });
        var (block, ball) = (play.Get<BoxCollider2D>().Node, play.Get<CircleCollider>().Node);
        block.Get<Body2D>()!.Destroy();
        play.Wait(1);
        Assert.Equal(1, ball.Position2D.Y, 0.02f);
        for (var i = 0; i < 60; i++)
        {
            block.UniformScale += 1 / 60f;
            play.Frames(1);
        }
        Assert.Equal(1.5f, ball.Position2D.Y, 0.05f);
    }

    [Fact]
    public void A_bike_drives_over_hills_on_its_wheels()
    {
        var play = Play.Scene(AddBike).Wait(10);
        var bike = play.World.FindNode("bike")!;
        Assert.InRange(bike.Position2D.X, 30, 60);
        Assert.All(bike.Children, wheel => Assert.Equal(0.8f, MathF.Abs(wheel.LocalPosition2D.X), 0.01f));

        bike.Get<Body2D>()!.IsEnabled = false;
        play.Wait(0.1f);
        var positions = bike.Children.Select(wheel => wheel.Position2D).ToList();
        play.Wait(1);
        Assert.Equal(positions, bike.Children.Select(wheel => wheel.Position2D));
    }

    [Fact]
    public void Worlds_on_several_threads_dont_disturb_each_other()
    {
        var positions = new Vector2[8];
        Parallel.For(0, positions.Length, i => positions[i] = Play.Scene(AddBike).Wait(10).Get("bike").Position2D);
        Assert.Single(positions.Distinct());
    }

    static void AddBike(Node scene)
    {
        scene.AddChild("ground").Add(new EdgeCollider
        {
            Points = [.. Enumerable.Range(-10, 200).Select(x => new Vector2(x, MathF.Sin(x * 0.4f)))],
        });
        var bike = scene.AddChild("bike");
        bike.Position2D = new(0, 2);
        bike.Add(new Body2D { Mass = 2 });
        bike.Add(new BoxCollider2D { Size = new(1.6f, 0.4f) });
        foreach (var x in new[] { -0.8f, 0.8f })
        {
            var wheel = bike.AddChild("wheel");
            wheel.LocalPosition2D = new(x, -0.6f);
            wheel.Add<Body2D>();
            wheel.Add(new CircleCollider { Radius = 0.35f, Friction = 1 });
            wheel.Add(new WheelJoint { IsMotorOn = true, MotorSpeed = -900, SpringRate = 4 });
        }
    }

    [Fact]
    public void Objects_on_a_canvas_move_in_its_units_and_dont_meet_the_world()
    {
        var play = Play.Scene(scene =>
        {
            Box(scene, "world", 0, true).Add(new Body2D { Type = BodyType.Kinematic });
            var canvas = scene.AddChild("canvas").Add<Canvas>().Node;
            Box(canvas, "slot", 0, true, 80);
            Box(canvas, "fruit", -300, true, 80).Add(new Body2D { GravityScale = 0, Velocity = new(300, 0) });
        });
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
            Box(scene, "runner", 0, false);
            Box(scene, "coin", 2, true);
            Box(scene, "wall", 0, false);
        });
        var physics = play.World.Physics2D;
        play.World.FindNode("wall")!.Position2D = new(4, 0);
        Assert.Equal(["wall"], Names(physics.OverlapPoint(new(4.4f, 0.4f))));
        Assert.Equal(["coin"], Names(physics.OverlapCircle(new(2, 0.9f), 0.5f)));
        Assert.Equal(["coin", "wall"], Names(physics.OverlapCircle(new(3, 0), 0.6f)));
        Assert.Empty(physics.OverlapCircle(new(3, 0), 0.4f));

        var wall = physics.OverlapPoint(new(4, 0))[0];
        Assert.Equal((new(3.5f, -0.5f, 0), new(4.5f, 0.5f, 0)), (wall.Bounds.Min, wall.Bounds.Max));

        // Ignores the runner, in which the ray starts, and the coin, which is a trigger.
        var hit = physics.Raycast(default, Vector2.UnitX)!.Value;
        Assert.Equal((wall, 3.5f), (hit.Collider, hit.Distance));
        Assert.Null(physics.Raycast(default, Vector2.UnitY));
    }

    [Theory]
    [InlineData(5, 0.4f)]
    [InlineData(12, 1)]
    [InlineData(30, 0.9f)]
    public void A_polygon_collider_matches_its_shape(int points, float waist)
    {
        var play = Play.Scene(scene =>
        {
            Vector2[] corners = [.. Enumerable.Range(0, points * 2).Select(i => Angles.Direction(90 + i * 180f / points) * (i % 2 == 0 ? 2 : 2 * waist))];
            scene.AddChild("star").Add(new PolygonCollider { Points = corners });
            var ball = scene.AddChild("ball").Add(new CircleCollider { Radius = 0.5f }).Node;
            ball.Position2D = new(0, 4);
            ball.Add(new Body2D { CanRotate = false });
        });
        var star = play.Get<PolygonCollider>();
        Assert.True(star.Contains(new Vector2(0, 1.9f)));
        Assert.True(star.Contains(Vector2.Zero));
        Assert.False(star.Contains(new Vector2(0, 2.1f)));
        Assert.Equal(waist > 0.95f, star.Contains(Angles.Direction(90 + 180f / points) * 1.85f));
        play.Wait(0.7f);
        Assert.Equal(2.5f, play.World.FindNode("ball")!.Position2D.Y, 0.05f);
    }

    static IEnumerable<string> Names(List<Collider> colliders) => colliders.Select(collider => collider.Node.Name).Order();

    Node Box(Node scene, string name, float x, bool isTrigger, float width = 1)
    {
        var node = scene.AddChild(name);
        node.Position2D = new(x, 0);
        node.Add(new BoxCollider2D { IsTrigger = isTrigger, Size = new(width, 1) });
        return node.Add(new Toucher(calls)).Node;
    }

    static Node Solid(Node scene, Vector2 position, Vector2 size)
    {
        var node = scene.AddChild("solid");
        node.Position2D = position;
        return node.Add(new BoxCollider2D { Size = size }).Node;
    }

    sealed class Toucher(List<string> calls) : Component
    {
        protected override void OnContactStart(Contact contact) => calls.Add($"{Node} meets {contact.OtherNode}");
        protected override void OnContactEnd(Contact contact) => calls.Add($"{Node} leaves {contact.OtherNode}");
    }

    sealed class Bullet : Component
    {
        public string End { get; init; } = "";

        protected override void OnContactStart(Contact contact)
        {
            if (End == "off") contact.Mine.IsEnabled = false;
            else Node.Destroy();
        }
    }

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
