namespace Whale.Runners.TortoiseHare;

/// <summary>Comes along its lane. In an upper lane it is worth a point when it has passed the tortoise.</summary>
public sealed class TrObstacle : Component
{
    public float moveSpeed = 5;

    bool hasScored;

    static TrGameManager Game => TrGameManager.Instance!;

    protected override void OnUpdate()
    {
        if (Game.currentState != GameState.Playing) return;
        Node.Position2D -= new Vector2(moveSpeed * Time.Delta, 0);
        if (!hasScored && Node.Position.Y > 0 && Node.Position.X < Game.currentTurtle.Node.Position.X)
        {
            hasScored = true;
            Node.Get<CircleCollider>()!.IsEnabled = false; // it does no harm any more
            Game.AddScore();
        }
        if (Node.Position.X < TrScreenAdapter.AdaptedBoundaryLeft) Node.Destroy();
    }
}
