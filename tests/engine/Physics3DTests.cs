using System.Diagnostics;

namespace Whale.Tests.Engine;

/// <summary>Contact events between 3D colliders, and how bodies collide and move.</summary>
public class Physics3DTests
{
    readonly List<string> calls = [];

    [Fact]
    public void A_fast_ball_touches_every_thin_gate_in_its_path()
    {
        var play = Play.Scene(scene =>
        {
            var ball = scene.AddChild("ball").Add(new SphereCollider { IsTrigger = true, Radius = 0.1f }).Node;
            ball.Add(new Body3D { Type = BodyType.Kinematic, IsContinuous = true });
            ball.Add(new Mover { Velocity = new(0, 0, 30) });
            ball.Add(new Toucher(calls));
            for (var i = 1; i <= 40; i++)
            {
                Block(scene, $"gate {i}", new(0, 0, i * 2.3f), new(9, 3, 0.01f));
                Block(scene, "target", new(3, 0, i * 2.3f), Vector3.One);
            }
        });
        play.Wait(4);
        Assert.Equal(Enumerable.Range(1, 40).SelectMany(i => new[] { $"meets gate {i}", $"leaves gate {i}" }), calls);
    }

    [Fact]
    public void Solid_bodies_bounce_stack_and_ride_on_lifts()
    {
        var play = Play.Scene(scene =>
        {
            Block(scene, "floor", new(0, -0.5f, 0), new(50, 1, 50)).IsTrigger = false;
            var lift = Block(scene, "lift", new(5, 0.5f, 0), new(2, 1, 2));
            lift.IsTrigger = false;
            lift.Node.Add(new Mover { Velocity = new(0, 0.5f, 0) });
            Thing(scene, "rider", new(5, 1.52f, 0), new BoxCollider3D());
            for (var i = 0; i < 5; i++) Thing(scene, $"box {i}", new(-5, 0.5f + i * 1.02f, 0), new BoxCollider3D());
            Thing(scene, "ball", new(0, 5, 0), new SphereCollider { Bounce = 0.9f }).Node.Add<Lander>();
        });
        Vector3 Place(string name) => play.World.FindNode(name)!.Position;
        play.Wait(1.1f);
        var landing = play.Get<Lander>().Landing;
        Assert.Equal(("floor", true), (landing.OtherNode.Name, landing.IsSolid));
        Assert.Equal(1, landing.Normal.Y, 0.01f);
        Assert.InRange(landing.Impulse, 17, 19);

        var top = 0f;
        for (var i = 0; i < 60; i++) top = MathF.Max(top, play.Frames(1).Get<Lander>().Node.Position.Y);
        Assert.InRange(top, 3.8f, 4.5f);
        Assert.Equal(0.97f, (Place("rider") - Place("lift")).Y, 0.02f);
        Assert.Equal(0, Vector3.Distance(new(-5, 4.5f, 0), Place("box 4")), 0.05f);

        play.Wait(2);
        play.World.FindNode("floor")!.Hide();
        play.Wait(1);
        Assert.InRange(Place("box 0").Y, -5, -3);
    }

    /// <summary>
    /// Simulates falling bodies in two processes. The results have to be equal, even if each process orders some collections differently.
    /// </summary>
    [Fact]
    public void Falling_bodies_end_in_the_same_positions_in_every_run()
    {
        using var program = Process.Start(new ProcessStartInfo("dotnet", [typeof(Physics3DTests).Assembly.Location, "--fall"])
        {
            RedirectStandardOutput = true,
        })!;
        Assert.Equal(Fall(), program.StandardOutput.ReadToEnd());
    }

    /// <summary>Drops thirty dynamic bodies and returns where they come to rest.</summary>
    public static string Fall()
    {
        var play = Play.Scene(scene =>
        {
            Block(scene, "floor", new(0, -0.5f, 0), new(50, 1, 50)).IsTrigger = false;
            for (var i = 0; i < 30; i++)
            {
                var position = scene.World.Random.InSphere() + new Vector3(0, 2 + i * 0.7f, 0);
                Thing(scene, "thing", position, i % 3 == 0 ? new SphereCollider() : new BoxCollider3D());
            }
        });
        return string.Join(" ", play.Wait(6).World.FindAll<Body3D>().Select(body => body.Node.Position));
    }

    [Fact]
    public void A_kinematic_body_can_become_dynamic_and_be_thrown()
    {
        var play = Play.Scene(scene =>
        {
            var car = Thing(scene, "car", default, new BoxCollider3D { Size = new(1, 1, 2) });
            (car.Type, car.CanRotate) = (BodyType.Kinematic, false);
        });
        var car = play.Get<Body3D>();
        play.Wait(0.5f);
        Assert.Equal(default, car.Node.Position);
        (car.Type, car.CanRotate) = (BodyType.Dynamic, true);
        car.AddImpulse(new(3, 10, 0));
        car.AddAngularImpulse(new(0, 0, 2));
        Assert.Equal(new(3, 10, 0), car.Velocity);
        play.Wait(0.5f);
        Assert.Equal(1.5f, car.Node.Position.X, 0.1f);
        Assert.Equal(5 - 1.2f, car.Node.Position.Y, 0.25f);
        Assert.True(car.AngularVelocity.Z > 100, $"The car should spin around the z axis, but its rotation is {car.AngularVelocity}.");
    }

    static BoxCollider3D Block(Node scene, string name, Vector3 position, Vector3 size)
    {
        var node = scene.AddChild(name);
        node.Position = position;
        return node.Add(new BoxCollider3D { Size = size, IsTrigger = true });
    }

    static Body3D Thing(Node scene, string name, Vector3 position, Collider3D shape)
    {
        var node = scene.AddChild(name);
        node.Position = position;
        node.Add(shape);
        return node.Add<Body3D>();
    }

    sealed class Toucher(List<string> calls) : Component
    {
        protected override void OnContactStart(Contact contact) => calls.Add($"meets {contact.OtherNode}");
        protected override void OnContactEnd(Contact contact) => calls.Add($"leaves {contact.OtherNode}");
    }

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
