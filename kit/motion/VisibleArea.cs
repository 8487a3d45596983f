namespace Whale.Kit;

/// <summary>Calculates which area of a 2D world is visible, and the bounds of what a node draws.</summary>
public static class VisibleArea
{
    /// <summary>
    /// Returns the area that the window shows, in world units. Its size depends on the shape of the window. Spawn new objects outside this
    /// area.
    /// </summary>
    public static Rect Window(World world) => Around(world, world.WindowSize);

    /// <summary>Returns the area that the <see cref="Engine.Screen"/> shows, in world units. The window may show more around it.</summary>
    internal static Rect Screen(World world) => Around(world, Engine.Screen.Size);

    /// <summary>Returns the bounds of everything that a node draws, without particles and strokes.</summary>
    internal static Rect Of(Node node)
    {
        var (min, max) = (new Vector2(float.PositiveInfinity), new Vector2(float.NegativeInfinity));
        foreach (var drawable in node.GetAllInChildren<Drawable>())
        {
            if (drawable is Stroke or Burst) continue;
            var (area, toWorld) = (drawable.Area, drawable.Node.LocalToWorldWithEffects);
            foreach (var corner in (ReadOnlySpan<Vector2>)[area.Min, area.Max, new(area.Min.X, area.Max.Y), new(area.Max.X, area.Min.Y)])
            {
                var position = Vector3.Transform(new Vector3(corner, 0), toWorld).XY();
                (min, max) = (Vector2.Min(min, position), Vector2.Max(max, position));
            }
        }
        return min.X <= max.X ? new(min, max) : new(node.Position2D, node.Position2D);
    }

    /// <summary>Returns the bounds of everything that a node draws, in screen points. The node may also be a 3D model.</summary>
    internal static Rect OfUI(Node node)
    {
        if (node.Get<Model>() is { } model) return OfUI(model);
        var area = Of(node);
        return node.GetInParents<Canvas>() ? area : new(ToScreen(area.Min), ToScreen(area.Max));

        Vector2 ToScreen(Vector2 corner) => Canvas.ScreenToCanvas(node.World.Pointer.WorldToScreen(new(corner, node.Position.Z)));
    }

    static Rect OfUI(Model model)
    {
        var (pointer, block) = (model.World.Pointer, model.Bounds);
        var corners = Enumerable.Range(0, 8).Select(corner => Canvas.ScreenToCanvas(pointer.WorldToScreen(new(
            (corner & 1) == 0 ? block.Min.X : block.Max.X, (corner & 2) == 0 ? block.Min.Y : block.Max.Y, (corner & 4) == 0 ? block.Min.Z : block.Max.Z)))).ToArray();
        return new(corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
    }

    static Rect Around(World world, Vector2 size)
    {
        var center = Engine.Screen.Size / 2;
        return new(world.Pointer.ScreenToWorld(center - size / 2), world.Pointer.ScreenToWorld(center + size / 2));
    }
}
