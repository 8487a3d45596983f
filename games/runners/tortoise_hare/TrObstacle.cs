namespace Whale.Runners.TortoiseHare;

/// <summary>
/// An obstacle that moves along one of the three lanes. It gives a point when it has passed the tortoise, except in the lowest lane.
/// </summary>
public sealed class TrObstacle : Component
{
    public const string NodeTag = "zhangai";

    public TrGameManager game;

    bool hasScored;

    /// <summary>Only the bottom lane is below the middle of the screen, where y is 0.</summary>
    bool IsInBottomLane => Node.Position.Y <= 0;

    protected override void OnUpdate()
    {
        Node.Position2D -= new Vector2(game.obstacleSpawner.moveSpeed * game.RaceDeltaSeconds, 0);
        var hasPassed = Node.Position.X < game.currentTurtle.Node.Position.X;
        if (hasPassed && !IsInBottomLane && !hasScored) Score();
        if (Node.Position.X < TrScreenAdapter.AdaptedBoundaryLeft) Node.Destroy();
    }

    void Score()
    {
        hasScored = true;
        Node.Get<CircleCollider>()!.IsEnabled = false; // a passed obstacle can't hit the tortoise
        game.AddScore();
    }
}
