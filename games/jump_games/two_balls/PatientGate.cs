namespace Whale.Jumps.TwoBalls;

/// <summary>Lets the balls wait above it as long as they lie too flat to get through, while a hand shows that a tap throws them up.</summary>
sealed class PatientGate : Component
{
    /// <summary>How high above it they wait.</summary>
    const float Highest = 2.3f, Lowest = 1.8f;

    /// <summary>From an angle up to this one they will be upright when they have fallen so far.</summary>
    const float Steepest = 75;

    /// <summary>For so many seconds. Then they fall.</summary>
    public required float Patience { get; init; }

    public required sqtzPlayerController Balls { get; init; }
    public required sqtzObstacleManager Manager { get; init; }

    bool IsTooFlat => Balls.Speed < 0 && Balls.Angle % 180 > Steepest && Balls.Node.Position.Y - Node.Position.Y is > Lowest and < Highest;

    protected override void OnStart() => Run(Help());

    IEnumerator<Wait> Help()
    {
        yield return Wait.While(() => !IsTooFlat);
        if (Manager.Lessons == 0) yield break;
        Manager.Lessons--;
        for (var left = Patience; left > 0;)
        {
            yield return Wait.While(() => !IsTooFlat);
            Balls.isWaiting = true;
            var hand = World.Find<Game>()!.PointAt(Balls);
            for (; Balls.isWaiting && left > 0; left -= Time.Delta) yield return Wait.NextFrame;
            Balls.isWaiting = false;
            hand.Destroy();
        }
    }
}
