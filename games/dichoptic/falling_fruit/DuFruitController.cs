namespace Whale.Dichoptic.FallingFruit;

/// <summary>A fruit that falls until it meets the bowl. It gets faster for the first few seconds.</summary>
public sealed class DuFruitController : Component
{
    /// <summary>Seconds until the fruit has reached its highest speed.</summary>
    const float ACCELERATION_TIME = 3;

    /// <summary>Exponent of the acceleration. Because it is above 1, the fruit accelerates slowly at first, and then more and more.</summary>
    const float SPEED_CURVE_POWER = 1.5f;

    /// <summary>The highest speed, as a multiple of the speed at the start.</summary>
    const float MAX_SPEED_MULTIPLIER = 2.5f;

    /// <summary>Average of the first and the highest speed, as a multiple of the speed at the start.</summary>
    public const float AverageSpeedFactor = (1 + MAX_SPEED_MULTIPLIER) / 2;

    /// <summary>Converts a speed to screen points per second. It doesn't make the fruit faster.</summary>
    const float SPEED_MULTIPLIER = 100;

    /// <summary>Index in <see cref="Fruit.Kinds"/>.</summary>
    public int fruitIndex;

    /// <summary>Speed at the start, in hundreds of screen points per second.</summary>
    public float initialSpeed;

    /// <summary>Whether the fruit stays where it is, and only reacts to taps.</summary>
    public bool IsHanging { get; set; }

    /// <summary>Seconds since the fruit began to fall.</summary>
    float lifeTime;

    protected override void OnUpdate()
    {
        if (IsHanging) return;
        lifeTime += Time.Delta;
        var accelerationProgress = MathF.Pow(MathF.Min(lifeTime / ACCELERATION_TIME, 1), SPEED_CURVE_POWER);
        var speed = initialSpeed * float.Lerp(1, MAX_SPEED_MULTIPLIER, accelerationProgress);
        Node.LocalPosition2D -= new Vector2(0, speed * SPEED_MULTIPLIER * Time.Delta);
    }

    /// <summary>Makes the buttons bounce, to show that the child has to tap them instead of the fruit.</summary>
    protected override void OnPointerPress() => Node.GetInParents<DuFruitSpawner>()?.FruitTapped.Raise();

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<DuCenterArea>() is { } bowl) Node.GetInParents<DuFruitSpawner>()?.Judge(this, bowl);
    }
}
