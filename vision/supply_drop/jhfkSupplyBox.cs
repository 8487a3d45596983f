namespace Whale.Vision.SupplyDrop;

/// <summary>Falls until it lands on a runway, hits one from the side or is gone. It counts once.</summary>
public sealed class jhfkSupplyBox : Component
{
    const float Bottom = -10;
    const float SecondsAfterLanding = 0.5f;

    /// <summary>It grows from one size to the other, so much in a second.</summary>
    const float startScale = 0.3f, endScale = 1, scaleSpeed = 2;

    public jhfkGameManager game;

    bool hasScored;

    protected override void OnCreate() => Node.Zoom = startScale;

    protected override void OnUpdate()
    {
        if (Node.Zoom < endScale) Node.Zoom = MathF.Min(endScale, Node.Zoom + scaleSpeed * Time.Delta);
        if (Node.Position.Y >= Bottom) return;
        if (!hasScored) game.OnMissRunway();
        Node.Destroy();
    }

    protected override void OnTouch(Contact contact)
    {
        if (hasScored) return;
        if (contact.Node.Name == jhfkRunway.Zone) Land();
        else if (contact.Node.Name == jhfkRunway.Body) Crash();
    }

    /// <summary>Stays where it is on the runway.</summary>
    void Land()
    {
        var body = Node.Get<Body2D>()!;
        (body.GravityScale, body.Velocity) = (0, new(-jhfkRunway.moveSpeed, 0));
        Burst.At(World.SceneRoot, Node.Position, BurstLook.Sparkle, width: 2.2f);
        game.OnHitRunway();
        Finish();
    }

    void Crash()
    {
        game.OnMissRunway();
        Finish();
    }

    void Finish()
    {
        hasScored = true;
        Node.DestroyAfter(SecondsAfterLanding);
    }
}
