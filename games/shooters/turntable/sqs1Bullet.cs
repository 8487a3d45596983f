namespace Whale.Shooters.Turntable;

/// <summary>A ball from the toy gun. It flies to the left until it hits a balloon or the wheel.</summary>
public sealed class sqs1Bullet : Component
{
    /// <summary>Units per second. Below 7, the last ball of a level wouldn't reach a balloon before the round ends.</summary>
    public float sqsSpeed = 22;

    /// <summary>Seconds until a ball that hits nothing is removed.</summary>
    public float sqsLifeTime = 5;

    protected override void OnStart() => Node.DestroyAfter(sqsLifeTime);
    protected override void OnUpdate() => Node.Position2D -= new Vector2(sqsSpeed * Time.Delta, 0);

    protected override void OnContactStart(Contact contact)
    {
        if (contact.OtherNode.Get<sqs1Target>() is { } target) target.sqsOnHit();
        else if (contact.OtherNode.Get<sqs1TurntableController>() != null) ShowImpact();
        else return;
        Node.Destroy();
    }

    void ShowImpact()
    {
        Burst.ShowAt(World.SceneRoot, Node.Position, BurstLook.Puff, width: 2);
        Sound.Play(Sounds.Place);
    }
}
