using System.Numerics;

namespace Whale.Engine;

/// <summary>Finds all that a world shows, in the order in which it is drawn: canvases of a negative order, the world, the other canvases.</summary>
sealed class Stage
{
    readonly List<Item> items = [];
    Matrix4x4 worldToPixels;
    Matrix4x4 screenToPixels;

    struct Item
    {
        public Drawable Drawable;
        public int Layer;
        public int Order;
        public float Depth;
        public int Index;
        public float Alpha;
        public Rect? Clip;
        public Matrix4x4 ToPixels;
    }

    public void Draw(World world, Painter painter, Vector2 window)
    {
        var camera = world.Find<Camera>();
        var scale = MathF.Min(window.X / Screen.Size.X, window.Y / Screen.Size.Y);
        var middle = new Vector3(window / 2 + world.Shift * new Vector2(scale, -scale), 0);
        screenToPixels = Matrix4x4.CreateScale(scale, -scale, 1) * Matrix4x4.CreateTranslation(middle);
        var halfHeight = camera && camera.IsFlat ? camera.HalfHeight : 5;
        worldToPixels = (camera ? camera.View : Matrix4x4.Identity) * Matrix4x4.CreateScale(Screen.Size.Y / 2 / halfHeight) * screenToPixels;

        items.Clear();
        Collect(world.Root, layer: 0, worldToPixels, alpha: 1, clip: null);
        items.Sort(InOrder);

        painter.Begin(window, world.Log);
        foreach (var item in items)
        {
            painter.Turn(item.Drawable, item.Drawable.Node.ToWorld * item.ToPixels, item.Alpha, item.Clip);
            world.Guard(item.Drawable, static (drawable, painter) => drawable.Draw(painter), painter);
        }
        painter.End();
    }

    void Collect(Node node, int layer, in Matrix4x4 toPixels, float alpha, Rect? clip)
    {
        if (!node.IsShown) return;
        var here = toPixels;
        var firstItem = items.Count;
        foreach (var component in node.Components)
        {
            if (!component.IsRunning) continue;
            switch (component)
            {
                case Drawable drawable:
                    items.Add(new Item { Drawable = drawable, Index = items.Count });
                    break;
                case Canvas canvas:
                    layer = canvas.Order < 0 ? canvas.Order : canvas.Order + 1;
                    here = Matrix4x4.CreateScale(canvas.ScreenScale) * screenToPixels;
                    break;
                case Group group:
                    alpha *= group.Alpha;
                    break;
                case Clip when node.Get<Box>() is { } box:
                    clip = PixelsOf(box, here) is var pixels && clip is { } outer ? pixels.Within(outer) : pixels;
                    break;
            }
        }
        if (alpha <= 0)
        {
            items.RemoveRange(firstItem, items.Count - firstItem);
            return;
        }
        foreach (ref var item in System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items)[firstItem..])
        {
            (item.Layer, item.Alpha, item.Clip, item.ToPixels) = (layer, alpha, clip, here);
            if (layer == 0) (item.Order, item.Depth) = (item.Drawable.Order, node.Position.Z);
        }
        foreach (var child in node.Children) Collect(child, layer, here, alpha, clip);
    }

    static Rect PixelsOf(Box box, in Matrix4x4 toPixels)
    {
        var matrix = box.Node.ToWorld * toPixels;
        var one = Vector3.Transform(new Vector3(box.Corner, 0), matrix).XY();
        var other = Vector3.Transform(new Vector3(box.Corner + box.Size, 0), matrix).XY();
        return new Rect(Vector2.Min(one, other), Vector2.Max(one, other));
    }

    static int InOrder(Item a, Item b)
    {
        var order = a.Layer.CompareTo(b.Layer);
        if (order == 0) order = a.Order.CompareTo(b.Order);
        if (order == 0) order = b.Depth.CompareTo(a.Depth);
        return order == 0 ? a.Index.CompareTo(b.Index) : order;
    }
}
