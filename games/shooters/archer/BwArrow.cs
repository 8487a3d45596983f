namespace Whale.Shooters.Archer;

/// <summary>
/// An arrow that flies in a straight line. Each of the archer's arrows hits at most one enemy. <see cref="BwPlayer"/> handles the enemies'
/// arrows.
/// </summary>
public sealed class BwArrow : Component
{
    public required bool isPlayerArrow;

    public static Node Shoot(Template arrow, Node game, Vector2 from, Vector2 velocity)
    {
        var node = arrow.Instantiate(game, new(from, 0));
        node.LocalAngle = Angles.FromDirection(velocity);
        node.Get<Body2D>()!.Velocity = velocity;
        node.OnLeaveView(node.Get<BwArrow>()!.Leave);
        return node;
    }

    void Leave()
    {
        if (isPlayerArrow) Node.GetInParents<BwGameManager>()!.player.OnMiss();
        Node.Destroy();
    }

    /// <summary>Stops the arrow and fades it out. From now on, it can't hit anything.</summary>
    public void Vanish()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 2);
        Node.Get<Body2D>()!.Velocity = default;
        Node.FadeTo(0, 0.3f).Then(Node.Destroy);
        Destroy();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isPlayerArrow || contact.OtherNode.Get<BwEnemy>() is not { } enemy) return;
        enemy.Die();
        Node.Destroy();
    }
}
