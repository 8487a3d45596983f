namespace Whale.Vision.SupplyDrop;

/// <summary>Falls until it lands on a runway, hits one from the side or is gone. It counts once.</summary>
public sealed class jhfkSupplyBox : Component
{
    const float Bottom = -10;
    const float SecondsAfterLanding = 0.5f;

    /// <summary>Units beside the middle of a runway that still count as its middle.</summary>
    const float Middle = 0.3f;

    /// <summary>It grows from one size to the other, so much in a second.</summary>
    const float startScale = 0.3f, endScale = 1, scaleSpeed = 2;

    public jhfkGameManager game;

    /// <summary>It has counted.</summary>
    public bool HasLanded { get; private set; }

    protected override void OnCreate() => Node.Zoom = startScale;

    protected override void OnUpdate()
    {
        if (Node.Zoom < endScale) Node.Zoom = MathF.Min(endScale, Node.Zoom + scaleSpeed * Time.Delta);
        if (Node.Position.Y >= Bottom) return;
        if (!HasLanded) game.OnMissRunway();
        Node.Destroy();
    }

    protected override void OnTouch(Contact contact)
    {
        if (HasLanded) return;
        if (contact.Node.Name == jhfkRunway.Zone) Land(contact.Node.GetAbove<jhfkRunway>()!);
        else if (contact.Node.Name == jhfkRunway.Body) Crash();
    }

    /// <summary>Stays where it is on the runway.</summary>
    void Land(jhfkRunway runway)
    {
        var body = Node.Get<Body2D>()!;
        (body.GravityScale, body.Velocity) = (0, new(-runway.moveSpeed, 0));
        Burst.At(World.SceneRoot, Node.Position, BurstLook.Sparkle, width: 2.2f);
        var isInMiddle = MathF.Abs(Node.Position.X - runway.Node.Position.X) < Middle;
        if (isInMiddle) Node.Say("正中！");
        game.OnHitRunway(isInMiddle);
        Finish();
    }

    void Crash()
    {
        game.OnMissRunway();
        Finish();
    }

    void Finish()
    {
        HasLanded = true;
        Node.DestroyAfter(SecondsAfterLanding);
    }
}
