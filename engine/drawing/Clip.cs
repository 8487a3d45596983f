namespace Whale.Engine;

/// <summary>Shows what is below its node only inside the node's <see cref="Box"/>.</summary>
public sealed class Clip : Component;
