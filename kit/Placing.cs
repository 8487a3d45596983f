namespace Whale.Kit;

/// <summary>What can be said about a thing after the word that makes it. Each returns the thing, so that the line can go on.</summary>
public static class Placing
{
    /// <summary>To an edge, a corner or the middle of what it lies on.</summary>
    public static T At<T>(this T thing, Place place) where T : Entity
    {
        var box = thing.ToNode().GetOrAdd<Box>();
        (box.Anchor, box.Pivot, box.Offset) = (place.Anchor, place.Anchor, place.Offset);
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

    /// <summary>Changes the text of a button, or of whatever else has one.</summary>
    public static void SetText(this Entity thing, string text)
    {
        if (thing.ToNode().GetBelow<Label>() is { } label) label.Text = text;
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
