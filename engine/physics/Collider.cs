using System.Numerics;

namespace Whale.Engine;

/// <summary>A shape that notices what it touches. It follows its node's place, turn and scale, however they change.</summary>
public abstract class Collider : Component
{
    Body? body;
    int bodyVersion = -1;
    HashSet<Collider>? ignored;

    /// <summary>A trigger notices and never pushes. It touches what it overlaps; lying edge to edge is no touch.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>What it belongs to: the nearest body upwards from its own node.</summary>
    public Body? Body
    {
        get
        {
            if (bodyVersion != World.OrderVersion) (body, bodyVersion) = (Node.GetAbove<Body>(), World.OrderVersion);
            return body;
        }
    }

    /// <summary>A new one with every switching on, so that what it overlaps then is news.</summary>
    internal int Number { get; set; }

    /// <summary>Whether it can touch anything now.</summary>
    internal bool IsFelt => IsRunning && (!Body || Body.IsRunning);

    /// <summary>From now on these two pass through each other and take no notice.</summary>
    public void Ignore(Collider other)
    {
        (ignored ??= []).Add(other);
        (other.ignored ??= []).Add(this);
    }

    internal bool Ignores(Collider other) => ignored != null && ignored.Contains(other);

    /// <summary>Brings the shape in line with the node and tells what it covers.</summary>
    internal abstract Bounds Follow();

    /// <summary>Whether it lies over another one of the same physics.</summary>
    /// <param name="normal">Points from the other one to this one.</param>
    internal abstract bool Overlaps(Collider other, out Vector3 point, out Vector3 normal);

    internal abstract bool Contains(Vector3 point);
    internal abstract Hit? Meet(Vector3 from, Vector3 direction, float length);

    /// <summary>How far along a line of sight the shape is met, or nothing where it isn't. The pointer asks for it.</summary>
    internal abstract float? DistanceAlong(Ray sight);
}
