namespace Whale.PlacementPuzzles.Seesaw;

/// <summary>Moves an animal gently up and down.</summary>
public sealed class KsAnimalController : Component
{
    /// <summary>Whether the animal moves up and down.</summary>
    public bool useIdleAnimation = true;

    /// <summary>Speed of the up-and-down movement, in radians per second.</summary>
    public float idleAnimationSpeed = 0.5f;

    /// <summary>Largest distance from the resting position, in units.</summary>
    public float idleAnimationAmount = 0.08f;

    /// <summary>The button for this kind of animal.</summary>
    public Button button;

    Vector2 initialPosition;
    float animationTime;

    protected override void OnStart()
    {
        initialPosition = Node.LocalPosition2D;
        animationTime = Random.Range(0, MathF.Tau);
    }

    /// <summary>Shows a child who taps the animal itself that the answer is given on the button.</summary>
    protected override void OnPointerPress()
    {
        Sound.Play(Sounds.Tick);
        button.PunchScale();
    }

    protected override void OnUpdate()
    {
        if (!useIdleAnimation) return;
        animationTime += Time.Delta * idleAnimationSpeed;
        Node.LocalPosition2D = initialPosition + new Vector2(0, MathF.Sin(animationTime) * idleAnimationAmount);
    }
}
