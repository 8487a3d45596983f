namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Moves an animal up and down a little.</summary>
public sealed class KsAnimalController : Component
{
    /// <summary>Radians of the movement per second.</summary>
    public float idleAnimationSpeed = 0.5f;

    public float idleAnimationAmount = 0.08f;

    Vector2 initialPosition;
    float animationTime;

    protected override void OnStart()
    {
        initialPosition = Node.LocalPosition2D;
        animationTime = Random.Range(0, MathF.Tau);
    }

    protected override void OnUpdate()
    {
        animationTime += Time.Delta * idleAnimationSpeed;
        Node.LocalPosition2D = initialPosition + new Vector2(0, MathF.Sin(animationTime) * idleAnimationAmount);
    }
}
