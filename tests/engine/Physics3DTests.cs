using System.Diagnostics;

namespace Whale.Tests.Engine;

/// <summary>Tests when 3D colliders report contacts, and how bodies collide and move.</summary>
public class Physics3DTests
{
    [Fact]
    public void A_fast_ball_touches_every_thin_gate_in_its_path()
    {
        const int gateCount = 40;
        const float gateDistance = 2.3f;
        var contacts = new List<string>();
        var play = Play.Scene(scene =>
        {
            // The ball moves by half a unit in each frame, which is 50 times the thickness of a gate.
            scene.AddChild("ball")
                .With(new SphereCollider { IsTrigger = true, Radius = 0.1f })
                .With(new Body3D { Type = BodyType.Kinematic, IsContinuous = true })
                .With(new Mover { Velocity = new(0, 0, 30) })
                .With(new ContactRecorder(contacts));
            for (var i = 1; i <= gateCount; i++)
            {
                var z = i * gateDistance;
                AddBox(scene, $"gate {i}", new(0, 0, z), new(9, 3, 0.01f)).IsTrigger = true;
                AddBox(scene, "box beside the path", new(3, 0, z), Vector3.One).IsTrigger = true;
            }
        });
        play.Wait(4);

        var gates = Enumerable.Range(1, gateCount);
        var expectedContacts = gates.SelectMany(gate => new[] { $"meets gate {gate}", $"leaves gate {gate}" });
        Assert.Equal(expectedContacts, contacts);
    }

    [Fact]
    public void A_ball_reports_its_landing_and_bounces()
    {
        const float bounce = 0.9f;
        var play = Play.Scene(scene =>
        {
            AddFloor(scene);
            AddBody(scene, "ball", new(0, 5, 0), new SphereCollider { Bounce = bounce }).With(new Lander());
        });
        // The ball falls by 4.5 units, because its radius is 0.5. That takes 0.96 seconds.
        play.Wait(1.1f);
        var landing = play.Get<Lander>().Landing;
        Assert.Equal("floor", landing.OtherNode.Name);
        Assert.True(landing.IsSolid);
        Assert.Equal(1, landing.Normal.Y, 0.01f);
        // The mass of the ball is 1, so the impulse is the change of its speed.
        const float speedBefore = 9.4f; // after a fall of 4.5 units
        const float speedAfter = speedBefore * bounce;
        Assert.Equal(speedBefore + speedAfter, landing.Impulse, 1f);

        var ball = play.Get("ball");
        var highestY = 0f;
        for (var frame = 0; frame < 60; frame++)
        {
            play.Frames(1);
            highestY = MathF.Max(highestY, ball.Position.Y);
        }
        // With 0.9 of its speed, the ball rises by 0.81 of the 4.5 units, from y = 0.5 to about 4.1.
        Assert.InRange(highestY, 3.8f, 4.5f);
    }

    [Fact]
    public void A_lift_raises_the_box_on_it()
    {
        var play = Play.Scene(scene =>
        {
            AddBox(scene, "lift", new(0, 0.5f, 0), new(2, 1, 2)).With(new Mover { Velocity = new(0, 0.5f, 0) });
            AddBody(scene, "rider", new(0, 1.52f, 0), new BoxCollider3D());
        });
        play.Wait(2);
        // Both are 1 unit tall. The rider sinks a little into the rising lift.
        var riderOffset = play.Get("rider").Position - play.Get("lift").Position;
        Assert.Equal(0.97f, riderOffset.Y, 0.02f);
    }

    [Fact]
    public void A_stack_of_boxes_stands_until_the_floor_disappears()
    {
        var play = Play.Scene(scene =>
        {
            AddFloor(scene);
            for (var i = 0; i < 5; i++) AddBody(scene, $"box {i}", new(0, 0.5f + i * 1.02f, 0), new BoxCollider3D());
        });
        play.Wait(2);
        Assert.Equal(0, Vector3.Distance(new(0, 4.5f, 0), play.Get("box 4").Position), 0.05f);

        // Without the floor, even boxes that have come to rest fall.
        play.Wait(2);
        play.Get("floor").Hide();
        play.Wait(1);
        Assert.InRange(play.Get("box 0").Position.Y, -5, -3);
    }

    /// <summary>
    /// Simulates falling bodies in two processes. The results have to be equal, even if each process orders some collections differently.
    /// </summary>
    [Fact]
    public void Falling_bodies_end_in_the_same_positions_in_every_run()
    {
        // With this argument, the main program of the tests calls Fall() and prints its result.
        var program = typeof(Physics3DTests).Assembly.Location;
        var start = new ProcessStartInfo("dotnet", [program, "--fall"]) { RedirectStandardOutput = true };
        using var otherProcess = Process.Start(start)!;
        var positionsInOtherProcess = otherProcess.StandardOutput.ReadToEnd();
        Assert.Equal(Fall(), positionsInOtherProcess);
    }

    /// <summary>Drops thirty dynamic bodies and returns where they come to rest.</summary>
    public static string Fall()
    {
        var play = Play.Scene(scene =>
        {
            AddFloor(scene);
            for (var i = 0; i < 30; i++)
            {
                var position = scene.World.Random.InSphere() + new Vector3(0, 2 + i * 0.7f, 0);
                Collider3D shape = i % 3 == 0 ? new SphereCollider() : new BoxCollider3D();
                AddBody(scene, "body", position, shape);
            }
        });
        play.Wait(6);
        var positions = play.World.FindAll<Body3D>().Select(body => body.Node.Position);
        return string.Join(" ", positions);
    }

    [Fact]
    public void A_kinematic_body_can_become_dynamic_and_be_thrown()
    {
        var play = Play.Scene(scene =>
        {
            var body = AddBody(scene, "car", Vector3.Zero, new BoxCollider3D { Size = new(1, 1, 2) });
            body.Type = BodyType.Kinematic;
            body.CanRotate = false;
        });
        var car = play.Get<Body3D>();
        play.Wait(0.5f);
        Assert.Equal(Vector3.Zero, car.Node.Position);

        car.Type = BodyType.Dynamic;
        car.CanRotate = true;
        car.Velocity = new(3, 10, 0);
        car.AngularVelocity = new(0, 0, 200);

        const float seconds = 0.5f;
        const float fallenHeight = 9.81f * seconds * seconds / 2;
        play.Wait(seconds);
        Assert.Equal(3 * seconds, car.Node.Position.X, 0.1f);
        Assert.Equal(10 * seconds - fallenHeight, car.Node.Position.Y, 0.25f);
        const float minDegreesPerSecond = 100;
        Assert.InRange(car.AngularVelocity.Z, minDegreesPerSecond, float.PositiveInfinity);
    }

    static void AddFloor(Node scene) => AddBox(scene, "floor", new(0, -0.5f, 0), new(50, 1, 50));

    /// <summary>Adds a box that no collision can move.</summary>
    static BoxCollider3D AddBox(Node scene, string name, Vector3 position, Vector3 size)
    {
        var node = scene.AddChild(name);
        node.Position = position;
        return node.Add(new BoxCollider3D { Size = size });
    }

    /// <summary>Adds a body that falls.</summary>
    static Body3D AddBody(Node scene, string name, Vector3 position, Collider3D shape)
    {
        var node = scene.AddChild(name);
        node.Position = position;
        node.Add(shape);
        return node.Add<Body3D>();
    }

    sealed class ContactRecorder(List<string> contacts) : Component
    {
        protected override void OnContactStart(Contact contact) => contacts.Add($"meets {contact.OtherNode}");
        protected override void OnContactEnd(Contact contact) => contacts.Add($"leaves {contact.OtherNode}");
    }

    /// <summary>Stores its last contact.</summary>
    sealed class Lander : Component
    {
        public Contact Landing { get; private set; }

        protected override void OnContactStart(Contact contact) => Landing = contact;
    }

    sealed class Mover : Component
    {
        public Vector3 Velocity { get; init; }

        protected override void OnUpdate() => Node.Position += Velocity * Time.Delta;
    }
}
