namespace Whale.Shooters.EscapeShooter;

/// <summary>A star that the player fires.</summary>
public sealed class TcBullet : Component
{
    /// <summary>The ring through whose gap the player has aimed. One that appears while the star is flying can't stop it.</summary>
    TcObstacle aimedRing = null!;

    public void Initialize(Vector2 velocity, TcObstacle aimedRing)
    {
        this.aimedRing = aimedRing;
        Node.Get<Body2D>()!.Velocity = velocity;
        Node.TurnBy(360, seconds: 1).Ease(Ease.Linear).Repeat();
    }

    protected override void OnContactStart(Contact contact)
    {
        // A star that is still flying when the round ends counts neither as a hit nor as a miss.
        if (Node.GetInParents<TcGameManager>() is not { IsPlaying: true } game) return;

        var hasEscaped = contact.OtherNode.Get<TcBoundary>() != null;
        var hasHitRing = contact.OtherNode.Get<TcObstacle>() == aimedRing;
        if (hasEscaped)
        {
            Stop();
            Node.ScaleTo(1.3f, 0.3f).Ease(Ease.OutBack);
            Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Sparkle, width: 2);
            game.AddScore();
        }
        else if (hasHitRing)
        {
            Stop();
            Node.MarkWrong();
            game.GameOver();
        }
    }

    /// <summary>Stops the star for good. It stays in the sky.</summary>
    void Stop()
    {
        Node.Get<Body2D>()!.Destroy();
        Node.Get<Collider>()!.Destroy();
        Node.StopTweens();
        Destroy(); // removes only this component
    }
}
