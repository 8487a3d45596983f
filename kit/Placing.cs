namespace Whale.Kit;

/// <summary>What can be said about a thing after the word that makes it. Each returns the thing, so that the line can go on.</summary>
public static class Placing
{
    /// <summary>To an edge, a corner or the middle of what it lies on.</summary>
    public static T At<T>(this T thing, Place place) where T : Entity
    {
        var box = thing.ToNode().GetOrAdd<Box>();
        var isColumn = box.Node.Get<Layout>() is { Columns: 1 };
        (box.Anchor, box.Pivot, box.Offset) = (place.Anchor, place.PivotOf(isColumn), place.OffsetOf(isColumn));
        return thing;
    }

    /// <summary>To a point, counted from the middle: in screen points on the interface, in units in the world.</summary>
    public static T At<T>(this T thing, float x, float y) where T : Entity
    {
        thing.ToNode().LocalPosition2D = new(x, y);
        return thing;
    }

    /// <summary>A size of its own; what fits its content, such as a button or a card, gets at least this size.</summary>
    public static T Sized<T>(this T thing, float width, float height) where T : Entity
    {
        var node = thing.ToNode();
        if (node.Get<Layout>() is { } layout) layout.MinSize = new(width, height);
        else node.GetOrAdd<Box>().Size = new(width, height);
        return thing;
    }

    /// <summary>Adds a component to the thing, such as a collider.</summary>
    public static T With<T>(this T thing, Component component) where T : Entity
    {
        thing.ToNode().Add(component);
        return thing;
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
    public static T SeenBy<T>(this T thing, Eye eye) where T : Entity
    {
        foreach (var drawable in thing.ToNode().GetAll<Drawable>())
            if (drawable is Engine.Picture or Label or Kit.Figure) drawable.Eye = eye;
        return thing;
    }

    /// <summary>Gives it the name by which the game looks for it.</summary>
    public static T Named<T>(this T thing, string name) where T : Entity
    {
        thing.ToNode().Name = name;
        return thing;
    }

    /// <summary>Puts a thing into a panel, a row, a list or whatever else can hold it, after what is there.</summary>
    public static T Put<T>(this Entity holder, T thing) where T : Entity
    {
        var node = holder.ToNode();
        while (node.Child(Words.Content) is { } inside) node = inside;
        thing.ToNode().SetParent(node, keepPlace: false);
        return thing;
    }
}
