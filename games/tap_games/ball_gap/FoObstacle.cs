namespace Whale.TapGames.BallGap;

/// <summary>A caterpillar that moves up and down, and gets longer with each goal. Its tail is always off-screen.</summary>
public sealed class FoObstacle : Component
{
    /// <summary>Units by which each goal makes the caterpillar longer.</summary>
    const float GrowthPerGoal = 0.1f;

    /// <summary>The caterpillar stops growing when it is this many units longer than at the start.</summary>
    const float MaxGrowth = 0.6f;

    /// <summary>Units per second.</summary>
    const float GrowthSpeed = 0.3f;

    public FoGameManager game;

    /// <summary>Whether the caterpillar is moving up at the moment. Otherwise, it is moving down.</summary>
    public required bool moveUp;

    /// <summary>Initial y position of the caterpillar's middle.</summary>
    float start;

    /// <summary>Units by which the caterpillar is longer than at the start.</summary>
    float growth;

    /// <summary>Vertical offset from the initial position, in units.</summary>
    public float offset { get; private set; }

    // Both caterpillars move alike, so the game has these values.
    public float moveSpeed => game.obstacleSpeed;
    public float movementRange => game.obstacleMovementRange;

    protected override void OnStart() => start = Node.Position2D.Y;

    protected override void OnUpdate()
    {
        Move();
        Grow();
        // Growing only moves the caterpillar towards the middle of the screen. It looks longer, because its tail is off-screen.
        var hangsFromTop = start > 0;
        var growthOffset = hangsFromTop ? -growth : growth;
        var y = start + offset + growthOffset;
        Node.Position2D = Node.Position2D with { Y = y };
    }

    void Move()
    {
        offset += (moveUp ? moveSpeed : -moveSpeed) * Time.Delta;
        if (MathF.Abs(offset) < movementRange) return;
        offset = Math.Clamp(offset, -movementRange, movementRange);
        moveUp = offset < 0;
    }

    void Grow()
    {
        var finalGrowth = MathF.Min(game.score * GrowthPerGoal, MaxGrowth);
        growth = MathF.Min(growth + GrowthSpeed * Time.Delta, finalGrowth);
    }

    public void Laugh() => Node.FindChild("Face")!.PunchScale(1.3f);
}
