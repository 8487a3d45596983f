namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Stands upright on the screen, however the world is turned.</summary>
sealed class StaysUpright : Component
{
    protected override void OnLateUpdate() => Node.Rotation = World.Find<Camera>()!.Node.Rotation;
}
