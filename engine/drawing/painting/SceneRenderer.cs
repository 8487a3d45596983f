using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Whale.Engine;

/// <summary>Renders a world, and preloads the pictures of hidden objects.</summary>
sealed class SceneRenderer
{
    /// <summary>Number of frames between two searches for pictures to preload: ten seconds at 60 frames per second.</summary>
    const int FramesBetweenSearches = 600;

    /// <summary>Art that isn't preloaded is freed when it hasn't been shown for this many frames.</summary>
    const int FramesKept = 60;

    /// <summary>Time limit for preloading pictures in the frame that opens a scene.</summary>
    static readonly TimeSpan PreloadTimeAtOpening = TimeSpan.FromMilliseconds(60);

    /// <summary>Time limit for preloading pictures in any other frame.</summary>
    static readonly TimeSpan PreloadTimeInPlay = TimeSpan.FromMilliseconds(2);

    /// <summary>The drawables that the last search has found: either those to draw, or all, to preload their pictures.</summary>
    readonly List<Item> items = [];

    /// <summary>Drawables whose pictures have to be preloaded.</summary>
    readonly Queue<Item> itemsToPreload = [];

    bool isPreloading;

    /// <summary>Number of the frame in which <see cref="itemsToPreload"/> was filled.</summary>
    int searchFrame;

    World? world;

    /// <summary>The <see cref="World.TreeVersion"/> for which the camera and the sky were searched.</summary>
    int searchedTreeVersion;

    Camera? camera;
    Sky? sky;

    Node? scene;
    bool isSceneNew;
    View worldView;
    View screenView;

    /// <summary>A drawable with everything that decides when and how it is drawn. The fields are set while the world is searched.</summary>
    struct Item
    {
        public Drawable Drawable;

        /// <summary>0 for the world. Canvases have other layers, below or above it.</summary>
        public int Layer;

        // These keys sort the drawables of the world. On a canvas they are 0, so that only the order in the tree decides.
        public bool IsOpaque;
        public int FirstKey;
        public float SecondKey;

        /// <summary>Position in the order of the tree.</summary>
        public int Index;

        public float Alpha;
        public Rect? Clip;
        public Matrix4x4 WorldToView;
    }

    /// <param name="filter">Returns whether to draw a drawable. If it is null, all are drawn.</param>
    /// <param name="clearColor">Colour behind everything. By default, it is that of the camera.</param>
    public void Draw(World world, Painter painter, Vector2 windowSize, Predicate<Drawable>? filter = null, Color? clearColor = null)
    {
        // Searching takes time, so the camera and the sky are kept as long as nothing is shown, hidden or reordered.
        if (world != this.world || world.TreeVersion != searchedTreeVersion)
        {
            this.world = world;
            searchedTreeVersion = world.TreeVersion;
            camera = world.Find<Camera>();
            sky = world.Find<Sky>();
        }
        var background = camera ? camera.Background : Camera.DefaultBackground;
        var backdrop = clearColor ?? background;
        Raylib.ClearBackground(new Raylib_cs.Color(backdrop.R, backdrop.G, backdrop.B, 1f));
        worldView = View.Of(camera, windowSize, world.ShakeOffset);
        screenView = View.OfScreen(windowSize, world.ShakeOffset);

        items.Clear();
        Collect(world.Root, layer: 0, worldView.FromWorld, alpha: 1, clip: null);
        if (filter != null) RemoveExcept(filter);
        items.Sort(InOrder);

        isSceneNew = world.SceneRoot != scene;
        scene = world.SceneRoot;
        painter.Begin(world.Log, sky, background);
        if (isSceneNew) painter.DiscardPreviousScene();
        var visibleItems = CollectionsMarshal.AsSpan(items)[FindFirstVisible(painter)..];
        foreach (ref readonly var item in visibleItems)
            Draw(item, painter, static (drawable, painter) => drawable.Draw(painter));
        painter.End();
    }

    void RemoveExcept(Predicate<Drawable> filter) => items.RemoveAll(item => !filter(item.Drawable));

    /// <summary>Paints pictures that will be shown later.</summary>
    /// <param name="hasTimeLimit">
    /// Whether to stop after some milliseconds, because the next frame is due. Without a time limit, each run preloads the same pictures in
    /// the same sizes, so that screenshots don't depend on the computer's speed.
    /// </param>
    public void Preload(World world, Painter painter, bool hasTimeLimit)
    {
        if (isSceneNew || painter.Frame % FramesBetweenSearches == 0) FindItemsToPreload(world, painter.Frame);
        if (!isPreloading) return;
        var timeLimit = isSceneNew ? PreloadTimeAtOpening : PreloadTimeInPlay;
        PreloadItems(painter, hasTimeLimit ? timeLimit : TimeSpan.MaxValue);

        // Draw() has already ended this frame. But since then, preloading has added invisible shapes and set an empty clip.
        painter.End();
    }

    /// <summary>
    /// Returns the index of the first item to draw. All items before it are hidden, for example behind a grating or the sky.
    /// </summary>
    int FindFirstVisible(Painter painter)
    {
        for (var i = items.Count - 1; i > 0; i--)
        {
            var drawable = items[i].Drawable;
            if (drawable is Blur { HidesOthers: true }) return i;
            if (drawable is not (Grating or Sky)) continue;

            // The painter needs the position, the tint and the clip to answer whether the drawable hides the others.
            PreparePainter(painter, items[i]);
            if (drawable is Grating grating && grating.HidesAll(painter)) return i;

            // An opaque sky hides all layers below the world, but no models, even though opaque ones are sorted before the sky. So drawing
            // begins with the first item of the world.
            var isOpaqueSky = drawable is Sky && painter is { IsPerspective: true, IsOpaque: true };
            if (isOpaqueSky) return items.FindIndex(static item => item.Layer == 0);
        }
        return 0;
    }

    void PreparePainter(Painter painter, in Item item)
    {
        ref readonly var view = ref item.Layer == 0 ? ref worldView : ref screenView;
        var nodeToView = item.Drawable.Node.LocalToWorldAsDrawn * item.WorldToView;
        painter.BeginDrawable(item.Drawable, nodeToView, view, item.Alpha, item.Clip);
    }

    void Draw(in Item item, Painter painter, Action<Drawable, Painter> draw)
    {
        PreparePainter(painter, item);
        item.Drawable.CallSafely(draw, painter);
    }

    /// <summary>Queues all drawables, including hidden ones, so that their pictures can be preloaded.</summary>
    void FindItemsToPreload(World world, int frame)
    {
        items.Clear();
        Collect(world.Root, layer: 0, worldView.FromWorld, alpha: 1, clip: null, includesHidden: true);

        itemsToPreload.Clear();
        foreach (var item in items)
        {
            // With an empty clip, the shapes are invisible. Without any clip, they would be visible.
            var emptyClip = new Rect(Vector2.Zero, Vector2.Zero);
            itemsToPreload.Enqueue(item with { Clip = emptyClip });
        }
        isPreloading = true;
        searchFrame = frame;
    }

    void PreloadItems(Painter painter, TimeSpan timeLimit)
    {
        var start = Stopwatch.GetTimestamp();
        painter.IsPreloading = true;
        while (itemsToPreload.Count > 0 && Stopwatch.GetElapsedTime(start) < timeLimit)
        {
            var item = itemsToPreload.Dequeue();
            if (!item.Drawable) continue; // It has been destroyed since the search.
            Draw(item, painter, static (drawable, painter) => drawable.Preload(painter));
        }
        painter.IsPreloading = false;
        if (itemsToPreload.Count > 0) return;

        isPreloading = false;
        // A preloaded picture counts as shown in the frame in which it was preloaded, so none that the scene contains is freed.
        painter.FreeUnused(searchFrame - FramesKept);
    }

    /// <summary>Adds the drawables of a node and its descendants to <see cref="items"/>.</summary>
    /// <param name="includesHidden">Whether to include hidden nodes, to preload their pictures.</param>
    void Collect(Node node, int layer, in Matrix4x4 parentWorldToView, float alpha, Rect? clip, bool includesHidden = false)
    {
        if (!node.IsActiveInTree && !includesHidden) return;

        var worldToView = parentWorldToView; // A canvas on this node replaces it.
        var firstItem = items.Count;
        Magnifier? magnifier = null;
        var isClipped = false;
        foreach (var component in node.Components)
        {
            if (!component) continue;
            if (!component.IsRunning && !includesHidden) continue;
            switch (component)
            {
                case Drawable drawable:
                    items.Add(new Item { Drawable = drawable, Index = items.Count });
                    break;
                case Canvas canvas:
                    layer = canvas.Order < 0 ? canvas.Order : canvas.Order + 1; // Layer 0 is the world.
                    worldToView = screenView.FromWorld;
                    break;
                case Magnifier magnifierOfNode:
                    magnifier = magnifierOfNode;
                    break;
                case FadeGroup group:
                    alpha *= group.Alpha;
                    break;
                case ClipToBox:
                    isClipped = true;
                    break;
            }
        }
        if (isClipped && node.Get<Box>() is { } box)
        {
            var pixels = PixelsOf(box, worldToView);
            clip = clip is { } outerClip ? pixels.Intersection(outerClip) : pixels;
        }
        if (alpha <= 0 && !includesHidden)
        {
            items.RemoveRange(firstItem, items.Count - firstItem);
            return;
        }

        // Only now are the layer, the opacity and the clip of the node known.
        foreach (ref var item in CollectionsMarshal.AsSpan(items)[firstItem..])
        {
            item.Layer = layer;
            item.Alpha = alpha;
            item.Clip = clip;
            item.WorldToView = worldToView;
            if (layer == 0) SetSortKeys(ref item);
        }
        if (magnifier)
        {
            // Draws the target once more, as if it stood in the place of this node, the lens. The matrix converts positions in the world to
            // the target's local space, and from there back to the world as if they were local to the lens.
            var moveToLens = magnifier.Target.WorldToLocalAsDrawn * node.LocalToWorldAsDrawn;
            var worldToViewThroughLens = moveToLens * worldToView;
            Collect(magnifier.Target, layer, worldToViewThroughLens, alpha, clip, includesHidden);
        }
        foreach (var child in node.Children) Collect(child, layer, worldToView, alpha, clip, includesHidden);
    }

    static void SetSortKeys(ref Item item)
    {
        item.IsOpaque = item.Alpha >= 1 && item.Drawable is Model { IsOpaque: true };
        if (item.Drawable is Model model && item.IsOpaque)
        {
            // Opaque models can be drawn in any order, so those with the same mesh and material follow each other and form a batch.
            item.FirstKey = model.Mesh.SortKey;
            item.SecondKey = model.Material.SortKey;
        }
        else
        {
            // Within the same order, the farthest drawable comes first.
            item.FirstKey = item.Drawable.Order;
            var depth = Vector3.Transform(item.Drawable.Node.Position, item.WorldToView).Z;
            item.SecondKey = -depth;
        }
    }

    /// <summary>Returns the window pixels that a box covers on a canvas or in a 2D world, where view space is measured in pixels.</summary>
    static Rect PixelsOf(Box box, in Matrix4x4 worldToView)
    {
        var boxToPixels = box.Node.LocalToWorldAsDrawn * worldToView;
        var corner = Vector3.Transform(new Vector3(box.Corner, 0), boxToPixels).XY();
        var oppositeCorner = Vector3.Transform(new Vector3(box.Corner + box.Size, 0), boxToPixels).XY();
        return new Rect(Vector2.Min(corner, oppositeCorner), Vector2.Max(corner, oppositeCorner));
    }

    static int InOrder(Item a, Item b)
    {
        var comparison = a.Layer.CompareTo(b.Layer);
        if (comparison == 0) comparison = b.IsOpaque.CompareTo(a.IsOpaque); // Reversed, so that opaque models come first.
        if (comparison == 0) comparison = a.FirstKey.CompareTo(b.FirstKey);
        if (comparison == 0) comparison = a.SecondKey.CompareTo(b.SecondKey);
        if (comparison == 0) comparison = a.Index.CompareTo(b.Index);
        return comparison;
    }
}
