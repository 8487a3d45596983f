using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Renders a world, and preloads the pictures of hidden objects.</summary>
sealed class SceneRenderer
{
    /// <summary>Number of frames between two searches for pictures to preload: about ten seconds.</summary>
    const int FramesBetweenChecks = 600;

    /// <summary>Art that isn't preloaded is freed when it hasn't been shown for this many frames.</summary>
    const int FramesKept = 60;

    /// <summary>Time limits for preloading pictures: in the frame that opens a scene, and in any other frame.</summary>
    static readonly TimeSpan AtOpening = TimeSpan.FromMilliseconds(60), InPlay = TimeSpan.FromMilliseconds(2);

    readonly List<Item> items = [];
    readonly Queue<Item> ahead = [];
    bool isOpening;
    bool isPaintingAhead;
    World? world;
    Node? scene;
    int lookedAhead;
    int orderVersion;
    Camera? camera;
    Sky? sky;
    View worldView;
    View screenView;

    struct Item
    {
        public Drawable Drawable;
        public int Layer;
        public bool IsOpaque;
        public int Order;
        public float Depth;
        public int Index;
        public float Alpha;
        public Rect? Clip;
        public Matrix4x4 ToView;
    }

    /// <param name="isSeen">Whether a drawable is shown; null shows all.</param>
    public void Draw(World world, Painter painter, Vector2 window, Predicate<Drawable>? isSeen = null)
    {
        if (world != this.world || world.OrderVersion != orderVersion)
            (this.world, orderVersion, camera, sky) = (world, world.OrderVersion, world.Find<Camera>(), world.Find<Sky>());
        var background = camera ? camera.Background : Camera.DefaultBackground;
        Raylib.ClearBackground(new Raylib_cs.Color(background.R, background.G, background.B, 1f));
        worldView = View.Of(camera, window, world.ShakeOffset);
        screenView = View.OfScreen(window, world.ShakeOffset);

        items.Clear();
        Collect(world.Root, layer: 0, worldView.FromWorld, alpha: 1, clip: null);
        if (isSeen != null) RemoveExcept(isSeen);
        items.Sort(InOrder);

        isOpening = world.SceneRoot != scene;
        scene = world.SceneRoot;
        painter.Begin(world.Log, sky, background);
        if (isOpening) painter.Trim();
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(items)[FirstVisible(painter)..])
            Draw(item, painter, static (drawable, painter) => drawable.Draw(painter));
        painter.End();
    }

    void RemoveExcept(Predicate<Drawable> isSeen) => items.RemoveAll(item => !isSeen(item.Drawable));

    /// <summary>Paints pictures that will be shown later.</summary>
    public void Preload(World world, Painter painter)
    {
        if (isOpening || painter.Frame % FramesBetweenChecks == 0) LookAhead(world, painter.Frame);
        if (!isPaintingAhead) return;
        PaintAhead(painter, isOpening ? AtOpening : InPlay);
        painter.End();
    }

    /// <summary>Returns the index of the first item to draw. All items before it are hidden, for example behind a grating or the sky.</summary>
    int FirstVisible(Painter painter)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            if (items[i].Drawable.HidesOthers) return i;
            if (items[i].Drawable is not (Grating or Sky)) continue;
            BeginDrawable(painter, items[i]);
            if (items[i].Drawable is Grating grating && grating.HidesAll(painter)) return i;
            // The world is layer 0. An opaque sky hides all lower layers.
            if (items[i].Drawable is Sky && painter is { IsPerspective: true, IsOpaque: true }) return items.FindIndex(static item => item.Layer == 0);
        }
        return 0;
    }

    void BeginDrawable(Painter painter, in Item item)
    {
        ref readonly var view = ref item.Layer == 0 ? ref worldView : ref screenView;
        painter.BeginDrawable(item.Drawable, item.Drawable.Node.LocalToWorldWithEffects * item.ToView, view, item.Alpha, item.Clip);
    }

    void Draw(in Item item, Painter painter, Action<Drawable, Painter> draw)
    {
        BeginDrawable(painter, item);
        item.Drawable.World.Guard(item.Drawable, draw, painter);
    }

    /// <summary>Queues all drawables, including hidden ones, so that their pictures can be preloaded.</summary>
    void LookAhead(World world, int frame)
    {
        ahead.Clear();
        items.Clear();
        Collect(world.Root, layer: 0, worldView.FromWorld, alpha: 1, clip: null, includesHidden: true);
        foreach (var item in items) ahead.Enqueue(item with { Clip = default(Rect) });
        (isPaintingAhead, lookedAhead) = (true, frame);
    }

    void PaintAhead(Painter painter, TimeSpan time)
    {
        var start = Stopwatch.GetTimestamp();
        painter.IsPreloading = true;
        while (ahead.Count > 0 && Stopwatch.GetElapsedTime(start) < time)
            if (ahead.Dequeue() is var item && item.Drawable) Draw(item, painter, static (drawable, painter) => drawable.Preload(painter));
        painter.IsPreloading = false;
        if (ahead.Count > 0) return;
        isPaintingAhead = false;
        painter.FreeUnused(lookedAhead - FramesKept);
    }

    /// <param name="includesHidden">Whether to include hidden nodes, to preload their pictures.</param>
    void Collect(Node node, int layer, in Matrix4x4 toView, float alpha, Rect? clip, bool includesHidden = false)
    {
        if (!node.IsActiveInTree && !includesHidden) return;
        var here = toView;
        var firstItem = items.Count;
        var magnifier = default(Magnifier);
        foreach (var component in node.Components)
        {
            if (!component.IsRunning && !(includesHidden && component)) continue;
            switch (component)
            {
                case Drawable drawable:
                    items.Add(new Item { Drawable = drawable, Index = items.Count });
                    break;
                case Canvas canvas:
                    layer = canvas.Order < 0 ? canvas.Order : canvas.Order + 1;
                    here = screenView.FromWorld;
                    break;
                case Magnifier found:
                    magnifier = found;
                    break;
                case Group group:
                    alpha *= group.Alpha;
                    break;
                case ClipToBox when node.Get<Box>() is { } box:
                    clip = PixelsOf(box, here) is var pixels && clip is { } outer ? pixels.Intersection(outer) : pixels;
                    break;
            }
        }
        if (alpha <= 0 && !includesHidden)
        {
            items.RemoveRange(firstItem, items.Count - firstItem);
            return;
        }
        foreach (ref var item in CollectionsMarshal.AsSpan(items)[firstItem..])
        {
            (item.Layer, item.Alpha, item.Clip, item.ToView) = (layer, alpha, clip, here);
            if (layer == 0) Rank(ref item);
        }
        if (magnifier) Collect(magnifier.Target, layer, magnifier.Target.WorldToLocalWithEffects * node.LocalToWorldWithEffects * here, alpha, clip, includesHidden);
        foreach (var child in node.Children) Collect(child, layer, here, alpha, clip, includesHidden);
    }

    /// <summary>Sets the sort keys of an item.</summary>
    static void Rank(ref Item item)
    {
        item.IsOpaque = item.Alpha >= 1 && item.Drawable is Model { IsOpaque: true };
        (item.Order, item.Depth) = item.Drawable is Model model && item.IsOpaque
            ? (model.Mesh.SortKey, model.Material.SortKey)
            : (item.Drawable.Order, Vector3.Transform(item.Drawable.Node.Position, item.ToView).Z);
    }

    static Rect PixelsOf(Box box, in Matrix4x4 toPixels)
    {
        var matrix = box.Node.LocalToWorldWithEffects * toPixels;
        var point = Vector3.Transform(new Vector3(box.Corner, 0), matrix).XY();
        var other = Vector3.Transform(new Vector3(box.Corner + box.Size, 0), matrix).XY();
        return new Rect(Vector2.Min(point, other), Vector2.Max(point, other));
    }

    static int InOrder(Item a, Item b)
    {
        var order = a.Layer.CompareTo(b.Layer);
        if (order == 0) order = b.IsOpaque.CompareTo(a.IsOpaque);
        if (order == 0) order = a.Order.CompareTo(b.Order);
        if (order == 0) order = b.Depth.CompareTo(a.Depth);
        return order == 0 ? a.Index.CompareTo(b.Index) : order;
    }
}
