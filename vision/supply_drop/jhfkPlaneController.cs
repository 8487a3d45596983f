using Whale.Vision.RedBlue;

namespace Whale.Vision.SupplyDrop;

/// <summary>Lets a red and a blue plane swing apart and together, and drops a box each time the child taps.</summary>
public sealed class jhfkPlaneController : Component
{
    public required Picture redPlane, bluePlane;

    /// <summary>How far each plane swings from the middle, in units.</summary>
    public float separationDistance = 1;

    /// <summary>Radians a second of the swing.</summary>
    public float animationSpeed = 2;

    public required Template supplyBoxTemplate;
    public required Node spawnPoint;

    /// <summary>Units a second.</summary>
    public Vector2 throwVelocity = new(5, 0);

    bool isAnimating;
    float animationTime;

    public void StartPlaneAnimation() => (isAnimating, animationTime) = (true, 0);

    public void StopPlaneAnimation()
    {
        isAnimating = false;
        Pair.Part(redPlane, bluePlane, 0);
    }

    protected override void OnUpdate()
    {
        if (!isAnimating) return;
        animationTime += Time.Delta * animationSpeed;
        Pair.Part(redPlane, bluePlane, MathF.Sin(animationTime) * separationDistance);
        if (Input.WasPointerPressed) Drop();
    }

    void Drop()
    {
        var box = supplyBoxTemplate.Make(World.SceneRoot, spawnPoint.Position);
        box.Get<Body2D>()!.Velocity = throwVelocity;
    }
}
