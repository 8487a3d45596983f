namespace Whale.Kit;

/// <summary>Moves a row of equal tiles along with the view, by whole tiles, so that the row seems endless.</summary>
public sealed class RepeatingBackground : Component
{
    /// <summary>Length of a tile from left to right, in world units.</summary>
    public required float Length { get; init; }

    protected override void OnLateUpdate()
    {
        var viewCenter = World.Viewport.ScreenToWorld(Screen.Size / 2);
        var nearestTile = MathF.Round(viewCenter.X / Length);
        Node.Position2D = Node.Position2D with { X = nearestTile * Length };
    }
}
