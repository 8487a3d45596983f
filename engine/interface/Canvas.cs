namespace Whale.Engine;

/// <summary>
/// The top of a part of the interface: what stands below this node is laid over the world in the canvas's own units,
/// y up, (0, 0) in the middle of the screen. A canvas below another one only has an order of its own.
/// </summary>
public sealed class Canvas : Component
{
    int order;
    Vector2 reference = Screen.Size;
    float match;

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
    public bool KeepsPresses { get; set; }

    /// <summary>The size for which the canvas was laid out; the screen is 2400 x 1080.</summary>
    public Vector2 Reference
    {
        get => reference;
        set
        {
            reference = value;
            if (Node) Box.FollowBelow(Node);
        }
    }

    /// <summary>Fits the reference's width (0) or its height (1) into the screen, or something in between.</summary>
    public float Match
    {
        get => match;
        set
        {
            match = value;
            if (Node) Box.FollowBelow(Node);
        }
    }

    /// <summary>Screen points for one unit of the canvas.</summary>
    public float ScreenScale => FindOuter() is { } outer
        ? outer.ScreenScale
        : MathF.Pow(Screen.Size.X / reference.X, 1 - match) * MathF.Pow(Screen.Size.Y / reference.Y, match);

    /// <summary>What the screen measures in the canvas's units.</summary>
    public Vector2 Size => Screen.Size / ScreenScale;

    /// <summary>A screen point, from the bottom left, in the canvas's units.</summary>
    public Vector2 FromScreen(Vector2 point) => (point - Screen.Size / 2) / ScreenScale;

    public Vector2 ToScreen(Vector2 point) => point * ScreenScale + Screen.Size / 2;

    Canvas? FindOuter() => Node && Node.Parent ? Node.Parent.GetAbove<Canvas>() : null;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        Box.FollowBelow(node);
    }
}
