namespace Whale.TapGames.TapBird;

/// <summary>Ground without an end: it stays below the camera, moved by whole tiles.</summary>
public sealed class RepeatingBackground : Component
{
    /// <summary>Of a tile.</summary>
    public const float Length = 3;

    public Node camera;

    protected override void OnLateUpdate() => Node.Position2D = Node.Position2D with { X = MathF.Round(camera.Position2D.X / Length) * Length };
}
