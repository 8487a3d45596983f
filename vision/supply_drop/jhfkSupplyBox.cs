namespace Whale.Vision.SupplyDrop;

/// <summary>Falls until it lands on a runway, hits one from the side or is gone. It counts once.</summary>
public sealed class jhfkSupplyBox : Component
{
    const float Bottom = -10;
    const float SecondsAfterLanding = 0.5f;

    /// <summary>It grows from one size to the other, so much in a second.</summary>
    public float startScale = 0.3f, endScale = 1, scaleSpeed = 2;

    bool hasScored;

    protected override void OnCreate() => Node.Zoom = startScale;

    protected override void OnUpdate()
    {
        if (Node.Zoom < endScale) Node.Zoom = MathF.Min(endScale, Node.Zoom + scaleSpeed * Time.Delta);
        if (Node.Position.Y >= Bottom) return;
        if (!hasScored) jhfkGameManager.Instance?.OnMissRunway();
        Node.Destroy();
    }

    protected override void OnTouch(Contact contact)
    {
        if (hasScored) return;
        if (contact.Node.Name == jhfkRunway.Zone) Land(contact.Node.GetAbove<jhfkRunway>()!);
        else if (contact.Node.Name == jhfkRunway.Body) Crash();
    }

    /// <summary>Stays where it is on the runway.</summary>
    void Land(jhfkRunway runway)
    {
        var body = Node.Get<Body2D>()!;
        (body.GravityScale, body.Velocity) = (0, new(-runway.moveSpeed, 0));
        Burst.At(World.SceneRoot, Node.Position, BurstLook.Sparkle, width: 2.2f);
        jhfkGameManager.Instance?.OnHitRunway();
        Finish();
    }

    void Crash()
    {
        jhfkGameManager.Instance?.OnMissRunway();
        Finish();
    }

    void Finish()
    {
        hasScored = true;
        Node.DestroyAfter(SecondsAfterLanding);
    }
}
