namespace Whale.Engine;

/// <summary>
/// The root of a UI. Its children are drawn over the world, in screen points with y up and (0, 0) in the middle of the screen. A canvas
/// inside another canvas only changes the drawing order.
/// </summary>
public sealed class Canvas : Component
{
    int order;

    /// <summary>Canvases with a higher order are drawn in front of others, and are the first to receive touches.</summary>
    public int Order
    {
        get => order;
        set
        {
            order = value;
            if (Node) World.MarkTreeChanged();
        }
    }

    /// <summary>Whether the game ignores presses on this canvas. Buttons and other controls still react to them.</summary>
    public bool HidesPressesFromGame { get; set; }

    /// <summary>
    /// Converts a position on the screen, which is measured from the bottom left, to a position on a canvas, which is measured from the
    /// middle. Both are in screen points.
    /// </summary>
    public static Vector2 ScreenToCanvas(Vector2 point) => point - Screen.Size / 2;

    /// <summary>Returns the centre of a node as a position on a canvas. The node can be in the UI or in the world.</summary>
    public static Vector2 PositionOf(Node node)
    {
        var screenPosition = node.World.Viewport.ScreenPositionOf(node);
        return ScreenToCanvas(screenPosition);
    }

    public static Vector2 CanvasToScreen(Vector2 point) => point + Screen.Size / 2;

    internal override void Attach(Node node)
    {
        base.Attach(node);
        // Boxes that the node already has as children are anchored to the edges of the screen from now on.
        Box.FitChildren(node);
    }
}
