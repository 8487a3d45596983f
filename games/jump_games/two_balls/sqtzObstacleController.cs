namespace Whale.Jumps.TwoBalls;

/// <summary>
/// An obstacle. The next one is added when the balls approach this one, and the child gets a point when they have passed it.
/// </summary>
public sealed class sqtzObstacleController : Component
{
    /// <summary>
    /// Height of the balls above this obstacle when the next obstacle is added, and when the child gets a point. This obstacle is removed
    /// when the balls are <c>Gone</c> units below it.
    /// </summary>
    const float checkPos = 5, pointPos = -1.7f, Gone = 14;

    const float coinFrequency = 0.35f;

    /// <summary>The balls wait for the child to follow the guide hand while they are between these two heights above a gate.</summary>
    const float Highest = 2.3f, Lowest = 1.8f;

    /// <summary>
    /// Largest angle of the rod from horizontal just above a narrow gate, in degrees. If the rod has rotated further, it won't fit through,
    /// and the balls wait for a tap.
    /// </summary>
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
