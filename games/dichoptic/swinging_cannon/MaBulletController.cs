namespace Whale.Dichoptic.SwingingCannon;

/// <summary>A ball from the cannon. It flies straight on until it meets a monster.</summary>
public sealed class MaBulletController : Component
{
    Action missed = () => { };

    public void Initialize(Vector2 velocity, Action missed)
    {
        this.missed = missed;
        Node.Get<Body2D>()!.Velocity = velocity;
    }

    protected override void OnUpdate()
    {
        if (!MaGameManager.HasLeft(Node)) return;
        Node.Destroy();
        missed();
    }

    protected override void OnTouch(Contact contact)
    {
        if (contact.Node.Get<MaMonsterController>() is not { } monster) return;
        Node.GetAbove<MaGameManager>()?.MonsterHit(monster);
        Node.Destroy();
    }
}
