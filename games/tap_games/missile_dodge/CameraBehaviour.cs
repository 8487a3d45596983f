namespace Whale.TapGames.MissileDodge;

/// <summary>
/// Launches missiles just outside the window while the plane flies. They come from the lower right and the upper left, where the joystick
/// doesn't hide them.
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
            var side = target.Node.LocalAngle < 180 ? 1 : -1;
            var above = VisibleArea.Window(World).Size.Y / 2 + 1;
            var position = target.Node.Position2D + side * new Vector2(Random.Range(8f, 10), -above - Random.Range(0f, 2));
            var missile = missilePrefab.Instantiate(Node, new(position, 0)).Get<MissileBehaviour>()!;
            missile.Chase(target);
            yield return Wait.Seconds(Random.Range(3f, 5f));
        }
    }
}
