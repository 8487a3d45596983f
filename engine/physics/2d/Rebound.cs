using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using Settings = nkast.Aether.Physics2D.Settings;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;
using Vector2 = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Corrects two faults of the physics solver: slow balls don't bounce, and rolling balls hop where two blocks meet.</summary>
static class Rebound
{
    /// <summary>Corrects the contact between a ball and another object. Returns the impulse that the correction adds to the ball.</summary>
    public static float Correct(SolverContact contact)
    {
        if (contact.FixtureB.Shape is not CircleShape ball) return 0;
        if (contact.FixtureA.Shape is PolygonShape block) Smooth(contact, block, ball);
        return contact.Enabled && contact.Restitution >= 1 && contact.FixtureA.Body.BodyType != nkast.Aether.Physics2D.Dynamics.BodyType.Dynamic ? Reflect(contact) : 0;
    }

    /// <summary>Keeps a ball from bouncing off the corner between two blocks.</summary>
    static void Smooth(SolverContact contact, PolygonShape block, CircleShape ball)
    {
        var direction = contact.Manifold.LocalNormal;
        var face = block.Normals[0];
        foreach (var normal in block.Normals)
            if (Dot(normal, direction) > Dot(face, direction)) face = normal;
        if (face == direction) return;

        var body = contact.FixtureA.Body;
        var corner = body.GetWorldPoint(contact.Manifold.LocalPoint);
        var (up, along) = (body.GetWorldVector(face), body.GetWorldVector(direction - face * Dot(face, direction)));
        along.Normalize();
        var gap = ball.Radius * 2;
        for (var touch = contact.FixtureB.Body.ContactList; touch != null; touch = touch.Next)
            if (touch.Contact != contact) gap = MathF.Min(gap, Gap(touch.Contact.FixtureA, corner, up, along));
        if (gap == ball.Radius * 2) return;
        if (Dot(contact.FixtureB.Body.GetWorldPoint(ball.Position) - corner, along) > gap - SolverShape2D.Skin + 0.001f) contact.Enabled = false;
        else contact.Manifold.LocalNormal = face;
    }

    /// <summary>Returns the gap to the next block, or <see cref="float.MaxValue"/> if the surface ends.</summary>
    static float Gap(Fixture next, Vector2 corner, Vector2 up, Vector2 along)
    {
        if (next.Shape is not PolygonShape block) return float.MaxValue;
        var (start, end) = (float.MaxValue, float.MinValue);
        foreach (var other in block.Vertices)
        {
            var offset = next.Body.GetWorldPoint(other) - corner;
            if (MathF.Abs(Dot(offset, up)) >= Settings.LinearSlop) continue;
            (start, end) = (MathF.Min(start, Dot(offset, along)), MathF.Max(end, Dot(offset, along)));
        }
        return start > -Settings.LinearSlop && end > start + Settings.LinearSlop ? start : float.MaxValue;
    }

    /// <summary>Reflects a perfectly elastic ball, even if it is too slow for the solver to reflect. Returns the impulse.</summary>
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
