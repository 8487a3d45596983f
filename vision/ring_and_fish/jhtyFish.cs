namespace Whale.Vision.RingAndFish;

/// <summary>Swims to and fro until the ring catches it.</summary>
public sealed class jhtyFish : Component
{
    /// <summary>Points a second.</summary>
    public float minSpeed = 50, maxSpeed = 200;

    /// <summary>Where it turns round.</summary>
    public float leftBoundary = -1000, rightBoundary = 1000;

    float velocity;

    protected override void OnStart() => Swim(Random.Range(minSpeed, maxSpeed) * (Random.Chance(0.5f) ? 1 : -1));

    protected override void OnUpdate()
    {
        Node.LocalPosition2D += new Vector2(velocity * Time.Delta, 0);
        var x = Node.LocalPosition.X;
        if (velocity < 0 && x <= leftBoundary || velocity > 0 && x >= rightBoundary) Swim(-velocity);
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<jhtyCircleController>() is null) return;
        Node.Burst(look: BurstLook.Bubbles);
        jhtyGameManager.Instance?.AddScore(1);
        Node.Destroy();
    }

    /// <summary>Its picture looks to the left.</summary>
    void Swim(float velocity)
    {
        this.velocity = velocity;
        foreach (var picture in Node.GetAll<Picture>()) picture.IsMirrored = velocity > 0;
    }
}
