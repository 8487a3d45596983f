namespace Whale.Kit;

/// <summary>
/// Repeats ground or water endlessly in a 2D world. Its equal tiles move by whole tiles, so that they always surround the camera.
/// </summary>
public sealed class RepeatingBackground : Component
{
    /// <summary>Length of a tile.</summary>
    public required float Length { get; init; }

    protected override void OnLateUpdate()
    {
        var eye = World.Pointer.ToWorld(Screen.Size / 2);
        Node.Position2D = Node.Position2D with { X = MathF.Round(eye.X / Length) * Length };
    }
}
