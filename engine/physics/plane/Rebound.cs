using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using nkast.Aether.Physics2D.Dynamics;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;

namespace Whale.Engine;

/// <summary>
/// How balls come off what they hit. The solver alone lets slow bounces die, and lets a ball on a row of blocks feel the corner of
/// the next one, which throws it off its way.
/// </summary>
static class Rebound
{
    const float Fineness = 0.005f;

    /// <summary>Returns the impulse of a bounce that is done already.</summary>
    public static float Correct(SolverContact contact)
    {
        if (contact.FixtureB.Shape is not CircleShape ball) return 0;
        if (contact.FixtureA.Shape is PolygonShape block) Flatten(contact, block, ball);
        return contact.Restitution >= 1 && contact.FixtureA.Body.BodyType != BodyType.Dynamic ? Reflect(contact) : 0;
    }

    /// <summary>Turns a contact with a corner into one with the face that goes on beyond it.</summary>
    static void Flatten(SolverContact contact, PolygonShape block, CircleShape ball)
    {
        var way = contact.Manifold.LocalNormal;
        var face = block.Normals[0];
        foreach (var normal in block.Normals)
            if (Dot(normal, way) > Dot(face, way)) face = normal;
        if (face == way) return;

        var body = contact.FixtureA.Body;
        var corner = body.GetWorldPoint(contact.Manifold.LocalPoint);
        var (up, along) = (body.GetWorldVector(face), body.GetWorldVector(way - face * Dot(face, way)));
        along.Normalize();
        for (var touch = contact.FixtureB.Body.ContactList; touch != null; touch = touch.Next)
            if (touch.Contact != contact && GoesOn(touch.Contact.FixtureA, corner, up, along, ball.Radius * 2))
                contact.Manifold.LocalNormal = face;
    }

    /// <summary>Whether a block has a corner on the same level, further along and too near for the ball to fall between.</summary>
    static bool GoesOn(Fixture next, Vector2 corner, Vector2 up, Vector2 along, float reach)
    {
        if (next.Shape is not PolygonShape block) return false;
        foreach (var other in block.Vertices)
        {
            var way = next.Body.GetWorldPoint(other) - corner;
            if (MathF.Abs(Dot(way, up)) < Fineness && Dot(way, along) > -Fineness && Dot(way, along) < reach) return true;
        }
        return false;
    }

    /// <summary>A ball that loses nothing leaves like light from a mirror, however slow it comes.</summary>
    static float Reflect(SolverContact contact)
    {
        var (wall, ball) = (contact.FixtureA.Body, contact.FixtureB.Body);
        contact.GetWorldManifold(out var normal, out _);
        var approach = Dot(ball.LinearVelocity - wall.LinearVelocity, normal);
        if (approach >= 0) return 0;
        var change = -(1 + contact.Restitution) * approach;
        ball.LinearVelocity += normal * change;
        return change * ball.Mass;
    }

    static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
}
