namespace Whale.Engine;

/// <summary>Hides everything on this node and its children that lies outside the node's <see cref="Box"/>.</summary>
public sealed class ClipToBox : Component;
