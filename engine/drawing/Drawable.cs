namespace Whale.Engine;

/// <summary>
/// A component that draws something. In the world, drawables are sorted by <see cref="Order"/>, then from far to near, then by their
/// position in the tree. On a <see cref="Canvas"/>, only the position in the tree counts.
/// </summary>
public abstract class Drawable : Component
{
    Vector2 size = Vector2.One;
    Box? box;

    public int Order { get; set; }

    /// <summary>Multiplies all colours that the component draws.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>The eye that sees the component through red and blue glasses. By default, both eyes do.</summary>
    public Eye Eye { get; set; }

    /// <summary>Size in the node's local space. On a node with a <see cref="Box"/>, this is the size of the box.</summary>
    public Vector2 Size
    {
        get => Box ? Box.Size : size;
        set
        {
            if (Box) Box.Size = value;
            else size = value;
        }
    }

    /// <summary>
    /// Point of the drawable that lies at the node's position, from (0, 0) at the bottom left to (1, 1) at the top right.
    /// </summary>
    public Vector2 Pivot => Box ? Box.Pivot : new Vector2(0.5f);

    /// <summary>The drawable's rectangle in the node's local space.</summary>
    public Rect Area => new(-Pivot * Size, (Vector2.One - Pivot) * Size);

    /// <summary>The box on the same node, if any. Once found, it is remembered, because this property is read very often.</summary>
    Box? Box
    {
        get
        {
            if (!box && Node) box = Node.Get<Box>();
            return box ? box : null; // A destroyed box counts as none.
        }
    }

    protected internal abstract void Draw(Painter painter);

    /// <summary>
    /// Draws off-screen what the component will show later, so that its textures are ready. It can run before
    /// <see cref="Component.OnCreate"/>.
    /// </summary>
    protected internal virtual void Preload(Painter painter) { }
}
