namespace Whale.Runners.SpeedTunnel;

/// <summary>Gives a model another colour from time to time. The colour changes smoothly.</summary>
public sealed class vx_ColorChanger : Component
{
    /// <summary>Seconds until the first change.</summary>
    const float FirstDelay = 1;

    /// <summary>Despite its name, this is the number of seconds between two changes.</summary>
    const float ColorRate = 3;

    public required Color[] ColorArray { get; init; }

    protected override void OnEnable() => Run(ChangeColor());

    IEnumerator<Wait> ChangeColor()
    {
        var model = Node.Get<Model>()!;
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            model.ColorTo(Random.Pick(ColorArray), seconds: 0.6f);
            yield return Wait.Seconds(ColorRate);
        }
    }
}
