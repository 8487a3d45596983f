namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>Shows the whole level, rotated so that gravity points down.</summary>
public sealed class zltxCameraController : Component
{
    /// <summary>Speed at which the room turns, in degrees per second. At a higher speed the walls would flicker.</summary>
    const float TurnSpeed = 180;

    /// <summary>Margin around the room, in cells.</summary>
    const float Margin = 0.3f;

    public Camera cam;

    public void SetTarget(Rect room)
    {
        Node.Position2D = room.Center;
        var longerSide = MathF.Max(room.Size.X, room.Size.Y);
        cam.HalfHeight = longerSide / 2 + Margin;
    }

    /// <summary>Returns the camera's angle for a direction of gravity. It is 0 for <see cref="Cell.Down"/>.</summary>
    public static float AngleFor(Cell gravity) => Angles.FromDirection(new(gravity.X, gravity.Y)) + 90;

    public Tween Turn(Cell gravity)
    {
        var angle = AngleFor(gravity);
        Node.StopTweens();
        var seconds = MathF.Abs(Angles.Difference(Node.LocalAngle, angle)) / TurnSpeed;
        return Node.TurnTo(angle, seconds).Ease(Ease.InOut);
    }
}
