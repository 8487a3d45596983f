namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Keeps an object upright on the screen when the room turns.</summary>
sealed class StaysUpright : Component
{
    protected override void OnLateUpdate() => Node.Rotation = World.Find<Camera>()!.Node.Rotation;
}
