namespace Whale.Shooters.Turntable;

/// <summary>The wheel, which rotates with the balloons on its rim. An <see cref="sqs1Bullet"/> disappears when it hits the wheel.</summary>
public sealed class sqs1TurntableController : Component
{
    /// <summary>Distance between the centre of the wheel and the balloons.</summary>
    public const float sqsRadius = 3;

    /// <summary>Templates of the balloons.</summary>
    public required Template[] sqsTargets;

    /// <summary>Degrees per second.</summary>
    float sqsCurrentRotationSpeed;

    public void sqsStartLevel(int targetCount, float rotationSpeed)
    {
        sqsStopLevel();
        sqsCurrentRotationSpeed = rotationSpeed;
        for (var i = 0; i < targetCount; i++)
        {
            var target = Random.Pick(sqsTargets).Instantiate(Node).Get<sqs1Target>()!;
            target.sqsInitialAngle = i * 360f / targetCount;
        }
    }

    public void sqsStopLevel()
    {
        sqsCurrentRotationSpeed = 0;
        foreach (var target in Node.Children) target.Destroy();
    }

    protected override void OnUpdate() => Node.LocalAngle += sqsCurrentRotationSpeed * Time.Delta;
}
