namespace Whale.Shooters.EscapeShooter;

/// <summary>A star on its way out.</summary>
public sealed class TcBullet : Component
{
    public void Initialize(Vector2 velocity)
    {
        Node.Get<Body2D>()!.Velocity = velocity;
        Node.TurnBy(360, 1).Ease(Ease.Linear).Repeat();
    }

    protected override void OnContactStart(Contact contact)
    {
        // What still flies when a round is over counts neither way.
        if (Node.GetInParents<TcGameManager>() is not { IsPlaying: true } game) return;
        if (contact.Node.Get<TcBoundary>() != null)
        {
            Stop();
            Node.ScaleTo(1.3f, 0.3f).Ease(Ease.OutBack);
            Burst.At(Node.Parent!, Node.Position, BurstLook.Sparkle, width: 2);
            game.AddScore();
        }
        else if (contact.Node.Get<TcObstacle>() != null)
        {
            Stop();
            Node.Refuse();
            game.GameOver();
        }
    }

    /// <summary>It stays where it has got to.</summary>
    void Stop()
    {
        Node.Get<Body2D>()!.Destroy();
        Node.Get<Collider>()!.Destroy();
        Node.StopTweens();
        Destroy();
    }
}
