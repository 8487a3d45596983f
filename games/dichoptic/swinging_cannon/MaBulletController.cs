namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A ball from the cannon. It flies straight on until it meets a monster.</summary>
public sealed class MaBulletController : Component
{
    /// <summary>Seconds until one that meets nothing goes.</summary>
    public float lifeTime = 3;

    public void Initialize(Vector2 velocity)
    {
        Node.Get<Body2D>()!.Velocity = velocity;
        Node.DestroyAfter(lifeTime);
    }

    protected override void OnUpdate()
    {
        if (MaGameManager.HasLeft(Node)) Node.Destroy();
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<MaMonsterController>() is not { } monster) return;
        Node.GetAbove<MaGameManager>()?.MonsterHit(monster);
        Node.Destroy();
    }
}
