namespace Whale.Kit;

/// <summary>
/// Extension methods that position and configure a new element, which is a node or one of its components. Each returns the element, so that
/// calls can be chained.
/// </summary>
public static class LayoutExtensions
{
    /// <summary>
    /// Places the element at an edge or in a corner of its parent, with the usual margin. In the upper corners, it leaves space for the
    /// back button and the clock.
    /// </summary>
    public static T At<T>(this T entity, Anchor anchor) where T : Entity
    {
        var box = entity.ToNode().GetOrAdd<Box>();
        // In the upper corners, most elements are centred on one line with the back button and the clock. A column is too tall for that, so
        // its upper edge is level with theirs.
        var isColumn = box.Node.Get<Layout>() is { Columns: 1 };
        box.Anchor = anchor.Point;
        box.Pivot = anchor.PivotFor(isColumn);
        box.Offset = anchor.OffsetFor(isColumn);
        return entity;
    }

    /// <summary>
    /// Places the element at this offset from the centre of its parent. The offset is in screen points for UI elements, and in world units
    /// for others.
    /// </summary>
    public static T At<T>(this T entity, float x, float y) where T : Entity
    {
        entity.ToNode().LocalPosition2D = new(x, y);
        return entity;
    }

    /// <summary>
    /// Sets the size of the element. For an element that fits its content, such as a button or a card, this is the minimum size.
    /// </summary>
    public static T Sized<T>(this T entity, float width, float height) where T : Entity
    {
        var node = entity.ToNode();
        if (node.Get<Layout>() is { } layout) layout.MinSize = new(width, height);
        else node.GetOrAdd<Box>().Size = new(width, height);
        return entity;
    }

    /// <summary>
    /// Adds a component to the element, such as a collider. Returns the element, so that calls can be chained. <c>Node.Add</c> returns the
    /// new component instead.
    /// </summary>
    public static T With<T>(this T entity, Component component) where T : Entity
    {
        entity.ToNode().Add(component);
        return entity;
    }

    /// <summary>Adds a picture to a node in the world. The width is in world units.</summary>
    public static Picture AddPicture(this Node node, Art art, float width)
    {
        var picture = node.Add(new Picture { Art = art });
        var height = width * art.Size.Y / art.Size.X;
        picture.Size = new(width, height);
        return picture;
    }

    /// <summary>Adds a character to a node in the world. The height is in world units.</summary>
    public static Figure AddFigure(this Node node, Art head, Color coat, float height) =>
        node.Add(new Figure { Head = head, Coat = coat, Size = new(height * 0.6f, height) });

    /// <summary>Adds a keyboard shortcut to the button. Its other shortcuts still work.</summary>
    public static Button WithKey(this Button button, Key key)
    {
        button.Shortcuts = [.. button.Shortcuts, key];
        return button;
    }

    /// <summary>Makes the pictures and texts of the element visible to one eye only, through the red and blue glasses.</summary>
    public static T ShowOnlyTo<T>(this T entity, Eye eye) where T : Entity
    {
        foreach (var drawable in entity.ToNode().GetAllInChildren<Drawable>())
        {
            // Without their namespaces, Picture and Figure would be the methods that create such elements.
            var isContent = drawable is Engine.Picture or Engine.Label or Kit.Figure;
            if (isContent) drawable.Eye = eye;
        }
        return entity;
    }

    /// <summary>Names the element's node, so that the node can be found by this name.</summary>
    public static T Named<T>(this T entity, string name) where T : Entity
    {
        entity.ToNode().Name = name;
        return entity;
    }

    /// <summary>Adds an element to a container, such as a panel, a row or a list, after its existing children.</summary>
    public static T AddElement<T>(this Entity container, T element) where T : Entity
    {
        // The elements of a panel belong into its card, and those of a list into the part that scrolls. Both are child nodes named Content.
        var parent = container.ToNode();
        while (parent.FindChild(Widgets.Content) is { } content) parent = content;
        element.ToNode().SetParent(parent, keepPosition: false);
        return element;
    }
}
