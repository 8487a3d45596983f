namespace Whale.Engine;

/// <summary>Where a collider lies among the others, and the way that a fast one came since the last step.</summary>
struct Whereabouts(Collider collider)
{
    /// <summary>Metres in a step. What goes further was put there and didn't fly.</summary>
    const float LongestFlight = 2;

    Vector3 middle = new(float.NaN); // before its first step a thing came from nowhere
    Vector3 size;
    Vector3 way;

    public Collider Collider { get; } = collider;
    public Body? Body { get; private set; }
    public Bounds Bounds { get; private set; }

    public void Follow()
    {
        (Body, Bounds) = (Collider.Body, Collider.Bounds);
        if (!Collider.IsFelt) Bounds = Bounds.Nothing;
    }

    /// <summary>Counts the way of a fast thing as a part of it.</summary>
    public void Fly()
    {
        if (!Body || !Body.IsFast || !Collider.IsFelt)
        {
            (middle, way) = (new Vector3(float.NaN), default);
            return;
        }
        var last = middle;
        (middle, size) = (Bounds.Middle, Bounds.Size);
        way = (middle - last).Length() * Body.Solid.Scale < LongestFlight ? middle - last : Vector3.Zero;
        Bounds = Bounds.With(new Bounds(Bounds.Min - way, Bounds.Max - way));
    }

    /// <summary>Whether the two overlap, or did on their way.</summary>
    /// <param name="normal">Points from the other one to this one.</param>
    public readonly bool Overlaps(in Whereabouts other, out Vector3 point, out Vector3 normal)
    {
        var stops = Math.Max(1, Math.Max(Stops, other.Stops));
        for (var i = 1; i < stops; i++)
            if (Collider.Overlaps(other.Collider, (way - other.way) * (i / stops - 1), out point, out normal)) return true;
        return Collider.Overlaps(other.Collider, Vector3.Zero, out point, out normal);
    }

    /// <summary>In how many stops, each half as long as itself, it covers its way.</summary>
    readonly float Stops => way == Vector3.Zero ? 0 : MathF.Min(way.LengthSquared() * 2 / Vector3.Dot(Vector3.Abs(way), size), 50);
}
