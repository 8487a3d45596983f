namespace Whale.PlacementPuzzles.GravityTiles;

/// <summary>
/// Shows the whole room, rotated so that gravity points down. The mouse wheel enlarges the view, which then follows the character.
/// </summary>
public sealed class zltxCameraController : Component
{
    /// <summary>Speed at which the room turns, in degrees per second. At a higher speed the walls would flicker.</summary>
    const float TurnSpeed = 180;

    /// <summary>Margin around the room, in cells.</summary>
    const float Margin = 0.3f;

    /// <summary>Each notch of the mouse wheel changes half of the visible height by this many cells.</summary>
    const float CellsPerNotch = 0.5f;

    /// <summary>
    /// Rate at which the view approaches the <see cref="chosenZoom"/>, per second. At a higher rate, the walls would flicker if the child
    /// turned the mouse wheel back and forth.
    /// </summary>
    const float ZoomRate = 2;

    /// <summary>
    /// Half of the visible height in the most enlarged view, in cells. At a lower value, the walls would flicker when the character falls.
    /// </summary>
    public float minZoom = 3;

    public Camera cam;

    /// <summary>The object that an enlarged view follows, or null if the view stays where it is.</summary>
    Node? playerTarget;

    Vector2 centerTarget;

    /// <summary>Half of the visible height when the whole room is visible, in cells. There is no limit until the first level begins.</summary>
    float maxZoom = float.MaxValue;

    /// <summary>Half of the visible height that the child has chosen with the mouse wheel, in cells.</summary>
    float chosenZoom;

    protected override void OnStart() => chosenZoom = cam.HalfHeight;

    /// <summary>Shows a whole room.</summary>
    /// <param name="player">The object that an enlarged view follows, or null if the view stays where it is.</param>
    public void SetTarget(Rect room, Node? player)
    {
        playerTarget = player;
        centerTarget = room.Center;
        Node.Position2D = centerTarget;
        var longerSide = MathF.Max(room.Size.X, room.Size.Y);
        maxZoom = longerSide / 2 + Margin;
        chosenZoom = maxZoom;
        cam.HalfHeight = maxZoom;
    }

    protected override void OnLateUpdate()
    {
        var nextZoom = MathF.Max(chosenZoom - Input.Wheel * CellsPerNotch, minZoom);
        // The upper limit comes last, because for a small room from the editor it is below minZoom. Such a room is always shown whole.
        chosenZoom = MathF.Min(nextZoom, maxZoom);
        cam.HalfHeight = float.Lerp(cam.HalfHeight, chosenZoom, Smoothing.Fraction(ZoomRate, Time.Delta));

        // An enlarged view doesn't leave the room. If the whole room is visible, the view stays in its centre.
        var maxOffset = new Vector2(maxZoom - cam.HalfHeight);
        var target = playerTarget ? playerTarget.Position2D : Node.Position2D;
        Node.Position2D = Vector2.Clamp(target, centerTarget - maxOffset, centerTarget + maxOffset);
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
