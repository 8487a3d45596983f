namespace Whale.Shooters.Turntable;

/// <summary>A balloon on the rim of the wheel. It circles the wheel's centre twice as fast as the wheel rotates.</summary>
public sealed class sqs1Target : Component
{
    /// <summary>Position on the rim at the start of the level, in degrees.</summary>
    public float sqsInitialAngle;

    sqs1TurntableController sqsTurntable = null!;

    protected override void OnCreate() => sqsTurntable = Node.GetInParents<sqs1TurntableController>()!;

    /// <summary>Keeps the balloon on the rim. The top of the balloon points outwards.</summary>
    protected override void OnUpdate()
    {
        // The balloon rotates with the wheel anyway, because it is the wheel's child. Adding the wheel's angle again doubles its speed.
        var angle = sqsInitialAngle + sqsTurntable.Node.LocalAngle;
        Node.LocalPosition2D = Angles.Direction(angle) * sqs1TurntableController.sqsRadius;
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
