namespace Whale.Kit;

/// <summary>Calculates which area of a 2D world is visible, and the bounds of what a node draws.</summary>
public static class VisibleArea
{
    /// <summary>
    /// Returns the area that the window shows, in world units. Its size depends on the shape of the window. Spawn new objects outside this
    /// area.
    /// </summary>
    public static Rect Window(World world) => AreaInCenter(world, world.WindowSize);

    /// <summary>The part of the screen below the back button, the counters and the clock, in screen points.</summary>
    public static Rect ScreenBelowCounters => new(default, Engine.Screen.Size - new Vector2(0, Theme.TopRowHeight));

    /// <summary>
    /// Returns the part of the <see cref="Window"/> that lies below the back button, the counters and the clock. Use it for objects that the
    /// player has to see or tap.
    /// </summary>
    public static Rect BelowCounters(World world)
    {
        var window = Window(world);
        var top = world.Viewport.ScreenToWorld(ScreenBelowCounters.Max).Y;
        return new(window.Min, window.Max with { Y = top });
    }

    /// <summary>Returns the area that the <see cref="Engine.Screen"/> shows, in world units. The window may show more around it.</summary>
    internal static Rect Screen(World world) => AreaInCenter(world, Engine.Screen.Size);

    /// <summary>Returns the bounds of everything that a node draws, without particles and strokes.</summary>
    internal static Rect Of(Node node)
    {
        var min = new Vector2(float.PositiveInfinity);
        var max = new Vector2(float.NegativeInfinity);
        foreach (var drawable in node.GetAllInChildren<Drawable>())
        {
            if (drawable is Stroke or Burst) continue;
            var area = drawable.Area;
            var localToWorld = drawable.Node.LocalToWorldAsDrawn; // as it is drawn, even while it shakes or pulses
            ReadOnlySpan<Vector2> corners = [area.Min, area.Max, new(area.Min.X, area.Max.Y), new(area.Max.X, area.Min.Y)];
            foreach (var corner in corners)
            {
                var position = Vector3.Transform(new Vector3(corner, 0), localToWorld).XY();
                min = Vector2.Min(min, position);
                max = Vector2.Max(max, position);
            }
        }
        var drawsNothing = min.X > max.X;
        return drawsNothing ? new(node.Position2D, node.Position2D) : new(min, max);
    }

    /// <summary>
    /// Returns the bounds of everything that a node draws, as an area on a canvas of the UI. The node itself can be in the UI or in the
    /// world, and can also be a 3D model.
    /// </summary>
    internal static Rect OnCanvas(Node node)
    {
        if (node.Get<Model>() is { } model) return OnCanvas(model);
        var area = Of(node);
        var isInUI = node.GetInParents<Canvas>() != null;
        return isInUI ? area : new(WorldToCanvas(area.Min), WorldToCanvas(area.Max));

        Vector2 WorldToCanvas(Vector2 corner)
        {
            var screenPosition = node.World.Viewport.WorldToScreen(new(corner, node.Position.Z));
            return Canvas.ScreenToCanvas(screenPosition);
        }
    }

    static Rect OnCanvas(Model model)
    {
        var bounds = model.Bounds;
        float[] sidesX = [bounds.Min.X, bounds.Max.X];
        float[] sidesY = [bounds.Min.Y, bounds.Max.Y];
        float[] sidesZ = [bounds.Min.Z, bounds.Max.Z];
        var corners =
            from x in sidesX
            from y in sidesY
            from z in sidesZ
            select Canvas.ScreenToCanvas(model.World.Viewport.WorldToScreen(new(x, y, z)));
        Vector2[] cornersOnCanvas = [.. corners];
        return new(cornersOnCanvas.Aggregate(Vector2.Min), cornersOnCanvas.Aggregate(Vector2.Max));
    }

    /// <summary>Returns the area of the world that appears in a rectangle of this size in the centre of the screen.</summary>
    static Rect AreaInCenter(World world, Vector2 sizeOnScreen)
    {
        var center = Engine.Screen.Size / 2;
        var min = world.Viewport.ScreenToWorld(center - sizeOnScreen / 2);
        var max = world.Viewport.ScreenToWorld(center + sizeOnScreen / 2);
        return new(min, max);
    }
}
