namespace Whale.TapGames.MissileDodge;

/// <summary>
/// Launches missiles just outside the window while the plane flies. They come from the lower right and the upper left, where the joystick
/// doesn't hide them. In spite of its name, this component doesn't move the camera: <see cref="CameraFollower"/> does.
/// </summary>
public sealed class CameraBehaviour : Component
{
    public PlaneBehaviour target;
    public Template missilePrefab;

    public void Begin() => Run(LaunchMissiles());

    public void Clear()
    {
        StopCoroutines();
        foreach (var missile in Node.Children) missile.Destroy();
    }

    IEnumerator<Wait> LaunchMissiles()
    {
        while (target.IsPlaying)
        {
            var missile = missilePrefab.Instantiate(Node, new(LaunchPosition(), 0)).Get<MissileBehaviour>()!;
            missile.Chase(target);
            yield return Wait.Seconds(Random.Range(3f, 5f));
        }
    }

    /// <summary>Returns a random position outside the window, behind the plane.</summary>
    Vector2 LaunchPosition()
    {
        var distanceToEdge = VisibleArea.Window(World).Size.Y / 2 + 1;
        var offsetToLowerRight = new Vector2(Random.Range(8f, 10), -distanceToEdge - Random.Range(0f, 2));
        // The plane flies up at 0 degrees, and to the left at 90.
        var flightDirection = Angles.Direction(target.Node.LocalAngle + 90);
        var isLowerRightBehind = Vector2.Dot(offsetToLowerRight, flightDirection) < 0;
        return target.Node.Position2D + (isLowerRightBehind ? offsetToLowerRight : -offsetToLowerRight);
    }
}
