namespace Whale.Jumps.TwoBalls;

/// <summary>An obstacle lets the next one come before it is reached, and counts when it is passed.</summary>
public sealed class sqtzObstacleController : Component
{
    /// <summary>How far the balls are from its middle when the next one comes, when it counts, and when it is out of sight.</summary>
    const float checkPos = 5, pointPos = -1.7f, Gone = 14;

    const float coinFrequency = 0.35f;

    /// <summary>How high above a gate the balls wait for who needs the hand.</summary>
    const float Highest = 2.3f, Lowest = 1.8f;

    /// <summary>From an angle up to this one they will be upright when they have fallen so far.</summary>
    const float Steepest = 75;

    static readonly Vector3[] coinPositions = [new(0, 0, 0), new(0, -2.5f, 0), new(0, -4.5f, 0)];

    bool isBelowCheckPos, wasGotPoint;

    public required sqtzObstacleManager Manager { get; init; }

    /// <summary>Whether they fit through it only when they are steep.</summary>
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
