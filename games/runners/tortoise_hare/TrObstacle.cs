using System.Numerics;

namespace Whale.Runners.TortoiseHare;

/// <summary>Comes along its lane. In an upper lane it is worth a point when it has passed the tortoise.</summary>
public sealed class TrObstacle : Component
{
    public float moveSpeed = 5;

    public required TrObstacleSpawner spawner;

    bool hasScored;

    static TrGameManager Game => TrGameManager.Instance!;

    protected override void OnEnable() => SetScored(false);

    protected override void OnUpdate()
    {
        if (Game.currentState != GameState.Playing) return;
        Node.Position2D -= new Vector2(moveSpeed * Time.Delta, 0);
        if (!hasScored && Node.Position.Y > 0 && Node.Position.X < Game.currentTurtle.Node.Position.X)
        {
            SetScored(true);
            Game.AddScore();
        }
        if (Node.Position.X < TrScreenAdapter.AdaptedBoundaryLeft) spawner.ReturnObstacle(Node);
    }

    /// <summary>What has brought its point does no harm any more.</summary>
    void SetScored(bool isScored)
    {
        hasScored = isScored;
        Node.Get<CircleCollider>()!.IsEnabled = !isScored;
    }
}
