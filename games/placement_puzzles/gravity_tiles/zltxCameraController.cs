namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Shows the whole level, turned so that the pull points down.</summary>
public sealed class zltxCameraController : Component
{
    public const float TurnSeconds = 0.35f;

    const float Margin = 0.3f;

    public Camera cam;

    public void SetTarget(Rect room)
    {
        Node.Position2D = room.Middle;
        cam.HalfHeight = MathF.Max(room.Size.X, room.Size.Y) / 2 + Margin;
    }

    public void Turn(Cell pull)
    {
        var angle = MathF.Atan2(pull.Y, pull.X) * Angles.Degrees + 90;
        var way = Angles.Wrap(angle - Node.Angle + 180) - 180;
        Node.StopTweens();
        Node.TurnTo(Node.Angle + way, TurnSeconds).Ease(Ease.InOut);
    }
}
