using System.Numerics;

namespace Whale.Engine;

/// <summary>
/// The top of a part of the interface: what stands below this node is laid over the world in the canvas's own units,
/// y up, (0, 0) in the middle of the screen.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Canvases of a higher order are drawn later and get touches first.</summary>
    public int Order { get; set; }

    /// <summary>The size for which the canvas was laid out; the screen is 2400 x 1080.</summary>
    public Vector2 Reference { get; set; } = Screen.Size;

    /// <summary>Fits the reference's width (0) or its height (1) into the screen, or something in between.</summary>
    public float Match { get; set; }

    /// <summary>Screen points for one unit of the canvas.</summary>
    public float ScreenScale => MathF.Pow(Screen.Size.X / Reference.X, 1 - Match) * MathF.Pow(Screen.Size.Y / Reference.Y, Match);

    /// <summary>What the canvas measures in its own units.</summary>
    public Vector2 Size => Screen.Size / ScreenScale;
}
