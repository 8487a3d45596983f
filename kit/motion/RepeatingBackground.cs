namespace Whale.Kit;

public sealed class RepeatingBackground : Component
{
    /// <summary>Length of a tile from left to right, in world units.</summary>
    public required float Length { get; init; }

    protected override void OnLateUpdate()
    {
        var eye = World.Pointer.ScreenToWorld(Screen.Size / 2);
        Node.Position2D = Node.Position2D with { X = MathF.Round(eye.X / Length) * Length };
    }
}
