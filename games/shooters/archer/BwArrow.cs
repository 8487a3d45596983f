namespace Whale.Shooters.Archer;

/// <summary>
/// An arrow that flies in a straight line. Each of the archer's arrows hits at most one enemy. <see cref="BwPlayer"/> handles the enemies'
/// arrows.
/// </summary>
public sealed class BwArrow : Component
{
    public required bool isPlayerArrow;

    /// <param name="gameNode">Parent node of the arrow.</param>
    public static void Shoot(Template arrowTemplate, Node gameNode, Vector2 start, Vector2 velocity)
    {
        var arrow = arrowTemplate.Instantiate(gameNode, new(start, 0));
        arrow.LocalAngle = Angles.FromDirection(velocity);
        arrow.Get<Body2D>()!.Velocity = velocity;
        arrow.OnLeaveView(arrow.Destroy);
    }

    /// <summary>Stops the arrow and fades it out. From now on, it can't hit anything.</summary>
    public void Vanish()
    {
        Burst.ShowAt(Node.Parent!, Node.Position, BurstLook.Puff, width: 2);
        Node.Get<Body2D>()!.Velocity = default;
        Node.FadeTo(0, 0.3f).Then(Node.Destroy);
        // Removes only this component, because the arrow is still fading out. Without the component, contacts have no effect.
        Destroy();
    }

    protected override void OnContactStart(Contact contact)
    {
        if (!isPlayerArrow) return;
        if (contact.OtherNode.Get<BwEnemy>() is { } enemy)
        {
            enemy.Die();
            Node.Destroy();
        }
    }
}
