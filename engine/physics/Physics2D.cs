namespace Whale.Engine;

/// <summary>Moves bodies and tells who touches whom, in the plane.</summary>
public sealed class Physics2D
{
    readonly World world;

    internal Physics2D(World world) => this.world = world;

    internal void Step(float seconds) => _ = (world, seconds);

    internal void Restore() { }
}
