using System.Numerics;

namespace Whale.Kit;

/// <summary>Where things of a flat world are seen, in its units.</summary>
static class Sight
{
    /// <summary>What the screen shows.</summary>
    public static Rect Screen(World world) => new(world.Pointer.ToWorld(default), world.Pointer.ToWorld(Engine.Screen.Size));

    /// <summary>The rectangle around all pictures of a thing, or its place if it has none.</summary>
    public static Rect Of(Node thing)
    {
        var pictures = thing.GetAll<Picture>();
        if (pictures.Count == 0) return new(thing.Position2D, thing.Position2D);
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var picture in pictures)
        {
            var (area, toWorld) = (picture.Area, picture.Node.ToWorld);
            foreach (var corner in (ReadOnlySpan<Vector2>)[area.Min, area.Max, new(area.Min.X, area.Max.Y), new(area.Max.X, area.Min.Y)])
            {
                var place = Vector3.Transform(new Vector3(corner, 0), toWorld).XY();
                (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
            }
        }
        return new(min, max);
    }
}
