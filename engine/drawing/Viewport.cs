namespace Whale.Engine;

/// <summary>
/// Converts positions between the world and the screen, and finds the topmost object of the world under a screen point.
/// <see cref="UIElements"/> does the latter for the UI.
/// </summary>
public sealed class Viewport
{
    /// <summary>Distances that differ by no more than this many units count as equal, because of rounding errors.</summary>
    const float DepthTolerance = 1e-4f;

    readonly World world;

    // These two are kept until the tree changes: see UpdateLists().
    readonly List<Collider> colliders = [];
    Camera? camera;

    /// <summary>Version of the tree for which the camera and the colliders were found.</summary>
    int listedVersion = -1;

    internal Viewport(World world) => this.world = world;

    /// <summary>Returns the centre of a node in screen points, measured from the bottom left of the screen.</summary>
    public Vector2 ScreenPositionOf(Node node)
    {
        if (node.Get<Box>() is { } box) return box.LocalToScreen(box.Corner + box.Size / 2);
        return node.GetInParents<Canvas>() ? Canvas.CanvasToScreen(node.Position2D) : WorldToScreen(node.Position);
    }

    /// <summary>Converts a position in the world to a screen point.</summary>
    public Vector2 WorldToScreen(Vector3 position)
    {
        UpdateLists();
        if (camera) return camera.WorldToScreen(position).XY();
        return position.XY() * Screen.Size.Y / Camera.DefaultHeight + Screen.Size / 2;
    }

    /// <summary>Returns the point of a 2D world that lies under a screen point.</summary>
    public Vector2 ScreenToWorld(Vector2 screenPoint)
    {
        var ray = RayThrough(screenPoint);
        // Distance at which the ray meets the plane z = 0.
        var distance = -ray.From.Z / ray.Direction.Z;
        return ray.At(distance).XY();
    }

    /// <summary>Returns the ray through a screen point into the world.</summary>
    internal Ray RayThrough(Vector2 screenPoint)
    {
        UpdateLists();
        if (camera) return camera.RayThrough(screenPoint);
        // Without a camera, the ray starts in front of the objects of a 2D world, which are near z = 0.
        var position = (screenPoint - Screen.Size / 2) * Camera.DefaultHeight / Screen.Size.Y;
        return new Ray(new Vector3(position, z: -10), Vector3.UnitZ);
    }

    /// <summary>
    /// Returns the node of the topmost collider under a screen point, or null. In 2D, the drawing order counts more than the distance.
    /// </summary>
    internal Node? FindObject(Vector2 point)
    {
        UpdateLists();
        if (colliders.Count == 0) return null;
        var ray = RayThrough(point);
        var is2D = !camera || !camera.IsPerspective;
        Node? topmost = null;
        var topmostOrder = int.MinValue;
        var topmostDistance = float.PositiveInfinity;
        foreach (var collider in colliders)
        {
            if (!collider.IsRunning || collider.DistanceAlong(ray) is not { } distance) continue;
            var order = is2D ? DrawingOrderOf(collider.Node) : 0;
            var isBehind = order < topmostOrder || order == topmostOrder && distance > topmostDistance + DepthTolerance;
            if (isBehind) continue;
            topmost = collider.Node;
            topmostOrder = order;
            topmostDistance = distance;
        }
        return topmost;
    }

    static int DrawingOrderOf(Node node) => node.First<Drawable>(includeHidden: false)?.Order ?? 0;

    /// <summary>If the tree has changed, updates the camera and the list of colliders.</summary>
    void UpdateLists()
    {
        if (listedVersion == world.TreeVersion) return;
        listedVersion = world.TreeVersion;
        camera = world.Find<Camera>();
        colliders.Clear();
        world.Root.Collect(colliders, includeHidden: false);
    }
}
