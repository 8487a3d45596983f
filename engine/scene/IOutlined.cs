namespace Whale.Engine;

/// <summary>
/// A component with a shape that players don't see, such as a collider. The kit's <c>AuthorTools</c> can draw the shape, so that an author
/// sees why something counts as a hit.
/// </summary>
public interface IOutlined
{
    /// <summary>Default colour, for shapes that only report what touches them.</summary>
    static readonly Color TriggerColor = Color.Hex("#FFE600");

    Node Node { get; }

    Color OutlineColor => TriggerColor;

    /// <summary>Lines around the shape. Each is a list of points in the world, or on the canvas if the node is on one.</summary>
    IEnumerable<Vector3[]> Outlines { get; }
}
