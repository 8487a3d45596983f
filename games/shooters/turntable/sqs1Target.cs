namespace Whale.Shooters.Turntable;

/// <summary>Travels round on the rim of the turning wheel that carries it, and so twice as fast as the wheel.</summary>
public sealed class sqs1Target : Component
{
    /// <summary>Where on the rim it began.</summary>
    public float sqsInitialAngle;

    sqs1TurntableController sqsTurntable = null!;

    protected override void OnCreate() => sqsTurntable = Node.GetInParents<sqs1TurntableController>()!;

    /// <summary>Its head points away from the middle.</summary>
    protected override void OnUpdate()
    {
        var angle = sqsInitialAngle + sqsTurntable.Node.Angle;
        Node.LocalPosition2D = Angles.Direction(angle) * sqs1TurntableController.sqsRadius;
        Node.Angle = angle - 90;
    }

    public void sqsOnHit()
    {
        Burst.At(World.SceneRoot, Node.GetInChildren<Picture>()!.Node.Position, BurstLook.Confetti, width: 6);
        Sound.Play(Sounds.Pop);
        Node.Destroy();
        World.Find<sqs1GameManager>()?.sqsOnTargetHit();
    }
}
