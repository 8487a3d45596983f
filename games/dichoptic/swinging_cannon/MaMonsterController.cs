namespace Whale.Dichoptic.SwingingCannon;

/// <summary>
/// A monster that flies to the left or to the right, and bobs up and down on its way. It is disabled once it has been hit.
/// </summary>
public sealed class MaMonsterController : Component
{
    const int Blinks = 3;
    const float BlinkSeconds = 0.1f;

    /// <summary>Monsters this far from the middle of the screen are always outside the window, so they are destroyed.</summary>
    static readonly Vector2 Edge = new(12.5f, 9.5f);

    /// <summary>Average speed of a monster, and its maximum deviation, in units per second.</summary>
    public float baseSpeed = 2, speedVariation = 1;

    public float speedMultiplier = 1;

    /// <summary>1 to the right, -1 to the left.</summary>
    public int directionX = 1;

    /// <summary>Whether the monster stays where it is until it is hit.</summary>
    public bool isWaiting;

    float speed, sinAmplitude, sinFrequency;
    float time;

    protected override void OnStart()
    {
        speed = (baseSpeed + Random.Range(-speedVariation, speedVariation)) * speedMultiplier;
        sinAmplitude = Random.Range(0.5f, 1.5f);
        sinFrequency = Random.Range(0.8f, 1.5f);
        Node.UniformScale = 0;
        this.ScaleTo(1, 0.3f).Ease(Ease.OutBack);
    }

    protected override void OnUpdate()
    {
        if (isWaiting) return;
        time += Time.Delta;
        Node.Position2D += new Vector2(directionX * speed, sinAmplitude * MathF.Sin(time * sinFrequency)) * Time.Delta;
        var position = Vector2.Abs(Node.Position2D);
        if (position.X > Edge.X || position.Y > Edge.Y) Node.Destroy();
    }

    /// <summary>Stops the monster, which blinks and then disappears.</summary>
    public void Vanish()
    {
        IsEnabled = false;
        Run(Blink());
    }

    IEnumerator<Wait> Blink()
    {
        var look = Node.Get<Picture>()!;
        for (var i = 0; i < Blinks; i++)
        {
            look.IsEnabled = false;
            yield return Wait.Seconds(BlinkSeconds);
            // Disable the collider only now, so that the monster still stops a ball that hits it right after the first one.
            Node.Get<Collider>()!.IsEnabled = false;
            look.IsEnabled = true;
            yield return Wait.Seconds(BlinkSeconds);
        }
        Node.Destroy();
    }
}
