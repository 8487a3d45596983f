namespace Whale.Dichoptic.SwingingCannon;

/// <summary>
/// A monster that flies to the left or to the right, and bobs up and down on its way. It is disabled once it has been hit.
/// </summary>
public sealed class MaMonsterController : Component
{
    /// <summary>Number of times that a monster blinks after it has been hit.</summary>
    const int BlinkCount = 3;

    /// <summary>Seconds for which a blinking monster is hidden, and then visible again.</summary>
    const float BlinkSeconds = 0.1f;

    /// <summary>
    /// Seconds after a hit for which the monster still stops balls, so that a second ball that arrives with the first one doesn't fly on.
    /// </summary>
    const float SolidSeconds = 0.1f;

    /// <summary>Monsters this far from the middle of the screen are always outside the window, so they are destroyed.</summary>
    static readonly Vector2 MaxDistance = new(12.5f, 9.5f);

    /// <summary>Average speed of a monster, in units per second.</summary>
    public float baseSpeed = 2;

    /// <summary>Maximum difference between a monster's speed and the average.</summary>
    public float speedVariation = 1;

    float speed;

    /// <summary>Maximum vertical speed while the monster bobs up and down.</summary>
    float sinAmplitude;

    /// <summary>Angular frequency at which the monster bobs up and down, in radians per second.</summary>
    float sinFrequency;

    /// <summary>Seconds since the monster began to fly.</summary>
    float time;

    /// <summary>Grows with the score. <see cref="MaGameManager"/> sets it for each monster.</summary>
    public float speedMultiplier { get; set; } = 1;

    /// <summary>1 to the right, -1 to the left.</summary>
    public int directionX { get; set; } = 1;

    /// <summary>Whether the monster stays where it is until it is hit.</summary>
    public bool isWaiting { get; set; }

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
        var velocity = new Vector2(directionX * speed, sinAmplitude * MathF.Sin(time * sinFrequency));
        Node.Position2D += velocity * Time.Delta;

        var distance = Vector2.Abs(Node.Position2D);
        if (distance.X > MaxDistance.X || distance.Y > MaxDistance.Y) Node.Destroy();
    }

    /// <summary>Stops the monster, which blinks and then disappears.</summary>
    public void Vanish()
    {
        IsEnabled = false;
        // Coroutines and delayed calls continue even though the component is disabled.
        After(SolidSeconds, DisableCollider);
        Run(Blink());
    }

    void DisableCollider() => Node.Get<Collider>()!.IsEnabled = false;

    IEnumerator<Wait> Blink()
    {
        var picture = Node.Get<Picture>()!;
        for (var i = 0; i < BlinkCount; i++)
        {
            picture.IsEnabled = false;
            yield return Wait.Seconds(BlinkSeconds);
            picture.IsEnabled = true;
            yield return Wait.Seconds(BlinkSeconds);
        }
        Node.Destroy();
    }
}
