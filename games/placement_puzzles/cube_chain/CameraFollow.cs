namespace Whale.PlacementPuzzles.CubeChain;

/// <summary>Sees the whole map and sways a little from side to side, so that what is near is told from what is far.</summary>
public sealed class CameraFollow : Component
{
    const float Pitch = 10, Yaw = 9, SwaySpeed = 0.5f;

    /// <summary>Around the map, in cells, and the share of the screen above it that belongs to the way back and the time.</summary>
    const float Margin = 0.65f, Header = 0.16f;

    Vector3 target, velocity;
    float distance = 10;

    public required Camera cam;

    /// <summary>So far from the middle to each side all is in sight, however it sways.</summary>
    public float Reach { get; private set; }

    public void Look(CubeMap map)
    {
        var aspect = Screen.Size.X / Screen.Size.Y;
        var half = MathF.Max((map.Height / 2f + Margin / 2) / (1 - Header), (map.Width / 2f + Margin) / aspect);
        target = new((map.Width - 1) / 2f, (map.Height - 1) / 2f + half * Header, 0);
        distance = half / MathF.Tan(cam.FieldOfView / 2 * Angles.Radians) + 0.5f;
        Reach = half * aspect * 0.96f;
    }

    protected override void OnLateUpdate()
    {
        Node.Rotation = Angles.FromEuler(Pitch, Yaw * MathF.Sin((float)Time.Now * SwaySpeed), 0);
        var goal = target - Vector3.Transform(Vector3.UnitZ, Node.Rotation) * distance;
        Node.Position = Glide.SmoothDamp(goal, Node.Position, ref velocity, 0.25f, Time.Delta);
    }
}
