namespace Whale.Runners.TortoiseHare;

/// <summary>An obstacle that moves along a lane. In the two upper lanes, it is worth a point once it has passed the tortoise.</summary>
public sealed class TrObstacle : Component
{
    const float moveSpeed = 5;

    public TrGameManager game;

    bool hasScored;

    protected override void OnUpdate()
    {
        Node.Position2D -= new Vector2(moveSpeed * game.Stride, 0);
        if (!hasScored && Node.Position.Y > 0 && Node.Position.X < game.currentTurtle.Node.Position.X)
        {
            hasScored = true;
            Node.Get<CircleCollider>()!.IsEnabled = false; // a passed obstacle can't hit the tortoise
            game.AddScore();
        }
        if (Node.Position.X < TrScreenAdapter.AdaptedBoundaryLeft) Node.Destroy();
    }
}
