namespace Whale.Engine;

/// <summary>An axis-aligned rectangle. The y axis points up.</summary>
public readonly record struct Rect(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;
    public Vector2 Center => (Min + Max) / 2;

    public static Rect Around(Vector2 center, Vector2 size) => new(center - size / 2, center + size / 2);

    public bool Contains(Vector2 point) =>
        point.X >= Min.X && point.X < Max.X
        && point.Y >= Min.Y && point.Y < Max.Y;

    public Rect Grown(float by) => new(Min - new Vector2(by), Max + new Vector2(by));
    public Rect Moved(Vector2 by) => new(Min + by, Max + by);

    public bool Overlaps(Rect other) =>
        Min.X < other.Max.X && Max.X > other.Min.X
        && Min.Y < other.Max.Y && Max.Y > other.Min.Y;

    internal Rect Intersection(Rect other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));
}
