namespace Whale.Kit;

/// <summary>For ground or water without an end, made of equal tiles: in a flat world it stays below the camera, moved by whole tiles.</summary>
public sealed class RepeatingBackground : Component
{
    /// <summary>Of a tile.</summary>
    public required float Length { get; init; }

    protected override void OnLateUpdate()
    {
        var eye = World.Pointer.ToWorld(Screen.Size / 2);
        Node.Position2D = Node.Position2D with { X = MathF.Round(eye.X / Length) * Length };
    }
}
