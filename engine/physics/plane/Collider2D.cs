using System.Numerics;

namespace Whale.Engine;

/// <summary>
/// A flat shape. A solid one that belongs to no body stands still; where the game moves its node, it pushes along what it meets.
/// </summary>
public abstract class Collider2D : Collider
{
    /// <summary>How far two things may reach into each other and still lie side by side, in units of the world.</summary>
    const float Slack = 0.001f;

    Outline[] outlines = [];
    Matrix4x4 place;
    Vector2 pictureSize;
    Bounds bounds;
    bool isReshaped = true;
    Hull? hull;
    Solid2D? ground;

    /// <summary>From the middle of what the node shows to the middle of the shape, in the node's units.</summary>
    public Vector2 Offset
    {
        get;
        set => Reshape(ref field, value);
    }

    /// <summary>At 1 it returns all speed. Of two things that meet, the bouncier one decides.</summary>
    public float Bounce
    {
        get;
        set => Reshape(ref field, value);
    }

    public float Friction
    {
        get;
        set => Reshape(ref field, value);
    } = 0.4f;

    internal bool IsOnCanvas { get; private set; }

    /// <summary>What the node shows: the size of a shape that has none of its own.</summary>
    private protected Vector2 PictureSize => Node.Get<Drawable>()?.Size ?? Node.Get<Box>()?.Size ?? Vector2.One;

    private protected Vector2 Middle => Offset + (Node.Get<Box>() is { } box ? box.Corner + box.Size / 2 : Vector2.Zero);

    /// <summary>The convex pieces of the shape, in the node's units.</summary>
    private protected abstract Outline[] Draw();

    private protected void Reshape<T>(ref T field, T value) => (field, isReshaped) = (value, true);

    protected internal override void OnEnable()
    {
        IsOnCanvas = Node.GetAbove<Canvas>() != null;
        World.Physics2D.Add(this);
    }

    protected internal override void OnDisable()
    {
        World.Physics2D.Remove(this);
        Harden(null);
    }

    internal override Bounds Follow()
    {
        if (pictureSize != PictureSize) Reshape(ref pictureSize, PictureSize);
        if (isReshaped) (outlines, place) = (Draw(), default);
        if (place != Node.ToWorld)
        {
            place = Node.ToWorld;
            bounds = Bounds.Nothing;
            foreach (var outline in outlines)
            {
                outline.Follow(place);
                bounds = bounds.With(outline.Bounds(IsOnCanvas ? 1 : 0));
            }
        }
        if (IsTrigger) Harden(null);
        else Harden(Body is Body2D body ? body.Solid : ground ??= World.Physics2D.AddSolid(Node));
        isReshaped = false;
        return bounds;
    }

    /// <summary>Makes it a part of something solid, or of nothing.</summary>
    void Harden(Solid2D? solid)
    {
        if (hull != null && (solid == null || isReshaped || !hull.Fits(this, solid)))
        {
            hull.Remove();
            hull = null;
        }
        if (solid != null) hull ??= new Hull(this, solid, outlines);
        if (ground != null && ground != solid)
        {
            World.Physics2D.Remove(ground);
            ground = null;
        }
    }

    internal override bool Overlaps(Collider other, out Vector3 point, out Vector3 normal)
    {
        foreach (var outline in outlines)
            foreach (var others in ((Collider2D)other).outlines)
                if (outline.Overlaps(others, IsOnCanvas ? Slack * 100 : Slack, out var at, out var way))
                {
                    (point, normal) = (new Vector3(at, 0), new Vector3(way, 0));
                    return true;
                }
        (point, normal) = (default, default);
        return false;
    }

    internal bool Overlaps(Outline area)
    {
        foreach (var outline in outlines)
            if (outline.Overlaps(area, 0, out _, out _)) return true;
        return false;
    }

    internal override bool Contains(Vector3 point)
    {
        foreach (var outline in outlines)
            if (outline.Contains(point.XY())) return true;
        return false;
    }

    internal override Hit? Meet(Vector3 from, Vector3 direction, float length)
    {
        var (isMet, normal) = (false, default(Vector2));
        foreach (var outline in outlines) isMet |= outline.Meets(from.XY(), direction.XY(), ref length, ref normal);
        return isMet ? new Hit(this, from + direction * length, new Vector3(normal, 0), length) : null;
    }

    internal override float? DistanceAlong(Ray sight)
    {
        if (sight.DistanceTo(Node) is not { } distance) return null;
        Follow();
        return Contains(sight.At(distance)) ? distance : null;
    }
}
