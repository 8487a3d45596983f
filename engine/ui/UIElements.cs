namespace Whale.Engine;

/// <summary>
/// The UI elements of the scene in the order in which they are drawn. Finds the topmost one under a point, and the page or popup that
/// covers the others.
/// </summary>
public sealed class UIElements
{
    readonly World world;

    // These lists are kept until the tree changes: see UpdateLists().
    readonly List<Box> boxes = [];
    readonly List<Element> elements = [];

    /// <summary>Version of the tree for which the lists were made.</summary>
    int listedVersion = -1;

    /// <summary>The frontmost open page or popup that gets all input, or null.</summary>
    Box? modal;

    internal UIElements(World world) => this.world = world;

    /// <summary>Whether a <see cref="Box.IsModal">modal</see> page or popup is open.</summary>
    internal bool HasModal => modal;

    /// <summary>The frontmost open <see cref="Box.IsPage">page</see> or popup, or null.</summary>
    internal Box? FrontmostPage
    {
        get
        {
            UpdateLists();
            // If none is open, FindLast returns an empty element, whose box is null.
            return elements.FindLast(static element => element.Box.IsPage).Box;
        }
    }

    /// <summary>The controls that can be pressed with a key. They are updated when the elements are searched.</summary>
    internal Control[] ControlsWithShortcuts { get; private set; } = [];

    /// <summary>
    /// Finds the frontmost <see cref="Box.IsModal">modal</see> page or popup. If it has changed, all presses end, so that a key or finger
    /// that is still down doesn't act on what the player sees now.
    /// </summary>
    internal void UpdateModal()
    {
        UpdateLists();
        // If none is open, FindLast returns an empty element, whose box is null.
        var frontmostModal = elements.FindLast(static element => element.Box.IsModal).Box;
        if (frontmostModal == modal) return;
        modal = frontmostModal;
        world.Input.ReleaseAll();
    }

    /// <summary>Returns whether a UI element lies behind an open page or popup.</summary>
    public bool IsCovered(Node node)
    {
        UpdateLists();
        var modalIndex = elements.FindIndex(element => element.Box == modal);
        var isPageOpen = modalIndex >= 0;
        if (!isPageOpen) return false;

        // The index of a hidden element is -1, so the page covers it too.
        var index = elements.FindIndex(element => element.Box.Node == node);
        return index < modalIndex;
    }

    /// <summary>Returns the topmost UI element under a screen point, or null.</summary>
    internal Node? FindElement(Vector2 point)
    {
        UpdateLists();
        for (var i = elements.Count - 1; i >= 0; i--)
        {
            var box = elements[i].Box;
            var takesPointer = box.BlocksPointer || box.Node.HandlesPointer;
            // A modal page gets all input, even beside its box.
            var isHit = box.IsModal || takesPointer && box.Contains(point);
            if (isHit && CanBeHit(box.Node, point)) return box.Node;
        }
        return null;
    }

    /// <summary>Returns false if the node is hidden or clipped at this position, or if the pointer ignores the node.</summary>
    static bool CanBeHit(Node node, Vector2 point)
    {
        if (node.Get<Drawable>() is { IsRunning: false }) return false;
        for (var ancestor = node; ancestor; ancestor = ancestor.Parent)
        {
            if (ancestor.Has<FadeGroup>(static group => !group.ReceivesPointer)) return false;
            var isClipped = ancestor.Get<ClipToBox>() is { IsRunning: true } && ancestor.Get<Box>()?.Contains(point) == false;
            if (isClipped) return false;
        }
        return true;
    }

    /// <summary>If the tree has changed, updates the lists of boxes in drawing order and of controls.</summary>
    void UpdateLists()
    {
        if (listedVersion == world.TreeVersion) return;
        listedVersion = world.TreeVersion;
        boxes.Clear();
        world.Root.Collect(boxes, includeHidden: false);

        elements.Clear();
        foreach (var box in boxes)
        {
            if (!box.IsRunning) continue;
            var layer = LayerOf(box.Node.GetInParents<Canvas>());
            elements.Add(new Element(box, layer, TreeIndex: elements.Count));
        }
        elements.Sort(static (a, b) => a.Layer != b.Layer ? a.Layer.CompareTo(b.Layer) : a.TreeIndex.CompareTo(b.TreeIndex));

        var controls = boxes.Select(static box => box.Node.Get<Control>()).OfType<Control>();
        ControlsWithShortcuts = [.. controls.Where(static control => control.Shortcuts.Length > 0)];
    }

    /// <summary>
    /// Returns the layer of a canvas in the drawing order. Canvases with a negative layer are behind the world, which has layer 0. The
    /// others are in front of it.
    /// </summary>
    static int LayerOf(Canvas? canvas)
    {
        if (!canvas) return 0;
        return canvas.Order < 0 ? canvas.Order : canvas.Order + 1;
    }

    /// <summary>A box with its position in the drawing order: first by layer, then by tree order.</summary>
    readonly record struct Element(Box Box, int Layer, int TreeIndex);
}
