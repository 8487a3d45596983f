namespace Whale.Kit;

/// <summary>What can be said about a thing after the word that makes it. Each returns the thing, so that the line can go on.</summary>
public static class LayoutExtensions
{
    /// <summary>To an edge, a corner or the middle of what it lies on.</summary>
    public static T At<T>(this T entity, Anchor anchor) where T : Entity
    {
        var box = entity.ToNode().GetOrAdd<Box>();
        var isColumn = box.Node.Get<Layout>() is { Columns: 1 };
        (box.Anchor, box.Pivot, box.Offset) = (anchor.Point, anchor.PivotOf(isColumn), anchor.OffsetOf(isColumn));
        return entity;
    }

    /// <summary>To a point, counted from the middle: in screen points on the interface, in units in the world.</summary>
    public static T At<T>(this T entity, float x, float y) where T : Entity
    {
        entity.ToNode().LocalPosition2D = new(x, y);
        return entity;
    }

    /// <summary>A size of its own; what fits its content, such as a button or a card, gets at least this size.</summary>
    public static T Sized<T>(this T entity, float width, float height) where T : Entity
    {
        var node = entity.ToNode();
        if (node.Get<Layout>() is { } layout) layout.MinSize = new(width, height);
        else node.GetOrAdd<Box>().Size = new(width, height);
        return entity;
    }

    /// <summary>Adds a component to the thing, such as a collider.</summary>
    public static T With<T>(this T entity, Component component) where T : Entity
    {
        entity.ToNode().Add(component);
        return entity;
    }

    /// <summary>Gives a node of the world a picture so many units wide.</summary>
    public static Picture Sprite(this Node node, Art art, float width)
    {
        var picture = node.Add(new Picture { Art = art });
        picture.Size = new(width, width * art.Size.Y / art.Size.X);
        return picture;
    }

    /// <summary>Gives a node of the world the look of somebody so many units high.</summary>
    public static Figure Figure(this Node node, Art head, Color coat, float height) =>
        node.Add(new Figure { Head = head, Coat = coat, Size = new(height * 0.6f, height) });

    /// <summary>Lets a key press the button too.</summary>
    public static Button WithKey(this Button button, Key key)
    {
        button.Shortcuts = [.. button.Shortcuts, key];
        return button;
    }

    /// <summary>Shows the pictures and texts of the thing to one eye alone.</summary>
    public static T SeenBy<T>(this T entity, Eye eye) where T : Entity
    {
        foreach (var drawable in entity.ToNode().GetAll<Drawable>())
            if (drawable is Engine.Picture or Label or Kit.Figure) drawable.Eye = eye;
        return entity;
    }

    /// <summary>Gives it the name by which the game looks for it.</summary>
    public static T Named<T>(this T entity, string name) where T : Entity
    {
        entity.ToNode().Name = name;
        return entity;
    }

    /// <summary>Puts a thing into a panel, a row, a list or whatever else can hold it, after what is there.</summary>
    public static T Put<T>(this Entity holder, T entity) where T : Entity
    {
        var node = holder.ToNode();
        while (node.Child(Widgets.Content) is { } inside) node = inside;
        entity.ToNode().SetParent(node, keepPosition: false);
        return entity;
    }
}
