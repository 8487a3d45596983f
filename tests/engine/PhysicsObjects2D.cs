namespace Whale.Tests.Engine;

/// <summary>Adds simple objects with which the tests of 2D physics build their scenes.</summary>
static class PhysicsObjects2D
{
    /// <summary>Adds a box that no collision can move.</summary>
    public static Node AddImmovableBox(this Node scene, Vector2 position, Vector2 size) =>
        scene.AddChild("immovable box").At(position.X, position.Y).With(new BoxCollider2D { Size = size });

    /// <summary>Adds a box of size 1 that falls.</summary>
    public static Body2D AddFallingBox(this Node scene, Vector2 position) =>
        scene.AddChild("falling box").At(position.X, position.Y).With(new BoxCollider2D()).Add<Body2D>();

    /// <summary>Adds a ball without gravity and friction, so that it never slows down.</summary>
    public static Node AddElasticBall(this Node scene, Vector2 position, Vector2 velocity) =>
        scene.AddChild("ball").At(position.X, position.Y)
            .With(new CircleCollider { Radius = 0.15f, Bounce = 1, Friction = 0 })
            .With(new Body2D { GravityScale = 0, Velocity = velocity });
}
