namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Moves the editor's view with the arrow keys after the mouse wheel has enlarged it.</summary>
public sealed class zltxLevelEditorCamera : Component
{
    /// <summary>Cells per second.</summary>
    public float moveSpeed = 9;

    // The zltxCameraController on the same node limits the position right after this. If the view moved in OnUpdate, the editor would look
    // for the cell under the pointer before the position is limited.
    protected override void OnLateUpdate() => Node.Position2D += Steering.ArrowKeys(Input) * moveSpeed * Time.Delta;
}
