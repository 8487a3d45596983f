namespace Whale.Engine;

/// <summary>
/// Something to see. In the world, a higher <see cref="Order"/> is drawn later, then what is nearer (smaller z), then what comes
/// later in the tree; on a <see cref="Canvas"/> the tree alone decides.
/// </summary>
public abstract class Drawable : Component
{
    Vector2 size = Vector2.One;
    Box? box;

    public int Order { get; set; }

    /// <summary>Multiplies the picture's colours.</summary>
    public Color Tint { get; set; } = Color.White;

    public Eye Eye { get; set; }

    /// <summary>In the node's own units. On a node with a <see cref="Box"/> it is the box's size.</summary>
    public Vector2 Size
    {
        get => Box ? Box.Size : size;
        set
        {
            if (Box) Box.Size = value;
            else size = value;
        }
    }

    /// <summary>Which point of the picture lies on the node's place, from (0, 0) at the bottom left to (1, 1).</summary>
    public Vector2 Pivot => Box ? Box.Pivot : new Vector2(0.5f);

    /// <summary>The picture's rectangle in the node's own units.</summary>
    public Rect Area => new(-Pivot * Size, (Vector2.One - Pivot) * Size);

    Box? Box => box ? box : box = Node ? Node.Get<Box>() : null;

    protected internal abstract void Draw(Painter painter);

    /// <summary>Draws, where nobody sees it, what it will show later. It may not have been created yet.</summary>
    protected internal virtual void Prepare(Painter painter) { }
}
