namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>
/// Shows the whole map. The camera sways a little from side to side, so that the child can tell near objects from far ones.
/// </summary>
public sealed class CameraFollow : Component
{
    const float Pitch = 10, Yaw = 9, SwaySpeed = 0.5f;

    /// <summary>Margin around the map in cells, and fraction of the screen above the map.</summary>
    const float Margin = 0.65f, Header = 0.16f;

    Vector3 target, velocity;
    float distance = 10;

    public required Camera cam;

    /// <summary>Objects within this horizontal distance of the map's centre stay on the screen, even while the camera sways.</summary>
    public float Reach { get; private set; }

    public void Look(CubeMap map)
    {
        var aspect = Screen.Size.X / Screen.Size.Y;
        var half = MathF.Max((map.Height / 2f + Margin / 2) / (1 - Header), (map.Width / 2f + Margin) / aspect);
        target = new((map.Width - 1) / 2f, (map.Height - 1) / 2f + half * Header, 0);
        distance = half / MathF.Tan(cam.FieldOfView / 2 * Angles.ToRadians) + 0.5f;
        Reach = half * aspect * 0.96f;
    }

    protected override void OnLateUpdate()
    {
        Node.Rotation = Angles.FromEuler(Pitch, Yaw * MathF.Sin((float)Time.Now * SwaySpeed), 0);
        var goal = target - Vector3.Transform(Vector3.UnitZ, Node.Rotation) * distance;
        Node.Position = Glide.SmoothDamp(goal, Node.Position, ref velocity, 0.25f, Time.Delta);
    }
}
