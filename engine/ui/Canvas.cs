namespace Whale.Engine;

/// <summary>
/// The top of a part of the interface: what stands below this node is laid over the world in points of the screen,
/// y up, (0, 0) in the middle. A canvas below another one only has an order of its own.
/// </summary>
public sealed class Canvas : Component
{
    int order;

    /// <summary>Canvases of a higher order are drawn later and get touches first.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (Node) World.MarkOrder();
        }
    }

    /// <summary>Whether what is pressed here is hidden from <see cref="Input"/>, so that no game takes it for its own.</summary>
    public bool HidesPressesFromGame { get; set; }

    /// <summary>A screen point, from the bottom left, as things of the interface have their places.</summary>
    public static Vector2 FromScreen(Vector2 point) => point - Screen.Size / 2;

    /// <summary>Where the middle of a thing is to things of the interface, be it one of them or in the world.</summary>
    public static Vector2 PositionOf(Node node) => FromScreen(node.World.Pointer.OnScreen(node));

    public static Vector2 ToScreen(Vector2 point) => point + Screen.Size / 2;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        Box.FollowBelow(node);
    }
}
