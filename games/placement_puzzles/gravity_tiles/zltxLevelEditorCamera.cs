namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Moves the editor's view with the arrow keys after the mouse wheel has enlarged it.</summary>
public sealed class zltxLevelEditorCamera : Component
{
    /// <summary>Cells per second.</summary>
    const float moveSpeed = 9;

    // Moves the view after the editor's OnUpdate, which would otherwise see it before the zltxCameraController limits its position.
    protected override void OnLateUpdate() => Node.Position2D += Steering.ArrowKeys(Input) * moveSpeed * Time.Delta;
}
