namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Sees the whole map and sways a little from side to side, so that what is near is told from what is far.</summary>
public sealed class CameraFollow : Component
{
    const float Pitch = 10, Yaw = 9, SwaySpeed = 0.5f;

    /// <summary>Around the map, in cells, and by how much there is more of it above: what stands there is the way back and the time.</summary>
    const float Margin = 0.65f, Headroom = 0.35f;

    Vector3 target, velocity;
    float distance = 10;

    public required Camera cam;

    public void Look(CubeMap map)
    {
        var half = MathF.Max(map.Height / 2f + Margin, (map.Width / 2f + Margin) * Screen.Size.Y / Screen.Size.X);
        target = new((map.Width - 1) / 2f, (map.Height - 1) / 2f + Headroom, 0);
        distance = half / MathF.Tan(cam.FieldOfView / 2 * Angles.Radians) + 0.5f;
    }

    protected override void OnLateUpdate()
    {
        Node.Rotation = Angles.Turn(Pitch, Yaw * MathF.Sin((float)Time.Now * SwaySpeed), 0);
        var goal = target - Vector3.Transform(Vector3.UnitZ, Node.Rotation) * distance;
        Node.Position = Glide.Towards(goal, Node.Position, ref velocity, 0.25f, Time.Delta);
    }
}
