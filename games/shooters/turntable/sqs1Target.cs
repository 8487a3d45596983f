namespace Whale.Shooters.Turntable;

/// <summary>A balloon that moves along the rim of the wheel. By design, it is twice as fast as the wheel.</summary>
public sealed class sqs1Target : Component
{
    /// <summary>Position on the rim at the start of the level, in degrees.</summary>
    public float sqsInitialAngle;

    sqs1TurntableController sqsTurntable = null!;

    protected override void OnCreate() => sqsTurntable = Node.GetInParents<sqs1TurntableController>()!;

    /// <summary>Keeps the balloon on the rim. The top of the balloon points outwards.</summary>
    protected override void OnUpdate()
    {
        // The balloon is the wheel's child, so the wheel carries it along. The wheel's angle is added once more to double the speed.
        var angle = sqsInitialAngle + sqsTurntable.Node.LocalAngle;
        Node.LocalPosition2D = Angles.Direction(angle) * sqsTurntable.sqsRadius;
        Node.LocalAngle = angle - 90;
    }

    public void sqsOnHit()
    {
        var picture = Node.GetInChildren<Picture>()!;
        Burst.ShowAt(World.SceneRoot, picture.Node.Position, BurstLook.Confetti, width: 6);
        Sound.Play(Sounds.Pop);
        Node.Destroy();
        World.Find<sqs1GameManager>()?.sqsOnTargetHit();
    }
}
