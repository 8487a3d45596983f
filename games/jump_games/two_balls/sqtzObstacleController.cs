namespace Whale.Jumps.TwoBalls;

/// <summary>
/// An obstacle. The next one is added when the balls approach this one, and the child gets a point when they have passed it.
/// </summary>
public sealed class sqtzObstacleController : Component
{
    /// <summary>The obstacle is removed when the balls are this far below it.</summary>
    const float RemovalDistance = 14;

    /// <summary>When the balls wait for a tap above a narrow gate, they are at most this far from the gate.</summary>
    const float MaxWaitingHeight = 2.3f;

    /// <summary>When the balls wait for a tap above a narrow gate, they are at least this far from the gate.</summary>
    const float MinWaitingHeight = 1.8f;

    /// <summary>Positions relative to the obstacle.</summary>
    static readonly Vector3[] coinPositions = [new(0, 0, 0), new(0, -2.5f, 0), new(0, -4.5f, 0)];

    bool isBelowCheckPos, wasGotPoint;

    public required sqtzObstacleManager Manager { get; init; }

    /// <summary>Whether this is a gate that is too narrow for the balls when they are side by side.</summary>
    public required bool IsNarrowGate { get; init; }

    sqtzGameManager Game => World.Find<sqtzGameManager>()!;

    protected override void OnUpdate()
    {
        var balls = Manager.player;
        var heightAboveObstacle = balls.Node.Position.Y - Node.Position.Y;
        if (IsNarrowGate && NeedTap(balls, heightAboveObstacle))
        {
            // Until the child has learned when to tap, the guide hand appears and the balls wait. The tap lets them go on.
            Game.ShowGuideHand(balls);
            balls.isWaiting = Game.IsGuided;
        }
        if (heightAboveObstacle < Manager.checkPos && !isBelowCheckPos)
        {
            isBelowCheckPos = true;
            Manager.SpawnBelow(Node.Position.Y);
            AddCoins();
        }
        if (heightAboveObstacle < Manager.pointPos && !wasGotPoint)
        {
            wasGotPoint = true;
            ScoreManager.Instance!.AddScore(1);
            Sound.Play(Sounds.Right);
        }
        if (heightAboveObstacle < -RemovalDistance) Node.Destroy();
    }

    /// <summary>Whether the balls are about to hit the gate, and a tap can still prevent that.</summary>
    static bool NeedTap(sqtzPlayerController balls, float heightAboveGate)
    {
        var isCloseAbove = heightAboveGate is > MinWaitingHeight and < MaxWaitingHeight;
        var isFalling = balls.Speed < 0;
        // While the balls wait, they rotate to the angle that fits after a tap. This may change WillHitGate, but they still need the tap.
        var isTapNeeded = balls.isWaiting || balls.WillHitGate;
        return isCloseAbove && isFalling && isTapNeeded && balls.CanPush;
    }

    /// <summary>Adds coins in and below the gap of this obstacle.</summary>
    void AddCoins()
    {
        foreach (var position in coinPositions)
        {
            if (Random.Chance(Game.coinFrequency)) Props.Coin.Instantiate(Node, position);
        }
    }
}
