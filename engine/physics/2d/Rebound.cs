using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Dynamics;
using Settings = nkast.Aether.Physics2D.Settings;
using SolverBodyType = nkast.Aether.Physics2D.Dynamics.BodyType;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;
using Vector2 = nkast.Aether.Physics2D.Common.Vector2;

namespace Whale.Engine;

/// <summary>Corrects two faults of the physics solver: slow balls don't bounce, and rolling balls hop where two blocks meet.</summary>
static class Rebound
{
    /// <summary>Corrects the contact between a ball and another object. Returns the impulse that the correction adds to the ball.</summary>
    public static float Correct(SolverContact contact)
    {
        // If a ball touches anything other than a ball, the solver puts the ball second.
        if (contact.FixtureB.Shape is not CircleShape ball) return 0;
        if (contact.FixtureA.Shape is PolygonShape block) SmoothSeam(contact, block, ball);
        var wasDisabledAtSeam = !contact.Enabled;
        if (wasDisabledAtSeam) return 0;

        var isPerfectlyElastic = contact.Restitution >= 1;
        var canBePushed = contact.FixtureA.Body.BodyType == SolverBodyType.Dynamic;
        return isPerfectlyElastic && !canBePushed ? Reflect(contact) : 0;
    }

    // ---- Rolling balls ----

    /// <summary>Keeps a ball from bouncing off the corner between two blocks that form one surface.</summary>
    static void SmoothSeam(SolverContact contact, PolygonShape block, CircleShape ball)
    {
        // If the ball touches a corner, the contact normal points somewhere between the normals of two sides.
        var contactNormal = contact.Manifold.LocalNormal;
        var sideNormal = block.Normals[0];
        foreach (var normal in block.Normals)
            if (Dot(normal, contactNormal) > Dot(sideNormal, contactNormal)) sideNormal = normal;
        // If the ball touches a side, the solver has copied the normal of this side, so the two are exactly equal.
        var touchesSide = sideNormal == contactNormal;
        if (touchesSide) return;

        // Directions as if the ball lay on the side: up from the surface, and along it towards the next block.
        var blockBody = contact.FixtureA.Body;
        var corner = blockBody.GetWorldPoint(contact.Manifold.LocalPoint);
        var up = blockBody.GetWorldVector(sideNormal);
        // The contact normal points from the corner to the centre of the ball, which is beyond the end of this block. So the part of the
        // normal that runs along the side points to the next block.
        var normalPartAlongSide = contactNormal - sideNormal * Dot(sideNormal, contactNormal);
        var along = blockBody.GetWorldVector(normalPartAlongSide);
        along.Normalize();

        // If there is a next block, it is one of the other objects that the ball touches.
        var ballBody = contact.FixtureB.Body;
        var gap = float.MaxValue;
        for (var touch = ballBody.ContactList; touch != null; touch = touch.Next)
        {
            if (touch.Contact == contact) continue;
            var otherObject = touch.Contact.FixtureA; // The ball is FixtureB here, too.
            gap = MathF.Min(gap, GapTo(otherObject, corner, up, along));
        }
        var ballDiameter = ball.Radius * 2;
        var canBallFallIntoGap = gap >= ballDiameter;
        if (canBallFallIntoGap) return;

        const float tolerance = 0.001f;
        var distancePastCorner = Dot(ballBody.GetWorldPoint(ball.Position) - corner, along);
        // In the solver, each block is smaller by one skin on each side. The gap ends at the smaller form of the next block, so the block
        // itself starts one skin earlier.
        var nextBlockStart = gap - SolverShape2D.Skin;
        var isPastSeam = distancePastCorner > nextBlockStart + tolerance;
        if (isPastSeam)
        {
            // The ball touches only the next block.
            contact.Enabled = false;
        }
        else
        {
            // The ball touches this block as if the surface were flat.
            contact.Manifold.LocalNormal = sideNormal;
        }
    }

    /// <summary>
    /// Returns the distance from a block's corner to another object that continues the surface, or <see cref="float.MaxValue"/> if the
    /// object doesn't continue it.
    /// </summary>
    /// <param name="up">Direction away from the surface.</param>
    /// <param name="along">Direction in which the surface would continue.</param>
    static float GapTo(Fixture other, Vector2 corner, Vector2 up, Vector2 along)
    {
        if (other.Shape is not PolygonShape block) return float.MaxValue;

        // Finds where the side of the other block that lies in the surface starts and ends.
        var start = float.MaxValue;
        var end = float.MinValue;
        foreach (var vertex in block.Vertices)
        {
            var offset = other.Body.GetWorldPoint(vertex) - corner;
            var isInSurface = MathF.Abs(Dot(offset, up)) < Settings.LinearSlop;
            if (!isInSurface) continue;
            start = MathF.Min(start, Dot(offset, along));
            end = MathF.Max(end, Dot(offset, along));
        }
        var startsPastCorner = start > -Settings.LinearSlop;
        var hasLength = end > start + Settings.LinearSlop;
        return startsPastCorner && hasLength ? start : float.MaxValue;
    }

    // ---- Slow balls ----

    /// <summary>Reflects a perfectly elastic ball, even if it is too slow for the solver to reflect. Returns the impulse.</summary>
    static float Reflect(SolverContact contact)
    {
        var wall = contact.FixtureA.Body;
        var ball = contact.FixtureB.Body;
        contact.GetWorldManifold(out var normal, out _);
        var separationSpeed = Dot(ball.LinearVelocity - wall.LinearVelocity, normal);
        if (separationSpeed >= 0) return 0;

        var speedChange = -(1 + contact.Restitution) * separationSpeed;
        // The ball moves away from the wall now, so the solver doesn't reflect it once more.
        ball.LinearVelocity += normal * speedChange;
        return speedChange * ball.Mass;
    }

    static float Dot(Vector2 a, Vector2 b) => a.X * b.X + a.Y * b.Y;
}
