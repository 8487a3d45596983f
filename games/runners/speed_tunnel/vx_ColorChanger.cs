namespace Whale.Runners.SpeedTunnel;

/// <summary>Gives a part of an obstacle another colour from time to time. The colour changes smoothly.</summary>
public sealed class vx_ColorChanger : Component
{
    /// <summary>Seconds until the first change.</summary>
    const float FirstDelay = 1;

    public required Color[] ColorArray { get; init; }

    protected override void OnEnable() => Run(ChangeColor());

    IEnumerator<Wait> ChangeColor()
    {
        var model = Node.Get<Model>()!;
        var obstacles = Node.GetInParents<vx_ObstacleRoot>()!.obstacles;
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            model.ColorTo(Random.Pick(ColorArray), seconds: 0.6f);
            yield return Wait.Seconds(obstacles.ColorRate);
        }
    }
}
