namespace Whale.Jumps.TwoBalls;

/// <summary>
/// An obstacle. The next one is added when the balls approach this one, and the child gets a point when they have passed it.
/// </summary>
public sealed class sqtzObstacleController : Component
{
    /// <summary>The next obstacle is added when the balls are this far above the current one.</summary>
    const float checkPos = 5;

    /// <summary>
    /// Vertical position of the balls, relative to the obstacle, when the child gets a point. Negative means below the obstacle.
    /// </summary>
    const float pointPos = -1.7f;

    /// <summary>The obstacle is removed when the balls are this far below it.</summary>
    const float Gone = 14;

    const float coinFrequency = 0.35f;

    /// <summary>When the balls wait for a tap above a narrow gate, they are at most this far from the gate.</summary>
    const float Highest = 2.3f;

    /// <summary>When the balls wait for a tap above a narrow gate, they are at least this far from the gate.</summary>
    const float Lowest = 1.8f;

    /// <summary>Largest angle of the rod before a narrow gate, in degrees from horizontal.</summary>
    const float Steepest = 75;

    static readonly Vector3[] coinPositions = [new(0, 0, 0), new(0, -2.5f, 0), new(0, -4.5f, 0)];

    bool isBelowCheckPos, wasGotPoint;

    public required sqtzObstacleManager Manager { get; init; }

    /// <summary>Whether this is a gate that is too narrow for the balls when they are side by side.</summary>
    public required bool IsNarrowGate { get; init; }

    protected override void OnUpdate()
    {
        var balls = Manager.player;
        var height = balls.Node.Position.Y - Node.Position.Y;
        if (IsNarrowGate && height is > Lowest and < Highest && balls.Speed < 0 && balls.Angle % 180 > Steepest && balls.CanPush)
            balls.isWaiting = World.Find<sqtzGameManager>()!.ShowGuideHand(balls);
        if (height < checkPos && !isBelowCheckPos)
        {
            isBelowCheckPos = true;
            Manager.SpawnBelow(Node.Position.Y);
            foreach (var position in coinPositions)
                if (Random.Chance(coinFrequency)) Props.Coin.Instantiate(Node, position);
        }
        if (height < pointPos && !wasGotPoint)
        {
            wasGotPoint = true;
            ScoreManager.Instance!.AddScore(1);
            Sound.Play(Sounds.Right);
        }
        if (height < -Gone) Node.Destroy();
    }
}
