namespace Whale.Frame;

/// <summary>UI parts for the screens outside the games.</summary>
static class ScreenParts
{
    /// <summary>The back button in the upper left corner.</summary>
    public static Button BackButton()
    {
        var button = Button(Icons.Left, Theme.White).Pinned(new(0, 1), Theme.Margin, -Theme.TopRowDistance);
        button.Node.GetInChildren<Picture>()!.Tint = Theme.Blue;
        return button;
    }

    /// <summary>Returns a page that covers the whole window at any aspect ratio.</summary>
    /// <param name="minWidth">Width in points that the content needs. In a narrower window, the page is scaled down.</param>
    public static Node WholeWindow(float minWidth, params ReadOnlySpan<Entity> items)
    {
        var page = Page(items).With(new FitsWindow(minWidth));
        page.Get<Box>()!.Anchor = new(0.5f);
        return page;
    }

    /// <summary>
    /// Attaches an entity to a point of its parent. On the parent's left side, this is the entity's left edge, and on the right side its
    /// right edge.
    /// </summary>
    /// <param name="point">From (0, 0) at the parent's bottom left to (1, 1) at its top right.</param>
    /// <param name="x">Horizontal offset from that point. On the right side, negative values move the entity inwards.</param>
    public static T Pinned<T>(this T entity, Vector2 point, float x, float y = 0) where T : Entity
    {
        var box = BoxOf(entity);
        box.Anchor = point;
        box.Pivot = new(point.X, 0.5f);
        box.Offset = new(x, y);
        return entity;
    }

    /// <summary>Stretches an entity to the size of its parent, minus these margins.</summary>
    public static T Spread<T>(this T entity, float left, float bottom, float right, float top) where T : Entity
    {
        var box = BoxOf(entity);
        box.AnchorMin = default;
        box.AnchorMax = Vector2.One;
        box.SizeDelta = -new Vector2(left + right, bottom + top);
        box.Offset = new Vector2(left - right, bottom - top) / 2;
        return entity;
    }

    static Box BoxOf(Entity entity)
    {
        // An entity is a node or a component.
        var node = entity as Node ?? ((Component)entity).Node;
        return node.Get<Box>()!;
    }

    /// <summary>Puts an entity on top of a card or a button, without changing the card's size.</summary>
    /// <param name="position">The entity's centre on the card, from (0, 0) at the bottom left to (1, 1) at the top right.</param>
    /// <param name="offset">Distance from that position, in points.</param>
    public static T Over<T>(this T entity, Entity card, Vector2 position, Vector2 offset = default) where T : Component
    {
        // A card grows with the entities that it contains, but not with a layer. So the entity is put into a layer of its own.
        Layer(entity).SetParent(BoxOf(card).Node, keepPosition: false);
        var box = entity.Node.Get<Box>()!;
        box.Anchor = position;
        box.Offset = offset;
        return entity;
    }

    /// <summary>Creates a popup with a close button beside its title. It is hidden until it is opened.</summary>
    public static Node ClosablePopup(string title, params ReadOnlySpan<Entity> items)
    {
        var popup = Popup(title, items).With(new ClosesOnBack());
        popup.Hide();
        var card = popup.GetInChildren<RoundedPanel>()!.Sized(900, 0); // the white card of the popup, with a minimum width
        Button(Icons.Cross, Theme.Grey, popup.Hide).Over(card, Vector2.One, new(-110));
        return popup;
    }

    /// <summary>Creates a popup with a long text. It is hidden until it is opened.</summary>
    public static Node Document(string title, string text)
    {
        const float width = 1740;
        const float height = 780;
        var label = Text(text);
        label.FontSize = 40;
        label.Width = width - Theme.Gap * 2;
        label.Align = 0; // left
        return ClosablePopup(title, List(width, height, label));
    }
}
