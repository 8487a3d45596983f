namespace Whale.Shooters.Turntable;

/// <summary>The wheel, which rotates with the balloons on its rim. An <see cref="sqs1Bullet"/> disappears when it hits the wheel.</summary>
public sealed class sqs1TurntableController : Component
{
    /// <summary>At most this many balloons pass the gun within a second, because more would flash.</summary>
    const int sqsMaxBalloonsPerSecond = 6;

    /// <summary>Radius of the wheel. The balloons are on its rim. Above 3.6, they wouldn't fit on the screen.</summary>
    public float sqsRadius = 3;

    /// <summary>Templates of the balloons.</summary>
    public required Template[] sqsTargets;

    /// <summary>Speed in this level when only few balloons are left, in degrees per second.</summary>
    float sqsLevelSpeed;

    /// <summary>Degrees per second. While there are many balloons, the wheel is slower, so that they don't flash.</summary>
    public float sqsCurrentRotationSpeed => MathF.Min(sqsLevelSpeed, GetSafeSpeed());

    protected override void OnCreate()
    {
        const float outline = 0.1f; // outside the rim
        Node.AddPicture(Props.Wheel, 2 * sqsRadius + 2 * outline);
        Node.Add(new CircleCollider { Radius = sqsRadius, IsTrigger = true });
    }

    public void sqsStartLevel(int targetCount, float rotationSpeed)
    {
        sqsStopLevel();
        sqsLevelSpeed = rotationSpeed;
        for (var i = 0; i < targetCount; i++)
        {
            var target = Random.Pick(sqsTargets).Instantiate(Node).Get<sqs1Target>()!;
            target.sqsInitialAngle = i * 360f / targetCount;
        }
    }

    public void sqsStopLevel()
    {
        sqsLevelSpeed = 0;
        foreach (var target in Node.Children) target.Destroy();
    }

    protected override void OnUpdate() => Node.LocalAngle += sqsCurrentRotationSpeed * Time.Delta;

    /// <summary>Returns the highest speed at which no seventh balloon passes the gun within a second.</summary>
    float GetSafeSpeed()
    {
        // The balloons are in the order of their angles.
        var angles = Node.GetAllInChildren<sqs1Target>().ConvertAll(balloon => balloon.sqsInitialAngle);
        var smallestAngle = float.PositiveInfinity;
        for (var first = 0; first < angles.Count; first++)
        {
            // If there are fewer than seven balloons, the seventh to pass is one that has passed before.
            var (turns, seventh) = Math.DivRem(first + sqsMaxBalloonsPerSecond, angles.Count);
            var angleBetween = turns * 360 + angles[seventh] - angles[first];
            smallestAngle = MathF.Min(smallestAngle, angleBetween);
        }
        return smallestAngle / 2; // The balloons are twice as fast as the wheel.
    }
}
