namespace Whale.Jumps.TwoBalls;

/// <summary>
/// An obstacle. The next one is added when the balls approach this one, and the child gets a point when they have passed it.
/// </summary>
public sealed class sqtzObstacleController : Component
{
    /// <summary>Heights above an obstacle where the balls trigger the next one and score.</summary>
    const float checkPos = 5, pointPos = -1.7f, Gone = 14;

    const float coinFrequency = 0.35f;

    /// <summary>Heights above a gate between which the balls wait for the child.</summary>
    const float Highest = 2.3f, Lowest = 1.8f;

    /// <summary>Largest angle of the rod before a narrow gate, in degrees from horizontal.</summary>
    const float Steepest = 75;

    static readonly Vector3[] coinPositions = [new(0, 0, 0), new(0, -2.5f, 0), new(0, -4.5f, 0)];

    bool isBelowCheckPos, wasGotPoint;

    public required sqtzObstacleManager Manager { get; init; }

    /// <summary>Whether the balls fit through only if the rod between them is steep.</summary>
    public required bool IsNarrowGate { get; init; }

    protected override void OnUpdate()
    {
        var balls = Manager.player;
        var height = balls.Node.Position.Y - Node.Position.Y;
        if (IsNarrowGate && height is > Lowest and < Highest && balls.Speed < 0 && balls.Angle % 180 > Steepest && balls.CanPush)
            balls.isWaiting = World.Find<sqtzGameManager>()!.Guide(balls);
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
